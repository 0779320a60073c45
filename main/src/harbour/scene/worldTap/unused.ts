import { buildingDefinition } from "@brindova/content/buildings/requirements";
import { isPathTemplate } from "@brindova/content/game/templates";
import { structureCentre } from "@brindova/content/machines";
import { isHouseDoor } from "@brindova/content/usables";
import { pointDistance } from "@brindova/content/world-geography/units";
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { doorstepOf } from "../../../scene/buildings/doorways";
import { isOutdoors } from "../place";
import { forgetIntents } from "../state";
import { walkUpTo } from "../walking";
import type { TapHandler } from "./tap";
import { activateTarget } from "./targets";

/** Further away nothing can be told of a building's use, in world units. */
const FAR = 800;

/**
 * A building that nobody uses by a tap on its walls: one goes in, if it has a door for the player, or hears why not. Far
 * off one walks up to it first.
 */
export const tapUnused: TapHandler = (tap) => {
  const { state, snapshot, game, pick, player } = tap;
  const isEdge = pick?.isEdge === true;
  // The ground beside a building is only ground, unless there is something to use.
  const isGround = pick?.isBeside && !isEdge;
  const building = isGround ? undefined : game.worldStructures?.find(({ id }) => id === pick?.structureId);
  if (!building || !player || !isOutdoors(game) || isPathTemplate(building.templateId)) return false;
  const door = isEdge ? undefined : doorOf(game, building.id);
  if (door) activateTarget(tap, door);
  else if (isEdge || pointDistance(structureCentre(building), player) > FAR) {
    state.objectPose = null;
    forgetIntents(state);
    // Nobody goes into a House by that: they stop before its door.
    const place = building.templateId === "CABIN" ? doorstepOf(building) : structureCentre(building);
    walkUpTo(state, { ...place, id: building.id }, snapshot);
  } else state.model.hint?.(whyUnused(building, game.you.id));
  return true;
};

export function doorOf({ targets }: GameState, buildingId: string | undefined): GameTarget | undefined {
  return targets.find((target) => isHouseDoor(target) && target.id.endsWith(`:${buildingId}`));
}

function whyUnused({ templateId, ownerId, ownerName }: WorldStructure, playerId: string): string {
  const { name = "Building", purpose = "" } = buildingDefinition(templateId) ?? {};
  if (ownerId === playerId) return `${name} · ${purpose} Hold it to change it or take it down.`;
  return ownerName ? `${name} · it belongs to ${ownerName}.` : `${name} · there is nothing to use.`;
}
