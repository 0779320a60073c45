import { lanternShoalFixture } from "@brindova/content/expeditions/lantern-shoal";
import type { GroupBand } from "@brindova/content/expeditions/types";
import { ok, refuse } from "@brindova/content/result";
import type { Encounter } from "@brindova/protocol/encounter";
import type { GameTarget } from "@brindova/protocol/gameState";
import { type Change, type ExpeditionRules, happened, newEncounter, stationTarget } from "./rules";

/** Three creatures hide on the reef. They come out in the order of the tide-stone, and are led to the refuge. */

type Creature = NonNullable<Encounter["creatures"]>[number];

export const LANTERN_SHOAL: ExpeditionRules = {
  monument: "lanternNest",
  welcome: "Read the tide-stone first: the lantern creatures come out in the order that it names.",
  triumph: "All lantern creatures are safe. The Lantern Nest is yours: put it up at home, from Build.",
  arrival: { x: 14, y: 48 },
  begin: newShoal,
  targets,
  work: (encounter, id, _playerId, now) => read(encounter, id, now),
  powered,
  pass: (encounter) => encounter,
  drop: (encounter) => encounter,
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
  return { ...newEncounter("LANTERN_SHOAL", layout), creatures, spottedSockets: [] };
}

function targets(encounter: Encounter): GameTarget[] {
  const { creatures = [], spottedSockets = [], closed, seed, band } = encounter;
  const layout = lanternShoalFixture(seed, band);
  return layout.stations.flatMap((station) => {
    const { action, socketId = "", creatureIndex = -1, checkpointIndex } = station;
    const creature = creatures[creatureIndex];
    const isOut = creature?.state === "spotted" || creature?.state === "guiding";
    const isLed = creature?.checkpoint === layout.creatures[creatureIndex]?.checkpoints.length;
    const isOpen =
      action === "OBSERVE" ||
      (!closed && action === "FARBEAM_SOCKET" && !spottedSockets.includes(socketId)) ||
      (isOut && (action === "ANCHOR_MOOR" ? isLed : creature.checkpoint === checkpointIndex));
    return isOpen ? [stationTarget(station)] : [];
  });
}

function read(encounter: Encounter, id: string, now: number): Change {
  const stone = lanternShoalFixture(encounter.seed, encounter.band).stations.find((one) => one.id === id);
  if (stone?.action !== "OBSERVE") return refuse("Nothing happens.");
  return ok({ encounter: happened(encounter, "reveal", stone.result, now) });
}

function powered(encounter: Encounter, id: string, now: number): Change {
  const { creatures = [], seed, band } = encounter;
  const station = lanternShoalFixture(seed, band).stations.find((one) => one.id === id);
  // Somebody may have done by hand meanwhile what the power was for: a creature led twice would miss its refuge.
  const isOpen = targets(encounter).some((one) => one.id === id);
  if (!station || !isOpen) return refuse("Nothing happens.");
  if (station.action === "FARBEAM_SOCKET") return ok({ encounter: sweep(encounter, id, station.label, now) });
  const index = station.creatureIndex ?? -1;
  const { checkpoint } = creatures[index];
  if (station.action === "GUST_GUIDE") {
    const led = withCreature(encounter, index, { state: "guiding", checkpoint: checkpoint + 1 });
    return ok({ encounter: happened(led, "checkpoint", station.result, now, -1, index) });
  }
  const moored = withCreature(encounter, index, { state: "rescued" });
  const closed = moored.creatures?.every(({ state }) => state === "rescued") ?? false;
  const next = closed ? { ...moored, closed, stage: 3 } : moored;
  return ok({ encounter: happened(next, "rescued", station.result, now, -1, index) });
}

/** Who is not yet called by the clue stays where it is, and the socket can be swept again. */
function sweep(encounter: Encounter, socketId: string, label: string, now: number): Encounter {
  const { creatures = [], spottedSockets = [], seed, band } = encounter;
  const { clueOrder, creatures: names } = lanternShoalFixture(seed, band);
  const next = clueOrder.find((index) => creatures[index].state === "hidden");
  const found = creatures.find((one) => one.socketId === socketId);
  if (found && found.index !== next) {
    return happened(encounter, "miss", `Something glimmers at the ${label}, and waits for its turn.`, now);
  }
  const swept = { ...encounter, spottedSockets: [...spottedSockets, socketId] };
  if (!found) return happened(swept, "miss", `The ${label} is empty.`, now);
  const spotted = withCreature(swept, found.index, { state: "spotted" });
  const word = `${names[found.index].name} comes out of the ${label}. Guide it with the current.`;
  return happened(spotted, "reveal", word, now, -1, found.index);
}

function withCreature(encounter: Encounter, index: number, changes: Partial<Creature>): Encounter {
  const creatures = encounter.creatures?.map((one) => (one.index === index ? { ...one, ...changes } : one));
  return { ...encounter, creatures };
}
