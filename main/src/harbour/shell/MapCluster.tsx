/*
 * Puts the small map and the online count together in one corner. MiniMapPlace gathers from the
 * store what the map draws, and passes callbacks that open the larger maps. OnlinePill shows the
 * connection and the count; its press raises a request number in the store and does not open a
 * list itself. Both depend on what is plugged in: without a MiniMap there is no map, and without a
 * GameplayHUD the pill is not a button.
 */
import { Suspense } from "react";
import { useI18n } from "../../i18n";
import type { ResourceFocusTarget } from "../../inventory/resource-search/resolve";
import { minimapVitals } from "../../rendering/minimap/vitals";
import { GameIcon } from "../../ui/GameIcon";
import { HudButton } from "../../ui/HudButton";
import { ownCrew, ownEntity } from "../scene/place";
import { isMiniMapHidden } from "./availability";
import { PLUGGED } from "./plugged";
import { useResourceFocus } from "./resourceFocus";
import { explorerRoster, mapPeers, mapStructures, onlineCount } from "./roster";
import { useShellServices } from "./shell";
import { useShell } from "./store";
import { openMazeMap, openWorldMap } from "./view";

/** The corner with the small map, and who is there. */
export function MapCluster() {
  const resourceSearch = useResourceFocus();
  return (
    <div className="map-cluster">
      <Suspense>
        {PLUGGED.MiniMap && <MiniMapPlace MiniMap={PLUGGED.MiniMap} resourceSearch={resourceSearch} />}
      </Suspense>
      <OnlinePill />
    </div>
  );
}

interface MiniMapPlaceProps {
  /**
   * Handed down as a prop because MapCluster has already checked that it exists.
   */
  MiniMap: NonNullable<typeof PLUGGED.MiniMap>;
  resourceSearch: ResourceFocusTarget | null;
}

function MiniMapPlace({ MiniMap, resourceSearch }: MiniMapPlaceProps) {
  const shell = useShellServices();
  const snapshot = useShell((state) => state.snapshot);
  const selected = useShell((state) => state.selected);
  const cameraYaw = useShell(({ worldView }) => worldView.cameraYaw);
  const playerHeading = useShell(({ worldView }) => worldView.playerHeading);
  // While a building is being placed the map goes without the vitals.
  const isPlacing = useShell(({ preview }) => preview !== null);
  const hidden = useShell(isMiniMapHidden);
  const player = snapshot && ownEntity(snapshot);
  // Covers both a missing snapshot and one without the player's own entity, so `snapshot` can be
  // used freely below.
  if (!player) return null;
  const { game } = snapshot;
  const crew = ownCrew(game);
  return (
    <MiniMap
      resourceSearch={resourceSearch}
      playerX={player.x}
      playerY={player.y}
      cameraYaw={cameraYaw}
      playerHeading={playerHeading}
      structures={mapStructures(game)}
      peers={mapPeers(explorerRoster(snapshot, shell.social.friends), crew, selected)}
      groupWaypoint={crew?.group?.waypoint}
      tunnelMaze={game.tunnelMaze}
      showCoastalEncounter={game.coastalEncounter !== undefined}
      breaker={game.breaker}
      vitals={isPlacing ? undefined : minimapVitals(game)}
      hidden={hidden}
      onOpenWorldMap={() => openWorldMap(shell)}
      onOpenMazeMap={() => openMazeMap(shell)}
    />
  );
}

/** How many play, or that the connection is being mended. It opens the list of those nearby. */
function OnlinePill() {
  const { store } = useShellServices();
  const { t, locale } = useI18n();
  const link = useShell((state) => state.link);
  const count = useShell(({ snapshot }) => onlineCount(snapshot));
  // The larger screens take the pill away. The portal tool is not among them, which is why a press
  // on the pill closes it.
  const isCovered = useShell(({ open }) => {
    return open.profile || open.hudPanel || open.worldMap || open.mazeMap || open.journal;
  });
  if (isCovered) return null;
  const isLive = link === "connected";
  // Whatever the link is besides connected or connecting reads as a reconnection.
  const offline = link === "connecting" ? "Connecting" : "Reconnecting";
  const label = isLive ? t("hud.onlineCount", { count }, "{{count}} online") : offline;
  // Shortens large counts to fit the pill: 1234 becomes 1.2K in English. The label keeps the count
  // itself.
  const compact = new Intl.NumberFormat(locale, { notation: "compact", maximumFractionDigits: 1 });
  const text = isLive ? compact.format(count) : "…";
  // Leaves `data-live` undefined when the link is down, so the attribute is absent from the plain
  // pill and not set to "false".
  const look = { title: label, "aria-label": label, "data-live": isLive || undefined };
  // Without the HUD a press would have nothing to open, so the pill is a labelled image.
  if (!PLUGGED.GameplayHUD) {
    return (
      <span role="img" className="hud-button online-pill" {...look}>
        <GameIcon name="crew" />
        {text}
      </span>
    );
  }
  const showNearby = () => {
    store.setOpen({ tip: false, portalTool: false });
    // A counter and not a flag, so that a second press is again a change that can be noticed.
    store.set({ nearbyRequest: store.get().nearbyRequest + 1 });
  };
  return (
    <HudButton icon="crew" className="online-pill" {...look} onPress={showNearby}>
      {text}
    </HudButton>
  );
}
