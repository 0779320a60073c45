/*
 * Keeps the picker's id and appearance in local state, so a choice shows on the page and is gone
 * once it unmounts.
 */
import { presetAppearance } from "@brindova/content/characters";
import { useState } from "react";
import { CharacterPicker } from "../src/characters/CharacterPicker";

/** The form for a new account's character; `profile` for the one in the account's profile. */
export function CharacterScreen({ profile = false }: { profile?: boolean }) {
  // The preset is built on each render, but React uses only the first as the starting state.
  const [appearance, setAppearance] = useState(presetAppearance());
  const [id, setId] = useState("sailor");
  return (
    <main style={{ maxInlineSize: 760, margin: "auto", padding: 16 }}>
      <h1>Character</h1>
      <CharacterPicker
        value={id}
        onChange={setId}
        appearance={appearance}
        onAppearanceChange={setAppearance}
        standalone={!profile}
        profile={profile}
      />
      <output aria-label="Character">{id}</output>
    </main>
  );
}
