/*
 * Paints small pictures of things found and won, putting them together from shapes, gradients and
 * a few crops. An icon starts with a glow and a shadow, and then the kind and the id choose one
 * painter that draws over them on the same pen. Trophies are pictures in their own right on a
 * smaller canvas, which the icons of the same name copy in whole. Painters that turn or shift the
 * pen put it back afterwards.
 */
import { SCROLL_FAMILY_STYLES, SCROLLS_BY_ID } from "@brindova/content/scrolls/catalog";
import { isScrollId } from "@brindova/content/scrolls/knowledge";
import { type Pen, polygon } from "../cartography/shapes";
import {
  fillEllipse,
  fillRoundRect,
  glow,
  gradient,
  makePaintCanvas,
  outlineEllipse,
  outlineRoundRect,
  softShadow,
  strokePolyline,
} from "./brush";
import { drawSprite } from "./sheets";

/** What lies on the ground, and what one brings home from adventures. */

export type LootKind = "resource" | "item";

export function paintLootIcon(kind: LootKind, id: string): HTMLCanvasElement {
  const { canvas, pen } = makePaintCanvas(72);
  glow(pen, 36, 46, 26, 12, "rgba(255, 232, 168, 0.36)", "rgba(255, 232, 168, 0)");
  softShadow(pen, 36, 51, 20, 7);
  // A resource is settled by its kind alone, whatever its id. For an item the table of painters
  // comes before the scrolls, and it is asked for its own keys, so that an id like "toString" does
  // not find an inherited function. An item that is in neither gets two plain ovals.
  if (kind === "resource") paintResource(pen, id);
  else if (Object.hasOwn(ITEMS, id)) ITEMS[id](pen);
  else if (isScrollId(id)) paintScroll(pen, SCROLL_FAMILY_STYLES[SCROLLS_BY_ID[id].family]);
  else {
    fillEllipse(pen, 36, 38, 15, 10, "#ad9952");
    fillEllipse(pen, 36, 38, 7, 4.5, "#726230");
  }
  return canvas;
}

function paintResource(pen: Pen, resource: string): void {
  if (resource === "Shorestone") drawSprite(pen, "meadow-boulders", 14, 18, 44, 36);
  else if (resource === "Vudadorov") {
    // The points are places on the canvas, hence the 0, 0 given to polygon.
    const crystal = [
      [25, 50],
      [34, 24],
      [46, 34],
      [40, 52],
    ] as const;
    polygon(pen, 0, 0, crystal, { fill: "#4ad2c5", stroke: "#1d6262", width: 1.4 });
    strokePolyline(pen, [33, 27, 37, 46], "#f2fffe", 1.6);
  } else drawSprite(pen, "salvage", 14, 16, 44, 40);
}

/** Two strokes: the dark edge, and the lighter middle of a handle. */
function paintHandle(
  pen: Pen,
  line: readonly number[],
  edge: string,
  middle: string,
  widths = [6, 2.8],
): void {
  // The same line twice, the wide one first: with the usual widths of 6 and 2.8, a dark edge of
  // 1.6 is left on both sides.
  strokePolyline(pen, line, edge, widths[0]);
  strokePolyline(pen, line, middle, widths[1]);
}

/**
 * By item id. A painter gets the pen of a canvas of 72 units with the glow and the shadow already
 * on it, and draws from back to front, so a handle comes before the head that covers its end.
 */
const ITEMS: Readonly<Record<string, (pen: Pen) => void>> = {
  CAMP_LANTERN: (pen) => drawSprite(pen, "LANTERN", 16, 12, 40, 46),
  SPYGLASS: (pen) => drawSprite(pen, "TELESCOPE", 14, 12, 44, 46),
  STONE_HATCHET(pen) {
    paintHandle(pen, [20, 50, 45, 25], "#7a4e26", "#a87442");
    const head = [
      [34, 20],
      [44, 14],
      [56, 26],
      [50, 37],
    ] as const;
    const fill = gradient(pen, [36, 16, 54, 36], ["#c8d6d2", "#869796", "#526364"]);
    polygon(pen, 0, 0, head, { fill });
    // Follows the last three points of the head, as a light on its cutting edge.
    strokePolyline(pen, [44, 14, 56, 26, 50, 37], "#e8f0ec", 1.6);
  },
  IRON_AXE(pen) {
    paintHandle(pen, [18, 52, 46, 22], "#5f3b1b", "#946233");
    const head = [
      [34, 18],
      [46, 10],
      [60, 26],
      [50, 40],
      [42, 28],
    ] as const;
    const fill = gradient(pen, [36, 12, 58, 38], ["#e3eef3", "#7c99ab", "#465d6c"]);
    polygon(pen, 0, 0, head, { fill });
    strokePolyline(pen, [46, 10, 60, 26, 50, 40], "#ffffff", 1.6);
  },
  STONE_CHISEL(pen) {
    paintHandle(pen, [22, 50, 48, 24], "#889897", "#cad7d4", [6, 2.4]);
    // Shorter and thicker than the shaft, and laid over its lower end as the grip.
    paintHandle(pen, [20, 52, 31, 41], "#a16f3b", "#c89259", [9, 4]);
  },
  BUILD_MALLET(pen) {
    paintHandle(pen, [22, 52, 42, 32], "#84572c", "#b68049");
    pen.save();
    // With the origin in the middle of the head, the box from -10.5, -7 turns about its own
    // centre. The handle rises to the right at 45 degrees, so an eighth of a turn sets the head
    // square across it.
    pen.translate(44, 28);
    pen.rotate(Math.PI / 4);
    const wood = gradient(pen, [0, -7, 0, 7], ["#e1b57b", "#ba884e", "#7c552d"]);
    fillRoundRect(pen, -10.5, -7, 21, 14, wood, 3);
    outlineRoundRect(pen, -10.5, -7, 21, 14, "#4a3117", 1.4, 3);
    pen.restore();
  },
  ROPE_SATCHEL(pen) {
    pen.strokeStyle = "#6c4927";
    pen.lineWidth = 3;
    pen.beginPath();
    // The upper half of a circle, which ends at y = 24, where the bag begins.
    pen.ellipse(36, 24, 13, 13, 0, Math.PI, 0);
    pen.stroke();
    fillRoundRect(pen, 19, 24, 34, 27, gradient(pen, [0, 24, 0, 51], ["#5a846f", "#335244"]), 6);
    fillRoundRect(pen, 19, 24, 34, 13, gradient(pen, [0, 24, 0, 37], ["#a87442", "#784e27"]), 5);
    // The buckles reach from y = 33 to 40, across the lower edge of the flap at 37.
    for (const x of [26, 42]) fillRoundRect(pen, x, 33, 5, 7, "#e8ca77", 1);
  },
  SEASALT_RATION(pen) {
    fillRoundRect(pen, 25, 27, 22, 22, "#cfa062", 5);
    fillRoundRect(pen, 27, 28, 18, 14, "#e8be82", 4);
    fillEllipse(pen, 33, 36, 3.4, 3.4, "#c74840");
    fillEllipse(pen, 40, 39, 3.4, 3.4, "#df6156");
    fillEllipse(pen, 39, 38, 1.1, 1.1, "#ffb4ab");
  },
  // The trophy is 64 wide, so 4 units on the left centre it in the 72 of the icon.
  LANTERN_NEST: (pen) => pen.drawImage(paintTrophy("LANTERN_NEST"), 4, 0, 64, 72),
  SKYFLOWER: (pen) => pen.drawImage(paintTrophy("SKYFLOWER"), 4, 0, 64, 72),
};

function paintScroll(pen: Pen, { ribbonHex, sealHex }: { ribbonHex: string; sealHex: string }): void {
  pen.save();
  pen.translate(36, 36);
  // A negative angle turns against the clock, which lifts the right end by about 26 degrees.
  pen.rotate(-0.45);
  fillRoundRect(pen, -16, -7, 32, 14, "#ecd8aa", 4);
  outlineRoundRect(pen, -16, -7, 32, 14, "#332514", 1.4, 4);
  fillRoundRect(pen, -3, -8, 6, 16, ribbonHex, 1);
  fillEllipse(pen, 0, 0, 4.5, 4.5, sealHex);
  pen.restore();
}

/** Every other kind is a sky flower. */
export function paintTrophy(kind: string): HTMLCanvasElement {
  // A new canvas for each call, as nothing is kept here.
  const { canvas, pen } = makePaintCanvas(64, 72);
  softShadow(pen, 32, 58, 18, 6);
  if (kind === "LANTERN_NEST") {
    fillEllipse(pen, 32, 48, 18, 9, "#8b6d47");
    outlineEllipse(pen, 32, 48, 18, 9, "#3e2d1b", 2);
    fillEllipse(pen, 32, 36, 9, 9, "#ffe59b");
    outlineEllipse(pen, 32, 36, 9, 9, "#c49b57", 2);
    return canvas;
  }
  fillRoundRect(pen, 20, 46, 24, 10, "#6f7e69", 3);
  outlineRoundRect(pen, 20, 46, 24, 10, "#2e3c31", 1.4, 3);
  strokePolyline(pen, [32, 46, 32, 26], "#5c8557", 3);
  for (let petal = 0; petal < 5; petal++) {
    // Five petals 72 degrees apart, the first straight up at (32, 14). The same angle turns the
    // ellipse, so its long side points away from the centre.
    const angle = -Math.PI / 2 + (petal * Math.PI * 2) / 5;
    pen.fillStyle = petal % 2 === 0 ? "#f4d994" : "#9ee6d6";
    pen.beginPath();
    pen.ellipse(32 + 8 * Math.cos(angle), 22 + 8 * Math.sin(angle), 6, 4, angle, 0, Math.PI * 2);
    pen.fill();
  }
  // Painted last, to cover the inner ends of the petals, which come within 2 units of the centre.
  fillEllipse(pen, 32, 22, 4, 4, "#fff3d8");
  return canvas;
}
