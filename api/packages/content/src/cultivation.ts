import { HOUSE_DECORATION_LIMIT_MAX } from "./game/home-island";
import { type Ingredient, needs } from "./recipes/types";
import { deepFreeze, table } from "./table";

/** Flowers, their hybrids and reeds: what a gardener learns, grows and earns. */

export const GARDEN_BUILDINGS = deepFreeze(["GREENHOUSE", "GARDEN_BED", "CULTIVATED_FLOWER"] as const);

/** What a Greenhouse is fitted from. */
export const GREENHOUSE_COMPONENTS = deepFreeze({ FRAME: 2, FOOTING: 1, LENSPANE: 2 });

export function isGardenBuilding(templateId: string): boolean {
  return (GARDEN_BUILDINGS as readonly string[]).includes(templateId);
}

/** From the bench or the bed, in world units. */
export const CULTIVATION_REACH = 112;
/** The most flowers on display: as many as the largest house may have. */
export const CULTIVATION_PLACED_LIMIT = HOUSE_DECORATION_LIMIT_MAX;

/** A question with its options. The player sees the clue, never the answer. */
export interface GardenPrompt {
  name: string;
  clue: string;
  answer: string;
  /** In the order in which they are offered. */
  options: Readonly<Record<string, string>>;
}

export const CULTIVATION_LESSONS = deepFreeze(["planting", "lightcraft", "hybrids", "reed"] as const);

export type CultivationLesson = (typeof CULTIVATION_LESSONS)[number];

export const CULTIVATION_LESSON_PROMPTS = table<Record<CultivationLesson, GardenPrompt>>({
  planting: {
    name: "Planting lesson",
    clue: "Sea Asters grow in loose, staggered drifts.",
    answer: "drift",
    options: { drift: "Staggered drift", row: "Tight row" },
  },
  lightcraft: {
    name: "Lightcraft lesson",
    clue: "Coral Bells need gentle, filtered coastal light.",
    answer: "filtered",
    options: { filtered: "Filtered light", direct: "Direct glare" },
  },
  hybrids: {
    name: "Hybrid lesson",
    clue: "Pair one unplaced blossom of each parent variety.",
    answer: "paired",
    options: { paired: "One of each parent", single: "One parent only" },
  },
  reed: {
    name: "Reed Bed lesson",
    clue: "Leave space between shoots so water can reach every root.",
    answer: "spaced",
    options: { spaced: "Spaced shoots", packed: "Packed shoots" },
  },
});

/** What a Reed Bed asks for before its harvest, step by step. */
export const REED_BED_STEPS: readonly GardenPrompt[] = deepFreeze<GardenPrompt[]>([
  {
    name: "Select shoots",
    clue: "Look for firm, green shoots that will take root.",
    answer: "green",
    options: { green: "Keep the green shoots", brittle: "Keep brittle stems" },
  },
  {
    name: "Space the shoots",
    clue: "Leave a finger-width channel between rows.",
    answer: "spaced",
    options: { packed: "Pack shoots together", spaced: "Leave narrow channels" },
  },
  {
    name: "Guide the water",
    clue: "Let the water reach the roots without covering the shoots.",
    answer: "roots",
    options: { roots: "Guide water along the roots", flood: "Cover the shoots" },
  },
  {
    name: "Bind the reeds",
    clue: "Gather the mature reeds without lifting the roots.",
    answer: "above",
    options: { uproot: "Lift the roots", above: "Bind above the roots" },
  },
]);

export const FLOWER_LAYOUT_LABELS = deepFreeze({
  drift: "Loose drift",
  sun: "Open sunny edge",
  shelter: "Sheltered edge",
} as const);

export type FlowerLayout = keyof typeof FLOWER_LAYOUT_LABELS;

const flowers = <Ids extends string>(
  rows: Record<Ids, { name: string; color: string; layout: FlowerLayout }>,
) => table(rows);

/** The base flowers, each with the layout in which it grows. */
export const CULTIVATION_FLOWERS = flowers({
  "sea-aster": { name: "Sea Aster", color: "#c1e4ea", layout: "drift" },
  sunfoil: { name: "Sunfoil", color: "#ead08b", layout: "sun" },
  "coral-bell": { name: "Coral Bell", color: "#e18e80", layout: "shelter" },
});

export type BaseFlower = keyof typeof CULTIVATION_FLOWERS;

const hybrids = <Ids extends string>(
  rows: Record<Ids, { name: string; color: string; parents: readonly [BaseFlower, BaseFlower] }>,
) => table(rows);

export const CULTIVATION_HYBRIDS = hybrids({
  "sun-aster": { name: "Sun Aster", color: "#e7bc68", parents: ["sea-aster", "sunfoil"] },
  "coral-aster": { name: "Coral Aster", color: "#ce9ac0", parents: ["sea-aster", "coral-bell"] },
  "sunset-bell": { name: "Sunset Bell", color: "#d99c7b", parents: ["sunfoil", "coral-bell"] },
});

export type HybridFlower = keyof typeof CULTIVATION_HYBRIDS;
export type FlowerKind = BaseFlower | HybridFlower;

/** Every flower that there is. */
export const FLOWER_KIND_TABLE = table<Record<FlowerKind, { name: string; color: string }>>({
  ...CULTIVATION_FLOWERS,
  ...CULTIVATION_HYBRIDS,
});

export type GardenTechnique = "flowers" | "reed";

/** What a prepared bed takes. */
export const PLANTER_BED_INPUTS = table<Record<GardenTechnique, readonly Ingredient[]>>({
  flowers: needs({ TIMBER: 2, BRICK: 1, SEACLAY: 1 }),
  reed: needs({ TIMBER: 2, BRICK: 1, SEACLAY: 1, REEDBINDING: 1 }),
});

/** Laid around a bed when it is set out. */
export const BED_INSTALLING_INPUTS: readonly Ingredient[] = deepFreeze(needs({ REEDFIBER: 2 }));

/** What one flower takes: compost and good soil. */
export const FLOWER_INPUTS: readonly Ingredient[] = deepFreeze(needs({ REEDFIBER: 1, SEACLAY: 1 }));

export const CULTIVATION_KIT_INPUTS: readonly Ingredient[] = deepFreeze(
  needs({ TIMBER: 1, BRICK: 1, REEDBINDING: 1 }),
);

export const REED_BED_HARVEST: Ingredient = deepFreeze({ itemId: "REEDFIBER", qty: 6 });

/** What a lesson teaches to grow. The third flower is found in the world. */
export const LESSON_PATTERNS: Readonly<Partial<Record<CultivationLesson, BaseFlower>>> = deepFreeze({
  planting: "sea-aster",
  lightcraft: "coral-bell",
});

/** What raises a bench or a greenhouse to its next grade. */
export const CULTIVATION_GRADE_PARTS = deepFreeze({ planterBeds: 2, lenspanes: 1 });

/** The first three make the first rank. */
export const CULTIVATION_CORE_ACCOMPLISHMENTS = deepFreeze([
  "first-preparation",
  "first-component",
  "first-installed-output",
  "functional-variant",
  "second-purpose",
] as const);

export type CultivationCoreAccomplishment = (typeof CULTIVATION_CORE_ACCOMPLISHMENTS)[number];

/** The same as a gardener's goals. */
export const CULTIVATION_MILESTONES = table<Record<CultivationCoreAccomplishment, string>>({
  "first-preparation": "Grow Sea Aster",
  "first-component": "Prepare a Planter Bed",
  "first-installed-output": "Install your Planter Bed",
  "functional-variant": "Prepare a Reed Planter Bed",
  "second-purpose": "Use your Planter Bed in a completed Greenhouse upgrade",
});

export const CULTIVATION_ACCOMPLISHMENTS = deepFreeze({
  "matching-toolkit": "Make a Cultivation Kit",
  "station-independence": "Grow flowers at a second location",
  "design-demonstration": "Complete the Reed Bed layout lesson",
  "two-compatible-techniques": "Breed a hybrid using two flower patterns",
  "lasting-place": "Plant a hybrid or fit a Planter Bed at a Lookout",
} as const);

export type CultivationAccomplishment = keyof typeof CULTIVATION_ACCOMPLISHMENTS;

export const CULTIVATION_ACTIONS = deepFreeze([
  "lesson",
  "prepare",
  "grow",
  "breed",
  "tend",
  "harvest",
  "upgrade",
  "review-grow",
  "toolkit",
  "fine-toolkit",
] as const);

/** The work at a bench or a greenhouse. */
export const CULTIVATION_TABS = deepFreeze({
  prepare: "Beds",
  grow: "Grow",
  lessons: "Lessons",
  breed: "Breed",
  upgrade: "Upgrade",
} as const);

export type CultivationAction = (typeof CULTIVATION_ACTIONS)[number];

export function hasCultivationFirstRank(profile: {
  accomplishments: Readonly<Partial<Record<CultivationCoreAccomplishment, string>>>;
}): boolean {
  return CULTIVATION_CORE_ACCOMPLISHMENTS.slice(0, 3).every(
    (id) => profile.accomplishments[id] !== undefined,
  );
}
