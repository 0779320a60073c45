import type { Point } from "@brindova/content/world-geography/units";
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
/** So far below or above its own place the name of a stretch of land can stand. */
const ASIDE = [24, -24];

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
  /** A place for two lines: the one that is asked for, or one just above or below. */
  findPlace(x: number, y: number, width: number, isAside: boolean): Point | undefined;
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
    findPlace(placeX, placeY, width, isAside) {
      if (!isInView(placeX)) return undefined;
      const places = (isAside ? ASIDE : [0]).map((down) => ({
        x: whole(placeX, width),
        y: placeY + down,
        width,
        height: 2 * HEIGHT,
      }));
      const free = places.find((place) => !isTaken(texts, place) && !isTaken(signs, place));
      if (free) texts.push(free);
      return free;
    },
  };
}

function isTaken(boxes: readonly Box[], { x, y, width, height }: Box): boolean {
  return boxes.some(
    (box) => Math.abs(box.x - x) < (box.width + width) / 2 && Math.abs(box.y - y) < (box.height + height) / 2,
  );
}
