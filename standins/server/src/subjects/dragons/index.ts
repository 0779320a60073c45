import { dragonRoamPosition, dragonTerritoryAnchor } from "@brindova/content/dragon-roaming";
import { dragonById, STARTER_ISLAND_DRAGONS } from "@brindova/content/dragons/roster";
import type { Point } from "@brindova/content/world-geography/units";
import type { WorldNpc } from "@brindova/protocol/encounter";
import { planeDistance } from "@brindova/rules/game/tiles";
import { withXp } from "@brindova/rules/play/player";
import type { LivePlayer } from "../../world/players";
import { requireReach } from "../../world/reach";
import type { World } from "../../world/World";
import type { Reply, Subject } from "../subject";

declare module "../../world/records" {
  interface PlayerRecord {
    metDragons: string[];
  }
}

const SIGHT = 3800;
const GREET_XP = 8;

/** Dragons to greet. */
export const DRAGONS: Subject = {
  newPlayer: () => ({ metDragons: [] }),
  commands: {
    NPC_INTERACT: (world, player, { npc_id }) => greet(world, player, npc_id),
    DRAGON_INTERACT: (world, player) => greet(world, player, STARTER_ISLAND_DRAGONS[0].id),
  },
  game: (_world, player) => ({ npcs: player.record.surface ? [] : dragonsNear(player) }),
};

/** Where a dragon is just now. The first one roams; the others rest where they live. */
function dragonPlace(id: string): Point | undefined {
  const dragon = dragonById(id);
  if (!dragon) return undefined;
  return dragon === STARTER_ISLAND_DRAGONS[0]
    ? dragonRoamPosition(Date.now())
    : dragonTerritoryAnchor(dragon);
}

function dragonsNear({ record }: LivePlayer): WorldNpc[] {
  return STARTER_ISLAND_DRAGONS.flatMap((dragon) => {
    const place = dragonPlace(dragon.id);
    if (!place || planeDistance(place, record.position) > SIGHT) return [];
    const isMet = record.metDragons.includes(dragon.id);
    const { id, slug, kind, name, epithet, maxBondStage, territory } = dragon;
    return [
      {
        ...{ id, slug, kind, name, epithet, x: place.x, y: place.y, perchX: place.x, perchY: place.y },
        ...{ altitudeM: territory.altitudeBandM.min, yawRad: 0, state: "roam_ground" as const },
        ...{ bondStage: isMet ? 1 : 0, maxBondStage, celebrateSeq: 0, approachMet: true },
      },
    ];
  });
}

function greet(world: World, player: LivePlayer, id: string): Reply {
  const dragon = dragonById(id);
  const reach = (dragon?.behavior.reachRadiusWu ?? 0) * 1.25;
  requireReach(player, dragonPlace(id), reach, "It is too far away to notice you.");
  const isFirst = !player.record.metDragons.includes(id);
  if (isFirst) {
    player.record.metDragons = [...player.record.metDragons, id];
    const goods = world.goodsOf(player);
    player.record.charStats = withXp(goods, goods.bag, GREET_XP).stats;
    player.record.stateVersion++;
    world.changed();
  }
  const name = dragon?.name ?? "It";
  return { message: isFirst ? `${name} bows its head. You have met.` : `${name} remembers you.` };
}
