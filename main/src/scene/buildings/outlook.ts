import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { wrappedOffset } from "@brindova/rules/game/reach";
import { turnedFootprint, type WorldStructure } from "@brindova/rules/game/structures";
import { siteCenter } from "@brindova/rules/play/sites";
import type { WorldEngine3D } from "../../engine3d/WorldEngine3D";
import type { PlacementPreview } from "../sceneModel";
import { clearView, isTall } from "./clearView";

/** Shows what is being built, and the house that one has just left. */

type Engine = Pick<WorldEngine3D, "followCamera" | "cameraState">;

const STEP = Math.PI / 24;
const STEPS_ROUND = 48;
/** In world units, as all here. About so far from the player the camera stands. */
const CAMERA_AWAY = 360;
/** Further to the side the screen of a phone ends. */
const SCREEN_ASIDE = 116;
/** Nearer to the camera a plan lies under the buttons with which one places it. */
const SCREEN_BELOW = 150;
/** A building hides what stands so near behind it. */
const HIDES = 220;
/** So much further than its sides the corners of a building reach. */
const CORNERS = 1.4;
/** From further round the corner a door is not worth looking at: the cosine of that angle. */
const DOOR_SEEN = 0.87;

/** What is planned, and what may hide it, by their places as seen from the player. */
export interface Outlook {
  plan: Point;
  radius: number;
  buildings: readonly { centre: Point; radius: number }[];
  /** Where the plan has its door, if that is to be seen. */
  door?: Point;
}

const PLAYER: Point = { x: 0, y: 0 };

/**
 * The nearest bearing of the camera from which the plan is well seen, and the player too if that can be. From which side
 * is for the player to choose: whoever is turned round for the sake of a door no longer knows where they are.
 */
export function bearingOn(outlook: Outlook, yaw: number): number {
  const { plan, radius, buildings, door } = outlook;
  const bearings = bearingsFrom(yaw).filter(
    (bearing) =>
      Math.abs(asideOf(plan, bearing)) <= SCREEN_ASIDE - TILE_SIZE / 2 &&
      (!door || isDoorSeen(plan, door, bearing)),
  );
  const isPlanOpen = (bearing: number) => !isHidden(plan, buildings, bearing);
  const isWhole = (bearing: number) =>
    Math.abs(asideOf(plan, bearing)) <= SCREEN_ASIDE - radius &&
    plan.x * Math.sin(bearing) + plan.y * Math.cos(bearing) <= SCREEN_BELOW - radius;
  const isPlayerOpen = (bearing: number) => !isPlayerHidden(outlook, bearing);
  return (
    bearings.find((bearing) => isWhole(bearing) && isPlanOpen(bearing) && isPlayerOpen(bearing)) ??
    bearings.find((bearing) => isWhole(bearing) && isPlanOpen(bearing)) ??
    bearings.find(isPlanOpen) ??
    bearings.find(isWhole) ??
    yaw
  );
}

/** All the way round, the nearest first. */
function bearingsFrom(yaw: number): number[] {
  return Array.from({ length: STEPS_ROUND }, (_, turn) => {
    const steps = turn % 2 === 0 ? -turn / 2 : (turn + 1) / 2;
    return yaw + steps * STEP;
  });
}

function isDoorSeen(house: Point, door: Point, bearing: number): boolean {
  const outward = { x: door.x - house.x, y: door.y - house.y };
  const way = towardsCamera(door, bearing);
  return way.x * outward.x + way.y * outward.y >= DOOR_SEEN * Math.hypot(outward.x, outward.y);
}

function asideOf({ x, y }: Point, yaw: number): number {
  return x * Math.cos(yaw) - y * Math.sin(yaw);
}

export function isPlayerHidden({ plan, radius, buildings }: Outlook, yaw: number): boolean {
  return isHidden(PLAYER, [...buildings, { centre: plan, radius }], yaw);
}

function isHidden(place: Point, buildings: Outlook["buildings"], yaw: number, reach = HIDES): boolean {
  const { x, y } = towardsCamera(place, yaw);
  return buildings.some(({ centre, radius }) => {
    const [east, south] = [centre.x - place.x, centre.y - place.y];
    const along = east * x + south * y;
    return along > 0 && along < reach && Math.abs(east * y - south * x) < radius;
  });
}

function towardsCamera(place: Point, yaw: number): Point {
  const way = { x: Math.sin(yaw) * CAMERA_AWAY - place.x, y: Math.cos(yaw) * CAMERA_AWAY - place.y };
  const length = Math.hypot(way.x, way.y);
  return { x: way.x / length, y: way.y / length };
}

/** What the page plans, and how it wants to see it. */
interface Planning {
  preview?: PlacementPreview | null;
}

/**
 * A plan that has just been chosen is in view at once. From then on the view is the player's own: a tap means the ground
 * that they see, which must not turn away under it.
 */
export function showPlan(
  engine: Pick<Engine, "followCamera">,
  last: { framedPlan?: string },
  { preview }: Planning,
  own: Readonly<Point>,
  structures: readonly WorldStructure[] = [],
): void {
  if (preview?.templateId === last.framedPlan) return;
  last.framedPlan = preview?.templateId;
  if (preview && !preview.movingStructureId) lookAtPlan(engine, own, preview, structures);
}

function lookAtPlan(
  { followCamera }: Pick<Engine, "followCamera">,
  own: Readonly<Point>,
  preview: PlacementPreview,
  structures: readonly WorldStructure[],
): void {
  const bearing = bearingOn(outlookOn(own, preview, structures), followCamera.yaw);
  // Also where it stays as it is: this ends whatever turn was under way.
  followCamera.gaze(aheadOf(bearing), true);
}

export function outlookOn(
  own: Readonly<Point>,
  plan: Pick<WorldStructure, "templateId" | "x" | "y" | "rotation">,
  structures: readonly WorldStructure[],
): Outlook {
  return {
    plan: wrappedOffset(own, siteCenter(plan)),
    radius: radiusOf(plan),
    buildings: buildingsAround(own, structures),
  };
}

function buildingsAround(own: Readonly<Point>, structures: readonly WorldStructure[]): Outlook["buildings"] {
  return structures.filter(isTall).map((structure) => ({
    centre: wrappedOffset(own, siteCenter(structure)),
    radius: radiusOf(structure),
  }));
}

function radiusOf(building: Pick<WorldStructure, "templateId" | "rotation">): number {
  const { width, height } = turnedFootprint(building);
  return (Math.max(width, height) * TILE_SIZE) / 2;
}

/** A door is seen a little from the side, in radians. */
const BESIDE_DOOR = 0.28;

/** For somebody who steps out of a house: from behind their back one would see its roof and not them. */
export function lookAtDoor(
  engine: Engine,
  actorId: string,
  outward: Readonly<Point>,
  own: Readonly<Point>,
  structures: readonly WorldStructure[],
): void {
  const yaw = Math.atan2(outward.x, outward.y) + BESIDE_DOOR;
  turnTo(engine, actorId, aheadOf(clearView(own, structures, yaw, yaw).yaw));
}

/** Call it with every frame outdoors: whoever walks or works beside buildings stays in view. */
export function keepInView(
  { followCamera }: Pick<Engine, "followCamera">,
  own: Readonly<Point>,
  structures: readonly WorldStructure[],
): void {
  followCamera.findClearView = (wanted, present) => clearView(own, structures, wanted, present);
}

/** Where the camera stands when the world opens. */
const FIRST_YAW = Math.PI;
/** So near stands whoever one has come to. */
const COMPANY = 5 * TILE_SIZE;

/** For somebody who comes to a new place: the view stays, or turns as little as it must to show them between the buildings, with whom they are. */
export function lookBetweenBuildings(
  engine: Engine,
  actorId: string,
  own: Readonly<Point>,
  structures: readonly WorldStructure[],
  others: readonly Readonly<Point>[],
): void {
  const company = others
    .map((other) => wrappedOffset(own, other))
    .filter(({ x, y }) => Math.hypot(x, y) <= COMPANY);
  const { active, yaw: before } = engine.followCamera;
  const yaw = openBearing(buildingsAround(own, structures), active ? before : FIRST_YAW, company);
  // Nothing swings behind anybody before there is a view.
  if (!active && yaw === FIRST_YAW) return;
  turnTo(engine, actorId, aheadOf(yaw));
}

function turnTo({ followCamera, cameraState }: Engine, actorId: string, ahead: Readonly<Point>): void {
  // The camera takes up its new subject first, or it would swing behind them afterwards.
  followCamera.track(actorId, 0, false, true, 0, cameraState.perspective);
  // The camera turns to no point at the player's feet: a direction alone is too short.
  followCamera.facePoint(2 * ahead.x, 2 * ahead.y, true, 0);
}

/** The nearest bearing at which no building stands between the camera and the player, nor before the others if that can be. */
export function openBearing(
  buildings: Outlook["buildings"],
  yaw: number,
  company: readonly Point[] = [],
): number {
  const wide = buildings.map(({ centre, radius }) => ({ centre, radius: radius * CORNERS }));
  const isOpen = (place: Point, bearing: number) => !isHidden(place, wide, bearing, CAMERA_AWAY * 1.2);
  const bearings = bearingsFrom(yaw).filter((bearing) => isOpen(PLAYER, bearing));
  return bearings.find((bearing) => company.every((one) => isOpen(one, bearing))) ?? bearings[0] ?? yaw;
}

/** Where a camera with this bearing looks. */
export function aheadOf(yaw: number): Point {
  return { x: -Math.sin(yaw), y: -Math.cos(yaw) };
}
