/*
 * Builds trees out of rods, cones and leafy balls. TREES maps a kind to a function that makes a
 * new Sculpture at each call, mostly a trunk first and then the foliage round it; pine and
 * alpine_frost share conifer. Leaves get a sway and wood none, so the wind moves the foliage over
 * a still stem. The trunk also hides a sawn face just under stump height, and stumpOf gives that
 * height by kind, so the two must agree.
 */
import { darker } from "../buildings/parts";
import { Sculpture, type Triple } from "../shapes/Sculpture";

const BARK = 0x7d5a41;
const { PI, sin, cos } = Math;

/** A leafy ball: lighter on top, moved by the wind. */
const crown = (tree: Sculpture, size: Triple, at: Triple, colour: number, sway = 0.5) =>
  tree.ball(size, at, darker(colour, 1.12), { sway, fade: 0.26, rough: 0.16, grain: 0.12 });

const SAWN = 0xc9a274;
const STUMP_M = 0.6;
const GIANTS_STUMP_M = 1.6;

/**
 * How much of a tree stays where it thins out before the eye, in metres at its plain size. It is more for a giant:
 * its roots would lie there without it.
 */
export const stumpOf = (kind: string) => (kind === "ancient_canopy" ? GIANTS_STUMP_M : STUMP_M);

interface TrunkShape {
  /** In radians. */
  lean?: number;
  /** How thick it still is at its top, as a share of its foot. */
  top?: number;
  /**
   * Has to equal stumpOf for the kind: the sawn face starts 0.105 below it and is 0.1 thick, so
   * its top ends 0.005 under the cut.
   */
  stumpM?: number;
}

/** The wood inside is seen only where the trunk above it has turned into a veil. */
const trunk = (
  tree: Sculpture,
  radius: number,
  height: number,
  colour: number,
  { lean = 0, top = 0.6, stumpM = STUMP_M }: TrunkShape = {},
) =>
  tree
    .rod(radius, height, [0, -0.6, 0], colour, { turn: [lean, 0, lean], grain: 0.16 }, 7, top)
    .rod(radius * 0.88, 0.1, [0, stumpM - 0.105, 0], SAWN, {}, 7)
    .cone(radius * 2.1, Math.min(radius * 2.6, stumpM + 0.35), [0, -0.5, 0], colour, { grain: 0.16 }, 7);

function conifer(colour: number, tip: number, height: number, width: number, tiers: number): Sculpture {
  const tree = new Sculpture();
  trunk(tree, 0.26, height * 0.5, BARK);
  for (let tier = 0; tier < tiers; tier++) {
    const part = tier / tiers;
    // With five tiers the radius goes from the full width to 0.36 of it at the top, and the
    // starting height from 0.17 to about 0.7 of the tree's.
    const radius = width * (1 - part * 0.8);
    const up = height * (0.17 + part * 0.66);
    // For the pine 2.73, while its tiers start about 1.03 apart, so they overlap and leave no bare
    // stem between them.
    const tall = (height / tiers) * 1.75;
    const off: Triple = [sin(tier * 2.4) * 0.12, up, cos(tier * 2.4) * 0.12];
    const own = tier === tiers - 1 ? tip : colour;
    tree.cone(
      radius,
      tall,
      off,
      own,
      { sway: part * 0.5, fade: 0.2, rough: 0.14, grain: 0.12, turn: [0, tier * 0.7, 0] },
      9,
    );
  }
  return tree;
}

function oak(leaf: number, light: number, bark = BARK): Sculpture {
  const tree = new Sculpture();
  trunk(tree, 0.42, 3.9, bark, { lean: 0.04 });
  // The two limbs lean to +x and -x, into the crowns that hang at either side.
  tree.rod(0.17, 2.3, [0.1, 2.1, 0], bark, { turn: [0, 0, -0.85] }, 5, 0.5);
  tree.rod(0.15, 2.1, [-0.1, 2.3, 0], bark, { turn: [0.4, 0, 0.8] }, 5, 0.5);
  crown(tree, [4.6, 3.1, 4.4], [0.1, 3.5, 0], leaf);
  crown(tree, [3.1, 2.4, 3.2], [1.8, 3.0, 0.7], leaf);
  crown(tree, [3.2, 2.3, 3.0], [-1.7, 3.2, 0.4], leaf);
  crown(tree, [2.8, 2.0, 2.9], [-0.2, 3.1, -1.6], leaf);
  crown(tree, [2.9, 1.9, 2.8], [0.3, 5.2, 0.3], light);
  return tree;
}

export const TREES: Record<string, () => Sculpture> = {
  pine: () => conifer(0x5a9468, 0x7db47a, 7.8, 2.1, 5),
  alpine_frost: () => {
    const tree = conifer(0x6c9c90, 0xe9f3f5, 7.6, 1.9, 5);
    // Snow on the four lower tiers, since the top one has the tip's colour already. The 7.6, the
    // 1.9, the 5 and the offsets repeat what conifer was given and works out, so they have to
    // change together.
    for (let tier = 0; tier < 4; tier++) {
      const part = tier / 5;
      const at: Triple = [sin(tier * 2.4) * 0.12, 7.6 * (0.17 + part * 0.66) + 1.2, cos(tier * 2.4) * 0.12];
      // At 1.2 above a tier's foot, the 2.66 high cone has about 0.55 of its radius left, so a
      // snow cone of 0.62 lies outside it.
      tree.cone(1.9 * (1 - part * 0.8) * 0.62, 1.5, at, 0xeef6f8, { sway: part * 0.5, rough: 0.14 }, 9);
    }
    return tree;
  },
  oak: () => oak(0x82b052, 0xa6c963),
  grove: () => {
    const grove = new Sculpture();
    const birch = (height: number, leaf: number) => {
      const tree = new Sculpture();
      trunk(tree, 0.16, height * 0.75, 0xd9d2c3, { lean: 0.03 });
      tree
        .box([0.3, 0.08, 0.3], [0, height * 0.25, 0], 0x5a5148)
        .box([0.26, 0.07, 0.26], [0, height * 0.42, 0], 0x5a5148);
      crown(tree, [2.2, height * 0.5, 2.1], [0, height * 0.42, 0], leaf, 0.8);
      // Adds 20 to red and green and 10 to blue, 0x9cbc55 becoming 0xb0d05f. A leaf with a channel
      // near 0xff would carry over into the next one.
      return crown(tree, [1.5, height * 0.3, 1.5], [0.2, height * 0.72, 0.1], leaf + 0x14140a, 1);
    };
    grove.with(birch(6.6, 0x86b04f), [0, 0, 0]);
    grove.with(birch(5.4, 0x9cbc55), [1.7, 0, 1.1], 1.9);
    return grove.with(birch(4.9, 0x77a34c), [-1.5, 0, 1.2], 3.6);
  },
  ancient_canopy: () => {
    const tree = new Sculpture();
    trunk(tree, 1.05, 8.2, 0x6d4e3a, { top: 0.62, stumpM: GIANTS_STUMP_M });
    for (let root = 0; root < 6; root++) {
      const angle = (root / 6) * PI * 2;
      const at: Triple = [sin(angle) * 0.75, 1.15, cos(angle) * 0.75];
      // Tilted past a quarter turn, so the root points down: from 1.15 it drops about 1.8 over its
      // 3.6 and ends below the ground.
      tree.rod(0.4, 3.6, at, 0x6d4e3a, { turn: [2.1, angle, 0] }, 5, 0.3);
      const branch: Triple = [sin(angle) * 0.5, 6.2, cos(angle) * 0.5];
      // The two tilts together lean the branch outwards along its angle.
      tree.rod(0.26, 3.8, branch, 0x6d4e3a, { turn: [cos(angle) * 0.95, 0, -sin(angle) * 0.95] }, 5, 0.4);
      crown(
        tree,
        [4.6, 2.4, 4.6],
        [sin(angle) * 3.6, 7.6 + (root % 2) * 0.9, cos(angle) * 3.6],
        0x69a562,
        0.4,
      );
    }
    crown(tree, [6.2, 3.4, 6.2], [0, 8.6, 0], 0x7dba6c, 0.4);
    return tree
      .ball([0.5, 0.5, 0.5], [2.4, 6.3, 1.4], 0xffd98a, { glow: 1 })
      .ball([0.4, 0.4, 0.4], [-1.9, 6.6, 1.9], 0xffd98a, { glow: 1 });
  },
  jacaranda: () => {
    const tree = new Sculpture();
    trunk(tree, 0.3, 3.1, 0x6f5a55, { lean: 0.05 });
    for (let branch = 0; branch < 4; branch++) {
      const angle = branch * 1.6 + 0.4;
      const at: Triple = [0.08, 2.2, 0.08];
      tree.rod(0.13, 2.4, at, 0x6f5a55, { turn: [cos(angle) * 0.7, 0, -sin(angle) * 0.7] }, 5, 0.5);
      crown(
        tree,
        [2.9, 1.8, 2.8],
        [sin(angle) * 1.6, 3.5 + (branch % 2) * 0.5, cos(angle) * 1.6],
        0xa486d8,
        0.7,
      );
    }
    crown(tree, [3.3, 1.9, 3.2], [0, 4.5, 0], 0xbfa3ea, 0.7);
    for (let patch = 0; patch < 10; patch++) {
      // patch + 1 puts even the first 0.55 from the middle; the last lies about 1.74 out.
      const [angle, out] = [patch * 2.4, 0.55 * Math.sqrt(patch + 1)];
      tree.ball(
        [0.75, 0.07, 0.6],
        [sin(angle) * out, 0.02, cos(angle) * out],
        0xb79ae2,
        { turn: [0, angle, 0] },
        0,
      );
    }
    return tree;
  },
  cedar_pale: () => {
    const tree = new Sculpture();
    trunk(tree, 0.3, 8.4, 0x94755c, { lean: 0.01, top: 0.35 });
    for (let tier = 0; tier < 5; tier++) {
      const wide = 5.2 - tier * 0.95;
      crown(
        tree,
        [wide, 1.0, wide * 0.9],
        [sin(tier * 2) * 0.5, 2.4 + tier * 1.25, cos(tier * 2) * 0.5],
        0xa9c6a0,
        0.3 + tier * 0.1,
      );
    }
    return tree;
  },
  marsh_willow: () => {
    const tree = new Sculpture();
    trunk(tree, 0.36, 3.6, 0x6a5c46, { lean: 0.08 });
    crown(tree, [4.4, 2.1, 4.3], [0, 3.9, 0], 0x93ad57, 0.5);
    for (let strand = 0; strand < 13; strand++) {
      const angle = (strand / 13) * PI * 2;
      const out = 1.9 + (strand % 3) * 0.18;
      const long = 2.6 + (strand % 4) * 0.35;
      // Whatever its length, a strand has its top at 4.9, inside the crown, and the longest comes
      // down to 1.25.
      const at: Triple = [sin(angle) * out, 4.9 - long, cos(angle) * out];
      tree.ball(
        [0.95, long, 0.7],
        at,
        strand % 2 ? 0x86a14f : 0xa0b862,
        { sway: 1, fade: 0.2, rough: 0.1, turn: [0, angle, 0] },
        0,
      );
    }
    return tree;
  },
  basalt_tree: () => {
    const tree = new Sculpture();
    const bark = 0x463c3d;
    // Laid without trunk, so there is no sawn face. The next rod starts a little below this one's
    // leaning top, which keeps the stem joined at the bend.
    tree.rod(0.34, 2.2, [0, -0.4, 0], bark, { turn: [0.1, 0, 0.25], grain: 0.2 }, 6, 0.7);
    tree.rod(0.23, 2.4, [-0.45, 1.5, 0.15], bark, { turn: [0.1, 0, -0.5], grain: 0.2 }, 6, 0.5);
    tree.rod(0.15, 1.8, [-0.35, 1.9, 0.1], bark, { turn: [-0.5, 0, 0.9] }, 5, 0.4);
    tree.rod(0.12, 1.5, [0.35, 2.9, 0.2], bark, { turn: [0.9, 0, -0.2] }, 5, 0.4);
    crown(tree, [2.4, 1.0, 2.2], [0.75, 3.4, 0.2], 0xc8573d, 0.4);
    crown(tree, [2.0, 0.9, 1.9], [-1.6, 2.9, -0.7], 0xa8483d, 0.4);
    return crown(tree, [1.5, 0.8, 1.5], [0.5, 3.5, 1.6], 0xdf7a49, 0.5);
  },
};
