/*
 * Checks wide water on a hand-built ground packet: no river gives no pieces, and a broad one gives
 * water above its bed that is deep just where the river runs.
 */
import { expect, test } from "vitest";
import { GRID, GroundWindow, PACKET_BYTES } from "./GroundWindow";
import { wideWaterPieces } from "./wideWater";

const COUNT = GRID * GRID;

/** Bumpy ground, with a river as broad as told down its middle. */
function groundWith(riverCells: number): GroundWindow {
  const buffer = new ArrayBuffer(PACKET_BYTES);
  const view = new DataView(buffer);
  for (let cell = 0; cell < COUNT; cell++) {
    const column = cell % GRID;
    view.setInt32(cell * 4, 1000 + 100 * Math.sin(column), true);
    view.setInt32((COUNT + cell) * 4, 90_000, true);
    // With 0 cells this never holds, so the ground stays dry. With 40 it marks columns 45 to 83.
    if (Math.abs(column - 64) < riverCells / 2) view.setUint8(COUNT * 9 + cell, 255);
  }
  const header = { packetVersion: 1, gridSize: GRID, halfSize: 480, region: "coastal-meadow", originSeq: 1 };
  return new GroundWindow({ ...header, originWX: 0, originWY: 0 }, buffer);
}

test("a wide river covers its bumpy bed, and dry ground has no water", () => {
  expect(wideWaterPieces(groundWith(0))).toEqual([]);
  const ground = groundWith(40);
  const pieces = wideWaterPieces(ground);
  expect(pieces.length).toBeGreaterThan(0);
  for (const piece of pieces) {
    const [position, depth] = [piece.getAttribute("position"), piece.getAttribute("depth")];
    for (const corner of piece.getIndex()!.array) {
      expect(position.getY(corner)).toBeGreaterThan(ground.heightM[corner]!);
      // Triangles across the shore have dry corners too, and there the depth must not rise above
      // 0. Column 83 still has three wet columns among the five that are averaged, column 84 two.
      expect(depth.getX(corner) > 0).toBe(Math.abs((corner % GRID) - 64) < 20);
    }
  }
});
