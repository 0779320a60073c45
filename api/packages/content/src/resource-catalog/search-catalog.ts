/*
 * Builds, once at import, the flat list behind the resource search. All groups pass through one
 * helper that fills in the usual picture key and availability, and a group that differs overrides
 * those fields afterwards. Worked materials, flowers and building parts are written by hand, while
 * gems, raw sources, regional parts and crops are derived from their own tables, so changes there
 * carry over. The groups are joined in a fixed order, which is the order of the list.
 */
import { CROP_CATALOG, CROP_IDS } from "../farming/crops";
import { GEM_IDS, GEMS } from "../gems";
import { BASALT_RECIPES, MARSH_RECIPES, REEF_RECIPES } from "../recipes/regional";
import { REGIONAL_CRAFT_ITEM_IDS } from "../regional/ids";
import { deepFreeze } from "../table";
import { RESOURCE_SOURCES } from "./sources";

/**
 * A kind does not tell whether there is an item: Turned Handle and Planter Bed are both
 * components, but only the first has an item id.
 */
export type ResourceSearchKind = "refined" | "component" | "gem" | "raw" | "crop" | "flower" | "processed";

/** Something that a player can ask the resource search for. */
export interface ResourceSearchEntry {
  /**
   * Names the entry, not the item: Timber has the id "timber" and the item id "TIMBER", and a
   * crop's item is what its harvest gives.
   */
  id: string;
  name: string;
  kind: ResourceSearchKind;
  /** Null for what is no item. */
  itemId: string | null;
  /** The key of its picture. */
  assetKey: string;
  /** Whether the game offers it yet. */
  available: boolean;
  searchHint: string;
}

function entry(
  id: string,
  name: string,
  kind: ResourceSearchKind,
  itemId: string | null,
  searchHint: string,
): ResourceSearchEntry {
  return { id, name, kind, itemId, assetKey: id, available: true, searchHint };
}

function notYet(id: string, name: string, searchHint: string): ResourceSearchEntry {
  // The spread has to come first, since the later key wins and turns off the availability that the
  // helper sets.
  return { ...entry(id, name, "component", null, searchHint), available: false };
}

function fromBarn(id: string, name: string): ResourceSearchEntry {
  // One string serves as id, picture key and item id, so it must be a real item id; the catalogue
  // test looks each one up.
  return entry(id, name, "processed", id, "Prepare this recipe beside its physical Barn machine.");
}

// biome-ignore format: an entry a line
const WORKED_MATERIALS = [
  entry("SEASONED_PLANK", "Seasoned Plank", "refined", "SEASONED_PLANK", "Cut 3 Vurozore into 2 planks at the Sawmill Saw (Lv 5)."),
  entry("TURNED_HANDLE", "Turned Handle", "component", "TURNED_HANDLE", "Turn 1 Seasoned Plank into 2 handles at the Sawmill Lathe (Lv 6)."),
  entry("KILN_BRICK", "Kiln Brick", "refined", "KILN_BRICK", "Fire 3 Shorestone into 2 bricks at a Glass Kiln (Lv 9)."),
  entry("TEMPERED_SEA_GLASS", "Tempered Sea-Glass", "refined", "TEMPERED_SEA_GLASS", "Heat 2 Sea-Glass on 1 Kiln Brick at a Glass Kiln (Lv 9)."),
  entry("REFRACTING_LENS", "Refracting Lens", "component", "REFRACTING_LENS", "Shape 1 Tempered Sea-Glass at a Glass Kiln (Lv 9)."),
];

const GEM_ENTRIES = GEM_IDS.map((id) =>
  entry(
    id,
    GEMS[id].name,
    "gem",
    id,
    "A rare bonus from any successful harvest; higher-level sources offer better odds.",
  ),
);

/**
 * Some sources share a picture, so the source's own key replaces the id: driftline-reedfiber is
 * shown with the picture of reedfiber.
 */
const SOURCE_ENTRIES = RESOURCE_SOURCES.map(({ id, name, itemId, assetKey, searchHint }) => ({
  ...entry(id, name, "raw", itemId, searchHint),
  assetKey,
}));

/** Each regional part with the first recipe that makes it. */
function regionalParts(): ResourceSearchEntry[] {
  // The Map both remembers which parts are taken and keeps them in the order found, marsh before
  // basalt before reef, so a later recipe for the same part changes neither its name nor its
  // summary.
  const parts = new Map<string, ResourceSearchEntry>();
  for (const { outputItemId, name, summary } of [...MARSH_RECIPES, ...BASALT_RECIPES, ...REEF_RECIPES]) {
    const isPart = (REGIONAL_CRAFT_ITEM_IDS as readonly string[]).includes(outputItemId);
    if (!isPart || parts.has(outputItemId)) continue;
    parts.set(outputItemId, entry(outputItemId, name, "component", outputItemId, summary));
  }
  return [...parts.values()];
}

const CROP_ENTRIES = CROP_IDS.map((id) => {
  const { name, harvestItemId } = CROP_CATALOG[id];
  const hint = `Grow ${name} from its seeds in a Farm Plot. Harvest the recognizable mature plant.`;
  return entry(id, name, "crop", harvestItemId, hint);
});

// biome-ignore format: an entry a line
const GARDEN_AND_BUILDING = [
  entry("sea-aster", "Sea Aster", "flower", null, "Learn at the public Cultivation bench, then grow in your Garden Bed."),
  entry("sunfoil", "Sunfoil", "flower", null, "Complete the four Shorestone circuit stops, then grow in your Garden Bed."),
  entry("coral-bell", "Coral Bell", "flower", null, "Take the free Lightcraft lesson or finish the first Observatory, then grow in your Garden Bed."),
  entry("sun-aster", "Sun Aster", "flower", null, "Combine Sea Aster and Sunfoil at a cultivation bench."),
  entry("coral-aster", "Coral Aster", "flower", null, "Combine Sea Aster and Coral Bell at a cultivation bench."),
  entry("sunset-bell", "Sunset Bell", "flower", null, "Combine Sunfoil and Coral Bell at a cultivation bench."),
  entry("timber", "Timber", "refined", "TIMBER", "Prepare Vurozore at the Workshop."),
  entry("brick", "Brick", "refined", "BRICK", "Fire Seaclay and Shorestone at the Kiln."),
  entry("lenspane", "Lenspane", "refined", "LENSPANE", "Prepare Vudadorov and Shorestone at a public Optics & Brass Bench."),
  entry("planter-bed", "Planter Bed", "component", null, "Fit Timber, Brick and Seaclay at the public Cultivation bench."),
];

/**
 * The test relies on this order: it expects SEASONED_PLANK first and STARBLOOM_TART last.
 */
export const RESOURCE_SEARCH_CATALOG: readonly ResourceSearchEntry[] = deepFreeze([
  ...WORKED_MATERIALS,
  ...GEM_ENTRIES,
  ...SOURCE_ENTRIES,
  ...regionalParts(),
  ...CROP_ENTRIES,
  ...GARDEN_AND_BUILDING,
  notYet("frame", "Frame", "Fit Timber and Reedbinding at the Workshop."),
  notYet("footing", "Footing", "Fit Brick and Shorestone at the Kiln."),
  notYet("lens-assembly", "Lens Assembly", "Fit Lenspane and Timber at a public Optics & Brass Bench."),
  fromBarn("FARM_FLOUR", "Coastal Flour"),
  fromBarn("FERTILIZER", "Rich Fertilizer"),
  fromBarn("SEASALT_RATION", "Seasalt Ration"),
  fromBarn("FARMER_FEAST", "Farmer’s Feast"),
  fromBarn("HARBOR_CHOWDER", "Harbor Chowder"),
  fromBarn("CINDER_TONIC", "Cinder Tonic"),
  fromBarn("STARBLOOM_TART", "Starbloom Tart"),
]);
