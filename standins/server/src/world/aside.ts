import { isInCaveRock } from "@brindova/content/sea-caves/entrances";
import type { Point } from "@brindova/content/world-geography/units";
import { walkableNear } from "@brindova/rules/game/collision";
import { stepOffSite } from "@brindova/rules/play/sites";
import { isOutside } from "./players";
import type { PlacedStructure } from "./records";
import type { World } from "./World";

/** Where people are put who cannot stay where they are. */

/** How far from a point one arrives, nearest first, in world units. */
const BESIDE = [44, 72, 110];
const ANGLES = 8;

/** The nearest free ground around a point, or that point where there is none. */
export function placeBeside({ structures }: World, { x, y }: Point): Point {
  const isWalkable = walkableNear(structures, { x, y });
  for (const distance of BESIDE) {
    for (let turn = 0; turn < ANGLES; turn++) {
      // To the south first: there are most doors, and the mouths of caves.
      const angle = Math.PI / 2 + (turn / ANGLES) * 2 * Math.PI;
      const place = { x: x + distance * Math.cos(angle), y: y + distance * Math.sin(angle) };
      if (isWalkable(place) && !isInCaveRock(place)) return place;
    }
  }
  return { x, y };
}

/** Sets everybody beside a building who stands where it rises. */
export function makeRoomFor(world: World, building: PlacedStructure): void {
  for (const player of world.players.values()) {
    const { record } = player;
    const aside = isOutside(player) && stepOffSite(record.position, building, world.structures);
    if (aside) record.position = aside;
  }
}
