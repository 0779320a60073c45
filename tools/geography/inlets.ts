import {
  GLASSWASH_ANCHOR,
  type Point,
  SEDGE_ANCHOR,
  STARLIGHT_ANCHOR,
} from "@brindova/content/world-geography/units";
import type { CoastPoint } from "./outlines";
import { ATLAS_UNIT } from "./start";

export interface Inlet {
  landmass: number;
  anchor: Point;
  /** Its head at the end of a tidal channel, and a place out at sea before its mouth, in world units from the anchor. */
  head: readonly [dx: number, dy: number];
  sea: readonly [dx: number, dy: number];
}

/** Arms of the sea that meet the tidal channels of the far coasts. */
// biome-ignore format: an inlet a line
export const INLETS: readonly Inlet[] = [
  { landmass: 2,  anchor: SEDGE_ANCHOR,     head: [-900, 3700], sea: [-12000, 12000] },
  { landmass: 13, anchor: STARLIGHT_ANCHOR, head: [-300, -200], sea: [-36000, 48000] },
  { landmass: 16, anchor: GLASSWASH_ANCHOR, head: [-700, -700], sea: [1500, -40000] },
];

/** Half of an inlet's width in world units, near its head and at its mouth: the swell of the coast must not close it. */
const HALF_WIDTH = { head: 1150, mouth: 2600 };

/** Cuts an inlet into a coast. The outline runs clockwise with y downwards, so it comes to the mouth from the left of who looks out. */
export function drawInlet(outline: readonly CoastPoint[], { anchor, ...inlet }: Inlet): CoastPoint[] {
  const [head, sea] = [inlet.head, inlet.sea].map(([dx, dy]) => ({
    x: (anchor.x + dx) / ATLAS_UNIT,
    y: (anchor.y + dy) / ATLAS_UNIT,
  }));
  const length = Math.hypot(sea.x - head.x, sea.y - head.y);
  const out = { x: (sea.x - head.x) / length, y: (sea.y - head.y) / length };
  const place = (along: number, side: number) => ({
    x: head.x + out.x * along + out.y * side,
    y: head.y + out.y * along - out.x * side,
  });
  const [narrow, wide] = [HALF_WIDTH.head / ATLAS_UNIT, HALF_WIDTH.mouth / ATLAS_UNIT];
  const [left, right] = [1, -1].map((side) => {
    const [inner, outer] = [place(narrow, narrow * side), place(length, wide * side)];
    return { inner, ...firstCrossing(outline, inner, outer) };
  });
  const from = (right.edge + 1) % outline.length;
  const kept = [...outline.slice(from), ...outline.slice(0, from)];
  const count = (left.edge - from + outline.length) % outline.length;
  return [...kept.slice(0, count + 1), left.mouth, left.inner, head, right.inner, right.mouth];
}

/** The first edge of an outline on the way from one point to another, and where the way crosses it. */
function firstCrossing(outline: readonly CoastPoint[], from: Point, to: Point) {
  const [wayX, wayY] = [to.x - from.x, to.y - from.y];
  let edge = -1;
  let nearest = 1;
  outline.forEach((a, index) => {
    const b = outline[(index + 1) % outline.length];
    const turn = wayX * (b.y - a.y) - wayY * (b.x - a.x);
    const along = ((a.x - from.x) * (b.y - a.y) - (a.y - from.y) * (b.x - a.x)) / turn;
    const across = ((a.x - from.x) * wayY - (a.y - from.y) * wayX) / turn;
    if (along < 0 || along >= nearest || across < 0 || across >= 1) return;
    edge = index;
    nearest = along;
  });
  if (edge < 0) throw new Error("An inlet misses its coast.");
  return { edge, mouth: { x: from.x + wayX * nearest, y: from.y + wayY * nearest } };
}
