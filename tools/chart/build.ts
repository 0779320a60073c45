/*
 * Paints the chart's image sheets and saves them as files: ground textures first, then three
 * sheets for each shore region, then the sprite sheets. paintTexture and the shore functions
 * return finished image data, while a sprite sheet is put together here from what drawThing makes
 * for each crop. The whole module runs from top to bottom when it is loaded.
 */
import { writeFileSync } from "node:fs";
import { basename, join, resolve } from "node:path";
import { createCanvas } from "@napi-rs/canvas";
import { GROUND_FALLBACK_RGB } from "../../main/src/maps/overview/groundTextures";
import { FEATURE_SPRITES, MECHANISM_CROPS, PAINTED_SPRITE_CROPS } from "../../main/src/maps/pictures/crops";
import { sheetPath } from "../../main/src/maps/pictures/sheetNames";
import { paintShoreDetails, paintShoreEdges, SHORES } from "./shores";
import { GRAINS, paintTexture } from "./textures";
import { drawThing } from "./things";

/**
 * Paints what the painted chart is put together from into the page's public files: `npx tsx tools/chart/build.ts`. The
 * plates of its regions come from `tools/geography/plates.ts`.
 */
const FOLDER = resolve(import.meta.dirname, "../../main/public/game");

const save = (sheet: string, picture: Buffer) => {
  // sheetPath gives the path for a sheet's name; only its last part is kept, so each file lands
  // directly in FOLDER.
  const path = sheetPath(sheet);
  writeFileSync(join(FOLDER, basename(path)), picture);
  console.log(`${sheet} ${Math.round(picture.length / 1024)} kB`);
};

for (const [name, colour] of Object.entries(GROUND_FALLBACK_RGB))
  save(`tile-${name}`, paintTexture(colour, GRAINS[name]));

/** Sheets that are one picture of the ground. */
save(
  "water",
  paintTexture([38, 122, 136], {
    patches: [
      [6, 10],
      [20, 10],
      [52, 7],
    ],
    stretch: 2,
    accent: [120, 190, 190],
  }),
);
save("ground", paintTexture([214, 194, 146], GRAINS["sand-beach"]));
save("observatory-paving", paintTexture([163, 169, 150], GRAINS["rocky-foothills"]));

for (const [region, shore] of Object.entries(SHORES)) {
  save(`${region}-interior`, paintTexture(shore.ground, GRAINS[shore.grain]));
  save(`${region}-edge`, paintShoreEdges(shore));
  save(`${region}-details`, paintShoreDetails(shore));
}

/** In pixels. */
const SHEETS: Readonly<Record<string, readonly [width: number, height: number]>> = {
  props: [1448, 1086],
  cabin: [1254, 1254],
  fixtures: [1254, 1254],
  details: [1254, 1254],
  finishes: [1536, 1024],
  sailor: [1536, 1024],
  mechanisms: [1254, 1254],
  "observatory-dome": [1254, 1254],
  "observatory-platform": [1254, 1320],
  "features-mountains": [1200, 900],
  "features-trees": [1200, 900],
  "features-rocks": [1200, 900],
};

/**
 * The key holds the crop's index, so reordering MECHANISM_CROPS changes which key drawThing gets
 * for a crop.
 */
const mechanisms = MECHANISM_CROPS.map(
  (crop, index) => [`mechanism-${index}`, { sheet: "mechanisms", crop }] as const,
);
/**
 * Where both lists have the same key, the entry of FEATURE_SPRITES wins.
 */
const crops = [...Object.entries({ ...PAINTED_SPRITE_CROPS, ...FEATURE_SPRITES }), ...mechanisms];
for (const [sheet, [width, height]] of Object.entries(SHEETS)) {
  const canvas = createCanvas(width, height);
  const pen = canvas.getContext("2d");
  // Several keys can share a crop. It is remembered by its numbers joined with commas, and the
  // first key that yields a picture paints it.
  const drawn = new Set<string>();
  for (const [key, sprite] of crops) {
    const place = sprite?.crop.join();
    if (!sprite || sprite.sheet !== sheet || drawn.has(place ?? "")) continue;
    const thing = drawThing(key, sprite.crop);
    // The crop is not marked as drawn here, so a later key with the same crop still gets its turn.
    if (!thing) continue;
    // The first two numbers of the crop are the left and top edge, so the thing lands where the
    // crop later reads it.
    pen.drawImage(thing, sprite.crop[0], sprite.crop[1]);
    drawn.add(place ?? "");
  }
  save(sheet, canvas.toBuffer("image/webp", 82));
}
