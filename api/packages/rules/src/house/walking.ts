import { ROOM_FURNISHINGS, ROOM_LAYOUT, roomGridToPixels } from "@brindova/content/cabin";
import { CABIN_INTERIOR_LAYOUT, INTERIOR_MACHINE_BLOCKS } from "@brindova/content/interiors";
import { MOVER_RADIUS, type Point } from "@brindova/content/world-geography/units";
import { isFinitePoint, moveDistance, type Rect, slideStep } from "../game/tiles";
import { overlap } from "./removal";
import { type HouseFurnishing, roomDoorways, type SharedEdge, type VerticalHomeLayout } from "./rooms";

/** Where one can stand and walk inside buildings, in interior units. */

const WALKING_SPEED = 96;
const HOUSE_SPEED_CAP = 260;
const DOORWAY_HALF_WIDTH = 24;

/** The single room on the ground floor of a building. */
export function interiorWalkable(point: Readonly<Point>, building = "CABIN"): boolean {
  const { width, height, furniture } = CABIN_INTERIOR_LAYOUT;
  if (!isFinitePoint(point) || !isInside(point, { x: 0, y: 0, width, height })) return false;
  return (INTERIOR_MACHINE_BLOCKS.get(building) ?? furniture).every((piece) => clears(point, piece));
}

export function stepInterior(
  position: Readonly<Point>,
  direction: Readonly<Point>,
  ms: number,
  building = "CABIN",
): Point {
  const distance = moveDistance(position, direction, ms, WALKING_SPEED);
  if (distance === undefined) return { x: position.x, y: position.y };
  return slideStep(position, direction, distance, (point) => interiorWalkable(point, building));
}

export function isWalkableInHouse(
  point: Readonly<Point>,
  floor = 0,
  layout?: VerticalHomeLayout | null,
  building = "CABIN",
): boolean {
  if (floor === 0) return interiorWalkable(point, building);
  if (!layout || !isFinitePoint(point)) return false;
  const space = spacesOf(layout, floor).find((one) => isInside(point, one));
  return space?.blocks.every((block) => clears(point, block)) ?? false;
}

/** Where one can stand on a line from west to east: the whole units of it. */
export interface Stretch {
  from: number;
  to: number;
}

/** The same as asking for each point of the line, and so quick that a whole floor can be searched. */
export function walkableStretches(y: number, floor: number, layout: VerticalHomeLayout): Stretch[] {
  const stretches: Stretch[] = [];
  for (const space of spacesOf(layout, floor)) {
    if (y < space.y + MOVER_RADIUS || y > space.y + space.height - MOVER_RADIUS) continue;
    let free = [{ from: space.x + MOVER_RADIUS, to: space.x + space.width - MOVER_RADIUS }];
    for (const block of space.blocks) {
      const away = y - Math.min(block.y + block.height, Math.max(block.y, y));
      if (Math.abs(away) >= MOVER_RADIUS) continue;
      const reach = Math.sqrt(MOVER_RADIUS ** 2 - away ** 2);
      free = parted(free, Math.floor(block.x - reach), Math.ceil(block.x + block.width + reach));
    }
    stretches.push(...free);
  }
  return stretches;
}

/** Without what lies between two points. */
function parted(stretches: readonly Stretch[], west: number, east: number): Stretch[] {
  const left: Stretch[] = [];
  for (const { from, to } of stretches) {
    if (from <= west) left.push({ from, to: Math.min(to, west) });
    if (to >= east) left.push({ from: Math.max(from, east), to });
  }
  return left;
}

/** A room or a doorway, and the furniture that is in the way there. In interior units. */
interface Space extends Rect {
  blocks: readonly Rect[];
}

const known = new WeakMap<VerticalHomeLayout, Map<number, readonly Space[]>>();

/** Nobody changes a layout in place, so each of its floors is worked out once for all steps. */
function spacesOf(layout: VerticalHomeLayout, floor: number): readonly Space[] {
  const spaces = known.get(layout)?.get(floor);
  if (spaces) return spaces;
  const found = findSpaces(layout, floor);
  known.set(layout, new Map(known.get(layout)).set(floor, found));
  return found;
}

function findSpaces(layout: VerticalHomeLayout, floor: number): Space[] {
  const modules = layout.rooms.filter((room) => room.floor === floor);
  const rooms = modules.map((room) => ({
    ...roomGridToPixels(room),
    width: ROOM_LAYOUT.width,
    height: ROOM_LAYOUT.height,
  }));
  const doorways = modules
    .flatMap((room, index) => roomDoorways(room, modules.slice(index)))
    .map(doorwayRect);
  const blocks = layout.furnishings.flatMap((furnishing) => {
    const room = modules.find(({ id }) => id === furnishing.moduleId);
    const size = furnishing.floor === floor && room ? blockingSize(furnishing) : undefined;
    if (!room || !size) return [];
    const corner = roomGridToPixels(room);
    const [x, y] = [corner.x + furnishing.x - size.width / 2, corner.y + furnishing.y - size.height / 2];
    return [{ x, y, ...size }];
  });
  // Field by field, as a search asks these thousands of times: objects that are all alike are read much faster.
  return [...rooms, ...doorways].map((rect) => ({
    x: rect.x,
    y: rect.y,
    width: rect.width,
    height: rect.height,
    blocks: blocks.filter((block) => overlap(rect, block)),
  }));
}

/** As wide as a walker on either side of the wall. */
function doorwayRect({ axis, coordinate, center }: SharedEdge): Rect {
  const [depth, width] = [2 * MOVER_RADIUS, DOORWAY_HALF_WIDTH + MOVER_RADIUS];
  return axis === "x"
    ? { x: coordinate - depth, y: center - width, width: 2 * depth, height: 2 * width }
    : { x: center - width, y: coordinate - depth, width: 2 * width, height: 2 * depth };
}

export function stepHouseFloor(
  position: Readonly<Point>,
  direction: Readonly<Point>,
  ms: number,
  floor = 0,
  house?: VerticalHomeLayout | null,
  building = "CABIN",
  speed = WALKING_SPEED,
): Point {
  const distance = moveDistance(position, direction, ms, speed, HOUSE_SPEED_CAP);
  if (distance === undefined) return { x: position.x, y: position.y };
  return slideStep(position, direction, distance, (point) =>
    isWalkableInHouse(point, floor, house, building),
  );
}

/** As it is turned; nothing for what lies flat, and for what nobody knows any more. */
function blockingSize({
  templateId,
  rotation,
}: HouseFurnishing): { width: number; height: number } | undefined {
  const known = templateId in ROOM_FURNISHINGS;
  if (!known) return undefined;
  const { width, height, walkable } = ROOM_FURNISHINGS[templateId as keyof typeof ROOM_FURNISHINGS];
  if (walkable) return undefined;
  return rotation % 180 === 0 ? { width, height } : { width: height, height: width };
}

/** With the walker's radius kept from the walls. */
function isInside({ x, y }: Readonly<Point>, rect: Readonly<Rect>): boolean {
  return (
    x >= rect.x + MOVER_RADIUS &&
    y >= rect.y + MOVER_RADIUS &&
    x <= rect.x + rect.width - MOVER_RADIUS &&
    y <= rect.y + rect.height - MOVER_RADIUS
  );
}

function clears({ x, y }: Readonly<Point>, rect: Readonly<Rect>): boolean {
  const dx = x - Math.min(rect.x + rect.width, Math.max(rect.x, x));
  const dy = y - Math.min(rect.y + rect.height, Math.max(rect.y, y));
  return dx * dx + dy * dy >= MOVER_RADIUS * MOVER_RADIUS;
}
