import {
  nearestSeaCave,
  SEA_CAVE_APPROACH_RADIUS,
  SEA_CAVE_ENTRANCES,
  type SeaCaveEntrance,
} from "@brindova/content/sea-caves/entrances";
import type { Point } from "@brindova/content/world-geography/units";
import { planeDistance } from "@brindova/rules/game/tiles";
import { useEffect, useRef, useState } from "react";

/** In world units: caves that lie so near to each other are of one neighbourhood. */
const ELSEWHERE = 4096;

/**
 * The cave that a story leads to. Whoever walks around a hill comes nearer to others on the way: the first stays the
 * goal until the player stands at another's mouth, or has travelled somewhere else.
 */
export function caveToFind(held: SeaCaveEntrance | null, player: Readonly<Point>): SeaCaveEntrance | null {
  const nearest = nearestSeaCave(player);
  if (!held || !nearest) return nearest ?? held;
  const isThere = planeDistance(nearest, player) <= SEA_CAVE_APPROACH_RADIUS;
  return isThere || planeDistance(held, player) - planeDistance(nearest, player) > ELSEWHERE ? nearest : held;
}

/** Another of the player's Group. The place is where they are on the land, or else were when last seen there. */
export interface Mate {
  id: string;
  place: Readonly<Point>;
  isSeen: boolean;
}

/**
 * The cave at which a Group meets. All of its pages find the same, wherever in the neighbourhood each of them stands: the
 * one into which somebody has gone, and else the first, which is the easiest.
 */
export function caveOfGroup(player: Readonly<Point>, mates: readonly Mate[]): SeaCaveEntrance | null {
  const nearest = nearestSeaCave(player);
  if (!nearest) return null;
  const around = SEA_CAVE_ENTRANCES.filter((cave) => planeDistance(cave, nearest) <= ELSEWHERE);
  // Places come twice a second: the last one may lie a few steps before the mouth.
  const hasGoneIn = (cave: SeaCaveEntrance) =>
    mates.some(({ isSeen, place }) => !isSeen && planeDistance(cave, place) <= 2 * SEA_CAVE_APPROACH_RADIUS);
  return around.find(hasGoneIn) ?? around[0];
}

/** Who else is in the Group, and where those are who can be seen. */
export type Company = readonly { id: string; place?: Readonly<Point> }[];

const ALONE: Company = [];

/** Rooms and voyages count their places from elsewhere: there, the cave stays the one that was looked for outside. */
export function useCaveToFind(
  player: Readonly<Point>,
  isOutside: boolean,
  company: Company = ALONE,
): SeaCaveEntrance | null {
  const lastSeen = useRef(new Map<string, Readonly<Point>>());
  const find = (held: SeaCaveEntrance | null) =>
    company.length > 0 ? caveOfGroup(player, matesOf(company, lastSeen.current)) : caveToFind(held, player);
  const [cave, setCave] = useState(() => (isOutside ? find(null) : null));
  const { x, y } = player;
  // biome-ignore lint/correctness/useExhaustiveDependencies: `find` is made of these
  useEffect(() => {
    if (isOutside) setCave(find);
  }, [x, y, isOutside, company]);
  return cave;
}

function matesOf(company: Company, lastSeen: Map<string, Readonly<Point>>): Mate[] {
  return company.flatMap(({ id, place }) => {
    if (place) lastSeen.set(id, place);
    const last = lastSeen.get(id);
    return last ? { id, place: last, isSeen: place !== undefined } : [];
  });
}
