/*
 * Builds a complete snapshot of a player who has just arrived: at the cove, with the starter bag
 * and tools, and with nothing gathered or built. Stats and load are worked out from the same bag
 * that is handed out, so the numbers agree with its contents from the first render.
 */
import { createDefaultSilo } from "@brindova/content/farming/silo";
import { DRIFTLINE_COVE } from "@brindova/content/open-land";
import { SPECIALIZATION_DEFINITIONS } from "@brindova/content/specializations";
import { attributeCarryBonus } from "@brindova/content/stats/attributes";
import { computeCharacterStatsView } from "@brindova/content/stats/record";
import { createCabinet } from "@brindova/rules/inventory/cabinet";
import { createStarterBag, STARTER_TOOLS } from "@brindova/rules/inventory/normalize";
import { bagCarryWeight } from "@brindova/rules/inventory/weight";
import type { PracticeSnapshot } from "../types";

/** What the page shows until the scene has spoken. */
export function initialSnapshot(): PracticeSnapshot {
  const bag = createStarterBag();
  const characterStats = computeCharacterStatsView(null, "Shipwright", bag, { inSanctuary: false });
  // Added to the specialization's own capacity: a base of 40 and a bonus of 5 would give 45.
  const strength = attributeCarryBonus(characterStats.attributes);
  // The starter tools are copied stack by stack, so a change to these items does not reach the
  // shared list. `tunnelMaze` and `coastalEncounter` are left out, which their readers take as
  // none.
  return {
    position: { x: DRIFTLINE_COVE.x, y: DRIFTLINE_COVE.y },
    cabin: false,
    nearCabin: false,
    homeBuilt: false,
    homeEntered: false,
    inventory: { Vurozore: 0, Shorestone: 0, Vudadorov: 0 },
    items: STARTER_TOOLS.map((stack) => ({ ...stack })),
    bag,
    houseStorage: createCabinet(),
    farmSilo: createDefaultSilo(),
    farmPlots: [],
    farmCritters: [],
    groundItems: [],
    nearbyGroundItems: [],
    structures: [],
    nearbyGroundItem: null,
    nearbySalvage: null,
    nearbySite: null,
    characterStats,
    knowledge: { learnedScrollIds: [], milestoneScrollIds: [] },
    carryCapacity: SPECIALIZATION_DEFINITIONS.Shipwright.carryCapacity + strength,
    carryUsed: bagCarryWeight(bag),
    salvageCount: 0,
    starterPouchProgress: 0,
    starterPouchReady: false,
    starterPouchClaimed: false,
  };
}
