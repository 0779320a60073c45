/*
 * Times the normalising of a bag and the working out of recipe levels, each as a ratio to
 * `JSON.parse` of matching data, so that the limits hold on fast and slow machines alike.
 */
import { REQUIREMENT_GRAPH, recipeLevelRequirements } from "@brindova/content/crafting-access";
import type { Inventory } from "@brindova/content/items/types";
import { CRAFT_RECIPES } from "@brindova/content/recipes/lookup";
import { addItemIgnoringWeight } from "@brindova/rules/inventory/add";
import { createStarterBag, normalizeBag } from "@brindova/rules/inventory/normalize";
import { type Benchmark, medianMs } from "./measure";

const ROUNDS = 2000;

/** A bag with a stack in every second slot, as the server sends it. */
const RECORD = JSON.stringify(
  (["VUROZORE", "SHORESTONE", "BRICK", "TIMBER", "CROP_SEA_OAT"] as const).reduce<Inventory>(
    (bag, itemId) => addItemIgnoringWeight(bag, itemId, 440).inventory,
    createStarterBag(),
  ),
);

/** Everything that decides from which level a recipe can be made. */
const GRAPH_RECORD = JSON.stringify([...REQUIREMENT_GRAPH.values()]);

/**
 * One figure covers 2000 calls, as a single one would be too short to time well. It suits ratios
 * between two such figures, not a time per call.
 */
function timesMs(work: () => unknown): number {
  return medianMs(() => {
    for (let round = 0; round < ROUNDS; round++) work();
  });
}

export default {
  title: "Goods: what rules and recipe lists do most, next to reading the same records",
  run() {
    // Parsed once outside the timing, so normalising is charged for its own work only.
    const bag = JSON.parse(RECORD) as Inventory;
    const read = timesMs(() => JSON.parse(RECORD));
    const normalize = timesMs(() => normalizeBag(bag));
    const readGraph = medianMs(() => JSON.parse(GRAPH_RECORD));
    const list = medianMs(() => CRAFT_RECIPES.map(recipeLevelRequirements));
    // The average for one recipe, set against one reading of the whole graph.
    const chain = list / CRAFT_RECIPES.length;
    return [
      { label: "a bag normalised / JSON.parse", value: normalize / read, unit: "×", atMost: 1 },
      {
        label: "a recipe's levels / JSON.parse of the graph",
        value: chain / readGraph,
        unit: "×",
        atMost: 1,
      },
      { label: "the levels of all recipes", value: list, unit: "ms" },
    ];
  },
} satisfies Benchmark;
