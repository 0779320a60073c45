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
  /** What grows on top of the rock. */
  crest: number;
  stretches: readonly Stretch[];
  /** At the end of ways that lead nowhere. */
  ends: readonly Sculpture[];
  halls: readonly Sculpture[];
}

const WOOD = 0x7a5a40;

/** By the ids of their mouths. Each is as its description promises. */
const FACES: Readonly<Record<string, () => CaveFace>> = {
  "cove-north-ridge": () => ({
    rock: [0xb98f62, 0xc79d6c, 0xa98058],
    top: 0x6b5648,
    crest: 0x7fd8d0,
    stretches: [
      { floor: [0xd9bf8e, 0xe0c898, 0xcfb383], walls: [found.pebbles(0xe8dcc4), found.nets()] },
      { floor: [0xb5a48a, 0xc0ad90, 0xa99a82], walls: [found.dripstones(0xc9a274), found.roots(WOOD)] },
      { floor: [0x8fa59a, 0x98b0a4, 0x869c92], walls: [found.kelp(0x6f9a5c), found.spring()] },
    ],
    ends: [
      found.wreck(),
      found.camp(),
      found.anchor(),
      found.painting(0xd9bd8c, 0x9c3f2c),
      found.crystals(0x7fd8d0),
      found.nest(),
    ],
    halls: [found.pool(0x4fb0b4, 0xcaa878), found.sunlight()],
  }),
  "cove-east-bluff": () => ({
    rock: [0x8f9cab, 0x9daab8, 0x818f9f],
    top: 0x4d5866,
    crest: 0xdff2ff,
    stretches: [
      { floor: [0xa9b4b8, 0xb4bfc2, 0x9ea9ae], walls: [found.nest(), found.pebbles(0xd4dade)] },
      { floor: [0x7f98a8, 0x89a3b2, 0x76909f], walls: [found.spring(0x8fd0ea), found.kelp(0x5c8f7c)] },
      { floor: [0xc7bda6, 0xd0c6b0, 0xbdb39c], walls: [found.nets(), found.cargo()] },
    ],
    ends: [
      found.bones(),
      found.nest(),
      found.wreck(),
      found.chimes(),
      found.painting(0xc3ccd2, 0x2f5f86),
      found.camp(),
    ],
    halls: [found.sunlight(), found.pool(0x5fa8d0, 0x9aa6b2)],
  }),
  "cove-west-hollow": () => ({
    rock: [0x6d7a52, 0x7a875c, 0x606c4a],
    top: 0x3f4a34,
    crest: 0xb8e06a,
    stretches: [
      { floor: [0x8a7a5c, 0x948464, 0x7f7054], walls: [found.roots(0x6a4c36), found.mushrooms(0xd8744c)] },
      { floor: [0x5f8a78, 0x68947f, 0x568070], walls: [found.kelp(0x5f9a4c), found.roots(0x59452f)] },
      { floor: [0x9a7d58, 0xa58762, 0x8f7350], walls: [found.cargo(), found.pots(0xb0704c)] },
    ],
    ends: [
      found.cargo(),
      found.camp(),
      found.pots(0xc07a50),
      found.mushrooms(0xffb15c, 0.8),
      found.wreck(),
      found.painting(0x98a076, 0xf0e2a8),
    ],
    halls: [found.pool(0x3f8f6c, 0x7a875c), found.rose(0x5c4c3a, 0xe0c070)],
  }),
  "clover-hollow-grotto": () => ({
    rock: [0xc9bf9f, 0xd6ccac, 0xbab08f],
    top: 0x66704c,
    crest: 0xf6a8c8,
    stretches: [
      { floor: [0xa8b87a, 0xb2c284, 0x9eae72], walls: [found.ferns(), found.mushrooms(0xf2857c)] },
      { floor: [0xd6cba8, 0xdfd4b2, 0xccc19e], walls: [found.dripstones(0xe6ddc2), found.ferns()] },
      { floor: [0x93b0a0, 0x9cbaaa, 0x8aa796], walls: [found.spring(0x93dccf), found.ferns()] },
    ],
    ends: [
      found.mushrooms(0xf6a8c8, 0.7),
      found.nest(),
      found.painting(0xe6ddc2, 0x4f8a4a),
      found.pots(0xd0a070),
      found.camp(),
      found.wayfarer(0xb9b394, 0xd8ff9a),
    ],
    halls: [found.sunlight(), found.pool(0x6fc4ae, 0xd6ccac)],
  }),
  "shingle-arch-cavern": () => ({
    rock: [0xb89a98, 0xc6a8a4, 0xa88a8a],
    top: 0x67565c,
    crest: 0xffffff,
    stretches: [
      { floor: [0xd2c4bc, 0xdcd0c8, 0xc6b8b0], walls: [found.pebbles(0xf0e6de), found.crystals(0xffe9ee)] },
      { floor: [0xa9a0a4, 0xb4abae, 0x9e9599], walls: [found.pebbles(0x8c8890), found.bones()] },
      { floor: [0xe3d6ba, 0xebdfc4, 0xd9ccb0], walls: [found.nets(), found.pebbles(0xd0b0a8)] },
    ],
    ends: [
      found.bones(),
      found.anchor(),
      found.crystals(0xffd3dc),
      found.wreck(),
      found.camp(),
      found.painting(0xe6d2cc, 0x7a3f56),
    ],
    halls: [found.pool(0x8fc4cc, 0xf0e6de), found.rose(0x8c7478, 0xffeede)],
  }),
  "cascade-gorge-cavern": () => ({
    rock: [0x5f7f8c, 0x6b8d9a, 0x54727f],
    top: 0x33505c,
    crest: 0xaef0ff,
    stretches: [
      { floor: [0x6fa3b0, 0x79aebb, 0x6698a5], walls: [found.spring(), found.ferns()] },
      { floor: [0x8b9a94, 0x95a59e, 0x81908a], walls: [found.ferns(), found.dripstones(0x86a0a6)] },
      { floor: [0x5a8c9c, 0x6396a6, 0x528292], walls: [found.spring(0x9fe4f2), found.spring()] },
    ],
    ends: [
      found.spring(0xb4f0ff),
      found.crystals(0x9fe8ff),
      found.chimes(),
      found.wayfarer(0x7f959c, 0x9ff0ff),
      found.camp(),
      found.mushrooms(0x7fc8ff, 0.8),
    ],
    halls: [found.pool(0x52b8d8, 0x86a0a6), found.pool(0x8fe0ee, 0x5f7f8c)],
  }),
  "cindercrest-lava-tube": () => ({
    rock: [0x674a4c, 0x775553, 0x573f43],
    top: 0x392b31,
    crest: 0xff8a3c,
    stretches: [
      { floor: [0x8e6a63, 0x9b766c, 0x83605a], walls: [found.embers(), found.columns(0x3f3238, 0x54424a)] },
      { floor: [0x6f5d65, 0x7a676f, 0x64535b], walls: [found.columns(0x2f2930, 0x463a42), found.embers()] },
      { floor: [0xaf775a, 0xbc8263, 0xa16d51], walls: [found.embers(), found.pebbles(0x4a3a3c)] },
    ],
    ends: [
      found.crystals(0xffa54c),
      found.wayfarer(0x54424a, 0xff8a3c),
      found.camp(),
      found.pots(0x9c4a34),
      found.painting(0x6e5654, 0xffb05c),
      found.columns(0x2a242c, 0x3c3038),
    ],
    halls: [found.lava(), found.rose(0x3f3034, 0xff9a4c)],
  }),
  "reedbank-burrow": () => ({
    rock: [0x8a6f58, 0x977b62, 0x7d644f],
    top: 0x4a4636,
    crest: 0xd8d86a,
    stretches: [
      { floor: [0xa88468, 0xb28e72, 0x9d7a60], walls: [found.culvert(), found.pots(0x8f6a4c)] },
      { floor: [0x6f8a5c, 0x789464, 0x668054], walls: [found.kelp(0x9cab5a), found.mushrooms(0xc8b45c)] },
      { floor: [0x7a6a54, 0x84745c, 0x70614c], walls: [found.roots(0x5c4634), found.culvert()] },
    ],
    ends: [
      found.culvert(),
      found.cargo(),
      found.nest(),
      found.mushrooms(0xd8e85c, 0.8),
      found.camp(),
      found.anchor(),
    ],
    halls: [found.pool(0x7f9f4c, 0x977b62), found.rose(0x6a5442, 0xd8c88a)],
  }),
  "gale-reach-fissure": () => ({
    rock: [0xa494ac, 0xb2a2ba, 0x94849c],
    top: 0x5a4f6c,
    crest: 0xe0d0ff,
    stretches: [
      { floor: [0xc9b8a8, 0xd2c2b2, 0xbfae9e], walls: [found.pennants(), found.dripstones(0xc4b2c8)] },
      { floor: [0x9c94b0, 0xa69eba, 0x928aa6], walls: [found.chimes(), found.dripstones(0xa894b8)] },
      { floor: [0xb8a88a, 0xc2b294, 0xae9e80], walls: [found.pebbles(0xd8ccd8), found.pennants()] },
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
    rock: [0xd8dcd8, 0xe4e8e2, 0xc9cecb],
    top: 0x7f9296,
    crest: 0x6fe8dc,
    stretches: [
      { floor: [0xe6e2d4, 0xeeeade, 0xdcd8ca], walls: [found.crystals(0x8ff0e4), found.pebbles(0xffffff)] },
      {
        floor: [0xa8d0cc, 0xb2dad6, 0x9ec6c2],
        walls: [found.coral(0xf0a8a0, 0.3), found.crystals(0xb8fff4)],
      },
      { floor: [0xcfd4dc, 0xd8dde4, 0xc5cad2], walls: [found.dripstones(0xf6f6f0), found.pebbles(0xe8f4f0)] },
    ],
    ends: [
      found.crystals(0x5fe0d4),
      found.wreck(),
      found.pots(0x9fd8d8),
      found.coral(0xffb0a0, 0.5),
      found.painting(0xf4f2ea, 0x2f8f94),
      found.bones(),
    ],
    halls: [found.pool(0x7fe4dc, 0xf6f6f0), found.rose(0x9fb8b8, 0xffffff)],
  }),
  "basalt-undervault": () => ({
    rock: [0x676078, 0x766e87, 0x58536b],
    top: 0x39374b,
    crest: 0xeabf5c,
    stretches: [
      { floor: [0x8e879c, 0x9b94a9, 0x817a8f], walls: [found.columns(0x4a4656, 0x625c70, 0x3c3848)] },
      {
        floor: [0xad9f87, 0xbbac94, 0x9f927a],
        walls: [found.wayfarer(0x6a6474, 0xffd070), found.pots(0x9c8450)],
      },
      {
        floor: [0x757f9c, 0x828ca9, 0x68728f],
        walls: [found.columns(0x3c3848, 0x524c60), found.crystals(0xa07fe8)],
      },
    ],
    ends: [
      found.wayfarer(0x7c7484, 0xffc24c),
      found.pots(0xc09a4c),
      found.crystals(0xb48fff),
      found.painting(0x6a6474, 0xffd070),
      found.camp(),
      found.bones(),
    ],
    halls: [found.rose(0x3c3848, 0xeabf5c), found.stars(0x2a2840, [0xffd070, 0xfff0c0])],
  }),
  "starlight-chasm": () => ({
    rock: [0x5468a8, 0x6278be, 0x495a92],
    top: 0x2d386a,
    crest: 0xff8fe0,
    stretches: [
      {
        floor: [0x6f94da, 0x7ba2eb, 0x6386ca],
        walls: [found.coral(0x5ff0e0), found.mushrooms(0x9f8fff, 1)],
      },
      { floor: [0x8170ca, 0x8f7dda, 0x7362b9], walls: [found.coral(0xff7fd0), found.crystals(0x8fb0ff)] },
      { floor: [0x58abc4, 0x65bcd5, 0x4d9db3], walls: [found.kelp(0x4fe0b0), found.coral(0xffd05c)] },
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
