/*
 * Draws one slot as a button and translates mouse and drag events into callbacks that carry its
 * place. Selection, move source and drag target come from the shared moves object, so each slot
 * compares its own place with them to find its look. A drag carries its origin as JSON text, which
 * the slot dropped on reads back before calling onDropped. What a press or drop then does is up to
 * the parent.
 */
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { Slot, SlotRef } from "@brindova/content/items/types";
import type { MouseEvent, ReactNode } from "react";
import { useI18n } from "../../i18n";
import { useItemNames } from "../../i18n/item-names";
import { ItemArt } from "../../ui/ItemArt";
import { readDraggedSlot, sameSlotRef } from "./refs";
import type { SlotMoves } from "./useSlotMoves";
import "./slots.css";

interface ItemSlotProps {
  place: SlotRef;
  stack: Slot;
  moves: SlotMoves;
  /** Its name for those who don't see where it is. */
  label: string;
  title: string;
  /** Shown at the corner of the slot. */
  caption?: string;
  artSize?: number;
  /** Of another category than the one looked for. */
  dimmed: boolean;
  canDrag: boolean;
  canDropOn: boolean;
  onPress(place: SlotRef, event: MouseEvent): void;
  onDoublePress(place: SlotRef): void;
  onMenu?(place: SlotRef, event: MouseEvent): void;
  onDropped(from: SlotRef, to: SlotRef): void;
  children?: ReactNode;
}

/** One place for a stack: it can be pressed, dragged and dropped on. */
export function ItemSlot(props: ItemSlotProps) {
  const { place, stack, moves, label, title, caption, artSize = 34, dimmed, canDrag, canDropOn } = props;
  const { t } = useI18n();
  const nameOf = useItemNames();
  const { selected, source, dragOver } = moves;
  const item = stack ? ITEM_CATALOG[stack.itemId] : undefined;
  const isSource = sameSlotRef(source, place);
  // While a move is in progress, all slots but the source are marked as targets, empty ones too.
  // False and missing entries are filtered out before joining.
  const states = [
    "item-slot",
    item && `item-slot--${item.rarity}`,
    sameSlotRef(selected, place) && "is-selected",
    isSource && "is-source",
    source && !isSource && "is-target",
    sameSlotRef(dragOver, place) && "is-drag-over",
    dimmed && "is-dimmed",
  ];
  return (
    <button
      type="button"
      data-hud-activation=""
      className={states.filter(Boolean).join(" ")}
      title={title}
      aria-label={
        item ? `${label}: ${nameOf(item.id)} ×${stack?.qty}` : `${label}: ${t("pack.slotEmpty", {}, "empty")}`
      }
      aria-pressed={sameSlotRef(selected, place)}
      draggable={Boolean(stack) && canDrag}
      onClick={(event) => props.onPress(place, event)}
      onDoubleClick={() => stack && props.onDoublePress(place)}
      onContextMenu={(event) => props.onMenu?.(place, event)}
      onDragStart={(event) => {
        moves.select(place);
        // The place travels as text because a drag's data store holds strings, not objects.
        event.dataTransfer.setData("text/plain", JSON.stringify(place));
      }}
      onDragOver={(event) => {
        if (!canDropOn) return;
        // Browsers refuse a drop unless dragover is cancelled, so returning earlier is what keeps
        // a slot closed.
        event.preventDefault();
        moves.setDragOver(place);
      }}
      onDragLeave={() => moves.setDragOver(null)}
      onDrop={(event) => {
        event.preventDefault();
        moves.setDragOver(null);
        const from = readDraggedSlot(event.dataTransfer.getData("text/plain"));
        // The text may come from something else dragged onto the page, so a drop counts only when
        // a slot can be read from it.
        if (from) props.onDropped(from, place);
      }}
    >
      {stack && <ItemArt itemId={stack.itemId} size={artSize} />}
      {props.children}
      {caption && <Mark look="caption" text={caption} />}
      {stack && stack.qty > 1 && <Mark look="count" text={stack.qty} />}
    </button>
  );
}

/** Small print on a slot. Only for the eyes: the slot's name already says it. */
export function Mark({ look, text, colour }: { look: string; text: string | number; colour?: string }) {
  // The text sits in an attribute and not in the element's content, leaving the drawing to the
  // stylesheet. Without a colour, no inline background is set.
  return <i className={`item-slot-${look}`} data-text={text} style={{ background: colour }} />;
}
