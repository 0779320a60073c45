import type { Inventory } from "@brindova/content/items/types";
import { addItemIgnoringWeight, createStarterBag, normalizeBag } from "@brindova/rules/inventory/index";
import { type Benchmark, medianMs } from "./measure";

const ROUNDS = 2000;

/** A bag with a stack in every second slot, as the server sends it. */
const RECORD = JSON.stringify(
  (["VUROZORE", "SHORESTONE", "BRICK", "TIMBER", "CROP_SEA_OAT"] as const).reduce<Inventory>(
    (bag, itemId) => addItemIgnoringWeight(bag, itemId, 440).inventory,
    createStarterBag(),
  ),
);

function timesMs(work: () => unknown): number {
  return medianMs(() => {
    for (let round = 0; round < ROUNDS; round++) work();
  });
}

export default {
  title: "Goods: what every rule does to a bag first, next to reading the bag's record",
  run() {
    const bag = JSON.parse(RECORD) as Inventory;
    const read = timesMs(() => JSON.parse(RECORD));
    const normalize = timesMs(() => normalizeBag(bag));
    return [{ label: "a bag normalised / JSON.parse", value: normalize / read, unit: "×", atMost: 1 }];
  },
} satisfies Benchmark;
