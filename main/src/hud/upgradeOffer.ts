/*
 * Finds the player's building behind the open screen and describes its next tier: price, benefit,
 * and what still stands in the way. The tab is turned into a template, the template and id pick
 * one built structure, and the upgrade tables supply the rest. Null means there is nothing to
 * offer.
 */
import { BUILDING_DISPLAY_NAMES } from "@brindova/content/build-menu";
import { nextUpgrade } from "@brindova/content/buildings/upgrades";
import { homeInfrastructureBlocker, homeInfrastructureUnits } from "@brindova/content/guilds";
import { hasMachines } from "@brindova/content/machines";
import type { GameState } from "@brindova/protocol/gameState";
import type { BuildingUpgradeOffer } from "../inventory/goods";
import { materialTotals, meetsRequirements } from "../inventory/materials";
import { builtStructures } from "../scene/buildings/own";
import type { Station } from "./panel";

/**
 * A tab that is not listed here gives undefined, which matches no template, so its screen gets no
 * offer.
 */
const UPGRADED: Readonly<Record<string, string>> = { storage: "CABIN", silo: "FARM_SILO", barn: "FARM_BARN" };

/** What the building behind the open screen could become. */
export function upgradeOffer(
  game: GameState,
  { tab, structureId }: Pick<Station, "tab" | "structureId">,
): BuildingUpgradeOffer | null {
  // Without a structureId the first building of the right template is taken; with one, only that
  // very building will do.
  const building = builtStructures(game).find(
    ({ id, templateId, publicCraft }) =>
      templateId === UPGRADED[tab] && !publicCraft && (!structureId || structureId === id),
  );
  if (!building || hasMachines(building.templateId)) return null;
  const { id, templateId, tier = 1 } = building;
  const next = nextUpgrade(templateId, tier);
  if (!next) return null;
  const { you } = game;
  const used = you.homeInfrastructure?.used;
  // Only the difference between the two tiers is added to what is used: going from 4 units to 6
  // asks for 2 more.
  const added = homeInfrastructureUnits(templateId, next.tier) - homeInfrastructureUnits(templateId, tier);
  return {
    structureId: id,
    name: BUILDING_DISPLAY_NAMES[templateId] ?? templateId,
    currentTier: tier,
    cost: next.cost,
    nextTier: next.tier,
    nextName: next.name,
    benefit: next.benefit,
    minLevel: next.minLevel,
    levelMet: (you.characterStats?.level ?? 1) >= next.minLevel,
    canAfford: meetsRequirements(materialTotals({ you }), { ...next.cost }),
    capacityBlocker: used === undefined ? undefined : (homeInfrastructureBlocker(used, added) ?? undefined),
  };
}
