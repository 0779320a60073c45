/*
 * Turns materials into goods, from a recipe or from a creator's blueprint, and can show beforehand
 * what a recipe would take. Both kinds of craft are put into the same job description, and one
 * function carries it out: level, scroll, materials, room and then experience, ending at the first
 * thing that is lacking. The preview uses the same helpers for batch, inputs, output and storing,
 * so its quantities agree with the real craft, but it does not check level or scroll. A craft
 * hands back the new pack, cabinet and stats together.
 */
import { pavilionBonusForTier } from "@brindova/content/buildings/benefits";
import type { CreatorBlueprint } from "@brindova/content/crafting/blueprints";
import {
  type CraftExpertise,
  type ExpertiseRank,
  expertiseAdjustedInputs,
} from "@brindova/content/crafting/practice";
import { craftBatchLimit } from "@brindova/content/recipes/lookup";
import type { Ingredient, Recipe } from "@brindova/content/recipes/types";
import { ok, refuse } from "@brindova/content/result";
import { SCROLLS_BY_ID } from "@brindova/content/scrolls/catalog";
import { hasLearnedScroll, isScrollId } from "@brindova/content/scrolls/knowledge";
import { addItemWithinCarryCapacity } from "../inventory/add";
import { addToCabinet } from "../inventory/cabinet";
import { countBagItem } from "../inventory/counts";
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

/** Practice in the craft saves material, where it counts, and a better pavilion yields more. */
export function craftRecipe(
  player: Player,
  recipe: Recipe,
  batchQty?: number,
  expertise?: CraftExpertise,
  pavilionTier?: number,
): Outcome {
  // A request above the limit is cut down, not refused: with a limit of 10, asking for 50 makes
  // 10. The preview must cut it in the same way, or it would show another batch than the one that
  // is made.
  const batch = Math.min(craftBatchLimit(recipe), atLeastOne(batchQty));
  const { name, minLevel, requiredScrollId, inputs, outputItemId, xpReward } = recipe;
  return work(player, {
    name,
    minLevel,
    requiredScrollId,
    xp: craftXp(player, xpReward * batch, pavilionTier),
    inputs: neededInputs(inputs, batch, expertise),
    output: { itemId: outputItemId, qty: outputOf(recipe, batch, pavilionTier) },
  });
}

/** What a batch makes. Only materials and food are more in a better pavilion: there is no tenth of a hatchet. */
export function outputOf({ category, outputQty }: Recipe, batch: number, pavilionTier?: number): number {
  const isPlenty = category === "materials" || category === "provisions";
  const { output } = pavilionBonusForTier(pavilionTier);
  // The small addend keeps rounding errors from costing a piece: 100 × 1.15 comes out just below
  // 115 and would be floored to 114. The bonus applies to the whole batch, so with 0.1 extra a
  // batch of 3 still gives 3, but one of 10 gives 11.
  return Math.floor(outputQty * batch * (1 + (isPlenty ? output : 0)) + 1e-9);
}

const neededInputs = (inputs: readonly Ingredient[], batch: number, expertise?: CraftExpertise) =>
  expertiseAdjustedInputs(inputs, batch, expertise).map(({ itemId, needed }) => ({ itemId, qty: needed }));

/** Exactly what a craft takes, from where, and where its result goes. */
export interface CraftPlan {
  outputQuantity: number;
  /**
   * For each line, `backpack`, `cabinet` and `missing` add up to `needed`, which already has the
   * savings of practice in it.
   */
  lines: {
    itemId: string;
    needed: number;
    base: number;
    backpack: number;
    cabinet: number;
    missing: number;
  }[];
  expertise?: { rank: ExpertiseRank; rate: number };
  /** Nothing when it finds no room. */
  destination: "bag" | "cabinet" | null;
}

export function planCraft(
  player: Player,
  recipe: Recipe,
  batchQty?: number,
  expertise?: CraftExpertise,
  pavilionTier?: number,
): CraftPlan {
  const batch = Math.min(craftBatchLimit(recipe), atLeastOne(batchQty));
  const lines = planInputs(player, recipe.inputs, batch, expertise);
  // The materials are taken before room is sought, because the slots and the weight they free
  // count for the result.
  const taken = takeMaterials(player, neededInputs(recipe.inputs, batch, expertise));
  const outputQuantity = outputOf(recipe, batch, pavilionTier);
  const output = { itemId: recipe.outputItemId, qty: outputQuantity };
  // When materials are missing, the destination is judged by the pack as it is now, so a plan can
  // name a place and still have missing lines.
  return {
    outputQuantity,
    lines,
    ...(expertise && { expertise: { rank: expertise.rank, rate: expertise.rate } }),
    destination: store(taken.ok ? { ...player, ...taken } : player, output)?.place ?? null,
  };
}

/** Where each material of a batch would come from. */
export function planInputs(
  player: Player,
  inputs: readonly Ingredient[],
  batch: number,
  expertise?: CraftExpertise,
): CraftPlan["lines"] {
  return expertiseAdjustedInputs(inputs, batch, expertise).map((input) => {
    // The pack is used up before the cabinet: of 5 needed, with 3 in the pack and 4 at home, the
    // line shows 3, 2 and 0 missing.
    const backpack = Math.min(input.needed, countBagItem(player.bag, input.itemId));
    const stored = player.hasHome ? countBagItem(player.houseStorage, input.itemId) : 0;
    const cabinet = Math.min(input.needed - backpack, stored);
    return { ...input, backpack, cabinet, missing: input.needed - backpack - cabinet };
  });
}

export interface CreatorWork {
  blueprint: CreatorBlueprint;
  customName: string;
  finish: string;
  listOnMarket: boolean;
  listPrice: number;
}

/**
 * Always makes one piece, and asks for no scroll. A piece for the market has its own words of
 * success, which must not speak of the cabinet, as it can only end in the pack.
 */
export function craftBlueprint(player: Player, piece: CreatorWork): Outcome {
  const { blueprint, customName, finish, listOnMarket, listPrice } = piece;
  return work(player, {
    name: customName,
    minLevel: blueprint.minLevel,
    inputs: blueprint.inputs,
    output: { itemId: blueprint.baseItemId, qty: 1 },
    xp: craftXp(player, blueprint.xpReward),
    packOnly: listOnMarket,
    done: listOnMarket
      ? `Designed "${customName}" (${finish}, ${listPrice} Cr) — added to Pack & ready on Market!`
      : undefined,
  });
}

function work(
  player: Player,
  { name, minLevel, requiredScrollId, inputs, output, xp, ...job }: Work,
): Outcome {
  const { level } = player.charStats;
  if (level < minLevel)
    return refuse(`Requires Lv ${minLevel} to craft ${name} (you are Lv ${level}).`, 3000);
  if (requiredScrollId && !hasLearnedScroll(player.knowledge, requiredScrollId)) {
    // An id that is not in the catalogue is shown as it stands, so the refusal still names
    // something.
    const scroll = isScrollId(requiredScrollId) ? SCROLLS_BY_ID[requiredScrollId].name : requiredScrollId;
    return refuse(`Study ${scroll} first before crafting ${name}.`, 3000);
  }
  const taken = takeMaterials(player, inputs);
  if (!taken.ok) {
    const { itemId, qty } = taken.missing;
    return refuse(`Need ${qty}× ${nameOf(itemId)} in your ${placesToLook(player)} to craft ${name}.`, 3000);
  }

  // For a job that must stay in the pack, the player is passed on as if without a house, which
  // closes the cabinet to the result. The materials were taken above with the real `hasHome`.
  const hasCabinet = player.hasHome && !job.packOnly;
  const put = store({ ...player, ...taken, hasHome: hasCabinet }, output);
  if (!put) {
    if (hasCabinet)
      return refuse("Both your Backpack and House Cabinet are full for this crafted item.", 2800);
    // Load and capacity are those after the materials have left, since that is the pack the result
    // did not fit into.
    const capacity = carryCapacityOf(player, taken.bag);
    const load = `${bagCarryWeight(taken.bag)}/${capacity} wt · ${usableBagSlots(taken.bag)} slots`;
    return refuse(`Pack too full (${load}). Drop or store items before crafting ${name}.`, 2800);
  }
  const { bag, houseStorage, place } = put;
  const stored = place === "cabinet" ? " (stored in House Cabinet)" : "";

  const { stats, leveledUp, newLevel } = withXp(player, bag, xp);
  const count = output.qty > 1 ? `${output.qty}× ` : "";
  const done = job.done ?? `Crafted ${count}${name}${stored}!`;
  const levelUp = leveledUp ? ` Level Up -> Lv ${newLevel}!` : "";
  return ok({
    changes: { bag, houseStorage, charStats: stats },
    sound: "coin-trade",
    ...say(`${done} (+${xp} XP)${levelUp}`, 3600),
  });
}

/** All of it into the pack, else all of it into the cabinet of a finished house. */
function store(player: Player, { itemId, qty }: Ingredient) {
  const { bag, houseStorage, hasHome } = player;
  // A partly filled pack is thrown away: if only 3 of 5 fit, `packed.inventory` is not used and
  // all 5 are tried in the cabinet.
  const packed = addItemWithinCarryCapacity(bag, itemId, qty, carryCapacityOf(player, bag));
  if (packed.remainder === 0) return { bag: packed.inventory, houseStorage, place: "bag" as const };
  const shelved = hasHome ? addToCabinet(houseStorage, itemId, qty) : undefined;
  return shelved?.remainder === 0
    ? { bag, houseStorage: shelved.storage, place: "cabinet" as const }
    : undefined;
}
