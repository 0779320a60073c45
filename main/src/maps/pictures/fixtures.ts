/*
 * Paints the icon of a usable thing from nothing but its id. The id is tested by its first word,
 * its ending and the words in it, and the first test that fits decides whether the picture is cut
 * from a sheet, borrowed from the trophies or drawn in strokes. The painters share one pen and are
 * laid out around the line x = 48, over a shadow that is laid first. An id that fits no test still
 * gets a picture, the relay.
 */
import { disc, type Pen, polygon } from "../cartography/shapes";
import { fillRoundRect, glow, gradient, makePaintCanvas, softShadow, strokePolyline } from "./brush";
import { MECHANISM_CROPS, type SpriteKey } from "./crops";
import { paintTrophy } from "./loot";
import { drawMechanismCrop, drawSprite } from "./sheets";

/** A small picture of anything that can be used, by its id. */

/** By the beginning of the id, where each lies on the sheet of mechanisms. */
export const MECHANISM_KINDS: ReadonlyMap<string, number> = new Map([
  ["lever", 0],
  ["ratchet", 1],
  ["switch", 2],
  ["clue", 3],
  ["release", 4],
  ["bypass", 5],
  ["coupling", 6],
  ["socket", 7],
]);
/**
 * Kinds that are missing here are shown 66 units high.
 */
const MECHANISM_HEIGHTS: ReadonlyMap<string, number> = new Map([
  ["clue", 52],
  ["socket", 49],
]);

type Box = readonly [x: number, y: number, width: number, height: number];
/**
 * In units of the icon, unlike the boxes of the crops, which are in pixels of a sheet.
 */
const USUAL: Box = [20, 8, 56, 64];

/** In a square of 96 units. */
export function paintFixtureIcon(id: string): HTMLCanvasElement {
  const { canvas, pen } = makePaintCanvas(96);
  softShadow(pen, 48, 75, 32, 8);
  const [kind] = id.split("-", 1);
  const begins = (...beginnings: string[]) => beginnings.some((one) => id.startsWith(one));
  const hasWord = (...words: string[]) => words.some((word) => id.includes(word));
  const show = (key: SpriteKey, at = USUAL) => drawSprite(pen, key, ...at);

  // These two keep the shadow, which is already painted, and get no picture over it.
  if (id === "observatory-door" || id === "observatory-exit") return canvas;
  // The order matters. An id such as "switch-gate" is a gate, since the ending is tested before
  // the first word. "shore-timber" is kept from the pennant and goes on to the salvage, while
  // "shore-glass" passes that test too and ends at the relay.
  if (id.endsWith("-gate") || id === "observatory-route") paintGate(pen);
  else if (MECHANISM_KINDS.has(kind)) paintMechanism(pen, kind, id);
  else if (id === "proving-beacon" || id.endsWith("-cairn")) show("beacon", [22, 6, 52, 68]);
  else if (id === "bloom-anchor") pen.drawImage(paintTrophy("SKYFLOWER"), 16, 4, 64, 72);
  else if (begins("mooring-")) pen.drawImage(paintTrophy("LANTERN_NEST"), 16, 4, 64, 72);
  else if (begins("guide-")) show("LANTERN", [20, 10, 56, 62]);
  else if (begins("crossing-", "seed-", "plant-", "reveal-")) show(begins("reveal-") ? "beacon" : "Grove");
  else if (id === "proving-mooring" || (begins("shore-") && !hasWord("driftwood", "timber", "glass"))) {
    // The stone comes first, so that the foot of the pennant covers it.
    show("stone", [26, 48, 44, 24]);
    show("PENNANT", [22, 6, 52, 62]);
  } else if (hasWord("salvage", "driftwood", "timber")) show("salvage");
  else show(begins("brace") ? "Grove" : "relay");
  return canvas;
}

function paintMechanism(pen: Pen, kind: string, id: string): void {
  // The caller has already found the kind in the map, so the number is there.
  const index = MECHANISM_KINDS.get(kind)!;
  const [, , width, height] = MECHANISM_CROPS[index];
  const shownHeight = MECHANISM_HEIGHTS.get(kind) ?? 66;
  // Keeps the proportions of the crop: a lever, 320 by 406 pixels, is about 52 wide at a height of
  // 66.
  const shownWidth = (shownHeight * width) / height;
  // Centred on x = 48 with the foot at y = 76, so a lower kind starts further down: a clue, 52
  // high, at y = 24.
  drawMechanismCrop(pen, index, 48 - shownWidth / 2, 76 - shownHeight, shownWidth, shownHeight);
  // The third part of the id is the pattern, 2 for "switch-a-2". Without a third part the number
  // is NaN, which matches no glyph.
  if (kind === "switch") paintSwitchGlyph(pen, Number(id.split("-")[2]));
}

/** A shell, a wave or a star, as the switches are named. */
export function paintSwitchGlyph(pen: Pen, pattern: number): void {
  pen.save();
  pen.strokeStyle = "#fff1bc";
  pen.lineWidth = 2.5;
  if (pattern === 0) {
    pen.beginPath();
    pen.arc(48, 29, 10, Math.PI, 0);
    pen.lineTo(48, 36);
    pen.closePath();
    pen.stroke();
    for (const [x, y] of [
      [43, 23],
      [48, 23],
      [53, 23],
    ])
      strokePolyline(pen, [48, 35, x, y], "#fff1bc", 1.3);
  } else if (pattern === 1) {
    for (const y of [26, 31]) {
      pen.beginPath();
      pen.moveTo(37, y);
      pen.bezierCurveTo(41, y - 5, 44, y - 5, 48, y);
      pen.bezierCurveTo(52, y + 5, 55, y + 5, 59, y);
      pen.stroke();
    }
  } else if (pattern === 2) {
    // Ten points 36 degrees apart, starting at the top, with long and short radii in turn. The
    // factor 0.7 flattens the star, so its tip lies 7.7 above the centre and not 11.
    const star = Array.from({ length: 10 }, (_, point) => {
      const angle = -Math.PI / 2 + (point * Math.PI) / 5;
      const radius = point % 2 === 0 ? 11 : 4;
      return [radius * Math.cos(angle), 0.7 * radius * Math.sin(angle)] as const;
    });
    polygon(pen, 48, 29, star, { stroke: "#fff1bc", width: 2.5 });
  }
  pen.restore();
}

/** A lantern over a way through. */
function paintGate(pen: Pen): void {
  glow(pen, 48, 74, 34, 11, "#83c8ba44", "#83c8ba00");
  fillRoundRect(pen, 28, 68, 40, 9, "#15383e", 3);
  const brass = gradient(
    pen,
    [32, 0, 64, 0],
    [
      [0, "#314e50"],
      [0.3, "#ddc68c"],
      [0.55, "#8d8057"],
      [1, "#29494c"],
    ],
  );
  fillRoundRect(pen, 33, 62, 30, 8, brass);
  fillRoundRect(pen, 43, 34, 10, 30, brass);
  fillRoundRect(pen, 38, 32, 20, 4, "#c4b077", 1);
  pen.strokeStyle = "#364e4c";
  pen.lineWidth = 2.5;
  pen.beginPath();
  pen.arc(48, 34, 14, Math.PI, 0);
  pen.stroke();
  fillRoundRect(pen, 37, 12, 22, 21, "#273f42", 3);
  fillRoundRect(pen, 40, 15, 16, 15, "#f4d994", 2);
  strokePolyline(pen, [48, 15, 48, 30], "#8c784f", 1.4);
  strokePolyline(pen, [40, 22.5, 56, 22.5], "#8c784f", 1.4);
  // Offsets from the point (48, 12) given to polygon; the bright line below traces the same slopes
  // in plain canvas units, and its peak at (48, 4) carries the knob.
  const cap = [
    [-14, 0],
    [0, -8],
    [14, 0],
  ] as const;
  polygon(pen, 48, 12, cap, { fill: "#273f42" });
  strokePolyline(pen, [34, 12, 48, 4, 62, 12], "#dcc28c", 1.8);
  disc(pen, 48, 4, 1.6, { fill: "#dcc28c" });
}
