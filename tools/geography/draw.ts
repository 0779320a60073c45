/*
 * Paints one PNG for each view into a folder. Marks for entries, gates and caves are gathered once
 * and shared by all pictures, while the views pair a centre and a span in world units with a size
 * in pixels.
 */
import { mkdirSync } from "node:fs";
import { join } from "node:path";
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { SHORE_ENTRY_POINTS } from "@brindova/content/shore-entries";
import { WORLD_WAYGATES } from "@brindova/content/waygates/placed";
import { REGIONS } from "@brindova/content/world-geography/regions";
import { DRIFTLINE_ANCHOR, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import { type Mark, paint, type View } from "./painting";

/**
 * Draws the ground of the whole world, of each region and of the start, with shore entries in red, gates in blue and
 * sea-caves in brown: `npx tsx tools/geography/draw.ts FOLDER [picture …]`.
 */
const [folder = "geography-pictures", ...wanted] = process.argv.slice(2);
const { width: WIDTH, height: HEIGHT } = WORLD_DIMENSIONS;

const places: Mark[] = [
  ...SHORE_ENTRY_POINTS.map(({ x, y }) => ({ x, y, colour: "#c2452d" })),
  ...WORLD_WAYGATES.map(({ x, y }) => ({ x, y, colour: "#3ec6c0" })),
  ...SEA_CAVE_ENTRANCES.map(({ x, y }) => ({ x, y, colour: "#3a2c20" })),
];
/**
 * Label anchors are on the 1000 by 750 map, so an x of 500 lands at half the world's width.
 */
const names: Mark[] = REGIONS.map(({ name, mapLabelAnchor: [x, y] }) => ({
  x: (x / 1000) * WIDTH,
  y: (y / 750) * HEIGHT,
  colour: "white",
  label: name,
}));

const views: Record<string, View> = {
  world: { x: WIDTH / 2, y: HEIGHT / 2, spanWu: WIDTH, width: 1200, height: 900 },
  start: { ...DRIFTLINE_ANCHOR, spanWu: 60_000, width: 800, height: 640 },
  cove: { ...DRIFTLINE_ANCHOR, spanWu: 10_000, width: 640, height: 512 },
};
for (const {
  id,
  mapLabelAnchor: [x, y],
} of REGIONS) {
  // The region's id becomes both the file name and the word that selects the picture.
  views[id] = { x: (x / 1000) * WIDTH, y: (y / 750) * HEIGHT, spanWu: 1_900_000, width: 800, height: 600 };
}

mkdirSync(folder, { recursive: true });
for (const [name, view] of Object.entries(views)) {
  // With no pictures named, all are painted; a name that matches no view adds nothing.
  if (wanted.length > 0 && !wanted.includes(name)) continue;
  // Only the world picture carries the region names.
  paint(view, name === "world" ? [...places, ...names] : places, join(folder, `${name}.png`));
  console.log(join(folder, `${name}.png`));
}
