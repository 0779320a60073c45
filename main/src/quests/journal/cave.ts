import {
  nearestSeaCave,
  SEA_CAVE_APPROACH_RADIUS,
  type SeaCaveEntrance,
} from "@brindova/content/sea-caves/entrances";
import type { Point } from "@brindova/content/world-geography/units";
import { useEffect, useState } from "react";

/** In world units: so much nearer must another cave be to replace the one that was looked for. */
const ELSEWHERE = 4096;

/**
 * The cave that a story leads to. Whoever walks around a hill comes nearer to others on the way: the first stays the
 * goal until the player stands at another's mouth, or has travelled somewhere else.
 */
export function caveToFind(held: SeaCaveEntrance | null, player: Readonly<Point>): SeaCaveEntrance | null {
  const nearest = nearestSeaCave(player);
  if (!held || !nearest) return nearest ?? held;
  const [toHeld, toNearest] = [held, nearest].map(({ x, y }) => Math.hypot(x - player.x, y - player.y));
  const isThere = toNearest <= SEA_CAVE_APPROACH_RADIUS;
  return isThere || toHeld - toNearest > ELSEWHERE ? nearest : held;
}

/** Rooms and voyages count their places from elsewhere: there, the cave stays the one that was looked for outside. */
export function useCaveToFind(player: Readonly<Point>, isOutside: boolean): SeaCaveEntrance | null {
  const [cave, setCave] = useState(() => (isOutside ? nearestSeaCave(player) : null));
  const { x, y } = player;
  useEffect(() => {
    if (isOutside) setCave((held) => caveToFind(held, { x, y }));
  }, [x, y, isOutside]);
  return cave;
}
