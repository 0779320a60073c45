/*
 * Chooses the rectangle to be shown for where the player is: a floor of the cabin, one part of an
 * encounter's room, or the homes with what belongs beside them. The first case that fits decides,
 * and undefined means that there is nothing to frame.
 */
import { CABIN_INTERIOR_LAYOUT } from "@brindova/content/interiors";
import { TILE_SIZE } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import type { Rect } from "@brindova/rules/game/tiles";
import { ownCrew, targetOf } from "./place";
import type { SceneState } from "./state";

/** The rectangle of a room that is shown as a whole, in the room's own units. */

const UPPER_FLOOR = { x: 0, y: 0, width: 1280, height: 960 };
const COURT = { x: 464, y: 420, width: 1120, height: 1008 };
const VESTIBULE = { x: 160, y: 1280, width: 256, height: 368 };
/** Between the observatory's vestibule and its court. */
export const COURT_EDGE = 512;

export function framingOf({ model, predicted }: SceneState, game: GameState): Rect | undefined {
  const { you, encounter, homes } = game;
  if (you.surface) {
    const { width, height } = CABIN_INTERIOR_LAYOUT;
    return you.surface.floor === 0 ? { x: 0, y: 0, width, height } : UPPER_FLOOR;
  }
  // The predicted position decides, and at exactly 512 one is already in the court.
  if (encounter) return predicted.avatar.x >= COURT_EDGE ? COURT : VESTIBULE;
  if (homes.length === 0) return undefined;
  const crew = ownCrew(game);
  const clearing = crew?.shoreDock?.clearing;
  const target = targetOf(game, model.selectedTarget);
  return around([
    ...homes.map(({ x, y }) => grown({ x, y, width: 10 * TILE_SIZE, height: 10 * TILE_SIZE }, 48)),
    ...(crew && clearing ? [grown({ ...clearing, x: crew.x + clearing.x, y: crew.y + clearing.y }, 48)] : []),
    ...(target ? [grown({ x: target.x, y: target.y, width: 0, height: 0 }, 64)] : []),
  ]);
}

/**
 * Grows on all four sides: a point at (100, 100) grown by 64 becomes a square of 128 from (36,
 * 36).
 */
function grown({ x, y, width, height }: Rect, by: number): Rect {
  return { x: x - by, y: y - by, width: width + 2 * by, height: height + 2 * by };
}

/**
 * Needs at least one rectangle, or the bounds would be infinite; `framingOf` has returned already
 * when there are no homes.
 */
function around(rects: readonly Rect[]): Rect {
  const x = Math.min(...rects.map((rect) => rect.x));
  const y = Math.min(...rects.map((rect) => rect.y));
  const right = Math.max(...rects.map((rect) => rect.x + rect.width));
  const bottom = Math.max(...rects.map((rect) => rect.y + rect.height));
  return { x, y, width: right - x, height: bottom - y };
}
