/*
 * Describes what players carry, learn and find, as four guide records that are read and not
 * altered here. The prose explains a rule in everyday terms, and technical_contract names the
 * tables and functions that carry it out, so both need another look when such a rule changes. All
 * four records are marked Complete. The stage totals in index.ts are written figures, 59, 6 and 5,
 * making 70 features, and are not counted from the records; adding or removing one, or changing
 * its delivery_stage, therefore means adjusting those totals by hand as well.
 */
import type { FeatureText } from "./types";

/**
 * Several texts hold figures that must agree. The bag starts at 24 slots, so the four packs give
 * 30, 36, 42 and 48, and the last is the 48 promised in the summary. A full hundred of Wood weighs
 * like ten single pieces, a tenth of its count. The gem shares 60, 25, 12 and 3 have to add up to
 * 100. One find in a thousand harvests is 1,000 parts per million, and one in two hundred is
 * 5,000; with 3 diamonds in a hundred gems, a diamond turns up in 30 harvests per million at level
 * 1 and in 150 from level 45.
 */
export const ITEMS: readonly FeatureText[] = [
  {
    id: "FEAT-0025",
    slug: "backpack-hotbar-equipment-and-pack-tiers",
    title: "Backpack Inventory, Quick-Access Hotbar (1–6), Equipment Slots & Pack Upgrades",
    delivery_stage: "Complete",
    content_tables: ["PACK_UPGRADE_TIERS"],
    summary:
      "24 slots to begin with, 48 with the best pack. Materials weigh next to nothing, and what you wear weighs less than what you carry.",
    player_guide:
      "Press I for your Backpack. The first six slots answer to the keys 1 to 6. Wear one thing in each hand and a pack on your back: a Castaway Canvas Pouch adds 6 slots, a Woven Satchel 12, a Seafarer Rucksack 18, a Wayfarer Expedition Pack 24. A hundred pieces of Wood weigh as much as ten single ones, so full stacks travel best. If you cannot pick something up, you are out of room or over your weight: eat, sell, or put things into your Cabinet. Q drops what you hold.",
    technical_contract:
      "usableBagSlots follows the worn pack; bagCarryWeight and carryCapacityWithPack compare load and strength. moveBagItem, splitBagStack and dropBagItem refuse with a sentence rather than lose anything.",
    requirements: { "REQ-0043": "No item is ever lost by moving it" },
    done: { "IMP-0043": "Weigh stacks by the ten" },
  },
  {
    id: "FEAT-0026",
    slug: "complete-item-tool-gear-provision-catalog",
    title: "Complete Brindova Item, Tool, Gear, Seed, Crop & Provision Encyclopedia",
    delivery_stage: "Complete",
    content_tables: ["ITEM_CATALOG"],
    summary:
      "All items with weight, effect and fair price. If you wonder what something is for, it is in here.",
    player_guide:
      "Search for a name above, or use the buttons of the table to see only materials, tools, gear or food. Tools help while you hold them: a Stone Hatchet fells wood faster, a Stone Chisel breaks stone faster, a Builder Mallet speeds up building. Food restores Health and Stamina at once and lets you gather and build faster for a while; eat before the work rather than after. The price band is what other players may ask; the Exchange pays its own fixed price.",
    technical_contract:
      "ITEM_CATALOG is the one table of items for bag, market, crafting and server. itemDefinition finds an entry; gatherDurationMs reads what a tool in hand is worth.",
    requirements: { "REQ-0044": "Every item says what it is good for" },
    done: { "IMP-0044": "Hold each item once, for every screen and rule" },
  },
  {
    id: "FEAT-0033",
    slug: "scrolls-and-learned-knowledge",
    title: "Scrolls & Learned Knowledge (Recipe, Formula, Skill & Chart Scrolls)",
    delivery_stage: "Complete",
    content_tables: ["SCROLL_CATALOG"],
    summary:
      "Sixteen scrolls, read once and known for good. Some unlock a recipe, some make you better at something.",
    player_guide:
      "Select a scroll in your Backpack and press “Study”. It is used up, and what it teaches stays with you. Your first House, Workshop and Silo each bring one. Most others are sold at the Coastal Exchange for 90 to 320 Crowns; “Clean Felling”, at 110, saves Stamina on every tree. The two charts are not for sale: one waits in the Driftline Labyrinth, the other in the Observatory. At a Drafting Table you can copy a scroll that you know, and give the copy away.",
    technical_contract:
      "SCROLL_CATALOG holds family, level and effect. checkScrollLearn says why a scroll cannot be studied yet; knowledgeBonuses adds up what has been learned.",
    requirements: { "REQ-0045": "What was learned stays learned" },
    done: { "IMP-0045": "Refuse a second reading before the scroll is used up" },
  },
  {
    id: "FEAT-0042",
    slug: "resource-chart-rare-harvests",
    title: "Resource chart and rare harvest discoveries",
    delivery_stage: "Complete",
    content_tables: ["RESOURCE_CHART"],
    summary:
      "Where each material comes from, and how often a harvest turns up a gem besides. The odds are the ones the game uses.",
    player_guide:
      "Any harvest, of a rock as of a ripe field, may hold a gem on top of its usual yield. At a level 1 source that happens once in a thousand harvests, at level 45 and above once in two hundred. Of a hundred gems, 60 are emeralds, 25 sapphires, 12 rubies and 3 diamonds. Your own level does not matter, only that of the source. So there is no secret spot: gather what you need, and further out when you can. A gem goes into your Backpack, else your Cabinet, else it lies beside you, kept for you.",
    technical_contract:
      "rareFindChancePpm gives the chance by the level of the source, GEMS the share of each gem. ResourceChart shows both as they are; the server draws with the same figures.",
    requirements: { "REQ-0046": "Odds are published as they are" },
    done: { "IMP-0046": "Show the chances that the server draws with" },
  },
];
