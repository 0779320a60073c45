/*
 * Shows the inventory screen on fixed sample data, without a running game behind it. The constants
 * build one bag, one house store and one set of stats when the module loads, and PROPS gathers
 * them into a full set of props whose handlers do nothing. GoodsScreen lays the caller's overrides
 * over PROPS, while SharedGoodsScreen swaps in fuller craft and market groups and turns online
 * mode on. Both read the same PROPS object, so it must not be changed in place.
 */
import type { FarmPlot } from "@brindova/content/farming/plots";
import type { ItemId } from "@brindova/content/items/ids";
import type { Slot } from "@brindova/content/items/types";
import { SPECIALIZATION_DEFINITIONS } from "@brindova/content/specializations";
import { computeCharacterStatsView, createStarterStats } from "@brindova/content/stats/record";
import { createCabinet } from "@brindova/rules/inventory/cabinet";
import { createStarterBag } from "@brindova/rules/inventory/normalize";
import { bareSoil } from "@brindova/rules/play/farm";
import { effectiveCharacterStats } from "@brindova/rules/specializations";
import type { CraftGroup, MarketGroup } from "../src/inventory/goods";
import { InventoryScreen, type InventoryScreenProps } from "../src/inventory/InventoryScreen";
import type { HubTab } from "../src/inventory/tabs";
import { configuredCrafts, gemSettings, marketListings, workOrders } from "./tradeSamples";

const ignore = () => {};
const CARRIED: readonly (readonly [ItemId, number])[] = [
  ["VUROZORE", 40],
  ["SHORESTONE", 22],
  ["VUDADOROV", 6],
  ["COASTAL_FIBER", 9],
  ["SEED_SEA_OAT", 5],
  ["WILD_MUSHROOM", 3],
  ["FERTILIZER", 2],
];

/**
 * The same slot objects go into both `bag` and `houseStorage`, so changing one in place would show
 * in both.
 */
const filled: Slot[] = CARRIED.map(([itemId, qty]) => ({ itemId, qty }));
const starter = createStarterBag();
/**
 * The first six slots keep what the starter bag holds, and the rest are overwritten from `filled`.
 * Index 6 takes filled[0], 40 VUROZORE, and index 12 takes filled[6], 2 FERTILIZER. From index 13
 * on the lookup gives undefined, which becomes null for an empty slot. The bag keeps the starter's
 * length, so entries beyond it would be dropped.
 */
const bag = {
  ...starter,
  slots: starter.slots.map((slot, index) => (index < 6 ? slot : (filled[index - 6] ?? null))),
};
const cabinet = createCabinet();
/**
 * Filled from index 0, with the cabinet's own number of slots. What `filled` doesn't reach becomes
 * null.
 */
const houseStorage = { slots: cabinet.slots.map((_, index) => filled[index] ?? null) };
const stats = { ...createStarterStats("Shipwright"), level: 4, coins: 180 };

/**
 * `changes` is spread last and so wins over the bare soil and the empty defaults. The number
 * serves as both id and x, which sets the plots side by side in row 0: plot(2, …) is `plot-2` at x
 * 2. The owner id "you" is the same as `youId` in PROPS.
 */
const plot = (number: number, changes: Partial<FarmPlot>): FarmPlot => ({
  ...bareSoil({ id: `plot-${number}`, x: number, y: 0 }, { id: "you", name: "You" }),
  growthPercent: 0,
  stage: "empty",
  expectedYield: 0,
  ...changes,
});

/**
 * The numbers are set by hand and must be kept in step by hand: a change to CARRIED doesn't move
 * `carryUsed`. In the workshop's upgrade SHORESTONE is fully paid, 90 of 90, VUROZORE partly, 80
 * of 120, and the other two have no entry in `paid`. The contributors' 120 and 50 units add up to
 * the same 170. The three plots show an empty, a growing and a ripe one.
 */
const PROPS: InventoryScreenProps = {
  onDismissNotice: ignore,
  bag,
  houseStorage,
  carryUsed: 21,
  carryCapacity: 54,
  hasBuiltHouse: true,
  youId: "you",
  characterStats: computeCharacterStatsView(stats, "Shipwright", bag),
  characterName: "Mira of the Reeds",
  specializationTitle: SPECIALIZATION_DEFINITIONS.Shipwright.title,
  stats: effectiveCharacterStats("Shipwright"),
  nearbyGroundItems: [{ id: "1", itemId: "ROPE_SATCHEL", qty: 1 }],
  onMove: ignore,
  onSplit: ignore,
  onEquipToggle: ignore,
  onUse: ignore,
  onLearnScroll: ignore,
  onSort: ignore,
  onDrop: ignore,
  onPickup: ignore,
  onClose: ignore,
  storage: {
    onStorageTransfer: ignore,
    onStorageQuickTransfer: ignore,
    onStorageSplit: ignore,
    onStorageSort: ignore,
    onDepositMaterials: ignore,
    canAccessStorage: true,
  },
  market: { onMarketSellNpc: ignore, onMarketBuyNpc: ignore },
  craft: { onCraft: ignore, onCreatorCraft: ignore },
  pavilion: {
    structure: {
      templateId: "WORKSHOP",
      tier: 1,
      machines: ["MACHINE_WORKBENCH"],
      upgradeProgress: {
        targetTier: 2,
        paid: { VUROZORE: 80, SHORESTONE: 90 },
        contributorCount: 2,
        required: { VUROZORE: 120, SHORESTONE: 90, VUDADOROV: 12, SEASONED_PLANK: 20 },
        topContributors: [
          { accountId: "1", name: "Tomas", totalUnits: 120 },
          { accountId: "2", name: "Mira of the Reeds", totalUnits: 50 },
        ],
      },
    },
    onContribute: ignore,
    onContributeMachine: ignore,
    onBuildMachine: ignore,
    onOpen: ignore,
  },
  farm: {
    farmBuildings: [
      { templateId: "FARM_SILO", x: 0, y: 0 },
      { templateId: "FARM_BARN", x: 0, y: 0 },
    ],
    farmResources: { Vurozore: 40, Shorestone: 22, Vudadorov: 6 },
    farmPlots: [
      plot(1, {}),
      plot(2, { cropId: "SEA_OAT", growthPercent: 60, stage: "growing", expectedYield: 3, watered: true }),
      plot(3, { cropId: "MARSH_BERRY", growthPercent: 100, stage: "ready", expectedYield: 4, fenced: true }),
    ],
    onFarmPlant: ignore,
    onFarmWater: ignore,
    onFarmFertilize: ignore,
    onFarmUpgradePlot: ignore,
    onFarmHarvest: ignore,
    onFarmShooCritter: ignore,
    onSiloDeposit: ignore,
    onSiloWithdraw: ignore,
    onBarnProcess: ignore,
  },
};

/** The screen of goods with a well-filled bag. */
export function GoodsScreen({ tab, ...more }: { tab: HubTab } & Partial<InventoryScreenProps>) {
  // Undefined when the caller passes no `fitting`, and then no plot is singled out.
  const focusPlotId = more.fitting?.target.id;
  // A copy, since PROPS is shared by all renders. The check is there because `farm` is optional in
  // the props type.
  const farm = PROPS.farm && { ...PROPS.farm, focusPlotId };
  // Order decides here: a `farm` in `more` replaces the one built above, along with its
  // focusPlotId, and `tab` beats any `activeTab` in `more`.
  return <InventoryScreen {...PROPS} farm={farm} {...more} activeTab={tab} />;
}

/**
 * Spread into both the craft and the market group, so the two tabs show the same orders and
 * settings.
 */
const trade = { gemSettings, configuredCrafts, workOrders };

/** The same in the shared world, where others trade too. */
export function SharedGoodsScreen({ tab, machine }: { tab: HubTab; machine?: string }) {
  // Takes the place of the craft group in PROPS as a whole, which is why onCraft and
  // onCreatorCraft are given again. Only MACHINE_OPTICS adds `lapidary`; for any other machine the
  // spread of false adds nothing.
  const craft: CraftGroup = {
    onCraft: ignore,
    onCraftQuote: ignore,
    onCreatorCraft: ignore,
    onFulfillWorkOrder: ignore,
    onConfiguredCraftOp: ignore,
    onScribeScroll: ignore,
    onCompleteChartRoute: ignore,
    ...trade,
    activeMachine: machine,
    scribingStaminaCosts: { SCROLL_SKILL_CLEAN_FELLING: 12 },
    ...(machine === "MACHINE_OPTICS" && { lapidary: { gemSettings, send: ignore } }),
  };
  // Also a full replacement, not a merge with the market group in PROPS.
  const market: MarketGroup = {
    onMarketSellNpc: ignore,
    onMarketBuyNpc: ignore,
    onMarketList: ignore,
    onMarketCancel: ignore,
    onMarketBuyListing: ignore,
    onPostWorkOrder: ignore,
    onCancelWorkOrder: ignore,
    ...trade,
    marketListings,
    onListGemSetting: ignore,
    onConfiguredCraftOp: ignore,
  };
  // The one learned scroll is the one that has a stamina cost of 12 in `craft`, so the two must be
  // renamed together.
  const knowledge = { learnedScrollIds: ["SCROLL_SKILL_CLEAN_FELLING"], milestoneScrollIds: [] };
  return (
    <InventoryScreen
      {...PROPS}
      craft={craft}
      market={market}
      knowledge={knowledge}
      onlineMode
      activeTab={tab}
    />
  );
}
