import type { Player as GoodsPlayer } from "@brindova/rules/play/player";
import { Refusal } from "../refusal";
import type { LivePlayer } from "./players";
import type { PlayerRecord, WorldRecord } from "./records";
import type { World } from "./World";

/** What becomes of two players, and of the saved world beside: the listing that was bought is gone. */
export interface Deal {
  one: Partial<PlayerRecord>;
  other: Partial<PlayerRecord>;
  world?: Partial<WorldRecord>;
}

/**
 * Moves goods or Crowns between two players, here or away: wholly or not at all. `change` checks everything and answers
 * with what changes; it changes nothing itself, and refuses by throwing a `Refusal`.
 */
export function between(
  world: World,
  one: LivePlayer,
  other: LivePlayer,
  change: (one: GoodsPlayer, other: GoodsPlayer) => Deal,
): void {
  // The second change would undo the first, and double the goods.
  if (one.record === other.record) throw new Refusal("INVALID_STATE", "You can't do that with yourself.");
  const deal = change(world.goodsOf(one), world.goodsOf(other));
  const undo = [
    laidOver(one.record, { ...deal.one, stateVersion: one.record.stateVersion + 1 }),
    laidOver(other.record, { ...deal.other, stateVersion: other.record.stateVersion + 1 }),
    laidOver(world.record, deal.world ?? {}),
  ];
  try {
    world.saveNow();
  } catch (error) {
    for (const restore of undo) restore();
    throw error;
  }
}

/** Answers with what puts the old values back. */
function laidOver<Kept extends object>(record: Kept, changes: Partial<Kept>): () => void {
  const before = { ...record };
  Object.assign(record, changes);
  return () => Object.assign(record, before);
}
