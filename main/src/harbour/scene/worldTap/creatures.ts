/*
 * Handles taps on creatures, foragable things, tracks and other players. A handler answers false
 * when the tap isn't its own, so that the next one in the list gets it. Where distance matters, it
 * acts at once within reach; otherwise it sets out and leaves a pending entry in `state.goal` that
 * says what to do there. Setting out clears the goal, so that entry has to be written after the
 * walk has begun. Words about the tapped thing go to the compass, turned by the yaw of the camera.
 */
import { describeSpoor } from "@brindova/content/dragons/spoor";
import { STARTER_DRAGON } from "@brindova/content/dragons/starter-dragon";
import { pointDistance, TILE_SIZE } from "@brindova/content/world-geography/units";
import { toldHere } from "../../../i18n/told";
import { serverClock } from "../../../page/serverClock";
import { FORAGE_PROP_KINDS, wildlifeGreeting } from "../../../scene/greetings";
import { personId } from "../../../scene/personId";
import { interactionRange } from "../../../scene/reach";
import { starterDragonAt } from "../../../scene/starterDragon";
import { FORAGE_REACH, greetDragon } from "../arrivals";
import { workAtBreaker } from "../breaker";
import { sayAtGuide } from "../guide";
import { meetNpc, SOUTH_OF, walkUp } from "../meeting";
import { isOutdoors, offsetBetween, serverNow } from "../place";
import type { ForageProp } from "../state";
import { askOnce } from "../targetUse";
import { stopWalking, walkUpTo } from "../walking";
import type { TapHandler, WorldTap } from "./tap";

/** Somebody or something that lives in the world. One greets it, or walks up to it first. */

export const tapBreaker: TapHandler = ({ state, snapshot, pick }) =>
  Boolean(pick?.breakerControl || pick?.isBreaker) &&
  !state.model.viewAccountId &&
  workAtBreaker(state, snapshot, pick?.breakerControl);

export const tapNpc: TapHandler = (tap) => {
  const { state, game, pick, player } = tap;
  const npc = game.npcs?.find(({ id }) => id === pick?.npcId);
  if (!npc || !player || !isOutdoors(game)) return false;
  meetNpc(state, game, player, npc);
  // Looked up after meetNpc, which may change the goal: the name and the distance are shown only
  // while a greeting is still pending.
  if (state.goal?.pendingNpcInteractId) tellOf(tap, `npc:${npc.id}`, npc.name, pointDistance(npc, player));
  return true;
};

export const tapWildlife: TapHandler = (tap) => {
  const { state, game, pick, player } = tap;
  const id = pick?.wildlifeId;
  if (!id || !player || !isOutdoors(game)) return false;
  const { wildlifeKind: kind = "", wildlifeName: name = "Woodland Critter", wildlifeBonded = false } = pick;
  state.engine.interactWildlife(id);
  // Both the kind and the prefix of the id must fit before the command goes out. A predator with
  // another id is still animated and gets its words. No distance is measured for either.
  if (kind === "predator" && id.startsWith("pred:")) {
    state.model.interact?.("PREDATOR_REPEL", { predator_id: id });
  }
  if (FORAGE_PROP_KINDS.has(kind)) forage(tap, { id, kind, name, x: pick.wx, y: pick.wy });
  else tellOf(tap, `wildlife:${id}:${Date.now()}`, wildlifeGreeting(kind, toldHere(name), wildlifeBonded));
  return true;
};

function forage(tap: WorldTap, prop: ForageProp): void {
  const { state, snapshot, player } = tap;
  const { id, kind, name } = prop;
  // Without a player the distance counts as 0 and so as within reach. tapWildlife has turned such
  // taps away before.
  const distance = player ? pointDistance(prop, player) : 0;
  if (distance <= FORAGE_REACH) {
    state.goal = null;
    const payload = { prop_id: id, prop_kind: kind, prop_name: name };
    askOnce(state, id, () => state.model.interact?.("FORAGE_WORLD_PROP", payload));
    return;
  }
  walkUpTo(state, prop, snapshot);
  // walkUpTo ends in walkAlong, which overwrites the goal with null, so the prop is noted after
  // it.
  state.goal = { pendingForageProp: prop };
  tellOf(tap, `wildlife:${id}:${Date.now()}`, `Walking closer to forage ${name}…`, distance);
}

/** Shows words at the compass, which points to the place of the tap. A distance means that there is a way to go. */
function tellOf({ state, game, player, point }: WorldTap, id: string, label: string, distance = 0): void {
  const { x, y } = offsetBetween(game, point, player ?? point);
  // A distance above 0 shows as at least one tile: 0.3 of a tile becomes 1, and 2.6 tiles become
  // 3. A distance of 0 means there is no way to go, so no tiles are given and `near` is set.
  sayAtGuide(state, {
    id,
    label,
    angle: Math.atan2(y, x) + cameraYaw(state),
    tiles: distance > 0 ? Math.max(1, Math.round(distance / TILE_SIZE)) : 0,
    near: distance === 0,
  });
}

/**
 * Without an active follow camera nothing is added, and the angles stay those of the world.
 */
function cameraYaw({ engine }: WorldTap["state"]): number {
  return engine.followCamera.active ? engine.followCamera.yaw : 0;
}

/** Whatever eats the crops is chased off. */
export const tapCritter: TapHandler = ({ state, snapshot, game, pick, player }) => {
  const critter = game.farmCritters?.find(({ id }) => id === pick?.critterId);
  if (!critter) return false;
  // Without a player no reach can be measured, and the critter is shooed at once.
  if (player && pointDistance(critter, player) > interactionRange(critter)) {
    walkUpTo(state, critter, snapshot);
    state.goal = { pendingCritterId: critter.id };
    return true;
  }
  shoo(state, critter.id);
  return true;
};

export function shoo(state: WorldTap["state"], critterId: string): void {
  askOnce(state, critterId, () => state.model.interact?.("FARM_SHOO_CRITTER", { critter_id: critterId }));
}

/** Whoever taps something else no longer means to greet anybody. */
export const forgetGreeting: TapHandler = ({ state }) => {
  // Drops only the two greeting goals; any other goal stays. It answers false so that the handlers
  // after it still see the tap, and one of them may set a new greeting, as tapStarterDragon does.
  if (state.goal?.pendingNpcInteractId || state.goal?.pendingDragonInteract) state.goal = null;
  return false;
};

export const tapSpoor: TapHandler = ({ state, game, pick }) => {
  const spoor = game.npcSpoor?.find(({ id }) => id === pick?.spoorId);
  if (!spoor || !isOutdoors(game)) return false;
  // With a camera yaw of 0, a heading of 0 gives π/2, which is south because y grows southwards,
  // and a heading of π/2 gives 0, which is east.
  sayAtGuide(state, {
    id: `spoor:${spoor.id}`,
    label: describeSpoor(spoor, serverNow(state.model, game)),
    // A heading of 0 leads south and turns the other way round than the arrow.
    angle: Math.PI / 2 - spoor.headingRad + cameraYaw(state),
    tiles: 0,
    near: true,
  });
  return true;
};

export const tapStarterDragon: TapHandler = (tap) => {
  const { state, game, pick, player } = tap;
  if (!pick?.dragonId || !player || !isOutdoors(game)) return false;
  const dragon = starterDragonAt(game, serverClock());
  const south = { x: dragon.x, y: dragon.y + SOUTH_OF };
  // Reach is measured to the dragon itself, but the walk leads to the point south of it. If walkUp
  // finds no way, nothing is told, yet the tap still counts as handled.
  if (pointDistance(dragon, player) <= STARTER_DRAGON.reachRadius) greetDragon(state);
  else if (walkUp(state, game, player, { pendingDragonInteract: true }, south))
    tellOf(tap, STARTER_DRAGON.id, STARTER_DRAGON.name, pointDistance(dragon, player));
  return true;
};

export const tapPlayer: TapHandler = ({ state, snapshot, pick }) => {
  // A tap on one's own figure is left to the later handlers.
  if (!pick?.actorId || pick.actorId === snapshot.you_id) return false;
  stopWalking(state);
  state.model.selectTarget?.(personId(pick.actorId));
  return true;
};
