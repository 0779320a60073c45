/*
 * Checks the packing of fog and tiles into bytes and the base64 around it, in both directions and
 * on damaged text.
 */
import { expect, test } from "vitest";
import { decodeBase64Bytes, decodeCellMask, encodeBase64, encodeCellMask } from "./codec";

test("a player's view of a labyrinth survives the way, without what they have not seen", () => {
  // Fog 3 over tile 1 becomes 0x31, and fog 1 over tile 8 becomes 0x18.
  const mask = encodeCellMask({ cells: [1, 0, 2, 8] }, [3, 0, 2, 1]);
  expect([...decodeBase64Bytes(mask, 4)]).toEqual([0x31, 0x00, 0x22, 0x18]);
  // Five cells are asked of four bytes, so the last reads as unexplored rock.
  const { fog, tiles } = decodeCellMask(mask, 5);
  expect([[...fog], [...tiles]]).toEqual([
    [3, 0, 2, 1, 0],
    [1, 0, 2, 8, 0],
  ]);
});

test.each([
  ["AQ==", [1]],
  ["AQI=", [1, 2]],
  ["AQID", [1, 2, 3]],
  ["AQIDBA==", [1, 2, 3, 4]],
])("%s is %j", (text, bytes) => {
  expect(encodeBase64(Uint8Array.from(bytes))).toBe(text);
  expect([...decodeBase64Bytes(text, bytes.length)]).toEqual(bytes);
});

test("a broken group ends the reading, and nothing to read is all zeros", () => {
  expect([...decodeBase64Bytes(undefined, 2)]).toEqual([0, 0]);
  expect([...decodeBase64Bytes("AQID*QID", 6)]).toEqual([1, 2, 3, 0, 0, 0]);
  expect([...decodeBase64Bytes("", 2)]).toEqual([0, 0]);
  expect([...decodeBase64Bytes("AQIDBA==", 2)]).toEqual([1, 2]);
  // Padding in the middle shortens only its own group, and reading goes on after it.
  expect([...decodeBase64Bytes("AQ==AgM=", 4)]).toEqual([1, 2, 3, 0]);
});
