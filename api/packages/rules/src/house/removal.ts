/*
 * Decides whether one furnishing, room or stair can go without cutting off or unsupporting what
 * remains on the floors above and below ground. The target is looked up by kind and id, then the
 * stair or room rules run in order and the first broken one gives the reason. Nothing is changed
 * here, so the caller does the removal itself.
 */
import { floorId } from "@brindova/content/cabin";
import { forDevelopers } from "@brindova/content/result";
import { distancesFrom, exitStairs, roomsOn, stairInnerFloor, stairOuterFloor, touchesAny } from "./floors";
import { type HouseRoom, type HouseStair, touchesRoom, type VerticalHomeLayout } from "./rooms";

export interface DismantleStep {
  kind: "furnishing" | "room" | "stair";
  id: string;
}

/** Why a part of a house's floors may not be taken down; nothing when it may. */
export function verticalRemovalBlocker(home: VerticalHomeLayout, target: DismantleStep): string | undefined {
  const isIt = ({ id }: { id?: string }) => id === target.id;
  if (target.kind === "furnishing") {
    return home.furnishings.some(isIt)
      ? undefined
      : forDevelopers("That room furnishing does not exist in this House.");
  }
  if (target.kind === "stair") {
    const stair = home.stairs.find(isIt);
    return stair ? stairBlocker(home, stair) : forDevelopers("That stair link does not exist in this House.");
  }
  const room = home.rooms.find(isIt);
  return room ? roomBlocker(home, room) : forDevelopers("That room module does not exist in this House.");
}

function stairBlocker(home: VerticalHomeLayout, stair: HouseStair): string | undefined {
  const outer = stairOuterFloor(stair);
  const inner = stairInnerFloor(stair);
  const links = ({ fromFloor, toFloor }: HouseStair, floor: number) =>
    fromFloor === floor || toFloor === floor;
  // Compares objects, not ids, so the stair must be the one found in this home.
  const others = home.stairs.filter((other) => other !== stair);
  // A second stair between the same two floors keeps the way open, whatever stands there.
  if (others.some((other) => links(other, outer) && links(other, inner))) return undefined;
  if (roomsOn(home, outer).length > 0) {
    return `Cannot remove the sole exit stair while rooms remain on ${floorId(outer)}.`;
  }
  // Only floors 1 and -1 have a floor beyond them, at twice their number: -1 leads to -2.
  if (Math.abs(outer) !== 1) return undefined;
  const beyond = 2 * outer;
  if (roomsOn(home, beyond).length === 0 && !others.some((other) => links(other, beyond))) return undefined;
  const exit = `${floorId(inner)}↔${floorId(outer)}`;
  return `Cannot remove the ${exit} exit stair while ${floorId(beyond)} structure remains.`;
}

const SUPPORTS: ReadonlyMap<number, string> = new Map([
  [1, "Cannot remove a required floor1 support room while a floor2 room rests above it."],
  [-1, "Cannot remove a required floor-1 support room while a floor-2 basement depends on it."],
]);

function roomBlocker(home: VerticalHomeLayout, room: HouseRoom): string | undefined {
  if (home.furnishings.some(({ moduleId }) => moduleId === room.id)) {
    return "Remove furnishings inside this room before dismantling it.";
  }
  const support = SUPPORTS.get(room.floor);
  // One shared cell with a room on the floor beyond is enough to block the removal.
  if (support && roomsOn(home, 2 * room.floor).some((other) => overlap(room, other))) return support;

  const siblings = roomsOn(home, room.floor).filter((other) => other !== room);
  const onward = home.stairs.filter((stair) => stairInnerFloor(stair) === room.floor);
  // Each stair going onward from this floor needs another room to land in.
  if (onward.some((stair) => !siblings.some((sibling) => touchesRoom(stair, sibling)))) {
    return "Dismantle the connecting upper or deeper stair link before removing its landing room.";
  }
  if (siblings.length === 0) return undefined;
  const exits = exitStairs(home, room.floor);
  // Without an exit stair the first sibling serves as the start, so only the connection among the
  // siblings is tested.
  const seeds =
    exits.length > 0 ? siblings.filter((sibling) => touchesAny(sibling, exits)) : siblings.slice(0, 1);
  if (seeds.length === 0) {
    return "Cannot remove the sole stair landing room while sibling rooms remain on this floor.";
  }
  // With rooms A, B and C in a row and the exit at A, taking B leaves two siblings, of which only
  // A is reached, so B has to stay.
  return distancesFrom(seeds, siblings).size < siblings.length
    ? "Cannot remove a room that bridges another room to its stair exit."
    : undefined;
}

/** Whether two rooms share a cell, on whatever floors they lie. */
export function overlap(a: Omit<HouseRoom, "id" | "floor">, b: Omit<HouseRoom, "id" | "floor">): boolean {
  // Strict comparisons let rooms stand wall to wall: x 0 and x 2, both 2 wide, share no cell, as 2
  // < 2 fails.
  return a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
}
