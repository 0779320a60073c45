/** The numbers of each region's shore entries. */
export const ENTRY_BLOCKS = {
  "coastal-meadow": { first: 1, count: 20 },
  "reed-marsh": { first: 21, count: 16 },
  "wind-cliffs": { first: 37, count: 16 },
  "dark-basalt": { first: 53, count: 16 },
  "luminous-reef": { first: 69, count: 16 },
  "pale-shoals": { first: 85, count: 16 },
} as const;

/** Entries whose legacy rooms are settled, by their number. */
export const SETTLED_ROOMS: ReadonlyMap<number, { row: number; column: number }> = new Map([
  [1, { row: 1890, column: 1474 }],
  [2, { row: 2299, column: 283 }],
  [21, { row: 813, column: 264 }],
  [37, { row: 392, column: 1002 }],
  [53, { row: 408, column: 2550 }],
  [69, { row: 1487, column: 2995 }],
  [85, { row: 2098, column: 1736 }],
  [100, { row: 2170, column: 2543 }],
]);
