import type { Account } from "../../accounts/records";
import { crewmatesOf, matesOf } from "../../world/crew";
import type { LivePlayer } from "../../world/players";
import type { PlayerRecord } from "../../world/records";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { endProposal, markReady, prolong, proposalOf, propose } from "../crew/proposals";

/** Who of a crew is at sea, and how the others hear of it. */

const CALL = { destination: "OCEAN", intent: "NAVIGATE_CURRENT_WATERS" } as const;
const CALL_MS = 12_000;

/** Crewmates who are under way too. */
export function aboardWith(world: World, player: LivePlayer): LivePlayer[] {
  return matesOf(world, player).filter(({ record }) => record.skiff);
}

/** Those who could be. From the home islands no boat comes to the open land. */
function comradesOf(world: World, player: LivePlayer): LivePlayer[] {
  return matesOf(world, player).filter(({ record }) => !record.island);
}

/** Everybody of the crew in the boat. Anyone who has lost the connection sails on with the others. */
export function boatload(world: World, player: LivePlayer): PlayerRecord[] {
  const records = [...crewmatesOf(world, player)].flatMap((id) => world.record.players[id] ?? []);
  return records.filter(({ skiff }) => skiff);
}

/** Everybody in a boat in which somebody is awake, each once. */
export function underWay(world: World): ReadonlySet<PlayerRecord> {
  const sailors = [...world.players.values()].filter(({ record }) => record.skiff);
  return new Set(sailors.flatMap((player) => boatload(world, player)));
}

/** Who sets the course: whoever called the others to sea, and after them the next who came aboard. */
export function helmsmanOf(world: World, player: LivePlayer): LivePlayer {
  const aboard = boatload(world, player).flatMap(({ accountId }) => world.players.get(accountId) ?? []);
  const [first = player] = aboard.sort((a, b) => seatOf(a.record) - seatOf(b.record));
  return first;
}

const seatOf = ({ seat = 0 }: PlayerRecord): number => seat;

/** The next free seat of the boat, for somebody who comes aboard. */
export function freeSeat(world: World, player: LivePlayer): number {
  const others = boatload(world, player).filter((record) => record !== player.record);
  return 1 + Math.max(0, ...others.map(seatOf));
}

/** Tells the crew who has come aboard. The first one asks the others along. */
export function callCrew(world: World, player: LivePlayer): void {
  const { characterName } = player.account;
  heardBy(player).helmsman = helmsmanOf(world, player).account;
  for (const mate of aboardWith(world, player)) {
    world.tell(mate, `${characterName} has come aboard.`);
    tellHelm(world, mate);
  }
  if (isCalled(world, player)) markReady(world, player);
  // A voyage begins with its first sailor, and everybody hears of it again.
  if (helmsmanOf(world, player) === player) {
    for (const mate of matesOf(world, player)) heardBy(mate).crewId = undefined;
  }
  callAshore(world, player);
  endCall(world, player);
}

/** What somebody has heard of a voyage: whose it is, and who steers. Nobody is told twice. */
const heardBy = unsaved((_: LivePlayer): { crewId?: string; helmsman?: Account } => ({}));

/** Also for whoever joins the crew, comes home from an expedition or loses the connection while others are at sea. */
export function tellOfVoyages(world: World): void {
  for (const player of world.players.values()) {
    if (player.record.skiff) {
      if (isCalled(world, player)) markReady(world, player);
      callAshore(world, player);
      tellHelm(world, player);
    } else if (aboardWith(world, player).length === 0) {
      heardBy(player).crewId = undefined;
      // Whoever called has gone: nobody would be taken aboard.
      if (isCalled(world, player)) endProposal(world, player.record.crewId);
    }
  }
}

/** Tells somebody aboard when another one steers from now on. */
export function tellHelm(world: World, player: LivePlayer): void {
  const heard = heardBy(player);
  const helmsman = helmsmanOf(world, player).account;
  const before = heard.helmsman;
  heard.helmsman = helmsman;
  if (!before || before === helmsman) return;
  const isHere = [player, ...aboardWith(world, player)].some(({ account }) => account === before);
  const news = isHere ? "" : `${before.characterName} has gone. `;
  const word =
    helmsman === player.account
      ? "You have the helm now. Tap the sea to set a course."
      : `${helmsman.characterName} steers now.`;
  world.tell(player, news + word, CALL_MS);
}

function callAshore(world: World, sailor: LivePlayer): void {
  const { crewId } = sailor.record;
  heardBy(sailor).crewId = crewId;
  const called = comradesOf(world, sailor).filter((mate) => {
    const { skiff, room = "" } = mate.record;
    return !skiff && !world.record.expeditions[room] && heardBy(mate).crewId !== crewId;
  });
  if (called.length === 0) return;
  // Latecomers have the whole time to answer too, also where the others want to land already.
  const plan = proposalOf(world, crewId);
  if (plan && plan.destination !== "HARBOUR") prolong(world, crewId);
  else propose(world, sailor, CALL);
  if (isCalled(world, sailor)) for (const mate of aboardWith(world, sailor)) markReady(world, mate);
  const { characterName } = helmsmanOf(world, sailor).account;
  for (const mate of called) {
    heardBy(mate).crewId = crewId;
    world.tell(mate, `${characterName} is setting sail. Choose I’m Ready to come aboard.`, CALL_MS);
  }
}

/** Once all are aboard, or nobody is any more, nothing is left to agree on. */
export function endCall(world: World, player: LivePlayer): void {
  const isAboard = player.record.skiff !== undefined;
  const isOver = comradesOf(world, player).every(({ record }) => (record.skiff !== undefined) === isAboard);
  // From the shore nobody lands on an isle, either.
  const isLanding = !isAboard && proposalOf(world, player.record.crewId)?.intent === "TRANSFER";
  if (isOver && (isLanding || isCalled(world, player))) endProposal(world, player.record.crewId);
}

/** Whether the crew is only asked to come to sea, without a destination yet. */
function isCalled(world: World, { record }: LivePlayer): boolean {
  return proposalOf(world, record.crewId)?.destination === "OCEAN";
}
