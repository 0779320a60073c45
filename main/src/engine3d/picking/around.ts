import type { PickRay } from "../windowCoords";
import type { PickContext, Pointer } from "./context";
import { heightUnder } from "./eyeLevel";
import { rayThrough } from "./projection";
import { groundHit } from "./rays";
import type { EyeVolume } from "./records";
import { firstSeen, metresPerPixel, type Seen } from "./seen";

/** What shows around a pointer: fingers miss, and of two things as near the harmless one is meant. */

/** A finger that lands so far beside a thing still means it, in pixels. A mouse points exactly. */
const BESIDE_PX = 12;

/** Of a building or a find, when a finger meets the ground just beside it. */
export function seenBeside(context: PickContext, pointer: Pointer, sight: number): Seen | undefined {
  if (!context.byFinger) return undefined;
  const isMeant = ({ kind }: EyeVolume) => kind !== "blocker" && kind !== "floor";
  return nearestShown(context, pointer, BESIDE_PX, sight, isMeant);
}

/** How far around the pointer a find goes before scenery that is met there, in pixels: that does nothing. */
const FIND_PX = { byFinger: 12, byMouse: 3 };
/** Before a building it goes only where it is seen, give or take a hand's breadth: one may want in there. */
const HAND_M = 0.1;
const LEAST_PX = 3;

/** The find that shows nearest to the pointer, where that meets a thing which is less likely meant. */
export function findBeside(context: PickContext, pointer: Pointer, seen: Seen): Seen | undefined {
  const { byFinger, state } = context;
  const { kind } = seen.volume;
  if (kind === "node" || kind === "loot" || (kind === "blocker" && !byFinger)) return undefined;
  const ripe = new Set(state.nodes.flatMap((node) => (node.harvestable === false ? [] : node.id)));
  const isMeant = (volume: EyeVolume) => volume.kind === "loot" || ripe.has(volume.id);
  const missed = byFinger ? FIND_PX.byFinger : FIND_PX.byMouse;
  const hand = Math.max(LEAST_PX, HAND_M / (metresPerPixel(context) * seen.distance));
  const widest = kind === "blocker" || kind === "floor" ? missed : Math.min(missed, hand);
  return nearestShown(context, pointer, widest, seen.distance, isMeant);
}

/** The boxes of a house reach so far beyond its walls, in metres. */
const SLACK_M = 0.1;
const EDGE_PX = { byMouse: 4, byFinger: 8, most: 16 };

/** Whether the ground, or something else that does not stand before it, shows right beside the pointer. */
export function isAtEdge(context: PickContext, pointer: Pointer, { volume, distance }: Seen): boolean {
  const least = context.byFinger ? EDGE_PX.byFinger : EDGE_PX.byMouse;
  const px = Math.min(EDGE_PX.most, Math.max(least, SLACK_M / (metresPerPixel(context) * distance)));
  const near = withinPixels(context, pointer, px);
  return ringAround(near, pointer, px, distance).some(
    ({ seen }) => !seen || (seen.volume.id !== volume.id && seen.distance > distance),
  );
}

const RING_PX = 6;
const DIRECTIONS = 8;
/** What stands so far behind the place that was met still shows beside it, in metres. */
const BEHIND_M = 20;

function nearestShown(
  context: PickContext,
  pointer: Pointer,
  withinPx: number,
  sight: number,
  isMeant: (volume: EyeVolume) => boolean,
): Seen | undefined {
  const groundUnder = (x: number, z: number) => heightUnder(context, x, z);
  const near = withinPixels(context, pointer, withinPx);
  for (let px = Math.min(RING_PX, withinPx); px <= withinPx; px += RING_PX) {
    for (const { ray, seen } of ringAround(near, pointer, px, sight)) {
      if (!seen || !isMeant(seen.volume)) continue;
      if (groundHit(ray, seen.distance, groundUnder) === undefined) return seen;
    }
  }
  return undefined;
}

/** Leaves only those boxes of thousands that can show so near to the pointer. */
function withinPixels(context: PickContext, { ray }: Pointer, px: number): PickContext {
  const { geometry } = context;
  if (!geometry) return context;
  const { origin, direction } = ray;
  const widening = px * metresPerPixel(context);
  const isNear = ({ bounds: [minX, minY, minZ, maxX, maxY, maxZ] }: EyeVolume) => {
    const radius = Math.hypot(maxX - minX, maxY - minY, maxZ - minZ) / 2;
    const x = (minX + maxX) / 2 - origin.x;
    const y = (minY + maxY) / 2 - origin.y;
    const z = (minZ + maxZ) / 2 - origin.z;
    const ahead = x * direction.x + y * direction.y + z * direction.z;
    const aside = Math.sqrt(Math.max(0, x * x + y * y + z * z - ahead * ahead));
    return aside <= radius + widening * Math.max(0, ahead + radius);
  };
  return { ...context, geometry: { ...geometry, volumes: geometry.volumes.filter(isNear) } };
}

/** What one sees first in each direction from the pointer, so many pixels away. */
function ringAround(
  context: PickContext,
  { clientX, clientY }: Pointer,
  px: number,
  sight: number,
): { ray: PickRay; seen: Seen | undefined }[] {
  const { pose, rectangle } = context;
  return Array.from({ length: DIRECTIONS }).flatMap((_, direction) => {
    const angle = (direction * 2 * Math.PI) / DIRECTIONS;
    const [x, y] = [clientX + px * Math.cos(angle), clientY + px * Math.sin(angle)];
    const ray = rayThrough(x, y, pose, rectangle);
    return ray ? [{ ray, seen: firstSeen(context, ray, sight + BEHIND_M) }] : [];
  });
}
