import { makeWay, type SeenText } from "@brindova/content/make-way";
import { BUILDING_NAME, type Cover, nameLinePerM, readableMiddle } from "@brindova/content/name-size";
import { NIBBLER_HOLLOW } from "@brindova/content/tunnel-maze/nibbler-hollow";
import { breakerControlPoints } from "@brindova/rules/creatures/breaker";
import type { Spot } from "../frameTypes";
import type { TargetRecord } from "../renderState";
import { COASTAL_SKIFF } from "../sceneFrame/build";
import { nameplateOf, visualOf } from "../sceneFrame/creatures";
import { toLocalXZ } from "../windowCoords";
import { at, meaningOfNpc, type PickContext, type PickResult, spotAbove } from "./context";
import { spotOnPerson } from "./creatures";
import { projectPoint, viewSlope } from "./projection";
import { isBehindBuilding, workplaceOf } from "./seen";

/** Names hang over people and places: who points at a name means its owner. */

export interface Name<Meaning = PickResult> {
  text: string;
  /** The middle of its lower edge. */
  spot: Spot;
  /** From further away over the ground it is not shown. */
  withinM: number;
  /** It says what can be used: other names make way for it. */
  isStrong?: boolean;
  /** It makes way for all others. */
  isModest?: boolean;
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

interface SeenName<Meaning> extends SeenText {
  awayM: number;
  meaning: Meaning;
}

/** What the nearest name under the pointer means. */
export function nameAt<Meaning>(
  names: readonly Name<Meaning>[],
  { pose, rectangle, covers = [] }: Pick<PickContext, "pose" | "rectangle" | "covers">,
  clientX: number,
  clientY: number,
): Meaning | undefined {
  const seen = names.flatMap((name) => seenName(name, pose, rectangle, covers) ?? []);
  makeWay(seen);
  const [x, up] = [clientX - rectangle.left, rectangle.top - clientY];
  let nearest: SeenName<Meaning> | undefined;
  for (const name of seen) {
    const { left, width, bottom, height, raised, awayM } = name;
    if (raised === null || x < left || x > left + width || awayM >= (nearest?.awayM ?? Infinity)) continue;
    const foot = bottom + raised * height;
    if (up >= foot && up <= foot + height) nearest = name;
  }
  return nearest?.meaning;
}

/** Where a name would stand in the picture by itself, in pixels, if it is shown. */
function seenName<Meaning>(
  { text, spot, withinM, isStrong = false, isModest = false, meaning }: Name<Meaning>,
  pose: PickContext["pose"],
  rectangle: PickContext["rectangle"],
  covers: readonly Cover[],
): SeenName<Meaning> | undefined {
  const point = projectPoint(spot, pose, rectangle.width, rectangle.height);
  const isNear = Math.hypot(spot.x - pose.px, spot.z - pose.pz) <= withinM;
  if (!point || !isNear) return undefined;
  const pxPerM = rectangle.height / (2 * point.depth * viewSlope(pose));
  // Out of view there is none.
  const besidePx = isModest ? BUILDING_NAME.besideM * pxPerM : 0;
  if (point.x < -besidePx || point.x > rectangle.width + besidePx) return undefined;
  const awayM = Math.hypot(spot.x - pose.px, spot.y - pose.py, spot.z - pose.pz);
  const { heightM, halfWidthM } = sizeOfName(text, awayM, rectangle.height);
  const [height, half] = [heightM * pxPerM, halfWidthM * pxPerM];
  const box = { middle: point.x, half, top: point.y - height, bottom: point.y };
  const left = readableMiddle(box, rectangle.width, covers) - half;
  return {
    strong: isStrong,
    modest: isModest,
    distance: point.depth,
    left,
    width: 2 * half,
    bottom: -point.y,
    height,
    raised: 0,
    awayM,
    meaning,
  };
}

/** They hang so many metres over the ground, or over the water. */
const PERSON_UP = 2;
const TARGET_UP = 2.2;
const GATE_UP = 4.1;
const BOAT_UP = 4;
const TRACK_UP = 0.6;
const DRAGON_UP = 3.1;
const CONTROL_UP = 2.8;
const DEN_SIGN_UP = 2;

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
      spot: spotOnPerson(context, actor, PERSON_UP),
      withinM: 32,
      meaning: { ...at(actor), actorId: actor.id },
    })),
    ...worldTargets
      .filter((target) => !target.portal && !isBehindBuilding(context, spotOf(target)))
      .map((target) => ({
        text: target.label ?? "",
        spot: spotOf(target),
        withinM: 60,
        isStrong: true,
        meaning: { ...at(target), worldTarget: target.id },
      })),
    ...structures.map((gate) => ({
      text: gate.waygateName ?? "",
      spot: spotAbove(context, gate, GATE_UP),
      withinM: 30,
      isStrong: true,
      meaning: { ...at(gate), structureId: gate.id },
    })),
    ...structures.map((building) => ({
      text: building.name ?? "",
      spot: spotAbove(context, building, BUILDING_NAME.upM),
      withinM: BUILDING_NAME.withinM,
      isModest: true,
      meaning: workplaceOf(context, building, at(building)),
    })),
    ...npcs.map((dragon) => ({
      text: nameplateOf(dragon),
      spot: spotAbove(context, dragon, dragon.altitudeM + DRAGON_UP * visualOf(dragon).scale),
      withinM: 38,
      isStrong: true,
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
      isStrong: true,
      meaning: { ...at(point), breakerControl: point.control },
    })),
    ...(context.state.coastalEncounter ? [NIBBLER_HOLLOW] : []).map(({ name, safe }) => ({
      text: name,
      spot: spotAbove(context, safe, DEN_SIGN_UP),
      withinM: 60,
      meaning: { ...at(safe), isDenSign: true as const },
    })),
  ].filter(({ text }) => text !== "");
}
