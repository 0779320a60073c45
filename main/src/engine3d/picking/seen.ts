import { isPathTemplate } from "@brindova/content/game/templates";
import { clears } from "@brindova/content/scenery/clearing";
import { givesWay } from "@brindova/content/scenery/sight-line";
import type { Spot } from "../frameTypes";
import { COASTAL_SKIFF } from "../sceneFrame/build";
import { structuresInSight } from "../sceneFrame/FrameLists";
import { type Bounds, type PickRay, rayBoxDistance } from "../windowCoords";
import { at, type PickContext, type PickResult, spotAbove, type WorldPoint, worldPointOf } from "./context";
import { pointOnRay, TOUCH_PX, viewSlope } from "./projection";
import type { EyeVolume } from "./records";

/** What is drawn under a pointer: the first thing that a look from over the player's shoulder meets. */

export const SEA_CAVE = "sea-cave:";

export interface Seen {
  volume: EyeVolume;
  /** From the eye, in metres. */
  distance: number;
}

/** Up to the ground, or as far as one can see. */
export function firstSeen(context: PickContext, ray: PickRay, reach: number): Seen | undefined {
  return nearestVolume(context, ray, reach, ({ bounds }) => bounds);
}

/** So far beside a thing one still means it: the larger of the two. */
const BESIDE_M = 0.5;
const BESIDE_PX = 12;

/** Of a building, when the pointer meets the ground just beside it. */
export function seenBeside(context: PickContext, ray: PickRay, reach: number): Seen | undefined {
  const perM = metresPerPixel(context);
  return nearestVolume(context, ray, reach + BESIDE_M, ({ kind, bounds }) => {
    if (kind === "blocker" || kind === "node" || kind === "loot") return undefined;
    return grown(bounds, Math.max(BESIDE_M, BESIDE_PX * perM * distanceTo(context, bounds)));
  });
}

/** A find still shows beside a tree that stands so far before it, in metres. */
const BEHIND_M = 20;

/** A find within a finger's breadth, where the finger itself meets what only stands there. */
export function findByFinger(
  context: PickContext,
  ray: PickRay,
  { volume, distance }: Seen,
): Seen | undefined {
  if (!context.byFinger || volume.kind !== "blocker") return undefined;
  const perM = metresPerPixel(context);
  const ripe = new Set(context.state.nodes.flatMap((node) => (node.harvestable === false ? [] : node.id)));
  return nearestVolume(context, ray, distance + BEHIND_M, ({ kind, id, bounds }) => {
    if (kind !== "loot" && !(kind === "node" && ripe.has(id))) return undefined;
    return grown(bounds, TOUCH_PX * perM * distanceTo(context, bounds));
  });
}

/** How wide a pixel is for each metre of distance. */
export function metresPerPixel({ pose, rectangle }: PickContext): number {
  return (2 * viewSlope(pose)) / rectangle.height;
}

function nearestVolume(
  context: PickContext,
  ray: PickRay,
  reach: number,
  boundsOf: (volume: EyeVolume) => Bounds | undefined,
): Seen | undefined {
  const { geometry, pose } = context;
  if (!geometry || context.state.preview) return undefined;
  if (geometry.sceneSeq !== pose.sceneSeq || geometry.originSeq !== pose.originSeq) return undefined;
  const isOpen = openingTo(context);
  let seen: Seen | undefined;
  let nearest = reach;
  for (const volume of geometry.volumes) {
    const bounds = boundsOf(volume);
    const distance = bounds ? rayBoxDistance(ray, bounds, nearest) : null;
    if (distance === null || distance >= nearest || distance <= (volume.fadeNearEye ?? 0)) continue;
    if (isOpen(pointOnRay(ray, distance))) continue;
    nearest = distance;
    seen = { volume, distance };
  }
  return seen;
}

function grown([minX, minY, minZ, maxX, maxY, maxZ]: Bounds, by: number): Bounds {
  return [minX - by, minY - by, minZ - by, maxX + by, maxY + by, maxZ + by];
}

function distanceTo({ pose }: PickContext, [minX, minY, minZ, maxX, maxY, maxZ]: Bounds): number {
  return Math.hypot((minX + maxX) / 2 - pose.px, (minY + maxY) / 2 - pose.py, (minZ + maxZ) / 2 - pose.pz);
}

const CHEST_M = 1;

/** What stands between the eye and the player's own character is not drawn there, and cannot be meant. */
function openingTo(context: PickContext): (point: Spot) => boolean {
  const { state, pose } = context;
  const self = state.actors.find(({ isSelf, id }) => isSelf || id === state.selfId);
  if (!self || pose.firstPerson) return () => false;
  const chest = spotAbove(context, self, CHEST_M);
  const eye = { x: pose.px, y: pose.py, z: pose.pz };
  return (point) => givesWay(eye, chest, point);
}

/** What one does with a thing, or what stands there. The place is that of the thing, or where it was met. */
export function meaningOf(context: PickContext, ray: PickRay, { volume, distance }: Seen): PickResult {
  const { state } = context;
  const { kind, id } = volume;
  const hit = at(worldPointOf(context, pointOnRay(ray, distance)));
  if (kind === "blocker") return { ...hit, isScenery: true };
  if (kind === "node") {
    const node = state.nodes.find((item) => item.id === id);
    return node ? { ...at(node), nodeId: id } : hit;
  }
  if (kind === "loot") return { ...hit, lootId: id };
  const { worldTargets = [], pavilionTargets = [] } = state;
  const target = [...worldTargets, ...pavilionTargets].find((item) => item.id === id);
  if (target) return { ...(id === COASTAL_SKIFF ? at(target) : hit), worldTarget: id };
  if (id.startsWith(SEA_CAVE)) return caveOf(context, id) ?? hit;
  const structure = state.structures.find((item) => id.includes(item.id));
  return structure ? workplaceOf(context, structure, hit) : hit;
}

function caveOf({ state }: PickContext, id: string): PickResult | undefined {
  const cave = structuresInSight(state).find((item) => item.id === id);
  return cave && { ...at(cave), seaCaveId: id.slice(SEA_CAVE.length) };
}

/** As long as the renderer has not told what it draws, a building is known by the ground that it covers. */
export function builtAt(context: PickContext, ground: WorldPoint): PickResult | undefined {
  if (context.geometry) return undefined;
  const { x, z } = spotAbove(context, ground);
  const structure = context.state.structures.find((building) => {
    const middle = spotAbove(context, building);
    return !isPathTemplate(building.templateId) && clears({ ...building, ...middle }, x, z, BESIDE_M);
  });
  return structure && workplaceOf(context, structure, at(ground));
}

/** One works at the machines of a workshop: its roof and its walls mean the nearest of them. */
function workplaceOf(
  { state }: PickContext,
  structure: { id: string },
  hit: { wx: number; wy: number },
): PickResult {
  const parts = (state.pavilionTargets ?? []).filter((target) => target.id.includes(structure.id));
  const away = ({ x, y }: { x: number; y: number }) => Math.hypot(x - hit.wx, y - hit.wy);
  const machines = parts.filter((part) => part.id.startsWith("machine:"));
  const [nearest] = machines.toSorted((a, b) => away(a) - away(b));
  const board = parts.find((part) => part.id.startsWith("building-upgrade:"));
  const meant = nearest ?? board;
  return meant ? { ...hit, worldTarget: meant.id } : { ...hit, structureId: structure.id };
}
