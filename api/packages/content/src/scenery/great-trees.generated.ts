/** The trunks of the great trees in world units. Written by tools/geography. */
export const GREAT_TREE_PLACES: readonly (readonly [x: number, y: number])[] = [
  [2397934, 3102803],
  [1339120, 2869696],
  [5905392, 3008464],
];
