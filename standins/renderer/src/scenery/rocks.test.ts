/*
 * Checks that the coarse form of every cliff kind in ROCKS keeps more than 0.6 of the
 * upward-facing area that the full one has.
 */
import { expect, test } from "vitest";
import { coarsely } from "../shapes/Sculpture";
import { ROCKS } from "./rocks";

const CLIFFS = Object.keys(ROCKS).filter((kind) => kind.startsWith("cliff"));

/** How much ground the faces that look up cover, in square metres. */
function areaFromAbove(kind: string, isFar: boolean): number {
  const make = ROCKS[kind]!;
  const { array } = (isFar ? coarsely(make) : make()).geometry().getAttribute("position");
  let area = 0;
  for (let i = 0; i < array.length; i += 9) {
    const [ax, az, bx, bz, cx, cz] = [0, 2, 3, 5, 6, 8].map((part) => array[i + part]!) as [
      ...[number, number, number],
      ...[number, number, number],
    ];
    // The sign tells up from down, so undersides count as 0; faces above one another both count.
    area += Math.max(0, ((bz - az) * (cx - ax) - (bx - ax) * (cz - az)) / 2);
  }
  return area;
}

test.each(CLIFFS)("%s has a top from afar too", (kind) => {
  expect(areaFromAbove(kind, true)).toBeGreaterThan(areaFromAbove(kind, false) * 0.6);
});
