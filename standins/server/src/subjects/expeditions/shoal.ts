/*
 * Runs the search for the lantern creatures and their way to the refuge. The layout is worked out
 * again from seed and band wherever it is needed, so the encounter stores only what changes: the
 * creatures and the sockets already searched. A creature goes from hidden through spotted and
 * guiding to rescued; sweep brings it out, and powered leads and moors it. powered asks targets
 * whether a station is open before it touches anything, so the rules for what is possible stand in
 * one place.
 */
import { lanternShoalFixture } from "@brindova/content/expeditions/lantern-shoal";
import type { ExpeditionStation, GroupBand } from "@brindova/content/expeditions/types";
import { ok, refuse } from "@brindova/content/result";
import type { Encounter } from "@brindova/protocol/encounter";
import type { GameTarget } from "@brindova/protocol/gameState";
import { type Change, type ExpeditionRules, happened, newEncounter, stationTarget } from "./rules";

/**
 * Three creatures hide on the reef. They come out in the order of the tide-stone, follow whoever has found or led them last,
 * and are led to the refuge.
 */

type Creature = NonNullable<Encounter["creatures"]>[number];

export const LANTERN_SHOAL: ExpeditionRules = {
  monument: "lanternNest",
  welcome:
    "Three lantern creatures hide on the reef. Search its arches, coves and pools, and lead whoever comes out to the refuge.",
  triumph: "All lantern creatures are safe. The Lantern Nest is yours: put it up at home, from Build.",
  arrival: { x: 14, y: 48 },
  begin: newShoal,
  targets,
  // Only the OBSERVE stations answer here. Searching, leading and mooring go through powered, also
  // when they are done by hand.
  work: (encounter, id, _playerId, now) => read(encounter, id, now),
  powered,
  pass: (encounter) => encounter,
  drop,
};

function newShoal(seed: number, band: GroupBand): Encounter {
  const layout = lanternShoalFixture(seed, band);
  const creatures = layout.creatures.map(
    ({ index, socketId }): Creature => ({
      index,
      socketId,
      state: "hidden",
      checkpoint: 0,
      operator: null,
      leaseUntil: 0,
    }),
  );
  // newEncounter hashes the whole layout it is given, so the digest covers creatures and stations
  // as well as seed and band.
  return { ...newEncounter("LANTERN_SHOAL", layout), creatures, spottedSockets: [] };
}

function targets(encounter: Encounter): GameTarget[] {
  const { creatures = [], spottedSockets = [], seed, band } = encounter;
  const layout = lanternShoalFixture(seed, band);
  const isSearchOn = creatures.some(({ state }) => state === "hidden");
  return layout.stations.flatMap((station) => {
    // Stations without a creature get index -1, which finds none, so isOut is false and nothing
    // below opens by mistake.
    const { action, socketId = "", creatureIndex = -1, checkpointIndex } = station;
    const creature = creatures[creatureIndex];
    const isOut = creature?.state === "spotted" || creature?.state === "guiding";
    // checkpoint counts the ribbons already passed. With two of them, 0 opens the ribbon with
    // checkpointIndex 0, 1 opens the next, and 2 equals the length, which opens the mooring
    // instead.
    const isLed = creature?.checkpoint === layout.creatures[creatureIndex]?.checkpoints.length;
    // OBSERVE stations stay open whatever happens. Sockets close once searched, and all of them
    // close when no creature is hidden any more.
    const isOpen =
      action === "OBSERVE" ||
      (isSearchOn && action === "FARBEAM_SOCKET" && !spottedSockets.includes(socketId)) ||
      (isOut && (action === "ANCHOR_MOOR" ? isLed : creature.checkpoint === checkpointIndex));
    return isOpen ? [stationTarget(station)] : [];
  });
}

function read(encounter: Encounter, id: string, now: number): Change {
  const stone = lanternShoalFixture(encounter.seed, encounter.band).stations.find((one) => one.id === id);
  if (stone?.action !== "OBSERVE") return refuse("Nothing happens.");
  const word = `${stone.result} Whoever is found early waits for the others.`;
  return ok({ encounter: happened(encounter, "reveal", word, now) });
}

function powered(encounter: Encounter, id: string, now: number, playerId: string): Change {
  const { creatures = [], seed, band } = encounter;
  const station = lanternShoalFixture(seed, band).stations.find((one) => one.id === id);
  // Somebody may have done by hand meanwhile what the power was for: a creature led twice would miss its refuge.
  const isOpen = targets(encounter).some((one) => one.id === id);
  if (!station || !isOpen) return refuse("Nothing happens.");
  if (station.action === "FARBEAM_SOCKET") return ok({ encounter: sweep(encounter, station, playerId, now) });
  const index = station.creatureIndex ?? -1;
  // An open ribbon or mooring has a creature that is out, so this entry exists. It is found by
  // position while withCreature goes by the index field, so the array must keep the creatures in
  // the order of their indices.
  const { checkpoint } = creatures[index];
  if (station.action === "GUST_GUIDE") {
    const led = withCreature(encounter, index, {
      state: "guiding",
      checkpoint: checkpoint + 1,
      operator: playerId,
    });
    const isThere = checkpoint + 1 === lanternShoalFixture(seed, band).creatures[index].checkpoints.length;
    const word = `${station.result} ${isThere ? "Now bring it to its refuge." : "Lead it on."}`;
    return ok({ encounter: happened(led, "checkpoint", word, now, -1, index) });
  }
  // Clearing the operator means that drop has nothing to release when the player who led it
  // leaves.
  const moored = withCreature(encounter, index, { state: "rescued", operator: null });
  // Counted after the mooring. With three creatures the first rescue leaves 2 and the second
  // leaves 1, so these two wordings are enough; at 0 the encounter closes.
  const left = moored.creatures?.filter(({ state }) => state !== "rescued").length ?? 0;
  const closed = left === 0;
  const next = closed ? { ...moored, closed, stage: 3 } : moored;
  const word = closed
    ? station.result
    : `${station.result} ${left === 1 ? "One is" : "Two are"} still out there.`;
  return ok({ encounter: happened(next, "rescued", word, now, -1, index) });
}

/** Nobody searches a place twice: whoever is found early comes out as soon as those before it have. */
function sweep(
  encounter: Encounter,
  { id: socketId, label }: ExpeditionStation,
  operator: string,
  now: number,
): Encounter {
  const { creatures = [], spottedSockets = [], seed, band } = encounter;
  const { clueOrder, creatures: names } = lanternShoalFixture(seed, band);
  // Holds the present socket already, so isSought below counts the creature just found as no
  // longer sought.
  const swept = { ...encounter, spottedSockets: [...spottedSockets, socketId] };
  const found = creatures.find((one) => one.socketId === socketId);
  const isOut = (index: number) => creatures[index].state !== "hidden";
  const called = clueOrder.filter((index) => !isOut(index));
  if (!found) {
    const word = `Nobody hides here: ${label}. Search the next place.`;
    return happened(swept, "miss", word, now);
  }
  const isSought = (index: number) => !swept.spottedSockets.includes(creatures[index].socketId);
  // The first hidden creature in clue order whose socket nobody has searched holds back all behind
  // it. With the order 2, 0, 1, finding 0 first brings nobody out; finding 2 next brings out 2 and
  // 0 together, and 1 stays. Once none is sought, findIndex gives -1 and all the rest come out.
  const waiting = called.findIndex(isSought);
  const out = waiting < 0 ? called : called.slice(0, waiting);
  const namesOf = (indices: readonly number[]) =>
    new Intl.ListFormat("en").format(indices.map((index) => names[index].name));
  if (out.length === 0) {
    // Never empty: nobody came out, so the first in the order is still sought and stands before
    // the one just found.
    const before = called.slice(0, called.indexOf(found.index)).filter(isSought);
    const word = `${namesOf([found.index])} hides here, and comes out after ${namesOf(before)}. Search on.`;
    return happened(swept, "miss", word, now);
  }
  // Everyone who comes out now follows the player of this last search, even if somebody else found
  // them earlier.
  const next = out.reduce<Encounter>(
    (state, index) => withCreature(state, index, { state: "spotted", operator }),
    swept,
  );
  const comes = out.length === 1 ? "comes out. Lead it" : "come out. Lead them";
  const word = `${namesOf(out)} ${comes} to the ribbons of the same colour.`;
  return happened(next, "reveal", word, now, -1, out[0]);
}

/** Whoever followed them goes back to its last mark. */
function drop(encounter: Encounter, playerId: string): Encounter {
  const followers = encounter.creatures?.filter(({ operator }) => operator === playerId) ?? [];
  // Only the operator is cleared; state and checkpoint stay, so another player can lead on from
  // there. With no followers reduce returns the same encounter, as ExpeditionRules asks.
  return followers.reduce((next, { index }) => withCreature(next, index, { operator: null }), encounter);
}

function withCreature(encounter: Encounter, index: number, changes: Partial<Creature>): Encounter {
  const creatures = encounter.creatures?.map((one) => (one.index === index ? { ...one, ...changes } : one));
  return { ...encounter, creatures };
}
