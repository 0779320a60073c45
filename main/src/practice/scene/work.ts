/*
 * Carries the player's gathering and building forward by one frame per call, and decides what the
 * interact key does outdoors. Both kinds of work live in the shared `PracticeState`: an id or
 * record marks the work as active, and clearing it is what ends the work. Building adds work to
 * the site until the paid materials are used up, then either finishes the site or pauses it, and
 * both endings go through the same check for pay. Frame time drives the timers and messages, while
 * wall time goes to the skill rules.
 */
import { resolveConstructionProgress } from "@brindova/content/buildings/construction";
import type { Point } from "@brindova/content/world-geography/units";
import { payForBuilding } from "@brindova/rules/play/buildingPay";
import { siteCenter, siteLabel } from "@brindova/rules/play/sites";
import { buildSpeed, tiredFromBuilding } from "@brindova/rules/play/skills";
import type { PracticeStructure } from "../types";
import { resolveOutdoorInteract, startConstruction } from "./construction";
import { completeGather, gatherSalvage } from "./gathering";
import { pickupGroundItem } from "./ground";
import { hubBuildingInReach, openHubAt } from "./hubBuildings";
import { enterMaze, nearestCaveMouth } from "./labyrinth";
import { turn } from "./movement";
import { distanceTo } from "./nearby";
import { earnXp, playerOf, say } from "./pack";
import type { PracticeState } from "./state";

/** What the player set going, carried on frame by frame. `now` is frame time. */

const LEAVES_NODE = 135;
const LEAVES_SITE = 175;
/** Slow devices build as fast as others, and nobody builds while their page sleeps. */
const LONGEST_WORK_MS = 500;
const HAMMER_EVERY_MS = 650;
const CAVE_REACH = 145;

/**
 * Needs to be called each frame, since the end of the gathering is noticed here and not by a
 * timer. Going inside, moving or being too far away cancels it without a yield, even in the frame
 * in which it would have ended.
 */
export function goOnGathering(state: PracticeState, moved: boolean, now: number): void {
  const { activeGather } = state;
  if (!activeGather) return;
  // Somebody who arrives and begins has still moved in this very frame.
  const leaves = moved && activeGather.startedAt !== now;
  if (state.inside || leaves || distanceTo(state, activeGather.node) > LEAVES_NODE) {
    state.activeGather = null;
    // Takes the smaller value so that stopping can cut the interaction short but never lengthen
    // it: 5000 becomes 3000 at `now` 3000, while 2000 stays.
    state.interactionUntil = Math.min(state.interactionUntil, now);
    say(state, "Gathering stopped.", now, 1800);
    return;
  }
  face(state, activeGather.node);
  if (now >= activeGather.endsAt) completeGather(state, now);
}

/** Hands and eyes are on the work. */
function face(state: PracticeState, { x, y }: Point): void {
  if (distanceTo(state, { x, y }) > 1) turn(state, x - state.position.x, y - state.position.y);
}

/**
 * Going inside merely suspends the work: the id stays, so building goes on once the player is out
 * again and still within reach. A site that is gone, complete or too far away clears the id
 * without a message.
 */
export function goOnBuilding(state: PracticeState, delta: number, now: number, wallMs: number): void {
  if (!state.activeBuildId || state.inside) return;
  const site = state.structures.find(({ id }) => id === state.activeBuildId);
  if (!site || site.complete || distanceTo(state, siteCenter(site)) > LEAVES_SITE) {
    state.activeBuildId = null;
    return;
  }
  const rate = buildSpeed(playerOf(state), wallMs);
  const { fundedWorkMs, buildTimeMs } = resolveConstructionProgress(site);
  // The gain is capped twice. A frame of 2000 ms at rate 1 adds 500, and the sum can't pass the
  // work that the paid materials allow.
  site.workMs = Math.min(fundedWorkMs, site.workMs + Math.min(delta, LONGEST_WORK_MS) * rate);
  face(state, siteCenter(site));
  state.interactionUntil = now + 200;
  if (now - state.lastHammerSfx > HAMMER_EVERY_MS) {
    state.lastHammerSfx = now;
    state.sfx.play("build-hammer");
  }
  if (site.workMs < fundedWorkMs) return;
  // Cleared before either ending, so that the next frame returns at the top and pay, tiredness and
  // message come once.
  state.activeBuildId = null;
  if (site.workMs >= buildTimeMs && resolveConstructionProgress(site).materialsComplete) {
    finishBuilding(state, site, now, wallMs);
  } else pauseBuilding(state, site, now, wallMs);
}

function finishBuilding(state: PracticeState, site: PracticeStructure, now: number, wallMs: number): void {
  // Has to be asked before `complete` is set, because the check counts complete buildings of this
  // template. For a second cabin it counts 1; afterwards it would count the new one too and give
  // 2.
  const isPaid = isWorthPay(state, site, 100);
  site.complete = true;
  // Replaces `charStats`, so the coins below are added to the tired stats and not overwritten by
  // them.
  tire(state, wallMs);
  const isHouse = site.templateId === "CABIN";
  const coins = isHouse ? 50 : 15;
  if (isPaid) {
    state.charStats = { ...state.charStats, coins: state.charStats.coins + coins };
    earnXp(state, isHouse ? 60 : 25);
  }
  const isHome = isHouse && !state.homeCabin;
  // Keeps the site's own record, not a copy. A later cabin leaves the first one as home.
  if (isHome) state.homeCabin = site;
  const done = `${siteLabel(site.templateId)} complete${isPaid ? ` (+${coins} Crowns)` : ""}!`;
  say(state, isHome ? `${done} Step inside your Safe House sanctuary.` : done, now, 4500);
}

/** The materials that were paid are used up. */
function pauseBuilding(state: PracticeState, site: PracticeStructure, now: number, wallMs: number): void {
  tire(state, wallMs);
  const progress = resolveConstructionProgress(site);
  const { percent, paidWood, reqWood, paidStone, reqStone, paidGlass, reqGlass } = progress;
  // A pause can earn experience but no coins. The site stays incomplete and has to be started
  // again.
  if (isWorthPay(state, site, percent)) earnXp(state, 20);
  const glass = reqGlass > 0 ? ` and Glass (${paidGlass}/${reqGlass})` : "";
  const needs = `Wood (${paidWood}/${reqWood}) and Stone (${paidStone}/${reqStone})${glass}`;
  const text = `${siteLabel(site.templateId)} built to ${percent}% — carried resources used up! Gather more ${needs}.`;
  say(state, text, now, 4500);
}

/** Writes down that it was paid, too. */
function isWorthPay(state: PracticeState, { templateId }: PracticeStructure, percent: number): boolean {
  const isSame = (other: PracticeStructure) => other.complete && other.templateId === templateId;
  const standing = state.structures.filter(isSame).length;
  const paid = payForBuilding(state.paidBuilding, { templateId, standing, percent });
  if (paid) state.paidBuilding = paid;
  return paid !== undefined;
}

function tire(state: PracticeState, wallMs: number): void {
  state.charStats = tiredFromBuilding(playerOf(state), wallMs);
}

/** The interact key outdoors: the nearest useful thing. */
export function interactOutdoors(state: PracticeState, now: number): void {
  const { nearDrop, nearSalvage, siteObj, dropDist, salvageDist, siteUsable, dropUnderfoot } =
    resolveOutdoorInteract(state);
  const building = hubBuildingInReach(state);
  // `pressOn` is called on every press, whichever branch wins below. When it answers true, no cave
  // is considered.
  const cave = state.stairsOut.pressOn(now) ? null : nearestCaveMouth(state.position, CAVE_REACH);
  // With a building at 50, a drop at 40 and salvage at 60, this is false and the drop is picked
  // up.
  const isNearest =
    building && distanceTo(state, siteCenter(building)) < Math.min(dropDist, salvageDist) && !dropUnderfoot;
  // The order of the branches is the priority. A usable site wins over everything but a drop
  // underfoot, and a site that isn't usable is tried last.
  if (siteObj && siteUsable && !dropUnderfoot) startConstruction(state, siteObj, now);
  else if (isNearest) openHubAt(state, building);
  else if (nearDrop && dropDist <= salvageDist) pickupGroundItem(state, nearDrop, now);
  else if (cave && distanceTo(state, cave) < salvageDist) enterMaze(state, cave.id, now, Date.now());
  else if (nearSalvage) gatherSalvage(state, nearSalvage, now);
  else if (siteObj) startConstruction(state, siteObj, now);
}
