/*
 * Mounts the account screen while `open.profile` is set, and picks the plugged-in profile if there
 * is one, or else AccountMenu. Both get the same base props.
 */
import { ownEntity } from "../scene/place";
import { AccountMenu } from "./AccountMenu";
import type { GameShellProps } from "./GameShell";
import { PLUGGED } from "./plugged";
import { useShellServices } from "./shell";
import { useShell } from "./store";

/** The player's account, and this device. */
export function AccountPlace(props: GameShellProps) {
  const isOpen = useShell(({ open }) => open.profile);
  return isOpen && <OpenAccount {...props} />;
}

/**
 * Kept apart from AccountPlace so that its subscription to the snapshot exists just while the
 * screen is open.
 */
function OpenAccount({ account, device, setDevice, endSession, changeAccount }: GameShellProps) {
  const { store, model } = useShellServices();
  const liveCharacter = useShell(({ snapshot }) => (snapshot ? ownEntity(snapshot) : undefined));
  const close = () => {
    store.setOpen({ profile: false });
    // Waits a frame, so that the dialog can go before the focus returns to the button.
    requestAnimationFrame(() => document.querySelector<HTMLElement>("[data-account-button]")?.focus());
  };
  const props = {
    account,
    device,
    setDevice,
    onBindingsChange: () => {
      // A missing version counts as 0, so the first change makes it 1.
      model.keybindingsVersion = (model.keybindingsVersion ?? 0) + 1;
    },
    onEndSession: endSession,
    onClose: close,
  };
  const Profile = PLUGGED.AccountProfileModal;
  return Profile ? (
    <Profile {...props} liveCharacter={liveCharacter} onChange={changeAccount} />
  ) : (
    <AccountMenu {...props} />
  );
}
