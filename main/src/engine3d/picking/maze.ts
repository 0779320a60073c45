import { givesWay } from "@brindova/content/scenery/sight-line";
import { MAZE_CELL_SIZE, MAZE_TILE } from "@brindova/content/tunnel-maze/cells";
import { backOfChest, CHEST_TO_ROCK_M } from "@brindova/content/tunnel-maze/chests";
import { decodeCellMask } from "@brindova/content/tunnel-maze/codec";
import { type Point, UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import { planeDistance } from "@brindova/rules/game/tiles";
import { mazeCellCentre, toMazeCell } from "@brindova/rules/labyrinth/grid";
import { MAZE_TARGETS } from "@brindova/rules/labyrinth/targets";
import type { Spot } from "../frameTypes";
import type { MazeRenderRecord } from "../renderState";
import { MAZE_FLOOR_M, toMazeMetres } from "../sceneFrame/spaces";
import { clamp } from "../sceneView";
import { at, type PickContext, type PickResult, type Pointer } from "./context";
import { pickHostile } from "./creatures";
import { pointOnRay } from "./projection";
import { distanceToLevel } from "./rays";

export function pickInMaze(
  context: PickContext,
  maze: MazeRenderRecord,
  { clientX, clientY, ray, reach }: Pointer,
): PickResult | undefined {
  const isDrawn = context.pose.firstPerson ? () => true : drawnFrom(ray.origin, maze);
  const pointAt = (heightM: number): Point | undefined => {
    const distance = distanceToLevel(ray, MAZE_FLOOR_M + heightM, reach);
    if (distance === undefined) return undefined;
    const spot = pointOnRay(ray, distance);
    if (heightM > 0 && !isDrawn(spot)) return undefined;
    const { x, z } = spot;
    return {
      x: clamp((x + maze.width) * UNITS_PER_METRE, 0, maze.width * MAZE_CELL_SIZE),
      y: clamp((z + maze.height) * UNITS_PER_METRE, 0, maze.height * MAZE_CELL_SIZE),
    };
  };
  const floor = pointAt(0);
  if (!floor) return undefined;
  // It stands before the floor around a seal.
  const sluice = wheelOfSluice(maze, pointAt);
  if (sluice) return { ...at(sluice), mazeTarget: sluice.id };
  const target =
    nearestMazeTarget(maze, floor) ??
    sealLever(maze, pointAt) ??
    ladderOut(maze, pointAt) ??
    lightOfVault(maze, pointAt);
  const hostile = pickHostile(context, maze.critters, maze.runId, clientX, clientY);
  const isHostileMeant = hostile && (!target || target.distance > 8 || hostile.distancePx <= 8);
  if (isHostileMeant) return { ...at(hostile.creature), hostileId: hostile.creature.id };
  // It hides the floor behind it, which may be that of another tunnel.
  const meant = target ? undefined : emptyCoffer(maze, pointAt);
  return { ...at(meant ?? floor), mazeTarget: target?.id };
}

const CHEST_M = 1;

/** What stands between the eye and the player is not drawn, and cannot be meant. */
function drawnFrom(eye: Readonly<Spot>, maze: MazeRenderRecord): (spot: Readonly<Spot>) => boolean {
  const chest = { ...toMazeMetres(maze.x, maze.y, maze), y: MAZE_FLOOR_M + CHEST_M };
  return (spot) => !givesWay(eye, chest, spot);
}

/** The knob of a seal's lever, so high above the floor and so far from its middle. */
const KNOB_M = 1;
const KNOB_REACH = 18;

function sealLever(
  { seals }: MazeRenderRecord,
  pointAt: (heightM: number) => Point | undefined,
): { id: string; distance: number } | undefined {
  const point = pointAt(KNOB_M);
  const seal =
    point && seals.find(({ gx, gy }) => planeDistance(point, mazeCellCentre(gx, gy)) <= KNOB_REACH);
  return seal && { id: MAZE_TARGETS.seal(seal.sealId), distance: 0 };
}

/** The wheel of a sluice hangs beside the passage, so high and so wide. */
const WHEEL_M = [0.8, 1.05, 1.3];
const WHEEL_REACH = 8;
/** From the middle of its cell, by the way in which the passage runs. */
const WHEEL_BESIDE = { north: { x: 13, y: 5 }, east: { x: 5, y: -13 } };

function wheelOfSluice(
  { unopened, cellMask, width, height }: MazeRenderRecord,
  pointAt: (heightM: number) => Point | undefined,
): MazeRenderRecord["unopened"][number] | undefined {
  if (unopened.length === 0) return undefined;
  const { tiles } = decodeCellMask(cellMask, width * height);
  const points = WHEEL_M.map(pointAt);
  return unopened.find(({ x, y }) => {
    const cell = toMazeCell(y) * width + toMazeCell(x);
    if (tiles[cell] !== MAZE_TILE.SLUICE_GATE) return false;
    const beside = tiles[cell - width] === MAZE_TILE.SOLID_WALL ? WHEEL_BESIDE.east : WHEEL_BESIDE.north;
    const wheel = { x: x + beside.x, y: y + beside.y };
    return points.some((point) => point && planeDistance(point, wheel) <= WHEEL_REACH);
  });
}

/** An open coffer with its lid, so high and so wide. */
const COFFER_M = [0.2, 0.5, 0.8, 1];
const COFFER_REACH = 9;

/** The middle of its cell, for whoever taps a coffer that has been opened. */
function emptyCoffer(
  { unopened, cellMask, width, height }: MazeRenderRecord,
  pointAt: (heightM: number) => Point | undefined,
): Point | undefined {
  const { tiles } = decodeCellMask(cellMask, width * height);
  const cell = tiles.indexOf(MAZE_TILE.DECOY_CACHE);
  if (cell < 0 || unopened.some(({ x, y }) => toMazeCell(y) * width + toMazeCell(x) === cell))
    return undefined;
  const middle = mazeCellCentre(cell % width, Math.floor(cell / width));
  const isRock = (east: number, south: number) => tiles[cell + south * width + east] === MAZE_TILE.SOLID_WALL;
  const [east, south] = backOfChest(isRock) ?? [0, 0];
  const away = CHEST_TO_ROCK_M * UNITS_PER_METRE;
  const coffer = { x: middle.x + east * away, y: middle.y + south * away };
  const isMeant = COFFER_M.some((heightM) => {
    const point = pointAt(heightM);
    return point && planeDistance(point, coffer) <= COFFER_REACH;
  });
  return isMeant ? middle : undefined;
}

/** The ladder out hides the floor behind it, which nobody means who taps a rung. Right beside it one means the floor. */
const RUNGS_M = [0.4, 0.7, 1, 1.3, 1.6, 1.9, 2.2, 2.5, 2.7];
const LADDER_REACH = 7;
/** North of the middle of its cell. */
const LADDER_BEHIND = 12;

function ladderOut(
  { entranceCell }: MazeRenderRecord,
  pointAt: (heightM: number) => Point | undefined,
): { id: string; distance: number } | undefined {
  const { x, y } = mazeCellCentre(entranceCell.gx, entranceCell.gy);
  const foot = { x, y: y - LADDER_BEHIND };
  const isMeant = RUNGS_M.some((heightM) => {
    const point = pointAt(heightM);
    return point && planeDistance(point, foot) <= LADDER_REACH;
  });
  return isMeant ? { id: MAZE_TARGETS.exit, distance: 0 } : undefined;
}

/** It rises over the rock, and has the dark behind it. */
const LIGHT_M = [1, 2, 3, 4, 5, 6, 7, 8, 9];
const LIGHT_REACH = 20;

function lightOfVault(
  { vault }: MazeRenderRecord,
  pointAt: (heightM: number) => Point | undefined,
): { id: string; distance: number } | undefined {
  if (!vault.unlocked || vault.claimed) return undefined;
  const foot = mazeCellCentre(vault.gx, vault.gy);
  const isMeant = LIGHT_M.some((heightM) => {
    const point = pointAt(heightM);
    return point && planeDistance(point, foot) <= LIGHT_REACH;
  });
  return isMeant ? { id: MAZE_TARGETS.vault, distance: 0 } : undefined;
}

/** No further than its light on the floor: beside it one walks past. */
const EXIT_REACH = 18;
/** From the middle of a cell to its corners, and a little more for what stands upright there. */
const CELL_REACH = 28;
/** What stands there is seen this far above its foot. */
const RAISED = 9;

function nearestMazeTarget(
  maze: MazeRenderRecord,
  floor: Point,
): { id: string; distance: number } | undefined {
  const { seals, vault, entranceCell, unopened } = maze;
  const inCell = (id: string, { gx, gy }: { gx: number; gy: number }, reach: number) => ({
    id,
    place: mazeCellCentre(gx, gy),
    reach,
  });
  const candidates = [
    ...seals.map((seal) => inCell(MAZE_TARGETS.seal(seal.sealId), seal, 36)),
    ...(vault.gx > 0 || vault.gy > 0 ? [inCell(MAZE_TARGETS.vault, vault, 38)] : []),
    inCell(MAZE_TARGETS.exit, entranceCell, EXIT_REACH),
    ...unopened.map(({ id, x, y }) => ({ id, place: { x, y: y - RAISED }, reach: CELL_REACH })),
  ];
  let best: { id: string; distance: number } | undefined;
  for (const { id, place, reach } of candidates) {
    const distance = planeDistance(place, floor);
    if (distance <= reach && (!best || distance < best.distance)) best = { id, distance };
  }
  return best;
}
