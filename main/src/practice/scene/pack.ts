import { knowledgeBonuses } from "@brindova/content/scrolls/knowledge";
import { SPECIALIZATION_DEFINITIONS } from "@brindova/content/specializations";
import { attributeCarryBonus } from "@brindova/content/stats/attributes";
import { type CharacterStatsView, computeCharacterStatsView, gainXp } from "@brindova/content/stats/record";
import { setLegacyResourceCounts } from "@brindova/rules/inventory/counts";
import { bagCarryWeight, carryCapacityWithPack } from "@brindova/rules/inventory/weight";
import type { PracticeState } from "./state";

/** What the player is and carries, as the sample's rules ask for it. */

export function statsView({ charStats, control, bag, inside, knowledge }: PracticeState): CharacterStatsView {
  const place = { inSanctuary: inside, knowledge };
  return computeCharacterStatsView(charStats, control.specialization, bag, place);
}

export function carryCapacity(scene: PracticeState): number {
  const { control, bag, knowledge } = scene;
  const base = SPECIALIZATION_DEFINITIONS[control.specialization].carryCapacity;
  const strength = attributeCarryBonus(statsView(scene).attributes);
  return carryCapacityWithPack(base, bag) + strength + knowledgeBonuses(knowledge).maxCarryBonus;
}

export function carryUsed({ bag }: PracticeState): number {
  return bagCarryWeight(bag);
}

/** After the resource counts have changed. */
export function syncBag(scene: PracticeState): void {
  scene.bag = setLegacyResourceCounts(scene.bag, scene.inventory);
}

export function earnXp(scene: PracticeState, amount: number): { leveledUp: boolean; newLevel: number } {
  const { stats, leveledUp, newLevel } = gainXp(
    scene.charStats,
    scene.control.specialization,
    scene.bag,
    amount,
  );
  scene.charStats = stats;
  return { leveledUp, newLevel };
}

/** Tells the player something from `now` on, both in frame time. */
export function say(scene: PracticeState, text: string, now: number, forMs: number): void {
  scene.noticeText = text;
  scene.noticeUntil = now + forMs;
  report(scene);
}

/** The page must see a change at the next frame. */
export function report(scene: PracticeState): void {
  scene.lastReport = 0;
}
