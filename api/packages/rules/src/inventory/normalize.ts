import { ITEM_CATALOG, itemDefinition } from "@brindova/content/items/catalog";
import {
  EQUIPMENT_SLOTS,
  type EquipmentSlot,
  HOTBAR_SIZE,
  type Inventory,
  type ItemStack,
  MAX_BAG_SLOTS,
  type Slot,
} from "@brindova/content/items/types";
import { deepFreeze } from "@brindova/content/table";

export function createEmptyBag(): Inventory {
  return {
    slots: Array<Slot>(MAX_BAG_SLOTS).fill(null),
    equipment: { mainhand: null, offhand: null, pack: null },
    selectedHotbar: 0,
  };
}

/** The tools of a new player in free play. */
export const STARTER_TOOLS = deepFreeze([
  { itemId: "STONE_HATCHET", qty: 1 },
  { itemId: "BUILD_MALLET", qty: 1 },
] as const satisfies ItemStack[]);

/** The hatchet in hand, the mallet and two meals in the hotbar. */
export function createStarterBag(): Inventory {
  const bag = createEmptyBag();
  const [hatchet, mallet] = STARTER_TOOLS;
  bag.equipment.mainhand = { ...hatchet };
  bag.slots[0] = { ...mallet };
  bag.slots[1] = { itemId: "SEASALT_RATION", qty: 2 };
  return bag;
}

/** A stack from anywhere, cut to what one slot holds; nothing when it is no known item or none is left. */
export function normalizeStack(raw: unknown): Slot {
  const { itemId, qty } = (raw ?? {}) as { itemId?: unknown; qty?: unknown };
  const item = typeof itemId === "string" ? itemDefinition(itemId) : undefined;
  if (!item || typeof qty !== "number" || !(qty >= 1)) return null;
  return { itemId: item.id, qty: Math.min(item.maxStack, Math.floor(qty)) };
}

/** Every rule works on such a copy, so that no bag from outside can hold what does not exist. */
export function normalizeBag(raw: unknown): Inventory {
  const { slots, equipment, selectedHotbar, vigorUntil, vigorSpeed } = (raw ?? {}) as {
    [Field in keyof Inventory]?: unknown;
  };
  const bag = createEmptyBag();
  const given: unknown[] = Array.isArray(slots) ? slots : [];
  const count = Math.min(given.length, MAX_BAG_SLOTS);
  for (let index = 0; index < count; index++) bag.slots[index] = normalizeStack(given[index]);
  const worn = (equipment ?? {}) as { [Place in EquipmentSlot]?: unknown };
  for (const place of EQUIPMENT_SLOTS) {
    const stack = normalizeStack(worn[place]);
    if (stack && ITEM_CATALOG[stack.itemId].equipSlot === place) bag.equipment[place] = stack;
  }
  if (typeof selectedHotbar === "number") {
    bag.selectedHotbar = Math.min(HOTBAR_SIZE - 1, Math.max(0, Math.floor(selectedHotbar) || 0));
  }
  if (typeof vigorUntil === "number" && vigorUntil > 0) bag.vigorUntil = Math.floor(vigorUntil);
  if (typeof vigorSpeed === "number" && vigorSpeed > 1 && Number.isFinite(vigorSpeed)) {
    bag.vigorSpeed = vigorSpeed;
  }
  return bag;
}
