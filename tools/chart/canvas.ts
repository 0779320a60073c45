import { type Canvas, createCanvas } from "@napi-rs/canvas";
import type { Pen } from "../../main/src/maps/cartography/shapes";

/** A canvas without a browser, for the same pens that draw on the page. */
export function makeCanvas(width: number, height: number): { canvas: Canvas; pen: Pen } {
  const canvas = createCanvas(width, height);
  const pen = canvas.getContext("2d") as unknown as Pen;
  pen.lineCap = "round";
  pen.lineJoin = "round";
  return { canvas, pen };
}
