/*
 * Finds the stop that the active chart has reached and describes the walk there. The active entry
 * holds only a plan's id, its revision and an index; the plan turns these into a stop's id, and
 * the known stops supply name and position. A gap anywhere in this chain gives undefined.
 */
import { CHART_STOP_ARRIVAL_RADIUS } from "@brindova/content/game/hearts-charts";
import type { Point } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import type { QuestStepGuidance } from "../../maps/questStep";
import { isInOpenWorld } from "../../scene/whereabouts";

/** The way to the next stop of the trail that the player follows with a chart, if it is one on foot. */
export function resolveChartTrailGuidance(
  game: GameState,
  player: Readonly<Point>,
): QuestStepGuidance | undefined {
  const { chartHouse } = game.you;
  const active = chartHouse?.active;
  if (!chartHouse || !active || !isInOpenWorld(game)) return undefined;
  const plan = chartHouse.plans.find(
    ({ id, revision, available }) => available && id === active.id && revision === active.revision,
  );
  // An index past the last stop finds nothing, which ends in undefined as well.
  const next = plan?.stops[active.index];
  const stop = chartHouse.known.find(({ id }) => id === next?.id);
  if (!stop) return undefined;
  const { name, x, y } = stop;
  const near = Math.hypot(x - player.x, y - player.y) <= CHART_STOP_ARRIVAL_RADIUS;
  const hint = near ? "Check in beside this trail stop." : "Travel to this landmark and check in on foot.";
  return { label: name, hint, mode: "walk", point: { x, y }, near };
}
