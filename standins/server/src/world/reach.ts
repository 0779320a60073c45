import type { Point } from "@brindova/content/world-geography/units";
import { planeDistance } from "@brindova/rules/game/tiles";
import { Refusal } from "../refusal";
import { isOutside, type LivePlayer } from "./players";

/** Refuses whoever stands too far from something on land, or is not on land at all. */
export function requireReach(
  player: LivePlayer,
  place: Readonly<Point> | undefined,
  reach: number,
  message: string,
): asserts place {
  requireNear(player, isOutside(player) ? place : undefined, reach, message);
}

/** The same wherever the player is, for what is there too. */
export function requireNear(
  { record }: LivePlayer,
  place: Readonly<Point> | undefined,
  reach: number,
  message: string,
): asserts place {
  if (!place || planeDistance(place, record.position) > reach) throw new Refusal("OUT_OF_REACH", message);
}
