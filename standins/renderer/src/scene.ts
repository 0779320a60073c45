import { TILE_SIZE, UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import type { SceneFrame } from "./records";

export type SceneKind = "world" | "house" | "labyrinth" | "observatory" | "passage";

/** The height in metres at which each scene has its floor; the open world stands on its ground. */
export const FLOOR_M: Record<SceneKind, number> = {
  world: 0,
  house: 50,
  labyrinth: 100,
  observatory: 150,
  passage: 0,
};

/** A cell of the layouts of rooms, in metres. */
export const CELL_M = TILE_SIZE / UNITS_PER_METRE;

type SceneFlags = Pick<SceneFrame, "inPassage" | "inObservatory" | "inMaze" | "inCabin">;

export function sceneOf(frame: SceneFlags): SceneKind {
  if (frame.inPassage) return "passage";
  if (frame.inObservatory) return "observatory";
  if (frame.inMaze) return "labyrinth";
  return frame.inCabin ? "house" : "world";
}

/** What the light stands over. Before the door of a new House, which is to be seen, there is none. */
export const litIn = ({ resourceFocus, newHouse }: SceneFrame): string =>
  newHouse === resourceFocus ? "" : resourceFocus;
