import type { Pen } from "../cartography/shapes";

export const LABEL_FONT = "700 10.5px system-ui, sans-serif";

export interface MapLabel {
  /** What it names: a press on the label means that. */
  of?: object;
  text: string;
  /** Its place, in pixels of the map. */
  x: number;
  y: number;
  colour: string;
  font?: string;
  /** Where several want one place: always shown, above them if there is room, or only at its own place. */
  need?: "always" | "above" | "free";
}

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
/** How many labels can stand above each other at one place. */
const MOST_IN_COLUMN = 5;
const ORDER = { always: 0, above: 1, free: 2 };
/** How far below or above its own place the name of a stretch of land can stand. */
const ASIDE = [24, -24];

interface Box {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** Where a label was written. */
export interface WrittenLabel extends Box {
  of: object | undefined;
}

/** The labels of one pass over a map: none lies over another, and beside an edge each keeps its whole text. */
export interface MapLabels {
  ask(label: MapLabel): void;
  /** Writes what was asked for, the most needed first. */
  write(): readonly WrittenLabel[];
  /** Keeps all labels off what is drawn there. */
  keepClear(x: number, y: number, size: number): void;
  /** Keeps names of places off what is drawn there. */
  keepOff(x: number, y: number, size: number): void;
  /** A place for two lines: the one that is asked for, or one just above or below. */
  findPlace(x: number, y: number, width: number, isAside: boolean): Box | undefined;
}

export function createMapLabels(pen: Pen, mapWidth: number): MapLabels {
  const asked: MapLabel[] = [];
  const texts: Box[] = [];
  const signs: Box[] = [];
  const whole = (x: number, width: number) => Math.max(width / 2, Math.min(mapWidth - width / 2, x));
  const isInView = (x: number) => x >= 0 && x <= mapWidth;
  const place = ({ of, text, x, y, colour, font, need = "free" }: MapLabel): WrittenLabel[] => {
    if (!isInView(x)) return [];
    const width = labelWidth(text);
    const box = { of, x: whole(x, width), y, width, height: HEIGHT };
    for (let line = 1; need !== "free" && line < MOST_IN_COLUMN; line++) {
      const below = texts.filter((other) => isTaken([other], box));
      if (below.length === 0) break;
      box.y = Math.min(...below.map((other) => other.y - (other.height + HEIGHT) / 2));
    }
    if (isTaken(texts, box)) {
      if (need !== "always") return [];
      box.y = y;
    }
    texts.push(box);
    drawMapLabel(pen, text, box.x, box.y, colour, font);
    return [box];
  };
  return {
    ask: (label) => void asked.push(label),
    write() {
      const order = ({ need = "free" }: MapLabel) => ORDER[need];
      return asked.sort((a, b) => order(a) - order(b)).flatMap(place);
    },
    keepClear: (x, y, size) => texts.push({ x, y, width: size, height: size }),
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

/** What the label under a press names. */
export function namedAt(labels: readonly WrittenLabel[], x: number, y: number): object | undefined {
  return labels.findLast((label) => isTaken([label], { x, y, width: 0, height: 0 }))?.of;
}

function isTaken(boxes: readonly Box[], { x, y, width, height }: Box): boolean {
  return boxes.some(
    (box) => Math.abs(box.x - x) < (box.width + width) / 2 && Math.abs(box.y - y) < (box.height + height) / 2,
  );
}
