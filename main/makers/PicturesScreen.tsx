import { HARBOUR_SHORE_LANDINGS } from "@brindova/content/shore-landings";
import { DRIFTLINE_ANCHOR } from "@brindova/content/world-geography/units";
import { useEffect, useRef, useState } from "react";
import { renderLandTile } from "../src/maps/overview/landTile";
import { paintHangingGardenGround, paintLanternShoalGround } from "../src/maps/pictures/adventures";
import { makePaintCanvas, PAINT_SCALE } from "../src/maps/pictures/brush";
import { MECHANISM_CROPS, PAINTED_SPRITE_CROPS, type SpriteKey } from "../src/maps/pictures/crops";
import { paintFixtureIcon } from "../src/maps/pictures/fixtures";
import { paintShoreClearing } from "../src/maps/pictures/moorings";
import { pictureKeys, pictureOf } from "../src/maps/pictures/pictures";
import { RegionPlates } from "../src/maps/pictures/RegionPlates";
import { OBSERVATORY_SHEETS, PAINTED_SHEETS } from "../src/maps/pictures/sheetNames";
import {
  collectPaintedSheets,
  drawMechanismCrop,
  drawSprite,
  forgetSheetListener,
} from "../src/maps/pictures/sheets";
import { TextureManager } from "../src/scene/runtime/textures";

/** Every painted picture at once, on the colour of the sea. */
export function PicturesScreen() {
  const [, setArrived] = useState(0);
  const [plates, setPlates] = useState<RegionPlates>();
  const textures = useRef(new TextureManager());
  const [isReady, setReady] = useState(false);
  useEffect(() => {
    const made = new RegionPlates(() => setArrived((count) => count + 1));
    const begin = () => setReady(true);
    collectPaintedSheets(begin, true);
    setPlates(made);
    return () => {
      forgetSheetListener(begin);
      made.dispose();
    };
  }, []);
  if (!isReady || !plates) return <p>…</p>;
  const groups = Object.entries(pictureKeys()).map(([title, keys]) => {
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

function others(plates: RegionPlates): Group[] {
  const loaded: readonly string[] = [...PAINTED_SHEETS, ...OBSERVATORY_SHEETS];
  const crops = (Object.keys(PAINTED_SPRITE_CROPS) as SpriteKey[]).filter((key) =>
    loaded.includes(PAINTED_SPRITE_CROPS[key].sheet),
  );
  return [
    ["fixtures", FIXTURES.map((id) => [id, () => paintFixtureIcon(id)])],
    ["mechanisms", MECHANISM_CROPS.map((_, index) => [`${index}`, () => mechanism(index)])],
    ["crops", crops.map((key) => [key, () => sprite(key)])],
    [
      "clearings",
      HARBOUR_SHORE_LANDINGS.map(({ id, region, clearing: { width, height } }) => {
        const ground = plates.ensureTerrain(region);
        return [`${id} ${Boolean(ground)}`, () => paintShoreClearing(id, width, height, ground)];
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

function sprite(key: SpriteKey): HTMLCanvasElement {
  const [, , width, height] = PAINTED_SPRITE_CROPS[key].crop;
  const { canvas, pen } = makePaintCanvas(64, (64 * height) / width);
  drawSprite(pen, key, 0, 0, 64, canvas.height / PAINT_SCALE);
  return canvas;
}

/** The pictures are shared: each is copied to be shown. */
function Picture({ paint }: { paint(): CanvasImageSource | null }) {
  const place = useRef<HTMLCanvasElement>(null);
  useEffect(() => {
    const picture = paint() as HTMLCanvasElement | null;
    const canvas = place.current;
    if (!canvas || !picture) return;
    const scale = Math.min(1, 512 / picture.width);
    canvas.width = picture.width * scale;
    canvas.height = picture.height * scale;
    canvas.getContext("2d")?.drawImage(picture, 0, 0, canvas.width, canvas.height);
  });
  return <canvas ref={place} />;
}
