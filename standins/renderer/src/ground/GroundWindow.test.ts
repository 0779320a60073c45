/*
 * Checks that readGround refuses packets of the wrong version, grid, length or header text, and
 * that heightAt follows the two triangles of a cell as well as the clamp at the window's edge.
 */
import { expect, test } from "vitest";
import { GRID, PACKET_BYTES, readGround } from "./GroundWindow";

const header = (changes: object = {}) =>
  JSON.stringify({
    packetVersion: 1,
    gridSize: GRID,
    halfSize: 64,
    region: "coastal-meadow",
    originSeq: 1,
    ...changes,
  });

/**
 * Each column rises 1 m and each row 0.1 m. At half a side of 64 a cell is 1 m wide, so -63.75
 * lies a quarter into the first: 0.25 + 0.025 = 0.275.
 */
function slope(): ArrayBuffer {
  const buffer = new ArrayBuffer(PACKET_BYTES);
  const view = new DataView(buffer);
  for (let cell = 0; cell < GRID * GRID; cell++) {
    view.setInt32(cell * 4, (cell % GRID) * 100 + Math.floor(cell / GRID) * 10, true);
  }
  return buffer;
}

test.each([
  ["another version", header({ packetVersion: 2 }), PACKET_BYTES],
  ["another grid", header({ gridSize: 65 }), PACKET_BYTES],
  ["a short buffer", header(), PACKET_BYTES - 1],
  ["a broken header", "{", PACKET_BYTES],
])("a ground window of %s is refused", (_, text, bytes) => {
  expect(readGround(text, new ArrayBuffer(bytes))).toBeNull();
});

test.each([
  ["the north-west corner", -64, -64, 0],
  ["inside the first triangle", -63.75, -63.75, 0.275],
  ["inside the second triangle", -63.25, -63.25, 0.825],
  ["beyond the far edge", 500, 500, 140.8],
])("the ground has its drawn height at %s", (_, x, z, height) => {
  expect(readGround(header(), slope())!.heightAt(x, z)).toBeCloseTo(height, 3);
});
