import type { SlotRef } from "@brindova/content/items/types";
import { useState } from "react";

export interface SlotMoves {
  selected: SlotRef;
  /** What is to be moved to the next slot that is pressed. */
  source: SlotRef | null;
  dragOver: SlotRef | null;
  select(place: SlotRef): void;
  setSource(place: SlotRef | null): void;
  setDragOver(place: SlotRef | null): void;
}

export function useSlotMoves(first: () => SlotRef): SlotMoves {
  const [selected, select] = useState(first);
  const [source, setSource] = useState<SlotRef | null>(null);
  const [dragOver, setDragOver] = useState<SlotRef | null>(null);
  return { selected, source, dragOver, select, setSource, setDragOver };
}
