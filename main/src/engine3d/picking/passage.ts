import {
  BUOY_ASIDE_M,
  HOME_WORDS,
  ISLE_BEHIND,
  ISLE_NAME_NEAR_M,
  onTurnedBoat,
} from "@brindova/content/expeditions/passage";
import { UNITS_PER_METRE } from "@brindova/content/world-geography/units";
import { toldHere } from "../../i18n/told";
import { skiffReturnPoint } from "../frameRecords/cutter";
import type { PassageRenderRecord, TargetRecord } from "../renderState";
import type { PickRay } from "../windowCoords";
import { at, type PickContext, type PickResult, type Pointer } from "./context";
import { sizeOfName } from "./names";
import { type CameraPose, type PickedSpot, pickProjectedTarget, pointOnRay } from "./projection";
import { distanceToLevel } from "./rays";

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
    meant(home, (one) => homeWords(one, pose, rectangle.height), WORDS_MISS_PX) ??
    meant(isleSigns(targets, pose), ({ spot }) => spot)?.target ??
    targets.find((one) => one.id !== WAY_HOME && meetsIsle(ray, one));
  const distance = distanceToLevel(ray, 0, reach);
  // The top of an isle is seen against the sky.
  if (distance === undefined) return target && { ...at(target), observatoryTarget: target.id };
  const { x, z } = pointOnRay(ray, distance);
  return { wx: x * UNITS_PER_METRE, wy: z * UNITS_PER_METRE, observatoryTarget: target?.id };
}

const WAY_HOME = "skiff-home";

/** How near to them a finger still means them. */
const WORDS_MISS_PX = 8;

/** Nobody wants home who taps the boat, or the isle behind it: only the words are meant. */
function homeWords(
  { x, y, label = "" }: TargetRecord,
  { px, py, pz, bow = 0 }: CameraPose,
  windowHeightPx: number,
): PickedSpot {
  const boat = { x: x / UNITS_PER_METRE, z: y / UNITS_PER_METRE };
  const stern = skiffReturnPoint(x, y);
  const way = onTurnedBoat({ ...stern, z: stern.z + HOME_WORDS.asternM }, boat, bow);
  const foot = HOME_WORDS.upM;
  const awayM = Math.hypot(way.x - px, foot - py, way.z - pz);
  const { heightM, halfWidthM } = sizeOfName(toldHere(label), awayM, windowHeightPx);
  return { ...way, y: foot, topY: foot + heightM, halfWidthM };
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
