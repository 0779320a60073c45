import type { Pen } from "../cartography/shapes";

export const LABEL_FONT = "700 10.5px system-ui, sans-serif";

export type PlaceMapLabel = (
  text: string,
  x: number,
  y: number,
  colour: string,
  font?: string,
  /** It is drawn over whatever is there. */
  forced?: boolean,
) => boolean;

export function drawMapLabel(
  pen: Pen,
  text: string,
  x: number,
  y: number,
  colour: string,
  font = LABEL_FONT,
): void {
  pen.font = font;
  pen.textAlign = "center";
  pen.textBaseline = "middle";
  pen.lineJoin = "round";
  pen.lineWidth = 3.2;
  pen.strokeStyle = "rgba(6, 20, 28, 0.92)";
  pen.strokeText(text, x, y);
  pen.fillStyle = colour;
  pen.fillText(text, x, y);
}

export function labelWidth(text: string): number {
  return text.length * 6.2 + 8;
}

/**
 * For one pass over a map of that width: a label that would lie over an earlier one is left out, and the answer is no.
 * What is named beside an edge keeps its whole name.
 */
export function createLabelPlacer(pen: Pen, mapWidth: number): PlaceMapLabel {
  const taken: { x: number; y: number; width: number }[] = [];
  const HEIGHT = 14;
  return (text, placeX, y, colour, font, forced = false) => {
    const width = labelWidth(text);
    const isInView = placeX >= 0 && placeX <= mapWidth;
    const x = isInView ? Math.max(width / 2, Math.min(mapWidth - width / 2, placeX)) : placeX;
    const isTaken = taken.some(
      (box) => Math.abs(box.x - x) < (box.width + width) / 2 && Math.abs(box.y - y) < HEIGHT,
    );
    if (isTaken && !forced) return false;
    taken.push({ x, y, width });
    drawMapLabel(pen, text, x, y, colour, font);
    return true;
  };
}
