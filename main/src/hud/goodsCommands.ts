/*
 * Turns what the player does on the goods screens into commands for the server. One call builds
 * groups of handlers around the given send, station and work orders, translating the screens'
 * arguments into the protocol's field names. The handlers keep no state and hand nothing back
 * about success. They hold on to the station they were built with, so another station needs
 * another call.
 */
import type { ChartDemonstrationId } from "@brindova/content/chart-demonstrations";
import type { CreatorFinishId } from "@brindova/content/configured-crafts";
import type { ItemId, ScrollId } from "@brindova/content/items/ids";
import type { SlotRef, StorageRef } from "@brindova/content/items/types";
import type { MachineId } from "@brindova/content/machines";
import type { GameState } from "@brindova/protocol/gameState";
import type { Material } from "@brindova/rules/play/materials";
import type { GatedSend } from "../harbour/shell/commands";
import type {
  ConfiguredCraftOp,
  CraftActions,
  FarmActions,
  FittingGroup,
  Goods,
  MarketActions,
  PavilionGroup,
  StorageActions,
} from "../inventory/goods";
import type { Station } from "./panel";

/** What lies in the cabinet has commands of its own. */
type Carried = Exclude<SlotRef, StorageRef>;

/** Each wish of the screen of goods as one command. What needs a machine is offered only at one. */
export function goodsCommands(send: GatedSend, { workOrders = [] }: GameState, station: Station) {
  const { structureId: structure_id, machineId: machine_id } = station;
  // Either both ids, ready to be spread into a payload, or null. A structure without a chosen
  // machine counts as no machine.
  const atMachine = structure_id && machine_id ? { structure_id, machine_id: machine_id as MachineId } : null;
  // The casts to Carried only satisfy the types and check nothing at run time: callers must not
  // pass a slot of the cabinet here. "satisfies" checks the handlers but keeps them from becoming
  // optional for whoever uses the group.
  const pack = {
    onMove: (from, to) => send("INVENTORY_MOVE", { from: from as Carried, to: to as Carried }),
    onSplit: (from) => send("INVENTORY_SPLIT", { from: from as Carried }),
    onEquipToggle: (ref) => send("INVENTORY_EQUIP", { ref: ref as Carried }),
    onUse: (ref) => send("INVENTORY_USE", { ref: ref as Carried }),
    onSort: () => send("INVENTORY_SORT", {}),
    onDrop: (from, qty) => send("DROP_ITEM", { from: from as Carried, qty }),
    onPickup: (ground_id) => send("PICKUP_ITEM", { ground_id }),
    onLearnScroll: (slot) => send("SCROLL_LEARN", { slot: slot as Carried }),
    onCollectPendingClaim: (claim_id, destination) =>
      send("PENDING_CLAIM_COLLECT", { claim_id, destination }),
    // Takes the building from the caller, not from the station.
    onUpgradeBuilding: (id) => send("BUILD_UPGRADE", { structure_id: id }),
  } satisfies Partial<Goods>;
  const storage: StorageActions = {
    onStorageTransfer: (from, to) => send("STORAGE_TRANSFER", { from, to }),
    onStorageQuickTransfer: (from, qty) => send("STORAGE_QUICK_TRANSFER", { from, qty }),
    onStorageSplit: (index) => send("STORAGE_SPLIT", { index }),
    onStorageSort: () => send("STORAGE_SORT", {}),
    onDepositMaterials: (mode) => send("STORAGE_DEPOSIT_MATERIALS", { mode }),
  };
  // Shared by the market and craft groups, so a configured craft behaves alike in both. Whatever
  // is neither listed nor equipped is a change of appearance, so a new kind of op needs its own
  // branch before the last one.
  const onConfiguredCraftOp = (op: ConfiguredCraftOp) => {
    const { craftId: craft_id } = op;
    if (op.kind === "list") send("MARKET_LIST", { configured_craft_id: craft_id, unit_price: op.unitPrice });
    else if (op.kind === "equip") send("CONFIGURED_CRAFT_EQUIP", { craft_id, equipped: op.equipped });
    else send("CONFIGURED_CRAFT_APPEARANCE", { craft_id, product_id: op.productId });
  };
  const market: MarketActions = {
    onConfiguredCraftOp,
    // MARKET_LIST comes in three shapes: a slot with a quantity, a gem setting, or a configured
    // craft. The last two are single pieces named by id and carry no quantity.
    onListGemSetting: (gem_setting_id, unit_price) => send("MARKET_LIST", { gem_setting_id, unit_price }),
    onMarketSellNpc: (from, qty) => send("MARKET_SELL_NPC", { from, qty }),
    onMarketBuyNpc: (item_id, qty, destination) =>
      send("MARKET_BUY_NPC", { item_id: item_id as ItemId, qty, destination }),
    // Unlike the pack's handlers this takes slots of the cabinet too: slot 3 of "storage" with 2
    // and 14 offers two at 14 each.
    onMarketList: (from, qty, unit_price) => send("MARKET_LIST", { from, qty, unit_price }),
    onMarketCancel: (listing_id) => send("MARKET_CANCEL", { listing_id }),
    onMarketBuyListing: (listing_id, destination) => send("MARKET_BUY_LISTING", { listing_id, destination }),
    onPostWorkOrder: (recipe_id, qty, reward_coins, wish) => {
      const { sourceMode: source_mode, blueprintId, customName, finishId } = wish;
      const order = { recipe_id, qty, reward_coins, source_mode };
      // Without a blueprint the order goes out plain, and a name or finish in the wish is left
      // behind. "craft-frame", 3, 90 sends just the recipe, qty 3, reward_coins 90 and the source
      // mode.
      if (!blueprintId) return send("WORK_ORDER_POST", order);
      const finish_id = finishId as CreatorFinishId;
      send("WORK_ORDER_POST", { ...order, blueprint_id: blueprintId, custom_name: customName, finish_id });
    },
    onCancelWorkOrder: (order_id) => send("WORK_ORDER_CANCEL", { order_id }),
  };
  const farm: FarmActions = {
    onFarmPlant: (plot_id, crop_id) => send("FARM_PLANT", { plot_id, crop_id }),
    onFarmWater: (plot_id) => send("FARM_WATER", { plot_id }),
    onFarmFertilize: (plot_id) => send("FARM_FERTILIZE", { plot_id }),
    onFarmUpgradePlot: (plot_id) => send("FARM_UPGRADE_PLOT", { plot_id }),
    onFarmHarvest: (plot_id, to_silo) => send("FARM_HARVEST", { plot_id, to_silo }),
    onFarmShooCritter: (critter_id) => send("FARM_SHOO_CRITTER", { critter_id }),
    onSiloDeposit: (item_id, qty) => send("SILO_DEPOSIT", { item_id: item_id as ItemId, qty }),
    onSiloWithdraw: (item_id, qty) => send("SILO_WITHDRAW", { item_id: item_id as ItemId, qty }),
    // Optional fields are left out altogether when they say nothing: a batch of 1 sends no
    // batch_qty, a batch of 3 sends 3. The structure is named only if the station has one.
    onBarnProcess: (recipe_id, batch) =>
      send("BARN_PROCESS", {
        recipe_id,
        ...(structure_id && { structure_id }),
        ...(batch > 1 && { batch_qty: batch }),
      }),
  };
  // The two omitted handlers have to come from the caller. Three others are undefined when the
  // station does not allow them, so the screen can tell that they are not on offer. Scribing needs
  // only a structure, because it names the drafting machine itself; chart routes and work orders
  // need a machine too.
  const craft: Omit<CraftActions, "onCraft" | "onCraftQuote"> = {
    onConfiguredCraftOp,
    // This one is there even without a machine, but then does nothing. The licensed product is
    // added only if one is given.
    onCreatorCraft: (blueprint, custom_name, finish_id, list_on_market, list_price, licensed_product_id) => {
      if (!atMachine) return;
      send("CREATOR_CRAFT", {
        ...atMachine,
        blueprint_id: blueprint.id,
        custom_name,
        finish_id: finish_id as CreatorFinishId,
        list_on_market,
        list_price,
        ...(licensed_product_id && { licensed_product_id }),
      });
    },
    onScribeScroll: structure_id
      ? (scroll_id) =>
          send("SCROLL_SCRIBE", {
            structure_id,
            machine_id: "MACHINE_DRAFTING",
            scroll_id: scroll_id as ScrollId,
          })
      : undefined,
    onCompleteChartRoute: atMachine
      ? (route_id, lesson_option) =>
          send("CHART_DEMONSTRATION_COMPLETE", {
            ...atMachine,
            route_id: route_id as ChartDemonstrationId,
            lesson_option,
          })
      : undefined,
    onFulfillWorkOrder: atMachine
      ? (order_id) => {
          // Sends along the terms the player saw, such as expected_reward_coins 90 for an order
          // that shows 90. If the order is no longer in the game's list, both expectations are
          // left out and only its id goes.
          const order = workOrders.find(({ id }) => id === order_id);
          send("WORK_ORDER_FULFILL", {
            order_id,
            ...atMachine,
            accept_maker_inputs: true,
            ...(order?.sourceMode && { expected_source_mode: order.sourceMode }),
            ...(order && { expected_reward_coins: order.rewardCoins }),
          });
        }
      : undefined,
  };
  // Built for each target, whose id goes into all three commands. It works without a station.
  const fittingOf = (target: FittingGroup["target"]): FittingGroup => ({
    target,
    onFit: (item_id) => send("REGIONAL_FIT", { structure_id: target.id, item_id }),
    onUnfit: () => send("REGIONAL_UNFIT", { structure_id: target.id }),
    onSurvey: (source_id) => send("REGIONAL_SURVEY", { structure_id: target.id, source_id }),
  });
  // Renames the fields for the protocol and passes on nothing but item and quantity.
  const gifts = (materials: readonly Material[]) =>
    materials.map(({ itemId, qty }) => ({ item_id: itemId as ItemId, qty }));
  const pavilion = {
    // An empty list sends nothing, as does a station without a structure.
    onContribute: (materials) => {
      if (!structure_id || materials.length === 0) return;
      send("BUILDING_UPGRADE_CONTRIBUTE", { structure_id, contributions: gifts(materials) });
    },
    // The machine is the one named in the wish. Inside this handler machine_id hides the station's
    // own.
    onContributeMachine: (machineId, materials) => {
      if (!structure_id || materials.length === 0) return;
      const machine_id = machineId as MachineId;
      send("MACHINE_CONTRIBUTE", { structure_id, machine_id, contributions: gifts(materials) });
    },
    // Needs only the structure, as the machine is yet to be built.
    onBuildMachine: (machineId) => {
      if (structure_id) send("MACHINE_BUILD", { structure_id, machine_id: machineId as MachineId });
    },
  } satisfies Partial<PavilionGroup>;
  return { pack, storage, market, farm, craft, pavilion, fittingOf };
}
