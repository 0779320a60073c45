/*
 * Checks which source wins for each part of the shown character: the world first, then the
 * account, then the defaults.
 */
import { presetAppearance } from "@brindova/content/characters";
import { expect, test } from "vitest";
import { shownCharacter } from "./shownCharacter";

const account = { username: "mira", character_id: "baker", character_name: "Mira of the Reeds" } as const;
/**
 * A potter's look worn by a baker's account, so the saved look is told apart from the preset that
 * belongs to the id.
 */
const worn = { ...presetAppearance("potter"), hairColor: "copper" } as const;

// Each row holds a title, the account, the live character and the expected id, name and look. The
// empty live object in the third row shows that a missing field falls back on its own.
test.each([
  ["nothing known yet", { username: "mira" }, undefined, "sailor", "mira", presetAppearance("sailor")],
  ["the account's character", account, undefined, "baker", account.character_name, presetAppearance("baker")],
  ["the account's look", { ...account, appearance: worn }, {}, "baker", account.character_name, worn],
  [
    "what the world shows",
    { ...account, appearance: presetAppearance("baker") },
    { character_id: "potter", character_name: "Mirabel", appearance: worn } as const,
    "potter",
    "Mirabel",
    worn,
  ],
])("the profile shows %s", (_, known, live, id, name, appearance) => {
  // Compared by value, because each call builds a new object.
  expect(shownCharacter(known, live)).toEqual({ id, name, appearance });
});
