/*
 * Paints coves, clusters, players and routes straight onto the page, with discs and lettering in
 * pixels that don't grow with the scale. The scale decides instead which marks appear and in what
 * form. Players are drawn at the place they are given, while the rest is first moved to the copy
 * nearest the view.
 */
import { SHORE_ENTRY_POINTS } from "@brindova/content/shore-entries";
import { WORLD_DIMENSIONS } from "@brindova/content/world-geography/units";
import { unwrapNear } from "../../engine3d/sceneView";
import { toldHere } from "../../i18n/told";
import { disc } from "../cartography/shapes";
import { type Chart, type ChartCluster, type ChartPlayer, type ChartRoute, isOnCanvas } from "./chart";

/** Signs and names on the chart. */

const { width: WORLD_WIDTH, height: WORLD_HEIGHT } = WORLD_DIMENSIONS;

/** The coves by which one comes ashore. */
export function drawLandmarks(chart: Chart): void {
  const { pen, view, scale } = chart;
  if (scale < 0.00014 || scale >= 0.08) return;
  const isNear = scale >= 0.00045;
  // The lower bound on the span matters only on pages narrower than 0.08 * 8000 = 640 pixels; on
  // wider ones the scale has already ended the function.
  const isNamed = view.span < WORLD_WIDTH / 8 && view.span > 8000 && scale >= 0.00035;
  for (const { name: english, ...place } of SHORE_ENTRY_POINTS) {
    const at = chart.near(place);
    const [x, y] = [chart.x(at.x), chart.y(at.y)];
    if (!isOnCanvas(chart, x, y, 40)) continue;
    disc(pen, x, y, isNear ? 5.5 : 3.5, { fill: "rgba(232, 241, 212, 0.28)" });
    disc(pen, x, y, isNear ? 3.5 : 2.2, { stroke: "rgba(255, 228, 161, 0.72)", width: 1.2 });
    if (!isNamed) continue;
    const name = toldHere(english);
    pen.font = "11px Georgia,serif";
    pen.textAlign = "center";
    pen.textBaseline = "bottom";
    const width = pen.measureText(name).width + 8;
    pen.fillStyle = "rgba(23, 63, 70, 0.82)";
    pen.fillRect(x - width / 2, y - 19, width, 14);
    pen.fillStyle = "#ffe9ba";
    pen.fillText(name, x, y - 7);
  }
}

/** Islands that lie too close together to be told apart. */
export function drawClusters(chart: Chart, clusters: readonly ChartCluster[]): void {
  for (const { x, y, count } of clusters.map(chart.near)) {
    // Grows with the digits of the count: 9 islands give 6 pixels, 99 give 8, and from 9999 on it
    // stays at 12.
    const radius = Math.min(12, 4 + 2 * Math.log10(count + 1));
    disc(chart.pen, chart.x(x), chart.y(y), radius, { fill: "#f4e1b1", stroke: "#173e49", width: 2 });
  }
}

export function drawPlayerMarks(chart: Chart, players: readonly ChartPlayer[]): void {
  const { pen, scale } = chart;
  for (const player of players) {
    const x = chart.x(player.x);
    // Below 0.012 a player isn't marked, up to 0.35 they are a dot, and from there on a name
    // plate.
    if (scale < 0.35) {
      const y = chart.y(player.y);
      if (scale < 0.012 || !isOnCanvas(chart, x, y, 16)) continue;
      disc(pen, x, y, 4, { fill: "#fff3d8", stroke: "#163b42", width: 1.5 });
      continue;
    }
    // These 10 are world units, so the gap between feet and plate grows with the scale.
    const y = chart.y(player.y + 10);
    if (!isOnCanvas(chart, x, y, 120, 40)) continue;
    const name = player.characterName || player.username;
    pen.font = "12px Georgia,serif";
    pen.textAlign = "center";
    pen.textBaseline = "top";
    const width = pen.measureText(name).width + 14;
    pen.fillStyle = "#173f46";
    pen.fillRect(x - width / 2, y, width, 20);
    pen.fillStyle = "#fff4d8";
    pen.fillText(name, x, y + 4);
  }
}

export function drawRoute(chart: Chart, { fromX, fromY, toX, toY, preview }: ChartRoute): void {
  const { pen } = chart;
  const from = chart.near({ x: fromX, y: fromY });
  const [x0, y0] = [chart.x(from.x), chart.y(from.y)];
  // The end is unwrapped around the start, not around the view, so the line takes the short way
  // over the world's edge. In a world 1000 wide, a route from 990 to 10 would end at 1010.
  const x1 = chart.x(unwrapNear(toX, from.x, WORLD_WIDTH));
  const y1 = chart.y(unwrapNear(toY, from.y, WORLD_HEIGHT));
  pen.save();
  pen.globalAlpha = preview ? 0.72 : 1;
  pen.setLineDash([8, 6]);
  // The wide dark line comes first and remains as a rim around the light one.
  for (const [stroke, width] of [
    ["#173f48", 4],
    ["#ffe4a1", 2],
  ] as const) {
    pen.strokeStyle = stroke;
    pen.lineWidth = width;
    pen.beginPath();
    pen.moveTo(x0, y0);
    pen.lineTo(x1, y1);
    pen.stroke();
  }
  // Otherwise the rings below would be dashed as well.
  pen.setLineDash([]);
  disc(pen, x1, y1, preview ? 7 : 6, { fill: "#ffe4a1", stroke: "#173f48", width: 2 });
  if (preview) disc(pen, x1, y1, 13, { stroke: "#ffe4a1", width: 2 });
  pen.restore();
}
