import type { Waygate } from "@brindova/content/waygates/placed";
import { nearestTo, type Point } from "@brindova/content/world-geography/units";
import { wayTo } from "./MapPin";
import type { MapPeer } from "./relations";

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

/** Whoever one can visit so near to a far place that the rest is a walk. Of one's own Group that is everybody. */
export function hostNear(goal: Point, peers: readonly MapPeer[]): MapPeer | undefined {
  return nearestTo(
    goal,
    peers.filter((peer) => (peer.canVisit || peer.inWing) && wayTo(peer, goal)),
  );
}
