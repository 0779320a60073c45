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

/** Entries that share their name with a place, by their number: they get the good shore nearest to it, in atlas units. */
// biome-ignore format: a region a line
export const NAMESAKES: ReadonlyMap<number, readonly [x: number, y: number]> = new Map([
  [3, [200, 429]], [4, [123, 560]], [10, [315, 551]],
  [22, [145, 360]], [23, [255, 340]], [24, [211, 221]], [28, [297, 293]], [31, [67, 200]],
  [38, [513, 118]], [39, [293, 189]], [40, [397, 85]], [41, [368, 201]],
  [54, [880, 248]], [57, [631, 220]],
  [70, [937, 562]], [71, [773, 465]], [72, [828, 376]], [73, [847, 508]],
  [86, [561, 586]], [87, [557, 660]], [88, [470, 644]], [98, [506, 527]],
]);
