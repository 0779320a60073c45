/*
 * Hands the open map's view to the 3D renderer as JSON text in a property of the bridge on
 * `window`, in legacy units. Effects drive it: a changed view or hovered region writes a whole new
 * request, and unmounting writes a closing one.
 */
import { toLegacyCoords } from "@brindova/content/world-geography/units";
import { useEffect } from "react";
import type { WorldMapRequest } from "../../engine3d/mailbox";
import type { WorldMapView } from "./view";

/** Whether the 3D renderer draws the ground behind the map. */
export function isRendererActive(): boolean {
  return Boolean(window.__brindovaGodotReady && window.__brindovaGodot);
}

/** Tells the renderer what the open map shows, and when it closes. */
export function useRendererMap(view: WorldMapView, hoveredRegion: string): void {
  useEffect(() => tellRenderer(openRequest(view, hoveredRegion)), [view, hoveredRegion]);
  // The cleanup stands apart with an empty list: in the effect above it would also run before each
  // update and report the map closed in between.
  useEffect(() => () => tellRenderer({ open: false }), []);
}

function openRequest(view: WorldMapView, hoveredRegion: string): WorldMapRequest {
  const centre = toLegacyCoords({ x: view.centerX, y: view.centerY });
  return {
    open: true,
    centerX: centre.x,
    centerY: centre.y,
    spanX: toLegacyCoords({ x: view.spanX, y: 0 }).x,
    width: view.width,
    height: view.height,
    hoveredRegion,
  };
}

function tellRenderer(request: WorldMapRequest): void {
  const bridge = window.__brindovaGodot;
  // Without a bridge the request is dropped, not queued.
  if (bridge) bridge.worldMapJson = JSON.stringify(request);
}
