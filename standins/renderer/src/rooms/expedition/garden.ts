/*
 * Builds the whole garden as one sculpture. Bridges are gathered first, since each terrace asks
 * whether a plant would stand in a bridge's way. A terrace starts from a wavy outline around its
 * rectangle; grass, rock and plants are all laid out from that same rim. The seed, which is the
 * ground's index, varies outline, colours and planting without chance, so the same grounds give
 * the same garden each time.
 */
import type { CellArea, OpenSiteFrame } from "../../records";
import { CELL_M } from "../../scene";
import { PLANTS } from "../../scenery/plants";
import { TREES } from "../../scenery/trees";
import { Sculpture, type Triple } from "../../shapes/Sculpture";
import { BLOSSOMS, hangingVine, tuft } from "./plants";

const { PI, sin, cos, abs, min, max } = Math;

/** Terraces that hang between sky and sea, joined by vines that one grows oneself. */

export const GARDEN_SEA_M = -46;
const RIM_SIDES = 26;
/**
 * How far the rim lies outside the rectangle on average; the wave in outline makes it 0.33 to
 * 1.87.
 */
const RIM_M = 1.1;

const GRASS_RINGS = 6;
const GRASS = [0x86ae58, 0x8fb75c, 0x98bf62, 0xa3c66b] as const;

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

/** How far a bridge reaches over the grass at each end, and how high it lies on it. */
const BRIDGE_END_M = 1.2;
const OVER_GRASS_M = 0.05;

/** Everything but what one works at. */
export function gardenTerraces({ grounds, isInBloom }: OpenSiteFrame): Sculpture {
  const garden = new Sculpture();
  const bridges = grounds.filter(({ kind }) => kind === "bridge");
  grounds.forEach((ground, index) => {
    const { x, z, width, height, kind } = ground;
    // Terraces and bridges are built around their own middle and moved here, so isFree takes
    // offsets from the middle and adds it back.
    const middle: Triple = [x + (width * CELL_M) / 2, 0, z + (height * CELL_M) / 2];
    const isFree = (east: number, south: number) =>
      !bridges.some((bridge) => isOn(bridge, middle[0] + east, middle[2] + south));
    if (kind === "bridge") garden.with(vineBridge(ground), middle);
    else garden.with(terrace(ground, index, { isInBloom, isFree }), middle);
  });
  // Here x and z are the middle itself, not a corner. The size serves as the seed too, and having
  // no growth marks these as far islands.
  for (const [x, up, z, size] of [
    [-86, -9, -60, 8],
    [70, 6, -78, 10],
    [88, -14, 30, 7],
    [-80, 4, 66, 6],
  ] as const)
    garden.with(terrace({ x, z, width: size, height: size }, size, null), [x, up, z]);
  return garden;
}

/** A bridge reaches a little further than what can be walked on. */
const isOn = ({ x, z, width, height }: CellArea, east: number, south: number): boolean =>
  abs(east - x - (width * CELL_M) / 2) < (width * CELL_M) / 2 + BRIDGE_END_M &&
  abs(south - z - (height * CELL_M) / 2) < (height * CELL_M) / 2 + BRIDGE_END_M;

/** What grows on a terrace, and where there is room for it. */
interface Growth {
  isInBloom: boolean;
  isFree(east: number, south: number): boolean;
}

/** The outline keeps outside all that can be walked on. */
function outline({ width, height }: CellArea, seed: number): readonly (readonly [x: number, z: number])[] {
  const [halfX, halfZ] = [(width * CELL_M) / 2, (height * CELL_M) / 2];
  return Array.from({ length: RIM_SIDES }, (_, side) => {
    const angle = (side / RIM_SIDES) * PI * 2;
    const [east, south] = [sin(angle), cos(angle)];
    // The distance from the middle to the rectangle's edge in this direction. The nearer pair of
    // sides decides; the 0.001 avoids a division by zero, so due south the east term becomes huge
    // and half the height wins.
    const edge = min(halfX / max(0.001, abs(east)), halfZ / max(0.001, abs(south)));
    const out = edge + RIM_M * (1 + 0.7 * sin(side * 2.7 + seed * 1.9));
    return [east * out, south * out];
  });
}

/** Far islands have nothing on them but their grass and a tree. */
function terrace(area: CellArea, seed: number, growth: Growth | null): Sculpture {
  const land = new Sculpture();
  const rim = outline(area, seed);
  // The rock hangs deeper under a larger terrace: a shorter side of 8 metres gives 12.
  const deep = 6 + 0.75 * min(area.width, area.height) * CELL_M;
  const at = (corner: number, layer: number): Triple => {
    // The last side ends where the first begins.
    const side = corner % RIM_SIDES;
    const [x, z] = rim[side]!;
    const [width, depth] = ROCK[layer]!;
    // The top two layers stay smooth, so the rock begins exactly at the edge of the grass.
    const rough = layer > 1 ? 1 + 0.12 * sin(side * 3.1 + layer * 2 + seed) : 1;
    return [x * width * rough, -depth * deep, z * width * rough];
  };
  // Ring 0 is the middle and the last ring is the rim, in equal shares between.
  const inner = (side: number, ring: number): Triple => {
    const [x, z] = rim[side % RIM_SIDES]!;
    const share = ring / GRASS_RINGS;
    return [x * share, 0, z * share];
  };
  for (let side = 0; side < RIM_SIDES; side++) {
    for (let ring = 0; ring < GRASS_RINGS; ring++) {
      const [x, , z] = inner(side, ring + 0.5);
      const patch = sin(x * 0.5 + seed) + sin(z * 0.43 + x * 0.2) + 0.3 * sin(side * 5 + ring * 3);
      // The patch value lies between -2.3 and 2.3, so it is moved up by 2 and held within the four
      // greens: 0.4 gives the third, and -2.1 is held at the first.
      const grass = GRASS[min(3, max(0, Math.floor(patch + 2)))]!;
      const corners = [
        inner(side, ring),
        inner(side, ring + 1),
        inner(side + 1, ring + 1),
        inner(side + 1, ring),
      ];
      // At the innermost ring the first and last corners are both the middle, so three corners
      // make the sheet.
      land.sheet(ring === 0 ? corners.slice(0, 3) : corners, grass, { grain: 0.03 });
    }
    // Each band joins two neighbouring layers and takes the colour of the lower one.
    for (let layer = 0; layer + 1 < ROCK.length; layer++)
      land.sheet(
        [at(side, layer), at(side, layer + 1), at(side + 1, layer + 1), at(side + 1, layer)],
        ROCK[layer + 1]![2],
        { grain: 0.2 },
      );
  }
  if (!growth) land.with(TREES.grove!(), [0, 0, 0], seed);
  else dress(land, rim, seed, growth, deep);
  return land;
}

/** Trees and flowers stand on the rim, where nobody walks; vines and a little water fall from it. */
function dress(
  land: Sculpture,
  rim: readonly (readonly [number, number])[],
  seed: number,
  { isInBloom, isFree }: Growth,
  deep: number,
): void {
  const trees = [TREES.jacaranda!, TREES.marsh_willow!, TREES.oak!];
  for (let tree = 0; tree < 3; tree++) {
    const [x, z] = rim[(seed * 5 + tree * 9 + 3) % RIM_SIDES]!;
    land.with(trees[(seed + tree) % trees.length]!(), [x * 0.93, 0, z * 0.93], tree * 2, 0.62);
  }
  // In bloom there is a flower at each side of the rim, otherwise at every fourth, unless a bridge
  // lies there.
  const step = isInBloom ? 1 : 4;
  for (let side = seed % 3; side < RIM_SIDES; side += step) {
    const [x, z] = rim[side]!.map((out) => out * 0.93) as [number, number];
    if (isFree(x, z)) land.with(PLANTS.flower!(), [x, 0, z], side, isInBloom ? 1.5 : 1);
  }
  for (let plant = 0; plant < 46; plant++) {
    // As 47 is prime, the products give a different remainder for each plant. The root spreads
    // them evenly by area instead of crowding the middle, with shares from 0.16 to about 0.95.
    const share = 0.16 + 0.8 * Math.sqrt(((plant * 13) % 47) / 47);
    const [x, z] = rim[(plant * 7 + seed) % RIM_SIDES]!.map((out) => out * share) as [number, number];
    if (!isFree(x, z)) continue;
    // Odd plants are always in flower, even ones only when the garden is in bloom.
    const bloom = plant % 2 || isInBloom ? BLOSSOMS[(plant + seed) % BLOSSOMS.length]! : null;
    land.with(tuft(0x8fb85a, bloom), [x, 0, z], plant, 0.8 + (plant % 3) * 0.2);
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
  // Water falls from terraces with an odd seed; the others are finished here.
  if (seed % 2 === 0) return;
  const [x, z] = rim[(seed * 7 + 1) % RIM_SIDES]!;
  const fall = new Sculpture();
  // Six strips lie edge to edge from -1.1 to 1.06 and widen by half towards the foot. Their ends
  // differ in depth, so the water has a ragged hem.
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
  // Turned so that the fall's own +z points away from the terrace, which carries its foot clear of
  // the rim.
  land.with(fall, [x * 0.99, 0, z * 0.99], Math.atan2(x, z));
}

/** Living wood, woven flat enough to walk on; its sides are in flower. */
function vineBridge({ width, height }: CellArea): Sculpture {
  // The bridge is built along x whatever its direction, and turned a quarter at the end if it is
  // longer from north to south.
  const isAcross = width >= height;
  const long = (isAcross ? width : height) * CELL_M + 2 * BRIDGE_END_M;
  const wide = (isAcross ? height : width) * CELL_M;
  const bridge = new Sculpture();
  // The count is rounded and the gap fitted to it, so the planks fill the length exactly: 10.4
  // metres take 21 planks, about 0.495 apart.
  const planks = Math.round(long / 0.5);
  for (let plank = 0; plank < planks; plank++) {
    const x = -long / 2 + (plank + 0.5) * (long / planks);
    bridge.box([0.46, 0.2, wide - 0.5], [x, -0.2 + OVER_GRASS_M, 0], plank % 2 ? 0x8a6f4c : 0x7a6242, {
      grain: 0.18,
      turn: [0, 0.02 * sin(plank * 2), 0],
    });
  }
  for (const side of [-1, 1]) {
    const edge = (side * (wide - 0.4)) / 2;
    for (let knot = 0; knot <= planks; knot += 2) {
      const x = -long / 2 + knot * (long / planks);
      // The rail hangs deepest in the middle, at 0.55, and rises to 0.9 at both ends. Posts and
      // blossoms take off the same sag to stay with it.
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
      // Knots come in twos, so this is every second one; dividing by 4 walks through four blossom
      // colours in turn.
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
