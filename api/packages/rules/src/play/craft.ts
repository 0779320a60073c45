import type { CreatorBlueprint } from "@brindova/content/crafting/blueprints";
import { craftBatchLimit } from "@brindova/content/recipes/lookup";
import type { Ingredient, Recipe } from "@brindova/content/recipes/types";
import { SCROLLS_BY_ID } from "@brindova/content/scrolls/catalog";
import { hasLearnedScroll, isScrollId } from "@brindova/content/scrolls/knowledge";
import { addItemWithinCarryCapacity } from "../inventory/add";
import { addToCabinet } from "../inventory/cabinet";
import { usableBagSlots } from "../inventory/slots";
import { bagCarryWeight } from "../inventory/weight";
import { placesToLook, takeMaterials } from "./materials";
import { atLeastOne, carryCapacityOf, nameOf, type Outcome, type Player, say, withXp } from "./player";
import { craftXp } from "./skills";

interface Work {
  name: string;
  minLevel: number;
  requiredScrollId?: string;
  inputs: readonly Ingredient[];
  output: Ingredient;
  xp: number;
  /** What goes to the market must be in the pack. */
  packOnly?: boolean;
  /** The words of success, but for the experience. */
  done?: string;
}

export function craftRecipe(player: Player, recipe: Recipe, batchQty?: number): Outcome {
  const batch = Math.min(craftBatchLimit(recipe), atLeastOne(batchQty));
  const { name, minLevel, requiredScrollId, inputs, outputItemId, outputQty, xpReward } = recipe;
  return work(player, {
    ...{ name, minLevel, requiredScrollId, xp: xpReward * batch },
    inputs: inputs.map(({ itemId, qty }) => ({ itemId, qty: qty * batch })),
    output: { itemId: outputItemId, qty: outputQty * batch },
  });
}

export interface CreatorWork {
  blueprint: CreatorBlueprint;
  customName: string;
  finish: string;
  listOnMarket: boolean;
  listPrice: number;
}

export function craftBlueprint(player: Player, piece: CreatorWork): Outcome {
  const { blueprint, customName, finish, listOnMarket, listPrice } = piece;
  return work(player, {
    name: customName,
    minLevel: blueprint.minLevel,
    inputs: blueprint.inputs,
    output: { itemId: blueprint.baseItemId, qty: 1 },
    xp: blueprint.xpReward,
    packOnly: listOnMarket,
    done: listOnMarket
      ? `Designed "${customName}" (${finish}, ${listPrice} Cr) — added to Pack & ready on Market!`
      : undefined,
  });
}

function work(player: Player, { name, minLevel, requiredScrollId, inputs, output, ...job }: Work): Outcome {
  const { level } = player.charStats;
  if (level < minLevel) return say(`Requires Lv ${minLevel} to craft ${name} (you are Lv ${level}).`, 3000);
  if (requiredScrollId && !hasLearnedScroll(player.knowledge, requiredScrollId)) {
    const scroll = isScrollId(requiredScrollId) ? SCROLLS_BY_ID[requiredScrollId].name : requiredScrollId;
    return say(`Study ${scroll} first before crafting ${name}.`, 3000);
  }
  const taken = takeMaterials(player, inputs);
  if (!taken.ok) {
    const { itemId, qty } = taken.missing;
    return say(`Need ${qty}× ${nameOf(itemId)} in your ${placesToLook(player)} to craft ${name}.`, 3000);
  }

  let { bag, houseStorage } = taken;
  const capacity = carryCapacityOf(player, bag);
  const packed = addItemWithinCarryCapacity(bag, output.itemId, output.qty, capacity);
  let stored = "";
  if (packed.remainder === 0) bag = packed.inventory;
  else if (player.hasHome && !job.packOnly) {
    const shelved = addToCabinet(houseStorage, output.itemId, output.qty);
    if (shelved.remainder > 0) {
      return say("Both your Backpack and House Cabinet are full for this crafted item.", 2800);
    }
    houseStorage = shelved.storage;
    stored = " (stored in House Cabinet)";
  } else {
    const load = `${bagCarryWeight(bag)}/${capacity} wt · ${usableBagSlots(bag)} slots`;
    return say(`Pack too full (${load}). Drop or store items before crafting ${name}.`, 2800);
  }

  const xp = craftXp(player.knowledge, job.xp);
  const { stats, leveledUp, newLevel } = withXp(player, bag, xp);
  const count = output.qty > 1 ? `${output.qty}× ` : "";
  const done = job.done ?? `Crafted ${count}${name}${stored}!`;
  const levelUp = leveledUp ? ` Level Up -> Lv ${newLevel}!` : "";
  return {
    changes: { bag, houseStorage, charStats: stats },
    sound: "coin-trade",
    ...say(`${done} (+${xp} XP)${levelUp}`, 3600),
  };
}
