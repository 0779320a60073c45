/*
 * Describes the dragon, the other characters, their spoor and the predators of the open world for
 * a frame. The player's point is found once and handed on, so that the dragon and the characters
 * can tell how far away the player is. onGroundOf makes the placing function that these builders
 * share with the long lists, the targets and the portals.
 */
import { dragonById } from "@brindova/content/dragons/roster";
import type { Point } from "@brindova/content/world-geography/units";
import { toldHere } from "../../i18n/told";
import type { FrameDragon, FrameNpc, FramePredator, FrameSpoor, Spot } from "../frameTypes";
import type { DragonRenderRecord, NpcRenderRecord, WorldRenderState } from "../renderState";
import { roundCm, toLocalXZ, type WindowOrigin } from "../windowCoords";

/** Puts a point of the open world on its ground. */
export type OnGround = (point: Point) => Spot;

/**
 * The ground is asked with world coordinates, while the result is relative to the origin. The
 * origin is bound in, so a different one needs a new function.
 */
export function onGroundOf(origin: WindowOrigin, heightAt: (wx: number, wy: number) => number): OnGround {
  return (point) => {
    const { x, z } = toLocalXZ(point, origin);
    return { x, y: roundCm(heightAt(point.x, point.y)), z };
  };
}

/** Everybody who roams the open world; absent where there is nobody. */
export function frameCreatures(state: WorldRenderState, origin: WindowOrigin, onGround: OnGround) {
  // Retreat is measured against the scene's portal clock; the system's time steps in only where
  // that is missing.
  const { dragon, npcs, npcSpoor, worldPredators, portalNow = Date.now() } = state;
  const player = playerPoint(state, origin);
  return {
    dragon: dragon ? frameDragon(dragon, player, onGround) : undefined,
    npcs: npcs?.length ? npcs.map((npc) => frameNpc(npc, player, onGround)) : undefined,
    npcSpoor: npcSpoor?.length
      ? npcSpoor.map((spoor): FrameSpoor => {
          const { id, npcId, kind, label, headingRad } = spoor;
          return { id, npcId, kind, label, ...onGround(spoor), headingRad };
        })
      : undefined,
    worldPredators: worldPredators?.length
      ? worldPredators.map((predator): FramePredator => {
          // Taken out so that world coordinates and the raw time do not reach the frame with the
          // rest. Predators get x and z but no ground height here.
          const { retreatedUntilMs, x, y, ...rest } = predator;
          // At the very moment the time is up the predator counts as back.
          return { ...rest, ...toLocalXZ({ x, y }, origin), retreated: retreatedUntilMs > portalNow };
        })
      : undefined,
  };
}

/**
 * Oneself, or else the first actor, or else the camera's place when there are no actors.
 */
function playerPoint({ actors, cameraWX, cameraWY }: WorldRenderState, origin: WindowOrigin) {
  const player = actors.find(({ isSelf }) => isSelf) ?? actors[0];
  return toLocalXZ(player ?? { x: cameraWX, y: cameraWY }, origin);
}

/**
 * The distance is flat: 3 m and 4 m aside make 5, whatever the heights.
 */
function bearing(spot: Spot, player: { x: number; z: number }) {
  const playerDist = roundCm(Math.hypot(spot.x - player.x, spot.z - player.z));
  return { playerX: player.x, playerZ: player.z, playerDist };
}

function frameDragon(
  dragon: DragonRenderRecord,
  player: { x: number; z: number },
  onGround: OnGround,
): FrameDragon {
  const spot = onGround(dragon);
  // Each missing perch coordinate falls back to the dragon's own.
  const perch = onGround({ x: dragon.perchX ?? dragon.x, y: dragon.perchY ?? dragon.y });
  return {
    id: dragon.id,
    ...spot,
    perchX: perch.x,
    perchY: perch.y,
    perchZ: perch.z,
    ...bearing(spot, player),
    affinity: dragon.affinity,
    state: dragon.state,
    celebrateSeq: dragon.celebrateSeq,
    label: toldHere(dragon.label ?? "Tideglow · Cove Drake"),
  };
}

/** Of a creature that the roster does not know. */
const PLAIN_VISUAL = {
  modelPath: "res://assets/models/dragon/coastal_dragon.glb",
  scale: 1.15,
  shaderPreset: "salt_glass_coastal",
  vfxPreset: "sea_mist_motes",
  lodDistancesM: [45, 110, 360],
};

export const visualOf = ({ id }: NpcRenderRecord) => dragonById(id)?.visual ?? PLAIN_VISUAL;

/**
 * A given label is used as it stands, even an empty one; only the name and epithet go through
 * toldHere.
 */
export const nameplateOf = ({ label, name, epithet }: NpcRenderRecord): string =>
  label ?? `${toldHere(name)} · ${toldHere(epithet)}`;

function frameNpc(npc: NpcRenderRecord, player: { x: number; z: number }, onGround: OnGround): FrameNpc {
  // The distance to the player is taken from this spot, so flying high does not make a character
  // farther. With ground at 2.5 and an altitude of 4, y is 6.5 and groundY stays 2.5.
  const ground = onGround(npc);
  const perch = onGround({ x: npc.perchX, y: npc.perchY });
  const { modelPath, scale, shaderPreset, vfxPreset, lodDistancesM } = visualOf(npc);
  return {
    id: npc.id,
    slug: npc.slug,
    kind: npc.kind,
    name: npc.name,
    epithet: npc.epithet,
    x: ground.x,
    y: roundCm(ground.y + npc.altitudeM),
    z: ground.z,
    groundY: ground.y,
    altitudeM: roundCm(npc.altitudeM),
    yawRad: npc.yawRad,
    perchX: perch.x,
    perchY: perch.y,
    perchZ: perch.z,
    ...bearing(ground, player),
    state: npc.state,
    bondStage: npc.bondStage,
    maxBondStage: npc.maxBondStage,
    celebrateSeq: npc.celebrateSeq,
    approachMet: npc.approachMet,
    label: nameplateOf(npc),
    modelPath,
    scale,
    shaderPreset,
    vfxPreset,
    lodDistancesM,
  };
}
