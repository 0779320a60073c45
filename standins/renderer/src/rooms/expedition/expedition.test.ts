/*
 * Checks the reef's ground height at sample points: shallow where one walks, deep beyond the rim.
 * The site is cut down to its kind and its grounds.
 */
import { LANTERN_SHOAL_SOCKETS } from "@brindova/content/expeditions/lantern-shoal";
import { expect, test } from "vitest";
import type { OpenSiteFrame } from "../../records";
import { reefHeight } from "./reef";

const REEF = { x: -52, z: -48, width: 50, height: 44, kind: "reef", isOpen: true } as const;
const REFUGE = { x: -8, z: -8, width: 10, height: 8, kind: "refuge", isOpen: true } as const;
const site = { kind: "LANTERN_SHOAL", grounds: [REEF, REFUGE] } as unknown as OpenSiteFrame;

test("nobody wades deeper than to the knee, or climbs, on the part of the reef that can be walked on", () => {
  // Both start beyond any height the test accepts, so the first sample replaces them.
  let [lowest, highest] = [9, -9];
  for (let x = REEF.x; x <= REEF.x + 100; x += 1)
    for (let z = REEF.z; z <= REEF.z + 88; z += 1) {
      const height = reefHeight(site, x, z);
      lowest = Math.min(lowest, height);
      highest = Math.max(highest, height);
    }
  expect(lowest).toBeGreaterThan(-0.85);
  expect(highest).toBeLessThan(0.4);
});

test("the sea is deep before the reef's rim ends", () => {
  // Cells are two metres wide, so cell 0 has its middle at -63.
  for (const { cell } of LANTERN_SHOAL_SOCKETS.slice(0, 3))
    expect(reefHeight(site, cell.x * 2 - 63, cell.y * 2 - 63)).toBeGreaterThan(-0.85);
  // The walkable ground ends at -52 and 48, well inside these points.
  for (const side of [-84, 84]) expect(reefHeight(site, side, 0)).toBeLessThan(-0.8);
});
