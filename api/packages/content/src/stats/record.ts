import { type Knowledge, knowledgeBonuses } from "../scrolls/knowledge";
import type { Attributes, SpecializationId } from "../specializations";
import {
  type AttributeBlock,
  above5,
  computeAttributeBlock,
  MAX_LEVEL,
  type Wearing,
  wholeLevel,
} from "./attributes";

export const STARTING_COINS = 25;

/** Below this much stamina a character is tired. */
const FATIGUE_BELOW = 15;

/** What is kept of a character. All are whole numbers. */
export interface CharacterStats {
  level: number;
  /** Gathered towards the next level. */
  xp: number;
  hp: number;
  stamina: number;
  coins: number;
  /** Well rested until then, in milliseconds since the epoch. */
  wellRestedUntil: number;
}

/** What screens show of a character. */
export interface CharacterStatsView extends CharacterStats, AttributeBlock {
  specialization: SpecializationId;
  maxHp: number;
  maxStamina: number;
  xpToNext: number;
  /** Inside a house. */
  inSanctuary: boolean;
  fatigued: boolean;
  /** Added to what the trader pays. */
  barterBonusPct: number;
}

/** A record from anywhere: what is missing is filled in. */
export type GivenStats = Partial<CharacterStats> | null | undefined;

/** The experience that a level takes to reach the next. */
export function xpForLevel(level: number): number {
  const gained = wholeLevel(level) - 1;
  return 100 + 75 * gained + 12 * gained ** 2;
}

export function vitalMaxima(level: number, { end, str }: Attributes): { maxHp: number; maxStamina: number } {
  const gained = 5 * (wholeLevel(level) - 1);
  const endurance = 8 * above5(end);
  return { maxHp: 100 + endurance + gained, maxStamina: 100 + endurance + 3 * above5(str) + gained };
}

export function createStarterStats(specialization: SpecializationId): CharacterStats {
  return normalizeStats(null, specialization, null);
}

export function normalizeStats(
  stats: GivenStats,
  specialization: SpecializationId,
  wearing: Wearing,
): CharacterStats {
  const { xp, coins, wellRestedUntil, hp, stamina } = stats ?? {};
  const level = wholeLevel(stats?.level);
  const { attributes } = computeAttributeBlock(level, specialization, wearing);
  const { maxHp, maxStamina } = vitalMaxima(level, attributes);
  return {
    level,
    xp: wholeFrom0(xp, 0),
    hp: vital(hp, maxHp),
    stamina: vital(stamina, maxStamina),
    coins: wholeFrom0(coins, STARTING_COINS),
    wellRestedUntil: wholeFrom0(wellRestedUntil, 0),
  };
}

function wholeFrom0(value: number | null | undefined, absent: number): number {
  return Math.max(0, Math.floor(value ?? absent) || 0);
}

function vital(value: number | null | undefined, max: number): number {
  return Math.min(max, Math.max(0, Math.round(value ?? max) || 0));
}

export function computeCharacterStatsView(
  stats: GivenStats,
  specialization: SpecializationId,
  wearing: Wearing,
  { inSanctuary = false, knowledge }: { inSanctuary?: boolean; knowledge?: Knowledge } = {},
): CharacterStatsView {
  const normalized = normalizeStats(stats, specialization, wearing);
  const { level, stamina } = normalized;
  const block = computeAttributeBlock(level, specialization, wearing);
  const tradePct = Math.round(100 * knowledgeBonuses(knowledge).tradeBonus);
  return {
    ...normalized,
    specialization,
    ...vitalMaxima(level, block.attributes),
    xpToNext: xpForLevel(level),
    inSanctuary,
    fatigued: stamina < FATIGUE_BELOW,
    ...block,
    barterBonusPct: Math.min(20, 2 * above5(block.attributes.per)) + tradePct,
  };
}

/** Adds experience. A character that rises a level is as good as new. */
export function gainXp(
  stats: GivenStats,
  specialization: SpecializationId,
  wearing: Wearing,
  amount: number,
): { stats: CharacterStats; leveledUp: boolean; newLevel: number } {
  const before = normalizeStats(stats, specialization, wearing);
  let { level } = before;
  let xp = before.xp + wholeFrom0(amount, 0);
  while (level < MAX_LEVEL && xp >= xpForLevel(level)) {
    xp -= xpForLevel(level);
    level++;
  }
  if (level === before.level) return { stats: { ...before, xp }, leveledUp: false, newLevel: level };
  const { hp, stamina, ...kept } = before;
  const raised = normalizeStats({ ...kept, level, xp }, specialization, wearing);
  return { stats: raised, leveledUp: true, newLevel: level };
}
