/*
 * Draws one frame of a walking or working figure in a space 240 units high, scaled to the height
 * asked for. The entry point puts scale, mirroring and the bob of a step on the pen and leaves
 * them there, then picks a side view or an upright one that serves front and back. Both views turn
 * one stride number, looked up by frame, into offsets of legs and arms. Parts are painted from
 * back to front, so the order of calls decides what covers what.
 */
import type { Pen } from "../../main/src/maps/cartography/shapes";
import { fillEllipse, fillRoundRect, strokePolyline } from "../../main/src/maps/pictures/brush";

/** The figure that walks on the home islands. It is drawn equally large in each of its frames, however wide they are. */

const SKIN = "#e0ac80";
const HAIR = "#5a3d28";
const SHIRT = "#2f7b80";
const STRIPE = "#efe6cf";
const TROUSERS = ["#34495e", "#2a3c4f"] as const;
const SHOES = "#4a3020";
const CAP = "#20424c";
const SCARF = "#d9534f";

/** How far the near leg is ahead, by frame: standing, four steps, and hands at work. */
const STRIDES = [0, 1, 0.2, -1, -0.2, 0];
const AT_WORK = 5;
/** Of the figure as it is drawn here. */
const HEIGHT = 240;

/** The pen stands at the middle of the upper edge. */
export function drawSailor(pen: Pen, direction: string, frame: number, height: number): void {
  const scale = height / HEIGHT;
  // West is the eastward figure mirrored by a negative x scale, so the side view is drawn facing
  // right only.
  pen.scale(direction === "west" ? -scale : scale, scale);
  const isStep = frame === 2 || frame === 4;
  if (isStep) pen.translate(0, -3);
  if (direction === "east" || direction === "west") drawFromSide(pen, frame);
  else drawUpright(pen, frame, direction === "south");
}

function drawFromSide(pen: Pen, frame: number): void {
  const stride = STRIDES[frame];
  // The far leg goes first and swings against the near one; the foot behind is lifted. At stride 1
  // the far foot is at -33 and raised by 6, the near one at 31 on the ground.
  leg(pen, TROUSERS[1], -3, -3 - 30 * stride, stride < 0 ? 0 : 6 * Math.abs(stride));
  leg(pen, TROUSERS[0], 1, 1 + 30 * stride, stride > 0 ? 0 : 6 * Math.abs(stride));
  fillRoundRect(pen, -22, 88, 44, 84, SHIRT, 14);
  for (const y of [112, 132, 152]) fillRoundRect(pen, -22, y, 44, 7, STRIPE, 0);
  if (frame === AT_WORK) arm(pen, 0, 102, 46, 118);
  else arm(pen, -1, 102, -1 - 24 * stride, 154 - 6 * Math.abs(stride));
  fillRoundRect(pen, -17, 82, 36, 11, SCARF, 5);
  fillEllipse(pen, -4, 48, 31, 34, HAIR);
  fillEllipse(pen, 5, 52, 27, 31, SKIN);
  fillEllipse(pen, 32, 57, 4, 5, SKIN);
  fillEllipse(pen, 19, 50, 3.4, 5, "#2a2320");
  fillEllipse(pen, -10, 44, 17, 22, HAIR);
  cap(pen, 6);
}

function drawUpright(pen: Pen, frame: number, isFacing: boolean): void {
  const stride = STRIDES[frame];
  // From front or back a stride shows as lift: 1 raises this foot by 13 and leaves the other at 0.
  leg(pen, TROUSERS[0], -13, -14, Math.max(0, 13 * stride));
  leg(pen, TROUSERS[1], 13, 14, Math.max(0, -13 * stride));
  const isWorking = frame === AT_WORK;
  if (!isWorking) {
    arm(pen, -31, 102, -36, 152 - 9 * stride);
    arm(pen, 31, 102, 36, 152 + 9 * stride);
  } else if (!isFacing) for (const side of [-1, 1]) arm(pen, side * 30, 102, side * 44, 122);
  fillRoundRect(pen, -30, 88, 60, 84, SHIRT, 16);
  for (const y of [112, 132, 152]) fillRoundRect(pen, -30, y, 60, 7, STRIPE, 0);
  // Facing us, working arms lie over the shirt; from behind they are painted before it.
  if (isWorking && isFacing) for (const side of [-1, 1]) arm(pen, side * 30, 102, side * 12, 138);
  fillRoundRect(pen, -20, 82, 40, 11, SCARF, 5);
  fillEllipse(pen, 0, 48, 34, 35, HAIR);
  if (isFacing) {
    fillEllipse(pen, 0, 54, 29, 29, SKIN);
    for (const x of [-11, 11]) fillEllipse(pen, x, 52, 3.6, 5, "#2a2320");
    strokePolyline(pen, [-6, 68, 0, 71, 6, 68], "#a8664a", 3);
  }
  cap(pen, 0);
}

/** From the hip to the foot, which may be lifted. */
function leg(pen: Pen, colour: string, hip: number, foot: number, lift: number): void {
  // The knee bends with the lift: hip 1, foot -29 and lift 6 put it at -11.6, 193.
  strokePolyline(
    pen,
    [hip, 168, (hip + foot) / 2 + lift * 0.4, 196 - lift * 0.5, foot, 218 - lift],
    colour,
    22,
  );
  fillRoundRect(pen, foot - 12, 221 - lift, 27, 15, SHOES, 6);
}

function arm(pen: Pen, x: number, y: number, handX: number, handY: number): void {
  strokePolyline(pen, [x, y, x + (handX - x) * 0.8, y + (handY - y) * 0.8], "#28696d", 16);
  fillEllipse(pen, handX, handY, 9, 9, SKIN);
}

function cap(pen: Pen, forward: number): void {
  pen.fillStyle = CAP;
  pen.beginPath();
  // From π round to 0 is the upper half of the ellipse.
  pen.ellipse(0, 34, 33, 29, 0, Math.PI, 0);
  pen.fill();
  fillRoundRect(pen, -33 + forward, 29, 66, 10, "#17323a", 5);
  fillEllipse(pen, forward * 2, 20, 5, 5, "#ecc86a");
}
