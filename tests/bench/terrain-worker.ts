/** What a worker that bakes and samples terrain loads. */
export { sampleWater } from "@brindova/content/water-immersion";
export { bakeTerrainGrid } from "@brindova/content/world-terrain/grid-bake";
export { terrainPatchStore } from "@brindova/content/world-terrain/patch-store";
export { sampleTerrain } from "@brindova/content/world-terrain/sampler";
