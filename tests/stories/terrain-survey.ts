/*
 * Samples the terrain at fixed places and returns the answers as strings, so that threads which
 * share no memory can compare them. Each survey gives 400 lines for places and one for a baked
 * grid, and `surveyTerrain` makes two: 802 lines. The places follow from the index alone, without
 * chance, so every run asks the same questions.
 */
import { sampleWater } from "@brindova/content/water-immersion";
import { DRIFTLINE_ANCHOR, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import { bakeTerrainGrid } from "@brindova/content/world-terrain/grid-bake";
import { setTerrainPatchBatches } from "@brindova/content/world-terrain/patch-store";
import { isWalkableAt, sampleTerrain } from "@brindova/content/world-terrain/sampler";

const { x: X, y: Y } = DRIFTLINE_ANCHOR;

/** What one thread says about a few hundred places, first as the world is and then with live edits. */
export function surveyTerrain(): string[] {
  const untouched = survey();
  setTerrainPatchBatches([
    {
      batchId: "survey",
      revision: 1,
      status: "active",
      ops: [
        { kind: "brush", brush: "raise", x: X, y: Y + 3000, radiusM: 120, strengthM: 20 },
        { kind: "basin", x: X + 2000, y: Y, radiusM: 60, bankBlendM: 20, surfaceM: 6, maxDepthM: 4 },
        { kind: "brush", brush: "carve_sea", x: X - 3000, y: Y, radiusM: 90 },
      ],
    },
  ]);
  const edited = survey();
  // The patch store keeps its batches between calls. Without this, a second survey in the same
  // thread would start from edited ground.
  setTerrainPatchBatches([]);
  return [...untouched, ...edited];
}

function survey(): string[] {
  // Even indices stay within 6000 units of the anchor, where the edits lie: 2 gives offsets of
  // -4046 and -3182. Odd ones are scattered over the whole world.
  const places = Array.from({ length: 400 }, (_, i) =>
    i % 2 === 0
      ? { x: X + ((i * 977) % 12_000) - 6000, y: Y + ((i * 1409) % 12_000) - 6000 }
      : { x: (i * 1_618_033) % WORLD_DIMENSIONS.width, y: (i * 1_414_213) % WORLD_DIMENSIONS.height },
  );
  const points = places.map(({ x, y }) =>
    JSON.stringify([x, y, isWalkableAt(x, y), sampleTerrain(x, y), sampleWater(x, y, 1)]),
  );
  const { heightM, slope, forest } = bakeTerrainGrid(X - 4096, Y - 4096, 8192, 33, 33);
  return [...points, JSON.stringify([[...heightM], [...slope], [...forest]])];
}
