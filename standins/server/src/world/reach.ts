import type { Point } from "@brindova/content/world-geography/units";
import { planeDistance } from "@brindova/rules/game/tiles";
import { Refusal } from "../refusal";
import type { LivePlayer } from "./players";

/** Refuses whoever stands too far from something, or in a house while it is outside. */
export function requireReach(
  { record }: LivePlayer,
  place: Readonly<Point> | undefined,
  reach: number,
  message: string,
): asserts place {
  if (!place || record.surface || planeDistance(place, record.position) > reach) {
    throw new Refusal("OUT_OF_REACH", message);
  }
}
