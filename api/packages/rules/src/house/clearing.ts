import { distancesFrom, exitStairs, roomsOn, touchesAny } from "./floors";
import type { DismantleStep } from "./removal";
import type { VerticalHomeLayout } from "./rooms";

/** Later than any room that can be reached. */
const UNREACHED = 99;

/** How a floor and all beyond it is taken down: what stands in the rooms, the rooms from the far end, the stair. */
export function orderedClearSteps(home: VerticalHomeLayout, floor: number): DismantleStep[] {
  return floorsToClear(floor).flatMap((cleared) => stepsOf(home, cleared));
}

function floorsToClear(floor: number): readonly number[] {
  if (Math.abs(floor) === 2) return [floor];
  return Math.abs(floor) === 1 ? [2 * floor, floor] : [2, 1, -2, -1];
}

function stepsOf(home: VerticalHomeLayout, floor: number): DismantleStep[] {
  const furnishings = home.furnishings.filter((furnishing) => furnishing.floor === floor);
  const exits = exitStairs(home, floor);
  const rooms = roomsOn(home, floor);
  const landings = rooms.filter((room) => touchesAny(room, exits));
  const distances = distancesFrom(landings.length > 0 ? landings : rooms.slice(0, 1), rooms);
  const far = (room: (typeof rooms)[number]) => distances.get(room) ?? UNREACHED;
  const ordered = rooms.sort((a, b) => far(b) - far(a) || (a.id < b.id ? 1 : -1));
  return [
    ...furnishings.map(({ id = "" }) => ({ kind: "furnishing" as const, id })),
    ...ordered.map(({ id }) => ({ kind: "room" as const, id })),
    ...exits.map(({ id }) => ({ kind: "stair" as const, id })),
  ];
}
