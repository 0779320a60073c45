import { ROOM_FURNISHINGS, ROOM_LAYOUT, roomGridToPixels } from "@brindova/content/cabin";
import { CABIN_INTERIOR_LAYOUT, INTERIOR_MACHINE_BLOCKS } from "@brindova/content/interiors";
import { MOVER_RADIUS, type Point } from "@brindova/content/world-geography/units";
import { isFinitePoint, moveDistance, type Rect, slideStep } from "../game/tiles";
import { type HouseFurnishing, type HouseRoom, roomDoorways, type VerticalHomeLayout } from "./rooms";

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
  const ground = groundOf(layout, floor);
  const area = areaAt(point, ground.rooms) ?? areaAt(point, doorwaysOf(ground));
  if (!area) return false;
  area.blocks ??= ground.blocks.filter((block) => isNear(block, area));
  return area.blocks.every((block) => clears(point, block));
}

/** One floor of a house, in interior units. What is optional is worked out when somebody comes there. */
interface FloorGround {
  modules: readonly HouseRoom[];
  rooms: readonly Area[];
  doorways?: readonly Area[];
  /** The furniture that is in the way. */
  blocks: readonly Rect[];
}

/** Where the middle of a walker can be: in a room, or in the gap that a doorway leaves in the walls. */
interface Area {
  left: number;
  right: number;
  top: number;
  bottom: number;
  blocks?: readonly Rect[];
}

const grounds = new WeakMap<VerticalHomeLayout, Map<number, FloorGround>>();

/** Nobody changes a layout in place, so each of its floors is worked out once for all steps. */
function groundOf(layout: VerticalHomeLayout, floor: number): FloorGround {
  const known = grounds.get(layout)?.get(floor);
  if (known) return known;
  const ground = newGround(layout, floor);
  grounds.set(layout, new Map(grounds.get(layout)).set(floor, ground));
  return ground;
}

function newGround({ rooms, furnishings }: VerticalHomeLayout, floor: number): FloorGround {
  const modules = rooms.filter((room) => room.floor === floor);
  return {
    modules,
    rooms: modules.map((room) => {
      const { x, y } = roomGridToPixels(room);
      const [right, bottom] = [x + ROOM_LAYOUT.width - MOVER_RADIUS, y + ROOM_LAYOUT.height - MOVER_RADIUS];
      return { left: x + MOVER_RADIUS, right, top: y + MOVER_RADIUS, bottom };
    }),
    blocks: furnishings.flatMap((furnishing) => {
      const size = furnishing.floor === floor ? blockingSize(furnishing) : undefined;
      const room = size && modules.find(({ id }) => id === furnishing.moduleId);
      if (!room) return [];
      const corner = roomGridToPixels(room);
      const [x, y] = [corner.x + furnishing.x - size.width / 2, corner.y + furnishing.y - size.height / 2];
      return [{ x, y, ...size }];
    }),
  };
}

function doorwaysOf(ground: FloorGround): readonly Area[] {
  const { modules } = ground;
  ground.doorways ??= modules
    .flatMap((room, index) => roomDoorways(room, modules.slice(index + 1)))
    .map(({ axis, coordinate, center }) => {
      const across = [coordinate - MOVER_RADIUS, coordinate + MOVER_RADIUS];
      const along = [center - DOORWAY_HALF_WIDTH, center + DOORWAY_HALF_WIDTH];
      const [[left, right], [top, bottom]] = axis === "x" ? [across, along] : [along, across];
      return { left, right, top, bottom };
    });
  return ground.doorways;
}

// Whoever searches a floor asks about thousands of places: hence a plain loop.
function areaAt({ x, y }: Readonly<Point>, areas: readonly Area[]): Area | undefined {
  for (let index = 0; index < areas.length; index++) {
    const area = areas[index];
    if (x >= area.left && x <= area.right && y >= area.top && y <= area.bottom) return area;
  }
  return undefined;
}

/** Whether somebody in an area could touch a piece of furniture. */
function isNear({ x, y, width, height }: Rect, { left, right, top, bottom }: Area): boolean {
  return (
    x < right + MOVER_RADIUS &&
    x + width > left - MOVER_RADIUS &&
    y < bottom + MOVER_RADIUS &&
    y + height > top - MOVER_RADIUS
  );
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
