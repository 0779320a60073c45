/*
 * Holds a builder for each design that can be pictured, which takes three colours and returns new
 * sculptures on each call. StudioPicture looks a builder up by the request's target, gives every
 * sculpture its own mesh and lays the texture of the same index on it. Moving a shape from one
 * sculpture to another, or reordering them, therefore changes which picture covers it.
 */
import { Sculpture, type Triple } from "../shapes/Sculpture";

/** The parts of a design, in the order of its textures. The colours are given by the design. */
export type StudioParts = readonly Sculpture[];

type Colours = readonly [main: number, accent: number, trim: number];

const { PI, sin, cos } = Math;

// biome-ignore format: each object reads as one paragraph
export const STUDIO_OBJECTS: Record<string, (colours: Colours) => StudioParts> = {
  LANTERN: ([main, accent, trim]) => [
    new Sculpture()
      .box([1.2, 0.14, 1.2], [0, 0, 0], main).box([0.8, 0.2, 0.8], [0, 0.14, 0], trim)
      .box([0.1, 1.1, 0.1], [0.42, 0.3, 0.42], main).box([0.1, 1.1, 0.1], [-0.42, 0.3, 0.42], main)
      .box([0.1, 1.1, 0.1], [0.42, 0.3, -0.42], main).box([0.1, 1.1, 0.1], [-0.42, 0.3, -0.42], main)
      .hip([1.3, 0.55, 1.3], [0, 1.4, 0], main, {}, 0.25).ring(0.2, 0.04, [0, 2.1, 0], trim),
    new Sculpture().box([0.78, 1.06, 0.78], [0, 0.32, 0], accent, { glow: 0.9 }),
  ],
  BENCH: ([main, accent, trim]) => [
    new Sculpture().box([2.6, 0.1, 0.24], [0, 0.62, -0.28], main).box([2.6, 0.1, 0.24], [0, 0.62, 0], main).box([2.6, 0.1, 0.24], [0, 0.62, 0.28], main)
      .box([2.6, 0.24, 0.08], [0, 0.95, -0.46], main, { turn: [-0.15, 0, 0] }).box([2.6, 0.24, 0.08], [0, 1.28, -0.52], accent, { turn: [-0.15, 0, 0] }),
    new Sculpture().box([0.14, 0.62, 0.8], [-1.1, 0, 0], trim).box([0.14, 0.62, 0.8], [1.1, 0, 0], trim).box([0.12, 0.9, 0.1], [-1.1, 0.62, -0.42], trim, { turn: [-0.15, 0, 0] }).box([0.12, 0.9, 0.1], [1.1, 0.62, -0.42], trim, { turn: [-0.15, 0, 0] }),
  ],
  FLOWERBOX: ([main, accent, trim]) => {
    const blossoms = new Sculpture();
    for (let bloom = 0; bloom < 14; bloom++) {
      // Two rows of seven: bloom 9 is third in the second row, at x -1 + 2 * 0.33 = -0.34 and z
      // 0.2.
      const at: Triple = [-1 + (bloom % 7) * 0.33, 0.68, bloom < 7 ? -0.18 : 0.2];
      blossoms.ball([0.36, 0.34, 0.36], at, trim, {}, 1).ball([0.26, 0.2, 0.26], [at[0], 0.96, at[2]], accent, {}, 1);
    }
    return [new Sculpture().box([2.5, 0.75, 0.95], [0, 0, 0], main).box([2.62, 0.1, 1.07], [0, 0.7, 0], main), blossoms];
  },
  PENNANT: ([main, accent, trim]) => {
    // The cloth is laid twice, the second time with its corners reversed, so that it has a face to
    // either side. The list is copied first because reverse changes an array in place. The stripe
    // lies 0.02 in front to keep out of the banner's plane.
    const banner: Triple[] = [[0, 2.6, 0], [0, 1.5, 0], [2, 2.05, 0]];
    const stripe: Triple[] = [[0, 2.15, 0.02], [0, 1.95, 0.02], [1.6, 2.05, 0.02]];
    return [
      new Sculpture().sheet(banner, main).sheet([...banner].reverse(), main).sheet(stripe, accent),
      new Sculpture().rod(0.07, 2.9, [0, 0, 0], trim, {}, 8).rod(0.4, 0.2, [0, 0, 0], trim, {}, 9, 0.7).ball([0.2, 0.2, 0.2], [0, 2.85, 0], accent),
    ];
  },
  POND: ([main, accent, trim]) => {
    const rim = new Sculpture();
    for (let stone = 0; stone < 14; stone++) rim.ball([0.55, 0.42, 0.5], [sin((stone / 14) * PI * 2) * 1.3, 0, cos((stone / 14) * PI * 2) * 1.3], stone % 3 ? main : trim, { rough: 0.2 });
    return [rim, new Sculpture().rod(1.25, 0.14, [0, 0, 0], accent, {}, 20)];
  },
  TELESCOPE: ([main, accent, trim]) => {
    const tripod = new Sculpture();
    for (let leg = 0; leg < 3; leg++) {
      // The same angle places a foot and tilts its leg inwards. A leg of 1.6 tilted by 0.38
      // reaches 1.6 * sin(0.38) = 0.59 towards the middle, so the three nearly meet above it.
      const angle = (leg / 3) * PI * 2;
      tripod.rod(0.06, 1.6, [sin(angle) * 0.6, 0, cos(angle) * 0.6], trim, { turn: [-cos(angle) * 0.38, 0, sin(angle) * 0.38] }, 6);
    }
    // The accent ring must follow the tube: 1.9 long and tilted by 0.95 from y 1.1 and z -0.75, it
    // ends near y 2.2 and z 0.8.
    return [new Sculpture().rod(0.2, 1.9, [0, 1.1, -0.75], main, { turn: [0.95, 0, 0] }, 14, 1.3).rod(0.29, 0.16, [0, 2.17, 0.75], accent, { turn: [0.95, 0, 0] }, 14), tripod];
  },
  // The corners of the two gables run in opposite directions so that each faces outwards. The
  // windows keep their own colour, whatever the design asks for.
  CABIN: ([main, accent, trim]) => [
    new Sculpture().box([2.4, 1.3, 2], [0, 0, 0], main).sheet([[1.2, 1.3, 1], [1.2, 1.3, -1], [1.2, 2.2, 0]], main).sheet([[-1.2, 1.3, -1], [-1.2, 1.3, 1], [-1.2, 2.2, 0]], main),
    new Sculpture().box([2.8, 0.1, 1.55], [0, 1.68, 0.6], accent, { turn: [0.73, 0, 0] }).box([2.8, 0.1, 1.55], [0, 1.68, -0.6], accent, { turn: [-0.73, 0, 0] }),
    new Sculpture().box([0.5, 0.95, 0.08], [0, 0, 1], trim).box([0.12, 1.3, 0.12], [-1.2, 0, 1], trim).box([0.12, 1.3, 0.12], [1.2, 0, 1], trim).box([2.9, 0.1, 0.16], [0, 2.22, 0], trim),
    new Sculpture().box([0.42, 0.42, 0.06], [-0.72, 0.55, 1], 0xffd98f, { glow: 0.9 }).box([0.42, 0.42, 0.06], [0.72, 0.55, 1], 0xffd98f, { glow: 0.9 }),
  ],
  PLOT_DRESS: ([main, accent, trim]) => {
    const border = new Sculpture();
    for (let stone = 0; stone < 20; stone++) {
      const along = -1.35 + (stone % 5) * 0.675;
      // Five stones to a side: stone 12 is the third on side 2, at x -1.4 and z -1.35 + 2 * 0.675
      // = 0.
      const side = Math.floor(stone / 5);
      const at: Triple = side < 2 ? [along, 0.05, side ? 1.4 : -1.4] : [side === 2 ? -1.4 : 1.4, 0.05, along];
      border.ball([0.5, 0.3, 0.4], at, accent, { rough: 0.2 });
    }
    // The crossing strips are 0.15 high against 0.12 for the ground, so they show above it.
    return [border, new Sculpture().box([2.8, 0.12, 2.8], [0, 0, 0], main), new Sculpture().box([0.7, 0.15, 2.8], [0, 0, 0], trim).box([2.8, 0.15, 0.7], [0, 0, 0], trim)];
  },
};
