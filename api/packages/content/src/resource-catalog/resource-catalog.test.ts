/*
 * Checks that the tables about gathering agree with one another and with the item, recipe and
 * machine tables. It goes from the sources and their habitats, through the two ways of resolving a
 * node, to the search list, whose printed numbers are compared with the recipes. Habitat limits
 * are tested by changing a few fields of one shared ground sample.
 */
import { expect, test } from "vitest";
import { itemDefinition } from "../items/catalog";
import { INTERIOR_MACHINES } from "../machines";
import { recipeForOutput } from "../recipes/lookup";
import { DRIFTLINE_ANCHOR, SEDGE_ANCHOR } from "../world-geography/units";
import { sampleTerrain } from "../world-terrain/sampler";
import { isGatherableGround, RESOURCE_HABITATS } from "./habitats";
import { RESOURCE_SEARCH_CATALOG } from "./search-catalog";
import { RESOURCE_SOURCES, resolveLegacyResourceSource, resolveResourceSource } from "./sources";

test("every source has a habitat and a hint", () => {
  for (const { id, regionId, searchHint } of RESOURCE_SOURCES) {
    expect(RESOURCE_HABITATS[id]?.primaryRegion).toBe(regionId);
    expect(searchHint).toMatch(/^(Look|Follow)/);
  }
});

// The rows take three ways through the lookup: the region's own kind (silk-kelp), the starting
// region's kind where none may stand in (coastal-fiber in the marsh), and a plain source id
// (reedfiber).
test.each([
  ["CoastalFiber", "reed-marsh", "coastal-fiber"],
  ["CoastalFiber", "luminous-reef", "silk-kelp"],
  ["Shorestone", "reed-marsh", "bog-iron"],
  ["Vudadorov", "wind-cliffs", "vudadorov"],
  ["Vurozore", "dark-basalt", "ember-timber"],
  ["reedfiber", "pale-shoals", "reedfiber"],
])("%s in %s is %s", (name, region, id) => {
  expect(resolveLegacyResourceSource(name, region).id).toBe(id);
});

test("a node knows its source by its identity, else by its family and its place", () => {
  const inMarsh = { resource: "Vurozore", ...SEDGE_ANCHOR };
  expect(resolveResourceSource({ ...DRIFTLINE_ANCHOR, resource: "Vurozore", sourceId: "seaclay" }).id).toBe(
    "seaclay",
  );
  expect(resolveResourceSource(inMarsh).id).toBe("marsh-timber");
  // A wrong identity throws, even though the family and the place alone would give marsh-timber.
  expect(() => resolveResourceSource({ ...inMarsh, sourceId: "gold" })).toThrow(
    "Unknown resource source identity: gold",
  );
  expect(() => resolveLegacyResourceSource("MARSH_TIMBER", "reed-marsh")).toThrow(
    "Unknown resource source: MARSH_TIMBER",
  );
});

/**
 * The fixed values come after the spread, so they win over whatever the terrain holds there; the
 * biome still comes from the sample.
 */
const meadow = {
  ...sampleTerrain(DRIFTLINE_ANCHOR.x, DRIFTLINE_ANCHOR.y),
  coastDist: 500,
  heightM: 5,
  slopeGrade: 0,
  marshFactor: 0,
  riverFactor: 0,
  lavaFactor: 0,
  forest: 0.3,
};

test("gatherable ground is dry and not too steep", () => {
  expect(isGatherableGround({ ...meadow, coastDist: 8, slopeGrade: 0.52 })).toBe(true);
  expect(isGatherableGround({ ...meadow, slopeGrade: 0.5201 })).toBe(false);
  expect(isGatherableGround({ ...meadow, coastDist: 7.99 })).toBe(false);
});

// Pairs sit on either side of a limit: silk-kelp still passes at 180 but not at 180.5, while
// coastal-fiber already fails at exactly 22 unless the river factor helps.
test.each([
  ["silk-kelp", { coastDist: 180 }, true],
  ["silk-kelp", { coastDist: 180.5 }, false],
  ["reedfiber", { coastDist: 1900 }, true],
  ["reedfiber", { coastDist: 1900.5 }, false],
  ["coastal-fiber", { heightM: 21.9 }, true],
  ["coastal-fiber", { heightM: 22 }, false],
  ["coastal-fiber", { heightM: 22, riverFactor: 0.12 }, true],
  ["coastal-fiber", { biome: "PINE_HIGHLAND" }, false],
  ["vudadorov", { biome: "PINE_HIGHLAND" }, false],
  ["vudadorov", { biome: "PINE_HIGHLAND", coastDist: 320 }, true],
  ["vurozore", { biome: "SAND_BEACH", forest: 0.1, coastDist: 91 }, false],
] as const)("%s on ground with %j: %s", (id, change, ok) => {
  expect(RESOURCE_HABITATS[id]?.check({ ...meadow, ...change }).ok).toBe(ok);
});

test("the search offers everything that can be looked for", () => {
  expect(RESOURCE_SEARCH_CATALOG[0].id).toBe("SEASONED_PLANK");
  expect(RESOURCE_SEARCH_CATALOG.at(-1)?.id).toBe("STARBLOOM_TART");
  const coming = RESOURCE_SEARCH_CATALOG.filter(({ available }) => !available);
  expect(coming.map(({ id }) => id)).toEqual(["frame", "footing", "lens-assembly"]);
  const unknown = RESOURCE_SEARCH_CATALOG.filter(({ itemId }) => itemId && !itemDefinition(itemId));
  expect(unknown).toEqual([]);
});

test("a hint with numbers has those of its recipe", () => {
  const hints = RESOURCE_SEARCH_CATALOG.filter(({ searchHint }) => searchHint.includes("(Lv "));
  // Without this, a change of wording that drops every "(Lv " would let the loop pass with nothing
  // to check.
  expect(hints.length).toBeGreaterThan(0);
  for (const { id, searchHint } of hints) {
    const { inputs, outputQty, minLevel, requiredMachine } = recipeForOutput(id)!;
    const level = Math.max(minLevel, INTERIOR_MACHINES[requiredMachine].minLevel);
    const taken = inputs.map(({ itemId, qty }) => `${qty} ${itemDefinition(itemId)?.name}`);
    for (const words of [...taken, `(Lv ${level})`]) expect(searchHint, id).toContain(words);
    // "into 2 planks" yields 2; a hint without "into", such as that of the Refracting Lens, leaves
    // the default, and the comparison then passes by itself.
    const [, made = outputQty] = /into (\d+)/.exec(searchHint) ?? [];
    expect(Number(made), id).toBe(outputQty);
  }
});
