/*
 * Builds the hall for a seed and a group band: bays with their controls, a dome lift that waits
 * for all of them, and walkways between dependent bays. The band sets the number of bays, and the
 * seed sets their names, dependencies and star sequences. Bays are known by number, and that
 * number is written into the station ids, which the requires lists use to chain the work from clue
 * to switches and from lever to coupling to feed. The socket of a finished bay is what opens later
 * bays and finally the dome, so ids and requirements must change together.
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

export const OBSERVATORY_LAYOUT_VERSION = 4;

/** The number of bays for each band. */
export const OBSERVATORY_BAY_COUNTS: Readonly<Record<GroupBand, number>> = deepFreeze({
  solo: 1,
  small: 2,
  medium: 3,
  large: 4,
});

/**
 * By bay number: even bays stand on the left, odd ones on the right, and bays 2 and 3 form the
 * lower row.
 */
export const OBSERVATORY_BAY_CELLS: readonly CellPoint[] = deepFreeze([
  { x: 22, y: 27 },
  { x: 40, y: 27 },
  { x: 22, y: 37 },
  { x: 40, y: 37 },
]);

/**
 * The place in this list is also the last number of a switch id, so switch-0-2 is the Star of bay
 * 0.
 */
export const STAR_SYMBOLS = deepFreeze(["Shell", "Wave", "Star"] as const);

/** The orders in which a bay's switches are pressed, as places in `STAR_SYMBOLS`. */
export const STAR_SEQUENCES: readonly (readonly number[])[] = deepFreeze([
  [0, 1, 2],
  [2, 0, 1, 2],
  [1, 2, 0, 2, 1],
]);

export interface ObservatoryRoute {
  routeKind: string;
  routeTitle: string;
  /**
   * The place is the bay number, so bay 0 is a different machine for each seed. Smaller bands use
   * the first names alone.
   */
  bayNames: readonly string[];
  /** For each bay of a band, the bays that must run before it. */
  deps: Readonly<Record<GroupBand, readonly (readonly number[])[]>>;
}

/** By seed. */
export const OBSERVATORY_ROUTES: readonly ObservatoryRoute[] = deepFreeze([
  {
    routeKind: "water-first",
    routeTitle: "Water-first pressure route",
    bayNames: ["Water intake", "Wind distributor", "Optical shutter", "Dome counterweight"],
    deps: { solo: [[]], small: [[], [0]], medium: [[], [0], [0]], large: [[], [0], [0], [1, 2]] },
  },
  {
    routeKind: "light-first",
    routeTitle: "Light-first shutter route",
    bayNames: ["Optical shutter", "Water intake", "Wind distributor", "Dome counterweight"],
    deps: { solo: [[]], small: [[], [0]], medium: [[], [0], []], large: [[], [0], [], [0, 2]] },
  },
  {
    routeKind: "counterweight-first",
    routeTitle: "Counterweight-first dome route",
    bayNames: ["Dome counterweight", "Optical shutter", "Water intake", "Wind distributor"],
    deps: { solo: [[]], small: [[], [0]], medium: [[], [0], [1]], large: [[], [0], [0], [2]] },
  },
]);

/** What a bay's diagram shows: nothing before somebody has read it. */
export function starsShown({ revealed }: { revealed: boolean }, sequence: readonly number[] = []): string[] {
  // The sequence 2, 0, 1, 2 reads Star, Shell, Wave, Star. A bay without a sequence shows nothing
  // even when it is revealed.
  return revealed ? sequence.map((symbol) => STAR_SYMBOLS[symbol]) : [];
}

/**
 * The door and the arrival lie outside the room, on the clue terrace. The position and size of the
 * room are written out again in the terraces of the layout, and the two must agree.
 */
export const OBSERVATORY_ROOM = deepFreeze({
  x: 16,
  y: 16,
  width: 32,
  height: 28,
  entrance: { x: 32, y: 42 },
  door: { x: 8, y: 46 },
  arrival: { x: 8, y: 48 },
  exit: { x: 32, y: 42 },
  instrument: { x: 32, y: 22 },
});

export const AFFINITY_PEDESTALS = deepFreeze({
  Grove: { x: 30, y: 40 },
  Gale: { x: 32, y: 40 },
  Glow: { x: 34, y: 40 },
});

/** A lever charges while it is held, then the mechanism synchronises, then the brake must be released in time. */
export const OBSERVATORY_LEVER_TIMING = deepFreeze({ chargeMs: 3000, overlapMs: 2000, releaseMs: 3000 });
/** More time to release the brake, for each brace that is set. */
export const BRACE_MS = 1000;

export interface ObservatoryLayout {
  seed: number;
  version: number;
  band: GroupBand;
  routeKind: string;
  routeTitle: string;
  branches: number;
  bayNames: readonly string[];
  /**
   * Each bay waits for lower numbers alone, so bay 0 is free from the start and no circle of
   * waiting bays can arise. Keep this when adding a route.
   */
  bayDependencies: readonly (readonly number[])[];
  sequences: readonly (readonly number[])[];
  stations: readonly (ExpeditionStation & { phase: number; requires: readonly string[] })[];
  terraces: readonly (CellRect & { phase: 0; kind: "clue" | "room" })[];
  /** Walkways from a bay to the bays that wait for it. */
  routes: readonly { phase: 1; points: readonly [CellPoint, CellPoint] }[];
}

type Station = ObservatoryLayout["stations"][number];
/**
 * Leaves out the three fields that the helper below fills in, so a draft cannot set them.
 */
type StationDraft = Omit<ExpeditionStation, "phase" | "result" | "requires">;

/**
 * Phase 2 goes to whatever needs a heart power, namely the stabilisers and the instrument, and
 * phase 0 to the rest. The result is simply the station's own id, and requires is present even
 * when it is empty.
 */
const station = (draft: StationDraft, requires: readonly string[] = []): Station => ({
  ...draft,
  phase: draft.action === "POWER" ? 2 : 0,
  requires,
  result: draft.id,
});

/**
 * Expects a seed from 0 to 2; with another there is no route to take apart, and it throws.
 */
export function buildObservatoryLayout(seed: number, band: GroupBand): ObservatoryLayout {
  const branches = OBSERVATORY_BAY_COUNTS[band];
  // The full list of names stays in the rest object, so that the shortened list can be called
  // bayNames below.
  const { routeKind, routeTitle, deps, ...route } = OBSERVATORY_ROUTES[seed];
  const bayDependencies = deps[band];
  const bayNames = route.bayNames.slice(0, branches);
  const { door, exit } = OBSERVATORY_ROOM;
  // Star sequences rotate with seed and bay: at seed 2 the four bays of a large band take
  // sequences 2, 0, 1 and 2, so bays 0 and 3 share one. Each dependency makes one walkway, from
  // the earlier bay to the waiting one.
  return {
    seed,
    version: OBSERVATORY_LAYOUT_VERSION,
    band,
    routeKind,
    routeTitle,
    branches,
    bayNames,
    bayDependencies,
    sequences: bayNames.map((_, bay) => STAR_SEQUENCES[(seed + bay) % STAR_SEQUENCES.length]),
    stations: [
      station({ id: "observatory-door", label: "Observatory entrance", cell: door, action: "DOOR" }),
      station({ id: "observatory-exit", label: "Observatory doorway", cell: exit, action: "EXIT" }),
      ...bayNames.flatMap((name, bay) => bayStations(bay, name, bayDependencies[bay])),
      ...domeStations(branches),
    ],
    terraces: [
      { x: 6, y: 45, width: 6, height: 6, phase: 0, kind: "clue" },
      { x: 16, y: 16, width: 32, height: 28, phase: 0, kind: "room" },
    ],
    routes: bayDependencies.flatMap((before, bay) =>
      before.map((other) => ({
        phase: 1 as const,
        points: [OBSERVATORY_BAY_CELLS[other], OBSERVATORY_BAY_CELLS[bay]] as const,
      })),
    ),
  };
}

/**
 * Two chains meet no further than the bay itself. The diagram leads to the switches, and the first
 * switch to the stabilisers; the feeds of earlier bays lead to the lever, then to the coupling and
 * its socket. The lever's list does not name the switches, so whoever checks readiness from
 * requires alone will miss the star order.
 */
function bayStations(bay: number, name: string, before: readonly number[]): Station[] {
  const { x, y } = OBSERVATORY_BAY_CELLS[bay];
  // For the last bay of a large band at seed 0 these are socket-1 and socket-2. A bay with no
  // dependencies gets an empty list, so its lever waits for no feed.
  const feeds = before.map((other) => `socket-${other}`);
  // The offset is counted in tiles from the bay's cell, so moving a bay takes its controls along.
  // The power key is left out when none is given.
  const control = (
    id: string,
    label: string,
    [dx, dy]: readonly [number, number],
    action: ExpeditionStation["action"],
    requires: readonly string[] = [],
    power?: string,
  ) =>
    station(
      {
        id,
        label,
        cell: { x: x + dx, y: y + dy },
        action,
        branch: bay,
        ...(power && { power }),
      },
      requires,
    );
  // The feeds stand near the middle of the hall, apart from their bays: (30, 28) and (34, 28) for
  // bays 0 and 1, (30, 35) and (34, 35) for bays 2 and 3. This is why the socket does not go
  // through the offset helper.
  const feedCell = { x: bay % 2 === 0 ? 30 : 34, y: 28 + 7 * Math.floor(bay / 2) };
  return [
    control(`brace-${bay}-0`, `${name} stabiliser 1`, [-3, 2], "POWER", [`switch-${bay}-0`], "Deeproot"),
    control(`brace-${bay}-1`, `${name} stabiliser 2`, [3, 2], "POWER", [`switch-${bay}-0`], "Deeproot"),
    control(`clue-${bay}`, `${name} star diagram`, [0, -3], "OBSERVE"),
    ...STAR_SYMBOLS.map((symbol, index) =>
      control(`switch-${bay}-${index}`, `${name} · ${symbol}`, [index * 2 - 2, -1], "PRESS", [`clue-${bay}`]),
    ),
    control(`lever-${bay}`, `${name} pressure lever`, [-2, 1], "HOLD", feeds),
    control(`ratchet-${bay}`, `${name} solo ratchet`, [-1, 2], "RATCHET", feeds),
    control(`bypass-${bay}`, `${name} bypass`, [2, 1], "BYPASS", [`lever-${bay}`]),
    control(`release-${bay}`, `${name} release brake`, [2, 2], "RELEASE", [`lever-${bay}`]),
    control(`coupling-${bay}`, `${name} coupling cradle`, [0, 2], "CARRY", [`lever-${bay}`]),
    station(
      { id: `socket-${bay}`, label: `${name} central feed`, cell: feedCell, action: "FIT", branch: bay },
      [`coupling-${bay}`],
    ),
  ];
}

/**
 * Lever and ratchet wait for the sockets of all bays in the band, and the other three wait for the
 * lever. These stations carry no branch, since they belong to no bay.
 */
function domeStations(branches: number): Station[] {
  const feeds = Array.from({ length: branches }, (_, bay) => `socket-${bay}`);
  const lever = ["lever-final"];
  const instrument = OBSERVATORY_ROOM.instrument;
  return [
    station({ id: "lever-final", label: "Dome lift lever", cell: { x: 29, y: 21 }, action: "HOLD" }, feeds),
    station(
      { id: "ratchet-final", label: "Dome lift ratchet", cell: { x: 31, y: 23 }, action: "RATCHET" },
      feeds,
    ),
    station(
      { id: "bypass-final", label: "Dome synchroniser", cell: { x: 35, y: 21 }, action: "BYPASS" },
      lever,
    ),
    station(
      { id: "release-final", label: "Dome release brake", cell: { x: 35, y: 23 }, action: "RELEASE" },
      lever,
    ),
    station(
      {
        id: "instrument",
        label: "Wakeglass star instrument",
        cell: instrument,
        action: "POWER",
        power: "Wakeglass",
      },
      lever,
    ),
  ];
}

/** All layouts that are ever used. */
export const OBSERVATORY_WORKLOADS: readonly ObservatoryLayout[] = deepFreeze(
  pinnedLayouts(buildObservatoryLayout),
);

/**
 * Searches the pinned layouts by seed and band, and does not build a new one.
 */
export function observatoryFixture(seed: number, band: string): ObservatoryLayout {
  return pinnedLayout(OBSERVATORY_WORKLOADS, "Observatory", seed, band);
}
