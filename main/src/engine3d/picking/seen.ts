import { MACHINE_REACH } from "@brindova/content/crafting-reach";
import { isPathTemplate } from "@brindova/content/game/templates";
import { isPrimaryMachine } from "@brindova/content/machines";
import { clears } from "@brindova/content/scenery/clearing";
import { givesWay } from "@brindova/content/scenery/sight-line";
import { table } from "@brindova/content/table";
import type { Spot } from "../frameTypes";
import { COASTAL_SKIFF } from "../sceneFrame/build";
import { structuresInSight } from "../sceneFrame/FrameLists";
import { type Bounds, type PickRay, rayBoxDistance } from "../windowCoords";
import {
  at,
  type IdlePiece,
  type PickContext,
  type PickResult,
  spotAbove,
  type WorldPoint,
  worldPointOf,
} from "./context";
import { pointOnRay, viewSlope } from "./projection";
import type { EyeVolume } from "./records";

/** What is drawn under a pointer: the first thing that a look from over the player's shoulder meets. */

export const SEA_CAVE = "sea-cave:";

export interface Seen {
  volume: EyeVolume;
  /** From the eye, in metres. */
  distance: number;
}

/** Nothing that belongs to another view, and nothing while a building is being placed. */
function volumesIn({ geometry, pose, state }: PickContext): readonly EyeVolume[] {
  const isCurrent = geometry?.sceneSeq === pose.sceneSeq && geometry.originSeq === pose.originSeq;
  return isCurrent && !state.preview ? geometry.volumes : [];
}

const WHOLE = new WeakMap<readonly EyeVolume[], readonly Bounds[]>();

/** Whether a building stands on the line from the eye to a spot, its openings included. What lies behind has no name. */
export function isBehindBuilding(context: PickContext, { x, y, z }: Spot): boolean {
  const volumes = volumesIn(context);
  const buildings = WHOLE.get(volumes) ?? wholeBuildings(volumes);
  WHOLE.set(volumes, buildings);
  const { px, py, pz } = context.pose;
  const away = Math.hypot(x - px, y - py, z - pz);
  const direction = { x: (x - px) / away, y: (y - py) / away, z: (z - pz) / away };
  const ray = { origin: { x: px, y: py, z: pz }, direction };
  return buildings.some((bounds) => rayBoxDistance(ray, bounds, away) !== null);
}

/** A box around all that is drawn of each building. */
function wholeBuildings(volumes: readonly EyeVolume[]): readonly Bounds[] {
  const whole = new Map<string, Bounds>();
  for (const { kind, id, bounds, isLight } of volumes) {
    if (kind !== "structure" || isLight || id === COASTAL_SKIFF) continue;
    const known = whole.get(id) ?? bounds;
    const [x, y, z, toX, toY, toZ] = known;
    const [x2, y2, z2, toX2, toY2, toZ2] = bounds;
    whole.set(id, [
      Math.min(x, x2),
      Math.min(y, y2),
      Math.min(z, z2),
      Math.max(toX, toX2),
      Math.max(toY, toY2),
      Math.max(toZ, toZ2),
    ]);
  }
  return [...whole.values()];
}

/** Up to the ground, or as far as one can see. Lights hide nothing. */
export function firstSeen(context: PickContext, ray: PickRay, reach: number): Seen | undefined {
  const isOpen = openingTo(context);
  let seen: Seen | undefined;
  let nearest = reach;
  for (const volume of volumesIn(context)) {
    if (volume.isLight) continue;
    const distance = rayBoxDistance(ray, volume.bounds, nearest);
    if (distance === null || distance >= nearest || distance <= (volume.fadeNearEye ?? 0)) continue;
    if (!volume.isWhole && isOpen(pointOnRay(ray, distance))) continue;
    nearest = distance;
    seen = { volume, distance };
  }
  return seen;
}

/** How high one stands on the floor of an open workplace, if a point lies on one. What else stands on it there rises higher. */
export function floorUnder(context: PickContext, x: number, z: number): number | undefined {
  let top: number | undefined;
  for (const { kind, bounds } of volumesIn(context)) {
    const [minX, , minZ, maxX, maxY, maxZ] = bounds;
    const isUnder = kind === "floor" && x >= minX && x <= maxX && z >= minZ && z <= maxZ;
    if (isUnder && (top === undefined || maxY < top)) top = maxY;
  }
  return top;
}

/** How far beside a light a finger still means it, in pixels. */
const LIGHT_MISS_PX = 8;

/** The light over what is sought, which shows through whatever stands before it. */
export function lightAt(context: PickContext, ray: PickRay, reach: number): Seen | undefined {
  for (const volume of volumesIn(context)) {
    if (!volume.isLight) continue;
    const [minX, minY, minZ, maxX, maxY, maxZ] = volume.bounds;
    const { px, py, pz } = context.pose;
    const away = Math.hypot((minX + maxX) / 2 - px, (minY + maxY) / 2 - py, (minZ + maxZ) / 2 - pz);
    const missM = context.byFinger ? LIGHT_MISS_PX * metresPerPixel(context) * away : 0;
    const bounds = [minX - missM, minY, minZ - missM, maxX + missM, maxY, maxZ + missM] as const;
    const distance = rayBoxDistance(ray, bounds, reach);
    if (distance !== null) return { volume, distance };
  }
  return undefined;
}

/** How wide a pixel is for each metre of distance. */
export function metresPerPixel({ pose, rectangle }: PickContext): number {
  return (2 * viewSlope(pose)) / rectangle.height;
}

const CHEST_M = 1;

const ownActor = ({ actors, selfId }: PickContext["state"]) =>
  actors.find(({ isSelf, id }) => isSelf || id === selfId);

/** What stands between the eye and the player's own character, or their new House, is not drawn, and cannot be meant. */
function openingTo(context: PickContext): (point: Spot) => boolean {
  const { state, pose } = context;
  const { opening } = pose;
  if (opening) {
    const eye = { x: pose.px, y: pose.py, z: pose.pz };
    return (point) => givesWay(eye, opening, point, opening.halfWidthM);
  }
  const self = ownActor(state);
  if (!self || pose.firstPerson) return () => false;
  const chest = spotAbove(context, self, CHEST_M);
  const eye = { x: pose.px, y: pose.py, z: pose.pz };
  return (point) => givesWay(eye, chest, point);
}

/** What stands at a building with nothing to do at it. */
const IDLE_PIECES: Readonly<Record<string, IdlePiece | undefined>> = table({
  CABIN: "barrel",
  COMMUNITY_HALL: "fireside",
});

/** What one does with a thing, or what stands there. The place is that of the thing, or where it was met. */
export function meaningOf(context: PickContext, ray: PickRay, { volume, distance }: Seen): PickResult {
  const { state } = context;
  const { kind, id } = volume;
  const hit = at(worldPointOf(context, pointOnRay(ray, distance)));
  if (kind === "blocker") {
    const building = state.structures.find((one) => one.id === id);
    const idlePiece = building && IDLE_PIECES[building.templateId];
    return { ...hit, isScenery: true, idlePiece, idleAt: building?.id };
  }
  if (kind === "floor") return { ...hit, isFloor: true };
  if (kind === "node") {
    const node = state.nodes.find((item) => item.id === id);
    return node ? { ...at(node), nodeId: id } : hit;
  }
  if (kind === "loot") return { ...hit, lootId: id };
  const { worldTargets = [], pavilionTargets = [] } = state;
  const target = [...worldTargets, ...pavilionTargets].find((item) => item.id === id);
  if (target) return { ...(id === COASTAL_SKIFF ? at(target) : hit), worldTarget: id };
  if (id.startsWith(SEA_CAVE)) return caveOf(state, id) ?? hit;
  const structure = state.structures.find((item) => id.includes(item.id));
  if (structure && kind === "heart") return { ...hit, structureId: structure.id, isHeart: true };
  return structure ? workplaceOf(context, structure, hit) : hit;
}

function caveOf(state: PickContext["state"], id: string): PickResult | undefined {
  const cave = structuresInSight(state).find((item) => item.id === id);
  return cave && { ...at(cave), seaCaveId: id.slice(SEA_CAVE.length) };
}

/** As long as the renderer has not told what it draws, a building is known by the ground that it covers. */
export function builtAt(context: PickContext, ground: WorldPoint): PickResult | undefined {
  if (context.geometry) return undefined;
  const { x, z } = spotAbove(context, ground);
  const structure = context.state.structures.find((building) => {
    const middle = spotAbove(context, building);
    return !isPathTemplate(building.templateId) && clears({ ...building, ...middle }, x, z);
  });
  return structure && workplaceOf(context, structure, at(ground));
}

/**
 * One works at the machines of a workshop: its name, its roof and its walls mean the nearest of them, or from afar the one
 * that tips are about.
 */
export function workplaceOf(
  { state }: PickContext,
  structure: { id: string },
  hit: { wx: number; wy: number },
): PickResult {
  const parts = (state.pavilionTargets ?? []).filter((target) => target.id.includes(structure.id));
  const away = ({ x, y }: { x: number; y: number }) => Math.hypot(x - hit.wx, y - hit.wy);
  const machines = parts.filter((part) => part.id.startsWith("machine:"));
  const [nearest] = machines.toSorted((a, b) => away(a) - away(b));
  const self = ownActor(state);
  const primary = self && away(self) > MACHINE_REACH ? machines.find(isPrimaryMachine) : undefined;
  const board = parts.find((part) => part.id.startsWith("building-upgrade:"));
  const meant = primary ?? nearest ?? board;
  return meant ? { ...hit, worldTarget: meant.id } : { ...hit, structureId: structure.id };
}
