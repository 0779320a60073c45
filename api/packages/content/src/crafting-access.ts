import { BUILDING_HIERARCHY } from "./buildings/hierarchy-data";
import { CREATOR_BLUEPRINTS } from "./crafting/blueprints";
import { BARN_RECIPES, FARM_BARN_STATION } from "./farming/barn-recipes";
import { CROP_CATALOG, CROP_IDS } from "./farming/crops";
import type { BuildingTemplateId } from "./game/templates";
import { GEM_IDS } from "./gems";
import type { ScrollId } from "./items/ids";
import { INTERIOR_MACHINES, type MachineId } from "./machines";
import { PUBLIC_MACHINE_IDS } from "./open-land";
import { CRAFT_RECIPES } from "./recipes/lookup";
import type { Ingredient } from "./recipes/types";
import { RESOURCE_SOURCES } from "./resource-catalog/sources";
import { SCROLLS_BY_ID } from "./scrolls/catalog";
import { hasLearnedScroll, type Knowledge } from "./scrolls/knowledge";
import type { ScrollDefinition } from "./scrolls/types";

export type RequirementKind =
  "building" | "station" | "harvest" | "seed" | "crop" | "rare" | "recipe" | "item";

/** Something that a player can get to, and what must be got to before: all of it, or any. */
export interface RequirementNode {
  id: string;
  kind: RequirementKind;
  /** What the node itself asks for. */
  minLevel: number;
  requires: readonly string[];
  mode: "all" | "any";
}

export type RequirementGraph = ReadonlyMap<string, RequirementNode>;

/** What a craft, barn or creator's recipe have in common. One without a machine is made at the barn. */
export interface RecipeLike {
  id: string;
  minLevel: number;
  inputs: readonly Ingredient[];
  requiredMachine?: string;
  requiredScrollId?: string;
}

export function buildRequirementGraph(): RequirementGraph {
  const nodes = new Map<string, RequirementNode>();
  const producers = new Map<string, string[]>();
  const add = (kind: RequirementKind, key: string, minLevel: number, requires: readonly string[] = []) => {
    const id = `${kind}:${key}`;
    nodes.set(id, { id, kind, minLevel, requires, mode: "all" });
    return id;
  };
  const produce = (itemId: string, nodeId: string) => {
    producers.set(itemId, [...(producers.get(itemId) ?? []), nodeId]);
  };

  for (const { templateId, minLevel, dependencies } of Object.values(BUILDING_HIERARCHY)) {
    const requires = dependencies.map(({ kind, id }) => `${kind === "machine" ? "station" : kind}:${id}`);
    add("building", templateId, minLevel, requires);
  }
  for (const { id, minLevel, building } of Object.values(INTERIOR_MACHINES)) {
    add("station", id, minLevel, [`building:${building}`]);
  }
  add("station", FARM_BARN_STATION, 1, ["building:FARM_BARN"]);
  for (const { id, minLevel, itemId } of RESOURCE_SOURCES) produce(itemId, add("harvest", id, minLevel));
  for (const id of CROP_IDS) {
    const { minLevel, seedItemId, harvestItemId } = CROP_CATALOG[id];
    const seller = id === "SEA_OAT" ? "building:FARM_SILO" : "building:MARKET_STORE";
    produce(seedItemId, add("seed", id, 1, [seller]));
    const growing = ["building:FARM_PLOT", `item:${seedItemId}`, "item:FARMING_HOE"];
    produce(harvestItemId, add("crop", id, minLevel, growing));
  }
  for (const id of GEM_IDS) produce(id, add("rare", id, 1));
  const addRecipe = (recipe: RecipeLike, outputItemId: string) => {
    const level = Math.max(recipe.minLevel, requiredScroll(recipe)?.minLevel ?? 1);
    const inputs = recipe.inputs.map(({ itemId }) => `item:${itemId}`);
    produce(outputItemId, add("recipe", recipe.id, level, [`station:${stationOf(recipe)}`, ...inputs]));
  };
  for (const recipe of [...CRAFT_RECIPES, ...BARN_RECIPES]) addRecipe(recipe, recipe.outputItemId);
  for (const blueprint of CREATOR_BLUEPRINTS) addRecipe(blueprint, blueprint.baseItemId);

  for (const [itemId, requires] of producers) {
    nodes.set(`item:${itemId}`, { id: `item:${itemId}`, kind: "item", minLevel: 1, requires, mode: "any" });
  }
  return nodes;
}

export const REQUIREMENT_GRAPH: RequirementGraph = buildRequirementGraph();

/**
 * The lowest level from which a player can get to a node, if there is one. Rare finds are no way to get a thing,
 * and neither is a way that needs the thing itself: each branch therefore knows only the nodes above it.
 */
export function unlockLevel(
  nodeId: string,
  graph: RequirementGraph = REQUIREMENT_GRAPH,
  visiting: ReadonlySet<string> = new Set(),
): number | undefined {
  const node = graph.get(nodeId);
  if (!node || node.kind === "rare" || visiting.has(nodeId)) return undefined;
  const path = new Set(visiting).add(nodeId);
  const levels = node.requires.map((id) => unlockLevel(id, graph, path));
  const reachable = levels.filter((level) => level !== undefined);
  if (node.mode === "all") {
    return reachable.length === levels.length ? Math.max(node.minLevel, ...reachable) : undefined;
  }
  return reachable.length > 0 ? Math.max(node.minLevel, Math.min(...reachable)) : undefined;
}

/** From which levels a recipe is open to a player. What is undefined can't be reached. */
export interface RecipeLevelRequirements {
  /** As the recipe says. */
  knownLevel: number;
  station: string;
  stationLevel?: number;
  /** From here on the player can make it. */
  operatorLevel?: number;
  /** From here on the player can also get every ingredient alone. */
  selfSupplyLevel?: number;
  inputLevels: { itemId: string; level?: number }[];
  /** The station stands in the public Craft Quarter. */
  publicStation: boolean;
  stationName: string;
  building?: BuildingTemplateId;
}

export function recipeLevelRequirements(recipe: RecipeLike): RecipeLevelRequirements {
  const station = stationOf(recipe);
  const stationLevel = unlockLevel(`station:${station}`);
  const scrollLevel = recipe.requiredScrollId ? requiredScroll(recipe)?.minLevel : 1;
  const operatorLevel = highest([recipe.minLevel, stationLevel, scrollLevel]);
  const inputLevels = recipe.inputs.map(({ itemId }) => ({ itemId, level: unlockLevel(`item:${itemId}`) }));
  return {
    knownLevel: recipe.minLevel,
    station,
    stationLevel,
    operatorLevel,
    selfSupplyLevel: highest([operatorLevel, ...inputLevels.map(({ level }) => level)]),
    inputLevels,
    publicStation: PUBLIC_MACHINE_IDS.has(station),
    ...stationHouse(station),
  };
}

/** What stands between a player and a recipe, if anything does. */
export function stationStatusText(
  recipe: RecipeLike,
  level: number,
  knowledge: Knowledge,
  currentStation?: string | null,
): string | undefined {
  const { operatorLevel, station, stationName } = recipeLevelRequirements(recipe);
  if (operatorLevel === undefined) return "Station unavailable";
  if (currentStation !== station) return `Visit ${stationName}`;
  if (!Number.isFinite(level) || level < operatorLevel) return `Requires Lv ${operatorLevel}`;
  const { requiredScrollId } = recipe;
  return requiredScrollId && !hasLearnedScroll(knowledge, requiredScrollId)
    ? "Study Scroll First"
    : undefined;
}

function stationOf({ requiredMachine }: RecipeLike): string {
  return requiredMachine ?? FARM_BARN_STATION;
}

function requiredScroll({ requiredScrollId }: RecipeLike): ScrollDefinition | undefined {
  return requiredScrollId ? SCROLLS_BY_ID[requiredScrollId as ScrollId] : undefined;
}

function stationHouse(station: string): { stationName: string; building?: BuildingTemplateId } {
  if (station === FARM_BARN_STATION) {
    return { stationName: BUILDING_HIERARCHY.FARM_BARN.name, building: "FARM_BARN" };
  }
  const machine = INTERIOR_MACHINES[station as MachineId];
  return machine ? { stationName: machine.name, building: machine.building } : { stationName: station };
}

/** Nothing when one of them can't be reached. */
function highest(levels: readonly (number | undefined)[]): number | undefined {
  const known = levels.filter((level) => level !== undefined);
  return known.length === levels.length ? Math.max(...known) : undefined;
}
