import type { Account } from "../accounts/records";
import type { PlacedStructure } from "./records";
import { remembered } from "./unsaved";

/**
 * What players are called now, by account; nothing for whoever has left the game. Nobody keeps a copy of a name that is shown:
 * its owner can take another, and somebody else that one.
 */
export type Names = (accountId: string) => string | undefined;

export function namesOf(accounts: () => readonly Account[]): Names {
  return remembered((accountId) => accounts().find(({ id }) => id === accountId)?.characterName);
}

/** Whose building it is, as everybody reads it. */
export function ownerNameOf(nameOf: Names, { ownerId, ownerName = "" }: PlacedStructure): string {
  return nameOf(ownerId) ?? ownerName;
}
