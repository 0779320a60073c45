import { type Point, TILE_SIZE, WORLD_DIMENSIONS, wrapDelta } from "@brindova/content/world-geography/units";

/** Where a story goes on. */
export interface QuestStepGuidance {
  label: string;
  hint: string;
  mode: string;
  point?: Point | null;
  near?: boolean;
  /** Of a goal that is no secret, even if no straight way leads there. */
  place?: Point;
  /** A goal to which no straight way leads: only the map of the world marks it. */
  goal?: Point;
  /** The sea-cave that it leads to. */
  caveId?: string;
}

export function placeOnWorldMap({ point, goal }: QuestStepGuidance): Point | undefined {
  return point ?? goal;
}

/** In tiles. */
export function questDistance(player: Point, { point, place, near }: QuestStepGuidance): number | null {
  const goal = point ?? place;
  if (!goal || near) return null;
  const dx = wrapDelta(goal.x, player.x, WORLD_DIMENSIONS.width);
  return Math.ceil(Math.hypot(dx, goal.y - player.y) / TILE_SIZE);
}

/** The way to the next step of a story, if it has a place that is not reached yet. */
export function questBearing(player: Point, guidance: QuestStepGuidance | null | undefined): number | null {
  if (!guidance?.point || guidance.near) return null;
  const { point, mode } = guidance;
  if (mode !== "walk" && mode !== "sea") return null;
  // A ship does not sail around the back of the map.
  const dx = mode === "walk" ? wrapDelta(point.x, player.x, WORLD_DIMENSIONS.width) : point.x - player.x;
  return Math.atan2(point.y - player.y, dx);
}
