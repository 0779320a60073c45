import { AT_HAND_M, nameSpot, nextControls, partName } from "@brindova/content/expeditions/hall-guide";
import { TIDE_LIFT_HEIGHT_M, tideLiftHeightAt } from "@brindova/content/expeditions/observatory-controls";
import { type Point, UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import { planeDistance } from "@brindova/rules/game/tiles";
import type { ObservatoryFrame, Spot } from "../frameTypes";
import { buildObservatoryFrame } from "../observatory/frame";
import { type IdlePart, idleParts } from "../observatory/idleParts";
import { fromObservatoryLocal, OBSERVATORY_ORIGIN, toObservatoryLocal } from "../observatory/space";
import type { ObservatoryEncounter, ObservatoryRenderRecord, TargetRecord } from "../renderState";
import { clamp } from "../sceneView";
import { at, type PickContext, type PickResult, type Pointer } from "./context";
import { type Name, nameAt, sizeOfName } from "./names";
import { type CameraPose, type PickedSpot, pickProjectedTarget } from "./projection";
import { distanceToLevel } from "./rays";
import { metresPerPixel } from "./seen";

/** Anyone who points so near to a small control means it, also before a board. */
const EXACT_PX = 8;

/** The golden ring around the foot of what is next. */
const MARK_M = 1;

/** How far beside what is drawn of a control one still means it. */
const BESIDE_PX = { finger: 12, mouse: 4 };

/** A pointer in the halls or on an isle of an expedition, and what lies there. */
interface Look {
  context: PickContext;
  frame: ObservatoryFrame;
  /** What can be used. */
  targets: readonly TargetRecord[];
  /** Where the pointer meets the floor. */
  floor: Point;
  /** Where the player stands. */
  feet: Feet | undefined;
  /** The thing whose name the pointer meets. */
  caption: string | undefined;
  meant: Meant;
}

type Feet = ReturnType<typeof toObservatoryLocal>;
type Meant = <Item>(
  items: readonly Item[],
  spotOf: (item: Item) => PickedSpot,
  missPx?: number,
) => Item | undefined;

export function pickInObservatory(
  context: PickContext,
  record: ObservatoryRenderRecord,
  { clientX, clientY, ray, reach }: Pointer,
): PickResult | undefined {
  const { state, pose, rectangle, covers } = context;
  const distance = distanceToLevel(ray, OBSERVATORY_ORIGIN.height, reach);
  if (distance === undefined) return undefined;
  const floor = observatoryFloorPoint(ray.origin, ray.direction, distance, record.encounter);
  const frame = buildObservatoryFrame(record);
  const self = state.actors.find(({ isSelf, id }) => isSelf || id === state.selfId);
  const feet = self && toObservatoryLocal(self.x, self.y);
  const caption = nameAt(captionsIn(frame, feet), { pose, rectangle, covers }, clientX, clientY);
  const meant: Meant = (items, spotOf, missPx) =>
    pickProjectedTarget(items, clientX, clientY, pose, rectangle, spotOf, missPx);
  const look: Look = { context, frame, targets: record.targets, floor, feet, caption, meant };
  const place = { wx: clamp(floor.x, 16, 2032), wy: clamp(floor.y, 16, 2032) };
  return { ...place, ...(frame.site ? pickOnIsle(look) : pickInHall(look)) };
}

/** Under the open sky there is room around each thing. */
function pickOnIsle({ frame, targets, floor, caption, meant }: Look): Partial<PickResult> | undefined {
  const bodyOfTarget = bodiesIn(frame, OPEN_BODIES);
  const body = meant(targets, bodyOfTarget)?.id;
  if (!body && caption) return { observatoryTarget: caption, isName: true };
  const target = body ?? targets.find((one) => isOnFootOf(floor, one))?.id;
  const met = target ? { observatoryTarget: target } : besidesTargets(frame, meant);
  return met && !meant(targets, bodyOfTarget, 0) ? { ...met, isName: true } : met;
}

/** Controls stand close together: the smallest is meant first, then what has a name, then what is large. */
function pickInHall(look: Look): Partial<PickResult> | undefined {
  const { context, frame, targets, feet, caption, meant } = look;
  const bodyOfTarget = bodiesIn(frame, frame.finale.operated ? RISEN_BODIES : BODIES);
  const small = targets.filter(({ id }) => !isLarge(id));
  const boards = targets.filter(({ id }) => id.startsWith("clue-"));
  const control = meant(small, bodyOfTarget, EXACT_PX)?.id;
  if (!control && caption) return { observatoryTarget: caption, isName: true };
  const exact = control ?? meant(boards, bodyOfTarget, 0)?.id;
  const drawn = (spot: PickedSpot, missPx: number) =>
    drawnOf(spot, missPx * metresPerPixel(context), context.pose);
  const missPx = context.byFinger ? BESIDE_PX.finger : BESIDE_PX.mouse;
  const target = exact ?? meant(small, (one) => drawn(bodyOfTarget(one), missPx), missPx)?.id;
  if (target) return { observatoryTarget: target };
  const idle = idleParts(frame);
  // Names are drawn over whatever stands behind them.
  const names = namesIn(frame, idle, context).filter(({ part }) => isNamed(part, feet));
  const named = meant(names, ({ spot }) => spot, missPx)?.part;
  if (named) return { ...meaningOfPart(frame, named), isName: true };
  const large = meant(
    targets.filter(({ id }) => isLarge(id)),
    bodyOfTarget,
  );
  if (large) return { observatoryTarget: large.id };
  // With what waits or is done nobody can do anything: the floor beside it is meant.
  const part = meant(idle, (one) => drawn(bodyOf(one), BESIDE_PX.mouse), BESIDE_PX.mouse);
  return part ? meaningOfPart(frame, part) : markedBy(look, small);
}

function meaningOfPart({ targets }: ObservatoryFrame, { id, x, z }: IdlePart): Partial<PickResult> {
  return targets.some((target) => target.id === id)
    ? { observatoryTarget: id }
    : { ...at(fromObservatoryLocal(x, z)), observatoryPart: id };
}

/** What is next has a ring around its foot, which means it too. */
function markedBy(look: Look, targets: readonly TargetRecord[]): Partial<PickResult> | undefined {
  const { frame, floor } = look;
  const next = nextControls(frame);
  const isMarked = (one: TargetRecord) =>
    next.includes(one.id) && planeDistance(floor, one) <= MARK_M * UNITS_PER_METRE;
  const marked = targets.find(isMarked);
  return marked ? { observatoryTarget: marked.id, isName: true } : emptiedCradle(look);
}

/** Whoever reaches for a coupling that a friend has just taken still means its cradle, which had the ring a moment ago. */
function emptiedCradle({ context, frame, floor }: Look): Partial<PickResult> | undefined {
  const cradle = frame.stations.find(({ id, x, z }) => {
    const carrier = id.startsWith("coupling-") && frame.bays[Number(id.split("-")[1])]?.carrier;
    const isFriends = carrier && carrier !== context.state.selfId;
    return isFriends && planeDistance(floor, fromObservatoryLocal(x, z)) <= MARK_M * UNITS_PER_METRE;
  });
  return cradle && meaningOfPart(frame, cradle);
}

/** Where what can be used is drawn, and how large. */
function bodiesIn(
  { targets }: ObservatoryFrame,
  bodies: typeof BODIES,
): (target: TargetRecord) => PickedSpot {
  const poses = new Map(targets.map((target) => [target.id, target]));
  return ({ id, x, y }) =>
    bodyOf({ id, pickY: 0.7, pickZ: 0, ...poses.get(id), ...toObservatoryLocal(x, y) }, bodies);
}

/** Under the open sky: a creature that is out, or what can't be used just now. */
function besidesTargets(frame: ObservatoryFrame, meant: Meant): PickResult | undefined {
  const { site, targets, stations } = frame;
  const led = meant(site?.lanterns ?? [], ({ x, z }) => ({ x, y: OBSERVATORY_ORIGIN.height + LANTERN_M, z }));
  const wayOn = led && targets.find(({ id }) => LEADS_ON.exec(id)?.[1] === String(led.index));
  const idle = idleParts(frame);
  const part = led
    ? stations.find(({ id }) => id === `mooring-${led.index}`)
    : (meant(idle, (one) => bodyOf(one, OPEN_BODIES)) ??
      (site?.isInBloom ? openFlower(idle, meant) : undefined));
  if (!part) return undefined;
  const place = at(fromObservatoryLocal(part.x, part.z));
  return wayOn ? { ...place, observatoryTarget: wayOn.id } : { ...place, observatoryPart: part.id };
}

/** Open, the Skyflower spreads far over its stem, in metres. */
const PETALS = { lowM: 2.9, topM: 4.1, halfWidthM: 2.4 };

function openFlower(idle: readonly IdlePart[], meant: Meant): IdlePart | undefined {
  const { lowM, topM, halfWidthM } = PETALS;
  const { height } = OBSERVATORY_ORIGIN;
  const flowers = idle.filter(({ id }) => id.startsWith("bloom-"));
  return meant(
    flowers,
    ({ x, z }) => ({ x, y: height + lowM, z, topY: height + topM, halfWidthM }),
    BESIDE_PX.mouse,
  );
}

/** How high above the ground a lantern creature floats. */
const LANTERN_M = 1.4;
/** Whoever taps the creature means to lead it on. */
const LEADS_ON = /^(?:guide|mooring)-(\d)/;

/** What has its name over it, next or not. */
const NAMED = /^(?:clue|lever|ratchet|bypass|release|relay|instrument)/;
/** What stands alone or is read is called by its name from afar, and a machine only near its bay. */
const NAMED_AFAR = /^(?:clue|relay|instrument)/;
const AT_THE_BAY_M = 10;

const isNamed = ({ id, x, z }: IdlePart, feet: Feet | undefined): boolean =>
  !feet || NAMED_AFAR.test(id) || Math.hypot(x - feet.x, z - feet.z) < AT_THE_BAY_M;

/** While they are near or chosen, the other controls have their names over them. */
const OVER_OPEN_CONTROL_M = 0.7;

function captionsIn({ site, targets, bays }: ObservatoryFrame, feet: Feet | undefined): Name<string>[] {
  const isShown = ({ id, x, z, selected }: (typeof targets)[number]) =>
    (site || !NAMED.test(id)) && (selected || (feet && Math.hypot(x - feet.x, z - feet.z) < AT_HAND_M));
  return targets.filter(isShown).map((part) => {
    const { id, label, pickY } = part;
    const { x, y, z } = site ? { ...part, y: pickY + OVER_OPEN_CONTROL_M } : nameSpot(part, false, false);
    return {
      text: site ? label : partName(label, bays[Number(id.split("-")[1])]?.name),
      spot: { x, y: OBSERVATORY_ORIGIN.height + y, z },
      withinM: Number.POSITIVE_INFINITY,
      isStrong: part.selected,
      meaning: id,
    };
  });
}

/** A name counts as the thing that it names. Machines that have done their work have none. */
function namesIn(
  frame: ObservatoryFrame,
  idle: readonly IdlePart[],
  { pose: { px, py, pz }, rectangle }: PickContext,
): { part: IdlePart; spot: PickedSpot }[] {
  const { bays, finale, closed, targets } = frame;
  if (closed) return [];
  const next = nextControls(frame);
  const isDone = (id: string) => (id.endsWith("-final") ? finale : bays[Number(id.split("-")[1])])?.operated;
  return [...targets, ...idle]
    .filter(({ id }) => next.includes(id) || (NAMED.test(id) && !isDone(id)))
    .map((part) => {
      const { x, y, z } = nameSpot(part, next.includes(part.id), finale.operated);
      const lowerEdge = OBSERVATORY_ORIGIN.height + y;
      const away = Math.hypot(x - px, lowerEdge - py, z - pz);
      const { heightM, halfWidthM } = sizeOfName(wordsOver(part, frame), away, rectangle.height);
      return { part, spot: { x, y: lowerEdge, topY: lowerEdge + heightM, z, halfWidthM } };
    });
}

/** As they are set in lines. */
function wordsOver({ id, label = "" }: IdlePart, { bays }: ObservatoryFrame): string {
  if (id.startsWith("relay-")) return label.replace(/ (?=apparatus$)/, "\n");
  const bayName = bays[Number(id.split("-")[1])]?.name;
  const name = partName(label, bayName);
  return id.startsWith("clue-") ? `${bayName}\n${name}` : name;
}

/** What is larger than a finger is met anywhere on it: how far it rises above the floor, and half its width. */
// biome-ignore format: a row a line
const BODIES: readonly (readonly [start: string, topM: number, halfWidthM: number])[] = [
  ["clue-",        2.6, 1.6],
  ["observatory-exit", 0.9, 1.6],
  ["observatory-", 3,   1.2],
  ["instrument",   7,   2.2],
];

/** Its dome has lifted off, and the instrument rises after it. */
const RISEN_BODIES: typeof BODIES = [["instrument", 11.6, 3.2], ...BODIES];

/** The same on the reef and on the terraces, where everything rises from the ground. */
// biome-ignore format: a row a line
const OPEN_BODIES: typeof BODIES = [
  ["socket-",      3.2, 2.2],
  ["shoal-",       3.2, 0.8],
  ["guide-",       2,   1],
  ["mooring-",     1.4, 0.8],
  ["garden-",      2.6, 1.4],
  ["crossing-",    1.8, 0.7],
  ["seed-",        1.3, 0.7],
  ["reveal-",      0.8, 1.5],
  ["plant-",       0.8, 1.5],
  ["bloom-",       3.4, 1.2],
];

/** Pools, beds and rings in the sand lie flat around the middle of a thing. */
function isOnFootOf(floor: Point, { id, x, y }: TargetRecord): boolean {
  const [, , halfWidthM = 0] = OPEN_BODIES.find(([start]) => id.startsWith(start)) ?? [];
  return planeDistance(floor, { x, y }) <= halfWidthM * UNITS_PER_METRE;
}

const isLarge = (id: string) => BODIES.some(([start]) => id.startsWith(start));

/** One also means these by the foot that they stand on. */
const ON_A_FOOT = /^(?:switch|lever|ratchet|relay)-/;
const FOOT_M = 0.3;
/** How far above the point where one aims the star over a switch ends. */
const STAR_M = 0.85;

/** How far a small control is drawn below the point where one aims, above it, and to either side. */
const DRAWN = { belowM: 0.6, aboveM: 0.1, halfWidthM: 0.35 };

function drawnOf(spot: PickedSpot, missPerM: number, { px, py, pz }: CameraPose): PickedSpot {
  const { x, y, z, topY, halfWidthM = DRAWN.halfWidthM } = spot;
  return {
    ...spot,
    y: topY === undefined ? y - DRAWN.belowM : y,
    topY: topY ?? y + DRAWN.aboveM,
    halfWidthM: halfWidthM + missPerM * Math.hypot(x - px, y - py, z - pz),
  };
}

function bodyOf({ id, x, z, pickY, pickZ }: IdlePart, bodies = BODIES): PickedSpot {
  const spot = { x, y: OBSERVATORY_ORIGIN.height + pickY, z: z + pickZ };
  if (ON_A_FOOT.test(id)) {
    const topY = id.startsWith("switch-") ? spot.y + STAR_M : spot.y;
    return { ...spot, y: OBSERVATORY_ORIGIN.height + FOOT_M, topY };
  }
  const [, topM, halfWidthM] = bodies.find(([start]) => id.startsWith(start)) ?? [];
  if (topM === undefined) return spot;
  const foot = bodies === OPEN_BODIES ? { x, y: OBSERVATORY_ORIGIN.height, z } : spot;
  return { ...foot, topY: OBSERVATORY_ORIGIN.height + topM, halfWidthM };
}

/** Where the ray meets the floor, or the deck of the tide lift while that is raised. */
function observatoryFloorPoint(
  camera: Spot,
  direction: Spot,
  distance: number,
  { tideFlow }: Pick<ObservatoryEncounter, "tideFlow">,
): Point {
  const pointAt = (along: number) =>
    fromObservatoryLocal(camera.x + direction.x * along, camera.z + direction.z * along);
  if (tideFlow?.lift === 2) {
    const raised = distance + TIDE_LIFT_HEIGHT_M / direction.y;
    const point = pointAt(raised);
    if (raised > 0 && tideLiftHeightAt(point) > 0) return point;
  }
  return pointAt(distance);
}
