/*
 * Decides how a place for gathering looks and builds its mesh. The source name or the resource
 * gives a form with two colours, the stage gives a fullness from 0 to 1, and the builder of that
 * form sizes its parts by it, where 0 means spent. Parts are spread by a fixed angle per piece, so
 * the same input puts them in the same places. Separately, the harvest counts give the scale of a
 * placed copy and the number of lights that burn around it.
 */
import type { FrameNode } from "../records";
import { blade } from "../scenery/plants";
import { Sculpture, type Triple } from "../shapes/Sculpture";

const { PI, sin, cos } = Math;

/** The kinds of place where something can be gathered; each has its own colours by source. */
interface Look {
  form: "tree" | "rock" | "glass" | "reed" | "clay";
  main: number;
  second: number;
}

// biome-ignore format: a row a line
const LOOKS: readonly (readonly [name: RegExp, look: Look])[] = [
  [/marsh timber/i,         { form: "tree",  main: 0x6d8a4c, second: 0x5b4a3a }],
  [/cedar/i,                { form: "tree",  main: 0x9dbb94, second: 0x9a6d4e }],
  [/cinder|hardwood/i,      { form: "tree",  main: 0xc8603f, second: 0x473c3c }],
  [/bog iron/i,             { form: "rock",  main: 0x7d6a5c, second: 0xc9713f }],
  [/granite/i,              { form: "rock",  main: 0xb6b1ab, second: 0xe6e2da }],
  [/basalt/i,               { form: "rock",  main: 0x57545a, second: 0xff8a4a }],
  [/coral/i,                { form: "rock",  main: 0xf29a7c, second: 0xffd0a8 }],
  [/quartz/i,               { form: "glass", main: 0xdfe6ff, second: 0xb9c6f5 }],
  [/resin/i,                { form: "glass", main: 0xf0a63c, second: 0xffd27a }],
  [/obsidian/i,             { form: "glass", main: 0x3b3448, second: 0x6d5f86 }],
  [/prism/i,                { form: "glass", main: 0xc79bf0, second: 0x8fe6e8 }],
  [/aether|wakeglass/i,     { form: "glass", main: 0x9ff0e6, second: 0xe6fffb }],
  [/clay/i,                 { form: "clay",  main: 0xc98f6c, second: 0xe0b08c }],
  [/reed|fib(?:er|re)|plume|kelp/i, { form: "reed", main: 0xb7b45f, second: 0x8fa352 }],
];

const PLAIN: Record<string, Look> = {
  Vurozore: { form: "tree", main: 0x86b45a, second: 0x94694a },
  Shorestone: { form: "rock", main: 0xb0a593, second: 0xcfc5b1 },
  Vudadorov: { form: "glass", main: 0x7fdcd0, second: 0xc8f5ea },
};

export function nodeLook(resource: string, sourceName: string): Look {
  // The source name goes before the resource, and the first matching row wins, so a narrower
  // pattern has to stand above a wider one. A name that fits no row falls back to the resource,
  // and then to a plain reed.
  const named = LOOKS.find(([name]) => name.test(sourceName));
  return named?.[1] ?? PLAIN[resource] ?? { form: "reed", main: 0xb7b45f, second: 0x8fa352 };
}

/** How full a place of each stage is. */
const FULLNESS: Record<string, number> = { mature: 1, worn: 0.8, young: 0.66, sapling: 0.4 };

export function nodeShape(resource: string, sourceName: string, stage: string): Sculpture {
  const look = nodeLook(resource, sourceName);
  // A stage missing from the table, such as "stump" or "depleted", counts as 0 and gets the spent
  // shape. A new stage that is not spent therefore needs its own entry.
  return FORMS[look.form](look, FULLNESS[stage] ?? 0);
}

const FORMS: Record<Look["form"], (look: Look, full: number) => Sculpture> = {
  tree: ({ main, second }, full) => {
    const tree = new Sculpture();
    // A spent tree needs its own shape, since everything below is multiplied by the fullness and
    // would shrink to nothing. It is a stump with a pale cut and one green shoot.
    if (full === 0) {
      tree
        .rod(0.34, 0.62, [0, -0.15, 0], second, { grain: 0.16 }, 9, 0.9)
        .rod(0.3, 0.03, [0, 0.47, 0], 0xe7c896, {}, 9);
      return tree
        .rod(0.03, 0.5, [0.34, 0, 0.2], 0x86b45a, { sway: 0.2 }, 4)
        .ball([0.22, 0.16, 0.16], [0.34, 0.46, 0.2], 0x9cc766, { sway: 0.3 }, 0);
    }
    // A mature tree gets 4.4 and a worn one 3.52. The crowns sit at shares of this height, so they
    // stay on the trunk at every stage.
    const tall = 4.4 * full;
    tree.rod(
      0.26 * full + 0.04,
      tall * 0.62,
      [0, -0.3, 0],
      second,
      { turn: [0.05, 0, 0.09], grain: 0.2 },
      7,
      0.62,
    );
    // Widens the foot of the trunk where it enters the ground.
    tree.cone(0.52 * full, 0.7 * full, [0, -0.2, 0], second, { grain: 0.2 }, 7);
    const leaf = { sway: 0.5, fade: 0.24, rough: 0.18, grain: 0.12 };
    tree.ball([2.5 * full, 1.8 * full, 2.4 * full], [-0.2, tall * 0.46, 0], main, leaf);
    tree.ball([1.9 * full, 1.5 * full, 1.8 * full], [0.6 * full, tall * 0.6, 0.4 * full], main, leaf);
    return tree.ball([1.4 * full, 1.1 * full, 1.4 * full], [-0.35, tall * 0.76, -0.1], main, leaf);
  },
  rock: ({ main, second }, full) => {
    const rock = new Sculpture();
    // Never falls below 0.45, so a small rock stays visible: a sapling stage gives 0.67, a mature
    // one 1.
    const size = 0.45 + full * 0.55;
    const stone = { rough: 0.34, fade: 0.24, grain: 0.16 };
    if (full === 0) {
      for (let chip = 0; chip < 6; chip++)
        rock.ball([0.4, 0.26, 0.36], [sin(chip * 2.4) * 0.6, -0.06, cos(chip * 2.4) * 0.6], main, stone, 0);
      return rock;
    }
    rock.ball([1.7 * size, 1.5 * size, 1.5 * size], [0, -0.25, 0], main, stone);
    rock.ball([1.0 * size, 0.9 * size, 1.0 * size], [0.85 * size, -0.15, 0.35], main, stone);
    for (let seam = 0; seam < 5; seam++) {
      const angle = seam * 1.3 + 0.4;
      // The seams sit just inside the surface of the big ball, so they have to grow with the same
      // size or they would sink in or float.
      const at: Triple = [
        sin(angle) * 0.62 * size,
        0.25 + (seam % 3) * 0.24 * size,
        cos(angle) * 0.58 * size,
      ];
      rock.ball([0.34 * size, 0.26 * size, 0.34 * size], at, second, { rough: 0.3, glow: 0.25 }, 0);
    }
    return rock;
  },
  glass: ({ main, second }, full) => {
    const glass = new Sculpture();
    glass.ball([1.2, 0.4, 1.1], [0, -0.15, 0], 0xa69c8c, { rough: 0.3, fade: 0.2 });
    // A mature place has 7 shards, a sapling stage 5 and a spent one 2 short stubs.
    const shards = full === 0 ? 2 : Math.round(3 + full * 4);
    for (let shard = 0; shard < shards; shard++) {
      const angle = shard * 2.4;
      // The first shard stands upright in the middle; the others start 0.32 out and lean outwards
      // by 0.32 * 1.4, about 0.45 radians.
      const out = shard === 0 ? 0 : 0.32;
      const tall = (full === 0 ? 0.2 : 0.5 + 0.75 * full) * (shard === 0 ? 1.15 : 0.55 + (shard % 3) * 0.16);
      const turn: Triple = [cos(angle) * out * 1.4, angle, -sin(angle) * out * 1.4];
      glass.rod(
        0.16,
        tall * 0.72,
        [sin(angle) * out, 0.1, cos(angle) * out],
        shard % 2 ? main : second,
        { turn: [turn[0], 0, turn[2]], glow: 0.45, grain: 0.3 },
        5,
        1.15,
      );
      // The upper end of the leaning shaft, where the point has to sit. For shard 1 of a mature
      // place the shaft is 0.639 long, so its end lies 0.32 + 0.28 = 0.60 from the middle and 0.1
      // + 0.58 = 0.68 up. It repeats the lean and length of the rod above, so both must change
      // together.
      const tip: Triple = [
        sin(angle) * (out + tall * 0.72 * sin(out * 1.4)),
        0.1 + tall * 0.72 * cos(out * 1.4),
        cos(angle) * (out + tall * 0.72 * sin(out * 1.4)),
      ];
      // The radius is the shaft's 0.16 times its 1.15, which lets the point continue the shaft
      // without a step. The colours are swapped against the shaft's.
      glass.cone(
        0.184,
        tall * 0.36,
        tip,
        shard % 2 ? second : main,
        { turn: [turn[0], 0, turn[2]], glow: 0.45, grain: 0.3 },
        5,
      );
    }
    return glass;
  },
  reed: ({ main, second }, full) => {
    const reeds = new Sculpture();
    const tall = full === 0 ? 0.2 : 1.5 * full;
    for (let stalk = 0; stalk < 16; stalk++) {
      const angle = stalk * 2.4;
      // The root spreads the stalks evenly over the bed instead of crowding the middle; the last
      // one stands about 0.66 out.
      const out = 0.17 * Math.sqrt(stalk);
      const at: Triple = [sin(angle) * out, -0.1, cos(angle) * out];
      blade(
        reeds,
        at,
        angle,
        tall * (0.8 + (stalk % 3) * 0.16),
        0.11,
        0.24 * full,
        stalk % 2 ? main : second,
      );
      // Stalks 0, 4, 8 and 12 carry a plume, but not at the sapling stage or when spent.
      if (full > 0.5 && stalk % 4 === 0) {
        reeds.rod(0.025, tall * 1.1, at, second, { sway: 0.35 }, 3);
        reeds.ball([0.13, 0.34, 0.13], [at[0], tall * 0.96, at[2]], 0xeadfae, { sway: 0.35 }, 0);
      }
    }
    return reeds;
  },
  clay: ({ main, second }, full) => {
    const seam = new Sculpture().rod(1.2, 0.28, [0, -0.2, 0], main, { grain: 0.16, rough: 0.1 }, 11, 0.85);
    // From 6 lumps when mature down to 4 at the sapling stage, and a single one when spent.
    const lumps = full === 0 ? 1 : Math.round(2 + full * 4);
    for (let lump = 0; lump < lumps; lump++) {
      const angle = lump * 2.4;
      seam.ball(
        [0.62, 0.42, 0.55],
        [sin(angle) * 0.55, 0, cos(angle) * 0.55],
        lump % 2 ? main : second,
        { rough: 0.26, fade: 0.2, turn: [0, angle * PI, 0] },
        0,
      );
    }
    return seam;
  },
};

/** A piece that comes off any of them, to be tinted in its colours. */
export const nodeChip = (): Sculpture =>
  new Sculpture().ball([1, 0.7, 0.8], [0, -0.35, 0], 0xffffff, { rough: 0.3, grain: 0.2 }, 0);

/** With each load that is taken from it, a tree or a bed grows smaller. */
export function fullnessOf({
  harvestable,
  remaining,
  maxHarvests,
}: Pick<FrameNode, "harvestable" | "remaining" | "maxHarvests">): number {
  // Unknown counts mean full size, and a maximum of 0 must not reach the division. A spent place
  // also stays at 1, because its shape is already the small one. Otherwise 2 of 4 loads left gives
  // 0.84.
  if (!harvestable || remaining === undefined || !maxHarvests) return 1;
  return 0.68 + 0.32 * Math.min(1, remaining / maxHarvests);
}

const MOST_LIGHTS = 6;

/** A light for each share of what can still be taken there. */
export function lightsLeft({ remaining, maxHarvests }: Pick<FrameNode, "remaining" | "maxHarvests">): number {
  if (remaining === undefined || !maxHarvests) return MOST_LIGHTS;
  // Rounded up and at least 1: 3 of 4 loads gives 5 lights, 1 of 10 gives 1. Even a count of 0
  // leaves one burning, so hiding the lights is up to the caller.
  return Math.max(1, Math.ceil((MOST_LIGHTS * Math.min(remaining, maxHarvests)) / maxHarvests));
}

/**
 * Ring and lights share these two colours, so both tell the same about what the player can gather.
 */
const GOLD = 0xffbe3d;
const SILVER = 0x9aa7b2;

/** Anyone near what can be gathered sees a golden ring around it: silver means that there is something to learn first. */
export const gatherRing = (isBeyond: boolean): Sculpture =>
  new Sculpture().ring(
    1.1,
    0.055,
    [0, 0.12, 0],
    isBeyond ? SILVER : GOLD,
    { glow: isBeyond ? 0.1 : 0.9, turn: [PI / 2, 0, 0] },
    20,
  );

/** Small lights around what can be gathered, which tell it from the landscape from afar. */
export function gatherLights(lit: number, isBeyond = false): Sculpture {
  const gold = isBeyond ? SILVER : GOLD;
  const lights = new Sculpture();
  // Runs over all six places whatever is lit: the dark ones stay as small dull beads near the
  // ground and show how much has been taken.
  for (let light = 0; light < MOST_LIGHTS; light++) {
    const angle = (light / MOST_LIGHTS) * 2 * PI;
    const isLit = light < lit;
    // Lit ones alternate between heights 0.22 and 0.34, all on a circle just inside the ring's
    // radius of 1.1.
    const at: Triple = [1.05 * cos(angle), isLit ? 0.22 + 0.12 * (light % 2) : 0.06, 1.05 * sin(angle)];
    const size = isLit ? 0.2 : 0.1;
    lights.ball(
      [size, size, size],
      at,
      isLit ? gold : 0x7a6a4c,
      { glow: isLit && !isBeyond ? 1 : 0, sway: 0 },
      0,
    );
  }
  return lights;
}
