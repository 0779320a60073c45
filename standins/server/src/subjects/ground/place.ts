import { resourceNodesAround } from "@brindova/content/resource-nodes";
import { sceneryInBounds } from "@brindova/content/scenery/index";
import type { Point } from "@brindova/content/world-geography/units";
import { walkableNear } from "@brindova/rules/game/collision";
import { isInSolid } from "@brindova/rules/game/freeGround";
import { planeDistance } from "@brindova/rules/game/tiles";
import { isClearOfScenery } from "@brindova/rules/locomotion/scenery-guards";
import { type GroundGoods, groundName } from "@brindova/rules/play/ground";
import { isOutside, type LivePlayer } from "../../world/players";
import type { World } from "../../world/World";

/** An arm and a step away, in world units: clear of whoever drops it, and in reach of a friend beside them. */
const AWAY = 40;
/** In twelfths of a turn from where the player looks. Straight ahead one's own back hides it. */
const TURNS = [1, -1, 2, -2, 3, -3, 4, -4, 5, -5, 6, 0];
/** Between what lies there and a bush, a person or another thing. */
const APART = 20;
/** From rocks and trees, best first: whoever looks over them sees only what lies further behind. */
const OPEN_M = [3, 2, 1];

/** Where a friend sees and clicks what a player drops: on free and open ground, as nearly before the player as can be. */
export function placeBefore(world: World, player: LivePlayer, goods: GroundGoods): Point {
  const { structures } = world;
  const { position } = player.record;
  const ahead = Math.atan2(player.facing.y, player.facing.x);
  const isWalkable = walkableNear(structures, position);
  const free = TURNS.map((turn) => {
    const angle = ahead + (turn * Math.PI) / 6;
    return { x: position.x + AWAY * Math.cos(angle), y: position.y + AWAY * Math.sin(angle) };
  }).filter((place) => isWalkable(place) && !isInSolid(structures, place));
  const others = thingsAround(world, position, groundName(goods));
  const apart = free.filter((place) => others.every((thing) => planeDistance(thing, place) >= APART));
  for (const roomM of OPEN_M) {
    const open = apart.find((place) => isClearOfScenery(structures, place, roomM));
    if (open) return open;
  }
  return apart[0] ?? free[0] ?? position;
}

/** People, bushes, what grows there to be gathered, and what lies there already. Things of one name make a pile. */
function thingsAround({ players, record }: World, { x, y }: Point, name: string): Point[] {
  const reach = AWAY + APART;
  const props = sceneryInBounds(x - reach, y - reach, x + reach, y + reach, "S");
  return [
    ...[...players.values()].filter(isOutside).map((player) => player.record.position),
    ...props.map(({ wx, wy }) => ({ x: wx, y: wy })),
    ...resourceNodesAround(x, y, 1),
    ...record.groundItems.filter((item) => groundName(item) !== name),
  ];
}
