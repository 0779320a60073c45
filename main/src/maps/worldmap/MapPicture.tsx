/*
 * Draws the map on a canvas and turns gestures on it into changes of the view, the hovered region,
 * the pin or the group's waypoint. The caller owns that state; this component adds what depends on
 * the view, such as the plates, the terrain frame and the player's region. Each drawing returns
 * the labels it wrote, and the next hover or press is tested against them, so that a name can be
 * pressed like the land it stands for.
 */
import { regionProgression } from "@brindova/content/region-progression";
import { regionAt, WORLD_GEOGRAPHY } from "@brindova/content/world-geography/coast";
import { WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import { useLayoutEffect, useRef } from "react";
import { useI18n } from "../../i18n";
import { regionName } from "../../i18n/content-names";
import { useAtlasTerrainFrame } from "./atlas/useAtlasTerrainFrame";
import { drawWorldMap, type WorldMapPicture } from "./drawWorldMap";
import { useMapGestures } from "./gestures";
import { namedAt, type WrittenLabel } from "./labels";
import { pinAt } from "./pins";
import { useAtlasPlates } from "./plates";
import { useRendererMap } from "./renderer";
import type { ShownMap } from "./useMapView";
import { mapScreenToWorld, regionView, shownRegion } from "./view";

/**
 * Worked out here or taken from the map, so the caller must leave them out of the picture.
 */
type Drawn = "view" | "tier" | "hoveredRegion" | "playerRegion" | "plates" | "frame" | "t";

interface MapPictureProps {
  map: ShownMap;
  picture: Omit<WorldMapPicture, Drawn>;
  /** Missing for those who can't set one. */
  setWaypoint?(x: number, y: number, label: string): void;
}

/** The map itself, to be dragged, zoomed and pressed. */
export function MapPicture({ map, picture, setWaypoint }: MapPictureProps) {
  const { view, setView, tier, hoveredRegion, setHovered, setPin, isPlacing, setPlacing } = map;
  const { player, rendererActive } = picture;
  const { t } = useI18n();
  const canvas = useRef<HTMLCanvasElement>(null);
  // A ref and not state: it is written after every render, and setting state there would start the
  // next render without end.
  const labels = useRef<readonly WrittenLabel[]>([]);
  const playerRegion = regionAt(player.x, player.y);
  const centreRegion = shownRegion(view);
  // Close up, the plates follow the region in the middle of the view; otherwise they stay with the
  // player's.
  const plates = useAtlasPlates(!rendererActive, tier === "region" ? centreRegion : playerRegion);
  const { frame } = useAtlasTerrainFrame(view, !rendererActive);
  useRendererMap(view, hoveredRegion ?? "");
  /** Below the map there is no land: the last of it counts. */
  const regionUnder = (x: number, y: number) => {
    const point = mapScreenToWorld(view, x, y);
    return regionAt(point.x, Math.min(point.y, WORLD_DIMENSIONS.height - 1));
  };
  const regionPressed = (x: number, y: number) => {
    const named = namedAt(labels.current, x, y);
    // A written name wins over the land beneath it, as it may reach across a border. The match is
    // by identity, so a label that isn't a region falls back to the land.
    return WORLD_GEOGRAPHY.regions.find((region) => region === named)?.id ?? regionUnder(x, y);
  };
  useMapGestures(canvas, {
    change: setView,
    hover(x, y) {
      setHovered(tier === "world" ? regionPressed(x, y) : null);
    },
    leave: () => setHovered(null),
    press(x, y) {
      // Placing comes first, so such a press sets the waypoint at any tier and neither zooms nor
      // opens a pin. One press ends the placing.
      if (isPlacing && setWaypoint) {
        const point = mapScreenToWorld(view, x, y);
        setWaypoint(point.x, point.y, regionProgression(regionUnder(x, y)).coveName || "Group Rally");
        setPlacing(false);
      } else if (tier === "world") {
        // The hover and the pin belong to the view being left, so both are cleared before the
        // region opens.
        setHovered(null);
        setPin(null);
        setView(regionView(regionPressed(x, y), view.width, view.height));
      } else setPin(pinAt(view, x, y, picture, namedAt(labels.current, x, y)));
    },
  });
  // Every render of the open map brings something new to draw.
  useLayoutEffect(() => {
    if (!canvas.current) return;
    // Runs before the browser paints, so the canvas and the labels to be pressed match the view
    // just rendered.
    labels.current = drawWorldMap(canvas.current, {
      ...picture,
      view,
      tier,
      hoveredRegion,
      playerRegion,
      plates,
      frame,
      t,
    });
  });
  // With the renderer active, the plates are not waited for.
  const isPainted = rendererActive || plates.ready;
  const { title } = regionProgression(centreRegion);
  return (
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
          ? t(
              "atlas.worldPicture",
              {},
              "Full-screen Brindova World Map. Click or zoom into any region for detail.",
            )
          : t(
              "atlas.regionPicture",
              { region: regionName(t, centreRegion, title) },
              "Full-screen Region Map of {{region}}. Drag to pan, scroll to zoom in or zoom out to World Map.",
            )
      }
    />
  );
}
