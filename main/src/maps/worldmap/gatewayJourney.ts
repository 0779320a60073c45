import type { Waygate } from "@brindova/content/waygates/placed";
import { type Point, pointDistance } from "@brindova/content/world-geography/units";

/** A journey between two World Gateways that the player has found. */
export interface GatewayJourney {
  from: Waygate;
  to: Waygate;
}

/** The gateways that shorten a way which nobody walks, if two of them do. */
export function gatewayJourney(
  player: Point,
  goal: Point,
  found: readonly Waygate[],
): GatewayJourney | undefined {
  const from = nearestTo(player, found);
  const to = nearestTo(goal, found);
  if (!from || !to || from === to) return undefined;
  const left = pointDistance(player, from) + pointDistance(to, goal);
  return left < pointDistance(player, goal) ? { from, to } : undefined;
}

function nearestTo(place: Point, gates: readonly Waygate[]): Waygate | undefined {
  return [...gates].sort((a, b) => pointDistance(a, place) - pointDistance(b, place))[0];
}
