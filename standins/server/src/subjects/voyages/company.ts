import type { LivePlayer } from "../../world/players";
import type { PlayerRecord } from "../../world/records";
import type { World } from "../../world/World";
import { crewmatesOf, crewOf, matesOf } from "../crew/crews";
import { endProposal, markReady, proposalOf, propose } from "../crew/proposals";

/** Who of a crew is at sea, and how the others hear of it. */

const CALL_MS = 12_000;

/** Crewmates who are under way too. */
export function aboardWith(world: World, player: LivePlayer): LivePlayer[] {
  return matesOf(world, player).filter(({ record }) => record.skiff);
}

/** Everybody of the crew in the boat. Who has lost the connection sails on with the others. */
export function boatload(world: World, player: LivePlayer): PlayerRecord[] {
  const records = [...crewmatesOf(world, player)].flatMap((id) => world.record.players[id] ?? []);
  return records.filter(({ skiff }) => skiff);
}

/** Everybody in a boat in which somebody is awake, each once. */
export function underWay(world: World): ReadonlySet<PlayerRecord> {
  const sailors = [...world.players.values()].filter(({ record }) => record.skiff);
  return new Set(sailors.flatMap((player) => boatload(world, player)));
}

/** Who sets the course: the captain, or while that one is ashore the eldest of those aboard. */
export function helmsmanOf(world: World, player: LivePlayer): LivePlayer {
  const { captainId } = crewOf(world, player.record);
  const aboard = boatload(world, player).flatMap(({ accountId }) => world.players.get(accountId) ?? []);
  return aboard.find(({ account }) => account.id === captainId) ?? aboard[0] ?? player;
}

/** Tells the crew who has come aboard. The first one asks the others along. */
export function callCrew(world: World, player: LivePlayer): void {
  const { characterName } = player.account;
  const aboard = aboardWith(world, player);
  for (const mate of aboard) world.tell(mate, `${characterName} has come aboard.`);
  if (aboard.length > 0) {
    if (isCalled(world, player)) markReady(world, player);
    endCall(world, player);
    return;
  }
  const ashore = matesOf(world, player);
  if (ashore.length === 0) return;
  propose(world, player, { destination: "OCEAN", intent: "NAVIGATE_CURRENT_WATERS" });
  for (const mate of ashore) {
    world.tell(mate, `${characterName} is setting sail. Choose I’m Ready to come aboard.`, CALL_MS);
  }
}

/** Once all are aboard, or nobody is any more, nothing is left to agree on. */
export function endCall(world: World, player: LivePlayer): void {
  const isAboard = player.record.skiff !== undefined;
  const isOver = matesOf(world, player).every(({ record }) => (record.skiff !== undefined) === isAboard);
  if (isOver && isCalled(world, player)) endProposal(world, player.record.crewId);
}

/** Whether the crew is asked to come to sea, to no place there yet. */
function isCalled(world: World, { record }: LivePlayer): boolean {
  return proposalOf(world, record.crewId)?.destination === "OCEAN";
}
