import { CROP_ITEM_IDS, SEED_ITEM_IDS } from "../items/ids";
import type { FarmStructure } from "./protection";
import { barnCapacityForTier, siloCapacityForTier } from "./tiers";

/** What a silo takes. */
export const FARM_ITEM_IDS = Object.freeze([
  ...SEED_ITEM_IDS,
  ...CROP_ITEM_IDS,
  "FERTILIZER",
  "FARM_FLOUR",
  "FARMER_FEAST",
  "HARBOR_CHOWDER",
  "CINDER_TONIC",
  "STARBLOOM_TART",
] as const);

export type FarmItemId = (typeof FARM_ITEM_IDS)[number];

/** A player's store of farm goods. It belongs to the player: silos and barns only make it larger. */
export interface FarmSilo {
  counts: Partial<Record<FarmItemId, number>>;
}

const MOST_OF_ONE_ITEM = 9999;
const BASE_CAPACITY = 200;

/** What a player has who has none yet. */
export function createDefaultSilo(): FarmSilo {
  return { counts: { SEED_SEA_OAT: 4, FERTILIZER: 2 } };
}

export function normalizeSilo(raw: unknown): FarmSilo {
  const { counts: given } = (raw ?? {}) as { counts?: unknown };
  const silo: FarmSilo = { counts: {} };
  for (const itemId of FARM_ITEM_IDS) {
    const count = Number((given as FarmSilo["counts"] | undefined)?.[itemId]);
    if (Number.isFinite(count) && count > 0) {
      silo.counts[itemId] = Math.min(MOST_OF_ONE_ITEM, Math.floor(count));
    }
  }
  return silo;
}

export function siloTotal(silo: Partial<FarmSilo> | null | undefined): number {
  return FARM_ITEM_IDS.reduce((total, itemId) => total + Math.max(0, silo?.counts?.[itemId] ?? 0), 0);
}

/** With silos and barns of the first tier. */
export function farmSiloCapacity(siloCount: number, barnCount: number): number {
  const silos = Math.max(0, siloCount) * siloCapacityForTier(1);
  return BASE_CAPACITY + silos + Math.max(0, barnCount) * barnCapacityForTier(1);
}

/** With these buildings of one player. */
export function siloCapacityWith(structures: readonly FarmStructure[]): number {
  return structures.reduce((capacity, { templateId, tier, complete }) => {
    if (complete === false) return capacity;
    if (templateId === "FARM_SILO") return capacity + siloCapacityForTier(tier);
    return templateId === "FARM_BARN" ? capacity + barnCapacityForTier(tier) : capacity;
  }, BASE_CAPACITY);
}
