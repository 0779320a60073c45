/*
 * Describes the places and control ids of three separate works, and answers questions about them
 * without keeping any state. Control ids carry their meaning in their prefix and suffix, and the
 * lookup functions read the channel or lane back out of them, giving undefined for ids that do not
 * fit. The stone functions take the present state of the lanes from the caller and derive from it
 * what can be walked on and who is carrying. The repair stations are expanded once from a nested
 * table into a flat list, which is then filtered by the chosen routes.
 */
import { deepFreeze } from "../table";
import { type Point, TILE_SIZE } from "../world-geography/units";
import type { CellPoint, CellRect } from "./types";

/** The three further works of the Observatory: the tide flow, the stone support and the repair stations. */

const cell = (x: number, y: number): CellPoint => ({ x, y });
const rect = (x: number, y: number, width: number, height: number): CellRect => ({ x, y, width, height });

export const TIDE_FLOW_VERSION = 1;
/** The positions of irrigation, lift and regulator; at 2 the lift's landing is raised. */
export const TIDE_FLOW_LEVELS = deepFreeze([0, 1, 2] as const);
/**
 * These names are also part of the control ids, so renaming one changes which ids are recognised.
 */
export const TIDE_CHANNELS = deepFreeze(["irrigation", "lift"] as const);

export type TideChannel = (typeof TIDE_CHANNELS)[number];

export const TIDE_TERRACE: CellRect = deepFreeze(rect(1, 49, 12, 5));
export const TIDE_LIFT_LANDING: CellRect = deepFreeze(rect(2, 55, 4, 3));
export const TIDE_LIFT_HEIGHT_M = 2.8;
/** In world units, for a control that names no range of its own. */
export const TIDE_CONTROL_REACH = 64;

/**
 * All of these cells lie on the tide terrace, so moving the terrace means moving them too.
 */
export const TIDE_CONTROL_CELLS: Readonly<
  Record<TideChannel, { valve: CellPoint; brace: CellPoint; crank: CellPoint }>
> = deepFreeze({
  irrigation: { valve: cell(10, 50), brace: cell(11, 52), crank: cell(9, 52) },
  lift: { valve: cell(4, 50), brace: cell(2, 51), crank: cell(3, 52) },
});
export const TIDE_REGULATOR_CELL = deepFreeze(cell(6, 51));
export const TIDE_LIFT_BOARD_CELL = deepFreeze(cell(4, 53));
/**
 * Lies on the landing, whereas the board cell lies on the terrace.
 */
export const TIDE_LIFT_RETURN_CELL = deepFreeze(cell(4, 55));

/**
 * The colon makes the whole name count: tide-lift:valve-0 gives lift, while an id such as
 * tide-lifted:valve-0 gives undefined.
 */
export function tideChannelOf(controlId: string): TideChannel | undefined {
  return TIDE_CHANNELS.find((channel) => controlId.startsWith(`tide-${channel}:`));
}

/**
 * Accepts valves 0 and 1 alone; braces, cranks and other controls of a channel give undefined.
 */
export function tideValveChannel(controlId: string): TideChannel | undefined {
  return /:valve-[01]$/.test(controlId) ? tideChannelOf(controlId) : undefined;
}

/**
 * The check for undefined is needed because two ids that are no valves would otherwise compare as
 * equal. The same id given twice also yields true, so a caller that needs two different valves
 * must compare the ids itself.
 */
export function sameTideValvePair(a: string, b: string): boolean {
  const channel = tideValveChannel(a);
  return channel !== undefined && channel === tideValveChannel(b);
}

/** The raised height at a point of the lift's landing. Whether it is raised is for the caller to ask. */
export function tideLiftHeightAt({ x, y }: Readonly<Point>): number {
  // The landing is stored in tiles and the point comes in world units, hence the factor on each
  // edge.
  const { x: left, y: top, width, height } = TIDE_LIFT_LANDING;
  // The left and top edges belong to the landing, the right and bottom ones do not: it covers
  // tiles 2 to 5 across, and x = 6 * TILE_SIZE is already outside.
  const inside =
    x >= left * TILE_SIZE &&
    x < (left + width) * TILE_SIZE &&
    y >= top * TILE_SIZE &&
    y < (top + height) * TILE_SIZE;
  return inside ? TIDE_LIFT_HEIGHT_M : 0;
}

export const STONE_SUPPORT_VERSION = 1;
export const STONE_CONTROL_REACH = 64;
export const STONE_LANES = deepFreeze(["wind", "root"] as const);

export type StoneLane = (typeof STONE_LANES)[number];

export const STONE_APRON: CellRect = deepFreeze(rect(13, 46, 8, 11));
/**
 * Joins the apron along its left edge, at x 13.
 */
export const STONE_ENTRY: CellRect = deepFreeze(rect(12, 47, 1, 2));
export const STONE_STOPS: readonly CellPoint[] = deepFreeze([cell(14, 46), cell(14, 49)]);

/**
 * Brace, winch, console, pin and recovery lie on the apron. The socket lies on the landing, beyond
 * the bridge.
 */
export interface StoneLaneLayout {
  title: string;
  /** The heart ability that works the lane. */
  power: string;
  brace: CellPoint;
  winch: CellPoint;
  console: CellPoint;
  pin: CellPoint;
  socket: CellPoint;
  recovery: CellPoint;
  /**
   * Must touch both the apron and the landing, or the walkable ground has a gap: here x runs from
   * 21, where the apron ends, to 24, where the landing begins.
   */
  bridge: CellRect;
  landing: CellRect;
}

export const STONE_LANE_LAYOUTS: Readonly<Record<StoneLane, StoneLaneLayout>> = deepFreeze({
  wind: {
    title: "Wind crossing",
    power: "Wind crossing",
    brace: cell(16, 47),
    winch: cell(18, 46),
    console: cell(18, 48),
    pin: cell(20, 48),
    socket: cell(26, 48),
    recovery: cell(19, 49),
    bridge: rect(21, 48, 3, 2),
    landing: rect(24, 47, 4, 4),
  },
  root: {
    title: "Rooted span",
    power: "Rooted span",
    brace: cell(16, 55),
    winch: cell(18, 56),
    console: cell(18, 54),
    pin: cell(20, 54),
    socket: cell(26, 54),
    recovery: cell(19, 55),
    bridge: rect(21, 54, 3, 2),
    landing: rect(24, 53, 4, 4),
  },
});

export interface StoneLaneState {
  state: "unbraced" | "braced" | "open" | "latched";
  /**
   * Counts as carrying only while the lane is open; once it is latched, a name left here is
   * ignored.
   */
  carrier?: string;
}

export type StoneSupportLanes = Readonly<Record<StoneLane, StoneLaneState>>;

/**
 * Ids with the depth prefix belong to the wind lane although they do not name it, so they are
 * caught before the general search.
 */
export function stoneLaneOf(controlId: string): StoneLane | undefined {
  if (controlId.startsWith("stone-depth:")) return "wind";
  return STONE_LANES.find((lane) => controlId.startsWith(`stone-${lane}:`));
}

export function stoneConsoleLane(controlId: string): StoneLane | undefined {
  return controlId.endsWith(":console") ? stoneLaneOf(controlId) : undefined;
}

/**
 * Latched counts as open too, so the bridge stays walkable after the stone work of the lane is
 * done.
 */
export function isStoneLaneOpen({ state }: StoneLaneState): boolean {
  return state === "open" || state === "latched";
}

/**
 * Entry and apron are there in every state. With wind open and root merely braced, the result is
 * four rectangles: those two, then the bridge and landing of wind.
 */
export function stoneWalkableRects(support: StoneSupportLanes): CellRect[] {
  const open = STONE_LANES.filter((lane) => isStoneLaneOpen(support[lane]));
  return [
    STONE_ENTRY,
    STONE_APRON,
    ...open.flatMap((lane) => [STONE_LANE_LAYOUTS[lane].bridge, STONE_LANE_LAYOUTS[lane].landing]),
  ];
}

/**
 * Without any support state nobody carries. Either lane is enough for true.
 */
export function isCarryingStone(support: StoneSupportLanes | null | undefined, accountId: string): boolean {
  if (!support) return false;
  return STONE_LANES.some((lane) => support[lane].state === "open" && support[lane].carrier === accountId);
}

export const REPAIR_ROUTES_VERSION = 1;

export type RepairFamily = "Grove" | "Gale" | "Glow";
export type RepairBranch = "breadth" | "depth";

interface RepairWork {
  power: string;
  /**
   * The order counts: it gives each station its number, and in a depth branch the second waits for
   * the first.
   */
  stations: readonly (readonly [label: string, cell: CellPoint])[];
}

export const HEART_WORK_STATIONS: Readonly<Record<RepairFamily, Readonly<Record<RepairBranch, RepairWork>>>> =
  deepFreeze({
    Grove: {
      breadth: {
        power: "Deeproot",
        stations: [
          ["West root stabiliser", cell(19, 18)],
          ["East root stabiliser", cell(23, 18)],
        ],
      },
      depth: {
        power: "Skyvine",
        stations: [
          ["Tension the living trellis", cell(19, 21)],
          ["Raise the trellis support", cell(23, 21)],
        ],
      },
    },
    Gale: {
      breadth: {
        power: "Skyvine",
        stations: [
          ["West wind carriage", cell(28, 18)],
          ["East wind carriage", cell(34, 18)],
        ],
      },
      depth: {
        power: "Farbeam",
        stations: [
          ["Align the first rail mark", cell(27, 21)],
          ["Guide the carriage to its stop", cell(36, 21)],
        ],
      },
    },
    Glow: {
      breadth: {
        power: "Farbeam",
        stations: [
          ["West optical receiver", cell(40, 18)],
          ["East optical receiver", cell(44, 18)],
        ],
      },
      depth: {
        power: "Deeproot",
        stations: [
          ["Reveal the first optical layer", cell(40, 21)],
          ["Reveal the brace seating order", cell(44, 21)],
        ],
      },
    },
  });

export interface RepairStation {
  id: string;
  family: RepairFamily;
  branch: RepairBranch;
  label: string;
  cell: CellPoint;
  power: string;
  requires?: string;
}

/** The second station of a depth branch waits for the first. */
export const REPAIR_STATIONS: readonly RepairStation[] = deepFreeze(
  (["Grove", "Gale", "Glow"] as const).flatMap((family) =>
    (["breadth", "depth"] as const).flatMap((branch) => {
      // Twelve stations result, from three families with two branches of two stations each. The
      // second in the depth branch of Grove becomes repair-grove-depth-2 and requires
      // repair-grove-depth-1.
      const { power, stations } = HEART_WORK_STATIONS[family][branch];
      const id = (number: number) => `repair-${family.toLowerCase()}-${branch}-${number}`;
      // Spreading false adds nothing, so stations that wait for none lack the requires key
      // altogether.
      return stations.map(([label, place], index) => ({
        id: id(index + 1),
        family,
        branch,
        label,
        cell: place,
        power,
        ...(branch === "depth" && index === 1 && { requires: id(1) }),
      }));
    }),
  ),
);

/**
 * A route is written like Grove:depth, with the family capitalised, unlike in the station ids.
 * Unknown routes match nothing, repeated ones add nothing, and the result keeps the order of the
 * station list.
 */
export function repairStationsForRoutes({ routes }: { routes: readonly string[] }): RepairStation[] {
  return REPAIR_STATIONS.filter(({ family, branch }) => routes.includes(`${family}:${branch}`));
}
