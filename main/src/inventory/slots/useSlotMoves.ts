import type { SlotRef } from "@brindova/content/items/types";
import { useState } from "react";

export interface SlotMoves {
  selected: SlotRef;
  /** Grows with every selection, also of the same slot. */
  selections: number;
  /** What is to be moved to the next slot that is pressed. */
  source: SlotRef | null;
  dragOver: SlotRef | null;
  select(place: SlotRef): void;
  setSource(place: SlotRef | null): void;
  setDragOver(place: SlotRef | null): void;
}

export function useSlotMoves(first: () => SlotRef): SlotMoves {
  const [selected, setSelected] = useState(first);
  const [selections, setSelections] = useState(0);
  const [source, setSource] = useState<SlotRef | null>(null);
  const [dragOver, setDragOver] = useState<SlotRef | null>(null);
  const select = (place: SlotRef) => {
    setSelected(place);
    setSelections((count) => count + 1);
  };
  return { selected, selections, source, dragOver, select, setSource, setDragOver };
}
