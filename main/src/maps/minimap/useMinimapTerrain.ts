/*
 * Keeps one terrain painter for the life of the component and turns each frame it delivers into a
 * canvas held in state. A change of grid tile or of the enabled flag sends a new request, and a
 * terrain-updated event refreshes the painter.
 */
import { useEffect, useRef, useState } from "react";
import { listen } from "../../page/events";
import { createGroundWorker } from "../cartography/GroundPainter";
import { type GridPoint, MINIMAP_IMAGE_SIZE, minimapTileCentre } from "./grid";
import { MinimapTerrain } from "./MinimapTerrain";
import type { MinimapTerrainFrame } from "./terrainFrame";

export interface MinimapImage {
  center: GridPoint;
  image: HTMLCanvasElement;
}

/** The ground around a point, once it is painted. While disabled, the last picture stays. */
export function useMinimapTerrain(worldX: number, worldY: number, enabled: boolean): MinimapImage | null {
  const [shown, setShown] = useState<MinimapImage | null>(null);
  const terrain = useRef<MinimapTerrain>(null);
  useEffect(() => {
    // Where the platform has no workers, the painter is told so by null.
    const createWorker = typeof Worker === "undefined" ? null : createGroundWorker;
    const kept = new MinimapTerrain((frame) => setShown(toImage(frame)), createWorker);
    const refresh = () => kept.refresh();
    terrain.current = kept;
    const stop = listen("terrain-updated", refresh);
    return () => {
      stop();
      kept.dispose();
    };
  }, []);
  const { x, y } = minimapTileCentre(worldX, worldY);
  // This effect has to stand after the one that creates the painter, since effects run in order
  // and the first request would otherwise find none. It depends on the two numbers, so moving
  // within a tile asks for nothing.
  useEffect(() => terrain.current?.request(enabled ? { x, y } : null), [x, y, enabled]);
  return shown;
}

function toImage({ center, pixels }: MinimapTerrainFrame): MinimapImage {
  const image = document.createElement("canvas");
  image.width = MINIMAP_IMAGE_SIZE;
  image.height = MINIMAP_IMAGE_SIZE;
  // Kept by the processor: what the graphics keep is gone when the device resets them.
  const pen = image.getContext("2d", { willReadFrequently: true });
  pen?.putImageData(new ImageData(pixels, MINIMAP_IMAGE_SIZE), 0, 0);
  return { center, image };
}
