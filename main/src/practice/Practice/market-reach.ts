/*
 * Answers from a snapshot alone whether the player stands outdoors near a finished market store,
 * and whether they have a house.
 */
import { siteCenter } from "@brindova/rules/play/sites";
import type { PracticeSnapshot } from "../types";

const REACH = 140;

/** Whether the player can trade from where they stand. */
export function isAtMarket({ cabin, tunnelMaze, structures, position }: PracticeSnapshot): boolean {
  if (cabin || tunnelMaze) return false;
  return structures.some((structure) => {
    if (structure.templateId !== "MARKET_STORE" || !structure.complete) return false;
    const { x, y } = siteCenter(structure);
    // The edge counts: a store 84 across and 112 down is exactly 140 away.
    return Math.hypot(x - position.x, y - position.y) <= REACH;
  });
}

export function hasHouse({ homeBuilt, structures }: PracticeSnapshot): boolean {
  return homeBuilt || structures.some(({ templateId, complete }) => templateId === "CABIN" && complete);
}
