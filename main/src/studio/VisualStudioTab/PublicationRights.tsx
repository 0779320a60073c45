/*
 * Shows the three confirmations and the button that submits a design. The ticks belong to the
 * caller: each change hands back a copy of `rights` with one entry replaced. The button opens once
 * all are ticked, the design is presentable and nothing holds a lock.
 */
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";

export type Rights = Readonly<Record<"original" | "display" | "cosmetic", boolean>>;

/**
 * The starting value, and what the ticks go back to after a submission. It can be shared because
 * changes are made on copies.
 */
export const NO_RIGHTS: Rights = { original: false, display: false, cosmetic: false };

interface PublicationRightsProps {
  rights: Rights;
  setRights(rights: Rights): void;
  /** The design itself is ready. */
  isPresentable: boolean;
  /** Something else has to be done first. */
  isLocked: boolean;
  submit(): void;
}

/** What a creator confirms before a design goes to review. */
export function PublicationRights(props: PublicationRightsProps) {
  const { rights, setRights, isPresentable, isLocked, submit } = props;
  const { t } = useI18n();
  const texts = [
    ["original", t("studio.original", {}, "I created this design and have rights to the artwork.")],
    ["display", t("studio.display", {}, "I grant Brindova permission to display the reviewed design.")],
    ["cosmetic", t("studio.cosmetic", {}, "This design changes appearance only.")],
  ] as const;
  // One unticked box is enough to hold it back: `{ original: true, display: true, cosmetic: false
  // }` contains a false. `isLocked` stays out of this, so that the hint about missing things
  // doesn't appear merely because an action is running.
  const isReady = isPresentable && !Object.values(rights).includes(false);
  return (
    <fieldset className="studio-rights">
      <legend>{t("studio.rights", {}, "Publication rights")}</legend>
      {texts.map(([name, text]) => (
        <label key={name} className="studio-check">
          <input
            type="checkbox"
            checked={rights[name]}
            onChange={(event) => setRights({ ...rights, [name]: event.target.checked })}
          />
          {` ${text}`}
        </label>
      ))}
      <HudButton look="primary" disabled={!isReady || isLocked} onPress={submit}>
        {t("studio.submit", {}, "Submit for review")}
      </HudButton>
      {!isReady && (
        <small>
          {t("studio.missing", {}, "It needs a title, a description, a style tag and all three ticks.")}
        </small>
      )}
    </fieldset>
  );
}
