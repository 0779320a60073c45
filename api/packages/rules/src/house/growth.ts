import { HOME_ISLAND_TILES } from "@brindova/content/game/home-island";
import type { Point } from "@brindova/content/world-geography/units";
import type { Rect } from "../game/tiles";
import { exitStairs, floorBefore, roomsOn } from "./floors";
import { overlap } from "./removal";
import { roomsShareEdge, type VerticalHomeLayout } from "./rooms";

/** Where a house can grow. All in cells of its grounds. */

export const ROOM_SIZE = 2;
/** What the ground floor itself covers. */
export const GROUND_FLOOR: Readonly<Rect> = { x: 1, y: 1, width: 3, height: 3 };

export interface RoomPlace extends Point {
  floor: number;
}

export interface StairPlace extends Point {
  fromFloor: number;
  toFloor: number;
  rotation: 0 | 90;
}

const roomAt = ({ x, y }: Point): Rect => ({ x, y, width: ROOM_SIZE, height: ROOM_SIZE });

export function stairAt({ x, y, rotation }: Omit<StairPlace, "fromFloor" | "toFloor">): Rect {
  return rotation === 0 ? { x, y, width: 1, height: 2 } : { x, y, width: 2, height: 1 };
}

/** The cells of a room that nothing below carries yet: there its posts stand. */
export function supportCells(room: Readonly<Rect>): Point[] {
  return cellsOf(room).filter((cell) => !overlap({ ...cell, width: 1, height: 1 }, GROUND_FLOOR));
}

/** A room rests on the floor before it, or joins another of its own floor. Its posts need free ground. */
export function legalRooms(
  home: VerticalHomeLayout,
  floor: number,
  protectedCells: readonly Point[],
): RoomPlace[] {
  const inner = floorBefore(floor);
  const below = inner === 0 ? [GROUND_FLOOR] : roomsOn(home, inner);
  const own = roomsOn(home, floor);
  return cellsOf({ x: 0, y: 0, width: HOME_ISLAND_TILES - 1, height: HOME_ISLAND_TILES - 1 })
    .filter((cell) => {
      const room = roomAt(cell);
      if (own.some((other) => overlap(room, other))) return false;
      const isCarried = below.some((support) => overlap(room, support));
      const isJoined = inner === 0 && own.some((other) => roomsShareEdge(room, other));
      if (own.length > 0 && !own.some((other) => roomsShareEdge(room, other))) return false;
      return (isCarried || isJoined) && !supportCells(room).some((post) => has(protectedCells, post));
    })
    .map((cell) => ({ floor, ...cell }));
}

/**
 * A stair lies within a room of the outer floor, over the inner one. Flights stand one above another: only those between
 * the same floors are in each other's way.
 */
export function legalStairs(home: VerticalHomeLayout, floor: number): StairPlace[] {
  const inner = floorBefore(floor);
  const below = inner === 0 ? [GROUND_FLOOR] : roomsOn(home, inner);
  const flights = exitStairs(home, floor);
  const found = new Map<string, StairPlace>();
  for (const room of roomsOn(home, floor)) {
    for (const rotation of [0, 90] as const) {
      for (const step of [0, 1]) {
        const corner = rotation === 0 ? { x: room.x + step, y: room.y } : { x: room.x, y: room.y + step };
        const stair = stairAt({ ...corner, rotation });
        if (!below.some((support) => overlap(stair, support))) continue;
        if (flights.some((other) => overlap(stair, other))) continue;
        const place = { fromFloor: inner, toFloor: floor, ...corner, rotation };
        found.set(`${corner.x}:${corner.y}:${rotation}`, place);
      }
    }
  }
  return [...found.values()];
}

export function cellsOf({ x, y, width, height }: Readonly<Rect>): Point[] {
  return Array.from({ length: width * height }, (_, index) => ({
    x: x + (index % width),
    y: y + Math.floor(index / width),
  }));
}

const has = (cells: readonly Point[], { x, y }: Point) => cells.some((cell) => cell.x === x && cell.y === y);
