import { mkdirSync, writeFileSync } from "node:fs";
import { join, resolve } from "node:path";
import { REGION_PLATE_BOXES } from "@brindova/content/world-geography/plates";
import { type Plate, paintPlate } from "./cartography";

/**
 * Paints the plates of the world map into the page's public files: `npx tsx tools/geography/plates.ts [plate …]`.
 */
const FOLDER = resolve(import.meta.dirname, "../../main/public/game");

const plate = (left: number, top: number, right: number, bottom: number, pixelsPerUnit: number): Plate => ({
  left,
  top,
  right,
  bottom,
  pixelsPerUnit,
});

/** On the picture of the whole world. */
const regionPlate = (left: number, top: number, right: number, bottom: number): Plate => {
  return { ...plate(left, top, right, bottom, 4), softEdge: true };
};

const PLATES: Record<string, Plate> = {
  "atlas-world-land-v3": { ...plate(0, 0, 1000, 750, 1.5), landOnly: true },
  "atlas/world-master-v1": plate(0, 0, 1000, 750, 2),
  ...Object.fromEntries(
    Object.entries(REGION_PLATE_BOXES).map(([region, box]) => [
      `atlas/${region}-plate-v1`,
      regionPlate(...box),
    ]),
  ),
};

/** For the painted chart, which tints the land from afar. */
for (const [region, box] of Object.entries(REGION_PLATE_BOXES)) {
  PLATES[`${region}-plate-v1`] = { ...plate(...box, 1.5), landOnly: true };
}

const wanted = process.argv.slice(2);
mkdirSync(join(FOLDER, "atlas"), { recursive: true });
for (const [name, view] of Object.entries(PLATES)) {
  if (wanted.length > 0 && !wanted.includes(name)) continue;
  writeFileSync(join(FOLDER, `${name}.webp`), paintPlate(view));
  console.log(name);
}
