/*
 * Declares the commands that move goods between slots, market, silo and work orders, and the
 * records that report the outcome: owed claims, journal entries and orders. Quantities and prices
 * are named once at the top and reused, so that a command and the record that results from it
 * agree on their limits. The schemas look at one message at a time and know nothing of what a slot
 * really holds. The record schemas `CarriedItem`, `PendingClaimSchema` and
 * `MaterialJournalEntrySchema` are also built into the player's part of the game state.
 */
import { CREATOR_FINISH_IDS } from "@brindova/content/configured-crafts";
import { CARRIED_ITEM_IDS } from "@brindova/content/items/ids";
import { CABINET_MAX_SLOTS, HOTBAR_SIZE, LEDGER_ENTRY_KINDS } from "@brindova/content/items/types";
import { closed, flag, list, mapOf, type Of, oneOf, optional, text, whole } from "../schema";
import {
  CarriedSlotRef,
  GoodsPlace,
  ItemIdSchema,
  MachineIdSchema,
  ResourceNameSchema,
  StorageSlotRef,
  SupplyModeSchema,
  TargetId,
  Time,
  Uuid,
} from "../values";

/** Moving goods: bag, house cabinet, market, farm silo, and work done for others. */

export const CreatorFinish = oneOf(CREATOR_FINISH_IDS);

/**
 * Slots count from 0, so the highest index is one below the slot count. The bound is that of the
 * largest cabinet: an index beyond the end of a smaller one still fits.
 */
const CabinetIndex = whole(0, CABINET_MAX_SLOTS - 1);
/**
 * Starts at 1, so a command can't ask to move nothing; where the quantity may be left open, the
 * field is optional instead of 0.
 */
const Stack = whole(1, 100);
/**
 * One less than `Stack` at the top, because a split has to leave something behind: of a full 100,
 * at most 99 can go.
 */
const PartOfStack = whole(1, 99);
/**
 * The silo keeps counts and not slots, so a single transfer may exceed one stack of 100.
 */
const SiloQuantity = whole(1, 999);
export const UnitPrice = whole(1, 10_000);
/**
 * Shared by the posted order, the stored order and the reward that the maker sends back. They must
 * keep the same range, or an order could be posted that nobody could confirm.
 */
const Reward = whole(1, 50_000);

/**
 * Where goods can be named in several ways, as in `DROP_ITEM` and `MARKET_LIST`, each way is
 * optional, so a message with none or with several of them still fits the shape. `INVENTORY_`
 * commands take carried slots only, while `STORAGE_TRANSFER`, `STORAGE_QUICK_TRANSFER` and the
 * selling commands take a `StorageSlotRef`. `STORAGE_SPLIT` differs from both: it takes bare
 * cabinet indexes.
 */
export const GOODS_COMMANDS = {
  /** A slot's goods by `from`, or a carried resource or item by its name. */
  DROP_ITEM: closed({
    from: optional(CarriedSlotRef),
    kind: optional(oneOf(["resource", "item"])),
    resource: optional(ResourceNameSchema),
    item_id: optional(ItemIdSchema),
    qty: Stack,
  }),
  PICKUP_ITEM: closed({ ground_id: TargetId }),
  INVENTORY_MOVE: closed({ from: CarriedSlotRef, to: CarriedSlotRef }),
  INVENTORY_SPLIT: closed({ from: CarriedSlotRef, to: optional(CarriedSlotRef), qty: optional(PartOfStack) }),
  INVENTORY_EQUIP: closed({ ref: CarriedSlotRef }),
  INVENTORY_SORT: closed({}),
  INVENTORY_SELECT_HOTBAR: closed({ index: whole(0, HOTBAR_SIZE - 1) }),
  INVENTORY_USE: closed({ ref: CarriedSlotRef }),
  PENDING_CLAIM_COLLECT: closed({ claim_id: Uuid, destination: optional(GoodsPlace) }),
  STORAGE_TRANSFER: closed({ from: StorageSlotRef, to: StorageSlotRef }),
  STORAGE_QUICK_TRANSFER: closed({ from: StorageSlotRef, qty: optional(Stack) }),
  STORAGE_SPLIT: closed({ index: CabinetIndex, to: optional(CabinetIndex), qty: optional(PartOfStack) }),
  STORAGE_SORT: closed({}),
  STORAGE_DEPOSIT_MATERIALS: closed({ mode: oneOf(["materials", "quick_stack"]) }),
  MARKET_SELL_NPC: closed({ from: StorageSlotRef, qty: Stack }),
  MARKET_BUY_NPC: closed({ item_id: ItemIdSchema, qty: Stack, destination: optional(GoodsPlace) }),
  /** A slot's goods by `from` and `qty`, a gem setting, or a configured craft. */
  MARKET_LIST: closed({
    from: optional(StorageSlotRef),
    qty: optional(Stack),
    gem_setting_id: optional(Uuid),
    configured_craft_id: optional(Uuid),
    unit_price: UnitPrice,
  }),
  MARKET_CANCEL: closed({ listing_id: Uuid }),
  MARKET_BUY_LISTING: closed({ listing_id: Uuid, destination: optional(GoodsPlace) }),
  SILO_DEPOSIT: closed({ item_id: ItemIdSchema, qty: SiloQuantity }),
  SILO_WITHDRAW: closed({ item_id: ItemIdSchema, qty: SiloQuantity }),
  WORK_ORDER_POST: closed({
    recipe_id: TargetId,
    qty: whole(1, 20),
    reward_coins: Reward,
    source_mode: optional(SupplyModeSchema),
    blueprint_id: optional(TargetId),
    custom_name: optional(text(1, 48)),
    finish_id: optional(CreatorFinish),
    licensed_product_id: optional(Uuid),
  }),
  /** The terms that the maker saw are sent back, so that a changed order is refused. */
  WORK_ORDER_FULFILL: closed({
    order_id: Uuid,
    structure_id: Uuid,
    machine_id: MachineIdSchema,
    expected_source_mode: optional(SupplyModeSchema),
    expected_reward_coins: optional(Reward),
    accept_maker_inputs: optional(flag()),
  }),
  WORK_ORDER_CANCEL: closed({ order_id: Uuid }),
};

/**
 * A total for one item and not a slot, hence the limit far above a stack. Zero is allowed, so an
 * entry in the list doesn't prove that the player has any.
 */
export const CarriedItem = closed({ itemId: oneOf(CARRIED_ITEM_IDS), qty: whole(0, 9999) });

/** What was paid, by resource or item. */
const PaidInputs = mapOf(/^[\s\S]{1,64}$/, whole(0, 2_147_483_647));

/** Goods that are owed to the player. */
export const PendingClaimSchema = closed({
  id: Uuid,
  sourceKey: text(1, 240),
  reason: text(1, 240),
  status: oneOf(["pending", "claimed"]),
  items: list(closed({ itemId: ItemIdSchema, qty: whole(1, 100_000), instanceRef: optional(Uuid) }), 1, 32),
  actualPaidInputs: optional(PaidInputs),
  projectId: optional(Uuid),
  beneficiaryKind: optional(oneOf(["HOME", "NEIGHBOURHOOD", "REGION"])),
  createdAt: Time,
});

/**
 * `delta` is signed: 5 gained is 5, and 5 spent is -5. Its limits are symmetric within 32 bits,
 * leaving out -2147483648, so that any entry can be negated and still fit. Zero fits too.
 */
export const MaterialJournalEntrySchema = closed({
  id: Uuid,
  resource: text(1, 64),
  delta: whole(-2_147_483_647, 2_147_483_647),
  reason: text(1, 240),
  entryKind: optional(oneOf(LEDGER_ENTRY_KINDS)),
  sourceKey: text(1, 240),
  instanceRef: optional(Uuid),
  receiptRef: optional(Uuid),
  actualPaidInputs: optional(PaidInputs),
  createdAt: Time,
});

/**
 * `status` isn't tied to the other fields: an order marked "fulfilled" without `fulfilledBy` has a
 * valid shape, so readers must cope with a missing name. `recipeRevision` has a lower bound only.
 */
export const WorkOrderSchema = closed({
  id: Uuid,
  buyerId: Uuid,
  buyerName: text(1, 32),
  recipeId: TargetId,
  outputItemId: ItemIdSchema,
  /** Higher than what can be ordered today: older orders asked for more. */
  qty: whole(1, 50),
  rewardCoins: Reward,
  status: oneOf(["open", "fulfilled", "cancelled"]),
  fulfilledBy: optional(Uuid),
  fulfilledByName: optional(text(1, 32)),
  sourceMode: optional(SupplyModeSchema),
  blueprintId: optional(TargetId),
  recipeRevision: optional(whole(1)),
  customName: optional(text(1, 48)),
  finishId: optional(CreatorFinish),
  licensedProductId: optional(Uuid),
  configuredCraftId: optional(Uuid),
  /** Fixed when the order was posted. */
  pinnedInputs: optional(list(closed({ itemId: ItemIdSchema, qty: whole(1, 500) }), 0, 16)),
  createdAt: Time,
});

/**
 * Derived from the schema, so the type can't drift from what is checked at run time; change the
 * schema and not the type.
 */
export type PendingClaim = Of<typeof PendingClaimSchema>;
export type MaterialJournalEntry = Of<typeof MaterialJournalEntrySchema>;
export type WorkOrder = Of<typeof WorkOrderSchema>;
