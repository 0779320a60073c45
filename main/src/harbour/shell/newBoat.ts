import type { Snapshot } from "@brindova/protocol/messages";
import { store as keep, readStoredFlag } from "../../page/readStored";
import type { Shell } from "./shell";
import type { ShellState } from "./store";

/** Whoever has sailed with others before their own boat was ready does not know yet where that one lies. */

const keyOf = (accountId: string) => `brindova.newBoat.${accountId}`;

/** From when the Compass is on its pedestal until the player is aboard, also if they leave the page meanwhile. */
export function isBoatNewAfter(
  { snapshot: last, isBoatNew }: Pick<ShellState, "snapshot" | "isBoatNew">,
  { game: { you } }: Snapshot,
): boolean {
  const key = keyOf(you.id);
  const was = last ? isBoatNew : readStoredFlag(key, false);
  const isReady = Boolean(you.openWorld && last && !last.game.you.tutorial.complete && you.tutorial.complete);
  const isNew = !you.skiff && (was || isReady);
  if (isNew !== was) keep(key, isNew ? "true" : null);
  return isNew;
}

/** The player wants to be shown there no longer. */
export function forgetNewBoat({ store, account }: Pick<Shell, "store" | "account">): void {
  keep(keyOf(account.id), null);
  store.set({ isBoatNew: false });
}
