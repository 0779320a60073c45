/*
 * Builds a figure's bare skin and its clothes as two separate Flesh objects, so that a caller can
 * colour them apart. torso, arm, leg and skirt only return rings, each with a place, a size and
 * the bones that hold it; the garment functions pass those rings to tube and add balls and boards
 * to the Flesh they are given. The `out` of a ring function widens its rings in metres, so of two
 * layers on the same limb the one with the larger `out` lies outside. clothes picks its function
 * from WARDROBE by the outfit's name.
 */
import { Flesh, type Hold, type Ring } from "./Flesh";

export type Outfit = "Peasant" | "Ranger" | "Noble" | "Wizard";
/**
 * The ending of a bone's name. The skeleton puts L at positive x, so side 1 belongs with L and
 * side -1 with R.
 */
type End = "L" | "R";

const SKIN = 0xe8b992;

/** Height, half width, half depth and hold of the bare torso, from the hips up. */
function torso(female: boolean, out = 0): Ring[] {
  const waist = female ? 0.86 : 1;
  const hips = female ? 1.05 : 1;
  const shoulders = female ? 0.92 : 1;
  // biome-ignore format: a row a line
  const rings: [number, number, number, number, Hold][] = [
    [0.895, 0.150 * hips,      0.110, 0,      [["Hips", 1]]],
    [0.975, 0.163 * hips,      0.120, 0,      [["Hips", 1]]],
    [1.070, 0.146 * waist,     0.104, 0.002,  [["Hips", 0.35], ["Spine", 0.65]]],
    [1.150, 0.145 * waist,     0.104, 0.004,  [["Spine", 0.7], ["Chest", 0.3]]],
    [1.245, 0.166 * shoulders, 0.116, 0.008,  [["Chest", 1]]],
    [1.330, 0.180 * shoulders, 0.113, 0.002,  [["Chest", 1]]],
    [1.395, 0.158 * shoulders, 0.094, -0.004, [["Chest", 1]]],
    [1.428, 0.082,             0.072, -0.002, [["Chest", 0.7], ["Neck", 0.3]]],
  ];
  // The rings must stay in rising order and keep their places: belt takes the first one high
  // enough, and the outfits cut pieces by index, such as slice(0, 3) for the hips from 0.895 to
  // 1.07. The extra depth for a female torso meets only the ring at 1.245, which becomes 0.116 +
  // 0.012 = 0.128 deep before `out`.
  return rings.map(([y, across, deep, forward, hold]) => ({
    at: [0, y, forward],
    across: across + out,
    deep: deep + out + (female && y > 1.2 && y < 1.3 ? 0.012 : 0),
    hold,
  }));
}

/**
 * Returns the rings whose height lies between `to` and `from`, both included, from the shoulder
 * down. The cut falls on whole rings and makes no new ones: from 1.19 to 1.1 leaves just those at
 * 1.18 and 1.11. A range that holds fewer than two rings gives a tube no length.
 */
function arm(side: 1 | -1, end: End, female: boolean, out: number, from = 1.405, to = 0.895): Ring[] {
  const inward = female ? 0.016 : 0;
  const upper: Hold = [[`UpperArm_${end}`, 1]];
  const lower: Hold = [[`LowerArm_${end}`, 1]];
  // biome-ignore format: a row a line
  const rings: [number, number, number, Hold][] = [
    [1.405, 0.176, 0.030, [["Chest", 0.5], [`UpperArm_${end}`, 0.5]]],
    [1.375, 0.197, 0.054, [["Chest", 0.25], [`UpperArm_${end}`, 0.75]]],
    [1.300, 0.222, 0.058, upper],
    [1.180, 0.238, 0.049, upper],
    [1.110, 0.246, 0.045, [[`UpperArm_${end}`, 0.5], [`LowerArm_${end}`, 0.5]]],
    [1.040, 0.251, 0.045, lower],
    [0.950, 0.259, 0.038, lower],
    [0.895, 0.263, 0.033, lower],
  ];
  return rings
    .filter(([y]) => y <= from && y >= to)
    .map(([y, x, thick, hold]) => ({
      at: [side * (x - inward), y, 0],
      across: thick * (female ? 0.88 : 1) + out,
      deep: thick * (female ? 0.88 : 1) + out,
      hold,
    }));
}

/**
 * Cuts whole rings as arm does, but takes the lower limit before the upper one. With 0.42 and 0.5
 * it returns the rings at 0.49 and 0.42.
 */
function leg(side: 1 | -1, end: End, out: number, to = 0.1, from = 0.93): Ring[] {
  const upper: Hold = [[`UpperLeg_${end}`, 1]];
  const lower: Hold = [[`LowerLeg_${end}`, 1]];
  // biome-ignore format: a row a line
  const rings: [number, number, number, Hold][] = [
    [0.930, 0.080, 0.080, [["Hips", 0.6], [`UpperLeg_${end}`, 0.4]]],
    [0.860, 0.084, 0.084, [["Hips", 0.2], [`UpperLeg_${end}`, 0.8]]],
    [0.705, 0.088, 0.077, upper],
    [0.550, 0.091, 0.063, upper],
    [0.490, 0.092, 0.059, [[`UpperLeg_${end}`, 0.5], [`LowerLeg_${end}`, 0.5]]],
    [0.420, 0.093, 0.059, lower],
    [0.300, 0.094, 0.058, lower],
    [0.180, 0.095, 0.046, lower],
    [0.100, 0.095, 0.042, [[`LowerLeg_${end}`, 0.6], [`Foot_${end}`, 0.4]]],
  ];
  return rings
    .filter(([y]) => y <= from && y >= to)
    .map(([y, x, thick, hold]) => ({ at: [side * x, y, 0], across: thick + out, deep: thick + out, hold }));
}

/** A skirt hangs from the hips and follows both legs a little. */
function skirt(from: number, to: number, flare: number, female: boolean, colour: number, back = 0): Ring[] {
  const rows = 5;
  return Array.from({ length: rows }, (_, row) => {
    // Runs from 0 at the top row to 1 at the hem, so the rows are evenly spaced: from 1.06 down to
    // 0.14 they lie at 1.06, 0.83, 0.6, 0.37 and 0.14.
    const part = row / (rows - 1);
    // The pull of the legs grows towards the hem, where the hips keep 0.38 of the hold. At the top
    // row it is 0, so the waist moves with the hips alone.
    const follow = part * 0.62;
    return {
      at: [0, from + (to - from) * part, -back * part],
      across: (female ? 0.146 : 0.158) + (female ? 0.03 : 0.012) * Math.min(1, part * 3) + flare * part,
      deep: 0.116 + 0.01 * part + flare * 0.85 * part,
      hold: (x: number): Hold => {
        // Shares the pull between the legs by the point's place across the body: all to the right
        // at x = -0.1 or beyond, half each in the middle, all to the left from x = 0.1. At the
        // hem, x = 0.05 gives 0.75, hence 0.38 hips, 0.465 left and 0.155 right; the three shares
        // add up to 1 at any x.
        const left = Math.min(1, Math.max(0, x / 0.2 + 0.5));
        return [
          ["Hips", 1 - follow],
          ["UpperLeg_L", follow * left],
          ["UpperLeg_R", follow * (1 - left)],
        ];
      },
      colour,
    };
  });
}

function hands(flesh: Flesh, female: boolean): void {
  const small = female ? 0.9 : 1;
  flesh.both((side, end) => {
    // The female hand moves inward by the same 0.016 as the rings in arm. Change both together, or
    // the hand no longer meets the wrist.
    const x = side * (0.268 - (female ? 0.016 : 0));
    flesh.ball([x, 0.835, 0.004], [0.026 * small, 0.062 * small, 0.042 * small], `Hand_${end}`, SKIN, 7, 5);
    flesh.ball([x - side * 0.012, 0.855, 0.042], [0.014, 0.032, 0.015], `Hand_${end}`, SKIN, 6, 4);
  });
}

function boots(flesh: Flesh, top: number, colour: number, sole: number, cuff?: number): void {
  flesh.both((side, end) => {
    const x = side * 0.095;
    flesh.tube(leg(side, end, 0.021, 0.1, top), colour, 8);
    // The cuff is the top two rings of the boot, made 0.011 wider than the shaft. The reach of
    // 0.13 has to span two rings of leg: a top of 0.42 finds those at 0.42 and 0.3, a top of 0.5
    // those at 0.49 and 0.42.
    if (cuff !== undefined) {
      flesh.tube(leg(side, end, 0.032, top - 0.13, top).slice(0, 2), cuff, 8);
    }
    flesh.ball([x, 0.07, 0.045], [0.052, 0.062, 0.128], `Foot_${end}`, colour, 9, 6);
    flesh.board([x, 0.014, 0.045], [0.094, 0.028, 0.235], `Foot_${end}`, sole);
  });
}

function belt(flesh: Flesh, y: number, colour: number, buckle: number, female: boolean): void {
  // Takes the lowest torso ring that is no more than 0.01 below `y`; for 1.045 that is the ring at
  // 1.07. No ring lies above 1.428, so a `y` over 1.438 finds nothing and the next lines throw.
  const around = torso(female, 0.016).find((ring) => ring.at[1] >= y - 0.01)!;
  // Both edges of the band copy that one ring, size and hold included, and differ only in height.
  // The band is therefore straight, 0.044 high and open at its ends.
  flesh.tube(
    [y - 0.022, y + 0.022].map((height) => ({ ...around, at: [0, height, around.at[2]] as const })),
    colour,
    12,
    false,
  );
  flesh.board([0, y, around.at[2] + around.deep + 0.004], [0.05, 0.044, 0.014], "Hips", buckle);
}

/** What an outfit leaves bare; head and neck are not part of it. */
export function bareSkin(outfit: Outfit, female: boolean): Flesh {
  const flesh = new Flesh();
  hands(flesh, female);
  // The other outfits cover arms and legs or hide them under a robe, so only the hands are needed.
  if (outfit !== "Peasant") return flesh;
  flesh.both((side, end) => {
    // Skin starts one ring inside the cloth: the arm at 1.18 while the Peasant's sleeve ends at
    // 1.11, and the leg at 0.49 while the trousers end at 0.42. Shorten a sleeve or trouser leg
    // past that and a gap opens.
    flesh.tube(arm(side, end, female, 0, 1.19), SKIN, 8);
    flesh.tube(leg(side, end, 0, 0.1, 0.5), SKIN, 8);
    flesh.ball([side * 0.095, 0.048, 0.045], [0.045, 0.047, 0.12], `Foot_${end}`, SKIN, 8, 5);
  });
  return flesh;
}

export function clothes(outfit: Outfit, female: boolean): Flesh {
  const flesh = new Flesh();
  WARDROBE[outfit](flesh, female);
  return flesh;
}

/**
 * The Record type makes the compiler ask for a function for each Outfit.
 */
const WARDROBE: Record<Outfit, (flesh: Flesh, female: boolean) => void> = {
  /** Washed ashore: linen, short trousers, a coral scarf and a rope for a belt. */
  Peasant(flesh, female) {
    const linen = 0xf3e6cb;
    const trousers = female ? 0x4f8f8b : 0x3f7f8c;
    flesh.tube(torso(female, 0.012), linen, 12);
    flesh.both((side, end) => {
      flesh.tube(arm(side, end, female, 0.013, 1.41, 1.1), linen, 9);
      // The hem covers the last two rings of the sleeve and stands 0.008 outside it, which keeps
      // it in sight.
      flesh.tube(arm(side, end, female, 0.021, 1.19, 1.1), 0xe2d0ac, 9);
      flesh.tube(leg(side, end, 0.016, 0.42), trousers, 9);
      flesh.tube(leg(side, end, 0.024, 0.42, 0.5), 0x356e79, 9);
      flesh.board([side * 0.095, 0.01, 0.045], [0.094, 0.02, 0.235], `Foot_${end}`, 0x9a6b42);
      flesh.board([side * 0.095, 0.082, 0.075], [0.098, 0.018, 0.04], `Foot_${end}`, 0x9a6b42);
    });
    // At 0.017 against 0.012 for the linen, the three lowest rings cover the shirt over the hips.
    flesh.tube(torso(female, 0.017).slice(0, 3), trousers, 12);
    if (female) flesh.tube(skirt(1.04, 0.62, 0.075, true, 0x4f8f8b), 0x4f8f8b, 14, false);
    scarf(flesh, 0xe4694f);
    belt(flesh, 1.045, 0xd9b679, 0xc79a58, female);
  },

  /** For long ways: a moss tunic, leather across the chest, a pouch and stout boots. */
  Ranger(flesh, female) {
    const moss = 0x6e9450;
    const leather = 0x8a5b38;
    flesh.tube(torso(female, 0.013), moss, 12);
    flesh.tube(skirt(1.05, 0.76, 0.045, female, moss), moss, 14, false);
    // The rings from 1.15 to 1.395, 0.011 outside the tunic, with the ends left open.
    flesh.tube(torso(female, 0.024).slice(3, 7), leather, 12, false);
    flesh.both((side, end) => {
      flesh.tube(arm(side, end, female, 0.014, 1.41, 0.94), 0xe9dcb8, 9);
      // Starts at 1.04, above the sleeve's last ring at 0.95, so that the two overlap.
      flesh.tube(arm(side, end, female, 0.02, 1.04, 0.895), leather, 9);
      flesh.tube(leg(side, end, 0.012, 0.18), 0x6a5a48, 9);
      flesh.ball([side * 0.185, 1.385, 0], [0.062, 0.04, 0.075], "Chest", leather, 8, 5);
    });
    boots(flesh, 0.42, 0x71482d, 0x3c2a20, 0xa9774a);
    belt(flesh, 1.045, 0x5b3a26, 0xe0b65a, female);
    flesh.board([0.15, 0.985, 0.07], [0.075, 0.09, 0.06], "Hips", 0xa26d40);
    scarf(flesh, 0xe5a63c);
  },

  /** A captain's taste: a long blue coat with gold, a white neckcloth and high boots. */
  Noble(flesh, female) {
    const coat = 0x35588f;
    const gold = 0xeabf5c;
    flesh.tube(torso(female, 0.02), coat, 12);
    // The last argument pushes the rows backwards step by step, up to 0.03 at the hem.
    flesh.tube(skirt(1.06, 0.54, 0.085, female, coat, 0.03), coat, 14, false);
    flesh.board([0, 1.19, 0.134], [0.1, 0.3, 0.034], "Chest", 0xf6efdf, 0, 0, 1.1);
    flesh.ball([0, 1.405, 0.085], [0.05, 0.045, 0.036], "Chest", 0xffffff, 8, 5);
    flesh.both((side, end) => {
      flesh.board([side * 0.058, 1.195, 0.144], [0.017, 0.31, 0.02], "Chest", gold);
      flesh.tube(arm(side, end, female, 0.018, 1.41, 0.94), coat, 9);
      flesh.tube(arm(side, end, female, 0.027, 1.0, 0.895), gold, 9);
      flesh.ball([side * 0.19, 1.4, 0], [0.068, 0.022, 0.07], "Chest", gold, 9, 4);
      flesh.tube(leg(side, end, 0.01, 0.3), 0xe9e0cf, 9);
    });
    boots(flesh, 0.5, 0x3d2f33, 0x241b1e, 0x574249);
    belt(flesh, 1.06, 0x7c3a35, gold, female);
  },

  /** Read by lamplight: a plum robe, a mustard stole with tassels, wide sleeves. */
  Wizard(flesh, female) {
    const robe = 0x774d8f;
    const stole = 0xe9b04a;
    flesh.tube(torso(female, 0.02), robe, 12);
    flesh.tube(skirt(1.06, 0.14, 0.105, female, robe), robe, 16, false);
    flesh.tube(skirt(1.06, 0.14, 0.111, female, stole).slice(4), stole, 16, false);
    flesh.both((side, end) => {
      // All eight rings, shoulder to wrist. The row number widens them below, by nothing at the
      // shoulder and by 0.042 across and 0.063 deep at the wrist, so a change in the number of
      // rings also changes the width of the opening.
      const sleeve = arm(side, end, female, 0.02, 1.41, 0.895);
      flesh.tube(
        sleeve.map((ring, row) => ({
          ...ring,
          across: ring.across + row * 0.006,
          deep: ring.deep + row * 0.009,
        })),
        robe,
        10,
      );
      // Only the place across and the hold of the wrist ring are used. The trim's own size, 0.1 by
      // 0.12, must stay just larger than the widened sleeve end, which is 0.095 by 0.116 on the
      // male figure.
      const cuff = sleeve.at(-1)!;
      flesh.tube(
        [0, 0.024].map((up) => ({ ...cuff, at: [cuff.at[0], 0.89 + up, 0], across: 0.1, deep: 0.12 })),
        stole,
        10,
      );
      flesh.board([side * 0.075, 1.2, 0.135], [0.056, 0.42, 0.018], "Chest", stole, side * 0.05);
      flesh.board([side * 0.086, 0.94, 0.152], [0.056, 0.16, 0.016], "Hips", stole);
    });
    flesh.tube(
      torso(female, 0.03)
        .slice(6)
        .map((ring) => ({ ...ring, across: ring.across + 0.012 })),
      stole,
      12,
      false,
    );
    belt(flesh, 1.06, 0x4a2f5e, 0x8fd8d2, female);
    boots(flesh, 0.18, 0x4a3446, 0x2c2029);
  },
};

function scarf(flesh: Flesh, colour: number): void {
  // The same shares as the top ring of torso, so that the scarf moves with the collar beneath it.
  const hold: Hold = [
    ["Chest", 0.7],
    ["Neck", 0.3],
  ];
  flesh.tube(
    [
      { at: [0, 1.385, 0.006], across: 0.106, deep: 0.1, hold },
      { at: [0, 1.412, 0.008], across: 0.112, deep: 0.106, hold },
      { at: [0, 1.446, 0.006], across: 0.08, deep: 0.08, hold },
    ],
    colour,
    10,
  );
  flesh.board([0.012, 1.33, 0.122], [0.075, 0.12, 0.014], "Chest", colour, 0.2, 0, 0.6);
}
