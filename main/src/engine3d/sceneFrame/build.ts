/*
 * Puts together the part of a frame that is made anew on each call, out of the render state and
 * the facts that the 3D world adds. Actors, creatures, combat and the observatory come from their
 * own builders; the helpers here make the building preview, the walking goal, the targets and the
 * portals. Open-world things are placed through one onGround function, bound to the window's
 * origin and the ground's heights, so that they fit together. Where a helper has nothing to show
 * it gives null or an empty list.
 */
import { tideLiftHeightAt } from "@brindova/content/expeditions/observatory-controls";
import { toldHere } from "../../i18n/told";
import { combatFrame } from "../frameRecords/combat";
import { type CutterBerth, cutterReturnPoint } from "../frameRecords/cutter";
import { PAVILION_SUPPORTS } from "../frameRecords/structures";
import type { FramePortal, Perspective, SceneFrame, Spot } from "../frameTypes";
import type { Ground } from "../ground";
import { buildObservatoryFrame } from "../observatory/frame";
import { OBSERVATORY_ORIGIN, toObservatoryLocal } from "../observatory/space";
import type { PortalRecord, WorldRenderState, WorldTargetRecord } from "../renderState";
import { roundCm, toLocalXZ, type WindowOrigin } from "../windowCoords";
import { frameActors } from "./actors";
import { frameCreatures, type OnGround, onGroundOf } from "./creatures";
import { cameraPoint, sceneSpaceOf, toMazeMetres } from "./spaces";

/** What the 3D world knows beside the scene's state. */
export interface FrameFacts {
  /** Of the canvas, in CSS pixels. */
  cssHeight: number;
  /**
   * Open-world positions in the frame are relative to this point, so it has to be the same one for
   * everything in a frame.
   */
  origin: WindowOrigin;
  originSeq: number;
  sceneSeq: number;
  eyeGeometryRevision: number;
  ground: Ground;
  /** Nobody is an empty text. */
  followActor: string;
  perspective: Perspective;
  /** Radians. */
  cameraYaw: number;
  cameraTilt: number;
  /**
   * Without a berth the frame says null, and the skiff's target is placed on the ground like any
   * other.
   */
  cutterBerth?: CutterBerth;
}

export const COASTAL_SKIFF = "coastal-skiff";

/**
 * One shared list stands in for absent ones, so that a frame does not make a new empty array for
 * each.
 */
const NOTHING: readonly never[] = [];
/**
 * Measured flat, from the camera's point to the portal.
 */
const LABEL_REACH_M = 9;

/** Everything that is told on every display frame; the long lists are added where they changed. */
export function buildSceneFrame(state: WorldRenderState, facts: FrameFacts): SceneFrame {
  const { origin, ground, cutterBerth } = facts;
  const space = sceneSpaceOf(state);
  // Outdoors is false in any other space, and spreading false adds no keys: creatures are then
  // absent from the frame, not empty.
  const isOutdoors = space === "world";
  const onGround = onGroundOf(origin, ground.heightAt);
  // Also decides below which portals are near enough to show their names.
  const camera = cameraPoint(state, origin);
  return {
    cssHeight: facts.cssHeight,
    characterLevel: state.characterLevel ?? 1,
    inCabin: state.inCabin,
    inMaze: Boolean(state.tunnelMaze),
    inObservatory: Boolean(state.observatory),
    inPassage: Boolean(state.passage),
    cutterBerth: cutterBerth ? { ...berthSpot(cutterBerth, origin), yaw: cutterBerth.yaw } : null,
    cutterReturn: state.passage ? cutterReturnPoint(state.passage.targets) : null,
    observatory: state.observatory ? buildObservatoryFrame(state.observatory) : undefined,
    interiorKind: state.interiorKind ?? "CABIN",
    interiorFloor: state.interiorFloor ?? 0,
    interiorRooms: state.interiorRooms ?? NOTHING,
    interiorStairs: state.interiorStairs ?? NOTHING,
    interiorUpperFurnishings: state.interiorUpperFurnishings ?? NOTHING,
    interiorMachines: state.interiorMachines ?? NOTHING,
    interiorStations: state.interiorStations ?? NOTHING,
    interiorTargets: state.interiorTargets ?? NOTHING,
    interiorCompass: Boolean(state.interiorCompass),
    originSeq: facts.originSeq,
    sceneSeq: facts.sceneSeq,
    eyeGeometryRevision: facts.eyeGeometryRevision,
    camX: camera.x,
    camZ: camera.z,
    followActor: facts.followActor,
    cameraPerspective: facts.perspective,
    cameraYaw: facts.cameraYaw,
    cameraTilt: facts.cameraTilt,
    zoom: Math.round(state.zoom * 1000) / 1000,
    actors: frameActors(state, origin, ground),
    preview: framePreview(state, onGround),
    homeProjectPlan: frameHomeProject(state, onGround),
    walkDest: frameWalkDest(state, onGround),
    worldTargets: frameTargets(state.worldTargets ?? NOTHING, onGround, cutterBerth, origin),
    portalNow: state.portalNow ?? 0,
    portalReducedMotion: Boolean(state.reducedMotion),
    homePortals: framePortals(state, onGround, camera),
    resourceFocus: state.resourceFocusId ?? "",
    newHouse: state.newHouseId,
    ...(isOutdoors && frameCreatures(state, origin, onGround)),
    ...combatFrame(state, state.tunnelMaze, isOutdoors, origin, ground.heightAt),
  };
}

/**
 * The height is the berth's waterline and not the ground under it, which onGround would give.
 */
function berthSpot(berth: CutterBerth, origin: WindowOrigin): Spot {
  const { x, z } = toLocalXZ(berth, origin);
  return { x, y: roundCm(berth.waterline), z };
}

/**
 * Hidden in the labyrinth and the observatory, whose coordinates are not those of the open-world
 * ground. Supports are told for a pavilion only.
 */
function framePreview({ preview, tunnelMaze, observatory }: WorldRenderState, onGround: OnGround) {
  if (!preview || tunnelMaze || observatory) return null;
  const { templateId, rotation, valid } = preview;
  const pavilion = templateId === "PAVILION" ? PAVILION_SUPPORTS : undefined;
  return { templateId, ...onGround(preview), rotation, valid, pavilion };
}

/**
 * A plan that names no template counts as a chart house.
 */
function frameHomeProject({ homeProjectPlan: plan }: WorldRenderState, onGround: OnGround) {
  if (!plan) return null;
  const { rotation, fitted, fittedExpansion, templateId = "CHART_HOUSE" } = plan;
  return { ...onGround(plan), rotation, fitted, fittedExpansion, templateId };
}

/** Where the player is walking to. */
function frameWalkDest(state: WorldRenderState, onGround: OnGround): Spot | null {
  const { walkPath, inCabin, observatory, tunnelMaze } = state;
  // An empty path has no last point, so it ends as null just like a missing one.
  const end = walkPath?.[walkPath.length - 1];
  if (!end || inCabin) return null;
  if (observatory) {
    // The same lift as for the actors in the observatory: it counts only while the encounter has a
    // tide flow, otherwise it is 0.
    const liftM = observatory.encounter.tideFlow ? tideLiftHeightAt(end) : 0;
    return { ...toObservatoryLocal(end.x, end.y), y: OBSERVATORY_ORIGIN.height + 0.08 + liftM };
  }
  if (tunnelMaze) {
    const { x, z } = toMazeMetres(end.x, end.y, tunnelMaze);
    // The same height above the floor at which actors in the labyrinth stand.
    return { x: roundCm(x), y: 0.05, z: roundCm(z) };
  }
  return onGround(end);
}

function frameTargets(
  targets: readonly WorldTargetRecord[],
  onGround: OnGround,
  berth: CutterBerth | undefined,
  origin: WindowOrigin,
) {
  // Targets with a portal are left out here, open or expired, because framePortals tells the open
  // ones. The skiff, once it has a berth, gets a fixed label and lies at that berth, whatever its
  // record says.
  return targets
    .filter(({ portal }) => !portal)
    .map((target) =>
      target.id === COASTAL_SKIFF && berth
        ? { id: target.id, label: toldHere("Expedition Cutter"), ...berthSpot(berth, origin) }
        : { id: target.id, label: target.label ?? "", ...onGround(target) },
    );
}

/**
 * A portal is closed from the very moment it expires: with expiresAt 5000 it is open at 4999 and
 * closed at 5000. A missing clock counts as 0, so any later expiry is open.
 */
export function isOpenPortal(
  portal: PortalRecord | undefined,
  now: number | undefined,
): portal is PortalRecord {
  return portal !== undefined && portal.expiresAt > (now ?? 0);
}

function framePortals(
  { worldTargets = NOTHING, portalNow, portalFocus, portalRipple }: WorldRenderState,
  onGround: OnGround,
  camera: { x: number; z: number },
): FramePortal[] {
  const portals: FramePortal[] = [];
  for (const target of worldTargets) {
    const { id, label = "", portal } = target;
    if (!isOpenPortal(portal, portalNow)) continue;
    // Spread after the portal's own fields below, so the target's id, label and place win over
    // equally named ones.
    const spot = onGround(target);
    const focused = portalFocus === id;
    // Height does not count: 3 m and 4 m aside make 5 and show the name, 6 m and 8 m make 10 and
    // do not. A focused portal shows its name from any distance.
    const isNear = Math.hypot(spot.x - camera.x, spot.z - camera.z) <= LABEL_REACH_M;
    // Progress belongs to the one portal that ripples; the others stay at 0.
    const crossing = portalRipple?.id === id ? portalRipple.progress : 0;
    portals.push({
      ...portal,
      id,
      label,
      ...spot,
      focused,
      labelVisible: focused || isNear,
      crossing,
    });
  }
  return portals;
}
