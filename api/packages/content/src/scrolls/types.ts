import type { ItemId, ScrollId } from "../items/ids";
import type { Rarity } from "../items/types";

export type ScrollFamily = "recipe" | "formula" | "skill" | "chart";

export const SCROLL_MILESTONES = Object.freeze([
  "FIRST_HOUSE_COMPLETE",
  "FIRST_WORKSHOP_COMPLETE",
  "FIRST_SILO_COMPLETE",
  "OBSERVATORY_FIRST_COMPLETE",
  "DEEP_COAST_FIRST_COMPLETE",
] as const);

export type ScrollMilestone = (typeof SCROLL_MILESTONES)[number];

/** What a learned scroll adds from then on. Speeds and ratios are shares: 0.12 is 12 %. */
export interface SkillBonus {
  woodChopSpeedBonus?: number;
  woodStaminaReduction?: number;
  stoneChipSpeedBonus?: number;
  stoneStaminaReduction?: number;
  seaGlassSpeedBonus?: number;
  seaGlassYieldBonus?: number;
  cropGrowthSpeedBonus?: number;
  moveSpeedBonus?: number;
  /** Per second. */
  outdoorStaminaRegenBonus?: number;
  tradeBonus?: number;
  makerCreditBonus?: number;
  buildSpeedBonus?: number;
  craftXpBonus?: number;
  maxCarryBonus?: number;
  buildStaminaReductionRatio?: number;
}

/** What copying a learned scroll costs and earns. */
export interface ScribeCost {
  materials: readonly { itemId: ItemId; quantity: number }[];
  staminaCost: number;
  xpReward: number;
}

export interface ScrollSource {
  kind: "milestone" | "personal_route" | "academy" | "scribe";
  label: string;
}

/** A scroll: studied once, it is known for good. Its item has the same id. */
export interface ScrollDefinition {
  id: ScrollId;
  name: string;
  family: ScrollFamily;
  rarity: Rarity;
  /** The character level that studying takes. */
  minLevel: number;
  buyPrice: number;
  sellPrice: number;
  /** What the price limits between players are built on. */
  referencePrice: number;
  /** The Harbor Exchange sells it. */
  exchangeSold: boolean;
  sourceHint: string;
  lore: string;
  effectSummary: string;
  unlocksCraftRecipeId?: string;
  unlocksBarnRecipeId?: string;
  skillBonus?: SkillBonus;
  /** Reaching it gives the scroll. */
  milestoneKey?: ScrollMilestone;
  sources?: readonly ScrollSource[];
  scribeCost: ScribeCost;
}
