/*
 * Makes the frame's actors out of the scene's actor records. The space is chosen first, then a
 * record is placed in that space's own coordinates: seats aboard the skiff, the observatory, the
 * labyrinth, a house or the open world. Each way goes through actorAt, which fills in the
 * defaults, and then lays over its result what the space knows better. Normalized appearances are
 * kept between frames in a WeakMap.
 */
import {
  CHARACTER_PRESET_APPEARANCES,
  type CharacterAppearance,
  DEFAULT_CHARACTER_ID,
  normalizeAppearance,
} from "@brindova/content/characters";
import { tideLiftHeightAt } from "@brindova/content/expeditions/observatory-controls";
import { waterStance } from "@brindova/content/water-immersion";
import { passageSeatPosition, seatOrder } from "../frameRecords/cutter";
import type { FrameActor, Spot } from "../frameTypes";
import type { Ground } from "../ground";
import { toObservatoryLocal } from "../observatory/space";
import type { ActorRenderRecord, MazeRenderRecord, WorldRenderState } from "../renderState";
import { facingToYaw, roundCm, toLocalXZ, type WindowOrigin } from "../windowCoords";
import { toHouseMetres, toMazeMetres } from "./spaces";

/** Feet stand a little above a room's floor. */
const ABOVE_FLOOR_M = 0.05;
/** In the air from here on. */
const AIRBORNE_M = 0.08;

/**
 * A passage wins over the observatory, and that over the labyrinth. Without these the choice falls
 * per actor, by its own inCabin and not by the state's, so one frame can hold people in a house
 * and people outdoors.
 */
export function frameActors(state: WorldRenderState, origin: WindowOrigin, ground: Ground): FrameActor[] {
  const { actors, passage, observatory, tunnelMaze } = state;
  if (passage) return seatedActors(state, passage.seatIds);
  if (observatory) {
    const hasLift = Boolean(observatory.encounter.tideFlow);
    return actors.map((actor) => observatoryActor(actor, hasLift ? tideLiftHeightAt(actor) : 0));
  }
  if (tunnelMaze) return actors.map((actor) => mazeActor(actor, tunnelMaze));
  return actors.map((actor) => (actor.inCabin ? houseActor(actor) : outdoorActor(actor, origin, ground)));
}

function outdoorActor(actor: ActorRenderRecord, origin: WindowOrigin, ground: Ground): FrameActor {
  const { x, y, moving, pose: given } = actor;
  // Oneself is measured with footingAt even on the move, others only while they stand still.
  const isExact = actor.isSelf || !moving;
  const footing = isExact ? ground.footingAt(x, y) : ground.footingNear(x, y);
  const air = airOf(actor);
  const boarded = given === "boarded";
  // The footing's height goes in as zM, not the actor's own, so a jump does not alter the water
  // stance. The air is added further down.
  const water = waterStance({ zM: footing.heightM, moving, boarded }, footing.heightM, footing.water);
  const { x: east, z: south } = toLocalXZ(actor, origin);
  const standing = air > AIRBORNE_M ? "airborne" : water.pose === "shore" ? "idle" : water.pose;
  // A given pose wins over water and air unless it is idle: somebody idle and 0.5 m up becomes
  // airborne, while somebody boarded stays boarded.
  const pose = given && given !== "idle" ? given : standing;
  // Whoever is boarded rides at the buoyant height, without the air. Others get footing plus air:
  // 1.2 and 0.3 make 1.5.
  const height = pose === "boarded" ? water.buoyantY : footing.heightM + air;
  const record = actorAt(actor, east, roundCm(height), south, pose);
  record.airM = roundCm(air);
  record.waterlineY = roundCm(water.waterlineM);
  return record;
}

function houseActor(actor: ActorRenderRecord): FrameActor {
  const { x, z } = toHouseMetres(actor.x, actor.y);
  // Resting counts only where no pose is given: an explicit idle keeps a resting actor from lying
  // down.
  const pose = actor.pose ?? (actor.resting ? "lie" : "idle");
  const record = actorAt(actor, roundCm(x), roundCm(ABOVE_FLOOR_M + airOf(actor)), roundCm(z), pose);
  record.inCabin = true;
  record.resting = Boolean(actor.resting);
  return record;
}

function mazeActor(actor: ActorRenderRecord, maze: MazeRenderRecord): FrameActor {
  const { x, z } = toMazeMetres(actor.x, actor.y, maze);
  const height = roundCm(ABOVE_FLOOR_M + airOf(actor));
  const record = actorAt(actor, roundCm(x), height, roundCm(z), actor.pose ?? "idle");
  record.inMaze = true;
  return record;
}

/**
 * The actor's own fields go in first, so those that actorAt does not name survive, while its
 * undefined ones, such as resting, blank out the actor's. Height is not rounded here and includes
 * the lift: 0.05, 0.3 of air and 1 of lift make 1.35, with a deckY of 1.
 */
function observatoryActor(actor: ActorRenderRecord, liftM: number): FrameActor {
  const { x, z } = toObservatoryLocal(actor.x, actor.y);
  const height = ABOVE_FLOOR_M + airOf(actor) + liftM;
  return {
    ...actor,
    ...actorAt(actor, x, height, z, actor.pose ?? "idle"),
    deckY: liftM,
    yaw: actor.yaw ?? facingToYaw(actor.facing),
    inMaze: false,
    inObservatory: true,
  };
}

/** The seats of everybody aboard the skiff; the crew's come first if there is a crew. */
export function seatPositions(
  { actors, cameraWX, cameraWY }: WorldRenderState,
  seatIds: readonly string[],
): (actor: ActorRenderRecord) => Spot {
  // With an empty crew list the seats go by the order of the actors.
  const order = seatOrder(seatIds.length > 0 ? seatIds : actors.map(({ id }) => id));
  // An id that has no place in the order gets seat 0.
  return ({ id }) => passageSeatPosition(cameraWX, cameraWY, order.get(id) ?? 0);
}

/**
 * The given pose, yaw and movement are dropped: people aboard are boarded, or airborne above 0.08
 * m.
 */
function seatedActors(state: WorldRenderState, seatIds: readonly string[]): FrameActor[] {
  const seatOf = seatPositions(state, seatIds);
  return state.actors.map((actor) => {
    const seat = seatOf(actor);
    const air = airOf(actor);
    const pose = air > AIRBORNE_M ? "airborne" : "boarded";
    return {
      ...actor,
      ...actorAt(actor, seat.x, seat.y + air, seat.z, pose),
      airM: air,
      vz: actor.vzMps ?? 0,
      yaw: 0,
      moving: false,
      inMaze: false,
      inObservatory: false,
      inPassage: true,
    };
  });
}

/**
 * A missing or negative height counts as standing: -0.3 gives 0.
 */
export function airOf({ zM = 0 }: ActorRenderRecord): number {
  return Math.max(0, zM);
}

/**
 * The position is stored as it comes, in the units of the caller's space, so rounding it is up to
 * the caller.
 */
function actorAt(actor: ActorRenderRecord, x: number, y: number, z: number, pose: string): FrameActor {
  const characterId = knownCharacter(actor.characterId);
  return {
    id: actor.id,
    characterId,
    displayName: actor.displayName ?? "",
    appearance: knownAppearance(actor.appearance, characterId),
    x,
    y,
    z,
    vz: roundCm(actor.vzMps ?? 0),
    gait: actor.gait ?? "jog",
    stance: actor.stance ?? "stand",
    emote: actor.emote ?? "none",
    affinity: actor.affinity,
    facing: actor.facing,
    yaw: Math.round((actor.yaw ?? facingToYaw(actor.facing)) * 10) / 10,
    moving: actor.moving,
    interacting: actor.interacting,
    pose,
    airM: undefined,
    waterlineY: undefined,
    resting: undefined,
    inCabin: false,
    inMaze: undefined,
  };
}

/** Characters of other players come from the network, and the renderer finds its files by them. */
function knownCharacter(id: string | undefined): string {
  return id !== undefined && id in CHARACTER_PRESET_APPEARANCES ? id : DEFAULT_CHARACTER_ID;
}

/**
 * Keyed by the given object, so normalizing runs once for it and the entry goes when the object
 * does. A changed look has to come as a new object to be noticed.
 */
const knownAppearances = new WeakMap<object, CharacterAppearance>();

function knownAppearance(given: unknown, characterId: string): CharacterAppearance | undefined {
  if (typeof given !== "object" || given === null) return undefined;
  let appearance = knownAppearances.get(given);
  if (!appearance) {
    appearance = normalizeAppearance(given, characterId);
    knownAppearances.set(given, appearance);
  }
  return appearance;
}
