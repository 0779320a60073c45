/*
 * Turns game state and wishes into plans for the home refit command, and into the names and
 * options from which the player chooses. It keeps no state: callers pass in what they have read.
 * componentChoices assigns parts to the places of a family, and its result goes to fittingPlan
 * together with the site from siteFor; branchPlan covers a change of branch. Parts are both
 * offered and numbered through usableParts, so the numbers in the labels match what can be picked.
 */
import { MODULE_FINISH_BY_KIND, type ModuleKind } from "@brindova/content/cabin";
import {
  HEART_BRANCH_GOALS,
  HEART_COMPONENT_FIELDS,
  HEART_FAMILIES,
  HEART_PRIMARY_COMPONENT,
  HEART_WORKS,
  type HeartBranch,
  type HeartFamily,
} from "@brindova/content/heart-works";
import type { CommandPayloads } from "@brindova/protocol/commands";
import type { GameState } from "@brindova/protocol/gameState";
import { readHouseLayout } from "@brindova/rules/house/read";
import { type RefitSite, refitSiteNear } from "@brindova/rules/house/refitSite";
import type { Translate } from "../../i18n";
import { branchName, heartName } from "../../i18n/content-names";
import { nameOfItem } from "../../i18n/item-names";
import { toldHere } from "../../i18n/told";

/** What the shelf of contribution fittings reckons with. */

type You = GameState["you"];
export type HomeWork = NonNullable<You["homeWorks"]>[number];
export type RefitPart = NonNullable<You["homeRefitParts"]>[number];

/** The change without its action: looked at first, then committed as it was seen. */
export type RefitPlan = CommandPayloads["HOME_REFIT"] extends infer Payload
  ? Payload extends { action: "preview" }
    ? Omit<Payload, "action">
    : never
  : never;

/** What the server says that a plan would do. */
export interface RefitPreview {
  used: number;
  nextUsed: number;
  branch?: { family: HeartFamily; next: HeartBranch };
  gained: string[];
  lost: string[];
  uses?: { item: string; id: string };
  returns: { item: string; quantity: number }[];
  /** Why it can't be committed. */
  blocked?: string;
  /**
   * Goes back to the server with the commit, to tell which preview was seen.
   */
  fingerprint: string;
}

/**
 * The item alone isn't enough: the part needs the variant listed for its kind, so a Frame of
 * another variant is neither offered nor counted.
 */
function usableParts(parts: readonly RefitPart[], item: string): RefitPart[] {
  const variant = MODULE_FINISH_BY_KIND[item as ModuleKind];
  return parts.filter((part) => part.item === item && part.variant === variant);
}

/** "Frame 2 · ochre" in lists, "Frame 2 (ochre)" in summaries. */
export function partName(
  t: Translate,
  parts: readonly RefitPart[],
  part: RefitPart,
  inSummary = false,
): string {
  // indexOf compares by identity, so `part` has to come from `parts` itself; a copy, or a part of
  // another variant, would get the number 0.
  const name = `${nameOfItem(t, part.item)} ${usableParts(parts, part.item).indexOf(part) + 1}`;
  if (!part.finish) return name;
  return inSummary ? `${name} (${part.finish})` : `${name} · ${part.finish}`;
}

export interface ComponentChoice {
  item: string;
  candidates: RefitPart[];
  /**
   * Missing when no usable part is left for this place.
   */
  chosen?: RefitPart;
}

/** Each part fits one place: what an earlier one takes is no candidate for the next. */
export function componentChoices(
  family: HeartFamily,
  parts: readonly RefitPart[],
  wishes: Readonly<Record<number, string>>,
): ComponentChoice[] {
  const taken = new Set<RefitPart>();
  return HEART_WORKS[family].components.map((item, index) => {
    const candidates = usableParts(parts, item).filter((part) => !taken.has(part));
    // Earlier places win, even when they only fall back to the first candidate. With two Frame
    // places, parts a and b, and the single wish {1: "a"}, place 0 takes a and place 1 is left
    // with b.
    const chosen = candidates.find(({ id }) => id === wishes[index]) ?? candidates.at(0);
    if (chosen) taken.add(chosen);
    return { item, candidates, chosen };
  });
}

export function flowerBeds({ cultivation }: You) {
  return (cultivation?.beds ?? []).filter(({ technique }) => technique === "flowers");
}

/**
 * Goes by the order of HEART_FAMILIES; undefined when each of them is in the house.
 */
export function firstFreeFamily(works: readonly HomeWork[]): HeartFamily | undefined {
  return HEART_FAMILIES.find((family) => !works.some((work) => work.family === family));
}

export function workLabel(t: Translate, { family, branch, starter }: HomeWork): string {
  if (branch !== "base") return branchName(t, family, branch);
  const names = { family: heartName(t, family) };
  return starter
    ? t("refit.starterHeart", names, "{{family}} starter")
    : t("refit.addedHeart", names, "{{family}} fitting");
}

interface Option {
  id: string;
  label: string;
}

/**
 * Numbered among the flower beds only, so the number can differ from the bed's place among all
 * beds.
 */
export function flowerBedOptions(t: Translate, you: You): Option[] {
  return flowerBeds(you).map(({ id }, index) => ({
    id,
    label: t("refit.flowerBed", { number: index + 1 }, "Flower bed {{number}}"),
  }));
}

/** What a branch is good for. */
export function branchGoal(t: Translate, family: HeartFamily, branch: HeartBranch): string {
  return branch === "base"
    ? t("refit.oneChannel", {}, "One contribution channel")
    : toldHere(HEART_BRANCH_GOALS[family][branch]);
}

/** What a fitting could use up to leave its base: flower beds, or parts of its main kind. */
export function specialists(t: Translate, family: HeartFamily, you: You): Option[] {
  const item = HEART_PRIMARY_COMPONENT[family];
  if (item === "PLANTER_BED") return flowerBedOptions(t, you);
  const parts = you.homeRefitParts ?? [];
  return usableParts(parts, item).map((part) => ({ id: part.id, label: partName(t, parts, part) }));
}

export function branchPlan(work: HomeWork, branch: HeartBranch, specialistId: string | undefined): RefitPlan {
  // A missing specialist doesn't stop the plan; its field is just left out.
  const isLeaving = work.branch === "base" && branch !== "base";
  return {
    fitting_id: work.id,
    branch,
    ...(isLeaving && specialistId && { specialist_part_id: specialistId }),
  };
}

export function fittingPlan(
  family: HeartFamily,
  site: RefitSite,
  replaced: HomeWork | undefined,
  choices: readonly ComponentChoice[],
  bedId: string | undefined,
): RefitPlan {
  // The place of a component decides its field in the payload, so HEART_COMPONENT_FIELDS has to
  // run parallel to the family's component list. Places without a part are filtered out below and
  // not sent as undefined.
  const components = choices.map(({ chosen }, index) => [HEART_COMPONENT_FIELDS[index], chosen?.id] as const);
  const { x, y, rotation } = site;
  // The flower bed is spread last, so for a planter it wins over a component that has landed in
  // `extra_id`.
  return {
    family,
    site: { x, y, rotation: rotation as 0 | 90 | 180 | 270 },
    ...(replaced && { remove_id: replaced.id }),
    ...Object.fromEntries(components.filter(([, id]) => id)),
    ...(HEART_WORKS[family].planter && bedId && { extra_id: bedId }),
  };
}

/** Where a new fitting would stand, beside the player. */
export function siteFor(game: GameState, replaced: HomeWork | undefined): RefitSite | undefined {
  const { you, worldStructures = [], verticalHome } = game;
  const house = worldStructures.find(({ id }) => id === you.homeLocation?.structureId);
  // Without a position for the player or a house among the structures there is nothing to search
  // around. The shelf answers undefined with a hint where to stand.
  if (!you.worldLocation || !house) return undefined;
  return refitSiteNear({
    house,
    structures: worldStructures,
    owner: you.worldLocation,
    floors: readHouseLayout(verticalHome) ?? undefined,
    replaced: worldStructures.find(({ id }) => id === replaced?.id),
  });
}
