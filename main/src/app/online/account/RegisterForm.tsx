/*
 * Gathers what a new account needs: the sign-in fields, an optional mail address, and the
 * character with its name, specialization and looks. The draft is the `wish`, which the parent
 * holds; each control shows a part of it and reports a change through `changeWish`. The password
 * stays out of the wish and goes only with the form's fields. At submit the fields and the
 * character are handed to `send` side by side.
 */
import {
  SPECIALIZATION_DEFINITIONS,
  SPECIALIZATION_IDS,
  type SpecializationId,
} from "@brindova/content/specializations";
import { CharacterPicker } from "../../../characters/CharacterPicker";
import { useI18n } from "../../../i18n";
import { told } from "../../../i18n/told";
import { prefersReducedMotion } from "../../../page/reducedMotion";
import { EmailField, PasswordField, TextField, UsernameField } from "../../../ui/TextField";
import { AccountForm } from "./AccountForm";
import type { NewCharacter } from "./bodies";
import type { AccountGate } from "./useAccountGate";
import type { Wish } from "./useWish";

interface RegisterFormProps {
  gate: AccountGate;
  wish: Wish;
  changeWish(change: Partial<Wish>): void;
  /**
   * The character comes as an object of its own, because `registerBody` takes its parts from there
   * and not from the form's fields.
   */
  send(fields: FormData, character: NewCharacter): void;
}

export function RegisterForm({ gate, wish, changeWish, send }: RegisterFormProps) {
  const { t } = useI18n();
  // Takes out what is not part of the character; the rest, with `name` added at submit, makes up a
  // `NewCharacter`.
  const { username, email, ownName, ...character } = wish;
  // Null means that the player has not named the character, and the name then follows the
  // username. Username "mira" with null gives "mira"; with "Captain" it gives "Captain". An
  // emptied field is "" and not null, so `??` lets it stay empty; `||` would put the username back
  // while the player is still editing.
  const name = ownName ?? username;
  // While the name still follows the username, focus selects all of it, so the first key typed
  // replaces it. From that change on `ownName` is a string, and focus no longer selects.
  return (
    <AccountForm
      gate={gate}
      send={(fields) => send(fields, { ...character, name })}
      submit={t("title.createAccount", {}, "Create account")}
    >
      <UsernameField value={username} onChange={(event) => changeWish({ username: event.target.value })} />
      <PasswordField label={t("auth.password", {}, "Password")} autoComplete="new-password" />
      <EmailField
        label={t("auth.recoveryEmail", {}, "Recovery email")}
        advice={t(
          "auth.emailHelp",
          {},
          "An address has the form name@example.org. You can also leave this empty.",
        )}
        placeholder={t("auth.emailExample", {}, "name@example.org (optional)")}
        value={email}
        onChange={(event) => changeWish({ email: event.target.value })}
      />
      <TextField
        name="character_name"
        label={t("auth.characterName", {}, "Character name")}
        advice={t("auth.characterNameHelp", {}, "Others see this name over your character’s head.")}
        placeholder={t("auth.characterNameExample", {}, "Your name in Brindova")}
        autoComplete="off"
        maxLength={24}
        required
        value={name}
        onFocus={(event) => ownName === null && event.target.select()}
        onChange={(event) => changeWish({ ownName: event.target.value })}
      />
      <SpecializationCards
        picked={wish.specialization}
        pick={(specialization) => changeWish({ specialization })}
        disabled={gate.busy}
      />
      <CharacterPicker
        value={wish.characterId}
        onChange={(characterId) => changeWish({ characterId })}
        appearance={wish.appearance}
        onAppearanceChange={(appearance) => changeWish({ appearance })}
        disabled={gate.busy}
        reducedMotion={prefersReducedMotion()}
        standalone
      />
    </AccountForm>
  );
}

interface SpecializationCardsProps {
  picked: SpecializationId;
  pick(id: SpecializationId): void;
  disabled: boolean;
}

/**
 * A group of native radio buttons that share one name, so the arrow keys move among them. `picked`
 * alone decides which is checked; `pick` reports the wish and the card changes when the new value
 * comes back down.
 */
function SpecializationCards({ picked, pick, disabled }: SpecializationCardsProps) {
  const { t, locale } = useI18n();
  return (
    <fieldset
      className="specialization-cards"
      aria-label={t("auth.chooseSpecialization", {}, "Choose your specialization")}
      disabled={disabled}
    >
      <legend>
        {t("auth.specialization", {}, "Specialization")}{" "}
        <small>{t("auth.specializationHelp", {}, "(different roles empower a team)")}</small>
      </legend>
      {SPECIALIZATION_IDS.map((id) => {
        // These texts come with the content's definitions, so they are put into the player's
        // language by `told` and not looked up by key with `t`.
        const { title, perkLabel, perkSummary } = SPECIALIZATION_DEFINITIONS[id];
        return (
          <label key={id} className="specialization-card">
            <input
              type="radio"
              name="specialization"
              value={id}
              checked={id === picked}
              onChange={() => pick(id)}
            />
            <b>{told(locale, title)}</b>
            <strong>{told(locale, perkLabel)}</strong>
            <span>{told(locale, perkSummary)}</span>
          </label>
        );
      })}
    </fieldset>
  );
}
