import type { BuildingTemplateId } from "@brindova/content/game/templates";
import { itemDefinition } from "@brindova/content/items/catalog";
import { structureCentre } from "@brindova/content/machines";
import { pointDistance } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { servesHome } from "@brindova/rules/game/placement";
import { standingOf } from "./standing";

/** Workplaces are for everybody: where one stands near a house already, nobody can build a second one there. */

/** The one that stands for the player's own, whoever built it: the nearest to their house. */
export function stationNearHome(
  { you, worldStructures = [] }: GameState,
  templateId: BuildingTemplateId,
): WorldStructure | undefined {
  const home = you.homeLocation;
  if (!home) return undefined;
  const away = (station: WorldStructure) => pointDistance(structureCentre(station), home);
  return worldStructures
    .filter((one) => one.templateId === templateId && servesHome(one, home))
    .sort((one, other) => away(one) - away(other))[0];
}

/** The workshop of others that a newcomer goes to after their farm, instead of building one. */
export function workshopToUse(game: GameState): WorldStructure | undefined {
  const { openWorld, homeBuilt, assembly, tutorial, observatoryLens } = game.you;
  if (!openWorld || !homeBuilt || !assembly || !tutorial.complete || !observatoryLens) return undefined;
  const { buildings } = standingOf(game);
  if (!buildings.has("FARM_PLOT") || buildings.has("WORKSHOP") || hasChisel(game)) return undefined;
  return stationNearHome(game, "WORKSHOP");
}

/** Everybody lands with a hatchet, and with nothing for stone. */
export function hasChisel({ you: { bag } }: GameState): boolean {
  return [...(bag?.slots ?? []), bag?.equipment.mainhand].some(
    (stack) => stack && itemDefinition(stack.itemId)?.gatherResource === "Shorestone",
  );
}
