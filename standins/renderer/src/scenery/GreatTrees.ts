import { greatTreeWalls } from "@brindova/content/scenery/great-tree-walls";
import {
  type CanopyNav,
  canopyNav,
  climbAt,
  GREAT_TREES,
  TRUNK_RADIUS,
} from "@brindova/content/scenery/great-trees";
import type { SolidThing } from "@brindova/content/scenery/solids";
import {
  type Point,
  UNITS_PER_METRE,
  WORLD_DIMENSIONS,
  wrapDelta,
} from "@brindova/content/world-geography/units";
import type { Caster } from "../ground/GroundShade";
import { paint } from "../light/paint";
import { type Drawn, Instances, ShapeStore } from "../shapes/Instances";
import { coarsely } from "../shapes/Sculpture";
import { greatTree } from "./greatTree";

interface Spot {
  x: number;
  z: number;
}

const FINE_WITHIN_M = 90;
/** From so far away somebody can be on a tree or run into it. */
const NEAR_M = 40;

/** The giant trees that one climbs. Where they stand everybody knows; no frame tells of them. */
export class GreatTrees {
  readonly #shapes = new ShapeStore((shape) => (shape === "far" ? coarsely(greatTree) : greatTree()));
  readonly #paint = paint({ givesWay: true });
  readonly #instances = new Instances(this.#paint, this.#shapes.get);
  /** Those of the ground window, with the ground under them. */
  #trees: readonly (Spot & { y: number })[] = [];
  #isNear: boolean | null = null;

  get group() {
    return this.#instances.group;
  }

  /** Another window is on show. Its origin is in world units. */
  settle(origin: Readonly<Point>, halfM: number, heightAt: (x: number, z: number) => number): void {
    const { width, height } = WORLD_DIMENSIONS;
    this.#trees = GREAT_TREES.flatMap((tree) => {
      const x = wrapDelta(tree.x * UNITS_PER_METRE, origin.x, width) / UNITS_PER_METRE;
      const z = wrapDelta(tree.z * UNITS_PER_METRE, origin.y, height) / UNITS_PER_METRE;
      return Math.max(Math.abs(x), Math.abs(z)) < halfM ? [{ x, y: heightAt(x, z), z }] : [];
    });
    this.#isNear = null;
  }

  follow(x: number, z: number): void {
    const isNear = this.#trees.some((tree) => Math.hypot(tree.x - x, tree.z - z) < FINE_WITHIN_M);
    if (isNear === this.#isNear) return;
    this.#isNear = isNear;
    this.#instances.place(this.#trees.map((tree) => ({ ...tree, shape: isNear ? "near" : "far" })));
  }

  /** How high somebody stands who is on a tree there. */
  perchAt(x: number, z: number): number | undefined {
    const tree = this.#near(x, z);
    const climb = tree && climbAt(x - tree.x, z - tree.z);
    return climb && tree.y + climb.elevM;
  }

  drawn(): Drawn[] {
    return this.#trees.flatMap((tree) => {
      const mesh = this.#shapes.get("far");
      return mesh ? [{ ...tree, mesh }] : [];
    });
  }

  /** What holds somebody there to the tree, or nothing far from all of them. */
  nav(x: number, z: number): CanopyNav | undefined {
    const tree = this.#near(x, z);
    return tree && canopyNav(tree, x - tree.x, z - tree.z);
  }

  /** How far it is from there to a trunk in that direction. */
  clearOfTrunks(x: number, z: number, yaw: number): number {
    const tree = this.#near(x, z);
    const [east, south] = tree ? [tree.x - x, tree.z - z] : [0, 0];
    const along = east * Math.sin(yaw) + south * Math.cos(yaw);
    const aside = Math.abs(east * Math.cos(yaw) - south * Math.sin(yaw));
    const isInTheWay = along > 0 && aside < TRUNK_RADIUS && Math.hypot(east, south) > TRUNK_RADIUS;
    return isInTheWay ? along - Math.sqrt(TRUNK_RADIUS ** 2 - aside ** 2) : Number.POSITIVE_INFINITY;
  }

  walls(): SolidThing[] {
    return this.#trees.map(greatTreeWalls);
  }

  casters(): Caster[] {
    return this.#trees.map(({ x, z }) => ({ x, z, radius: 15 }));
  }

  dispose(): void {
    this.#instances.dispose();
    this.#shapes.dispose();
    this.#paint.dispose();
  }

  #near(x: number, z: number) {
    return this.#trees.find((tree) => Math.hypot(tree.x - x, tree.z - z) < NEAR_M);
  }
}
