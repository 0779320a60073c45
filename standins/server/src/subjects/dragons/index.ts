/*
 * Shows players the dragons and marks around them, and lets them raise a bond by visiting. Poses
 * and marks are worked out per moment of the world and then cut down to what one player can see. A
 * visit checks the reach first, then the bond, and has the dragon attend to its guest when the
 * visit is accepted. The starter dragon follows rules of its own, with goods to offer; the others
 * rise one stage at a time. Stages are saved with the player, while poses and greetings belong to
 * the world.
 */
import { dragonById, STARTER_ISLAND_DRAGONS } from "@brindova/content/dragons/roster";
import { STARTER_DRAGON } from "@brindova/content/dragons/starter-dragon";
import type { Inventory } from "@brindova/content/items/types";
import type { WorldNpc } from "@brindova/protocol/encounter";
import { planeDistance } from "@brindova/rules/game/tiles";
import { countBagItem } from "@brindova/rules/inventory/counts";
import { nameOf, withXp } from "@brindova/rules/play/player";
import { type DragonStage, STARTER_OFFERING, visitStarterDragon } from "@brindova/rules/play/starter-dragon";
import { nearest } from "../../world/nearest";
import { isOutside, type LivePlayer } from "../../world/players";
import { requireReach } from "../../world/reach";
import { spend } from "../../world/settle";
import type { Reply, Subject } from "../../world/subject";
import { unsaved } from "../../world/unsaved";
import type { Moment, World } from "../../world/World";
import { bondWith, isStartled, reserveOf, withBond } from "./bonds";
import { attend, joysOf, perchOf, poseOf, reachOf, roam, roamTimeOf, SIGHT, towards } from "./poses";
import { spoorAt } from "./spoor";

const MOST_SPOOR = 48;
const XP_FOR_TRUST = 8;

/**
 * From the mood of a visit to the one `attend` takes. "calm" adds nothing to the dragon's joys,
 * and "flies" starts a flight that a later visit cannot cut short.
 */
const STARTER_MOODS = { greet: "glad", talk: "calm", happy: "flies" } as const;
/**
 * A bond stores the index: 0 is a stranger, 2 a friend. Reordering these would change the meaning
 * of bonds already saved.
 */
const STARTER_STAGES: readonly DragonStage[] = ["stranger", "met", "befriended"];

/**
 * Keyed by the moment, so that players who are answered within the same one share the list.
 */
const spoorNow = unsaved(({ world }: Moment) => spoorAt(Date.now(), roamTimeOf(world)));
const posesNow = unsaved(({ world }: Moment) =>
  STARTER_ISLAND_DRAGONS.map((dragon) => ({ dragon, pose: poseOf(world, dragon) })),
);

/** Dragons to find, to greet and to get to know. */
export const DRAGONS: Subject = {
  // `bondWith` looks into this record without checking that it exists.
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
    return { npcs: dragonsNear(world, player), npcSpoor };
  },
  everyTick: roam,
};

function dragonsNear(world: World, { record, lastSprintAt }: LivePlayer): WorldNpc[] {
  const { position } = record;
  return posesNow(world.moment).flatMap(({ dragon, pose }) => {
    const distance = planeDistance(pose, position);
    if (distance > SIGHT) return [];
    const { stage } = bondWith(record, dragon.id);
    const { id, slug, kind, name, epithet, maxBondStage, behavior } = dragon;
    const isResting = pose.state === "bask_rest";
    // Alertness is decided for each viewer: of two players, one in range sees the dragon face
    // them, while the other still sees it at rest.
    const isAlert = isResting && distance <= behavior.sensoryRangeWu;
    const perch = perchOf(world, dragon);
    return [
      {
        id,
        slug,
        kind,
        name,
        epithet,
        x: pose.x,
        y: pose.y,
        perchX: perch.x,
        perchY: perch.y,
        altitudeM: pose.altitudeM,
        yawRad: isAlert ? towards(pose, position) : pose.yawRad,
        state: isAlert ? ("alert_inspect" as const) : pose.state,
        bondStage: stage,
        maxBondStage,
        celebrateSeq: joysOf(world, id),
        approachMet: !isStartled(lastSprintAt),
      },
    ];
  });
}

function visitStarter(world: World, player: LivePlayer): Reply {
  const { id } = STARTER_DRAGON;
  // Pose and reach come from the first dragon of the roster, the bond from the starter's id. Both
  // have to mean the same dragon.
  const [dragon] = STARTER_ISLAND_DRAGONS;
  requireReach(player, poseOf(world, dragon), reachOf(dragon), "It is too far away to notice you.");
  const { record } = player;
  const visited = visitStarterDragon(world.goodsOf(player), STARTER_STAGES[bondWith(record, id).stage]);
  if (visited.ok) {
    record.bonds = withBond(record, id, STARTER_STAGES.indexOf(visited.stage));
    attend(world, dragon, player, STARTER_MOODS[visited.mood]);
  }
  const reply = spend(world, player, visited);
  const isPleased = visited.ok && visited.mood === "happy";
  // Unless the dragon is pleased, the reply also tells how far the offering has come.
  return isPleased ? reply : { ...reply, message: `${reply.message} ${offeringCarried(record.bag)}` };
}

/** Beside what the dragon wishes for. */
function offeringCarried(bag: Inventory): string {
  // Carried before wanted, and not capped: 7 of an item where 5 are wished for reads 7/5.
  const goods = STARTER_OFFERING.map(({ itemId, qty }) => {
    return `${countBagItem(bag, itemId)}/${qty} ${nameOf(itemId)}`;
  });
  return `You carry ${goods.join(" and ")}.`;
}

/** The others take their time: a bond rises a stage a visit, if one comes as the dragon likes it. */
function visit(world: World, player: LivePlayer, id: string): Reply {
  const dragon = dragonById(id);
  const reach = dragon ? reachOf(dragon) : 0;
  requireReach(player, dragon && poseOf(world, dragon), reach, "It is too far away to notice you.");
  if (!dragon) return {};
  const { record, lastSprintAt } = player;
  const { name, maxBondStage } = dragon;
  const bond = bondWith(record, id);
  // At the top stage a visit still pleases the dragon, but gives no XP and leaves the bond as it
  // is.
  if (bond.stage >= maxBondStage) {
    attend(world, dragon, player, "glad");
    return { message: `${name} remembers you.` };
  }
  // A first meeting succeeds even right after a sprint. Later, with a rise at 0 s, a visit at 6 s
  // is put off, and one at 9 s counts if the last sprint was at least 5 s ago. A visit put off
  // changes nothing.
  const reserve = bond.stage > 0 ? reserveOf(dragon, bond, lastSprintAt) : undefined;
  if (reserve) return { message: reserve };
  attend(world, dragon, player, "glad");
  const stage = bond.stage + 1;
  const goods = world.goodsOf(player);
  const changes = {
    bonds: withBond(record, id, stage),
    charStats: withXp(goods, goods.bag, XP_FOR_TRUST).stats,
  };
  world.apply(player, { changes });
  // `stage - 1` is the stage before this visit: from 0 to 1 takes the first line. There must be a
  // line for each stage up to the highest `maxBondStage`.
  return { message: RISEN[stage - 1](name) };
}

/** What a dragon does when its bond rises, by the stage that it had. */
const RISEN: readonly ((name: string) => string)[] = [
  (name) => `${name} bows its head. You have met.`,
  (name) => `${name} settles down beside you. It lets you stay.`,
  (name) => `${name} closes its eyes while you watch. It trusts you.`,
];
