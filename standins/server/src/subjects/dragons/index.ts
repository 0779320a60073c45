import { dragonRoamPosition, dragonTerritoryAnchor } from "@brindova/content/dragon-roaming";
import { dragonById, STARTER_ISLAND_DRAGONS } from "@brindova/content/dragons/roster";
import { STARTER_DRAGON, starterDragonHome } from "@brindova/content/dragons/starter-dragon";
import type { Point } from "@brindova/content/world-geography/units";
import type { WorldNpc } from "@brindova/protocol/encounter";
import { planeDistance } from "@brindova/rules/game/tiles";
import { withXp } from "@brindova/rules/play/player";
import { type DragonStage, visitStarterDragon } from "@brindova/rules/play/starter-dragon";
import { nearest } from "../../world/nearest";
import { isOutside, type LivePlayer } from "../../world/players";
import { requireReach } from "../../world/reach";
import { settle } from "../../world/settle";
import { unsaved } from "../../world/unsaved";
import type { Moment, World } from "../../world/World";
import type { Reply, Subject } from "../subject";
import { bondWith, isStartled, reserveOf, withBond } from "./bonds";
import { spoorAt } from "./spoor";

const SIGHT = 3800;
const MOST_SPOOR = 48;
const XP_FOR_TRUST = 8;
/** The first dragon moves while a greeting is on its way. */
const LENIENCE = 1.25;

const STARTER_STAGES: readonly DragonStage[] = ["stranger", "met", "befriended"];

const spoorNow = unsaved((_moment: Moment) => spoorAt(Date.now()));

/** Dragons to find, to greet and to get to know. */
export const DRAGONS: Subject = {
  newPlayer: () => ({ bonds: {} }),
  commands: {
    NPC_INTERACT: (world, player, { npc_id }) =>
      npc_id === STARTER_DRAGON.id ? visitStarter(world, player) : visit(world, player, npc_id),
    DRAGON_INTERACT: (world, player) => visitStarter(world, player),
  },
  game: (world, player) => {
    if (!isOutside(player)) return {};
    const { position } = player.record;
    const npcSpoor = nearest(spoorNow(world.moment), position, (mark) => mark, MOST_SPOOR);
    return { npcs: dragonsNear(player), npcSpoor };
  },
};

/** Where a dragon is just now. The first one roams; the others rest where they live. */
function dragonPlace(id: string): Point | undefined {
  const dragon = dragonById(id);
  if (!dragon) return undefined;
  return id === STARTER_DRAGON.id ? dragonRoamPosition(Date.now()) : dragonTerritoryAnchor(dragon);
}

function dragonsNear({ record, lastSprintAt }: LivePlayer): WorldNpc[] {
  return STARTER_ISLAND_DRAGONS.flatMap((dragon) => {
    const place = dragonPlace(dragon.id);
    const distance = place ? planeDistance(place, record.position) : Infinity;
    if (!place || distance > SIGHT) return [];
    const { stage } = bondWith(record, dragon.id);
    const { id, slug, kind, name, epithet, maxBondStage, territory, behavior } = dragon;
    const isAlert = distance <= behavior.sensoryRangeWu;
    const towards = Math.atan2(record.position.x - place.x, record.position.y - place.y);
    const state = isAlert ? "alert_inspect" : "bask_rest";
    const isStarter = id === STARTER_DRAGON.id;
    const perch = isStarter ? starterDragonHome() : place;
    // Who walks looks where it goes.
    const roaming = isStarter ? dragonRoamPosition(Date.now()) : undefined;
    const yawRad = roaming?.moving ? roaming.yawRad : isAlert ? towards : 0;
    return [
      {
        ...{ id, slug, kind, name, epithet, x: place.x, y: place.y, perchX: perch.x, perchY: perch.y },
        ...{ altitudeM: territory.altitudeBandM.min, yawRad },
        state: isStarter ? ("roam_ground" as const) : state,
        ...{ bondStage: stage, maxBondStage, celebrateSeq: stage, approachMet: !isStartled(lastSprintAt) },
      },
    ];
  });
}

function visitStarter(world: World, player: LivePlayer): Reply {
  const { id, reachRadius } = STARTER_DRAGON;
  requireReach(player, dragonPlace(id), reachRadius * LENIENCE, "It is too far away to notice you.");
  const { record } = player;
  const visited = visitStarterDragon(world.goodsOf(player), STARTER_STAGES[bondWith(record, id).stage]);
  if (visited.ok) record.bonds = withBond(record, id, STARTER_STAGES.indexOf(visited.stage));
  return settle(world, player, visited);
}

/** The others take their time: a bond rises a stage a visit, if one comes as the dragon likes it. */
function visit(world: World, player: LivePlayer, id: string): Reply {
  const dragon = dragonById(id);
  const reach = (dragon?.behavior.reachRadiusWu ?? 0) * LENIENCE;
  requireReach(player, dragonPlace(id), reach, "It is too far away to notice you.");
  if (!dragon) return {};
  const { record, lastSprintAt } = player;
  const { name, maxBondStage } = dragon;
  const bond = bondWith(record, id);
  if (bond.stage >= maxBondStage) return { message: `${name} remembers you.` };
  const reserve = bond.stage > 0 ? reserveOf(dragon, bond, lastSprintAt) : undefined;
  if (reserve) return { message: reserve };
  const stage = bond.stage + 1;
  const goods = world.goodsOf(player);
  const changes = {
    bonds: withBond(record, id, stage),
    charStats: withXp(goods, goods.bag, XP_FOR_TRUST).stats,
  };
  world.apply(player, { changes });
  return { message: `${name} ${RISEN[stage - 1]}` };
}

/** What a dragon does when its bond rises, by the stage that it had. */
const RISEN = [
  "bows its head. You have met.",
  "settles down beside you. It lets you stay.",
  "closes its eyes while you watch. It trusts you.",
];
