import { ROOM_GRID_CELL, ROOM_LAYOUT, roomGridToPixels } from "@brindova/content/cabin";
import { HOME_ISLAND_TILES } from "@brindova/content/game/home-island";
import type { Point } from "@brindova/content/world-geography/units";
import type { GameTarget } from "@brindova/protocol/gameState";
import { planeDistance } from "@brindova/rules/game/tiles";
import { exitStairs, stairInnerFloor, stairOuterFloor } from "@brindova/rules/house/floors";
import { type HouseStair, roomForStair } from "@brindova/rules/house/rooms";
import { isWalkableInHouse, type Stretch, walkableStretches } from "@brindova/rules/house/walking";
import { Refusal } from "../../refusal";
import { arriveInside, comeOut } from "../../world/aside";
import { type LivePlayer, relocate } from "../../world/players";
import type { Reply } from "../../world/subject";
import { target } from "../../world/targets";
import { remembered, unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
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

/** Where one can stand on a floor, line by line, and whether one can walk from there to the stairs towards the door. */
type Lines = readonly (readonly (Stretch & { leadsOut: boolean })[])[];

/** One search serves all who are on a floor, as long as nothing changes there. */
const searchedFloor = unsaved((floors: HouseFloors) => remembered((floor: number) => search(floors, floor)));

function hasWayOut(floors: HouseFloors, floor: number, { x, y }: Point): boolean {
  const lines = searchedFloor(floors)(floor);
  return [Math.floor(y), Math.ceil(y)].some((line) =>
    lines[line]?.some(({ from, to, leadsOut }) => leadsOut && from <= Math.ceil(x) && to >= Math.floor(x)),
  );
}

function search(floors: HouseFloors, floor: number): Lines {
  const lines = Array.from({ length: HOME_ISLAND_TILES * ROOM_GRID_CELL.y }, (_, y) =>
    walkableStretches(y, floor, floors).map(({ from, to }) => ({ from, to, y, leadsOut: false })),
  );
  const found: (typeof lines)[number] = [];
  const exits = exitsOf(floors, floor);
  for (const stretch of lines.flat()) {
    const { from, to, y } = stretch;
    const isAtStairs = (exit: Point) =>
      planeDistance(exit, { x: Math.min(to, Math.max(from, exit.x)), y }) <= REACH;
    stretch.leadsOut = exits.some(isAtStairs);
    if (stretch.leadsOut) found.push(stretch);
  }
  // The list grows while it is walked through.
  for (const { from, to, y } of found) {
    for (let line = y - 1; line <= y + 1; line++) {
      for (const next of lines[line] ?? []) {
        if (next.leadsOut || next.from > to || next.to < from) continue;
        next.leadsOut = true;
        found.push(next);
      }
    }
  }
  return lines;
}
