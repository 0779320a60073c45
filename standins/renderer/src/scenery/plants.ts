/*
 * Builds small plants out of a few simple shapes. PLANTS maps a kind to a function that makes a
 * new Sculpture at each call, and blade adds one bending leaf to the plant it is given. Several
 * kinds scatter their parts by turning 2.4 radians, about 137.5 degrees, from one to the next and
 * moving out with the square root of the number, which fills a round patch evenly without visible
 * spokes.
 */
import { Sculpture, type Triple } from "../shapes/Sculpture";

const { PI, sin, cos } = Math;

/** A blade or leaf that stands on its foot and bends outwards. */
export function blade(
  plant: Sculpture,
  at: Triple,
  angle: number,
  height: number,
  width: number,
  bend: number,
  colour: number,
  twoFaces = true,
): void {
  // One step outwards and half a width to the side, at right angles: for angle 0 the blade bends
  // towards +z and its foot runs along x.
  const [ox, oz] = [sin(angle), cos(angle)];
  const [sx, sz] = [oz * width * 0.5, -ox * width * 0.5];
  const tip: Triple = [at[0] + ox * bend, at[1] + height, at[2] + oz * bend];
  const left: Triple = [at[0] - sx, at[1], at[2] - sz];
  const right: Triple = [at[0] + sx, at[1], at[2] + sz];
  plant.sheet([left, right, tip], colour, { sway: 0.35, grain: 0.2 });
  // The same triangle with left and right swapped faces the other way, so the blade shows from the
  // inside as well.
  if (twoFaces) plant.sheet([right, left, tip], colour, { sway: 0.35, grain: 0.2 });
}

export const PLANTS: Record<string, () => Sculpture> = {
  flower: () => {
    const bed = new Sculpture();
    const petals = [0xf2857c, 0xf7d06a, 0xe8a8d8, 0xfaf3e4, 0x8fb6ee];
    for (let bloom = 0; bloom < 9; bloom++) {
      const angle = bloom * 2.4;
      const out = 0.24 * Math.sqrt(bloom);
      const at: Triple = [sin(angle) * out, 0, cos(angle) * out];
      const tall = 0.34 + (bloom % 3) * 0.1;
      blade(bed, at, angle, tall * 0.8, 0.1, 0.16, 0x6fa04a);
      bed.rod(0.025, tall, at, 0x6fa04a, { sway: 0.2 }, 3);
      bed.ball([0.2, 0.13, 0.2], [at[0], tall - 0.04, at[2]], petals[bloom % 5]!, { sway: 0.2 }, 0);
    }
    return bed;
  },
  fern: () => {
    const fern = new Sculpture();
    for (let leaf = 0; leaf < 9; leaf++) {
      const angle = (leaf / 9) * PI * 2;
      blade(fern, [0, 0, 0], angle, 0.6 + (leaf % 2) * 0.2, 0.26, 0.85, leaf % 2 ? 0x5f9a4c : 0x7cb257);
    }
    return fern;
  },
  shrub: () => {
    const shrub = new Sculpture();
    const leaf = { sway: 0.25, fade: 0.36, rough: 0.16 };
    shrub.ball([1.6, 1.15, 1.5], [0, -0.12, 0], 0x6b9c4a, leaf);
    return shrub.ball([1.1, 0.85, 1.1], [0.7, -0.1, 0.4], 0x83b053, leaf);
  },
  /** Nobody can pick anything from it, so it bears no berries but young leaves. */
  berry_bush: () => {
    // A fresh shrub for this bush alone, so the shoots do not end up on other shrubs.
    const bush = PLANTS.shrub!();
    for (let shoot = 0; shoot < 11; shoot++) {
      const angle = shoot * 2.4;
      const up = 0.35 + (shoot % 4) * 0.18;
      // Widest near a height of 0.5, to follow the round shrub: 0.53 gives 0.72, while 0.89 gives
      // only 0.47.
      const out = 0.74 - Math.abs(up - 0.5) * 0.7;
      blade(bush, [sin(angle) * out, up, cos(angle) * out], angle, 0.24, 0.16, 0.2, 0xa5c86a);
    }
    return bush;
  },
  reed: () => {
    const reeds = new Sculpture();
    for (let stalk = 0; stalk < 12; stalk++) {
      const angle = stalk * 2.4;
      const out = 0.19 * Math.sqrt(stalk);
      const at: Triple = [sin(angle) * out, -0.2, cos(angle) * out];
      blade(reeds, at, angle, 1.5 + (stalk % 3) * 0.3, 0.09, 0.22, stalk % 2 ? 0x9cab5a : 0x7f9a52);
      if (stalk % 3 === 0) {
        reeds.rod(0.028, 1.75, at, 0x8d9a55, { sway: 0.4 }, 3);
        // Begins at 1.35 while the stem ends at 1.55, so the head encloses the stem's tip.
        reeds.rod(0.065, 0.34, [at[0], 1.35, at[2]], 0x7a4f33, { sway: 0.4 }, 5);
      }
    }
    return reeds;
  },
  lilypad: () => {
    const pads = new Sculpture();
    for (let pad = 0; pad < 5; pad++) {
      const angle = pad * 2.4;
      const out = 0.5 * Math.sqrt(pad);
      pads.rod(
        0.36 - pad * 0.03,
        0.03,
        [sin(angle) * out, 0.04, cos(angle) * out],
        pad % 2 ? 0x5fa06a : 0x74b474,
        {},
        8,
      );
    }
    return pads
      .ball([0.3, 0.2, 0.3], [0, 0.06, 0], 0xf6b8cf, { rough: 0.2 }, 0)
      .ball([0.12, 0.16, 0.12], [0, 0.14, 0], 0xf9e08a, {}, 0);
  },
  log: () => {
    const log = new Sculpture();
    // The quarter turn lays the rod along -x, so starting at 1.45 puts its middle over the origin.
    log.rod(0.34, 2.9, [1.45, 0.3, 0], 0x8a6547, { turn: [0, 0, PI / 2], grain: 0.16 }, 8, 0.88);
    // Old and hollow: fresh wood looks as if one could take it along.
    log.rod(0.25, 0.04, [1.47, 0.3, 0], 0x3f3129, { turn: [0, 0, PI / 2] }, 8);
    log.rod(0.11, 0.7, [0.2, 0.45, 0], 0x8a6547, { turn: [0.6, 0, 0.2] }, 5, 0.7);
    return log.ball([1.5, 0.25, 0.55], [-0.4, 0.52, 0], 0x7fa04f, { rough: 0.2 });
  },
};
