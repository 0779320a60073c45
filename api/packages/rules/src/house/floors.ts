import type { HouseRoom, HouseStair, VerticalHomeLayout } from "./rooms";
import { roomsShareEdge, touchesRoom } from "./rooms";

/** Floors, seen from the ground: 1 and 2 lead up, -1 and -2 down. */

/** The floor through which one reaches another. */
export function floorBefore(floor: number): number {
  return floor - Math.sign(floor);
}

type Link = Pick<HouseStair, "fromFloor" | "toFloor">;

/** The one of a stair's two floors that is farther from the ground. */
export function stairOuterFloor({ fromFloor, toFloor }: Link): number {
  return Math.abs(toFloor) > Math.abs(fromFloor) ? toFloor : fromFloor;
}

export function stairInnerFloor({ fromFloor, toFloor }: Link): number {
  return Math.abs(toFloor) > Math.abs(fromFloor) ? fromFloor : toFloor;
}

export function roomsOn({ rooms }: Pick<VerticalHomeLayout, "rooms">, floor: number): HouseRoom[] {
  return rooms.filter((room) => room.floor === floor);
}

/** The stairs that lead from a floor back towards the ground. */
export function exitStairs({ stairs }: Pick<VerticalHomeLayout, "stairs">, floor: number): HouseStair[] {
  return stairs.filter((stair) => stairOuterFloor(stair) === floor);
}

/** How many rooms one passes from the seeds to each room; those that cannot be reached are missing. */
export function distancesFrom(
  seeds: readonly HouseRoom[],
  rooms: readonly HouseRoom[],
): Map<HouseRoom, number> {
  const distances = new Map(seeds.map((room) => [room, 0]));
  // A map hands out what is added while it is walked through.
  for (const [room, distance] of distances) {
    for (const other of rooms) {
      if (!distances.has(other) && roomsShareEdge(room, other)) distances.set(other, distance + 1);
    }
  }
  return distances;
}

export function touchesAny(room: HouseRoom, stairs: readonly HouseStair[]): boolean {
  return stairs.some((stair) => touchesRoom(stair, room));
}
