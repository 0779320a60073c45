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
import { enterMaze, interactWith, nearestCaveMouth } from "./labyrinth";
import { turn } from "./movement";
import { distanceTo, isAtDoor } from "./nearby";
import { earnXp, playerOf, say } from "./pack";
import type { PracticeState } from "./state";
import { stopWalking } from "./steering";
import { siteWorkPoint } from "./taps";

/** What the player set going, carried on frame by frame. `now` is frame time. */

/** A little less than the reach of a tap, so that somebody who arrives is always near enough. */
const ARRIVES_AT = { loot: 130, salvage: 124, site: 160, cave: 90 } as const;
const LEAVES_NODE = 135;
const LEAVES_SITE = 175;
/** Slow devices build as fast as others, and nobody builds while their page sleeps. */
const LONGEST_WORK_MS = 500;
const HAMMER_EVERY_MS = 650;
const CAVE_REACH = 145;

/** Does what the player walked up to do. */
export function arrive(scene: PracticeState, now: number): void {
  const { pendingInteractTarget: target } = scene;
  if (!target || scene.inside) return;
  const { mazeState } = scene;
  if (mazeState) {
    const isDone = target.kind !== "maze" || interactWith(scene, mazeState, now, Date.now(), target.id);
    if (isDone) stopWalking(scene);
    else if (scene.walkPath.length === 0) scene.pendingInteractTarget = null;
    return;
  }
  const isThis = ({ id }: { id: string }) => id === target.id;
  if (target.kind === "loot") {
    const item = scene.groundItems.find(isThis);
    if (!item) scene.pendingInteractTarget = null;
    else if (distanceTo(scene, item) <= ARRIVES_AT.loot) {
      stopWalking(scene);
      pickupGroundItem(scene, item, now);
    }
  } else if (target.kind === "salvage") {
    const node = scene.salvageNodes.find(isThis);
    if (!node) scene.pendingInteractTarget = null;
    else if (distanceTo(scene, node) <= ARRIVES_AT.salvage) {
      stopWalking(scene);
      gatherSalvage(scene, node, now);
    }
  } else if (target.kind === "door") {
    // Not before the last step: whoever is let in from afar sees no door.
    if (scene.walkPath.length === 0 && isAtDoor(scene)) scene.control.cabin = true;
  } else if (target.kind === "cave") {
    const mouth = nearestCaveMouth(scene.position, ARRIVES_AT.cave);
    if (mouth?.id === target.id) enterMaze(scene, mouth.id, now, Date.now());
    else if (scene.walkPath.length === 0) scene.pendingInteractTarget = null;
  } else {
    const site = scene.structures.find(isThis);
    if (!site || site.complete) scene.pendingInteractTarget = null;
    else if (distanceTo(scene, siteWorkPoint(site)) <= ARRIVES_AT.site) {
      stopWalking(scene);
      startConstruction(scene, site, now);
    }
  }
}

export function goOnGathering(scene: PracticeState, moved: boolean, now: number): void {
  const { activeGather } = scene;
  if (!activeGather) return;
  // Somebody who arrives and begins has still moved in this very frame.
  const leaves = moved && activeGather.startedAt !== now;
  if (scene.inside || leaves || distanceTo(scene, activeGather.node) > LEAVES_NODE) {
    scene.activeGather = null;
    scene.interactionUntil = Math.min(scene.interactionUntil, now);
    say(scene, "Gathering stopped.", now, 1800);
    return;
  }
  face(scene, activeGather.node);
  if (now >= activeGather.endsAt) completeGather(scene, now);
}

/** Hands and eyes are on the work. */
function face(scene: PracticeState, { x, y }: Point): void {
  if (distanceTo(scene, { x, y }) > 1) turn(scene, x - scene.position.x, y - scene.position.y);
}

export function goOnBuilding(scene: PracticeState, delta: number, now: number, wallMs: number): void {
  if (!scene.activeBuildId || scene.inside) return;
  const site = scene.structures.find(({ id }) => id === scene.activeBuildId);
  if (!site || site.complete) {
    scene.activeBuildId = null;
    return;
  }
  if (distanceTo(scene, siteCenter(site)) > LEAVES_SITE) {
    scene.activeBuildId = null;
    const { percent } = resolveConstructionProgress(site);
    say(
      scene,
      `${siteLabel(site.templateId)} waits at ${percent}%. Come back and tap it to build on.`,
      now,
      4500,
    );
    return;
  }
  // Whoever gathers beside the site builds on as soon as their hands are free.
  if (scene.activeGather) return;
  const rate = buildSpeed(playerOf(scene), wallMs);
  const { fundedWorkMs, buildTimeMs } = resolveConstructionProgress(site);
  site.workMs = Math.min(fundedWorkMs, site.workMs + Math.min(delta, LONGEST_WORK_MS) * rate);
  face(scene, siteCenter(site));
  scene.interactionUntil = now + 200;
  if (now - scene.lastHammerSfx > HAMMER_EVERY_MS) {
    scene.lastHammerSfx = now;
    scene.sfx.play("build-hammer");
  }
  if (site.workMs < fundedWorkMs) return;
  scene.activeBuildId = null;
  if (site.workMs >= buildTimeMs && resolveConstructionProgress(site).materialsComplete) {
    finishBuilding(scene, site, now, wallMs);
  } else pauseBuilding(scene, site, now, wallMs);
}

function finishBuilding(scene: PracticeState, site: PracticeStructure, now: number, wallMs: number): void {
  const isPaid = isWorthPay(scene, site, 100);
  site.complete = true;
  tire(scene, wallMs);
  const isHouse = site.templateId === "CABIN";
  const coins = isHouse ? 50 : 15;
  if (isPaid) {
    scene.charStats = { ...scene.charStats, coins: scene.charStats.coins + coins };
    earnXp(scene, isHouse ? 60 : 25);
  }
  const isHome = isHouse && !scene.homeCabin;
  if (isHome) scene.homeCabin = site;
  const done = `${siteLabel(site.templateId)} complete${isPaid ? ` (+${coins} Crowns)` : ""}!`;
  say(scene, isHome ? `${done} Step inside your Safe House sanctuary.` : done, now, 4500);
}

/** The materials that were paid are used up. */
function pauseBuilding(scene: PracticeState, site: PracticeStructure, now: number, wallMs: number): void {
  tire(scene, wallMs);
  const progress = resolveConstructionProgress(site);
  const { percent, paidWood, reqWood, paidStone, reqStone, paidGlass, reqGlass } = progress;
  if (isWorthPay(scene, site, percent)) earnXp(scene, 20);
  const glass = reqGlass > 0 ? ` and Glass (${paidGlass}/${reqGlass})` : "";
  const needs = `Wood (${paidWood}/${reqWood}) and Stone (${paidStone}/${reqStone})${glass}`;
  const text = `${siteLabel(site.templateId)} built to ${percent}% — carried resources used up! Gather more ${needs}.`;
  say(scene, text, now, 4500);
}

/** Writes down that it was paid, too. */
function isWorthPay(scene: PracticeState, { templateId }: PracticeStructure, percent: number): boolean {
  const isSame = (other: PracticeStructure) => other.complete && other.templateId === templateId;
  const standing = scene.structures.filter(isSame).length;
  const paid = payForBuilding(scene.paidBuilding, { templateId, standing, percent });
  if (paid) scene.paidBuilding = paid;
  return paid !== undefined;
}

function tire(scene: PracticeState, wallMs: number): void {
  scene.charStats = tiredFromBuilding(playerOf(scene), wallMs);
}

/** The interact key outdoors: the nearest useful thing. */
export function interactOutdoors(scene: PracticeState, now: number): void {
  const { nearDrop, nearSalvage, siteObj, dropDist, salvageDist, siteUsable, dropUnderfoot } =
    resolveOutdoorInteract(scene);
  const building = hubBuildingInReach(scene);
  const cave = nearestCaveMouth(scene.position, CAVE_REACH);
  const isNearest =
    building && distanceTo(scene, siteCenter(building)) < Math.min(dropDist, salvageDist) && !dropUnderfoot;
  if (siteObj && siteUsable && !dropUnderfoot) startConstruction(scene, siteObj, now);
  else if (isNearest) openHubAt(scene, building);
  else if (nearDrop && dropDist <= salvageDist) pickupGroundItem(scene, nearDrop, now);
  else if (cave && distanceTo(scene, cave) < salvageDist) enterMaze(scene, cave.id, now, Date.now());
  else if (nearSalvage) gatherSalvage(scene, nearSalvage, now);
  else if (siteObj) startConstruction(scene, siteObj, now);
}
