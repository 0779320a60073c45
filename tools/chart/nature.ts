/*
 * Paints plants, rocks, mountains, water and glowing crystals in coordinates from 0 to 100,
 * standing on a ground line near the bottom. Many drawings come from functions that take a palette
 * or proportions and return the function for the pen, so one shape serves several kinds. Palettes
 * are ordered from dark to light, and shapes are mostly layered in that order, with the light
 * falling from the upper left. Irregular placing is computed from loop counters and not from
 * random numbers, so a drawing comes out the same every time. NATURE lists the finished functions
 * by name, some of them more than once.
 */
import type { Pen } from "../../main/src/maps/cartography/shapes";
import {
  fillEllipse,
  fillPolygon,
  fillRoundRect,
  outlineEllipse,
  strokePolyline,
} from "../../main/src/maps/pictures/brush";

/** What grows and lies on the chart, each in a square of 100. */

type Tones = readonly [dark: string, middle: string, light: string];
/**
 * The radius is the horizontal one; heapLeaves multiplies it by `flat` to get the vertical one.
 */
type Cluster = readonly [x: number, y: number, radius: number];

/**
 * The order within a palette matters, because the drawings pick tones by position: shadow first,
 * body second, light last.
 */
const GREEN: Tones = ["#3c6a3a", "#568a47", "#8ab662"];
const OAK: Tones = ["#46692f", "#6a8f40", "#a2ba5e"];
const DARK: Tones = ["#264c38", "#376a49", "#5c8f63"];
const DUSTY: Tones = ["#5c6a44", "#7b8a58", "#a3ad78"];
const FROST: Tones = ["#58777a", "#86a3a2", "#e4efed"];
const GREY: Tones = ["#666c66", "#8e938a", "#bcc0b3"];
const SAND: Tones = ["#936f47", "#bd9b6c", "#e0c89a"];
const CHALK: Tones = ["#97998b", "#c4c5b4", "#ecece0"];
const BASALT: Tones = ["#37383d", "#54555c", "#7c7c83"];
const BARK = "#6b4a30";

/** Leaves lie in round heaps; `flat` makes up for a place that is higher than wide, or wider. */
function heapLeaves(pen: Pen, [dark, middle, light]: Tones, flat: number, clusters: readonly Cluster[]) {
  // Each tone is painted for all heaps before the next one starts. Done heap by heap, the dark
  // edge of one would cover the light of its neighbour and the crown would fall apart into balls.
  for (const [x, y, radius] of clusters) fillEllipse(pen, x, y, radius, radius * flat, dark);
  for (const [x, y, radius] of clusters)
    fillEllipse(pen, x - 0.16 * radius, y - 0.2 * radius * flat, 0.82 * radius, 0.78 * radius * flat, middle);
  for (const [x, y, radius] of clusters)
    fillEllipse(pen, x - 0.34 * radius, y - 0.42 * radius * flat, 0.4 * radius, 0.3 * radius * flat, light);
}

function growTrunk(pen: Pen, x: number, top: number, half: number, bark = BARK): void {
  // Whatever `top` is, the trunk flares from y = 88 and ends at 99. With `half` 4.5 it is 9 wide
  // at the top, 9.9 at 88 and 19.8 at the ground.
  fillPolygon(
    pen,
    [
      x - half,
      top,
      x + half,
      top,
      x + half * 1.1,
      88,
      x + half * 2.2,
      99,
      x - half * 2.2,
      99,
      x - half * 1.1,
      88,
    ],
    bark,
  );
}

const tree = (pen: Pen) => {
  // The trunk comes before the leaves, which hide its upper end.
  growTrunk(pen, 50, 50, 4.5);
  heapLeaves(pen, GREEN, 0.8, [
    [50, 19, 23],
    [26, 36, 21],
    [74, 37, 21],
    [36, 55, 19],
    [65, 56, 18],
    [50, 40, 25],
  ]);
};

const oak =
  (tones: Tones, bark = BARK) =>
  (pen: Pen) => {
    growTrunk(pen, 48, 46, 7, bark);
    // The two branches start on the trunk and end inside the crown, so only their lower parts
    // show.
    strokePolyline(pen, [50, 72, 70, 52], bark, 6);
    strokePolyline(pen, [46, 66, 28, 50], bark, 5);
    heapLeaves(pen, tones, 0.78, [
      [38, 20, 22],
      [67, 23, 21],
      [20, 40, 18],
      [82, 44, 16],
      [50, 40, 24],
    ]);
  };

const pine =
  ([dark, middle, light]: Tones) =>
  (pen: Pen) => {
    growTrunk(pen, 50, 80, 4);
    // The tiers are listed from the lowest to the highest, so each one hangs over the tip of the
    // one below: the second ends at 66, while the first begins at 48.
    for (const [top, foot, half] of [
      [48, 90, 40],
      [26, 66, 32],
      [2, 42, 23],
    ]) {
      // The jagged lower edge, from right to left, alternating between 5 and 1 above the foot. For
      // the lowest tier it is (74, 85), (58, 89), (42, 85), (26, 89).
      const hem = [0.6, 0.2, -0.2, -0.6].flatMap((side, at) => [50 + half * side, foot - (at % 2 ? 1 : 5)]);
      fillPolygon(pen, [50, top, 50 + half, foot - 2, ...hem, 50 - half, foot - 2], dark);
      // The list is flat, two numbers to a point, so slice(4) drops the two points on the right
      // and keeps the middle tone on the left half.
      fillPolygon(pen, [50, top, 50 + half * 0.15, foot - 4, ...hem.slice(4), 50 - half, foot - 2], middle);
      strokePolyline(pen, [48, top + 8, 50 - half * 0.66, foot - 9], light, 2.5);
    }
  };

/** A willow among reeds: both names share this place. */
const willow = (pen: Pen) => {
  growTrunk(pen, 46, 40, 5);
  for (let strand = 0; strand < 13; strand++) {
    // Since 5 and 13 have no common factor, the 13 strands take 13 different columns from 9 to
    // 88.2, in mixed order: 9, 42, 75, 22.2 and so on. Neighbours thus overlap irregularly.
    const x = 9 + ((strand * 5) % 13) * 6.6;
    // The ends vary between 52 and 72; strand 1 gives 29 % 21 = 8 and so ends at 60.
    const end = 52 + ((strand * 29) % 21);
    // The upper end is drawn in towards the middle by a fifth, so the strands spread from under
    // the crown painted below.
    const line = [50 + (x - 50) * 0.8, 26, x, 42, x, end];
    strokePolyline(pen, line, OAK[0], 10);
    strokePolyline(pen, line, OAK[1], 6);
  }
  heapLeaves(pen, OAK, 0.78, [
    [34, 24, 24],
    [64, 24, 24],
    [49, 18, 22],
  ]);
  for (let blade = 0; blade < 9; blade++) {
    const x = 54 + blade * 5;
    const top = 66 + ((blade * 37) % 15);
    // Blades lean left, stand upright or lean right in turn. Only the upright ones get a brown
    // head, because it is drawn straight and centred near x.
    fillPolygon(
      pen,
      [x - 2, 99, x + ((blade % 3) - 1) * 5, top, x + 2, 99],
      blade % 2 ? "#5d7f42" : "#8fae60",
    );
    if (blade % 3 === 1) fillRoundRect(pen, x - 2, top - 6, 4.5, 13, "#6e4c2c");
  }
};

const shrub =
  (flat: number, flower = "#f6e3a0") =>
  (pen: Pen) => {
    // Heights are counted up from the ground and multiplied by `flat`, so a larger value makes the
    // shrub taller without lifting it. The highest heap tops out at 98 - 60 * flat: 29 for 1.15,
    // and 14 for 1.4.
    heapLeaves(pen, GREEN, flat, [
      [22, 96 - 21 * flat, 20],
      [78, 96 - 20 * flat, 19],
      [40, 98 - 38 * flat, 22],
      [64, 98 - 36 * flat, 21],
      [50, 97 - 22 * flat, 22],
    ]);
    for (const [x, up] of [
      [17, 24],
      [37, 48],
      [52, 20],
      [66, 42],
      [82, 22],
    ]) {
      fillEllipse(pen, x, 98 - up * flat, 4.4, 4.4 * flat, flower);
      fillEllipse(pen, x, 98 - up * flat, 1.6, 1.6 * flat, "#d98a4a");
    }
  };

const grove = (pen: Pen) => {
  for (const [x, half] of [
    [24, 3],
    [76, 3],
    [50, 4],
  ])
    growTrunk(pen, x, 60, half);
  // The dark crowns form the back row; the green heaps follow and overlap them in front.
  heapLeaves(pen, DARK, 0.75, [
    [28, 30, 22],
    [72, 26, 23],
    [20, 54, 18],
    [80, 54, 18],
  ]);
  heapLeaves(pen, GREEN, 0.75, [
    [50, 44, 22],
    [36, 64, 18],
    [64, 65, 18],
  ]);
};

const boulders =
  ([dark, middle, light]: Tones, moss?: string) =>
  (pen: Pen) => {
    fillPolygon(pen, [3, 90, 13, 44, 37, 20, 60, 36, 71, 92, 40, 97], dark);
    fillPolygon(pen, [3, 90, 13, 44, 37, 20, 44, 58, 34, 96], middle);
    fillPolygon(pen, [13, 44, 37, 20, 60, 36, 43, 45, 24, 56], light);
    fillPolygon(pen, [50, 95, 57, 62, 79, 50, 97, 72, 95, 93, 72, 98], dark);
    fillPolygon(pen, [50, 95, 57, 62, 72, 69, 70, 98], middle);
    fillPolygon(pen, [57, 62, 79, 50, 97, 72, 72, 69], light);
    // Without a moss colour the stones stay bare, and an empty string counts as none.
    if (!moss) return;
    fillPolygon(pen, [18, 39, 37, 20, 60, 36, 53, 43, 48, 36, 41, 43, 35, 34, 27, 42], moss);
    fillPolygon(pen, [64, 58, 79, 50, 94, 68, 87, 69, 82, 62, 76, 66, 71, 59], moss);
  };

const cliff =
  ([dark, middle, light]: Tones, turf: string) =>
  (pen: Pen) => {
    fillPolygon(pen, [2, 97, 7, 60, 15, 31, 32, 10, 54, 4, 76, 13, 87, 36, 92, 62, 98, 97], dark);
    fillPolygon(pen, [2, 97, 7, 60, 15, 31, 43, 35, 37, 62, 45, 97], middle);
    fillPolygon(pen, [43, 35, 68, 28, 73, 60, 64, 97, 45, 97, 37, 62], middle);
    // The same outline again as a thin shade, which gives this face a tone between its lit
    // neighbour and the dark side.
    fillPolygon(pen, [43, 35, 68, 28, 73, 60, 64, 97, 45, 97, 37, 62], "rgba(30, 38, 40, 0.2)");
    for (const ledge of [
      [5, 75, 7, 60, 37, 62, 39, 69],
      [38, 67, 37, 62, 73, 60, 72, 66],
      [11, 46, 15, 31, 27, 33, 20, 47],
    ])
      fillPolygon(pen, ledge, light);
    fillPolygon(pen, [15, 31, 32, 10, 54, 4, 76, 13, 68, 28, 43, 35], light);
    fillPolygon(pen, [20, 25, 32, 10, 54, 4, 76, 13, 70, 24, 62, 19, 54, 27, 45, 21, 36, 29, 29, 21], turf);
  };

/**
 * `half` is half the width at the foot, which raisePeak sets at y = 97 for all peaks.
 */
type Peak = readonly [x: number, top: number, half: number];

function raisePeak(pen: Pen, [dark, middle, light]: Tones, [x, top, half]: Peak, snow?: string): void {
  const height = 97 - top;
  // Turns shares of the peak into one point: `side` runs from -1 to 1 across the foot, `down` from
  // 0 at the tip to 1 at the foot. For the peak [30, 20, 29], at(-0.45, 0.5) is (16.95, 58.5).
  const at = (side: number, down: number) => [x + half * side, top + height * down];
  fillPolygon(pen, [...at(-1, 1), ...at(-0.45, 0.5), ...at(0, 0), ...at(0.5, 0.42), ...at(1, 1)], dark);
  // The crooked line from near the tip to the foot where the lit side meets the dark one.
  const ridge = [...at(0.12, 0.3), ...at(-0.08, 0.58), ...at(0.14, 1)];
  fillPolygon(pen, [...at(-1, 1), ...at(-0.45, 0.5), ...at(0, 0), ...ridge], middle);
  fillPolygon(pen, [...at(-0.8, 0.88), ...at(-0.42, 0.52), ...at(-0.2, 0.3), ...at(-0.34, 0.78)], light);
  if (!snow) return;
  // The ragged lower edge of the snow, from the right slope to the left; closing the shape at the
  // tip completes the cap.
  const hem = [
    ...at(0.3, 0.26),
    ...at(0.17, 0.24),
    ...at(0.06, 0.37),
    ...at(-0.08, 0.24),
    ...at(-0.26, 0.29),
  ];
  fillPolygon(pen, [...at(0, 0), ...hem], snow);
  fillPolygon(
    pen,
    [...at(0, 0), ...at(0.3, 0.26), ...at(0.17, 0.24), ...at(0.1, 0.27)],
    "rgba(70, 96, 112, 0.35)",
  );
}

const mountains = (tones: Tones, peaks: readonly Peak[], snow?: string) => (pen: Pen) => {
  // Later peaks stand in front of earlier ones. Snow lies only on peaks whose tip is above y = 30:
  // in the alpine group those at 20 and 3 get it, and the one at 58 does not.
  for (const peak of peaks) raisePeak(pen, tones, peak, peak[1] < 30 ? snow : undefined);
};

const SNOW = "#f4f7f6";

const volcano = (pen: Pen) => {
  fillPolygon(pen, [1, 97, 24, 50, 38, 10, 62, 10, 74, 46, 99, 97], "#4a3d3d");
  fillPolygon(pen, [1, 97, 24, 50, 38, 10, 48, 14, 42, 52, 48, 97], "#6d5953");
  fillPolygon(pen, [12, 84, 27, 52, 36, 26, 33, 70], "#8d766e");
  fillEllipse(pen, 50, 11, 12, 6, "#2c2426");
  fillEllipse(pen, 50, 12, 9, 4, "#ffb454");
  // The lava follows the crater so that it seems to spill over the rim; a thinner, brighter stroke
  // lights only its upper part.
  strokePolyline(pen, [50, 13, 54, 32, 49, 48, 57, 72], "#e0652c", 5);
  strokePolyline(pen, [50, 13, 54, 32, 50, 46], "#ffc46a", 2);
};

/** Each step by its upper edge, from the hindmost on. */
const terraces = (pen: Pen) => {
  for (const [x1, y1, x2, y2, x3, y3, x4, y4] of [
    [34, 18, 46, 6, 64, 4, 76, 16],
    [17, 46, 34, 36, 66, 33, 88, 44],
    [7, 74, 26, 64, 54, 68, 92, 70],
  ]) {
    // Each step reaches 34 below its left corner, but not past the ground at 97: the feet are at
    // 52, 80 and 97. The next step starts higher than that and hides the foot.
    const foot = Math.min(97, y1 + 34);
    fillPolygon(pen, [x1 - 6, foot, x1, y1, x2, y2, x3, y3, x4, y4, x4 + 6, foot], GREY[0]);
    fillPolygon(pen, [x1 - 6, foot, x1, y1, x2, y2, x3, y3, x3 - 8, foot], GREY[1]);
    fillPolygon(pen, [x1, y1, x2, y2, x3, y3, x4, y4, x3, y3 + 11, x2 + 8, y2 + 9, x2, y2 + 14], "#a4b47f");
  }
};

const headland = (pen: Pen) => {
  fillPolygon(pen, [1, 90, 24, 52, 52, 20, 78, 8, 92, 22, 97, 94, 50, 97], "#8f7c5c");
  fillPolygon(pen, [70, 96, 74, 34, 92, 22, 97, 94], "#6f6048");
  fillPolygon(pen, [1, 90, 24, 52, 52, 20, 78, 8, 92, 22, 74, 34, 52, 50, 30, 78], "#8ea468");
  fillPolygon(pen, [14, 74, 28, 52, 54, 24, 74, 13, 56, 38, 34, 60], "#b3c488");
  strokePolyline(pen, [40, 95, 62, 97, 82, 94, 98, 95], "#eaf4ef", 4);
};

const foothills = (pen: Pen) => {
  for (const [x, y, radiusX, radiusY] of [
    [62, 98, 34, 88],
    [28, 98, 27, 62],
    [80, 98, 19, 48],
    [50, 98, 24, 38],
  ]) {
    // fillEllipse paints whole ellipses, and these are centred on the ground line, so the clip
    // keeps just the upper half. Clips add up, so without save and restore each hill would also be
    // cut to the outline of those before it.
    pen.save();
    pen.beginPath();
    pen.ellipse(x, y, radiusX, radiusY, 0, Math.PI, 0);
    pen.clip();
    fillEllipse(pen, x, y, radiusX, radiusY, "#6c7b52");
    fillEllipse(pen, x - radiusX * 0.22, y, radiusX * 0.86, radiusY * 0.94, "#8f9f6b");
    fillEllipse(pen, x - radiusX * 0.4, y - radiusY * 0.42, radiusX * 0.32, radiusY * 0.36, "#b4c08a");
    pen.restore();
  }
};

const spires = (pen: Pen) => {
  // The order is from back to front: the broad spire at 52 comes last and covers the feet of the
  // tall ones.
  for (const [x, top, half] of [
    [22, 38, 12],
    [78, 30, 12],
    [60, 14, 13],
    [40, 3, 14],
    [88, 62, 10],
    [12, 66, 10],
    [52, 52, 14],
  ]) {
    fillPolygon(
      pen,
      [x - half, 97, x - half * 0.7, top + 12, x, top, x + half * 0.7, top + 10, x + half, 97],
      CHALK[0],
    );
    fillPolygon(pen, [x - half, 97, x - half * 0.7, top + 12, x, top, x + 2, top + 30, x - 1, 97], CHALK[1]);
    fillPolygon(pen, [x - half * 0.7, top + 12, x, top, x + 1, top + 14, x - half * 0.4, top + 28], CHALK[2]);
  }
};

/** Water between stones. */
const pool = (pen: Pen) => {
  fillEllipse(pen, 50, 54, 42, 38, "#2f747e");
  fillEllipse(pen, 49, 58, 36, 30, "#479fa5");
  fillEllipse(pen, 42, 50, 18, 9, "#92d3cc");
  for (const [x, y, size] of [
    [64, 62, 9],
    [52, 74, 7],
  ]) {
    fillEllipse(pen, x, y, size, size * 0.62, "#4d8145");
    fillEllipse(pen, x - 1, y - 1, size * 0.7, size * 0.36, "#7caa5c");
  }
  fillEllipse(pen, 64, 59, 3.4, 4, "#f4c3cf");
  // The stones sit along the edge of the water and hide it. Their sizes repeat as 8, 9, 10 and
  // their tones alternate, so the pattern does not look regular.
  for (let stone = 0; stone < 15; stone++) {
    const angle = (stone * Math.PI * 2) / 15;
    const [x, y] = [50 + 41 * Math.cos(angle), 52 + 37 * Math.sin(angle)];
    const size = 8 + (stone % 3);
    fillEllipse(pen, x, y, size, size * 1.1, GREY[stone % 2]);
    fillEllipse(pen, x - 1.6, y - 2.6, size * 0.62, size * 0.5, GREY[2]);
  }
};

const heart =
  (glow: string, stone = "#8d9688") =>
  (pen: Pen) => {
    fillRoundRect(pen, 12, 84, 76, 14, "#5d675f", 5);
    fillRoundRect(pen, 22, 68, 56, 19, stone, 4);
    fillRoundRect(pen, 22, 68, 56, 5, "rgba(255, 255, 240, 0.3)", 3);
    fillPolygon(pen, [32, 69, 37, 40, 63, 40, 68, 69], stone);
    outlineEllipse(pen, 50, 42, 17, 6, "#c9a04e", 5);
    // The crystal covers the middle of the brass ring, so the ring seems to pass behind it.
    fillPolygon(pen, [50, 2, 69, 27, 50, 58, 31, 27], glow);
    // The facets meet at (50, 30) and are see-through white or dark, so they suit any glow colour.
    // The lower left one is left in the plain colour.
    fillPolygon(pen, [50, 2, 69, 27, 50, 30], "rgba(255, 255, 255, 0.2)");
    fillPolygon(pen, [50, 2, 50, 30, 31, 27], "rgba(255, 255, 255, 0.55)");
    fillPolygon(pen, [50, 58, 50, 30, 69, 27], "rgba(20, 40, 40, 0.24)");
  };

/**
 * Calls such as pine(DARK) run once, when the module loads, and leave a function that still waits
 * for a pen. Entries that share a drawing, such as the willow or the pool, change together when it
 * is edited.
 */
export const NATURE: readonly (readonly [name: string, draw: (pen: Pen) => void])[] = [
  [
    "mtn-alpine",
    mountains(
      GREY,
      [
        [30, 20, 29],
        [66, 3, 33],
        [48, 58, 26],
      ],
      SNOW,
    ),
  ],
  [
    "mtn-granite",
    mountains(GREY, [
      [22, 44, 21],
      [80, 36, 19],
      [50, 3, 27],
    ]),
  ],
  ["mtn-terraced", terraces],
  ["mtn-coastal", headland],
  ["mtn-volcanic", volcano],
  ["mtn-foothill", foothills],
  [
    "mtn-pass",
    mountains(
      GREY,
      [
        [24, 6, 23],
        [77, 12, 22],
        [50, 66, 24],
      ],
      SNOW,
    ),
  ],
  ["mtn-limestone", spires],
  ["tree-pine", pine(DARK)],
  ["meadow-tree-pine", pine(DARK)],
  ["tree-alpine", pine(FROST)],
  ["tree-cedar", pine(DUSTY)],
  ["tree-basalt", oak(DUSTY, "#3c3632")],
  ["tree-marsh", willow],
  ["reed-", willow],
  ["meadow-tree", oak(OAK)],
  ["tree", tree],
  ["meadow-grove", grove],
  ["shrub", shrub(1.15)],
  ["meadow-shrub", shrub(1.4)],
  ["meadow-tidepool", pool],
  ["POND", pool],
  ["meadow-seastack", cliff(GREY, "#7d9a5c")],
  ["meadow-cliff", cliff(SAND, "#9db06a")],
  ["rock-cliff-limestone", cliff(CHALK, "#a9b87c")],
  ["rock-cliff-basalt", cliff(BASALT, "#6c7a4e")],
  ["meadow-boulders", boulders(GREY, "#7d9a5c")],
  ["rock-boulders-granite", boulders(CHALK)],
  ["rock-boulders-basalt", boulders(BASALT)],
  ["Grove", heart("#7fc46a")],
  ["Gale", heart("#8ecbe6")],
  ["Glow", heart("#ffd56e")],
  ["Unfitted", heart("#5f6b66", "#7c8579")],
];
