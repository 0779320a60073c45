/*
 * Takes a building site through its life: staked, paid from the pack, worked on and taken down.
 * The shared rules work out payments, progress and refunds, and this code brings the state in line
 * with them: payments are copied into the existing site object, and the player's changes go
 * through `apply`. Sites keep their identity on the way, because removal and `homeCabin` compare
 * them by reference. `activeBuildId` names the one site being worked on, or is null.
 */
import { resolveConstructionProgress } from "@brindova/content/buildings/construction";
import { LEGACY_RESOURCE_NAMES } from "@brindova/content/items/resources";
import type { ResourceNode } from "@brindova/content/resource-nodes";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { openLandPlacementError } from "@brindova/rules/game/placement";
import { countLegacyResource } from "@brindova/rules/inventory/counts";
import { bagCarryWeight } from "@brindova/rules/inventory/weight";
import { bareSoil } from "@brindova/rules/play/farm";
import { carryCapacityOf, type Player } from "@brindova/rules/play/player";
import {
  missingMaterials,
  newSite,
  payIntoSite,
  refundSite,
  siteCenter,
  siteLabel,
  stakedFromAfar,
  startWork,
  stepOffSite,
} from "@brindova/rules/play/sites";
import {
  type ConstructionSiteSummary,
  type GroundItem,
  LOCAL_PLAYER_ID,
  type PracticeAction,
  type PracticeStructure,
} from "../types";
import { apply } from "./actions/apply";
import { harvestRipe } from "./farm";
import { nearestSalvage } from "./gathering";
import { layOnGround, pointAround } from "./ground";
import { distanceTo, isHouse, nearestGroundItem, REACH } from "./nearby";
import { playerOf, report, say } from "./pack";
import { isOutdoors, type PracticeState } from "./state";

/** Building sites: staking, paying, working and taking down. */

const UNDERFOOT = 42;
const MOST_IN_A_PILE = 20;

export interface OutdoorInteractTargets {
  nearDrop: GroundItem | null;
  nearSalvage: ResourceNode | null;
  siteObj: PracticeStructure | null;
  dropDist: number;
  salvageDist: number;
  /** The site can be worked on, or paid into. */
  siteUsable: boolean;
  /** Something lies at the player's feet, and there is room for it. */
  dropUnderfoot: boolean;
}

/**
 * Begins with the permitted reach and shrinks it to each closer site, so one pass finds the
 * nearest unfinished one.
 */
export function nearestSite(state: PracticeState): PracticeStructure | null {
  let nearest: PracticeStructure | null = null;
  let reach: number = REACH.site;
  for (const site of state.structures) {
    const distance = distanceTo(state, siteCenter(site));
    // A site exactly at the limit counts while none is chosen; later ties go to the earlier site.
    // With a reach of 100, distances of 100, 60 and 60 give the second.
    if (site.complete || distance > reach || (nearest && distance === reach)) continue;
    nearest = site;
    reach = distance;
  }
  return nearest;
}

export function nearestConstructionSite(state: PracticeState): ConstructionSiteSummary | null {
  const site = isOutdoors(state) ? nearestSite(state) : null;
  if (!site) return null;
  // The three named fields are taken out so that they do not end up in the summary with the rest.
  const { complete, materialsComplete, fundedWorkMs, ...progress } = resolveConstructionProgress(site);
  return { id: site.id, templateId: site.templateId, label: siteLabel(site.templateId), ...progress };
}

export function resolveOutdoorInteract(state: PracticeState): OutdoorInteractTargets {
  const nearDrop = nearestGroundItem(state);
  const nearSalvage = nearestSalvage(state);
  const siteObj = nearestSite(state);
  // A missing target is infinitely far, so distances compare without null checks and no drop can
  // be underfoot.
  const distanceOf = (point: Point | null) => (point ? distanceTo(state, point) : Number.POSITIVE_INFINITY);
  const dropDist = distanceOf(nearDrop);
  return {
    nearDrop,
    nearSalvage,
    siteObj,
    dropDist,
    salvageDist: distanceOf(nearSalvage),
    siteUsable: siteObj !== null && isUsable(state, siteObj),
    dropUnderfoot: dropDist <= UNDERFOOT && hasRoom(playerOf(state)),
  };
}

function isUsable({ bag }: PracticeState, site: PracticeStructure): boolean {
  // Work already paid for is enough. Otherwise the bag must hold some of a material that is still
  // missing; carrying others does not help.
  if (resolveConstructionProgress(site).remainingFundedWorkMs > 0) return true;
  const missing = missingMaterials(site);
  return Object.values(LEGACY_RESOURCE_NAMES).some(
    (name) => missing[name] > 0 && countLegacyResource(bag, name) > 0,
  );
}

/** Pays what is carried, and answers how much that was. */
export function depositMaterials(state: PracticeState, site: PracticeStructure): number {
  const { changes, paid, site: paidIn } = payIntoSite(playerOf(state), site);
  // Copied into the same object, so whoever holds the site sees the payment.
  Object.assign(site, paidIn);
  // Only the changes are passed, with neither notice nor sound, so the time of 0 has no effect.
  if (changes) apply(state, { changes }, 0);
  return paid;
}

export function startConstruction(state: PracticeState, site: PracticeStructure, now: number): void {
  if (site.complete) return;
  const { starts, site: paidIn, paid, ...outcome } = startWork(playerOf(state), site);
  Object.assign(site, paidIn);
  apply(state, outcome, now);
  // Also set when work cannot start: null then ends whatever was being built before.
  state.activeBuildId = starts ? site.id : null;
  if (!starts) return;
  // Frame time: started at 2000, the interaction lasts until 2500.
  state.interactionUntil = now + 500;
  state.lastHammerSfx = now;
}

type PlaceAction = Extract<PracticeAction, { kind: "place" }>;

export function placeSite(state: PracticeState, action: PlaceAction, now: number): void {
  const { templateId, cellX, cellY, rotation } = action;
  // A refused place uses up its number too, so ids can have gaps.
  state.structCounter++;
  const place = { id: `local-${state.structCounter}`, templateId, x: cellX, y: cellY, rotation };
  const site: PracticeStructure = newSite(place, state.control.specialization);
  // Checked before anything is paid or listed, so a refusal leaves the pack, the structures and
  // the preview as they were.
  const refusal = openLandPlacementError(state.structures, site);
  if (refusal) {
    say(state, refusal, now, 3000);
    return;
  }
  const paid = depositMaterials(state, site);
  state.structures = [...state.structures, site];
  if (templateId === "FARM_PLOT") {
    // The bed is kept apart from the structure, under the same id, so `removeStructure` has to
    // delete both.
    state.farmPlots.set(site.id, bareSoil(site, { id: LOCAL_PLAYER_ID, name: "You" }));
  }
  // The new site may lie where the player stands. If they are set aside, the old walk path is
  // dropped, as it was made for another position.
  const aside = stepOffSite(state.position, site, state.structures);
  if (aside) {
    state.position = aside;
    state.walkPath = [];
  }
  state.control.preview = null;
  if (paid > 0) {
    // Measured after the player may have been set aside. Work begins at once within reach; from
    // farther off the payment stays in the site and only a notice follows.
    if (distanceTo(state, siteCenter(site)) <= REACH.site) startConstruction(state, site, now);
    else say(state, stakedFromAfar(templateId), now, 6000);
    return;
  }
  const { Vurozore, Shorestone, Vudadorov } = site.required;
  // Glass is named only when needed: requirements of 10, 5 and 0 read "10 Wood, 5 Stone".
  const glass = Vudadorov > 0 ? `, ${Vudadorov} Glass` : "";
  const needs = `${Vurozore} Wood, ${Shorestone} Stone${glass}`;
  const text = `${siteLabel(templateId)} site staked on land — gather Wood & Stone (${needs}) and return to build.`;
  say(state, text, now, 4000);
}

/**
 * Asks whether any capacity is left, not whether a certain thing fits; a pack at exactly its
 * capacity has no room.
 */
const hasRoom = (player: Player) => bagCarryWeight(player.bag) < carryCapacityOf(player);

/** Gives back what was paid: what does not fit the pack lies around the site in small piles. */
export function removeStructure(state: PracticeState, structureId: string, now: number): void {
  const site = state.structures.find(({ id }) => id === structureId);
  if (!site) return;
  // Comes first because it can be refused, and nothing has been removed by then. A result that is
  // not ok but has no error lets the removal go on.
  const harvested = harvestRipe(state, site.id, now);
  // Without room for the harvest the bed stays.
  if (!harvested.ok && harvested.error) return;
  if (state.activeBuildId === site.id) state.activeBuildId = null;
  state.structures = state.structures.filter((other) => other !== site);
  // The player is read again after the harvest, so the refund reckons with the pack as it is now.
  const { toGround, ...outcome } = refundSite(playerOf(state), site);
  apply(state, outcome, now);
  // Tells of the harvest and the refund in one text.
  if (harvested.ok) say(state, `${harvested.notice?.text} ${outcome.notice?.text}`, now, 6000);
  const corner = { x: site.x * TILE_SIZE + TILE_SIZE / 2, y: site.y * TILE_SIZE + TILE_SIZE / 2 };
  for (const resource of Object.values(LEGACY_RESOURCE_NAMES)) {
    // 45 left over make piles of 20, 20 and 5; with 0 the loop does not run.
    for (let left = toGround[resource]; left > 0; left -= MOST_IN_A_PILE) {
      const pile = { kind: "resource", resource, qty: Math.min(left, MOST_IN_A_PILE) } as const;
      layOnGround(state, pile, pointAround(corner, state.dropCounter + 1, 26));
    }
  }
  // The site has already left the list, so it cannot be chosen again; the first remaining house
  // becomes home.
  if (state.homeCabin === site) {
    state.homeCabin = state.structures.find(isHouse) ?? null;
  }
  state.farmPlots.delete(site.id);
  // Critters bound for this plot go with it, or they would keep a target that is gone. The loop
  // runs over a copy because it deletes from the map.
  for (const { id, targetPlotId } of [...state.farmCritters.values()]) {
    if (targetPlotId === site.id) state.farmCritters.delete(id);
  }
  // `apply` has reported already, but before the piles, the home, the plot and its critters were
  // settled.
  report(state);
}
