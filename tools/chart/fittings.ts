/*
 * Paints furniture, harbour apparatus and a set of mechanisms, each in coordinates from 0 to 100
 * and from back to front, so that later shapes cover earlier ones. Common bodies are drawn by
 * helpers that must run first: plinth carries most of the apparatus, and standTable carries both
 * the table and the desk. FITTINGS gathers the results under names, and the mechanisms get theirs
 * from their position in an array. The functions only receive a pen, so placing and scaling are up
 * to whoever calls them.
 */
import type { Pen } from "../../main/src/maps/cartography/shapes";
import {
  fillEllipse,
  fillPolygon,
  fillRoundRect,
  outlineEllipse,
  strokePolyline,
} from "../../main/src/maps/pictures/brush";

/** What people have made: furniture, and the apparatus of harbours and halls. */

const BRASS = "#c9a04e";
const PALE_BRASS = "#ecc86a";
const TEAL = "#2b6e73";
const DARK = "#263e42";

/** A foot of two stones under an apparatus. */
function plinth(pen: Pen): void {
  // The upper stone starts at y = 76 and is painted over the lower one. Apparatus drawn afterwards
  // runs down to about 78 or 80, so that it overlaps the stone and leaves no gap.
  fillRoundRect(pen, 12, 86, 76, 12, "#5d675f", 4);
  fillRoundRect(pen, 20, 76, 60, 13, "#8d9688", 3);
  fillRoundRect(pen, 20, 76, 60, 4, "#b4bba9", 2);
}

function glowing(pen: Pen, colour: string, x: number, y: number, radiusX: number, radiusY: number): void {
  fillEllipse(pen, x, y, radiusX, radiusY, colour);
  // The highlight scales with the body and stays inside it: its offset and radius add up to 0.6 of
  // the body's radius both ways. For the relay (50, 26, radii 11 and 8) it lies at (47.25, 23.6)
  // with radii 3.85 and 2.4.
  fillEllipse(
    pen,
    x - radiusX * 0.25,
    y - radiusY * 0.3,
    radiusX * 0.35,
    radiusY * 0.3,
    "rgba(255, 255, 255, 0.6)",
  );
}

function bed(pen: Pen): void {
  fillRoundRect(pen, 4, 1, 92, 97, "#5f4229", 6);
  fillRoundRect(pen, 4, 1, 92, 9, "#8d6236", 4);
  fillRoundRect(pen, 11, 10, 78, 84, "#efe6cf", 4);
  fillRoundRect(pen, 18, 13, 64, 16, "#fffaf0", 7);
  // The blanket is wider than the mattress, 9 to 91 against 11 to 89, so it hangs over both sides.
  // The turned-down edge follows and hides its upper end.
  fillRoundRect(pen, 9, 36, 82, 59, TEAL, 5);
  fillRoundRect(pen, 9, 33, 82, 9, "#e6dcc2", 3);
  for (const y of [52, 66, 80]) fillRoundRect(pen, 9, y, 82, 4, "#3d8a8e", 0);
}

function cupboard(pen: Pen): void {
  fillRoundRect(pen, 4, 4, 92, 94, "#6b4a30", 3);
  fillRoundRect(pen, 1, 1, 98, 9, "#b58556", 3);
  // The doors span 9 to 48 and 52 to 91, which leaves the body visible as a strip of 4 between
  // them.
  for (const x of [9, 52]) {
    fillRoundRect(pen, x, 15, 39, 76, "#a9794a", 2);
    fillRoundRect(pen, x + 5, 21, 29, 28, "#8d6236", 2);
    fillRoundRect(pen, x + 5, 56, 29, 28, "#8d6236", 2);
  }
  for (const x of [45, 55]) fillEllipse(pen, x, 53, 2.4, 2.2, PALE_BRASS);
}

function standTable(pen: Pen): void {
  // The legs come first and the table top last, so that the top hides the upper edge of the front
  // board and the board hides the ends of the legs.
  for (const x of [8, 83]) fillRoundRect(pen, x, 48, 9, 50, "#5f4229");
  fillRoundRect(pen, 2, 46, 96, 14, "#7c552d", 3);
  fillRoundRect(pen, 2, 6, 96, 44, "#b58556", 5);
  for (const y of [17, 28, 39]) fillRoundRect(pen, 4, y, 92, 1.5, "rgba(60, 36, 18, 0.28)", 0);
}

function table(pen: Pen): void {
  standTable(pen);
  // The plate is a darker ellipse under a smaller one set 1 higher. The rim is therefore 1 thick
  // at the top and 3 at the bottom, which gives it depth.
  fillEllipse(pen, 50, 27, 15, 14, "#8a6a2c");
  fillEllipse(pen, 50, 26, 13, 12, "#e6dcc2");
  fillEllipse(pen, 46, 24, 5, 5, "#c74840");
  fillEllipse(pen, 55, 25, 4.5, 4.5, "#e0a63c");
  fillEllipse(pen, 51, 31, 4.5, 4, "#7fa35a");
}

/** With a chart, a quill and drawers. */
function desk(pen: Pen): void {
  standTable(pen);
  // The drawers are painted over the finished table and reach down to 66, past the front board's
  // edge at 60.
  for (const x of [20, 52]) {
    fillRoundRect(pen, x, 50, 28, 16, "#8d6236");
    fillEllipse(pen, x + 14, 58, 3, 2.4, PALE_BRASS);
  }
  fillPolygon(pen, [20, 13, 66, 10, 69, 40, 23, 43], "#f0e4c4");
  fillPolygon(pen, [30, 20, 42, 17, 48, 26, 40, 35, 30, 31], "#9db87c");
  strokePolyline(pen, [48, 32, 54, 26, 60, 18], "#c74840", 2);
  fillEllipse(pen, 82, 30, 6, 6, DARK);
  fillEllipse(pen, 82, 28, 4, 3, "#101c20");
  // The quill follows the inkwell, so its lower tip stays visible in the dark opening.
  fillPolygon(pen, [81, 29, 82, 14, 93, 1, 94, 10, 83, 29], "#fffaf0");
}

function rug(pen: Pen): void {
  // The fringe is drawn as strips over the full height; the rug then covers 5 to 95, leaving 5 of
  // each strip at either end.
  for (let x = 4; x < 100; x += 6) fillRoundRect(pen, x, 0, 2, 100, "#e6dcc2", 0);
  fillRoundRect(pen, 1, 5, 98, 90, "#8e3f37", 2);
  fillRoundRect(pen, 6, 11, 88, 78, "#e3c27c", 1);
  fillRoundRect(pen, 9, 15, 82, 70, TEAL, 1);
  for (const x of [25, 50, 75]) {
    fillPolygon(pen, [x - 11, 50, x, 25, x + 11, 50, x, 75], "#e3c27c");
    fillPolygon(pen, [x - 6, 50, x, 36, x + 6, 50, x, 64], "#8e3f37");
  }
}

function windowFrame(pen: Pen): void {
  fillRoundRect(pen, 4, 2, 92, 90, "#5f4229", 4);
  fillRoundRect(pen, 12, 9, 76, 75, "#bfe3ea", 2);
  fillPolygon(pen, [12, 9, 52, 9, 12, 62], "#e9f6f4");
  fillPolygon(pen, [12, 84, 12, 66, 40, 58, 66, 68, 88, 60, 88, 84], "#7cb59a");
  // The bars follow the view, which is painted as one piece behind them.
  fillRoundRect(pen, 47, 6, 6, 82, "#8d6236", 0);
  fillRoundRect(pen, 8, 43, 84, 5, "#8d6236", 0);
  fillRoundRect(pen, 0, 88, 100, 10, "#b58556", 3);
}

/** From the side, its back to the west or to the east. */
const turnedBench = (isBackWest: boolean) => (pen: Pen) => {
  // Mirrors a rectangle about x = 50. It is placed by its left edge, so its width has to be
  // subtracted too: a slat at 32, 19 wide, moves to 49 when the back is to the east.
  const at = (x: number, width: number) => (isBackWest ? x : 100 - x - width);
  for (const x of [14, 80]) fillRoundRect(pen, at(x, 9), 82, 9, 16, "#5f4229");
  for (const x of [32, 54, 76]) {
    fillRoundRect(pen, at(x, 19), 14, 19, 74, "#a9794a", 3);
    // The 2 is added after mirroring, so the light strip stays on the left of the slat whichever
    // way the bench is turned.
    fillRoundRect(pen, at(x, 19) + 2, 15, 4, 70, "#cb9c69");
    fillRoundRect(pen, at(x, 19), 84, 19, 5, "#7c552d");
  }
  for (const y of [11, 74]) fillRoundRect(pen, at(14, 84), y, 84, 7, "#8d6236", 3);
  fillRoundRect(pen, at(6, 22), 2, 22, 86, "#8d6236", 4);
  fillRoundRect(pen, at(6, 12), 2, 12, 84, "#cb9c69", 4);
};

function benchFromBehind(pen: Pen): void {
  for (const x of [8, 83]) fillRoundRect(pen, x, 12, 9, 86, "#5f4229");
  // Each board is darker than the one above it, and the gaps of 5 between them let the legs show.
  for (const [y, fill] of [
    [10, "#b58556"],
    [32, "#a9794a"],
    [54, "#9d6f43"],
  ] as const)
    fillRoundRect(pen, 2, y, 96, 17, fill, 4);
}

function relay(pen: Pen): void {
  plinth(pen);
  fillRoundRect(pen, 44, 34, 12, 46, DARK, 3);
  fillRoundRect(pen, 40, 60, 20, 5, BRASS, 2);
  outlineEllipse(pen, 50, 26, 30, 19, BRASS, 5);
  // Both rings are equally high, but this one is narrower, so it reads as a ring turned sideways
  // within the other.
  outlineEllipse(pen, 50, 26, 13, 19, PALE_BRASS, 3);
  glowing(pen, "#8ee6dc", 50, 26, 11, 8);
}

function mirror(pen: Pen): void {
  plinth(pen);
  strokePolyline(pen, [26, 78, 22, 40], BRASS, 6);
  strokePolyline(pen, [74, 78, 78, 40], BRASS, 6);
  // The disc hides the upper ends of the two arms, which stop at y = 40 behind it.
  fillEllipse(pen, 50, 38, 37, 34, "#8a6a2c");
  fillEllipse(pen, 50, 38, 31, 28, "#bfe3ea");
  fillPolygon(pen, [28, 44, 52, 14, 62, 16, 34, 56], "rgba(255, 255, 255, 0.6)");
}

function pump(pen: Pen): void {
  plinth(pen);
  fillRoundRect(pen, 36, 26, 26, 54, TEAL, 5);
  fillRoundRect(pen, 39, 28, 6, 48, "#4b9a9c", 3);
  fillRoundRect(pen, 32, 20, 34, 9, DARK, 4);
  strokePolyline(pen, [60, 42, 80, 42, 80, 54], DARK, 8);
  strokePolyline(pen, [48, 18, 48, 8, 14, 22], BRASS, 6);
  fillEllipse(pen, 80, 66, 3.5, 6, "#6ec8d6");
}

function helm(pen: Pen): void {
  for (let spoke = 0; spoke < 8; spoke++) {
    const angle = (spoke * Math.PI) / 4;
    // The spokes run from the hub to radius 46. The rim, 10 wide at radius 31, ends at 36, so each
    // one sticks out as a handle.
    strokePolyline(pen, [50, 50, 50 + 46 * Math.cos(angle), 50 + 46 * Math.sin(angle)], "#8d6236", 6);
  }
  outlineEllipse(pen, 50, 50, 31, 31, "#5f4229", 10);
  outlineEllipse(pen, 50, 50, 31, 31, "#b58556", 4);
  fillEllipse(pen, 50, 50, 10, 10, BRASS);
}

/** Stones that somebody piled up, with a light on top. */
function cairn(pen: Pen): void {
  // The stones are listed from the bottom up. Each shadow, shifted down by 2, therefore falls on
  // the stones already lying beneath.
  for (const [x, y, radiusX, radiusY, fill] of [
    [28, 85, 25, 11, "#6b7069"],
    [70, 85, 27, 11, "#7b8078"],
    [50, 74, 31, 11, "#8e938a"],
    [47, 59, 24, 10, "#747a72"],
    [53, 46, 19, 9, "#9ba093"],
    [49, 34, 13, 7, "#7f857b"],
  ] as const) {
    fillEllipse(pen, x, y + 2, radiusX, radiusY, "rgba(28, 34, 30, 0.4)");
    fillEllipse(pen, x, y, radiusX, radiusY, fill);
    fillEllipse(
      pen,
      x - radiusX * 0.2,
      y - radiusY * 0.4,
      radiusX * 0.6,
      radiusY * 0.35,
      "rgba(255, 255, 240, 0.25)",
    );
  }
  glowing(pen, "#ffe08a", 49, 21, 10, 6.5);
}

function dome(pen: Pen): void {
  fillRoundRect(pen, 10, 58, 80, 40, "#8d9688", 2);
  for (const x of [16, 36, 56, 76]) fillRoundRect(pen, x, 62, 8, 34, "#bdc3b2", 2);
  fillRoundRect(pen, 5, 54, 90, 8, "#5d675f", 2);
  pen.fillStyle = TEAL;
  pen.beginPath();
  // With y growing downwards, the arc from PI to 0 is the upper half of the ellipse, from the foot
  // at y = 55 up to 11.
  pen.ellipse(50, 55, 40, 44, 0, Math.PI, 0);
  pen.fill();
  fillPolygon(pen, [14, 52, 22, 30, 38, 15, 30, 52], "#4b9a9c");
  fillRoundRect(pen, 46, 12, 11, 42, DARK, 3);
  strokePolyline(pen, [51, 40, 70, 6], BRASS, 5);
  // The brass strip comes last to cover the lower ends of the light panel and the slit.
  fillRoundRect(pen, 8, 50, 84, 4, BRASS, 2);
}

function hallWall(pen: Pen): void {
  fillRoundRect(pen, 0, 0, 100, 100, "#7d8579", 0);
  for (let row = 0; row < 3; row++) {
    // Odd rows begin half a stone to the left, so the joints are staggered. Their outer stones
    // reach past both sides of the square, and nothing here clips them.
    for (let x = row % 2 ? -10 : 0; x < 100; x += 20)
      fillRoundRect(pen, x + 0.6, row * 33 + 2, 18.8, 30, (x + row) % 3 ? "#a3a996" : "#989f8e", 2);
  }
}

/** By their numbers on the sheet of mechanisms. */
const MECHANISMS: readonly ((pen: Pen) => void)[] = [
  function lever(pen) {
    plinth(pen);
    fillRoundRect(pen, 34, 58, 32, 20, DARK, 4);
    strokePolyline(pen, [50, 66, 68, 16], BRASS, 7);
    fillEllipse(pen, 69, 13, 9, 8, "#d9534f");
  },
  function ratchet(pen) {
    plinth(pen);
    for (let tooth = 0; tooth < 10; tooth++) {
      const angle = (tooth * Math.PI) / 5;
      // A unit vector along the tooth; (-y, x) is at right angles to it. Tooth 0 has its base at
      // (76, 50) and (76, 36) and its tip at (89, 42).
      const [x, y] = [Math.cos(angle), Math.sin(angle)];
      fillPolygon(
        pen,
        [
          50 + 26 * x - 8 * y,
          42 + 26 * y + 8 * x,
          50 + 39 * x,
          42 + 39 * y,
          50 + 26 * x + 6 * y,
          42 + 26 * y - 6 * x,
        ],
        "#8a6a2c",
      );
    }
    // The disc of radius 29 covers the bases of the teeth, whose corners lie at most about 27.2
    // from the centre.
    fillEllipse(pen, 50, 42, 29, 29, BRASS);
    fillEllipse(pen, 50, 42, 19, 19, "#8a6a2c");
    fillEllipse(pen, 50, 42, 8, 8, PALE_BRASS);
  },
  function switchStone(pen) {
    plinth(pen);
    fillRoundRect(pen, 24, 4, 52, 76, "#6f7b78", 14);
    fillRoundRect(pen, 28, 7, 44, 70, "#8d9a96", 12);
    fillEllipse(pen, 50, 29, 22, 20, DARK);
    outlineEllipse(pen, 50, 29, 22, 20, BRASS, 3);
  },
  function clue(pen) {
    fillPolygon(pen, [10, 96, 14, 14, 50, 3, 86, 14, 90, 96], "#6b7069");
    fillPolygon(pen, [17, 92, 20, 19, 50, 9, 80, 19, 83, 92], "#a3a996");
    for (const y of [34, 50, 66])
      strokePolyline(pen, [30, y, 42, y - 4, 56, y + 3, 70, y - 2], "#4e5b55", 3.5);
  },
  function release(pen) {
    plinth(pen);
    fillRoundRect(pen, 45, 44, 10, 36, DARK, 2);
    outlineEllipse(pen, 50, 34, 30, 26, "#d9534f", 8);
    // Each bar runs to the point opposite, mirrored through the centre (50, 34): (22, 34) goes to
    // (78, 34), and (50, 60) to (50, 8).
    for (const [x, y] of [
      [22, 34],
      [50, 60],
    ])
      strokePolyline(pen, [x, y, 100 - x, 68 - y], "#d9534f", 5);
    fillEllipse(pen, 50, 34, 7, 7, PALE_BRASS);
  },
  function bypass(pen) {
    plinth(pen);
    strokePolyline(pen, [18, 78, 18, 28, 82, 28, 82, 78], TEAL, 15);
    strokePolyline(pen, [15, 74, 15, 25, 79, 25], "#4b9a9c", 4);
    for (const x of [18, 82]) fillRoundRect(pen, x - 11, 54, 22, 7, BRASS, 2);
    fillEllipse(pen, 50, 27, 11, 11, BRASS);
  },
  function coupling(pen) {
    plinth(pen);
    outlineEllipse(pen, 36, 44, 21, 21, BRASS, 9);
    outlineEllipse(pen, 64, 44, 21, 21, "#7c99ab", 9);
    // The second ring lies over the first at both crossings. This short stroke repaints the brass
    // at the upper one, near (50, 28), so the two seem linked.
    strokePolyline(pen, [46, 26, 53, 34], BRASS, 9);
  },
  function socket(pen) {
    plinth(pen);
    fillEllipse(pen, 50, 50, 40, 32, "#6b7069");
    fillEllipse(pen, 50, 46, 36, 27, "#9ba093");
    fillEllipse(pen, 50, 46, 22, 17, DARK);
    glowing(pen, "#8ee6dc", 50, 46, 9, 7);
  },
  function lens(pen) {
    plinth(pen);
    strokePolyline(pen, [24, 78, 50, 50, 76, 78], BRASS, 6);
    outlineEllipse(pen, 50, 34, 27, 28, BRASS, 7);
    // The glass also hides the point at (50, 50) where the legs meet.
    fillEllipse(pen, 50, 34, 23, 24, "#bfe3ea");
    fillEllipse(pen, 42, 24, 8, 7, "rgba(255, 255, 255, 0.7)");
  },
];

export const FITTINGS: readonly (readonly [name: string, draw: (pen: Pen) => void])[] = [
  ["bed", bed],
  ["cupboard", cupboard],
  ["desk", desk],
  ["table", table],
  ["rug", rug],
  ["window", windowFrame],
  ["bench-east", turnedBench(true)],
  ["bench-west", turnedBench(false)],
  ["bench-north", benchFromBehind],
  ["relay", relay],
  ["mirror", mirror],
  ["pump", pump],
  ["helm", helm],
  ["beacon", cairn],
  ["observatory-dome", dome],
  ["observatory-wall", hallWall],
  ...MECHANISMS.map((draw, index) => [`mechanism-${index}`, draw] as const),
];
