/*
 * Pairs what the player carries with what a building's site takes, for the tip and the gathering
 * to compare. Without a site of the player's own it plans one from the effective cost, in which
 * specialization and harmony discount count.
 */
import { resolveConstructionProgress } from "@brindova/content/buildings/construction";
import type { BuildingTemplateId } from "@brindova/content/game/templates";
import type { GameState } from "@brindova/protocol/gameState";
import { effectiveBuildCost } from "@brindova/rules/specializations";
import { ownSites } from "../../scene/buildings/own";
import { carriedGoods, plannedSite, type SiteNeeds } from "../../scene/buildings/siteNeeds";
import { harmonyOf, specializationOf } from "../hudState";

/** What a building takes, and what of it there is already; nothing once its site has it all. */
export function goodsFor(game: GameState, wanted: BuildingTemplateId): SiteNeeds | undefined {
  const { you } = game;
  const site = ownSites(game).find(({ templateId }) => templateId === wanted);
  // Undefined means finished here, not unknown, and useGathering relies on that.
  if (site && resolveConstructionProgress(site).materialsComplete) return undefined;
  return {
    carried: carriedGoods(you),
    site:
      site ?? plannedSite(effectiveBuildCost(wanted, specializationOf(you), harmonyOf(game).buildDiscount)),
  };
}
