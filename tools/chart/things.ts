import { FITTINGS } from "./fittings";
import { drawSailor } from "./sailor";
import { blob, block, type Pen, shape } from "./shapes";

/** Simple pictures of all that stands on the chart, each in a square of 100 that is stretched into its place. */

type Tones = readonly [dark: string, middle: string, light: string];

const crown =
  (tones: Tones, trunk = "#6b4a30") =>
  (pen: Pen) => {
    block(pen, trunk, 45, 62, 10, 37);
    blob(pen, tones[0], 50, 42, 42, 34);
    blob(pen, tones[1], 46, 36, 34, 26);
    blob(pen, tones[2], 38, 28, 18, 13);
    blob(pen, tones[1], 74, 50, 18, 14);
  };

const spire =
  ([dark, middle, light]: Tones) =>
  (pen: Pen) => {
    block(pen, "#5f432d", 46, 84, 8, 15);
    for (const [top, half] of [
      [42, 40],
      [22, 31],
      [2, 22],
    ]) {
      shape(pen, dark, [
        [50 - half, top + 46],
        [50, top],
        [50 + half, top + 46],
      ]);
      shape(pen, middle, [
        [50 - half, top + 46],
        [50, top],
        [50 + half * 0.2, top + 46],
      ]);
    }
    shape(pen, light, [
      [36, 26],
      [50, 3],
      [48, 26],
    ]);
  };

const bush =
  ([dark, middle, light]: Tones, flower?: string) =>
  (pen: Pen) => {
    blob(pen, dark, 50, 66, 48, 32);
    blob(pen, middle, 34, 54, 28, 26);
    blob(pen, middle, 68, 56, 26, 24);
    blob(pen, light, 42, 44, 16, 12);
    if (flower)
      for (const [x, y] of [
        [22, 58],
        [46, 36],
        [60, 62],
        [80, 52],
      ])
        blob(pen, flower, x, y, 5, 6);
  };

const reeds = (pen: Pen) => {
  for (let stem = 0; stem < 9; stem++) {
    const x = 12 + stem * 9.5;
    const top = 8 + ((stem * 37) % 34);
    shape(pen, stem % 2 ? "#6f8f4c" : "#86a45a", [
      [x, 99],
      [x + 2 + (stem % 3), top],
      [x + 5, 99],
    ]);
    block(pen, "#6e4c2c", x, top, 5, 17, 2);
  }
};

const boulders =
  ([dark, middle, light]: Tones) =>
  (pen: Pen) => {
    shape(pen, dark, [
      [4, 92],
      [14, 44],
      [38, 24],
      [62, 40],
      [70, 94],
    ]);
    shape(pen, middle, [
      [4, 92],
      [14, 44],
      [38, 24],
      [44, 60],
      [30, 94],
    ]);
    shape(pen, dark, [
      [52, 96],
      [60, 58],
      [82, 50],
      [97, 76],
      [94, 96],
    ]);
    shape(pen, light, [
      [16, 46],
      [38, 26],
      [42, 40],
      [24, 56],
    ]);
    shape(pen, middle, [
      [60, 58],
      [82, 50],
      [84, 66],
      [66, 74],
    ]);
  };

const cliff =
  ([dark, middle, light]: Tones) =>
  (pen: Pen) => {
    shape(pen, dark, [
      [3, 96],
      [9, 34],
      [30, 8],
      [66, 4],
      [90, 26],
      [97, 96],
    ]);
    shape(pen, middle, [
      [3, 96],
      [9, 34],
      [30, 8],
      [40, 50],
      [32, 96],
    ]);
    shape(pen, light, [
      [10, 34],
      [30, 9],
      [66, 5],
      [58, 20],
      [28, 30],
    ]);
    for (const x of [46, 62, 78])
      shape(pen, "rgba(20, 26, 24, 0.28)", [
        [x, 30],
        [x + 4, 30],
        [x + 2, 94],
      ]);
  };

const mountain =
  ([dark, middle, light]: Tones, cap: string) =>
  (pen: Pen) => {
    shape(pen, dark, [
      [1, 97],
      [26, 42],
      [38, 50],
      [58, 4],
      [76, 44],
      [84, 38],
      [99, 97],
    ]);
    shape(pen, middle, [
      [1, 97],
      [26, 42],
      [34, 97],
    ]);
    shape(pen, middle, [
      [34, 97],
      [58, 4],
      [56, 97],
    ]);
    shape(pen, cap, [
      [49, 24],
      [58, 4],
      [68, 26],
      [60, 22],
      [56, 32],
    ]);
    shape(pen, light, [
      [10, 80],
      [26, 44],
      [26, 70],
    ]);
  };

const pool = (pen: Pen) => {
  blob(pen, "#8a9080", 50, 54, 48, 42);
  blob(pen, "#3d8f96", 50, 54, 38, 32);
  blob(pen, "#7cc4be", 42, 44, 18, 9);
};

const heart =
  (glow: string, stone = "#8d9688") =>
  (pen: Pen) => {
    block(pen, "#5d675f", 14, 82, 72, 16, 5);
    block(pen, stone, 24, 64, 52, 22, 4);
    shape(pen, stone, [
      [34, 66],
      [40, 22],
      [60, 22],
      [66, 66],
    ]);
    shape(pen, glow, [
      [50, 4],
      [68, 30],
      [50, 58],
      [32, 30],
    ]);
    shape(pen, "rgba(255, 255, 255, 0.45)", [
      [50, 8],
      [50, 54],
      [36, 30],
    ]);
  };

const planks = (pen: Pen) => {
  block(pen, "#a9794a", 0, 0, 100, 100, 0);
  for (let row = 0; row < 6; row++) {
    block(pen, row % 2 ? "#b58556" : "#9d6f43", 0, row * 17, 100, 15.5, 0);
    block(pen, "rgba(60, 36, 18, 0.35)", (row * 37) % 90, row * 17, 1.4, 15.5, 0);
  }
};

const paving = (pen: Pen) => {
  block(pen, "#7d8579", 0, 0, 100, 100, 0);
  for (const [x, y, w, h] of [
    [3, 3, 44, 40],
    [51, 3, 46, 30],
    [3, 47, 30, 50],
    [37, 47, 30, 50],
    [71, 37, 26, 60],
  ]) {
    block(pen, (x + y) % 2 ? "#a3a996" : "#989f8e", x, y, w, h, 6);
  }
};

const cabin = (pen: Pen) => {
  block(pen, "#c9a877", 16, 44, 68, 50);
  for (const y of [54, 64, 74, 84]) block(pen, "rgba(90, 60, 34, 0.3)", 16, y, 68, 1.2, 0);
  shape(pen, "#3b4f52", [
    [4, 50],
    [28, 10],
    [72, 10],
    [96, 50],
  ]);
  shape(pen, "#547074", [
    [4, 50],
    [28, 10],
    [50, 10],
    [46, 50],
  ]);
  block(pen, "#8a8072", 66, 2, 10, 20, 1);
  block(pen, "#5b3d26", 42, 62, 18, 32, 3);
  for (const x of [22, 68]) block(pen, "#ffe2a0", x, 62, 12, 12, 1);
};

const [GREEN, DARK, DUSTY, FROST]: Tones[] = [
  ["#3f6b3a", "#5a8a48", "#86b05e"],
  ["#274e38", "#3a6b49", "#5c8c60"],
  ["#5c6a44", "#7b8a58", "#a3ad78"],
  ["#58777a", "#86a3a2", "#dbe8e6"],
];
const [GREY, SAND, CHALK, BASALT]: Tones[] = [
  ["#6b7069", "#8e938a", "#b7bbae"],
  ["#96764e", "#bd9b6c", "#dcc294"],
  ["#9a9c8e", "#c4c5b4", "#e6e6d8"],
  ["#37383d", "#53545a", "#74747a"],
];

/** The first whose beginning fits a picture's name draws it. */
const THINGS: readonly (readonly [name: string, draw: (pen: Pen) => void])[] = [
  ...FITTINGS,
  ["mtn-volcanic", mountain(["#4a3d3d", "#66544f", "#85706a"], "#e0652c")],
  ["mtn-coastal", mountain(["#6f7a5c", "#93a074", "#b6c193"], "#aab58a")],
  ["mtn-foothill", mountain(["#77805f", "#98a179", "#bcc298"], "#a9b189")],
  ["mtn-limestone", mountain(CHALK, "#f4f3ea")],
  ["mtn-", mountain(GREY, "#f2f5f4")],
  ["tree-pine", spire(DARK)],
  ["meadow-tree-pine", spire(DARK)],
  ["tree-alpine", spire(FROST)],
  ["tree-cedar", spire(DUSTY)],
  ["tree-basalt", crown(DUSTY, "#3c3632")],
  ["tree-marsh", crown(["#4d6b3f", "#728f52", "#a0b670"])],
  ["reed-", reeds],
  ["tree", crown(GREEN)],
  ["meadow-tree", crown(GREEN)],
  ["grove-", bush(DARK)],
  ["meadow-grove", bush(DARK)],
  ["shrub", bush(GREEN, "#f2dc8e")],
  ["meadow-shrub", bush(GREEN, "#f2dc8e")],
  ["water-lilypad", pool],
  ["water-tidepool", pool],
  ["meadow-tidepool", pool],
  ["water-seastack", cliff(GREY)],
  ["meadow-seastack", cliff(GREY)],
  ["rock-cliff-limestone", cliff(CHALK)],
  ["rock-cliff-basalt", cliff(BASALT)],
  ["rock-cliff", cliff(SAND)],
  ["meadow-cliff", cliff(SAND)],
  ["rock-boulders-basalt", boulders(BASALT)],
  ["rock-boulders", boulders(GREY)],
  ["log-mossy", boulders(GREY)],
  ["meadow-boulders", boulders(GREY)],
  ["cabin", cabin],
  ["Grove", heart("#7fc46a")],
  ["Gale", heart("#8ecbe6")],
  ["Glow", heart("#ffd56e")],
  ["Unfitted", heart("#5f6b66", "#7c8579")],
  ["wood", planks],
  ["wall", planks],
  ["stone", paving],
  ["mosaic", paving],
  [
    "LANTERN",
    (pen) => {
      block(pen, "#4a3a2a", 46, 40, 8, 58);
      block(pen, "#263e42", 26, 10, 48, 38, 6);
      block(pen, "#ffe08a", 34, 16, 32, 26, 4);
      shape(pen, "#263e42", [
        [20, 14],
        [50, 0],
        [80, 14],
      ]);
    },
  ],
  [
    "BENCH",
    (pen) => {
      for (const x of [10, 80]) block(pen, "#5f4229", x, 30, 9, 68);
      for (const y of [12, 30]) block(pen, "#b58556", 2, y, 96, 13, 4);
      block(pen, "#9d6f43", 0, 56, 100, 17, 4);
    },
  ],
  [
    "FLOWERBOX",
    (pen) => {
      bush(GREEN, "#f08a7c")(pen);
      block(pen, "#8d6236", 4, 66, 92, 32, 4);
      block(pen, "#b8864f", 4, 66, 92, 7, 3);
    },
  ],
  [
    "TELESCOPE",
    (pen) => {
      for (const x of [14, 78])
        shape(pen, "#6b4a30", [
          [48, 48],
          [54, 48],
          [x + 8, 98],
          [x, 98],
        ]);
      shape(pen, "#c9a04e", [
        [10, 40],
        [82, 4],
        [92, 20],
        [18, 54],
      ]);
      shape(pen, "#2b6e73", [
        [34, 28],
        [58, 16],
        [66, 32],
        [42, 44],
      ]);
    },
  ],
  [
    "PENNANT",
    (pen) => {
      block(pen, "#6b4a30", 12, 2, 7, 96);
      shape(pen, "#2b6e73", [
        [19, 6],
        [96, 24],
        [19, 50],
      ]);
      shape(pen, "#ffe4a1", [
        [19, 20],
        [66, 26],
        [19, 34],
      ]);
    },
  ],
  ["POND", pool],
  [
    "TROPHY",
    (pen) => {
      block(pen, "#5d675f", 22, 80, 56, 18, 4);
      block(pen, "#c9a04e", 44, 52, 12, 30);
      shape(pen, "#ecc86a", [
        [22, 8],
        [78, 8],
        [66, 48],
        [50, 58],
        [34, 48],
      ]);
    },
  ],
  [
    "salvage",
    (pen) => {
      for (const [y, x] of [
        [62, 0],
        [44, 10],
        [26, 4],
      ]) {
        block(pen, "#8d6236", x, y, 88, 20, 9);
        blob(pen, "#d8b07c", x + 84, y + 10, 7, 9);
      }
      shape(pen, "#c8c0a4", [
        [30, 24],
        [38, 24],
        [46, 84],
        [38, 84],
      ]);
    },
  ],
];

/** Answers false where nothing is known to draw. */
export function drawThing(
  pen: Pen,
  key: string,
  [x, y, width, height]: readonly [number, number, number, number],
): boolean {
  const [kind, direction, frame] = key.split("-");
  const draw = THINGS.find(([name]) => key.startsWith(name))?.[1];
  if (!draw && kind !== "sailor") return false;
  pen.save();
  pen.beginPath();
  pen.rect(x, y, width, height);
  pen.clip();
  if (draw) {
    pen.translate(x, y);
    pen.scale(width / 100, height / 100);
    draw(pen);
  } else {
    pen.translate(x + width / 2, y);
    drawSailor(pen, direction, Number(frame), height);
  }
  pen.restore();
  return true;
}
