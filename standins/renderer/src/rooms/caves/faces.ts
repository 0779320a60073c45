/**
 * Holds the colour palettes of the caves, keyed by the ids of their mouths, with faceOf as the one
 * way in. It looks an id up and falls back to the row of "cove-north-ridge", so a caller gets a
 * palette for an unknown id as well. The rows use the same ids as the decor table in decor.ts, and
 * each table falls back by itself: a new cave needs a row in both. What faceOf returns is the
 * table's own object, so a write to it would recolour that cave for later callers too.
 */
type Shades = readonly [number, number, number];

/** What a cave is made of. */
export interface CaveFace {
  /**
   * In each row the three run middle, lighter, darker, as in 0x9b7851, 0xa6835a, 0x8d6b4a, and the
   * floors keep the same order. A new row should too, or its variation will differ from that of
   * the other caves.
   */
  rock: Shades;
  /** The rock as one sees it from above. */
  top: number;
  /** The water around the rock, the light on it, and the mist into which all fades. */
  lake: number;
  /**
   * Lighter than the lake in each row, but free to leave its hue: in "clover-hollow-grotto" a pink
   * 0xf6a8c8 lies on green water, 0x4a9c80.
   */
  glint: number;
  /**
   * Darker than the lake in each row, so that what fades sinks into the dark. Even the lava tube,
   * with its bright lake 0xc4501e, ends in a dim 0x4a2420.
   */
  mist: number;
  /** One for each of its stretches, so that one can tell these apart. */
  floors: readonly Shades[];
}

/** By the ids of their mouths. Each is as its description promises. */
const FACES: Readonly<Record<string, CaveFace>> = {
  "cove-north-ridge": {
    rock: [0x9b7851, 0xa6835a, 0x8d6b4a],
    top: 0x473426,
    lake: 0x2f8288,
    glint: 0x7fd8d0,
    mist: 0x1d3c44,
    floors: [
      [0xa18c62, 0xa6916a, 0x9a825a],
      [0x98886f, 0xa18f73, 0x8d7f68],
      [0x7a8f85, 0x81998e, 0x72897e],
    ],
  },
  "cove-east-bluff": {
    rock: [0x76818d, 0x818c97, 0x6a7683],
    top: 0x2e3a48,
    lake: 0x3a7ba6,
    glint: 0xdff2ff,
    mist: 0x243c54,
    floors: [
      [0x838e91, 0x8c9699, 0x7b858a],
      [0x738c9e, 0x7c98a6, 0x6a8596],
      [0x958c79, 0x9c9380, 0x8d8471],
    ],
  },
  "cove-west-hollow": {
    rock: [0x728056, 0x808e61, 0x64714d],
    top: 0x323f24,
    lake: 0x3f7f52,
    glint: 0xb8e06a,
    mist: 0x1f3a2c,
    floors: [
      [0x96825d, 0xa08c65, 0x8a7755],
      [0x619680, 0x6ba187, 0x588b77],
      [0xa27e54, 0xad8a5e, 0x97754c],
    ],
  },
  "clover-hollow-grotto": {
    rock: [0x8d856f, 0x968f78, 0x827b64],
    top: 0x363e20,
    lake: 0x4a9c80,
    glint: 0xf6a8c8,
    mist: 0x2a4a3c,
    floors: [
      [0x86955c, 0x8e9d64, 0x7e8d56],
      [0x988e73, 0x9e967a, 0x91886c],
      [0x789384, 0x7f9c8d, 0x718c7c],
    ],
  },
  "shingle-arch-cavern": {
    rock: [0x917978, 0x9c8481, 0x846d6d],
    top: 0x433239,
    lake: 0x6a8fa4,
    glint: 0xffffff,
    mist: 0x40424f,
    floors: [
      [0x978c84, 0x9d958d, 0x8d827d],
      [0x8e868a, 0x998f93, 0x857e80],
      [0x9a8f7a, 0x9f9681, 0x938973],
    ],
  },
  "cascade-gorge-cavern": {
    rock: [0x60808d, 0x6c8e9b, 0x557480],
    top: 0x1f414d,
    lake: 0x2f93b4,
    glint: 0xaef0ff,
    mist: 0x17455a,
    floors: [
      [0x5f96a4, 0x68a0ae, 0x578c99],
      [0x7e8c87, 0x86978f, 0x74837e],
      [0x5794a7, 0x629fb2, 0x508a9d],
    ],
  },
  "cindercrest-lava-tube": {
    rock: [0x8d6567, 0xa37571, 0x77565b],
    top: 0x482f3b,
    lake: 0xc4501e,
    glint: 0xff8a3c,
    mist: 0x4a2420,
    floors: [
      [0xa4766d, 0xb38376, 0x986b63],
      [0x927783, 0xa08490, 0x846a76],
      [0xb67554, 0xc3805d, 0xa76c4b],
    ],
  },
  "reedbank-burrow": {
    rock: [0x8e725a, 0x9b7f64, 0x816651],
    top: 0x3e3925,
    lake: 0x6f8440,
    glint: 0xd8d86a,
    mist: 0x33391f,
    floors: [
      [0xa67e5e, 0xaf8868, 0x9a7457],
      [0x73945c, 0x7d9f64, 0x698a55],
      [0x957e60, 0xa08b6a, 0x897457],
    ],
  },
  "gale-reach-fissure": {
    rock: [0x85798c, 0x918498, 0x796c80],
    top: 0x3c324e,
    lake: 0x7a6cae,
    glint: 0xe0d0ff,
    mist: 0x3d3658,
    floors: [
      [0x998a7c, 0x9f9183, 0x918274],
      [0x8a829f, 0x938ba7, 0x827a96],
      [0x98896d, 0x9f9075, 0x8f8064],
    ],
  },
  "pale-shoals-grotto": {
    rock: [0x8a9ea3, 0x93a8ac, 0x819499],
    top: 0x38505a,
    lake: 0x57b8b4,
    glint: 0x6fe8dc,
    mist: 0x3d6468,
    floors: [
      [0xa8a599, 0xafaaa1, 0xa19d92],
      [0x86aba8, 0x8eb3b0, 0x7ea4a0],
      [0x9fa2aa, 0xa5a9b0, 0x979ba2],
    ],
  },
  "basalt-undervault": {
    rock: [0x776f8b, 0x88809c, 0x66607c],
    top: 0x363450,
    lake: 0x5a4f8c,
    glint: 0xeabf5c,
    mist: 0x2c2845,
    floors: [
      [0x898198, 0x958da6, 0x7c758c],
      [0x958871, 0xa2927c, 0x897d65],
      [0x7883a6, 0x8692b4, 0x6b7699],
    ],
  },
  "starlight-chasm": {
    rock: [0x5e74bb, 0x6d86d4, 0x5164a3],
    top: 0x25347d,
    lake: 0x2f6fc0,
    glint: 0xff8fe0,
    mist: 0x1c2a62,
    floors: [
      [0x638ad5, 0x6e98e5, 0x587dc6],
      [0x8672dd, 0x957fed, 0x7864cb],
      [0x479eb8, 0x53aec7, 0x3e91a8],
    ],
  },
};

/** Unknown caves look like the one beside the first beach. */
export const faceOf = (entranceId: string): CaveFace => FACES[entranceId] ?? FACES["cove-north-ridge"]!;
