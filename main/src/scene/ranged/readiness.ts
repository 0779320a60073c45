import { THROW_ABILITY_IDS, type ThrowAbilityId } from "@brindova/content/throw-abilities";
import { useSyncExternalStore } from "react";
import { readStored, store } from "../../page/readStored";

/** The one ranged action that a player has at the ready, on this device, and whether they are aiming with it. */

export const READY_RANGED_KEY = "brindova.ready-ranged";

let readied = storedAction();
let aiming = false;
const listeners = new Set<() => void>();

function storedAction(): ThrowAbilityId | null {
  const stored = readStored(READY_RANGED_KEY);
  return THROW_ABILITY_IDS.find((id) => id === stored) ?? null;
}

function notify(): void {
  for (const listener of [...listeners]) listener();
}

function subscribe(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

export const readiedRanged = () => readied;
export const isRangedAiming = () => aiming;

/** Ends aiming too. */
export function setReadiedRanged(action: ThrowAbilityId | null): void {
  readied = action;
  aiming = false;
  store(READY_RANGED_KEY, action);
  notify();
}

export function setRangedAiming(isAiming: boolean): void {
  if (isAiming === aiming) return;
  aiming = isAiming;
  notify();
}

/** Calls back on every change that finds the player aiming. What it answers ends that. */
export function onRangedAiming(callback: () => void): () => void {
  return subscribe(() => {
    if (aiming) callback();
  });
}

export const useReadiedRanged = () => useSyncExternalStore(subscribe, readiedRanged);
export const useRangedAiming = () => useSyncExternalStore(subscribe, isRangedAiming);
