/*
 * Works out what happens when a player gardens: each step takes the current garden, and the player
 * where materials are paid, and hands back the next garden beside the changed bag and storage.
 * Lessons bring patterns, patterns allow growing, and grown flowers can be bred or shown; prepared
 * beds are set out or spent on a better kit. Steps also leave accomplishments and expertise
 * behind, from which the rank is worked out that opens the reed lesson and the kits. Nothing is
 * stored here, so the caller has to keep the garden and the changes of one outcome together and
 * pass them to the next step.
 */
import {
  type CraftExpertise,
  type ExpertiseRank,
  expertiseAdjustedInputs,
  resolveCraftExpertise,
  stationExpertiseCap,
} from "@brindova/content/crafting/practice";
import {
  type BaseFlower,
  BED_INSTALLING_INPUTS,
  CULTIVATION_FLOWERS,
  CULTIVATION_HYBRIDS,
  CULTIVATION_KIT_INPUTS,
  CULTIVATION_LESSON_PROMPTS,
  CULTIVATION_PLACED_LIMIT,
  type CultivationAccomplishment,
  type CultivationCoreAccomplishment,
  type CultivationLesson,
  FLOWER_INPUTS,
  type FlowerKind,
  type FlowerLayout,
  type GardenTechnique,
  type HybridFlower,
  hasCultivationFirstRank,
  LESSON_PATTERNS,
  PLANTER_BED_INPUTS,
} from "@brindova/content/cultivation";
import type { Ingredient } from "@brindova/content/recipes/types";
import { placesToLook, takeMaterials } from "./materials";
import { nameOf, type Outcome, type Player, say } from "./player";
import { rankOf } from "./practices";

/** Flowers and planter beds: what a gardener learns, keeps and sets out. */

export interface PlanterBed {
  /**
   * Chosen by the caller. Setting out, removing and refitting all find the bed by it, so it must
   * differ from the ids of the other beds kept.
   */
  id: string;
  technique: GardenTechnique;
  /** What it was made of. */
  inputs: Readonly<Record<string, number>>;
}

export interface OwnFlower {
  id: string;
  kind: FlowerKind;
  /**
   * Ids of the two flowers it was bred from. Those have left the garden by then, so the ids are a
   * record and can't be looked up there.
   */
  parents?: readonly [string, string];
}

export interface Garden {
  lessons: readonly CultivationLesson[];
  patterns: readonly BaseFlower[];
  /** What was reached, by what it was reached with. */
  accomplishments: Readonly<Partial<Record<CultivationCoreAccomplishment, string>>>;
  /**
   * Prepared and not yet set out. New ones go to the end, so the first is the one kept longest.
   */
  beds: readonly PlanterBed[];
  flowers: readonly OwnFlower[];
  /** On display. */
  placedCount: number;
  /**
   * Marks without an id to go with them, each held once. They count towards the rank together with
   * the keys of the accomplishments.
   */
  expertise: readonly CultivationAccomplishment[];
  /**
   * Its cap is 2 when made and 3 once refitted; a gardener without a kit is treated as having cap
   * 1.
   */
  toolkit?: { id: string; cap: 2 | 3 };
  /** The structures where flowers were grown. */
  stations: readonly string[];
}

/**
 * Refusals carry a message but no garden, and the caller then goes on with the garden it has.
 */
export interface GardenOutcome extends Outcome {
  garden?: Garden;
}

/**
 * Holds for beds and for flowers separately. A batch counts in full: with 255 flowers kept, one
 * more may be grown but not two.
 */
const MOST_KEPT = 256;

export const newGarden = (): Garden => ({
  ...{ lessons: [], patterns: [], accomplishments: {}, beds: [], flowers: [], placedCount: 0 },
  ...{ expertise: [], stations: [] },
});

/**
 * Worked out anew on each call instead of being stored, so a new accomplishment counts at once.
 * Only the names of what was reached matter here, not the ids it was reached with.
 */
export function gardenerRank({ accomplishments, expertise }: Garden): ExpertiseRank {
  return rankOf({ accomplishments: [...Object.keys(accomplishments), ...expertise] });
}

/** The garden with something reached for the first time, and with what. */
export function reached(garden: Garden, id: CultivationCoreAccomplishment, withId: string): Garden {
  // The first id stays: when bed b2 follows b1, the accomplishment still points to b1.
  if (garden.accomplishments[id]) return garden;
  return { ...garden, accomplishments: { ...garden.accomplishments, [id]: withId } };
}

export function excelled(garden: Garden, id: CultivationAccomplishment): Garden {
  return garden.expertise.includes(id) ? garden : { ...garden, expertise: [...garden.expertise, id] };
}

/**
 * Accepts undefined so that answerLesson can pass on whatever the lesson's entry holds without
 * testing it first.
 */
export function learnPattern(garden: Garden, flower: BaseFlower | undefined): Garden {
  if (!flower || garden.patterns.includes(flower)) return garden;
  return { ...garden, patterns: [...garden.patterns, flower] };
}

export function answerLesson(garden: Garden, lesson: CultivationLesson, answer: string): GardenOutcome {
  const prompt = CULTIVATION_LESSON_PROMPTS[lesson];
  if (garden.lessons.includes(lesson)) return say("You know that already.", 2400);
  // Tested before the answer is compared, so even the right answer teaches nothing while the rank
  // is too low.
  if (lesson === "reed" && !hasCultivationFirstRank(garden)) {
    return say("Reed Bed lesson opens at Practised.", 2800);
  }
  if (answer !== prompt.answer) return say(`Not quite. ${prompt.clue}`, 3600);
  const learned = learnPattern({ ...garden, lessons: [...garden.lessons, lesson] }, LESSON_PATTERNS[lesson]);
  return {
    garden: lesson === "reed" ? excelled(learned, "design-demonstration") : learned,
    ...say(`${prompt.name} complete.`, 3000),
  };
}

export function prepareBed(
  player: Player,
  garden: Garden,
  technique: GardenTechnique,
  id: string,
): GardenOutcome {
  if (technique === "reed" && !garden.lessons.includes("reed"))
    return say("Learn about Reed Beds first.", 2800);
  if (garden.beds.length >= MOST_KEPT) return say("Set some of your beds out first.", 2800);
  const inputs = PLANTER_BED_INPUTS[technique];
  const taken = takeMaterials(player, inputs);
  if (!taken.ok) return lacking(player, taken.missing);
  const { bag, houseStorage } = taken;
  // Keeps the cost with the bed as a map: an entry of TIMBER with qty 2 becomes TIMBER: 2. Were an
  // item listed twice, the later amount would replace the earlier one.
  const bed = { id, technique, inputs: Object.fromEntries(inputs.map(({ itemId, qty }) => [itemId, qty])) };
  const stocked = { ...garden, beds: [...garden.beds, bed] };
  return {
    changes: { bag, houseStorage },
    garden: reached(stocked, technique === "reed" ? "functional-variant" : "first-component", id),
    sound: "build-hammer",
    ...say(
      `Prepared a ${technique === "reed" ? "Reed" : "Flower"} Planter Bed. Set it out through Build.`,
      3600,
    ),
  };
}

/** Sets a prepared bed out in the world. */
export function installBed(
  player: Player,
  garden: Garden,
  bedId?: string,
): GardenOutcome & { bed?: PlanterBed } {
  // Without a bedId the first bed is meant. A bedId that isn't kept is refused, not replaced by
  // the first bed.
  const bed = garden.beds.find(({ id }) => id === (bedId ?? garden.beds[0]?.id));
  if (!bed) return say("Prepare a Planter Bed at the public Cultivation bench.", 3200);
  const taken = takeMaterials(player, BED_INSTALLING_INPUTS);
  if (!taken.ok) return lacking(player, taken.missing);
  const { bag, houseStorage } = taken;
  // The bed leaves the garden here, so the returned one is what the caller has to place in the
  // world.
  return {
    changes: { bag, houseStorage },
    garden: reached(withoutBed(garden, bed.id), "first-installed-output", bed.id),
    bed,
  };
}

export const withoutBed = (garden: Garden, bedId: string): Garden => ({
  ...garden,
  beds: garden.beds.filter(({ id }) => id !== bedId),
});

/** What gardening practice saves at a station of this grade. */
export function flowerExpertise(garden: Garden, grade: number): CraftExpertise {
  // Rank, kit and station grade each go in as a separate limit on the expertise.
  const cap = garden.toolkit?.cap ?? 1;
  return resolveCraftExpertise("cultivation", gardenerRank(garden), cap, stationExpertiseCap(grade));
}

export interface FlowerWish {
  flower: BaseFlower;
  layout: FlowerLayout;
  batch: number;
  /** Of the bench, greenhouse or bed; a garden bed counts as 1. */
  grade: number;
}

/** Why a flower can't be grown so, or nothing. */
export function flowerRefusal(garden: Garden, { flower, layout, batch }: FlowerWish): string | undefined {
  const { name, layout: ownLayout } = CULTIVATION_FLOWERS[flower];
  if (!garden.patterns.includes(flower)) return `Learn how to grow ${name} first.`;
  if (layout !== ownLayout) return `${name} doesn’t thrive in that layout. Look at the clue again.`;
  return garden.flowers.length + batch > MOST_KEPT ? "Show some of your flowers first." : undefined;
}

export function flowerInputs(garden: Garden, { batch, grade }: FlowerWish): Ingredient[] {
  // The batch is priced as a whole, not flower by flower, and the result is brought into the shape
  // that takeMaterials expects.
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
  if (refused) return say(refused, 3200);
  const taken = takeMaterials(player, flowerInputs(garden, wish));
  if (!taken.ok) return lacking(player, taken.missing);
  const { bag, houseStorage } = taken;
  const { flower, batch } = wish;
  // One flower for each id, with spare ids ignored. The price follows the batch, so the caller
  // must bring at least that many ids.
  const grown = ids.slice(0, batch).map((id) => ({ id, kind: flower }));
  // Two different stations are enough for the mark below, so no more are remembered. Growing at
  // the same bench again adds nothing.
  const stations = [...new Set([...garden.stations, stationId])].slice(0, 2);
  let next: Garden = { ...garden, flowers: [...garden.flowers, ...grown], stations };
  if (flower === "sea-aster") next = reached(next, "first-preparation", ids[0]);
  if (stations.length === 2) next = excelled(next, "station-independence");
  return {
    changes: { bag, houseStorage },
    garden: next,
    sound: "item-pickup",
    ...say(`Grew ${batch}× ${CULTIVATION_FLOWERS[flower].name}.`, 3000),
  };
}

/** Two blossoms become one of a new kind. */
export function breedHybrid(
  garden: Garden,
  hybrid: HybridFlower,
  parentIds: readonly [string, string],
  id: string,
): GardenOutcome {
  const { name, parents } = CULTIVATION_HYBRIDS[hybrid];
  if (!garden.lessons.includes("hybrids")) return say("Complete the hybrid lesson first.", 2800);
  const kinds = parentIds.map((parentId) => garden.flowers.find((flower) => flower.id === parentId)?.kind);
  // Compared position by position, so the parents must come in the order the hybrid lists them. An
  // id that isn't kept has no kind and fails here too.
  if (!parents.every((kind, index) => kinds[index] === kind)) {
    const [one, other] = parents.map((kind) => CULTIVATION_FLOWERS[kind].name);
    return say(`${name} needs a ${one} and a ${other}.`, 3000);
  }
  const left = garden.flowers.filter((flower) => !parentIds.includes(flower.id));
  const flowers = [...left, { id, kind: hybrid, parents: parentIds }];
  return {
    garden: excelled({ ...garden, flowers }, "two-compatible-techniques"),
    sound: "item-pickup",
    ...say(`Bred a ${name}!`, 3200),
  };
}

/** Sets a flower out in the world. */
export function showFlower(garden: Garden, flowerId?: string): GardenOutcome & { flower?: OwnFlower } {
  const flower = garden.flowers.find(({ id }) => id === (flowerId ?? garden.flowers[0]?.id));
  if (!flower) return say("Grow or breed a flower before placing it.", 2800);
  if (garden.placedCount >= CULTIVATION_PLACED_LIMIT)
    return say("You show as many flowers as you can.", 2800);
  const flowers = garden.flowers.filter((other) => other !== flower);
  const shown = { ...garden, flowers, placedCount: garden.placedCount + 1 };
  // The kind is looked up among the keys of the hybrids, so showing a base flower earns no mark.
  return { garden: flower.kind in CULTIVATION_HYBRIDS ? excelled(shown, "lasting-place") : shown, flower };
}

/** Takes a shown flower home again. */
export function takeFlowerBack(garden: Garden, flower: OwnFlower): Garden {
  // Stays at 0 even when no flower was counted as shown.
  const placedCount = Math.max(0, garden.placedCount - 1);
  return { ...garden, flowers: [...garden.flowers, flower], placedCount };
}

export function makeGardenKit(player: Player, garden: Garden, id: string): GardenOutcome {
  if (garden.toolkit) return say("You have that toolkit already.", 2400);
  if (gardenerRank(garden) < 1) return say("Practise gardening before you make a kit.", 2800);
  const taken = takeMaterials(player, CULTIVATION_KIT_INPUTS);
  if (!taken.ok) return lacking(player, taken.missing);
  const { bag, houseStorage } = taken;
  return {
    changes: { bag, houseStorage },
    garden: excelled({ ...garden, toolkit: { id, cap: 2 } }, "matching-toolkit"),
    sound: "coin-trade",
    ...say("Made a Cultivation Kit. It stays with you.", 3200),
  };
}

/** Uses up a prepared bed. */
export function refineGardenKit(garden: Garden, bedId: string): GardenOutcome {
  const { toolkit } = garden;
  // Turns away both a gardener without a kit and one whose kit has cap 3 already.
  if (toolkit?.cap !== 2) return say("There is no toolkit to refit.", 2400);
  if (gardenerRank(garden) < 2) return say("Practise gardening more before you refit your kit.", 2800);
  // Needed because withoutBed passes over an unknown id silently, and the refit would then cost
  // nothing.
  if (!garden.beds.some(({ id }) => id === bedId)) return say("Prepare a Planter Bed for it first.", 2800);
  return {
    garden: { ...withoutBed(garden, bedId), toolkit: { ...toolkit, cap: 3 } },
    sound: "coin-trade",
    ...say("Your Cultivation Kit is a fine one now.", 3200),
  };
}

function lacking(player: Player, { itemId, qty }: { itemId: string; qty: number }): GardenOutcome {
  return say(`Need ${qty}× ${nameOf(itemId)} in your ${placesToLook(player)}.`, 2800);
}
