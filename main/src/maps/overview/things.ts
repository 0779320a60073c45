import type { Point } from "@brindova/content/world-geography/units";
import { toldHere } from "../../i18n/told";
import type { Pen } from "../cartography/shapes";
import { depthForY } from "../pictures/order";
import type { Chart, ChartSprite, ChartThing } from "./chart";

/** What can be used on the islands and ashore. */

interface Look {
  /** Of the whole picture, in its own units. */
  width: number;
  height: number;
  /** Where it touches the ground. */
  foot: number;
  /** World units for each of its own. */
  scale: number;
  /** Around what one sees of it: left, top, width, height. */
  seen: readonly [number, number, number, number];
}

/** Whoever stands at a thing stands before it, in world units. */
const BEHIND = 12;

/** By the beginning of the picture's key. */
const LOOKS: Readonly<Record<string, Look>> = {
  mechanism: { width: 96, height: 96, foot: 75, scale: 0.6, seen: [18, 6, 60, 74] },
  resource: { width: 128, height: 144, foot: 130, scale: 0.55, seen: [6, 6, 116, 130] },
  loot: { width: 72, height: 72, foot: 52, scale: 0.7, seen: [10, 10, 52, 48] },
};

const lookOf = ({ picture }: ChartThing) => LOOKS[picture.slice(0, picture.indexOf("-"))] ?? LOOKS.mechanism;

export function thingSprite(thing: ChartThing): ChartSprite {
  const { width, height, foot, scale } = lookOf(thing);
  return {
    picture: thing.picture,
    x: thing.x - (width * scale) / 2,
    y: thing.y - foot * scale,
    width: width * scale,
    height: height * scale,
    depth: depthForY(thing.y - BEHIND),
  };
}

/** Around the chosen thing. A door is given by its own box. */
export function drawSelection(chart: Chart, thing: ChartThing): void {
  const { width, foot, scale, seen } = lookOf(thing);
  const [left, top, seenWidth, seenHeight] = seen;
  const box = thing.door ?? {
    x: thing.x + (left + seenWidth / 2 - width / 2) * scale,
    y: thing.y + (top + seenHeight / 2 - foot) * scale,
    width: seenWidth * scale,
    height: seenHeight * scale,
  };
  const { pen } = chart;
  pen.save();
  pen.translate(chart.x(box.x), chart.y(box.y));
  pen.scale(chart.scale, chart.scale);
  selectionOutline(pen, { ...box, x: 0, y: 0 }, chart.scale);
  pen.restore();
}

/** The box is given by its middle. Its lines are as thick on the screen at any zoom. */
export function selectionOutline(
  pen: Pen,
  box: Readonly<Point> & { width: number; height: number },
  zoom: number,
): void {
  const pad = 2 / zoom;
  const [width, height] = [box.width + 2 * pad, box.height + 2 * pad];
  pen.beginPath();
  pen.roundRect(box.x - width / 2, box.y - height / 2, width, height, 2);
  pen.fillStyle = "rgba(255, 223, 161, 0.08)";
  pen.fill();
  pen.lineWidth = 3.5 / zoom;
  pen.strokeStyle = "rgba(23, 63, 69, 0.9)";
  pen.stroke();
  pen.lineWidth = 1.5 / zoom;
  pen.strokeStyle = "rgba(255, 223, 161, 0.95)";
  pen.stroke();
}

/** From this zoom on things have names, in pixels for a world unit. Where one sails has buttons further out. */
const NAMED_FROM = 0.8;
const GOAL_NAMED_FROM = 0.25;

export function drawThingName(chart: Chart, thing: ChartThing): void {
  if (chart.scale < (thing.isGoal ? GOAL_NAMED_FROM : NAMED_FROM) || !thing.label) return;
  const { pen } = chart;
  const name = toldHere(thing.label);
  const [x, y] = [chart.x(thing.x), chart.y(thing.y + 5)];
  pen.font = "12px Georgia,serif";
  pen.textAlign = "center";
  pen.textBaseline = "top";
  pen.lineWidth = 3;
  pen.lineJoin = "round";
  pen.strokeStyle = "rgba(23, 63, 69, 0.85)";
  pen.strokeText(name, x, y);
  pen.fillStyle = "#fff4d8";
  pen.fillText(name, x, y);
}
