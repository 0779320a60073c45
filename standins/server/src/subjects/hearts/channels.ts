/*
 * Lets the owner of a breadth fitting lend its second channel to one crewmate for a limited time.
 * The command checks the fitting, the target and the operator, then stores a single permission on
 * the owner's record. Nothing here clears it when circumstances change. Instead each reading tests
 * it again against the clock, the crew and the current works, and leaves out what no longer holds.
 */
import { randomUUID } from "node:crypto";
import {
  sameTideValvePair,
  stoneConsoleLane,
  tideValveChannel,
} from "@brindova/content/expeditions/observatory-controls";
import type { GameState } from "@brindova/protocol/gameState";
import { Refusal } from "../../refusal";
import { crewmatesOf } from "../../world/crew";
import type { LivePlayer } from "../../world/players";
import type { Command } from "../../world/subject";
import type { World } from "../../world/World";
import { worksOf } from "./works";

/** A work of the breadth branch has a second channel, which its owner lends to somebody of the crew. */

type Permission = NonNullable<GameState["contributionPermissions"]>[number];

declare module "../../world/records" {
  interface PlayerRecord {
    /** Whom the player lets operate a second channel. */
    lentChannel?: Permission;
  }
}

/**
 * Thirty minutes, or 1,800,000 milliseconds.
 */
const VALID_MS = 30 * 60_000;

export const lendChannel: Command<"CONTRIBUTION_PERMISSION"> = (world, player, wish) => {
  const { record, account } = player;
  if (wish.action === "revoke") {
    // Only the fitting lent at present can be withdrawn. Without a permission the ids differ as
    // well, so a second withdrawal is refused.
    if (record.lentChannel?.structureId !== wish.structure_id) {
      throw new Refusal("INVALID_STATE", "That permission is over.");
    }
    delete record.lentChannel;
    world.changed();
    return { message: "Second channel withdrawn." };
  }
  const { structure_id: structureId, revision, target_id: targetId, operator_id: operatorId } = wish;
  const work = worksOf(world, player).find(({ id }) => id === structureId);
  const operator = world.players.get(operatorId);
  if (work?.branch !== "breadth") throw new Refusal("INVALID_STATE", "That fitting has no second channel.");
  // The client names the revision it saw, so that nobody lends a fitting that was rebranched in
  // between.
  if (work.revision !== revision) throw new Refusal("STALE_VERSION", "That fitting has changed meanwhile.");
  // The target decides which family is needed. If neither lookup knows it, there is no family to
  // compare and the check below is passed over.
  const family = tideValveChannel(targetId) ? "Tide" : stoneConsoleLane(targetId) ? "Stone" : undefined;
  if (family && family !== work.family) throw new Refusal("INVALID_STATE", `It needs a ${family} fitting.`);
  if (!operator || operator === player || !crewmatesOf(world, player).has(operatorId)) {
    throw new Refusal("FORBIDDEN", "Choose somebody of your Group who is here.", 403);
  }
  const id = randomUUID();
  const expiresAt = Date.now() + VALID_MS;
  // There is one field for this, so a new approval replaces the earlier one, even for another
  // fitting.
  record.lentChannel = { id, structureId, revision, ownerId: account.id, operatorId, targetId, expiresAt };
  world.changed();
  world.tell(operator, `${account.characterName} lends you a second channel.`);
  return { message: `Second channel approved for ${operator.account.characterName}.` };
};

/** Those that the player gave or was given, as long as both travel together. */
export function permissionsOf(world: World, player: LivePlayer): Permission[] {
  // One moment serves for all permissions in this reading. A permission ends at its expiry itself,
  // not a millisecond later.
  const now = Date.now();
  return [...crewmatesOf(world, player)].flatMap((id) => {
    const owner = world.players.get(id);
    const permission = owner?.record.lentChannel;
    if (!owner || !permission || permission.expiresAt <= now) return [];
    const { structureId, revision, operatorId } = permission;
    // The player must be the owner or the operator, so other crewmates don't see it. The operator
    // must also still travel with the owner.
    const isInvolved =
      [id, operatorId].includes(player.account.id) && crewmatesOf(world, owner).has(operatorId);
    // A rebranch raises the revision: lent at 2, the permission no longer matches once the work is
    // at 3.
    const stands = worksOf(world, owner).some(
      (work) => work.id === structureId && work.revision === revision,
    );
    return isInvolved && stands ? [permission] : [];
  });
}

/**
 * Tide valves that form a pair count as one target, so a permission for either opens both.
 */
export function opensTo({ targetId }: Permission, target: string): boolean {
  return targetId === target || sameTideValvePair(targetId, target);
}
