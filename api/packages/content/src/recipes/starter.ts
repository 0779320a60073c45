/*
 * Holds the starter recipes as plain data in three lists, which are joined at the end into one
 * frozen list for the lookup functions. The lists feed one another by item id alone: 3 Vurozore
 * are sawn into 2 planks, 1 plank is turned into 2 handles, and planks and handles go into the
 * mallet and the launch. Order carries meaning, since a search by output takes the first match.
 * Three workshop recipes make an item that the first list already makes, by a route that uses less
 * of a raw material. The lanterns are generated from the gem ids, so their number and order follow
 * that list.
 */
import { GEM_IDS, GEMS, withArticle } from "../gems";
import { deepFreeze } from "../table";
import { needs, type Recipe } from "./types";

/** What the materials of the starting coast make, in the order in which it is listed. */

// biome-ignore format: a recipe a line
const TOOLS_AND_GEAR: readonly Recipe[] = [
  { id: "vurozore-bow", name: "Vurozore Bow", outputItemId: "VUROZORE_BOW", outputQty: 1, minLevel: 1, xpReward: 16, category: "gear", requiredMachine: "MACHINE_WORKBENCH", inputs: needs({ VUROZORE: 3, COASTAL_FIBER: 2 }), summary: "Shape a coastal bow for longer shots." },
  { id: "coast-arrows", name: "Coast Arrows", outputItemId: "COAST_ARROW", outputQty: 4, minLevel: 1, xpReward: 5, category: "gear", requiredMachine: "MACHINE_WORKBENCH", inputs: needs({ VUROZORE: 1, SHORESTONE: 1 }), summary: "Make four arrows for the Vurozore Bow." },
  { id: "throwing-knives", name: "Throwing Knives", outputItemId: "THROWING_KNIFE", outputQty: 3, minLevel: 1, xpReward: 5, category: "gear", requiredMachine: "MACHINE_WORKBENCH", inputs: needs({ SHORESTONE: 1, COASTAL_FIBER: 1 }), summary: "Make three knives for quick throws." },
  { id: "craft-seasalt-ration", name: "Hardtack & Berries", outputItemId: "SEASALT_RATION", outputQty: 2, minLevel: 1, xpReward: 22, category: "provisions", requiredMachine: "MACHINE_WORKBENCH", inputs: needs({ VUROZORE: 1, COASTAL_FIBER: 1 }), summary: "Bake 2 travel rations (+35 HP, +45 Stamina, +12% speed for 45s)." },
  { id: "craft-stone-hatchet", name: "Stone Hatchet", outputItemId: "STONE_HATCHET", outputQty: 1, minLevel: 1, xpReward: 28, category: "tools", requiredMachine: "MACHINE_WORKBENCH", inputs: needs({ VUROZORE: 2, SHORESTONE: 2 }), summary: "Main-hand woodcutting hatchet (+1 STR, faster Vurozore felling)." },
  { id: "craft-stone-chisel", name: "Stone Chisel", outputItemId: "STONE_CHISEL", outputQty: 1, minLevel: 1, xpReward: 28, category: "tools", requiredMachine: "MACHINE_WORKBENCH", inputs: needs({ VUROZORE: 1, SHORESTONE: 3 }), summary: "Main-hand stoneworking chisel (+1 CRF, faster Shorestone chipping)." },
  { id: "craft-build-mallet", name: "Shipwright Mallet", outputItemId: "BUILD_MALLET", outputQty: 1, minLevel: 2, xpReward: 36, category: "tools", requiredMachine: "MACHINE_WORKBENCH", inputs: needs({ VUROZORE: 3, SHORESTONE: 2 }), summary: "Main-hand framing mallet (+1 CRF, speeds up construction)." },
  { id: "craft-camp-lantern", name: "Harbor Camp Lantern", outputItemId: "CAMP_LANTERN", outputQty: 1, minLevel: 2, xpReward: 40, category: "gear", requiredMachine: "MACHINE_LOOM", inputs: needs({ VUROZORE: 2, VUDADOROV: 1 }), summary: "Off-hand brass lantern (+2 PER, improves Coastal Exchange barter)." },
  { id: "craft-driftwood-pouch", name: "Castaway Canvas Pouch", outputItemId: "DRIFTWOOD_POUCH", outputQty: 1, minLevel: 1, xpReward: 32, category: "gear", requiredMachine: "MACHINE_LOOM", inputs: needs({ VUROZORE: 3, SHORESTONE: 1 }), summary: "Pack upgrade (+1 END, +6 Inventory Slots, +12 Carry Capacity)." },
  { id: "craft-rope-satchel", name: "Woven Rope Satchel", outputItemId: "ROPE_SATCHEL", outputQty: 1, minLevel: 3, xpReward: 48, category: "gear", requiredMachine: "MACHINE_LOOM", inputs: needs({ VUROZORE: 4, SHORESTONE: 2 }), summary: "Pack upgrade (+2 END, +12 Inventory Slots, +24 Carry Capacity)." },
  { id: "craft-seafarer-pack", name: "Seafarer Rucksack", outputItemId: "SEAFARER_PACK", outputQty: 1, minLevel: 6, xpReward: 68, category: "gear", requiredMachine: "MACHINE_LOOM", inputs: needs({ VUROZORE: 6, SHORESTONE: 4, VUDADOROV: 1 }), summary: "Expedition rucksack (+3 END, +18 Inventory Slots, +40 Carry Capacity)." },
  { id: "craft-wayfarer-trunk-pack", name: "Wayfarer Expedition Pack", outputItemId: "WAYFARER_TRUNK_PACK", outputQty: 1, minLevel: 10, xpReward: 96, category: "gear", requiredMachine: "MACHINE_LOOM", inputs: needs({ VUROZORE: 10, SHORESTONE: 8, VUDADOROV: 3 }), summary: "Master expedition pack (+4 END, +1 STR, +24 Inventory Slots to 48 max, +60 Carry Capacity)." },
  { id: "craft-iron-axe", name: "Salt-Iron Woodsman Axe", outputItemId: "IRON_AXE", outputQty: 1, minLevel: 3, xpReward: 64, category: "tools", requiredMachine: "MACHINE_FORGE", inputs: needs({ VUROZORE: 4, SHORESTONE: 5, COASTAL_FIBER: 1 }), summary: "Tier 2 masterwork axe (+2 STR, +1 AGI, faster Vurozore felling)." },
  { id: "craft-spyglass", name: "Brass Harbor Spyglass", outputItemId: "SPYGLASS", outputQty: 1, minLevel: 5, xpReward: 82, category: "gear", requiredMachine: "MACHINE_OPTICS", inputs: needs({ VUDADOROV: 3, SHORESTONE: 3, VUROZORE: 2 }), summary: "Rare off-hand optic (+3 PER, +1 AGI, improves Coastal Exchange barter)." },
  { id: "craft-farming-hoe", name: "Tiller’s Iron Hoe", outputItemId: "FARMING_HOE", outputQty: 1, minLevel: 1, xpReward: 30, category: "tools", requiredMachine: "MACHINE_WORKBENCH", inputs: needs({ VUROZORE: 2, SHORESTONE: 2 }), summary: "Main-hand farming hoe (+2 CRF, +1 END, +15% farm & build speed)." },
  { id: "craft-watering-can", name: "Copper Watering Can", outputItemId: "WATERING_CAN", outputQty: 1, minLevel: 2, xpReward: 38, category: "tools", requiredMachine: "MACHINE_FORGE", inputs: needs({ SHORESTONE: 3, VUROZORE: 1, VUDADOROV: 1 }), summary: "Off-hand watering can (+2 END, +1 PER, waters planted crops for +35% growth)." },
  { id: "craft-harvest-scythe", name: "Sea-Steel Harvest Scythe", outputItemId: "HARVEST_SCYTHE", outputQty: 1, minLevel: 6, xpReward: 90, category: "tools", requiredMachine: "MACHINE_FORGE", inputs: needs({ VUROZORE: 4, SHORESTONE: 5, VUDADOROV: 2 }), summary: "Masterwork scythe (+2 STR, +2 AGI, +2 CRF, +1 bonus crop harvest yield)." },
  { id: "craft-fertilizer", name: "Rich Kelp Fertilizer", outputItemId: "FERTILIZER", outputQty: 2, minLevel: 1, xpReward: 24, category: "provisions", requiredMachine: "MACHINE_WORKBENCH", inputs: needs({ COASTAL_FIBER: 1, VUROZORE: 1 }), summary: "Compost 2 Rich Kelp Fertilizer packets (+25% crop growth speed & +1 yield)." },
  { id: "craft-oak-mallet", name: "Oak Joiner Mallet", outputItemId: "OAK_MALLET", outputQty: 1, minLevel: 5, xpReward: 74, category: "tools", requiredMachine: "MACHINE_WORKBENCH", requiredScrollId: "SCROLL_RECIPE_CARPENTER_MALLET", inputs: needs({ VUROZORE: 5, SHORESTONE: 2, COASTAL_FIBER: 2 }), summary: "Balanced oak framing mallet (+3 CRF, +1 END, +30% construction speed)." },
  { id: "craft-wayfarer-lantern", name: "Wayfarer Storm Lantern", outputItemId: "WAYFARER_LANTERN", outputQty: 1, minLevel: 7, xpReward: 92, category: "gear", requiredMachine: "MACHINE_LOOM", requiredScrollId: "SCROLL_RECIPE_OILSKIN_LANTERN", inputs: needs({ VUROZORE: 2, COASTAL_FIBER: 5, VUDADOROV: 2 }), summary: "Oilskin storm lantern & sling (+2 AGI, +2 PER, improves Coastal Exchange barter)." },
  { id: "craft-seasteel-pick", name: "Seasteel Quarry Pick", outputItemId: "SEASTEEL_PICK", outputQty: 1, minLevel: 10, xpReward: 120, category: "tools", requiredMachine: "MACHINE_FORGE", requiredScrollId: "SCROLL_RECIPE_SEASTEEL_PICK", inputs: needs({ SHORESTONE: 7, VUROZORE: 3, VUDADOROV: 2 }), summary: "Quenched coastal-steel pickaxe (+3 STR, +2 CRF, 1.45x Shorestone speed)." },
  { id: "craft-prism-spyglass", name: "Prism Range Spyglass", outputItemId: "PRISM_SPYGLASS", outputQty: 1, minLevel: 14, xpReward: 155, category: "gear", requiredMachine: "MACHINE_OPTICS", requiredScrollId: "SCROLL_RECIPE_PRISM_SPYGLASS", inputs: needs({ VUDADOROV: 5, VUROZORE: 2, SHORESTONE: 3 }), summary: "Three-element prism optic (+4 PER, +1 AGI, 1.30x Vudadorov gathering speed)." },
  { id: "craft-marshwood-axe", name: "Marshwood Axe", outputItemId: "MARSHWOOD_AXE", outputQty: 1, minLevel: 10, xpReward: 100, category: "tools", requiredMachine: "MACHINE_FORGE", inputs: needs({ MARSH_TIMBER: 4, BOG_IRON_ORE: 3, AMBER_RESIN: 1 }), summary: "A resin-sealed regional woodcutting axe (+4 STR, +2 CRF, +80% woodcutting)." },
  { id: "craft-cliffweave-pack", name: "Cliffweave Pack", outputItemId: "CLIFFWEAVE_PACK", outputQty: 1, minLevel: 18, xpReward: 155, category: "gear", requiredMachine: "MACHINE_LOOM", inputs: needs({ CLIFF_CEDAR: 5, HIGHLAND_GRANITE: 3, GALE_PLUME: 4 }), summary: "Light cedar frame and windwoven straps: 48 inventory slots, +75 carry." },
  { id: "craft-basalt-pick", name: "Basalt Pick", outputItemId: "BASALT_PICK", outputQty: 1, minLevel: 27, xpReward: 210, category: "tools", requiredMachine: "MACHINE_FORGE", requiredScrollId: "SCROLL_RECIPE_SEASTEEL_PICK", inputs: needs({ BASALT_CORE: 5, OBSIDIAN_SHARD: 3, CINDER_HARDWOOD: 2 }), summary: "Volcanic cutting edge and hardwood haft (+4 STR, +4 CRF, +85% mining)." },
  { id: "craft-reef-survey-lantern", name: "Reef Survey Lantern", outputItemId: "REEF_SURVEY_LANTERN", outputQty: 1, minLevel: 36, xpReward: 275, category: "gear", requiredMachine: "MACHINE_OPTICS", requiredScrollId: "SCROLL_RECIPE_PRISM_SPYGLASS", inputs: needs({ PRISM_GLASS: 4, SUN_CORAL: 3, SILK_KELP: 4 }), summary: "Reef optics in a coral mounting (+5 PER, +2 AGI, +45% glass gathering)." },
  { id: "craft-aether-spyglass", name: "Aether Spyglass", outputItemId: "AETHER_SPYGLASS", outputQty: 1, minLevel: 45, xpReward: 340, category: "gear", requiredMachine: "MACHINE_OPTICS", requiredScrollId: "SCROLL_RECIPE_PRISM_SPYGLASS", inputs: needs({ STARLIGHT_QUARTZ: 6, AETHER_WAKEGLASS: 4 }), summary: "Fine quartz and Wakeglass optics (+6 PER, +3 AGI, +60% glass gathering)." },
];

/** A gem set in aged brass: one lantern for each gem. */
const GEM_LANTERNS: readonly Recipe[] = GEM_IDS.map((gemId) => {
  // The display name comes from the gem table, while the recipe, output and ingredient ids below
  // are built from the gem's id. Renaming a gem therefore changes what players read but leaves the
  // ids alone; changing its id changes all three, and the item catalogue must then hold a lantern
  // under the new output id.
  const { name } = GEMS[gemId];
  // The id is lowered for the recipe and kept as it is for the output: a gem id of the form ABC
  // would give "craft-abc-lantern" and "ABC_LANTERN". The computed key puts the gem first among
  // the ingredients, ahead of 2 Vurozore and 1 Vudadorov, because they are listed in the order
  // written. The "+2 PER" in the summary is more than prose: the recipe test reads it and compares
  // it with the bonuses of the lantern item, so the number and the item must change together.
  return {
    id: `craft-${gemId.toLowerCase()}-lantern`,
    name: `${name} Lantern`,
    outputItemId: `${gemId}_LANTERN`,
    outputQty: 1,
    minLevel: 3,
    xpReward: 40,
    category: "gear",
    requiredMachine: "MACHINE_LOOM",
    inputs: needs({ [gemId]: 1, VUROZORE: 2, VUDADOROV: 1 }),
    summary: `Set ${withArticle(name.toLowerCase())} in aged brass. Decorative setting; the same +2 PER as a Storm Lantern.`,
  };
});

// biome-ignore format: a recipe a line
const WORKSHOP_PARTS: readonly Recipe[] = [
  { id: "saw-seasoned-planks", name: "Seasoned Planks", actionLabel: "Cut planks", outputItemId: "SEASONED_PLANK", outputQty: 2, minLevel: 5, xpReward: 8, category: "materials", requiredMachine: "MACHINE_SAW", inputs: needs({ VUROZORE: 3 }), summary: "Cut salt-seasoned Vurozore into two straight planks." },
  { id: "turn-tool-handles", name: "Turned Handles", actionLabel: "Turn handles", outputItemId: "TURNED_HANDLE", outputQty: 2, minLevel: 6, xpReward: 6, category: "materials", requiredMachine: "MACHINE_LATHE", inputs: needs({ SEASONED_PLANK: 1 }), summary: "Turn one plank into two fitted tool handles." },
  { id: "assemble-joinery-mallet", name: "Shipwright Mallet · fitted handle", outputItemId: "BUILD_MALLET", outputQty: 1, minLevel: 6, xpReward: 36, category: "tools", requiredMachine: "MACHINE_WORKBENCH", inputs: needs({ SEASONED_PLANK: 1, TURNED_HANDLE: 1, SHORESTONE: 2 }), summary: "Fit a sawn head to a turned handle. Makes the standard Shipwright Mallet with less timber." },
  { id: "assemble-framed-rucksack", name: "Seafarer Rucksack · sawn frame", outputItemId: "SEAFARER_PACK", outputQty: 1, minLevel: 6, xpReward: 68, category: "gear", requiredMachine: "MACHINE_LOOM", inputs: needs({ SEASONED_PLANK: 2, SHORESTONE: 5, VUDADOROV: 1 }), summary: "Weave the standard Seafarer Rucksack around a light sawn frame, using half the raw timber." },
  { id: "frame-coastal-launch", name: "Coastal Launch", actionLabel: "Frame launch", outputItemId: "COASTAL_LAUNCH", outputQty: 1, minLevel: 8, xpReward: 94, category: "gear", requiredMachine: "MACHINE_HULL", inputs: needs({ SEASONED_PLANK: 2, TURNED_HANDLE: 2, COASTAL_FIBER: 3 }), summary: "Frame a light boat that sails 15% faster when equipped by the captain." },
  { id: "fire-kiln-bricks", name: "Kiln Bricks", actionLabel: "Fire bricks", outputItemId: "KILN_BRICK", outputQty: 2, minLevel: 9, xpReward: 8, category: "materials", requiredMachine: "MACHINE_KILN", inputs: needs({ SHORESTONE: 3 }), summary: "Fire two hard bricks for the glass firing bed." },
  { id: "temper-sea-glass", name: "Tempered Sea-Glass", actionLabel: "Temper glass", outputItemId: "TEMPERED_SEA_GLASS", outputQty: 2, minLevel: 9, xpReward: 10, category: "materials", requiredMachine: "MACHINE_KILN", inputs: needs({ VUDADOROV: 2, KILN_BRICK: 1 }), summary: "Heat two glass blanks evenly on a fresh firing brick." },
  { id: "shape-refracting-lens", name: "Refracting Lens", actionLabel: "Shape lens", outputItemId: "REFRACTING_LENS", outputQty: 1, minLevel: 9, xpReward: 8, category: "materials", requiredMachine: "MACHINE_KILN", inputs: needs({ TEMPERED_SEA_GLASS: 1 }), summary: "Shape a tempered blank for a finished spyglass." },
  { id: "assemble-refracting-spyglass", name: "Brass Harbor Spyglass · kiln lens", outputItemId: "SPYGLASS", outputQty: 1, minLevel: 9, xpReward: 82, category: "gear", requiredMachine: "MACHINE_OPTICS", inputs: needs({ REFRACTING_LENS: 1, SHORESTONE: 3, VUROZORE: 2 }), summary: "Fit a kiln lens into the standard Brass Harbor Spyglass to use less raw glass." },
  { id: "mill-timber", name: "Timber", actionLabel: "Mill timber", outputItemId: "TIMBER", outputQty: 1, minLevel: 1, xpReward: 8, category: "materials", requiredMachine: "MACHINE_WORKBENCH", inputs: needs({ VUROZORE: 2 }), summary: "Plane two Vurozore into one prepared structural Timber beam." },
  { id: "bind-reedbinding", name: "Reedbinding", actionLabel: "Bind reeds", outputItemId: "REEDBINDING", outputQty: 1, minLevel: 1, xpReward: 10, category: "materials", requiredMachine: "MACHINE_WORKBENCH", inputs: needs({ REEDFIBER: 3 }), summary: "Twist three Reedfiber into one strong Reedbinding lash." },
  { id: "fire-structural-brick", name: "Brick", actionLabel: "Fire brick", outputItemId: "BRICK", outputQty: 1, minLevel: 1, xpReward: 10, category: "materials", requiredMachine: "MACHINE_WORKBENCH", inputs: needs({ SEACLAY: 2, SHORESTONE: 1 }), summary: "Cure two Seaclay and one Shorestone into one structural Brick." },
  { id: "craft-frame", name: "Frame", actionLabel: "Fit frame", outputItemId: "FRAME", outputQty: 1, minLevel: 1, xpReward: 24, category: "gear", requiredMachine: "MACHINE_WORKBENCH", inputs: needs({ TIMBER: 2, REEDBINDING: 1 }), summary: "Prepare a uniquely identified fitted Frame (2 Timber + 1 Reedbinding) for upper rooms and stairs." },
  { id: "craft-footing", name: "Footing", actionLabel: "Fit footing", outputItemId: "FOOTING", outputQty: 1, minLevel: 1, xpReward: 26, category: "gear", requiredMachine: "MACHINE_WORKBENCH", inputs: needs({ BRICK: 2, SHORESTONE: 2 }), summary: "Prepare a uniquely identified fitted Footing (2 Brick + 2 Shorestone) for vertical foundations." },
  { id: "craft-lenspane", name: "Lenspane", actionLabel: "Polish pane", outputItemId: "LENSPANE", outputQty: 1, minLevel: 5, xpReward: 16, category: "materials", requiredMachine: "MACHINE_OPTICS", inputs: needs({ VUDADOROV: 2, SHORESTONE: 1 }), summary: "Polish Vudadorov and Shorestone into a clear structural pane." },
  { id: "craft-lens-assembly", name: "Lens Assembly", actionLabel: "Fit lens assembly", outputItemId: "LENS_ASSEMBLY", outputQty: 1, minLevel: 5, xpReward: 32, category: "gear", requiredMachine: "MACHINE_OPTICS", inputs: needs({ LENSPANE: 2, TIMBER: 1 }), summary: "Fit two structural panes into a timber housing for a basement." },
];

/**
 * Keep this order: the mallet, the Seafarer Rucksack and the Brass Harbor Spyglass are each made
 * by one recipe in the first list and another in the last, and a search by output must meet the
 * standard one first. The spyglass, for example, stands at position 13 and its kiln-lens version
 * at 39; the later one is still found by its id or its machine. The deep freeze belongs here
 * because the joined list in the lookup freezes only its own array, which would leave the recipes
 * and their ingredient lists open to change.
 */
export const STARTER_RECIPES: readonly Recipe[] = deepFreeze([
  ...TOOLS_AND_GEAR,
  ...GEM_LANTERNS,
  ...WORKSHOP_PARTS,
]);
