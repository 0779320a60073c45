/*
 * Builds a dragon as separate sculptures: body with legs, neck with head, tail, one wing at a
 * time, and a collar. One row of DRAGONS feeds them all and joins the measures from DRAGON_BUILDS
 * with colours and a crest. Every piece takes bulk into account, but only the body and the tail
 * stretch with long. The front is +z throughout, so the tail runs towards -z. Each call fills a
 * new Sculpture and returns it, and no call depends on another.
 */
import { DRAGON_BUILDS, type DragonBuild } from "@brindova/content/dragons/bodies";
import { Sculpture, type Triple } from "../shapes/Sculpture";

const { PI } = Math;

export interface DragonPlan extends DragonBuild {
  hide: number;
  belly: number;
  /** Spines, horns and wing bones. */
  horn: number;
  membrane: number;
  /** Fins, cracks or frost that shine. */
  spark: number;
  /**
   * Decides more than the head: fins also give the back glowing spines in the spark colour, and
   * plates widen those spines from 0.13 to 0.24, shorten the horns to 0.44 and stop the tail fin's
   * glow.
   */
  crest: "fins" | "horns" | "antlers" | "frill" | "plates";
}

// biome-ignore format: a row a line
export const DRAGONS: Record<string, DragonPlan> = {
  tideglow:    { ...DRAGON_BUILDS.tideglow,    hide: 0x4fb3b0, belly: 0xf4e6c3, horn: 0xf7f1e0, membrane: 0x9fe3d6, spark: 0xb8fff0, crest: "fins" },
  brinecrest:  { ...DRAGON_BUILDS.brinecrest,  hide: 0x8a8f9c, belly: 0xcfc7b5, horn: 0xe6ddca, membrane: 0xb9735c, spark: 0xffc98a, crest: "horns" },
  siltcoil:    { ...DRAGON_BUILDS.siltcoil,    hide: 0x4a7f7a, belly: 0xa9c7a0, horn: 0x7fb5a0, membrane: 0x7fd0c0, spark: 0x8ff0e0, crest: "fins" },
  bramblehide: { ...DRAGON_BUILDS.bramblehide, hide: 0x7a8a4a, belly: 0xc4b581, horn: 0x6d4f37, membrane: 0x9fb056, spark: 0xe6f08a, crest: "frill" },
  shaleback:   { ...DRAGON_BUILDS.shaleback,   hide: 0x9a8f80, belly: 0xbdb19c, horn: 0x6f675e, membrane: 0x9a8f80, spark: 0xffb56b, crest: "plates" },
  windvane:    { ...DRAGON_BUILDS.windvane,    hide: 0x7f97b8, belly: 0xe9eef4, horn: 0xdfe8f2, membrane: 0xbcd3ea, spark: 0xe6f6ff, crest: "fins" },
  cinderwake:  { ...DRAGON_BUILDS.cinderwake,  hide: 0x4a4042, belly: 0x8a4c3c, horn: 0x2f2a2c, membrane: 0xd2603a, spark: 0xff8a3c, crest: "horns" },
  rimevane:    { ...DRAGON_BUILDS.rimevane,    hide: 0xb9c8d6, belly: 0xf2f6fa, horn: 0x8f7a66, membrane: 0xdcecf6, spark: 0xc8f2ff, crest: "antlers" },
  ironjaw:     { ...DRAGON_BUILDS.ironjaw,     hide: 0xa4793f, belly: 0xd6b27c, horn: 0x5c4a3a, membrane: 0x80503a, spark: 0xffd27a, crest: "horns" },
  gloomveil:   { ...DRAGON_BUILDS.gloomveil,   hide: 0xe2dccb, belly: 0xf5f1e6, horn: 0x8c8476, membrane: 0xc2bccb, spark: 0xd6c8ff, crest: "plates" },
};

/**
 * Surface options for the skin of body, neck and tail. Their builders rename the plan's hide to
 * colour, since a local called hide would cover this object.
 */
const hide = { fade: 0.24, rough: 0.07, grain: 0.09 };

/** Body and legs; looks south, its feet on the ground. */
export function dragonBody({
  hide: colour,
  belly,
  horn,
  spark,
  legs,
  long,
  bulk,
  crest,
}: DragonPlan): Sculpture {
  const dragon = new Sculpture();
  const up = legs === 0 ? 0.25 : 0.78;
  dragon.ball([1.0 * bulk, 0.98 * bulk, 2.2 * long], [0, up, 0], colour, hide);
  dragon.ball([0.74 * bulk, 0.6 * bulk, 1.8 * long], [0, up - 0.05, 0.06], belly, { fade: 0.14 });
  for (let spine = 0; spine < 6; spine++) {
    const along = (0.8 - spine * 0.32) * long;
    // The height follows an ellipse that reaches 1.12 * long to either side, so the spines stand
    // on the curved back. The first, at 0.8, gets sqrt(1 - 0.51) = 0.70 and rises 0.66 * bulk
    // above up; the two nearest the middle rise 0.93 * bulk. The 0.1 keeps the root real should a
    // spine be set beyond the ellipse.
    const high = up + 0.94 * bulk * Math.sqrt(Math.max(0.1, 1 - (along / (1.12 * long)) ** 2));
    const size = crest === "plates" ? 0.24 : 0.13;
    dragon.cone(
      size,
      0.34,
      [0, high - 0.1, along],
      crest === "fins" ? spark : horn,
      { turn: [-0.5, 0, 0], glow: crest === "fins" ? 0.6 : 0 },
      4,
    );
  }
  // One row stands for a pair of legs, as the loop below mirrors x. Any count other than 2 or 4
  // gives none.
  const places: readonly (readonly [number, number])[] =
    legs === 4
      ? [
          [0.42, 0.68],
          [0.42, -0.66],
        ]
      : legs === 2
        ? [[0.4, 0.0]]
        : [];
  for (const [x, z] of places) {
    for (const side of [-1, 1]) {
      const at: Triple = [side * x * bulk, 0.42, z * long];
      dragon.ball([0.42 * bulk, 0.86, 0.56 * bulk], at, colour, {
        ...hide,
        turn: [z > 0 ? -0.2 : 0.3, 0, 0],
      });
      dragon.rod(0.13 * bulk, 0.62, [at[0], 0, at[2] + 0.04], colour, { turn: [0.08, 0, 0] }, 6);
      dragon.ball([0.3 * bulk, 0.16, 0.44], [at[0], 0, at[2] + 0.14], colour, hide);
      for (const claw of [-0.09, 0, 0.09])
        dragon.cone(0.04, 0.15, [at[0] + claw * bulk, 0.05, at[2] + 0.33], horn, { turn: [PI / 2, 0, 0] }, 4);
    }
  }
  return dragon;
}

/** Neck and head, from the shoulders on. */
export function dragonHead({ hide: colour, belly, horn, spark, bulk, crest }: DragonPlan): Sculpture {
  const neck = new Sculpture();
  for (let part = 0; part < 7; part++) {
    const size = (0.7 - part * 0.05) * bulk;
    // Seven overlapping balls shrink from 0.7 to 0.4 times bulk while they climb to y 0.77 and z
    // 0.89, just short of the fixed head point below. Another step or count can part the neck from
    // the head.
    const at: Triple = [0, part * 0.185 - 0.34, part * 0.155 - 0.04];
    neck.ball([size, size * 1.05, size], at, colour, hide);
    neck.ball([size * 0.66, size * 0.8, size * 0.7], [0, at[1] - 0.04, at[2] + size * 0.24], belly, {
      fade: 0.1,
    });
  }
  const head: Triple = [0, 0.96, 1.14];
  neck.ball([0.56, 0.48, 0.68], [0, head[1], head[2] - 0.12], colour, hide);
  neck
    .ball([0.38, 0.28, 0.62], [0, head[1] + 0.02, head[2] + 0.28], colour, hide)
    .ball([0.34, 0.16, 0.56], [0, head[1] - 0.06, head[2] + 0.26], belly, {});
  for (const side of [-1, 1]) {
    neck.ball([0.13, 0.17, 0.13], [side * 0.215, head[1] + 0.24, head[2] + 0.1], 0xfff3c9, { glow: 0.5 });
    neck.ball([0.055, 0.13, 0.07], [side * 0.262, head[1] + 0.26, head[2] + 0.15], 0x1c1a22, { grain: 0 }, 0);
    neck.ball([0.06, 0.05, 0.06], [side * 0.09, head[1] + 0.23, head[2] + 0.54], 0x2f2a30, {}, 0);
    const root: Triple = [side * 0.17, head[1] + 0.38, head[2] - 0.2];
    if (crest === "antlers") {
      // The tines go out by 0.5, 0.85 and -0.3 per unit, about the direction this turn gives the
      // beam, so they sit on it at 0.3 and 0.52 of its 0.75. A new turn needs new factors.
      neck.rod(0.045, 0.75, root, horn, { turn: [-0.35, 0, side * -0.5] }, 5, 0.5);
      for (const tine of [0.3, 0.52])
        neck.rod(
          0.03,
          0.32,
          [root[0] + side * tine * 0.5, root[1] + tine * 0.85, root[2] - tine * 0.3],
          horn,
          { turn: [0.5, 0, side * -0.3] },
          4,
          0.4,
        );
    } else if (crest === "frill" || crest === "fins") {
      for (let rib = 0; rib < 4; rib++) {
        const tip: Triple = [side * (0.52 - rib * 0.05), head[1] + 0.62 - rib * 0.24, head[2] - 0.55];
        // Equals the tip of the following rib (0.62 - 0.24 = 0.38 and 0.52 - 0.05 = 0.47), so the
        // four triangles join into one fan around base.
        const next: Triple = [side * (0.47 - rib * 0.05), head[1] + 0.38 - rib * 0.24, head[2] - 0.55];
        const base: Triple = [side * 0.2, head[1] + 0.22, head[2] - 0.1];
        neck.sheet([base, tip, next], spark, { glow: 0.4 }).sheet([base, next, tip], spark, { glow: 0.4 });
      }
    } else
      neck.cone(0.085, crest === "plates" ? 0.44 : 0.66, root, horn, { turn: [-1.0, 0, side * -0.25] }, 5);
  }
  return neck;
}

/** The tail, from the hips back. */
export function dragonTail({ hide: colour, horn, spark, long, bulk, crest }: DragonPlan): Sculpture {
  const tail = new Sculpture();
  const parts = Math.round(6 * long);
  for (let part = 0; part < parts; part++) {
    // With long at 1 there are 6 parts, and the last measures 0.6 * (1 - 5 / 6.6), about 0.15
    // times bulk. Parts lie 0.46 apart but are 0.72 long, so they overlap.
    const size = 0.6 * bulk * (1 - part / (parts + 0.6));
    tail.ball([size, size, 0.72], [0, -size / 2 - part * 0.05, -0.2 - part * 0.46], colour, hide);
    if (part % 2 === 0)
      tail.cone(
        0.08,
        0.22,
        [0, size / 2 - part * 0.05 - 0.06, -0.2 - part * 0.46],
        horn,
        { turn: [-0.6, 0, 0] },
        4,
      );
  }
  // Inside the last part, or the fin would float behind it.
  const end: Triple = [0, 0.05 - parts * 0.05, 0.2 - parts * 0.46];
  for (const side of [-1, 1]) {
    const fin: Triple[] = [end, [side * 0.46, end[1] + 0.1, end[2] - 0.55], [0, end[1], end[2] - 0.85]];
    const glow = crest === "plates" ? 0 : 0.4;
    tail.sheet(fin, spark, { glow }).sheet([...fin].reverse(), spark, { glow });
  }
  return tail;
}

/** The left wing, spread along +x from its shoulder. */
export function dragonWing({ membrane, horn, bulk }: DragonPlan, side: 1 | -1): Sculpture {
  const wing = new Sculpture();
  const shoulder: Triple = [0, 0, 0];
  const wrist: Triple = [side * 1.25, 0.34, 0.34];
  // The order matters, from the outermost tip back to the body: the membrane joins neighbours, the
  // first four get a bone, and index 3 is where the panels change their root.
  const tips: Triple[] = [
    [side * 3.1, 0.2, 0.1],
    [side * 2.75, 0, -0.85],
    [side * 1.95, -0.08, -1.4],
    [side * 0.9, -0.08, -1.5],
    [side * 0.1, -0.1, -1.1],
  ];
  // A rod starts out along +y; lean tips it away from the upright, and heading turns it about the
  // upright towards its goal. The two ends must differ, since a length of 0 would make lean NaN.
  const bone = (from: Triple, to: Triple, thick: number) => {
    const length = Math.hypot(to[0] - from[0], to[1] - from[1], to[2] - from[2]);
    const lean = Math.acos((to[1] - from[1]) / length);
    const heading = Math.atan2(to[0] - from[0], to[2] - from[2]);
    wing.rod(thick, length, from, horn, { turn: [lean, heading, 0] }, 4, 0.5);
  };
  bone(shoulder, wrist, 0.085 * bulk);
  for (const tip of tips.slice(0, 4)) bone(wrist, tip, 0.045);
  const fan = [...tips];
  for (let rib = 0; rib + 1 < fan.length; rib++) {
    const [a, b] = [fan[rib]!, fan[rib + 1]!];
    // Pulls the middle of the edge in by 0.12 and forward by 0.16, which scallops the hem: for
    // side 1, between the first two tips, x 2.925 becomes 2.805 and z -0.375 becomes -0.215.
    const hem: Triple = [(a[0] + b[0]) / 2 - side * 0.12, (a[1] + b[1]) / 2, (a[2] + b[2]) / 2 + 0.16];
    const from = rib === 3 ? shoulder : wrist;
    for (const cloth of [
      [from, a, hem],
      [from, hem, b],
    ] as Triple[][])
      wing.sheet(cloth, membrane, { grain: 0.07 }).sheet([...cloth].reverse(), membrane, { grain: 0.07 });
  }
  // Fills the triangle between the panels that hang from the wrist and the last one, which hangs
  // from the shoulder.
  const inner: Triple[] = [shoulder, wrist, tips[3]!];
  return wing
    .sheet(inner, membrane)
    .sheet([...inner].reverse(), membrane)
    .ball([0.1, 0.1, 0.1], wrist, horn, {}, 0);
}

/** What a friend has been given, round by round: a ribbon, shells on it, and a light. It lies on the neck's foot. */
export function friendshipCollar({ bulk, spark }: DragonPlan, stage: number): Sculpture {
  const radius = 0.37 * bulk;
  const collar = new Sculpture().ring(radius, 0.06, [0, 0, 0], 0xe4694f, { turn: [PI / 2, 0, 0] }, 16);
  if (stage >= 2)
    for (let shell = 0; shell < 7; shell++) {
      // The shells reach 3/7 of a half turn, about 77 degrees, to either side, with shell 3 at the
      // very front.
      const angle = ((shell - 3) / 7) * PI;
      const at: Triple = [Math.sin(angle) * radius, -0.12, Math.cos(angle) * radius];
      collar.ball([0.17, 0.19, 0.1], at, shell % 2 ? 0xffd9c4 : 0xfaf3e4, { turn: [0, angle, 0] }, 0);
    }
  if (stage >= 3) collar.ball([0.24, 0.28, 0.2], [0, -0.28, radius], spark, { glow: 1 });
  return collar;
}
