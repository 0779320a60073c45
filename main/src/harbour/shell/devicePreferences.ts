import { readStoredFlag } from "../../page/readStored";
import { BACKGROUND_MUSIC_KEY } from "../../scene/audio/BackgroundMusic";

/** What a player chooses for this device, whoever signs in. */
export interface DevicePreferences {
  leftHand: boolean;
  reduced: boolean;
  music: boolean;
  muteEffects: boolean;
}

const KEYS: Record<keyof DevicePreferences, string> = {
  leftHand: "brindova.leftHand",
  reduced: "brindova.reducedMotion",
  music: BACKGROUND_MUSIC_KEY,
  muteEffects: "brindova.muteEffects",
};

export function readDevicePreferences(): DevicePreferences {
  return {
    leftHand: readStoredFlag(KEYS.leftHand, false),
    reduced: prefersReducedMotion(),
    music: readStoredFlag(KEYS.music, false),
    muteEffects: readStoredFlag(KEYS.muteEffects, false),
  };
}

/** The player's own choice, else the platform's. */
export function prefersReducedMotion(): boolean {
  return readStoredFlag(KEYS.reduced, matchMedia("(prefers-reduced-motion: reduce)").matches);
}

export function storeDevicePreference(name: keyof DevicePreferences, on: boolean): void {
  try {
    localStorage.setItem(KEYS[name], String(on));
  } catch {
    // The choice then lasts until the page is left.
  }
}
