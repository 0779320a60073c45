/*
 * Draws the game's painted pictures in titled groups, each on a canvas with its name below.
 * PicturesScreen first waits until all SHEETS have loaded, then turns KEYS and the result of
 * `others` into pairs of a name and a paint function. Painting happens only in the effect of
 * Picture, which copies the result to its own canvas. Ground textures and region plates may come
 * later: they call back into PicturesScreen, and the new render paints everything again.
 */
import { BUILDING_TEMPLATES } from "@brindova/content/game/templates";
import { HARBOUR_SHORE_LANDINGS } from "@brindova/content/shore-landings";
import { DRIFTLINE_ANCHOR } from "@brindova/content/world-geography/units";
import { useEffect, useRef, useState } from "react";
import {
  ensureGroundTextures,
  featureSheetImage,
  removeTextureListener,
} from "../src/maps/overview/groundTextures";
import { renderLandTile } from "../src/maps/overview/landTile";
import {
  paintHangingGardenGround,
  paintLanternShoalGround,
  SHOAL_CREATURE_STATES,
} from "../src/maps/pictures/adventures";
import { makePaintCanvas, PAINT_SCALE } from "../src/maps/pictures/brush";
import { FURNITURE_IDS } from "../src/maps/pictures/cabin";
import {
  FEATURE_SPRITES,
  MECHANISM_CROPS,
  PAINTED_SPRITE_CROPS,
  type SpriteKey,
} from "../src/maps/pictures/crops";
import { paintFixtureIcon } from "../src/maps/pictures/fixtures";
import { FIXTURE_NAMES } from "../src/maps/pictures/island";
import { paintShoreClearing } from "../src/maps/pictures/moorings";
import { SAILOR_DIRECTIONS, SAILOR_FRAMES } from "../src/maps/pictures/order";
import { pictureOf } from "../src/maps/pictures/pictures";
import { RegionPlates } from "../src/maps/pictures/RegionPlates";
import { OBSERVATORY_SHEETS, PAINTED_SHEETS } from "../src/maps/pictures/sheetNames";
import {
  collectPaintedSheets,
  drawMechanismCrop,
  drawSprite,
  forgetSheetListener,
  paintedSheetImage,
} from "../src/maps/pictures/sheets";
import { TextureManager } from "../src/scene/runtime/textures";

/**
 * Used twice: as the list to wait for before anything is drawn, and as the filter for the crops in
 * `others`.
 */
const SHEETS: readonly string[] = [...PAINTED_SHEETS, ...OBSERVATORY_SHEETS];

/** Every painted picture at once, on the colour of the sea. */
export function PicturesScreen() {
  // The count itself is not read. Raising it forces a render, and with it a repaint of each
  // Picture.
  const [, setArrived] = useState(0);
  const [plates, setPlates] = useState<RegionPlates>();
  // Held in a ref so that repaints keep handing the same manager to `pictureOf`.
  const textures = useRef(new TextureManager());
  const [isReady, setReady] = useState(false);
  useEffect(() => {
    const showMore = () => setArrived((count) => count + 1);
    const made = new RegionPlates(showMore);
    ensureGroundTextures(showMore);
    // Ready only if every sheet already gives an image; a single missing one keeps the placeholder
    // up.
    const begin = () => setReady(SHEETS.every(paintedSheetImage));
    collectPaintedSheets(begin, true);
    // Called directly as well, in case all sheets are there already and nothing is left to wait
    // for.
    begin();
    setPlates(made);
    // The listeners are removed by identity, so these must be the very functions registered above.
    // That is why they are created inside the effect.
    return () => {
      forgetSheetListener(begin);
      removeTextureListener(showMore);
      made.dispose();
    };
  }, []);
  // The first render ends here in any case, since the plates are only made in the effect. The
  // hooks stand above this return so that they run on each render.
  if (!isReady || !plates) return <p>…</p>;
  // Each picture is wrapped in a function, so nothing is drawn while rendering. KEYS is declared
  // further down, which works because this runs only after the module has loaded.
  const groups = Object.entries(KEYS).map(([title, keys]) => {
    return [title, keys.map((key) => [key, () => pictureOf(textures.current, key)] as const)] as const;
  });
  return (
    <main className="makers">
      {[...groups, ...others(plates)].map(([title, pictures]) => (
        <section key={title}>
          <h1>{title}</h1>
          <ul className="sheet sheet--sea">
            {pictures.map(([name, paint]) => (
              <li key={name}>
                <Picture paint={paint} />
                <span>{name}</span>
              </li>
            ))}
          </ul>
        </section>
      ))}
    </main>
  );
}

const TEMPLATES = Object.keys(BUILDING_TEMPLATES);
/** Of each size. */
const SITES = ["LANTERN", "BENCH", "CABIN", "COMMUNITY_HALL"];
/**
 * Crossed with the four SITES this gives twelve keys, from `site-LANTERN-0-1` to
 * `site-COMMUNITY_HALL-0-3`.
 */
const STAGES = [1, 2, 3];

/** By what they show. Where many share a picture, one stands for all. */
const KEYS: Readonly<Record<string, readonly string[]>> = {
  islands: [
    ...[
      "home-unfitted",
      "home-shore",
      "coastal-skiff",
      "bridge-true",
      "bridge-false",
      "shore-gangplank-tex:160x64",
    ],
    ...FIXTURE_NAMES.map((name) => `fixture-${name}`),
  ],
  surroundings: ["harbour-sea", "coastal-shore", "cabin-interior"],
  furniture: FURNITURE_IDS.map((id) => `furniture-${id}`),
  sailors: SAILOR_DIRECTIONS.flatMap((way) => SAILOR_FRAMES.map((frame) => `avatar-Grove-${way}-${frame}`)),
  resources: [
    ...["resource-Vurozore-0", "resource-Vurozore-1", "resource-Vurozore-2"],
    ...["resource-Shorestone-0", "resource-Shorestone-1", "resource-Vudadorov-0"],
  ],
  loot: [
    ...["Vurozore", "Shorestone", "Vudadorov"].map((resource) => `loot-resource-${resource}`),
    ...["CAMP_LANTERN", "SPYGLASS", "STONE_HATCHET", "IRON_AXE", "STONE_CHISEL", "BUILD_MALLET"],
    ...["ROPE_SATCHEL", "SEASALT_RATION", "LANTERN_NEST", "SKYFLOWER", "SCROLL_RECIPE_CARPENTER_MALLET"],
    ...["SCROLL_FORMULA_KELP_MULCH", "SCROLL_SKILL_SEA_LEGS", "SCROLL_CHART_WAKEGLASS", "COASTAL_FIBER"],
  ].map((key) => (key.startsWith("loot-") ? key : `loot-item-${key}`)),
  adventures: [
    ...SHOAL_CREATURE_STATES.map((state) => `shoal-creature-${state}`),
    ...["trophy-LANTERN_NEST", "trophy-SKYFLOWER"],
  ],
  buildings: [
    ...TEMPLATES.map((id) => `prop-${id}-0`),
    ...[90, 180, 270].map((turn) => `prop-BENCH-${turn}`),
  ],
  sites: SITES.flatMap((id) => STAGES.map((stage) => `site-${id}-0-${stage}`)),
};

/**
 * `paint` may give null while its image is missing. Names must differ within a group and titles
 * among all groups, as both serve as React keys.
 */
type Group = readonly [
  title: string,
  pictures: readonly (readonly [name: string, paint: () => CanvasImageSource | null])[],
];

/** Something of every kind that `paintFixtureIcon` tells apart. */
const FIXTURES = [
  ...["lever-0", "ratchet-0", "switch-0-0", "switch-0-1", "switch-0-2", "clue-0", "release-0", "bypass-0"],
  ...["coupling-0", "socket-0", "observatory-route", "shore-node-meadow-cairn", "bloom-anchor", "mooring-0"],
  ...["guide-0-0", "crossing-0", "reveal-0", "shore-reed-bank", "shore-node-meadow-driftwood", "brace-0"],
  "tutorial-relay",
];

/**
 * The pictures that don't come from `pictureOf`; each group has its own way of painting.
 */
function others(plates: RegionPlates): Group[] {
  // Leaves out crops from sheets that PicturesScreen hasn't waited for, as `sprite` has no check
  // for a missing image.
  const crops = (Object.keys(PAINTED_SPRITE_CROPS) as SpriteKey[]).filter((key) =>
    SHEETS.includes(PAINTED_SPRITE_CROPS[key].sheet),
  );
  return [
    ["fixtures", FIXTURES.map((id) => [id, () => paintFixtureIcon(id)])],
    ["mechanisms", MECHANISM_CROPS.map((_, index) => [`${index}`, () => mechanism(index)])],
    ["crops", crops.map((key) => [key, () => sprite(key)])],
    ["scenery", Object.keys(FEATURE_SPRITES).map((key) => [key, () => feature(key)])],
    [
      "clearings",
      HARBOUR_SHORE_LANDINGS.map(({ id, region, clearing: { width, height } }) => {
        // Asked for at each render and not inside the paint function. A clearing is therefore
        // painted with the ground known at that render, and a later render hands over a newer one.
        const ground = plates.ensureTerrain(region);
        return [id, () => paintShoreClearing(id, width, height, ground)];
      }),
    ],
    [
      "grounds",
      [
        ["land", () => renderLandTile(DRIFTLINE_ANCHOR.x, DRIFTLINE_ANCHOR.y)],
        ["Lantern Shoal", () => paintLanternShoalGround(0, "medium")],
        [
          "Hanging Garden",
          () => paintHangingGardenGround(0, "medium", new Set(["crossing-0", "crossing-1"])),
        ],
      ],
    ],
  ];
}

function mechanism(index: number): HTMLCanvasElement {
  const { canvas, pen } = makePaintCanvas(64);
  drawMechanismCrop(pen, index, 0, 0, 64, 64);
  return canvas;
}

/** Of the world's map. */
function feature(key: string): HTMLCanvasElement | null {
  // The assertion holds because the keys come from FEATURE_SPRITES itself.
  const { sheet, crop } = FEATURE_SPRITES[key]!;
  const image = featureSheetImage(sheet);
  // These sheets aren't among those waited for. Null leaves the canvas untouched until a later
  // render finds the image.
  if (!image) return null;
  // A crop is x, y, width and height; only the size matters for the proportions.
  const [, , width, height] = crop;
  // The width is fixed at 64 and the height follows the crop: one of 200 by 100 gives 64 by 32.
  const { canvas, pen } = makePaintCanvas(64, (64 * height) / width);
  // The pen draws in units before scaling, while canvas.height counts real pixels, so the height
  // is divided by PAINT_SCALE. Without that the picture would be stretched beyond the canvas.
  pen.drawImage(image, ...crop, 0, 0, 64, canvas.height / PAINT_SCALE);
  return canvas;
}

/**
 * Works like `feature`, but leaves the lookup of the sheet to `drawSprite`, and so always returns
 * a canvas.
 */
function sprite(key: SpriteKey): HTMLCanvasElement {
  const [, , width, height] = PAINTED_SPRITE_CROPS[key].crop;
  const { canvas, pen } = makePaintCanvas(64, (64 * height) / width);
  drawSprite(pen, key, 0, 0, 64, canvas.height / PAINT_SCALE);
  return canvas;
}

/** The pictures are shared: each is copied to be shown. */
function Picture({ paint }: { paint(): CanvasImageSource | null }) {
  const place = useRef<HTMLCanvasElement>(null);
  // Has no dependency list on purpose: it runs after every render, which is how late images get
  // onto the page.
  useEffect(() => {
    const picture = paint() as HTMLCanvasElement | null;
    const canvas = place.current;
    if (!canvas || !picture) return;
    // Shrinks wide pictures to 512 and doesn't enlarge small ones. 1024 by 600 gets scale 0.5 and
    // becomes 512 by 300; a picture 100 wide stays as it is. The height has no limit of its own.
    const scale = Math.min(1, 512 / picture.width);
    // Setting the size also clears the canvas, so a repaint doesn't lie over the former picture.
    canvas.width = picture.width * scale;
    canvas.height = picture.height * scale;
    canvas.getContext("2d")?.drawImage(picture, 0, 0, canvas.width, canvas.height);
  });
  return <canvas ref={place} />;
}
