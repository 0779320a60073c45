import { COASTLINE_RINGS, type CoastlineRing } from "@brindova/content/world-geography/coast";
import {
  MACRO_RASTER_HEIGHT,
  MACRO_RASTER_WIDTH,
  sampleMacroFields,
} from "@brindova/content/world-geography/rasters";
import { LEGACY_TO_WORLD_SCALE, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import {
  CanvasTexture,
  LinearFilter,
  Mesh,
  MeshBasicMaterial,
  OrthographicCamera,
  PlaneGeometry,
  Scene,
  type WebGLRenderer,
} from "three";
import { paletteOf } from "../ground/palette";

interface MapRequest {
  open: boolean;
  /** The view in legacy units. */
  centerX: number;
  centerY: number;
  spanX: number;
  /** The map's size on the page, in CSS pixels. */
  width: number;
  height: number;
  hoveredRegion: string;
}

const RELIEF_ROWS_PER_TICK = 24;
const SEA = "#3f8fb0";

/** The whole world seen from above, behind the page's map. */
export class WorldMap {
  readonly #canvas = document.createElement("canvas");
  readonly #texture = new CanvasTexture(this.#canvas);
  readonly #scene = new Scene();
  readonly #camera = new OrthographicCamera(-1, 1, 1, -1, 0, 1);
  readonly #sheet = new Mesh(
    new PlaneGeometry(2, 2),
    new MeshBasicMaterial({ map: this.#texture, depthTest: false }),
  );
  readonly #relief = document.createElement("canvas");
  #reliefRows = 0;
  #text = "";
  #request: MapRequest | null = null;
  #stale = true;

  constructor() {
    this.#texture.minFilter = LinearFilter;
    this.#texture.generateMipmaps = false;
    this.#scene.add(this.#sheet);
    this.#relief.width = MACRO_RASTER_WIDTH;
    this.#relief.height = MACRO_RASTER_HEIGHT;
  }

  /** Takes the page's wish; answers whether the map is open now. */
  read(text: string): boolean {
    if (text !== this.#text) {
      this.#text = text;
      this.#stale = true;
      this.#request = parse(text);
    }
    return this.#request?.open === true;
  }

  draw(renderer: WebGLRenderer, width: number, height: number): void {
    if (!this.#request) return;
    if (this.#reliefRows < MACRO_RASTER_HEIGHT) {
      this.#shadeMoreRelief();
      this.#stale ||= this.#reliefRows === MACRO_RASTER_HEIGHT;
    }
    if (this.#canvas.width !== width || this.#canvas.height !== height) {
      this.#canvas.width = width;
      this.#canvas.height = height;
      this.#texture.dispose();
      this.#stale = true;
    }
    if (this.#stale) {
      this.#stale = false;
      paintMap(this.#canvas, this.#relief, this.#request);
      this.#texture.needsUpdate = true;
    }
    renderer.render(this.#scene, this.#camera);
  }

  dispose(): void {
    this.#texture.dispose();
    this.#sheet.geometry.dispose();
    this.#sheet.material.dispose();
  }

  /** The relief takes a moment, so it is worked out in strips. */
  #shadeMoreRelief(): void {
    const pen = this.#relief.getContext("2d");
    if (!pen) return;
    const rows = Math.min(RELIEF_ROWS_PER_TICK, MACRO_RASTER_HEIGHT - this.#reliefRows);
    const strip = pen.createImageData(MACRO_RASTER_WIDTH, rows);
    for (let row = 0, at = 0; row < rows; row++) {
      for (let column = 0; column < MACRO_RASTER_WIDTH; column++, at += 4) {
        shadePlace(strip.data, at, column, this.#reliefRows + row);
      }
    }
    pen.putImageData(strip, 0, this.#reliefRows);
    this.#reliefRows += rows;
  }
}

function parse(text: string): MapRequest | null {
  if (!text) return null;
  try {
    const request = JSON.parse(text) as MapRequest;
    return request.open && request.spanX > 0 && request.width > 0 ? request : null;
  } catch {
    return null;
  }
}

const cellX = WORLD_DIMENSIONS.width / MACRO_RASTER_WIDTH;
const cellY = WORLD_DIMENSIONS.height / MACRO_RASTER_HEIGHT;

function shadePlace(data: Uint8ClampedArray, at: number, column: number, row: number): void {
  const [x, y] = [(column + 0.5) * cellX, (row + 0.5) * cellY];
  const place = sampleMacroFields(x, y);
  const east = sampleMacroFields((x + cellX) % WORLD_DIMENSIONS.width, y);
  const palette = paletteOf(place.region);
  const light = 1 + (place.macroElev - east.macroElev) * 0.9;
  const blend: readonly (readonly [colour: number, share: number])[] = [
    [palette.forest, place.macroForest * 0.8],
    [palette.sand, place.sandW * 0.8],
    [palette.marsh, place.marshW * 0.8],
    [palette.rock, Math.max(place.rockW, place.macroElev * 1.4 - 0.7)],
    [0xf4f7fa, Math.max(place.snowW, place.macroElev * 4 - 3)],
    [0xb5694a, place.lavaW * 0.6],
    [0x5fb0c4, place.riverW * 0.8],
  ];
  for (let part = 0; part < 3; part++) {
    const shift = 16 - part * 8;
    let value = (palette.grass >> shift) & 255;
    for (const [colour, share] of blend)
      value += (((colour >> shift) & 255) - value) * Math.min(1, Math.max(0, share));
    data[at + part] = value * light;
  }
  data[at + 3] = 255;
}

function paintMap(canvas: HTMLCanvasElement, relief: HTMLCanvasElement, request: MapRequest): void {
  const pen = canvas.getContext("2d");
  if (!pen) return;
  const { width, height } = canvas;
  const span = request.spanX * LEGACY_TO_WORLD_SCALE;
  const scale = width / span;
  const [centerX, centerY] = [
    request.centerX * LEGACY_TO_WORLD_SCALE,
    request.centerY * LEGACY_TO_WORLD_SCALE,
  ];
  pen.setTransform(1, 0, 0, 1, 0, 0);
  const sea = pen.createLinearGradient(0, 0, 0, height);
  sea.addColorStop(0, "#4b9dbb");
  sea.addColorStop(1, SEA);
  pen.fillStyle = sea;
  pen.fillRect(0, 0, width, height);
  const { width: worldWidth, height: worldHeight } = WORLD_DIMENSIONS;
  for (const east of [-1, 0, 1]) {
    for (const south of [-1, 0, 1]) {
      const left = width / 2 + (east * worldWidth - centerX) * scale;
      const top = height / 2 + (south * worldHeight - centerY) * scale;
      const isSeen =
        left < width && top < height && left + worldWidth * scale > 0 && top + worldHeight * scale > 0;
      if (isSeen) paintWorld(pen, relief, request.hoveredRegion, left, top, scale);
    }
  }
}

function paintWorld(
  pen: CanvasRenderingContext2D,
  relief: HTMLCanvasElement,
  hovered: string,
  left: number,
  top: number,
  scale: number,
): void {
  const outline = (rings: readonly CoastlineRing[]) => {
    const path = new Path2D();
    for (const { xs, ys, len } of rings) {
      path.moveTo(left + xs[0]! * scale, top + ys[0]! * scale);
      for (let point = 1; point < len; point++)
        path.lineTo(left + xs[point]! * scale, top + ys[point]! * scale);
      path.closePath();
    }
    return path;
  };
  const land = outline(COASTLINE_RINGS);
  pen.lineJoin = "round";
  for (const [wide, ink] of [
    [26, "rgba(160, 226, 222, 0.16)"],
    [15, "rgba(176, 236, 228, 0.24)"],
    [7, "rgba(226, 250, 240, 0.4)"],
  ] as const) {
    pen.lineWidth = wide;
    pen.strokeStyle = ink;
    pen.stroke(land);
  }
  pen.save();
  pen.clip(land);
  pen.fillStyle = "#a3b873";
  pen.fill(land);
  pen.imageSmoothingQuality = "high";
  pen.drawImage(relief, left, top, WORLD_DIMENSIONS.width * scale, WORLD_DIMENSIONS.height * scale);
  pen.restore();
  pen.lineWidth = 1.6;
  pen.strokeStyle = "rgba(58, 66, 54, 0.75)";
  pen.stroke(land);
  if (!hovered) return;
  pen.fillStyle = "rgba(255, 244, 200, 0.28)";
  pen.fill(outline(COASTLINE_RINGS.filter(({ region }) => region === hovered)));
}
