/*
 * Works out walking and working speeds as whole percents, where 100 is the plain pace. Each work
 * rate multiplies the character's channel speed, the best tool factor, the meal's vigor and the
 * bonus from learned scrolls. Walking leaves out tools and has its own multipliers.
 */
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { Inventory, ItemDefinition, Slot } from "@brindova/content/items/types";
import { knowledgeBonuses, type ScrollKnowledge } from "@brindova/content/scrolls/knowledge";
import { vigorSpeedAt } from "@brindova/rules/inventory/consume";
import type { effectiveCharacterStats } from "@brindova/rules/specializations";

type Work = "Build" | "Vurozore" | "Shorestone";

/** How fast a player does what, in percent. */
export interface WorkRates {
  move: number;
  chopWood: number;
  chipStone: number;
  build: number;
}

export function workRates(
  bag: Inventory,
  stats: Pick<ReturnType<typeof effectiveCharacterStats>, "moveMultiplier" | "channelSpeedMultiplier">,
  knowledge: ScrollKnowledge,
  now: number,
): WorkRates {
  const vigor = vigorSpeedAt(bag, now);
  // In the shared world a meal speeds work alone. Bags from there don't say by how much.
  const onFoot = bag.vigorSpeed ? vigor : 1;
  const learned = knowledgeBonuses(knowledge);
  const rate = (work: Work, skill: number) =>
    Math.round(stats.channelSpeedMultiplier * toolFactor(bag, work) * vigor * skill * 100);
  return {
    move: Math.round(stats.moveMultiplier * onFoot * learned.moveSpeedMultiplier * 100),
    chopWood: rate("Vurozore", learned.woodChopSpeedMultiplier),
    chipStone: rate("Shorestone", learned.stoneChipSpeedMultiplier),
    build: rate("Build", learned.buildSpeedMultiplier),
  };
}

/** The best tool counts, and more the nearer it is to the hand. */
function toolFactor({ equipment, slots, selectedHotbar }: Inventory, work: Work): number {
  const isBuilding = work === "Build";
  const inHand = isBuilding ? 1.4 : 1.55;
  const atHand = isBuilding ? 1.25 : 1.35;
  // Factors compete and don't add up. The selected hotbar stack is weighed twice, once at hand and
  // once among all slots, and the larger result wins. The leading 1 keeps a poor tool from slowing
  // the work.
  return Math.max(
    1,
    weighed(equipment.mainhand, work, inHand),
    isBuilding ? 1 : weighed(equipment.offhand, work, 1.55),
    weighed(slots[selectedHotbar] ?? null, work, atHand),
    ...slots.map((stack) => weighed(stack, work, 1)),
  );
}

function weighed(stack: Slot, work: Work, weight: number): number {
  const item: ItemDefinition | undefined = stack ? ITEM_CATALOG[stack.itemId] : undefined;
  const isForWork = item?.gatherResource === work;
  const multiplier = work === "Build" ? item?.buildMultiplier : isForWork ? item?.speedMultiplier : undefined;
  // Only the part above 1 is weighted: a multiplier of 1.5 gives 1.775 in the main hand at 1.55,
  // 1.675 in the selected slot at 1.35, and 1.5 elsewhere in the bag.
  return multiplier === undefined ? 1 : 1 + (multiplier - 1) * weight;
}
