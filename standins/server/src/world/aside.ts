import { isInCaveRock } from "@brindova/content/sea-caves/entrances";
import type { Point } from "@brindova/content/world-geography/units";
import { walkableNear } from "@brindova/rules/game/collision";
import { freeGroundBeside } from "@brindova/rules/game/freeGround";
import { planeDistance } from "@brindova/rules/game/tiles";
import { stepOffSite } from "@brindova/rules/play/sites";
import { freePlace, isOutside, type LivePlayer, outdoorPoint, relocate, takeAshore } from "./players";
import type { PlacedStructure } from "./records";
import type { World } from "./World";

/** Where people are put who cannot stay where they are. */

/** Nearer than this people stand inside each other. */
const ELBOW_ROOM = 28;

export function placeBeside({ structures, players }: World, point: Point): Point {
  const others = [...players.values()].filter(isOutside);
  return freeGroundBeside(structures, point, (place) =>
    others.some(({ record }) => planeDistance(record.position, place) < ELBOW_ROOM),
  );
}

/** Back to where the player left the land, a step beside whoever came back before. */
export function comeAshore(world: World, player: LivePlayer): void {
  takeAshore(player);
  comeOut(world, player);
}

/** Out of a house again, a step beside whoever stands before it already. */
export function comeOut(world: World, player: LivePlayer): void {
  const { x, y } = outdoorPoint(player);
  const isFree = walkableNear(world.structures, { x, y });
  const aside = [1, -1, 2, -2].flatMap((steps) => [
    { x: x + steps * ELBOW_ROOM, y },
    { x, y: y + steps * ELBOW_ROOM },
  ]);
  const others = [...world.players.values()].filter((other) => other !== player && isOutside(other));
  relocate(
    player,
    freePlace(
      [{ x, y }, ...aside.filter((place) => isFree(place) && !isInCaveRock(place))],
      others,
      ELBOW_ROOM,
    ),
  );
}

/** Sets everybody beside a building who stands where it rises. */
export function makeRoomFor(world: World, building: PlacedStructure): void {
  for (const player of world.players.values()) {
    const { record } = player;
    const aside = isOutside(player) && stepOffSite(record.position, building, world.structures);
    if (aside) record.position = aside;
  }
}
