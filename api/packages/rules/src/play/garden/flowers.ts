/*
 * Grows flowers from materials, breeds two into a hybrid, and moves flowers between the garden and
 * the world. Growing first asks flowerRefusal, then prices the batch by rank, kit and station, and
 * adds the flowers only once the materials are taken. Breeding and showing cost no materials and
 * change the garden alone. The count of shown flowers is kept in the garden, so every flower set
 * out through showFlower has to come back through takeFlowerBack to free its place.
 */
import {
  type CraftExpertise,
  expertiseAdjustedInputs,
  resolveCraftExpertise,
  stationExpertiseCap,
} from "@brindova/content/crafting/practice";
import {
  type BaseFlower,
  CULTIVATION_FLOWERS,
  CULTIVATION_HYBRIDS,
  CULTIVATION_PLACED_LIMIT,
  FLOWER_INPUTS,
  type FlowerLayout,
  type HybridFlower,
} from "@brindova/content/cultivation";
import type { Ingredient } from "@brindova/content/recipes/types";
import { ok, refuse } from "@brindova/content/result";
import { lacking, takeMaterials } from "../materials";
import { type Player, say } from "../player";
import {
  excelled,
  type Garden,
  type GardenOutcome,
  gardenerRank,
  MOST_KEPT,
  type OwnFlower,
  reached,
} from "./record";

/** Growing flowers, breeding them, and showing them in the world. */

/** What gardening practice saves at a station of this grade. */
export function flowerExpertise(garden: Garden, grade: number): CraftExpertise {
  // A gardener without a kit gets cap 1, whatever the rank or the grade of the station.
  const cap = garden.toolkit?.cap ?? 1;
  return resolveCraftExpertise("cultivation", gardenerRank(garden), cap, stationExpertiseCap(grade));
}

export interface FlowerWish {
  flower: BaseFlower;
  layout: FlowerLayout;
  /**
   * Scales the materials, counts against the room for flowers, and says how many of the given ids
   * are used.
   */
  batch: number;
  /** Of the bench, greenhouse or bed; a garden bed counts as 1. */
  grade: number;
}

/** Why a flower can't be grown so, or nothing. */
export function flowerRefusal(garden: Garden, { flower, layout, batch }: FlowerWish): string | undefined {
  const { name, layout: ownLayout } = CULTIVATION_FLOWERS[flower];
  if (!garden.patterns.includes(flower)) return `Learn how to grow ${name} first.`;
  if (layout !== ownLayout) return `${name} doesn’t thrive in that layout. Look at the clue again.`;
  // Flowers on display are not in this list and take up no room. With 250 kept, a batch of 6 still
  // fits and 7 is refused.
  return garden.flowers.length + batch > MOST_KEPT ? "Show some of your flowers first." : undefined;
}

export function flowerInputs(garden: Garden, { batch, grade }: FlowerWish): Ingredient[] {
  const inputs = expertiseAdjustedInputs(FLOWER_INPUTS, batch, flowerExpertise(garden, grade));
  return inputs.map(({ itemId, needed }) => ({ itemId, qty: needed }));
}

export function growFlowers(
  player: Player,
  garden: Garden,
  wish: FlowerWish,
  { ids, stationId }: { ids: readonly string[]; stationId: string },
): GardenOutcome {
  const refused = flowerRefusal(garden, wish);
  if (refused) return refuse(refused, 3200);
  const taken = takeMaterials(player, flowerInputs(garden, wish));
  if (!taken.ok) return lacking(player, taken.missing);
  const { bag, houseStorage } = taken;
  const { flower, batch } = wish;
  const grown = ids.slice(0, batch).map((id) => ({ id, kind: flower }));
  // A set keeps the order of first use, so bench, bench, greenhouse becomes bench, greenhouse.
  // Later stations are cut off.
  const stations = [...new Set([...garden.stations, stationId])].slice(0, 2);
  let next: Garden = { ...garden, flowers: [...garden.flowers, ...grown], stations };
  // Only the sea aster counts as the first preparation, and the first flower of the batch stands
  // for it.
  if (flower === "sea-aster") next = reached(next, "first-preparation", ids[0]);
  if (stations.length === 2) next = excelled(next, "station-independence");
  return ok({
    changes: { bag, houseStorage },
    garden: next,
    sound: "item-pickup",
    ...say(`Grew ${batch}× ${CULTIVATION_FLOWERS[flower].name}.`, 3000),
  });
}

/** Two blossoms become one of a new kind. */
export function breedHybrid(
  garden: Garden,
  hybrid: HybridFlower,
  parentIds: [string, string],
  id: string,
): GardenOutcome {
  const { name, parents } = CULTIVATION_HYBRIDS[hybrid];
  if (!garden.lessons.includes("hybrids")) return refuse("Complete the hybrid lesson first.", 2800);
  // Kinds come out in the order of the given ids, with undefined for a flower that isn't kept, as
  // when it is on display.
  const kinds = parentIds.map((parentId) => garden.flowers.find((flower) => flower.id === parentId)?.kind);
  if (!parents.every((kind, index) => kinds[index] === kind)) {
    const [one, other] = parents.map((kind) => CULTIVATION_FLOWERS[kind].name);
    return refuse(`${name} needs a ${one} and a ${other}.`, 3000);
  }
  // The parents are used up and the hybrid goes to the end of the list.
  const left = garden.flowers.filter((flower) => !parentIds.includes(flower.id));
  const flowers = [...left, { id, kind: hybrid, parents: parentIds }];
  return ok({
    garden: excelled({ ...garden, flowers }, "two-compatible-techniques"),
    sound: "item-pickup",
    ...say(`Bred a ${name}!`, 3200),
  });
}

/** Sets a flower out in the world. */
export function showFlower(garden: Garden, flowerId?: string): GardenOutcome<{ flower: OwnFlower }> {
  const flower = garden.flowers.find(({ id }) => id === (flowerId ?? garden.flowers[0]?.id));
  if (!flower) return refuse("Grow or breed a flower before placing it.", 2800);
  if (garden.placedCount >= CULTIVATION_PLACED_LIMIT)
    return refuse("You show as many flowers as you can.", 2800);
  // The flower leaves the garden while it is shown, so it can't be bred or shown a second time.
  const flowers = garden.flowers.filter((other) => other !== flower);
  const shown = { ...garden, flowers, placedCount: garden.placedCount + 1 };
  const isHybrid = flower.kind in CULTIVATION_HYBRIDS;
  return ok({ garden: isHybrid ? excelled(shown, "lasting-place") : shown, flower });
}

/** Takes a shown flower home again. */
export function takeFlowerBack(garden: Garden, flower: OwnFlower): Garden {
  const placedCount = Math.max(0, garden.placedCount - 1);
  // Comes back at the end of the list, so it isn't the next one picked by default if others are
  // kept.
  return { ...garden, flowers: [...garden.flowers, flower], placedCount };
}
