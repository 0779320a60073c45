import type { Point } from "@brindova/content/world-geography/units";
import type { Spot } from "../frameTypes";
import type { PickRay } from "../windowCoords";

/** The view that the renderer drew last. Positions are metres of the frame, the three directions have length 1. */
export interface CameraPose {
  px: number;
  py: number;
  pz: number;
  /** Forward, right and up. */
  fx: number;
  fy: number;
  fz: number;
  rx: number;
  ry: number;
  rz: number;
  ux: number;
  uy: number;
  uz: number;
  /** Vertical, in degrees. */
  fov: number;
  aspect: number;
  /** Of the frame that it drew. */
  sceneSeq: number;
  originSeq: number;
  firstPerson: boolean;
  /** Aboard: how far the boat's bow has turned from north to west, in radians. */
  bow?: number;
  /** What would hide this point from the eye is not drawn. */
  opening?: Spot & { halfWidthM: number };
  /** The canvas's own size while it drew. */
  viewportWidth: number;
  viewportHeight: number;
}

/** Pixels from the viewport's corner, and metres along the view. */
export interface ProjectedPoint extends Point {
  depth: number;
}

/** Where a point lies as the camera sees it, in metres. */
export interface CameraOffsets {
  depth: number;
  right: number;
  up: number;
}

export interface ViewRectangle {
  left: number;
  top: number;
  width: number;
  height: number;
}

const NEAREST_DEPTH = 0.05;

export function cameraOffsets({ x, y, z }: Spot, pose: CameraPose): CameraOffsets {
  const dx = x - pose.px;
  const dy = y - pose.py;
  const dz = z - pose.pz;
  return {
    depth: dx * pose.fx + dy * pose.fy + dz * pose.fz,
    right: dx * pose.rx + dy * pose.ry + dz * pose.rz,
    up: dx * pose.ux + dy * pose.uy + dz * pose.uz,
  };
}

/** Half the height of what is seen at a depth of 1 m; 0 for a pose that shows nothing. */
export function viewSlope({ fov, aspect }: CameraPose): number {
  const slope = fov > 0 && aspect > 0 ? Math.tan((fov * Math.PI) / 360) : 0;
  return slope > 1e-6 ? slope : 0;
}

export function toScreen(
  { right, up }: CameraOffsets,
  depth: number,
  pose: CameraPose,
  width: number,
  height: number,
): Point {
  const reach = depth * viewSlope(pose);
  return { x: (1 + right / (reach * pose.aspect)) * (width / 2), y: (1 - up / reach) * (height / 2) };
}

/** Nothing for a point behind the camera. */
export function projectPoint(
  point: Spot,
  pose: CameraPose,
  width: number,
  height: number,
): ProjectedPoint | undefined {
  if (width <= 0 || height <= 0 || viewSlope(pose) === 0) return undefined;
  const offsets = cameraOffsets(point, pose);
  if (offsets.depth <= NEAREST_DEPTH) return undefined;
  return { ...toScreen(offsets, offsets.depth, pose, width, height), depth: offsets.depth };
}

/** From the camera through a pixel of the page. */
export function rayThrough(
  clientX: number,
  clientY: number,
  pose: CameraPose,
  { left, top, width, height }: ViewRectangle,
): PickRay | undefined {
  if (width <= 0 || height <= 0) return undefined;
  const slope = viewSlope(pose);
  const right = (((clientX - left) / width) * 2 - 1) * slope * pose.aspect;
  const up = -(((clientY - top) / height) * 2 - 1) * slope;
  const x = pose.fx + pose.rx * right + pose.ux * up;
  const y = pose.fy + pose.ry * right + pose.uy * up;
  const z = pose.fz + pose.rz * right + pose.uz * up;
  const length = Math.hypot(x, y, z);
  if (!(length >= 1e-6)) return undefined;
  return {
    origin: { x: pose.px, y: pose.py, z: pose.pz },
    direction: { x: x / length, y: y / length, z: z / length },
  };
}

export function pointOnRay({ origin, direction }: PickRay, distance: number): Spot {
  return {
    x: origin.x + direction.x * distance,
    y: origin.y + direction.y * distance,
    z: origin.z + direction.z * distance,
  };
}

/** A finger's breadth, in pixels. */
export const TOUCH_PX = 24;

export interface PickedSpot extends Spot {
  halfWidthM?: number;
  /** What stands upright is also met between its point and this height. */
  topY?: number;
}

/** Half the width of what has none of its own. */
const SMALL_M = 0.4;

/** The item whose point lies nearest to the pointer, within a finger's breadth or its own half width. None is out of view. */
export function pickProjectedTarget<Item>(
  items: readonly Item[],
  clientX: number,
  clientY: number,
  pose: CameraPose,
  { left, top, width, height }: ViewRectangle,
  pointOf: (item: Item) => PickedSpot,
  missPx = TOUCH_PX,
): Item | undefined {
  let found: Item | undefined;
  let nearest = Number.POSITIVE_INFINITY;
  const slope = viewSlope(pose);
  if (slope === 0) return undefined;
  for (const item of items) {
    const point = pointOf(item);
    const offsets = cameraOffsets(point, pose);
    if (offsets.depth <= 0) continue;
    const screen = toScreen(offsets, offsets.depth, pose, width, height);
    const across = Math.abs(left + screen.x - clientX);
    const above = top + screen.y - clientY;
    const pxPerM = height / (2 * offsets.depth * slope);
    const risesPx = ((point.topY ?? point.y) - point.y) * pose.uy * pxPerM;
    const roundPx = (point.halfWidthM ?? SMALL_M) * pxPerM;
    const isSeen =
      screen.x > -roundPx && screen.x < width + roundPx && screen.y > 0 && screen.y - risesPx < height;
    if (!isSeen) continue;
    const down = Math.max(above - risesPx, -above, 0);
    const distance = Math.hypot(across, down);
    const { halfWidthM } = point;
    const isMet =
      halfWidthM === undefined
        ? distance <= missPx
        : down <= missPx && across <= Math.max(missPx, halfWidthM * pxPerM);
    if (!isMet || distance >= nearest) continue;
    nearest = distance;
    found = item;
  }
  return found;
}
