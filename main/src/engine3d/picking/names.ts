import { nameLinePerM, readableMiddle } from "@brindova/content/name-size";
import { breakerControlPoints } from "@brindova/rules/creatures/breaker";
import type { Spot } from "../frameTypes";
import type { TargetRecord } from "../renderState";
import { COASTAL_SKIFF } from "../sceneFrame/build";
import { nameplateOf, visualOf } from "../sceneFrame/creatures";
import { toLocalXZ } from "../windowCoords";
import { at, meaningOfNpc, type PickContext, type PickResult, spotAbove } from "./context";
import { projectPoint, viewSlope } from "./projection";

/** Names hang over people and places, and are seen through everything: who points at a name means its owner. */

export interface Name<Meaning = PickResult> {
  text: string;
  /** The middle of its lower edge. */
  spot: Spot;
  /** From further away over the ground it is not shown. */
  withinM: number;
  meaning: Meaning;
}

/** The distance from the eye, with which a line grows, counts within these bounds. */
const NEAREST_M = 4;
const FARTHEST_M = 40;
/** Half the width of letters, as a share of a name of one line: the first row that fits. */
// biome-ignore format: a row a line
const HALF_LETTERS: readonly (readonly [letters: RegExp, half: number])[] = [
  [/[\u1100-\uffdc]/,     0.31],
  [/[mwMW@]/,             0.26],
  [/[A-Z]/,               0.22],
  [/[fijlrtI .,:;'’!|-]/, 0.11],
  [/./,                   0.185],
];

export function pickName(context: PickContext, clientX: number, clientY: number): PickResult | undefined {
  return nameAt(namesIn(context), context, clientX, clientY);
}

/** What a name measures in the world, so many metres away from the eye. */
export function sizeOfName(text: string, awayM: number, windowHeightPx: number) {
  const lines = text.split("\n");
  const lineM = nameLinePerM(windowHeightPx) * Math.min(FARTHEST_M, Math.max(NEAREST_M, awayM));
  const halfWidth = Math.max(...lines.map(halfWidthOf));
  return { heightM: lines.length * lineM, halfWidthM: halfWidth * lineM };
}

const halfWidthOf = (line: string): number =>
  Array.from(line, (letter) => HALF_LETTERS.find(([one]) => one.test(letter))?.[1] ?? 0).reduce(
    (sum, half) => sum + half,
    0,
  );

/** What the nearest name under the pointer means. */
export function nameAt<Meaning>(
  names: readonly Name<Meaning>[],
  { pose, rectangle, covers = [] }: Pick<PickContext, "pose" | "rectangle" | "covers">,
  clientX: number,
  clientY: number,
): Meaning | undefined {
  let nearest = Number.POSITIVE_INFINITY;
  let found: Meaning | undefined;
  for (const { text, spot, withinM, meaning } of names) {
    const point = projectPoint(spot, pose, rectangle.width, rectangle.height);
    const away = Math.hypot(spot.x - pose.px, spot.y - pose.py, spot.z - pose.pz);
    const isNear = Math.hypot(spot.x - pose.px, spot.z - pose.pz) <= withinM;
    if (!point || !isNear || away >= nearest) continue;
    const { heightM, halfWidthM } = sizeOfName(text, away, rectangle.height);
    const pxPerM = rectangle.height / (2 * point.depth * viewSlope(pose));
    const [highPx, halfPx] = [heightM * pxPerM, halfWidthM * pxPerM];
    const box = { middle: point.x, half: halfPx, top: point.y - highPx, bottom: point.y };
    const middle = readableMiddle(box, rectangle.width, covers);
    // Out of view there is none.
    const isShown = point.x >= 0 && point.x <= rectangle.width;
    const up = point.y - (clientY - rectangle.top);
    if (!isShown || up < 0 || up > highPx || Math.abs(clientX - rectangle.left - middle) > halfPx) continue;
    nearest = away;
    found = meaning;
  }
  return found;
}

/** They hang so many metres over the ground, or over the water. */
const PERSON_UP = 2;
const TARGET_UP = 2.2;
const GATE_UP = 4.1;
const BOAT_UP = 4;
const TRACK_UP = 0.6;
const DRAGON_UP = 3.1;
const CONTROL_UP = 2.8;

function namesIn(context: PickContext): Name[] {
  const { skiffBerth, origin } = context;
  const { actors, selfId, worldTargets = [], structures, npcs = [], npcSpoor = [], breaker } = context.state;
  const people = actors.filter(({ id, isSelf }) => !isSelf && id !== selfId);
  const spotOf = (target: TargetRecord): Spot =>
    target.id === COASTAL_SKIFF && skiffBerth
      ? { ...toLocalXZ(skiffBerth, origin), y: skiffBerth.waterline + BOAT_UP }
      : spotAbove(context, target, TARGET_UP);
  return [
    ...people.map((actor) => ({
      text: actor.displayName ?? "",
      spot: spotAbove(context, actor, PERSON_UP),
      withinM: 32,
      meaning: { ...at(actor), actorId: actor.id },
    })),
    ...worldTargets
      .filter(({ portal }) => !portal)
      .map((target) => ({
        text: target.label ?? "",
        spot: spotOf(target),
        withinM: 60,
        meaning: { ...at(target), worldTarget: target.id },
      })),
    ...structures.map((gate) => ({
      text: gate.waygateName ?? "",
      spot: spotAbove(context, gate, GATE_UP),
      withinM: 30,
      meaning: { ...at(gate), structureId: gate.id },
    })),
    ...npcs.map((dragon) => ({
      text: nameplateOf(dragon),
      spot: spotAbove(context, dragon, dragon.altitudeM + DRAGON_UP * visualOf(dragon).scale),
      withinM: 38,
      meaning: meaningOfNpc(dragon),
    })),
    ...npcSpoor.map((track) => ({
      text: track.label,
      spot: spotAbove(context, track, TRACK_UP),
      withinM: 16,
      meaning: { ...at(track), spoorId: track.id },
    })),
    ...(breaker ? breakerControlPoints(breaker) : []).map((point) => ({
      text: point.label,
      spot: spotAbove(context, point, CONTROL_UP),
      withinM: 26,
      meaning: { ...at(point), breakerControl: point.control },
    })),
  ].filter(({ text }) => text !== "");
}
