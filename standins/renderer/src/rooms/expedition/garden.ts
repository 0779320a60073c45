import { GARDEN_MATCHING_BEDS } from "@brindova/content/expeditions/hanging-garden";
import { darker, INK, lamp } from "../../buildings/parts";
import type { CellArea, ObservatoryFrame, OpenSiteFrame } from "../../records";
import { PLANTS } from "../../scenery/plants";
import { TREES } from "../../scenery/trees";
import { Sculpture, type Triple } from "../../shapes/Sculpture";
import { hangingVine, tuft } from "./plants";

const { PI, sin, cos, abs, min, max } = Math;

/** Terraces that hang between sky and sea, joined by vines that one grows oneself. */

export const GARDEN_SEA_M = -46;
const CELL_M = 2;
const RIM_SIDES = 26;
const RIM_M = 1.1;

const GRASS_RINGS = 6;
const GRASS = [0x86ae58, 0x8fb75c, 0x98bf62, 0xa3c66b] as const;
/** Moss, sun, trellis and wind stone: each bed has its colour. */
const BED_SIGNS = [0xa8d08a, 0xffcf6e, 0xf7a6c4, 0xb9d4e4] as const;
const BLOSSOMS = [0xf7a6c4, 0xffd27a, 0xc7a2ff, 0xfaf3e4] as const;

/** From the grass down: how wide the rock is there, and how deep, as shares of the terrace. */
const ROCK: readonly (readonly [width: number, depth: number, colour: number])[] = [
  [1, 0, 0x8fb75c],
  [1.03, 0.03, 0x8a6547],
  [0.95, 0.12, 0x9a8a76],
  [0.78, 0.32, 0xa59684],
  [0.5, 0.62, 0x938574],
  [0.24, 0.86, 0x857868],
  [0.02, 1, 0x7a6e60],
];

/** Everything but what one works at. */
export function gardenTerraces({ grounds, isInBloom }: OpenSiteFrame): Sculpture {
  const garden = new Sculpture();
  grounds.forEach((ground, index) => {
    const { x, z, width, height, kind } = ground;
    const middle: Triple = [x + (width * CELL_M) / 2, 0, z + (height * CELL_M) / 2];
    if (kind === "bridge") garden.with(vineBridge(ground), middle);
    else garden.with(terrace(ground, index, isInBloom), middle);
  });
  for (const [x, up, z, size] of [
    [-86, -9, -60, 8],
    [70, 6, -78, 10],
    [88, -14, 30, 7],
    [-80, 4, 66, 6],
  ] as const)
    garden.with(terrace({ x, z, width: size, height: size }, size, null), [x, up, z]);
  return garden;
}

/** The outline keeps outside all that can be walked on. */
function outline({ width, height }: CellArea, seed: number): readonly (readonly [x: number, z: number])[] {
  const [halfX, halfZ] = [(width * CELL_M) / 2, (height * CELL_M) / 2];
  return Array.from({ length: RIM_SIDES }, (_, side) => {
    const angle = (side / RIM_SIDES) * PI * 2;
    const [east, south] = [sin(angle), cos(angle)];
    const edge = min(halfX / max(0.001, abs(east)), halfZ / max(0.001, abs(south)));
    const out = edge + RIM_M * (1 + 0.7 * sin(side * 2.7 + seed * 1.9));
    return [east * out, south * out];
  });
}

/** Far islands have nothing on them but their grass and a tree. */
function terrace(area: CellArea, seed: number, isInBloom: boolean | null): Sculpture {
  const land = new Sculpture();
  const rim = outline(area, seed);
  const deep = 6 + 0.75 * min(area.width, area.height) * CELL_M;
  const at = (side: number, layer: number): Triple => {
    const [x, z] = rim[side % RIM_SIDES]!;
    const [width, depth] = ROCK[layer]!;
    const rough = layer > 1 ? 1 + 0.12 * sin(side * 3.1 + layer * 2 + seed) : 1;
    return [x * width * rough, -depth * deep, z * width * rough];
  };
  const inner = (side: number, ring: number): Triple => {
    const [x, z] = rim[side % RIM_SIDES]!;
    const share = ring / GRASS_RINGS;
    return [x * share, 0, z * share];
  };
  for (let side = 0; side < RIM_SIDES; side++) {
    for (let ring = 0; ring < GRASS_RINGS; ring++) {
      const [x, , z] = inner(side, ring + 0.5);
      const patch = sin(x * 0.5 + seed) + sin(z * 0.43 + x * 0.2) + 0.3 * sin(side * 5 + ring * 3);
      const grass = GRASS[min(3, max(0, Math.floor(patch + 2)))]!;
      const corners = [
        inner(side, ring),
        inner(side, ring + 1),
        inner(side + 1, ring + 1),
        inner(side + 1, ring),
      ];
      land.sheet(ring === 0 ? corners.slice(0, 3) : corners, grass, { grain: 0.03 });
    }
    for (let layer = 0; layer + 1 < ROCK.length; layer++)
      land.sheet(
        [at(side, layer), at(side, layer + 1), at(side + 1, layer + 1), at(side + 1, layer)],
        ROCK[layer + 1]![2],
        { grain: 0.2 },
      );
  }
  if (isInBloom === null) land.with(TREES.grove!(), [0, 0, 0], seed);
  else dress(land, rim, seed, isInBloom, deep);
  return land;
}

/** Trees and flowers stand on the rim, where nobody walks; vines and a little water fall from it. */
function dress(
  land: Sculpture,
  rim: readonly (readonly [number, number])[],
  seed: number,
  isInBloom: boolean,
  deep: number,
): void {
  const trees = [TREES.jacaranda!, TREES.marsh_willow!, TREES.oak!];
  for (let tree = 0; tree < 3; tree++) {
    const [x, z] = rim[(seed * 5 + tree * 9 + 3) % RIM_SIDES]!;
    land.with(trees[(seed + tree) % trees.length]!(), [x * 0.93, 0, z * 0.93], tree * 2, 0.62);
  }
  const step = isInBloom ? 1 : 4;
  for (let side = seed % 3; side < RIM_SIDES; side += step) {
    const [x, z] = rim[side]!;
    land.with(PLANTS.flower!(), [x * 0.93, 0, z * 0.93], side, isInBloom ? 1.5 : 1);
  }
  for (let plant = 0; plant < 46; plant++) {
    const [x, z] = rim[(plant * 7 + seed) % RIM_SIDES]!;
    const share = 0.16 + 0.8 * Math.sqrt(((plant * 13) % 47) / 47);
    const bloom = plant % 2 || isInBloom ? BLOSSOMS[(plant + seed) % BLOSSOMS.length]! : null;
    land.with(tuft(0x8fb85a, bloom), [x * share, 0, z * share], plant, 0.8 + (plant % 3) * 0.2);
  }
  for (let vine = 0; vine < 6; vine++) {
    const [x, z] = rim[(vine * 4 + seed) % RIM_SIDES]!;
    const angle = Math.atan2(x, z);
    land.with(
      hangingVine(3 + ((vine * 3 + seed) % 5), BLOSSOMS[vine % 4]!),
      [x * 1.02, 0.1, z * 1.02],
      angle,
    );
  }
  if (seed % 2 === 0) return;
  const [x, z] = rim[(seed * 7 + 1) % RIM_SIDES]!;
  const fall = new Sculpture();
  for (let run = 0; run < 6; run++) {
    const [left, right] = [-1.1 + run * 0.36, -0.74 + run * 0.36];
    const low = -deep * (0.5 + (run % 3) * 0.07);
    const water: Triple[] = [
      [left * 1.5, low, 1],
      [right * 1.5, low, 1],
      [right, 0.06, 0],
      [left, 0.06, 0],
    ];
    fall.sheet(water, run % 2 ? 0xcfeef4 : 0xa9dbe6, { sway: 0.06 });
  }
  for (const side of [-1.5, 1.5]) fall.ball([1, 0.9, 1], [side, -0.2, -0.3], 0x9a8a76, { rough: 0.3 }, 0);
  land.with(fall, [x * 0.99, 0, z * 0.99], Math.atan2(x, z));
}

/** Living wood, woven flat enough to walk on; its sides are in flower. */
function vineBridge({ width, height }: CellArea): Sculpture {
  const isAcross = width >= height;
  const long = (isAcross ? width : height) * CELL_M + 2.4;
  const wide = (isAcross ? height : width) * CELL_M;
  const bridge = new Sculpture();
  const planks = Math.round(long / 0.5);
  for (let plank = 0; plank < planks; plank++) {
    const x = -long / 2 + (plank + 0.5) * (long / planks);
    bridge.box([0.46, 0.2, wide - 0.5], [x, -0.2, 0], plank % 2 ? 0x8a6f4c : 0x7a6242, {
      grain: 0.18,
      turn: [0, 0.05 * sin(plank * 2), 0],
    });
  }
  for (const side of [-1, 1]) {
    const edge = (side * (wide - 0.4)) / 2;
    for (let knot = 0; knot <= planks; knot += 2) {
      const x = -long / 2 + knot * (long / planks);
      const sag = 0.35 * cos((x / long) * PI);
      bridge
        .ball([1.3, 0.5, 0.55], [x, -0.25, edge], 0x6f8f4a, { rough: 0.2 }, 0)
        .ball(
          [0.62, 0.42, 0.4],
          [x, 0.9 - sag, edge],
          knot % 4 ? 0x7fa653 : 0x5c8a44,
          { rough: 0.2, sway: 0.08 },
          0,
        )
        .rod(0.05, 1.1 - sag, [x, -0.1, edge], 0x7a6242, {}, 4);
      if (knot % 4 === 0)
        bridge.ball(
          [0.3, 0.3, 0.3],
          [x, 1.25 - sag, edge],
          BLOSSOMS[(knot / 4) % 4]!,
          { glow: 0.4, sway: 0.1 },
          0,
        );
    }
  }
  return isAcross ? bridge : new Sculpture().with(bridge, [0, 0, 0], PI / 2);
}

/** Everything that one works at on the terraces. */
export function gardenStations({ stations, seed }: ObservatoryFrame, site: OpenSiteFrame): Sculpture {
  const place = new Sculpture();
  for (const { id, x, z } of stations) {
    const [kind = "", , number = ""] = id.split("-");
    const at: Triple = [x, 0, z];
    const isKnown = site.revealed.includes(id.replace("reveal-", ""));
    if (kind === "crossing") place.with(vineAnchor(isKnown), at);
    else if (kind === "seed") place.with(cradle(id === "seed-0"), at);
    else if (kind === "reveal") place.with(plantingBed(Number(number), isKnown), at);
    else if (kind === "bloom") place.with(skyflower(site.isInBloom), at);
    else if (kind === "garden") place.with(relief(GARDEN_MATCHING_BEDS[seed] ?? []), at);
  }
  return place;
}

function vineAnchor(isGrown: boolean): Sculpture {
  const anchor = new Sculpture().rod(0.75, 0.3, [0, -0.1, 0], INK.stone, { grain: 0.2 }, 8);
  for (let coil = 0; coil < 9; coil++) {
    const angle = coil * 0.95;
    const out = 0.55 - coil * 0.04;
    anchor.ball(
      [0.42, 0.36, 0.42],
      [sin(angle) * out, 0.16 + coil * 0.15, cos(angle) * out],
      coil % 2 ? 0x6f8f4a : 0x5c7d40,
      { rough: 0.2 },
      0,
    );
  }
  if (!isGrown) return anchor.ball([0.5, 0.7, 0.5], [0, 1.5, 0], 0xbfe87a, { glow: 1 });
  for (let petal = 0; petal < 6; petal++) {
    const angle = (petal / 6) * PI * 2;
    anchor.ball(
      [0.3, 0.12, 0.55],
      [sin(angle) * 0.35, 1.55, cos(angle) * 0.35],
      BLOSSOMS[petal % 2]!,
      { turn: [-0.4, angle, 0], glow: 0.4 },
      0,
    );
  }
  return anchor;
}

function cradle(isSun: boolean): Sculpture {
  const colour = isSun ? 0xffc46b : 0xa9d8f0;
  const bowl = new Sculpture()
    .rod(0.5, 0.75, [0, -0.05, 0], INK.stone, { grain: 0.16 }, 8, 0.7)
    .rod(0.4, 0.25, [0, 0.68, 0], darker(colour, 0.85), {}, 10, 1.5);
  for (let ray = 0; ray < 8; ray++) {
    const angle = (ray / 8) * PI * 2;
    bowl.cone(
      0.09,
      0.4,
      [sin(angle) * 0.6, 0.85, cos(angle) * 0.6],
      colour,
      { glow: 0.5, turn: [cos(angle) * 0.5, 0, -sin(angle) * 0.5] },
      4,
    );
  }
  return bowl;
}

/** Moss for the dawn, rays for the sun, a trellis for what climbs, stones for the wind. */
function plantingBed(kind: number, isKnown: boolean): Sculpture {
  const bed = new Sculpture()
    .rod(1.5, 0.3, [0, -0.1, 0], INK.stone, { grain: 0.2 }, 12)
    .rod(1.28, 0.06, [0, 0.18, 0], INK.soil, { grain: 0.14 }, 12)
    .ring(
      1.42,
      0.06,
      [0, 0.22, 0],
      isKnown ? 0xfff2a8 : 0x7a8f86,
      { turn: [PI / 2, 0, 0], glow: isKnown ? 1 : 0.1 },
      26,
    );
  for (let part = 0; part < 8; part++) {
    const angle = (part / 8) * PI * 2;
    const at: Triple = [sin(angle) * 1.5, 0.1, cos(angle) * 1.5];
    if (kind === 0) bed.ball([0.8, 0.35, 0.7], at, part % 2 ? 0x8fbf6a : 0xa8d08a, { rough: 0.2 }, 0);
    else if (kind === 1)
      bed.cone(0.18, 0.7, at, 0xffcf6e, { glow: 0.4, turn: [cos(angle) * 0.9, 0, -sin(angle) * 0.9] }, 4);
    else if (kind === 3)
      bed.box([0.32, 0.8 + (part % 3) * 0.35, 0.24], at, 0xb9c4cc, { turn: [0, angle, 0], grain: 0.2 });
  }
  if (kind !== 2) return bed;
  for (const x of [-1.2, -0.4, 0.4, 1.2]) bed.rod(0.05, 2.6, [x, 0, -1.4], INK.paleTimber, {}, 5);
  for (const up of [0.7, 1.4, 2.1])
    bed
      .box([2.7, 0.08, 0.06], [0, up, -1.4], INK.paleTimber)
      .ball([0.4, 0.3, 0.2], [up - 1.4, up, -1.3], BLOSSOMS[0], {}, 0);
  return bed;
}

/** The signs of the four beds; below them those where the seeds take root, the first one on the left. */
function relief(beds: readonly string[]): Sculpture {
  const stone = new Sculpture()
    .box([2.6, 2.5, 0.5], [0, -0.1, -0.3], 0xb9b0a0, { grain: 0.14, fade: 0.16 })
    .hip([2.9, 0.5, 0.8], [0, 2.4, -0.3], 0xc9c0b0, {}, 0.5);
  BED_SIGNS.forEach((colour, index) => {
    stone.ring(0.16, 0.035, [-0.87 + index * 0.58, 1.95, -0.03], colour, { glow: 0.3 }, 12);
  });
  beds.forEach((bed, index) => {
    const colour = BED_SIGNS[Number(bed.split("-")[1])] ?? INK.gold;
    const x = -0.5 + index;
    stone
      .ring(0.34, 0.07, [x, 1.1, -0.03], colour, { glow: 1 }, 16)
      .cone(0.13, 0.3, [x, 0.98, -0.03], colour, { glow: 1 }, 4);
  });
  return stone.with(hangingVine(1.4, BLOSSOMS[1]), [1.2, 2.5, 0.05]).with(lamp([-1.5, 0.9, 0.2], 1.2));
}

/** The heart of the garden: a closed bud, then a flower as wide as a house. */
function skyflower(isOpen: boolean): Sculpture {
  const flower = new Sculpture()
    .rod(1.1, 0.4, [0, -0.2, 0], INK.stone, { grain: 0.16 }, 10)
    .rod(0.22, isOpen ? 3.2 : 2.2, [0, 0, 0], 0x5c9a78, { turn: [0.04, 0, 0] }, 7, 0.7);
  const head = isOpen ? 3.3 : 2.1;
  for (let petal = 0; petal < 12; petal++) {
    const angle = (petal / 12) * PI * 2;
    const out = isOpen ? 1.25 : 0.28;
    const colour = petal % 2 ? 0xbfd8ff : 0xf2d6ff;
    flower.ball(
      [0.8, 0.18, isOpen ? 2.4 : 1.2],
      [sin(angle) * out, head + (isOpen ? 0 : 0.5), cos(angle) * out],
      colour,
      { glow: 0.6, turn: [isOpen ? -0.25 : -1.35, angle, 0] },
      1,
    );
  }
  return flower.ball([0.9, 0.8, 0.9], [0, head, 0], 0xfff0b0, { glow: 1 });
}
