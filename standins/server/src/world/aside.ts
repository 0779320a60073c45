import { findShoreLanding } from "@brindova/content/shorelines";
import { sampleWater } from "@brindova/content/water-immersion";
import type { Point } from "@brindova/content/world-geography/units";
import { structureDoor, walkableNear } from "@brindova/rules/game/collision";
import { buildingOver, ELBOW_ROOM, freeGroundBeside, isInSolid } from "@brindova/rules/game/freeGround";
import { planeDistance } from "@brindova/rules/game/tiles";
import { isWalkableInHouse } from "@brindova/rules/house/walking";
import { stepOffSite } from "@brindova/rules/play/sites";
import {
  areTogether,
  freePlace,
  isOutside,
  type LivePlayer,
  outdoorPoint,
  relocate,
  takeAshore,
} from "./players";
import type { PlacedStructure, PlayerRecord } from "./records";
import type { World } from "./World";

/** Where people are put who cannot stay where they are. */

export function placeBeside({ structures, players }: World, point: Point, first?: number): Point {
  const others = [...players.values()].filter(isOutside);
  const isTaken = (place: Point) =>
    others.some(({ record }) => planeDistance(record.position, place) < ELBOW_ROOM);
  return freeGroundBeside(structures, point, isTaken, first);
}

type Inside = NonNullable<PlayerRecord["surface"]>;

/** Back to where the player left the land, a step beside whoever came back before. */
export function comeAshore(world: World, player: LivePlayer): void {
  takeAshore(player);
  comeOut(world, player);
}

/** In world units, from the door on. */
const STEP_AWAY = 24;

/** A step away from the wall, if there is room: there one is seen whole. */
export function doorstepOf({ structures }: World, house: PlacedStructure): Point {
  const { door, outward } = structureDoor(house);
  const away = { x: door.x + outward.x * STEP_AWAY, y: door.y + outward.y * STEP_AWAY };
  return walkableNear(structures, door)(away) ? away : door;
}

/** From sea. Whoever waded out to their boat comes back to the door of their House, or at least onto the dry beach. */
export function comeHome(world: World, player: LivePlayer): void {
  takeAshore(player);
  const { account, record } = player;
  const home = isWet(record.position) ? world.homeOf(account.id) : undefined;
  const place = home ? doorstepOf(world, home) : record.position;
  arriveAt(world, player, isWet(place) ? findShoreLanding(place) : place);
}

/** Also where the tide comes and goes. */
function isWet({ x, y }: Point): boolean {
  const water = sampleWater(x, y);
  return water.isWet || water.intertidal;
}

/** Out of a house again, a step beside whoever stands before it already. */
export function comeOut(world: World, player: LivePlayer): void {
  arriveAt(world, player, outdoorPoint(player));
}

/** Under the open sky, a step beside whoever stands there already. */
export function arriveAt(world: World, player: LivePlayer, place: Point): void {
  const { structures } = world;
  // Somebody may have built there while the player was away.
  if (isInSolid(structures, place)) {
    relocate(player, placeBeside(world, place));
    return;
  }
  const others = [...world.players.values()].filter((other) => other !== player && isOutside(other));
  const isWalkable = walkableNear(structures, place);
  relocate(
    player,
    placeAmong(others, place, (at) => isWalkable(at) && !isInSolid(structures, at)),
  );
}

/** In a house, on one of its floors. */
export function arriveInside(world: World, player: LivePlayer, inside: Inside, place: Point): void {
  const { structureId, floor, buildingTemplate } = inside;
  const others = [...world.players.values()].filter(({ account, record: { surface } }) => {
    const isThere = surface?.structureId === structureId && surface?.floor === floor;
    return isThere && account !== player.account;
  });
  const layout = world.structure(structureId ?? "")?.floors;
  const free = placeAmong(others, place, (at) => isWalkableInHouse(at, floor, layout, buildingTemplate));
  relocate(player, free, { ...inside, ...free });
}

/** Whoever comes back after a while finds their place built over or taken now and then. */
export function comeBack(world: World, player: LivePlayer): void {
  const building = isOutside(player) && buildingOver(world.structures, player.record.position);
  if (building) makeRoom(world, player, building);
  const { position, surface } = player.record;
  const isTaken = [...world.players.values()].some(
    (other) =>
      other !== player &&
      areTogether(other, player) &&
      planeDistance(other.record.position, position) < ELBOW_ROOM,
  );
  if (!isTaken) return;
  if (surface) arriveInside(world, player, surface, position);
  else if (isOutside(player)) arriveAt(world, player, position);
}

/** A place, or one a step or two beside it where nobody stands. */
function placeAmong(others: readonly LivePlayer[], place: Point, canStand: (place: Point) => boolean): Point {
  const aside = [1, -1, 2, -2].flatMap((steps) => [
    { x: place.x + steps * ELBOW_ROOM, y: place.y },
    { x: place.x, y: place.y + steps * ELBOW_ROOM },
  ]);
  return freePlace([place, ...aside.filter(canStand)], others, ELBOW_ROOM);
}

/** Sets everybody beside a building who stands where it rises. */
export function makeRoomFor(world: World, building: PlacedStructure): void {
  for (const player of world.players.values()) if (isOutside(player)) makeRoom(world, player, building);
}

function makeRoom({ structures }: World, { record }: LivePlayer, building: PlacedStructure): void {
  record.position = stepOffSite(record.position, building, structures) ?? record.position;
}
