import { areTogether, type LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { comeOut, memberOf } from "../caves/runs";
import { crewmatesOf } from "../crew/crews";
import { expeditionOf } from "../expeditions/expedition";
import { isLivingAtSea } from "../formation/atlas";
import { disembark } from "../voyages/skiff";

/** Which ways there are from one player to another, wherever the two are. */

/** Why a player cannot come to somebody just now. */
export function obstacleBetween(world: World, player: LivePlayer, host: LivePlayer): string | undefined {
  const { characterName } = host.account;
  if (isLivingAtSea(player) || isLivingAtSea(host)) {
    return "The home islands lie apart. Whoever joins one Group meets there.";
  }
  if (player.record.room && areTogether(player, host)) {
    return memberOf(player)
      ? `${characterName} is in this labyrinth too. Choose Track in your Group, and you are led there.`
      : `${characterName} is here with you.`;
  }
  return reasonToStay(world, player) ?? awayFrom(world, player, host);
}

/** What would be lost if the player left. A labyrinth and a boat wait for them. */
export function reasonToStay(world: World, player: LivePlayer): string | undefined {
  if (expeditionOf(world, player)) return "Leave the expedition first. Then you can travel to others.";
  if (memberOf(player)?.run.strongboxClaimed) return "Bring the strongbox out by the stairs first.";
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

export function returnToLand(world: World, player: LivePlayer): void {
  const member = memberOf(player);
  if (member) comeOut(world, player, member);
  else if (player.record.skiff) disembark(world, player);
}
