/*
 * Holds the limits of the long lists and turns nodes, loot and critters into frame records, placed
 * by the given onGround. FrameLists uses the limits to choose what is nearest, and calls the
 * functions with what is left.
 */
import { resolveResourceSource } from "@brindova/content/resource-catalog/sources";
import type { FrameCritter, FrameLoot, FrameNode } from "../frameTypes";
import type { CritterRenderRecord, LootRenderRecord, NodeRenderRecord } from "../renderState";
import type { OnGround } from "./creatures";

/**
 * The mouths of sea-caves in sight count towards this: with 2 of them, 86 places are left for
 * buildings.
 */
export const MOST_STRUCTURES = 88;
export const MOST_NODES = 64;
export const MOST_LOOT = 40;
export const MOST_CRITTERS = 24;

/**
 * Asked only when a node does not say itself whether it is harvestable.
 */
const BARE_STAGES: ReadonlySet<string> = new Set(["depleted", "stump", "sapling"]);

/** Nodes of a source that this build does not know are left out: one of them must not stop the frame. */
export function frameNodes(nodes: readonly NodeRenderRecord[], onGround: OnGround): FrameNode[] {
  // An empty array drops the node from the list.
  return nodes.flatMap((node) => {
    const source = sourceOf(node);
    if (!source) return [];
    // Without a stage a node is mature, and so harvestable unless it says otherwise.
    const { id, resource, variant, stage = "mature", remaining, maxHarvests } = node;
    return {
      id,
      ...onGround(node),
      resource,
      sourceId: node.sourceId ?? source.id,
      sourceName: source.name,
      sourceLevel: source.minLevel,
      harvestable: node.harvestable ?? !BARE_STAGES.has(stage),
      variant,
      stage,
      remaining,
      maxHarvests,
    };
  });
}

function sourceOf(node: NodeRenderRecord) {
  try {
    return resolveResourceSource(node);
  } catch {
    return undefined;
  }
}

export function frameLoot(loot: readonly LootRenderRecord[], onGround: OnGround): FrameLoot[] {
  return loot.map((item) => ({ id: item.id, ...onGround(item), kind: item.kind, key: item.key }));
}

export function frameCritters(critters: readonly CritterRenderRecord[], onGround: OnGround): FrameCritter[] {
  return critters.map((critter) => ({ id: critter.id, kind: critter.kind, ...onGround(critter) }));
}
