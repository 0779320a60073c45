/*
 * Lays out the shoal for a seed and a group band: sockets to search, three creatures with their
 * checkpoints and refuges, and a clue that gives an order. The band sets how many sockets and
 * checkpoints there are, and the seed sets the clue order and where the creatures hide. A creature
 * is known throughout by its place in the name list, which also indexes the picks and the
 * currents. Each creature record is built first and then expanded into its stations, so both carry
 * the same ids.
 */
import { deepFreeze } from "../table";
import {
  type CellPoint,
  type CellRect,
  type ExpeditionStation,
  type GroupBand,
  pinnedLayout,
  pinnedLayouts,
} from "./types";

export const LANTERN_SHOAL_VERSION = 1;

/**
 * The arguments go by position, from solo to large.
 */
const perBand = (
  solo: number,
  small: number,
  medium: number,
  large: number,
): Readonly<Record<GroupBand, number>> => deepFreeze({ solo, small, medium, large });

/**
 * Must not fall below 4, because the socket picks go up to place 3.
 */
export const SHOAL_SOCKET_COUNTS = perBand(4, 6, 9, 12);
/** The stations along each creature's current. */
export const SHOAL_CHECKPOINT_COUNTS = perBand(1, 2, 3, 4);
/**
 * The order matters: the clue orders, the socket picks and the currents all refer to these places.
 */
export const SHOAL_CREATURES = deepFreeze(["Glimmer Fin", "Tide Lantern", "Coral Wisp"] as const);

/** By seed: the order that the clue tells, and the sockets that hide the creatures. */
export const SHOAL_CLUE_ORDERS: readonly (readonly number[])[] = deepFreeze([
  [0, 1, 2],
  [1, 2, 0],
  [2, 0, 1],
]);
/**
 * The outer place is the seed, the inner one the creature: at seed 1 creature 2 hides in socket-0.
 * No row repeats a number, so two creatures never share a socket.
 */
export const SHOAL_SOCKET_PICKS: readonly (readonly number[])[] = deepFreeze([
  [0, 2, 3],
  [1, 3, 0],
  [2, 0, 1],
]);

/** By creature. */
export const SHOAL_CURRENTS: readonly { start: CellPoint; refuge: CellPoint; step: CellPoint }[] = deepFreeze(
  [
    { start: { x: 18, y: 32 }, refuge: { x: 30, y: 32 }, step: { x: 3, y: 0 } },
    { start: { x: 30, y: 22 }, refuge: { x: 34, y: 30 }, step: { x: 1, y: 2 } },
    { start: { x: 44, y: 24 }, refuge: { x: 36, y: 32 }, step: { x: -2, y: 2 } },
  ],
);

// biome-ignore format: a socket a line
export const LANTERN_SHOAL_SOCKETS: readonly { id: string; label: string; cell: CellPoint }[] = deepFreeze([
  { id: "socket-0",  label: "Western kelp arch",      cell: { x: 14, y: 36 } },
  { id: "socket-1",  label: "Sunken driftwood cove",  cell: { x: 18, y: 24 } },
  { id: "socket-2",  label: "Shallow pearl basin",    cell: { x: 28, y: 18 } },
  { id: "socket-3",  label: "Eastern tidepool",       cell: { x: 44, y: 20 } },
  { id: "socket-4",  label: "North reedbank",         cell: { x: 34, y: 14 } },
  { id: "socket-5",  label: "Shattered coral ring",   cell: { x: 50, y: 30 } },
  { id: "socket-6",  label: "South lantern sandbar",  cell: { x: 22, y: 42 } },
  { id: "socket-7",  label: "Sea-glass shelf",        cell: { x: 38, y: 40 } },
  { id: "socket-8",  label: "Tidal stone hollow",     cell: { x: 48, y: 42 } },
  { id: "socket-9",  label: "Outer shoal pillar",     cell: { x: 12, y: 20 } },
  { id: "socket-10", label: "High mist sandbar",      cell: { x: 30, y: 10 } },
  { id: "socket-11", label: "Calm reef crest",        cell: { x: 52, y: 18 } },
]);

/**
 * Holds station ids rather than the stations themselves; the checkpoints are listed in the order
 * in which the current runs.
 */
export interface ShoalCreature {
  index: number;
  name: string;
  socketId: string;
  checkpoints: readonly string[];
  refugeId: string;
}

export interface LanternShoalLayout {
  seed: number;
  version: number;
  band: GroupBand;
  sockets: readonly string[];
  creatures: readonly ShoalCreature[];
  clueOrder: readonly number[];
  stations: readonly ExpeditionStation[];
  terraces: readonly (CellRect & { kind: "reef" | "refuge" })[];
}

/**
 * Expects a seed from 0 to 2; with another the lookup of the socket picks throws.
 */
export function buildLanternShoalLayout(seed: number, band: GroupBand): LanternShoalLayout {
  // A larger band keeps the sockets of a smaller one and adds more at the end.
  const sockets = LANTERN_SHOAL_SOCKETS.slice(0, SHOAL_SOCKET_COUNTS[band]);
  const clueOrder = SHOAL_CLUE_ORDERS[seed];
  // The remainder keeps a pick inside the band's sockets. With the present tables it changes
  // nothing, since the picks end at 3 and solo already has 4 sockets, so a seed hides the
  // creatures in the same places for every band.
  const creatures = SHOAL_CREATURES.map((name, index) => ({
    index,
    name,
    socketId: sockets[SHOAL_SOCKET_PICKS[seed][index] % sockets.length].id,
    checkpoints: Array.from({ length: SHOAL_CHECKPOINT_COUNTS[band] }, (_, step) => `guide-${index}-${step}`),
    refugeId: `mooring-${index}`,
  }));
  // The clue text is made from the same order that the layout carries: at seed 1 the order 1, 2, 0
  // reads Tide Lantern, Coral Wisp, Glimmer Fin.
  return {
    seed,
    version: LANTERN_SHOAL_VERSION,
    band,
    sockets: sockets.map(({ id }) => id),
    creatures,
    clueOrder,
    stations: [
      {
        id: "shoal-tide-stone",
        label: "Shoal tide-stone clue",
        cell: { x: 12, y: 46 },
        action: "OBSERVE",
        result: `Reveal sockets in ${clueOrder.map((index) => SHOAL_CREATURES[index]).join(", ")} order.`,
      },
      ...sockets.map(
        ({ id, label, cell }): ExpeditionStation => ({
          id,
          label,
          cell,
          action: "FARBEAM_SOCKET",
          power: "Farbeam",
          socketId: id,
          result: `Farbeam sweeps ${label}.`,
        }),
      ),
      ...creatures.flatMap(creatureStations),
    ],
    terraces: [
      { x: 6, y: 8, width: 50, height: 44, kind: "reef" },
      { x: 28, y: 28, width: 10, height: 8, kind: "refuge" },
    ],
  };
}

/**
 * Checkpoint n lies n steps from the start. For creature 0 in a large band that gives x 18, 21, 24
 * and 27, and one more step would land on the refuge at x 30. The other two currents also meet
 * their refuge after four steps, so a fifth checkpoint would fall on the mooring.
 */
function creatureStations({ index, name, checkpoints, refugeId }: ShoalCreature): ExpeditionStation[] {
  const { start, refuge, step } = SHOAL_CURRENTS[index];
  // Clamps both coordinates to 8 through 54. No checkpoint of the present tables reaches these
  // limits; they matter once a start, a step or a count changes.
  const inside = (value: number) => Math.min(54, Math.max(8, value));
  return [
    ...checkpoints.map(
      (id, checkpointIndex): ExpeditionStation => ({
        id,
        label: `${name} current ${checkpointIndex + 1}`,
        cell: {
          x: inside(start.x + checkpointIndex * step.x),
          y: inside(start.y + checkpointIndex * step.y),
        },
        action: "GUST_GUIDE",
        power: "Gust",
        creatureIndex: index,
        checkpointIndex,
        result: `${name} reaches checkpoint ${checkpointIndex + 1}.`,
      }),
    ),
    {
      id: refugeId,
      label: `${name} refuge mooring`,
      cell: refuge,
      action: "ANCHOR_MOOR",
      power: "Anchor",
      creatureIndex: index,
      result: `${name} settles safely at the refuge.`,
    },
  ];
}

export const LANTERN_SHOAL_FIXTURES: readonly LanternShoalLayout[] = deepFreeze(
  pinnedLayouts(buildLanternShoalLayout),
);

/**
 * Searches the pinned layouts, which are shared and frozen, so a caller that wants to alter one
 * needs its own copy.
 */
export function lanternShoalFixture(seed: number, band: string): LanternShoalLayout {
  return pinnedLayout(LANTERN_SHOAL_FIXTURES, "Lantern Shoal", seed, band);
}
