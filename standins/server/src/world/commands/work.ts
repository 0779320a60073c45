/*
 * Starts, continues and stops what a player does at a target named by a string such as
 * "construct:7". INTERACT_START reads the part before the first colon and picks a branch. Pickups,
 * doors and portals are settled within the command, while gathering and building leave an object
 * in player.work whose advance answers true once it is over. There is one such slot per player, so
 * new work takes the place of the old. Work that runs on looks up sites and node records again at
 * each use, because they can change in the meantime.
 */
import { randomUUID } from "node:crypto";
import { resolveConstructionProgress } from "@brindova/content/buildings/construction";
import { CABIN_INTERIOR_LAYOUT } from "@brindova/content/interiors";
import { resolveResourceSource } from "@brindova/content/resource-catalog/sources";
import { SPECIALIZATION_DEFINITIONS } from "@brindova/content/specializations";
import type { Harvest } from "@brindova/protocol/gameState";
import { structureDoor } from "@brindova/rules/game/collision";
import { planeDistance } from "@brindova/rules/game/tiles";
import { bagBuildSpeed } from "@brindova/rules/inventory/index";
import { finishGather, startGather } from "@brindova/rules/play/gathering";
import { withXp } from "@brindova/rules/play/player";
import { siteCenter, siteLabel, startWork } from "@brindova/rules/play/sites";
import { Refusal } from "../../refusal";
import { type LivePlayer, relocate } from "../players";
import type { PlacedStructure } from "../records";
import type { World } from "../World";
import { countFind, useApparatus } from "./firstSteps";
import { takeFromGround } from "./goods";
import type { Handlers, Reply } from "./handler";
import { isStation, openStation } from "./stations";

const REACH = 200;
const DOOR_REACH = 80;
const WORK_REACH = 175;

/** Using what stands and lies around: gathering, building, doors. */
export const WORK: Handlers = {
  INTERACT_START: (world, player, { target_id }) => {
    const [kind, id = ""] = splitTarget(target_id);
    switch (kind) {
      case "pickup":
        return takeFromGround(world, player, id);
      case "construct":
        return build(world, player, id);
      case "world-cabin":
        return enterHouse(world, player, id);
      case "cabin-exit":
        return leaveHouse(player);
      case "home-portal":
        return crossPortal(world, player, id);
      default:
        if (isStation(kind)) return openStation(world, player, kind, id);
        // The whole target_id goes on, not its halves, since here the first part is no known kind.
        // Gathering is tried only when useApparatus answers null or undefined.
        return useApparatus(world, player, target_id) ?? gather(world, player, target_id);
    }
  },
  INTERACT_STOP: (_world, player) => {
    // Gathering hands over its goods at the end, so stopping early yields nothing. Building writes
    // its progress to the site as it goes, and that stays.
    player.work = null;
    player.record.stateVersion++;
    return {};
  },
};

function splitTarget(targetId: string): [kind: string, id?: string] {
  // Splits at the first colon only: "home-portal:7:home" becomes "home-portal" and "7:home", which
  // crossPortal splits again.
  const at = targetId.indexOf(":");
  return at < 0 ? [targetId] : [targetId.slice(0, at), targetId.slice(at + 1)];
}

function gather(world: World, player: LivePlayer, nodeId: string): Reply {
  const { record } = player;
  // Nodes are looked for outdoors only. Inside, node stays undefined and the player gets the out
  // of reach refusal.
  const node = record.surface ? undefined : world.node(nodeId, record.position);
  if (!node || planeDistance(node, record.position) > REACH) {
    throw new Refusal("OUT_OF_REACH", "Walk closer to use that.");
  }
  const started = startGather(world.goodsOf(player), node, world.nodeRecord(nodeId), Date.now());
  if (!started.ok)
    throw new Refusal("INVALID_STATE", started.notice?.text ?? "Nothing can be gathered here.");
  const startedAt = Date.now();
  const endsAt = startedAt + started.durationMs;
  player.work = {
    ...{ targetId: nodeId, power: "SALVAGE", startedAt, endsAt, place: node, reach: REACH },
    advance: () => {
      // Begun at 10,000 with a duration of 3,000, this answers false at 12,999 and goes on to the
      // harvest at 13,000.
      if (Date.now() < endsAt) return false;
      // Goods and node record are fetched anew, because the bag may have filled and others may
      // have taken from the node since the start.
      const { harvested, ...outcome } = finishGather(
        world.goodsOf(player),
        node,
        world.nodeRecord(nodeId),
        Date.now(),
      );
      const message = world.apply(player, outcome);
      if (message) world.tell(player, message);
      // Without a harvest the node record and the list of harvests stay as they were, but the work
      // is over all the same.
      if (harvested) {
        countFind(player, harvested.itemId);
        world.keepNodeRecord(nodeId, harvested.record);
        const { id: sourceId, minLevel } = resolveResourceSource(node);
        const found = {
          ...{ id: randomUUID(), sourceId, sourceLevel: minLevel, at: Date.now(), itemId: harvested.itemId },
          ...{ qty: harvested.qty, destination: "bag", bonus: null },
        } as Harvest;
        // The newest comes first, and the ninth falls off the end.
        record.harvests = [found, ...record.harvests].slice(0, 8);
      }
      return true;
    },
  };
  record.stateVersion++;
  return { message: started.notice?.text };
}

export function isAtSite({ record }: LivePlayer, site: PlacedStructure): boolean {
  return !record.surface && planeDistance(siteCenter(site), record.position) <= REACH;
}

/** Goes on as long as the materials last and the builder stays. */
export function build(world: World, player: LivePlayer, siteId: string): Reply {
  const { record, account } = player;
  // Finished buildings are passed over, so they get the same refusal as an unknown id.
  const site = world.record.structures.find(({ id, complete }) => id === siteId && !complete);
  if (!site || !isAtSite(player, site)) throw new Refusal("OUT_OF_REACH", "Walk closer to the site.");
  const place = siteCenter(site);
  const { starts, paid, site: paidIn, ...outcome } = startWork(world.goodsOf(player), site);
  // The payment is booked on the site and on the player before starts is looked at. What has been
  // paid in therefore stays there even if the refusal below follows.
  if (paid > 0) {
    replace(world, site, paidIn);
    world.apply(player, outcome);
  }
  const message = outcome.notice?.text;
  if (!starts) throw new Refusal("INVALID_STATE", message ?? "Materials are missing.");
  const rate =
    SPECIALIZATION_DEFINITIONS[account.specialization].buildSpeedFactor * bagBuildSpeed(record.bag);
  const startedAt = Date.now();
  // The variable site still holds the state before the payment, because replace puts a copy into
  // the world. Without paidIn the materials just paid would not count towards the funded work.
  const { remainingFundedWorkMs } = resolveConstructionProgress({ ...site, ...paidIn });
  // The end is reckoned from the work funded so far: 60,000 ms of it at a rate of 1.5 takes 40,000
  // ms. The rate is fixed here, so a change of bag tells only when building is started again.
  player.work = {
    ...{ targetId: `construct:${siteId}`, power: "CONSTRUCT", startedAt, place, reach: WORK_REACH },
    endsAt: startedAt + remainingFundedWorkMs / rate,
    // At a rate of 1.5, an advance of 1,000 ms adds 1,500 ms of work.
    advance: (ms) => workOn(world, player, siteId, ms * rate),
  };
  record.stateVersion++;
  return { message };
}

/** Answers whether there is no more to do for now. */
function workOn(world: World, player: LivePlayer, siteId: string, workMs: number): boolean {
  // Looked up by id each time, since every replace leaves an older object behind. If someone else
  // has finished the site or it is gone, the work simply ends.
  const site = world.record.structures.find(({ id, complete }) => id === siteId && !complete);
  if (!site) return true;
  const { fundedWorkMs } = resolveConstructionProgress(site);
  // Work never runs ahead of the materials: with 10,000 ms funded and 9,500 done, another 1,500
  // brings it to 10,000.
  const done = replace(world, site, { workMs: Math.min(fundedWorkMs, site.workMs + workMs) });
  const progress = resolveConstructionProgress(done);
  const label = siteLabel(site.templateId);
  if (progress.materialsComplete && progress.workMs >= progress.buildTimeMs) {
    const isHouse = site.templateId === "CABIN";
    const coins = isHouse ? 50 : 15;
    // From here on the site is no longer found as unfinished, so others building on it stop at
    // their next advance and the reward is paid once, to whoever did the last piece. It must build
    // on done, as site lacks the work just added.
    replace(world, done, { complete: true });
    const { stats } = withXp(world.goodsOf(player), player.record.bag, isHouse ? 60 : 25);
    player.record.charStats = { ...stats, coins: stats.coins + coins };
    world.tell(player, `${label} complete (+${coins} Crowns)!`);
    return true;
  }
  // Funded work is left, so the builder goes on. Otherwise the materials are used up before the
  // building is ready, and a new start has to pay in more.
  if (progress.remainingFundedWorkMs > 0) return false;
  world.tell(player, `${label} built to ${progress.percent}% — carried resources used up!`);
  return true;
}

/**
 * Puts a changed copy in the place of the old structure and returns it. Further changes must start
 * from the returned copy, or they undo the earlier ones.
 */
function replace(world: World, site: PlacedStructure, changes: Partial<PlacedStructure>): PlacedStructure {
  const next = { ...site, ...changes };
  const { record } = world;
  record.structures = record.structures.map((structure) => (structure.id === site.id ? next : structure));
  world.structuresChanged();
  return next;
}

function enterHouse(world: World, player: LivePlayer, houseId: string): Reply {
  const { record, account } = player;
  const house = world.structure(houseId);
  // An unknown id, another kind of building, an unfinished cabin and somebody else's all get the
  // same answer.
  if (house?.templateId !== "CABIN" || !house.complete || house.ownerId !== account.id) {
    throw new Refusal("FORBIDDEN", "That door is closed to you.", 403);
  }
  if (record.surface || planeDistance(structureDoor(house).door, record.position) > DOOR_REACH) {
    throw new Refusal("OUT_OF_REACH", "Walk up to the door.");
  }
  // Must be noted before relocate moves the player, because leaveHouse brings them back to this
  // spot.
  record.outside = record.position;
  const { entrance } = CABIN_INTERIOR_LAYOUT;
  const surface = { kind: "cabin", homeId: record.homeId, floor: 0, ...entrance } as const;
  relocate(player, entrance, { ...surface, structureId: house.id, buildingTemplate: "CABIN" });
  return {};
}

function crossPortal(world: World, player: LivePlayer, id: string): Reply {
  // From "7:home" come portal "7" and side "home", and the exit named in the answer is then
  // "field". Any side other than "home" names "home" as the exit.
  const [portalId, side = ""] = id.split(":");
  const to = world.portals.cross(player, portalId, side);
  relocate(player, to);
  world.changed();
  const exit = side === "home" ? "field" : "home";
  // Read after relocate, so the answer carries the epoch as it stands once the player has crossed.
  const portal_surface_epoch = player.record.surfaceEpoch;
  return { data: { portal_exit_id: `home-portal:${portalId}:${exit}`, portal_surface_epoch } };
}

function leaveHouse(player: LivePlayer): Reply {
  const { record } = player;
  if (!record.surface) throw new Refusal("INVALID_STATE", "You are outside.");
  // Without a noted spot outside, the player keeps the same coordinates and only leaves the
  // surface.
  relocate(player, record.outside ?? record.position);
  return {};
}
