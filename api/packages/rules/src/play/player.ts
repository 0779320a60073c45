import type { FarmSilo } from "@brindova/content/farming/silo";
import { itemDefinition } from "@brindova/content/items/catalog";
import type { HouseCabinet, Inventory } from "@brindova/content/items/types";
import { type Result, refuse } from "@brindova/content/result";
import { knowledgeBonuses, type ScrollKnowledge } from "@brindova/content/scrolls/knowledge";
import type { SoundName } from "@brindova/content/sounds";
import type { SpecializationId } from "@brindova/content/specializations";
import { attributeCarryBonus } from "@brindova/content/stats/attributes";
import {
  type CharacterStats,
  type CharacterStatsView,
  computeCharacterStatsView,
  gainXp,
} from "@brindova/content/stats/record";
import { addItemWithinCarryCapacity } from "../inventory/add";
import { usableBagSlots } from "../inventory/slots";
import { bagCarryWeight, carryCapacityWithPack } from "../inventory/weight";
import { type EffectiveCharacterStats, effectiveCharacterStats } from "../specializations";
import { type HearthEffects, NO_HEARTH } from "./hearth";

/**
 * What players do to what they have. Every action is a function of the player, the action and the time; it answers with
 * what changes, or refuses. The sample plays with them, and so does the game server.
 */

export interface Player {
  bag: Inventory;
  houseStorage: HouseCabinet;
  farmSilo: FarmSilo;
  charStats: CharacterStats;
  knowledge: ScrollKnowledge;
  specialization: SpecializationId;
  /** Of all in the Group who are here, the player among them. Different ones help each other. */
  team?: readonly SpecializationId[];
  /** In the house. */
  inside: boolean;
  /** A finished house: what lies in its cabinet is at hand everywhere. */
  hasHome: boolean;
  /** What the player's guild adds to all this. */
  hearth?: HearthEffects;
  /** Whoever has learned to carry more may also rearrange so much. In the sample that is left out. */
  arrangesAll?: boolean;
}

/** What an action has done. */
export interface Done {
  changes?: Partial<Pick<Player, "bag" | "houseStorage" | "farmSilo" | "charStats" | "knowledge">>;
  notice?: Notice;
  sound?: SoundName;
}

/** What an action answers. */
export type Outcome<More extends object = object> = Result<Done & More>;

/** For what can't be done where or with what the player asked for it, and needs no word. */
export const UNAVAILABLE = refuse("");

export interface Notice {
  text: string;
  forMs: number;
}

/** The words of a success. */
export function say(text: string, forMs: number): Pick<Done, "notice"> {
  return { notice: { text, forMs } };
}

export function statsOf({ charStats, specialization, bag, inside, knowledge }: Player): CharacterStatsView {
  return computeCharacterStatsView(charStats, specialization, bag, { inSanctuary: inside, knowledge });
}

/** What the player's trade gives, with what the Group adds. */
export function perksOf({
  specialization,
  team,
}: Pick<Player, "specialization" | "team">): EffectiveCharacterStats {
  return effectiveCharacterStats(specialization, team);
}

function moveLimit(player: Player, bag: Inventory): number {
  return player.arrangesAll ? carryCapacityOf(player, bag) : unlearnedCapacity(player, bag);
}

/** What somebody could carry with this bag, without what they have learned. */
function unlearnedCapacity(player: Player, bag: Inventory): number {
  return (
    carryCapacityWithPack(perksOf(player).carryCapacity, bag) +
    attributeCarryBonus(statsOf({ ...player, bag }).attributes)
  );
}

/**
 * "50/48" when a changed bag would be more than one can carry. A load that was too heavy before may stay if it gets no
 * worse: one must be able to put things in order, also after a friend has left the Group.
 */
export function overloadOf(player: Player, bag: Inventory): string | undefined {
  const [weight, limit] = [bagCarryWeight(bag), moveLimit(player, bag)];
  const isWorse = weight > bagCarryWeight(player.bag) || limit < moveLimit(player, player.bag);
  return weight > limit && isWorse ? `${weight}/${limit}` : undefined;
}

export function carryCapacityOf(player: Player, bag = player.bag): number {
  return unlearnedCapacity(player, bag) + knowledgeBonuses(player.knowledge).maxCarryBonus;
}

/** "12/48", as players read it after a change. */
export function packLoad(player: Player, bag = player.bag): string {
  return `${bagCarryWeight(bag)}/${carryCapacityOf(player, bag)}`;
}

export function gridFull(bag: Inventory): string {
  const slots = usableBagSlots(bag);
  return `Inventory grid is full (${slots}/${slots} slots). Equip a larger Pack, store, or drop items first.`;
}

/** Why not even one of them fits into the bag. */
export function whyNoRoom(bag: Inventory, capacity: number, itemId: string): string | undefined {
  if (addItemWithinCarryCapacity(bag, itemId, 1, capacity).added > 0) return undefined;
  const load = bagCarryWeight(bag);
  const isTooHeavy = (itemDefinition(itemId)?.weight ?? 1) > capacity - load;
  return isTooHeavy
    ? `Pack full (${load}/${capacity}). Drop or store something to carry more.`
    : gridFull(bag);
}

export function withXp(
  { charStats, specialization }: Player,
  bag: Inventory,
  amount: number,
): ReturnType<typeof gainXp> {
  return gainXp(charStats, specialization, bag, amount);
}

export function hearthOf({ hearth = NO_HEARTH }: Pick<Player, "hearth">): HearthEffects {
  return hearth;
}

export function nameOf(itemId: string): string {
  return itemDefinition(itemId)?.name ?? "Item";
}

/** How many a player asked for: whole, and at least one. */
export function atLeastOne(asked: number | undefined): number {
  return Math.max(1, Math.floor(asked ?? 1) || 1);
}
