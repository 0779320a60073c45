/*
 * Stakes new building sites and moves standing buildings. A wish becomes a site object first, is
 * checked against the player's standing, reach and the ground, and is added to the world only
 * after that. Moving uses the same place checks on a copy of the building at its new spot. The
 * ground checks are split into land and plans and exported, so that each can be asked for alone,
 * either as a refusal text or as a thrown Refusal.
 */
import { randomUUID } from "node:crypto";
import { checkBuildingRequirements } from "@brindova/content/buildings/requirements";
import { decorationLimitError } from "@brindova/content/game/home-island";
import {
  type BuildingTemplateId,
  isBuildingTemplateId,
  isHomeDecoration,
} from "@brindova/content/game/templates";
import { homeInfrastructureBlocker, homeInfrastructureUnits } from "@brindova/content/guilds";
import { hasMachines } from "@brindova/content/machines";
import { forDevelopers } from "@brindova/content/result";
import { USUAL_REACH } from "@brindova/content/usables";
import type { Point } from "@brindova/content/world-geography/units";
import { fittingPlaceError } from "@brindova/rules/game/beside";
import { houseBoundPlacementError } from "@brindova/rules/game/house-bound";
import { openLandPlacementError, portalPlacementError } from "@brindova/rules/game/placement";
import { shareGround } from "@brindova/rules/game/structures";
import { newSite, payIntoSite, siteCenter, siteLabel, stakedFromAfar } from "@brindova/rules/play/sites";
import { Refusal } from "../../refusal";
import { makeRoomFor } from "../../world/aside";
import { harmonyOf } from "../../world/crew";
import { makerOf } from "../../world/makers";
import type { LivePlayer } from "../../world/players";
import { requireReach } from "../../world/reach";
import type { PlacedStructure } from "../../world/records";
import type { Command, Reply } from "../../world/subject";
import type { World } from "../../world/World";
import { fitHeart, isHeart } from "../firstSteps/heart";
import { isLivingAtSea } from "../formation/atlas";
import { buildAtHome } from "../formation/plots";
import { portalsSeenBy } from "../portals";
import { rememberDeed } from "../stories/facts";
import { leaveBound } from "./boundMaterials";
import { type Fitting, fittingFor } from "./fitted";
import { decorationsOf, infrastructureOf } from "./infrastructure";
import { requireRoomForSite } from "./openSites";
import { ownStructure } from "./own";
import { build, isAtSite } from "./work";

const SIGHT = 1600;
/** Within so many tiles buildings can stand in each other's way. */
const NEAR_TILES = 10;

export const placeBuilding: Command<"BUILD_PLACE"> = (world, player, payload) => {
  const { template_id, cell_x, cell_y, rotation, world: isInWorld } = payload;
  // Hearts and players living at sea go their own ways before the template is checked, so neither
  // passes through `stake`.
  if (isHeart(template_id)) return fitHeart(world, player, template_id);
  if (isLivingAtSea(player)) return buildAtHome(world, player, payload);
  if (!isInWorld || !isBuildingTemplateId(template_id)) {
    throw new Refusal("UNAVAILABLE", forDevelopers("This world only builds on open land."));
  }
  const wish = { templateId: template_id, x: cell_x, y: cell_y, rotation };
  // The fitting is handed over as a function, so it is worked out only once the site has passed
  // its checks.
  return stake(world, player, wish, () => fittingFor(world, player, template_id, payload));
};

interface Wish {
  templateId: BuildingTemplateId;
  x: number;
  y: number;
  rotation: 0 | 90 | 180 | 270;
}

/**
 * The order matters: standing, room, reach and place are checked before the first `world.apply`,
 * so a refusal by any of them leaves the player's goods as they were. Goods for a fitting are
 * settled before the maker is read for paying into the site.
 */
function stake(world: World, player: LivePlayer, wish: Wish, fit: () => Fitting | undefined): Reply {
  const { account, record } = player;
  requireStanding(world, player, wish.templateId);
  requireRoomForSite(world, player);
  const discount = harmonyOf(world, record)?.buildDiscount;
  const site: PlacedStructure = {
    ...newSite({ id: randomUUID(), ...wish }, account.specialization, discount),
    ownerId: account.id,
    // The machines come later, by what many give.
    ...(hasMachines(wish.templateId) && { machines: [] }),
  };
  requireReach(player, siteCenter(site), SIGHT, "Choose a place within sight.");
  requirePlace(world, player, site);
  const fitting = fit();
  if (fitting) {
    world.apply(player, { changes: fitting.goods });
    // Beds and flowers are planted.
    if (fitting.site.parts) rememberDeed(world, player, "usefulWork");
  }
  const payer = makerOf(world, player);
  const { site: paidIn, paid, ...outcome } = payIntoSite(payer, site);
  world.apply(player, outcome);
  // Later spreads win: what was paid in replaces the fields of the fresh site, then come the bound
  // materials, then the fitting. The site has to be added before `build` below, which is given
  // only its id.
  world.add({ ...site, ...paidIn, ...leaveBound(player, payer, site), ...fitting?.site });
  // Whoever builds no longer gathers, also when the site is further off.
  player.work = null;
  record.stateVersion++;
  makeRoomFor(world, site);
  const data = { structure_id: site.id };
  // Whoever has all or some of the materials at hand goes to work at once.
  const isFree = Object.values(site.required).every((amount) => amount === 0);
  // A site that needs nothing has nothing to pay, so `isFree` lets work begin there too. Without
  // either, or away from the site, it is just staked. `data` comes after the spread, so the reply
  // carries the new id whatever `build` put there.
  if ((paid > 0 || isFree) && isAtSite(player, site)) return { ...build(world, player, site.id), data };
  const message = isAtSite(player, site)
    ? `${siteLabel(site.templateId)} site staked on land.`
    : stakedFromAfar(site.templateId);
  return { message, data };
}

/**
 * `movedId` is set only when a standing building is moved, and is handed down to the ground checks
 * so that they know which structure is leaving its old spot.
 */
function requirePlace(world: World, player: LivePlayer, site: PlacedStructure, movedId?: string): void {
  requireGround(world, player, site, movedId);
  const refusal = fittingPlaceError(player.record.position, site);
  if (refusal) throw new Refusal("INVALID_PLACEMENT", refusal);
}

/** The ground alone, wherever the builder stands. */
export function requireGround(
  world: World,
  player: LivePlayer,
  site: PlacedStructure,
  movedId?: string,
): void {
  const refusal = groundRefusal(world, player, site, movedId);
  if (refusal) throw new Refusal("INVALID_PLACEMENT", refusal);
}

export function groundRefusal(
  world: World,
  player: LivePlayer,
  site: PlacedStructure,
  movedId?: string,
): string | undefined {
  // The first refusal found is the one told: plans are looked at only when the land itself has no
  // objection.
  return landRefusal(world, player, site, movedId) ?? planRefusal(world, site, movedId);
}

/** The land and what stands on it, without what is only planned. */
export function landRefusal(
  world: World,
  player: LivePlayer,
  site: PlacedStructure,
  movedId?: string,
): string | undefined {
  return (
    houseBoundPlacementError(world.homeOf(player.account.id), player.record.position, site) ??
    portalPlacementError(portalsSeenBy(world, player), site) ??
    openLandPlacementError(world.structures, site, movedId)
  );
}

/** What several players supply together can't stand elsewhere, so its ground and the way to it are kept for it. */
export function planRefusal(
  { record, structures }: World,
  building: PlacedStructure,
  movedId?: string,
): string | undefined {
  // The larger of the two distances counts, so the area is a square. From (20, 20) a plan at (30,
  // 12) is near, with 10 and 8 tiles, and one at (31, 20) is not.
  const isNear = ({ x, y }: Readonly<Point>) =>
    Math.max(Math.abs(x - building.x), Math.abs(y - building.y)) <= NEAR_TILES;
  // A project's own building is left out by its id, or its plan would block it. The plans are
  // turned into sites merely to be measured, and aren't added to the world.
  const plans = record.projects
    .filter(
      // An expansion stands on the ground of its hall, which may be moved.
      ({ id, status, upgradeHallId, site }) =>
        status === "open" && !upgradeHallId && id !== building.id && isNear(site),
    )
    .map(({ id, templateId, site }) => newSite({ id, templateId, ...site }, "Wayfinder"));
  const isRefused = (others: typeof plans) =>
    openLandPlacementError([...structures, ...others], building, movedId) !== undefined;
  // A plan is to blame if the building would take its ground, or if the spot is allowed without
  // the plans and refused with them. A spot that is refused anyway isn't blamed on a plan.
  const isInTheWay =
    plans.some((plan) => shareGround(building, plan)) ||
    (plans.length > 0 && !isRefused([]) && isRefused(plans));
  return isInTheWay ? "Another project is planned on that spot." : undefined;
}

/** What a player must have become and built first, and the room that a home has. */
export function requireStanding(world: World, player: LivePlayer, templateId: BuildingTemplateId): void {
  // Units that are already used include the player's unfinished sites, so staking several at once
  // can't get round the allowance.
  const home = infrastructureOf(world, player);
  const { ok, reason } = checkBuildingRequirements(
    templateId,
    player.record.charStats.level,
    new Set(home.installedBuildings),
    new Set(home.installedMachines),
    new Set(home.commissioned),
  );
  // Requirements come first, then the home's units, then the number of decorations, and the player
  // is told just the first that fails. The last applies to home decorations alone.
  const refusal =
    (ok ? undefined : (reason ?? "That can't be built yet.")) ??
    homeInfrastructureBlocker(home.used, homeInfrastructureUnits(templateId)) ??
    (isHomeDecoration(templateId) ? decorationLimitError(decorationsOf(world, player)) : undefined);
  if (refusal) throw new Refusal("REQUIREMENTS", refusal);
}

export const moveBuilding: Command<"BUILD_MOVE"> = (world, player, payload) => {
  const { structure_id, cell_x: x, cell_y: y, rotation } = payload;
  const structure = ownStructure(world, player, structure_id);
  // Two distances apply: the player must be close to where the building stands now, while its new
  // place need only be within sight.
  requireReach(player, siteCenter(structure), USUAL_REACH, "Walk up to the building.");
  const place = { x, y, rotation };
  requireReach(player, siteCenter({ ...structure, ...place }), SIGHT, "Choose a place within sight.");
  // The check runs on a copy, so a refused move leaves the building where it was. Room is made
  // only after the rebuild, around the structure at its new place.
  requirePlace(world, player, { ...structure, ...place }, structure.id);
  makeRoomFor(world, world.rebuild(structure, place));
  return { data: { structure_id } };
};
