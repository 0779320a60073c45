import { ROOM_GRID_CELL } from "@brindova/content/cabin";
import type { Point } from "@brindova/content/world-geography/units";
import type { Rect } from "../game/tiles";

/** The rooms above and below a house's ground floor. Rooms and stairs lie on the room grid. */

export interface HouseRoom extends Rect {
  id: string;
  floor: number;
}

export interface HouseStair extends Rect {
  id: string;
  fromFloor: number;
  toFloor: number;
  fromRoomId?: string | null;
  toRoomId?: string | null;
  roomId?: string | null;
}

export interface HouseFurnishing {
  id?: string;
  moduleId: string;
  floor: number;
  templateId: string;
  /** Its centre, in interior units from the room's corner. */
  x: number;
  y: number;
  rotation: number;
}

export interface VerticalHomeLayout {
  rooms: readonly HouseRoom[];
  stairs: readonly HouseStair[];
  furnishings: readonly HouseFurnishing[];
}

/** The wall that two rooms share, in interior units. */
export interface SharedEdge {
  /** Across the wall. */
  axis: "x" | "y";
  along: "x" | "y";
  coordinate: number;
  /** The middle of the stretch that both have. */
  center: number;
}

export function sharedRoomEdge(a: Readonly<Rect>, b: Readonly<Rect>): SharedEdge | undefined {
  return edgeAcross("x", a, b) ?? edgeAcross("y", a, b);
}

export function roomsShareEdge(a: Readonly<Rect>, b: Readonly<Rect>): boolean {
  return sharedRoomEdge(a, b) !== undefined;
}

export function roomDoorways(room: HouseRoom, rooms: readonly HouseRoom[]): SharedEdge[] {
  return rooms
    .filter(({ id, floor }) => id !== room.id && floor === room.floor)
    .flatMap((other) => sharedRoomEdge(room, other) ?? []);
}

/** Whether some cell of a rectangle lies in a room or beside it; a corner does not count. */
export function touchesRoom(rect: Readonly<Rect>, room: Readonly<Rect>): boolean {
  const beyond = (value: number, start: number, size: number) =>
    Math.max(start - value, value - (start + size - 1), 0);
  for (let y = rect.y; y < rect.y + rect.height; y++) {
    for (let x = rect.x; x < rect.x + rect.width; x++) {
      if (beyond(x, room.x, room.width) + beyond(y, room.y, room.height) <= 1) return true;
    }
  }
  return false;
}

export { touchesRoom as roomsTouch };

/** Whether a stair of the first floor up or down goes on to the second. */
export function isDeepStair(
  { fromFloor, toFloor }: Partial<Pick<HouseStair, "fromFloor" | "toFloor">>,
  floor: number,
): boolean {
  if (Math.abs(floor) !== 1 || fromFloor === undefined || toFloor === undefined) return false;
  if (fromFloor !== floor && toFloor !== floor) return false;
  return Math.abs(fromFloor === floor ? toFloor : fromFloor) === 2;
}

/** The room that a stair reaches on a floor: the one it names, else one it touches, else the nearest. */
export function roomForStair(
  stair: HouseStair,
  floor: number,
  layout: Pick<VerticalHomeLayout, "rooms">,
): HouseRoom | undefined {
  if (floor === 0) return undefined;
  const end = floor === stair.fromFloor ? stair.fromRoomId : floor === stair.toFloor ? stair.toRoomId : null;
  const wanted = end ?? stair.roomId;
  const rooms = layout.rooms.filter((room) => room.floor === floor);
  const named = rooms.find(({ id }) => id === wanted);
  if (named || rooms.length === 0) return named;
  const from = inPixels({ x: stair.x + stair.width / 2, y: stair.y + stair.height / 2 });
  const ranked = rooms.map((room) => {
    const centre = inPixels({ x: room.x + 1, y: room.y + 1 });
    const distance = Math.hypot(centre.x - from.x, centre.y - from.y);
    return { room, distance, isBeside: touchesRoom(stair, room) };
  });
  ranked.sort(
    (a, b) =>
      Number(b.isBeside) - Number(a.isBeside) ||
      a.distance - b.distance ||
      (a.room.id < b.room.id ? -1 : Number(a.room.id > b.room.id)),
  );
  return ranked[0].room;
}

function edgeAcross(axis: "x" | "y", a: Readonly<Rect>, b: Readonly<Rect>): SharedEdge | undefined {
  const along = axis === "x" ? "y" : "x";
  const [size, length] = axis === "x" ? (["width", "height"] as const) : (["height", "width"] as const);
  const wall = a[axis] + a[size] === b[axis] ? b[axis] : b[axis] + b[size] === a[axis] ? a[axis] : undefined;
  const start = Math.max(a[along], b[along]);
  const end = Math.min(a[along] + a[length], b[along] + b[length]);
  if (wall === undefined || end <= start) return undefined;
  return {
    axis,
    along,
    coordinate: wall * ROOM_GRID_CELL[axis],
    center: ((start + end) * ROOM_GRID_CELL[along]) / 2,
  };
}

function inPixels({ x, y }: Readonly<Point>): Point {
  return { x: x * ROOM_GRID_CELL.x, y: y * ROOM_GRID_CELL.y };
}
