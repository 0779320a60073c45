import { resolveResourceSource, resourceSourceById } from "@brindova/content/resource-catalog/sources";
import type { SalvageNode } from "@brindova/protocol/worldLists";
import { isInHollow } from "./hollow";
import type { SearchedNode } from "./resolve";

/**
 * The nodes around, as the search sees them. One of an unknown kind, from a newer server, is passed over, and those where
 * something bites.
 */
export function salvageNodeSummaries(nodes: readonly SalvageNode[]): SearchedNode[] {
  return nodes
    .filter((node) => (!node.sourceId || resourceSourceById(node.sourceId)) && !isInHollow(node))
    .map((node) => ({
      id: node.id,
      x: node.x,
      y: node.y,
      sourceId: resolveResourceSource(node).id,
      harvestable: node.harvestable === true,
    }));
}
