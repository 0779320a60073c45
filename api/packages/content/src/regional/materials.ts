/*
 * Expands a compact price list into item definitions for the raw materials of the outer regions.
 * `MATERIALS` holds one tuple for each id, and `regionalMaterial` fills in what they have in
 * common, so a new material needs an id in `ids.ts` and one row here.
 */
import type { ItemDefinition } from "../items/types";
import { tableOf } from "../table";
import { REGIONAL_MATERIAL_IDS } from "./ids";

/**
 * The union of the listed ids; it makes `MATERIALS` fail to compile when a row is missing or has
 * an unknown key.
 */
type MaterialId = (typeof REGIONAL_MATERIAL_IDS)[number];

/** What the regions beyond the starting coast yield: name, selling price and use. */
// biome-ignore format: a material a line
const MATERIALS: Record<MaterialId, readonly [name: string, sellPrice: number, summary: string]> = {
  MARSH_TIMBER:     ["Marsh Timber", 5, "Water-hardened timber for the Marshwood Axe."],
  BOG_IRON_ORE:     ["Bog Iron Ore", 7, "Rust-red iron nodules for forging the Marshwood Axe."],
  AMBER_RESIN:      ["Amber Resin", 16, "Honey-coloured resin that seals Marshwood Axe fittings."],
  HIGHLAND_GRANITE: ["Highland Granite", 9, "Dense granite for Cliffweave Pack fastenings."],
  CLIFF_CEDAR:      ["Cliff Cedar", 8, "Light, supple cedar for a Cliffweave Pack frame."],
  GALE_PLUME:       ["Gale Plume", 10, "Windwoven plumes for the Cliffweave Pack."],
  BASALT_CORE:      ["Basalt Core", 12, "Heat-resistant volcanic stone for the Basalt Pick."],
  OBSIDIAN_SHARD:   ["Obsidian Shard", 24, "Sharp volcanic glass for the Basalt Pick cutting edge."],
  CINDER_HARDWOOD:  ["Cinder Hardwood", 11, "Fire-hardened timber for a Basalt Pick haft."],
  PRISM_GLASS:      ["Prism Glass", 30, "Refractive reef glass for the Reef Survey Lantern."],
  SUN_CORAL:        ["Sun Coral", 15, "Porous golden coral for a Reef Survey Lantern mounting."],
  SILK_KELP:        ["Silk Kelp", 14, "Fine luminous cordage for a Reef Survey Lantern sling."],
  STARLIGHT_QUARTZ: ["Starlight Quartz", 19, "Pale crystal for the Aether Spyglass optical assembly."],
  AETHER_WAKEGLASS: ["Aether Wakeglass", 38, "Sea-starlight glass for an Aether Spyglass lens."],
};

function regionalMaterial(id: MaterialId): ItemDefinition {
  // Read by position, so the order must match the tuple: name, selling price, summary.
  const [name, sellPrice, summary] = MATERIALS[id];
  // Bog Iron Ore, at 7, costs 14 and shows "Value: 7 Crowns". The price line follows the row, but
  // the stack and weight lines in `stats` are fixed text, so a change to `maxStack` or `weight`
  // needs them edited too.
  return {
    id,
    name,
    category: "material",
    kind: "material",
    rarity: "uncommon",
    maxStack: 100,
    weight: 1,
    buyPrice: 2 * sellPrice,
    sellPrice,
    summary,
    flavor: "A distinct material gathered from its named coastal source.",
    stats: ["Stack: 100", "Weight: 1 per 10 stacked", `Value: ${sellPrice} Crowns`],
  };
}

/**
 * Takes its order from `REGIONAL_MATERIAL_IDS`, the first part of the order that the regional
 * catalogue must keep.
 */
export const REGIONAL_MATERIALS = tableOf(REGIONAL_MATERIAL_IDS, regionalMaterial);
