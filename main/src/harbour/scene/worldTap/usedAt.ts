import { BREAKER_NAME } from "@brindova/content/game/breaker";
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import type { GameState } from "@brindova/protocol/gameState";
import type { Snapshot } from "@brindova/protocol/messages";
import { breakerControlPoints } from "@brindova/rules/creatures/breaker";
import { goodsOf, groundName, resourceName } from "@brindova/rules/play/ground";
import type { PickResult } from "../../../engine3d/picking/context";
import { toldHere } from "../../../i18n/told";
import { FURNITURE_USES } from "../furniture";
import { machineOf } from "./house";
import { targetOfPick } from "./targets";
import { doorOf, heartAt } from "./unused";

/** The name of what a tap there would use or greet, in the player's language. Nothing for the ground, and for what only stands there. */
export function usedAt(snapshot: Snapshot, pick: PickResult): string | undefined {
  if (pick.isBeside) return undefined;
  const { game, entities } = snapshot;
  const { actorId } = pick;
  if (pick.isHeart) return heartAt(game, pick);
  const thing = thingAt(game, pick);
  if (thing) return toldHere(thing);
  // Players are called as they like, be it "Ruby".
  if (actorId && actorId !== game.you.id) return entities.find(({ id }) => id === actorId)?.character_name;
  return pick.wildlifeName && toldHere(pick.wildlifeName);
}

/** Its English name. */
function thingAt(game: GameState, pick: PickResult): string | undefined {
  if (pick.isBreaker) return BREAKER_NAME;
  if (pick.breakerControl && game.breaker) {
    return breakerControlPoints(game.breaker).find(({ control }) => control === pick.breakerControl)?.label;
  }
  const { cabinTarget, nodeId, seaCaveId, npcId, critterId, spoorId } = pick;
  const node = nodeId && game.salvageNodes?.find(({ id }) => id === nodeId);
  if (node) {
    const { itemId, resource, harvestable = true } = node;
    if (!harvestable) return undefined;
    return itemId ? groundName(goodsOf(itemId, 1)) : resourceName(resource);
  }
  if (cabinTarget === "door") return game.targets.find(({ action }) => action === "EXIT")?.label;
  if (cabinTarget) return FURNITURE_USES[cabinTarget].label;
  const target = targetOfPick(game, pick) ?? machineOf(game, pick) ?? doorOf(game, pick.structureId);
  if (target) return target.label;
  if (seaCaveId) return SEA_CAVE_ENTRANCES.find(({ id }) => id === seaCaveId)?.name;
  if (npcId) return game.npcs?.find(({ id }) => id === npcId)?.name;
  if (critterId) return game.farmCritters?.find(({ id }) => id === critterId)?.name;
  return game.npcSpoor?.find(({ id }) => id === spoorId)?.label;
}
