/*
 * Compares painting the small map from nothing with painting it from the frame before, which may
 * cost at most 0.15 of the whole.
 */
import { DRIFTLINE_COVE } from "@brindova/content/open-land";
import { paintAll } from "@brindova/main/maps/cartography/GroundPainter";
import { minimapTileCentre } from "@brindova/main/maps/minimap/grid";
import { generateMinimapTerrain, type MinimapTerrainFrame } from "@brindova/main/maps/minimap/terrainFrame";
import { type Benchmark, medianMs } from "./measure";

/** What the small map's worker paints while the player walks. */
export default {
  title: "Maps: a step along the shore, next to a picture of a new place",
  run() {
    const here = minimapTileCentre(DRIFTLINE_COVE.x, DRIFTLINE_COVE.y);
    const paint = (x: number, previous: MinimapTerrainFrame | null) =>
      paintAll(generateMinimapTerrain({ ...here, x }, previous));
    const first = paint(here.x, null);
    const whole = medianMs(() => paint(here.x, null));
    // Each round takes the same step of 4 from the same first frame, so the rounds do equal work
    // and no progress adds up.
    const step = medianMs(() => paint(here.x + 4, first));
    return [
      { label: "a new place", value: whole, unit: "ms" },
      { label: "a step / a new place", value: step / whole, unit: "×", atMost: 0.15 },
    ];
  },
} satisfies Benchmark;
