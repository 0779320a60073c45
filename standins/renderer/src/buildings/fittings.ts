/*
 * Adds the shapes that a player's fittings put on a building or garden piece, and makes two pieces
 * that stand apart from that table. The functions in FITTINGS return nothing: they draw onto the
 * sculpture they are handed, so the base shape has to exist first, and their fixed offsets fit its
 * size. Fittings that differ in little but colour share awning or footing. openToMakers and cellar
 * build and return sculptures of their own, which the caller has to place.
 */
import type { RegionalFittingId } from "@brindova/content/regional/fittings";
import { Sculpture, type Triple } from "../shapes/Sculpture";
import { around, darker, INK } from "./parts";

const { PI } = Math;

const BASALT = 0x4b484f;
const GRANITE = 0xb9b4ad;
const CORAL = 0xf29a7c;
const STARLIGHT = 0xdfe6ff;
const MARSH = 0x7d8a55;

/** Four posts and a cloth over the northern half of a plot, so that the crop stays in sight. */
function awning(plot: Sculpture, cloth: number, pole: number): void {
  // The northern posts are 2 high and the others 1.65, so that the cloth can slope down towards
  // the open half.
  for (const x of [-1.75, 1.75])
    for (const z of [-1.75, -0.1]) plot.box([0.1, z < -1 ? 2 : 1.65, 0.1], [x, 0, z], pole);
  // The step of 0.62 equals the width of a strip, so the six meet without gaps, from -1.86 to
  // 1.86. A new width needs a new step and a new start.
  for (let strip = 0; strip < 6; strip++)
    plot.box([0.62, 0.05, 2], [-1.55 + strip * 0.62, 1.88, -0.9], strip % 2 ? cloth : darker(cloth, 0.84), {
      turn: [0.2, 0, 0],
      sway: 0.03,
    });
}

/** A block under a telescope, and the ring of its new glass. */
function footing(stand: Sculpture, stone: number, glass: number): void {
  // The ring lies on the line of the tube that telescope() in garden.ts leans by 0.95. Its own
  // -0.6 is about a quarter turn from that, because a rod starts upright and a ring starts facing
  // south.
  stand
    .rod(0.92, 0.42, [0, -0.28, 0], stone, { grain: 0.2 }, 7)
    .rod(0.66, 0.2, [0, 0.12, 0], darker(stone, 1.1), { grain: 0.2 }, 7)
    .ring(0.25, 0.05, [0, 1.82, 0.68], glass, { turn: [-0.6, 0, 0], glow: 1 }, 14);
}

/**
 * The flame starts 0.3 above the foot of a bowl 0.36 high, so it sits inside the rim and shows no
 * gap.
 */
const fire = (at: Triple): Sculpture =>
  new Sculpture()
    .rod(0.24, 0.36, at, BASALT, { grain: 0.2 }, 7, 1.25)
    .cone(0.17, 0.4, [at[0], at[1] + 0.3, at[2]], 0xff9a3c, { glow: 1 }, 5);

/** What players have fitted to a thing: on top of its own shape. */
export const FITTINGS: Record<RegionalFittingId, (thing: Sculpture) => void> = {
  MARSH_CANOPY: (plot) => awning(plot, MARSH, 0x5b4a3a),
  CLIFF_CANOPY: (plot) => awning(plot, 0xdbe3e6, GRANITE),
  GRANITE_WINDBREAK: (plot) => {
    // Slabs of 0.74 stand every 0.75 from -1.5 to 1.5, once along the north and once along the
    // west. The other two sides stay open.
    for (let slab = 0; slab < 5; slab++) {
      const high = 1 + (slab % 2) * 0.22;
      plot
        .box([0.74, high, 0.24], [-1.5 + slab * 0.75, -0.1, -1.98], GRANITE, { grain: 0.24 })
        .box([0.24, high, 0.74], [-1.98, -0.1, -1.5 + slab * 0.75], GRANITE, { grain: 0.24 });
    }
  },
  THERMAL_COLD_FRAME: (plot) => {
    for (const side of [-1, 1])
      plot
        .box([3.9, 0.5, 0.22], [0, 0, side * 1.86], BASALT, { grain: 0.2 })
        .box([0.22, 0.5, 3.9], [side * 1.86, 0, 0], BASALT, { grain: 0.2 })
        .box([3.4, 0.06, 0.06], [0, 0.44, side * 1.74], 0xff8a3c, { glow: 1 });
    // Over half its length of 1.9, a tilt of 0.16 lowers a bar by about 0.3, so its low end stays
    // near 0.65, above the walls of 0.5.
    for (const x of [-1.85, -0.62, 0.62, 1.85])
      plot.box([0.06, 0.06, 3.8], [x, 0.95, 0], INK.glass, { turn: [0.16, 0, 0], glow: 0.3 });
  },
  CORAL_SHADE_TRELLIS: (plot) => {
    // The heights stack: posts end at 1.6, where the beams lie, and the beams end at 1.68, where
    // the laths lie. Raise one and the others must follow.
    for (let rib = 0; rib < 4; rib++) {
      const z = -1.7 + rib * 1.13;
      for (const x of [-1.85, 1.85]) plot.rod(0.09, 1.7, [x, -0.1, z], CORAL, { grain: 0.2 }, 5);
      plot.box([3.9, 0.08, 0.1], [0, 1.6, z], CORAL, { grain: 0.2 });
    }
    for (const x of [-1.2, 0, 1.2]) plot.box([0.08, 0.07, 3.6], [x, 1.68, 0], 0xffc9ae);
    // Odd strands hang on the northern edge and even ones on the southern. Their tops reach 1.65,
    // within the beams.
    for (let kelp = 0; kelp < 8; kelp++)
      plot.box([0.14, 0.6, 0.03], [-1.7 + kelp * 0.48, 1.05, kelp % 2 ? -1.7 : 1.7], 0x6f8f4a, { sway: 0.4 });
  },
  MARSH_WAYMARK: (pole) => {
    pole
      .box([0.34, 1.5, 0.34], [0, -0.1, 0], 0x5b4a3a, { grain: 0.2 })
      .box([0.95, 0.3, 0.08], [0.3, 1.05, 0.2], MARSH, { turn: [0, 0, 0.06] })
      .ball([0.26, 0.26, 0.26], [0, 1.4, 0], 0xbfe87a, { glow: 1 }, 1);
  },
  STARLIGHT_WAYMARK: (pole) => {
    pole.rod(0.3, 0.8, [0, -0.1, 0], STARLIGHT, { grain: 0.16 }, 6, 0.7);
    // The cone starts 0.1 off the middle, because it is rolled about that point. Each angle is
    // counted from the unrolled ray: 0, 60, 120 and so on to 300 degrees.
    const ray = new Sculpture().cone(0.09, 0.55, [0, 0.1, 0], 0xfff7d6, { glow: 1 }, 4);
    for (let point = 0; point < 6; point++) pole.with(ray.rolled((point * PI) / 3), [0, 3.4, 0]);
  },
  GRANITE_LOOKOUT: (stand) => footing(stand, GRANITE, 0xffffff),
  OBSIDIAN_SURVEY_OPTIC: (stand) => footing(stand, 0x3b3448, 0xff8a3c),
  REEF_SURVEY_OPTIC: (stand) => footing(stand, CORAL, 0x7fe3e0),
  STARLIGHT_SHOALS_OPTIC: (stand) => footing(stand, STARLIGHT, 0xfff2a8),
  THERMAL_HEARTH_BENCH: (seat) => {
    // The slab ends at 1.5 to either side, so fires at 1.75 stand beyond its ends.
    for (const x of [-1.75, 1.75]) seat.with(fire([x, -0.05, 0.35]));
    seat.box([3, 0.34, 0.5], [0, -0.05, 0], BASALT, { grain: 0.2 });
  },
  THERMAL_LANTERN_HOOD: (post) => {
    post
      .cone(0.62, 0.5, [0.46, 2.15, 0], BASALT, { grain: 0.2 }, 7)
      .ring(0.5, 0.05, [0.46, 2.16, 0], 0xff8a3c, { turn: [PI / 2, 0, 0], glow: 1 }, 14);
  },
  REEF_DIFFUSER_LANTERN: (post) => {
    // The fans are set around the middle of a sculpture of their own, and the finished ring is
    // then moved to 0.46, where lantern() in garden.ts hangs its lamp.
    const fan = new Sculpture().ball([0.2, 0.62, 0.07], [0, 1.7, 0], CORAL, { glow: 0.4 }, 1);
    const ring = new Sculpture();
    around(ring, fan, 7, 0.4);
    post.with(ring, [0.46, 0, 0]);
  },
};

/** Something that is open to makers who don't own it says so: an open hand in gold over a lamp. */
export function openToMakers([width, depth]: readonly [number, number]): Sculpture {
  // Just outside the southern edge, near the western corner: a plot of 4 by 4 gives -1.65 and
  // 2.15.
  const at: Triple = [-width / 2 + 0.35, 0, depth / 2 + 0.15];
  const sign = new Sculpture()
    .box([0.12, 1.9, 0.12], [at[0], -0.2, at[2]], INK.darkTimber)
    .box([1, 0.62, 0.09], [at[0], 1.25, at[2]], INK.leaf)
    .box([1.1, 0.08, 0.11], [at[0], 1.85, at[2]], INK.gold)
    .ball([0.26, 0.24, 0.05], [at[0], 1.36, at[2] + 0.06], INK.gold, {}, 1);
  // Fingers spread from the middle one: the outermost stand 0.11 aside and lean outwards by 0.44.
  for (let finger = -2; finger <= 2; finger++)
    sign.box([0.045, 0.2, 0.04], [at[0] + finger * 0.055, 1.52, at[2] + 0.07], INK.gold, {
      turn: [0, 0, finger * -0.22],
    });
  return sign;
}

/** Leaning doors at the foot of the eastern wall, and a lit window for each floor below. */
export function cellar(depth: number, wallX: number): Sculpture {
  const hatch = new Sculpture().box([0.8, 0.75, 1.5], [wallX + 0.15, -0.4, -1.2], INK.stone, { grain: 0.16 });
  for (const z of [-1.55, -0.85])
    hatch.box([0.85, 0.08, 0.64], [wallX + 0.22, 0.42, z], INK.darkTimber, { turn: [0, 0, -0.5] });
  // At most three windows fit: a depth of 1 lights one, a depth of 5 still three, and 0 none.
  for (let floor = 0; floor < Math.min(3, depth); floor++)
    hatch.box([0.1, 0.2, 0.42], [wallX + 0.1, 0.08, 0.2 + floor * 0.62], INK.lamp, { glow: 1 });
  return hatch;
}
