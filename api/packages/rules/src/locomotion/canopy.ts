/*
 * Keeps somebody who is up a great tree from stepping off its edges. The height picks the rule:
 * deck and bridges at the top, the ring of the ramp below that, and otherwise the root for whoever
 * is on it. Nothing is remembered between calls; the answer follows from the climb and the point
 * alone.
 */
import { type CanopyNav, RAMP, ROOT } from "@brindova/content/scenery/great-trees";
import { movedTo, type Spot } from "@brindova/content/scenery/solids";

/** Whoever is this high up stands on a deck. Where no deck is told, it is this wide. */
const DECK_M = 23.5;
const DECK_RADIUS = 10.8;

/** Where somebody who climbs may be instead, or nothing when they may stay. All in metres. */
export function heldToTree(climb: CanopyNav, point: Spot): Spot | null {
  // Asked before the ramp, because a height that passes both tests belongs to the deck.
  if (climb.inCanopy && climb.elevM >= DECK_M) return heldToDeck(climb, point);
  if (climb.inCanopy && climb.elevM >= RAMP.fromM) return heldToRamp(climb, point);
  return climb.inRoot ? heldToRoot(climb, point) : null;
}

function heldToRamp({ ramps = [], cx, cz }: CanopyNav, point: Spot): Spot | null {
  const trunk = { x: cx, z: cz };
  const distanceTo = (ramp: Spot) => Math.hypot(point.x - ramp.x, point.z - ramp.z);
  // The nearest ramp centre counts, or the trunk where no ramps are given. The distance from it is
  // then held between RAMP.inner and RAMP.outer.
  const ramp = ramps.reduce((a, b) => (distanceTo(b) < distanceTo(a) ? b : a), ramps[0] ?? trunk);
  const distance = distanceTo(ramp);
  const allowed = Math.max(RAMP.inner, Math.min(RAMP.outer, distance));
  return distance > 0.01 && allowed !== distance ? movedTo(ramp, point, distance, allowed) : null;
}

interface DeckEdge {
  centre: Spot;
  distance: number;
  /** How far from the centre one may stand, and where somebody who strays is put back. */
  stays: number;
  /**
   * It lies 0.1 inside `stays`, so whoever is put back passes the next check: a deck of radius
   * 10.8 lets one stand up to 10.3 and puts back to 10.2.
   */
  back: number;
}

function heldToDeck({ nodes, bridges = [], cx, cz }: CanopyNav, point: Spot): Spot | null {
  const decks = nodes?.length ? nodes : [{ x: cx, z: cz, r: DECK_RADIUS }];
  const edge = (centre: Spot, half: number, margin: number): DeckEdge => ({
    centre,
    distance: Math.hypot(point.x - centre.x, point.z - centre.z),
    stays: half - margin,
    back: half - margin - 0.1,
  });
  const edges = [
    ...decks.map((deck) => edge(deck, deck.r, 0.5)),
    ...bridges.map(({ ax, az, bx, bz, w }) => edge(closestOnSegment(ax, az, bx, bz, point), w, 0.3)),
  ];
  // Being within one edge is enough, so one can cross from a deck to a bridge where they overlap.
  if (edges.some(({ distance, stays }) => distance <= stays)) return null;
  const reachable = edges.filter(({ distance }) => distance >= 0.001);
  if (reachable.length === 0) return point;
  // Compares how far one would be moved, not how far the centres are, since decks and bridges
  // differ in width.
  const nearest = reachable.reduce((a, b) => (b.distance - b.back < a.distance - a.back ? b : a));
  return movedTo(nearest.centre, point, nearest.distance, nearest.back);
}

function closestOnSegment(ax: number, az: number, bx: number, bz: number, { x, z }: Spot): Spot {
  const [dx, dz] = [bx - ax, bz - az];
  const lengthSq = dx * dx + dz * dz;
  const along = lengthSq > 0 ? ((x - ax) * dx + (z - az) * dz) / lengthSq : 0;
  // Stops at the ends of the bridge: from (0, 0) to (10, 0), the point (12, 3) gives 1.2, which
  // becomes 1 and so (10, 0).
  const part = Math.max(0, Math.min(1, along));
  return { x: ax + dx * part, z: az + dz * part };
}

/**
 * Only the sides hold. Beyond either end of the root the point is left alone, so one can walk on
 * or off there.
 */
function heldToRoot({ rx, rz }: CanopyNav, { x, z }: Spot): Spot | null {
  const aside = x - rx;
  const along = z - rz;
  if (along < 0 || along > ROOT.length || Math.abs(aside) <= ROOT.halfWidth) return null;
  return { x: rx + Math.sign(aside) * ROOT.halfWidth, z };
}
