import type { GatheringCircuit } from "@brindova/content/gathering-circuits/data";
import { PLACED_GATHERING_CIRCUITS } from "@brindova/content/gathering-circuits/placed";
import { amountOf, localeHere, t } from "../../i18n";
import { nameOfItem } from "../../i18n/item-names";
import { toldHere } from "../../i18n/told";
import { diamond, disc, type Pen } from "../cartography/shapes";
import { circuitDetail } from "../resource-search/resolve";
import type { MapLabels } from "./labels";
import { type MapPin, tilesAway } from "./MapPin";
import { isInView, mapWorldToScreen, type WorldMapView } from "./view";

/** Loops of four places where the same thing grows. */

function circuitFocusId({ id }: GatheringCircuit): string {
  return `circuit:${id}`;
}

const itemName = ({ itemId }: GatheringCircuit) => nameOfItem(t, itemId);

export function drawGatheringCircuits(
  pen: Pen,
  view: WorldMapView,
  focusId: string | null,
  labels: MapLabels,
): void {
  for (const circuit of PLACED_GATHERING_CIRCUITS) {
    const anchor = mapWorldToScreen(view, circuit.anchor.x, circuit.anchor.y);
    if (!isInView(view, anchor, 60)) continue;
    const isFocused = focusId === circuitFocusId(circuit);
    drawLoop(pen, view, circuit, isFocused);
    const fill = isFocused ? "#fbbf24" : "#34d399";
    diamond(pen, anchor.x, anchor.y, 6, { fill, stroke: "#082028", width: 1.4 });
    const text = `${toldHere(circuit.name)} · ${amountOf(localeHere(), circuit.totalYield, itemName(circuit))}`;
    const colour = isFocused ? "#fef08a" : "#b7f5e2";
    const place = { x: anchor.x, y: anchor.y + (isFocused ? 18 : -12) };
    labels.ask({ of: circuit, text, ...place, colour, font: "700 10px system-ui, sans-serif" });
  }
}

function drawLoop(pen: Pen, view: WorldMapView, { nodes }: GatheringCircuit, isFocused: boolean): void {
  const points = nodes.map(({ x, y }) => mapWorldToScreen(view, x, y));
  const [first, second] = points;
  if (Math.hypot(second.x - first.x, second.y - first.y) < 12) return;
  pen.beginPath();
  for (const { x, y } of points) pen.lineTo(x, y);
  pen.closePath();
  pen.setLineDash([4, 3]);
  pen.strokeStyle = isFocused ? "#ffe8a3" : "rgba(143, 241, 215, 0.78)";
  pen.lineWidth = isFocused ? 2 : 1.3;
  pen.stroke();
  pen.setLineDash([]);
  const fill = isFocused ? "#ffe8a3" : "#9ef0d2";
  for (const { x, y } of points) disc(pen, x, y, isFocused ? 3.8 : 2.8, { fill, stroke: "#0c2730" });
}

/** The nearest circuit whose middle lies within the radius, in pixels. */
export function hitGatheringCircuit(
  view: WorldMapView,
  screenX: number,
  screenY: number,
  playerX: number,
  playerY: number,
  radius = 18,
): { distance: number; pin: MapPin } | undefined {
  let nearest: GatheringCircuit | undefined;
  let distance = radius;
  for (const circuit of PLACED_GATHERING_CIRCUITS) {
    const { x, y } = mapWorldToScreen(view, circuit.anchor.x, circuit.anchor.y);
    const away = Math.hypot(x - screenX, y - screenY);
    if (away < distance || (away === distance && !nearest)) [nearest, distance] = [circuit, away];
  }
  return nearest && { distance, pin: circuitPin(nearest, { x: playerX, y: playerY }) };
}

export function circuitPin(circuit: GatheringCircuit, player: { x: number; y: number }): MapPin {
  const { name, yieldPerNode, totalYield, anchor } = circuit;
  const run = { amount: yieldPerNode, thing: itemName(circuit), total: totalYield };
  const perRun = t("map.circuitRun", run, "4 stops × {{amount}} {{thing}} ({{total}}/run)");
  return {
    kind: "tile",
    title: toldHere(name),
    subtitle: `${perRun} · ${tilesAway(player, anchor)}`,
    detail: circuitDetail(circuit),
    wx: anchor.x,
    wy: anchor.y,
    circuitFocusId: circuitFocusId(circuit),
  };
}
