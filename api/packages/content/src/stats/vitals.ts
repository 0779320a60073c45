import { type Knowledge, knowledgeBonuses } from "../scrolls/knowledge";
import type { SpecializationId } from "../specializations";
import { above5, computeAttributeBlock, type Wearing } from "./attributes";
import { type CharacterStats, type GivenStats, normalizeStats, vitalMaxima } from "./record";

/** The shortest time that a rest keeps a character well rested. */
export const WELL_RESTED_MIN_MS = 180_000;

export const GATHER_STAMINA_COST = 8;
/** Of a stretch of building work, whether it finished or ran out of materials. */
export const BUILD_FINISH_STAMINA_COST = 6;

export const SANCTUARY_HP_REGEN_PER_SEC = 2;
export const SANCTUARY_STAMINA_REGEN_PER_SEC = 4;
export const REST_HP_REGEN_PER_SEC = 8;
export const REST_STAMINA_REGEN_PER_SEC = 10;
export const OUTDOOR_STAMINA_REGEN_PER_SEC = 2;

/** What exertion takes from the health of somebody without stamina, and what it always leaves. */
const EXHAUSTION_HP = 6;
const EXHAUSTION_LEAVES_HP = 10;

/** What an effort costs this character now: less with endurance, and less when well rested. */
export function staminaCostFor(
  stats: GivenStats,
  specialization: SpecializationId,
  wearing: Wearing,
  baseCost: number,
  now: number,
): number {
  const { level, wellRestedUntil } = normalizeStats(stats, specialization, wearing);
  const { end } = computeAttributeBlock(level, specialization, wearing).attributes;
  const enduranceFactor = Math.max(0.55, 1 - 0.03 * above5(end));
  const restedFactor = wellRestedUntil > now ? 0.75 : 1;
  return Math.max(1, Math.round(baseCost * enduranceFactor * restedFactor));
}

/** `saved` is what a learned knack takes off the cost of this effort. */
export function spendStamina(
  stats: GivenStats,
  specialization: SpecializationId,
  wearing: Wearing,
  baseCost: number,
  now: number,
  saved = 0,
): CharacterStats {
  const before = normalizeStats(stats, specialization, wearing);
  if (before.stamina === 0) {
    return { ...before, hp: Math.max(EXHAUSTION_LEAVES_HP, before.hp - EXHAUSTION_HP) };
  }
  const cost = staminaCostFor(before, specialization, wearing, baseCost, now);
  return { ...before, stamina: Math.max(0, before.stamina - Math.max(1, cost - saved)) };
}

export interface Recovery {
  /** Whole seconds since the last time. */
  ticks: number;
  now: number;
  /** Inside a house. */
  inSanctuary: boolean;
  /** In bed, which counts for more than the house around it. */
  resting?: boolean;
  /** How long this house's bed keeps a character well rested. */
  restMs?: number;
  knowledge?: Knowledge;
}

/** Gives back health and stamina. Outdoors, health stays as it is. */
export function regenerateVitals(
  stats: GivenStats,
  specialization: SpecializationId,
  wearing: Wearing,
  recovery: Recovery,
): { stats: CharacterStats; changed: boolean } {
  const before = normalizeStats(stats, specialization, wearing);
  const ticks = Math.max(0, Math.floor(recovery.ticks) || 0);
  if (ticks === 0) return { stats: before, changed: false };
  const { attributes } = computeAttributeBlock(before.level, specialization, wearing);
  const { maxHp, maxStamina } = vitalMaxima(before.level, attributes);
  const perTick = recoveryPerTick(recovery, attributes.end, before.wellRestedUntil > recovery.now);
  const hp = Math.min(maxHp, before.hp + perTick.hp * ticks);
  const stamina = Math.min(maxStamina, before.stamina + perTick.stamina * ticks);
  const isFullyRested = recovery.resting && hp === maxHp && stamina === maxStamina;
  const wellRestedUntil = isFullyRested
    ? Math.max(before.wellRestedUntil, recovery.now + wellRestedMs(recovery.restMs))
    : before.wellRestedUntil;
  const changed =
    hp !== before.hp || stamina !== before.stamina || wellRestedUntil !== before.wellRestedUntil;
  return { stats: changed ? { ...before, hp, stamina, wellRestedUntil } : before, changed };
}

function recoveryPerTick({ resting, inSanctuary, knowledge }: Recovery, end: number, wellRested: boolean) {
  const scale = 1 + 0.04 * above5(end);
  if (resting) return { hp: REST_HP_REGEN_PER_SEC, stamina: Math.round(REST_STAMINA_REGEN_PER_SEC * scale) };
  if (inSanctuary) {
    return {
      hp: SANCTUARY_HP_REGEN_PER_SEC,
      stamina: Math.round(SANCTUARY_STAMINA_REGEN_PER_SEC * scale),
    };
  }
  const learned = knowledgeBonuses(knowledge).outdoorStaminaRegenBonus;
  return { hp: 0, stamina: OUTDOOR_STAMINA_REGEN_PER_SEC + (wellRested ? 1 : 0) + learned };
}

/** A night in bed. It sets the end of being well rested anew, even to an earlier time. */
export function sleepToFull(
  stats: GivenStats,
  specialization: SpecializationId,
  wearing: Wearing,
  now: number,
  restMs?: number,
): CharacterStats {
  const { hp, stamina, ...kept } = normalizeStats(stats, specialization, wearing);
  return normalizeStats({ ...kept, wellRestedUntil: now + wellRestedMs(restMs) }, specialization, wearing);
}

function wellRestedMs(restMs: number | undefined): number {
  return Math.max(WELL_RESTED_MIN_MS, Math.floor(restMs ?? 0) || 0);
}
