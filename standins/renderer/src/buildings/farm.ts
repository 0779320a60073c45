/*
 * Builds the models of the farm: plots, barns, a silo, a greenhouse, beds, flowers and fences.
 * FARM picks a builder by template id; the builder reads the look from the structure and returns a
 * new Sculpture. Sizes are metres around the model's own middle, with y up and fronts towards
 * positive z, so nothing here knows where a structure stands. Variation comes from loop indices,
 * positions and ids instead of chance, so the same structure gives the same model each time.
 */
import { FLOWER_KIND_TABLE } from "@brindova/content/cultivation";
import type { FrameStructure } from "../records";
import { blade, PLANTS } from "../scenery/plants";
import { Sculpture, type Triple } from "../shapes/Sculpture";
import { plantCrop } from "./crops";
import { grain, hayLoft } from "./insides";
import { crate, darker, door, INK, lamp, walls } from "./parts";
import { cloche, gradedGreenhouse } from "./tiers";

const { PI, sin, cos } = Math;

function farmPlot({ cropId, cropStage, watered, cloche: hasCloche, tier }: FrameStructure): Sculpture {
  const plot = new Sculpture();
  // The ridges below are mixed from this colour too, so watering darkens the whole bed.
  const soil = watered ? darker(INK.soil, 0.72) : INK.soil;
  // On a slope planks hold the earth.
  plot.box([3.84, 1.34, 3.84], [0, -1.3, 0], INK.timber, { grain: 0.1, fade: 0.3 });
  plot.box([3.7, 0.14, 3.7], [0, -0.02, 0], soil, { grain: 0.1 });
  for (const side of [-1.85, 1.85]) {
    plot
      .box([3.9, 0.25, 0.16], [0, 0.02, side], INK.timber)
      .box([0.16, 0.25, 3.9], [side, 0.02, 0], INK.timber);
  }
  // Four ridges at x -1.26 to 1.26 carry five plants each. Without a known crop and stage
  // plantCrop adds nothing, and the bare ridges remain.
  for (let row = 0; row < 4; row++) {
    const x = -1.26 + row * 0.84;
    plot.box([0.5, 0.12, 3.3], [x, 0.1, 0], darker(soil, 1.14), { grain: 0.14 });
    for (let place = 0; place < 5; place++)
      plantCrop(plot, cropId, cropStage, [x, 0.2, -1.35 + place * 0.67]);
  }
  // From tier 3 on the cloche is not drawn, even when the structure has one.
  if (hasCloche && tier < 3) cloche(plot);
  return plot;
}

const BARN_RED = 0xb5523f;

function closedBarn(): Sculpture {
  const gate = new Sculpture().box([2.3, 2.3, 0.1], [0, 0, 0], darker(BARN_RED, 0.85));
  // Half the sideways lean of a 3 m batten is sin(0.78) × 1.5, about 1.05 m. Shifted by that to
  // either side, the two cross on the middle line of the gate.
  for (const turn of [-0.78, 0.78])
    gate.box([0.16, 3.0, 0.06], [Math.sin(turn) * 1.5, 0.05, 0.06], INK.lime, { turn: [0, 0, turn] });
  gate
    .box([2.5, 0.16, 0.08], [0, 2.25, 0.06], INK.lime)
    .box([0.16, 2.3, 0.08], [-1.2, 0, 0.06], INK.lime)
    .box([0.16, 2.3, 0.08], [1.2, 0, 0.06], INK.lime);
  const shell = new Sculpture();
  walls(shell, [4.6, 2.7, 5.2], BARN_RED, INK.stone);
  // The wall's face is at 2.6, half its depth of 5.2; at 2.62 the gate stands just clear of it.
  return shell.with(gate, [0, 0.3, 2.62]).with(hayLoft());
}

/** One drives through a barn for everybody: its gates stand open at both ends. */
function openBarn(): Sculpture {
  // One end is built for the front and set twice. The wall pieces beside the opening reach from x
  // 1.18 to 2.3, so this 2.4 m beam covers the 2.36 m between them.
  const end = new Sculpture().box([2.4, 0.4, 0.18], [0, 2.6, 2.51], BARN_RED);
  for (const side of [-1, 1]) {
    end.box([1.12, 2.7, 0.18], [side * 1.74, 0.3, 2.51], BARN_RED, { fade: 0.14 });
    const leaf = new Sculpture()
      .box([1.15, 2.25, 0.1], [0, 0, 0], darker(BARN_RED, 0.85))
      .box([0.14, 2.3, 0.06], [side * 0.45, 0, 0.06], INK.lime, { turn: [0, 0, side * 0.42] });
    for (const up of [0, 2.1]) leaf.box([1.15, 0.16, 0.08], [0, up, 0.06], INK.lime);
    // The sign of the turn follows the side, so the two leaves swing as mirror images.
    end.with(leaf, [side * 1.74, 0.32, 2.86], side * -0.4);
  }
  const shell = new Sculpture().box([4.84, 1.7, 5.44], [0, -1.35, 0], INK.stone, { grain: 0.14 });
  for (const side of [-1, 1]) shell.box([0.18, 2.7, 5.2], [side * 2.21, 0.3, 0], BARN_RED, { fade: 0.14 });
  // The bales keep to the sides: their inner edges are at 1.2 from the middle, which leaves the
  // way through as wide as the gates.
  for (const [x, up, z] of [
    [-1.65, 0.35, -1.4],
    [-1.65, 0.35, 0],
    [-1.65, 1.05, -0.8],
    [1.65, 0.35, -1.2],
  ] as const)
    shell.box([0.9, 0.7, 1.3], [x, up, z], INK.thatch, { grain: 0.2 });
  // The half turn carries the front from z 2.51 to -2.51, with its leaves still pointing outwards.
  return shell.with(end).with(end, [0, 0, 0], PI);
}

/**
 * The shell depends on publicCraft; roof, gables and lamp are common to both, so the two shells
 * must keep the same outer measures.
 */
function barn({ publicCraft }: FrameStructure): Sculpture {
  const barnHouse = publicCraft ? openBarn() : closedBarn();
  for (const side of [-1, 1]) {
    // The roof breaks on each side: the lower slab is turned by 0.98 radians, about 56 degrees,
    // the upper by 0.42, about 24.
    barnHouse.box([2.1, 0.16, 5.9], [side * 2.0, 3.6, 0], INK.slate, { turn: [0, 0, side * -0.98] });
    barnHouse.box([1.75, 0.16, 5.9], [side * 0.78, 4.73, 0], darker(INK.slate, 1.1), {
      turn: [0, 0, side * -0.42],
    });
  }
  // Runs anticlockwise seen from the front. That order decides which way the sheet faces.
  const gable: Triple[] = [
    [-2.3, 3, 2.6],
    [2.3, 3, 2.6],
    [1.5, 4.35, 2.6],
    [0, 5.05, 2.6],
    [-1.5, 4.35, 2.6],
  ];
  // They are seen from within too.
  for (const [side, end] of [
    [1, 2.6],
    [-1, -2.6],
  ] as const) {
    // For the back both x and z change sign, which is a half turn and keeps the sheet facing
    // outwards. Changing z alone would turn it inwards.
    const outside = gable.map(([x, y]): Triple => [x * side, y, end]);
    barnHouse.sheet(outside, BARN_RED).sheet([...outside].reverse(), darker(BARN_RED, 0.8));
  }
  barnHouse
    .box([0.9, 0.9, 0.1], [0, 3.35, 2.64], INK.lime)
    .box([0.7, 0.7, 0.12], [0, 3.45, 2.65], INK.darkTimber);
  // Bales lying on their side against the wall. Their middle is as high as their radius, 0.42, so
  // they touch the ground.
  for (const [x, z] of [
    [2.75, 2.3],
    [2.75, 1.5],
  ] as const)
    barnHouse.rod(0.42, 0.75, [x + 0.35, 0.42, z], INK.thatch, { turn: [0, 0, PI / 2], grain: 0.2 }, 9);
  return barnHouse.with(lamp([1.55, 2.3, 2.8])).grounded();
}

function silo(): Sculpture {
  const tower = new Sculpture();
  tower.rod(1.6, 1.7, [0, -1.3, 0], INK.darkStone, { grain: 0.12 }, 10);
  tower.rod(1.35, 4.3, [0, 0.4, 0], INK.paleTimber, { grain: 0.12, fade: 0.14 }, 12);
  for (const up of [1.1, 2.3, 3.5]) tower.rod(1.4, 0.12, [0, up, 0], INK.iron, {}, 12);
  tower
    .cone(1.7, 1.5, [0, 4.6, 0], INK.tile, { grain: 0.12 }, 12)
    .ball([0.3, 0.3, 0.3], [0, 6, 0], INK.gold, {}, 0);
  // The ladder stands at z 1.42, just outside the iron hoops of radius 1.4. Its top rung comes to
  // 0.7 + 8 × 0.43 = 4.14, below the ends of the rails.
  for (const x of [-0.22, 0.22]) tower.box([0.07, 4.2, 0.07], [x, 0.4, 1.42], INK.darkTimber);
  for (let rung = 0; rung < 9; rung++)
    tower.box([0.5, 0.05, 0.07], [0, 0.7 + rung * 0.43, 1.43], INK.darkTimber);
  return tower
    .with(grain())
    .with(crate([1.25, 0, 1.25], 0.6, INK.gold))
    .grounded();
}

function scarecrow(): Sculpture {
  return new Sculpture()
    .box([0.1, 2.1, 0.1], [0, -0.3, 0], INK.darkTimber)
    .box([1.5, 0.09, 0.09], [0, 1.25, 0], INK.darkTimber)
    .hip([0.72, 0.85, 0.42], [0, 0.65, 0], INK.teal, { sway: 0.06 }, 0.62)
    .box([0.42, 0.24, 0.25], [-0.5, 1.17, 0], INK.coral, { sway: 0.1 })
    .box([0.42, 0.24, 0.25], [0.5, 1.17, 0], INK.coral, { sway: 0.1 })
    .ball([0.42, 0.46, 0.42], [0, 1.48, 0], INK.thatch)
    .box([0.06, 0.06, 0.04], [-0.09, 1.73, 0.2], INK.iron)
    .box([0.06, 0.06, 0.04], [0.09, 1.73, 0.2], INK.iron)
    .rod(0.42, 0.05, [0, 1.88, 0], INK.darkTimber, { turn: [0.1, 0, 0.08] }, 9)
    .cone(0.24, 0.42, [0, 1.9, 0], INK.timber, { turn: [0.1, 0, 0.12] }, 8);
}

function greenhouse({ cultivation }: FrameStructure): Sculpture {
  const house = new Sculpture();
  house.box([5.5, 1.9, 5.3], [0, -1.3, 0], INK.stone, { grain: 0.14 });
  for (let bed = 0; bed < 3; bed++) {
    // PLANTS must hold both names: the lookup is not checked, and a missing one would throw while
    // the house is built.
    for (let plant = 0; plant < 4; plant++)
      house.with(
        PLANTS[plant % 2 ? "fern" : "berry_bush"]!(),
        [-1.6 + bed * 1.6, 0.6, -1.8 + plant * 1.2],
        plant,
        0.75,
      );
  }
  // Five ribs 1.25 m apart span z -2.5 to 2.5, the length of the bars that join them. Another
  // count needs another spacing.
  const ribs = 5;
  for (let rib = 0; rib < ribs; rib++) {
    const z = -2.5 + rib * 1.25;
    for (const side of [-1, 1]) {
      house.box([0.1, 2.1, 0.1], [side * 2.6, 0.6, z], INK.lime);
      // Turned by 1.05 radians, a 3 m rafter reaches in by about 2.6 m and up by about 1.5 m. From
      // x 2.6 it thus meets its partner at the ridge.
      house.box([0.1, 3.0, 0.1], [side * 2.6, 2.65, z], INK.lime, { turn: [0, 0, side * 1.05] });
    }
  }
  for (const up of [1.6, 2.65])
    for (const side of [-2.6, 2.6]) house.box([0.08, 0.08, 5.1], [side, up, 0], INK.lime);
  house.box([0.14, 0.14, 5.2], [0, 4.06, 0], INK.lime);
  for (const side of [-1, 1]) house.box([0.05, 0.5, 5], [side * 2.6, 0.6, 0], INK.glass, { glow: 0.25 });
  gradedGreenhouse(house, gardenOf(cultivation).grade ?? 1);
  return house
    .with(door(INK.copper, 1.1, 1.9), [0, 0.5, 2.6])
    .with(lamp([0, 3.1, 0], 1.3))
    .grounded(0.6, 0.15);
}

/** What the page tells of a greenhouse, a bed or a flower. */
interface Garden {
  /**
   * Each field may be absent, and whoever reads one brings the default: a greenhouse without a
   * grade counts as grade 1.
   */
  grade?: number;
  technique?: "flowers" | "reed";
  flower?: string;
  round?: { step?: number } | null;
}

/**
 * A cast, not a check: the content is taken as it comes. Null and undefined both become an empty
 * garden, so callers can destructure at once.
 */
const gardenOf = (cultivation: unknown): Garden => (cultivation as Garden | undefined) ?? {};

/** Flowers stand in loose drifts, reed in rows: it grows with every step of its round. */
function gardenBed({ cultivation }: FrameStructure): Sculpture {
  const { technique, round } = gardenOf(cultivation);
  const isReed = technique === "reed";
  const bed = new Sculpture()
    .box([3.7, 0.9, 1.6], [0, -0.55, 0], isReed ? INK.stone : INK.timber, { grain: 0.14 })
    .box([3.5, 0.06, 1.4], [0, 0.33, 0], isReed ? 0x5f8f94 : INK.soil);
  // Step 0 gives 0.3 and step 3 gives 0.72. Without a round the plants have a fixed size of 0.75.
  const grown = round ? 0.3 + 0.14 * (round.step ?? 0) : 0.75;
  for (let plant = 0; plant < 6; plant++) {
    const at: Triple = [-1.45 + plant * 0.58, 0.36, plant % 2 ? 0.26 : -0.26];
    if (isReed) bed.with(PLANTS.reed!(), at, plant, grown * 0.8);
    else bed.with(PLANTS[plant % 3 === 1 ? "fern" : "flower"]!(), at, plant, grown);
  }
  return bed;
}

/**
 * The length and order decide the colour of wild flowers, since wildKind takes the last
 * character's code modulo the length. An id ending in "a" has code 97, so it gets entry 2. Another
 * entry here would recolour flowers that already stand.
 */
const WILD_PETALS = [0xf2857c, 0xf7d06a, 0xe8a8d8, 0x8fb6ee, 0xffffff] as const;

/** Asters are stars, sunfoils broad discs, bells hang. */
function flowerBloom({ id, cultivation }: FrameStructure): Sculpture {
  const kinds: Readonly<Record<string, { color: string } | undefined>> = FLOWER_KIND_TABLE;
  const { flower: kind = "" } = gardenOf(cultivation);
  // The table writes colours as text with one leading sign, which is cut off: "#ff8000" becomes
  // 0xff8000.
  const own = kinds[kind]?.color;
  // An id must have at least one character, or wildKind gives NaN and there is no colour.
  const colour = own ? Number.parseInt(own.slice(1), 16) : WILD_PETALS[wildKind(id)]!;
  const flower = new Sculpture()
    .rod(0.5, 0.16, [0, 0, 0], INK.stone, { grain: 0.2 }, 9)
    .rod(0.42, 0.05, [0, 0.13, 0], INK.soil, {}, 9);
  for (let stem = 0; stem < 5; stem++) {
    // Steps of 2.4 radians, near the golden angle, spread the stems around without two of them
    // lining up.
    const angle = stem * 2.4;
    const tall = 0.62 + (stem % 3) * 0.16;
    const at: Triple = [sin(angle) * 0.2, 0.15, cos(angle) * 0.2];
    blade(flower, at, angle, 0.45, 0.14, 0.26, INK.leaf);
    flower.rod(0.02, tall, at, INK.leaf, { sway: 0.15 }, 4);
    const head: Triple = [at[0], at[1] + tall, at[2]];
    // The ending of the kind's name chooses the form. A kind with neither ending gets five broad
    // petals.
    if (kind.endsWith("bell")) bell(flower, head, colour);
    else petals(flower, head, colour, kind.endsWith("aster") ? 8 : 5);
  }
  return flower;
}

/** Flowers of no known kind come in five colours. */
export const wildKind = (id: string): number => id.charCodeAt(id.length - 1) % WILD_PETALS.length;

function petals(flower: Sculpture, [x, y, z]: Triple, colour: number, count: number): void {
  // The ring has the same size for any count, so eight petals have to be narrower than five.
  const narrow = count > 5 ? 0.09 : 0.16;
  for (let petal = 0; petal < count; petal++) {
    const turn = (petal / count) * PI * 2;
    const at: Triple = [x + sin(turn) * 0.1, y, z + cos(turn) * 0.1];
    flower.ball([narrow, 0.06, 0.17], at, colour, { sway: 0.3, turn: [0, turn, 0] }, 0);
  }
  flower.ball([0.1, 0.1, 0.1], [x, y + 0.02, z], INK.gold, { sway: 0.3 }, 0);
}

/**
 * Cup and clapper are both set below the tip of the stem, which makes the flower hang.
 */
function bell(flower: Sculpture, [x, y, z]: Triple, colour: number): void {
  flower
    .rod(0.13, 0.17, [x, y - 0.16, z], colour, { sway: 0.3 }, 7, 0.45)
    .ball([0.07, 0.07, 0.07], [x, y - 0.2, z], INK.gold, { sway: 0.3 }, 0);
}

function woodFence(): Sculpture {
  const fence = new Sculpture();
  for (const x of [-0.9, 0, 0.9]) fence.box([0.13, 1.5, 0.13], [x, -0.4, 0], INK.timber, { grain: 0.2 });
  // The tilt grows with the height, so the two rails are not quite parallel.
  for (const up of [0.36, 0.78])
    fence.box([2.05, 0.12, 0.07], [0, up, 0.02], INK.paleTimber, { grain: 0.2, turn: [0, 0, up * 0.03] });
  return fence;
}

function stoneFence(): Sculpture {
  const wall = new Sculpture();
  for (let row = 0; row < 4; row++) {
    for (let block = 0; block < 4; block++) {
      // Odd rows shift by 0.1 and even ones by -0.08, so the first stones lie at -0.68 and -0.86
      // and the joints do not line up.
      const x = -0.78 + block * 0.52 + (row % 2 ? 0.1 : -0.08);
      wall.ball(
        [0.62, 0.38, 0.58 - row * 0.03],
        [x, -0.22 + row * 0.27, 0],
        (row + block) % 3 ? INK.stone : INK.darkStone,
        { rough: 0.2, fade: 0.16 },
        0,
      );
    }
  }
  return wall;
}

/**
 * Structures with the same lookKey share one mesh. A builder that starts to read another field
 * needs that field in lookKey too, or differing structures will look alike.
 */
export const FARM: Record<string, (structure: FrameStructure) => Sculpture> = {
  FARM_PLOT: farmPlot,
  FARM_SILO: silo,
  FARM_BARN: barn,
  SCARECROW: scarecrow,
  GREENHOUSE: greenhouse,
  GARDEN_BED: gardenBed,
  CULTIVATED_FLOWER: flowerBloom,
  FENCE_WOOD: woodFence,
  FENCE_STONE: stoneFence,
};
