import { BUILDING_TEMPLATES } from "@brindova/content/game/templates";
import { SHORE_ENTRY_POINTS } from "@brindova/content/shore-entries";
import {
  LEGACY_TO_WORLD_SCALE,
  type Point,
  TILE_SIZE,
  WORLD_DIMENSIONS,
} from "@brindova/content/world-geography/units";
import type { Home } from "@brindova/protocol/gameState";
import { turnedFootprint } from "@brindova/rules/game/structures";
import { type SceneView, unwrapNear, viewClipRect, wrapModulo } from "../../engine3d/sceneView";
import { structureAnchor } from "../../scene/sceneDepth";
import { disc, type Pen } from "../cartography/shapes";
import { PAINT_SCALE } from "./brush";
import { paintStructureProp } from "./buildings";
import { removeTextureListener } from "./groundTextures";
import { isImageReady, loadImage } from "./images";
import { FIXTURE_FOOT, HOME_DECOR_LAYOUT, paintFixtureSprite, paintMeadowInteriorGround } from "./island";
import { type Deck, paintDeck } from "./moorings";
import { playerAvatarSource } from "./portraits";
import { collectPaintedSheets, forgetSheetListener, paintedSheetsReady } from "./sheets";
import { TilePyramidCache } from "./TilePyramidCache";
import { waterPatternCanvas } from "./water";

const { width: WORLD_WIDTH, height: WORLD_HEIGHT } = WORLD_DIMENSIONS;
/** From this span on the whole world is one picture until its tiles are painted. */
const MASTER_SPAN = 40_000_000 * LEGACY_TO_WORLD_SCALE;
const ISLAND = 320;

export type ChartHome = Pick<Home, "id" | "x" | "y" | "structures"> & { assembly?: Home["assembly"] };

export interface ChartCluster extends Point {
  count: number;
}

export interface ChartPlayer extends Point {
  id: string;
  characterId?: string;
  characterName?: string;
  username: string;
}

export interface ChartRoute {
  fromX: number;
  fromY: number;
  toX: number;
  toY: number;
  preview: boolean;
}

/** A bridge or a clearing by its corner in the world. */
export interface ChartDeck extends Point, Deck {}

/** A building that is only planned, by the corner of its island; `x` and `y` in it are cells. */
export interface ChartPlan {
  island: Point;
  structure: ChartHome["structures"][number];
  isAllowed: boolean;
}

/** What comes and goes around the islands. */
export interface ChartExtras {
  decks: readonly ChartDeck[];
  plan?: ChartPlan;
}

/** One drawing of the chart: where things are, in the pixels of the page. */
interface Chart {
  pen: Pen;
  view: SceneView;
  width: number;
  height: number;
  /** Pixels for a world unit. */
  scale: number;
  x(worldX: number): number;
  y(worldY: number): number;
  /** The copy of a place that lies nearest to the middle of the view. */
  near<Place extends Point>(place: Place): Place;
}

/** The painted chart of the world: ground at any zoom, islands with all that stands on them, people, and the way ahead. */
export class OverviewMapRenderer {
  readonly #cache = new TilePyramidCache();
  readonly #invalidate: () => void;
  readonly #master: HTMLImageElement;
  #isDisposed = false;

  constructor(invalidate: () => void) {
    this.#invalidate = () => {
      if (!this.#isDisposed) invalidate();
    };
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
    const ratio = Math.min(window.devicePixelRatio || 1, 2);
    const pen = preparePen(canvas, cssWidth, cssHeight, ratio);
    if (!pen) return;
    const chart = chartOf(pen, view, cssWidth, cssHeight);
    pen.fillStyle = "#123f50";
    pen.fillRect(0, 0, cssWidth, cssHeight);
    pen.save();
    const clip = viewClipRect(view, cssWidth, cssHeight);
    pen.beginPath();
    pen.rect(clip.x, clip.y, clip.width, clip.height);
    pen.clip();
    if (paintedSheetsReady()) fillSea(chart);
    const { residentTiles: before, pendingJobs } = this.#cache.stats();
    const isUnfinished = before === 0 || pendingJobs > 0;
    if (isImageReady(this.#master) && isUnfinished && view.span > MASTER_SPAN)
      fillWithMaster(chart, this.#master);
    this.#drawTerrain(chart, ratio);
    const { residentTiles, residentBytes, offscreenSupported } = this.#cache.stats();
    canvas.dataset.terrainTiles = String(residentTiles);
    canvas.dataset.terrainBytes = String(residentBytes);
    canvas.dataset.terrainOffscreen = String(offscreenSupported);
    if (paintedSheetsReady()) {
      drawLandmarks(chart);
      const seen = players.filter(({ id }) => !hiddenIds?.has(id)).map(chart.near);
      const islands = homes.map(chart.near);
      for (const { x, y, count } of clusters.map(chart.near)) {
        const radius = Math.min(12, 4 + 2 * Math.log10(count + 1));
        disc(pen, chart.x(x), chart.y(y), radius, { fill: "#f4e1b1", stroke: "#173e49", width: 2 });
      }
      drawDecks(chart, extras?.decks ?? []);
      drawHomeGrounds(chart, islands);
      if (ISLAND * chart.scale >= 12) drawSprites(chart, islands, seen, this.#invalidate);
      if (extras?.plan) drawPlan(chart, extras.plan);
      drawPlayerMarks(chart, seen);
      if (route) drawRoute(chart, route);
    }
    pen.restore();
  }

  dispose(): void {
    this.#isDisposed = true;
    this.#cache.clear();
    removeTextureListener(this.#invalidate);
    forgetSheetListener(this.#invalidate);
  }

  #drawTerrain({ pen, view, width, height, x, y }: Chart, ratio: number): void {
    const level = this.#cache.selectLevel(view.span, width, ratio);
    this.#cache.beginFrame(level <= 3 ? 12 : 6);
    const side = WORLD_WIDTH / 2 ** level;
    const [left, top] = [view.x - view.span / 2, view.y - (view.span * height) / width / 2];
    const bottom = top + (view.span * height) / width;
    const rows = 0.75 * 2 ** level;
    for (
      let row = Math.max(0, Math.floor(top / side));
      row <= Math.floor(bottom / side) && row < rows;
      row++
    ) {
      for (let column = Math.floor(left / side); column <= Math.floor((left + view.span) / side); column++) {
        const [x0, x1] = [Math.round(x(column * side)), Math.round(x((column + 1) * side))];
        const [y0, y1] = [Math.round(y(row * side)), Math.round(y((row + 1) * side))];
        if (x1 <= x0 || y1 <= y0) continue;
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
    ...{ worldX: String(x), worldY: String(y), worldSpan: String(span) },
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
  if (canvas.width !== width) canvas.width = width;
  if (canvas.height !== height) canvas.height = height;
  const pen = canvas.getContext("2d");
  pen?.setTransform(ratio, 0, 0, ratio, 0, 0);
  pen?.clearRect(0, 0, cssWidth, cssHeight);
  return pen;
}

function chartOf(pen: Pen, view: SceneView, width: number, height: number): Chart {
  const scale = width / view.span;
  return {
    ...{ pen, view, width, height, scale },
    x: (worldX) => (worldX - view.x) * scale + width / 2,
    y: (worldY) => (worldY - view.y) * scale + height / 2,
    near: (place) => ({
      ...place,
      x: unwrapNear(place.x, view.x, WORLD_WIDTH),
      y: unwrapNear(place.y, view.y, WORLD_HEIGHT),
    }),
  };
}

function fillSea({ pen, view, width, height, scale }: Chart): void {
  const water = waterPatternCanvas();
  const pattern = pen.createPattern(water, "repeat");
  if (!pattern) return;
  const period = Math.max(512, 512 * 2 ** Math.floor(Math.log2(Math.max(1, 0.7 / scale))));
  const zoom = (period * scale) / water.width;
  const left = wrapModulo(view.x - view.span / 2, period) * scale;
  const top = wrapModulo(view.y - (view.span * height) / width / 2, period) * scale;
  pattern.setTransform(new DOMMatrix([zoom, 0, 0, zoom, -left, -top]));
  pen.fillStyle = pattern;
  pen.fillRect(0, 0, width, height);
}

function fillWithMaster({ pen, width, height, scale, x, y }: Chart, master: HTMLImageElement): void {
  const pattern = pen.createPattern(master, "repeat");
  if (!pattern) return;
  const across = (WORLD_WIDTH * scale) / master.naturalWidth;
  const down = (WORLD_HEIGHT * scale) / master.naturalHeight;
  pattern.setTransform(new DOMMatrix([across, 0, 0, down, x(0), y(0)]));
  pen.fillStyle = pattern;
  pen.fillRect(0, 0, width, height);
}

function isOnCanvas(
  { width, height }: Chart,
  x: number,
  y: number,
  marginX: number,
  marginY = marginX,
): boolean {
  return x >= -marginX && y >= -marginY && x <= width + marginX && y <= height + marginY;
}

/** The coves by which one comes ashore. */
function drawLandmarks(chart: Chart): void {
  const { pen, view, scale } = chart;
  if (scale < 0.00014 || scale >= 0.08) return;
  const isNear = scale >= 0.00045;
  const isNamed = view.span < WORLD_WIDTH / 8 && view.span > 8000 && scale >= 0.00035;
  for (const { name, ...place } of SHORE_ENTRY_POINTS) {
    const at = chart.near(place);
    const [x, y] = [chart.x(at.x), chart.y(at.y)];
    if (!isOnCanvas(chart, x, y, 40)) continue;
    disc(pen, x, y, isNear ? 5.5 : 3.5, { fill: "rgba(232, 241, 212, 0.28)" });
    disc(pen, x, y, isNear ? 3.5 : 2.2, { stroke: "rgba(255, 228, 161, 0.72)", width: 1.2 });
    if (!isNamed) continue;
    pen.font = "11px Georgia,serif";
    pen.textAlign = "center";
    pen.textBaseline = "bottom";
    const width = pen.measureText(name).width + 8;
    pen.fillStyle = "rgba(23, 63, 70, 0.82)";
    pen.fillRect(x - width / 2, y - 19, width, 14);
    pen.fillStyle = "#ffe9ba";
    pen.fillText(name, x, y - 7);
  }
}

/** Homes that stand on real land bring no ground of their own. */
function hasOwnIsland({ id }: Pick<ChartHome, "id">): boolean {
  return id !== "castaway-home" && !id.startsWith("coast-");
}

function drawHomeGrounds(chart: Chart, homes: readonly ChartHome[]): void {
  const { pen, scale, width, height } = chart;
  for (const home of homes.filter(hasOwnIsland)) {
    const [x, y] = [chart.x(home.x), chart.y(home.y)];
    if (x + 370 * scale < 0 || y + 400 * scale < 0 || x - 60 * scale > width || y - 60 * scale > height)
      continue;
    if (ISLAND * scale < 5) disc(pen, x, y, 2.5, { fill: "#e5d5a1" });
    else {
      const ground = paintMeadowInteriorGround();
      pen.drawImage(ground, x - 48 * scale, y - 48 * scale, 416 * scale, 448 * scale);
    }
  }
}

interface Sprite {
  depth: number;
  draw(): void;
}

/** What stands further south covers what stands behind it. */
function drawSprites(
  chart: Chart,
  homes: readonly ChartHome[],
  players: readonly ChartPlayer[],
  invalidate: () => void,
): void {
  const { pen, scale, width, height } = chart;
  const sprites: Sprite[] = [];
  for (const home of homes) {
    const [x, y] = [chart.x(home.x), chart.y(home.y)];
    const isPast = x > width + 400 * scale || y > height + 400 * scale;
    if (isPast || x < -700 * scale || y < -700 * scale) continue;
    if (hasOwnIsland(home)) sprites.push(...decorOf(chart, home));
    sprites.push(...buildingsOf(chart, home));
  }
  for (const player of players) {
    const [x, y] = [chart.x(player.x), chart.y(player.y)];
    if (!isOnCanvas(chart, x, y, 64)) continue;
    const draw = () => {
      const { source, sx, sy, sw, sh } = playerAvatarSource(player.characterId, invalidate);
      pen.drawImage(source, sx, sy, sw, sh, x - 22 * scale, y - 37 * scale, 44 * scale, 44 * scale);
    };
    sprites.push({ depth: player.y, draw });
  }
  sprites.sort((a, b) => a.depth - b.depth);
  for (const { draw } of sprites) draw();
}

function decorOf({ pen, scale, x, y }: Chart, home: ChartHome): Sprite[] {
  return HOME_DECOR_LAYOUT.map((item) => ({
    depth: home.y + item.y,
    draw() {
      const name = item.key === "heart" ? (home.assembly?.family ?? "Unfitted") : item.key;
      const left = x(home.x + item.x - item.width / 2);
      const top = y(home.y + item.y - item.height * FIXTURE_FOOT);
      pen.drawImage(paintFixtureSprite(name), left, top, item.width * scale, item.height * scale);
    },
  }));
}

function buildingsOf(chart: Chart, home: Pick<ChartHome, "x" | "y" | "structures">): Sprite[] {
  return home.structures.flatMap((structure) => {
    if (!Object.hasOwn(BUILDING_TEMPLATES, structure.templateId)) return [];
    const { depth } = structureAnchor(structure);
    return [{ depth: home.y + depth, draw: () => drawBuilding(chart, home, structure) }];
  });
}

function drawBuilding(
  { pen, scale, x, y }: Chart,
  home: Readonly<Point>,
  structure: ChartHome["structures"][number],
): void {
  const anchor = structureAnchor(structure);
  const picture = paintStructureProp(structure.templateId, structure.rotation);
  const width = (picture.width / PAINT_SCALE) * scale;
  const height = (picture.height / PAINT_SCALE) * scale;
  pen.drawImage(picture, x(home.x + anchor.x) - width / 2, y(home.y + anchor.y) - height / 2, width, height);
}

/** Bridges between islands, and the way ashore while they are moored. */
function drawDecks(chart: Chart, decks: readonly ChartDeck[]): void {
  if (ISLAND * chart.scale < 12) return;
  for (const deck of decks.map(chart.near)) {
    const { picture, x, y, width, height } = paintDeck(deck);
    const { pen, scale } = chart;
    pen.drawImage(picture, chart.x(deck.x + x), chart.y(deck.y + y), width * scale, height * scale);
  }
}

/** Green where it may stand, red where it may not. */
function drawPlan(chart: Chart, { island, structure, isAllowed }: ChartPlan): void {
  const { pen, scale } = chart;
  const home = chart.near(island);
  const { width, height } = turnedFootprint(structure);
  const ground = [
    chart.x(home.x + structure.x * TILE_SIZE),
    chart.y(home.y + structure.y * TILE_SIZE),
    width * TILE_SIZE * scale,
    height * TILE_SIZE * scale,
  ] as const;
  pen.save();
  pen.fillStyle = isAllowed ? "rgba(143, 240, 164, 0.45)" : "rgba(240, 96, 74, 0.5)";
  pen.strokeStyle = isAllowed ? "#e9ffe9" : "#ffd9cf";
  pen.lineWidth = 2;
  pen.fillRect(...ground);
  pen.strokeRect(...ground);
  pen.globalAlpha = 0.8;
  drawBuilding(chart, home, structure);
  pen.restore();
}

function drawPlayerMarks(chart: Chart, players: readonly ChartPlayer[]): void {
  const { pen, scale } = chart;
  for (const player of players) {
    const x = chart.x(player.x);
    if (scale < 0.35) {
      const y = chart.y(player.y);
      if (scale < 0.012 || !isOnCanvas(chart, x, y, 16)) continue;
      disc(pen, x, y, 4, { fill: "#fff3d8", stroke: "#163b42", width: 1.5 });
      continue;
    }
    const y = chart.y(player.y + 10);
    if (!isOnCanvas(chart, x, y, 120, 40)) continue;
    const name = player.characterName || player.username;
    pen.font = "12px Georgia,serif";
    pen.textAlign = "center";
    pen.textBaseline = "top";
    const width = pen.measureText(name).width + 14;
    pen.fillStyle = "#173f46";
    pen.fillRect(x - width / 2, y, width, 20);
    pen.fillStyle = "#fff4d8";
    pen.fillText(name, x, y + 4);
  }
}

function drawRoute(chart: Chart, { fromX, fromY, toX, toY, preview }: ChartRoute): void {
  const { pen } = chart;
  const from = chart.near({ x: fromX, y: fromY });
  const [x0, y0] = [chart.x(from.x), chart.y(from.y)];
  const x1 = chart.x(unwrapNear(toX, from.x, WORLD_WIDTH));
  const y1 = chart.y(unwrapNear(toY, from.y, WORLD_HEIGHT));
  pen.save();
  pen.globalAlpha = preview ? 0.72 : 1;
  pen.setLineDash([8, 6]);
  for (const [stroke, width] of [
    ["#173f48", 4],
    ["#ffe4a1", 2],
  ] as const) {
    pen.strokeStyle = stroke;
    pen.lineWidth = width;
    pen.beginPath();
    pen.moveTo(x0, y0);
    pen.lineTo(x1, y1);
    pen.stroke();
  }
  pen.setLineDash([]);
  disc(pen, x1, y1, preview ? 7 : 6, { fill: "#ffe4a1", stroke: "#173f48", width: 2 });
  if (preview) disc(pen, x1, y1, 13, { stroke: "#ffe4a1", width: 2 });
  pen.restore();
}
