import { Refusal } from "../../refusal";
import { placeBeside } from "../../world/aside";
import { type LivePlayer, outdoorPoint, relocate } from "../../world/players";
import type { World } from "../../world/World";
import { wayToMeet } from "../caves/runs";
import { crewmatesOf } from "../crew/crews";
import { houseAround } from "../floors/home";
import { goIn } from "../house/door";
import { closedTo } from "../house/visitors";
import { areApart } from "../safety/blocks";
import { welcomesVisits } from "../safety/settings";
import type { Reply } from "../subject";
import { goAboard } from "../voyages/skiff";

export function visit(world: World, player: LivePlayer, accountId: string): Reply {
  const host = hereNow(world, player, accountId);
  // Those of one Group go together.
  if (!welcomesVisits(host) && !crewmatesOf(world, player).has(accountId)) {
    throw new Refusal("FORBIDDEN", `${host.account.characterName} does not take visits just now.`, 403);
  }
  return travelTo(world, player, host);
}

/** Somebody else who plays now and may hear of the player. */
export function hereNow(world: World, player: LivePlayer, accountId: string): LivePlayer {
  const host = world.players.get(accountId);
  if (host && accountId !== player.account.id && !areApart(player.record, host.record)) return host;
  throw new Refusal("NOT_FOUND", "That explorer is not here just now.", 404);
}

/**
 * Takes a player to another, also into the house in which the other is, or before its door if that is closed; and aboard
 * with a crewmate, or to the cave in which one is.
 */
export function travelTo(world: World, player: LivePlayer, host: LivePlayer): Reply {
  if (player.record.room) {
    throw new Refusal("INVALID_STATE", "Return to the land before you travel to somebody.", 409);
  }
  const isCrewmate = crewmatesOf(world, player).has(host.account.id);
  if (host.record.skiff && isCrewmate) return goAboard(world, player);
  const message = host.record.room
    ? followToCave(world, player, host, isCrewmate)
    : join(world, player, host);
  player.record.stateVersion++;
  world.changed();
  return { message };
}

function join(world: World, player: LivePlayer, host: LivePlayer): string {
  const { characterName } = host.account;
  const { surface } = host.record;
  const house = houseAround(world, host);
  const reason = house && closedTo(world, player, house);
  if (house && !reason) {
    goIn(world, player, house);
    return surface?.floor === 0
      ? `You are with ${characterName}.`
      : `You are in the House. ${characterName} is on another floor.`;
  }
  relocate(player, placeBeside(world, outdoorPoint(host)));
  if (!surface) return `You are with ${characterName}.`;
  return `${characterName} is inside. ${reason ?? ""}`.trim();
}

/** Before the mouth: into a labyrinth everybody goes by themselves. */
function followToCave(world: World, player: LivePlayer, host: LivePlayer, isCrewmate: boolean): string {
  const news = isCrewmate && wayToMeet(host);
  if (!news) throw new Refusal("INVALID_STATE", `${host.account.characterName} ${whereabouts(host)}`, 409);
  relocate(player, placeBeside(world, outdoorPoint(host)));
  return news;
}

function whereabouts({ record }: LivePlayer): string {
  return record.skiff
    ? "is at sea. Join one Group, then you can come aboard."
    : "is away from the land. Try again later.";
}
