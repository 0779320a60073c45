import { isHomeDecoration, isPathTemplate } from "@brindova/content/game/templates";
import { structureCentre } from "@brindova/content/machines";
import { isHouseDoor } from "@brindova/content/usables";
import type { Point } from "@brindova/content/world-geography/units";
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { distanceToFootprint } from "@brindova/rules/game/beside";
import type { PickResult } from "../../../engine3d/picking/context";
import { t } from "../../../i18n";
import { heartTitle } from "../../../i18n/content-names";
import { toldHere } from "../../../i18n/told";
import { doorstepOf } from "../../../scene/buildings/doorways";
import { whyUnused } from "../../../scene/buildings/targets";
import { isOutdoors } from "../place";
import { walkUpTo } from "../walking";
import type { TapHandler } from "./tap";
import { activateTarget, isFarOff, setOutFor } from "./targets";

/**
 * A building that nobody uses by a tap on its walls: one goes in, if it has a door for the player, or hears why not. Far
 * off one sets out for it first.
 */
export const tapUnused: TapHandler = (tap) => {
  const { state, snapshot, game, pick, player, point } = tap;
  const isEdge = pick?.isEdge === true;
  const building = game.worldStructures?.find(({ id }) => id === pick?.structureId);
  // The ground beside a building is only ground, unless there is something to use.
  if (building && pick?.isBeside && !isEdge && !isThrough(building, point)) return false;
  if (!building || !player || !isOutdoors(game) || isPathTemplate(building.templateId)) return false;
  const door = isEdge ? undefined : doorOf(game, building.id);
  if (door) activateTarget(tap, door);
  else if (isEdge) {
    // Nobody goes into a House by that: they stop before its door.
    const place = building.templateId === "CABIN" ? doorstepOf(building) : structureCentre(building);
    walkUpTo(state, { ...place, id: building.id }, snapshot);
  } else if (isFarOff(building, player)) setOutFor(tap, building);
  else state.model.hint?.(whyUnused(building, game.you.id));
  return true;
};

/** Nobody who taps the crystal on a roof wants to go in: they read what it is. */
export const tapHeart: TapHandler = ({ state, game, pick }) => {
  const name = heartAt(game, pick);
  if (!name) return false;
  const isOwn = pick?.structureId === game.you.homeLocation?.structureId;
  state.model.hint?.(isOwn ? `${name} · ${toldHere("Hold it to change it or take it down.")}` : name);
  return true;
};

/** Its name, in the player's language. */
export function heartAt({ worldStructures }: GameState, pick: PickResult | undefined): string | undefined {
  const house = pick?.isHeart && worldStructures?.find(({ id }) => id === pick.structureId);
  return house?.contributionFamily && heartTitle(t, house.contributionFamily);
}

/** Whoever taps between the rails of a fence or the posts of a bench sees the ground there, and means the thing. */
const isThrough = (building: WorldStructure, point: Readonly<Point>): boolean =>
  isHomeDecoration(building.templateId) && distanceToFootprint(point, building) === 0;

export function doorOf({ targets }: GameState, buildingId: string | undefined): GameTarget | undefined {
  return targets.find((target) => isHouseDoor(target) && target.id.endsWith(`:${buildingId}`));
}
