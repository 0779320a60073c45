import {
  CHARACTER_PRESETS,
  type CharacterAppearance,
  DEFAULT_APPEARANCE,
  DEFAULT_CHARACTER_ID,
  normalizeAppearance,
} from "@brindova/content/characters";
import { useEffect, useState } from "react";
import { readStored, readStoredFlag, store } from "../../page/readStored";
import { prefersReducedMotion, REDUCED_MOTION_KEY } from "../../page/reducedMotion";
import { BACKGROUND_MUSIC_KEY } from "../../scene/audio/BackgroundMusic";

/** What this device remembers of the sample. */

const CHARACTER_KEY = "brindova.characterId";
const APPEARANCE_KEY = "brindova.appearance";
const LEFT_HAND_KEY = "brindova.leftHand";

export interface PracticePreferences {
  characterId: string;
  appearance: CharacterAppearance;
  reducedMotion: boolean;
  leftHand: boolean;
  music: boolean;
}

type Look = Pick<PracticePreferences, "characterId" | "appearance">;

export function usePreferences() {
  const [preferences, setPreferences] = useState(readPreferences);
  const { characterId, appearance, leftHand, reducedMotion, music } = preferences;
  useEffect(() => {
    store(CHARACTER_KEY, characterId);
    store(APPEARANCE_KEY, JSON.stringify(appearance));
  }, [characterId, appearance]);
  useEffect(() => {
    store(LEFT_HAND_KEY, String(leftHand));
    store(REDUCED_MOTION_KEY, String(reducedMotion));
    store(BACKGROUND_MUSIC_KEY, String(music));
  }, [leftHand, reducedMotion, music]);
  const change = (changes: Partial<PracticePreferences>) => setPreferences((old) => ({ ...old, ...changes }));
  return { preferences, change };
}

function readPreferences(): PracticePreferences {
  return {
    ...readLook(),
    leftHand: readStoredFlag(LEFT_HAND_KEY, false),
    reducedMotion: prefersReducedMotion(),
    music: readStoredFlag(BACKGROUND_MUSIC_KEY, false),
  };
}

function readLook(): Look {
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

function parse(text: string | null): unknown {
  try {
    return text === null ? null : JSON.parse(text);
  } catch {
    return null;
  }
}
