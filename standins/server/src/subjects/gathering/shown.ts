/*
 * Turns the nodes around a player into what the page draws and into targets to click. nodesNear
 * looks two chunks out and includes emptied nodes, while harvestsAround looks one chunk out and
 * keeps what can be harvested now. Both read the same remembered state, so a node is worked out
 * once per moment however many players see it.
 */
import { resolveResourceSource } from "@brindova/content/resource-catalog/sources";
import type { ResourceNode } from "@brindova/content/resource-nodes";
import type { Point } from "@brindova/content/world-geography/units";
import type { GameTarget } from "@brindova/protocol/gameState";
import type { SalvageNode } from "@brindova/protocol/worldLists";
import { resourceNodeState } from "@brindova/rules/play/regrowth";
import { nodeRecord } from "../../world/felled";
import { nearest } from "../../world/nearest";
import type { LivePlayer } from "../../world/players";
import { target } from "../../world/targets";
import { remembered, unsaved } from "../../world/unsaved";
import type { Moment, World } from "../../world/World";
import { nodesAround } from "./nodes";

/**
 * Of the nodes within two chunks, only the nearest 64 are sent.
 */
const MOST = 64;

/** How the nodes stand at this moment, each made when somebody first sees it. */
const seen = unsaved(({ world }: Moment) =>
  remembered((node: ResourceNode) => (nodeRecord(world, node.id) ? shownNode(world, node) : untouched(node))),
);

/**
 * Made without a world and so without a record, which lets one result per node serve again and
 * again.
 */
const untouched = unsaved((node: ResourceNode) => shownNode(undefined, node));

export function nodesNear(world: World, position: Point): SalvageNode[] {
  return nearest(nodesAround(world, position, 2), position, (node) => node, MOST).map(seen(world.moment));
}

export function harvestsAround(world: World, { record }: LivePlayer): GameTarget[] {
  const { moment } = world;
  return nodesAround(world, record.position, 1)
    .filter((node) => seen(moment)(node).harvestable)
    .map(harvestOf);
}

/**
 * The node's own id replaces the one that target made, since gather finds its node by that id.
 */
const harvestOf = unsaved((node: ResourceNode) => {
  return { ...target("coastal-salvage", resolveResourceSource(node).name, node), id: node.id };
});

function shownNode(world: World | undefined, node: ResourceNode): SalvageNode {
  const { itemId, minLevel } = resolveResourceSource(node);
  const state = resourceNodeState(node, world && nodeRecord(world, node.id), Date.now());
  return {
    id: node.id,
    x: node.x,
    y: node.y,
    resource: node.resource as SalvageNode["resource"],
    amount: node.amount,
    sourceId: node.sourceId,
    itemId: itemId as SalvageNode["itemId"],
    minLevel,
    remaining: state.remaining,
    maxHarvests: state.maxHarvests,
    stage: state.stage,
    regrowPercent: state.regrowPercent,
    harvestable: state.harvestable,
    nextRegenAt: state.nextRegenAt,
  };
}
