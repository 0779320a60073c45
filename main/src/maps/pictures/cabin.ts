/*
 * Paints the cabin's room as one picture and its furniture as separate ones. The room is painted
 * once and then shared, while a piece of furniture is painted anew at each call. In the room, zero
 * is the upper left corner of the floor, so walls begin at negative places. Walls, rug and
 * doorstep stand at fixed numbers and do not follow a change of the layout's size.
 */
import { CABIN_INTERIOR_LAYOUT } from "@brindova/content/interiors";
import type { Pen } from "../cartography/shapes";
import {
  fillEllipse,
  fillRoundRect,
  gradient,
  makePaintCanvas,
  outlineRoundRect,
  radial,
  softShadow,
  spriteCache,
  strokePolyline,
  within,
} from "./brush";
import type { SpriteKey } from "./crops";
import { drawSprite } from "./sheets";

/** The cabin's one room from above, and what stands in it. */

const { width: WIDTH, height: HEIGHT, furniture: FURNITURE } = CABIN_INTERIOR_LAYOUT;
/** Around the floor, for the walls. */
const MARGIN = 32;
const PLANK = 16;
/**
 * Both the panes and their light start from these, so moving a window moves its beam.
 */
const WINDOWS = [88, 139];
/** Where the boards of a row meet; every third row is alike. */
const JOINTS = [
  [72, 184],
  [116, 218],
  [54, 148],
];

export function paintCabinInterior(): HTMLCanvasElement {
  return spriteCache("cabin-interior", () => {
    const { canvas, pen } = makePaintCanvas(WIDTH + 2 * MARGIN, HEIGHT + 2 * MARGIN);
    pen.translate(MARGIN, MARGIN);
    fillRoundRect(pen, -14, -30, 284, 236, "rgba(11, 26, 28, 0.45)", 8);
    pen.fillStyle = "#47392b";
    pen.fillRect(-10, -25, 276, 226);
    // From the bottom up: shade and light must fall on the rug too, and the walls come last to
    // cover the floor's edges.
    layFloor(pen);
    layDoorstep(pen);
    fillRoundRect(pen, 74, 111, 123, 60, "rgba(20, 14, 9, 0.26)", 4);
    drawSprite(pen, "rug", 76, 112, 119, 57);
    shadeWalls(pen);
    shineIn(pen);
    buildWalls(pen);
    return canvas;
  });
}

function layFloor(pen: Pen): void {
  // Tiles start as long as they begin inside the floor, so the last may run past its edge.
  for (let y = 0; y < HEIGHT; y += 64)
    for (let x = 0; x < WIDTH; x += 64) drawSprite(pen, "wood", x, y, 64, 64);
  for (let row = 0; row < HEIGHT / PLANK; row++) {
    const top = row * PLANK;
    pen.fillStyle = row % 2 === 0 ? "rgba(255, 224, 168, 0.05)" : "rgba(28, 18, 10, 0.07)";
    pen.fillRect(0, top, WIDTH, PLANK);
    pen.fillStyle = "rgba(42, 27, 16, 0.34)";
    pen.fillRect(0, top + PLANK - 1, WIDTH, 1);
    pen.fillStyle = "rgba(255, 232, 185, 0.14)";
    pen.fillRect(0, top, WIDTH, 0.8);
    // Row 4 leaves a remainder of 1 and so has its joints at 116 and 218, with a nail on either
    // side of each.
    for (const x of JOINTS[row % 3]) {
      strokePolyline(pen, [x, top, x, top + PLANK], "rgba(38, 24, 14, 0.36)", 1.2);
      fillEllipse(pen, x - 3.5, top + 4.5, 1.1, 1.1, "rgba(58, 38, 22, 0.55)");
      fillEllipse(pen, x + 4.5, top + PLANK - 4.5, 1.1, 1.1, "rgba(58, 38, 22, 0.55)");
    }
  }
}

function layDoorstep(pen: Pen): void {
  const step = [96, 168, 64, 24] as const;
  within(pen, step, 4, () => {
    drawSprite(pen, "stone", ...step);
    pen.fillStyle = "rgba(28, 38, 34, 0.18)";
    pen.fillRect(...step);
  });
  // Outside the clip, which would have cut away the outer half of this line.
  outlineRoundRect(pen, ...step, "rgba(225, 204, 158, 0.42)", 1.2, 4);
}

function shadeWalls(pen: Pen): void {
  // The same colour as the shade, only transparent, so the fade changes nothing but strength.
  const clear = "rgba(20, 14, 9, 0)";
  pen.fillStyle = gradient(pen, [0, 0, 0, 22], ["rgba(20, 14, 9, 0.48)", clear]);
  pen.fillRect(0, 0, WIDTH, 22);
  pen.fillStyle = gradient(pen, [0, 0, 16, 0], ["rgba(20, 14, 9, 0.36)", clear]);
  pen.fillRect(0, 0, 16, HEIGHT);
  pen.fillStyle = gradient(pen, [WIDTH, 0, WIDTH - 16, 0], ["rgba(20, 14, 9, 0.38)", clear]);
  pen.fillRect(WIDTH - 16, 0, 16, HEIGHT);
}

/** Daylight through the windows, and lamps. */
function shineIn(pen: Pen): void {
  for (const x of WINDOWS) {
    pen.fillStyle = gradient(
      pen,
      [0, 2, 0, 136],
      [
        [0, "rgba(255, 238, 178, 0.26)"],
        [0.55, "rgba(255, 228, 152, 0.12)"],
        [1, "rgba(255, 228, 152, 0)"],
      ],
    );
    // The beam widens and leans to the right: for the window at 88 it spans 87 to 117 at the wall
    // and 106 to 154 where it has faded out.
    pen.beginPath();
    pen.moveTo(x - 1, 2);
    pen.lineTo(x + 29, 2);
    pen.lineTo(x + 66, 136);
    pen.lineTo(x + 18, 136);
    pen.fill();
  }
  for (const [x, y, radius, strength] of [
    [48, 52, 58, 0.18],
    [36, 136, 48, 0.16],
    [206, 44, 56, 0.18],
    [128, 176, 42, 0.14],
  ]) {
    // A strength of 0.18 falls to 0.081 at six tenths of the radius and to nothing at the rim.
    const light = radial(
      pen,
      x,
      y,
      [4, radius],
      [
        [0, `rgba(255, 226, 148, ${strength})`],
        [0.6, `rgba(245, 196, 104, ${(0.45 * strength).toFixed(3)})`],
        [1, "rgba(245, 196, 104, 0)"],
      ],
    );
    fillEllipse(pen, x, y, radius, radius, light);
  }
}

function buildWalls(pen: Pen): void {
  // Eight panels, from -8 to 230; the last ends at 264.
  for (let x = -8; x < 264; x += 34) drawSprite(pen, "wall", x, -27, 34, 29);
  pen.fillStyle = gradient(pen, [0, -29, 0, -24], ["#ebd2a0", "#b8945e", "#6e5233"]);
  pen.fillRect(-9, -29, 274, 5);
  for (const x of WINDOWS) drawSprite(pen, "window", x - 4, -27, 36, 35);
  pen.fillStyle = gradient(pen, [-9, 0, 1, 0], ["#6a553c", "#b09970", "#7c6749"]);
  pen.fillRect(-9, -9, 10, 200);
  pen.fillStyle = gradient(pen, [255, 0, 265, 0], ["#887556", "#64543d", "#473a29"]);
  pen.fillRect(255, -9, 10, 200);
  pen.fillStyle = gradient(pen, [0, 191, 0, 201], ["#b59d72", "#8c7653", "#584630"]);
  // The two pieces end at 102 and begin again at 154. The gap is the doorway, which the wooden
  // sill below fills exactly.
  for (const x of [-9, 154]) pen.fillRect(x, 191, 111, 10);
  for (const [x, y] of [
    [-10, -28],
    [254, -28],
    [-10, 190],
    [254, 190],
    [94, 190],
    [152, 190],
  ]) {
    // Posts hide the joints at the four corners and the wall's ends beside the door.
    fillRoundRect(pen, x, y, 12, 12, "#5c442c");
    fillRoundRect(pen, x + 2, y + 2, 8, 8, "#d8b982");
    fillRoundRect(pen, x + 3, y + 3, 6, 6, "#8b6c46");
  }
  drawSprite(pen, "wood", 102, 184, 52, 16);
  pen.strokeStyle = "#efd59e";
  pen.lineWidth = 2;
  pen.strokeRect(105, 186, 46, 9);
}

export const FURNITURE_IDS = FURNITURE.map(({ id }) => id);

/** How much larger than the piece its picture is, which rises above it. */
export function paintFurnitureSprite(id: string): HTMLCanvasElement {
  const piece = FURNITURE.find((one) => one.id === id);
  if (!piece) throw new Error(`The cabin has no ${id}.`);
  const { width, height } = piece;
  // A piece of 40 by 30 gets 52 by 50 units. Its sprite is 42 high from the top edge, which leaves
  // 8 below and 6 on each side for the shadows.
  const { canvas, pen } = makePaintCanvas(width + 12, height + 20);
  softShadow(pen, width / 2 + 6, height + 13, 0.64 * width, 9);
  softShadow(pen, width / 2 + 6, height + 11, 0.46 * width, 5);
  // The cast silences the type check, so a piece's id must also be the key of its sprite.
  drawSprite(pen, id as SpriteKey, 6, 0, width, height + 12);
  return canvas;
}
