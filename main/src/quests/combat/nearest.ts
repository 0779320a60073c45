import { BREAKER_ARENA_RADIUS, BREAKER_CENTER } from "@brindova/content/game/breaker";
import { NIBBLER_HOLLOW } from "@brindova/content/tunnel-maze/nibbler-hollow";
import { type Point, pointDistance } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";

/** Around the ground of a creature, in world units: from further away one sees neither it nor its cairns. */
const IN_SIGHT = 128;

const fromHollow = (point: Readonly<Point>) =>
  pointDistance(point, NIBBLER_HOLLOW.center) - NIBBLER_HOLLOW.radius;
const fromBreaker = (point: Readonly<Point>) => pointDistance(point, BREAKER_CENTER) - BREAKER_ARENA_RADIUS;

/** Which of the two places of fights the player is told of: the nearer one, when it can be seen. */
export function nearestFight(
  { coastalEncounter, breaker }: Pick<GameState, "coastalEncounter" | "breaker">,
  player: Readonly<Point> | null,
): "hollow" | "breaker" | undefined {
  if (!player) return undefined;
  const hollow = coastalEncounter ? fromHollow(player) : Number.POSITIVE_INFINITY;
  const beast = breaker ? fromBreaker(player) : Number.POSITIVE_INFINITY;
  if (Math.min(hollow, beast) > IN_SIGHT) return undefined;
  return hollow <= beast ? "hollow" : "breaker";
}
