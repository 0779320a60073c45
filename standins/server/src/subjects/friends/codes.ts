import { randomBytes } from "node:crypto";
import { INVITATION_LIFETIME_MS } from "@brindova/protocol/constants";
import type { FriendCode } from "@brindova/protocol/rest/friends";
import { digestOf } from "../../accounts/tokens";
import { Refusal } from "../../refusal";
import { areApart } from "../../world/blocks";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { areFriends, becomeFriends } from "./friendships";

declare module "../../world/records" {
  interface PlayerRecord {
    /** The one code that the player has given away. Only its digest is kept: a saved world gives no codes away. */
    friendCode?: { digest: string; expiresAt: number; claimedBy?: string };
  }
}

/** A new code takes the place of the old one. */
export function createCode(world: World, { record }: LivePlayer): FriendCode {
  const code = randomBytes(16).toString("hex");
  const expiresAt = Date.now() + INVITATION_LIFETIME_MS;
  record.friendCode = { digest: digestOf(code), expiresAt };
  world.changed();
  return { code, expires_at: new Date(expiresAt).toISOString() };
}

export function revokeCode(world: World, { record }: LivePlayer): void {
  delete record.friendCode;
  world.changed();
}

/** Whoever gave the code away wants to be friends with the one who enters it. */
export function claimCode(world: World, player: LivePlayer, code: string): void {
  const digest = digestOf(code.toLowerCase());
  const kept = Object.values(world.record.players).find(({ friendCode }) => friendCode?.digest === digest);
  const owner = kept && world.playerWith(kept.accountId);
  const { expiresAt = 0, claimedBy } = kept?.friendCode ?? {};
  // The answer was lost, and the page asks again.
  if (owner && claimedBy === player.account.id && areFriends(world, player, owner)) return;
  const isValid = expiresAt > Date.now() && !claimedBy;
  if (!owner || !isValid || areApart(player.record, owner.record)) {
    throw new Refusal("NOT_FOUND", "That friend code is no longer valid.", 404);
  }
  if (owner.account.id === player.account.id) {
    throw new Refusal("INVALID_STATE", "That is your own code. Pass it on to a friend.", 409);
  }
  if (areFriends(world, player, owner)) {
    const name = owner.account.characterName;
    throw new Refusal("INVALID_STATE", `You and ${name} are friends already.`, 409);
  }
  becomeFriends(world, player, owner);
  owner.record.friendCode = { digest, expiresAt, claimedBy: player.account.id };
  world.changed();
}
