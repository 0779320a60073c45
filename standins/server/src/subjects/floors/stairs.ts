import { ROOM_LAYOUT, roomGridToPixels } from "@brindova/content/cabin";
import type { Point } from "@brindova/content/world-geography/units";
import type { GameTarget } from "@brindova/protocol/gameState";
import { planeDistance } from "@brindova/rules/game/tiles";
import { exitStairs, stairInnerFloor, stairOuterFloor } from "@brindova/rules/house/floors";
import { type HouseStair, roomForStair } from "@brindova/rules/house/rooms";
import { isWalkableInHouse } from "@brindova/rules/house/walking";
import { Refusal } from "../../refusal";
import { arriveInside, comeOut } from "../../world/aside";
import { type LivePlayer, relocate } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import { target } from "../../world/targets";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import type { Reply } from "../subject";
import { floorsOf, type HouseFloors, houseAround } from "./home";

const REACH = 64;

/** Where a stair ends on one of its floors, in interior units. */
function landing(house: PlacedStructure, stair: HouseStair, floor: number): Point | undefined {
  if (floor === 0) {
    return stairOuterFloor(stair) > 0 ? ROOM_LAYOUT.groundStairLanding : ROOM_LAYOUT.groundBasementLanding;
  }
  const room = roomForStair(stair, floor, floorsOf(house));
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
  return floorsOf(house).stairs.flatMap((stair) => {
    if (stair.fromFloor !== floor && stair.toFloor !== floor) return [];
    const at = landing(house, stair, floor);
    const label = otherEnd(stair, floor) > floor ? "Stairs up" : "Stairs down";
    return at ? [target(`vertical-stair:${stair.id}`, label, at)] : [];
  });
}

export function climb(world: World, player: LivePlayer, stairId: string): Reply {
  const { surface, position } = player.record;
  const house = houseAround(world, player);
  const stair = house && floorsOf(house).stairs.find(({ id }) => id === stairId);
  if (!house || !surface || !stair) throw new Refusal("NOT_FOUND", "Those stairs are gone.", 404);
  const from = landing(house, stair, surface.floor);
  const floor = otherEnd(stair, surface.floor);
  const to = landing(house, stair, floor);
  if (!from || !to || planeDistance(from, position) > REACH) {
    throw new Refusal("OUT_OF_REACH", "Walk up to the stairs.");
  }
  arriveInside(world, player, { ...surface, floor }, to);
  return {};
}

/** Where each player was found free to leave last: on one floor, furnished as it was. */
const lastFree = unsaved((_player: LivePlayer): { floors?: HouseFloors; floor?: number } => ({}));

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
    const canStand = (at: Point) => isWalkableInHouse(at, floor, house?.floors);
    const exits = house ? exitsOf(house, floor) : [];
    const free = lastFree(player);
    const isKnown = free.floors === house?.floors && free.floor === floor;
    if (canStand(position) && (isKnown || leadsTo(exits, position, canStand))) {
      Object.assign(free, { floors: house?.floors, floor });
      continue;
    }
    const place = exits.find(canStand);
    if (place) relocate(player, place, { ...surface, ...place });
    else comeOut(world, player);
  }
}

/** Where the stairs towards the door end on a floor. */
function exitsOf(house: PlacedStructure, floor: number): Point[] {
  return exitStairs(floorsOf(house), floor).flatMap((stair) => landing(house, stair, floor) ?? []);
}

/** In interior units. No piece of furniture is so narrow that one would step across it. */
const STRIDE = 4;
const STEPS = [
  [1, 0],
  [-1, 0],
  [0, 1],
  [0, -1],
];

/** Whether one can walk from a place to within reach of one of the stairs. */
function leadsTo(exits: readonly Point[], start: Point, canStand: (at: Point) => boolean): boolean {
  const places = [{ column: 0, row: 0 }];
  const known = new Set(["0,0"]);
  // The list grows while it is walked through.
  for (const { column, row } of places) {
    const at = { x: start.x + column * STRIDE, y: start.y + row * STRIDE };
    if (!canStand(at)) continue;
    if (exits.some((exit) => planeDistance(exit, at) <= REACH)) return true;
    for (const [dx, dy] of STEPS) {
      const next = { column: column + dx, row: row + dy };
      const key = `${next.column},${next.row}`;
      if (known.has(key)) continue;
      known.add(key);
      places.push(next);
    }
  }
  return false;
}
