/*
 * Holds the creator's designs as frozen data. The requirement graph reads each one as a recipe and
 * adds it as one more way to get its base item, next to any ordinary recipe for that item. Price,
 * slot and summary play no part there.
 */
import type { MachineId } from "../machines";
import { type Ingredient, needs } from "../recipes/types";
import { deepFreeze } from "../table";

/** A signed piece with a name of its own, designed at the Drafting Table. */
export interface CreatorBlueprint {
  /**
   * Becomes the node "recipe:<id>" in the requirement graph, so it must differ from craft and barn
   * recipe ids too; a repeated key would replace the earlier node.
   */
  id: string;
  title: string;
  /** What it makes. */
  baseItemId: string;
  slot: "mainhand" | "offhand" | "pack";
  /**
   * A lower bound: the level of the station or of an input can raise the one from which the piece
   * is within reach.
   */
  minLevel: number;
  /** In Crowns. */
  suggestedPrice: number;
  xpReward: number;
  requiredMachine: MachineId;
  /**
   * All of them must be reachable, along with the station, before the graph counts the blueprint
   * as a way to the item.
   */
  inputs: readonly Ingredient[];
  summary: string;
}

// biome-ignore format: a blueprint a line
export const CREATOR_BLUEPRINTS: readonly CreatorBlueprint[] = deepFreeze<CreatorBlueprint[]>([
  { id: "bp-artisan-hatchet", title: "Custom Coastal Hatchet", baseItemId: "STONE_HATCHET", slot: "mainhand", minLevel: 1, suggestedPrice: 38, xpReward: 34, requiredMachine: "MACHINE_DRAFTING", inputs: needs({ VUROZORE: 3, SHORESTONE: 2 }), summary: "Hand-balanced main-hand tool crafted for everyday timber gathering." },
  { id: "bp-artisan-lantern", title: "Custom Sea-Glass Lantern", baseItemId: "CAMP_LANTERN", slot: "offhand", minLevel: 2, suggestedPrice: 54, xpReward: 46, requiredMachine: "MACHINE_DRAFTING", inputs: needs({ VUROZORE: 2, VUDADOROV: 2 }), summary: "Bespoke off-hand brass lantern with sea-glass panels (+PER barter)." },
  { id: "bp-artisan-satchel", title: "Custom Expedition Satchel", baseItemId: "ROPE_SATCHEL", slot: "pack", minLevel: 3, suggestedPrice: 72, xpReward: 58, requiredMachine: "MACHINE_DRAFTING", inputs: needs({ COASTAL_FIBER: 4, VUROZORE: 2 }), summary: "Tailored expedition pack (+2 END, +12 slots, +24 carry capacity)." },
  { id: "bp-master-axe", title: "Masterwork Bog-Iron Axe", baseItemId: "IRON_AXE", slot: "mainhand", minLevel: 3, suggestedPrice: 115, xpReward: 78, requiredMachine: "MACHINE_DRAFTING", inputs: needs({ VUROZORE: 4, SHORESTONE: 6, VUDADOROV: 1 }), summary: "Forged iron woodsman axe sought after by builders and gatherers." },
  { id: "bp-master-spyglass", title: "Artisan Prism Spyglass", baseItemId: "SPYGLASS", slot: "offhand", minLevel: 5, suggestedPrice: 165, xpReward: 96, requiredMachine: "MACHINE_DRAFTING", inputs: needs({ VUDADOROV: 4, SHORESTONE: 3, VUROZORE: 2 }), summary: "Precision coastal optic prized by explorers and market traders." },
]);
