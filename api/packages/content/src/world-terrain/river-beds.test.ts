/*
 * Checks the finished ground along the river beds: it must lie below the water surface, and one
 * estuary bank must keep its shape.
 */
import { expect, test } from "vitest";
import { DRIFTLINE_ANCHOR, offsetMetres } from "../world-geography/units";
import { bakeTerrainGrid } from "./grid-bake";
import { RIVER_BEDS } from "./river-beds";
import { sampleTerrain } from "./sampler";

test.each(RIVER_BEDS.map(({ channel }) => [channel.id, channel] as const))(
  "no ground dams up the water of %s",
  (_, { points }) => {
    for (let i = 1; i < points.length; i++) {
      const [from, to] = [points[i - 1], points[i]];
      // Ten probes a stretch, from 0.05 to 0.95 of its length, so the channel points themselves
      // are left out.
      for (let t = 0.05; t < 1; t += 0.1) {
        const between = (key: "x" | "y" | "surfaceM") => from[key] + (to[key] - from[key]) * t;
        expect(sampleTerrain(between("x"), between("y")).heightM).toBeLessThan(between("surfaceM"));
      }
    }
  },
);

test("the field beside the estuary is level up to the bank, and a drawn block has the same bank", () => {
  const heightAt = (eastM: number) => {
    const { x, y } = offsetMetres(DRIFTLINE_ANCHOR, eastM, 65);
    expect(bakeTerrainGrid(x, y, 64, 2, 2).heightM[0]).toBeCloseTo(sampleTerrain(x, y).heightM, 3);
    return sampleTerrain(x, y).heightM;
  };
  // The bank is steep: from 5.5 m the ground must fall by more than 2.5 m within 5 m westward.
  expect(heightAt(-136)).toBeCloseTo(5.5, 6);
  expect(heightAt(-141)).toBeLessThan(3);
  expect(heightAt(-160)).toBeLessThan(-1);
});
