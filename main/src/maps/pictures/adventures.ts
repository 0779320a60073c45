/*
 * Paints the grounds of two expeditions and a small picture of a creature for each of its states.
 * Both grounds take their layout from a fixture chosen by seed and band, turn its cells into units
 * and paint terraces first, so that ways and bridges lie on top. Each call makes a new canvas;
 * nothing is kept here.
 */
import { hangingGardenFixture } from "@brindova/content/expeditions/hanging-garden";
import { lanternShoalFixture } from "@brindova/content/expeditions/lantern-shoal";
import { cellCenter } from "@brindova/content/world-geography/tiles";
import { TILE_SIZE } from "@brindova/content/world-geography/units";
import {
  fillEllipse,
  fillRoundRect,
  gradient,
  makeLineCanvas,
  makePaintCanvas,
  outlineEllipse,
  outlineRoundRect,
  radial,
  softShadow,
  strokePolyline,
} from "./brush";

/** The grounds of the two places that a crew explores together, and the creatures of one of them. */

/** In units, which are pixels here. */
const GROUND = 2048;

type CellBox = { x: number; y: number; width: number; height: number };
type Box = readonly [x: number, y: number, width: number, height: number];

/**
 * The order is that of the brush functions' arguments, so a box can be spread straight into them.
 */
const inUnits = ({ x, y, width, height }: CellBox): Box => [
  x * TILE_SIZE,
  y * TILE_SIZE,
  width * TILE_SIZE,
  height * TILE_SIZE,
];

export function paintLanternShoalGround(seed: number, band: string): HTMLCanvasElement {
  const { terraces, creatures, stations } = lanternShoalFixture(seed, band);
  // One pixel for a unit keeps this at 2048 pixels a side; whatever the fixture places beyond that
  // is cut off.
  const { canvas, pen } = makeLineCanvas(GROUND);
  for (const terrace of terraces) {
    const [x, y, width, height] = inUnits(terrace);
    const isRefuge = terrace.kind === "refuge";
    // On a terrace of 400 by 200 units the first colour holds up to 40 from the middle and the
    // last is reached at 260, beyond the corners at about 224.
    const shades = radial(
      pen,
      x + width / 2,
      y + height / 2,
      [0.2 * Math.min(width, height), 0.65 * Math.max(width, height)],
      isRefuge
        ? [
            [0, "#ead8b1"],
            [0.85, "#c9b385"],
            [1, "rgba(130, 198, 184, 0.25)"],
          ]
        : [
            [0, "rgba(198, 224, 203, 0.55)"],
            [0.75, "rgba(116, 192, 184, 0.35)"],
            [1, "rgba(30, 96, 108, 0.0)"],
          ],
    );
    fillRoundRect(pen, x, y, width, height, shades, 36);
    if (isRefuge) outlineRoundRect(pen, x, y, width, height, "#7b6b4f", 4, 36);
  }
  // Each way follows the checkpoints in their order and ends at the refuge. An id without a
  // station is left out, and the line then runs straight between its neighbours.
  for (const { checkpoints, refugeId } of creatures) {
    const way = [...checkpoints, refugeId].flatMap((id) => {
      const station = stations.find((one) => one.id === id);
      if (!station) return [];
      const { x, y } = cellCenter(station.cell);
      return [x, y];
    });
    strokePolyline(pen, way, "rgba(147, 226, 214, 0.52)", 14);
  }
  return canvas;
}

/** `grown` names the crossings that can be walked. */
export function paintHangingGardenGround(
  seed: number,
  band: string,
  grown: ReadonlySet<string>,
): HTMLCanvasElement {
  const { terraces, bridges } = hangingGardenFixture(seed, band);
  const { canvas, pen } = makeLineCanvas(GROUND);
  for (const terrace of terraces) {
    const { alwaysOpen, requiresCrossing = "" } = terrace;
    const [x, y, width, height] = inUnits(terrace);
    // Shadow, stone and outline all take this strength, so a terrace whose crossing has not grown
    // is faint as a whole.
    pen.globalAlpha = alwaysOpen || grown.has(requiresCrossing) ? 1 : 0.38;
    fillRoundRect(pen, x + 4, y + 14, width, height, "rgba(16, 42, 48, 0.45)", 24);
    const stone = gradient(
      pen,
      [0, y, 0, y + height],
      [
        [0, "#c8d0b5"],
        [0.85, "#9ea98d"],
        [1, "#6f7865"],
      ],
    );
    fillRoundRect(pen, x, y, width, height, stone, 22);
    outlineRoundRect(pen, x, y, width, height, "#4e5b49", 3, 22);
  }
  // Without this the bridges would be as faint as the last terrace happened to be.
  pen.globalAlpha = 1;
  for (const bridge of bridges.filter(({ crossingId }) => grown.has(crossingId))) {
    const box = inUnits(bridge);
    fillRoundRect(pen, ...box, "#5c8557", 8);
    outlineRoundRect(pen, ...box, "#cfe0a8", 2.5, 8);
  }
  return canvas;
}

/**
 * The type below is drawn from this list, so a state is added here and nowhere else.
 */
export const SHOAL_CREATURE_STATES = ["hidden", "spotted", "guiding", "rescued"] as const;
export type ShoalCreatureState = (typeof SHOAL_CREATURE_STATES)[number];

/**
 * Hidden ends early with a shadow and a dim round spot. Of the others only rescued has colours of
 * its own; spotted and guiding look alike.
 */
export function paintShoalCreature(state: ShoalCreatureState): HTMLCanvasElement {
  const { canvas, pen } = makePaintCanvas(64);
  softShadow(pen, 32, 48, 16, 6);
  if (state === "hidden") {
    fillEllipse(pen, 32, 34, 12, 12, "rgba(116, 178, 172, 0.45)");
    return canvas;
  }
  const isSafe = state === "rescued";
  const light = radial(
    pen,
    32,
    30,
    [3, 22],
    [
      [0, isSafe ? "#fff3c4" : "#ffe49e"],
      [0.55, isSafe ? "#8de3b8" : "#74d0d8"],
      [1, "rgba(32, 88, 95, 0)"],
    ],
  );
  fillEllipse(pen, 32, 30, 22, 22, light);
  fillEllipse(pen, 32, 32, 11, 8, isSafe ? "#f6d57f" : "#9ee6d6");
  outlineEllipse(pen, 32, 32, 11, 8, "#183e42", 2);
  return canvas;
}
