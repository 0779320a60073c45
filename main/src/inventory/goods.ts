import type { CreatorBlueprint } from "@brindova/content/crafting/blueprints";
import type { FarmCritter } from "@brindova/content/farming/critters";
import type { CropId } from "@brindova/content/farming/crops";
import type { FarmPlot } from "@brindova/content/farming/plots";
import type { FarmStructure } from "@brindova/content/farming/protection";
import type { FarmSilo } from "@brindova/content/farming/silo";
import type { HouseCabinet, Inventory, LegacyResourceCounts, SlotRef } from "@brindova/content/items/types";
import type { Recipe } from "@brindova/content/recipes/types";
import type { ScrollKnowledge } from "@brindova/content/scrolls/knowledge";
import type { CharacterStatsView } from "@brindova/content/stats/record";
import type { Stewardship, SupplyMode } from "@brindova/content/stewardship";
import type { ConfiguredCraft, CreatorEntitlement, GemSetting } from "@brindova/protocol/families/craft";
import type { CultivationProfile } from "@brindova/protocol/families/cultivation";
import type { WorkOrder } from "@brindova/protocol/families/goods";
import type { MarketListing, WorldStructure } from "@brindova/protocol/worldLists";
import type { Material } from "@brindova/rules/play/materials";
import type { effectiveCharacterStats } from "@brindova/rules/specializations";
import { createContext, useContext } from "react";
import type { CraftQuote } from "./crafting/CraftQuoteReview";
import type { Practised } from "./crafting/expertise";
import type { StationSend } from "./crafting/station";
import type { RegionalFittingShelfProps } from "./fittings/RegionalFittingShelf";

/** The goods, and what can be done with them. The shared world fills this, and so does the sample. */

export type Destination = "bag" | "storage";

/** Of a ground item that names no item, the resource tells which it is. */
export interface NearbyItem {
  id: string;
  itemId?: string;
  resource?: string;
  qty: number;
}

export interface PendingClaim {
  id: string;
  reason: string;
  items: readonly { itemId: string; qty: number }[];
}

export interface MaterialJournalEntry {
  id: string;
  /** An item, or "Stamp". */
  resource: string;
  delta: number;
  reason: string;
  entryKind?: string;
}

export interface BuildingUpgradeOffer {
  structureId: string;
  name: string;
  currentTier: number;
  nextTier: number;
  nextName: string;
  benefit: string;
  minLevel: number;
  cost: LegacyResourceCounts;
  levelMet: boolean;
  canAfford: boolean;
  capacityBlocker?: string;
}

export interface PackActions {
  onMove(from: SlotRef, to: SlotRef): void;
  onSplit(place: SlotRef): void;
  onEquipToggle(place: SlotRef): void;
  onUse(place: SlotRef): void;
  onLearnScroll?(place: SlotRef): void;
  onSort(): void;
  onDrop(place: SlotRef, qty: number): void;
  onPickup?(id: string): void;
  onCollectPendingClaim?(id: string, destination: Destination): void;
}

export interface StorageActions {
  onStorageTransfer(from: SlotRef, to: SlotRef): void;
  onStorageQuickTransfer(place: SlotRef, qty: number): void;
  onStorageSplit(index: number): void;
  onStorageSort(): void;
  onDepositMaterials(mode: "materials" | "quick_stack"): void;
}

export interface WorkOrderWish {
  sourceMode: SupplyMode;
  blueprintId?: string;
  customName?: string;
  finishId?: string;
}

/** What can be done with a named piece that one has. */
export type ConfiguredCraftOp =
  | { kind: "list"; craftId: string; unitPrice: number }
  | { kind: "equip"; craftId: string; equipped: boolean }
  /** Without a product, it shows its own finish. */
  | { kind: "appearance"; craftId: string; productId: string | null };

export interface MarketActions {
  onMarketSellNpc(place: SlotRef, qty: number): void;
  onMarketBuyNpc(itemId: string, qty: number, destination: Destination): void;
  onMarketList?(place: SlotRef, qty: number, unitPrice: number): void;
  onListGemSetting?(settingId: string, unitPrice: number): void;
  onConfiguredCraftOp?(op: ConfiguredCraftOp): void;
  onMarketCancel?(listingId: string): void;
  onMarketBuyListing?(listingId: string, destination: Destination): void;
  onPostWorkOrder?(recipeId: string, batches: number, reward: number, wish: WorkOrderWish): void;
  onCancelWorkOrder?(orderId: string): void;
}

export interface CraftActions {
  onCraft(recipe: Recipe, batch: number, quoteId?: string): void;
  onCraftQuote?(recipe: Recipe, batch: number, receive: (quote: CraftQuote) => void): void;
  onFulfillWorkOrder?(orderId: string): void;
  onCreatorCraft(
    blueprint: CreatorBlueprint,
    customName: string,
    finishId: string,
    listOnMarket: boolean,
    listPrice: number,
    licensedProductId?: string,
  ): void;
  onConfiguredCraftOp?(op: ConfiguredCraftOp): void;
  onScribeScroll?(scrollId: string): void;
  onCompleteChartRoute?(routeId: string, lessonOption: string): void;
}

export interface FarmActions {
  onFarmPlant(plotId: string, cropId: CropId): void;
  onFarmWater(plotId: string): void;
  onFarmFertilize(plotId: string): void;
  onFarmUpgradePlot(plotId: string): void;
  onFarmHarvest(plotId: string, toSilo: boolean): void;
  onFarmShooCritter(critterId: string): void;
  onSiloDeposit(itemId: string, qty: number): void;
  onSiloWithdraw(itemId: string, qty: number): void;
  onBarnProcess(recipeId: string, batch: number): void;
}

export interface FarmGroup extends FarmActions {
  farmResources?: LegacyResourceCounts;
  farmSilo?: FarmSilo;
  farmPlots?: readonly FarmPlot[];
  farmCritters?: readonly FarmCritter[];
  focusPlotId?: string | null;
  /** The player's own that are finished. */
  farmBuildings: readonly FarmStructure[];
  /** The player stands at the public mill and bakery. */
  publicBarn?: boolean;
  /** Of the barn at which the player works. */
  barnTier?: number;
}

export interface StorageGroup extends StorageActions {
  /** The player stands in the finished house: only there can things be moved. */
  canAccessStorage: boolean;
}

export interface MarketGroup extends MarketActions {
  /** Of the store at which the player trades. */
  storeTier?: number;
  marketListings?: readonly MarketListing[];
  workOrders?: readonly WorkOrder[];
  stewardship?: Pick<Stewardship, "makerCredit" | "makerTitle" | "boundCounts">;
  gemSettings?: readonly GemSetting[];
  configuredCrafts?: readonly ConfiguredCraft[];
}

export interface CraftGroup extends CraftActions, Practised {
  activeMachine?: string | null;
  /** What others want made. */
  workOrders?: readonly WorkOrder[];
  boundCounts?: Stewardship["boundCounts"];
  /** Only at an Optics bench. */
  lapidary?: { gemSettings: readonly GemSetting[]; send: StationSend };
  configuredCrafts?: readonly ConfiguredCraft[];
  /** Creators' designs that the player may put on pieces. */
  creatorEntitlements?: readonly CreatorEntitlement[];
  /** By scroll: what copying it takes. Not known yet where it is missing. */
  scribingStaminaCosts?: Readonly<Partial<Record<string, number>>>;
}

/** The public crafting pavilion where the player stands. */
export interface PavilionGroup {
  structure: Pick<WorldStructure, "templateId" | "tier" | "machines" | "upgradeProgress" | "machineProgress">;
  onContribute(materials: readonly Material[]): void;
  onContributeMachine?(machineId: string, materials: readonly Material[]): void;
  onBuildMachine?(machineId: string): void;
  /** Leads there from a machine. */
  onOpen(): void;
  /** Opened from a machine, to raise the pavilion. */
  isForLevel?: boolean;
}

/** A structure that takes regional fittings, opened by the player. */
export type FittingGroup = Pick<RegionalFittingShelfProps, "target" | "onFit" | "onUnfit" | "onSurvey">;

/** The bag is always there. What one can do beside it comes in groups; a view without its group shows the bag. */
export interface Goods extends PackActions {
  bag: Inventory;
  carryUsed: number;
  carryCapacity: number;
  houseStorage?: HouseCabinet;
  hasBuiltHouse?: boolean;
  characterName?: string;
  characterStats?: CharacterStatsView;
  specializationTitle?: string;
  specializationPerk?: string;
  stats: ReturnType<typeof effectiveCharacterStats>;
  knowledge: ScrollKnowledge;
  discoveryStamps?: number;
  pendingClaims?: readonly PendingClaim[];
  materialJournal?: readonly MaterialJournalEntry[];
  /** What a gardener has reached. */
  cultivation?: CultivationProfile;
  nearbyGroundItems?: readonly NearbyItem[];
  canDrop?: boolean;
  /** Of the wall clock: buffs count down to it. */
  now?: number;
  /** An action is on its way. */
  pending?: boolean;
  notice?: string;
  onlineMode?: boolean;
  youId?: string;
  /** The building where the player designs. */
  studioStationId?: string;
  upgradeTarget?: BuildingUpgradeOffer | null;
  storage?: StorageGroup;
  /** Only with a finished market store. */
  market?: MarketGroup;
  craft?: CraftGroup;
  pavilion?: PavilionGroup;
  fitting?: FittingGroup;
  farm?: FarmGroup;
  onClose(): void;
  onDismissNotice?(): void;
  onUpgradeBuilding?(structureId: string): void;
}

export const GoodsContext = createContext<Goods | null>(null);

export function useGoods(): Goods {
  const goods = useContext(GoodsContext);
  if (!goods) throw new Error("Only the screen of goods has goods.");
  return goods;
}

export function levelOf({ characterStats }: Pick<Goods, "characterStats">): number {
  return characterStats?.level ?? 1;
}
