import type { SlotRef } from "@brindova/content/items/types";
import { sleepToFull } from "@brindova/content/stats/vitals";
import {
  depositAllMaterials,
  depositMatchingItems,
  moveBetweenBagAndCabinet,
  sortCabinet,
  splitCabinetStack,
  transferStack,
} from "../inventory/cabinet";
import { carryCapacityOf, type Outcome, type Player, say } from "./player";

/** What one can only do inside the house. Outside it nothing happens. */

export function sleepInBed(player: Player, now: number): Outcome | undefined {
  if (!player.inside) return undefined;
  const { charStats, specialization, bag } = player;
  return {
    changes: { charStats: sleepToFull(charStats, specialization, bag, now) },
    sound: "bed-rest",
    ...say("Slept on your bed · Health & Strength 100% restored (+Well Rested 3m).", 3600),
  };
}

export function moveStored(player: Player, from: SlotRef, to: SlotRef): Outcome | undefined {
  if (!player.inside) return undefined;
  const moved = moveBetweenBagAndCabinet(player.bag, player.houseStorage, from, to, carryCapacityOf(player));
  if (!moved.ok) return say(moved.error, 2800);
  return { changes: { bag: moved.bag, houseStorage: moved.storage }, sound: "cabinet-open" };
}

export function transferStored(player: Player, from: SlotRef, qty?: number): Outcome | undefined {
  if (!player.inside) return undefined;
  const done = transferStack(player.bag, player.houseStorage, from, qty, carryCapacityOf(player));
  if (!done.ok) return say(done.error, 2800);
  return {
    changes: { bag: done.bag, houseStorage: done.storage },
    sound: "cabinet-open",
    ...say(`Transferred ${done.moved}× ${done.itemName}.`, 2800),
  };
}

export function splitStored(player: Player, index: number): Outcome | undefined {
  if (!player.inside) return undefined;
  const split = splitCabinetStack(player.houseStorage, index);
  return split.ok ? { changes: { houseStorage: split.storage } } : say(split.error, 2600);
}

export function sortStored(player: Player): Outcome | undefined {
  if (!player.inside) return undefined;
  return {
    changes: { houseStorage: sortCabinet(player.houseStorage) },
    ...say("Sorted House Cabinet.", 2000),
  };
}

export function depositStored(player: Player, mode: "quick_stack" | "materials"): Outcome | undefined {
  if (!player.inside) return undefined;
  const deposit = mode === "quick_stack" ? depositMatchingItems : depositAllMaterials;
  const { bag, storage, moved } = deposit(player.bag, player.houseStorage);
  const text = moved > 0 ? `Stored ${moved} items in your House Cabinet.` : "No matching items to store.";
  return { changes: { bag, houseStorage: storage }, sound: "cabinet-open", ...say(text, 2600) };
}
