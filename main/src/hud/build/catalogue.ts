import { BUILD_CATEGORY_BY_TEMPLATE } from "@brindova/content/build-menu";
import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import { buildingDefinition, checkBuildingRequirements } from "@brindova/content/buildings/requirements";
import { BUILDING_TEMPLATES, type BuildingTemplateId } from "@brindova/content/game/templates";
import { homeInfrastructureBlocker, homeInfrastructureUnits } from "@brindova/content/guilds";
import type { LegacyResourceCounts } from "@brindova/content/items/types";
import { SPECIALIZATION_DEFINITIONS } from "@brindova/content/specializations";
import type { GameState } from "@brindova/protocol/gameState";
import { effectiveBuildCost } from "@brindova/rules/specializations";
import { builtStructures, harmonyOf, specializationOf } from "../hudState";

/** Made by guilds and expeditions, or fitted together from components at a shelf of their own. */
const NOT_LISTED: ReadonlySet<string> = new Set([
  ...["GUILD_CHAPTERHOUSE", "WAYGATE_PORTAL", "LOOKOUT_WALK", "HEART_WORK"],
  ...["PAVILION", "CHART_HOUSE", "COMMUNITY_HALL", "HOME_LOOKOUT", "WAYBOARD"],
  ...["GREENHOUSE", "GARDEN_BED", "CULTIVATED_FLOWER"],
]);
const PATHS: readonly string[] = ["STONE_PATH", "TIMBER_PATH"];

export interface BuildPlan {
  id: BuildingTemplateId;
  tier: number;
  minLevel: number;
  purpose: string;
  cost: LegacyResourceCounts;
  seconds: number;
  units: number;
  /** Why it can't be chosen. */
  lockReason?: string;
  /** A path is laid at once, so all of its materials must be at hand. */
  needsMaterials: boolean;
}

export function buildPlans(game: GameState, category: string): BuildPlan[] {
  const { you } = game;
  const earned: Readonly<Record<string, boolean | undefined>> = {
    OBSERVATORY_LENS: you.observatoryLens,
    LANTERN_NEST: you.lanternNest,
    SKYFLOWER: you.skyflower,
  };
  return (Object.keys(BUILDING_TEMPLATES) as BuildingTemplateId[])
    .filter((id) => !NOT_LISTED.has(id) && (!Object.hasOwn(earned, id) || earned[id]))
    .filter((id) => category === "all" || BUILD_CATEGORY_BY_TEMPLATE.get(id) === category)
    .map((id) => planOf(game, id))
    .sort((a, b) => a.tier - b.tier || a.minLevel - b.minLevel);
}

function planOf(game: GameState, id: BuildingTemplateId): BuildPlan {
  const { you } = game;
  const { tier = 1, minLevel = 1, purpose = "" } = buildingDefinition(id) ?? {};
  const specialization = specializationOf(you);
  const { buildDiscount, channelSpeedMultiplier } = harmonyOf(game);
  const speed = channelSpeedMultiplier * SPECIALIZATION_DEFINITIONS[specialization].buildSpeedFactor;
  const cost = effectiveBuildCost(id, specialization, buildDiscount);
  const units = homeInfrastructureUnits(id);
  return {
    ...{ id, tier, minLevel, purpose, cost, units },
    seconds: Math.round(BUILDING_TEMPLATES[id].buildTimeMs / Math.max(0.5, speed) / 100) / 10,
    lockReason: lockReason(game, id, units),
    needsMaterials:
      PATHS.includes(id) && (you.inventory.Vurozore < cost.Vurozore || (you.stone ?? 0) < cost.Shorestone),
  };
}

function lockReason(game: GameState, id: BuildingTemplateId, units: number): string | undefined {
  const { characterStats, homeInfrastructure } = game.you;
  const built = builtStructures(game);
  const buildings = new Set<string>(
    homeInfrastructure?.installedBuildings ?? built.map(({ templateId }) => templateId),
  );
  const machines = new Set<string>(
    homeInfrastructure?.installedMachines ?? built.flatMap((structure) => structure.machines ?? []),
  );
  const commissioned = new Set<string>(homeInfrastructure?.commissioned);
  const level = characterStats?.level ?? 1;
  const check = checkBuildingRequirements(id, level, buildings, machines, commissioned);
  const blocker = homeInfrastructure && homeInfrastructureBlocker(homeInfrastructure.used, units);
  return check.reason ?? blocker ?? undefined;
}

export function planName(id: BuildingTemplateId): string {
  return BUILDING_HIERARCHY[id].name;
}
