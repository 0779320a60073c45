/*
 * Runs gathering at a node as timed work. gather checks the reach and starts the first load, and
 * the work object then takes in each load when its time is up and starts the next one. Each
 * harvest changes both the player and the world's list of node records, which are read anew for
 * every load because several players can work at one node.
 */
import { resolveResourceSource } from "@brindova/content/resource-catalog/sources";
import type { ResourceNode } from "@brindova/content/resource-nodes";
import { USUAL_REACH } from "@brindova/content/usables";
import type { Point } from "@brindova/content/world-geography/units";
import { isBuiltOver } from "@brindova/rules/game/builtOver";
import { planeDistance } from "@brindova/rules/game/tiles";
import { finishGather, startGather } from "@brindova/rules/play/gathering";
import { isRestored } from "@brindova/rules/play/regrowth";
import { Refusal } from "../../refusal";
import { nodeRecord } from "../../world/felled";
import { isOutside, type LivePlayer, type TimedWork } from "../../world/players";
import { granted } from "../../world/settle";
import type { Reply, Use } from "../../world/subject";
import type { World } from "../../world/World";
import { countFind } from "../firstSteps/finds";
import { noteHarvest } from "./discoveries";
import { landAround } from "./land";

/** In so many chunks around a point, but for those that somebody has built on. */
export function nodesAround({ structures }: World, point: Readonly<Point>, chunks: number): ResourceNode[] {
  // The list from landAround is kept and handed out again, so buildings are left out in a filtered
  // copy and never in the list itself.
  return landAround(point, chunks).filter((node) => !isBuiltOver(structures, node));
}

export const gather: Use = (world, player, _, nodeId): Reply => {
  const { record } = player;
  // The id comes from the page. Looking it up among the nodes in reach of one chunk also refuses
  // unknown ids and nodes that are built over.
  const node = nodesAround(world, record.position, 1).find(({ id }) => id === nodeId);
  if (!node || !isOutside(player) || planeDistance(node, record.position) > USUAL_REACH) {
    throw new Refusal("OUT_OF_REACH", "Walk closer to use that.");
  }
  // The start has to be granted before the work is set, as its duration decides when the first
  // load ends.
  const started = granted(startLoad(world, player, node));
  player.work = gathering(world, player, node, started.durationMs);
  record.stateVersion++;
  return { message: started.notice.text };
};

const startLoad = (world: World, player: LivePlayer, node: ResourceNode) =>
  startGather(world.goodsOf(player), node, nodeRecord(world, node.id), Date.now());

/** Load after load, until the player stops, the place is empty, the pack full or their strength used up. */
function gathering(world: World, player: LivePlayer, node: ResourceNode, durationMs: number): TimedWork {
  const startedAt = Date.now();
  const work: TimedWork = {
    targetId: node.id,
    power: "SALVAGE",
    place: node,
    reach: USUAL_REACH,
    startedAt,
    endsAt: startedAt + durationMs,
    // Answers true when the work is over and false while it goes on. If a load of 2000 ms is due
    // at 2000 and the call comes at 2100, the next one runs from 2100 to 4100: lost time is not
    // made up.
    advance() {
      const now = Date.now();
      if (now < work.endsAt) return false;
      // Going on without strength costs health: nobody does that unasked.
      if (!takeHarvest(world, player, node) || player.record.charStats.stamina === 0) return true;
      const next = startLoad(world, player, node);
      if (!next.ok) {
        world.tell(player, next.error);
        return true;
      }
      // The same object is changed in place, because advance reads endsAt from it.
      Object.assign(work, { startedAt: now, endsAt: now + next.durationMs });
      return false;
    },
  };
  return work;
}

/** Answers whether there may be more. */
function takeHarvest(world: World, player: LivePlayer, node: ResourceNode): boolean {
  const known = nodeRecord(world, node.id);
  const gathered = finishGather(world.goodsOf(player), node, known, Date.now(), Math.random());
  if (!gathered.ok) {
    world.tell(player, gathered.error);
    return false;
  }
  const told = world.apply(player, gathered);
  const { itemId, qty, record, felled } = gathered.harvested;
  const now = Date.now();
  // A node without a record counts as untouched, so restored ones can be dropped here. This node's
  // old record goes in any case and returns only in its new form, which keeps one record per node.
  const others = world.record.nodes.filter((one) => one._id !== node.id && !isRestored(one, now));
  world.record.nodes = record ? [...others, record] : others;
  countFind(player, itemId);
  const { id: sourceId, minLevel: sourceLevel } = resolveResourceSource(node);
  noteHarvest(world, player, { sourceId, sourceLevel, itemId, qty, destination: "bag" });
  if (felled && told) world.tell(player, told);
  return !felled;
}
