/*
 * Turns the targets of a game state into drawing records for what can be gathered and what can be
 * picked up. Where the state carries fuller entries, as salvage nodes or ground items, those
 * decide the look; otherwise it is worked out from the target's label.
 */
import { circuitNodesAsResourceNodes } from "@brindova/content/gathering-circuits/nodes";
import { fnv1a32 } from "@brindova/content/hash";
import { isUsable } from "@brindova/content/usables";
import type { GameState } from "@brindova/protocol/gameState";
import type { LootRenderRecord, NodeRenderRecord } from "../../engine3d/renderState";

/** What lies and grows around the player. Both lists are made once for each state of the game. */

const variantOf = (id: string) => fnv1a32(id) % 12;

export function nodeRecords({ targets, salvageNodes = [] }: GameState): NodeRenderRecord[] {
  const circuits = circuitNodesAsResourceNodes(targets);
  if (salvageNodes.length === 0) {
    const salvage = targets.filter(({ id }) => isUsable(id, "coastal-salvage"));
    return [
      ...circuits,
      ...salvage.map(({ id, x, y, label }) => {
        // The variant comes from the id alone, so a node keeps its look from one state to the
        // next.
        return { id, x, y, resource: resourceOf(label), variant: variantOf(id), stage: "mature" };
      }),
    ];
  }
  return [
    ...circuits,
    ...salvageNodes.map(({ id, x, y, resource, sourceId, stage = "mature", ...harvest }) => {
      const { harvestable, remaining, maxHarvests } = harvest;
      const variant = variantOf(id);
      return { id, x, y, resource, sourceId, variant, stage, harvestable, remaining, maxHarvests };
    }),
  ];
}

function resourceOf(label: string): string {
  const said = label.toLowerCase();
  // Stone is looked for first, so a label with both words gives Shorestone.
  if (said.includes("stone")) return "Shorestone";
  return said.includes("glass") ? "Vudadorov" : "Vurozore";
}

const RESOURCE_WORDS: ReadonlyMap<string, string> = new Map([
  ["wood", "Vurozore"],
  ["stone", "Shorestone"],
  ["glass", "Vudadorov"],
]);

const PICKUP = "pickup:";

export function lootRecords({ targets, groundItems }: GameState): LootRenderRecord[] {
  return targets
    .filter(({ id }) => id.startsWith(PICKUP))
    .map(({ id, x, y, label }) => {
      const item = groundItems?.find((found) => found.id === id.slice(PICKUP.length));
      // A whole word must open the label: "Wood pile" counts, "Wooden box" doesn't.
      const word = /^(wood|stone|glass)\b/i.exec(label)?.[1].toLowerCase();
      // A listed resource wins over the label, but the label still wins over an item's `itemId`.
      const resource = item?.resource ?? (word && RESOURCE_WORDS.get(word));
      if (resource) return { id, x, y, kind: "resource", key: resource };
      const guess = label.includes("Lantern") ? "CAMP_LANTERN" : "ROPE_SATCHEL";
      return { id, x, y, kind: "item", key: item?.itemId ?? guess };
    });
}
