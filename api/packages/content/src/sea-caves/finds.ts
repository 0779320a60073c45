/*
 * Gives each sea-cave its own decoration: a table keyed by cave id, read through `findsOf`, with
 * separate lists for walls, dead ends and halls. The keys have to equal the ids in
 * `SEA_CAVE_SITES`. They are plain strings to the compiler, so a mistyped one raises no type error
 * and its cave gets the finds of "cove-north-ridge" instead. That entry therefore serves two
 * purposes: it dresses its own cave and stands in for ids the table lacks, and it must not be
 * removed or renamed alone.
 */
import { table } from "../table";

/**
 * The table is typed with this union, so a misspelt kind does not compile. The numbers after the
 * kind are checked far less: any count passes, from none in `["hearth"]` to four in the "stars" of
 * "starlight-chasm". Their order carries the meaning, so one can't be left out in the middle. In
 * the table only "mushrooms" and "coral" end with a small number, from 0.3 to 1, after the colour,
 * and both also occur without it.
 */
export type CaveFindKind =
  | "anchor"
  | "bones"
  | "chimes"
  | "columns"
  | "coral"
  | "crystals"
  | "culvert"
  | "dripstones"
  | "embers"
  | "ferns"
  | "hearth"
  | "kelp"
  | "lava"
  | "mushrooms"
  | "nest"
  | "nets"
  | "painting"
  | "pebbles"
  | "pennants"
  | "pool"
  | "roots"
  | "rose"
  | "shards"
  | "spring"
  | "stars"
  | "staves"
  | "sunlight"
  | "wayfarer"
  | "wreck";

/** What it is, and the colours and the light that it is made with. */
export type CaveFind = readonly [kind: CaveFindKind, ...shades: number[]];

/**
 * The outer index of `walls` is the stretch and the inner list holds what may stand there:
 * `walls[1]` of "cove-north-ridge" is dripstones and roots. The type does not fix any length. The
 * table keeps to three stretches and six `ends` per cave, with no kind twice among the `ends` of
 * one cave, but a stretch can hold a single find, as the first of "basalt-undervault" does. Code
 * that picks from these lists should go by their length.
 */
interface CaveFinds {
  /** Along the walls, in each of a cave's three stretches. */
  walls: readonly (readonly CaveFind[])[];
  /** At the end of ways that lead nowhere. */
  ends: readonly CaveFind[];
  /**
   * Two for each cave in the table, drawn from pool, sunlight, rose, lava and stars, which appear
   * in no wall or end. The same kind may come twice with other shades: "cascade-gorge-cavern" has
   * two pools, so gathering the finds by kind would lose one of them.
   */
  halls: readonly CaveFind[];
}

/** What lies and grows in caves, by the ids of their mouths. Each is as its description promises. */
const CAVE_FINDS = table<Record<string, CaveFinds>>({
  "cove-north-ridge": {
    walls: [
      [["pebbles", 0xe8dcc4], ["nets"]],
      [
        ["dripstones", 0xc9a274],
        ["roots", 0x7a5a40],
      ],
      [["kelp", 0x6f9a5c], ["spring"]],
    ],
    ends: [
      ["wreck"],
      ["hearth"],
      ["anchor"],
      ["painting", 0xd9bd8c, 0x9c3f2c],
      ["crystals", 0x7fd8d0],
      ["nest"],
    ],
    halls: [["pool", 0x4fb0b4, 0xcaa878], ["sunlight"]],
  },
  "cove-east-bluff": {
    walls: [
      [["nest"], ["pebbles", 0xd4dade]],
      [
        ["spring", 0x8fd0ea],
        ["kelp", 0x5c8f7c],
      ],
      [["nets"], ["staves"]],
    ],
    ends: [["bones"], ["nest"], ["wreck"], ["chimes"], ["painting", 0xc3ccd2, 0x2f5f86], ["hearth"]],
    halls: [["sunlight"], ["pool", 0x5fa8d0, 0x9aa6b2]],
  },
  "cove-west-hollow": {
    walls: [
      [
        ["roots", 0x6a4c36],
        ["mushrooms", 0xd8744c],
      ],
      [
        ["kelp", 0x5f9a4c],
        ["roots", 0x59452f],
      ],
      [["staves"], ["shards", 0xb0704c]],
    ],
    ends: [
      ["staves"],
      ["hearth"],
      ["shards", 0xc07a50],
      ["mushrooms", 0xffb15c, 0.8],
      ["wreck"],
      ["painting", 0x98a076, 0xf0e2a8],
    ],
    halls: [
      ["pool", 0x3f8f6c, 0x7a875c],
      ["rose", 0x5c4c3a, 0xe0c070],
    ],
  },
  "clover-hollow-grotto": {
    walls: [
      [["ferns"], ["mushrooms", 0xf2857c]],
      [["dripstones", 0xe6ddc2], ["ferns"]],
      [["spring", 0x93dccf], ["ferns"]],
    ],
    ends: [
      ["mushrooms", 0xf6a8c8, 0.7],
      ["nest"],
      ["painting", 0xe6ddc2, 0x4f8a4a],
      ["shards", 0xd0a070],
      ["hearth"],
      ["wayfarer", 0xb9b394, 0xd8ff9a],
    ],
    halls: [["sunlight"], ["pool", 0x6fc4ae, 0xd6ccac]],
  },
  "shingle-arch-cavern": {
    walls: [
      [
        ["pebbles", 0xf0e6de],
        ["crystals", 0xffe9ee],
      ],
      [["pebbles", 0x8c8890], ["bones"]],
      [["nets"], ["pebbles", 0xd0b0a8]],
    ],
    ends: [
      ["bones"],
      ["anchor"],
      ["crystals", 0xffd3dc],
      ["wreck"],
      ["hearth"],
      ["painting", 0xe6d2cc, 0x7a3f56],
    ],
    halls: [
      ["pool", 0x8fc4cc, 0xf0e6de],
      ["rose", 0x8c7478, 0xffeede],
    ],
  },
  "cascade-gorge-cavern": {
    walls: [
      [["spring"], ["ferns"]],
      [["ferns"], ["dripstones", 0x86a0a6]],
      [["spring", 0x9fe4f2], ["spring"]],
    ],
    ends: [
      ["spring", 0xb4f0ff],
      ["crystals", 0x9fe8ff],
      ["chimes"],
      ["wayfarer", 0x7f959c, 0x9ff0ff],
      ["hearth"],
      ["mushrooms", 0x7fc8ff, 0.8],
    ],
    halls: [
      ["pool", 0x52b8d8, 0x86a0a6],
      ["pool", 0x8fe0ee, 0x5f7f8c],
    ],
  },
  "cindercrest-lava-tube": {
    walls: [
      [["embers"], ["columns", 0x3f3238, 0x54424a]],
      [["columns", 0x2f2930, 0x463a42], ["embers"]],
      [["embers"], ["pebbles", 0x4a3a3c]],
    ],
    ends: [
      ["crystals", 0xffa54c],
      ["wayfarer", 0x54424a, 0xff8a3c],
      ["hearth"],
      ["shards", 0x9c4a34],
      ["painting", 0x6e5654, 0xffb05c],
      ["columns", 0x2a242c, 0x3c3038],
    ],
    halls: [["lava"], ["rose", 0x3f3034, 0xff9a4c]],
  },
  "reedbank-burrow": {
    walls: [
      [["culvert"], ["shards", 0x8f6a4c]],
      [
        ["kelp", 0x9cab5a],
        ["mushrooms", 0xc8b45c],
      ],
      [["roots", 0x5c4634], ["culvert"]],
    ],
    ends: [["culvert"], ["staves"], ["nest"], ["mushrooms", 0xd8e85c, 0.8], ["hearth"], ["anchor"]],
    halls: [
      ["pool", 0x7f9f4c, 0x977b62],
      ["rose", 0x6a5442, 0xd8c88a],
    ],
  },
  "gale-reach-fissure": {
    walls: [
      [["pennants"], ["dripstones", 0xc4b2c8]],
      [["chimes"], ["dripstones", 0xa894b8]],
      [["pebbles", 0xd8ccd8], ["pennants"]],
    ],
    ends: [
      ["chimes"],
      ["pennants"],
      ["nest"],
      ["bones"],
      ["wayfarer", 0xa494ac, 0xf0d8ff],
      ["painting", 0xcabcd0, 0x5a3f8a],
    ],
    halls: [["rose", 0x7a6a8c, 0xf0e0c0], ["sunlight"]],
  },
  "pale-shoals-grotto": {
    walls: [
      [
        ["crystals", 0x8ff0e4],
        ["pebbles", 0xffffff],
      ],
      [
        ["coral", 0xf0a8a0, 0.3],
        ["crystals", 0xb8fff4],
      ],
      [
        ["dripstones", 0xf6f6f0],
        ["pebbles", 0xe8f4f0],
      ],
    ],
    ends: [
      ["crystals", 0x5fe0d4],
      ["wreck"],
      ["shards", 0x9fd8d8],
      ["coral", 0xffb0a0, 0.5],
      ["painting", 0xf4f2ea, 0x2f8f94],
      ["bones"],
    ],
    halls: [
      ["pool", 0x7fe4dc, 0xf6f6f0],
      ["rose", 0x9fb8b8, 0xffffff],
    ],
  },
  "basalt-undervault": {
    walls: [
      [["columns", 0x4a4656, 0x625c70, 0x3c3848]],
      [
        ["wayfarer", 0x6a6474, 0xffd070],
        ["shards", 0x9c8450],
      ],
      [
        ["columns", 0x3c3848, 0x524c60],
        ["crystals", 0xa07fe8],
      ],
    ],
    ends: [
      ["wayfarer", 0x7c7484, 0xffc24c],
      ["shards", 0xc09a4c],
      ["crystals", 0xb48fff],
      ["painting", 0x6a6474, 0xffd070],
      ["hearth"],
      ["bones"],
    ],
    halls: [
      ["rose", 0x3c3848, 0xeabf5c],
      ["stars", 0x2a2840, 0xffd070, 0xfff0c0],
    ],
  },
  "starlight-chasm": {
    walls: [
      [
        ["coral", 0x5ff0e0],
        ["mushrooms", 0x9f8fff, 1],
      ],
      [
        ["coral", 0xff7fd0],
        ["crystals", 0x8fb0ff],
      ],
      [
        ["kelp", 0x4fe0b0],
        ["coral", 0xffd05c],
      ],
    ],
    ends: [
      ["coral", 0xff9f5c, 1],
      ["mushrooms", 0x7fffe0, 1],
      ["wreck"],
      ["crystals", 0xff8fe0],
      ["wayfarer", 0x5a6a9c, 0x9ffff0],
      ["bones"],
    ],
    halls: [
      ["stars", 0x18204c, 0x9ffff0, 0xffffff, 0xff9fe8],
      ["pool", 0x3fd0e0, 0x465688],
    ],
  },
});

/** Unknown caves are like the one beside the first beach. */
export const findsOf = (caveId: string): CaveFinds => CAVE_FINDS[caveId] ?? CAVE_FINDS["cove-north-ridge"];
