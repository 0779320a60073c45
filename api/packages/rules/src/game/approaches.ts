/*
 * Checks that building leaves people room to reach and leave certain places. The breaker clearing
 * is plain geometry around fixed stations, while the pavilion, doorway and Lookout checks sample
 * points with a walk test made from a list of structures. The sampled points lie a few units
 * apart, so what stands between two of them is noticed just as far as the walk test at those
 * points notices it. The Lookout check answers with a message for the player, or undefined when
 * nothing is wrong.
 */
import { BREAKER_ARENA_RADIUS, BREAKER_STATIONS } from "@brindova/content/game/breaker";
import { homeDoorPoint } from "@brindova/content/game/home-island";
import { communityHallWorkPoint, isLookout, lookoutWalkEnds } from "@brindova/content/home-projects/sites";
import { isBuildableAt } from "@brindova/content/open-land";
import {
  PAVILION_BELL_OFFSETS,
  PAVILION_BOARD_OFFSET,
  PAVILION_MIRROR_OFFSETS,
  pavilionPointToWorld,
} from "@brindova/content/pavilion";
import { SEA_CAVE_APPROACH_RADIUS, SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import type { Point } from "@brindova/content/world-geography/units";
import { isWalkable, structureDoor } from "./collision";
import { collisionIndexOf } from "./open-world";
import { closestPointOnSegment } from "./routing";
import type { WorldStructure } from "./structures";
import { planeDistance } from "./tiles";

/** The ways to a building that nobody may build over. */

const HALF_TILE_DIAGONAL = 16 * Math.SQRT2;
/**
 * Measured from the middle line of the trail to either side.
 */
const TRAIL_HALF_WIDTH = 40;
const DOORWAY_STEP = 8;
const DOORWAY_REACH = 32;
const SIDES: readonly Readonly<Point>[] = [
  { x: 1, y: 0 },
  { x: -1, y: 0 },
  { x: 0, y: 1 },
  { x: 0, y: -1 },
];

/** Whether a tile with this centre touches the arena or the trail by which people are carried out of it. */
export function touchesBreakerClearing(point: Readonly<Point>): boolean {
  // Half a tile diagonal, about 22.6, is added because the point is a tile's centre and its
  // corners reach that far. For the trail the limit is thus about 62.6, so a tile at 60 still
  // counts as touching.
  const { center, safe, bell } = BREAKER_STATIONS;
  return (
    planeDistance(point, center) <= BREAKER_ARENA_RADIUS + HALF_TILE_DIAGONAL ||
    planeDistance(point, closestPointOnSegment(safe, bell, point)) <= TRAIL_HALF_WIDTH + HALF_TILE_DIAGONAL
  );
}

/** Whether one can walk to all controls of a pavilion, and away from it on one side at least. */
export function hasPavilionApproach(
  pavilion: WorldStructure,
  structures: readonly WorldStructure[],
): boolean {
  const isFree = walkTest(structures);
  const walk = (x: number, y: number) => isFree(pavilionPointToWorld(pavilion, { x, y }));
  // Each control is tested at its full offset and halfway to it, so one at (40, -20) also needs
  // (20, -10) to be free. The offsets are in the pavilion's own frame and are converted by `walk`.
  const controls = [PAVILION_BOARD_OFFSET, ...PAVILION_BELL_OFFSETS, ...PAVILION_MIRROR_OFFSETS];
  return (
    walk(0, 0) &&
    controls.every(({ x, y }) => walk(x / 2, y / 2) && walk(x, y)) &&
    SIDES.some(({ x, y }) => [32, 44, 56, 68].every((away) => walk(x * away, y * away)))
  );
}

/** Whether one can get to the door of a house, or to the board or desk of a hall, and away from it. */
export function hasDoorwayApproach(
  structure: WorldStructure,
  structures: readonly WorldStructure[],
): boolean {
  const isFree = walkTest(structures);
  const start = doorwayPoint(structure);
  if (!isFree(start)) return false;
  const { outward } = structureDoor(structure);
  // Tries four steps straight out of the door first; the search around obstacles runs only when
  // one of these is blocked.
  const isStraight = [8, 16, 24, 32].every((away) =>
    isFree({ x: start.x + outward.x * away, y: start.y + outward.y * away }),
  );
  return isStraight || leadsAway(start, isFree);
}

export function lookoutApproachError(
  candidate: WorldStructure,
  nearby: readonly WorldStructure[],
): string | undefined {
  const isFree = walkTest(nearby);
  const isFreeOfCandidate = walkTest([candidate]);
  for (const lookout of [candidate, ...nearby].filter(({ templateId }) => isLookout(templateId))) {
    const [from, to] = lookoutWalkEnds(lookout);
    if (lookout.id !== candidate.id) {
      // A Lookout whose ends are already blocked by the nearby structures is not held against the
      // candidate. Otherwise both ends must stay free of the candidate as well.
      const isOpen = isFree(from) && isFree(to);
      if (isOpen && !(isFreeOfCandidate(from) && isFreeOfCandidate(to))) {
        return "Keep both approaches to the finished Lookout clear.";
      }
      continue;
    }
    // The candidate's own walk is sampled at 11 points, both ends included: over 100 units that is
    // one every 10. The cave test comes first, so its message wins where both would apply.
    for (let tenth = 0; tenth <= 10; tenth++) {
      const share = tenth / 10;
      const point = { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share };
      if (SEA_CAVE_ENTRANCES.some((cave) => planeDistance(cave, point) <= SEA_CAVE_APPROACH_RADIUS)) {
        return "Keep the Sea-Cave mouth and its approach clear of the Lookout.";
      }
      if (!isBuildableAt(point.x, point.y) || !isFree(point)) {
        return "Leave a dry, walkable approach and exit for the Lookout.";
      }
    }
  }
  return undefined;
}

/**
 * The place where somebody stands to use the building. Templates without a point of their own fall
 * back to the door.
 */
function doorwayPoint(structure: WorldStructure): Point {
  if (structure.templateId === "CHART_HOUSE") return homeDoorPoint(structure);
  if (structure.templateId === "COMMUNITY_HALL") return communityHallWorkPoint(structure);
  return structureDoor(structure).door;
}

/**
 * The index is built once and reused for the many points of a check, so the returned test belongs
 * to the list as it was at that moment.
 */
function walkTest(structures: readonly WorldStructure[]): (point: Readonly<Point>) => boolean {
  const index = collisionIndexOf(structures);
  return (point) => isWalkable(point, structures, [], index);
}

/** Searches a way out around obstacles, on a fine lattice. */
function leadsAway(start: Readonly<Point>, isFree: (point: Point) => boolean): boolean {
  const queue: Point[] = [{ x: 0, y: 0 }];
  const seen = new Set(["0,0"]);
  // The loop also visits offsets pushed while it runs, which makes this a breadth-first search. It
  // ends because offsets at 32 are answered at once and never extended, so the lattice is finite.
  for (const offset of queue) {
    if (Math.max(Math.abs(offset.x), Math.abs(offset.y)) >= DOORWAY_REACH) return true;
    for (const side of SIDES) {
      const next = { x: offset.x + side.x * DOORWAY_STEP, y: offset.y + side.y * DOORWAY_STEP };
      const key = `${next.x},${next.y}`;
      if (seen.has(key)) continue;
      // Marked before the walk test, so a blocked point is not tested again from another side.
      // Offsets are whole multiples of 8 from the start, which keeps the text keys exact.
      seen.add(key);
      if (isFree({ x: start.x + next.x, y: start.y + next.y })) queue.push(next);
    }
  }
  return false;
}
