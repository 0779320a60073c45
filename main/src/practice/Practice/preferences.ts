import {
  CHARACTER_PRESETS,
  type CharacterAppearance,
  DEFAULT_APPEARANCE,
  DEFAULT_CHARACTER_ID,
  normalizeAppearance,
} from "@brindova/content/characters";
import { readStored, store } from "../../page/readStored";

/** What this device remembers of the sample. */

const CHARACTER_KEY = "brindova.characterId";
const APPEARANCE_KEY = "brindova.appearance";
export const LEFT_HAND_KEY = "brindova.leftHand";

export interface StoredLook {
  characterId: string;
  appearance: CharacterAppearance;
}

export function readLook(): StoredLook {
  const stored = readStored(CHARACTER_KEY);
  const characterId = CHARACTER_PRESETS.some(({ id }) => id === stored)
    ? (stored ?? "")
    : DEFAULT_CHARACTER_ID;
  const appearance = parse(readStored(APPEARANCE_KEY));
  return {
    characterId,
    appearance: appearance ? normalizeAppearance(appearance, characterId) : { ...DEFAULT_APPEARANCE },
  };
}

export function writeLook({ characterId, appearance }: StoredLook): void {
  store(CHARACTER_KEY, characterId);
  store(APPEARANCE_KEY, JSON.stringify(appearance));
}

function parse(text: string | null): unknown {
  try {
    return text === null ? null : JSON.parse(text);
  } catch {
    return null;
  }
}
