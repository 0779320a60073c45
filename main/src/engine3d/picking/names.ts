import type { Point } from "@brindova/content/world-geography/units";
import { at, type PickContext, type PickResult, spotAbove } from "./context";
import { projectPoint, viewSlope } from "./projection";

/** Names hang over people and places, and are seen through everything: who points at a name means its owner. */

interface Name {
  text: string;
  over: Point;
  /** Of its lower edge above the ground, in metres. */
  upM: number;
  /** From further away it is not shown. */
  withinM: number;
  meaning: PickResult;
}

/** The height of a line, as a share of its distance from the eye, which counts within these bounds. */
const LINE_PER_M = 0.026;
const NEAREST_M = 4;
const FARTHEST_M = 40;
/** Half the width of a letter, as a share of its line. */
const HALF_LETTER = 0.22;

export function pickName(context: PickContext, clientX: number, clientY: number): PickResult | undefined {
  const { pose, rectangle } = context;
  let nearest = Number.POSITIVE_INFINITY;
  let found: PickResult | undefined;
  for (const { text, over, upM, withinM, meaning } of namesIn(context)) {
    const spot = spotAbove(context, over, upM);
    const point = projectPoint(spot, pose, rectangle.width, rectangle.height);
    const away = Math.hypot(spot.x - pose.px, spot.y - pose.py, spot.z - pose.pz);
    if (!point || away > withinM || away >= nearest) continue;
    const lineM = LINE_PER_M * Math.min(FARTHEST_M, Math.max(NEAREST_M, away));
    const linePx = (lineM * rectangle.height) / (2 * point.depth * viewSlope(pose));
    const across = Math.abs(clientX - rectangle.left - point.x);
    const up = point.y - (clientY - rectangle.top);
    if (up < 0 || up > linePx || across > HALF_LETTER * text.length * linePx) continue;
    nearest = away;
    found = meaning;
  }
  return found;
}

function namesIn({ state }: PickContext): Name[] {
  const { actors, selfId, worldTargets = [], structures } = state;
  return [
    ...actors
      .filter(({ id, isSelf }) => !isSelf && id !== selfId)
      .map((actor) => ({
        text: actor.displayName ?? "",
        over: actor,
        upM: 2,
        withinM: 32,
        meaning: { ...at(actor), actorId: actor.id },
      })),
    ...worldTargets
      .filter(({ portal }) => !portal)
      .map((target) => ({
        text: target.label ?? "",
        over: target,
        upM: 2.2,
        withinM: 60,
        meaning: { ...at(target), worldTarget: target.id },
      })),
    ...structures.map((gate) => ({
      text: gate.waygateName ?? "",
      over: gate,
      upM: 4.1,
      withinM: 30,
      meaning: { ...at(gate), structureId: gate.id },
    })),
  ].filter(({ text }) => text !== "");
}
