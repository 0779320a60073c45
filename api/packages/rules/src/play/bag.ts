/*
 * Answers what a player does with the bag. Each action has an inventory helper work out the new
 * bag and returns it under changes, or returns a refusal with the helper's error. Moving and
 * equipping pass one more check, overload, because either can take off a pack that the load
 * depends on. Nothing is stored here: the caller has to put the changes in force.
 */
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { Inventory, SlotRef } from "@brindova/content/items/types";
import { ok, type Refusal, refuse } from "@brindova/content/result";
import { normalizeStats } from "@brindova/content/stats/record";
import { moveBagItem, sortBackpack, splitBagStack } from "../inventory/bag";
import { consumeBagItem } from "../inventory/consume";
import { toggleEquip } from "../inventory/equip";
import { normalizeBag } from "../inventory/normalize";
import { hearthOf, type Outcome, overloadOf, type Player, packLoad, say, statsOf } from "./player";

export function moveItem(player: Player, from: SlotRef, to: SlotRef): Outcome {
  const moved = moveBagItem(player.bag, from, to);
  if (!moved.ok) return refuse(moved.error, 2600);
  // overload gives undefined when the load fits, and only then is the success built.
  return (
    overload(player, moved.inventory, "downsizing your pack would overload it") ??
    ok({ changes: { bag: moved.inventory } })
  );
}

export function splitStack(player: Player, from: SlotRef, to?: SlotRef, qty?: number): Outcome {
  const split = splitBagStack(player.bag, from, to, qty);
  return split.ok ? ok({ changes: { bag: split.inventory } }) : refuse(split.error, 2600);
}

export function equipItem(player: Player, ref: SlotRef): Outcome {
  const toggled = toggleEquip(player.bag, ref);
  if (!toggled.ok) return refuse(toggled.error, 2800);
  const { inventory: bag, action, itemName } = toggled;
  const refused = overload(player, bag, `unequipping ${itemName} would overload your pack`);
  // The check needs the bag as it would be afterwards, so it comes after the toggle and before
  // anything is granted.
  if (refused) return refused;
  const done = action === "equipped" ? "Equipped" : "Unequipped";
  return ok({
    changes: { bag },
    sound: "item-pickup",
    ...say(`${done} ${itemName} · Pack ${packLoad(player, bag)}.`, 2800),
  });
}

export function sortItems({ bag }: Player): Outcome {
  return ok({ changes: { bag: sortBackpack(bag) }, ...say("Backpack sorted.", 2000) });
}

/** Says what is in hand now: the quick slots are out of sight during play. */
export function selectHotbar(player: Player, index: number): Outcome {
  // The slot is read back from the normalized bag and not from the index passed in, so the message
  // names the selection that is really stored.
  const bag = normalizeBag({ ...player.bag, selectedHotbar: index });
  const held = bag.slots[bag.selectedHotbar];
  // Slots count from 0 inside and from 1 in messages: selection 2 reads as Slot 3.
  const slot = `Slot ${bag.selectedHotbar + 1}`;
  if (!held) return ok({ changes: { bag }, ...say(`${slot} is empty.`, 2600) });
  // In a labyrinth the key throws bait.
  return ok({
    changes: { bag },
    ...say(`${slot}: ${ITEM_CATALOG[held.itemId].name} · Q drops one outdoors.`, 2600),
  });
}

export function consumeItem(player: Player, ref: SlotRef, now: number): Outcome {
  const eaten = consumeBagItem(player.bag, ref, now, hearthOf(player).foodRestoration);
  if (!eaten.ok) return refuse(eaten.error, 3200);
  const { inventory: bag, hpRestore, staminaRestore, message } = eaten;
  const { charStats, specialization } = player;
  // The limits are those of the bag after the meal. With a maximum of 100, 90 health and 30
  // restored end at 100.
  const { maxHp, maxStamina } = statsOf({ ...player, bag });
  // Health and stamina must follow the spread, or the normalized values would replace what the
  // meal gave.
  const fed = {
    ...normalizeStats(charStats, specialization, bag),
    hp: Math.min(maxHp, charStats.hp + hpRestore),
    stamina: Math.min(maxStamina, charStats.stamina + staminaRestore),
  };
  return ok({ changes: { bag, charStats: fed }, sound: "item-pickup", ...say(message, 3200) });
}

/** Taking off a pack must not leave more than one can carry. */
function overload(player: Player, bag: Inventory, warning: string): Refusal | undefined {
  // Undefined means that the load fits; anything else goes into the warning.
  const load = overloadOf(player, bag);
  return load === undefined ? undefined : refuse(`Drop or store items first — ${warning} (${load}).`, 2800);
}
