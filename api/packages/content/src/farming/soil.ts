/*
 * Ranks the beds a crop can grow in and holds what each one costs and does. The id list sets the
 * order of upgrades, and the table is keyed by the same ids. Growth, yield and critter protection
 * read their numbers through soilBed, which treats an unknown id as NONE, whereas nextSoilTier
 * answers one with null.
 */
import type { LegacyResourceCounts } from "../items/types";
import { table } from "../table";

/**
 * The order matters: nextSoilTier takes the entry after the current one as the upgrade, and
 * tierIndex in the table repeats the position.
 */
export const SOIL_TIER_IDS = Object.freeze([
  "NONE",
  "IRRIGATED_TROUGH",
  "RICH_COMPOST",
  "GLASS_CLOCHE",
] as const);

export type SoilTierId = (typeof SOIL_TIER_IDS)[number];

/** A bed for crops. */
export interface PlotUpgradeSpec {
  id: SoilTierId;
  tierIndex: number;
  name: string;
  /** The character level that the upgrade to it takes. */
  minLevel: number;
  /**
   * Multiplied with water, fertilizer and boost: a fertilized RICH_COMPOST bed without boost grows
   * at 1.4 × 1.35 × 1.25 = 2.3625 times the base speed.
   */
  speedMultiplier: number;
  bonusYield: number;
  /**
   * Counts as watering for the yield too, so a trough with bonusYield 0 still brings one more than
   * dry plain soil.
   */
  autoWatered: boolean;
  critterProof: boolean;
  cost: LegacyResourceCounts;
  summary: string;
}

const beds = (rows: Record<SoilTierId, PlotUpgradeSpec>) => table(rows);

// biome-ignore format: a bed a line
export const PLOT_UPGRADE_SPECS = beds({
  NONE:             { id: "NONE",             tierIndex: 0, name: "Standard Tilled Soil",        minLevel: 1, speedMultiplier: 1,    bonusYield: 0, autoWatered: false, critterProof: false, cost: { Vurozore: 0, Shorestone: 0, Vudadorov: 0 }, summary: "Freshly turned coastal loam ready for planting." },
  IRRIGATED_TROUGH: { id: "IRRIGATED_TROUGH", tierIndex: 1, name: "Irrigated Stone Trough",      minLevel: 2, speedMultiplier: 1.25, bonusYield: 0, autoWatered: true,  critterProof: false, cost: { Vurozore: 3, Shorestone: 4, Vudadorov: 0 }, summary: "Channels fresh water automatically (+25% growth speed, always watered)." },
  RICH_COMPOST:     { id: "RICH_COMPOST",     tierIndex: 2, name: "Kelp-Loam Rich Bed",          minLevel: 5, speedMultiplier: 1.4,  bonusYield: 2, autoWatered: true,  critterProof: false, cost: { Vurozore: 4, Shorestone: 4, Vudadorov: 1 }, summary: "Enriched deep-bed soil (+40% growth speed, +2 harvest yield, always watered)." },
  GLASS_CLOCHE:     { id: "GLASS_CLOCHE",     tierIndex: 3, name: "Sea-Glass Greenhouse Cloche", minLevel: 8, speedMultiplier: 1.65, bonusYield: 3, autoWatered: true,  critterProof: true,  cost: { Vurozore: 4, Shorestone: 6, Vudadorov: 3 }, summary: "Masterwork glass dome (+65% growth speed, +3 yield, immune to hungry critters)." },
});

/** For a tier that may come from anywhere: what is unknown is plain soil. */
export function soilBed(tierId: string): PlotUpgradeSpec {
  return PLOT_UPGRADE_SPECS[tierId as SoilTierId] ?? PLOT_UPGRADE_SPECS.NONE;
}

export function nextSoilTier(tierId: string): SoilTierId | null {
  const index = SOIL_TIER_IDS.indexOf(tierId as SoilTierId);
  // Without the check, the -1 of an unknown id would lead to index 0 and offer NONE as an upgrade.
  // GLASS_CLOCHE is at 3, and the undefined at 4 becomes null.
  return index < 0 ? null : (SOIL_TIER_IDS[index + 1] ?? null);
}
