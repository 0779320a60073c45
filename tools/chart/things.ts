import type { Canvas } from "@napi-rs/canvas";
import type { Pen } from "../../main/src/maps/cartography/shapes";
import { gradient } from "../../main/src/maps/pictures/brush";
import type { Box } from "../../main/src/maps/pictures/crops";
import { BUILT } from "./built";
import { makeCanvas } from "./canvas";
import { FITTINGS } from "./fittings";
import { NATURE } from "./nature";
import { drawSailor } from "./sailor";
import { SURFACES } from "./surfaces";

/** All that stands on the chart, each stretched from a square of 100 into its place. */

/** The first whose beginning fits a picture's name draws it. */
const THINGS = [...FITTINGS, ...BUILT, ...NATURE];

/** Answers nothing where nothing is known to draw. */
export function drawThing(key: string, [, , width, height]: Box): Canvas | undefined {
  const surface = SURFACES[key];
  const draw = surface ?? THINGS.find(([name]) => key.startsWith(name))?.[1];
  const [kind, direction, frame] = key.split("-");
  if (!draw && kind !== "sailor") return undefined;
  const { canvas, pen } = makeCanvas(width, height);
  if (surface) pen.scale(width / 100, height / 100);
  else {
    const rim = rimOf(width, height);
    pen.translate(rim, rim);
    pen.scale(1 - (2 * rim) / width, 1 - (2 * rim) / height);
    if (draw) pen.scale(width / 100, height / 100);
    else pen.translate(width / 2, 0);
  }
  if (draw) draw(pen);
  else drawSailor(pen, direction, Number(frame), height);
  return surface ? canvas : finish(canvas);
}

const rimOf = (width: number, height: number) => Math.max(2, Math.round(0.011 * Math.max(width, height)));

/** The same light from the upper left on everything, and a dark rim that parts it from any ground. */
function finish(thing: Canvas): Canvas {
  const { width, height } = thing;
  const shaded = thing.getContext("2d") as unknown as Pen;
  shaded.resetTransform();
  shaded.globalCompositeOperation = "source-atop";
  shaded.fillStyle = gradient(
    shaded,
    [0, 0, width, height],
    [
      [0, "rgba(255, 246, 214, 0.2)"],
      [0.45, "rgba(255, 246, 214, 0)"],
      [0.55, "rgba(18, 32, 40, 0)"],
      [1, "rgba(18, 32, 40, 0.3)"],
    ],
  );
  shaded.fillRect(0, 0, width, height);

  const { canvas, pen } = makeCanvas(width, height);
  const picture = thing as unknown as CanvasImageSource;
  const rim = rimOf(width, height);
  for (let angle = 0; angle < 2 * Math.PI; angle += Math.PI / 8)
    pen.drawImage(picture, rim * Math.cos(angle), rim * Math.sin(angle));
  pen.globalCompositeOperation = "source-in";
  pen.fillStyle = "#22322f";
  pen.fillRect(0, 0, width, height);
  pen.globalCompositeOperation = "source-over";
  pen.drawImage(picture, 0, 0);
  return canvas;
}
