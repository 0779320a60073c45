import { resolveResourceSource } from "@brindova/content/resource-catalog/sources";
import { resourceNodesAround } from "@brindova/content/resource-nodes";
import type { Harvest } from "@brindova/protocol/gameState";
import type { SalvageNode } from "@brindova/protocol/worldLists";
import { type ResourceNodeRecord, resourceNodeState } from "@brindova/rules/play/regrowth";
import { nearest } from "../../world/nearest";
import { target } from "../../world/targets";
import type { Subject } from "../subject";
import { forage } from "./forage";
import { gather, nodeRecord } from "./nodes";

declare module "../../world/records" {
  interface WorldRecord {
    /** What was taken from the land. */
    nodes: ResourceNodeRecord[];
  }
  interface PlayerRecord {
    harvests: Harvest[];
  }
}

const MOST_NODES = 64;

/** Wood, stone and all else that the land gives. */
export const GATHERING: Subject = {
  newWorld: () => ({ nodes: [] }),
  newPlayer: () => ({ harvests: [] }),
  commands: { FORAGE_WORLD_PROP: forage },
  around: (world, { record: { position } }) => {
    const now = Date.now();
    return resourceNodesAround(position.x, position.y, 1)
      .filter((node) => resourceNodeState(node, nodeRecord(world, node.id), now).harvestable)
      .map((node) => target(node.id, resolveResourceSource(node).name, node, "SALVAGE"));
  },
  use: { "coastal-salvage": gather },
  game: (world, { record: { position, surface } }) => {
    if (surface) return { salvageNodes: [] };
    const now = Date.now();
    const near = nearest(
      resourceNodesAround(position.x, position.y, 2),
      position,
      (node) => node,
      MOST_NODES,
    );
    return {
      salvageNodes: near.map((node) => {
        const { id, x, y, resource, amount, sourceId } = node;
        const { itemId, minLevel } = resolveResourceSource(node);
        const state = resourceNodeState(node, nodeRecord(world, id), now);
        const { remaining, maxHarvests, stage, regrowPercent, harvestable, nextRegenAt } = state;
        return {
          ...{ id, x, y, resource, amount, sourceId, itemId, minLevel },
          ...{ remaining, maxHarvests, stage, regrowPercent, harvestable, nextRegenAt },
        } as SalvageNode;
      }),
    };
  },
  you: (_world, { record: { harvests } }) =>
    harvests.length > 0 ? { lastHarvest: harvests[0], recentDiscoveries: harvests } : {},
};
