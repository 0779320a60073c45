import type { BuildingTemplateId } from "@brindova/content/game/templates";
import { type Point, TILE_SIZE, WORLD_DIMENSIONS, wrapDelta } from "@brindova/content/world-geography/units";
import { MINIMAP_RANGE, MINIMAP_SIZE } from "./grid";

/** Somebody or something to mark, in world units. */
export interface RadarTarget extends Point {
  isTracked?: boolean;
  isGroupLeader?: boolean;
  inWing?: boolean;
  isFriend?: boolean;
}

export interface RadarMarker {
  inBounds: boolean;
  px: number;
  py: number;
  /** Where the arrow of somebody out of range sits, and the way it points. */
  rimX: number;
  rimY: number;
  angle: number;
  color: string;
  haloColor: string;
}

const EDGE = 4;
const RIM = 5;

export function radarMarker(
  playerX: number,
  playerY: number,
  target: RadarTarget,
  range = MINIMAP_RANGE,
  size = MINIMAP_SIZE,
  worldWidth = WORLD_DIMENSIONS.width,
): RadarMarker {
  const fromCentreX = (wrapDelta(target.x, playerX, worldWidth) / range) * size;
  const fromCentreY = ((target.y - playerY) / range) * size;
  const px = size / 2 + fromCentreX;
  const py = size / 2 + fromCentreY;
  const isInside = (value: number) => value >= EDGE && value <= size - EDGE;
  const toRim = (size / 2 - RIM) / Math.max(Math.abs(fromCentreX), Math.abs(fromCentreY), 1);
  return {
    inBounds: isInside(px) && isInside(py),
    px,
    py,
    rimX: size / 2 + fromCentreX * toRim,
    rimY: size / 2 + fromCentreY * toRim,
    angle: Math.atan2(fromCentreY, fromCentreX),
    ...radarColours(target),
  };
}

function radarColours({ isTracked, isGroupLeader, inWing, isFriend }: RadarTarget) {
  if (isTracked) return { color: "#f59e0b", haloColor: "rgba(245, 158, 11, 0.45)" };
  if (isGroupLeader) return { color: "#facc15", haloColor: "rgba(250, 204, 21, 0.45)" };
  if (inWing) return { color: "#34d399", haloColor: "rgba(52, 211, 153, 0.4)" };
  if (isFriend) return { color: "#7ef2d4", haloColor: "rgba(126, 242, 212, 0.35)" };
  return { color: "#38bdf8", haloColor: "rgba(56, 189, 248, 0.32)" };
}

/** Who is drawn on top of whom. */
export function radarPriority({ isTracked, isGroupLeader, inWing, isFriend }: RadarTarget): number {
  if (isTracked) return 4;
  if (isGroupLeader) return 3;
  if (inWing) return 2;
  return isFriend ? 1 : 0;
}

/** Where the story that the player follows goes on. */
export interface QuestGuidance {
  label: string;
  hint: string;
  mode: string;
  point?: Point | null;
  near?: boolean;
  /** Of a goal that everybody may know, also where no straight way leads there. */
  place?: Point;
  /** Whom one meets there. */
  npcId?: string;
  /** The dragon that one looks for. From that place its tracks lead on. */
  tracksOf?: string;
  /** The track that lies there. */
  track?: string;
  /** What one can make for it, and where that is put to use. */
  work?: { itemId: string; building: BuildingTemplateId };
}

/** Where one sets out for the next step: straight to it, or to the ground on which one looks for it. */
export function questGoal({
  mode,
  point,
  place,
  npcId,
  tracksOf,
}: QuestGuidance): (Point & { id?: string; tracksOf?: string }) | undefined {
  const goal = mode === "walk" ? point : mode === "clue" ? place : undefined;
  return goal ? { x: goal.x, y: goal.y, id: npcId, tracksOf } : undefined;
}

/** The same as long as there is a way left to go. Whoever is met there is still to be greeted. */
export function questErrand(guidance: QuestGuidance): ReturnType<typeof questGoal> {
  const goal = questGoal(guidance);
  return goal?.id || !guidance.near ? goal : undefined;
}

/** In tiles. */
export function questDistance(player: Point, { point, place, near }: QuestGuidance): number | null {
  const goal = point ?? place;
  if (!goal || near) return null;
  const dx = wrapDelta(goal.x, player.x, WORLD_DIMENSIONS.width);
  return Math.ceil(Math.hypot(dx, goal.y - player.y) / TILE_SIZE);
}

/** The way to the next step of a story, if it has a place that is not reached yet. */
export function questBearing(player: Point, guidance: QuestGuidance | null | undefined): number | null {
  if (!guidance?.point || guidance.near) return null;
  const { point, mode } = guidance;
  if (mode !== "walk" && mode !== "sea") return null;
  // A ship does not sail around the back of the map.
  const dx = mode === "walk" ? wrapDelta(point.x, player.x, WORLD_DIMENSIONS.width) : point.x - player.x;
  return Math.atan2(point.y - player.y, dx);
}

const COMPASS: Readonly<Record<string, number | undefined>> = Object.freeze({
  north: -Math.PI / 2,
  northeast: -Math.PI / 4,
  east: 0,
  southeast: Math.PI / 4,
  south: Math.PI / 2,
  southwest: (3 * Math.PI) / 4,
  west: Math.PI,
  northwest: (-3 * Math.PI) / 4,
});

export function searchBearing(player: Point, area: Point, direction: string): number {
  return COMPASS[direction] ?? Math.atan2(area.y - player.y, area.x - player.x);
}
