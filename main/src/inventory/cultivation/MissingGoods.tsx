/*
 * Writes out what garden work takes, and shows the materials line while the stock does not cover
 * it.
 */
import type { Ingredient } from "@brindova/content/recipes/types";
import { amountOf, useI18n } from "../../i18n";
import { useItemNames } from "../../i18n/item-names";
import { CraftMaterialsLine } from "../crafting/CraftMaterialsLine";
import { hasEnough } from "../crafting/workplace";
import type { CultivationProps } from "./station";

/** "2 Timber + 1 Brick" */
export function Inputs({ of: inputs }: { of: readonly Ingredient[] }) {
  const { locale } = useI18n();
  const nameOf = useItemNames();
  return <p>{inputs.map(({ itemId, qty }) => amountOf(locale, qty, nameOf(itemId))).join(" + ")}</p>;
}

interface MissingGoodsProps extends Pick<CultivationProps, "stock" | "onFindResource"> {
  inputs: readonly Ingredient[];
}

/** Of what garden work takes, as long as something is short. */
export function MissingGoods({ inputs, stock, onFindResource }: MissingGoodsProps) {
  // hasEnough and the materials line take the amount under needed, not qty.
  const needed = inputs.map(({ itemId, qty }) => ({ itemId, needed: qty }));
  // Without a stock there is nothing to compare, so nothing is drawn, just as when there is
  // enough. The spread below relies on stock being defined from here on.
  if (!stock || hasEnough(stock, needed)) return null;
  return <CraftMaterialsLine {...stock} inputs={needed} onFindResource={onFindResource} />;
}
