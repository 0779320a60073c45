import { MAZE_CELL_SIZE } from "@brindova/content/tunnel-maze/cells";
import { type Point, UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import { planeDistance } from "@brindova/rules/game/tiles";
import { mazeCellCentre } from "@brindova/rules/labyrinth/grid";
import { MAZE_TARGETS } from "@brindova/rules/labyrinth/targets";
import type { MazeRenderRecord } from "../renderState";
import { MAZE_FLOOR_M } from "../sceneFrame/spaces";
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
  const pointAt = (heightM: number): Point | undefined => {
    const distance = distanceToLevel(ray, MAZE_FLOOR_M + heightM, reach);
    if (distance === undefined) return undefined;
    const { x, z } = pointOnRay(ray, distance);
    return {
      x: clamp((x + maze.width) * UNITS_PER_METRE, 0, maze.width * MAZE_CELL_SIZE),
      y: clamp((z + maze.height) * UNITS_PER_METRE, 0, maze.height * MAZE_CELL_SIZE),
    };
  };
  const floor = pointAt(0);
  if (!floor) return undefined;
  const target =
    nearestMazeTarget(maze, floor) ??
    sealLever(maze, pointAt) ??
    ladderOut(maze, pointAt) ??
    lightOfVault(maze, pointAt);
  const hostile = pickHostile(context, maze.critters, maze.runId, clientX, clientY);
  const isHostileMeant = hostile && (!target || target.distance > 8 || hostile.distancePx <= 8);
  if (isHostileMeant) return { ...at(hostile.creature), hostileId: hostile.creature.id };
  return { ...at(floor), mazeTarget: target?.id };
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

/** The ladder out hides the floor behind it, which nobody means who taps a rung. */
const RUNGS_M = [0.9, 1.8, 2.7];
const LADDER_REACH = 20;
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

function nearestMazeTarget(
  maze: MazeRenderRecord,
  floor: Point,
): { id: string; distance: number } | undefined {
  const { seals, vault, entranceCell } = maze;
  const candidates = [
    ...seals.map((seal) => ({ id: MAZE_TARGETS.seal(seal.sealId), cell: seal, reach: 36 })),
    ...(vault.gx > 0 || vault.gy > 0 ? [{ id: MAZE_TARGETS.vault, cell: vault, reach: 38 }] : []),
    { id: MAZE_TARGETS.exit, cell: entranceCell, reach: EXIT_REACH },
  ];
  let best: { id: string; distance: number } | undefined;
  for (const { id, cell, reach } of candidates) {
    const middle = (index: number) => (index + 0.5) * MAZE_CELL_SIZE;
    const distance = Math.hypot(middle(cell.gx) - floor.x, middle(cell.gy) - floor.y);
    if (distance <= reach && (!best || distance < best.distance)) best = { id, distance };
  }
  return best;
}
