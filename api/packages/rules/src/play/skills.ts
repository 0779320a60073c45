import { pavilionBonusForTier } from "@brindova/content/buildings/benefits";
import type { ScrollId } from "@brindova/content/items/ids";
import { SCROLLS_BY_ID } from "@brindova/content/scrolls/catalog";
import { knowledgeBonuses } from "@brindova/content/scrolls/knowledge";
import { SPECIALIZATION_DEFINITIONS } from "@brindova/content/specializations";
import type { CharacterStats } from "@brindova/content/stats/record";
import { BUILD_FINISH_STAMINA_COST, spendStamina, staminaCostFor } from "@brindova/content/stats/vitals";
import { vigorSpeedAt } from "../inventory/consume";
import { bagBuildSpeed } from "../inventory/speeds";
import { hearthOf, type Player, perksOf } from "./player";

/**
 * What a player has studied, as it shows in their work: the one place where learning turns into speed, breath and yield.
 * What a guild's hearths add is in here too.
 */

export interface GatherSkill {
  speed: number;
  /** Off the stamina of each gathering. */
  staminaSaved: number;
  /** Units more of each gathering. */
  bonusYield: number;
}

/** At the nodes of a resource and of what stands in for it in other regions. */
export function gatherSkill({ knowledge }: Pick<Player, "knowledge">, resource: string): GatherSkill {
  const learned = knowledgeBonuses(knowledge);
  switch (resource) {
    case "Vurozore":
      return skill(learned.woodChopSpeedMultiplier, learned.woodStaminaReduction);
    case "Shorestone":
      return skill(learned.stoneChipSpeedMultiplier, learned.stoneStaminaReduction);
    case "Vudadorov":
      return skill(learned.seaGlassSpeedMultiplier, 0, learned.seaGlassBonusYield);
    default:
      return skill();
  }
}

const skill = (speed = 1, staminaSaved = 0, bonusYield = 0): GatherSkill => ({
  speed,
  staminaSaved,
  bonusYield,
});

/** How fast somebody builds, by their trade, their Group, their tools, their last meal and what they studied. */
export function buildSpeed(player: Player, now: number): number {
  const { channelSpeedMultiplier } = perksOf(player);
  const { buildSpeedMultiplier } = knowledgeBonuses(player.knowledge);
  return channelSpeedMultiplier * bagBuildSpeed(player.bag, now) * buildSpeedMultiplier;
}

/** Somebody after a stretch of building, whether it was finished or ran out of materials. */
export function tiredFromBuilding(player: Player, now: number): CharacterStats {
  const { charStats, specialization, bag, knowledge } = player;
  const cost = BUILD_FINISH_STAMINA_COST * knowledgeBonuses(knowledge).buildStaminaMultiplier;
  return spendStamina(charStats, specialization, bag, cost * hearthOf(player).workStamina, now);
}

/** How fast somebody goes, by their trade, their last meal and what they studied. */
export function walkingSpeed(
  { specialization, bag, knowledge }: Pick<Player, "specialization" | "bag" | "knowledge">,
  now: number,
): number {
  const { moveMultiplier } = SPECIALIZATION_DEFINITIONS[specialization];
  return moveMultiplier * vigorSpeedAt(bag, now) * knowledgeBonuses(knowledge).moveSpeedMultiplier;
}

/** The experience of making and copying: more in a better pavilion. */
export function craftXp(
  player: Pick<Player, "knowledge" | "hearth">,
  xp: number,
  pavilionTier?: number,
): number {
  const { craftXpMultiplier } = knowledgeBonuses(player.knowledge);
  const pavilion = 1 + pavilionBonusForTier(pavilionTier).xp;
  return Math.round(xp * pavilion * craftXpMultiplier * hearthOf(player).apprenticeXp);
}

/** What copying each scroll that one knows takes out of one now. */
export function scribingStaminaCosts(player: Player, now: number): Partial<Record<ScrollId, number>> {
  const { charStats, specialization, bag, knowledge } = player;
  const costOf = (id: ScrollId) => SCROLLS_BY_ID[id].scribeCost.staminaCost * hearthOf(player).workStamina;
  return Object.fromEntries(
    knowledge.learnedScrollIds.map((id) => [
      id,
      staminaCostFor(charStats, specialization, bag, costOf(id), now),
    ]),
  );
}
