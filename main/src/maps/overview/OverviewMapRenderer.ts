/*
 * Draws the world chart onto a canvas in layers, from the sea up to the player marks and the
 * route. Each call of draw paints the whole picture anew; what lasts between calls are the terrain
 * tiles, the region plates and the pictures held by the texture manager. Whatever arrives late,
 * such as an image, a sheet or a tile, calls the shared invalidate function, and the owner is
 * expected to draw again. Until the painted sheets are ready, the ground is drawn over a plain
 * colour without sea pattern, landmarks, islands or people. After dispose no more redraws are
 * asked for.
 */
import { LEGACY_TO_WORLD_SCALE, WORLD_DIMENSIONS, wrapModulo } from "@brindova/content/world-geography/units";
import { type SceneView, viewClipRect } from "../../engine3d/sceneView";
import { TextureManager } from "../../scene/runtime/textures";
import type { Pen } from "../cartography/shapes";
import { isImageReady, loadImage } from "../pictures/images";
import { pictureOf } from "../pictures/pictures";
import { RegionPlates } from "../pictures/RegionPlates";
import { collectPaintedSheets, forgetSheetListener, paintedSheetsReady } from "../pictures/sheets";
import {
  type Chart,
  type ChartCluster,
  type ChartExtras,
  type ChartHome,
  type ChartPlayer,
  type ChartRoute,
  chartOf,
} from "./chart";
import { removeTextureListener } from "./groundTextures";
import {
  drawDecks,
  drawHomeGrounds,
  drawPlan,
  drawSprites,
  homeSprites,
  isIslandInDetail,
  obstacleSprites,
  playerSprites,
} from "./homes";
import { drawClusters, drawLandmarks, drawPlayerMarks, drawRoute } from "./marks";
import { levelToKeep, TilePyramidCache } from "./TilePyramidCache";
import { drawSelection, drawThingName, thingSprite } from "./things";
import { waterPatternCanvas } from "./water";

const { width: WORLD_WIDTH, height: WORLD_HEIGHT } = WORLD_DIMENSIONS;
/** From this span on the whole world is one picture until its tiles are painted. */
const MASTER_SPAN = 40_000_000 * LEGACY_TO_WORLD_SCALE;

/** The painted chart of the world: ground at any zoom, islands with all that stands on them, people, and the way ahead. */
export class OverviewMapRenderer {
  readonly #cache = new TilePyramidCache();
  readonly #invalidate: () => void;
  readonly #textures: TextureManager;
  readonly #plates: RegionPlates;
  readonly #master: HTMLImageElement;
  #isDisposed = false;

  /** The scene keeps the pictures that are painted here. */
  constructor(invalidate: () => void, textures = new TextureManager()) {
    this.#textures = textures;
    // One function serves all listeners, because dispose has to hand the same one back to have it
    // removed. The test stops a picture that loads after disposal from asking for a redraw.
    this.#invalidate = () => {
      if (!this.#isDisposed) invalidate();
    };
    this.#plates = new RegionPlates(this.#invalidate);
    this.#master = loadImage("/game/atlas-world-land-v3.webp", this.#invalidate);
    collectPaintedSheets(this.#invalidate);
  }

  draw(
    canvas: HTMLCanvasElement,
    view: SceneView,
    cssWidth: number,
    cssHeight: number,
    homes: readonly ChartHome[],
    clusters: readonly ChartCluster[],
    players: readonly ChartPlayer[] = [],
    hiddenIds?: ReadonlySet<string>,
    route?: ChartRoute,
    extras?: ChartExtras,
  ): void {
    describe(canvas, view, homes, players);
    // More than two canvas pixels per CSS pixel are not painted: a ratio of 3 would take 2.25
    // times as many pixels as one of 2.
    const ratio = Math.min(window.devicePixelRatio || 1, 2);
    const pen = preparePen(canvas, cssWidth, cssHeight, ratio);
    if (!pen) return;
    const chart = chartOf(pen, view, cssWidth, cssHeight, (key, paint) =>
      pictureOf(this.#textures, key, paint),
    );
    // This colour stays visible outside the clip and wherever nothing is painted over it.
    pen.fillStyle = "#123f50";
    pen.fillRect(0, 0, cssWidth, cssHeight);
    pen.save();
    const clip = viewClipRect(view, cssWidth, cssHeight);
    pen.beginPath();
    pen.rect(clip.x, clip.y, clip.width, clip.height);
    pen.clip();
    if (paintedSheetsReady()) fillSea(chart);
    // Read before the terrain is drawn, since beginFrame empties the queue: the jobs counted here
    // are those the previous frame left over.
    const { residentTiles: before, pendingJobs } = this.#cache.stats();
    const isUnfinished = before === 0 || pendingJobs > 0;
    // The world picture goes under the tiles, which cover it piece by piece as they are painted.
    if (isImageReady(this.#master) && isUnfinished && view.span > MASTER_SPAN)
      fillWithMaster(chart, this.#master);
    this.#drawTerrain(chart, ratio);
    const { residentTiles, residentBytes, offscreenSupported } = this.#cache.stats();
    canvas.dataset.terrainTiles = String(residentTiles);
    canvas.dataset.terrainBytes = String(residentBytes);
    canvas.dataset.terrainOffscreen = String(offscreenSupported);
    if (paintedSheetsReady()) {
      drawLandmarks(chart);
      // Hidden players are left out of both the sprites and the marks, while the count in the
      // canvas data still includes them.
      const seen = players.filter(({ id }) => !hiddenIds?.has(id)).map(chart.near);
      const islands = homes.map(chart.near);
      drawClusters(chart, clusters);
      if (isIslandInDetail(chart)) this.#drawIslands(chart, islands, seen, extras);
      else drawHomeGrounds(chart, islands);
      drawPlayerMarks(chart, seen);
      if (route) drawRoute(chart, route);
    }
    pen.restore();
  }

  #drawIslands(
    chart: Chart,
    islands: readonly ChartHome[],
    players: readonly ChartPlayer[],
    extras?: ChartExtras,
  ): void {
    const decks = (extras?.decks ?? []).map(chart.near);
    const things = (extras?.things ?? []).map(chart.near);
    // Looked up among the visible players, so it is undefined when the own player is hidden or not
    // in the list.
    const own = players.find(({ id }) => id === extras?.self);
    const selected = things.find(({ id }) => id === extras?.selected);
    drawDecks(chart, decks, this.#plates);
    drawHomeGrounds(chart, islands);
    // Homes, obstacles, things and players go into one list and one call, after the decks and
    // grounds they stand on. The selection, the plan and the names follow, so that no sprite
    // covers them.
    const sprites = [
      ...homeSprites(chart, islands, own),
      ...obstacleSprites(decks),
      ...things.map(thingSprite),
      ...playerSprites(chart, players),
    ];
    drawSprites(chart, sprites, this.#invalidate);
    if (selected) drawSelection(chart, selected);
    if (extras?.plan) drawPlan(chart, extras.plan);
    for (const thing of things) drawThingName(chart, thing);
  }

  /**
   * Clearing the cache also cancels its waiting timer, so that no tile is painted after this.
   */
  dispose(): void {
    this.#isDisposed = true;
    this.#plates.dispose();
    this.#cache.clear();
    removeTextureListener(this.#invalidate);
    forgetSheetListener(this.#invalidate);
  }

  /**
   * Goes through the tiles the view touches and draws each, or the part of a coarser one, at its
   * place. A tile for which the cache has nothing leaves the sea showing.
   */
  #drawTerrain({ pen, view, width, height, x, y }: Chart, ratio: number): void {
    const level = levelToKeep(this.#cache.selectLevel(view.span, width, ratio), view.span, width, height);
    // Twelve tiles at once are the whole world at level 2, which has 4 columns and 3 rows. Finer
    // levels paint at most six within the frame and leave the others to the queue.
    this.#cache.beginFrame(level <= 3 ? 12 : 6);
    const side = WORLD_WIDTH / 2 ** level;
    const [left, top] = [view.x - view.span / 2, view.y - (view.span * height) / width / 2];
    const bottom = top + (view.span * height) / width;
    // Tiles are square and measured by the world's width, and there are three rows for every four
    // columns. Rows end at the north and south edges, whereas columns run on and are wrapped.
    const rows = 0.75 * 2 ** level;
    for (
      let row = Math.max(0, Math.floor(top / side));
      row <= Math.floor(bottom / side) && row < rows;
      row++
    ) {
      for (let column = Math.floor(left / side); column <= Math.floor((left + view.span) / side); column++) {
        // Both edges are rounded, not the width, so that neighbours share the same pixel edge and
        // no seam shows between them.
        const [x0, x1] = [Math.round(x(column * side)), Math.round(x((column + 1) * side))];
        const [y0, y1] = [Math.round(y(row * side)), Math.round(y((row + 1) * side))];
        if (x1 <= x0 || y1 <= y0) continue;
        // The place on the canvas comes from the unwrapped column, the picture from the wrapped
        // one: at level 2 column -1 shows tile 3 to the left of tile 0.
        const crop = this.#cache.resolve(level, wrapModulo(column, 2 ** level), row, this.#invalidate);
        if (crop) pen.drawImage(crop.source, crop.sx, crop.sy, crop.sw, crop.sh, x0, y0, x1 - x0, y1 - y0);
      }
    }
  }
}

/** For tests and for whoever looks into the page. */
function describe(
  canvas: HTMLCanvasElement,
  { x, y, span }: SceneView,
  homes: readonly ChartHome[],
  players: readonly ChartPlayer[],
): void {
  Object.assign(canvas.dataset, {
    worldX: String(x),
    worldY: String(y),
    worldSpan: String(span),
    homeIds: homes.map(({ id }) => id).join(","),
    structureCount: String(homes.reduce((sum, { structures }) => sum + structures.length, 0)),
    playerCount: String(players.length),
  });
}

function preparePen(
  canvas: HTMLCanvasElement,
  cssWidth: number,
  cssHeight: number,
  ratio: number,
): Pen | null {
  const [width, height] = [Math.round(cssWidth * ratio), Math.round(cssHeight * ratio)];
  // Setting a canvas size empties the canvas and resets its pen even when the number is the same,
  // so it is set on a real change alone.
  if (canvas.width !== width) canvas.width = width;
  if (canvas.height !== height) canvas.height = height;
  const pen = canvas.getContext("2d");
  // From here on everything is drawn in CSS pixels.
  pen?.setTransform(ratio, 0, 0, ratio, 0, 0);
  pen?.clearRect(0, 0, cssWidth, cssHeight);
  return pen;
}

function fillSea({ pen, view, width, height, scale }: Chart): void {
  const water = waterPatternCanvas();
  const pattern = pen.createPattern(water, "repeat");
  if (!pattern) return;
  // The period doubles as the view widens, so that the waves neither shrink to noise nor jump at
  // every zoom step. At a scale of 0.1, 0.7 / 0.1 is 7, which gives 512 * 4 = 2048 units, or about
  // 205 CSS pixels. Below a scale of 0.7 the repeat stays between about 179 and 358 pixels.
  const period = Math.max(512, 512 * 2 ** Math.floor(Math.log2(Math.max(1, 0.7 / scale))));
  const zoom = (period * scale) / water.width;
  // The offset within one period ties the waves to the world, so that they move along with the
  // ground when the view is dragged.
  const left = wrapModulo(view.x - view.span / 2, period) * scale;
  const top = wrapModulo(view.y - (view.span * height) / width / 2, period) * scale;
  pattern.setTransform(new DOMMatrix([zoom, 0, 0, zoom, -left, -top]));
  pen.fillStyle = pattern;
  pen.fillRect(0, 0, width, height);
}

/**
 * Stretches the picture over exactly one world with its corner at the world's origin. The repeat
 * fills a view that reaches beyond the eastern or western edge.
 */
function fillWithMaster({ pen, width, height, scale, x, y }: Chart, master: HTMLImageElement): void {
  const pattern = pen.createPattern(master, "repeat");
  if (!pattern) return;
  const across = (WORLD_WIDTH * scale) / master.naturalWidth;
  const down = (WORLD_HEIGHT * scale) / master.naturalHeight;
  pattern.setTransform(new DOMMatrix([across, 0, 0, down, x(0), y(0)]));
  pen.fillStyle = pattern;
  pen.fillRect(0, 0, width, height);
}
