/*
 * Lists, for each preset, which cloth colours are swapped and for what. `sew` in the wardrobe
 * looks up the colour of each cloth point here; a colour without an entry stays, so the sailor,
 * with none, wears the outfit as it was made.
 */
import type { CharacterId } from "@brindova/content/characters";

/** Colours of cloth, and what a preset wears instead: by that one knows it from others in the same outfit. */
type Dyes = Readonly<Record<number, number>>;

/**
 * These are keys and must equal the colours in the pack exactly. If one is off, its dye is
 * silently never used.
 */
const LINEN = 0xf3e6cb;
const CUFF = 0xe2d0ac;
const SCARF = 0xe4694f;
const SKIRT = 0x4f8f8b;
const TROUSERS = 0x3f7f8c;
const TURN_UP = 0x356e79;
const MOSS = 0x6e9450;
const LEATHER = 0x8a5b38;
const NECKERCHIEF = 0xe5a63c;
/**
 * One key can serve several presets: the baker turns it into 0xa793cf, the mapmaker into 0x75406b.
 */
const COAT = 0x35588f;
const BRAID = 0xeabf5c;
const BOOTS = 0x3d2f33;
const ROBE = 0x774d8f;

// biome-ignore format: a preset a line
export const CLOTH_OF: Readonly<Record<CharacterId, Dyes>> = {
  sailor:     {},
  mechanic:   { [SKIRT]: 0xd29a3d, [TURN_UP]: 0xb57f2c, [SCARF]: 0x4f8f8b },
  gardener:   { [LEATHER]: 0x7a4a73, [NECKERCHIEF]: 0xb77fae },
  potter:     { [SKIRT]: 0x6f7f8c, [SCARF]: 0xcfd8dc },
  naturalist: { [ROBE]: 0x3ba7a3 },
  baker:      { [COAT]: 0xa793cf, [BRAID]: 0xf3ecff, [BOOTS]: 0x7a6a8a, 5718601: 0x94839f },
  surveyor:   { [LEATHER]: 0x46508f, [MOSS]: 0xd9cba6, [NECKERCHIEF]: 0x46508f },
  boatwright: { [SCARF]: 0xf3e6cb, [TROUSERS]: 0x55606f, [TURN_UP]: 0x444e5c, [CUFF]: 0xfaf2df },
  builder:    { [LINEN]: 0xb9c4c0, [CUFF]: 0x9fb0ab, [TROUSERS]: 0x5f5a52, [TURN_UP]: 0x4c4842 },
  mapmaker:   { [COAT]: 0x75406b, [BOOTS]: 0x3a3034 },
  fisherman:  { [MOSS]: 0xe3b23c, [LEATHER]: 0xf0e4c6, 6969928: 0xe3b23c, [NECKERCHIEF]: 0x3f7f8c },
  beava:      { [MOSS]: 0xb8392f, [LEATHER]: 0x2c2527, 15326392: 0xb8392f, [NECKERCHIEF]: 0xf0e4c6 },
};
