import { NO_WAY_ASHORE } from "@brindova/rules/play/wayToBoat";
import { crewmatesOf } from "../../world/crew";
import { areTogether, type LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { memberOf } from "../caves/runs";
import { expeditionOf } from "../expeditions/expedition";
import { isLivingAtSea } from "../formation/atlas";

/** Which ways there are from one player to another, wherever the two are. */

/** Why a player cannot come to somebody just now. */
export function obstacleBetween(world: World, player: LivePlayer, host: LivePlayer): string | undefined {
  const { characterName } = host.account;
  if (player.record.room && areTogether(player, host)) {
    return `${characterName} is here with you.`;
  }
  if (isLivingAtSea(player) && isLivingAtSea(host)) {
    return "The home islands lie apart. Whoever joins one Group meets there.";
  }
  if (isLivingAtSea(host)) return NO_WAY_ASHORE;
  return reasonToStay(world, player) ?? awayFrom(world, player, host);
}

/** What the player would lose by leaving, or why they can't. Only a boat waits for them. */
export function reasonToStay(world: World, player: LivePlayer): string | undefined {
  if (isLivingAtSea(player)) return NO_WAY_ASHORE;
  if (expeditionOf(world, player)) return "Leave the expedition first. Then you can travel to others.";
  if (memberOf(player)) return "Leave the labyrinth first. Then you can travel to others.";
  return undefined;
}

/** Only the Group goes along to sea. Before the mouth of a labyrinth anybody can wait. */
function awayFrom(world: World, player: LivePlayer, host: LivePlayer): string | undefined {
  const { characterName } = host.account;
  const { room, skiff } = host.record;
  if (!room || memberOf(host)) return undefined;
  const isOnExpedition = expeditionOf(world, host) !== undefined;
  if (!skiff && !isOnExpedition) return `${characterName} is away from the land. Try again later.`;
  if (crewmatesOf(world, player).has(host.account.id)) return undefined;
  return skiff
    ? `${characterName} is at sea. Join one Group, then you can come aboard.`
    : `${characterName} is on an expedition. Join one Group, then you can follow.`;
}
