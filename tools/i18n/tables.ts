import { UPGRADE_LADDERS } from "@brindova/content/buildings/ladders";
import { HALL_PRESET_LABEL_TEXTS } from "@brindova/content/community-hall";
import { STARTER_ISLAND_DRAGONS } from "@brindova/content/dragons/roster";
import { HANGING_GARDEN_FIXTURES } from "@brindova/content/expeditions/hanging-garden";
import { LANTERN_SHOAL_SOCKETS } from "@brindova/content/expeditions/lantern-shoal";
import { OBSERVATORY_ROUTES } from "@brindova/content/expeditions/observatory";
import { REPAIR_STATIONS } from "@brindova/content/expeditions/observatory-controls";
import { GATHERING_CIRCUITS } from "@brindova/content/gathering-circuits/data";
import { HEART_BRANCH_GOALS, HEART_WORKS } from "@brindova/content/heart-works";
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import {
  PAVILION_COMPONENT_SLOTS,
  PAVILION_MIRROR_VARIANTS,
  PAVILION_OPTICS_SLOTS,
} from "@brindova/content/pavilion";
import { QUEST_DEFINITIONS } from "@brindova/content/quests/definitions";
import { QUEST_HINT_CANDIDATES } from "@brindova/content/quests/hints";
import { CRAFT_RECIPES } from "@brindova/content/recipes/lookup";
import { SCROLLS_BY_ID } from "@brindova/content/scrolls/catalog";
import { SHORE_ENTRY_POINTS } from "@brindova/content/shore-entries";
import { HARBOUR_SHORE_LANDINGS } from "@brindova/content/shore-landings";
import { WORLD_WAYGATES } from "@brindova/content/waygates/placed";

/**
 * What the content's tables tell a player in English, beside the names that have keys of their own. Whoever shows the
 * words of another table adds them here.
 */
export const TABLE_TEXTS: readonly string[] = [
  ...Object.values(ITEM_CATALOG).flatMap(({ summary, stats }) => [summary, ...textsIn(stats)]),
  ...CRAFT_RECIPES.map(({ name }) => name),
  ...Object.values(SCROLLS_BY_ID).map(({ sourceHint }) => sourceHint),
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
  if (typeof record === "string") return record.split(" · ").filter((text) => text.includes(" "));
  return typeof record === "object" && record ? Object.values(record).flatMap(textsIn) : [];
}
