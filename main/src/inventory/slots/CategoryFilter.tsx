/*
 * Provides the category tabs for a set of slots and the test for which slots fall outside the
 * choice. The tabs merely report the choice; the owner of the slots keeps it and asks isOutside
 * when drawing.
 */
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { ItemCategory, Slot } from "@brindova/content/items/types";
import { useI18n } from "../../i18n";
import { Tabs } from "../../ui/Tabs";

export type CategoryChoice = ItemCategory | "all";

const CATEGORIES: readonly { id: CategoryChoice; english: string }[] = [
  { id: "all", english: "All" },
  { id: "tool", english: "Tools" },
  { id: "material", english: "Materials" },
  { id: "gear", english: "Gear" },
  { id: "consumable", english: "Provisions" },
  { id: "scroll", english: "Scrolls" },
];

interface CategoryFilterProps {
  label: string;
  prefix: string;
  /** The id of the slots. */
  panelId: string;
  active: CategoryChoice;
  select(category: CategoryChoice): void;
  unreadScrolls?: number;
}

/** Nothing is hidden: what is of another kind only steps back. */
export function CategoryFilter({ unreadScrolls = 0, ...filter }: CategoryFilterProps) {
  const { t } = useI18n();
  const tabs = CATEGORIES.map(({ id, english }) => {
    const name = t(`inv.cat.${id}`, {}, english);
    // With three unread scrolls the tab reads "Scrolls (3)"; at zero the number is left out.
    return { id, label: id === "scroll" && unreadScrolls > 0 ? `${name} (${unreadScrolls})` : name };
  });
  return <Tabs {...filter} tabs={tabs} />;
}

/**
 * Empty slots are never outside. A stack whose id the catalog lacks is outside each category but
 * "all".
 */
export function isOutside(category: CategoryChoice, stack: Slot): boolean {
  return stack !== null && category !== "all" && ITEM_CATALOG[stack.itemId]?.category !== category;
}
