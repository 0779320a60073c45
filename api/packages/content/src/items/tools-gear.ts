import { facts } from "./facts";

// biome-ignore format: a tool a line
export const TOOLS = facts({
  STONE_HATCHET:  { name: "Stone Hatchet",            rarity: "common",   equipSlot: "mainhand", buyPrice: 35,  sellPrice: 14,  weight: 1, gatherResource: "Vurozore", speedMultiplier: 1.35, statBonuses: { str: 1 } },
  IRON_AXE:       { name: "Salt-Iron Axe",            rarity: "uncommon", equipSlot: "mainhand", buyPrice: 130, sellPrice: 55,  weight: 1, gatherResource: "Vurozore", speedMultiplier: 1.6, statBonuses: { str: 2, agi: 1 } },
  HARVEST_SCYTHE: { name: "Sea-Steel Harvest Scythe", rarity: "rare",     equipSlot: "mainhand", buyPrice: 145, sellPrice: 62,  weight: 1, gatherResource: "Vurozore", speedMultiplier: 1.45, statBonuses: { str: 2, agi: 2, crf: 2 } },
  STONE_CHISEL:   { name: "Stone Chisel",             rarity: "common",   equipSlot: "mainhand", buyPrice: 40,  sellPrice: 16,  weight: 1, gatherResource: "Shorestone", speedMultiplier: 1.35, statBonuses: { crf: 1 } },
  SEASTEEL_PICK:  { name: "Seasteel Quarry Pick",     rarity: "uncommon", equipSlot: "mainhand", buyPrice: 280, sellPrice: 140, weight: 4, equippedWeight: 2, gatherResource: "Shorestone", speedMultiplier: 1.45, statBonuses: { str: 3, crf: 2 } },
  BUILD_MALLET:   { name: "Builder Mallet",           rarity: "common",   equipSlot: "mainhand", buyPrice: 35,  sellPrice: 14,  weight: 1, buildMultiplier: 1.25, statBonuses: { crf: 1 } },
  OAK_MALLET:     { name: "Oak Joiner Mallet",        rarity: "uncommon", equipSlot: "mainhand", buyPrice: 150, sellPrice: 75,  weight: 3, equippedWeight: 1, buildMultiplier: 1.3, statBonuses: { crf: 3, end: 1 } },
  FARMING_HOE:    { name: "Tiller’s Iron Hoe",        rarity: "common",   equipSlot: "mainhand", buyPrice: 38,  sellPrice: 15,  weight: 1, buildMultiplier: 1.15, statBonuses: { crf: 2, end: 1 } },
  WATERING_CAN:   { name: "Copper Watering Can",      rarity: "common",   equipSlot: "offhand",  buyPrice: 42,  sellPrice: 17,  weight: 1, statBonuses: { end: 2, per: 1 } },
});

// biome-ignore format: a pack a line
export const PACKS = facts({
  DRIFTWOOD_POUCH:     { name: "Castaway Canvas Pouch",    rarity: "common",   equipSlot: "pack", buyPrice: 40,  sellPrice: 16,  weight: 1, equippedWeight: 0, extraSlots: 6,  carryCapacityBonus: 12, statBonuses: { end: 1 } },
  ROPE_SATCHEL:        { name: "Woven Satchel",            rarity: "uncommon", equipSlot: "pack", buyPrice: 85,  sellPrice: 35,  weight: 1, equippedWeight: 0, extraSlots: 12, carryCapacityBonus: 24, statBonuses: { end: 2 } },
  SEAFARER_PACK:       { name: "Seafarer Rucksack",        rarity: "uncommon", equipSlot: "pack", buyPrice: 150, sellPrice: 65,  weight: 1, equippedWeight: 0, extraSlots: 18, carryCapacityBonus: 40, statBonuses: { end: 3 } },
  WAYFARER_TRUNK_PACK: { name: "Wayfarer Expedition Pack", rarity: "rare",     equipSlot: "pack", buyPrice: 260, sellPrice: 115, weight: 1, equippedWeight: 0, extraSlots: 24, carryCapacityBonus: 60, statBonuses: { end: 4, str: 1 } },
});

/** Held in the other hand. The carry bonus of a lantern never counts: only that of a pack does. */
// biome-ignore format: an item a line
export const OFFHAND_GEAR = facts({
  CAMP_LANTERN:     { name: "Storm Lantern",          rarity: "uncommon", equipSlot: "offhand", buyPrice: 75,  sellPrice: 30,  weight: 1, statBonuses: { per: 2 } },
  WAYFARER_LANTERN: { name: "Wayfarer Storm Lantern", rarity: "uncommon", equipSlot: "offhand", buyPrice: 190, sellPrice: 95,  weight: 2, equippedWeight: 0, carryCapacityBonus: 45, statBonuses: { agi: 2, per: 2 } },
  SPYGLASS:         { name: "Brass Spyglass",         rarity: "rare",     equipSlot: "offhand", buyPrice: 155, sellPrice: 65,  weight: 1, statBonuses: { per: 3, agi: 1 } },
  PRISM_SPYGLASS:   { name: "Prism Range Spyglass",   rarity: "rare",     equipSlot: "offhand", buyPrice: 360, sellPrice: 180, weight: 1, equippedWeight: 0, gatherResource: "Vudadorov", speedMultiplier: 1.3, statBonuses: { per: 4, agi: 1 } },
  COASTAL_LAUNCH:   { name: "Coastal Launch",         rarity: "uncommon", equipSlot: "offhand", buyPrice: 110, sellPrice: 34,  weight: 4, equippedWeight: 0 },
});

// biome-ignore format: a weapon a line
export const RANGED_GEAR = facts({
  VUROZORE_BOW:   { name: "Vurozore Bow",   rarity: "common", buyPrice: 32, sellPrice: 12, weight: 3, equippedWeight: 1, equipSlot: "mainhand" },
  COAST_ARROW:    { name: "Coast Arrow",    rarity: "common", buyPrice: 3,  sellPrice: 1,  weight: 0.2, maxStack: 30 },
  THROWING_KNIFE: { name: "Throwing Knife", rarity: "common", buyPrice: 4,  sellPrice: 1,  weight: 0.3, maxStack: 20 },
});
