import { getTerrainPatchRevision } from "@brindova/content/world-terrain/patch-store";
import { useEffect, useRef, useState } from "react";
import { listen } from "../../../page/events";
import { createGroundWorker } from "../../cartography/GroundPainter";
import type { WorldMapView } from "../view";
import { type AtlasState, AtlasTerrain } from "./AtlasTerrain";
import { atlasFrameWish } from "./frames";

/** The best picture of the view that there is. */
export function useAtlasTerrainFrame(view: WorldMapView, enabled: boolean): AtlasState {
  const [state, setState] = useState<AtlasState>({ frame: null, rendering: false });
  const [revision, setRevision] = useState(getTerrainPatchRevision);
  const terrain = useRef<AtlasTerrain>(null);
  useEffect(() => {
    const kept = new AtlasTerrain(setState, typeof Worker === "undefined" ? null : createGroundWorker);
    const refresh = () => {
      kept.refresh();
      setRevision(getTerrainPatchRevision());
    };
    terrain.current = kept;
    const stop = listen("terrain-updated", refresh);
    return () => {
      stop();
      kept.dispose();
    };
  }, []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another revision of the ground needs another picture
  useEffect(() => {
    if (enabled && view.width >= 32 && view.height >= 32) {
      terrain.current?.request(atlasFrameWish(view, window.devicePixelRatio));
    }
  }, [enabled, view, revision]);
  return state;
}
