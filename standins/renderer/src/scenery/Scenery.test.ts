/*
 * Checks what Scenery tells of solid things and where it draws rocks. Most tests follow one path:
 * `update` takes the features, `follow` places the meshes, and the result is read from the
 * instance matrices. The first two ask for `solids`, which needs no `follow`.
 */
import { solidsAround } from "@brindova/content/scenery/around";
import { sceneryInBounds } from "@brindova/content/scenery/index";
import { sceneryLook } from "@brindova/content/scenery/looks";
import type { SolidCircle } from "@brindova/content/scenery/solids";
import { DRIFTLINE_ANCHOR } from "@brindova/content/world-geography/units";
import type { InstancedMesh } from "three";
import { expect, test } from "vitest";
import { Scenery } from "./Scenery";

const flat = () => 0;
const WOODS = { x: DRIFTLINE_ANCHOR.x + 2400, y: DRIFTLINE_ANCHOR.y + 8000 };
/** Of a ground window: its lattice knows quarters of a unit. */
const ORIGIN = { x: WOODS.x - 1000.25, y: WOODS.y + 700.75 };

const cm = (metres: number) => Math.round(metres * 100) / 100;

function shown(): Scenery {
  const scenery = new Scenery(15);
  const props = sceneryInBounds(WOODS.x - 600, WOODS.y - 600, WOODS.x + 600, WOODS.y + 600, "S");
  const features = props.map((prop) => {
    // World units become metres from the origin, 16 to a metre, and are rounded as a frame would
    // round them.
    const [x, z] = [cm((prop.wx - ORIGIN.x) / 16), cm((prop.wy - ORIGIN.y) / 16)];
    return { id: prop.id, ...sceneryLook(prop), x, y: 0, z };
  });
  scenery.update(features, flat, ORIGIN);
  return scenery;
}

test("the page is told of the very trunks that the server knows, though places come rounded", () => {
  const text = (circle: SolidCircle) =>
    Object.values(circle)
      .map((value) => value.toFixed(6))
      .join();
  const [east, south] = [ORIGIN.x / 16, ORIGIN.y / 16];
  // The answer is in metres from the origin, hence `east` and `south` below. Rounding can shift a
  // place by 5 mm, and texts of six decimals match only if Scenery has recovered the exact place.
  const told = shown().solids(() => false);
  const known = solidsAround(WOODS.x, WOODS.y)
    .filter(({ node }) => !node)
    .flatMap(({ circles }) => circles);
  // Without this an empty list would pass, since any array contains all of nothing.
  expect(known.length).toBeGreaterThan(2);
  expect(told.map(({ x, z, r }) => text({ x: x + east, z: z + south, r }))).toEqual(
    expect.arrayContaining(known.map(text)),
  );
});

test("nothing stands in the way where somebody has built", () => {
  expect(shown().solids(() => true)).toEqual([]);
});

test("on a hillside nobody sees under a rock, and none sinks into level ground", () => {
  const rock = { id: "rock", kind: "granite_boulder" as const, variant: 2, scale: 1, x: 0, y: 0, z: 0 };
  const footOn = (rise: number) => {
    const scenery = new Scenery(15);
    scenery.update([rock], (x) => x * rise, ORIGIN);
    scenery.follow(0, 0, 100, () => false);
    // Matrices are stored by columns, so 13 is the height of the foot.
    return (scenery.group.children[0] as InstancedMesh).instanceMatrix.array[13];
  };
  expect(footOn(0)).toBeCloseTo(-0.05);
  // At a shown scale of 1 the slope asks for -2.2 + 0.6 = -1.6, but a rock sinks by at most 1.9 *
  // 0.7 = 1.33; with the usual 0.05 that is -1.38.
  expect(footOn(1)).toBeLessThan(-1.2);
  // Beside a cliff one sees what one runs into.
  expect(footOn(4)).toBeGreaterThan(-1.5);
});

test("the rim of a tide pool shows above the water", () => {
  const rim = { id: "pool", kind: "boulder" as const, variant: 0, scale: 0.8, x: 0, y: 0, z: 0 };
  const scenery = new Scenery(15);
  // The sea floor is at -0.6, but a boulder of scale below 1 is held at -0.3, so its foot comes to
  // -0.35.
  scenery.update([rim], () => -0.6, ORIGIN);
  scenery.follow(0, 0, 100, () => false);
  const { geometry, instanceMatrix } = scenery.group.children[0] as InstancedMesh;
  geometry.computeBoundingBox();
  const [scale, foot] = [instanceMatrix.array[5]!, instanceMatrix.array[13]!];
  expect(foot + scale * geometry.boundingBox!.max.y).toBeGreaterThan(0.15);
});

test("no rock comes through the moored boat", () => {
  const rock = { id: "rock", kind: "boulder" as const, variant: 0, scale: 1, x: 4, y: 0, z: 3 };
  const scenery = new Scenery(15);
  scenery.update([rock], flat, ORIGIN);
  const drawn = (berth: { x: number; y: number; z: number } | null) => {
    // A changed berth makes Scenery forget where it last placed things; otherwise `follow` would
    // return at once, as the player has not moved 8 metres.
    scenery.moor(berth);
    scenery.follow(0, 0, 100, () => false);
    return scenery.group.children.reduce((sum, mesh) => sum + (mesh as InstancedMesh).count, 0);
  };
  expect(drawn(null)).toBe(1);
  // The rock is 5 metres from this berth, within the 6.5 kept free; from the next one it is about
  // 16.
  expect(drawn({ x: 0, y: 0, z: 0 })).toBe(0);
  expect(drawn({ x: 20, y: 0, z: 0 })).toBe(1);
});
