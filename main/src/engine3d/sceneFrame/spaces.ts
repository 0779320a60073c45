/*
 * Decides which kind of scene is shown and turns its units into metres. The state goes through
 * sceneSpaceOf first, and cameraPoint then picks the conversion for that space. Indoor scenes have
 * fixed metres of their own, while the open world is measured from the window's moving origin.
 */
import { type Point, UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import type { FlatSpot } from "../frameTypes";
import { toObservatoryLocal } from "../observatory/space";
import type { MazeRenderRecord, WorldRenderState } from "../renderState";
import { roundCm, toLocalXZ, type WindowOrigin } from "../windowCoords";

/** Each kind of scene has metres of its own. */
export type SceneSpace = "passage" | "observatory" | "maze" | "house" | "world";

/** Heights of the floors, in metres. */
export const HOUSE_FLOOR_M = 50;
export const MAZE_FLOOR_M = 100;

/**
 * The order matters when several are set: a passage wins over an observatory, that over a maze,
 * and inCabin is asked last.
 */
export function sceneSpaceOf({ passage, observatory, tunnelMaze, inCabin }: WorldRenderState): SceneSpace {
  if (passage) return "passage";
  if (observatory) return "observatory";
  if (tunnelMaze) return "maze";
  return inCabin ? "house" : "world";
}

/** The room of 256 by 192 units measures 10 by 9 m. */
export function toHouseMetres(x: number, y: number): FlatSpot {
  // The middle of the room is the zero point, so the corner 0, 0 becomes -5, -4.5.
  return { x: (x / 256 - 0.5) * 10, z: (y / 192 - 0.5) * 9 };
}

export function toMazeMetres(x: number, y: number, { width, height }: MazeRenderRecord): FlatSpot {
  return { x: x / UNITS_PER_METRE - width, z: y / UNITS_PER_METRE - height };
}

/** The point that the camera follows, in the metres of its scene. */
export function cameraPoint(state: WorldRenderState, origin: WindowOrigin): FlatSpot {
  const { cameraWX: wx, cameraWY: wy, tunnelMaze } = state;
  switch (sceneSpaceOf(state)) {
    case "passage":
      return rounded({ x: wx / UNITS_PER_METRE, z: wy / UNITS_PER_METRE });
    case "observatory":
      return rounded(toObservatoryLocal(wx, wy));
    case "maze":
      // A maze is followed by its own x and y, not by the camera's. The space is "maze" only if
      // tunnelMaze is there.
      return rounded(toMazeMetres(tunnelMaze!.x, tunnelMaze!.y, tunnelMaze!));
    case "house":
      return rounded(toHouseMetres(wx, wy));
    case "world":
      return toLocalXZ({ x: wx, y: wy } satisfies Point, origin);
  }
}

function rounded({ x, z }: FlatSpot): FlatSpot {
  return { x: roundCm(x), z: roundCm(z) };
}
