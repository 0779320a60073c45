/*
 * Puts together the dialog of the world map: picture, title, buttons, tools and a popover for the
 * pin. What is looked at, pinned or being placed comes from useMapView, and the parts share that
 * one object. Each render works out the player's relations from the props, then a role for each
 * peer, and from those roles the counts by layer and by region. The choice of layers is held one
 * component higher than the rest, because the open map is unmounted on closing.
 */
import { regionProgression } from "@brindova/content/region-progression";
import { regionAt } from "@brindova/content/world-geography/coast";
import type { Point } from "@brindova/content/world-geography/units";
import type { WorldLandmark } from "@brindova/protocol/worldLists";
import { useRef, useState } from "react";
import { useI18n } from "../../i18n";
import { regionName } from "../../i18n/content-names";
import { toldHere } from "../../i18n/told";
import { isByTouch } from "../../page/isByTouch";
import { useModalFocusTrap } from "../../ui/focus-trap";
import type { QuestStepGuidance } from "../questStep";
import { requestResourceFocus, useResourceSearch } from "../resource-search/focus";
import { type ChartControls, useChartSelection } from "./charts";
import { LayersPopover } from "./LayersPopover";
import { MapButtons } from "./MapButtons";
import { MapPicture } from "./MapPicture";
import { MapPinPopover } from "./MapPinPopover";
import { MapTools } from "./MapTools";
import {
  type MapCity,
  type MapLayers,
  type MapPeer,
  type MapStructure,
  mapRelations,
  peerMapRole,
  type RegionCount,
} from "./relations";
import { isRendererActive } from "./renderer";
import { type ShownMap, useMapView } from "./useMapView";
import { shownRegion } from "./view";
import "./worldmap.css";

/**
 * Only the position, the level, the open flag and onClose are required. Lists that are left out
 * count as empty, and a missing hasCircuits counts as true.
 */
export interface WorldMapProps {
  open: boolean;
  playerId?: string;
  playerGuildId?: string;
  playerGuildTag?: string;
  playerX: number;
  playerY: number;
  cameraYaw?: number;
  playerHeading?: number;
  characterLevel: number;
  /** The map opens at this cave. */
  focusCaveId?: string | null;
  /** Drawn only while there are no landmarks. */
  structures?: readonly MapStructure[];
  /** The sample has no stops to gather at. */
  hasCircuits?: boolean;
  landmarks?: readonly WorldLandmark[];
  peers?: readonly MapPeer[];
  cities?: readonly MapCity[];
  groupWaypoint?: (Point & { label?: string }) | null;
  companionMeeting?: (Point & { name: string }) | null;
  /** Where the story goes on whose place the player looks at, or else the one that they follow. */
  questGuidance?: QuestStepGuidance | null;
  chartControls?: ChartControls;
  isPlayerGroupLeader?: boolean;
  onSetGroupWaypoint?(x: number, y: number, label: string): void;
  onClearGroupWaypoint?(): void;
  onGuidePeer?(peerId: string): void;
  onVisitPeer?(peerId: string): void;
  onClose(): void;
}

/**
 * Every layer is shown until the player changes that.
 */
const ALL_LAYERS: MapLayers = { group: true, guild: true, homes: true, waygates: true, others: true };
/**
 * One shared array stands in for all missing lists, so a default keeps its identity from render to
 * render. A literal [] in its place would look like a new list each time to hooks that compare by
 * reference.
 */
const NOTHING: readonly never[] = [];

/** The map of the whole world, over everything else. While it is closed it only remembers its layers. */
export function WorldMapModal(props: WorldMapProps) {
  // This state has to sit above OpenWorldMap: returning null unmounts that component, and its own
  // state goes with it.
  const [layers, setLayers] = useState(ALL_LAYERS);
  return props.open ? <OpenWorldMap {...props} layers={layers} setLayers={setLayers} /> : null;
}

interface OpenWorldMapProps extends WorldMapProps {
  layers: MapLayers;
  setLayers(layers: MapLayers): void;
}

function OpenWorldMap(props: OpenWorldMapProps) {
  const { t } = useI18n();
  const { playerX, playerY, characterLevel, layers, setLayers, onClose } = props;
  const { structures = NOTHING, landmarks = NOTHING, peers = NOTHING, cities = NOTHING } = props;
  const { groupWaypoint, chartControls, isPlayerGroupLeader = false, hasCircuits = true } = props;
  const { focusId } = useResourceSearch();
  const dialog = useRef<HTMLDivElement>(null);
  // The trap also receives onClose, so the dialog and the close button share one way out.
  useModalFocusTrap(dialog, true, onClose);
  const map = useMapView(props, dialog);
  const charts = useChartSelection(chartControls?.data);
  const player = { x: playerX, y: playerY };
  // The picture and the class of the backdrop use this same reading, so the two agree within a
  // render.
  const rendererActive = isRendererActive();
  const relations = mapRelations(props, peers);
  // Worked out once here, so that the numbers in the layers popover and those by region rest on
  // the same roles.
  const roles = peers.map((peer) => ({ peer, role: peerMapRole(peer, relations) }));
  // Counts the peers with any of the wanted roles: one leader and two others of the group give 3
  // for "leader" and "group" together.
  const count = (...wanted: string[]) => roles.filter(({ role }) => wanted.includes(role)).length;
  // Undefined for whoever does not lead the group, and also for a leader without a handler. The
  // layers popover then gets no toggle for placing, and clearing is offered to a leader only while
  // there is a waypoint.
  const setWaypoint = isPlayerGroupLeader ? props.onSetGroupWaypoint : undefined;
  const { pin, isPlacing, setPlacing } = map;
  // Looked up in the current list at each render, so the popover gets the newest data of the peer.
  // If the peer drops out of the list, a pin with a peerId shows no popover, while a pin without
  // one does not depend on this.
  const peerOfPin = peers.find(({ id }) => id === pin?.peerId);
  return (
    <div
      ref={dialog}
      role="dialog"
      aria-modal="true"
      aria-label={t("map.title", {}, "Brindova World Map")}
      className={rendererActive ? "worldmap-backdrop worldmap-backdrop--clear" : "worldmap-backdrop"}
    >
      <MapPicture
        map={map}
        setWaypoint={setWaypoint}
        picture={{
          player,
          relations,
          layers,
          hasCircuits,
          structures,
          landmarks,
          peers,
          cities,
          characterLevel,
          rendererActive,
          playerHeading: props.playerHeading,
          cameraYaw: props.cameraYaw,
          groupWaypoint,
          companionMeeting: props.companionMeeting,
          questGuidance: props.questGuidance,
          focusId,
          counts: countByRegion(roles),
          chart: charts.selected,
          activeChart: chartControls?.data?.active,
        }}
      />
      <MapTitle {...map} playerRegion={regionAt(playerX, playerY)} />
      <MapButtons {...map} player={player} close={onClose} />
      <MapTools
        map={map}
        player={player}
        characterLevel={characterLevel}
        hasCircuits={hasCircuits}
        charts={charts}
        chartControls={chartControls}
        layers={
          <LayersPopover
            layers={layers}
            setLayers={setLayers}
            groupCount={count("leader", "group")}
            guildCount={count("guild")}
            waypoint={
              isPlayerGroupLeader
                ? {
                    isPlacing,
                    togglePlacing: setWaypoint && (() => setPlacing(!isPlacing)),
                    clear: groupWaypoint ? props.onClearGroupWaypoint : undefined,
                  }
                : undefined
            }
          />
        }
      />
      {pin && map.tier === "region" && (!pin.peerId || peerOfPin) && (
        <MapPinPopover
          pin={pin}
          view={map.view}
          peer={peerOfPin}
          onClose={() => map.setPin(null)}
          onTrack={requestResourceFocus}
          onGuidePeer={props.onGuidePeer}
          onVisitPeer={props.onVisitPeer}
        />
      )}
    </div>
  );
}

/**
 * The title follows the view and not the player: panning to another region changes the name, while
 * playerRegion only decides whether the line below says that one is there.
 */
function MapTitle({ view, tier, playerRegion }: Pick<ShownMap, "view" | "tier"> & { playerRegion: string }) {
  const { t } = useI18n();
  const region = shownRegion(view);
  // A minLevel of 12 is passed on as "12+", which the English text turns into "Lv 12+".
  const { title, coveName, minLevel } = regionProgression(region);
  const isWorld = tier === "world";
  // Used on the world tier only, where a line about a single region would not fit.
  const help = isByTouch()
    ? t("map.helpByTouch", {}, "Tap any region to zoom in · Pinch to zoom")
    : t("map.help", {}, "Click any region to zoom in · Scroll to zoom");
  const cove = toldHere(coveName);
  const regionLine =
    region === playerRegion ? t("map.currentRegion", { name: cove }, "{{name}} · Current Region") : cove;
  return (
    <header className="map-title">
      <h2>
        {isWorld
          ? t("hud.map", {}, "World Map")
          : `${regionName(t, region, title)} · ${t("vitals.levelShort", { level: `${minLevel}+` }, "Lv {{level}}")}`}
      </h2>
      <p>{isWorld ? help : regionLine}</p>
    </header>
  );
}

/**
 * Sums up the peers of the group and the guild for each region. A region where no peer stands has
 * no entry at all, hence the Partial.
 */
function countByRegion(
  roles: readonly { peer: MapPeer; role: ReturnType<typeof peerMapRole> }[],
): Partial<Record<string, RegionCount>> {
  const counts: Partial<Record<string, RegionCount>> = {};
  for (const { peer, role } of roles) {
    // A region that came with the peer wins over one worked out from its coordinates.
    const region = peer.regionId ?? regionAt(peer.x, peer.y);
    // The entry is made before the role is looked at, so a region with a friend alone gets zeros
    // for both counts.
    counts[region] ??= { group: 0, guild: 0 };
    // The leader counts as one of the group. As each peer has a single role, nobody is counted
    // both here and for the guild.
    if (role === "leader" || role === "group") counts[region].group++;
    else if (role === "guild") counts[region].guild++;
  }
  return counts;
}
