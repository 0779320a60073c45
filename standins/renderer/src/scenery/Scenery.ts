import type { Caster } from "../ground/GroundShade";
import { paint } from "../light/paint";
import type { FrameFeature } from "../records";
import { Instances, moved, type Placed, ShapeStore } from "../shapes/Instances";
import { coarsely } from "../shapes/Sculpture";
import { PLANTS } from "./plants";
import { ROCKS } from "./rocks";
import { TREES } from "./trees";

/** Half the width and the height in metres of what throws a shadow; small plants throw none. */
const SHADOWS: Record<string, readonly [radius: number, height: number]> = {
  pine: [1.7, 7],
  alpine_frost: [1.6, 7],
  oak: [2.8, 6],
  grove: [2.4, 5],
  ancient_canopy: [5.4, 10],
  jacaranda: [2.8, 5],
  cedar_pale: [2.3, 7],
  marsh_willow: [2.4, 5],
  basalt_tree: [1.6, 3.5],
  mountain: [5, 7],
  cliff_limestone: [2.7, 4],
  cliff_sandstone: [2.7, 4],
  cliff_basalt: [2.4, 4.4],
  boulder: [1.8, 1.5],
  moss_boulder: [1.8, 1.5],
  granite_boulder: [1.8, 1.5],
  basalt_boulder: [1.8, 1.5],
  shrub: [0.9, 0.8],
  berry_bush: [0.9, 0.8],
  log: [0.9, 0.4],
};

/** Half the width and the height of what one cannot see or reach through. */
const SOLID: Record<string, readonly [radius: number, height: number]> = {
  pine: [0.3, 5],
  alpine_frost: [0.3, 5],
  oak: [0.45, 3],
  ancient_canopy: [1.2, 7],
  jacaranda: [0.3, 3],
  cedar_pale: [0.3, 5],
  marsh_willow: [0.4, 3],
  basalt_tree: [0.35, 2],
  mountain: [4, 7],
  cliff_limestone: [2.3, 3.4],
  cliff_sandstone: [2.3, 3.4],
  cliff_basalt: [2, 4],
  boulder: [1.3, 1.5],
  moss_boulder: [1.3, 1.6],
  granite_boulder: [1.3, 1.5],
  basalt_boulder: [1.3, 1.5],
};

const TINTS = [0xffffff, 0xf2f0e6, 0xe8f0dc, 0xfff6e2, 0xeaf2ee, 0xf6e9dc] as const;

const STEP_M = 8;
/** Nobody sees a flower from further away. */
const SMALL_WITHIN_M = 70;

/** Trees, rocks and plants as the page has chosen them. */
export class Scenery {
  readonly #shapes = new ShapeStore((shape) => {
    const [kind = "", isFar] = shape.split(" ");
    const make = TREES[kind] ?? ROCKS[kind] ?? PLANTS[kind];
    return isFar && make ? coarsely(make) : make?.();
  });
  readonly #instances = new Instances(paint({ givesWay: true }), this.#shapes.get);
  #features: readonly FrameFeature[] = [];
  #placed: readonly Placed[] = [];
  #nearX = Number.NaN;
  #nearZ = Number.NaN;
  readonly #fineWithinM: number;

  /** Up to which distance from the player things have all their faces. */
  constructor(fineWithinM: number) {
    this.#fineWithinM = fineWithinM;
  }

  get group() {
    return this.#instances.group;
  }

  update(features: readonly FrameFeature[], heightAt: (x: number, z: number) => number): void {
    this.#features = features;
    this.#placed = features.map((feature) => ({
      shape: feature.kind,
      x: feature.x,
      y: feature.kind === "lilypad" ? Math.max(0, feature.y) : heightAt(feature.x, feature.z) - 0.05,
      z: feature.z,
      turn: feature.variant * 2.1,
      scale: feature.scale * (0.88 + (feature.variant % 5) * 0.06),
      tint: TINTS[feature.variant % TINTS.length]!,
    }));
    this.forget();
  }

  /** What is far from the player is drawn with fewer faces, and nothing grows where somebody has built. */
  follow(x: number, z: number, isBuiltOn: (x: number, z: number) => boolean): void {
    if (Math.hypot(x - this.#nearX, z - this.#nearZ) < STEP_M) return;
    this.#nearX = x;
    this.#nearZ = z;
    this.#instances.place(
      this.#placed.flatMap((thing) => {
        if (isBuiltOn(thing.x, thing.z)) return [];
        const away = Math.hypot(thing.x - x, thing.z - z);
        if (away < this.#fineWithinM) return thing;
        if (away > SMALL_WITHIN_M && thing.shape in PLANTS) return [];
        return { ...thing, shape: `${thing.shape} far` };
      }),
    );
  }

  /** Has everything placed anew, since something was built or taken down. */
  forget(): void {
    this.#nearX = Number.NaN;
  }

  /** All positions have changed, and the ground may have too. */
  shift(dx: number, dz: number, heightAt: (x: number, z: number) => number): void {
    this.update(moved(this.#features, dx, dz), heightAt);
  }

  casters(): Caster[] {
    return this.#features.flatMap(({ kind, x, z, scale }) => {
      const shadow = SHADOWS[kind];
      return shadow ? [{ x, z, radius: shadow[0] * scale, height: shadow[1] * scale }] : [];
    });
  }

  /** Trunks and rocks that hide what is behind them. */
  blockers(
    heightAt: (x: number, z: number) => number,
  ): { x: number; y: number; z: number; radius: number; height: number }[] {
    return this.#features.flatMap(({ kind, x, z, scale }) => {
      const solid = SOLID[kind];
      return solid ? [{ x, y: heightAt(x, z), z, radius: solid[0] * scale, height: solid[1] * scale }] : [];
    });
  }

  dispose(): void {
    this.#instances.dispose();
    this.#shapes.dispose();
  }
}
