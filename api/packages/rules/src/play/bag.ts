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

export function selectHotbar({ bag }: Player, index: number): Outcome {
  return ok({ changes: { bag: normalizeBag({ ...bag, selectedHotbar: index }) } });
}

export function consumeItem(player: Player, ref: SlotRef, now: number): Outcome {
  const eaten = consumeBagItem(player.bag, ref, now, hearthOf(player).foodRestoration);
  if (!eaten.ok) return refuse(eaten.error, 3200);
  const { inventory: bag, hpRestore, staminaRestore, message } = eaten;
  const { charStats, specialization } = player;
  const { maxHp, maxStamina } = statsOf({ ...player, bag });
  const fed = {
    ...normalizeStats(charStats, specialization, bag),
    hp: Math.min(maxHp, charStats.hp + hpRestore),
    stamina: Math.min(maxStamina, charStats.stamina + staminaRestore),
  };
  return ok({ changes: { bag, charStats: fed }, sound: "item-pickup", ...say(message, 3200) });
}

/** Taking off a pack must not leave more than one can carry. */
function overload(player: Player, bag: Inventory, warning: string): Refusal | undefined {
  const load = overloadOf(player, bag);
  return load === undefined ? undefined : refuse(`Drop or store items first — ${warning} (${load}).`, 2800);
}
