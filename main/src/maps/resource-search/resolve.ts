/*
 * Turns what the player looks for into a target to show: a status, a hint and, where one is known,
 * an area on the map. A focus id is first matched against the cases that need no search, such as
 * flowers, gems and crops. What remains is traced through recipes to the sources it comes from,
 * and these are matched against the nodes around the player, or against a gathering circuit when
 * the player's level reaches none of the sources. Nothing is kept between calls: the answer
 * follows from the arguments and the content tables.
 */
import { BARN_RECIPES } from "@brindova/content/farming/barn-recipes";
import { CROP_CATALOG } from "@brindova/content/farming/crops";
import type { GatheringCircuit } from "@brindova/content/gathering-circuits/data";
import {
  PLACED_GATHERING_CIRCUITS,
  PLACED_GATHERING_CIRCUITS_BY_ID,
} from "@brindova/content/gathering-circuits/placed";
import { GEM_IDS, type GemId } from "@brindova/content/gems";
import { itemDefinition } from "@brindova/content/items/catalog";
import { getMachine } from "@brindova/content/machines";
import { recipeForOutput } from "@brindova/content/recipes/lookup";
import { RESOURCE_SEARCH_CATALOG } from "@brindova/content/resource-catalog/search-catalog";
import {
  RESOURCE_SOURCES,
  type ResourceSource,
  resourceSourceById,
} from "@brindova/content/resource-catalog/sources";
import { checkHabitat } from "@brindova/content/resource-nodes";
import { regionAt } from "@brindova/content/world-geography/coast";
import { type Point, pointDistance, worldOffset } from "@brindova/content/world-geography/units";
import { sampleTerrain } from "@brindova/content/world-terrain/sampler";
import { isGentleWalkableLine } from "@brindova/rules/game/collision";
import { t } from "../../i18n";
import { toldHere } from "../../i18n/told";
import { leadsIntoHollow } from "./hollow";

/** Where to look for what, from where the player stands. */

export interface ResourceFocusTarget {
  focusId: string;
  label: string;
  status: "nearby" | "searching" | "planned" | "locked";
  /** In world units. */
  area: { x: number; y: number; radius: number } | null;
  /**
   * A compass name, "nearby", or empty while there is no place to point to.
   */
  direction: string;
  /** The node beside the player. */
  nearbyNodeId: string | null;
  sourceIds: string[];
  hint: string;
}

export interface SearchedNode extends Point {
  id: string;
  sourceId: string;
  harvestable: boolean;
}

export interface Searcher extends Readonly<Point> {
  level: number;
  /** The sample has no stops to gather at. */
  hasCircuits: boolean;
}

/**
 * Clockwise from north in steps of 45 degrees. compassName counts on this order.
 */
const COMPASS = ["north", "northeast", "east", "southeast", "south", "southwest", "west", "northwest"];
/**
 * Applied to the list in the order it comes in, before distances are measured.
 */
const MOST_NODES = 256;
const SIGHT = 2048;
const NEARBY = 144;
/**
 * Side of the grid squares that stand in for a node's exact spot.
 */
const SQUARE = 192;
const CIRCUIT_RADIUS = 320;
/**
 * The item itself is depth 0, so ingredients are followed through four further levels.
 */
const DEEPEST_TRACE = 4;

export function resolveResourceFocus(
  focusId: string | null,
  nodes: readonly SearchedNode[],
  player: Searcher,
): ResourceFocusTarget | null {
  if (!focusId) return null;
  // "item:VUROZORE" gives "VUROZORE". Without a colon indexOf gives -1, the slice starts at 0 and
  // the whole text is the id.
  const id = focusId.slice(focusId.indexOf(":") + 1);
  if (focusId.startsWith("circuit:")) {
    // Where there are no circuits the result is null, the same as for an unknown circuit, and not
    // a target without an area.
    const circuit = player.hasCircuits && PLACED_GATHERING_CIRCUITS_BY_ID.get(id);
    return circuit ? circuitTarget(focusId, circuit, player) : null;
  }
  const source = focusId.startsWith("source:") ? resourceSourceById(id) : undefined;
  const entry = RESOURCE_SEARCH_CATALOG.find((candidate) => candidate.id === id || candidate.itemId === id);
  const target: ResourceFocusTarget = {
    focusId,
    label: source?.name ?? itemDefinition(id)?.name ?? entry?.name ?? id,
    status: "searching",
    area: null,
    direction: "",
    nearbyNodeId: null,
    sourceIds: [],
    hint: "",
  };
  // Comes before the check for availability, so a flower keeps its own hint and is not reported as
  // planned.
  if (entry?.kind === "flower" || id === "planter-bed") return { ...target, hint: entry?.searchHint ?? "" };
  if (entry && !entry.available) {
    return { ...target, status: "planned", hint: `${entry.searchHint} This source is coming.` };
  }
  // Gems have no place of their own, so they leave before sources and nodes are looked at.
  if (isGem(id)) {
    return {
      ...target,
      hint: "A rare bonus from any successful node or crop harvest. Higher-level sources have better odds; no location guarantees a gem. See the Resources chart in Help for exact chances.",
    };
  }
  const crop = cropOf(id);
  if (crop) {
    const hint = `Grow ${crop.name} in a Farm Plot · Level ${crop.minLevel}. Seeds are available through the physical Harbor Exchange and Barn seed recipes.`;
    return { ...target, status: player.level < crop.minLevel ? "locked" : "searching", hint };
  }
  // A known source stands for itself. Other ids are followed back through their recipes.
  const trace = source ? { sourceIds: [source.id], advice: [] } : traceItem(id);
  return searchSources(target, id, trace, nodes, player, entry?.searchHint);
}

interface Trace {
  sourceIds: string[];
  advice: string[];
}

/** What an item is made of in the end, and the steps on the way. */
function traceItem(itemId: string): Trace {
  const trace: Trace = { sourceIds: [], advice: [] };
  // Each id is followed once, which ends recipes that lead back to themselves and keeps shared
  // ingredients from being repeated.
  const traced = new Set<string>();
  const note = (list: string[], entry: string) => {
    if (!list.includes(entry)) list.push(entry);
  };
  const follow = (id: string, depth: number) => {
    if (depth > DEEPEST_TRACE || traced.has(id)) return;
    traced.add(id);
    const crop = cropOf(id);
    if (crop) return note(trace.advice, `Grow ${crop.name} in a Farm Plot (Level ${crop.minLevel}).`);
    if (isGem(id)) {
      return note(trace.advice, "The gemstone is a rare harvest bonus, never a guaranteed find.");
    }
    const sources = RESOURCE_SOURCES.filter((source) => source.itemId === id);
    for (const source of sources) note(trace.sourceIds, source.id);
    // What can be gathered is not taken apart further, even if a recipe makes it too.
    if (sources.length > 0) return;
    const recipe = recipeForOutput(id);
    const barnRecipe = recipe ? undefined : BARN_RECIPES.find(({ outputItemId }) => outputItemId === id);
    if (recipe) {
      const machine = getMachine(recipe.requiredMachine)?.name ?? "matching crafting machine";
      note(trace.advice, `Make this beside the ${machine}.`);
    }
    if (barnRecipe) note(trace.advice, "Prepare this beside the Barn machine.");
    // Ingredients add to the same two lists, so an item made from a gathered material and a crop
    // ends with one source id and the advice to grow the other, after the advice on where to make
    // it.
    for (const input of (recipe ?? barnRecipe)?.inputs ?? []) follow(input.itemId, depth + 1);
  };
  follow(itemId, 0);
  return trace;
}

/**
 * Tries the answers in order: a circuit if no source is within the player's level, then "locked",
 * then a node, and last a hint in words alone.
 */
function searchSources(
  target: ResourceFocusTarget,
  id: string,
  { sourceIds: traced, advice }: Trace,
  nodes: readonly SearchedNode[],
  player: Searcher,
  entryHint?: string,
): ResourceFocusTarget {
  // Filtering the catalog puts the sources in its order, whatever order the trace found them in.
  const sources = RESOURCE_SOURCES.filter((source) => traced.includes(source.id));
  const sourceIds = sources.map((source) => source.id);
  const reachable = sources.filter(({ minLevel }) => minLevel <= player.level);
  const circuit = PLACED_GATHERING_CIRCUITS.find(
    (placed) => placed.itemId === id || placed.id === id || traced.includes(placed.itemId.toLowerCase()),
  );
  // Also true when the trace found no source at all, so an item that grows only on a route still
  // gets an area.
  if (reachable.length === 0 && circuit && player.hasCircuits) {
    const { area, hint } = circuitTarget(target.focusId, circuit, player);
    return { ...target, sourceIds, area, hint };
  }
  if (sources.length > 0 && reachable.length === 0) {
    // The easiest source decides: with levels 5 and 3 the hint asks for 3.
    const level = Math.min(...sources.map(({ minLevel }) => minLevel));
    const hint = `${sources[0].searchHint} · Requires Level ${level}.`;
    return { ...target, sourceIds, status: "locked", hint };
  }

  const region = regionAt(player.x, player.y);
  // Chooses the wording only. A source of the player's own region is preferred, but the node is
  // chosen by distance.
  const regional = reachable.find(({ regionId }) => regionId === region) ?? reachable[0];
  const baseHint = regional?.searchHint ?? entryHint ?? "Inspect this material’s source in the Game Guide.";
  const { chosen, hadCandidates } = nearestNode(reachable, nodes, player);
  if (!chosen) {
    // Tells apart nodes that exist without a suitable straight way from there being none in range.
    const opening = hadCandidates
      ? "A source is across interrupted terrain; use the map to plan your approach."
      : "No harvestable source is confirmed nearby.";
    return { ...target, sourceIds, hint: [opening, baseHint, ...advice].join(" ") };
  }
  // The middle of its square: the spot itself is left to be found.
  const square = (value: number) => (Math.floor(value / SQUARE) + 0.5) * SQUARE;
  const { node, distance } = chosen;
  const isNearby = distance <= NEARBY;
  const direction = isNearby ? "nearby" : compassName(player, node);
  const where = isNearby ? "Search nearby" : `Search ${direction}`;
  const nodeHint = resourceSourceById(node.sourceId)?.searchHint ?? baseHint;
  // A node at x 500 lies in the square from 384 to 576 and is shown at 480. Half the diagonal,
  // about 136, is the radius that lets the circle cover the square to its corners, so the node is
  // inside it.
  return {
    ...target,
    sourceIds,
    status: isNearby ? "nearby" : "searching",
    area: { x: square(node.x), y: square(node.y), radius: SQUARE / Math.SQRT2 },
    direction,
    nearbyNodeId: isNearby ? node.id : null,
    hint: [`${where} · ${nodeHint}`, ...advice].join(" "),
  };
}

/** The nearest one that can be harvested and walked to over gentle ground. */
function nearestNode(sources: readonly ResourceSource[], nodes: readonly SearchedNode[], player: Searcher) {
  const wanted = new Set(sources.map(({ id }) => id));
  // Distance is checked before the terrain is sampled, so far nodes cost no sampling.
  const candidates = nodes
    .slice(0, MOST_NODES)
    .filter(({ harvestable, sourceId }) => harvestable && wanted.has(sourceId))
    .map((node) => ({ node, distance: pointDistance(player, node) }))
    .filter(
      ({ node, distance }) =>
        distance <= SIGHT && checkHabitat(node.sourceId, sampleTerrain(node.x, node.y)).eligible,
    )
    .sort((a, b) => a.distance - b.distance);
  // Only the twelve nearest have their way checked. If all of them fail, nothing is chosen
  // although there were candidates, and the hint speaks of interrupted terrain.
  const chosen = candidates
    .slice(0, 12)
    .find(({ node }) => !leadsIntoHollow(player, node) && isGentleWalkableLine(player, node));
  return { chosen, hadCandidates: candidates.length > 0 };
}

/**
 * Points to the anchor of the circuit. "Nearby" starts at 280, inside the drawn radius of 320, so
 * the player is already within the circle by then.
 */
function circuitTarget(focusId: string, circuit: GatheringCircuit, player: Searcher): ResourceFocusTarget {
  const { anchor, name } = circuit;
  const isNearby = pointDistance(player, anchor) <= 280;
  return {
    focusId,
    label: name,
    nearbyNodeId: null,
    sourceIds: [],
    status: isNearby ? "nearby" : "searching",
    direction: isNearby ? "nearby" : compassName(player, anchor),
    area: { x: anchor.x, y: anchor.y, radius: CIRCUIT_RADIUS },
    hint: circuitDetail(circuit),
  };
}

/** Where it runs, and what one needs its goods for. */
export function circuitDetail({ atlasRouteHint, downstreamUses }: GatheringCircuit): string {
  const uses = downstreamUses.map(toldHere).join(" · ");
  return `${toldHere(atlasRouteHint)} ${t("map.uses", { uses }, "Uses: {{uses}}.")}`;
}

function compassName(from: Readonly<Point>, to: Readonly<Point>): string {
  const { x: dx, y: dy } = worldOffset(from, to);
  // Here y grows southward, hence -dy. An offset of (100, -100) gives a quarter of pi, so 1,
  // northeast. Due west gives -2, and adding 8 before the remainder makes it 6.
  return COMPASS[(Math.round(Math.atan2(dx, -dy) / (Math.PI / 4)) + 8) % 8];
}

function cropOf(itemId: string) {
  // A seed finds its crop just as the harvest does, so both get the same advice.
  return Object.values(CROP_CATALOG).find(
    ({ harvestItemId, seedItemId }) => harvestItemId === itemId || seedItemId === itemId,
  );
}

function isGem(id: string): boolean {
  return GEM_IDS.includes(id as GemId);
}
