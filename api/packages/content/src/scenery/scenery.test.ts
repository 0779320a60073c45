/*
 * Checks the scattered scenery on the world's real terrain, mostly through the same calls a view
 * makes. Boxes around known places are searched for props that break a rule, and most such
 * searches also demand that enough props were found, so that an empty result can't pass. The edits
 * live in a store shared by all tests and are emptied after each. The last two tables check the
 * choice of mountain sprites and of render kinds by themselves.
 */
import { afterEach, expect, test } from "vitest";
import { LAKES } from "../water-features";
import { DRIFTLINE_ANCHOR, WORLD_DIMENSIONS } from "../world-geography/units";
import { setTerrainPatchBatches } from "../world-terrain/patch-store";
import { sampleTerrain } from "../world-terrain/sampler";
import { isNearSceneryAnchor } from "./anchors";
import { SCENERY_CELL_SIZES, sceneryCellProps, sceneryInBounds } from "./index";
import { sceneryKind } from "./looks";
import { mountainSprite } from "./mountains";

const { width: WIDTH } = WORLD_DIMENSIONS;
/** Inland meadow and forest south of the start. */
const WOODS = { x: DRIFTLINE_ANCHOR.x + 2400, y: DRIFTLINE_ANCHOR.y + 8000 };
/**
 * The corners in the order of sceneryInBounds' first four parameters, ready to be spread.
 */
const around = ({ x, y }: { x: number; y: number }, reach: number) =>
  [x - reach, y - reach, x + reach, y + reach] as const;

// Edits left in the store would change the small scenery that a later test sees.
afterEach(() => setTerrainPatchBatches([]));

test("small scenery stands on dry ground, apart from its neighbours and from arrival points", () => {
  const props = sceneryInBounds(...around(WOODS, 3000), "S");
  expect(props.length).toBeGreaterThan(300);
  // A repeated id would mean that a prop was found twice, or that two cells named theirs alike.
  expect(new Set(props.map(({ id }) => id)).size).toBe(props.length);
  for (const prop of props) {
    expect(sampleTerrain(prop.wx, prop.wy).coastDist).toBeGreaterThanOrEqual(12);
    expect(isNearSceneryAnchor(prop.wx, prop.wy, 120)).toBe(false);
  }
  // Sorts a copy, since sort works in place and would otherwise compare the list with itself.
  expect(props).toEqual([...props].sort((a, b) => a.wy - b.wy || a.wx - b.wx));
  expect(
    sceneryInBounds(...around(DRIFTLINE_ANCHOR, 60), "S").every(
      ({ wx, wy }) => !isNearSceneryAnchor(wx, wy, 120),
    ),
  ).toBe(true);
});

test("no tree stands at the bottom of the tarn beside the start", () => {
  const tarn = LAKES.find(({ id }) => id === "driftline-bluff-tarn")!;
  // The lake's radius is in metres; times 16 it is in world units, like the coordinates.
  const near = sceneryInBounds(...around(tarn, tarn.radiusM * 16), "S");
  const drowned = near.filter(
    ({ wx, wy }) =>
      Math.hypot(wx - tarn.x, wy - tarn.y) < tarn.radiusM * 16 &&
      sampleTerrain(wx, wy).heightM < tarn.surfaceM - 0.51,
  );
  // Without props near the tarn the next check would prove nothing.
  expect(near.length).toBeGreaterThan(0);
  expect(drowned).toEqual([]);
});

test("the open sea is bare", () => {
  expect(sceneryCellProps(6000, 5500, "S")).toEqual([]);
  // Rows don't wrap as columns do, so a row north of the world is empty.
  expect(sceneryCellProps(0, -1, "S")).toEqual([]);
  expect(sceneryCellProps(0, 9792, "S")).toEqual([]);
});

test("a view across the world's edge shows the other side where it belongs", () => {
  // Seen from a world further, everything stands a world further.
  const here = sceneryInBounds(...around(WOODS, 500), "S");
  // Every cell of this box lies one world too far east, so each prop has to be fetched from its
  // wrapped cell and shifted back by a full width.
  const there = sceneryInBounds(...around({ x: WOODS.x + WIDTH, y: WOODS.y }, 500), "S");
  expect(here.length).toBeGreaterThan(0);
  expect(there.map(({ id, wx }) => [id, wx])).toEqual(here.map(({ id, wx }) => [id, wx + WIDTH]));
});

test("edits clear scenery, of all kinds or of some, and place their own", () => {
  // Asks anew at each call, which also shows that edits take effect on cells already cached.
  const kinds = () => new Set(sceneryInBounds(...around(WOODS, 300), "S").map(({ kind }) => kind));
  expect(kinds()).toContain("tree");
  const batchWith = (...ops: object[]) => [{ batchId: "b", revision: 1, status: "active" as const, ops }];
  // Wide enough for the whole search: 60 metres are 960 units, while the corners of the box with
  // its margin lie about 679 from the middle.
  const clear = { kind: "feature_clear", ...WOODS, radiusM: 60 };
  setTerrainPatchBatches(batchWith({ ...clear, kinds: ["tree"] }));
  expect(kinds()).not.toContain("tree");
  expect(kinds().size).toBeGreaterThan(0);
  const oak = { id: "oak", kind: "feature_place", ...WOODS, spriteKey: "tree-oak" };
  // The oak stands in the middle of the clearing and comes after it, so it is the one prop left.
  // It names no scale; the expected 108 is the width at scale 1.
  setTerrainPatchBatches(batchWith(clear, oak));
  expect(sceneryInBounds(...around(WOODS, 300), "S")).toEqual([
    expect.objectContaining({ id: "live:oak", worldW: 108, worldH: 138, kind: "tree", collidable: true }),
  ]);
});

// The spacings are those of mountains.ts in world units: 42,000 and 520,000 legacy units. The
// share shrinks the area searched for L, whose cells are 16 times smaller.
test.each([
  ["L", 4183.59375, 0.1],
  ["XL", 51_796.875, 1],
] as const)(
  "%s mountains rise in mountain country, at most two in a cell and apart",
  (tier, spacing, share) => {
    const size = SCENERY_CELL_SIZES[tier];
    const first = { column: Math.floor((0.34 * WIDTH) / size), row: Math.floor((0.07 * WIDTH) / size) };
    let count = 0;
    for (let row = first.row; row < first.row + (0.08 * share * WIDTH) / size; row++) {
      for (let column = first.column; column < first.column + (0.1 * share * WIDTH) / size; column++) {
        const cell = sceneryCellProps(column, row, tier);
        expect(cell.length).toBeLessThanOrEqual(2);
        // Two is the most a cell may hold, so a single pair is all there is to compare.
        if (cell.length > 1) {
          expect(Math.hypot(cell[0].wx - cell[1].wx, cell[0].wy - cell[1].wy)).toBeGreaterThanOrEqual(
            spacing,
          );
        }
        count += cell.length;
      }
    }
    // The checks inside the loops pass on empty cells too, so some mountains must have turned up.
    expect(count).toBeGreaterThan(2);
  },
);

// Several rows sit right at a limit. At height 0.76, roll 11 divides by 11 and gives a volcano,
// while 12 doesn't and falls through to the granite crag; snow of 0.34 is just enough for an
// alpine sprite.
test.each([
  ["dark-basalt", 0.6, 0, 0.2, 3, "mtn-volcanic-peak"],
  ["dark-basalt", 0.76, 0, 0, 11, "mtn-volcanic-peak"],
  ["dark-basalt", 0.76, 0, 0, 12, "mtn-granite-crag"],
  ["wind-cliffs", 0.6, 0.34, 0, 1, "mtn-terraced-ridge"],
  ["wind-cliffs", 0.6, 0, 0, 3, "mtn-pass-buttress"],
  ["pale-shoals", 0.6, 0, 0, 2, "mtn-coastal-headland"],
  ["reed-marsh", 0.6, 0, 0, 2, "mtn-granite-crag"],
] as const)(
  "a mountain in %s at %d, snow %d, lava %d, roll %d is %s",
  (region, elevation, snow, lava, roll, sprite) => {
    expect(mountainSprite(region, elevation, snow, lava, roll)).toBe(sprite);
  },
);

// The sprite outranks the kind: a rock drawn with a mountain sprite is a mountain. A tree sprite
// that has no entry of its own ends as a pine, and a sea stack becomes a boulder through its kind.
test.each([
  ["shrub", "bush-berry", "berry_bush"],
  ["tree", "tree-pine", "pine"],
  ["water", "water-seastack", "boulder"],
  ["rock", "rock-boulders-moss", "moss_boulder"],
  ["rock", "mtn-pass-buttress", "mountain"],
] as const)("a %s drawn as %s is a %s", (kind, spriteKey, expected) => {
  expect(sceneryKind({ kind, spriteKey })).toBe(expected);
});
