import type { Sculpture } from "../../shapes/Sculpture";
import * as found from "./finds";

type Shades = readonly [number, number, number];

/** A part of a cave that one tells from the others by its floor and by what stands along its walls. */
interface Stretch {
  floor: Shades;
  walls: readonly Sculpture[];
}

/** What a cave is made of, and what one finds in it. */
export interface CaveFace {
  rock: Shades;
  /** The rock as one sees it from above. */
  top: number;
  /** What grows on top of the rock, and glints on the lake. */
  crest: number;
  /** The water around the rock, and the mist into which all fades. */
  lake: number;
  mist: number;
  stretches: readonly Stretch[];
  /** At the end of ways that lead nowhere. */
  ends: readonly Sculpture[];
  halls: readonly Sculpture[];
}

const WOOD = 0x7a5a40;

/** By the ids of their mouths. Each is as its description promises. */
const FACES: Readonly<Record<string, () => CaveFace>> = {
  "cove-north-ridge": () => ({
    rock: [0x9b7851, 0xa6835a, 0x8d6b4a],
    top: 0x473426,
    crest: 0x7fd8d0,
    lake: 0x2f8288,
    mist: 0x1d3c44,
    stretches: [
      { floor: [0xa18c62, 0xa6916a, 0x9a825a], walls: [found.pebbles(0xe8dcc4), found.nets()] },
      { floor: [0x98886f, 0xa18f73, 0x8d7f68], walls: [found.dripstones(0xc9a274), found.roots(WOOD)] },
      { floor: [0x7a8f85, 0x81998e, 0x72897e], walls: [found.kelp(0x6f9a5c), found.spring()] },
    ],
    ends: [
      found.wreck(),
      found.hearth(),
      found.anchor(),
      found.painting(0xd9bd8c, 0x9c3f2c),
      found.crystals(0x7fd8d0),
      found.nest(),
    ],
    halls: [found.pool(0x4fb0b4, 0xcaa878), found.sunlight()],
  }),
  "cove-east-bluff": () => ({
    rock: [0x76818d, 0x818c97, 0x6a7683],
    top: 0x2e3a48,
    crest: 0xdff2ff,
    lake: 0x3a7ba6,
    mist: 0x243c54,
    stretches: [
      { floor: [0x838e91, 0x8c9699, 0x7b858a], walls: [found.nest(), found.pebbles(0xd4dade)] },
      { floor: [0x738c9e, 0x7c98a6, 0x6a8596], walls: [found.spring(0x8fd0ea), found.kelp(0x5c8f7c)] },
      { floor: [0x958c79, 0x9c9380, 0x8d8471], walls: [found.nets(), found.staves()] },
    ],
    ends: [
      found.bones(),
      found.nest(),
      found.wreck(),
      found.chimes(),
      found.painting(0xc3ccd2, 0x2f5f86),
      found.hearth(),
    ],
    halls: [found.sunlight(), found.pool(0x5fa8d0, 0x9aa6b2)],
  }),
  "cove-west-hollow": () => ({
    rock: [0x728056, 0x808e61, 0x64714d],
    top: 0x323f24,
    crest: 0xb8e06a,
    lake: 0x3f7f52,
    mist: 0x1f3a2c,
    stretches: [
      { floor: [0x96825d, 0xa08c65, 0x8a7755], walls: [found.roots(0x6a4c36), found.mushrooms(0xd8744c)] },
      { floor: [0x619680, 0x6ba187, 0x588b77], walls: [found.kelp(0x5f9a4c), found.roots(0x59452f)] },
      { floor: [0xa27e54, 0xad8a5e, 0x97754c], walls: [found.staves(), found.shards(0xb0704c)] },
    ],
    ends: [
      found.staves(),
      found.hearth(),
      found.shards(0xc07a50),
      found.mushrooms(0xffb15c, 0.8),
      found.wreck(),
      found.painting(0x98a076, 0xf0e2a8),
    ],
    halls: [found.pool(0x3f8f6c, 0x7a875c), found.rose(0x5c4c3a, 0xe0c070)],
  }),
  "clover-hollow-grotto": () => ({
    rock: [0x8d856f, 0x968f78, 0x827b64],
    top: 0x363e20,
    crest: 0xf6a8c8,
    lake: 0x4a9c80,
    mist: 0x2a4a3c,
    stretches: [
      { floor: [0x86955c, 0x8e9d64, 0x7e8d56], walls: [found.ferns(), found.mushrooms(0xf2857c)] },
      { floor: [0x988e73, 0x9e967a, 0x91886c], walls: [found.dripstones(0xe6ddc2), found.ferns()] },
      { floor: [0x789384, 0x7f9c8d, 0x718c7c], walls: [found.spring(0x93dccf), found.ferns()] },
    ],
    ends: [
      found.mushrooms(0xf6a8c8, 0.7),
      found.nest(),
      found.painting(0xe6ddc2, 0x4f8a4a),
      found.shards(0xd0a070),
      found.hearth(),
      found.wayfarer(0xb9b394, 0xd8ff9a),
    ],
    halls: [found.sunlight(), found.pool(0x6fc4ae, 0xd6ccac)],
  }),
  "shingle-arch-cavern": () => ({
    rock: [0x917978, 0x9c8481, 0x846d6d],
    top: 0x433239,
    crest: 0xffffff,
    lake: 0x6a8fa4,
    mist: 0x40424f,
    stretches: [
      { floor: [0x978c84, 0x9d958d, 0x8d827d], walls: [found.pebbles(0xf0e6de), found.crystals(0xffe9ee)] },
      { floor: [0x8e868a, 0x998f93, 0x857e80], walls: [found.pebbles(0x8c8890), found.bones()] },
      { floor: [0x9a8f7a, 0x9f9681, 0x938973], walls: [found.nets(), found.pebbles(0xd0b0a8)] },
    ],
    ends: [
      found.bones(),
      found.anchor(),
      found.crystals(0xffd3dc),
      found.wreck(),
      found.hearth(),
      found.painting(0xe6d2cc, 0x7a3f56),
    ],
    halls: [found.pool(0x8fc4cc, 0xf0e6de), found.rose(0x8c7478, 0xffeede)],
  }),
  "cascade-gorge-cavern": () => ({
    rock: [0x60808d, 0x6c8e9b, 0x557480],
    top: 0x1f414d,
    crest: 0xaef0ff,
    lake: 0x2f93b4,
    mist: 0x17455a,
    stretches: [
      { floor: [0x5f96a4, 0x68a0ae, 0x578c99], walls: [found.spring(), found.ferns()] },
      { floor: [0x7e8c87, 0x86978f, 0x74837e], walls: [found.ferns(), found.dripstones(0x86a0a6)] },
      { floor: [0x5794a7, 0x629fb2, 0x508a9d], walls: [found.spring(0x9fe4f2), found.spring()] },
    ],
    ends: [
      found.spring(0xb4f0ff),
      found.crystals(0x9fe8ff),
      found.chimes(),
      found.wayfarer(0x7f959c, 0x9ff0ff),
      found.hearth(),
      found.mushrooms(0x7fc8ff, 0.8),
    ],
    halls: [found.pool(0x52b8d8, 0x86a0a6), found.pool(0x8fe0ee, 0x5f7f8c)],
  }),
  "cindercrest-lava-tube": () => ({
    rock: [0x8d6567, 0xa37571, 0x77565b],
    top: 0x482f3b,
    crest: 0xff8a3c,
    lake: 0xc4501e,
    mist: 0x4a2420,
    stretches: [
      { floor: [0xa4766d, 0xb38376, 0x986b63], walls: [found.embers(), found.columns(0x3f3238, 0x54424a)] },
      { floor: [0x927783, 0xa08490, 0x846a76], walls: [found.columns(0x2f2930, 0x463a42), found.embers()] },
      { floor: [0xb67554, 0xc3805d, 0xa76c4b], walls: [found.embers(), found.pebbles(0x4a3a3c)] },
    ],
    ends: [
      found.crystals(0xffa54c),
      found.wayfarer(0x54424a, 0xff8a3c),
      found.hearth(),
      found.shards(0x9c4a34),
      found.painting(0x6e5654, 0xffb05c),
      found.columns(0x2a242c, 0x3c3038),
    ],
    halls: [found.lava(), found.rose(0x3f3034, 0xff9a4c)],
  }),
  "reedbank-burrow": () => ({
    rock: [0x8e725a, 0x9b7f64, 0x816651],
    top: 0x3e3925,
    crest: 0xd8d86a,
    lake: 0x6f8440,
    mist: 0x33391f,
    stretches: [
      { floor: [0xa67e5e, 0xaf8868, 0x9a7457], walls: [found.culvert(), found.shards(0x8f6a4c)] },
      { floor: [0x73945c, 0x7d9f64, 0x698a55], walls: [found.kelp(0x9cab5a), found.mushrooms(0xc8b45c)] },
      { floor: [0x957e60, 0xa08b6a, 0x897457], walls: [found.roots(0x5c4634), found.culvert()] },
    ],
    ends: [
      found.culvert(),
      found.staves(),
      found.nest(),
      found.mushrooms(0xd8e85c, 0.8),
      found.hearth(),
      found.anchor(),
    ],
    halls: [found.pool(0x7f9f4c, 0x977b62), found.rose(0x6a5442, 0xd8c88a)],
  }),
  "gale-reach-fissure": () => ({
    rock: [0x85798c, 0x918498, 0x796c80],
    top: 0x3c324e,
    crest: 0xe0d0ff,
    lake: 0x7a6cae,
    mist: 0x3d3658,
    stretches: [
      { floor: [0x998a7c, 0x9f9183, 0x918274], walls: [found.pennants(), found.dripstones(0xc4b2c8)] },
      { floor: [0x8a829f, 0x938ba7, 0x827a96], walls: [found.chimes(), found.dripstones(0xa894b8)] },
      { floor: [0x98896d, 0x9f9075, 0x8f8064], walls: [found.pebbles(0xd8ccd8), found.pennants()] },
    ],
    ends: [
      found.chimes(),
      found.pennants(),
      found.nest(),
      found.bones(),
      found.wayfarer(0xa494ac, 0xf0d8ff),
      found.painting(0xcabcd0, 0x5a3f8a),
    ],
    halls: [found.rose(0x7a6a8c, 0xf0e0c0), found.sunlight()],
  }),
  "pale-shoals-grotto": () => ({
    rock: [0x8a9ea3, 0x93a8ac, 0x819499],
    top: 0x38505a,
    crest: 0x6fe8dc,
    lake: 0x57b8b4,
    mist: 0x3d6468,
    stretches: [
      { floor: [0xa8a599, 0xafaaa1, 0xa19d92], walls: [found.crystals(0x8ff0e4), found.pebbles(0xffffff)] },
      {
        floor: [0x86aba8, 0x8eb3b0, 0x7ea4a0],
        walls: [found.coral(0xf0a8a0, 0.3), found.crystals(0xb8fff4)],
      },
      { floor: [0x9fa2aa, 0xa5a9b0, 0x979ba2], walls: [found.dripstones(0xf6f6f0), found.pebbles(0xe8f4f0)] },
    ],
    ends: [
      found.crystals(0x5fe0d4),
      found.wreck(),
      found.shards(0x9fd8d8),
      found.coral(0xffb0a0, 0.5),
      found.painting(0xf4f2ea, 0x2f8f94),
      found.bones(),
    ],
    halls: [found.pool(0x7fe4dc, 0xf6f6f0), found.rose(0x9fb8b8, 0xffffff)],
  }),
  "basalt-undervault": () => ({
    rock: [0x776f8b, 0x88809c, 0x66607c],
    top: 0x363450,
    crest: 0xeabf5c,
    lake: 0x5a4f8c,
    mist: 0x2c2845,
    stretches: [
      { floor: [0x898198, 0x958da6, 0x7c758c], walls: [found.columns(0x4a4656, 0x625c70, 0x3c3848)] },
      {
        floor: [0x958871, 0xa2927c, 0x897d65],
        walls: [found.wayfarer(0x6a6474, 0xffd070), found.shards(0x9c8450)],
      },
      {
        floor: [0x7883a6, 0x8692b4, 0x6b7699],
        walls: [found.columns(0x3c3848, 0x524c60), found.crystals(0xa07fe8)],
      },
    ],
    ends: [
      found.wayfarer(0x7c7484, 0xffc24c),
      found.shards(0xc09a4c),
      found.crystals(0xb48fff),
      found.painting(0x6a6474, 0xffd070),
      found.hearth(),
      found.bones(),
    ],
    halls: [found.rose(0x3c3848, 0xeabf5c), found.stars(0x2a2840, [0xffd070, 0xfff0c0])],
  }),
  "starlight-chasm": () => ({
    rock: [0x5e74bb, 0x6d86d4, 0x5164a3],
    top: 0x25347d,
    crest: 0xff8fe0,
    lake: 0x2f6fc0,
    mist: 0x1c2a62,
    stretches: [
      {
        floor: [0x638ad5, 0x6e98e5, 0x587dc6],
        walls: [found.coral(0x5ff0e0), found.mushrooms(0x9f8fff, 1)],
      },
      { floor: [0x8672dd, 0x957fed, 0x7864cb], walls: [found.coral(0xff7fd0), found.crystals(0x8fb0ff)] },
      { floor: [0x479eb8, 0x53aec7, 0x3e91a8], walls: [found.kelp(0x4fe0b0), found.coral(0xffd05c)] },
    ],
    ends: [
      found.coral(0xff9f5c, 1),
      found.mushrooms(0x7fffe0, 1),
      found.wreck(),
      found.crystals(0xff8fe0),
      found.wayfarer(0x5a6a9c, 0x9ffff0),
      found.bones(),
    ],
    halls: [found.stars(0x18204c, [0x9ffff0, 0xffffff, 0xff9fe8]), found.pool(0x3fd0e0, 0x465688)],
  }),
};

const made = new Map<string, CaveFace>();

/** Unknown caves look like the one beside the first beach. */
export function faceOf(entranceId: string): CaveFace {
  const id = entranceId in FACES ? entranceId : "cove-north-ridge";
  const face = made.get(id) ?? FACES[id]!();
  made.set(id, face);
  return face;
}
