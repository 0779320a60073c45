/*
 * Turns finished crafts into accomplishments, accomplishments into a rank from 0 to 3, and that
 * rank into savings, lessons and design checks. The rank is never stored but counted anew from the
 * record, so the two can't drift apart. Nothing is changed in place: practised, earn, learnJoinery
 * and the checks answer with the practices to keep, and a caller who drops that answer loses the
 * progress.
 */
import type { ModuleKind } from "@brindova/content/cabin";
import type { CraftAccomplishment } from "@brindova/content/crafting/expertise";
import type { FrameConfiguration } from "@brindova/content/crafting/joinery";
import {
  type CraftExpertise,
  type ExpertiseRank,
  practiceForRecipe,
  resolveCraftExpertise,
  SPECIALIST_PRACTICES,
  type SpecialistPractice,
  stationExpertiseCap,
} from "@brindova/content/crafting/practice";
import {
  WAYBOARD_DESIGNS,
  WAYBOARD_SOCKET_SHAPES,
  type WayboardDesign,
} from "@brindova/content/crafting/wayboard";
import { ok, type Result, refuse } from "@brindova/content/result";
import { nameOf } from "../player";

/** Joinery, masonry and lightcraft: what practice earns, and what it allows. */

export type PracticeId = "joinery" | SpecialistPractice;

export interface PracticeRecord {
  /**
   * In the order of earning. The length decides the higher ranks, so an id must not stand here
   * twice; earn leaves out what is already known.
   */
  accomplishments: readonly CraftAccomplishment[];
  /** Kept for good. It allows savings up to its rank. */
  toolkit?: { id: string; cap: 2 | 3 };
  /** The structures at whose machines materials were refined. */
  stations: readonly string[];
}

export type JoineryLesson = "bowed" | "painted";

export interface Practices extends Record<PracticeId, PracticeRecord> {
  lessons: readonly JoineryLesson[];
}

/**
 * A function and not a constant, so that each practice gets a record of its own.
 */
const unpractised = (): PracticeRecord => ({ accomplishments: [], stations: [] });

export const newPractices = (): Practices => ({
  joinery: unpractised(),
  masonry: unpractised(),
  lightcraft: unpractised(),
  lessons: [],
});

const FIRSTS: readonly CraftAccomplishment[] = [
  "first-preparation",
  "first-component",
  "first-installed-output",
];
/**
 * Both thresholds count the three firsts too: rank 2 takes three more, rank 3 five more.
 */
const SKILLED_AT = 6;
const ARTISAN_AT = 8;

/** The three firsts make somebody practised; from there on it is the number that counts. */
export function rankOf({ accomplishments }: { accomplishments: readonly string[] }): ExpertiseRank {
  // Without all three firsts the number doesn't matter: five others alone still make rank 0.
  if (!FIRSTS.every((id) => accomplishments.includes(id))) return 0;
  if (accomplishments.length >= ARTISAN_AT) return 3;
  return accomplishments.length >= SKILLED_AT ? 2 : 1;
}

/** What the maker is shown of a practice. */
export function practiceProgress(record: PracticeRecord) {
  const { accomplishments, toolkit } = record;
  return { accomplishments: [...accomplishments], rank: rankOf(record), ...(toolkit && { toolkit }) };
}

/** Each counts once. */
export function earn(
  practices: Practices,
  practice: PracticeId,
  ...earned: CraftAccomplishment[]
): Practices {
  const record = practices[practice];
  const fresh = earned.filter((id) => !record.accomplishments.includes(id));
  // The same object comes back when nothing is new, so a caller can tell by identity that nothing
  // was earned.
  if (fresh.length === 0) return practices;
  return { ...practices, [practice]: { ...record, accomplishments: [...record.accomplishments, ...fresh] } };
}

/** What practice saves of a recipe's materials at a station of this tier. */
export function expertiseFor(
  practices: Practices,
  recipeId: string,
  stationTier: number,
): CraftExpertise | undefined {
  const practice = practiceForRecipe(recipeId);
  // Cultivation has no record in Practices, so it must be sorted out before the lookup below.
  if (!practice || practice === "cultivation") return undefined;
  const record = practices[practice];
  // Without a toolkit the cap counts as 1. Rank, toolkit and station go in separately, and a
  // skilled joiner without a kit saves nothing even at a good station.
  return resolveCraftExpertise(
    practice,
    rankOf(record),
    record.toolkit?.cap ?? 1,
    stationExpertiseCap(stationTier),
  );
}

const COMPONENTS: ReadonlyMap<string, PracticeId> = new Map([
  ["craft-frame", "joinery"],
  ["craft-footing", "masonry"],
  ["craft-lens-assembly", "lightcraft"],
]);

/** What a finished craft teaches. */
export function practised(
  practices: Practices,
  recipeId: string,
  stationId: string,
  configuration?: FrameConfiguration,
): Practices {
  // Components come first, then variants and combinations, and only what is left counts as
  // refining. Each case returns at once, so making a component never adds a station.
  const component = COMPONENTS.get(recipeId);
  if (component === "joinery")
    return earn(practices, component, "first-component", ...frameSkills(configuration));
  if (component) return earn(practices, component, "first-component");
  for (const id of ["masonry", "lightcraft"] as const) {
    const { variant, combination } = SPECIALIST_PRACTICES[id];
    if (recipeId === variant) return earn(practices, id, "functional-variant");
    if (recipeId === combination) return earn(practices, id, "two-compatible-techniques");
  }
  const practice = practiceForRecipe(recipeId);
  if (!practice || practice === "cultivation") return practices;
  const refined = earn(practices, practice, "first-preparation");
  // Two different stations are all that is needed, so no more are kept: "a" after "a" stays one,
  // "b" makes two, and a later "c" is cut off.
  const stations = [...new Set([...refined[practice].stations, stationId])].slice(0, 2);
  const known = { ...refined, [practice]: { ...refined[practice], stations } };
  // Holds for each later refining too, but earn lets it count only once.
  return stations.length === 2 ? earn(known, practice, "station-independence") : known;
}

function frameSkills({ shape, finish }: FrameConfiguration = { shape: "straight" }): CraftAccomplishment[] {
  // The shape decides: a straight Frame earns nothing extra, even when it is painted. The default
  // covers a craft without a configuration.
  if (shape !== "bowed") return [];
  return finish ? ["functional-variant", "two-compatible-techniques"] : ["functional-variant"];
}

type Learned = Result<{ practices: Practices; text: string }>;

export function learnJoinery(practices: Practices, lesson: JoineryLesson): Learned {
  if (practices.lessons.includes(lesson)) return refuse("You know that already.");
  // Only bowing asks for a rank; the painted finish is open to beginners.
  if (lesson === "bowed" && rankOf(practices.joinery) < 1) {
    return refuse("Bowed Frames are for practised joiners.");
  }
  const text = lesson === "bowed" ? "Learned to bow a Frame." : "Learned the painted finish.";
  return ok({ practices: { ...practices, lessons: [...practices.lessons, lesson] }, text });
}

/** Each socket of a Wayboard has its shape. */
export function checkWayboardLayout(practices: Practices, layout: WayboardDesign): Learned {
  if (rankOf(practices.joinery) < 2) return refuse("Wayboard layouts are for skilled joiners.");
  const [sign, canopy] = WAYBOARD_DESIGNS[layout];
  // Sign and canopy must both match their own socket, so the right two shapes in the wrong order
  // are refused.
  const fits = sign === WAYBOARD_SOCKET_SHAPES.sign && canopy === WAYBOARD_SOCKET_SHAPES.canopy;
  if (!fits) return refuse("Sign and canopy don’t fit so. Look at the sockets again.");
  // The demonstration counts towards the rank like any other accomplishment. Passing again still
  // succeeds but adds nothing.
  return ok({ practices: earn(practices, "joinery", "design-demonstration"), text: "Sign and canopy fit." });
}

export function checkPart(practices: Practices, practice: SpecialistPractice, part: ModuleKind): Learned {
  // Rank 1 is enough here, whereas a Wayboard layout needs rank 2.
  if (rankOf(practices[practice]) < 1) return refuse("Practise this craft first.");
  if (SPECIALIST_PRACTICES[practice].part !== part) {
    return refuse(`${nameOf(part)} doesn’t fit there. Look at the socket again.`);
  }
  return ok({ practices: earn(practices, practice, "design-demonstration"), text: `${nameOf(part)} fits.` });
}
