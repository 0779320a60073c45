import { randomUUID } from "node:crypto";
import { checkBuildingRequirements } from "@brindova/content/buildings/requirements";
import { decorationLimitError } from "@brindova/content/game/home-island";
import {
  type BuildingTemplateId,
  isBuildingTemplateId,
  isHomeDecoration,
} from "@brindova/content/game/templates";
import { homeInfrastructureBlocker, homeInfrastructureUnits } from "@brindova/content/guilds";
import { openLandPlacementError } from "@brindova/rules/game/placement";
import {
  newSite,
  payIntoSite,
  refundSite,
  siteCenter,
  siteLabel,
  stepOffSite,
} from "@brindova/rules/play/sites";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import { requireReach } from "../../world/reach";
import type { PlacedStructure } from "../../world/records";
import type { World } from "../../world/World";
import { fitHeart, isHeart } from "../firstSteps/heart";
import { layOnGround } from "../ground/things";
import type { Command, Reply } from "../subject";
import { decorationsOf, infrastructureOf } from "./infrastructure";
import { build, isAtSite } from "./work";

/** In world units. */
const REACH = 200;
const SIGHT = 1600;
/** Sites cost nothing, so nobody may fence others in with them. */
const MOST_SITES = 12;

export const placeBuilding: Command<"BUILD_PLACE"> = (world, player, payload) => {
  const { template_id, cell_x, cell_y, rotation, world: isInWorld } = payload;
  if (isHeart(template_id)) return fitHeart(world, player, template_id);
  if (!isInWorld || !isBuildingTemplateId(template_id)) {
    throw new Refusal("UNAVAILABLE", "This world only builds on open land.");
  }
  return stake(world, player, { templateId: template_id, x: cell_x, y: cell_y, rotation });
};

interface Wish {
  templateId: BuildingTemplateId;
  x: number;
  y: number;
  rotation: 0 | 90 | 180 | 270;
}

function stake(world: World, player: LivePlayer, wish: Wish): Reply {
  const { account, record } = player;
  requireStanding(world, player, wish.templateId);
  const open = world.ownedBy(account.id).filter(({ complete }) => !complete);
  if (open.length >= MOST_SITES) {
    throw new Refusal("INVALID_STATE", "Finish or take down one of your building sites first.");
  }
  const site: PlacedStructure = {
    ...newSite({ id: randomUUID(), ...wish }, account.specialization),
    ...{ ownerId: account.id, ownerName: account.characterName },
  };
  requireReach(player, siteCenter(site), SIGHT, "Choose a place within sight.");
  const refusal = openLandPlacementError(world.structures, site);
  if (refusal) throw new Refusal("INVALID_PLACEMENT", refusal);
  const { site: paidIn, paid, ...outcome } = payIntoSite(world.goodsOf(player), site);
  world.apply(player, outcome);
  world.add({ ...site, ...paidIn });
  const aside = stepOffSite(record.position, site, world.structures);
  if (aside) record.position = aside;
  const data = { structure_id: site.id };
  // Whoever stakes a site with materials at hand goes to work at once.
  if (paid > 0 && isAtSite(player, site)) return { ...build(world, player, site.id), data };
  return { message: `${siteLabel(site.templateId)} site staked on land.`, data };
}

/** What a player must have become and built first, and the room that a home has. */
function requireStanding(world: World, player: LivePlayer, templateId: BuildingTemplateId): void {
  const home = infrastructureOf(world, player);
  const { ok, reason } = checkBuildingRequirements(
    templateId,
    player.record.charStats.level,
    new Set(home.installedBuildings),
    new Set(home.installedMachines),
    new Set(home.commissioned),
  );
  const refusal =
    (ok ? undefined : (reason ?? "That can't be built yet.")) ??
    homeInfrastructureBlocker(home.used, homeInfrastructureUnits(templateId)) ??
    (isHomeDecoration(templateId) ? decorationLimitError(decorationsOf(world, player)) : undefined);
  if (refusal) throw new Refusal("REQUIREMENTS", refusal);
}

export const moveBuilding: Command<"BUILD_MOVE"> = (world, player, payload) => {
  const { structure_id, cell_x: x, cell_y: y, rotation } = payload;
  const structure = ownStructure(world, player, structure_id);
  const place = { x, y, rotation };
  requireReach(player, siteCenter({ ...structure, ...place }), SIGHT, "Choose a place within sight.");
  const refusal = openLandPlacementError(world.structures, { ...structure, ...place }, structure.id);
  if (refusal) throw new Refusal("INVALID_PLACEMENT", refusal);
  world.rebuild(structure, place);
  return { data: { structure_id } };
};

export function dismantle(
  world: World,
  player: LivePlayer,
  { structure_id }: { structure_id: string },
): Reply {
  const structure = ownStructure(world, player, structure_id);
  const { toGround, ...outcome } = refundSite(world.goodsOf(player), structure);
  const message = world.apply(player, outcome);
  player.record.commissioned = infrastructureOf(world, player).commissioned;
  world.remove([structure]);
  for (const resource of ["Vurozore", "Shorestone", "Vudadorov"] as const) {
    const qty = toGround[resource];
    if (qty > 0) layOnGround(world, { kind: "resource", resource, qty }, player.record.position);
  }
  return { message, data: { structure_id } };
}

/** A building of the player, who stands beside it. */
function ownStructure(world: World, player: LivePlayer, id: string): PlacedStructure {
  const structure = world.structure(id);
  if (!structure) throw new Refusal("NOT_FOUND", "That building is gone.", 404);
  if (structure.ownerId !== player.account.id) {
    throw new Refusal("FORBIDDEN", "That belongs to somebody else.", 403);
  }
  requireReach(player, siteCenter(structure), REACH, "Walk up to the building.");
  return structure;
}
