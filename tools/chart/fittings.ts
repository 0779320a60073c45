import { blob, block, line, type Pen, ring, shape } from "./shapes";

/** What people have made: furniture, and the apparatus of harbours and halls. */

const BRASS = "#c9a04e";
const PALE_BRASS = "#ecc86a";
const TEAL = "#2b6e73";
const DARK = "#263e42";

/** A foot of two stones under an apparatus. */
function plinth(pen: Pen): void {
  block(pen, "#5d675f", 12, 86, 76, 12, 4);
  block(pen, "#8d9688", 20, 76, 60, 13, 3);
  block(pen, "#b4bba9", 20, 76, 60, 4, 2);
}

function glowing(pen: Pen, colour: string, x: number, y: number, radiusX: number, radiusY: number): void {
  blob(pen, `${colour}44`, x, y, radiusX * 1.6, radiusY * 1.6);
  blob(pen, colour, x, y, radiusX, radiusY);
  blob(pen, "rgba(255, 255, 255, 0.6)", x - radiusX * 0.25, y - radiusY * 0.3, radiusX * 0.35, radiusY * 0.3);
}

function bed(pen: Pen): void {
  block(pen, "#5f4229", 4, 1, 92, 97, 6);
  block(pen, "#8d6236", 4, 1, 92, 9, 4);
  block(pen, "#efe6cf", 11, 10, 78, 84, 4);
  block(pen, "#fffaf0", 18, 13, 64, 16, 7);
  block(pen, TEAL, 9, 36, 82, 59, 5);
  block(pen, "#e6dcc2", 9, 33, 82, 9, 3);
  for (const y of [52, 66, 80]) block(pen, "#3d8a8e", 9, y, 82, 4, 0);
}

function cupboard(pen: Pen): void {
  block(pen, "#6b4a30", 4, 4, 92, 94, 3);
  block(pen, "#b58556", 1, 1, 98, 9, 3);
  for (const x of [9, 52]) {
    block(pen, "#a9794a", x, 15, 39, 76, 2);
    block(pen, "#8d6236", x + 5, 21, 29, 28, 2);
    block(pen, "#8d6236", x + 5, 56, 29, 28, 2);
  }
  for (const x of [45, 55]) blob(pen, PALE_BRASS, x, 53, 2.4, 2.2);
}

const table = (isLaid: boolean) => (pen: Pen) => {
  for (const x of [8, 83]) block(pen, "#5f4229", x, 48, 9, 50);
  block(pen, "#7c552d", 2, 46, 96, 14, 3);
  block(pen, "#b58556", 2, 6, 96, 44, 5);
  for (const y of [17, 28, 39]) block(pen, "rgba(60, 36, 18, 0.28)", 4, y, 92, 1.5, 0);
  if (!isLaid) {
    blob(pen, "#e6dcc2", 50, 27, 13, 12);
    blob(pen, "#c74840", 47, 25, 4, 4);
    blob(pen, "#7fa35a", 54, 28, 4, 4);
    return;
  }
  for (const x of [22, 78]) {
    blob(pen, "#f3ead2", x, 27, 11, 12);
    blob(pen, "#d8cba6", x, 27, 7, 8);
  }
  block(pen, "#fff7e2", 48, 12, 5, 20, 2);
  blob(pen, "#ffd56e", 50.5, 9, 3, 5);
};

function rug(pen: Pen): void {
  for (let x = 4; x < 100; x += 6) block(pen, "#e6dcc2", x, 0, 2, 100, 0);
  block(pen, "#8e3f37", 1, 5, 98, 90, 2);
  block(pen, "#e3c27c", 6, 11, 88, 78, 1);
  block(pen, TEAL, 9, 15, 82, 70, 1);
  for (const x of [25, 50, 75]) {
    shape(pen, "#e3c27c", [
      [x - 11, 50],
      [x, 25],
      [x + 11, 50],
      [x, 75],
    ]);
    shape(pen, "#8e3f37", [
      [x - 6, 50],
      [x, 36],
      [x + 6, 50],
      [x, 64],
    ]);
  }
}

function windowFrame(pen: Pen): void {
  block(pen, "#5f4229", 4, 2, 92, 90, 4);
  block(pen, "#bfe3ea", 12, 9, 76, 75, 2);
  shape(pen, "#e9f6f4", [
    [12, 9],
    [52, 9],
    [12, 62],
  ]);
  shape(pen, "#7cb59a", [
    [12, 84],
    [12, 66],
    [40, 58],
    [66, 68],
    [88, 60],
    [88, 84],
  ]);
  block(pen, "#8d6236", 47, 6, 6, 82, 0);
  block(pen, "#8d6236", 8, 43, 84, 5, 0);
  block(pen, "#b58556", 0, 88, 100, 10, 3);
}

/** From the side, its back to the west or to the east. */
const turnedBench = (isBackWest: boolean) => (pen: Pen) => {
  const at = (x: number, width: number) => (isBackWest ? x : 100 - x - width);
  for (const y of [4, 86]) block(pen, "#5f4229", at(6, 86), y, 86, 10, 3);
  block(pen, "#9d6f43", at(30, 60), 6, 60, 84, 4);
  for (const x of [48, 66]) block(pen, "rgba(60, 36, 18, 0.3)", at(x, 2), 6, 2, 84, 0);
  block(pen, "#b58556", at(8, 20), 2, 20, 94, 5);
  block(pen, "#d2a473", at(8, 6), 2, 6, 94, 3);
};

function benchFromBehind(pen: Pen): void {
  for (const x of [8, 83]) block(pen, "#5f4229", x, 12, 9, 86);
  for (const [y, fill] of [
    [10, "#b58556"],
    [32, "#a9794a"],
    [54, "#9d6f43"],
  ] as const)
    block(pen, fill, 2, y, 96, 17, 4);
}

function relay(pen: Pen): void {
  plinth(pen);
  block(pen, DARK, 44, 34, 12, 46, 3);
  block(pen, BRASS, 40, 60, 20, 5, 2);
  ring(pen, BRASS, 50, 26, 30, 19, 5);
  ring(pen, PALE_BRASS, 50, 26, 13, 19, 3);
  glowing(pen, "#8ee6dc", 50, 26, 11, 8);
}

function mirror(pen: Pen): void {
  plinth(pen);
  line(pen, BRASS, 6, [
    [26, 78],
    [22, 40],
  ]);
  line(pen, BRASS, 6, [
    [74, 78],
    [78, 40],
  ]);
  blob(pen, "#8a6a2c", 50, 38, 37, 34);
  blob(pen, "#bfe3ea", 50, 38, 31, 28);
  shape(pen, "rgba(255, 255, 255, 0.6)", [
    [28, 44],
    [52, 14],
    [62, 16],
    [34, 56],
  ]);
}

function pump(pen: Pen): void {
  plinth(pen);
  block(pen, TEAL, 36, 26, 26, 54, 5);
  block(pen, "#4b9a9c", 39, 28, 6, 48, 3);
  block(pen, DARK, 32, 20, 34, 9, 4);
  line(pen, DARK, 8, [
    [60, 42],
    [80, 42],
    [80, 54],
  ]);
  line(pen, BRASS, 6, [
    [48, 18],
    [48, 8],
    [14, 22],
  ]);
  blob(pen, "#6ec8d6", 80, 66, 3.5, 6);
}

function helm(pen: Pen): void {
  for (let spoke = 0; spoke < 8; spoke++) {
    const angle = (spoke * Math.PI) / 4;
    line(pen, "#8d6236", 6, [
      [50, 50],
      [50 + 46 * Math.cos(angle), 50 + 46 * Math.sin(angle)],
    ]);
  }
  ring(pen, "#5f4229", 50, 50, 31, 31, 10);
  ring(pen, "#b58556", 50, 50, 31, 31, 4);
  blob(pen, BRASS, 50, 50, 10);
}

/** Stones that somebody piled up, with a light on top. */
function cairn(pen: Pen): void {
  for (const [x, y, radiusX, radiusY, fill] of [
    [28, 88, 25, 11, "#6b7069"],
    [70, 88, 27, 11, "#7b8078"],
    [50, 74, 31, 11, "#8e938a"],
    [47, 59, 24, 10, "#747a72"],
    [53, 46, 19, 9, "#9ba093"],
    [49, 34, 13, 7, "#7f857b"],
  ] as const) {
    blob(pen, "rgba(28, 34, 30, 0.4)", x, y + 2, radiusX, radiusY);
    blob(pen, fill, x, y, radiusX, radiusY);
    blob(
      pen,
      "rgba(255, 255, 240, 0.25)",
      x - radiusX * 0.2,
      y - radiusY * 0.4,
      radiusX * 0.6,
      radiusY * 0.35,
    );
  }
  glowing(pen, "#ffe08a", 49, 18, 9, 8);
}

function dome(pen: Pen): void {
  block(pen, "#8d9688", 10, 58, 80, 40, 2);
  for (const x of [16, 36, 56, 76]) block(pen, "#bdc3b2", x, 62, 8, 34, 2);
  block(pen, "#5d675f", 5, 54, 90, 8, 2);
  pen.fillStyle = TEAL;
  pen.beginPath();
  pen.ellipse(50, 55, 40, 44, 0, Math.PI, 0);
  pen.fill();
  shape(pen, "#4b9a9c", [
    [14, 52],
    [22, 30],
    [38, 15],
    [30, 52],
  ]);
  block(pen, DARK, 46, 12, 11, 42, 3);
  line(pen, BRASS, 5, [
    [51, 40],
    [70, 6],
  ]);
  block(pen, BRASS, 8, 50, 84, 4, 2);
}

function hallWall(pen: Pen): void {
  block(pen, "#7d8579", 0, 0, 100, 100, 0);
  for (let row = 0; row < 3; row++) {
    for (let x = row % 2 ? -10 : 0; x < 100; x += 20)
      block(pen, (x + row) % 3 ? "#a3a996" : "#989f8e", x + 0.6, row * 33 + 2, 18.8, 30, 2);
  }
}

/** By their numbers on the sheet of mechanisms. */
const MECHANISMS: readonly ((pen: Pen) => void)[] = [
  function lever(pen) {
    plinth(pen);
    block(pen, DARK, 34, 58, 32, 20, 4);
    line(pen, BRASS, 7, [
      [50, 66],
      [68, 16],
    ]);
    blob(pen, "#d9534f", 69, 13, 9, 8);
  },
  function ratchet(pen) {
    plinth(pen);
    for (let tooth = 0; tooth < 10; tooth++) {
      const angle = (tooth * Math.PI) / 5;
      const [x, y] = [Math.cos(angle), Math.sin(angle)];
      shape(pen, "#8a6a2c", [
        [50 + 26 * x - 8 * y, 42 + 26 * y + 8 * x],
        [50 + 39 * x, 42 + 39 * y],
        [50 + 26 * x + 6 * y, 42 + 26 * y - 6 * x],
      ]);
    }
    blob(pen, BRASS, 50, 42, 29, 29);
    blob(pen, "#8a6a2c", 50, 42, 19, 19);
    blob(pen, PALE_BRASS, 50, 42, 8, 8);
  },
  function switchStone(pen) {
    plinth(pen);
    block(pen, "#6f7b78", 24, 4, 52, 76, 14);
    block(pen, "#8d9a96", 28, 7, 44, 70, 12);
    blob(pen, DARK, 50, 29, 22, 20);
    ring(pen, BRASS, 50, 29, 22, 20, 3);
  },
  function clue(pen) {
    shape(pen, "#6b7069", [
      [10, 96],
      [14, 14],
      [50, 3],
      [86, 14],
      [90, 96],
    ]);
    shape(pen, "#a3a996", [
      [17, 92],
      [20, 19],
      [50, 9],
      [80, 19],
      [83, 92],
    ]);
    for (const y of [34, 50, 66])
      line(pen, "#4e5b55", 3.5, [
        [30, y],
        [42, y - 4],
        [56, y + 3],
        [70, y - 2],
      ]);
  },
  function release(pen) {
    plinth(pen);
    block(pen, DARK, 45, 44, 10, 36, 2);
    ring(pen, "#d9534f", 50, 34, 30, 26, 8);
    for (const [x, y] of [
      [22, 34],
      [50, 60],
    ])
      line(pen, "#d9534f", 5, [
        [x, y],
        [100 - x, 68 - y],
      ]);
    blob(pen, PALE_BRASS, 50, 34, 7, 7);
  },
  function bypass(pen) {
    plinth(pen);
    line(pen, TEAL, 15, [
      [18, 78],
      [18, 28],
      [82, 28],
      [82, 78],
    ]);
    line(pen, "#4b9a9c", 4, [
      [15, 74],
      [15, 25],
      [79, 25],
    ]);
    for (const x of [18, 82]) block(pen, BRASS, x - 11, 54, 22, 7, 2);
    blob(pen, BRASS, 50, 27, 11, 11);
  },
  function coupling(pen) {
    plinth(pen);
    ring(pen, BRASS, 36, 44, 21, 21, 9);
    ring(pen, "#7c99ab", 64, 44, 21, 21, 9);
    line(pen, BRASS, 9, [
      [46, 26],
      [53, 34],
    ]);
  },
  function socket(pen) {
    plinth(pen);
    blob(pen, "#6b7069", 50, 50, 40, 32);
    blob(pen, "#9ba093", 50, 46, 36, 27);
    blob(pen, DARK, 50, 46, 22, 17);
    glowing(pen, "#8ee6dc", 50, 46, 9, 7);
  },
  function lens(pen) {
    plinth(pen);
    line(pen, BRASS, 6, [
      [24, 78],
      [50, 50],
      [76, 78],
    ]);
    ring(pen, BRASS, 50, 34, 27, 28, 7);
    blob(pen, "#bfe3ea", 50, 34, 23, 24);
    blob(pen, "rgba(255, 255, 255, 0.7)", 42, 24, 8, 7);
  },
];

export const FITTINGS: readonly (readonly [name: string, draw: (pen: Pen) => void])[] = [
  ["bed", bed],
  ["cupboard", cupboard],
  ["desk", table(true)],
  ["table", table(false)],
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
