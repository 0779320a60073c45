/*
 * Follows one list through five renders of keptPlaces, feeding each result into the next call; a
 * dot stands for a place whose row has gone.
 */
import { expect, test } from "vitest";
import { keptPlaces, type Place } from "./KeptList";

test("whoever goes leaves their place empty, and whoever comes stands at the end or where it has long been empty", () => {
  let places: readonly Place<{ key: string }>[] = [];
  const shown = (keys: string, atMs: number) => {
    const rows = [...keys].map((key) => ({ key }));
    places = keptPlaces(places, rows, atMs);
    return places.map(({ row, goneAtMs }) => (goneAtMs === undefined ? row.key : "·")).join("");
  };
  expect(shown("abc", 0)).toBe("abc");
  expect(shown("ca", 100)).toBe("a·c");
  expect(shown("dca", 200)).toBe("a·cd");
  // b comes back to its old place, while c leaves one.
  expect(shown("bad", 300)).toBe("ab·d");
  // c went at 300, so after 8700 ms its place is free for e.
  expect(shown("ebad", 9000)).toBe("abed");
});
