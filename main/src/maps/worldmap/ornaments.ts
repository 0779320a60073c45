/*
 * Draws what lies over the map itself: a faint grid, a scale bar and a compass rose. The grid
 * depends on the zoom through the world units that one pixel covers, and so does the scale. The
 * bar and the rose are placed from the bottom right corner with fixed distances, and the boxes
 * that report the corner they cover use the same distances, so both must change together.
 */
import { LEGACY_TO_WORLD_SCALE, TILE_SIZE, WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import { t } from "../../i18n";
import { type Pen, paint, polygon } from "../cartography/shapes";
import { bearingLetter } from "../compass";
import { LABEL_FONT } from "./labels";
import type { MapSize } from "./measure";
import { mapSpanY, mapWorldToScreen, type WorldMapView, wrapWorldX } from "./view";

/** The lines, the compass and the scale of the map. */

const PANEL = "rgba(7, 24, 32, 0.72)";

/** Faint lines at the same places of the world, closer together as one comes nearer. */
export function drawMapGrid(pen: Pen, view: WorldMapView): void {
  // All lines go into one path that is painted once, so the crossings of the half-clear strokes do
  // not come out brighter.
  const step = gridStep(view);
  const spanY = mapSpanY(view);
  const left = view.centerX - view.spanX / 2;
  const top = Math.max(0, view.centerY - spanY / 2);
  const bottom = Math.min(WORLD_DIMENSIONS.height, view.centerY + spanY / 2);
  pen.beginPath();
  // Starts at the last multiple of the step at or before the left edge, which may be outside the
  // world, so lines keep their places while the map is dragged.
  for (let x = Math.floor(left / step) * step; x <= left + view.spanX + step; x += step) {
    // The half pixel puts a thin line on the middle of a pixel instead of blurring it over two.
    const at = Math.round(mapWorldToScreen(view, wrapWorldX(x), view.centerY).x) + 0.5;
    if (at < -2 || at > view.width + 2) continue;
    pen.moveTo(at, 0);
    pen.lineTo(at, view.height);
  }
  // Rows do not wrap as columns do: they stay between the top and the foot of the world.
  for (let y = Math.ceil(top / step) * step; y <= bottom; y += step) {
    const at = Math.round(mapWorldToScreen(view, view.centerX, y).y) + 0.5;
    pen.moveTo(0, at);
    pen.lineTo(view.width, at);
  }
  paint(pen, { stroke: "rgba(235, 224, 188, 0.08)" });
}

function gridStep({ spanX, width }: WorldMapView): number {
  const legacyUnits = ((spanX / Math.max(1, width)) * 180) / LEGACY_TO_WORLD_SCALE;
  if (legacyUnits > 8_000_000) return 11_184_810 * LEGACY_TO_WORLD_SCALE;
  return (legacyUnits > 2_500_000 ? 4_194_304 : 1_048_576) * LEGACY_TO_WORLD_SCALE;
}

const SCALES = [500, 1000, 2500, 5000, 10_000, 25_000, 50_000, 100_000, 250_000, 500_000];

/** A round number of tiles, and how long it is on the screen. */
export function mapScale(view: WorldMapView): { label: string; length: number } {
  // At 40 tiles a pixel, 110 pixels span 4400 tiles, so 5000 is picked: a bar of 125 pixels that
  // reads "5k tiles".
  const unitsPerPixel = view.spanX / Math.max(1, view.width);
  const wished = (unitsPerPixel * 110) / TILE_SIZE;
  const tiles = SCALES.find((count) => count >= wished) ?? 500_000;
  const length = Math.min(180, Math.max(48, (tiles * TILE_SIZE) / unitsPerPixel));
  const count = tiles >= 1000 ? `${Math.round(tiles / 1000)}k` : tiles;
  return { label: t("map.tiles", { tiles: count }, "{{tiles}} tiles"), length };
}

/** The corner that the compass and the longest scale take. */
export function ornamentCovers({ width: right, height: bottom }: MapSize) {
  // The second box fits the longest bar of 180 pixels: 20 to the edge and 10 of panel on its left
  // make 210.
  return [
    { left: right - 66, top: bottom - 122, right, bottom },
    { left: right - 210, top: bottom - 44, right, bottom },
  ];
}

export function drawScaleBar(pen: Pen, view: WorldMapView): void {
  const { label, length } = mapScale(view);
  const right = view.width - 20;
  const bottom = view.height - 20;
  pen.beginPath();
  pen.roundRect(right - length - 10, bottom - 24, length + 20, 30, 8);
  paint(pen, { fill: PANEL, stroke: "rgba(224, 200, 140, 0.55)" });
  pen.beginPath();
  pen.moveTo(right - length, bottom - 4);
  pen.lineTo(right - length, bottom);
  pen.lineTo(right, bottom);
  pen.lineTo(right, bottom - 4);
  paint(pen, { stroke: "#f5e4b3", width: 2 });
  pen.font = LABEL_FONT;
  pen.textAlign = "center";
  pen.textBaseline = "middle";
  pen.fillStyle = "#fdf3d2";
  pen.fillText(label, right - length / 2, bottom - 12);
}

export function drawCompassRose(pen: Pen, view: WorldMapView): void {
  const x = view.width - 44;
  const y = view.height - 86;
  pen.beginPath();
  pen.arc(x, y, 22, 0, Math.PI * 2);
  paint(pen, { fill: PANEL, stroke: "rgba(224, 200, 140, 0.65)", width: 1.2 });
  for (const [dx, dy] of [
    [16, 0],
    [0, 16],
    [-16, 0],
    [0, -17],
  ]) {
    // Tip, side, centre, side: turning the tip by a quarter and taking 0.22 of it gives the two
    // sides. Screen y grows downward, so the tip with a negative dy is north.
    const kite = [
      [dx, dy],
      [-dy * 0.22, dx * 0.22],
      [0, 0],
      [dy * 0.22, -dx * 0.22],
    ] as const;
    polygon(pen, x, y, kite, { fill: dy < 0 ? "#ffe7a3" : "rgba(224, 208, 166, 0.72)" });
  }
  pen.font = "800 9px system-ui, sans-serif";
  pen.textAlign = "center";
  pen.textBaseline = "middle";
  pen.fillStyle = "#fff5d1";
  pen.fillText(bearingLetter(t, "N"), x, y - 30);
}
