import { levelOf, useGoods } from "../goods";
import { RegionalFittingShelf } from "./RegionalFittingShelf";

/** For the structure that the player opened; built anew for each. */
export function FittingShelf() {
  const goods = useGoods();
  const { fitting, farm, bag, pending } = goods;
  if (!fitting) return null;
  const plot = farm?.farmPlots?.find(({ structureId }) => structureId === fitting.target.id);
  return (
    <RegionalFittingShelf
      key={fitting.target.id}
      {...fitting}
      bag={bag}
      pending={pending}
      level={levelOf(goods)}
      cropGrowing={Boolean(plot?.cropId)}
      cloche={plot?.upgradeTier === "GLASS_CLOCHE"}
    />
  );
}
