import { deepFreeze, table } from "./table";
import type { Point } from "./world-geography/units";

/** The inside of a house: floors from -2 to 2, rooms on a grid, stairs and furnishings. All in interior units. */

/** The lowest first. */
export const FLOOR_IDS = deepFreeze(["floor-2", "floor-1", "floor0", "floor1", "floor2"] as const);

export function floorId(floor: number): string {
  return `floor${floor}`;
}

const FLOOR_LABELS: ReadonlyMap<number, string> = new Map([
  [2, "2nd upper storey"],
  [1, "1st upper storey"],
  [-1, "1st basement"],
  [-2, "2nd basement"],
]);

export function floorLabel(floor: number): string {
  return FLOOR_LABELS.get(floor) ?? "Ground floor";
}

/** Fitted components for another floor, and for a stair. */
export const VERTICAL_MODULE_COSTS = table({
  upperFloor1: { FRAME: 1, FOOTING: 1, REEDBINDING: 1 },
  upperFloor2: { FRAME: 1, FOOTING: 2, REEDBINDING: 1 },
  basementFloor1: { FOOTING: 2, FRAME: 1, LENS_ASSEMBLY: 1 },
  basementFloor2: { FOOTING: 3, FRAME: 1, LENS_ASSEMBLY: 1 },
  stairLink: { FRAME: 1, REEDBINDING: 2 },
});

export type ModuleCost = Readonly<Record<string, number>>;

export function floorModuleCost(floor: number): ModuleCost {
  if (floor === 2) return VERTICAL_MODULE_COSTS.upperFloor2;
  if (floor === -1) return VERTICAL_MODULE_COSTS.basementFloor1;
  if (floor === -2) return VERTICAL_MODULE_COSTS.basementFloor2;
  return VERTICAL_MODULE_COSTS.upperFloor1;
}

/** The step of the grid on which rooms lie; a room takes two steps each way. */
export const ROOM_GRID_CELL: Readonly<Point> = deepFreeze({ x: 128, y: 96 });

export function roomGridToPixels({ x, y }: Point): Point {
  return { x: ROOM_GRID_CELL.x * x, y: ROOM_GRID_CELL.y * y };
}

export const ROOM_LAYOUT = deepFreeze({
  version: 1,
  width: 256,
  height: 192,
  groundStairLanding: { x: 128, y: 120 },
  groundBasementLanding: { x: 184, y: 144 },
  /** Where a stair arrives in a room of any floor but the ground floor, and where it goes on. */
  upperStairLanding: { x: 128, y: 152 },
  onwardStairLanding: { x: 192, y: 152 },
  /** Half the larger side of a furnishing is added to it. */
  stairClearanceRadius: 24,
  /** Where the centre of a furnishing may lie. */
  furnishBounds: { minX: 24, maxX: 232, minY: 24, maxY: 168 },
});

/** In the order of the furnishing chooser. */
export const ROOM_FURNISHING_IDS = deepFreeze([
  "LANTERN",
  "BENCH",
  "FLOWERBOX",
  "PENNANT",
  "DESK",
  "TABLE",
  "RUG",
] as const);

export type RoomFurnishingId = (typeof ROOM_FURNISHING_IDS)[number];

export interface RoomFurnishing {
  name: string;
  /** At rotation 0; a quarter turn swaps the two. */
  width: number;
  height: number;
  /** Neither in anybody's way nor in another furnishing's. */
  walkable: boolean;
  cost: { Vurozore: number; Vudadorov: number; Shorestone: number };
}

// biome-ignore format: a furnishing a line
export const ROOM_FURNISHINGS = table<Record<RoomFurnishingId, RoomFurnishing>>({
  LANTERN:   { name: "Room Lantern",     width: 24, height: 24, walkable: false, cost: { Vurozore: 2, Vudadorov: 0, Shorestone: 2 } },
  BENCH:     { name: "Timber Bench",     width: 44, height: 22, walkable: false, cost: { Vurozore: 4, Vudadorov: 0, Shorestone: 2 } },
  FLOWERBOX: { name: "Window Flowerbox", width: 28, height: 20, walkable: false, cost: { Vurozore: 3, Vudadorov: 1, Shorestone: 2 } },
  PENNANT:   { name: "Woven Pennant",    width: 24, height: 16, walkable: true,  cost: { Vurozore: 3, Vudadorov: 0, Shorestone: 1 } },
  DESK:      { name: "Writing Desk",     width: 48, height: 28, walkable: false, cost: { Vurozore: 4, Vudadorov: 0, Shorestone: 0 } },
  TABLE:     { name: "Side Table",       width: 36, height: 28, walkable: false, cost: { Vurozore: 3, Vudadorov: 0, Shorestone: 0 } },
  RUG:       { name: "Woven Reed Rug",   width: 56, height: 40, walkable: true,  cost: { Vurozore: 2, Vudadorov: 0, Shorestone: 0 } },
});

/** Fitted components of a house, and the finish of each that counts. */
export const MODULE_KINDS = deepFreeze(["FRAME", "FOOTING", "LENS_ASSEMBLY"] as const);

export const isModuleKind = (itemId: string): itemId is ModuleKind =>
  (MODULE_KINDS as readonly string[]).includes(itemId);

export type ModuleKind = (typeof MODULE_KINDS)[number];

export const MODULE_FINISH_BY_KIND = deepFreeze({
  FRAME: "straight",
  FOOTING: "smooth",
  LENS_ASSEMBLY: "focused",
} as const);
