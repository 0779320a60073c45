import type { ResourceNode } from "@brindova/content/resource-nodes";
import { isLowStage } from "@brindova/content/scenery/solids";
import { type ResourceNodeRecord, resourceNodeState } from "@brindova/rules/play/regrowth";
import { unsaved } from "./unsaved";
import type { World } from "./World";

/** What players have taken of the land, until it has grown back. */

const recordsById = unsaved(
  (records: readonly ResourceNodeRecord[]) => new Map(records.map((one) => [one._id, one])),
);

export function nodeRecord(world: World, nodeId: string): ResourceNodeRecord | undefined {
  return recordsById(world.record.nodes).get(nodeId);
}

/** Whether players have taken so much that nothing of it stands in the way. */
export function isFelled(world: World, node: ResourceNode): boolean {
  const record = nodeRecord(world, node.id);
  return record !== undefined && isLowStage(resourceNodeState(node, record, Date.now()).stage);
}
