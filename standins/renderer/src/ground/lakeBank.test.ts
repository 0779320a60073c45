/*
 * Checks that `lakeBank` builds a bank only on the side where the ground drops well below the
 * lake. The ground is written straight into a packet: heights in centimetres first, then as many
 * coast distances.
 */
import { expect, test } from "vitest";
import { GRID, GroundWindow, PACKET_BYTES } from "./GroundWindow";
import { lakeBank } from "./lakeBank";

/** Level at 10 m, and lower by `fallM` south of a lake in the middle. */
function groundThatFalls(fallM: number): GroundWindow {
  const buffer = new ArrayBuffer(PACKET_BYTES);
  const view = new DataView(buffer);
  for (let cell = 0; cell < GRID * GRID; cell++) {
    const isSouth = Math.floor(cell / GRID) > 70;
    view.setInt32(cell * 4, 1000 - (isSouth ? fallM * 100 : 0), true);
    view.setInt32((GRID * GRID + cell) * 4, 90_000, true);
  }
  const header = { packetVersion: 1, gridSize: GRID, halfSize: 220, region: "coastal-meadow", originSeq: 1 };
  return new GroundWindow({ ...header, originWX: 0, originWY: 0 }, buffer);
}

const LAKE = { id: "lake", x: 0, z: 0, radiusM: 40, surfaceM: 10 };

test("a lake gets a bank only where it would hang in the air, from the ground to above its water", () => {
  expect(lakeBank(LAKE, groundThatFalls(2))).toBeNull();
  const bank = lakeBank(LAKE, groundThatFalls(8))!;
  const place = bank.getAttribute("position");
  // Corners are read through the index, so a point that no triangle uses can't sway the result.
  // South of the lake the ground is at 10 - 8 = 2 m, and the bank must reach below that.
  const corners = Array.from(bank.getIndex()!.array, (index) => [place.getY(index), place.getZ(index)]);
  expect(Math.max(...corners.map(([up]) => up!))).toBeGreaterThan(10);
  expect(Math.min(...corners.map(([up]) => up!))).toBeLessThan(2);
  expect(Math.min(...corners.map(([, south]) => south!))).toBeGreaterThan(0);
});
