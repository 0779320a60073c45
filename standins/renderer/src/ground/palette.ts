/** The colours of a region's ground and water. */
export interface RegionPalette {
  grass: number;
  dryGrass: number;
  forest: number;
  /** Fallen leaves under trees. */
  litter: number;
  sand: number;
  rock: number;
  marsh: number;
  path: number;
  shallows: number;
  deep: number;
}

/**
 * The base of the table below: each other region spreads these colours and then replaces some. No
 * region replaces litter or marsh, so a change to either here shows in all of them.
 */
const MEADOW: RegionPalette = {
  grass: 0x98b25f,
  dryGrass: 0xc2bd73,
  forest: 0x71955a,
  litter: 0x9b8454,
  sand: 0xf0dcab,
  rock: 0xa59c8b,
  marsh: 0x7c9355,
  path: 0xcfae7c,
  shallows: 0x6fd0c2,
  deep: 0x2a7fa5,
};

/**
 * The spread must stay first in each entry, since later keys win; placed last, it would put the
 * meadow's colours back over the region's own.
 */
const PALETTES: Record<string, RegionPalette> = {
  "coastal-meadow": MEADOW,
  "luminous-reef": {
    ...MEADOW,
    grass: 0x74ae72,
    forest: 0x4a8c69,
    sand: 0xf2dcc2,
    shallows: 0x7fe0cf,
    deep: 0x2379a8,
  },
  "wind-cliffs": {
    ...MEADOW,
    grass: 0x93b36a,
    dryGrass: 0xb8bd83,
    forest: 0x5f8a5c,
    rock: 0xb1aea6,
    sand: 0xe3d5b7,
  },
  "reed-marsh": {
    ...MEADOW,
    grass: 0x89a052,
    dryGrass: 0xaca564,
    forest: 0x5f8450,
    sand: 0xd8c596,
    shallows: 0x74b8a0,
    deep: 0x2f7182,
  },
  "pale-shoals": {
    ...MEADOW,
    grass: 0xa6bc7d,
    dryGrass: 0xcac998,
    forest: 0x789c69,
    sand: 0xe9dcc0,
    rock: 0xcac3b2,
    shallows: 0x97e4da,
  },
  "dark-basalt": {
    ...MEADOW,
    grass: 0x838a55,
    dryGrass: 0x8c8a62,
    forest: 0x55704c,
    sand: 0x8b8078,
    rock: 0x75655f,
    path: 0x9b8771,
    deep: 0x2a6580,
  },
};

/**
 * A region without an entry gets the meadow. The palettes are handed out as they are, not copied,
 * so callers must not write to them.
 */
export const paletteOf = (region: string): RegionPalette => PALETTES[region] ?? MEADOW;
