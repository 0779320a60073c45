/*
 * Lists what a farm barn can make: each row turns a few goods into a number of one item, from a
 * certain level on and in some cases only with a scroll. Rows feed one another, since flour milled
 * here goes into the feast, the chowder, the tart and the hearth provisions, and threshing turns a
 * crop back into seeds for the plots. The farming test looks up each item id in the item catalog
 * and matches the scrolls in both directions, so a new row may need entries there as well.
 */
import { type Ingredient, needs } from "../recipes/types";
import { deepFreeze } from "../table";

/** The station of barn recipes. It is a building, not a machine. */
export const FARM_BARN_STATION = "FARM_BARN";

/** The most of one recipe that a barn makes at once. */
export const BARN_MAX_BATCH = 20;

/**
 * One round of work at the barn. Costs add up through the rows: the chowder asks for 1 flour and 1
 * sea oat, and as that flour takes 2 sea oats to mill, 2 bowls cost 3 sea oats and 2 cliff roots
 * in the end.
 */
export interface BarnRecipe {
  /**
   * A scroll names its recipe by this id in unlocksBarnRecipeId, so renaming one here without the
   * other breaks the pair.
   */
  id: string;
  /**
   * Names the work rather than the product: the hearth provisions hand out the same FARMER_FEAST
   * as the feast does.
   */
  name: string;
  /**
   * The rows aren't sorted by this. The six recipes for seeds ask for the same level as planting
   * their crop does, for example 6 for the cliff root, so the two tables should move together.
   */
  minLevel: number;
  /**
   * Set by hand for each row, from 18 for threshing sea oats to 190 for the quartz compost; no
   * formula ties it to the level.
   */
  xpReward: number;
  /** The scroll that must be known. */
  requiredScrollId?: string;
  /**
   * Built by needs from a map of item id to amount, so one item can't stand in a recipe twice.
   */
  inputs: readonly Ingredient[];
  /**
   * Not unique among the recipes: six rows make FERTILIZER and two make FARMER_FEAST. Look a
   * recipe up by its id, never by what it makes.
   */
  outputItemId: string;
  /**
   * Counts items for one round. Each threshing row gives 2 seed packets for 1 crop, while the
   * fertilizer rows range from 2 to 8.
   */
  outputQty: number;
  /**
   * Plain text that repeats amounts from the row, such as the 2 grains for flour, so it has to be
   * edited along with inputs and outputQty. The effects it quotes, such as health and stamina,
   * aren't set in this table.
   */
  summary: string;
}

// biome-ignore format: a recipe a line
export const BARN_RECIPES: readonly BarnRecipe[] = deepFreeze<BarnRecipe[]>([
  { id: "barn-mill-flour", name: "Mill Coastal Flour Sack", minLevel: 1, xpReward: 26, inputs: needs({ CROP_SEA_OAT: 2 }), outputItemId: "FARM_FLOUR", outputQty: 1, summary: "Grind 2 Sea-Oat Grain into fine Coastal Flour for baking and market trade." },
  { id: "barn-compost-fertilizer", name: "Mix Kelp & Straw Fertilizer", minLevel: 1, xpReward: 24, inputs: needs({ COASTAL_FIBER: 1, VUROZORE: 1 }), outputItemId: "FERTILIZER", outputQty: 2, summary: "Compost kelp and wood shavings into 2 Rich Fertilizer (+1 yield & +25% growth speed)." },
  { id: "barn-reed-compost", name: "Marsh Compost", minLevel: 8, xpReward: 28, inputs: needs({ REEDFIBER: 1, SEACLAY: 1 }), outputItemId: "FERTILIZER", outputQty: 2, summary: "Mix marsh reeds and tidal clay into 2 Rich Fertilizer." },
  { id: "barn-thresh-sea-oat-seeds", name: "Thresh Sea-Oat Seed Packets", minLevel: 1, xpReward: 18, inputs: needs({ CROP_SEA_OAT: 1 }), outputItemId: "SEED_SEA_OAT", outputQty: 2, summary: "Thresh 1 harvested Sea-Oat Grain into 2 plantable seed packets." },
  { id: "barn-thresh-berry-seeds", name: "Extract Marsh Berry Seeds", minLevel: 3, xpReward: 26, inputs: needs({ CROP_MARSH_BERRY: 1 }), outputItemId: "SEED_MARSH_BERRY", outputQty: 2, summary: "Extract 2 Sweet Marsh Berry seed packets from 1 harvested berry cluster." },
  { id: "barn-thresh-root-seeds", name: "Split Cliff Root Cuttings", minLevel: 6, xpReward: 36, inputs: needs({ CROP_CLIFF_ROOT: 1 }), outputItemId: "SEED_CLIFF_ROOT", outputQty: 2, summary: "Prepare 2 Highland Cliff Root seed cuttings from 1 harvested tuber." },
  { id: "barn-thresh-pepper-seeds", name: "Dry Volcanic Pepper Seeds", minLevel: 10, xpReward: 50, inputs: needs({ CROP_VOLCANIC_PEPPER: 1 }), outputItemId: "SEED_VOLCANIC_PEPPER", outputQty: 2, summary: "Dry 2 Cinder Volcanic Pepper seed packets from 1 harvested pepper." },
  { id: "barn-thresh-melon-seeds", name: "Clean Luminous Melon Seeds", minLevel: 15, xpReward: 70, inputs: needs({ CROP_LUMINOUS_MELON: 1 }), outputItemId: "SEED_LUMINOUS_MELON", outputQty: 2, summary: "Prepare 2 Luminous Reef Melon seed packets from 1 harvested melon." },
  { id: "barn-thresh-starbloom-seeds", name: "Winnow Starbloom Seed Grain", minLevel: 20, xpReward: 95, inputs: needs({ CROP_STARBLOOM: 1 }), outputItemId: "SEED_STARBLOOM", outputQty: 2, summary: "Winnow 2 mythic Starbloom Golden Wheat seed packets." },
  { id: "barn-farmer-feast", name: "Bake Golden Farmer’s Feast", minLevel: 3, xpReward: 55, inputs: needs({ FARM_FLOUR: 1, CROP_MARSH_BERRY: 1 }), outputItemId: "FARMER_FEAST", outputQty: 2, summary: "Bake 2 artisan farmhouse loaves (+85 HP, +95 Stamina & 90s Sea Vigor)." },
  { id: "barn-bulk-kelp-fertilizer", name: "Brew Rich Kelp Mulch Batch", minLevel: 4, xpReward: 42, requiredScrollId: "SCROLL_FORMULA_KELP_MULCH", inputs: needs({ COASTAL_FIBER: 1, CROP_MARSH_BERRY: 1, VUROZORE: 1 }), outputItemId: "FERTILIZER", outputQty: 5, summary: "Compost an expanded 5-packet batch of Rich Kelp Fertilizer." },
  { id: "barn-harbor-chowder", name: "Simmer Harbor Root Chowder", minLevel: 6, xpReward: 68, requiredScrollId: "SCROLL_FORMULA_HARBOR_CHOWDER", inputs: needs({ FARM_FLOUR: 1, CROP_CLIFF_ROOT: 2, CROP_SEA_OAT: 1 }), outputItemId: "HARBOR_CHOWDER", outputQty: 2, summary: "Simmer 2 bowls of Harbor Chowder (+28 HP, +48 Stamina & 60s Sea Vigor)." },
  { id: "barn-cinder-tonic", name: "Distill Volcanic Cinder Tonic", minLevel: 10, xpReward: 90, requiredScrollId: "SCROLL_FORMULA_PEPPER_TONIC", inputs: needs({ CROP_VOLCANIC_PEPPER: 2, CROP_CLIFF_ROOT: 1 }), outputItemId: "CINDER_TONIC", outputQty: 2, summary: "Distill 2 flasks of Cinder Tonic (+12 HP, +65 Stamina & 75s Sea Vigor)." },
  { id: "barn-starbloom-tart", name: "Bake Twilight Starbloom Tart", minLevel: 14, xpReward: 130, requiredScrollId: "SCROLL_FORMULA_STARBLOOM_TART", inputs: needs({ FARM_FLOUR: 2, CROP_STARBLOOM: 1, CROP_LUMINOUS_MELON: 1 }), outputItemId: "STARBLOOM_TART", outputQty: 2, summary: "Bake 2 Starbloom Tarts (+50 HP, +80 Stamina & 90s Sea Vigor)." },
  { id: "barn-volcanic-compost", name: "Blend Volcanic Ash Compost", minLevel: 27, xpReward: 110, inputs: needs({ BASALT_CORE: 1, CINDER_HARDWOOD: 1, SEACLAY: 1 }), outputItemId: "FERTILIZER", outputQty: 5, summary: "Blend basalt rock dust, hardwood ash and seaclay into 5 Rich Fertilizer." },
  { id: "barn-hearth-provisions", name: "Bake Cinder Hearth Provisions", minLevel: 29, xpReward: 135, inputs: needs({ FARM_FLOUR: 2, CROP_VOLCANIC_PEPPER: 2, CROP_MARSH_BERRY: 1 }), outputItemId: "FARMER_FEAST", outputQty: 3, summary: "Bake 3 spiced hearth loaves (+85 HP, +95 Stamina & 90s Sea Vigor each)." },
  { id: "barn-reef-kelp-mulch", name: "Blend Reef Coral & Kelp Mulch", minLevel: 36, xpReward: 155, inputs: needs({ SUN_CORAL: 1, SILK_KELP: 1 }), outputItemId: "FERTILIZER", outputQty: 6, summary: "Blend porous sun coral dust and luminous silk kelp into 6 Rich Fertilizer." },
  { id: "barn-shoals-mineral-compost", name: "Blend Shoals Quartz Compost", minLevel: 42, xpReward: 190, inputs: needs({ STARLIGHT_QUARTZ: 1, SILK_KELP: 1, CROP_STARBLOOM: 1 }), outputItemId: "FERTILIZER", outputQty: 8, summary: "Blend fine shoals quartz grit, silk kelp and starbloom chaff into 8 Rich Fertilizer." },
]);
