import { ROOM_LAYOUT } from "@brindova/content/cabin";
import { nameSpot, nextControls, partName } from "@brindova/content/expeditions/hall-guide";
import { TIDE_LIFT_HEIGHT_M, tideLiftHeightAt } from "@brindova/content/expeditions/observatory-controls";
import {
  BUOY_ASIDE_M,
  ISLE_BEHIND,
  ISLE_NAME_NEAR_M,
  onTurnedBoat,
} from "@brindova/content/expeditions/passage";
import { namedWithinM, nextOnSite } from "@brindova/content/expeditions/site-guide";
import { DOORSTEP, FIRST_APPARATUS, NAME_BEFORE_M, nextApparatus } from "@brindova/content/interiors";
import { nameLinePerM } from "@brindova/content/name-size";
import { MAZE_CELL_SIZE } from "@brindova/content/tunnel-maze/cells";
import { type Point, UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import { planeDistance } from "@brindova/rules/game/tiles";
import { mazeCellCentre } from "@brindova/rules/labyrinth/grid";
import { MAZE_TARGETS } from "@brindova/rules/labyrinth/targets";
import { skiffReturnPoint } from "../frameRecords/cutter";
import type { ObservatoryFrame, Spot } from "../frameTypes";
import { buildObservatoryFrame } from "../observatory/frame";
import { type IdlePart, idleParts } from "../observatory/idleParts";
import { fromObservatoryLocal, OBSERVATORY_ORIGIN, toObservatoryLocal } from "../observatory/space";
import type {
  ActorRenderRecord,
  MazeRenderRecord,
  ObservatoryEncounter,
  ObservatoryRenderRecord,
  PassageRenderRecord,
  TargetRecord,
  WorldRenderState,
} from "../renderState";
import { HOUSE_FLOOR_M, MAZE_FLOOR_M, toHouseMetres } from "../sceneFrame/spaces";
import { type Bounds, type PickRay, rayBoxDistance } from "../windowCoords";
import { houseHead } from "./anchors";
import { at, type PickContext, type PickResult } from "./context";
import { othersOf, pickHostile } from "./creatures";
import { type Name, nameAt, sizeOfName } from "./names";
import { type CameraPose, type PickedSpot, pickProjectedTarget, pointOnRay } from "./projection";
import { distanceToLevel } from "./rays";
import { metresPerPixel } from "./seen";

/** A pointer on the page, the ray through it, and how far one sees, in metres. */
export interface Pointer {
  clientX: number;
  clientY: number;
  ray: PickRay;
  reach: number;
}

/** Aboard the skiff. */
export function pickInPassage(
  { pose, rectangle }: PickContext,
  { targets }: PassageRenderRecord,
  { clientX, clientY, ray, reach }: Pointer,
): PickResult | undefined {
  const meant = <Item>(items: readonly Item[], spotOf: (item: Item) => PickedSpot, missPx?: number) =>
    pickProjectedTarget(items, clientX, clientY, pose, rectangle, spotOf, missPx);
  const home = targets.filter(({ id }) => id === WAY_HOME);
  const target =
    meant(home, (one) => homeWords(one, pose, rectangle.height), EXACT_PX) ??
    meant(isleSigns(targets, pose), ({ spot }) => spot)?.target ??
    targets.find((one) => one.id !== WAY_HOME && meetsIsle(ray, one));
  const distance = distanceToLevel(ray, 0, reach);
  // The top of an isle is seen against the sky.
  if (distance === undefined) return target && { ...at(target), observatoryTarget: target.id };
  const { x, z } = pointOnRay(ray, distance);
  return { wx: x * UNITS_PER_METRE, wy: z * UNITS_PER_METRE, observatoryTarget: target?.id };
}

const WAY_HOME = "skiff-home";
/** The words over the way home keep their size on the screen. */
const HOME_WORDS = { overM: 0.6, halfWidthLines: 4.2 };

/** Nobody wants home who taps the boat, or the isle behind it: only the words are meant. */
function homeWords(
  { x, y }: TargetRecord,
  { px, py, pz, bow = 0 }: CameraPose,
  windowHeightPx: number,
): PickedSpot {
  const boat = { x: x / UNITS_PER_METRE, z: y / UNITS_PER_METRE };
  const way = onTurnedBoat(skiffReturnPoint(x, y), boat, bow);
  const foot = way.y + HOME_WORDS.overM;
  const lineM = nameLinePerM(windowHeightPx) * Math.hypot(way.x - px, foot - py, way.z - pz);
  return { ...way, y: foot, topY: foot + lineM, halfWidthM: HOME_WORDS.halfWidthLines * lineM };
}

/** Just under the name. Below, the boat itself may lie. */
const ISLE_NAME_M = 2.5;

/** The buoy of each isle, and the name where the boat will lie. Names grow with the distance. */
function isleSigns(
  targets: readonly TargetRecord[],
  { px, pz }: CameraPose,
): { target: TargetRecord; spot: PickedSpot }[] {
  const isles = targets.filter(({ id }) => id !== WAY_HOME);
  return isles.flatMap((target) => {
    const buoy = { x: target.x / UNITS_PER_METRE, y: 0.7, z: target.y / UNITS_PER_METRE };
    const grown = Math.max(1, Math.hypot(buoy.x - px, buoy.z - pz) / ISLE_NAME_NEAR_M);
    return [
      { target, spot: { ...buoy, x: buoy.x + BUOY_ASIDE_M } },
      { target, spot: { ...buoy, y: ISLE_NAME_M, topY: 3 + 1.5 * grown, halfWidthM: 3 * grown } },
    ];
  });
}

/** An isle with its trees, and the dome or the temple that rises over them. */
const ISLE_PARTS = [
  { radiusM: 20, topM: 14 },
  { radiusM: 8, topM: 21 },
];

/** Whether there is land of the isle under the pointer, and no water before it. */
function meetsIsle(ray: PickRay, isle: TargetRecord): boolean {
  return ISLE_PARTS.some((part) => meetsPart(ray, isle, part));
}

function meetsPart(
  { origin, direction }: PickRay,
  { x, y }: TargetRecord,
  { radiusM, topM }: (typeof ISLE_PARTS)[number],
): boolean {
  const flat = Math.hypot(direction.x, direction.z);
  const east = x / UNITS_PER_METRE - origin.x;
  const south = (y - ISLE_BEHIND) / UNITS_PER_METRE - origin.z;
  const along = (east * direction.x + south * direction.z) / flat;
  const within = radiusM ** 2 - (east ** 2 + south ** 2 - along ** 2);
  if (!(within > 0) || along <= 0) return false;
  const [nearer, farther] = [-1, 1].map((side) => {
    const distance = Math.max(0, along + side * Math.sqrt(within));
    return origin.y + (direction.y / flat) * distance;
  });
  return Math.max(nearer, farther) >= 0 && Math.min(nearer, farther) <= topM;
}

/** Who points so near to a small control means it, also before a board. */
const EXACT_PX = 8;

/** So far beside what is drawn of a control one still means it. */
const BESIDE_PX = { finger: 12, mouse: 4 };

export function pickInObservatory(
  context: PickContext,
  record: ObservatoryRenderRecord,
  { clientX, clientY, ray, reach }: Pointer,
): PickResult | undefined {
  const { state, pose, rectangle, covers, byFinger } = context;
  const distance = distanceToLevel(ray, OBSERVATORY_ORIGIN.height, reach);
  if (distance === undefined) return undefined;
  const floor = observatoryFloorPoint(ray.origin, ray.direction, distance, record.encounter);
  const frame = buildObservatoryFrame(record);
  const poses = new Map(frame.targets.map((target) => [target.id, target]));
  const bodies = frame.site ? OPEN_BODIES : frame.finale.operated ? RISEN_BODIES : BODIES;
  const meant = <Item>(items: readonly Item[], spotOf: (item: Item) => PickedSpot, missPx?: number) =>
    pickProjectedTarget(items, clientX, clientY, pose, rectangle, spotOf, missPx);
  const bodyOfTarget = ({ id, x, y }: TargetRecord) =>
    bodyOf({ id, pickY: 0.7, pickZ: 0, ...poses.get(id), ...toObservatoryLocal(x, y) }, bodies);
  const result = { wx: clamp(floor.x, 16, 2032), wy: clamp(floor.y, 16, 2032) };
  const self = state.actors.find(({ isSelf, id }) => isSelf || id === state.selfId);
  const feet = self && toObservatoryLocal(self.x, self.y);
  const caption = nameAt(captionsIn(frame, feet), { pose, rectangle, covers }, clientX, clientY);
  if (frame.site) {
    const target =
      meant(record.targets, bodyOfTarget)?.id ??
      caption ??
      record.targets.find((one) => isInRingOf(floor, one))?.id;
    return target ? { ...result, observatoryTarget: target } : (besidesTargets(frame, meant) ?? result);
  }
  const small = record.targets.filter(({ id }) => !isLarge(id));
  const big = record.targets.filter(({ id }) => isLarge(id));
  const boards = record.targets.filter(({ id }) => id.startsWith("clue-"));
  const exact = meant(small, bodyOfTarget, EXACT_PX)?.id ?? caption ?? meant(boards, bodyOfTarget, 0)?.id;
  const drawn = (spot: PickedSpot, missPx: number) => drawnOf(spot, missPx * metresPerPixel(context), pose);
  const missPx = byFinger ? BESIDE_PX.finger : BESIDE_PX.mouse;
  const target = exact ?? meant(small, (one) => drawn(bodyOfTarget(one), missPx), missPx)?.id;
  if (target) return { ...result, observatoryTarget: target };
  const idle = idleParts(frame);
  // Names are drawn over whatever stands behind them.
  const names = namesIn(frame, idle, context).filter(({ part }) => isNamed(part, feet));
  const named = meant(names, ({ spot }) => spot, missPx)?.part;
  const large = named ? undefined : meant(big, bodyOfTarget);
  if (large) return { ...result, observatoryTarget: large.id };
  // With what waits or is done nobody can do anything: the floor beside it is meant.
  const part = named ?? meant(idle, (one) => drawn(bodyOf(one), BESIDE_PX.mouse), BESIDE_PX.mouse);
  if (!part) return result;
  if (poses.has(part.id)) return { ...result, observatoryTarget: part.id };
  return { ...at(fromObservatoryLocal(part.x, part.z)), observatoryPart: part.id };
}

type Meant = <Item>(items: readonly Item[], spotOf: (item: Item) => PickedSpot) => Item | undefined;

/** Under the open sky: a creature that is out, or what can't be used just now. */
function besidesTargets(frame: ObservatoryFrame, meant: Meant): PickResult | undefined {
  const { site, targets, stations } = frame;
  const led = meant(site?.lanterns ?? [], ({ x, z }) => ({ x, y: OBSERVATORY_ORIGIN.height + LANTERN_M, z }));
  const wayOn = led && targets.find(({ id }) => LEADS_ON.exec(id)?.[1] === String(led.index));
  const part = led
    ? stations.find(({ id }) => id === `mooring-${led.index}`)
    : meant(idleParts(frame), (one) => bodyOf(one, OPEN_BODIES));
  if (!part) return undefined;
  const place = at(fromObservatoryLocal(part.x, part.z));
  return wayOn ? { ...place, observatoryTarget: wayOn.id } : { ...place, observatoryPart: part.id };
}

/** So high above the ground a lantern creature floats. */
const LANTERN_M = 1.4;
/** Whoever taps the creature means to lead it on. */
const LEADS_ON = /^(?:guide|mooring)-(\d)/;

/** What has its name over it, next or not. */
const NAMED = /^(?:clue|lever|ratchet|bypass|release|relay|instrument)/;
/** What stands alone or is read is called by its name from afar, and a machine only near its bay. */
const NAMED_AFAR = /^(?:clue|relay|instrument)/;
const AT_THE_BAY_M = 10;

const isNamed = ({ id, x, z }: IdlePart, feet: { x: number; z: number } | undefined): boolean =>
  !feet || NAMED_AFAR.test(id) || Math.hypot(x - feet.x, z - feet.z) < AT_THE_BAY_M;

/** While they are near or chosen, the other controls have their names over them. */
const OVER_OPEN_CONTROL_M = 0.7;

function captionsIn(
  { site, targets, bays, seed, stuck }: ObservatoryFrame,
  feet: { x: number; z: number } | undefined,
): Name<string>[] {
  const next = site ? nextOnSite(site.kind, { seed, targets, stuck }) : [];
  const isShown = ({ id, x, z, selected }: (typeof targets)[number]) =>
    (site || !NAMED.test(id)) &&
    (selected || (feet && Math.hypot(x - feet.x, z - feet.z) < namedWithinM(next.includes(id))));
  return targets.filter(isShown).map((part) => {
    const { id, label, pickY } = part;
    const { x, y, z } = site ? { ...part, y: pickY + OVER_OPEN_CONTROL_M } : nameSpot(part, false, false);
    return {
      text: site ? label : partName(label, bays[Number(id.split("-")[1])]?.name),
      spot: { x, y: OBSERVATORY_ORIGIN.height + y, z },
      withinM: Number.POSITIVE_INFINITY,
      isStrong: part.selected || next.includes(id),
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

/** The ring that marks a thing lies flat around its foot, at times in a shallow pool. */
const RING_M = 1.6;

function isInRingOf(floor: Point, { id, x, y }: TargetRecord): boolean {
  const [, , halfWidthM = 0] = OPEN_BODIES.find(([start]) => id.startsWith(start)) ?? [];
  return planeDistance(floor, { x, y }) <= Math.max(RING_M, halfWidthM) * UNITS_PER_METRE;
}

const isLarge = (id: string) => BODIES.some(([start]) => id.startsWith(start));

/** One also means these by the foot that they stand on. */
const ON_A_FOOT = /^(?:switch|lever|ratchet|relay)-/;
const FOOT_M = 0.3;

/** So far a small control is drawn below the point where one aims, above it, and to either side. */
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
  if (ON_A_FOOT.test(id)) return { ...spot, y: OBSERVATORY_ORIGIN.height + FOOT_M, topY: spot.y };
  const [, topM, halfWidthM] = bodies.find(([start]) => id.startsWith(start)) ?? [];
  if (topM === undefined) return spot;
  const foot = bodies === OPEN_BODIES ? { x, y: OBSERVATORY_ORIGIN.height, z } : spot;
  return { ...foot, topY: OBSERVATORY_ORIGIN.height + topM, halfWidthM };
}

/** Where the ray meets the floor, or the deck of the tide lift while that is raised. */
export function observatoryFloorPoint(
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

export function pickInMaze(
  context: PickContext,
  maze: MazeRenderRecord,
  { clientX, clientY, ray, reach }: Pointer,
): PickResult | undefined {
  const pointAt = (heightM: number): Point | undefined => {
    const distance = distanceToLevel(ray, MAZE_FLOOR_M + heightM, reach);
    if (distance === undefined) return undefined;
    const { x, z } = pointOnRay(ray, distance);
    return {
      x: clamp((x + maze.width) * UNITS_PER_METRE, 0, maze.width * MAZE_CELL_SIZE),
      y: clamp((z + maze.height) * UNITS_PER_METRE, 0, maze.height * MAZE_CELL_SIZE),
    };
  };
  const floor = pointAt(0);
  if (!floor) return undefined;
  const target =
    nearestMazeTarget(maze, floor) ??
    sealLever(maze, pointAt) ??
    ladderOut(maze, pointAt) ??
    lightOfVault(maze, pointAt);
  const hostile = pickHostile(context, maze.critters, maze.runId, clientX, clientY);
  const isHostileMeant = hostile && (!target || target.distance > 8 || hostile.distancePx <= 8);
  if (isHostileMeant) return { ...at(hostile.creature), hostileId: hostile.creature.id };
  return { ...at(floor), mazeTarget: target?.id };
}

/** The knob of a seal's lever, so high above the floor and so far from its middle. */
const KNOB_M = 1;
const KNOB_REACH = 18;

function sealLever(
  { seals }: MazeRenderRecord,
  pointAt: (heightM: number) => Point | undefined,
): { id: string; distance: number } | undefined {
  const point = pointAt(KNOB_M);
  const seal =
    point && seals.find(({ gx, gy }) => planeDistance(point, mazeCellCentre(gx, gy)) <= KNOB_REACH);
  return seal && { id: MAZE_TARGETS.seal(seal.sealId), distance: 0 };
}

/** The ladder out hides the floor behind it, which nobody means who taps a rung. */
const RUNGS_M = [0.9, 1.8, 2.7];
const LADDER_REACH = 20;
/** North of the middle of its cell. */
const LADDER_BEHIND = 12;

function ladderOut(
  { entranceCell }: MazeRenderRecord,
  pointAt: (heightM: number) => Point | undefined,
): { id: string; distance: number } | undefined {
  const { x, y } = mazeCellCentre(entranceCell.gx, entranceCell.gy);
  const foot = { x, y: y - LADDER_BEHIND };
  const isMeant = RUNGS_M.some((heightM) => {
    const point = pointAt(heightM);
    return point && planeDistance(point, foot) <= LADDER_REACH;
  });
  return isMeant ? { id: MAZE_TARGETS.exit, distance: 0 } : undefined;
}

/** It rises over the rock, and has the dark behind it. */
const LIGHT_M = [1, 2, 3, 4, 5, 6, 7, 8, 9];
const LIGHT_REACH = 20;

function lightOfVault(
  { vault }: MazeRenderRecord,
  pointAt: (heightM: number) => Point | undefined,
): { id: string; distance: number } | undefined {
  if (!vault.unlocked || vault.claimed) return undefined;
  const foot = mazeCellCentre(vault.gx, vault.gy);
  const isMeant = LIGHT_M.some((heightM) => {
    const point = pointAt(heightM);
    return point && planeDistance(point, foot) <= LIGHT_REACH;
  });
  return isMeant ? { id: MAZE_TARGETS.vault, distance: 0 } : undefined;
}

function nearestMazeTarget(
  maze: MazeRenderRecord,
  floor: Point,
): { id: string; distance: number } | undefined {
  const { seals, vault, entranceCell } = maze;
  const candidates = [
    ...seals.map((seal) => ({ id: MAZE_TARGETS.seal(seal.sealId), cell: seal, reach: 36 })),
    ...(vault.gx > 0 || vault.gy > 0 ? [{ id: MAZE_TARGETS.vault, cell: vault, reach: 38 }] : []),
    { id: MAZE_TARGETS.exit, cell: entranceCell, reach: 38 },
  ];
  let best: { id: string; distance: number } | undefined;
  for (const { id, cell, reach } of candidates) {
    const middle = (index: number) => (index + 0.5) * MAZE_CELL_SIZE;
    const distance = Math.hypot(middle(cell.gx) - floor.x, middle(cell.gy) - floor.y);
    if (distance <= reach && (!best || distance < best.distance)) best = { id, distance };
  }
  return best;
}

/** Units of a floor: the ground floor is one room, the floors above are built of many. */
const GROUND_FLOOR = { width: 256, height: 192 };
const UPPER_FLOOR = { width: 1280, height: 960 };

export function pickInHouse(
  context: PickContext,
  { clientX, clientY, ray, reach }: Pointer,
): PickResult | undefined {
  const { state, pose, rectangle } = context;
  const distance = distanceToLevel(ray, HOUSE_FLOOR_M, reach);
  if (distance === undefined) return undefined;
  const { x, z } = pointOnRay(ray, distance);
  const floor = state.interiorFloor ? UPPER_FLOOR : GROUND_FLOOR;
  const wx = clamp((x / 10 + 0.5) * GROUND_FLOOR.width, 0, floor.width);
  const wy = clamp((z / 9 + 0.5) * GROUND_FLOOR.height, 0, floor.height);
  const { interiorTargets = [], interiorCompass, interiorFloor } = state;
  const things = interiorCompass && !interiorFloor ? [...interiorTargets, ...AT_WORK] : interiorTargets;
  const next = nextApparatus(interiorTargets);
  const thing = pickProjectedTarget(
    things,
    clientX,
    clientY,
    pose,
    rectangle,
    ({ id, x: east, y: south }) => {
      const spot = { ...toHouseMetres(east, south), y: HOUSE_FLOOR_M + 0.7 };
      if (id === "cabin-starter-board") return { ...spot, halfWidthM: PLAN_HALF_WIDTH_M };
      return { ...spot, topY: HOUSE_FLOOR_M + (id === next?.id ? ARROW_TOP_M : THING_HEIGHT_M) };
    },
  );
  if (thing && AT_WORK.includes(thing)) return { wx, wy, isScenery: true };
  const meant = thing?.id ?? nameAt(namesOnFloor(interiorTargets), { pose, rectangle }, clientX, clientY);
  if (meant) return { wx, wy, interiorTarget: meant };
  const bodies = othersOf(context).flatMap((actor) => bodiesOf(actor, state.actors));
  const person = pickProjectedTarget(bodies, clientX, clientY, pose, rectangle, ({ spot }) => spot);
  if (person) return { wx, wy, actorId: person.id };
  if (idleFurniture(state).some((bounds) => rayBoxDistance(ray, bounds, reach) !== null))
    return { wx, wy, isScenery: true };
  if (isBehindWall(state, x, z)) {
    const piece = FURNITURE_BODIES.find(([, bounds]) => rayBoxDistance(ray, bounds, reach) !== null);
    return piece ? { wx, wy, cabinTarget: piece[0] } : { wx, wy, isOutside: true };
  }
  const isOutside = !state.interiorFloor && z > ROOM_FRONT_M && !isOnDoorstep(x, z);
  return isOutside ? { wx, wy, isOutside: true } : { wx, wy, ...furnitureAt(state, x, z) };
}

/** Whoever points at a wall or a window of a house points past its floor. */
function isBehindWall({ interiorFloor, interiorKind = "CABIN" }: WorldRenderState, x: number, z: number) {
  const isPast = Math.abs(x) > ROOM_SIDE_M || z < -ROOM_FRONT_M;
  return !interiorFloor && interiorKind === "CABIN" && isPast && z <= ROOM_FRONT_M;
}

/** What stands on a ground floor with nothing to do at it. */
function idleFurniture({
  interiorFloor,
  interiorKind = "CABIN",
  interiorStairs = [],
}: WorldRenderState): readonly Bounds[] {
  if (interiorFloor) return [];
  if (interiorKind === "GUILD_CHAPTERHOUSE") return [HEARTH];
  if (interiorKind !== "CABIN") return [];
  // Stairs up take the place of the side table.
  const leadsUp = interiorStairs.some((stair) => stair.x === ROOM_LAYOUT.groundStairLanding.x);
  return leadsUp ? [HEARTH] : [HEARTH, SIDE_TABLE];
}

/** At the back wall, in metres. */
const HEARTH: Bounds = [-0.8, HOUSE_FLOOR_M, -4.5, 1.4, HOUSE_FLOOR_M + 3.3, -3.6];
/** Round, and without chairs. */
const SIDE_TABLE: Bounds = [-0.3, HOUSE_FLOOR_M, -1, 1, HOUSE_FLOOR_M + 0.8, 0.3];

/** From the feet to the name over the head, in metres. */
const PERSON_M = { standing: 2.1, sitting: 1.6, lying: 0.8 };
/** Whoever sits down first takes the first chair. */
const CHAIRS_X = [2.6, 3.75];

/** Where somebody may be drawn in a house: of two who sit, nobody knows here who has which chair. */
function bodiesOf(
  actor: ActorRenderRecord,
  actors: readonly ActorRenderRecord[],
): { id: string; spot: PickedSpot }[] {
  const { id, pose, resting } = actor;
  const foot = houseHead(actor, 0);
  const isLying = pose === "lie" || resting;
  const isSitting = pose === "sit" && !isLying;
  const topY = foot.y + (isLying ? PERSON_M.lying : isSitting ? PERSON_M.sitting : PERSON_M.standing);
  const sitters = actors.filter((one) => one.pose === "sit").length;
  const places = isSitting ? CHAIRS_X.slice(0, sitters) : [foot.x];
  return places.map((x) => ({ id, spot: { ...foot, x, topY } }));
}

function namesOnFloor(things: readonly TargetRecord[]): Name<string>[] {
  return things.map(({ id, label = "", x, y }) => {
    const { x: east, z: south } = toHouseMetres(x, y);
    const spot = { x: east, y: HOUSE_FLOOR_M, z: south + NAME_BEFORE_M };
    return { text: label, spot, withinM: Number.POSITIVE_INFINITY, isStrong: true, meaning: id };
  });
}

/** What a newcomer has brought to work. Nothing is left to do there. */
const AT_WORK: readonly TargetRecord[] = [
  { id: "compass", ...FIRST_APPARATUS.pedestal },
  { id: "relay", ...FIRST_APPARATUS.relay },
];
/** Seen from above, the top of what one works at stands before the furniture behind it. */
const THING_HEIGHT_M = 1.2;
/** An arrow floats over what a newcomer works at next. */
const ARROW_TOP_M = 2.1;
/** Of the desk with the plan of the floors. */
const PLAN_HALF_WIDTH_M = 0.6;
/** The edge of the ground floor over which one looks in. */
const ROOM_FRONT_M = 4.5;
const ROOM_SIDE_M = 5;

/** What stands in a house before its walls. */
// biome-ignore format: a piece a line
const FURNITURE_BODIES: readonly (readonly [NonNullable<PickResult["cabinTarget"]>, Bounds])[] = [
  ["cabinet", [-4.4, HOUSE_FLOOR_M, 0.8,  -3.1, HOUSE_FLOOR_M + 2.4,  3]],
  ["bed",     [-4.3, HOUSE_FLOOR_M, -3.8, -2,   HOUSE_FLOOR_M + 1.25, -0.8]],
  ["table",   [2,    HOUSE_FLOOR_M, -3.4, 4.3,  HOUSE_FLOOR_M + 1.1,  -2]],
];

function isOnDoorstep(x: number, z: number): boolean {
  return z > DOORSTEP.from && z <= DOORSTEP.to && Math.abs(x) < DOORSTEP.halfWidth;
}

type Furniture = Pick<PickResult, "cabinTarget" | "machineId">;

/** The fixed furniture, by metres from the middle of the room. */
function furnitureAt(
  { interiorFloor = 0, interiorKind = "CABIN" }: WorldRenderState,
  x: number,
  z: number,
): Furniture {
  const isWithin = (reach: number, atX: number, atZ: number) => Math.hypot(x - atX, z - atZ) <= reach;
  if (interiorFloor === 0 && isOnDoorstep(x, z)) return { cabinTarget: "door" };
  const oneOf = (left: string, right: string): Furniture => {
    if (isWithin(2.3, -2.5, -1.6)) return { machineId: left };
    return isWithin(2.3, 2.5, -1.6) ? { machineId: right } : {};
  };
  switch (interiorKind) {
    case "WORKSHOP":
      return oneOf("MACHINE_WORKBENCH", "MACHINE_LOOM");
    case "BLACKSMITH":
      return oneOf("MACHINE_FORGE", "MACHINE_OPTICS");
    case "STUDIO_HALL":
      return isWithin(2.5, 0, -1.5) ? { machineId: "MACHINE_DRAFTING" } : {};
    case "CABIN":
      break;
    default:
      return {};
  }
  if (interiorFloor !== 0) return {};
  const isOnBed = x > -6 && x < -1.2 && z > -6 && z < -0.8;
  if (isOnBed || isWithin(2.4, -3.6, -3.5)) return { cabinTarget: "bed" };
  if (isWithin(2.4, -4.2, 2)) return { cabinTarget: "cabinet" };
  return isWithin(2.6, 3.2, -2.5) || isWithin(1.8, 3.2, -0.55) ? { cabinTarget: "table" } : {};
}

function clamp(value: number, lowest: number, highest: number): number {
  return Math.max(lowest, Math.min(highest, value));
}
