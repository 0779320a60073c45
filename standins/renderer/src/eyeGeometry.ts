import { isPathTemplate } from "@brindova/content/game/templates";
import { hasMachines, machinesOfBuilding } from "@brindova/content/machines";
import { DECK, TRUNK_RADIUS } from "@brindova/content/scenery/great-trees";
import { UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import type { BufferGeometry } from "three";
import { staysWhole } from "./buildings/floors";
import { HALL_BOARD_M, HOUSE_BARREL_M, heartOnRoof } from "./buildings/homes";
import { LIFTED_M } from "./buildings/Roofs";
import { NOTICE_BOARD_M } from "./buildings/works";
import type { FramePavilion, FrameStructure, Spot } from "./records";
import { type Bounds, boxesOf, type PartBox } from "./shapes/boxes";
import type { Drawn } from "./shapes/Instances";

export interface EyeVolume {
  kind:
    | "blocker"
    | "floor"
    | "node"
    | "loot"
    | "structure"
    | "heart"
    | "machine"
    | "upgrade"
    | "pavilion"
    | "lookout";
  id: string;
  bounds: Bounds;
  /** Somebody who stands inside looks through it. */
  fadeNearEye?: number;
  /** It shows through whatever stands before it. */
  isLight?: boolean;
  /** It does not open before the player. */
  isWhole?: boolean;
}

export interface VisibleThings {
  nodes: readonly (Drawn & { id: string })[];
  loot: readonly (Spot & { id: string })[];
  structures: readonly (Drawn & { structure: FrameStructure })[];
  /** Buildings whose roofs are lifted off the player's head, by their ids. */
  lifted: ReadonlySet<string>;
  /** The height from which on a thing has thinned out before the eye. */
  topOf: (thing: { x: number; z: number }) => number;
  /** Trees and rocks that only stand there. */
  blockers: readonly Drawn[];
  greatTrees: readonly Drawn[];
  cutter: Drawn | null;
  /** The place over which a column of light shows the way. */
  sought: (Spot & { kind: "node" | "structure"; id: string }) | null;
}

const INSIDE_M = 0.6;
const LIGHT_RADIUS_M = 0.6;
/** Above this nobody sees the light any more, and below this it does not show through a house: one still finds the door. */
const LIGHT_M = { top: 5.5, through: 1.8 };
/** From further away nobody can tell one step of a roof from the next. */
const EXACT_WITHIN_M = 35;
/** How exactly boxes follow what is drawn, in metres. */
const BUILDING_CELLS = { near: 0.18, far: 0.5 };
const NODE_CELLS = { near: 0.35, far: 1 };
const SCENERY_CELLS = { near: 0.45, far: 1.5 };

type HeightAt = (x: number, z: number) => number;

/**
 * Boxes around all that can be looked at, in window metres. They follow what is drawn above the ground, most exactly around
 * a point.
 */
export function eyeVolumes(
  things: VisibleThings,
  heightAt: HeightAt,
  around: { x: number; z: number },
): EyeVolume[] {
  return volumesOf(things, around).flatMap((volume) => aboveGround(volume, heightAt));
}

/** Foundations and roots reach into the ground, where nobody sees them. */
const BURIED_M = 0.05;
/** On a steeper slope a foundation is cut into pieces, which follow the ground. */
const EVEN_M = 0.4;
const SHORTEST_M = 1.2;

function aboveGround(volume: EyeVolume, heightAt: HeightAt): EyeVolume[] {
  const [minX, minY, minZ, maxX, maxY, maxZ] = volume.bounds;
  const under = [heightAt(minX, minZ), heightAt(maxX, minZ), heightAt(minX, maxZ), heightAt(maxX, maxZ)];
  const [lowest, highest] = [Math.min(...under), Math.max(...under)];
  const [wide, deep] = [maxX - minX, maxZ - minZ];
  const isLong = volume.kind === "structure" && Math.max(wide, deep) >= 2 * SHORTEST_M;
  if (!isLong || highest - lowest <= EVEN_M || minY >= highest)
    return cutBetween(volume, lowest - BURIED_M, Number.POSITIVE_INFINITY);
  const [midX, midZ] = [round(minX + wide / 2), round(minZ + deep / 2)];
  const halves: Bounds[] =
    wide > deep
      ? [
          [minX, minY, minZ, midX, maxY, maxZ],
          [midX, minY, minZ, maxX, maxY, maxZ],
        ]
      : [
          [minX, minY, minZ, maxX, maxY, midZ],
          [minX, minY, midZ, maxX, maxY, maxZ],
        ];
  return halves.flatMap((bounds) => aboveGround({ ...volume, bounds }, heightAt));
}

function volumesOf(things: VisibleThings, around: { x: number; z: number }): EyeVolume[] {
  const { nodes, loot, structures, lifted, topOf, blockers, greatTrees, cutter, sought } = things;
  const cellFor = ({ x, z }: Drawn, cells: { near: number; far: number }) =>
    Math.hypot(x - around.x, z - around.z) < EXACT_WITHIN_M ? cells.near : cells.far;
  return [
    ...nodes.flatMap((node) =>
      upTo(
        topOf(node),
        placedBoxes(node, cellFor(node, NODE_CELLS)).map(
          ({ bounds }): EyeVolume => ({ kind: "node", id: node.id, bounds, fadeNearEye: INSIDE_M }),
        ),
      ),
    ),
    ...loot.map(({ id, x, y, z }): EyeVolume => ({ kind: "loot", id, bounds: column(x, y, z, 0.4, 0.5) })),
    ...structures.flatMap((building) => {
      // One walks on paths, and picks up what lies there.
      if (isPathTemplate(building.structure.templateId)) return [];
      const volumes = structureVolumes(building, cellFor(building, BUILDING_CELLS));
      const isLifted = lifted.has(building.structure.id);
      if (staysWhole(building.structure)) return volumes.map((volume) => ({ ...volume, isWhole: true }));
      const seen = hasOpenFloor(building.structure) ? withFloor(building, volumes) : volumes;
      if (!isLifted) return upTo(topOf(building), seen);
      const inside = building.structure.templateId === "COMMUNITY_HALL" ? seen.map(asIdle) : seen;
      return upTo(building.y + LIFTED_M, inside);
    }),
    ...blockers.flatMap((thing, index) =>
      upTo(
        topOf(thing),
        placedBoxes(thing, cellFor(thing, SCENERY_CELLS)).map(
          ({ bounds }): EyeVolume => ({
            kind: "blocker",
            id: `rock:${index}`,
            bounds,
            fadeNearEye: INSIDE_M,
          }),
        ),
      ),
    ),
    ...greatTrees.flatMap((tree, index) =>
      [...trunkOf(tree), ...crownOf(tree)].map(
        (bounds): EyeVolume => ({
          kind: "blocker",
          id: `great-tree:${index}`,
          bounds,
          fadeNearEye: INSIDE_M,
        }),
      ),
    ),
    ...(cutter
      ? upTo(
          topOf(cutter),
          placedBoxes(cutter, BUILDING_CELLS.near).map(
            ({ bounds }): EyeVolume => ({
              kind: "structure",
              id: "coastal-skiff",
              bounds: thickened(bounds),
            }),
          ),
        )
      : []),
    ...(sought ? lightOver(sought) : []),
  ];
}

/** Anyone who stands in a hall sees its benches between the posts, and reads its board only by the board. */
const asIdle = (volume: EyeVolume): EyeVolume =>
  volume.kind === "structure" ? { ...volume, kind: "blocker" } : volume;

/** Sails are thin and hang aslant: one would look through between their boxes. In metres, at each side. */
const CANVAS_M = 0.05;

const thickened = (bounds: Bounds): Bounds =>
  bounds.map((value, side) => round(value + (side < 3 ? -CANVAS_M : CANVAS_M))) as unknown as Bounds;

function lightOver({ kind, id, x, y, z }: NonNullable<VisibleThings["sought"]>): EyeVolume[] {
  const { top, through } = LIGHT_M;
  return [
    { kind, id, bounds: column(x, y, z, LIGHT_RADIUS_M, through) },
    { kind, id, bounds: column(x, y + through, z, LIGHT_RADIUS_M, top - through), isLight: true },
  ];
}

/** Three boxes in the round, up to the deck. */
function trunkOf({ x, y, z }: Drawn): Bounds[] {
  return [Math.PI / 8, Math.PI / 4, (3 * Math.PI) / 8].map((angle) => {
    const [halfX, halfZ] = [TRUNK_RADIUS * Math.cos(angle), TRUNK_RADIUS * Math.sin(angle)];
    return [x - halfX, y, z - halfZ, x + halfX, y + DECK.heightM, z + halfZ].map(round) as unknown as Bounds;
  });
}

const CROWN_CELL_M = 2.5;
/** Above the heads of those on the deck. */
const CROWN_M = DECK.heightM + 3;

const crownOf = (tree: Drawn): Bounds[] =>
  placedBoxes(tree, CROWN_CELL_M)
    .map(({ bounds }) => bounds)
    .filter(([, minY]) => minY > tree.y + CROWN_M);

/** Workplaces stand open, and so do the halls where neighbours meet. */
export const hasOpenFloor = ({ templateId, complete }: FrameStructure): boolean =>
  hasMachines(templateId) || (templateId === "COMMUNITY_HALL" && complete);

/** Higher than the boxes of the floor of an open workplace, in metres above its foot. */
const FLOOR_M = 0.5;

/** One walks in over the floor of an open workplace. Only the places of missing machines are marked on it. */
function withFloor(
  { y, structure: { id } }: Drawn & { structure: FrameStructure },
  volumes: readonly EyeVolume[],
): EyeVolume[] {
  return volumes.flatMap((volume) => {
    if (volume.id.startsWith("machine-site:")) return [volume];
    const floor = cutBetween(volume, Number.NEGATIVE_INFINITY, y + FLOOR_M);
    return [
      ...floor.map((part): EyeVolume => ({ ...part, kind: "floor", id })),
      ...cutBetween(volume, y + FLOOR_M, Number.POSITIVE_INFINITY),
    ];
  });
}

/** What of these boxes lies under a height. */
const upTo = (top: number, volumes: readonly EyeVolume[]): EyeVolume[] =>
  volumes.flatMap((volume) => cutBetween(volume, Number.NEGATIVE_INFINITY, top));

/** What of a box lies between two heights, if any of it does. */
function cutBetween(volume: EyeVolume, low: number, high: number): EyeVolume[] {
  const [minX, minY, minZ, maxX, maxY, maxZ] = volume.bounds;
  if (minY >= high || maxY <= low) return [];
  if (minY >= low && maxY <= high) return [volume];
  const [from, to] = [round(Math.max(minY, low)), round(Math.min(maxY, high))];
  return [{ ...volume, bounds: [minX, from, minZ, maxX, to, maxZ] }];
}

/** A part of a building that is used by itself, around a point of it as it is turned. */
interface UsedPart {
  kind: EyeVolume["kind"];
  id: string;
  x: number;
  z: number;
  radius: number;
  low: number;
  high: number;
}

const known = new WeakMap<BufferGeometry, Map<string, readonly PartBox[]>>();

/** Many copies look alike: each way in which a mesh is turned is cut into boxes once. */
function placedBoxes(
  { mesh, x, y, z, turn = 0, scale = 1 }: Drawn,
  cellM: number,
  parts: readonly UsedPart[] = [],
): PartBox[] {
  const key = [
    cellM,
    turn,
    ...parts.flatMap((part) => [part.x, part.z, part.radius, part.low, part.high]),
  ].join();
  const ways = known.get(mesh) ?? new Map<string, readonly PartBox[]>();
  known.set(mesh, ways);
  const boxes =
    ways.get(key) ??
    boxesOf(mesh, cellM, turn, (atX, atY, atZ) => {
      const isIn = (part: UsedPart) =>
        atY >= part.low &&
        atY < part.high &&
        Math.abs(atX - part.x) < part.radius &&
        Math.abs(atZ - part.z) < part.radius;
      return parts.findIndex(isIn) + 1;
    });
  ways.set(key, boxes);
  return boxes.map(({ part, bounds }) => {
    const at = [x, y, z, x, y, z];
    return {
      part,
      bounds: bounds.map((value, side) => round(at[side]! + scale * value)) as unknown as Bounds,
    };
  });
}

function structureVolumes(building: Drawn & { structure: FrameStructure }, cellM: number): EyeVolume[] {
  const { id } = building.structure;
  const parts = building.structure.complete ? usedParts(building.structure) : [];
  const boxes = placedBoxes(building, cellM, parts);
  const inside = insideOf(building, boxes);
  return [...boxes, ...inside].map(({ part, bounds }): EyeVolume => {
    const used = parts[part - 1];
    return used
      ? { kind: used.kind, id: used.id, bounds }
      : { kind: "structure", id, bounds, fadeNearEye: INSIDE_M };
  });
}

/** Anyone who looks into an opening that one goes through means the building around it. */
function insideOf(
  { x, y, z, structure }: Drawn & { structure: FrameStructure },
  boxes: readonly PartBox[],
): PartBox[] {
  if (structure.templateId === "FARM_BARN") return roomWithin(boxes, y);
  if (structure.templateId !== "WAYGATE_PORTAL") return [];
  const { halfWidthM, lowM, topM, halfDepthM } = GATE_OPENING;
  const isAcross = structure.rotation % 180 !== 0;
  const [halfX, halfZ] = isAcross ? [halfDepthM, halfWidthM] : [halfWidthM, halfDepthM];
  return [{ part: 0, bounds: [x - halfX, y + lowM, z - halfZ, x + halfX, y + topM, z + halfZ] }];
}

const GATE_OPENING = { halfWidthM: 1.2, lowM: 0.4, topM: 3, halfDepthM: 0.1 };

const WALL_M = 0.6;

/** The gates of a barn stand open on both sides: who looks in still means the barn. */
function roomWithin(boxes: readonly PartBox[], foot: number): PartBox[] {
  const end = (side: number, most: typeof Math.max) => most(...boxes.map(({ bounds }) => bounds[side]!));
  const [minX, minZ] = [end(0, Math.min) + WALL_M, end(2, Math.min) + WALL_M];
  const [maxX, maxZ] = [end(3, Math.max) - WALL_M, end(5, Math.max) - WALL_M];
  const top = Math.min(end(4, Math.max) - WALL_M, foot + LIFTED_M);
  if (maxX <= minX || maxZ <= minZ || top <= foot) return [];
  return [{ part: 0, bounds: [minX, foot, minZ, maxX, top, maxZ].map(round) as unknown as Bounds }];
}

/** The glassworks' kiln is larger than its place in the plan. */
const LARGE_MACHINES: Readonly<Record<string, readonly [x: number, z: number, radius: number]>> = {
  MACHINE_KILN: [-1.3, -0.7, 2.1],
};
const MACHINE_RADIUS_M = 1.1;

/** With its ring, and so high above the ridge. */
const HEART_RADIUS_M = 0.9;
const HEART_UP_M = 0.5;

function usedParts(structure: FrameStructure): UsedPart[] {
  const { id, templateId, rotation } = structure;
  const turn = (-rotation * Math.PI) / 180;
  const part = (
    kind: UsedPart["kind"],
    partId: string,
    x: number,
    z: number,
    radius: number,
    high: number,
    low = Number.NEGATIVE_INFINITY,
  ) => ({
    kind,
    id: partId,
    x: x * Math.cos(turn) + z * Math.sin(turn),
    z: z * Math.cos(turn) - x * Math.sin(turn),
    radius,
    low,
    high,
  });
  if (templateId === "PAVILION") {
    return pavilionControls(id, structure.pavilion).map(({ id: control, at, radius }) =>
      part("pavilion", control, at.x / UNITS_PER_METRE, at.y / UNITS_PER_METRE, radius, 2.1),
    );
  }
  if (templateId === "LOOKOUT_WALK" || templateId === "HOME_LOOKOUT")
    return [part("lookout", `lookout:${id}`, 1.6, 0.3, 1, 3.2)];
  if (templateId === "COMMUNITY_HALL") {
    return [
      part("upgrade", `community-hall-board:${id}`, 0, HALL_BOARD_M, 0.6, 2),
      // Benches around a fire, where nothing is to be done.
      part("blocker", id, 0, 0, 2.5, 1.5),
    ];
  }
  if (templateId === "CABIN") {
    const [x, foot, z] = heartOnRoof(structure);
    return [
      // Nothing is in it, and nobody who looks wants to be led inside.
      part("blocker", id, HOUSE_BARREL_M.x, HOUSE_BARREL_M.z, 0.4, 1),
      ...(structure.contribution
        ? [part("heart", id, x, z, HEART_RADIUS_M, Number.POSITIVE_INFINITY, foot + HEART_UP_M)]
        : []),
    ];
  }
  const machines = machinesOfBuilding(templateId);
  if (machines.length === 0) return [];
  return [
    part("upgrade", `building-upgrade:${id}`, 0, NOTICE_BOARD_M, 0.55, 1.8),
    ...machines.map(({ id: machine, localX, localY }) => {
      const [x, z, radius] = LARGE_MACHINES[machine] ?? [
        localX / UNITS_PER_METRE,
        localY / UNITS_PER_METRE,
        MACHINE_RADIUS_M,
      ];
      const place = structure.machines?.includes(machine) ? "machine" : "machine-site";
      return part("machine", `${place}:${id}:${machine}`, x, z, radius, 2);
    }),
  ];
}

/** The board, and what a running round asks one to ring or to turn. */
function pavilionControls(id: string, pavilion: FramePavilion | undefined) {
  if (!pavilion) return [];
  const { layout, round: game, control } = pavilion;
  const things = control === "b" ? layout.bells : layout.mirrors;
  const board = { id: `pav:${id}:board`, at: layout.board, radius: 0.6 };
  if (!game) return [board];
  return [
    ...things.map((at, index) => ({ id: `pav:${id}:${game}:${control}${index + 1}`, at, radius: 0.5 })),
    board,
  ];
}

const PLANT_CELL_M = 0.25;

/** A bush is round: one looks past its corners. */
export const boxesOfPlant = (plant: Drawn): Bounds[] =>
  placedBoxes(plant, PLANT_CELL_M).map(({ bounds }) => bounds);

/** By its own size, however it is turned. */
export function boxAround({ mesh, x, y, z, scale = 1 }: Drawn): Bounds {
  if (!mesh.boundingBox) mesh.computeBoundingBox();
  const { min, max } = mesh.boundingBox!;
  return column(x, y, z, (scale * (max.x - min.x + max.z - min.z)) / 4, scale * max.y);
}

function column(x: number, y: number, z: number, radius: number, height: number): Bounds {
  return [x - radius, y - 0.2, z - radius, x + radius, y + height, z + radius].map(
    round,
  ) as unknown as Bounds;
}

const round = (value: number) => Math.round(value * 100) / 100;
