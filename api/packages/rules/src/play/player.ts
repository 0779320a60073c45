import type { FarmSilo } from "@brindova/content/farming/silo";
import { itemDefinition } from "@brindova/content/items/catalog";
import type { HouseCabinet, Inventory } from "@brindova/content/items/types";
import { knowledgeBonuses, type ScrollKnowledge } from "@brindova/content/scrolls/knowledge";
import { SPECIALIZATION_DEFINITIONS, type SpecializationId } from "@brindova/content/specializations";
import { attributeCarryBonus } from "@brindova/content/stats/attributes";
import {
  type CharacterStats,
  type CharacterStatsView,
  computeCharacterStatsView,
  gainXp,
} from "@brindova/content/stats/record";
import { bagCarryWeight, carryCapacityWithPack } from "../inventory/weight";

/**
 * What players do to what they have. Every action is a function of the player, the action and the time; it answers with
 * what changes, or with nothing when there is nothing to do. The sample plays with them, and so does the game server.
 */

export interface Player {
  bag: Inventory;
  houseStorage: HouseCabinet;
  farmSilo: FarmSilo;
  charStats: CharacterStats;
  knowledge: ScrollKnowledge;
  specialization: SpecializationId;
  /** In the house. */
  inside: boolean;
  /** A finished house: what lies in its cabinet is at hand everywhere. */
  hasHome: boolean;
}

export interface Outcome {
  /** What was refused changes nothing. */
  changes?: Partial<Pick<Player, "bag" | "houseStorage" | "farmSilo" | "charStats" | "knowledge">>;
  notice?: Notice;
  sound?: string;
}

export interface Notice {
  text: string;
  forMs: number;
}

export function say(text: string, forMs: number): Outcome {
  return { notice: { text, forMs } };
}

export function statsOf({ charStats, specialization, bag, inside, knowledge }: Player): CharacterStatsView {
  return computeCharacterStatsView(charStats, specialization, bag, { inSanctuary: inside, knowledge });
}

/** What somebody could carry with this bag, without what they have learned. */
export function moveLimit(player: Player, bag: Inventory): number {
  const base = SPECIALIZATION_DEFINITIONS[player.specialization].carryCapacity;
  return carryCapacityWithPack(base, bag) + attributeCarryBonus(statsOf({ ...player, bag }).attributes);
}

export function carryCapacityOf(player: Player, bag = player.bag): number {
  return moveLimit(player, bag) + knowledgeBonuses(player.knowledge).maxCarryBonus;
}

/** "12/48", as players read it after a change. */
export function packLoad(player: Player, bag = player.bag): string {
  return `${bagCarryWeight(bag)}/${carryCapacityOf(player, bag)}`;
}

export function withXp(
  { charStats, specialization }: Player,
  bag: Inventory,
  amount: number,
): ReturnType<typeof gainXp> {
  return gainXp(charStats, specialization, bag, amount);
}

export function nameOf(itemId: string): string {
  return itemDefinition(itemId)?.name ?? "Item";
}

/** How many a player asked for: whole, and at least one. */
export function atLeastOne(asked: number | undefined): number {
  return Math.max(1, Math.floor(asked ?? 1) || 1);
}
