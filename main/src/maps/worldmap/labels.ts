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

const HEIGHT = 14;
/** So far above its own place a forced label may move, in lines. */
const MOST_RAISED = 2;
/** Where else the name of a stretch of land can stand: across by its width, and down in pixels. */
const PLACES_BESIDE = [
  [0, 0],
  [0, 28],
  [0, -28],
  [-0.7, 0],
  [0.7, 0],
] as const;

interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** The labels of one pass over a map: none lies over another, and beside an edge each keeps its whole text. */
export interface MapLabels {
  /** Answers no for a label that finds no place. */
  place: PlaceMapLabel;
  /** Keeps names of places off what is drawn there. */
  keepOff(x: number, y: number, size: number): void;
  /** Two lines that can as well stand a little aside. */
  placeAround(x: number, y: number, width: number, draw: (x: number, y: number) => void): void;
}

export function createMapLabels(pen: Pen, mapWidth: number): MapLabels {
  const texts: Box[] = [];
  const signs: Box[] = [];
  const whole = (x: number, width: number) => Math.max(width / 2, Math.min(mapWidth - width / 2, x));
  const isInView = (x: number) => x >= 0 && x <= mapWidth;
  return {
    place(text, placeX, placeY, colour, font, forced = false) {
      if (!isInView(placeX)) return false;
      const width = labelWidth(text);
      const box = { x: whole(placeX, width), y: placeY, width, height: HEIGHT };
      if (isTaken(texts, box) && !forced) return false;
      for (let raised = 1; raised <= MOST_RAISED && isTaken(texts, box); raised++) box.y -= HEIGHT;
      if (isTaken(texts, box)) box.y = placeY;
      texts.push(box);
      drawMapLabel(pen, text, box.x, box.y, colour, font);
      return true;
    },
    keepOff: (x, y, size) => signs.push({ x, y, width: size, height: size }),
    placeAround(placeX, placeY, width, draw) {
      if (!isInView(placeX)) return;
      for (const [across, down] of PLACES_BESIDE) {
        const x = whole(placeX + across * width, width);
        const box = { x, y: placeY + down, width, height: 2 * HEIGHT };
        if (isTaken(texts, box) || isTaken(signs, box)) continue;
        texts.push(box);
        draw(x, placeY + down);
        return;
      }
    },
  };
}

function isTaken(boxes: readonly Box[], { x, y, width, height }: Box): boolean {
  return boxes.some(
    (box) => Math.abs(box.x - x) < (box.width + width) / 2 && Math.abs(box.y - y) < (box.height + height) / 2,
  );
}
