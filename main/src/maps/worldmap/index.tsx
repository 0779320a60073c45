import { regionProgression } from "@brindova/content/region-progression";
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { regionAt, signedCoastDistance } from "@brindova/content/world-geography/coast";
import type { Point } from "@brindova/content/world-geography/units";
import type { WorldLandmark } from "@brindova/protocol/worldLists";
import { useEffect, useLayoutEffect, useRef, useState } from "react";
import { useI18n } from "../../i18n";
import { regionName } from "../../i18n/content-names";
import { useModalFocusTrap } from "../../ui/focus-trap";
import { HudButton } from "../../ui/HudButton";
import { Pieces } from "../../ui/Pieces";
import type { QuestGuidance } from "../minimap/radar";
import { requestResourceFocus, useResourceSearch } from "../resource-search/focus";
import { ResourceSearchPicker } from "../resource-search/ResourceSearchPicker";
import { useAtlasTerrainFrame } from "./atlas/useAtlasTerrainFrame";
import { ChartsPanel } from "./ChartsPanel";
import { type ChartControls, useChartSelection } from "./charts";
import { drawWorldMap } from "./drawWorldMap";
import { useMapGestures } from "./gestures";
import { useMapKeys } from "./keys";
import { LayersPopover } from "./LayersPopover";
import type { MapPin } from "./MapPin";
import { MapPinPopover } from "./MapPinPopover";
import { measureMapElement, observeMapSize } from "./measure";
import { cavePin, pinAt } from "./pins";
import { useAtlasPlates } from "./plates";
import {
  type MapCity,
  type MapLayers,
  type MapPeer,
  type MapStructure,
  mapRelations,
  peerMapRole,
  type RegionCount,
} from "./relations";
import { isRendererActive, useRendererMap } from "./renderer";
import { TileIdLookup } from "./TileIdLookup";
import {
  closeView,
  focusMapOn,
  isInView,
  MAX_MAP_SPAN,
  MIN_MAP_SPAN,
  mapScreenToWorld,
  mapTier,
  mapWorldToScreen,
  normaliseMapView,
  regionView,
  type WorldMapView,
  wholeWorldView,
  zoomMapAt,
  zoomMapTowards,
} from "./view";
import "./worldmap.css";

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
  landmarks?: readonly WorldLandmark[];
  peers?: readonly MapPeer[];
  cities?: readonly MapCity[];
  groupWaypoint?: (Point & { label?: string }) | null;
  companionMeeting?: (Point & { name: string }) | null;
  /** Where the story that the player follows goes on. */
  questGuidance?: QuestGuidance | null;
  chartControls?: ChartControls;
  isPlayerGroupLeader?: boolean;
  onSetGroupWaypoint?(x: number, y: number, label: string): void;
  onClearGroupWaypoint?(): void;
  onGuidePeer?(peerId: string): void;
  onVisitPeer?(peerId: string): void;
  onClose(): void;
}

const ALL_LAYERS: MapLayers = { group: true, guild: true, homes: true, waygates: true, others: true };
const ZOOM_IN = 0.72;
const ZOOM_OUT = 1.38;
const NOTHING: readonly never[] = [];

/** They open at the same place, one at a time. */
type Popover = "layers" | "tools" | "charts";

/** The map of the whole world, over everything else. While it is closed it only remembers its layers. */
export function WorldMapModal(props: WorldMapProps) {
  const [layers, setLayers] = useState(ALL_LAYERS);
  return props.open ? <OpenWorldMap {...props} layers={layers} setLayers={setLayers} /> : null;
}

interface OpenWorldMapProps extends WorldMapProps {
  layers: MapLayers;
  setLayers(layers: MapLayers): void;
}

function OpenWorldMap(props: OpenWorldMapProps) {
  const { playerX, playerY, playerHeading, cameraYaw, characterLevel, layers, setLayers, onClose } = props;
  const { structures = NOTHING, landmarks = NOTHING, peers = NOTHING, cities = NOTHING } = props;
  const { groupWaypoint, companionMeeting, questGuidance, chartControls } = props;
  const { isPlayerGroupLeader = false } = props;
  const { t } = useI18n();
  const { focusId } = useResourceSearch();
  const dialog = useRef<HTMLDivElement>(null);
  const canvas = useRef<HTMLCanvasElement>(null);
  const [view, setView] = useState(() => openingView(props, null));
  const [hovered, setHovered] = useState<string | null>(null);
  const [pin, setPin] = useState<MapPin | null>(null);
  const [popover, setPopover] = useState<Popover | null>(null);
  const [isPlacing, setPlacing] = useState(false);
  const charts = useChartSelection(chartControls?.data);

  const tier = mapTier(view);
  const hoveredRegion = tier === "world" ? hovered : null;
  const playerRegion = regionAt(playerX, playerY);
  const centreRegion = regionAt(view.centerX, view.centerY);
  const rendererActive = isRendererActive();
  const relations = mapRelations(props, peers);
  const roles = peers.map((peer) => ({ peer, role: peerMapRole(peer, relations) }));
  const plates = useAtlasPlates(!rendererActive, tier === "region" ? centreRegion : playerRegion);
  const { frame } = useAtlasTerrainFrame(view, !rendererActive);
  const player = { x: playerX, y: playerY };
  const markers = { player, relations, layers, structures, landmarks, peers, cities };

  useModalFocusTrap(dialog, true, onClose);
  useRendererMap(view, hoveredRegion ?? "");

  // The map opens anew when what it opened for is somewhere else.
  const { focusCaveId } = props;
  const openingFor = [playerRegion, focusCaveId, companionMeeting?.x, companionMeeting?.y].join();
  const newest = useRef(props);
  newest.current = props;
  // biome-ignore lint/correctness/useExhaustiveDependencies: of the properties, only these open the map anew
  useLayoutEffect(() => {
    const cave = focusCave(newest.current);
    setView(openingView(newest.current, canvas.current));
    setPin(cave ? cavePin(cave) : null);
    setHovered(null);
    setPlacing(false);
  }, [openingFor]);
  useEffect(() => {
    return observeMapSize(canvas.current, (width, height) => {
      setView((old) => normaliseMapView({ ...old, width, height }));
    });
  }, []);
  useEffect(() => {
    if (tier === "world") setPin(null);
  }, [tier]);

  const zoom = (factor: number) => setView((old) => zoomMapTowards(old, factor, player));
  const showPlayer = () => {
    const region = regionView(playerRegion, view.width, view.height);
    setView(normaliseMapView({ ...region, centerX: playerX, centerY: playerY }));
  };
  const goTo = (point: Point) => setView((old) => closeView(old, point));
  useMapKeys({
    zoomIn: () => zoom(ZOOM_IN),
    zoomOut: () => zoom(ZOOM_OUT),
    showWorld: () => setView(wholeWorldView(view.width, view.height)),
    showPlayer,
    close: onClose,
  });

  const canPlace = isPlayerGroupLeader && props.onSetGroupWaypoint !== undefined;
  useMapGestures(canvas, {
    change: setView,
    zoom(factor, x, y) {
      // Open sea is nothing to look at: there the player is meant, if they are in sight.
      const point = mapScreenToWorld(view, x, y);
      const isAtSea = signedCoastDistance(point.x, point.y) < 0;
      if (isAtSea && isInView(view, mapWorldToScreen(view, playerX, playerY), 0)) zoom(factor);
      else setView((old) => zoomMapAt(old, factor, x, y));
    },
    hover(x, y) {
      const point = mapScreenToWorld(view, x, y);
      setHovered(tier === "world" ? regionAt(point.x, point.y) : null);
    },
    leave: () => setHovered(null),
    press(x, y) {
      const point = mapScreenToWorld(view, x, y);
      const region = regionAt(point.x, point.y);
      if (isPlacing && canPlace) {
        const label = regionProgression(region).coveName || "Group Rally";
        props.onSetGroupWaypoint?.(point.x, point.y, label);
        setPlacing(false);
      } else if (tier === "world") {
        setHovered(null);
        setPin(null);
        setView(regionView(region, view.width, view.height));
      } else setPin(pinAt(view, x, y, markers));
    },
  });

  // Every render of the open map brings something new to draw.
  useLayoutEffect(() => {
    if (!canvas.current) return;
    drawWorldMap(canvas.current, {
      ...markers,
      view,
      tier,
      hoveredRegion,
      playerRegion,
      characterLevel,
      rendererActive,
      plates,
      frame,
      t,
      playerHeading,
      cameraYaw,
      groupWaypoint,
      companionMeeting,
      questGuidance,
      focusId,
      counts: countByRegion(roles),
      chart: charts.selected,
      activeChart: chartControls?.data?.active,
    });
  });

  const { title, coveName, minLevel } = regionProgression(centreRegion);
  const heading =
    tier === "world"
      ? [t("hud.map", {}, "World Map")]
      : [regionName(t, centreRegion, title), `Lv ${minLevel}+`];
  const regionLine = centreRegion === playerRegion ? `${coveName} · Current Region` : coveName;
  const closeLabel = `${t("common.close", {}, "Close")} (Esc)`;
  const isPainted = rendererActive || plates.ready;
  const peerOfPin = peers.find(({ id }) => id === pin?.peerId);
  const toggle = (name: Popover) => {
    // What was only looked at goes with the charts; the trail that one follows stays on the map.
    if (popover === "charts") charts.select("");
    setPopover(popover === name ? null : name);
  };
  const count = (...wanted: string[]) => roles.filter(({ role }) => wanted.includes(role)).length;
  return (
    <div
      ref={dialog}
      role="dialog"
      aria-modal="true"
      aria-label="Brindova World Map"
      className={rendererActive ? "worldmap-backdrop worldmap-backdrop--clear" : "worldmap-backdrop"}
    >
      <canvas
        ref={canvas}
        role="img"
        className={hoveredRegion ? "is-over-region" : undefined}
        data-worldmap-painted={isPainted}
        data-atlas-rendering={!isPainted}
        data-atlas-renderer={rendererActive ? "godot-webgl2" : "canvas-fallback"}
        data-atlas-tier={tier}
        aria-label={
          tier === "world"
            ? "Full-screen Brindova World Map. Click or zoom into any region for detail."
            : `Full-screen Region Map of ${title}. Drag to pan, scroll to zoom in or zoom out to World Map.`
        }
      />
      <header className="map-title">
        <h2>
          <Pieces of={heading} />
        </h2>
        <p>{tier === "world" ? "Click any region to zoom in · Scroll to zoom" : regionLine}</p>
      </header>
      <div className="map-controls">
        <HudButton icon="close" className="map-close" aria-label={closeLabel} onPress={onClose}>
          <span>{closeLabel}</span>
        </HudButton>
        {/* biome-ignore lint/a11y/useSemanticElements: a fieldset is for fields */}
        <div role="group" aria-label="Map zoom controls" className="map-zoom">
          <HudButton
            title="Zoom in (+)"
            aria-label="Zoom in"
            disabled={view.spanX <= MIN_MAP_SPAN + 100}
            onPress={() => zoom(ZOOM_IN)}
          >
            +
          </HudButton>
          <HudButton
            title="Zoom out (-)"
            aria-label="Zoom out"
            disabled={view.spanX >= MAX_MAP_SPAN - 100}
            onPress={() => zoom(ZOOM_OUT)}
          >
            −
          </HudButton>
        </div>
        <HudButton
          icon="compass"
          look="primary"
          className="map-centre"
          title="Center on me (C)"
          onPress={showPlayer}
        >
          Center on me
        </HudButton>
      </div>
      <div className="map-tools">
        {popover === "layers" && (
          <LayersPopover
            layers={layers}
            setLayers={setLayers}
            groupCount={count("leader", "group")}
            guildCount={count("guild")}
            waypoint={
              isPlayerGroupLeader
                ? {
                    isPlacing,
                    togglePlacing: canPlace ? () => setPlacing(!isPlacing) : undefined,
                    clear: groupWaypoint ? props.onClearGroupWaypoint : undefined,
                  }
                : undefined
            }
          />
        )}
        {popover === "tools" && (
          <section className="map-popover" aria-label="Atlas Tools">
            <TileIdLookup
              onPick={(tile) => {
                goTo({ x: tile.wx, y: tile.wy });
                setPin(tile);
                setPopover(null);
              }}
            />
            <ResourceSearchPicker
              focusId={focusId}
              characterLevel={characterLevel}
              playerX={playerX}
              playerY={playerY}
              onFindResource={(id) => {
                requestResourceFocus(id);
                setView(focusMapOn(view, id));
              }}
            />
          </section>
        )}
        <HudButton expanded={popover === "layers"} onPress={() => toggle("layers")}>
          Layers {popover === "layers" ? "▾" : "▸"}
        </HudButton>
        <HudButton expanded={popover === "tools"} onPress={() => toggle("tools")}>
          Find Resource {popover === "tools" ? "▾" : "▸"}
        </HudButton>
        <ChartsPanel
          isOpen={popover === "charts"}
          toggle={() => toggle("charts")}
          controls={chartControls}
          selected={charts.selected}
          onSelect={charts.select}
          onSpot={(stop) => {
            setPin(null);
            goTo(stop);
          }}
        />
      </div>
      {pin && tier === "region" && (!pin.peerId || peerOfPin) && (
        <MapPinPopover
          pin={pin}
          view={view}
          peer={peerOfPin}
          onClose={() => setPin(null)}
          onTrack={requestResourceFocus}
          onGuidePeer={props.onGuidePeer}
          onVisitPeer={props.onVisitPeer}
        />
      )}
    </div>
  );
}

function focusCave({ focusCaveId }: WorldMapProps) {
  return SEA_CAVE_ENTRANCES.find(({ id }) => id === focusCaveId);
}

function openingView(props: WorldMapProps, canvas: HTMLCanvasElement | null): WorldMapView {
  const { width, height } = measureMapElement(canvas);
  const cave = focusCave(props);
  const region = regionView(cave?.region ?? regionAt(props.playerX, props.playerY), width, height);
  return props.companionMeeting && !cave ? closeView(region, props.companionMeeting) : region;
}

function countByRegion(
  roles: readonly { peer: MapPeer; role: ReturnType<typeof peerMapRole> }[],
): Partial<Record<string, RegionCount>> {
  const counts: Partial<Record<string, RegionCount>> = {};
  for (const { peer, role } of roles) {
    const region = peer.regionId ?? regionAt(peer.x, peer.y);
    counts[region] ??= { group: 0, guild: 0 };
    if (role === "leader" || role === "group") counts[region].group++;
    else if (role === "guild") counts[region].guild++;
  }
  return counts;
}
