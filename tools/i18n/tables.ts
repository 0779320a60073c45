/*
 * Builds one flat list of English strings from the content's tables, once, when the module loads.
 * Where the fields are known they are picked by name and taken whole; item stats, heart branch
 * goals and quest definitions go through textsIn, which walks a value to any depth and also splits
 * and filters what it finds. Some texts are shaped to match what is shown: an action label of a
 * gathering node gets three dots, and a station whose action starts with `BED_` gives its label
 * but not its result. Duplicates stay in, which does no harm to the search in told.test.ts.
 */
import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import { UPGRADE_LADDERS } from "@brindova/content/buildings/ladders";
import { ROOM_FURNISHINGS } from "@brindova/content/cabin";
import { CITY_ERAS, CIVIC_PROJECTS } from "@brindova/content/cities";
import { HALL_PRESET_LABEL_TEXTS } from "@brindova/content/community-hall";
import { FLOWER_KIND_TABLE } from "@brindova/content/cultivation";
import { STARTER_ISLAND_DRAGONS } from "@brindova/content/dragons/roster";
import { HANGING_GARDEN_FIXTURES } from "@brindova/content/expeditions/hanging-garden";
import { LANTERN_SHOAL_SOCKETS } from "@brindova/content/expeditions/lantern-shoal";
import { OBSERVATORY_ROUTES } from "@brindova/content/expeditions/observatory";
import { REPAIR_STATIONS } from "@brindova/content/expeditions/observatory-controls";
import { BARN_RECIPES } from "@brindova/content/farming/barn-recipes";
import { FARM_CRITTERS } from "@brindova/content/farming/critters";
import { GATHERING_CIRCUITS } from "@brindova/content/gathering-circuits/data";
import { HEART_BRANCH_GOALS, HEART_WORKS } from "@brindova/content/heart-works";
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import { INTERIOR_MACHINES } from "@brindova/content/machines";
import {
  PAVILION_COMPONENT_SLOTS,
  PAVILION_MIRROR_VARIANTS,
  PAVILION_OPTICS_SLOTS,
} from "@brindova/content/pavilion";
import { QUEST_DEFINITIONS } from "@brindova/content/quests/definitions";
import { QUEST_HINT_CANDIDATES } from "@brindova/content/quests/hints";
import { CRAFT_RECIPES } from "@brindova/content/recipes/lookup";
import { RESOURCE_SOURCES } from "@brindova/content/resource-catalog/sources";
import { SCROLLS_BY_ID } from "@brindova/content/scrolls/catalog";
import { SEA_CAVE_SITES } from "@brindova/content/sea-caves/sites";
import { SHORE_ENTRY_POINTS } from "@brindova/content/shore-entries";
import { HARBOUR_SHORE_LANDINGS } from "@brindova/content/shore-landings";
import { TUNNEL_CRITTER_ECOLOGY } from "@brindova/content/tunnel-maze/tables";
import { WORLD_WAYGATES } from "@brindova/content/waygates/placed";

/**
 * What the content's tables tell a player in English, beside the names that have keys of their own. Whoever shows the
 * words of another table adds them here.
 */
export const TABLE_TEXTS: readonly string[] = [
  ...Object.values(ITEM_CATALOG).flatMap(({ summary, flavor, stats }) => [
    summary,
    flavor,
    ...textsIn(stats),
  ]),
  ...CRAFT_RECIPES.map(({ name }) => name),
  ...Object.values({ ...BUILDING_HIERARCHY, ...INTERIOR_MACHINES }).map(({ purpose }) => purpose),
  ...[
    BARN_RECIPES,
    CITY_ERAS,
    CIVIC_PROJECTS,
    FARM_CRITTERS,
    FLOWER_KIND_TABLE,
    ROOM_FURNISHINGS,
    TUNNEL_CRITTER_ECOLOGY,
  ].flatMap((rows) => Object.values<{ name: string }>(rows).map(({ name }) => name)),
  ...SEA_CAVE_SITES.flatMap(({ name, description }) => [name, description]),
  ...RESOURCE_SOURCES.map(({ searchHint }) => searchHint),
  ...Object.values(SCROLLS_BY_ID).flatMap(({ sourceHint, effectSummary }) => [sourceHint, effectSummary]),
  ...GATHERING_CIRCUITS.flatMap(({ name, atlasRouteHint, downstreamUses, nodes }) => [
    name,
    atlasRouteHint,
    ...downstreamUses,
    ...nodes.flatMap(({ label, actionLabel }) => [label, `${actionLabel}...`]),
  ]),
  // A building as it is placed is called by its own name. Soil has names of its own, and gates stay as they are.
  ...Object.entries(UPGRADE_LADDERS).flatMap(([id, rungs]) =>
    id === "FARM_PLOT" || id === "WAYGATE_PORTAL"
      ? []
      : rungs.filter(({ tier }) => tier > 1).flatMap(({ name, benefit }) => [name, benefit]),
  ),
  ...Object.values(HEART_WORKS).map(({ name }) => name),
  ...textsIn(HEART_BRANCH_GOALS),
  ...WORLD_WAYGATES.flatMap(({ name, islandName }) => [name, islandName]),
  ...SHORE_ENTRY_POINTS.map(({ name }) => name),
  ...HARBOUR_SHORE_LANDINGS.flatMap(({ label, nodes }) => [label, ...nodes.map((node) => node.label)]),
  ...STARTER_ISLAND_DRAGONS.flatMap(({ epithet, territory, behavior }) => [
    epithet,
    territory.areaLabel,
    behavior.spoorLabel,
    behavior.approachHint,
  ]),
  ...Object.values(QUEST_HINT_CANDIDATES).flatMap((candidates) => candidates.map(({ hint }) => hint)),
  ...QUEST_DEFINITIONS.flatMap(textsIn),
  ...[...REPAIR_STATIONS, ...LANTERN_SHOAL_SOCKETS].map(({ label }) => label),
  ...HANGING_GARDEN_FIXTURES.flatMap(({ stations }) =>
    stations.flatMap(({ action, label, result }) => (action.startsWith("BED_") ? [label] : [label, result])),
  ),
  ...OBSERVATORY_ROUTES.map(({ routeTitle }) => routeTitle),
  ...[...PAVILION_COMPONENT_SLOTS, ...PAVILION_OPTICS_SLOTS].map(({ label }) => label),
  ...PAVILION_MIRROR_VARIANTS.flatMap(({ label, clue }) => [label, clue]),
  ...Object.values(HALL_PRESET_LABEL_TEXTS),
];

/** All of a record's texts, however deep, remark by remark. Its ids have no spaces. */
function textsIn(record: unknown): string[] {
  // One string can hold several remarks, so it is cut at each " · ", and a piece without a space
  // is dropped because it can't be told from an id. "Warm · Keeps the rain out" therefore gives
  // only "Keeps the rain out", and an empty string gives nothing. A text of a single word never
  // comes through here: where such a word matters, its field has to be picked by name in the list
  // above, as the names of recipes are.
  if (typeof record === "string") return record.split(" · ").filter((text) => text.includes(" "));
  // Arrays and objects are both walked by their values, in order, and keys are not looked at.
  // Numbers, booleans and undefined end as an empty list. The second half of the test keeps out
  // null, whose type is "object" too and on which Object.values would throw. Visited records are
  // not remembered, so the data must not contain itself.
  return typeof record === "object" && record ? Object.values(record).flatMap(textsIn) : [];
}
