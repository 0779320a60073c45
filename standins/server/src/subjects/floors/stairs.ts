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

const WIDTH = HOME_ISLAND_TILES * ROOM_GRID_CELL.x;
const HEIGHT = HOME_ISLAND_TILES * ROOM_GRID_CELL.y;

const pointAt = ({ x, y }: Point) => y * WIDTH + x;

/** What was found out about a floor serves all who are there, as long as nothing changes. */
const searchedFloor = unsaved((floors: HouseFloors) => remembered((floor: number) => search(floors, floor)));

function hasWayOut(floors: HouseFloors, floor: number, { x, y }: Point): boolean {
  const rows = [Math.floor(y), Math.ceil(y)];
  const around = [Math.floor(x), Math.ceil(x)].flatMap((column) =>
    rows.map((row) => ({ x: column, y: row })),
  );
  return around.some(searchedFloor(floors)(floor));
}

/** Answers whether one can walk from a whole point to within reach of the stairs towards the door. */
function search(floors: HouseFloors, floor: number): (from: Point) => boolean {
  const exits = exitsOf(floors, floor);
  const away = (at: Point) => Math.min(...exits.map((exit) => planeDistance(exit, at)));
  const [SHUT, OPEN] = [1, 2];
  const known = new Uint8Array(WIDTH * HEIGHT);
  return (from) => {
    const way: number[] = [];
    const ahead = [from];
    let isOut = false;
    // Straight towards the stairs and around what is in the way. Whoever is walled in has little room to look through.
    while (!isOut && ahead.length > 0) {
      const at = ahead.pop()!;
      const { x, y } = at;
      const point = pointAt(at);
      isOut = known[point] === OPEN;
      if (known[point]) continue;
      known[point] = SHUT;
      if (!isWalkableInHouse(at, floor, floors)) continue;
      way.push(point);
      isOut = away(at) <= REACH;
      const around = [-1, 1].flatMap((step) => [
        { x: x + step, y },
        { x, y: y + step },
      ]);
      const next = around.filter((one) => known[pointAt(one)] !== SHUT);
      ahead.push(...next.sort((one, other) => away(other) - away(one)));
    }
    if (isOut) for (const point of way) known[point] = OPEN;
    return isOut;
  };
}
