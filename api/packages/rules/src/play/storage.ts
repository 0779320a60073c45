/*
 * Moves things between a player's bag and house cabinet, and lets them sleep. Each function
 * refuses with UNAVAILABLE unless the player is inside, then hands the work to the cabinet or
 * vitals helpers and wraps their result as an outcome. New state travels in `changes`; a helper's
 * own error text is passed on in a refusal.
 */
import { houseRestDurationMsForTier } from "@brindova/content/farming/tiers";
import type { SlotRef } from "@brindova/content/items/types";
import { forDevelopers, ok, refuse } from "@brindova/content/result";
import { sleepToFull } from "@brindova/content/stats/vitals";
import {
  depositAllMaterials,
  depositMatchingItems,
  moveBetweenBagAndCabinet,
  sortCabinet,
  splitCabinetStack,
  transferStack,
} from "../inventory/cabinet";
import { isValidBagSlotRef } from "../inventory/slots";
import { carryCapacityOf, type Outcome, type Player, say, UNAVAILABLE } from "./player";

/** What one can only do inside the house. Outside it nothing happens. */

/** `tier` is the house's: in a better one the rest lasts longer. */
export function sleepInBed(player: Player, now: number, tier = 1): Outcome {
  if (!player.inside) return UNAVAILABLE;
  const { charStats, specialization, bag } = player;
  // The same duration drives the rest and the message, which divides by 60,000: 1,800,000 ms reads
  // as 30m.
  const restMs = houseRestDurationMsForTier(tier);
  return ok({
    changes: { charStats: sleepToFull(charStats, specialization, bag, now, restMs) },
    sound: "bed-rest",
    ...say(`Slept on your bed · Health & Strength 100% restored (+Well Rested ${restMs / 60_000}m).`, 3600),
  });
}

export function moveStored(player: Player, from: SlotRef, to: SlotRef): Outcome {
  // Either end may be the bag, so both are checked before anything moves. Cabinet refs pass
  // through here unchecked.
  if (!player.inside) return UNAVAILABLE;
  // What lies beyond the worn pack can't be paid with, but still counts among what somebody has.
  if ([from, to].some((ref) => ref.area === "bag" && !isValidBagSlotRef(ref, player.bag))) {
    return refuse(forDevelopers("Invalid slot reference."));
  }
  const moved = moveBetweenBagAndCabinet(player.bag, player.houseStorage, from, to, carryCapacityOf(player));
  if (!moved.ok) return refuse(moved.error, 2800);
  return ok({ changes: { bag: moved.bag, houseStorage: moved.storage }, sound: "cabinet-open" });
}

/**
 * The message takes its number from `done.moved`, because `qty` may be left out.
 */
export function transferStored(player: Player, from: SlotRef, qty?: number): Outcome {
  if (!player.inside) return UNAVAILABLE;
  const done = transferStack(player.bag, player.houseStorage, from, qty, carryCapacityOf(player));
  if (!done.ok) return refuse(done.error, 2800);
  return ok({
    changes: { bag: done.bag, houseStorage: done.storage },
    sound: "cabinet-open",
    ...say(`Transferred ${done.moved}× ${done.itemName}.`, 2800),
  });
}

/**
 * Success is silent: only the changed cabinet is returned, while a refusal carries the helper's
 * text.
 */
export function splitStored(player: Player, index: number): Outcome {
  if (!player.inside) return UNAVAILABLE;
  const split = splitCabinetStack(player.houseStorage, index);
  return split.ok ? ok({ changes: { houseStorage: split.storage } }) : refuse(split.error, 2600);
}

export function sortStored(player: Player): Outcome {
  if (!player.inside) return UNAVAILABLE;
  return ok({
    changes: { houseStorage: sortCabinet(player.houseStorage) },
    ...say("Sorted House Cabinet.", 2000),
  });
}

export function depositStored(player: Player, mode: "quick_stack" | "materials"): Outcome {
  if (!player.inside) return UNAVAILABLE;
  // Both helpers take and return the same shapes, so the mode picks only the function. Moving
  // nothing is still a success, with its own message.
  const deposit = mode === "quick_stack" ? depositMatchingItems : depositAllMaterials;
  const { bag, storage, moved } = deposit(player.bag, player.houseStorage);
  const text = moved > 0 ? `Stored ${moved} items in your House Cabinet.` : "No matching items to store.";
  return ok({ changes: { bag, houseStorage: storage }, sound: "cabinet-open", ...say(text, 2600) });
}
