import type { ResourceNode } from "../resource-nodes";
import { cos, sin } from "../steady-math";
import { table } from "../table";
import { type SceneryKind, type SceneryLook, shownScale, shownTurn } from "./looks";

/**
 * What of the scenery one runs into. The renderer reports these circles to the page, and the game server holds its
 * players to the same ones: both have to find the very same. All in metres.
 */

/** Seen from above: x runs east, z south. */
export interface SolidCircle {
  x: number;
  z: number;
  r: number;
}

export type Spot = Pick<SolidCircle, "x" | "z">;

/** A tree, a rock or a cliff where it stands. */
export interface SolidThing {
  x: number;
  z: number;
  /** How near somebody may build before it has to go. */
  roomM: number;
  circles: readonly SolidCircle[];
  /** Of something that players gather, and that is gone for a while when they have taken all. */
  node?: ResourceNode;
}

type Trunk = readonly [east: number, south: number, radius: number];

/** Of a thing of scale 1 that looks straight ahead. Sea stacks and far mountains are for the eye only. */
// biome-ignore format: a kind a line
const TRUNKS: { readonly [Kind in SceneryKind]?: readonly Trunk[] } = {
  pine:            [[0, 0, 0.35]],
  alpine_frost:    [[0, 0, 0.35]],
  cedar_pale:      [[0, 0, 0.4]],
  jacaranda:       [[0, 0, 0.4]],
  marsh_willow:    [[0, 0, 0.45]],
  basalt_tree:     [[0, 0, 0.4]],
  oak:             [[0, 0, 0.55]],
  ancient_canopy:  [[0, 0, 1.5]],
  grove:           [[0, 0, 0.25], [1.7, 1.1, 0.25], [-1.5, 1.2, 0.25]],
  moss_boulder:    [[0.3, 0.3, 1.65]],
  granite_boulder: [[0.3, 0.3, 1.65]],
  basalt_boulder:  [[0.3, 0.3, 1.65]],
  cliff_limestone: [[0, 0, 2.5]],
  cliff_sandstone: [[0, 0, 2.5]],
  cliff_basalt:    [[0, 0, 2.4]],
};

/** Between a wall and a trunk somebody has to get through. */
const AISLE_M = 1;

export function solidThing(look: SceneryLook, x: number, z: number): SolidThing | undefined {
  const trunks = TRUNKS[look.kind];
  if (!trunks) return undefined;
  const scale = shownScale(look);
  const turn = shownTurn(look);
  const [along, across] = [cos(turn) * scale, sin(turn) * scale];
  const circles = trunks.map(([east, south, radius]) => ({
    x: x + east * along + south * across,
    z: z + south * along - east * across,
    r: radius * scale,
  }));
  const widest = Math.max(...trunks.map(([east, south, radius]) => Math.hypot(east, south) + radius));
  return { x, z, roomM: widest * scale + AISLE_M, circles };
}

/** What stands to be gathered and is more than a tuft or a heap, by its source. */
// biome-ignore format: one glance
const NODE_RADII: Readonly<Record<string, number | undefined>> = table({
  "vurozore": 0.35, "marsh-timber": 0.35, "cliff-cedar": 0.35, "ember-timber": 0.35,
  "shorestone": 0.85, "bog-iron": 0.85, "granite-slab": 0.85, "basalt-core": 0.85, "sun-coral": 0.85,
});
const LOW_STAGES: ReadonlySet<string> = new Set(["stump", "depleted", "sapling"]);

/** Nobody runs into a stump. */
export const isLowStage = (stage: string): boolean => LOW_STAGES.has(stage);

export function solidNode(sourceId: string, x: number, z: number): SolidThing | undefined {
  const r = NODE_RADII[sourceId];
  return r === undefined ? undefined : { x, z, roomM: r + AISLE_M, circles: [{ x, z, r }] };
}

/** Whoever touches two things is pushed out of one after the other: everybody takes them in this order. */
export const inOrder = (a: Pick<SolidThing, "x" | "z">, b: Pick<SolidThing, "x" | "z">): number =>
  a.z - b.z || a.x - b.x;

/** How wide somebody is who walks into a tree, in metres from their middle. */
export const BODY_RADIUS_M = 0.48;

/** The nearest place beside what somebody stands in, or nothing when they touch nothing. All in metres. */
export function pushedOut(
  circles: readonly SolidCircle[],
  spot: Readonly<Spot>,
  bodyM = BODY_RADIUS_M,
): Spot | undefined {
  let { x, z } = spot;
  let isMoved = false;
  for (let pass = 0; pass < 2; pass++) {
    for (const circle of circles) {
      const reach = circle.r + bodyM;
      const [east, south] = [x - circle.x, z - circle.z];
      const distanceSq = east * east + south * south;
      if (distanceSq >= reach * reach) continue;
      isMoved = true;
      ({ x, z } = movedTo(circle, { x, z }, Math.sqrt(distanceSq), reach));
    }
  }
  return isMoved ? { x, z } : undefined;
}

/** The point at a distance from the centre, on the same side. */
export function movedTo(centre: Spot, point: Spot, distance: number, wanted: number): Spot {
  if (distance < 0.001) return { x: centre.x + wanted, z: centre.z };
  const scale = wanted / distance;
  return { x: centre.x + (point.x - centre.x) * scale, z: centre.z + (point.z - centre.z) * scale };
}
