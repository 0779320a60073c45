/*
 * Finds the words shown for a tap without carrying it out. The pick is asked in a fixed order:
 * heart, creature, another player, then thing, and the first that gives an answer ends the search.
 * Creatures and things come back as English names and are translated here, while a player's own
 * name is passed on untouched. For things, a PointedAt bundles snapshot, point and player, so that
 * the finders of ./targets judge the same spot, from what is at hand to caves and buildings far
 * off.
 */
import { buildingDefinition } from "@brindova/content/buildings/requirements";
import { STARTER_DRAGON } from "@brindova/content/dragons/starter-dragon";
import { BREAKER_NAME } from "@brindova/content/game/breaker";
import { isPathTemplate } from "@brindova/content/game/templates";
import { TUNNEL_CRITTER_ECOLOGY } from "@brindova/content/tunnel-maze/tables";
import type { GameState } from "@brindova/protocol/gameState";
import type { Snapshot } from "@brindova/protocol/messages";
import { breakerControlPoints } from "@brindova/rules/creatures/breaker";
import { goodsOf, groundName, resourceName } from "@brindova/rules/play/ground";
import type { PickResult } from "../../../engine3d/picking/context";
import { toldHere } from "../../../i18n/told";
import { targetFromAfar } from "../../../scene/buildings/targets";
import { FURNITURE_USES } from "../furniture";
import { ownEntity } from "../place";
import type { SceneState } from "../state";
import { machineOf } from "./house";
import type { PointedAt } from "./tap";
import {
  caveFarOff,
  diagramOf,
  doorNear,
  entranceBefore,
  isFarOff,
  targetMeant,
  workplaceOfFloor,
} from "./targets";
import { doorOf, heartAt } from "./unused";

/**
 * The name of what a tap there would use or greet, in the player's language, even if they walk up to it first.
 * Nothing for the ground and for scenery.
 */
export function usedAt(state: SceneState, snapshot: Snapshot, pick: PickResult): string | undefined {
  const { game } = snapshot;
  // The boat sails to wherever one taps the sea.
  if (pick.isOutside || (game.you.skiff && !pick.observatoryTarget)) return undefined;
  if (pick.isHeart) return heartAt(game, pick);
  const point = { x: pick.wx, y: pick.wy };
  const creature = creatureAt(game, pick);
  if (creature) return toldHere(creature);
  // Players are called as they like, be it "Ruby".
  if (pick.actorId && pick.actorId !== game.you.id) {
    // An actor who is missing from the entities gives undefined, and thingAt is not asked any
    // more.
    return snapshot.entities.find(({ id }) => id === pick.actorId)?.character_name;
  }
  const thing = thingAt({ state, snapshot, game, pick, point, player: ownEntity(snapshot) }, pick);
  return thing && toldHere(thing);
}

/** Its English name, or that of its trace. */
function creatureAt(game: GameState, pick: PickResult): string | undefined {
  // The first id that is set decides. If its creature has already gone from the game's lists, the
  // answer is undefined and usedAt goes on to the things.
  const { hostileId, npcId, wildlifeName, critterId, spoorId } = pick;
  if (hostileId) return hostileNamed(game, hostileId);
  if (npcId) return game.npcs?.find(({ id }) => id === npcId)?.name;
  if (wildlifeName) return wildlifeName;
  if (critterId) return game.farmCritters?.find(({ id }) => id === critterId)?.name;
  if (spoorId) return game.npcSpoor?.find(({ id }) => id === spoorId)?.label;
  return pick.dragonId && STARTER_DRAGON.name;
}

/** Its English name. */
function thingAt(place: PointedAt, pick: PickResult): string | undefined {
  const { game } = place;
  const { cabinTarget, nodeId } = pick;
  if (pick.isBreaker) return BREAKER_NAME;
  if (pick.breakerControl && game.breaker) {
    return breakerControlPoints(game.breaker).find(({ control }) => control === pick.breakerControl)?.label;
  }
  // A node that is no longer listed does not end the search, so a target in the same place can
  // still answer.
  const node = nodeId && game.salvageNodes?.find(({ id }) => id === nodeId);
  if (node) {
    // A node without the flag counts as harvestable; one that is marked false has nothing to use
    // and gets no name.
    const { itemId, resource, harvestable = true } = node;
    if (!harvestable) return undefined;
    return itemId ? groundName(goodsOf(itemId, 1)) : resourceName(resource);
  }
  if (cabinTarget === "door") return game.targets.find(({ action }) => action === "EXIT")?.label;
  if (cabinTarget) return FURNITURE_USES[cabinTarget].label;
  if (pick.observatoryPart) return diagramOf(place)?.label;
  const target = machineOf(game, pick) ?? doorNear(place) ?? targetMeant(place) ?? entranceBefore(place);
  if (target) return target.label;
  return caveFarOff(place)?.name ?? buildingAt(place, pick);
}

function hostileNamed({ coastalEncounter, tunnelMaze }: GameState, hostileId: string): string | undefined {
  // Either encounter may be missing, which leaves an undefined entry or none; hence the guarded id
  // in the search below.
  const creatures = [coastalEncounter?.creature, ...(tunnelMaze?.critters ?? [])];
  const creature = creatures.find((one) => one?.id === hostileId);
  return creature ? TUNNEL_CRITTER_ECOLOGY[creature.species].name : undefined;
}

/** Its door, what one works at in it, or from afar the building itself. */
function buildingAt(place: PointedAt, pick: PickResult): string | undefined {
  const { game, player, point } = place;
  const ofFloor = workplaceOfFloor(place);
  // A floor's own workplace wins over the picked structure. With isBeside the tap lies next to the
  // structure, which then must not lend its name to the ground.
  const building =
    ofFloor ?? (pick.isBeside ? undefined : game.worldStructures?.find(({ id }) => id === pick.structureId));
  const use = ofFloor ? targetFromAfar(game.targets, ofFloor.id, point) : doorOf(game, building?.id);
  // A use found above gives its label at once. Paths, and any case without building or player, end
  // here with no name.
  if (use || !building || !player || isPathTemplate(building.templateId)) return use?.label;
  if (building.waygateName) return building.waygateName;
  // Close by, a building without a use stays nameless; from afar its name tells where the walk
  // leads.
  return isFarOff(building, player) ? buildingDefinition(building.templateId)?.name : undefined;
}
