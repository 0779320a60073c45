/*
 * Builds the bodies of predators, farm animals and cave creatures from simple solids and finds
 * them by name. A caller can settle on a usable name with beastFor, have beastShape build the body
 * and mark its age, and get a pose in mid-step from striding. The solids are added to one
 * Sculpture whose calls can be chained. Bodies face +z, with their feet at height 0, and the sides
 * are mirrored by a factor of -1 or 1 on x.
 */
import type { PredatorModel } from "@brindova/content/predators";
import { TUNNEL_CRITTER_ECOLOGY } from "@brindova/content/tunnel-maze/tables";
import { Sculpture, type Triple } from "../shapes/Sculpture";
import { ANIMALS } from "../things/animals";
import { CAVE_CREATURES } from "./caveCreatures";
import { type Gait, midStep } from "./gait";

const { PI, sin, cos } = Math;
const HIDE = { fade: 0.24, rough: 0.08, grain: 0.1 };
const EYE = 0xffd45e;

/** A thigh, a shin and a paw, `z` metres from the middle. */
function leg(beast: Sculpture, [x, hip, z]: Triple, thick: number, colour: number, paw: number): void {
  // The middle number of the triple is the height of the hip, not a position, and all lengths
  // follow from it: at 0.86 the thigh is 0.62 high and set at 0.43, and the shin is 0.6 long and
  // starts at the ground.
  beast
    .ball([thick * 2, hip * 0.72, thick * 2.7], [x, hip * 0.5, z], colour, HIDE)
    .rod(thick * 0.62, hip * 0.7, [x, 0, z - thick * 0.3], colour, {}, 6, 1.25)
    .ball([thick * 1.6, thick * 1.1, thick * 2.4], [x, 0, z + thick * 0.3], paw, {}, 0);
}

/** A low hunter with a ruff, a long snout and a bushy tail. */
function hound(coat: number, under: number, ruff: number): Sculpture {
  const beast = new Sculpture();
  beast
    .ball([0.58, 0.66, 1.5], [0, 0.55, -0.05], coat, HIDE)
    .ball([0.44, 0.4, 1.2], [0, 0.52, 0], under, {})
    .ball([0.8, 0.92, 0.78], [0, 0.56, 0.5], ruff, HIDE)
    .ball([0.46, 0.44, 0.52], [0, 1.02, 0.95], coat, HIDE)
    .ball([0.26, 0.22, 0.5], [0, 1.04, 1.24], under, HIDE)
    .ball([0.1, 0.08, 0.1], [0, 1.17, 1.47], 0x241f22, {}, 0);
  for (const side of [-1, 1]) {
    // What leans sideways needs `side` in its turn as well as in its place, or both ears would tip
    // the same way.
    beast
      .cone(0.11, 0.32, [side * 0.15, 1.34, 0.84], ruff, { turn: [-0.15, 0, side * -0.18] }, 4)
      .ball([0.08, 0.07, 0.05], [side * 0.14, 1.25, 1.16], EYE, { glow: 1 }, 0);
    leg(beast, [side * 0.24, 0.86, 0.5], 0.13, coat, under);
    leg(beast, [side * 0.22, 0.9, -0.58], 0.14, coat, under);
  }
  for (let part = 0; part < 4; part++) {
    // One thickness for each part of the tail; a longer tail needs more entries here. The parts
    // sink from 0.82 to 0.52 on their way back, and the last two take the colour of the ruff.
    const thick = [0.2, 0.32, 0.34, 0.2][part]!;
    beast.ball(
      [thick, thick, 0.42],
      [0, 0.82 - part * 0.1, -0.86 - part * 0.24],
      part > 1 ? ruff : coat,
      HIDE,
      0,
    );
  }
  return beast;
}

/** A hunter on two legs. The greatest of them is mostly jaw. */
function raptor(skin: number, belly: number, crest: number, isTyrant: boolean): Sculpture {
  const beast = new Sculpture();
  // Head and body grow separately. Offsets along the snout are scaled from 0.76, where the head
  // sits, so a larger head reaches forward without leaving the neck: the snout is at 1.06, or at
  // 1.27 with 1.7.
  const head = isTyrant ? 1.7 : 1;
  const bulk = isTyrant ? 1.35 : 1;
  beast
    .ball([0.6 * bulk, 0.7 * bulk, 1.2], [0, 0.72, 0], skin, HIDE)
    .ball([0.44 * bulk, 0.44 * bulk, 0.9], [0, 0.69, 0.12], belly, HIDE)
    .rod(0.18 * bulk, 0.66, [0, 1.05, 0.4], skin, { turn: [0.45, 0, 0] }, 7, 0.85)
    .ball([0.36 * head, 0.34 * head, 0.52 * head], [0, 1.5, 0.76], skin, HIDE)
    .ball([0.26 * head, 0.18 * head, 0.56 * head], [0, 1.55, 0.76 + 0.3 * head], skin, HIDE)
    .ball([0.22 * head, 0.1 * head, 0.5 * head], [0, 1.46, 0.76 + 0.28 * head], belly, {}, 0);
  // Four teeth a side, turned by half a circle to point down. They use the same scaled offsets as
  // the snout and so stay along it, from 1.02 to 1.26 on a common head.
  for (let tooth = 0; tooth < 4; tooth++)
    for (const side of [-1, 1])
      beast.cone(
        0.02 * head,
        0.08 * head,
        [side * 0.09 * head, 1.56, 0.76 + (0.26 + tooth * 0.08) * head],
        0xfffbe8,
        {
          turn: [PI, 0, 0],
        },
      );
  for (const side of [-1, 1]) {
    beast
      .ball(
        [0.08 * head, 0.09 * head, 0.08 * head],
        [side * 0.16 * head, 1.5 + 0.2 * head, 0.86],
        EYE,
        { glow: 1 },
        0,
      )
      .ball([0.3 * bulk, 0.62, 0.5 * bulk], [side * 0.26 * bulk, 0.44, -0.06], skin, HIDE)
      .rod(0.09 * bulk, 0.58, [side * 0.26 * bulk, 0, -0.04], belly, {}, 6, 1.4)
      .ball([0.24 * bulk, 0.1, 0.46], [side * 0.26 * bulk, 0, 0.1], belly, {}, 0);
    // The arm gets shorter while everything else grows. The claw is placed from this length: 0.55
    // down and 0.85 forward are close to the cosine and sine of the arm's turn of 2.2, which puts
    // it at the arm's end. Another turn needs other factors.
    const arm = isTyrant ? 0.24 : 0.4;
    beast
      .rod(0.05, arm, [side * 0.26, 0.94, 0.46], skin, { turn: [2.2, 0, 0] }, 5)
      .cone(
        0.05,
        0.16,
        [side * 0.26, 0.94 - arm * 0.55, 0.46 + arm * 0.85],
        0x2d2826,
        { turn: [1.7, 0, 0] },
        4,
      );
  }
  // Each round adds one piece of tail and one spike of the crest. The tail thins by 0.06 a part,
  // from 0.42 to 0.12 before bulk, so an eighth part would have no thickness left.
  for (let part = 0; part < 6; part++) {
    const thick = (0.42 - part * 0.06) * bulk;
    beast.ball([thick, thick, 0.5], [0, 0.86 + part * 0.03, -0.5 - part * 0.29], skin, HIDE, 0);
    beast.cone(
      0.07,
      0.26,
      [0, 1.3 * (isTyrant ? 1.13 : 1) - part * 0.03, 0.3 - part * 0.2],
      crest,
      { turn: [-0.5, 0, 0] },
      4,
    );
  }
  return beast;
}

/** A hump of muscle behind wide horns. */
function bull(coat: number, mane: number): Sculpture {
  const beast = new Sculpture();
  beast
    .ball([0.86, 0.9, 1.55], [0, 0.58, -0.25], coat, HIDE)
    .ball([1.1, 1.3, 1.05], [0, 0.6, 0.36], mane, HIDE)
    .ball([0.62, 0.62, 0.66], [0, 0.74, 1.0], mane, HIDE)
    .ball([0.42, 0.36, 0.42], [0, 0.72, 1.26], 0xb08d76, {}, 1)
    .ball([0.3, 0.36, 0.2], [0, 0.42, 1.05], mane, {}, 0)
    .ring(0.09, 0.02, [0, 0.78, 1.49], 0xeabf5c, {}, 10)
    .rod(0.04, 0.62, [0, 0.62, -1.02], coat, { turn: [-0.2, 0, 0] }, 5)
    .ball([0.15, 0.26, 0.15], [0, 0.44, -1], mane, {}, 0);
  for (const side of [-1, 1]) {
    // The first piece of horn lies almost flat and ends near 0.66 to the side and 1.21 up, which
    // is where the tip takes over. Changing its length or turn means moving the tip.
    beast
      .rod(0.1, 0.42, [side * 0.24, 1.16, 1.0], 0xd9c9a4, { turn: [0, 0, side * -1.45] }, 6, 0.75)
      .cone(0.076, 0.5, [side * 0.64, 1.2, 1.0], 0xf6ecd4, { turn: [0.35, 0, side * -0.35] }, 6)
      .ball([0.08, 0.07, 0.06], [side * 0.22, 1.09, 1.28], 0xff8a4a, { glow: 1 }, 0);
    // The forelegs match the mane and the hind legs the coat.
    leg(beast, [side * 0.34, 0.95, 0.46], 0.16, mane, 0x2d2826);
    leg(beast, [side * 0.3, 0.95, -0.72], 0.16, coat, 0x2d2826);
  }
  return beast;
}

/**
 * What the rest of the code needs to know of a predator's model. The body is a function, so each
 * call yields a new sculpture that can be added to without changing another.
 */
interface Hunter {
  body(): Sculpture;
  /** The top of its back, in metres, where older ones carry what tells their age. */
  backM: number;
  gait: Gait;
}

// biome-ignore format: a row a line
const HUNTERS: Readonly<Record<PredatorModel, Hunter>> = {
  wolf:         { body: () => hound(0x8d939c, 0xd6d4cc, 0x646a76),         backM: 1.2,  gait: { hip: 0.8,  reach: 0.26 } },
  raptor:       { body: () => raptor(0x5f8a72, 0xd2c99a, 0xe06a48, false), backM: 1.35, gait: { hip: 0.8,  reach: 0.34, onTwo: true } },
  charger_bull: { body: () => bull(0x7a5440, 0x4a3228),                    backM: 1.75, gait: { hip: 0.85, reach: 0.26 } },
  apex_tyrant:  { body: () => raptor(0x7d5a4a, 0xd0ad84, 0x3d2f2b, true),  backM: 1.55, gait: { hip: 0.85, reach: 0.36, onTwo: true } },
};

/**
 * The cast lets any name be asked for; one that is not in the table gives undefined.
 */
const hunterOf = (name: string): Hunter | undefined => HUNTERS[name as PredatorModel];

/** What farms and caves have. */
const OTHERS: Readonly<Record<string, () => Sculpture>> = {
  boar: ANIMALS.boar!,
  crab: ANIMALS.crab!,
  ...CAVE_CREATURES,
};

/** An alpha has a mane of spikes, a colossal one plates of bone that have grown over with moss. */
export function beastShape(name: string, tier: string): Sculpture | undefined {
  const hunter = hunterOf(name);
  const beast = (hunter?.body ?? OTHERS[name])?.();
  const back = hunter?.backM;
  // Only the hunters above have a known back, so boars, crabs and cave creatures come back plain
  // whatever their tier. An unknown name gives undefined.
  if (!beast || back === undefined || (tier !== "alpha" && tier !== "colossal")) return beast;
  const isColossal = tier === "colossal";
  for (let spike = 0; spike < 6; spike++) {
    const along = 0.62 - spike * 0.22;
    // The row follows an arched back that is highest at 0.3, over the shoulders. For a wolf the
    // first spike sits at 0.94 and the last at 0.81.
    const high = back - 0.16 - Math.abs(along - 0.3) * 0.3;
    // An alpha has one row of six, a colossal one three rows. `side` is an angle: 0.6 moves a
    // plate 0.17 outwards, lowers it by 0.07 and tilts it away from the spine.
    for (const side of isColossal ? [-0.6, 0, 0.6] : [0])
      beast.cone(
        isColossal ? 0.13 : 0.08,
        isColossal ? 0.42 : 0.46,
        [sin(side) * 0.3, high - 0.12 * Math.abs(side), along],
        isColossal ? 0xe6dcc4 : 0xff9a4a,
        { turn: [-0.45, 0, -side], glow: isColossal ? 0 : 0.5 },
        5,
      );
  }
  if (!isColossal) return beast;
  // The cosine strews the moss to either side of the spine without a random draw, so the shape is
  // the same each time.
  for (let tuft = 0; tuft < 5; tuft++)
    beast.ball(
      [0.36, 0.14, 0.36],
      [cos(tuft * 2) * 0.2, back - 0.24, 0.4 - tuft * 0.24],
      0x7fa04a,
      { rough: 0.2 },
      0,
    );
  return beast;
}

// biome-ignore format: a row a line
const CAVE_GAITS: Readonly<Record<string, Gait>> = {
  TUNNEL_NIBBLER: { hip: 0.14, reach: 0.12 },
  CAVE_MITE:      { hip: 0.36, reach: 0.14, onTwo: true },
  ROOT_MOLE:      { hip: 0.22, reach: 0.14 },
  PACK_SQUEAKER:  { hip: 0.14, reach: 0.12, onTwo: true },
};

/** The same beast in the middle of a step. */
export function striding(beast: Sculpture, name: string, step: number): Sculpture {
  // Without a gait, as with boar and crab, the very same sculpture is returned and not a copy.
  const gait = hunterOf(name)?.gait ?? CAVE_GAITS[name];
  return gait ? midStep(beast, gait, step) : beast;
}

/** A model by its name, or a cave's creature by its species. */
export function beastFor(name: string, otherwise: string): string {
  // `otherwise` is handed back unchecked, so the caller has to pass a name that has a body.
  if (name in HUNTERS || name in OTHERS) return name;
  return name in TUNNEL_CRITTER_ECOLOGY ? name : otherwise;
}
