/*
 * Works out which building the tip asks for and which goods it still takes, so that tip and list
 * of goods agree. The building is chosen first and the goods follow from it: no building, no
 * goods. Monuments are judged apart from this, by what was brought home and is neither standing
 * nor staked.
 */
import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import { MONUMENTS, type MonumentId } from "@brindova/content/buildings/monuments";
import type { BuildingTemplateId } from "@brindova/content/game/templates";
import type { GameState } from "@brindova/protocol/gameState";
import { ownStructures } from "../../scene/buildings/own";
import type { SiteNeeds } from "../../scene/buildings/siteNeeds";
import { standingOf } from "../../scene/buildings/standing";
import { isOutdoors } from "../../scene/whereabouts";
import { isStaked } from "../hudState";
import { goodsFor } from "./goodsFor";
import { nextBuilding } from "./homestead";
import { onboardingStage, STAGE } from "./onboarding";
import { nextErrand } from "./wayToFarm";

/** What the player has brought from their voyages and not yet put up. */
export function monumentsToBuild(game: GameState): MonumentId[] {
  const { you } = game;
  if (!you.openWorld || !you.homeBuilt) return [];
  const { buildings } = standingOf(game);
  const staked = new Set<string>(ownStructures(game).map(({ templateId }) => templateId));
  const monuments = Object.keys(MONUMENTS) as MonumentId[];
  // With lens, nest and Skyflower brought home and the nest staked, the lens and the Skyflower
  // remain.
  return monuments.filter((id) => you[MONUMENTS[id]] && !buildings.has(id) && !staked.has(id));
}

/** What the tip asks one to build, staked or not. */
export function buildingOfTip(game: GameState): BuildingTemplateId | undefined {
  if (!game.you.openWorld) return undefined;
  if (!game.you.homeBuilt) return "CABIN";
  const errand = nextErrand(game);
  // An errand hides the next building. Only the Lantern is something to build, so the other
  // errands give undefined.
  if (errand) return errand === "lantern" ? "LANTERN" : undefined;
  return nextBuilding(game);
}

/** What is still to be gathered for it. Mere wishes count once they are begun. */
export function goodsOfTip(game: GameState): SiteNeeds | undefined {
  const wanted = buildingOfTip(game);
  if (!wanted || !isOutdoors(game)) return undefined;
  const goods = goodsFor(game, wanted);
  // Without stats the player counts as level 1. This matters only for what is not staked, as a
  // staked site shows its goods at any level.
  const isOpen = (game.you.characterStats?.level ?? 1) >= BUILDING_HIERARCHY[wanted].minLevel;
  return isStaked(game, wanted) || (isOpen && onboardingStage(game) < STAGE.workbench) ? goods : undefined;
}
