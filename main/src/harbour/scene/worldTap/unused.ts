import { buildingDefinition } from "@brindova/content/buildings/requirements";
import { isPathTemplate } from "@brindova/content/game/templates";
import { structureCentre } from "@brindova/content/machines";
import { isHouseDoor } from "@brindova/content/usables";
import { type Point, pointDistance } from "@brindova/content/world-geography/units";
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { isOutdoors } from "../place";
import type { TapHandler } from "./tap";
import { activateTarget } from "./targets";

/** Further away nothing can be told of a building's use, in world units. */
const FAR = 800;

/** A building that nobody uses by a tap on its walls: one goes in, if it has a door for the player, or hears why not. */
export const tapUnused: TapHandler = (tap) => {
  const { state, game, pick, player } = tap;
  // The ground beside a building is only ground, unless there is something to use.
  const building = pick?.isBeside
    ? undefined
    : game.worldStructures?.find(({ id }) => id === pick?.structureId);
  if (!building || !player || !isOutdoors(game) || isPathTemplate(building.templateId)) return false;
  const door = doorOf(game, building.id);
  if (door) activateTarget(tap, door);
  else state.model.hint?.(whyUnused(building, game.you.id, player));
  return true;
};

export function doorOf({ targets }: GameState, buildingId: string | undefined): GameTarget | undefined {
  return targets.find((target) => isHouseDoor(target) && target.id.endsWith(`:${buildingId}`));
}

export function whyUnused(building: WorldStructure, playerId: string, from: Readonly<Point>): string {
  const { templateId, ownerId, ownerName } = building;
  const { name = "Building", purpose = "" } = buildingDefinition(templateId) ?? {};
  if (pointDistance(structureCentre(building), from) > FAR) return `${name} · walk closer to use it.`;
  if (ownerId === playerId) return `${name} · ${purpose} Hold it to change it or take it down.`;
  return ownerName ? `${name} · it belongs to ${ownerName}.` : `${name} · there is nothing to use.`;
}
