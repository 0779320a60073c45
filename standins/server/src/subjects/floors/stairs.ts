import { ROOM_GRID_CELL, ROOM_LAYOUT, roomGridToPixels } from "@brindova/content/cabin";
import { HOME_ISLAND_TILES } from "@brindova/content/game/home-island";
import type { Point } from "@brindova/content/world-geography/units";
import type { GameTarget } from "@brindova/protocol/gameState";
import { planeDistance } from "@brindova/rules/game/tiles";
import { exitStairs, stairInnerFloor, stairOuterFloor } from "@brindova/rules/house/floors";
import { type HouseStair, roomForStair } from "@brindova/rules/house/rooms";
import { isWalkableInHouse } from "@brindova/rules/house/walking";
import { Refusal } from "../../refusal";
import { arriveInside, comeOut } from "../../world/aside";
import { type LivePlayer, relocate } from "../../world/players";
import { target } from "../../world/targets";
import { remembered, unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import type { Reply } from "../subject";
import { floorsOf, type HouseFloors, houseAround } from "./home";

const REACH = 64;

/** Where a stair ends on one of its floors, in interior units. */
function landing(floors: HouseFloors, stair: HouseStair, floor: number): Point | undefined {
  if (floor === 0) {
    return stairOuterFloor(stair) > 0 ? ROOM_LAYOUT.groundStairLanding : ROOM_LAYOUT.groundBasementLanding;
  }
  const room = roomForStair(stair, floor, floors);
  if (!room) return undefined;
  const corner = roomGridToPixels(room);
  const { x, y } =
    floor === stairOuterFloor(stair) ? ROOM_LAYOUT.upperStairLanding : ROOM_LAYOUT.onwardStairLanding;
  return { x: corner.x + x, y: corner.y + y };
}

const otherEnd = (stair: HouseStair, floor: number) =>
  floor === stairOuterFloor(stair) ? stairInnerFloor(stair) : stairOuterFloor(stair);

export function stairTargets(world: World, player: LivePlayer): GameTarget[] {
  const house = houseAround(world, player);
  const floor = player.record.surface?.floor ?? 0;
  if (!house) return [];
  const floors = floorsOf(house);
  return floors.stairs.flatMap((stair) => {
    if (stair.fromFloor !== floor && stair.toFloor !== floor) return [];
    const at = landing(floors, stair, floor);
    const label = otherEnd(stair, floor) > floor ? "Stairs up" : "Stairs down";
    return at ? [target(`vertical-stair:${stair.id}`, label, at)] : [];
  });
}

export function climb(world: World, player: LivePlayer, stairId: string): Reply {
  const { surface, position } = player.record;
  const house = houseAround(world, player);
  const stair = house && floorsOf(house).stairs.find(({ id }) => id === stairId);
  if (!house || !surface || !stair) throw new Refusal("NOT_FOUND", "Those stairs are gone.", 404);
  const from = landing(floorsOf(house), stair, surface.floor);
  const floor = otherEnd(stair, surface.floor);
  const to = landing(floorsOf(house), stair, floor);
  if (!from || !to || planeDistance(from, position) > REACH) {
    throw new Refusal("OUT_OF_REACH", "Walk up to the stairs.");
  }
  arriveInside(world, player, { ...surface, floor }, to);
  return {};
}

/**
 * Nobody walks out of a desk that was put where they stand, past furniture that walls them in, nor off a floor that was
 * taken down while they were away: they come to the stairs towards the door, or out of the house. Nor is anybody in one
 * that is gone.
 */
export function freeTheStuck(world: World): void {
  for (const player of world.players.values()) {
    const { surface, position } = player.record;
    const house = houseAround(world, player);
    if (surface?.buildingTemplate !== "CABIN" || (house && surface.floor === 0)) continue;
    const { floor } = surface;
    const floors = house?.floors;
    const canStand = (at: Point) => isWalkableInHouse(at, floor, floors);
    if (floors && canStand(position) && hasWayOut(floors, floor, position)) continue;
    const place = floors && exitsOf(floors, floor).find(canStand);
    if (place) relocate(player, place, { ...surface, ...place });
    else comeOut(world, player);
  }
}

/** Where the stairs towards the door end on a floor. */
function exitsOf(floors: HouseFloors, floor: number): Point[] {
  return exitStairs(floors, floor).flatMap((stair) => landing(floors, stair, floor) ?? []);
}

/** In interior units. With the room that a walker takes around it, nothing in a house is so thin. */
const SQUARE = 8;
const WIDTH = HOME_ISLAND_TILES * ROOM_GRID_CELL.x;
const HEIGHT = HOME_ISLAND_TILES * ROOM_GRID_CELL.y;

const pointAt = (x: number, y: number) => y * WIDTH + x;
const squareAt = (x: number, y: number) => Math.floor(y / SQUARE) * (WIDTH / SQUARE) + Math.floor(x / SQUARE);

/** One search serves all who are on a floor, as long as nothing changes there. */
const searchedFloor = unsaved((floors: HouseFloors) => remembered((floor: number) => search(floors, floor)));

function hasWayOut(floors: HouseFloors, floor: number, { x, y }: Point): boolean {
  const rows = [Math.floor(y), Math.ceil(y)];
  const around = [Math.floor(x), Math.ceil(x)].flatMap((column) =>
    rows.map((row) => ({ x: column, y: row })),
  );
  return searchedFloor(floors)(floor)(around);
}

/**
 * Answers whether one can walk from one of some points to within reach of the stairs towards the door. Squares in which
 * nothing stands are gone through first, and only for whoever isn't found there also each point between the furniture.
 */
function search(floors: HouseFloors, floor: number): (places: readonly Point[]) => boolean {
  const canStand = (x: number, y: number) => isWalkableInHouse({ x, y }, floor, floors);
  const isFree = remembered((square: number) => {
    const left = (square * SQUARE) % WIDTH;
    const top = Math.floor((square * SQUARE) / WIDTH) * SQUARE;
    const [right, bottom] = [left + SQUARE - 1, top + SQUARE - 1];
    return canStand(left, top) && canStand(right, top) && canStand(left, bottom) && canStand(right, bottom);
  });
  const squares = new Uint8Array((WIDTH * HEIGHT) / SQUARE ** 2);
  const points = new Set<number>();
  const squaresAhead: Point[] = [];
  const pointsAhead: Point[] = [];

  const look = (x: number, y: number) => {
    const square = squareAt(x, y);
    if (squares[square]) return;
    if (!isFree(square)) {
      pointsAhead.push({ x, y });
      return;
    }
    squares[square] = 1;
    squaresAhead.push({ x: x - (x % SQUARE), y: y - (y % SQUARE) });
  };
  const goOn = () => {
    const corner = squaresAhead.pop();
    if (corner) {
      for (let step = 0; step < SQUARE; step++) {
        look(corner.x - 1, corner.y + step);
        look(corner.x + SQUARE, corner.y + step);
        look(corner.x + step, corner.y - 1);
        look(corner.x + step, corner.y + SQUARE);
      }
      return true;
    }
    const at = pointsAhead.pop();
    if (!at) return false;
    const { x, y } = at;
    if (points.has(pointAt(x, y)) || !canStand(x, y)) return true;
    points.add(pointAt(x, y));
    look(x - 1, y);
    look(x + 1, y);
    look(x, y - 1);
    look(x, y + 1);
    return true;
  };

  for (const exit of exitsOf(floors, floor)) {
    for (let x = Math.ceil(exit.x - REACH); x <= exit.x + REACH; x++) {
      for (let y = Math.ceil(exit.y - REACH); y <= exit.y + REACH; y++) {
        if (planeDistance(exit, { x, y }) <= REACH) look(x, y);
      }
    }
  }
  const isReached = ({ x, y }: Point) => squares[squareAt(x, y)] === 1 || points.has(pointAt(x, y));
  return (places) => {
    while (!places.some(isReached)) if (!goOn()) return false;
    return true;
  };
}
