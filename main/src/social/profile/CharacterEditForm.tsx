/*
 * Edits a character's name, figure and look in local state and hands all three to `save` together.
 * ProfileForm supplies the frame and decides whether a submit goes through. The FormData it offers
 * is ignored here, because the picker's choices are kept in state.
 */
import type { CharacterAppearance, CharacterId } from "@brindova/content/characters";
import { useState } from "react";
import { CharacterPicker } from "../../characters/CharacterPicker";
import { useI18n } from "../../i18n";
import { TextField } from "../../ui/TextField";
import { ProfileForm } from "./ProfileForm";
import type { ShownCharacter } from "./shownCharacter";

/**
 * Takes the shown character's fields as flat props, so the modal can spread the character into the
 * form.
 */
interface CharacterEditFormProps extends ShownCharacter {
  busy: boolean;
  reduced: boolean;
  cancel(): void;
  save(id: CharacterId, name: string, appearance: CharacterAppearance): void;
}

/** Name and figure, changed on a copy until they are saved. */
export function CharacterEditForm({ busy, reduced, cancel, save, ...shown }: CharacterEditFormProps) {
  const { t } = useI18n();
  // The shown values only seed the state on mount. A live update from the world during editing
  // does not overwrite the player's choices.
  const [id, setId] = useState(shown.id);
  // Kept exactly as typed, and trimmed only for the check and for saving: " Mira " is saved as
  // "Mira", while a name of spaces counts as incomplete and cannot be sent.
  const [name, setName] = useState(shown.name);
  const [appearance, setAppearance] = useState(shown.appearance);
  const saveLabel = t("settings.saveCharacter", {}, "Save character");
  return (
    <ProfileForm
      busy={busy}
      submit={busy ? t("settings.saving", {}, "Saving…") : saveLabel}
      incomplete={!name.trim()}
      cancel={cancel}
      send={() => save(id, name.trim(), appearance)}
    >
      <TextField
        name="character_name"
        label={t("auth.characterName", {}, "Character name")}
        advice="1–24 characters."
        autoComplete="nickname"
        dir="auto"
        maxLength={24}
        required
        value={name}
        onChange={(event) => setName(event.target.value)}
      />
      <CharacterPicker
        value={id}
        onChange={setId}
        appearance={appearance}
        onAppearanceChange={setAppearance}
        disabled={busy}
        reducedMotion={reduced}
        profile
      />
    </ProfileForm>
  );
}
