import { signedCoastDistance } from "@brindova/content/world-geography/coast";
import type { Point } from "@brindova/content/world-geography/units";
import type { SwimMode } from "@brindova/rules/locomotion/state";
import type { Steering } from "./steering";

/** World units from the shore. Nearer than this one still sees the beach and plays in the surf. */
const FAR_OUT = 192;

export const TURN_BACK = "You are swimming out to sea. Land lies behind you: turn around.";

/** A finger that rests low on the screen swims away from all land. Answers true the first time that somebody does. */
export function swimsAway(steering: Steering, swimMode: SwimMode, { x, y }: Readonly<Point>): boolean {
  if (steering.hasSeenOpenSea || swimMode === "dry" || swimMode === "wade") return false;
  steering.hasSeenOpenSea = signedCoastDistance(x, y) < -FAR_OUT;
  return steering.hasSeenOpenSea;
}
