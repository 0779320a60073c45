import type { Attributes } from "../specializations";
import type { ItemId, ScrollId } from "./ids";

export const EQUIPMENT_SLOTS = Object.freeze(["mainhand", "offhand", "pack"] as const);

export type EquipmentSlot = (typeof EQUIPMENT_SLOTS)[number];

export type ItemCategory = "tool" | "gear" | "consumable" | "material" | "scroll";

export type Rarity = "common" | "uncommon" | "rare";

/** The basic resources by the names that gathering and building costs use. */
export type ResourceName = "Vurozore" | "Shorestone" | "Vudadorov" | "CoastalFiber";

/** The three that are counted apart from other goods. */
export type LegacyResource = Exclude<ResourceName, "CoastalFiber">;

export type LegacyResourceCounts = Record<LegacyResource, number>;

export interface ItemDefinition {
  id: ItemId;
  name: string;
  category: ItemCategory;
  /** Always the category. */
  kind: ItemCategory;
  rarity: Rarity;
  /** How many one slot holds. */
  maxStack: number;
  /** Of one unit in the bag; a stack of units counts a tenth of it, rounded up. */
  weight: number;
  /** Of one unit while worn; `weight` without it. */
  equippedWeight?: number;
  /** The only equipment slot that takes it. */
  equipSlot?: EquipmentSlot;
  /** In Crowns, as are all prices. */
  buyPrice: number;
  sellPrice: number;
  hpRestore?: number;
  staminaRestore?: number;
  /** How much Sea Vigor a meal adds. */
  buffMs?: number;
  buffSpeedMultiplier?: number;
  /** The resource that `speedMultiplier` gathers faster. */
  gatherResource?: LegacyResource;
  speedMultiplier?: number;
  buildMultiplier?: number;
  /** Bag slots and carry capacity that count only in the pack slot. */
  extraSlots?: number;
  carryCapacityBonus?: number;
  /** Counted while it is worn. */
  statBonuses?: Partial<Attributes>;
  /** What a scroll teaches: the scroll of the same id. */
  scrollId?: ScrollId;
  summary: string;
  flavor: string;
  /** Up to three short lines under the name. */
  stats: readonly string[];
}

export interface ItemStack {
  itemId: ItemId;
  /** 1 to the item's `maxStack`. */
  qty: number;
}

/** What a slot holds. */
export type Slot = ItemStack | null;

export const HOTBAR_SIZE = 6;
export const BASE_BACKPACK_SIZE = 18;
export const BACKPACK_SIZE = 42;

/** Usable without a pack. */
export const BASE_BAG_SLOTS = HOTBAR_SIZE + BASE_BACKPACK_SIZE;
export const MAX_BAG_SLOTS = HOTBAR_SIZE + BACKPACK_SIZE;

/** What a player carries. */
export interface Inventory {
  /** `MAX_BAG_SLOTS` of them; the first `HOTBAR_SIZE` are the hotbar. */
  slots: Slot[];
  equipment: Record<EquipmentSlot, Slot>;
  selectedHotbar: number;
  /** When Sea Vigor ends, in milliseconds since the epoch. It stays after that time has passed. */
  vigorUntil?: number;
  vigorSpeed?: number;
}

export const CABINET_MIN_SLOTS = 36;
export const CABINET_MAX_SLOTS = 108;

/** The storage in a player's House: as many slots as the House's tier gives, and no limit on weight. */
export interface HouseCabinet {
  slots: Slot[];
}

export interface BagRef {
  area: "bag";
  index: number;
}

export interface EquipmentRef {
  area: "equip";
  slot: EquipmentSlot;
}

export interface StorageRef {
  area: "storage";
  index: number;
}

/** Names a slot that a player can reach. */
export type SlotRef = BagRef | EquipmentRef | StorageRef;

/** What an entry in the journal of materials records. */
export const LEDGER_ENTRY_KINDS = Object.freeze([
  "GRANT",
  "SPEND",
  "REFUND",
  "ESCROW_RESERVE",
  "ESCROW_RELEASE",
  "PENDING_CLAIM_CREATE",
  "PENDING_CLAIM_SETTLE",
] as const);
