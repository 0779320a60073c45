/*
 * Turns a look through the player's eyes into the thing it rests on. Wildlife is tried first and
 * wins outright; without recorded geometry nothing else can be picked. Otherwise the nearer foe,
 * if there is one, becomes a starting hit that the recorded volumes must beat, and the ground is
 * tested last, up to whatever hit is left. The winner is then looked up in the render state and
 * becomes a pick marked as made at eye level.
 */
import { COASTAL_SKIFF } from "../sceneFrame/build";
import { structuresInSight } from "../sceneFrame/FrameLists";
import { sceneSpaceOf } from "../sceneFrame/spaces";
import { EYE_RAY_START, type PickRay, rayBoxDistance } from "../windowCoords";
import { at, type PickContext, type PickResult, worldPointOf } from "./context";
import { pickDenCreature, pickWildlife } from "./creatures";
import type { BreakerPick } from "./landmarks";
import { type CameraPose, pointOnRay } from "./projection";
import { terrainDistance } from "./rays";
import type { EyeGeometry, EyeVolume } from "./records";
import { SEA_CAVE } from "./seen";

/** What stands in the way of a look, from the volumes that the renderer wrote down. */

type Aimed = Pick<EyeVolume, "kind" | "id">;

export interface GeometryHit {
  /**
   * Along the ray, unlike the depth of a foe, which is measured straight ahead.
   */
  distance: number;
  /** Nothing means bare ground. */
  target?: Aimed;
}

/** The nearest ground up to a distance. */
export type GroundTest = (reach: number) => number | undefined;

/** A blocker hides everything behind it, and at the same distance too. */
export function raycastEyeGeometry(
  ray: PickRay,
  pose: CameraPose,
  geometry: EyeGeometry,
  reach: number,
  groundTest: GroundTest,
  seed?: Required<GeometryHit>,
): GeometryHit | undefined {
  // Volumes written for another scene or another origin do not fit this pose, so nothing is hit at
  // all.
  if (geometry.sceneSeq !== pose.sceneSeq || geometry.originSeq !== pose.originSeq) return undefined;
  let target: Aimed | undefined;
  let distance = reach;
  // A seed at or beyond the reach is dropped, and the search starts with no target.
  if (seed && seed.distance < reach) ({ target, distance } = seed);
  for (const volume of geometry.volumes) {
    const hit = rayBoxDistance(ray, volume.bounds, distance);
    // A volume that fades near the eye is looked through: with a fade of 2, a hit at 1.5 is passed
    // over and one at 2.5 counts.
    if (hit === null || hit <= (volume.fadeNearEye ?? 0)) continue;
    // At a tie the target found first stays, the seed included, unless the newcomer is a blocker.
    if (target && hit === distance && volume.kind !== "blocker") continue;
    target = volume;
    distance = hit;
  }
  // The search goes no further than the hit so far, so any ground it finds lies before the target
  // and replaces it, a blocker too.
  const ground = groundTest(distance);
  if (ground !== undefined) return { distance: ground };
  return target && target.kind !== "blocker" ? { distance, target } : undefined;
}

/** What the player looks at through their own eyes. */
export function pickAtEyeLevel(
  context: PickContext,
  ray: PickRay,
  clientX: number,
  clientY: number,
  breaker: BreakerPick | undefined,
): PickResult | undefined {
  const { state, pose, geometry, halfSize } = context;
  const wildlife = sceneSpaceOf(state) === "world" ? pickWildlife(context, clientX, clientY) : undefined;
  if (wildlife) return { ...wildlife, eyeLevel: true };
  if (!geometry) return undefined;

  const combat = nearerFoe(context, clientX, clientY, breaker);
  const ahead = ray.direction.x * pose.fx + ray.direction.y * pose.fy + ray.direction.z * pose.fz;
  // Depth runs along the view and the hit along the ray: a foe 8 deep, seen where `ahead` is 0.8,
  // is 10 away. Without a positive `ahead` the division would give no usable distance.
  const seed = combat && ahead > 0 ? combatSeed(combat.depth / ahead) : undefined;
  const groundUnder = (x: number, z: number) => heightUnder(context, x, z);
  // The count grows with the reach and never falls below one: 12.4 gives 13, and 0.3 gives 1.
  const groundTest: GroundTest = (reach) =>
    terrainDistance(ray, EYE_RAY_START, reach, Math.max(1, Math.ceil(reach)), groundUnder);
  const hit = raycastEyeGeometry(ray, pose, geometry, Math.min(900, halfSize * 2), groundTest, seed);
  if (!hit) return undefined;
  // The seed has no record to look up, so its pick is taken from `combat` and not from
  // `aimedThing`.
  const found = hit.target?.kind === "combat" ? combat?.pick : aimedThing(context, ray, hit);
  return found && { ...found, eyeLevel: true };
}

const combatSeed = (distance: number) => ({ distance, target: { kind: "combat", id: "" } });

function nearerFoe(context: PickContext, clientX: number, clientY: number, breaker: BreakerPick | undefined) {
  const creature = pickDenCreature(context, clientX, clientY);
  // At equal depth the breaker wins over the creature.
  if (creature && !(breaker && breaker.depth <= creature.depth)) {
    const pick: PickResult = { ...at(creature.creature), hostileId: creature.creature.id };
    return { depth: creature.depth, pick };
  }
  if (!breaker) return undefined;
  const { depth, ...pick } = breaker;
  return { depth, pick };
}

function aimedThing(
  context: PickContext,
  ray: PickRay,
  { distance, target }: GeometryHit,
): PickResult | undefined {
  const { state } = context;
  // The place of the hit itself, used for ground, floors, machines and upgrades; the other kinds
  // answer with the position of their own record.
  const point = at(worldPointOf(context, pointOnRay(ray, distance)));
  if (!target) return point;
  const { kind, id } = target;
  if (kind === "floor") return point;
  if (kind === "node") {
    const node = state.nodes.find((item) => item.id === id);
    // A volume can name a node that the state no longer holds. Then nothing is picked, not even
    // the ground there.
    return node && { ...at(node), nodeId: id };
  }
  if (kind === "loot") {
    const item = state.loot.find((loot) => loot.id === id);
    return item && { ...at(item), lootId: id };
  }
  // Decided by id before the kind is asked, or a skiff or board would go on to the machine or
  // structure cases.
  if (id === COASTAL_SKIFF || isBoard(id)) return worldTargetPick(context, id);
  if (kind === "machine" || kind === "upgrade") return { ...point, worldTarget: id };
  const structure = structurePick(context, id);
  return structure && kind === "heart" ? { ...structure, isHeart: true } : structure;
}

/** Of a Pavilion or a Lookout. */
const isBoard = (id: string) => id.startsWith("pav:") || id.startsWith("lookout:");

function structurePick({ state }: PickContext, id: string): PickResult | undefined {
  const structure = structuresInSight(state).find((item) => item.id === id);
  if (!structure) return undefined;
  // The prefix is cut off, so `seaCaveId` holds only what follows it.
  return id.startsWith(SEA_CAVE)
    ? { ...at(structure), seaCaveId: id.slice(SEA_CAVE.length) }
    : { ...at(structure), structureId: id };
}

function worldTargetPick({ state }: PickContext, id: string): PickResult | undefined {
  const { worldTargets = [], pavilionTargets = [] } = state;
  // Should both lists hold the same id, the one in `worldTargets` is taken.
  const target = [...worldTargets, ...pavilionTargets].find((item) => item.id === id);
  return target && { ...at(target), worldTarget: id };
}

/**
 * Takes scene coordinates, as a ray has them, and converts them first, because `heightAt` is asked
 * in world coordinates.
 */
export function heightUnder(context: PickContext, x: number, z: number): number {
  const point = worldPointOf(context, { x, z });
  return context.heightAt(point.x, point.y);
}
