/*
 * Models the head: skin with neck, ears and nose, eyes and mouth, brows, four kinds of hair and a
 * beard. `skullAt` reads the outline from one table and `onSkull` moves points out from it; the
 * caps of hair and the beard are shells built on those two. `headSkin` adds to a mesh that the
 * caller owns, while the other builders return a new one. Eyes, nose, ears and tufts sit at fixed
 * coordinates, so a change to the table does not move them.
 */
import { Flesh, type Point } from "./Flesh";

/** The skull from below the chin to the crown: height, half width, half depth, how far forward. */
// biome-ignore format: a row a line
const SKULL: readonly (readonly [y: number, across: number, deep: number, forward: number])[] = [
  [1.432, 0.030, 0.032, 0.052],
  [1.446, 0.066, 0.062, 0.044],
  [1.490, 0.103, 0.099, 0.020],
  [1.545, 0.123, 0.122, 0.006],
  [1.605, 0.131, 0.133, 0.000],
  [1.665, 0.129, 0.134, -0.006],
  [1.715, 0.108, 0.114, -0.010],
  [1.748, 0.070, 0.074, -0.012],
  [1.760, 0.012, 0.012, -0.012],
];

const SKIN = 0xe8b992;
const CHESTNUT = 0x6c3e26;

function skullAt(y: number): { across: number; deep: number; forward: number } {
  const above = Math.max(
    1,
    SKULL.findIndex(([height]) => height >= y),
  );
  // Above the crown the search finds nothing and gives row 1, so the last row is taken as `high`
  // and the clamp on `part` lands on it. Below the table the lowest row holds. At 1.5 the rows
  // 1.490 and 1.545 are blended with a part of 0.18, for a half width of about 0.107.
  const [low, high] = [SKULL[above - 1]!, SKULL[y > 1.76 ? SKULL.length - 1 : above]!];
  const part = Math.min(1, Math.max(0, (y - low[0]) / (high[0] - low[0] || 1)));
  const blend = (column: 1 | 2 | 3) => low[column] + (high[column] - low[column]) * part;
  return { across: blend(1), deep: blend(2), forward: blend(3) };
}

/** A point `out` metres above the skin; angle 0 is the face, a quarter turn the left ear. */
function onSkull(angle: number, y: number, out: number): Point {
  const { across, deep, forward } = skullAt(y);
  // Near the crown, moving outwards hardly raises the surface, so the offset goes upwards too,
  // fading in from 1.7 to 1.75: at 1.72 an `out` of 0.02 lifts by 0.008.
  const lift = y > 1.7 ? out * Math.min(1, (y - 1.7) / 0.05) : 0;
  return [Math.sin(angle) * (across + out), y + lift, forward + Math.cos(angle) * (deep + out)];
}

export function headSkin(flesh: Flesh, female: boolean): void {
  flesh.tube(
    SKULL.map(([y, across, deep, forward]) => ({
      at: [0, y, forward],
      across: across * (female && y < 1.5 ? 0.9 : 1),
      deep,
      hold: [["Head", 1]],
    })),
    SKIN,
    14,
  );
  // The shares pass from chest to head so that the neck bends gradually. Its upper ring ends
  // inside the skull, which hides the seam.
  flesh.tube(
    [
      {
        at: [0, 1.37, -0.005],
        across: female ? 0.052 : 0.062,
        deep: 0.058,
        hold: [
          ["Chest", 0.5],
          ["Neck", 0.5],
        ],
      },
      {
        at: [0, 1.47, 0.01],
        across: female ? 0.05 : 0.06,
        deep: 0.056,
        hold: [
          ["Head", 0.7],
          ["Neck", 0.3],
        ],
      },
    ],
    SKIN,
    8,
  );
  flesh.both((side) => flesh.ball([side * 0.131, 1.585, -0.008], [0.014, 0.033, 0.022], "Head", SKIN, 6, 4));
  flesh.board([0, 1.566, 0.134], [0.032, 0.05, 0.042], "Head", 0xdfa57d, 0, 0, 0.45);
}

/** Eyes and mouth, which keep their colours whatever the skin. */
export function face(female: boolean): Flesh {
  const flesh = new Flesh();
  flesh.both((side) => {
    const turn = side * 0.36;
    // The three layers reach forward to 0.1295, 0.133 and 0.135, so the dark of the eye, and then
    // its glint, stand in front of the white.
    flesh.ball([side * 0.049, 1.604, 0.117], [0.0245, 0.021, 0.0125], "Head", 0xfbf6ee, 8, 4);
    flesh.ball([side * 0.0475, 1.603, 0.1245], [0.0125, 0.0165, 0.0085], "Head", 0x3a2a26, 8, 4);
    flesh.board([side * 0.0515, 1.6105, 0.1335], [0.005, 0.006, 0.003], "Head", 0xffffff, 0, turn);
    if (female)
      flesh.board([side * 0.052, 1.625, 0.124], [0.054, 0.007, 0.012], "Head", 0x33211d, side * -0.12, turn);
  });
  const lips = female ? 0xb85a52 : 0x94493f;
  flesh.board([0, 1.5115, 0.1185], [0.03, female ? 0.011 : 0.008, 0.012], "Head", lips);
  flesh.both((side) =>
    flesh.board([side * 0.021, 1.5145, 0.1165], [0.017, 0.008, 0.012], "Head", lips, side * 0.4),
  );
  return flesh;
}

export function brows(female: boolean): Flesh {
  const flesh = new Flesh();
  return flesh.both((side) =>
    flesh.board(
      [side * 0.05, 1.648, 0.1235],
      [0.052, female ? 0.009 : 0.014, 0.014],
      "Head",
      CHESTNUT,
      side * 0.1,
      side * 0.36,
    ),
  );
}

/** Hair over the skull down to `hem`, which may differ all around; `thick` is how far it stands off. */
function cap(
  flesh: Flesh,
  hem: (angle: number) => number,
  thick: (angle: number, part: number) => number,
  top = 1.762,
  rows = 6,
): void {
  const sides = 18;
  const grid = Array.from({ length: rows + 1 }, (_, row) =>
    Array.from({ length: sides }, (_, side): Point => {
      const angle = (side / sides) * Math.PI * 2;
      const part = row / rows;
      const low = hem(angle);
      // The exponent makes the steps larger at the hem and smaller towards the crown, where the
      // skull curves most: the first of six steps covers 24% of the height instead of 17%.
      const y = low + (top - low) * part ** 0.8;
      // Below 1.575 the skull narrows to the jaw, so the hair keeps the outline of that height and
      // hangs straight down.
      const held = Math.max(1.575, y);
      const [x, , z] = onSkull(angle, held, thick(angle, part));
      return [x, y > 1.7 ? onSkull(angle, held, thick(angle, part))[1] : y, z];
    }),
  );
  flesh.skin(grid, () => ({ hold: [["Head", 1]] }), CHESTNUT);
}

/** 1 at the face, 0 at the back of the head. */
const facing = (angle: number) => (Math.cos(angle) + 1) / 2;
const between = (low: number, high: number, part: number) =>
  low + (high - low) * Math.min(1, Math.max(0, part));

export function buzzedHair(): Flesh {
  const flesh = new Flesh();
  // The clamp in `between` flattens both ends of the slope: the hem stays at 1.695 where `facing`
  // is above about 0.89, and at 1.535 where it is below about 0.15.
  cap(
    flesh,
    (angle) => between(1.535, 1.695, facing(angle) * 1.35 - 0.2),
    () => 0.008,
  );
  return flesh;
}

export function partedHair(): Flesh {
  const flesh = new Flesh();
  cap(
    flesh,
    (angle) => between(1.51, 1.69, facing(angle) * 1.5 - 0.34),
    (angle, part) => 0.014 + 0.024 * Math.sin(part * Math.PI * 0.75) + 0.008 * Math.sin(angle * 5),
  );
  flesh.ball([0.045, 1.735, 0.088], [0.085, 0.036, 0.055], "Head", CHESTNUT, 9, 5);
  flesh.ball([-0.065, 1.722, 0.078], [0.055, 0.03, 0.05], "Head", CHESTNUT, 8, 5);
  return flesh;
}

export function bunHair(): Flesh {
  const flesh = new Flesh();
  cap(
    flesh,
    (angle) => between(1.5, 1.695, facing(angle) * 1.4 - 0.26),
    (_, part) => 0.015 + 0.014 * Math.sin(part * Math.PI),
  );
  flesh.both((side) => {
    flesh.ball([side * 0.1, 1.775, -0.045], [0.064, 0.062, 0.062], "Head", CHESTNUT, 9, 6);
    flesh.ball([side * 0.118, 1.6, 0.07], [0.014, 0.05, 0.014], "Head", CHESTNUT, 6, 4);
  });
  return flesh;
}

export function longHair(): Flesh {
  const flesh = new Flesh();
  // Within about 44 degrees of the face the hem stays at 1.7, and past about 76 degrees it is down
  // at 1.24, so the face is open and the hair falls beside it.
  cap(
    flesh,
    (angle) => between(1.24, 1.7, (facing(angle) - 0.62) * 4.2),
    (angle, part) => 0.02 + 0.022 * Math.sin(Math.min(1, part * 1.3) * Math.PI) + (1 - facing(angle)) * 0.014,
    1.762,
    9,
  );
  flesh.ball([0.05, 1.728, 0.082], [0.08, 0.032, 0.05], "Head", CHESTNUT, 9, 5);
  flesh.both((side) => flesh.ball([side * 0.128, 1.47, 0.042], [0.03, 0.14, 0.036], "Head", CHESTNUT, 7, 6));
  return flesh;
}

export function beard(): Flesh {
  const flesh = new Flesh();
  const sides = 11;
  const grid = Array.from({ length: 5 }, (_, row) =>
    Array.from({ length: sides }, (_, side): Point => {
      // Dividing by `sides - 1` puts the outer columns at both ends, about 101 degrees each way.
      // The strip stays open at the back, so `skin` is told not to close its rows.
      const angle = (side / (sides - 1) - 0.5) * Math.PI * 1.12;
      // In front the upper edge stays at 1.502, just under the lips, and it climbs to 1.6 by about
      // 1.3 radians to either side.
      const high = between(1.502, 1.6, (Math.abs(angle) - 0.35) * 1.05);
      const y = between(1.405, high, row / 4);
      const [x, , z] = onSkull(
        angle,
        Math.max(1.462, y),
        0.006 + 0.021 * Math.cos(angle * 0.8) * (1 - row / 5),
      );
      return [x, y, z];
    }),
  );
  flesh.skin(grid, () => ({ hold: [["Head", 1]] }), CHESTNUT, false, false);
  flesh.both((side) =>
    flesh.ball([side * 0.024, 1.53, 0.126], [0.034, 0.011, 0.014], "Head", CHESTNUT, 7, 4),
  );
  return flesh;
}
