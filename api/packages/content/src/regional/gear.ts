/*
 * Turns short hand-written rows into full item definitions for the equipment made from regional
 * materials. `GEAR` holds what differs between pieces, `regionalGear` adds what they share, and
 * `tableOf` receives that builder together with the id list.
 */
import type { ItemDefinition } from "../items/types";
import { tableOf } from "../table";
import { REGIONAL_GEAR_IDS } from "./ids";

type RegionalGearId = (typeof REGIONAL_GEAR_IDS)[number];

/**
 * Only the fields that vary by piece. `Pick` keeps a field optional where `ItemDefinition` has it
 * so, which lets the pack leave out a gathering speed and the tools leave out extra slots.
 */
type GearRow = Pick<
  ItemDefinition,
  | "name"
  | "category"
  | "equipSlot"
  | "sellPrice"
  | "summary"
  | "statBonuses"
  | "gatherResource"
  | "speedMultiplier"
  | "extraSlots"
  | "carryCapacityBonus"
>;

/**
 * Each summary repeats in words the numbers beside it, and nothing derives one from the other. A
 * `speedMultiplier` of 1.8 is written as "+80%", so both must change together.
 */
const GEAR: Record<RegionalGearId, GearRow> = {
  MARSHWOOD_AXE: {
    name: "Marshwood Axe",
    category: "tool",
    equipSlot: "mainhand",
    sellPrice: 90,
    summary: "Main Hand · +4 STR +2 CRF · +80% woodcutting speed",
    gatherResource: "Vurozore",
    speedMultiplier: 1.8,
    statBonuses: { str: 4, crf: 2 },
  },
  CLIFFWEAVE_PACK: {
    name: "Cliffweave Pack",
    category: "gear",
    equipSlot: "pack",
    sellPrice: 150,
    summary: "Pack · +24 slots (48 total) · +75 carry · +5 END +2 AGI",
    extraSlots: 24,
    carryCapacityBonus: 75,
    statBonuses: { end: 5, agi: 2 },
  },
  BASALT_PICK: {
    name: "Basalt Pick",
    category: "tool",
    equipSlot: "mainhand",
    sellPrice: 190,
    summary: "Main Hand · +4 STR +4 CRF · +85% mining speed",
    gatherResource: "Shorestone",
    speedMultiplier: 1.85,
    statBonuses: { str: 4, crf: 4 },
  },
  REEF_SURVEY_LANTERN: {
    name: "Reef Survey Lantern",
    category: "gear",
    equipSlot: "offhand",
    sellPrice: 240,
    summary: "Off-Hand · +5 PER +2 AGI · +45% glass gathering speed",
    gatherResource: "Vudadorov",
    speedMultiplier: 1.45,
    statBonuses: { per: 5, agi: 2 },
  },
  AETHER_SPYGLASS: {
    name: "Aether Spyglass",
    category: "gear",
    equipSlot: "offhand",
    sellPrice: 320,
    summary: "Off-Hand · +6 PER +3 AGI · +60% glass gathering speed",
    gatherResource: "Vudadorov",
    speedMultiplier: 1.6,
    statBonuses: { per: 6, agi: 3 },
  },
};

function regionalGear(id: RegionalGearId): ItemDefinition {
  const row = GEAR[id];
  // The row is spread first and the shared values follow, so they would win if a row ever gained
  // one of those fields. `kind` copies the category, making Basalt Pick a tool in both, and its
  // price of 190 gives a buying price of 380.
  return {
    ...row,
    id,
    kind: row.category,
    rarity: "rare",
    maxStack: 1,
    weight: 1,
    buyPrice: 2 * row.sellPrice,
    flavor: "Made from the coast’s own distinctive materials.",
    stats: [row.summary, "Weight: 1"],
  };
}

/**
 * The order comes from the id list, not from the order of the rows in `GEAR`.
 */
export const REGIONAL_GEAR = tableOf(REGIONAL_GEAR_IDS, regionalGear);
