import type { Point } from "@brindova/content/world-geography/units";
import { clamp } from "../../engine3d/sceneView";
import { type Box, overlaps } from "../frame/boxes";

/** Where the arrows to crew members out of sight belong on the screen's edge. All in pixels. */

export type GroupArrowKind = "waypoint" | "leader" | "tracked" | "member";

export interface GroupArrowTarget extends Point {
  id: string;
  label: string;
  distanceTiles: number;
  kind: GroupArrowKind;
  /** In front of the camera; behind it, less than 0. */
  depth: number;
  rx: number;
  ux: number;
  inView: boolean;
}

export interface GroupArrow extends Point {
  /** Of the first member, after whom the arrow is called. */
  id: string;
  memberIds: string[];
  label: string;
  distanceTiles: number;
  kind: GroupArrowKind;
  angleRad: number;
  count: number;
}

interface ArrowScreen {
  width: number;
  height: number;
  leftHand?: boolean;
  /** The mini-map, which arrows must not cover. */
  mapFrame?: Box | null;
  /** What else lies over the world. */
  cards?: readonly Box[];
}

export const ARROW_CLUSTER_ANGLE = 0.28;
const SMALLEST_SIDE = 120;
const LONGEST_LABEL = 14;
const FIRST: readonly GroupArrowKind[] = ["waypoint", "leader", "tracked", "member"];

const COMPACT = { top: 74, bottom: 154, side: 74, cornerWidth: 116, cornerHeight: 132 };
const ROOMY = { top: 76, bottom: 148, side: 92, cornerWidth: 132, cornerHeight: 148 };

export function placeGroupArrows(targets: readonly GroupArrowTarget[], screen: ArrowScreen): GroupArrow[] {
  const { width, height } = screen;
  if (width < SMALLEST_SIDE || height < SMALLEST_SIDE) return [];
  const aimed = targets
    .filter(({ inView, depth }) => !(inView && depth > 0))
    .map((target) => ({ ...target, angle: angleTo(target, width, height) }))
    .sort((a, b) => FIRST.indexOf(a.kind) - FIRST.indexOf(b.kind) || a.distanceTiles - b.distanceTiles);
  return clustered(aimed).flatMap((cluster) => {
    const [{ id, kind, label, angle }] = cluster;
    const point = pointOnRim(angle, screen);
    if (!point) return [];
    const count = cluster.length;
    const name = label.slice(0, LONGEST_LABEL);
    return {
      id,
      kind,
      count,
      memberIds: cluster.map((target) => target.id),
      label: count > 1 ? `${name} +${count - 1}` : name,
      distanceTiles: Math.min(...cluster.map(({ distanceTiles }) => distanceTiles)),
      x: Math.round(point.x * 10) / 10,
      y: Math.round(point.y * 10) / 10,
      angleRad: angle,
    };
  });
}

/** How far arrows keep from the middle of a place that can be tapped, in pixels. */
const PLACE_PX = { least: 60, most: 135 };

/** What no arrow may cover around a place that reaches so many metres to each side. */
export function boxAround(
  { x, y, depth, rx, ux }: Pick<GroupArrowTarget, "x" | "y" | "depth" | "rx" | "ux">,
  reachM: number,
  { width, height }: ArrowScreen,
): Box[] {
  if (depth <= 0) return [];
  const pxPerM = Math.hypot(x - width / 2, y - height / 2) / Math.max(0.01, Math.hypot(rx, ux));
  const px = clamp(reachM * pxPerM, PLACE_PX.least, PLACE_PX.most);
  return [{ left: x - px, right: x + px, top: y - px, bottom: y + px }];
}

/** How high an arrow is with its name, and how wide for each letter. */
const ARROW_HEIGHT = 54;
const LETTER_WIDTH = 7.5;

/** Moves arrows along the edge, as little as needed, out from under cards and off the names of more important ones. */
export function partArrows(arrows: readonly GroupArrow[], screen: ArrowScreen): GroupArrow[] {
  const rim = rimOf(screen);
  const { cards = [] } = screen;
  const isOpen = (arrow: GroupArrow) =>
    arrow.y >= rim.top &&
    arrow.y <= rim.bottom &&
    clearOfAll(arrow, rim, screen)?.y === arrow.y &&
    !cards.some((card) => overlaps(boxOf(arrow), card));
  const placed: GroupArrow[] = [];
  for (const arrow of arrows) {
    const free = [0, -1, 1, -2, 2, -3, 3]
      .map((steps) => ({ ...arrow, y: arrow.y + steps * ARROW_HEIGHT }))
      .find((moved) => isOpen(moved) && !placed.some((other) => overlaps(boxOf(moved), boxOf(other))));
    placed.push(free ?? arrow);
  }
  return placed;
}

function boxOf({ x, y, label, distanceTiles }: GroupArrow): Box {
  const width = `★ ${label} ${distanceTiles}t`.length * LETTER_WIDTH + 18;
  return {
    left: x - width / 2,
    right: x + width / 2,
    top: y - ARROW_HEIGHT / 2,
    bottom: y + ARROW_HEIGHT / 2,
  };
}

type AimedTarget = GroupArrowTarget & { angle: number };

/** For what is beside or behind the camera the arrow is at the bottom, on its own side. */
function angleTo({ x, y, depth, rx, ux }: GroupArrowTarget, width: number, height: number): number {
  const ahead = depth > 0.05;
  const dx = ahead ? x - width / 2 : rx;
  const dy = ahead ? y - height / 2 : Math.max(Math.abs(ux), Math.hypot(rx, ux) * 0.45 + 0.1);
  return Math.hypot(dx, dy) < 0.0001 ? Math.PI / 2 : Math.atan2(dy, dx);
}

/** Only plain members share an arrow, with those whose arrows would nearly cover theirs. */
function clustered(targets: readonly AimedTarget[]): AimedTarget[][] {
  const clusters: AimedTarget[][] = [];
  for (const target of targets) {
    const near =
      target.kind === "member" &&
      clusters.find(
        ([first]) => first.kind === "member" && angleGap(first.angle, target.angle) <= ARROW_CLUSTER_ANGLE,
      );
    if (near) near.push(target);
    else clusters.push([target]);
  }
  return clusters;
}

function angleGap(a: number, b: number): number {
  const gap = Math.abs(a - b) % (2 * Math.PI);
  return Math.min(gap, 2 * Math.PI - gap);
}

const marginsOf = ({ width }: ArrowScreen) => (width <= 640 ? COMPACT : ROOMY);

function rimOf(screen: ArrowScreen): Box {
  const { top, bottom, side } = marginsOf(screen);
  return {
    left: side,
    right: Math.max(side + 10, screen.width - side),
    top,
    bottom: Math.max(top + 10, screen.height - bottom),
  };
}

function pointOnRim(angle: number, screen: ArrowScreen): Point | null {
  const rim = rimOf(screen);
  return clearOfAll(rayEnd(angle, rim, screen.width / 2, screen.height / 2), rim, screen);
}

function clearOfAll(from: Point, rim: Box, screen: ArrowScreen): Point | null {
  const { width, leftHand = false, mapFrame } = screen;
  const point = clearOfCorner(from, rim, marginsOf(screen), width, leftHand);
  return mapFrame ? clearOfMap(point, rim, mapFrame) : point;
}

function rayEnd(angle: number, rim: Box, cx: number, cy: number): Point {
  const cos = Math.cos(angle);
  const sin = Math.sin(angle);
  const nearest = Math.min(
    cos > 0.00001 ? (rim.right - cx) / cos : Number.POSITIVE_INFINITY,
    cos < -0.00001 ? (rim.left - cx) / cos : Number.POSITIVE_INFINITY,
    sin > 0.00001 ? (rim.bottom - cy) / sin : Number.POSITIVE_INFINITY,
    sin < -0.00001 ? (rim.top - cy) / sin : Number.POSITIVE_INFINITY,
  );
  const isUsable = Number.isFinite(nearest) && nearest >= 0;
  const distance = isUsable ? nearest : Math.min(rim.right - cx, rim.bottom - cy);
  return {
    x: clamp(cx + cos * distance, rim.left, rim.right),
    y: clamp(cy + sin * distance, rim.top, rim.bottom),
  };
}

/** The mini-map and what stands under it keep one upper corner for themselves. */
function clearOfCorner(
  point: Point,
  rim: Box,
  { cornerWidth, cornerHeight }: typeof ROOMY,
  width: number,
  leftHand: boolean,
): Point {
  const fromSide = leftHand ? width - point.x : point.x;
  if (fromSide >= cornerWidth || point.y >= cornerHeight) return point;
  if (point.y > 0.8 * fromSide) return { x: point.x, y: Math.min(rim.bottom, cornerHeight + 8) };
  const x = leftHand ? width - cornerWidth - 8 : cornerWidth + 8;
  return { x: clamp(x, rim.left, rim.right), y: point.y };
}

function clearOfMap(point: Point, rim: Box, map: Box): Point | null {
  const isBeside = point.x < map.left - 80 || point.x > map.right + 80;
  if (isBeside || point.y < map.top - 20 || point.y > map.bottom + 20) return point;
  const y = map.bottom + 20;
  return y > rim.bottom ? null : { x: point.x, y };
}
