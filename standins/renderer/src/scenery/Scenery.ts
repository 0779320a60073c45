import { type SceneryKind, shownScale, shownTurn } from "@brindova/content/scenery/looks";
import { inOrder, type SolidCircle, type SolidThing, solidThing } from "@brindova/content/scenery/solids";
import type { Point } from "@brindova/content/world-geography/units";
import type { ShaderMaterial } from "three";
import type { Caster } from "../ground/GroundShade";
import { paint } from "../light/paint";
import type { FrameFeature, Spot } from "../records";
import { type Drawn, drawn, Instances, moved, type Placed, ShapeStore } from "../shapes/Instances";
import { coarsely } from "../shapes/Sculpture";
import { type Bulk, bulkOf } from "../Thinning";
import { exactPlace } from "./exactPlace";
import { PLANTS } from "./plants";
import { ROCKS } from "./rocks";
import { stumpOf, TREES } from "./trees";

/** Half the width in metres of what dims the ground under it; small plants do not. */
const DIMS_M: Record<string, number> = {
  pine: 1.7,
  alpine_frost: 1.6,
  oak: 2.8,
  grove: 2.4,
  ancient_canopy: 5.4,
  jacaranda: 2.8,
  cedar_pale: 2.3,
  marsh_willow: 2.4,
  basalt_tree: 1.6,
  mountain: 5,
  cliff_limestone: 2.7,
  cliff_sandstone: 2.7,
  cliff_basalt: 2.4,
  boulder: 1.8,
  moss_boulder: 1.8,
  granite_boulder: 1.8,
  basalt_boulder: 1.8,
  shrub: 0.9,
  berry_bush: 0.9,
  log: 0.9,
};

const TINTS = [0xffffff, 0xf2f0e6, 0xe8f0dc, 0xfff6e2, 0xeaf2ee, 0xf6e9dc] as const;
/** No two trees of a wood have the same green. */
const LEAF_TINTS = [0xffffff, 0xe4efc2, 0xcfe2c4, 0xfff0c4, 0xd6e6da, 0xf4e2b6] as const;

/** Half the width and the height of rocks that the sea washes around. */
const WASHED_M: { readonly [Kind in SceneryKind]?: readonly [wide: number, high: number] } = {
  boulder: [2.2, 1.9],
  moss_boulder: [2.2, 1.9],
  granite_boulder: [2.2, 1.9],
  basalt_boulder: [2.2, 1.9],
  cliff_limestone: [2.5, 4.4],
  cliff_sandstone: [2.5, 4.4],
  cliff_basalt: [2.6, 5],
};

/** From this share on, snow on the ground lies on what stands there too. */
export const SNOWY = 0.45;

/** Half the length of the moored boat and a little more: no rock comes through its planks. */
const BERTH_M = 6.5;

const STEP_M = 8;
/** The eye stands no further behind the player than this. */
const EYE_REACH_M = 60;
/** Hardly anything of a rock stays where it thins out before the eye. */
const ROCK_KEEP_M = 0.3;
/** Nobody sees a flower from further away. */
const SMALL_WITHIN_M = 70;

/** Trees, rocks and plants as the page has chosen them. */
export class Scenery {
  readonly #shapes = new ShapeStore((shape) => {
    const [kind = "", ...marks] = shape.split(" ");
    const make = TREES[kind] ?? ROCKS[kind] ?? PLANTS[kind];
    const thing = marks.includes("far") && make ? coarsely(make) : make?.();
    return marks.includes("snowy") ? thing?.snowed() : thing;
  });
  readonly #paint: ShaderMaterial;
  readonly #instances: Instances;
  #features: readonly FrameFeature[] = [];
  #placed: readonly PlacedFeature[] = [];
  /** Rocks that stand in the sea and show above it, and how wide they are there. */
  awash: readonly { x: number; z: number; radiusM: number }[] = [];
  /** What stands around the player and could be in the way of the eye. */
  bulks: readonly Bulk[] = [];
  #nearX = Number.NaN;
  #nearZ = Number.NaN;
  /** What is solid of all that, whatever has been built there. */
  #solids: readonly SolidFeature[] = [];
  readonly #fineWithinM: number;
  readonly #snowAt: (x: number, z: number) => number;
  #berth: Spot | null = null;

  /** Up to which distance from the player things have all their faces, and whether they shade each other. */
  constructor(fineWithinM: number, inShade = false, snowAt: (x: number, z: number) => number = () => 0) {
    this.#fineWithinM = fineWithinM;
    this.#snowAt = snowAt;
    this.#paint = paint({ givesWay: true, isSlender: true, inShade });
    this.#instances = new Instances(this.#paint, this.#shapes.get);
  }

  get group() {
    return this.#instances.group;
  }

  /** `origin` is the window's, in world units. */
  update(
    features: readonly FrameFeature[],
    heightAt: (x: number, z: number) => number,
    origin: Readonly<Point>,
  ): void {
    this.#features = features;
    this.#solids = features.flatMap((feature) => solidFeature(feature, origin) ?? []);
    const rooms = new Map(this.#solids.map(({ feature, roomM }) => [feature, roomM]));
    this.#placed = features.map((feature) => ({
      kind: feature.kind,
      shape: this.#snowAt(feature.x, feature.z) > SNOWY ? `${shapeOf(feature)} snowy` : shapeOf(feature),
      x: feature.x,
      y: feature.kind === "lilypad" ? Math.max(0, feature.y) : footOf(feature, heightAt) - 0.05,
      z: feature.z,
      turn: shownTurn(feature),
      scale: shownScale(feature),
      tint: (feature.kind in TREES ? LEAF_TINTS : TINTS)[feature.variant % TINTS.length]!,
      roomM: rooms.get(feature) ?? 0,
    }));
    this.forget();
  }

  /**
   * What is far from the player is drawn with fewer faces, what lies out of sight not at all, and nothing grows where
   * somebody has built.
   */
  follow(x: number, z: number, sightM: number, isBuiltOn: IsBuiltOn): void {
    if (Math.hypot(x - this.#nearX, z - this.#nearZ) < STEP_M) return;
    this.#nearX = x;
    this.#nearZ = z;
    const placed = this.#placed.filter(
      (thing) => !isBuiltOn(thing.x, thing.z, thing.roomM) && !this.#isInBerth(thing),
    );
    this.awash = placed.flatMap((thing) => awash(thing) ?? []);
    const near = placed.filter(
      (thing) => !(thing.kind in PLANTS) && Math.hypot(thing.x - x, thing.z - z) < EYE_REACH_M,
    );
    this.bulks = drawn(near, this.#shapes).map((thing) =>
      thing.kind in TREES
        ? bulkOf(thing, stumpOf(thing.kind) * (thing.scale ?? 1), true)
        : bulkOf(thing, ROCK_KEEP_M),
    );
    this.#instances.place(
      placed.flatMap((thing) => {
        const away = Math.hypot(thing.x - x, thing.z - z);
        if (away > sightM) return [];
        if (away < this.#fineWithinM) return thing;
        if (away > SMALL_WITHIN_M && thing.kind in PLANTS) return [];
        return { ...thing, shape: `${thing.shape} far` };
      }),
    );
  }

  /** Where the boat lies: what stands in the sea for the eye only makes room for it. */
  moor(berth: Spot | null): void {
    if (berth?.x === this.#berth?.x && berth?.z === this.#berth?.z) return;
    this.#berth = berth;
    this.forget();
  }

  #isInBerth({ kind, x, z }: PlacedFeature): boolean {
    const berth = this.#berth;
    return berth !== null && kind === "boulder" && Math.hypot(x - berth.x, z - berth.z) < BERTH_M;
  }

  /** Has everything placed anew, since something was built or taken down. */
  forget(): void {
    this.#nearX = Number.NaN;
  }

  /** All positions have changed, and the ground may have too. */
  shift(dx: number, dz: number, heightAt: (x: number, z: number) => number, origin: Readonly<Point>): void {
    this.update(moved(this.#features, dx, dz), heightAt, origin);
  }

  /** What one runs into, in the order in which everybody is pushed out of it. */
  solids(isBuiltOn: IsBuiltOn, more: readonly SolidThing[] = []): SolidCircle[] {
    return [...this.#solids.filter(({ x, z, roomM }) => !isBuiltOn(x, z, roomM)), ...more]
      .sort(inOrder)
      .flatMap(({ circles }) => circles);
  }

  casters(): Caster[] {
    return this.#features.flatMap(({ kind, x, z, scale }) => {
      const radius = DIMS_M[kind];
      return radius ? [{ x, z, radius: radius * scale }] : [];
    });
  }

  /** Trees and rocks, which hide what is behind them. */
  blockers(isBuiltOn: IsBuiltOn): Drawn[] {
    const large = this.#placed.filter(
      (thing) =>
        !(thing.kind in PLANTS) && !isBuiltOn(thing.x, thing.z, thing.roomM) && !this.#isInBerth(thing),
    );
    return drawn(large, this.#shapes);
  }

  /** Bushes, flowers and logs around a point, which hide nothing. */
  plantsAround(x: number, z: number, isBuiltOn: IsBuiltOn): Drawn[] {
    const near = this.#placed.filter(
      (thing) =>
        thing.kind in PLANTS &&
        Math.hypot(thing.x - x, thing.z - z) < SMALL_WITHIN_M &&
        !isBuiltOn(thing.x, thing.z, thing.roomM),
    );
    return drawn(near, this.#shapes);
  }

  dispose(): void {
    this.#instances.dispose();
    this.#shapes.dispose();
    this.#paint.dispose();
  }
}

type IsBuiltOn = (x: number, z: number, roomM: number) => boolean;

function awash({
  kind,
  x,
  y,
  z,
  scale = 1,
}: PlacedFeature): { x: number; z: number; radiusM: number } | undefined {
  const [wide, high] = WASHED_M[kind] ?? [0, 0];
  const showing = 1 + y / (high * scale);
  return y > 0 || !(showing > 0)
    ? undefined
    : { x, z, radiusM: wide * scale * Math.sqrt(Math.min(1, 1.8 * showing)) };
}

/** So far rocks reach into the ground, in metres. */
const ROOT_M = 0.6;

/** Of its height, a rock hides no more in the ground: what nobody sees would be in their way. */
const MOST_SUNK = 0.7;

/** The lowest foot of a tide pool's rim: it has to show above the water. */
const POOL_M = -0.3;

/** On a hillside a rock stands so deep that one doesn't see under it. In the sea nobody does. */
function footOf(feature: FrameFeature, heightAt: (x: number, z: number) => number): number {
  const { kind, x, z } = feature;
  const ground = heightAt(x, z);
  if (isTidePool(feature)) return Math.max(POOL_M, ground);
  const size = WASHED_M[kind];
  if (!size || ground < 0) return ground;
  const [half, high] = [size[0] * shownScale(feature), size[1] * shownScale(feature)];
  const around = [heightAt(x - half, z), heightAt(x + half, z), heightAt(x, z - half), heightAt(x, z + half)];
  return Math.max(Math.min(ground, Math.min(...around) + ROOT_M), ground - high * MOST_SUNK);
}

/** Sea stacks and the rims of tide pools are of one kind, and only the pools are small. */
const isTidePool = ({ kind, scale }: FrameFeature): boolean => kind === "boulder" && scale < 1;

const shapeOf = (feature: FrameFeature): string => (isTidePool(feature) ? "pool_rim" : feature.kind);

interface PlacedFeature extends Placed {
  kind: SceneryKind;
  roomM: number;
}

interface SolidFeature extends SolidThing {
  feature: FrameFeature;
}

function solidFeature(feature: FrameFeature, origin: Readonly<Point>): SolidFeature | undefined {
  const { x, z } = exactPlace(feature, origin);
  const thing = solidThing(feature, x, z);
  return thing && { ...thing, feature };
}
