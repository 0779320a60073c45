/*
 * Paints one gatherable thing on a canvas of 128 by 144, chosen by the name of the resource, with
 * a tree for every name that has no branch of its own. The ground shadow comes first, so that the
 * sprites stand on it. The variant picks among looks of boulders and trees; the crystals look the
 * same for each variant.
 */
import { polygon } from "../cartography/shapes";
import { fillEllipse, makePaintCanvas, radial, softShadow, strokePolyline } from "./brush";
import { drawSprite } from "./sheets";

/** Trees, boulders and sea-glass that can be gathered. */

const CRYSTALS = [
  {
    fill: "#3cbdb1",
    light: "#dffffb",
    corners: [
      [45, 98],
      [55, 50],
      [70, 58],
      [66, 100],
    ],
  },
  {
    fill: "#8cf2e6",
    light: "#ffffff",
    corners: [
      [64, 101],
      [76, 62],
      [88, 76],
      [80, 102],
    ],
  },
  {
    fill: "#6bd8cf",
    light: "#e6fffc",
    corners: [
      [40, 100],
      [44, 74],
      [54, 78],
      [52, 102],
    ],
  },
] as const;

export function paintResourceNode(resource: string, variant = 0): HTMLCanvasElement {
  const { canvas, pen } = makePaintCanvas(128, 144);
  if (resource === "Shorestone") {
    softShadow(pen, 64, 114, 42, 8);
    if (variant % 2 === 0) drawSprite(pen, "meadow-boulders", 14, 42, 100, 82);
    else {
      drawSprite(pen, "meadow-boulders", 8, 42, 92, 76);
      drawSprite(pen, "meadow-boulders", 36, 48, 82, 72);
    }
  } else if (resource === "Vudadorov") {
    softShadow(pen, 64, 114, 34, 11);
    // Only the pool is translucent. The alpha goes back to 1 before the glow, whose colours carry
    // their own.
    pen.globalAlpha = 0.78;
    drawSprite(pen, "meadow-tidepool", 22, 68, 84, 56);
    pen.globalAlpha = 1;
    pen.save();
    pen.translate(64, 84);
    // Squeezes the circle of radius 34 to a height radius of 24, and its gradient with it. The
    // restore below is needed because the crystals' corners are in plain canvas units.
    pen.scale(1, 24 / 34);
    fillEllipse(
      pen,
      0,
      0,
      34,
      34,
      radial(
        pen,
        0,
        0,
        [0, 34],
        [
          [0, "#c8fff7cc"],
          [0.55, "#6ee3d755"],
          [1, "#3ea8a100"],
        ],
      ),
    );
    pen.restore();
    for (const { fill, light, corners } of CRYSTALS) {
      polygon(pen, 0, 0, corners, { fill, stroke: "#1f6466", width: 1.4 });
      // The highlight follows the edge from the second to the third corner, moved inwards: for the
      // first crystal from (55, 53) to (68, 68).
      const [, [x1, y1], [x2, y2]] = corners;
      strokePolyline(pen, [x1, y1 + 3, x2 - 2, y2 + 10], light, 1.5);
    }
  } else {
    softShadow(pen, 64, 126, 40, 13);
    // The remainder of a negative number is negative in JavaScript, so 3 is added and the
    // remainder taken again: -1 becomes 2.
    const kind = ((variant % 3) + 3) % 3;
    if (kind === 0) drawSprite(pen, "meadow-tree-oak", 12, 8, 104, 126);
    else if (kind === 1) drawSprite(pen, "meadow-tree-pine", 12, 6, 104, 128);
    else drawSprite(pen, "tree", 10, 8, 108, 126);
  }
  return canvas;
}
