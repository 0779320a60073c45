import {
  CHARACTER_PRESETS,
  type CharacterAppearance,
  DEFAULT_APPEARANCE,
  DEFAULT_CHARACTER_ID,
  normalizeAppearance,
} from "@brindova/content/characters";

/** What this device remembers of the sample. Without storage it remembers nothing, and the sample goes on. */

const CHARACTER_KEY = "brindova.characterId";
const APPEARANCE_KEY = "brindova.appearance";
export const LEFT_HAND_KEY = "brindova.leftHand";
export const REDUCED_MOTION_KEY = "brindova.reducedMotion";

export function readFlag(key: string, otherwise = false): boolean {
  const stored = read(key);
  return stored === null ? otherwise : stored === "true";
}

export function writeFlag(key: string, on: boolean): void {
  write(key, String(on));
}

export function prefersReducedMotion(): boolean {
  return window.matchMedia?.("(prefers-reduced-motion: reduce)").matches ?? false;
}

export interface StoredLook {
  characterId: string;
  appearance: CharacterAppearance;
}

export function readLook(): StoredLook {
  const stored = read(CHARACTER_KEY);
  const characterId = CHARACTER_PRESETS.some(({ id }) => id === stored)
    ? (stored ?? "")
    : DEFAULT_CHARACTER_ID;
  const appearance = parse(read(APPEARANCE_KEY));
  return {
    characterId,
    appearance: appearance ? normalizeAppearance(appearance, characterId) : { ...DEFAULT_APPEARANCE },
  };
}

export function writeLook({ characterId, appearance }: StoredLook): void {
  write(CHARACTER_KEY, characterId);
  write(APPEARANCE_KEY, JSON.stringify(appearance));
}

function parse(text: string | null): unknown {
  try {
    return text === null ? null : JSON.parse(text);
  } catch {
    return null;
  }
}

function read(key: string): string | null {
  try {
    return localStorage.getItem(key);
  } catch {
    return null;
  }
}

function write(key: string, value: string): void {
  try {
    localStorage.setItem(key, value);
  } catch {
    // Kept for this visit only.
  }
}
