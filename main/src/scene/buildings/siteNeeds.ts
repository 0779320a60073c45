import { type ConstructionSite, resolveConstructionProgress } from "@brindova/content/buildings/construction";
import type { LegacyResourceCounts } from "@brindova/content/items/types";
import type { GameState } from "@brindova/protocol/gameState";

/** What a building takes, and what somebody has for it. */
export interface SiteNeeds {
  carried: LegacyResourceCounts;
  /** What was paid into it counts too. */
  site: ConstructionSite;
}

/** Of what buildings take. The server counts stone by itself. */
export function carriedGoods({ inventory, stone = 0 }: GameState["you"]): LegacyResourceCounts {
  return { ...inventory, Shorestone: stone };
}

/** A building that is not staked yet. */
export function plannedSite(required: LegacyResourceCounts): ConstructionSite {
  return { paid: { Vurozore: 0, Vudadorov: 0 }, required, complete: false };
}

/** How much of each there is already, carried and built in. */
export function goodsOf({ carried, site }: SiteNeeds) {
  const { paidWood, reqWood, paidStone, reqStone, paidGlass, reqGlass } = resolveConstructionProgress(site);
  const wood = Math.min(reqWood, paidWood + carried.Vurozore);
  const stone = Math.min(reqStone, paidStone + carried.Shorestone);
  const glass = Math.min(reqGlass, paidGlass + carried.Vudadorov);
  return { wood, reqWood, stone, reqStone, glass, reqGlass };
}

/** What there is too little of, by the ids under which it comes into the bag. */
export function missingGoods(goods: SiteNeeds): string[] {
  const { wood, reqWood, stone, reqStone, glass, reqGlass } = goodsOf(goods);
  return [
    ...(wood < reqWood ? ["VUROZORE"] : []),
    ...(stone < reqStone ? ["SHORESTONE"] : []),
    ...(glass < reqGlass ? ["VUDADOROV"] : []),
  ];
}

export function hasEnough(goods: SiteNeeds): boolean {
  return missingGoods(goods).length === 0;
}

/** Whether there is work to do, also with what is only carried yet. */
export function canGoOn(goods: SiteNeeds): boolean {
  const { remainingFundedWorkMs, paidWood, paidStone, paidGlass } = resolveConstructionProgress(goods.site);
  const { wood, stone, glass } = goodsOf(goods);
  return remainingFundedWorkMs > 0 || wood > paidWood || stone > paidStone || glass > paidGlass;
}
