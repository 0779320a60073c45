/*
 * Scatters small plants, stones and flotsam around the player, one candidate for each square of a
 * grid fixed to the world. `follow` replants after enough walking: `#grow` visits the squares in
 * reach, `plantAt` picks a shape name from the ground there, and `tintOf` gives it a colour. The
 * names lead to the sculptures in `SHAPES`, which the instances draw. Choices come from `chance`
 * on the square's world numbers and not from a running random source, so a place gets the same
 * plant when the player returns.
 */
import { Color } from "three";
import { chance, cloudAt } from "../light/noise";
import { paint } from "../light/paint";
import { blade } from "../scenery/plants";
import { type Drawn, drawn, Instances, type Placed, ShapeStore } from "../shapes/Instances";
import { Sculpture, type Triple } from "../shapes/Sculpture";
import type { GroundWindow } from "./GroundWindow";
import { paletteOf, type RegionPalette } from "./palette";
import { POOL, thicketAt, WOOD, waterAt } from "./patches";

/** One place to grow per square of this side, in metres. */
const SQUARE_M = 0.95;
const STEP_M = 7;

const { sin, cos } = Math;

/** Blades around a common root, darker at the foot. */
function tuft(blades: number, height: number, spread: number, width = 0.13, bend = 0.14): Sculpture {
  const grass = new Sculpture();
  for (let stalk = 0; stalk < blades; stalk++) {
    // 2.4 radians is close to the golden angle, so stalks never line up. The square root below
    // spreads them evenly over the disc instead of crowding the middle.
    const angle = stalk * 2.4;
    const out = spread * Math.sqrt(stalk / blades);
    const tall = height * (0.7 + (stalk % 3) * 0.2);
    const colour = stalk % 3 ? 0xffffff : 0xeae8c8;
    blade(grass, [sin(angle) * out, -0.05, cos(angle) * out], angle, tall, width, bend, colour, false);
  }
  // Lit like the ground it grows from, so that it melts into it.
  return grass.litFromAbove().grounded(height * 0.6, 0.14);
}

function bloom(petals: number): Sculpture {
  const flowers = new Sculpture();
  for (let head = 0; head < 6; head++) {
    // Stems are 0.24, 0.32 or 0.4 tall, in turn, and each head sits a little below its stem's tip.
    const [angle, out, tall] = [head * 2.4, 0.1 * Math.sqrt(head) + 0.04, 0.24 + (head % 3) * 0.08];
    const at: Triple = [sin(angle) * out, -0.03, cos(angle) * out];
    flowers.rod(0.018, tall, at, 0x86a854, { sway: 0.2 }, 3);
    flowers.ball([0.16, 0.1, 0.16], [at[0], tall - 0.06, at[2]], petals, { sway: 0.2 }, 0);
  }
  return flowers;
}

/**
 * The position in this list is part of the shape's name, "bloom 0" to "bloom 4", which
 * `meadowPlant` builds from the same list.
 */
const PETALS = [0xffffff, 0xf9d56e, 0xf3a6b8, 0xb9c6ff, 0xf2907a] as const;

const SHAPES: Record<string, () => Sculpture> = {
  grass: () => tuft(6, 0.3, 0.3),
  tall: () => tuft(6, 0.6, 0.24, 0.13, 0.24),
  fern: () => tuft(8, 0.42, 0.08, 0.3, 0.62),
  bracken: () => tuft(13, 0.8, 0.2, 0.4, 0.5),
  ...Object.fromEntries(PETALS.map((petals, index) => [`bloom ${index}`, () => bloom(petals)])),
  heather: () => {
    const heather = new Sculpture();
    // Four overlapping balls, shrinking from 0.5 to 0.32. They are white because `tintOf` gives
    // heather its colour.
    for (let tuft = 0; tuft < 4; tuft++) {
      const [angle, size] = [tuft * 2.4, 0.5 - tuft * 0.06];
      const at: Triple = [sin(angle) * 0.26, -0.08, cos(angle) * 0.26];
      heather.ball([size, size * 0.7, size], at, 0xffffff, { rough: 0.24, fade: 0.4, sway: 0.1 }, 0);
    }
    return heather;
  },
  pebbles: () =>
    new Sculpture()
      .ball([0.3, 0.16, 0.24], [0, -0.04, 0], 0xffffff, { rough: 0.2 }, 0)
      .ball([0.18, 0.11, 0.16], [0.24, -0.03, 0.12], 0xe2e0da, { rough: 0.2 }, 0),
  shell: () =>
    new Sculpture()
      .ball([0.2, 0.09, 0.17], [0, -0.01, 0], 0xffe9dc, { rough: 0.1 }, 0)
      .cone(0.06, 0.16, [0.3, 0.03, 0.2], 0xf3b9a2, { turn: [1.4, 0.6, 0] }, 6),
  starfish: () => {
    const star = new Sculpture();
    for (let arm = 0; arm < 5; arm++)
      star.cone(0.06, 0.22, [0, 0.03, 0], 0xee7f5a, { turn: [1.5, arm * 1.2566, 0] }, 5);
    return star;
  },
  driftwood: () =>
    new Sculpture()
      .rod(0.09, 1.5, [0.7, 0.05, 0], 0xc4b39c, { turn: [0, 0, 1.52], grain: 0.16 }, 6, 0.5)
      .rod(0.05, 0.6, [0.1, 0.08, 0], 0xb8a58c, { turn: [0.9, 0, 0.6] }, 5, 0.4),
};

/**
 * Grass, flowers and what the sea has washed up, around the player only. Places keep their plants for ever. Nothing of it can
 * be gathered, so nothing looks good to eat.
 */
export class Undergrowth {
  /**
   * An unknown name yields undefined here and doesn't throw, so names in the shares below must
   * match the keys of `SHAPES`.
   */
  readonly #shapes = new ShapeStore((shape) => SHAPES[shape]?.());
  readonly #paint = paint({ twoSided: true, ducks: true });
  readonly #instances = new Instances(this.#paint, this.#shapes.get);
  readonly #reachM: number;
  /** All but grass; another list whenever it is planted anew. */
  showy: readonly Drawn[] = [];
  #x = Number.NaN;
  #z = Number.NaN;

  constructor(reachM: number) {
    this.#reachM = reachM;
  }

  get group() {
    return this.#instances.group;
  }

  /** Plants anew once the player has walked some steps. */
  follow(x: number, z: number, ground: GroundWindow, isCovered: (x: number, z: number) => boolean): void {
    // Before the first planting the distance is NaN, which is never less than anything, so
    // planting goes ahead. Later, a new `ground` or `isCovered` has no effect until 7 m are walked
    // or `forget` is called.
    if (Math.hypot(x - this.#x, z - this.#z) < STEP_M) return;
    this.#x = x;
    this.#z = z;
    const plants = this.#grow(ground, isCovered);
    this.#instances.place(plants);
    this.showy = drawn(
      plants.filter(({ shape }) => shape !== "grass" && shape !== "tall"),
      this.#shapes,
    );
  }

  /** The ground has changed, or what stands on it. */
  forget(): void {
    // One NaN coordinate is enough to let the next `follow` through.
    this.#x = Number.NaN;
  }

  dispose(): void {
    this.#instances.dispose();
    this.#shapes.dispose();
    this.#paint.dispose();
  }

  #grow(ground: GroundWindow, isCovered: (x: number, z: number) => boolean): Placed[] {
    const originX = ground.header.originWX / 16;
    const originZ = ground.header.originWY / 16;
    const palette = paletteOf(ground.header.region);
    // Squares are counted in world metres, at 16 origin units to the metre, so a window with
    // another origin still finds the same squares.
    const column = Math.round((this.#x + originX) / SQUARE_M);
    const row = Math.round((this.#z + originZ) / SQUARE_M);
    const span = Math.ceil(this.#reachM / SQUARE_M);
    const placed: Placed[] = [];
    for (let down = -span; down <= span; down++) {
      for (let across = -span; across <= span; across++) {
        const away = Math.hypot(down, across) / span;
        if (away > 1) continue;
        const [squareX, squareZ] = [column + across, row + down];
        // The same number thins the square out at each distance, so walking closer only adds
        // plants. Half way out it must not exceed 1 - 0.25 * 0.75, about 0.81, and at the rim
        // 0.25.
        const luck = chance(squareX, squareZ, 3);
        // Fewer plants far away: the border is not seen.
        if (luck > 1 - away * away * 0.75) continue;
        // Shifted within its square so that no rows show, then taken back from world to window
        // coordinates.
        const x = (squareX + chance(squareX, squareZ, 4)) * SQUARE_M - originX;
        const z = (squareZ + chance(squareX, squareZ, 5)) * SQUARE_M - originZ;
        const plant = plantAt(ground, x, z, chance(squareX, squareZ, 6));
        if (!plant || isCovered(x, z)) continue;
        const { forest } = ground.factors(ground.cellAt(x, z));
        placed.push({
          shape: plant,
          x,
          y: ground.heightAt(x, z),
          z,
          turn: luck * 44,
          scale: 0.75 + chance(squareX, squareZ, 7) * 0.6,
          tint: tintOf(plant, palette, luck, forest),
        });
      }
    }
    return placed;
  }
}

/**
 * Shapes that get a colour here are modelled in white or pale tones. Flowers, shells, starfish and
 * driftwood have their own colours and get plain white.
 */
function tintOf(plant: string, palette: RegionPalette, luck: number, forest: number): number {
  if (plant === "grass" || plant === "tall") return grassColour(palette, luck, forest);
  if (plant === "fern") return luck < 0.5 ? 0x6f9f50 : 0x86b05a;
  if (plant === "bracken") return luck < 0.5 ? 0x5c8c48 : 0x74a04e;
  if (plant === "heather") return luck < 0.5 ? 0xb188b8 : 0x8f9a62;
  return plant === "pebbles" ? palette.rock : 0xffffff;
}

/** Above this many metres meadows end, and heather and stones begin. */
const HEATH_M = 50;

/** What grows on one kind of ground: each plant up to its share of the places, and nothing on the rest. */
type Shares = readonly (readonly [upTo: number, plant: string])[];

/**
 * Limits add up, so they must rise: shells take the first 3.5% of the range, pebbles the next
 * 2.5%, and from 0.078 on nothing is picked.
 */
const BEACH: Shares = [
  [0.035, "shell"],
  [0.06, "pebbles"],
  [0.07, "starfish"],
  [0.078, "driftwood"],
];
const ROCK: Shares = [[0.12, "pebbles"]];
const HEATH: Shares = [
  [0.16, "pebbles"],
  [0.3, "heather"],
  [0.5, "grass"],
];
const POOLS: Shares = [[0.1, "tall"]];
const THICKET: Shares = [
  [0.3, "fern"],
  [0.38, "bracken"],
  [0.5, "tall"],
  [0.8, "grass"],
];
const OPEN_WOOD: Shares = [
  [0.03, "fern"],
  [0.2, "grass"],
];

/**
 * The first limit above `luck` wins. On a beach 0.05 is past 0.035 but below 0.06, so it gives
 * pebbles.
 */
function pick(shares: Shares, luck: number): string | null {
  for (const [upTo, plant] of shares) if (luck < upTo) return plant;
  return null;
}

/** The first kind of ground that it is decides. */
function plantAt(ground: GroundWindow, x: number, z: number, luck: number): string | null {
  const height = ground.heightAt(x, z);
  if (height < 0.25) return null;
  const { coastM, clear, route, sand, rock, snow, lava, marsh, river, forest } = ground.factors(
    ground.cellAt(x, z),
  );
  // Where a route is only partly present, plants with a luck up to 0.4 survive, which thins its
  // edges.
  if (clear || (route > 0.3 && luck > 0.4) || snow > 0.3 || lava > 0.2 || river > 0.5) return null;
  const isBeach = sand > 0.45 || (coastM < 13 && height < 2.2);
  // `pick` leaves the high numbers empty on a beach, so tall grass can use those above 0.86
  // without displacing any shells.
  if (isBeach) return pick(BEACH, luck) ?? (coastM > 8 && luck > 0.86 ? "tall" : null);
  if (rock > 0.5 || ground.slopeAt(x, z) > 0.6) return pick(ROCK, luck);
  if (height > HEATH_M) return pick(HEATH, luck);
  const { originWX, originWY } = ground.header;
  const [worldX, worldZ] = [x + originWX / 16, z + originWY / 16];
  const wet = marsh > 0.5 ? cloudAt(worldX, worldZ) * waterAt(worldX, worldZ) * marsh : 0;
  if (wet > POOL) return pick(POOLS, luck);
  // A rim just short of a pool gets tall grass on the lower half of the range. The other places
  // fall through to the rules below.
  if (wet > POOL - 0.08 && luck < 0.5) return "tall";
  if (forest > WOOD && marsh < 0.5) {
    // Between 0.4 and 0.5 neither list applies, and the meadow's rules fill the strip between
    // thicket and open wood.
    const thick = thicketAt(worldX, worldZ);
    if (thick > 0.5) return pick(THICKET, luck);
    if (thick < 0.4) return pick(OPEN_WOOD, luck);
  }
  return meadowPlant(luck, marsh, forest);
}

/**
 * The order matters: in forest, ferns take all numbers below 0.11, which leaves none for flowers
 * or pebbles.
 */
function meadowPlant(luck: number, marsh: number, forest: number): string | null {
  if (forest > 0.4 && luck < 0.11) return "fern";
  // Below 0.05 the product runs from 0 to under 95, so the five colours take turns 19 times. A
  // luck of 0.021 gives 39, and 39 % 5 is "bloom 4".
  if (luck < 0.05) return `bloom ${Math.floor(luck * 1900) % PETALS.length}`;
  if (luck < 0.06) return "pebbles";
  // Tall grass ends at 0.13 on dry meadow and at 0.53 in full marsh, at the expense of short
  // grass.
  if (luck < 0.13 + marsh * 0.4) return "tall";
  return luck < 0.9 ? "grass" : null;
}

/**
 * Both colours are scratch space, used again for each plant. `lerp` reads `MIX` at once, and only
 * the hex number leaves `grassColour`, so nothing may keep a reference to them.
 */
const INK = new Color();
const MIX = new Color();

function grassColour({ grass, dryGrass, forest: wood }: RegionPalette, luck: number, forest: number): number {
  return INK.set(grass)
    .lerp(MIX.set(dryGrass), luck * 0.7)
    .lerp(MIX.set(wood), forest * 0.8)
    .lerp(MIX.set(0xffffff), 0.08)
    .getHex();
}
