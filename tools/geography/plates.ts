import { mkdirSync, writeFileSync } from "node:fs";
import { join, resolve } from "node:path";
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

const PLATES: Readonly<Record<string, Plate>> = {
  "atlas-world-land-v3": { ...plate(0, 0, 1000, 750, 1.5), landOnly: true },
  "atlas/world-master-v1": plate(0, 0, 1000, 750, 2),
  "atlas/coastal-meadow-plate-v1": regionPlate(39.35, 372.2, 423.35, 660.2),
  "atlas/reed-marsh-plate-v1": regionPlate(0, 146.8, 416, 458.8),
  "atlas/wind-cliffs-plate-v1": regionPlate(183.3, 28.8, 583.3, 328.8),
  "atlas/dark-basalt-plate-v1": regionPlate(562, 52.3, 998, 379.3),
  "atlas/luminous-reef-plate-v1": regionPlate(630.6, 324.5, 982.6, 588.5),
  "atlas/pale-shoals-plate-v1": regionPlate(351, 445, 727, 727),
};

const wanted = process.argv.slice(2);
mkdirSync(join(FOLDER, "atlas"), { recursive: true });
for (const [name, view] of Object.entries(PLATES)) {
  if (wanted.length > 0 && !wanted.includes(name)) continue;
  writeFileSync(join(FOLDER, `${name}.webp`), paintPlate(view));
  console.log(name);
}
