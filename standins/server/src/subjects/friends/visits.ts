import { Refusal } from "../../refusal";
import { placeBeside } from "../../world/aside";
import { areApart } from "../../world/blocks";
import { crewmatesOf } from "../../world/crew";
import { type LivePlayer, outdoorPoint, relocate } from "../../world/players";
import { welcomesVisits } from "../../world/settings";
import type { Reply } from "../../world/subject";
import type { World } from "../../world/World";
import { wayToMeet } from "../caves/runs";
import { expeditionOf, joinExpedition } from "../expeditions/expedition";
import { houseAround } from "../floors/home";
import { goIn } from "../house/door";
import { closedTo } from "../house/visitors";
import { disembark, goAboard } from "../voyages/skiff";
import { obstacleBetween } from "./ways";

/** South-east of the host: right before or behind them, one would hide the other. */
const ASIDE = Math.PI / 4;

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
 * Takes a player to another, from wherever they are: also into the house in which the other is, or before its door if that
 * is closed; before the mouth of their labyrinth; and with a crewmate aboard or on an expedition.
 */
export function travelTo(world: World, player: LivePlayer, host: LivePlayer): Reply {
  const obstacle = obstacleBetween(world, player, host);
  if (obstacle) throw new Refusal("INVALID_STATE", obstacle, 409);
  if (player.record.skiff) disembark(world, player);
  if (host.record.skiff) return goAboard(world, player);
  const expedition = expeditionOf(world, host);
  if (expedition) {
    joinExpedition(world, player, expedition, host);
    return { message: `You are with ${host.account.characterName}.` };
  }
  const reply = host.record.room ? followToCave(world, player, host) : { message: join(world, player, host) };
  player.record.stateVersion++;
  world.changed();
  return reply ?? {};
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
  relocate(player, placeBeside(world, outdoorPoint(host), ASIDE));
  if (!surface) return `You are with ${characterName}.`;
  return `${characterName} is inside. ${reason ?? ""}`.trim();
}

/** Into a labyrinth everybody goes by themselves. */
function followToCave(world: World, player: LivePlayer, host: LivePlayer): Reply | undefined {
  relocate(player, placeBeside(world, outdoorPoint(host), ASIDE));
  return wayToMeet(world, player, host);
}
