import { type Box, MECHANISM_CROPS, PAINTED_SPRITE_CROPS, type SpriteKey } from "./crops";
import { loadImage } from "./images";
import { OBSERVATORY_SHEETS, PAINTED_SHEETS, sheetPath } from "./sheetNames";

/** The sheets of art from which pictures are put together. They are fetched when the first of these is to be seen. */

const images = new Map<string, CanvasImageSource>();

/** Sheets that are needed together. */
class Batch {
  readonly #sheets: readonly string[];
  readonly #listeners = new Set<() => void>();
  #isAsked = false;

  constructor(sheets: readonly string[]) {
    this.#sheets = sheets;
  }

  /** Fetches them once. The listener is told when they are there, all together. */
  collect(listener: () => void): void {
    if (this.#sheets.every((sheet) => images.has(sheet))) return;
    this.#listeners.add(listener);
    if (this.#isAsked) return;
    this.#isAsked = true;
    const arrived = new Map<string, CanvasImageSource>();
    const arrive = (sheet: string, image: CanvasImageSource) => {
      arrived.set(sheet, image);
      if (arrived.size < this.#sheets.length) return;
      for (const [name, found] of arrived) images.set(name, found);
      for (const tell of this.#listeners) tell();
      this.#listeners.clear();
    };
    for (const sheet of this.#sheets) {
      const image = loadImage(sheetPath(sheet), () => arrive(sheet, image));
      // What is missing draws nothing, and keeps nobody from the rest.
      const miss = () => {
        reportError(new Error(`Missing bundled artwork: ${sheet}`));
        arrive(sheet, blankSheet());
      };
      image.addEventListener("error", miss, { once: true });
    }
  }

  forget(listener: () => void): void {
    this.#listeners.delete(listener);
  }
}

const MECHANISMS = "mechanisms";
const islands = new Batch(PAINTED_SHEETS);
const halls = new Batch([...OBSERVATORY_SHEETS, MECHANISMS]);

/** The home islands need nothing of the Observatory. */
export function collectPaintedSheets(listener: () => void, withObservatory = false): void {
  islands.collect(listener);
  if (withObservatory) halls.collect(listener);
}

export function forgetSheetListener(listener: () => void): void {
  islands.forget(listener);
  halls.forget(listener);
}

export function paintedSheetImage(sheet: string): CanvasImageSource | undefined {
  return images.get(sheet);
}

export function paintedSheetsReady(): boolean {
  return images.has("water") && images.has("ground") && images.has("props");
}

function blankSheet(): HTMLCanvasElement {
  const canvas = document.createElement("canvas");
  canvas.width = 4;
  canvas.height = 4;
  return canvas;
}

type Pen = CanvasRenderingContext2D;

/** Stretches the picture into the rectangle. */
export function drawSprite(
  pen: Pen,
  key: SpriteKey,
  x: number,
  y: number,
  width: number,
  height: number,
): void {
  const { sheet, crop } = PAINTED_SPRITE_CROPS[key];
  const image = images.get(sheet);
  if (!image) throw new Error(`Artwork was not loaded: ${key}`);
  pen.drawImage(image, ...(crop as Box), x, y, width, height);
}

export function drawPaintedSheet(
  pen: Pen,
  sheet: string,
  x: number,
  y: number,
  width: number,
  height: number,
): void {
  const image = images.get(sheet);
  if (!image) throw new Error(`Artwork was not loaded: ${sheet}`);
  pen.drawImage(image, x, y, width, height);
}

/** Nothing as long as the sheet of mechanisms isn't there. */
export function drawMechanismCrop(
  pen: Pen,
  index: number,
  x: number,
  y: number,
  width: number,
  height: number,
): void {
  const image = images.get(MECHANISMS);
  if (image) pen.drawImage(image, ...(MECHANISM_CROPS[index] as Box), x, y, width, height);
}
