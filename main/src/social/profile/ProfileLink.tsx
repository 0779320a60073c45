/*
 * Gives HudButton the look of a profile row, with the title as its text and `open` as its press
 * action.
 */
import { HudButton } from "../../ui/HudButton";
import type { IconName } from "../../ui/icons";

/**
 * Both flags may be left out, which gives a plain row that can be pressed. `danger` changes the
 * look and adds a second class.
 */
interface ProfileLinkProps {
  icon: IconName;
  title: string;
  open(): void;
  disabled?: boolean;
  danger?: boolean;
}

/** A row that leads to another page of the profile. */
export function ProfileLink({ icon, title, open, disabled, danger }: ProfileLinkProps) {
  return (
    <HudButton
      icon={icon}
      look={danger ? "danger" : "plain"}
      className={danger ? "profile-link profile-danger-link" : "profile-link"}
      disabled={disabled}
      onPress={open}
    >
      {title}
    </HudButton>
  );
}
