/*
 * Tests the scattering of nodes on sampled terrain: the habitat gate, the number and identity of
 * nodes, the tended beds and the empty sea. What placed a node is told from the number in its id,
 * so these tests depend on how ids are built.
 */
import { expect, test } from "vitest";
import { CRAFT_QUARTER_BOUNDS } from "./open-land";
import { checkHabitat, coastalSalvageNodes, resourceNodesAround, SALVAGE_CELL_SIZE } from "./resource-nodes";
import { DRIFTLINE_ANCHOR, SEDGE_ANCHOR, TILE_SIZE } from "./world-geography/units";
import { sampleTerrain } from "./world-terrain/sampler";

/**
 * Splitting at colons gives the number as the fifth part, after the name, the world version, the
 * column and the row.
 */
const numberOf = ({ id }: { id: string }) => Number(id.split(":")[4]);

test("a habitat refuses foreign regions before it looks at the ground", () => {
  const marsh = sampleTerrain(SEDGE_ANCHOR.x, SEDGE_ANCHOR.y);
  // Plain objects inherit a property called constructor, so this id shows that an inherited value
  // is not taken for a rule.
  expect(checkHabitat("constructor", marsh)).toEqual({
    eligible: false,
    reason: "Unknown habitat rule for source constructor",
    habitatTag: "unknown",
  });
  expect(checkHabitat("driftline-seaclay", marsh)).toEqual({
    eligible: false,
    reason: "driftline-seaclay is restricted to coastal-meadow (found reed-marsh)",
    habitatTag: "craft-quarter-clay-seam",
  });
});

test.each([
  ["the start", DRIFTLINE_ANCHOR],
  ["the marsh", SEDGE_ANCHOR],
])("around %s cells hold few nodes, each on ground that suits it", (_, { x, y }) => {
  const nodes = resourceNodesAround(x, y, 6);
  expect(nodes.length).toBeGreaterThan(100);
  expect(new Set(nodes.map(({ id }) => id)).size).toBe(nodes.length);
  for (const node of nodes) {
    expect(checkHabitat(node.sourceId, sampleTerrain(node.x, node.y)).eligible, node.id).toBe(true);
  }
  const [column, row] = [x, y].map((value) => Math.floor(value / SALVAGE_CELL_SIZE));
  // Numbers below 14 are the scattered drift and stone, which stop at three a cell; reeds, marsh
  // material and beds are numbered higher.
  expect(coastalSalvageNodes(column, row).filter((node) => numberOf(node) < 14).length).toBeLessThanOrEqual(
    3,
  );
  expect(resourceNodesAround(x, y, 0)).toEqual(coastalSalvageNodes(column, row));
});

test("the Craft Quarter has six beds of reeds and two of clay", () => {
  const { minX, minY } = CRAFT_QUARTER_BOUNDS;
  const beds = resourceNodesAround(minX * TILE_SIZE, minY * TILE_SIZE, 2).filter(
    (node) => numberOf(node) >= 20,
  );
  // The beds share one column of tiles and cells are read row by row, so reeds come before clay
  // even where the beds span several cells.
  expect(beds.map(({ sourceId }) => sourceId)).toEqual([
    ...Array(6).fill("driftline-reedfiber"),
    ...Array(2).fill("driftline-seaclay"),
  ]);
  expect(new Set(beds.map(({ x }) => x))).toEqual(new Set([(minX + 1) * TILE_SIZE + 16]));
});

test("the open sea has nothing to gather", () => {
  expect(coastalSalvageNodes(Math.floor(3_480_000 / 512), Math.floor(2_100_000 / 512))).toEqual([]);
});
