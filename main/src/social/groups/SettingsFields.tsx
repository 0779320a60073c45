/*
 * Draws the fields for a Group's title, join mode, size and listing without holding any of their
 * values. Each edit calls change with just the field that was touched; the caller merges it and
 * passes new wishes back, or the field shows its old value again.
 */
import { useI18n } from "../../i18n";
import { PickField } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import type { GroupWishes } from "./groups";

interface SettingsFieldsProps {
  wishes: GroupWishes;
  /**
   * A max_size that is not among these matches no option in the picker.
   */
  sizes: readonly number[];
  words: { goal: string; placeholder: string; size: string; listed: string };
  /**
   * Gets one field at a time, such as { max_size: 8 }. Rules that tie fields together belong to
   * the caller.
   */
  change(change: Partial<GroupWishes>): void;
}

/**
 * Limits what can be typed; a longer title that is passed in is not cut.
 */
const LONGEST_TITLE = 60;

/** What a Group is for, who may join, and how many. */
export function SettingsFields({ wishes, sizes, words, change }: SettingsFieldsProps) {
  const { t } = useI18n();
  // As literals, these codes fit join_mode in change. Sizes go the other way round: 8 becomes "8"
  // for the picker and a number again on the way out.
  const modes = [
    ["open", t("group.freeToJoin", {}, "Free to Join")],
    ["invite", t("group.inviteOnly", {}, "Invite Only")],
  ] as const;
  return (
    <>
      <div className="field">
        <input
          value={wishes.title}
          maxLength={LONGEST_TITLE}
          placeholder={words.placeholder}
          aria-label={words.goal}
          onChange={(event) => change({ title: event.target.value })}
        />
      </div>
      <fieldset className="groups-row" aria-label={t("group.joinMode", {}, "Join mode")}>
        {modes.map(([join_mode, label]) => (
          <HudButton
            key={join_mode}
            pressed={wishes.join_mode === join_mode}
            onPress={() => change({ join_mode })}
          >
            {label}
          </HudButton>
        ))}
      </fieldset>
      <div className="groups-row">
        <PickField
          label={t("group.max", {}, "Max")}
          spoken={words.size}
          options={sizes.map((size) => ({ id: String(size), label: String(size) }))}
          picked={String(wishes.max_size)}
          pick={(size) => change({ max_size: Number(size) })}
        />
        <label className="groups-check">
          <input
            type="checkbox"
            checked={wishes.listed}
            onChange={(event) => change({ listed: event.target.checked })}
          />
          {words.listed}
        </label>
      </div>
    </>
  );
}
