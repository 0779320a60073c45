/*
 * Answers what a player's studied scrolls allow and add up to. Stored data of unknown shape goes
 * through `normalizeKnowledge` first, which keeps only known ids, once each. The rules then read
 * the list of ids through one helper, whichever form they were handed, and look up levels and
 * bonuses in the catalog. Nothing here changes a player's record: a successful check only says
 * that the scroll may be learned.
 */
import { SCROLL_IDS, type ScrollId } from "../items/ids";
import { SCROLLS_BY_ID } from "./catalog";
import { SCROLL_MILESTONES, type ScrollDefinition, type ScrollMilestone, type SkillBonus } from "./types";

/** What a player has studied, in the order studied. */
export interface ScrollKnowledge {
  learnedScrollIds: ScrollId[];
  /** The milestones whose scroll has been given. */
  milestoneScrollIds: ScrollMilestone[];
  /** An ISO time. */
  lastLearnedAt?: string | null;
}

/** Rules that ask what is known take the record, its list of scrolls, or nothing. */
export type Knowledge = Partial<ScrollKnowledge> | readonly string[] | null | undefined;

export function isScrollId(value: unknown): value is ScrollId {
  // The cast is for the compiler only. `includes` compares without converting, so a value that is
  // no string is simply not found.
  return SCROLL_IDS.includes(value as ScrollId);
}

export function isMilestoneKey(value: unknown): value is ScrollMilestone {
  return SCROLL_MILESTONES.includes(value as ScrollMilestone);
}

export function learnedScrollIdsOf(knowledge: Knowledge): readonly string[] {
  if (!knowledge) return [];
  // Asked before the array test, since a plain list has no such key. A record without its list
  // counts as knowing nothing.
  if ("learnedScrollIds" in knowledge) return knowledge.learnedScrollIds ?? [];
  return Array.isArray(knowledge) ? knowledge : [];
}

export function hasLearnedScroll(knowledge: Knowledge, scrollId: string): boolean {
  return learnedScrollIdsOf(knowledge).includes(scrollId);
}

export type ScrollCheck =
  | { ok: true; scroll: ScrollDefinition }
  | {
      ok: false;
      code: "already_learned" | "level_too_low";
      requiredLevel: number;
      scroll: ScrollDefinition;
    };

export function checkScrollLearn(scrollId: ScrollId, level: number, knowledge: Knowledge): ScrollCheck {
  const scroll = SCROLLS_BY_ID[scrollId];
  const refusal = { ok: false, requiredLevel: scroll.minLevel, scroll } as const;
  // Comes before the level, so a known scroll is reported as learned even to somebody below its
  // level.
  if (hasLearnedScroll(knowledge, scrollId)) return { ...refusal, code: "already_learned" };
  // The level itself is enough: Sea Legs asks for 3, so 2 is refused and 3 passes.
  if (level < scroll.minLevel) return { ...refusal, code: "level_too_low" };
  return { ok: true, scroll };
}

export function normalizeKnowledge(raw: unknown): ScrollKnowledge {
  // Null, numbers and text end up as empty knowledge. So does a bare list of ids, which is
  // accepted elsewhere but not here.
  const record = (raw ?? {}) as { [Field in keyof ScrollKnowledge]?: unknown };
  const knowledge: ScrollKnowledge = {
    learnedScrollIds: distinct(record.learnedScrollIds).filter(isScrollId),
    milestoneScrollIds: distinct(record.milestoneScrollIds).filter(isMilestoneKey),
  };
  const { lastLearnedAt } = record;
  // Any text is kept without being parsed as a time. Other types leave the field out, while null
  // stays null.
  if (typeof lastLearnedAt === "string" || lastLearnedAt === null) knowledge.lastLearnedAt = lastLearnedAt;
  return knowledge;
}

function distinct(list: unknown): unknown[] {
  // Keeps the first of equal entries, and so the order studied.
  return Array.isArray(list) ? [...new Set(list)] : [];
}

/** What everything learned adds up to. */
export interface KnowledgeBonuses {
  /**
   * Multipliers are 1 and plain bonuses 0 for somebody who has learned nothing.
   */
  woodChopSpeedMultiplier: number;
  woodStaminaReduction: number;
  stoneChipSpeedMultiplier: number;
  stoneStaminaReduction: number;
  seaGlassSpeedMultiplier: number;
  seaGlassBonusYield: number;
  cropGrowthSpeedMultiplier: number;
  moveSpeedMultiplier: number;
  /** Per second. */
  outdoorStaminaRegenBonus: number;
  tradeBonus: number;
  makerCreditMultiplier: number;
  buildSpeedMultiplier: number;
  craftXpMultiplier: number;
  maxCarryBonus: number;
  buildStaminaMultiplier: number;
}

export function knowledgeBonuses(knowledge: Knowledge): KnowledgeBonuses {
  // Without this a repeated id would count twice, and an unknown one would have no definition to
  // read.
  const learned = distinct(learnedScrollIdsOf(knowledge)).filter(isScrollId);
  // Shares are added, not multiplied together. Scrolls without a skill bonus add 0.
  const sum = (field: keyof SkillBonus) =>
    learned.reduce((total, id) => total + (SCROLLS_BY_ID[id].skillBonus?.[field] ?? 0), 0);
  return {
    woodChopSpeedMultiplier: 1 + sum("woodChopSpeedBonus"),
    woodStaminaReduction: sum("woodStaminaReduction"),
    stoneChipSpeedMultiplier: 1 + sum("stoneChipSpeedBonus"),
    stoneStaminaReduction: sum("stoneStaminaReduction"),
    seaGlassSpeedMultiplier: 1 + sum("seaGlassSpeedBonus"),
    seaGlassBonusYield: sum("seaGlassYieldBonus"),
    cropGrowthSpeedMultiplier: 1 + sum("cropGrowthSpeedBonus"),
    moveSpeedMultiplier: 1 + sum("moveSpeedBonus"),
    outdoorStaminaRegenBonus: sum("outdoorStaminaRegenBonus"),
    tradeBonus: sum("tradeBonus"),
    makerCreditMultiplier: 1 + sum("makerCreditBonus"),
    buildSpeedMultiplier: 1 + sum("buildSpeedBonus"),
    craftXpMultiplier: 1 + sum("craftXpBonus"),
    maxCarryBonus: sum("maxCarryBonus"),
    buildStaminaMultiplier: Math.max(0.5, 1 - sum("buildStaminaReductionRatio")),
  };
}

/** `moveSpeedMultiplier` alone: every step asks for it, so it makes no garbage. */
export function learnedMoveSpeed(learned: readonly ScrollId[] = []): number {
  // Repeats are not removed here, so the list must hold each id once: Sea Legs gives 1.08, but
  // listed twice 1.16.
  let speed = 1;
  for (const id of learned) speed += SCROLLS_BY_ID[id]?.skillBonus?.moveSpeedBonus ?? 0;
  return speed;
}
