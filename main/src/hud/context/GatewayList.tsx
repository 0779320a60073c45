/*
 * Offers discovery of the gateway the player stands at, and travel to the other discovered ones.
 * Both read `discoveredWaygates` from the game state and change nothing locally, so the discover
 * button stays until that list contains `gateId`. Discovery sends the id with a `waygate:` prefix,
 * while travel sends the bare id. One pending flag disables both kinds of button.
 */
import { REGION_PROGRESSION } from "@brindova/content/region-progression";
import { findWaygate } from "@brindova/content/waygates/placed";
import { ownOrFirstCrew } from "../../harbour/scene/place";
import { useGame, usePending, useSend } from "../../harbour/shell/world";
import { useI18n } from "../../i18n";
import { regionName } from "../../i18n/content-names";
import { toldHere } from "../../i18n/told";
import { HudButton } from "../../ui/HudButton";

/** A World Gateway leads to every other that the player has found. */
export function GatewayList({ gateId }: { gateId: string }) {
  const { t } = useI18n();
  const game = useGame();
  const pending = usePending();
  const send = useSend();
  const { you } = game;
  // A missing list counts as empty, which gives the discover button and the text about exploring.
  const known = you.discoveredWaygates ?? [];
  // An id that `findWaygate` can't resolve becomes an empty array and drops out. With a, b and x
  // known, a as `gateId` and x unresolved, only b remains, and the count shown is 1.
  const others = known.filter((id) => id !== gateId).flatMap((id) => findWaygate(id) ?? []);
  // Without a crew the comparison is with undefined and fails, so the gateways are listed but
  // their buttons stay disabled.
  const isLeader = ownOrFirstCrew(game)?.captainId === you.id;
  return (
    <>
      {!known.includes(gateId) && (
        <>
          <HudButton
            look="primary"
            icon="compass"
            disabled={pending}
            onPress={() => send("INTERACT_START", { target_id: `waygate:${gateId}` })}
          >
            {t("gateway.discover", {}, "Discover Gateway")}
          </HudButton>
          <p>{t("gateway.discoverHelp", {}, "Attune this gateway to your network")}</p>
        </>
      )}
      <p>
        {others.length > 0
          ? t("gateway.travelTo", { count: others.length }, "Travel to a discovered gateway ({{count}}):")
          : t("gateway.explore", {}, "Explore the islands to discover more gateways to travel between.")}
      </p>
      {others.length > 0 && !isLeader && (
        <p>{t("gateway.leaderChooses", {}, "The leader of your Group chooses where to go.")}</p>
      )}
      {others.map(({ id, name, regionId, islandName }) => (
        <HudButton
          key={id}
          className="context-gateway"
          disabled={pending || !isLeader}
          onPress={() => send("WAYGATE_TRAVEL", { target_waygate_id: id, label: name })}
        >
          {toldHere(name)}
          <small>
            {regionName(t, regionId, REGION_PROGRESSION[regionId].title)} · {toldHere(islandName)}
          </small>
        </HudButton>
      ))}
    </>
  );
}
