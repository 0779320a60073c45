import type { Ingredient } from "@brindova/content/recipes/types";
import { CraftMaterialsLine } from "../crafting/CraftMaterialsLine";
import { hasEnough } from "../crafting/workplace";
import type { CultivationProps } from "./station";

interface MissingGoodsProps extends Pick<CultivationProps, "stock" | "onFindResource"> {
  inputs: readonly Ingredient[];
}

/** Of what garden work takes, as long as something is short. */
export function MissingGoods({ inputs, stock, onFindResource }: MissingGoodsProps) {
  const needed = inputs.map(({ itemId, qty }) => ({ itemId, needed: qty }));
  if (!stock || hasEnough(stock, needed)) return null;
  return <CraftMaterialsLine {...stock} inputs={needed} onFindResource={onFindResource} />;
}
