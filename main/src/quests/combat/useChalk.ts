/*
 * Counts the marks made and goes through the chalk symbols in order, beginning again after the
 * last one.
 */
import { CHALK_SYMBOLS } from "@brindova/protocol/constants";
import { useState } from "react";

export interface Chalk {
  symbol: (typeof CHALK_SYMBOLS)[number];
  /** The next mark gets another symbol. */
  next(): void;
}

export function useChalk(): Chalk {
  const [marks, setMarks] = useState(0);
  return { symbol: CHALK_SYMBOLS[marks % CHALK_SYMBOLS.length], next: () => setMarks(marks + 1) };
}
