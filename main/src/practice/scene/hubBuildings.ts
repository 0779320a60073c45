import { siteCenter } from "@brindova/rules/play/sites";
import type { HubTab, PracticeStructure } from "../types";
import { distanceTo, REACH } from "./nearby";
import { isOutdoors, type PracticeState } from "./state";

/** The player's finished buildings in which something is done that has a screen of its own. */

const TABS: ReadonlyMap<string, HubTab> = new Map([
  ["FARM_PLOT", "farm"],
  ["FARM_SILO", "farm"],
  ["FARM_BARN", "farm"],
  ["WORKSHOP", "craft"],
  ["MARKET_STORE", "market"],
  ["STUDIO_HALL", "studio"],
]);

export const isHubBuilding = ({ templateId, complete }: PracticeStructure): boolean =>
  complete && TABS.has(templateId);

/** The nearest; nothing out of reach, and nothing while the page has no such screens. */
export function hubBuildingInReach(state: PracticeState): PracticeStructure | null {
  if (!state.control.onOpenHub || !isOutdoors(state)) return null;
  const away = (structure: PracticeStructure) => distanceTo(state, siteCenter(structure));
  const inReach = state.structures.filter(
    (structure) => isHubBuilding(structure) && away(structure) <= REACH.hub,
  );
  return inReach.sort((a, b) => away(a) - away(b))[0] ?? null;
}

export function openHubAt({ control }: PracticeState, { templateId }: PracticeStructure): void {
  const tab = TABS.get(templateId);
  if (tab) control.onOpenHub?.(tab);
}
