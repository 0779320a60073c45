import { HEART_FITTINGS } from "@brindova/content/game/home-island";
import type { BuildingTemplateId } from "@brindova/content/game/templates";
import { homeInfrastructureUnits } from "@brindova/content/guilds";
import type { GameState } from "@brindova/protocol/gameState";
import { ownStructures } from "../scene/buildings/own";

interface UnitsInUse {
  /** Of the starter heart, which stays. */
  heart: number;
  buildings: { templateId: BuildingTemplateId; units: number }[];
  /** Of buildings too far away to be known here. */
  elsewhere: number;
}

/** What uses the infrastructure units of the player's home. Sites count as soon as they are staked. */
export function unitsInUse(game: Pick<GameState, "you" | "worldStructures">): UnitsInUse {
  const { you } = game;
  const own: readonly { templateId: BuildingTemplateId; tier?: number }[] = you.openWorld
    ? ownStructures(game)
    : you.structures;
  const buildings = own
    .map(({ templateId, tier }) => ({ templateId, units: homeInfrastructureUnits(templateId, tier) }))
    .filter(({ units }) => units > 0);
  const hasHeart = you.homeWorks ? you.homeWorks.some(({ starter }) => starter) : Boolean(you.assembly);
  const heart = hasHeart ? HEART_FITTINGS.GROVE_HEART.infrastructureUnits : 0;
  const known = buildings.reduce((sum, { units }) => sum + units, heart);
  return { heart, buildings, elsewhere: Math.max(0, (you.homeInfrastructure?.used ?? 0) - known) };
}
