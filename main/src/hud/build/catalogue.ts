/*
 * Turns the building templates into sorted plans for the catalogue. buildPlans drops what can't be
 * offered here, and planOf then works out cost, time, dependencies and lock for each template that
 * remains. Open land and home island follow different rules for what is listed, what it costs and
 * what blocks it. The blockers return a text or undefined and are chained with ??, so the first
 * one that applies becomes the reason shown.
 */
import { BUILD_CATEGORY_BY_TEMPLATE } from "@brindova/content/build-menu";
import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import { isMonument, MONUMENTS } from "@brindova/content/buildings/monuments";
import {
  buildingDefinition,
  dependencyName,
  isDependencyMet,
} from "@brindova/content/buildings/requirements";
import { isGardenBuilding } from "@brindova/content/cultivation";
import { decorationLimitError, houseLayoutLimitError } from "@brindova/content/game/home-island";
import {
  BUILDING_TEMPLATES,
  type BuildingTemplateId,
  isHomeDecoration,
  isPathTemplate,
} from "@brindova/content/game/templates";
import { homeInfrastructureBlocker, homeInfrastructureUnits } from "@brindova/content/guilds";
import type { LegacyResourceCounts } from "@brindova/content/items/types";
import { SPECIALIZATION_DEFINITIONS } from "@brindova/content/specializations";
import type { GameState } from "@brindova/protocol/gameState";
import { effectiveBuildCost } from "@brindova/rules/specializations";
import type { Translate } from "../../i18n";
import { type Workshop, workshopsFor } from "../../inventory/workshops";
import { requirementsOf, type Standing, standingOf } from "../../scene/buildings/standing";
import { harmonyOf, specializationOf, type You } from "../hudState";
import { cultivationTargets } from "./cultivation";

/** Made by guilds and expeditions, or at a place of their own. */
const NOT_LISTED: ReadonlySet<string> = new Set([
  ...["GUILD_CHAPTERHOUSE", "WAYGATE_PORTAL", "LOOKOUT_WALK", "HEART_WORK"],
]);

/** On a home island there is no room for these. */
const OPEN_LAND_ONLY: ReadonlySet<string> = new Set([
  ...["PAVILION", "CHART_HOUSE", "COMMUNITY_HALL", "HOME_LOOKOUT", "WAYBOARD"],
]);

type Part = "FRAME" | "FOOTING" | "LENS_ASSEMBLY" | "LENSPANE";

/** What buildings are fitted together from, instead of wood, stone and glass. */
interface Fitting {
  /**
   * May be missing, as for CHART_HOUSE, whose row shows the stock of components instead.
   */
  text?: (t: Translate) => string;
  /** Those of its parts that come from a workshop. */
  made: readonly Part[];
}

// biome-ignore format: a building a line
const FITTED_FROM: Readonly<Partial<Record<BuildingTemplateId, Fitting>>> = {
  PAVILION:       { text: (t) => t("build.workshopPrice", {}, "3 Frames + 2 Footings"), made: ["FRAME", "FOOTING"] },
  WAYBOARD:       { text: (t) => t("build.wayboardPrice", {}, "1 Frame + 1 Shorestone"), made: ["FRAME"] },
  CHART_HOUSE:    { made: ["FRAME", "FOOTING", "LENS_ASSEMBLY"] },
  COMMUNITY_HALL: { text: (t) => t("build.hallPrice", {}, "4 Frames + 3 Footings + 2 Reedbinding"), made: ["FRAME", "FOOTING"] },
  HOME_LOOKOUT:   { text: (t) => t("build.lookoutPrice", {}, "2 Frames + 2 Footings + 1 Lens Assembly"), made: ["FRAME", "FOOTING", "LENS_ASSEMBLY"] },
  GREENHOUSE:     { text: (t) => t("build.greenhousePrice", {}, "2 Frame + 1 Footing + 2 Lenspane"), made: ["FRAME", "FOOTING", "LENSPANE"] },
  GARDEN_BED:     { text: (t) => t("build.gardenBedPrice", {}, "1 Planter Bed + 2 Reedfiber"), made: [] },
};

export interface BuildPlan {
  id: BuildingTemplateId;
  tier: number;
  minLevel: number;
  purpose: string;
  /**
   * After discounts on open land; on a home island the template's own cost with stone set to 0.
   */
  cost: LegacyResourceCounts;
  /** Of work; nothing for what is laid or fitted at once. */
  seconds?: number;
  /**
   * The price in words, for plans whose price in parts isn't covered by cost.
   */
  parts?: Fitting["text"];
  /** Where its parts are made. */
  workshops: readonly Workshop[];
  /**
   * Home infrastructure units that the building would take up.
   */
  units: number;
  /** Buildings and machines that come first. */
  dependencies: readonly { id: string; name: string; isMet: boolean }[];
  /** Why it can't be chosen. */
  lockReason?: string;
  /** That reason is that too few infrastructure units are left. */
  isHomeFull: boolean;
  /** On a home island: the heart, the plot or materials are missing. */
  isOutOfReach: boolean;
  /** A path is laid at once, so all of its materials must be at hand. */
  needsMaterials: boolean;
}

/**
 * Monuments are listed only if the player's state has their entry set, garden buildings only on
 * open land with cultivation. Lower tiers come first, and within a tier the lower level: tier 1
 * level 5 stands before tier 2 level 1.
 */
export function buildPlans(game: GameState, category: string): BuildPlan[] {
  const { you } = game;
  // Worked out once and shared by all plans, as it depends on the game and not on the template.
  const standing = standingOf(game);
  return (Object.keys(BUILDING_TEMPLATES) as BuildingTemplateId[])
    .filter((id) => !NOT_LISTED.has(id) && (!isMonument(id) || you[MONUMENTS[id]]))
    .filter((id) => !isGardenBuilding(id) || (you.openWorld && you.cultivation))
    .filter((id) => you.openWorld || !(isPathTemplate(id) || OPEN_LAND_ONLY.has(id)))
    .filter((id) => category === "all" || BUILD_CATEGORY_BY_TEMPLATE.get(id) === category)
    .map((id) => planOf(game, standing, id))
    .sort((a, b) => a.tier - b.tier || a.minLevel - b.minLevel);
}

function planOf(game: GameState, standing: Standing, id: BuildingTemplateId): BuildPlan {
  const { you } = game;
  // A template without a definition counts as tier 1 and level 1, with no purpose and no
  // dependencies.
  const { tier = 1, minLevel = 1, purpose = "", dependencies = [] } = buildingDefinition(id) ?? {};
  const specialization = specializationOf(you);
  const { buildDiscount, channelSpeedMultiplier } = harmonyOf(game);
  // The harmony's multiplier and the specialization's factor are multiplied: 1.2 and 1.25 would
  // give 1.5.
  const speed = channelSpeedMultiplier * SPECIALIZATION_DEFINITIONS[specialization].buildSpeedFactor;
  const cost = you.openWorld
    ? effectiveBuildCost(id, specialization, buildDiscount)
    : { ...BUILDING_TEMPLATES[id].cost, Shorestone: 0 };
  const units = homeInfrastructureUnits(id);
  const reason = you.openWorld ? lockReason(game, standing, id, units) : islandBlocker(you, id, units);
  // Seconds are rounded to tenths: 10000 ms at speed 1.5 is about 6667 ms, then 67 tenths, so 6.7.
  // Speed counts as at least 0.5, so the time at most doubles. isHomeFull compares the texts, so
  // it holds only if the full home is the reason shown; when an unmet requirement comes first, it
  // is false. A dependency with the timing "commissioned" is also met by an entry in
  // standing.commissioned.
  return {
    id,
    tier,
    minLevel,
    purpose,
    cost,
    units,
    parts: FITTED_FROM[id]?.text,
    workshops: workshopsFor(FITTED_FROM[id]?.made ?? []),
    seconds: isWorkedOn(id)
      ? Math.round(BUILDING_TEMPLATES[id].buildTimeMs / Math.max(0.5, speed) / 100) / 10
      : undefined,
    dependencies: dependencies.map((dependency) => ({
      id: dependency.id,
      name: dependencyName(dependency.id),
      isMet:
        isDependencyMet(dependency, standing.buildings, standing.machines) ||
        (dependency.timing === "commissioned" && standing.commissioned.has(dependency.id)),
    })),
    lockReason: reason,
    isHomeFull: reason !== undefined && reason === homeFullReason(you, units),
    isOutOfReach:
      !you.openWorld &&
      (!you.assembly ||
        !you.plotClaimed ||
        you.inventory.Vurozore < cost.Vurozore ||
        you.inventory.Vudadorov < cost.Vudadorov),
    needsMaterials:
      isPathTemplate(id) && (you.inventory.Vurozore < cost.Vurozore || (you.stone ?? 0) < cost.Shorestone),
  };
}

/** From parts that are made in workshops. */
export function isFitted({ id }: Pick<BuildPlan, "id">): boolean {
  // Being in the table is what counts, not having workshop parts: GARDEN_BED has an empty made
  // list and is still fitted.
  return FITTED_FROM[id] !== undefined;
}

/**
 * Paths, garden buildings and fitted ones get no build time, so their plans have undefined
 * seconds.
 */
function isWorkedOn(id: BuildingTemplateId): boolean {
  return !isPathTemplate(id) && !isGardenBuilding(id) && !isFitted({ id });
}

function lockReason(
  { you }: GameState,
  standing: Standing,
  id: BuildingTemplateId,
  units: number,
): string | undefined {
  const { homeDecorations, cultivation } = you;
  // The order sets which reason is told: requirements first, then room in the home, then the
  // decoration limit, then cultivation. isHomeFull in planOf relies on the second step being the
  // same call with the same units.
  return (
    requirementsOf(id, standing).reason ??
    homeFullReason(you, units) ??
    (isHomeDecoration(id) ? decorationLimitError(homeDecorations) : undefined) ??
    cultivationBlocker(id, cultivation)
  );
}

function homeFullReason({ homeInfrastructure: home }: You, units: number): string | undefined {
  // Without home infrastructure there is no limit to report. The last ?? turns a null into
  // undefined, which the callers' comparisons with undefined need.
  return (home && homeInfrastructureBlocker(home.used, units)) ?? undefined;
}

function islandBlocker(you: You, id: BuildingTemplateId, units: number) {
  const { structures, homeDecorations } = you;
  // On a home island the number of structures is checked first. Requirements such as level or
  // dependencies aren't asked for here; a missing heart, plot or material goes into isOutOfReach
  // instead.
  return (
    houseLayoutLimitError(structures.length) ??
    homeFullReason(you, units) ??
    (isHomeDecoration(id) ? decorationLimitError(homeDecorations) : undefined)
  );
}

function cultivationBlocker(id: string, cultivation: GameState["you"]["cultivation"]): string | undefined {
  // Only an empty list blocks. Undefined passes too, since undefined !== 0, and so does a list
  // with at least one target.
  if (cultivationTargets(id, cultivation)?.length !== 0) return undefined;
  return id === "GARDEN_BED"
    ? "Prepare a Planter Bed at the public Cultivation bench."
    : "Grow or breed a flower before placing it.";
}

/**
 * The name from the hierarchy, used where BUILDING_DISPLAY_NAMES has no entry. The id must be in
 * the hierarchy, as there is no fallback here.
 */
export function planName(id: BuildingTemplateId): string {
  return BUILDING_HIERARCHY[id].name;
}
