import type { Waygate } from "@brindova/content/waygates/placed";
import { type Point, pointDistance } from "@brindova/content/world-geography/units";
import { wayTo } from "./MapPin";

/** A journey between two World Gateways that the player has found. */
interface GatewayJourney {
  from: Waygate;
  to: Waygate;
}

/** The gateways between which a far place is but two walks away. */
export function gatewayJourney(
  player: Point,
  goal: Point,
  found: readonly Waygate[],
): GatewayJourney | undefined {
  const from = nearestTo(player, found);
  const to = nearestTo(goal, found);
  if (!from || !to || from === to) return undefined;
  return wayTo(player, from) && wayTo(to, goal) ? { from, to } : undefined;
}

function nearestTo(place: Point, gates: readonly Waygate[]): Waygate | undefined {
  return [...gates].sort((a, b) => pointDistance(a, place) - pointDistance(b, place))[0];
}
