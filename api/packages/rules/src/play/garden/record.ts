/*
 * Keeps a gardener's state as read-only data, with the pure steps that change it. A step hands
 * back the same garden when there is nothing to change, or else a shallow copy with the changed
 * fields replaced, so a caller must store what is returned. Answering a lesson chains these steps
 * and wraps the result in an outcome with its message. Rank is not stored: it is worked out from
 * accomplishments and expertise whenever it is asked for.
 */
import type { ExpertiseRank } from "@brindova/content/crafting/practice";
import {
  type BaseFlower,
  CULTIVATION_FLOWERS,
  CULTIVATION_LESSON_PROMPTS,
  type CultivationAccomplishment,
  type CultivationCoreAccomplishment,
  type CultivationLesson,
  type FlowerKind,
  type GardenTechnique,
  hasCultivationFirstRank,
  LESSON_PATTERNS,
} from "@brindova/content/cultivation";
import { ok, refuse } from "@brindova/content/result";
import { type Outcome, say } from "../player";
import { rankOf } from "../practice/practices";

/** Flowers and planter beds: what a gardener learns, keeps and sets out. */

export interface PlanterBed {
  id: string;
  technique: GardenTechnique;
  /** What it was made of. */
  inputs: Record<string, number>;
}

export interface OwnFlower {
  id: string;
  kind: FlowerKind;
  parents?: [string, string];
}

export interface Garden {
  lessons: readonly CultivationLesson[];
  patterns: readonly BaseFlower[];
  /** What was reached, by what it was reached with. */
  accomplishments: Readonly<Partial<Record<CultivationCoreAccomplishment, string>>>;
  beds: readonly PlanterBed[];
  flowers: readonly OwnFlower[];
  /** On display. */
  placedCount: number;
  expertise: readonly CultivationAccomplishment[];
  toolkit?: { id: string; cap: 2 | 3 };
  /** The structures where flowers were grown. */
  stations: readonly string[];
}

export type GardenOutcome<More extends object = object> = Outcome<{ garden: Garden } & More>;

/** Of beds, and of flowers. */
export const MOST_KEPT = 256;

/**
 * A function rather than a constant, so each gardener starts with arrays of their own. The toolkit
 * is absent, not empty, and the profile then leaves it out as well.
 */
export const newGarden = (): Garden => ({
  lessons: [],
  patterns: [],
  accomplishments: {},
  beds: [],
  flowers: [],
  placedCount: 0,
  expertise: [],
  stations: [],
});

export function gardenerRank({ accomplishments, expertise }: Garden): ExpertiseRank {
  // Only the keys of the accomplishments count towards rank; what they were reached with does not.
  return rankOf({ accomplishments: [...Object.keys(accomplishments), ...expertise] });
}

/** The garden with something reached for the first time, and with what. */
export function reached(garden: Garden, id: CultivationCoreAccomplishment, withId: string): Garden {
  // The first item is the one remembered: reaching the same thing again with another changes
  // nothing.
  if (garden.accomplishments[id]) return garden;
  return { ...garden, accomplishments: { ...garden.accomplishments, [id]: withId } };
}

export function excelled(garden: Garden, id: CultivationAccomplishment): Garden {
  return garden.expertise.includes(id) ? garden : { ...garden, expertise: [...garden.expertise, id] };
}

export function learnPattern(garden: Garden, flower: BaseFlower | undefined): Garden {
  if (!flower || garden.patterns.includes(flower)) return garden;
  return { ...garden, patterns: [...garden.patterns, flower] };
}

export function answerLesson(garden: Garden, lesson: CultivationLesson, answer: string): GardenOutcome {
  const prompt = CULTIVATION_LESSON_PROMPTS[lesson];
  // The order of the checks decides the message: a known lesson is reported before its answer is
  // looked at, and the clue for reeds is not given until the rank is there.
  if (garden.lessons.includes(lesson)) return refuse("You know that already.", 2400);
  if (lesson === "reed" && !hasCultivationFirstRank(garden)) {
    return refuse("Reed Bed lesson opens at Practised.", 2800);
  }
  if (answer !== prompt.answer) return refuse(`Not quite. ${prompt.clue}`, 3600);
  const flower = LESSON_PATTERNS[lesson];
  // The lesson is added before the pattern, because learnPattern returns its argument unchanged
  // for a lesson without a flower or a pattern already known. The lesson is recorded either way.
  const learned = learnPattern({ ...garden, lessons: [...garden.lessons, lesson] }, flower);
  const gain = flower ? ` You can grow ${CULTIVATION_FLOWERS[flower].name} now.` : "";
  return ok({
    garden: lesson === "reed" ? excelled(learned, "design-demonstration") : learned,
    ...say(`${prompt.name} complete.${gain}`, 3600),
  });
}

/** What the gardener is shown. What is taken up can make it more than one may grow: that waits its turn. */
export function gardenProfile(garden: Garden) {
  // The stations stay out of the profile. Of 300 flowers the first 256 are shown, while
  // placedCount goes out as it is.
  const { lessons, patterns, accomplishments, beds, flowers, placedCount, expertise, toolkit } = garden;
  return {
    lessons: [...lessons],
    patterns: [...patterns],
    accomplishments: { ...accomplishments },
    beds: beds.slice(0, MOST_KEPT),
    flowers: flowers.slice(0, MOST_KEPT),
    placedCount,
    expertise: { rank: gardenerRank(garden), accomplishments: [...expertise], ...(toolkit && { toolkit }) },
  };
}
