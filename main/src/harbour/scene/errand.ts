import type { Point } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import type { Snapshot } from "@brindova/protocol/messages";
import { stopBeforeDoor } from "../../scene/buildings/doorways";
import { attackerOf, chartOf, isToThing, type MazeLead, mayLeadOn } from "../../scene/mazeLead";
import { stopAutoRun } from "../../scene/steering";
import { pressUse, useOrWalk } from "./atHand";
import { leadInMaze, personHere } from "./guide";
import { meetNpc, visitNpc } from "./meeting";
import { isOutdoors, ownEntity, targetOf } from "./place";
import type { SceneState } from "./state";
import { followTracks, planWetWalk } from "./tracks";
import { startWalkTo, walkAlong, walkToUse } from "./walking";

/** In world units. */
const BESIDE = 96;

/** Sets out where the page has asked to go. What one came for is done on arrival. */
export function runErrand(state: SceneState, snapshot: Snapshot): void {
  const { model } = state;
  const { errand } = model;
  const { game } = snapshot;
  const player = ownEntity(snapshot);
  model.errand = undefined;
  if (!errand && player) turnAtDeadEnd(state, snapshot, player);
  if (errand && player && game.tunnelMaze) {
    if (errand.isOnChart) startWalkTo(state, errand, snapshot);
    else goOnInMaze(state, snapshot, player);
    return;
  }
  if (errand && game.encounter) {
    const machine = targetOf(game, errand.id);
    const friend = personHere(errand.id, snapshot.entities);
    if (machine) useOrWalk(state, snapshot, machine);
    else if (friend) startWalkTo(state, friend, snapshot, BESIDE);
    return;
  }
  if (!errand || !player || !isOutdoors(game)) return;
  stopAutoRun(state);
  const { id, tracksOf } = errand;
  if (tracksOf) {
    followTracks(state, game, player, tracksOf);
    return;
  }
  const npc = id && game.npcs?.find((one) => one.id === id);
  if (npc) {
    if (errand.greets) meetNpc(state, game, player, npc);
    else visitNpc(state, game, player, npc);
    return;
  }
  if (id) {
    const target = targetOf(game, id);
    if (target) useOrWalk(state, snapshot, target);
    else walkToUse(state, { ...errand, id }, snapshot);
    return;
  }
  const place = stopBeforeDoor(errand, game.worldStructures ?? []);
  const path = planWetWalk(state, player, place, game);
  if (path.length > 0) walkAlong(state, path);
  // A building stands on its own place.
  else startWalkTo(state, place, snapshot, BESIDE);
}

/** What is about to bite is driven off on the way. What one was led to is used. */
function goOnInMaze(state: SceneState, snapshot: Snapshot, player: Readonly<Point>): void {
  const { game } = snapshot;
  state.goal = null;
  const attacker = game.tunnelMaze && attackerOf(game.tunnelMaze, player);
  if (attacker) state.aim.swat(game, attacker.id);
  const lead = leadInMaze(state, snapshot, player);
  const isAtThing = lead?.isInReach && isToThing(lead);
  if (!isAtThing) followLead(state, game, lead);
  else if (!attacker) pressUse(state);
}

function followLead(state: SceneState, { tunnelMaze }: GameState, lead: MazeLead | undefined): void {
  const { route = [] } = lead ?? {};
  const isOpen = tunnelMaze && mayLeadOn(chartOf(tunnelMaze), route);
  walkAlong(state, route, isOpen ? { pendingWayOn: true } : null);
}

/** Whoever was led into the dark goes another way as soon as they see that this one ends. */
function turnAtDeadEnd(state: SceneState, snapshot: Snapshot, player: Readonly<Point>): void {
  const { game } = snapshot;
  if (!state.goal?.pendingWayOn || !game.tunnelMaze) return;
  if (state.walkPath.length === 0) state.goal = null;
  else if (!mayLeadOn(chartOf(game.tunnelMaze), state.walkPath)) {
    followLead(state, game, leadInMaze(state, snapshot, player));
  }
}
