import { ROOM_FURNISHINGS, ROOM_LAYOUT, roomGridToPixels } from "@brindova/content/cabin";
import { CABIN_INTERIOR_LAYOUT, INTERIOR_MACHINE_BLOCKS } from "@brindova/content/interiors";
import { MOVER_RADIUS, type Point } from "@brindova/content/world-geography/units";
import { isFinitePoint, moveDistance, type Rect, slideStep } from "../game/tiles";
import { type HouseFurnishing, roomDoorways, type VerticalHomeLayout } from "./rooms";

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
  const rooms = layout.rooms.filter((room) => room.floor === floor);
  const isInRoom = rooms.some((room) =>
    isInside(point, { ...roomGridToPixels(room), width: ROOM_LAYOUT.width, height: ROOM_LAYOUT.height }),
  );
  const isInDoorway = () =>
    rooms
      .flatMap((room) => roomDoorways(room, rooms))
      .some(
        ({ axis, along, coordinate, center }) =>
          Math.abs(point[axis] - coordinate) <= MOVER_RADIUS &&
          Math.abs(point[along] - center) <= DOORWAY_HALF_WIDTH,
      );
  if (!isInRoom && !isInDoorway()) return false;
  return layout.furnishings.every((furnishing) => {
    const room = rooms.find(({ id }) => id === furnishing.moduleId);
    const size = furnishing.floor === floor && room ? blockingSize(furnishing) : undefined;
    if (!room || !size) return true;
    const corner = roomGridToPixels(room);
    const [x, y] = [corner.x + furnishing.x - size.width / 2, corner.y + furnishing.y - size.height / 2];
    return clears(point, { x, y, ...size });
  });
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
