/*
 * Decides whether a quest condition, nested to any depth, holds for the given facts.
 */
import type { QuestCondition, QuestFacts } from "@brindova/content/quests/types";

export function evaluateQuestCondition(condition: QuestCondition, facts: QuestFacts): boolean {
  if ("fact" in condition) {
    // Own properties only, or a fact named toString would find the inherited method.
    const value = Object.hasOwn(facts, condition.fact) ? facts[condition.fact] : undefined;
    const isNumber = typeof value === "number" && Number.isFinite(value);
    // A plain true never meets a threshold.
    if (condition.atLeast !== undefined) return isNumber && value >= condition.atLeast;
    return value === true || (isNumber && value > 0);
  }
  if ("all" in condition) return condition.all.every((member) => evaluateQuestCondition(member, facts));
  return condition.any.some((member) => evaluateQuestCondition(member, facts));
}
