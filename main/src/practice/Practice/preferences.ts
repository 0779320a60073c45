/*
 * Keeps the player's look and device settings in React state and stores them again when they
 * change. Stored values are read only for the initial state; afterwards `change` merges partial
 * updates, and one effect for the look and one for the settings write back their own group. Both
 * effects also run after the first render, so a look that had to be repaired replaces the stored
 * one.
 */
import {
  CHARACTER_PRESETS,
  type CharacterAppearance,
  DEFAULT_APPEARANCE,
  DEFAULT_CHARACTER_ID,
  normalizeAppearance,
} from "@brindova/content/characters";
import { useEffect, useState } from "react";
import {
  type DevicePreferences,
  readDevicePreferences,
  storeDevicePreference,
} from "../../harbour/shell/devicePreferences";
import { readStored, store } from "../../page/readStored";

/** What this device remembers of the sample: its settings are those of the shared world. */

const CHARACTER_KEY = "brindova.characterId";
const APPEARANCE_KEY = "brindova.appearance";

interface Look {
  characterId: string;
  appearance: CharacterAppearance;
}

export type PracticePreferences = Look & DevicePreferences;

export function usePreferences() {
  const [preferences, setPreferences] = useState(
    (): PracticePreferences => ({ ...readLook(), ...readDevicePreferences() }),
  );
  const { characterId, appearance, leftHand, reduced, music } = preferences;
  useEffect(() => {
    store(CHARACTER_KEY, characterId);
    store(APPEARANCE_KEY, JSON.stringify(appearance));
  }, [characterId, appearance]);
  useEffect(() => {
    storeDevicePreference("leftHand", leftHand);
    storeDevicePreference("reduced", reduced);
    storeDevicePreference("music", music);
  }, [leftHand, reduced, music]);
  // Merges into the latest state, so two changes made in the same event both survive.
  const change = (changes: Partial<PracticePreferences>) => setPreferences((old) => ({ ...old, ...changes }));
  return { preferences, change };
}

function readLook(): Look {
  const stored = readStored(CHARACTER_KEY);
  // An id that no preset has falls back to the default before the appearance is normalized for it.
  const characterId = CHARACTER_PRESETS.some(({ id }) => id === stored)
    ? (stored ?? "")
    : DEFAULT_CHARACTER_ID;
  const appearance = parse(readStored(APPEARANCE_KEY));
  return {
    characterId,
    appearance: appearance ? normalizeAppearance(appearance, characterId) : { ...DEFAULT_APPEARANCE },
  };
}

/**
 * Missing text and broken JSON both give null, and `readLook` then copies the default appearance.
 */
function parse(text: string | null): unknown {
  try {
    return text === null ? null : JSON.parse(text);
  } catch {
    return null;
  }
}
