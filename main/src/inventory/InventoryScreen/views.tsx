/*
 * Maps each tab to a function that builds its view from the goods and the studio's drafting state.
 * The functions are called as plain functions and not as components, so they must not use hooks.
 * Their result is tested for truth by the screen, which then falls back to the bag.
 */
import type { ReactNode } from "react";
import { CraftingTab } from "../crafting/CraftingTab";
import { FarmTab } from "../farm/FarmTab";
import { FittingShelf } from "../fittings/FittingShelf";
import type { Goods } from "../goods";
import { MarketTab } from "../market/MarketTab";
import { HouseStorageTab } from "../storage/HouseStorageTab";
import type { HubTab } from "../tabs";
import { PavilionSummary } from "../upgrades/PavilionSummary";
import { PavilionUpgrades } from "../upgrades/PavilionUpgrades";
import { type Drafting, StudioView } from "./StudioView";

/** Under each title, what it names. A view that lacks what it needs is nothing: then the bag is shown. */
export const VIEWS: Record<HubTab, (goods: Goods, drafting: Drafting) => ReactNode> = {
  inventory: () => null,
  craft: ({ craft }) => craft && <CraftingTab craft={craft} />,
  fittings: () => <FittingShelf />,
  pavilion_upgrade: ({ pavilion }) => pavilion && <PavilionUpgrades {...pavilion} />,
  // The farm tabs share one component in one place. Their differing keys make React mount it
  // afresh on a switch, so that no state passes from the plots to the silo.
  farm_plot: ({ farm }) => farm && <FarmTab key="plots" farm={farm} lockedView="plots" />,
  silo: ({ farm }) => farm && <FarmTab key="silo" farm={farm} lockedView="silo" />,
  barn: ({ farm }) => farm && <FarmTab key="barn" farm={farm} lockedView="barn" />,
  farm: ({ farm }) => farm && <FarmTab key="farm" farm={farm} />,
  studio: (_, drafting) => (
    <>
      <PavilionSummary />
      <StudioView {...drafting} />
    </>
  ),
  // All three conditions must hold. The storage prop follows the spread, so houseStorage wins over
  // a field of the same name.
  storage: ({ storage, hasBuiltHouse, houseStorage }) =>
    storage && hasBuiltHouse && houseStorage && <HouseStorageTab {...storage} storage={houseStorage} />,
  market: ({ market, characterStats }) =>
    market && characterStats && <MarketTab {...market} stats={characterStats} />,
};
