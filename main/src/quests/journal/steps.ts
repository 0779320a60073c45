import type { PlacedTemplate } from "@brindova/content/machines";
import type { QuestGuidance } from "@brindova/content/quests/types";
import { DRIFTLINE_ANCHOR, type Point } from "@brindova/content/world-geography/units";
import { isStraightWalkable } from "@brindova/rules/game/reach";
import { findShorelineViewPoint } from "@brindova/rules/shoreline";
import type { QuestStepGuidance } from "../../maps/questStep";

const NEAR = 128;

/** What a step is about, when it has no better name. */
export function stepLabel(guidance: QuestGuidance): string {
  if (guidance.mode === "territory") return guidance.areaLabel;
  return "text" in guidance ? "Your next step" : guidance.label;
}

/** Points at a place only when one can walk there in a straight line; otherwise there are words. */
export function stepOnFoot(
  goal: Readonly<Point> | null | undefined,
  from: Readonly<Point>,
  label: string,
  texts: { approach(label: string): string; fallback: string },
): QuestStepGuidance {
  if (!goal || !isStraightWalkable(from, goal)) {
    const way = { label, hint: texts.fallback, mode: "unavailable", point: null, near: false };
    return goal ? { ...way, goal: { x: goal.x, y: goal.y } } : way;
  }
  const near = Math.hypot(goal.x - from.x, goal.y - from.y) <= NEAR;
  const hint = near
    ? `${label} is nearby. Inspect the world, then open your Journal.`
    : texts.approach(label);
  return { label, hint, mode: "walk", point: { x: goal.x, y: goal.y }, near };
}

/** The nearest, and far inland the one where everybody arrives: the story is about that. */
export function shoreToView(from: Readonly<Point>, buildings?: readonly PlacedTemplate[]): Point | undefined {
  return findShorelineViewPoint(from, buildings) ?? findShorelineViewPoint(DRIFTLINE_ANCHOR, buildings);
}

/** One can't record the view from beside the tide line: the arrow stays until one stands there. */
export function stepToShore(way: QuestStepGuidance): QuestStepGuidance {
  return { ...way, near: false };
}

/** Caves are known to everybody: one may tell how far they are even where no straight way leads there. */
export function placeOfCave(cave: Readonly<Point> | null): Point | undefined {
  return cave ? { x: cave.x, y: cave.y } : undefined;
}
