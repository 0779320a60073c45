/*
 * Lays out the gear column, the bag column and the inspector, and gives both columns one shared
 * way to draw a slot. Bag, knowledge and the actions come from useGoods, while the selection and a
 * move in progress live in the moves object passed in. A press on a slot goes through pressSlot, a
 * double press through actAtOnce, and a drop calls onMove directly. While goods are pending, these
 * handlers do nothing, though a press still reaches them.
 */
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { SlotRef } from "@brindova/content/items/types";
import { SCROLL_FAMILY_STYLES, SCROLLS_BY_ID } from "@brindova/content/scrolls/catalog";
import { hasLearnedScroll } from "@brindova/content/scrolls/knowledge";
import { type MouseEvent, useState, useSyncExternalStore } from "react";
import { useI18n } from "../../i18n";
import { useItemNames } from "../../i18n/item-names";
import { told } from "../../i18n/told";
import { levelOf, useGoods } from "../goods";
import { type CategoryChoice, isOutside } from "../slots/CategoryFilter";
import { ItemSlot, Mark } from "../slots/ItemSlot";
import { slotAt, slotRefKey } from "../slots/refs";
import type { SlotMoves } from "../slots/useSlotMoves";
import { BagColumn } from "./BagColumn";
import { GearColumn } from "./GearColumn";
import { Inspector } from "./Inspector";
import { actAtOnce, pressSlot } from "./pressSlot";
import "./pack.css";

export interface PackViewProps {
  moves: SlotMoves;
  openCraftHistory?(): void;
}

/** How a column draws one of the slots that all columns share. */
export type DrawSlot = (place: SlotRef, look: SlotLook) => React.ReactNode;

export interface SlotLook {
  label: string;
  emptyTitle: string;
  caption?: string;
  artSize?: number;
  children?: React.ReactNode;
}

/** What is carried and worn, and what can be done with it. */
export function PackView({ moves, openCraftHistory }: PackViewProps) {
  const goods = useGoods();
  const { bag, knowledge, pending = false } = goods;
  const nameOf = useItemNames();
  // Held here and not in the bag column, because drawSlot needs it too: the choice made there also
  // dims slots drawn by the gear column.
  const [category, setCategory] = useState<CategoryChoice>("all");
  const isNarrow = useNarrow();
  const { t, locale } = useI18n();
  const who = { level: levelOf(goods), knowledge };

  const drawSlot: DrawSlot = (place, { label, emptyTitle, caption, artSize, children }) => {
    const stack = slotAt(bag, undefined, place);
    const item = stack && ITEM_CATALOG[stack.itemId];
    return (
      <ItemSlot
        key={slotRefKey(place)}
        place={place}
        stack={stack}
        moves={moves}
        label={label}
        caption={caption}
        artSize={artSize}
        title={
          item
            ? `${nameOf(item.id)} (${stack.qty}/${item.maxStack})\n${told(locale, item.summary)}`
            : emptyTitle
        }
        dimmed={isOutside(category, stack)}
        canDrag={!pending}
        canDropOn
        onPress={(pressed, event) => {
          if (!pending) pressSlot(pressed, event.shiftKey, bag, moves, goods);
        }}
        onDoublePress={(pressed) => !pending && actAtOnce(pressed, bag, who, goods)}
        onMenu={(pressed, event: MouseEvent) => {
          // Runs before the pending check, so the browser's own menu stays away even when there is
          // nothing to split.
          event.preventDefault();
          // One item can't be divided, so a split needs a bag slot with at least two.
          if (!pending && pressed.area === "bag" && stack && stack.qty >= 2) goods.onSplit(pressed);
        }}
        onDropped={(from, to) => {
          if (pending) return;
          goods.onMove(from, to);
          // The selection follows the stack to its new place, as it does after a move by pressing.
          moves.select(to);
        }}
      >
        {place.area === "bag" && item?.scrollId && (
          <Mark
            look="ribbon"
            colour={SCROLL_FAMILY_STYLES[SCROLLS_BY_ID[item.scrollId].family].ribbonHex}
            text={hasLearnedScroll(knowledge, item.scrollId) ? "✓" : t("pack.new", {}, "NEW")}
          />
        )}
        {children}
      </ItemSlot>
    );
  };
  // The key lets React recognise the column when it moves from before the bag to after it, so its
  // state survives a change of width.
  const gear = <GearColumn key="gear" drawSlot={drawSlot} openCraftHistory={openCraftHistory} />;
  return (
    <div className="pack-view">
      {!isNarrow && gear}
      <BagColumn moves={moves} drawSlot={drawSlot} category={category} setCategory={setCategory} />
      <Inspector moves={moves} />
      {/* Where all stands in one column, the bag comes first: it is what one came for. */}
      {isNarrow && gear}
    </div>
  );
}

const NARROW = "(width <= 960px)";

function useNarrow(): boolean {
  // The snapshot is a plain boolean, so a stream of resize events causes a new render only when
  // the width crosses the limit; 960px itself still counts as narrow.
  return useSyncExternalStore(onResize, () => matchMedia(NARROW).matches);
}

/**
 * Stays outside the hook to keep one identity: a function made anew on each render would make
 * React unsubscribe and subscribe again each time.
 */
function onResize(listener: () => void): () => void {
  window.addEventListener("resize", listener);
  return () => window.removeEventListener("resize", listener);
}
