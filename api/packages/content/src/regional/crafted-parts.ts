/*
 * Builds the catalogue rows for crafted regional goods, in three tables: marsh, basalt and reef.
 * Plain parts give their own name and text to `regionalCraftItem`. Fittings go through
 * `fittingItem`, which takes both from `REGIONAL_FITTINGS` and then calls the same builder, so the
 * two kinds differ only in where their words come from. `parts` ties each table to its id list at
 * compile time, and `items.ts` later merges the three tables.
 */
import type { ItemDefinition } from "../items/types";
import { table } from "../table";
import { REGIONAL_FITTINGS, type RegionalFittingId } from "./fittings";
import type { BASALT_CRAFT_ITEM_IDS, MARSH_CRAFT_ITEM_IDS, REEF_CRAFT_ITEM_IDS } from "./ids";

/**
 * The id lists are constant tuples, so indexing them by `number` gives a union of their literal
 * strings. An id added to a list in `ids.ts` therefore stops the matching table below from
 * compiling until it has a row. The lists are needed only as types here, hence the type-only
 * import.
 */
type MarshPartId = (typeof MARSH_CRAFT_ITEM_IDS)[number];
type BasaltPartId = (typeof BASALT_CRAFT_ITEM_IDS)[number];
type ReefPartId = (typeof REEF_CRAFT_ITEM_IDS)[number];
/**
 * Fitting ids belong to this union too, since the craft lists hold them beside the plain parts.
 * `fittingItem` relies on that: it passes a `RegionalFittingId` where this type is expected, so a
 * fitting that is in none of the three craft lists fails to compile.
 */
type CraftedPartId = MarshPartId | BasaltPartId | ReefPartId;

/**
 * The id has to be written twice in a row, once as the key and once as this argument. The types
 * check each against the allowed ids but do not compare them with each other, so change both
 * together when a row is copied or renamed. `weight` may be left out for parts that weigh 1.
 */
export function regionalCraftItem(
  id: CraftedPartId,
  name: string,
  summary: string,
  sellPrice: number,
  weight = 1,
): ItemDefinition {
  // The buying price is derived, so a row states only what the part sells for: Reedfiber sells for
  // 3 and costs 6, Marsh Frame sells for 12 and costs 24. The one text serves as both `summary`
  // and `flavor`, and `stats` stays empty, so anything the player should read about a part has to
  // be in that text.
  return {
    id,
    name,
    category: "material",
    kind: "material",
    rarity: "common",
    maxStack: 100,
    weight,
    buyPrice: 2 * sellPrice,
    sellPrice,
    summary,
    flavor: summary,
    stats: [],
  };
}

/** A fitting in the bag. */
function fittingItem(id: RegionalFittingId, sellPrice: number, weight: number): ItemDefinition {
  // Name and effect are read from the fitting itself, so the item in the bag and the fitting on
  // the structure cannot drift apart. `MARSH_CANOPY` becomes "Marsh Rain Canopy", described as
  // "Waters crops when you plant them.", selling for 28 and costing 56.
  const { name, effect } = REGIONAL_FITTINGS[id];
  return regionalCraftItem(id, name, effect, sellPrice, weight);
}

/**
 * The type argument at each call names the ids that the table must cover. A missing row or a key
 * from another region's list is then a compile error, which a plain object passed to `table`
 * without this parameter would not give.
 */
const parts = <Ids extends CraftedPartId>(rows: Record<Ids, ItemDefinition>) => table(rows);

// biome-ignore format: a part a line
export const MARSH_CRAFT_ITEMS = parts<MarshPartId>({
  REEDFIBER:            regionalCraftItem("REEDFIBER", "Reedfiber", "Cut from reed beds in Sedge Basin. Weave, lash or compost it.", 3),
  SEACLAY:              regionalCraftItem("SEACLAY", "Seaclay", "Dug from dry marsh banks. Use it in brick, compost or rain catchments.", 3),
  REEDBINDING:          regionalCraftItem("REEDBINDING", "Reedbinding", "Braided marsh reeds for fasteners, canvas and pack straps.", 5),
  MARSH_FRAME:          regionalCraftItem("MARSH_FRAME", "Marsh Frame", "Water-resistant joinery for launches and rain covers.", 12, 2),
  BOG_FASTENING:        regionalCraftItem("BOG_FASTENING", "Bog Fastening", "Forged fasteners for a launch frame, waymark or braced lookout.", 5),
  MARSH_SEALED_FITTING: regionalCraftItem("MARSH_SEALED_FITTING", "Marsh Sealed Fitting", "Resin-sealed timber and iron for rain covers, windbreaks and hull joints.", 15, 2),
  CLIFF_LIGHT_FRAME:    regionalCraftItem("CLIFF_LIGHT_FRAME", "Cliff Light Frame", "Braced cedar for a pack, wind canopy or lookout.", 18, 2),
  GRANITE_BASE:         regionalCraftItem("GRANITE_BASE", "Granite Base", "Kiln-set granite footing for windbreaks and lookouts.", 17, 3),
  MARSH_CANOPY:         fittingItem("MARSH_CANOPY", 28, 3),
  CLIFF_CANOPY:         fittingItem("CLIFF_CANOPY", 30, 3),
  GRANITE_WINDBREAK:    fittingItem("GRANITE_WINDBREAK", 28, 3),
  MARSH_WAYMARK:        fittingItem("MARSH_WAYMARK", 20, 2),
  GRANITE_LOOKOUT:      fittingItem("GRANITE_LOOKOUT", 33, 3),
});

// biome-ignore format: a part a line
export const BASALT_CRAFT_ITEMS = parts<BasaltPartId>({
  BASALT_HEARTH_TILE:      regionalCraftItem("BASALT_HEARTH_TILE", "Basalt Hearth Tile", "Kiln-fired basalt and clay hearth tile for heat-safe linings and benches.", 22, 2),
  OBSIDIAN_CUTTING_INSERT: regionalCraftItem("OBSIDIAN_CUTTING_INSERT", "Obsidian Cutting Insert", "Precision volcanic glass insert for picks, optics and hooded lanterns.", 28),
  THERMAL_HOUSING:         regionalCraftItem("THERMAL_HOUSING", "Thermal Housing", "Heat-resistant basalt, cinder hardwood and obsidian housing for thermal assemblies.", 48, 3),
  CINDER_CERAMIC_LINER:    regionalCraftItem("CINDER_CERAMIC_LINER", "Cinder Ceramic Liner", "Kiln-cured ceramic and hardwood liner that holds steady warmth without upkeep.", 42, 2),
  THERMAL_COLD_FRAME:      fittingItem("THERMAL_COLD_FRAME", 68, 3),
  THERMAL_HEARTH_BENCH:    fittingItem("THERMAL_HEARTH_BENCH", 74, 3),
  OBSIDIAN_SURVEY_OPTIC:   fittingItem("OBSIDIAN_SURVEY_OPTIC", 78, 3),
  THERMAL_LANTERN_HOOD:    fittingItem("THERMAL_LANTERN_HOOD", 84, 3),
});

// biome-ignore format: a part a line
export const REEF_CRAFT_ITEMS = parts<ReefPartId>({
  CORAL_PLANTING_MOUNT:    regionalCraftItem("CORAL_PLANTING_MOUNT", "Coral Planting Mount", "Porous kiln-set sun coral and seaclay mount for reef cold beds, lanterns and survey optics.", 26, 2),
  PRISM_OPTIC_BLANK:       regionalCraftItem("PRISM_OPTIC_BLANK", "Prism Optic Blank", "Annealed refractive prism blank fired on a kiln brick for diffusers, survey optics and lanterns.", 38),
  SILK_KELP_RIGGING:       regionalCraftItem("SILK_KELP_RIGGING", "Silk Kelp Rigging", "Flexible luminous kelp cordage braided with reedbinding for diffusers, trellises and waymarks.", 24),
  REEF_DIFFUSER:           regionalCraftItem("REEF_DIFFUSER", "Reef Diffuser", "Fixed-angle diffuse reef optical assembly for approved lighting sockets, survey optics and lanterns.", 96, 2),
  QUARTZ_CALIBRATION_RING: regionalCraftItem("QUARTZ_CALIBRATION_RING", "Quartz Calibration Ring", "Precision-ground Starlight Quartz ring bedded on an ordinary lenspane for shoal optics and spyglasses.", 44),
  STARLIGHT_MOUNT:         regionalCraftItem("STARLIGHT_MOUNT", "Starlight Mount", "Stable Starlight Quartz and Aether Wakeglass optical mount for calibration lookouts, waymarks and spyglasses.", 112, 2),
  REEF_DIFFUSER_LANTERN:   fittingItem("REEF_DIFFUSER_LANTERN", 148, 3),
  REEF_SURVEY_OPTIC:       fittingItem("REEF_SURVEY_OPTIC", 185, 3),
  CORAL_SHADE_TRELLIS:     fittingItem("CORAL_SHADE_TRELLIS", 162, 3),
  STARLIGHT_SHOALS_OPTIC:  fittingItem("STARLIGHT_SHOALS_OPTIC", 265, 3),
  STARLIGHT_WAYMARK:       fittingItem("STARLIGHT_WAYMARK", 198, 2),
});
