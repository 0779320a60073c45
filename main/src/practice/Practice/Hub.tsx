/*
 * Joins the practice snapshot to the shared inventory screen. State goes down as props, and each
 * callback of the screen comes back as a plain action record given to queue; nothing here changes
 * the snapshot. What the screen offers depends on where the player is and what has been finished:
 * trade needs a market, storage needs the player's own cabin, and the studio tab adds a drafting
 * table to the crafting callbacks.
 */
import { CHARACTER_PRESETS } from "@brindova/content/characters";
import { normalizeKnowledge } from "@brindova/content/scrolls/knowledge";
import { SPECIALIZATION_DEFINITIONS } from "@brindova/content/specializations";
import { effectiveCharacterStats } from "@brindova/rules/specializations";
import { useMemo } from "react";
import { toldHere } from "../../i18n/told";
import type {
  CraftActions,
  CraftGroup,
  FarmActions,
  MarketActions,
  PackActions,
  StorageActions,
} from "../../inventory/goods";
import { InventoryScreen } from "../../inventory/InventoryScreen";
import type { HubTab, PracticeAction, PracticeSnapshot } from "../types";
import { hasHouse } from "./market-reach";

interface HubProps {
  snapshot: PracticeSnapshot;
  /**
   * An id that matches no preset gives the name "Castaway".
   */
  characterId: string;
  tab: HubTab;
  /** Everything asked for is done, in order. */
  queue(action: PracticeAction): void;
  close(): void;
}

/**
 * Both constants are worked out once on loading, since the specialization here is fixed and does
 * not depend on the snapshot.
 */
const SPECIALIZATION = SPECIALIZATION_DEFINITIONS.Shipwright;
const STATS = effectiveCharacterStats("Shipwright");
/** The finish that costs nothing online is not known on this coast. */
const PLAIN_FINISH = "gale-etched";

/** The bag and the player's buildings, with the sample's own world behind them. */
export default function Hub({ snapshot, characterId, tab, queue, close }: HubProps) {
  const { structures, cabin } = snapshot;
  // The callbacks depend on queue alone, so they keep their identity from one snapshot to the next
  // while queue stays the same.
  const actions = useMemo(() => hubActions(queue), [queue]);
  // Sites still under construction give neither a market nor a farm building.
  const built = structures.filter(({ complete }) => complete);
  const hasMarket = built.some(({ templateId }) => templateId === "MARKET_STORE");
  const isAtHome = hasHouse(snapshot);
  // The snapshot is spread first, so the props named after it win where names meet. Dropping is
  // ruled out in the cabin and in the maze, and storage needs both the cabin and a house. Without
  // a market the whole group is undefined instead of a set of dead callbacks.
  return (
    <InventoryScreen
      {...snapshot}
      {...actions.pack}
      activeTab={tab}
      characterName={toldHere(CHARACTER_PRESETS.find(({ id }) => id === characterId)?.name ?? "Castaway")}
      specializationTitle={SPECIALIZATION.title}
      specializationPerk={SPECIALIZATION.perkSummary}
      stats={STATS}
      youId="local-castaway"
      hasBuiltHouse={isAtHome}
      canDrop={!cabin && !snapshot.tunnelMaze}
      storage={{ ...actions.storage, canAccessStorage: cabin && isAtHome }}
      market={hasMarket ? actions.market : undefined}
      craft={tab === "studio" ? { ...actions.craft, ...draftingTable(snapshot) } : actions.craft}
      farm={{
        ...actions.farm,
        farmPlots: snapshot.farmPlots,
        farmCritters: snapshot.farmCritters,
        farmSilo: snapshot.farmSilo,
        farmResources: snapshot.inventory,
        farmBuildings: built,
      }}
      onClose={close}
    />
  );
}

/** Stands in the player's own Studio, where copying takes no breath. */
function draftingTable({ knowledge }: PracticeSnapshot): Partial<CraftGroup> {
  // Every learned scroll gets an explicit cost of zero: ids "a" and "b" give { a: 0, b: 0 }. With
  // nothing learned the table is empty.
  const { learnedScrollIds } = normalizeKnowledge(knowledge);
  return {
    activeMachine: "MACHINE_DRAFTING",
    scribingStaminaCosts: Object.fromEntries(learnedScrollIds.map((id) => [id, 0])),
  };
}

/**
 * Builds one group of callbacks for each part of the screen. Arguments travel on as they come,
 * except for the finish of a creator piece and the batch sizes; no limits or ownership are checked
 * here.
 */
function hubActions(queue: (action: PracticeAction) => void) {
  const pack: PackActions = {
    onMove: (from, to) => queue({ kind: "move", from, to }),
    onSplit: (from) => queue({ kind: "split", from }),
    onEquipToggle: (ref) => queue({ kind: "equip", ref }),
    onUse: (ref) => queue({ kind: "use", ref }),
    onLearnScroll: (ref) => queue({ kind: "learnScroll", ref }),
    onSort: () => queue({ kind: "sort" }),
    onDrop: (from, qty) => queue({ kind: "drop", from, qty }),
    onPickup: (id) => queue({ kind: "pickup", id }),
  };
  const storage: StorageActions = {
    onStorageTransfer: (from, to) => queue({ kind: "storageTransfer", from, to }),
    onStorageQuickTransfer: (from, qty) => queue({ kind: "storageQuickTransfer", from, qty }),
    onStorageSplit: (index) => queue({ kind: "storageSplit", index }),
    onStorageSort: () => queue({ kind: "storageSort" }),
    onDepositMaterials: (mode) => queue({ kind: "storageDeposit", mode }),
  };
  const market: MarketActions = {
    onMarketSellNpc: (from, qty) => queue({ kind: "marketSellNpc", from, qty }),
    onMarketBuyNpc: (itemId, qty, destination) => queue({ kind: "marketBuyNpc", itemId, qty, destination }),
  };
  const craft: CraftActions = {
    onScribeScroll: (scrollId) => queue({ kind: "scribeScroll", scrollId }),
    // Spreading the result leaves batchQty out of the action altogether for a single piece, where
    // a direct assignment would leave a key holding undefined.
    onCraft: (recipe, batch) => queue({ kind: "craft", recipe, ...severalOf(batch) }),
    onCreatorCraft: (blueprint, customName, finishId, listOnMarket, listPrice) => {
      // "natural" is the screen's id for the plain finish and is swapped before the action is
      // queued. Other finish ids pass unchanged.
      const finish = finishId === "natural" ? PLAIN_FINISH : finishId;
      queue({ kind: "creatorCraft", blueprint, customName, finish, listOnMarket, listPrice });
    },
  };
  const farm: FarmActions = {
    onFarmPlant: (plotId, cropId) => queue({ kind: "farmPlant", plotId, cropId }),
    onFarmWater: (plotId) => queue({ kind: "farmWater", plotId }),
    onFarmFertilize: (plotId) => queue({ kind: "farmFertilize", plotId }),
    onFarmUpgradePlot: (plotId) => queue({ kind: "farmUpgradePlot", plotId }),
    onFarmHarvest: (plotId, toSilo) => queue({ kind: "farmHarvest", plotId, toSilo }),
    onFarmShooCritter: (critterId) => queue({ kind: "farmShooCritter", critterId }),
    onSiloDeposit: (itemId, qty) => queue({ kind: "siloDeposit", itemId, qty }),
    onSiloWithdraw: (itemId, qty) => queue({ kind: "siloWithdraw", itemId, qty }),
    onBarnProcess: (recipeId, batch) => queue({ kind: "barnProcess", recipeId, ...severalOf(batch) }),
  };
  return { pack, storage, market, craft, farm };
}

/**
 * One piece is the unspoken default: 1, 0 or less gives {}, while 5 gives { batchQty: 5 }.
 */
function severalOf(batch: number): { batchQty?: number } {
  return batch > 1 ? { batchQty: batch } : {};
}
