import { type Box, PAINTED_SPRITE_CROPS, type SpriteKey } from "./crops";
import { loadImage } from "./images";

/** The sheets from which the home islands are put together. They are fetched when the painted chart is first shown. */

export const PAINTED_SHEETS = [
  ...["ground", "cabin", "fixtures", "sailor", "water", "props", "details", "finishes"],
  ...["coastal-meadow-interior", "coastal-meadow-details", "features-trees", "features-rocks"],
] as const;

const images = new Map<string, CanvasImageSource>();
const listeners = new Set<() => void>();
let isLoading = false;

/** Asks for all of them once. The listener is told when they are there, all together. */
export function collectPaintedSheets(listener: () => void): void {
  if (paintedSheetsReady()) return;
  listeners.add(listener);
  if (isLoading) return;
  isLoading = true;
  const arrived = new Map<string, CanvasImageSource>();
  const arrive = (sheet: string, image: CanvasImageSource) => {
    arrived.set(sheet, image);
    if (arrived.size < PAINTED_SHEETS.length) return;
    for (const [name, found] of arrived) images.set(name, found);
    for (const tell of listeners) tell();
    listeners.clear();
  };
  for (const sheet of PAINTED_SHEETS) {
    const image = loadImage(`/game/${sheet}-v1.webp`, () => arrive(sheet, image));
    // What is missing draws nothing, and keeps nobody from the rest.
    image.addEventListener("error", () => arrive(sheet, blankSheet()), { once: true });
  }
}

export function forgetSheetListener(listener: () => void): void {
  listeners.delete(listener);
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
