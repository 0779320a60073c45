/*
 * Explains how to reach a goal beyond walking distance and offers the first step. A journey
 * between gateways that the player has found comes first, then a visit to a peer near the goal,
 * and otherwise it says that nobody can be visited. The caller has to decide that the goal is too
 * far, as this is not checked here.
 */
import { findWaygate } from "@brindova/content/waygates/placed";
import type { Point } from "@brindova/content/world-geography/units";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { gatewayJourney, hostNear } from "./gatewayJourney";
import type { MapPeer } from "./relations";

interface FarWayProps {
  goal: Point;
  player: Point;
  /** The ids of the World Gateways that the player has found. */
  foundGateways: readonly string[];
  peers: readonly MapPeer[];
  onSetOut(way: Point): void;
  onVisitPeer?(peerId: string): void;
}

/** How one gets to a place that is too far to walk, and the first step of it. */
export function FarWay({ goal, player, foundGateways, peers, onSetOut, onVisitPeer }: FarWayProps) {
  const { t } = useI18n();
  // An id without a placed gateway is dropped, so the journey is planned with real ones only.
  const found = foundGateways.flatMap((id) => findWaygate(id) ?? []);
  const journey = gatewayJourney(player, goal, found);
  if (journey) {
    const { from, to } = journey;
    return (
      <>
        <p>
          {t(
            "map.byGateway",
            { from: from.name, to: to.name },
            "Too far to walk. Travel by World Gateway: from {{from}} to {{to}}.",
          )}
        </p>
        <div className="map-pin-actions">
          <HudButton look="primary" onPress={() => onSetOut({ x: from.arrivalX, y: from.arrivalY })}>
            {t("map.toGateway", {}, "Walk to the gateway")}
          </HudButton>
        </div>
      </>
    );
  }
  // Without a way to visit, no host is looked for.
  const host = onVisitPeer && hostNear(goal, peers);
  if (!host) {
    return <p>{t("map.nobodyThere", {}, "Too far to walk, and just now nobody there can be visited.")}</p>;
  }
  // With || an empty name is passed over as well, not only a missing one.
  const name = host.name || host.username || t("map.role.other", {}, "Explorer");
  return (
    <>
      <p>
        {t(
          "map.byHost",
          { name },
          "Too far to walk, but {{name}} is near there. A visit takes you there at once.",
        )}
      </p>
      <div className="map-pin-actions">
        <HudButton look="primary" onPress={() => onVisitPeer(host.id)}>
          {t("social.visit", {}, "Visit")}
        </HudButton>
      </div>
    </>
  );
}
