/*
 * Builds the special structures a frame can hold and offers the builders through one table keyed
 * by structure name. Each builder takes from the FrameStructure just the fields it needs, copes
 * with optional ones left out, and fills a fresh Sculpture, so nothing carries over from one call
 * to the next. Sculpture calls change the object in place and also return it, which is why some
 * results are chained and others dropped. Height is y, east is x and south is z; smaller pieces
 * are made around their own origin and then set in place using `with`.
 */
import type { FrameStructure } from "../records";
import { PLANTS } from "../scenery/plants";
import { Sculpture, type Triple } from "../shapes/Sculpture";
import { heartCrystal, heartLight } from "./heart";
import { around, darker, flag, INK, lamp } from "./parts";

const { PI, sin, cos } = Math;

const GATE_LIGHTS = [0x7fe3e0, 0xffc46b, 0xc7a2ff, 0x9fe88a, 0xff9f8a, 0x9cc7ff] as const;

/** Gates are built of what their region has: the ring's stones, the steps under them, and what grows on them. */
// biome-ignore format: a row a line
const GATE_GROUND: Readonly<Record<string, readonly [stone: number, second: number, growth: number]>> = {
  "coastal-meadow": [0xb1a898, 0xc4bbab, 0x8fb548],
  "reed-marsh":     [0x8d8a72, 0xa59f80, 0x7d8a55],
  "wind-cliffs":    [0xc4c4c0, 0xdcdad2, 0x9dbb94],
  "dark-basalt":    [0x56535a, 0x6b666c, 0xff8a4a],
  "luminous-reef":  [0xd99c86, 0xf2c4a8, 0x7fe3e0],
  "pale-shoals":    [0xd9d4c4, 0xf0ecdf, 0xdfe6ff],
};

function waygate({ waygateArchetype = 0, waygateDiscovered, ...gateway }: FrameStructure): Sculpture {
  const gate = new Sculpture();
  // The remainder wraps the archetype round the six colours, so 7 picks index 1. It has to be a
  // whole number from zero up: -1 or 0.5 would find no colour.
  const light = GATE_LIGHTS[waygateArchetype % GATE_LIGHTS.length]!;
  // A region without a row of its own takes the coastal-meadow colours. That row must stay, or the
  // destructuring would throw for such regions.
  const [stone, second, growth] = GATE_GROUND[gateway.waygateRegion ?? ""] ?? GATE_GROUND["coastal-meadow"]!;
  // The seed decides only which stones are overgrown. Seed 0 picks steps 0, 3, 7 and 10; the test
  // works modulo 7, so whole seeds seven apart pick the same stones.
  const seed = gateway.waygateSeed ?? 0;
  gate
    .rod(2.2, 1.4, [0, -1.15, 0], darker(stone, 0.8), { grain: 0.16 }, 10)
    .rod(1.75, 0.18, [0, 0.25, 0], stone, { grain: 0.14 }, 10);
  const stones = 13;
  for (let step = 0; step < stones; step++) {
    // The arc runs from -0.35 to PI + 0.35, a little past a half circle, so its feet curl inward.
    // Step 6 of 0 to 12 lands on PI / 2, the crown.
    const angle = -0.35 + (step / (stones - 1)) * (PI + 0.7);
    // Taking off 0.28, half a stone's height, puts the middle of the stone on the curve, because
    // boxes are placed by their underside.
    const at: Triple = [cos(angle) * 1.45, 1.95 + sin(angle) * 1.6 - 0.28, 0];
    gate.box([0.56, 0.56, 0.62], at, step % 2 ? stone : second, { turn: [0, 0, angle], grain: 0.18 });
    // Steps 0, 3, 6, 9 and 12 carry a light. At 0.68 deep against the stone's 0.62 it shows on
    // both faces of the ring.
    if (step % 3 === 0)
      gate.box([0.16, 0.16, 0.68], [at[0], at[1] + 0.2, 0], light, { glow: 1, turn: [0, 0, angle + 0.78] });
    // No two gates are overgrown alike.
    if ((step * 5 + seed * 3) % 7 < 2)
      gate.ball([0.5, 0.24, 0.6], [at[0] * 1.14, at[1] + 0.44, 0.1], growth, { rough: 0.2, sway: 0.03 }, 0);
  }
  // A frame that leaves the field out counts as discovered; only an explicit false leaves the ring
  // empty.
  if (waygateDiscovered !== false) {
    gate.rod(1.22, 0.04, [0, 1.95, 0], light, { turn: [PI / 2, 0, 0], glow: 0.9, grain: 0.24 }, 20);
    gate.rod(0.75, 0.06, [0, 1.95, -0.01], 0xffffff, { turn: [PI / 2, 0, 0], glow: 0.8, grain: 0.2 }, 14);
  }
  return gate.grounded();
}

/** A raised walk with a view along x; its stairs climb along its southern side. */
function lookout({ lookoutPlanted }: FrameStructure, roofed: boolean): Sculpture {
  const walk = new Sculpture();
  // Tops end at -1 + 3.3 = 2.3, just where the planks begin, so post height and deck level must
  // change together.
  for (const x of [-3.6, -1.2, 1.2, 3.6]) {
    for (const z of [-1.6, 0.4]) walk.box([0.22, 3.3, 0.22], [x, -1, z], INK.darkTimber);
  }
  for (let plank = 0; plank < 16; plank++) {
    walk.box([0.48, 0.12, 2.6], [-3.75 + plank * 0.5, 2.3, -0.6], plank % 2 ? INK.paleTimber : 0xc29566, {
      grain: 0.12,
    });
  }
  for (let post = 0; post < 9; post++) {
    const x = -3.8 + post * 0.95;
    walk.box([0.09, 0.95, 0.09], [x, 2.4, -1.8], INK.timber);
    // Posts 2 and 3, at x -1.9 and -0.95, are left out on the south side. The two southern rails
    // stop at -2.75 and -0.05 for the same reason: the stairs arrive in that gap.
    if (post < 2 || post > 3) walk.box([0.09, 0.95, 0.09], [x, 2.4, 0.6], INK.timber);
  }
  walk.box([7.9, 0.09, 0.12], [0, 3.3, -1.8], INK.timber);
  walk
    .box([1.1, 0.09, 0.12], [-3.3, 3.3, 0.6], INK.timber)
    .box([3.9, 0.09, 0.12], [1.9, 3.3, 0.6], INK.timber);
  for (const x of [-3.85, 3.85]) walk.box([0.12, 0.09, 2.4], [x, 3.3, -0.6], INK.timber);
  // Each step is 0.35 further east and 0.28 higher, the last at x -1.25 and y 2.06. The landing
  // after the loop makes the final rise to deck level, 2.3.
  for (let step = 0; step < 8; step++) {
    walk.box([0.4, 0.1, 1.1], [-3.7 + step * 0.35, 0.1 + step * 0.28, 1.25], INK.paleTimber);
  }
  walk.box([0.9, 0.12, 1.2], [-0.7, 2.3, 1.2], INK.paleTimber);
  const scope = new Sculpture()
    .rod(0.06, 1.1, [0, 0, 0], INK.iron)
    .rod(0.11, 0.8, [0, 1.1, 0.3], INK.copper, { turn: [-1.35, 0, 0] }, 8, 1.3);
  walk.with(scope, [2.9, 2.4, -1.2]);
  walk.box([1.8, 0.32, 0.4], [1.6, 2.42, 0.3], INK.timber).box([1.6, 0.05, 0.3], [1.6, 2.72, 0.3], INK.soil);
  // The planter itself is always there. "reed" sets three half-size plants, each turned by its own
  // x so they differ; any other non-empty value gives seven blooms, and no value leaves bare soil.
  if (lookoutPlanted === "reed") {
    for (const x of [1, 1.6, 2.2]) walk.with(PLANTS.reed!(), [x, 2.72, 0.3], x, 0.5);
  } else if (lookoutPlanted) {
    for (let bloom = 0; bloom < 7; bloom++) {
      walk.ball(
        [0.26, 0.34, 0.26],
        [0.9 + bloom * 0.23, 2.72, 0.3],
        bloom % 2 ? 0xf2857c : 0xf7d06a,
        { sway: 0.1 },
        0,
      );
    }
  }
  if (roofed) {
    // These posts are centred on x 1.2 and z -0.6, the middle of the hip roof, so the shelter
    // covers only the eastern part of the walk.
    for (const x of [-0.9, 3.3])
      for (const z of [-1.5, 0.3]) walk.box([0.13, 2.3, 0.13], [x, 2.4, z], INK.darkTimber);
    walk.hip([5, 1.2, 3.2], [1.2, 4.6, -0.6], INK.teal, { grain: 0.12 }, 0.3);
  } else walk.with(flag([3.8, 2.4, 0.5], 2.6, INK.coral), [0, 0, 0]);
  return walk.with(lamp([-2, 3.4, -1.7]));
}

function heart({ contribution = "", contributionBranch }: FrameStructure): Sculpture {
  const light = heartLight(contribution);
  const shrine = new Sculpture();
  shrine
    .rod(1.9, 1.3, [0, -1.05, 0], INK.stone, { grain: 0.16 }, 8)
    .rod(1.35, 0.3, [0, 0.25, 0], 0xc9c0b0, { grain: 0.12 }, 8);
  const finger = new Sculpture()
    .box([0.34, 1.6, 0.3], [0, 0, 0], INK.stone, { turn: [-0.3, 0, 0], grain: 0.2 })
    .box([0.12, 0.5, 0.08], [0, 0.5, 0.06], light, { turn: [-0.3, 0, 0], glow: 0.9 });
  // Five copies of the one finger are set in a circle, so a change to `finger` shows in all of
  // them.
  around(shrine, finger, 5, 1.25, 0.25);
  shrine
    .with(heartCrystal(light), [0, 1.75, 0])
    .ring(0.72, 0.035, [0, 1.75, 0], INK.gold, { turn: [1.2, 0, 0.2] }, 20);
  // Refitted for breadth it reaches to two sides, for depth through three rings.
  if (contributionBranch === "breadth") {
    // Two smaller crystals, at 0.6 scale, stand on pedestals 1.6 to either side and share the main
    // crystal's colour.
    for (const side of [-1, 1])
      shrine
        .rod(0.16, 1.9, [side * 1.6, -0.1, 0.5], INK.stone, { grain: 0.18 }, 6, 0.7)
        .with(heartCrystal(light), [side * 1.6, 2.25, 0.5], 0, 0.6);
  }
  if (contributionBranch === "depth") {
    // Rings narrow as they climb, at heights 2.75, 3.25 and 3.75; the middle one takes the light's
    // colour and the outer two are gold.
    for (const [index, radius] of [1.05, 0.8, 0.55].entries())
      shrine.ring(radius, 0.05, [0, 2.75 + index * 0.5, 0], index % 2 ? light : INK.gold, {
        turn: [PI / 2, 0, 0],
        glow: 0.6,
      });
    shrine.with(heartCrystal(light), [0, 3.85, 0], 0, 0.6);
  }
  return shrine;
}

/** What a round asks for now, and what is done in it. */
const CALLED = 0xffd45e;
const DONE = 0x8ff0a4;

/** Bells, mirrors, lens and lamps stand where the frame says; without that the pavilion is only a roof. */
function pavilion({ pavilion: fittings }: FrameStructure): Sculpture {
  const hall = new Sculpture();
  hall
    .rod(3.1, 1.5, [0, -1.3, 0], INK.stone, { grain: 0.12 }, 12)
    .rod(2.85, 0.1, [0, 0.2, 0], 0xd8cdb9, { grain: 0.1 }, 12);
  const post = new Sculpture()
    .rod(0.13, 2.9, [0, 0.25, 0], INK.lime, {}, 8)
    .box([0.4, 0.14, 0.4], [0, 3.05, 0], INK.gold);
  // Eight posts and an eight-sided roof share the PI / 8 offset. Changing the count or the offset
  // in one place only would twist the roof against its posts.
  around(hall, post, 8, 2.65, 0, PI / 8);
  hall
    .cone(3.3, 1.5, [0, 3.2, 0], INK.teal, { grain: 0.14, turn: [0, PI / 8, 0] }, 8)
    .ring(2.95, 0.09, [0, 3.2, 0], INK.gold, { turn: [PI / 2, 0, 0] }, 24);
  hall.ball([0.4, 0.5, 0.4], [0, 4.6, 0], INK.gold);
  const layout = fittings?.layout;
  if (!layout) return hall;
  // Layout positions come in sixteenths, their y pointing south: { x: 32, y: -16 } becomes [2,
  // 0.25, -1].
  const spot = ({ x, y }: { x: number; y: number }): Triple => [x / 16, 0.25, y / 16];
  const { cues = [], rung = [], aims = [], light = [], lamps = [], complete = false } = fittings;
  layout.bells?.forEach((bell, index) => {
    const [x, , z] = spot(bell);
    // `rung` and `cues` number the bells from 1, while the loop counts from 0. A bell that is both
    // called and rung shows as rung.
    const isRung = rung.includes(index + 1);
    const isCalled = cues.includes(index + 1) && !isRung;
    hall
      .box([0.1, 1.7, 0.1], [x - 0.35, 0.25, z], INK.darkTimber)
      .box([0.1, 1.7, 0.1], [x + 0.35, 0.25, z], INK.darkTimber)
      .box([0.9, 0.1, 0.12], [x, 1.9, z], INK.darkTimber);
    hall.rod(0.3, 0.42, [x, 1.35, z], isCalled ? CALLED : INK.gold, { glow: isCalled ? 1 : 0 }, 9, 0.55);
    if (isCalled || isRung)
      hall.ring(0.5, 0.05, [x, 0.32, z], isRung ? DONE : CALLED, { turn: [PI / 2, 0, 0], glow: 1 }, 16);
  });
  // Mirrors, lens and lamps come with the second tier.
  if (fittings.tier < 2) return withBoard(hall, layout.board);
  layout.mirrors?.forEach((mirror, index) => {
    const [x, , z] = spot(mirror);
    // Unlike the bell numbers, aims are matched to mirrors by plain index.
    const aim = aims[index];
    // The glass looks south until it is turned.
    const turn = aim ? Math.atan2(aim.x - mirror.x, aim.y - mirror.y) : 0;
    const glass = new Sculpture()
      .rod(0.38, 0.05, [0, 0, 0], 0xe8f6f8, { turn: [PI / 2, 0, 0], glow: aim ? 0.8 : 0.3 }, 14)
      .ring(0.4, 0.04, [0, 0, 0], INK.gold, {}, 14);
    hall.rod(0.06, 0.9, [x, 0.25, z], INK.iron).with(glass, [x, 1.4, z], turn);
  });
  // `light` is a path of points; each beam joins a point to the one before it, so fewer than two
  // points draw nothing.
  light.slice(1).forEach((to, index) => {
    const from = light[index]!;
    const [x, , z] = spot(from);
    const [east, south] = [(to.x - from.x) / 16, (to.y - from.y) / 16];
    const length = Math.hypot(east, south);
    // The beam starts at its own origin and reaches south, so turning it keeps the start on
    // `from`. An offset of 3 east and 4 south gives length 5.
    const beam = new Sculpture().box([0.07, 0.07, length], [0, 0, length / 2], CALLED, { glow: 1 });
    hall.with(beam, [x, 1.4, z], Math.atan2(east, south));
  });
  layout.lamps?.forEach((receiver, index) => {
    const [x, , z] = spot(receiver);
    hall.with(lamp([x, 0.7, z])).rod(0.08, 0.5, [x, 0.25, z], INK.iron);
    if (lamps.includes(index + 1)) hall.ball([0.5, 0.5, 0.5], [x, 0.72, z], DONE, { glow: 1 });
  });
  if (complete) hall.ring(2.7, 0.08, [0, 0.34, 0], DONE, { turn: [PI / 2, 0, 0], glow: 1 }, 32);
  if (layout.lens)
    hall
      .rod(0.1, 0.8, spot(layout.lens), INK.gold)
      .ball([0.5, 0.5, 0.2], [spot(layout.lens)[0], 1.05, spot(layout.lens)[2]], INK.glass, { glow: 0.7 });
  return withBoard(hall, layout.board);
}

/**
 * Also called for pavilions below the second tier, so a layout needs a board at every tier.
 */
function withBoard(hall: Sculpture, board: { x: number; y: number }): Sculpture {
  const [x, z] = [board.x / 16, board.y / 16];
  return hall
    .box([0.9, 0.7, 0.08], [x, 0.95, z], INK.paleTimber)
    .box([0.1, 0.9, 0.08], [x, 0.2, z], INK.darkTimber);
}

/** On top of the rock: from behind, nothing else says that it is a cave. */
const poleLamp = (): Sculpture =>
  new Sculpture()
    .rod(0.1, 3.2, [1.2, 3.4, -1.9], INK.timber, {}, 6, 0.8)
    .box([1, 0.1, 0.1], [0.8, 6.3, -1.9], INK.timber)
    .with(lamp([0.4, 5.3, -1.9], 2.6));

function seaCave(): Sculpture {
  const cave = new Sculpture();
  const stones = 11;
  for (let step = 0; step < stones; step++) {
    const angle = -0.1 + (step / (stones - 1)) * (PI + 0.2);
    // Sizes cycle through 2, 2.5 and 3 while colour and depth alternate, so the same stone returns
    // only after six steps.
    const size = 2.0 + (step % 3) * 0.5;
    cave.ball(
      [size, size * 1.1, size * 1.5],
      [cos(angle) * 2.9, sin(angle) * 2.8 - 1.1, -0.2 * (step % 2)],
      step % 2 ? 0x7f7a78 : 0x928c86,
      { rough: 0.28, fade: 0.25 },
    );
  }
  cave.ball([6.5, 6.4, 3.2], [0, -1.6, -2.4], 0x6c6866, { rough: 0.3 });
  return cave.with(poleLamp()).rod(2.3, 0.1, [0, 1.0, -0.55], 0x17232b, { turn: [PI / 2, 0, 0] }, 14);
}

export const WONDERS: Record<string, (structure: FrameStructure) => Sculpture> = {
  WAYGATE_PORTAL: waygate,
  // The wrappers supply the second argument, which callers of the table don't know about.
  LOOKOUT_WALK: (structure) => lookout(structure, false),
  HOME_LOOKOUT: (structure) => lookout(structure, true),
  HEART_WORK: heart,
  PAVILION: pavilion,
  SEA_CAVE: seaCave,
};
