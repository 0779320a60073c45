import { HudButton } from "../../ui/HudButton";

const RIGHTS = [
  ["original", "I created this design and have rights to the artwork."],
  ["display", "I grant Brindova permission to display the reviewed design."],
  ["cosmetic", "This design changes appearance only."],
] as const;

export type Rights = Readonly<Record<(typeof RIGHTS)[number][0], boolean>>;

export const NO_RIGHTS: Rights = { original: false, display: false, cosmetic: false };

interface PublicationRightsProps {
  rights: Rights;
  setRights(rights: Rights): void;
  /** The design itself is ready. */
  canSubmit: boolean;
  submit(): void;
}

/** What a creator confirms before a design goes to review. */
export function PublicationRights({ rights, setRights, canSubmit, submit }: PublicationRightsProps) {
  return (
    <fieldset className="studio-rights">
      <legend>Publication rights</legend>
      {RIGHTS.map(([name, text]) => (
        <label key={name} className="studio-check">
          <input
            type="checkbox"
            checked={rights[name]}
            onChange={(event) => setRights({ ...rights, [name]: event.target.checked })}
          />
          {` ${text}`}
        </label>
      ))}
      <HudButton
        look="primary"
        disabled={!canSubmit || Object.values(rights).includes(false)}
        onPress={submit}
      >
        Submit for review
      </HudButton>
    </fieldset>
  );
}
