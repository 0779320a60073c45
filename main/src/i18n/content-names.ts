// The guide loads this file, with all that it imports and every text named there: `told` would add 100 kB.
import { HEART_FAMILY_POWERS, type HeartFamily } from "@brindova/content/heart-works";
import type { Translate } from "./provider";

/** The name of a piece of content in the player's language; `english` is its name in the content tables. */
export function itemName(t: Translate, id: string, english: string): string {
  return t(`item.${id}`, {}, english);
}

/** A crop is called after its harvest. */
export function cropName(t: Translate, crop: { name: string; harvestItemId: string }): string {
  return itemName(t, crop.harvestItemId, crop.name);
}

/** The English texts hold bare ids for buildings, which nobody should read. */
export function buildingName(t: Translate, id: string, english: string): string {
  const text = t(`building.${id}`, {}, english);
  return text === id ? english : text;
}

export function regionName(t: Translate, id: string, english: string): string {
  return t(`region.${id}`, {}, english);
}

export function machineName(t: Translate, id: string, english: string): string {
  return t(`machine.${id}`, {}, english);
}

export function heartName(t: Translate, family: string): string {
  return t(`heart.${family}`, {}, family);
}

/** "Grove heart · Anchor" */
export function heartTitle(t: Translate, family: HeartFamily): string {
  const names = { family: heartName(t, family), action: powerName(t, family) };
  return t("build.heartAction", names, "{{family}} heart · {{action}}");
}

/** Where a voyage leads, within a sentence. */
export function destinationName(t: Translate, id: string): string {
  return t(`destination.${id}`, {}, id.toLowerCase().replaceAll("_", " "));
}

/** "Grove depth"; only its family, before it has a branch. */
export function branchName(t: Translate, family: string, branch: string | undefined): string {
  const name = heartName(t, family);
  if (branch === "breadth") return t("heart.breadth", { family: name }, "{{family}} breadth");
  return branch === "depth" ? t("heart.depth", { family: name }, "{{family}} depth") : name;
}

/** What a heart of this family does on voyages. */
export function powerName(t: Translate, family: HeartFamily): string {
  return t(`power.${family}`, {}, HEART_FAMILY_POWERS[family]);
}

/** The titles of the first stories are filed under their number. */
export const NUMBERED_STORIES: readonly string[] = [
  "light-to-steer-by",
  "useful-joint",
  "lost-strongbox",
  "closed-sky",
  "tideglow-of-driftline",
];

export function questTitle(t: Translate, id: string, english: string): string {
  return t(questTitleKey(id), {}, english);
}

export function questTitleKey(id: string): string {
  const number = NUMBERED_STORIES.indexOf(id);
  return `quest.title.${number < 0 ? id : number}`;
}
