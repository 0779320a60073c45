/*
 * Builds the workplaces and the machines inside them, and offers both as tables keyed by name. A
 * workplace builder raises its hall, lets `bays` put a machine or a floor mark at each place the
 * content package lists, then adds its own furnishings; the foundry and the boathouse have no such
 * bays. Whatever comes out of the WORKS table also carries a notice board. The boat hull, used by
 * the boathouse and by one machine, is computed from cross sections instead of being put together
 * from boxes. Measures are in metres, with y up and z to the south.
 */
import { machinesOfBuilding } from "@brindova/content/machines";
import { UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import type { FrameStructure } from "../records";
import { Sculpture, type Triple } from "../shapes/Sculpture";
import { barrel, casement, chimney, crate, darker, INK, lamp, saddle } from "./parts";

const { PI } = Math;

/** Posts on a plank floor: the open kind of workplace. */
function openHall(width: number, depth: number, roof: number, rise = 1.9): Sculpture {
  const hall = new Sculpture();
  hall.box([width + 0.5, 1.5, depth + 0.5], [0, -1.3, 0], INK.stone, { grain: 0.12 });
  hall.box([width + 0.3, 0.1, depth + 0.3], [0, 0.18, 0], INK.paleTimber, { grain: 0.14 });
  for (const x of [-1, 0, 1]) {
    for (const z of [-1, 1]) {
      // The middle post on the south side is left out, which keeps the front open; five posts
      // remain.
      if (x === 0 && z === 1) continue;
      hall.box([0.24, 3, 0.24], [(x * width) / 2, 0.2, (z * depth) / 2], INK.darkTimber);
      // Only corner posts get a brace. The sign of x moves it inward and tilts it the right way on
      // either side.
      if (x !== 0)
        hall.box([0.14, 1.1, 0.14], [(x * width) / 2 - x * 0.35, 2.35, (z * depth) / 2], INK.darkTimber, {
          turn: [0, 0, x * 0.8],
        });
    }
  }
  for (const z of [-1, 1]) hall.box([width + 0.4, 0.24, 0.2], [0, 3.1, (z * depth) / 2], INK.darkTimber);
  saddle(hall, [width, rise, depth], 3.3, roof, INK.darkTimber, 0.7);
  return hall;
}

function workbench(): Sculpture {
  const bench = new Sculpture().box([1.9, 0.14, 0.8], [0, 0.85, 0], INK.paleTimber);
  for (const x of [-0.8, 0.8]) bench.box([0.13, 0.85, 0.6], [x, 0, 0], INK.timber);
  bench.box([0.7, 0.06, 0.18], [-0.3, 0.99, 0.1], 0xe4c793, { turn: [0, 0.3, 0] });
  return bench
    .box([0.3, 0.14, 0.12], [0.5, 0.99, 0], INK.iron)
    .rod(0.03, 0.4, [0.55, 1.04, 0.1], INK.timber, { turn: [1.4, 0.4, 0] }, 5);
}

function loom(): Sculpture {
  const made = new Sculpture();
  for (const x of [-0.8, 0.8])
    made.box([0.12, 1.9, 0.12], [x, 0, 0.3], INK.timber).box([0.12, 1.2, 0.12], [x, 0, -0.4], INK.timber);
  made
    .box([1.7, 0.12, 0.12], [0, 1.8, 0.3], INK.darkTimber)
    .box([1.7, 0.12, 0.12], [0, 0.9, -0.4], INK.darkTimber);
  // The cloth hangs between the beams at heights 1.8 and 0.9, which stand 0.7 apart in depth. That
  // slope is about 0.9 radians and 1.14 long, hence the turn and the 1.15; moving a beam means
  // working out both again.
  const cloth: Triple = [1.35, 0.05, 1.15];
  return made
    .box(cloth, [0, 1.32, -0.04], INK.coral, { turn: [-0.9, 0, 0] })
    .box([1.35, 0.06, 0.3], [0, 1.36, -0.02], INK.gold, { turn: [-0.9, 0, 0] });
}

const sawBlade = (radius: number): Sculpture => {
  const blade = new Sculpture().rod(radius, 0.05, [0, 0, 0], 0xc4cdd2, { turn: [PI / 2, 0, 0] }, 18);
  for (let tooth = 0; tooth < 18; tooth++) {
    // Eighteen teeth, 20 degrees apart. The tooth is lowered by about half its height so that it
    // sits across the rim.
    const angle = (tooth / 18) * PI * 2;
    blade.box(
      [0.13, 0.13, 0.05],
      [Math.cos(angle) * radius, Math.sin(angle) * radius - 0.06, 0.02],
      0xdde4e7,
      { turn: [0, 0, angle] },
    );
  }
  return blade;
};

const logs = (count: number, length: number): Sculpture => {
  const pile = new Sculpture();
  for (let log = 0; log < count; log++) {
    // About three fifths lie at the bottom. With 7 logs the limit is 4.2, so logs 0 to 4 form the
    // lower row and 5 and 6 the upper.
    const row = log < count * 0.6 ? 0 : 1;
    // Rounding up gives exactly the number of logs in the lower row, so the upper row starts at
    // 0.5 and its logs rest in the hollows: 0.5 and 1.5 for a pile of 7.
    const place = row === 0 ? log : log - Math.ceil(count * 0.6) + 0.5;
    // A quarter turn about z makes the rod run west from its position, so starting at length / 2
    // centres the pile on x.
    const at: Triple = [length / 2, 0.24 + row * 0.42, place * 0.5];
    pile.rod(0.25, length, at, log % 2 ? 0x8a6547 : 0x9a7350, { turn: [0, 0, PI / 2] }, 7);
    // The pale cut face sticks out 0.02 at the east end; the west end has none.
    pile.rod(0.2, 0.03, [at[0] + 0.02, at[1], at[2]], 0xe0c08e, { turn: [0, 0, PI / 2] }, 7);
  }
  return pile;
};

/**
 * Just below the top of the plank floors, 0.18 + 0.1 = 0.28, so machines stand slightly sunk in
 * and no gap shows under them.
 */
const FLOOR_M = 0.27;

/** Every machine stands where it is worked at; where one is still missing its place is marked on the floor. */
function bays(hall: Sculpture, templateId: string, built: readonly string[]): void {
  // The building's own list decides what is drawn. An id in `built` that the list doesn't hold is
  // ignored.
  for (const { id, localX, localY } of machinesOfBuilding(templateId)) {
    const at: Triple = [localX / UNITS_PER_METRE, FLOOR_M, localY / UNITS_PER_METRE];
    // Each machine id that can be built needs an entry in MACHINES, or this call throws. MACHINES
    // is defined at the end of the module, so no hall may be built while the module is still
    // loading. The coral slab of a missing machine is larger and 0.01 lower than the
    // plank-coloured one, leaving a 0.1 border.
    if (built.includes(id)) hall.with(MACHINES[id]!(), at);
    else hall.box([2.2, 0.04, 1.4], at, darker(INK.paleTimber, 0.8)).box([2.4, 0.03, 1.6], at, INK.coral);
  }
}

function workshop({ machines = [] }: FrameStructure): Sculpture {
  const shop = openHall(6.4, 5.4, INK.thatch);
  shop.box([6.2, 1.5, 0.14], [0, 0.2, -2.65], INK.plaster);
  bays(shop, "WORKSHOP", machines);
  for (let plank = 0; plank < 5; plank++) {
    shop.box([0.24, 2.3, 0.07], [-2.6 + plank * 0.3, 0.25, -2.45], plank % 2 ? 0xe0b985 : INK.paleTimber, {
      turn: [-0.12, 0, 0.03 * plank],
    });
  }
  shop
    .box([1.5, 0.7, 0.08], [0, 3.35, 2.86], INK.timber)
    .box([0.8, 0.1, 0.1], [0, 3.65, 2.9], INK.gold, { turn: [0, 0, 0.6] });
  return shop
    .with(lamp([2.9, 2.4, 2.75], 1.2))
    .with(barrel([2.7, 0.25, 2.1]))
    .grounded();
}

function sawmill({ machines = [] }: FrameStructure): Sculpture {
  const mill = openHall(6.6, 4.8, 0x8a6a55, 1.7);
  mill.box([6.4, 1.7, 0.14], [0, 0.2, -2.35], INK.timber, { grain: 0.2 });
  bays(mill, "SAWMILL", machines);
  mill.with(logs(7, 3), [-0.6, 0.1, 2.75]);
  const wheel = new Sculpture()
    .ring(1.6, 0.1, [0, 0, 0], INK.darkTimber, {}, 14)
    .ring(1.1, 0.07, [0, 0, 0], INK.darkTimber, {}, 12);
  for (let paddle = 0; paddle < 10; paddle++) {
    const angle = (paddle / 10) * PI * 2;
    // Turning by angle - PI / 2 points the long side of each paddle away from the hub.
    wheel.box([0.08, 0.5, 0.75], [Math.cos(angle) * 1.45, Math.sin(angle) * 1.45 - 0.2, 0], INK.timber, {
      turn: [0, 0, angle - PI / 2],
    });
  }
  // The wheel is made facing south; the quarter turn sets it flat against the west side, outside
  // the posts at -3.3.
  return mill.with(wheel, [-3.75, 1.35, -0.4], PI / 2).grounded();
}

/**
 * `at` is worked into every part, so callers add the result without giving a position again.
 */
function anvil(at: Triple): Sculpture {
  const [x, y, z] = at;
  return new Sculpture()
    .rod(0.32, 0.5, at, INK.timber, {}, 8)
    .box([0.3, 0.22, 0.24], [x, y + 0.5, z], INK.iron)
    .box([0.75, 0.16, 0.28], [x, y + 0.7, z], darker(INK.iron, 1.2))
    .cone(0.12, 0.35, [x + 0.36, y + 0.78, z], INK.iron, { turn: [0, 0, -PI / 2] });
}

function blacksmith({ machines = [] }: FrameStructure): Sculpture {
  const smithy = openHall(6.6, 5.4, INK.slate, 1.9);
  // Wider than the plank floor of the open hall and ending at 0.29, a centimetre above it, so the
  // stone hides the planks. The marks for missing machines end at 0.30 or higher and still show.
  smithy.box([7, 0.12, 6], [0, 0.17, 0], INK.darkStone, { grain: 0.16 });
  smithy.box([6.6, 2.2, 0.4], [0, 0.2, -2.6], INK.stone, { grain: 0.2 });
  for (const side of [-1, 1]) smithy.box([0.4, 1.1, 2.6], [side * 3.3, 0.2, -1.3], INK.stone, { grain: 0.2 });
  chimney(smithy, [-2, 2.6, -1.9], 3.9, INK.darkStone);
  bays(smithy, "BLACKSMITH", machines);
  smithy.with(barrel([2.9, 0.25, 2], darker(INK.timber, 0.8)));
  for (let tool = 0; tool < 4; tool++)
    smithy.box([0.06, 0.7, 0.05], [0.1 + tool * 0.3, 1.3, -2.36], tool % 2 ? INK.iron : INK.copper);
  return smithy.with(lamp([3.1, 2.3, 2.85], 1.2)).grounded();
}

function foundry(): Sculpture {
  const works = new Sculpture();
  works.box([7, 1.5, 6.6], [0, -1.25, 0], INK.darkStone, { grain: 0.14 });
  works
    .rod(2.1, 2, [-1.3, 0.25, -0.7], 0xb0644a, { grain: 0.2 }, 12)
    .ball([4.2, 3.4, 4.2], [-1.3, 0.55, -0.7], 0xb86d50, { grain: 0.2 }, 3);
  works
    .rod(0.62, 3.6, [-1.3, 3.4, -0.7], 0x94513e, { grain: 0.16 }, 9, 0.8)
    .rod(0.6, 0.25, [-1.3, 6.9, -0.7], INK.iron, {}, 9);
  works
    .box([1.3, 1.25, 0.5], [-1.3, 0.25, 1.25], INK.darkStone)
    .box([0.85, 0.85, 0.2], [-1.3, 0.3, 1.45], 0xff8a3c, { glow: 1, grain: 0.3 });
  // A lean-to for the glassblowers.
  works.box([2.6, 1.2, 0.3], [2.2, 0.25, -2.55], INK.stone, { grain: 0.1 });
  // Eastern posts are 0.3 shorter than western ones, which follows the roof's slope of 0.14 over
  // the 2.35 between them.
  for (const z of [-2.5, 1.3])
    works
      .box([0.2, 2.95, 0.2], [1, 0.25, z], INK.darkTimber)
      .box([0.2, 2.65, 0.2], [3.35, 0.25, z], INK.darkTimber);
  works.box([3.1, 0.2, 4.9], [2.2, 3.1, -0.6], INK.copper, { turn: [0, 0, -0.14] });
  works
    .box([0.7, 0.8, 2], [3, 0.25, -0.4], INK.timber)
    .box([0.8, 0.08, 2.1], [3, 1.05, -0.4], INK.paleTimber);
  for (const [index, colour] of [INK.glass, INK.teal, 0xf2c98a].entries())
    works.ball([0.26, 0.4, 0.26], [3, 1.13, -1 + index * 0.6], colour, { glow: 0.3 });
  works.rod(0.3, 5.3, [3.1, 0.25, -1.95], INK.iron, {}, 8);
  // Ingots lie two to a layer, three layers high: ingot 3 is the right one of the second layer, at
  // x 1.06 and y 0.42.
  for (let ingot = 0; ingot < 6; ingot++) {
    works.box(
      [0.5, 0.16, 0.22],
      [0.5 + (ingot % 2) * 0.56, 0.25 + Math.floor(ingot / 2) * 0.17, 2.5],
      ingot % 3 ? INK.gold : INK.copper,
    );
  }
  return works
    .with(crate([2.5, 0.25, 2.3], 0.8))
    .with(barrel([3.1, 0.25, 1.9]))
    .grounded();
}

/** A hull on its keel, `length` metres long, its bow to the north and a floor inside. */
export function hull(length: number, colour: number, trim: number): Sculpture {
  const boat = new Sculpture();
  const ribs = 9;
  // Nine sections from stern to bow give eight spans; each loop pass below closes one span on both
  // sides.
  const sections = Array.from({ length: ribs }, (_, rib) => hullSection(rib / (ribs - 1), length));
  for (let rib = 0; rib + 1 < ribs; rib++) {
    const [a, b] = [sections[rib]!, sections[rib + 1]!];
    for (const side of [-1, 1]) {
      // Sections describe the right side only; a side of -1 mirrors them across the keel.
      const at = ([x, y, z]: Triple): Triple => [x * side, y, z];
      for (const [low, high, ink] of [
        [0, 1, darker(colour, 0.78)],
        [1, 2, colour],
      ] as const) {
        const plank = [a[low], b[low], b[high], a[high]].map((corner) => at(corner!));
        // Mirroring flips the order of the corners, and with it the way a sheet faces, so the left
        // side is reversed. Each plank is then laid twice, hull colour outward and timber inward,
        // as a sheet shows on one side.
        const outside = side > 0 ? plank : [...plank].reverse();
        boat.sheet(outside, ink, { grain: 0.06 }).sheet([...outside].reverse(), INK.timber, { grain: 0.06 });
      }
      const [from, to] = [at(a[2]!), at(b[2]!)];
      // Length over the ground only; the climb of the gunwale goes into the first angle of `turn`.
      const run = Math.hypot(to[0] - from[0], to[2] - from[2]);
      const middle: Triple = [(from[0] + to[0]) / 2, (from[1] + to[1]) / 2 - 0.04, (from[2] + to[2]) / 2];
      // The rail piece lies along z with its north end towards the bow: the first angle lifts that
      // end, the second swings it sideways to follow the curve.
      const turn: Triple = [
        Math.atan2(to[1] - from[1], run),
        Math.atan2(from[0] - to[0], from[2] - to[2]),
        0,
      ];
      // The extra 0.08 makes neighbouring pieces overlap, so no gaps open where the gunwale bends.
      boat.box([0.11, 0.11, run + 0.08], middle, trim, { turn });
    }
    // The floor spans from chine to chine, so it rises with them towards the bow.
    const floor = [
      a[1]!,
      b[1]!,
      [-b[1]![0], b[1]![1], b[1]![2]],
      [-a[1]![0], a[1]![1], a[1]![2]],
    ] as Triple[];
    boat.sheet(floor, INK.paleTimber, { grain: 0.1 });
  }
  const stern = sections[0]!;
  // Goes up the right side and down the mirrored left. The keel point lies on the centre line and
  // is used once, which leaves five corners.
  const transom = [
    stern[0]!,
    stern[1]!,
    stern[2]!,
    ...stern
      .slice(1)
      .reverse()
      .map(([x, y, z]): Triple => [-x, y, z]),
  ];
  return boat.sheet(transom, trim).sheet([...transom].reverse(), INK.timber);
}

/** Canvas that the light shines through, so both its sides are bright. */
export const canvas = (corners: readonly Triple[], colour: number): Sculpture =>
  new Sculpture()
    .sheet(corners, colour, { grain: 0.04 })
    .sheet([...corners].reverse(), colour, { grain: 0.04 })
    .litFromAbove();

/** Keel, chine and gunwale of the right side; `along` 0 is the stern, 1 the bow. */
function hullSection(along: number, length: number): Triple[] {
  // Fullness grows from 0.74 at the stern to 1 at 0.4, then falls to 0 at the bow. Both formulas
  // give 1 at 0.4, so the side has no step there, and the split keeps a negative number out of the
  // fractional power.
  const full =
    along < 0.4 ? 0.74 + 0.26 * Math.sin((along / 0.4) * (PI / 2)) : 1 - ((along - 0.4) / 0.6) ** 2.2;
  // Half the width. The added 0.02 keeps the bow from closing to nothing: a 4.8 m hull is 0.836 at
  // its fullest and 0.02 at the tip.
  const wide = length * 0.17 * full + 0.02;
  // Lowest at 0.42 and rising to both ends, more at the bow: 0.53 amidships and 0.72 at the tip
  // for 4.8 m.
  const high = length * (0.11 + 0.12 * (along - 0.42) ** 2);
  const z = (0.5 - along) * length;
  // Past 0.8 the keel lifts, reaching 0.4 of the height at the bow. That stays below the chine at
  // 0.45; a steeper lift would make the two cross. The gunwale leans up to 0.3 forward.
  return [
    [0, along > 0.8 ? high * (along - 0.8) * 2 : 0, z],
    [wide * 0.8, high * 0.45, z],
    [wide, high, z - along * 0.3],
  ];
}

function boathouse(): Sculpture {
  const shed = new Sculpture();
  shed.box([7, 1.5, 7], [0, -1.3, 0], INK.stone, { grain: 0.12 });
  for (const x of [-3, 3]) {
    shed.box([0.2, 0.9, 6.2], [x, 0.2, -0.2], INK.teal, { grain: 0.12 });
    shed.box([0.22, 0.24, 6.4], [x, 3, -0.2], INK.darkTimber);
    for (const z of [-3.2, -0.2, 2.8]) shed.box([0.26, 3, 0.26], [x, 0.2, z], INK.darkTimber);
  }
  shed.box([6, 0.9, 0.2], [0, 0.2, -3.2], INK.teal, { grain: 0.12 });
  // `saddle` writes into the sculpture it is given, so the roof gets its own and can be turned a
  // quarter without turning the walls.
  const roof = new Sculpture();
  saddle(roof, [6.4, 2.2, 6.2], 3.2, INK.sail, INK.coral, 0.4);
  shed.with(roof, [0, 0, -0.1], PI / 2);
  // Two slip rails end at 0.41, and the boat is set just above them at 0.45.
  for (const x of [-0.9, 0.9]) shed.box([0.24, 0.26, 7.4], [x, 0.15, 0.7], INK.darkTimber);
  shed.with(hull(4.8, 0xf0e2c4, INK.coral), [0, 0.45, 0.3]);
  shed
    .rod(0.06, 3, [-2.6, 0.2, 2.5], INK.paleTimber, { turn: [-0.2, 0, 0.12] }, 5)
    .box([0.22, 0.7, 0.06], [-2.95, 2.6, 1.95], INK.paleTimber, { turn: [-0.2, 0, 0.12] });
  return shed
    .with(lamp([2.75, 2.3, 3.05], 1.2))
    .with(barrel([2.5, 0.2, 2.3]))
    .ring(0.36, 0.09, [-3.15, 1.7, 1.5], INK.coral, { turn: [0, PI / 2, 0] }, 12)
    .grounded();
}

/** Painters want light from above and a view: glass between three slanting roofs, and no wall to the south. */
function studio({ machines = [] }: FrameStructure): Sculpture {
  const hall = new Sculpture();
  hall.box([7, 1.5, 6.4], [0, -1.3, 0], INK.stone, { grain: 0.12 });
  hall.box([6.8, 0.1, 6.2], [0, 0.18, 0], 0xe0c59a, { grain: 0.1 });
  hall.box([6.6, 3, 0.2], [0, 0.28, -2.9], INK.lime, { fade: 0.12 });
  for (const side of [-1, 1]) {
    hall.box([0.2, 3, 3.4], [side * 3.25, 0.28, -1.2], INK.lime, { fade: 0.12 });
    // Turning by side * PI / 2 makes each window face outward on its own wall.
    hall.with(casement(INK.timber, 1.3, 1.4, false), [side * 3.36, 1.1, -1.2], (side * PI) / 2);
    for (const x of [1.1, 3.25]) hall.box([0.2, 3, 0.2], [side * x, 0.28, 2.8], INK.lime);
  }
  // Three bays 2.2 apart, each with a roof that climbs eastward and a glass pane under its high
  // edge, from 3.3 up to 4.55.
  for (let bay = 0; bay < 3; bay++) {
    const x = -2.2 + bay * 2.2;
    hall.box([2.5, 0.16, 6.3], [x + 0.1, 3.85, 0], INK.tile, { turn: [0, 0, 0.55] });
    hall.box([0.1, 1.25, 5.8], [x + 1.05, 3.3, 0], INK.glass, { glow: 0.5 });
    // Corners of the southern gable. The northern one takes them in reverse order, so that it
    // faces north and not into the hall.
    const gable: Triple[] = [
      [x - 1.1, 3.3, 2.9],
      [x + 1.1, 3.3, 2.9],
      [x + 1.1, 4.55, 2.9],
    ];
    hall.sheet(gable, INK.lime).sheet(
      [...gable].reverse().map(([east, up]): Triple => [east, up, -2.9]),
      INK.lime,
    );
  }
  bays(hall, "STUDIO_HALL", machines);
  hall.box([6.6, 0.2, 0.14], [0, 3.12, 2.9], INK.darkTimber);
  // Each colour is used twice: on a disc at the open front and on a picture hung just clear of the
  // back wall.
  for (const [index, colour] of [INK.coral, INK.gold, INK.teal, 0xa486d8].entries()) {
    hall.ball([0.55, 0.55, 0.1], [-1.15 + index * 0.76, 2.75, 2.95], colour, {}, 1);
    hall.box([0.8, 0.62, 0.06], [-2.3 + index * 1.5, 1.5, -2.76], colour);
  }
  const easel = new Sculpture()
    .box([0.9, 1, 0.06], [0, 0.75, 0], INK.sail, { turn: [-0.15, 0, 0] })
    .box([0.5, 0.4, 0.08], [0, 1, 0.02], INK.teal, { turn: [-0.15, 0, 0] });
  for (const x of [-0.3, 0.3])
    easel.box([0.07, 1.7, 0.07], [x, 0, 0.05], INK.timber, { turn: [-0.15, 0, x * -0.3] });
  return hall.with(easel, [2.3, 0.27, 1.3], 0.5).with(easel, [-2.3, 0.27, 0.9], -0.4).grounded();
}

/** Where makers read what their pavilion still needs, in metres south of its middle. */
export const NOTICE_BOARD_M = 2.5;

type Shape = (structure: FrameStructure) => Sculpture;

/**
 * Runs once per entry when the table is made and returns a builder that adds the board after the
 * shape is finished. The two papers sit 0.04 in front of the board's middle, just clear of its
 * 0.07 thickness.
 */
const withNotices =
  (shape: Shape): Shape =>
  (structure) =>
    shape(structure)
      .box([0.1, 1.3, 0.1], [0, 0.2, NOTICE_BOARD_M - 0.06], INK.darkTimber)
      .box([1, 0.66, 0.07], [0, 0.95, NOTICE_BOARD_M], INK.paleTimber)
      .box([0.3, 0.38, 0.03], [-0.24, 1.1, NOTICE_BOARD_M + 0.04], INK.sail, { turn: [0, 0, 0.06] })
      .box([0.28, 0.3, 0.03], [0.2, 1.12, NOTICE_BOARD_M + 0.04], INK.gold, { turn: [0, 0, -0.08] });

export const WORKS: Record<string, Shape> = {
  WORKSHOP: withNotices(workshop),
  SAWMILL: withNotices(sawmill),
  BLACKSMITH: withNotices(blacksmith),
  FOUNDRY: withNotices(foundry),
  BOATHOUSE: withNotices(boathouse),
  STUDIO_HALL: withNotices(studio),
};

/**
 * Functions rather than finished sculptures, so each use gets a new one. Machines stand with their
 * feet at y 0, since `bays` places them at floor height.
 */
export const MACHINES: Record<string, () => Sculpture> = {
  MACHINE_WORKBENCH: workbench,
  MACHINE_LOOM: loom,
  // The blade's centre is 0.2 above the table, so most of the disc shows and the rest disappears
  // into it.
  MACHINE_SAW: () =>
    new Sculpture()
      .box([2.6, 0.8, 1.1], [0, 0, 0], INK.darkTimber)
      .with(sawBlade(0.7), [0, 1, 0])
      .box([1.2, 0.08, 0.5], [-0.6, 0.82, 0.3], INK.paleTimber),
  // The workpiece starts at x 1.05 and runs 2 westward to -0.95, between the two iron blocks.
  MACHINE_LATHE: () =>
    new Sculpture()
      .box([3, 0.75, 0.9], [0, 0, 0], INK.timber)
      .box([0.4, 0.5, 0.6], [-1.2, 0.75, 0], INK.iron)
      .box([0.3, 0.5, 0.5], [1.2, 0.75, 0], INK.iron)
      .rod(0.13, 2, [1.05, 1.02, 0], INK.paleTimber, { turn: [0, 0, PI / 2] }, 8),
  MACHINE_FORGE: () =>
    new Sculpture()
      .box([1.8, 1, 1.4], [0, 0, -0.2], INK.darkStone, { grain: 0.2 })
      .box([1.3, 0.14, 0.9], [0, 0.97, -0.2], 0xff8a3c, { glow: 1, grain: 0.4 })
      .hip([2, 1.2, 1.6], [0, 1.8, -0.3], INK.iron, {}, 0.35)
      .with(anvil([1.1, 0, 1.05])),
  // The ring is placed by its centre and the lens by its underside: 1.1 + 0.7 / 2 = 1.45, so the
  // two share a middle.
  MACHINE_OPTICS: () =>
    new Sculpture()
      .box([1.9, 0.85, 0.9], [0, 0, 0], INK.paleTimber)
      .ring(0.42, 0.07, [0, 1.45, 0], INK.gold)
      .ball([0.7, 0.7, 0.14], [0, 1.1, 0], INK.glass, { glow: 0.6 })
      .rod(0.05, 0.25, [0, 0.85, 0], INK.gold),
  MACHINE_DRAFTING: () =>
    new Sculpture()
      .box([2.2, 0.08, 1.3], [0, 1.15, 0], INK.sail, { turn: [0.4, 0, 0] })
      .box([2.3, 0.06, 1.4], [0, 1.08, 0], INK.timber, { turn: [0.4, 0, 0] })
      .box([0.12, 1.1, 0.8], [-0.8, 0, 0], INK.darkTimber)
      .box([0.12, 1.1, 0.8], [0.8, 0, 0], INK.darkTimber)
      .box([0.9, 0.03, 0.05], [0.1, 1.24, 0.05], INK.coral, { turn: [0.4, 0.3, 0] }),
  MACHINE_KILN: () =>
    new Sculpture()
      .rod(1.15, 1.1, [0, 0, 0], 0xb0644a, { grain: 0.2 }, 10)
      .ball([2.3, 2, 2.3], [0, 0.1, 0], 0xb86d50, { grain: 0.2 })
      .box([0.7, 0.7, 0.3], [0, 0.2, 1.05], 0xff8a3c, { glow: 1 }),
  // A quarter turn lays the hull along x with its bow to the west, in line with the two beams
  // under it.
  MACHINE_HULL: () =>
    new Sculpture()
      .with(hull(3.6, INK.paleTimber, INK.coral), [0, 0.3, 0], PI / 2)
      .box([3.4, 0.3, 0.2], [0, 0, 0.4], INK.darkTimber)
      .box([3.4, 0.3, 0.2], [0, 0, -0.4], INK.darkTimber),
};
