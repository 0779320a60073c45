/*
 * Reads and stores the device's choices as separate flags, each under its own storage key, so that
 * changing one leaves the others alone. Motion goes through its own reader instead of the plain
 * flag reader.
 */
import { readStoredFlag, store } from "../../page/readStored";
import { prefersReducedMotion, REDUCED_MOTION_KEY } from "../../page/reducedMotion";
import { BACKGROUND_MUSIC_KEY } from "../../scene/audio/BackgroundMusic";

/** What a player chooses for this device, whoever signs in. */
export interface DevicePreferences {
  leftHand: boolean;
  reduced: boolean;
  music: boolean;
  muteEffects: boolean;
}

/**
 * Typed over the interface's names: a new preference without a key does not compile.
 */
const KEYS: Record<keyof DevicePreferences, string> = {
  leftHand: "brindova.leftHand",
  reduced: REDUCED_MOTION_KEY,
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

export function storeDevicePreference(name: keyof DevicePreferences, on: boolean): void {
  store(KEYS[name], String(on));
}
