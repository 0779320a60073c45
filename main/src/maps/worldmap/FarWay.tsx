import { findWaygate } from "@brindova/content/waygates/placed";
import type { Point } from "@brindova/content/world-geography/units";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import { gatewayJourney } from "./gatewayJourney";

interface FarWayProps {
  goal: Point;
  player: Point;
  /** The ids of the World Gateways that the player has found. */
  foundGateways: readonly string[];
  onSetOut(way: Point): void;
  /** Shows who is online, and can be visited. */
  onShowPeople(): void;
}

/** How one gets to a place that is too far to walk, and the first step of it. */
export function FarWay({ goal, player, foundGateways, onSetOut, onShowPeople }: FarWayProps) {
  const { t } = useI18n();
  const found = foundGateways.flatMap((id) => findWaygate(id) ?? []);
  const journey = gatewayJourney(player, goal, found);
  return (
    <>
      <p>
        {journey
          ? t(
              "map.byGateway",
              { from: journey.from.name, to: journey.to.name },
              "Too far to walk. Travel by World Gateway: from {{from}} to {{to}}.",
            )
          : t("map.byVisit", {}, "Too far to walk. You get there at once by visiting somebody who is there.")}
      </p>
      <div className="map-pin-actions">
        {journey ? (
          <HudButton
            look="primary"
            onPress={() => onSetOut({ x: journey.from.arrivalX, y: journey.from.arrivalY })}
          >
            {t("map.toGateway", {}, "Walk to the gateway")}
          </HudButton>
        ) : (
          <HudButton look="primary" onPress={onShowPeople}>
            {t("map.whoIsOnline", {}, "See who is online")}
          </HudButton>
        )}
      </div>
    </>
  );
}
