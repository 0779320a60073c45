/*
 * Holds the entries to two things at once: in world units they must fit the coast and regions as
 * computed now, and in legacy units a sample of them must keep the rooms they were given.
 */
import { expect, test } from "vitest";
import { AUTHORED_SHORE_ENTRIES, SHORE_ENTRY_POINTS } from "./shore-entries";
import { regionAt, signedCoastDistance } from "./world-geography/coast";

test("every entry has its own name and lies on a shore of its region", () => {
  expect(new Set(SHORE_ENTRY_POINTS.map(({ name }) => name)).size).toBe(SHORE_ENTRY_POINTS.length);
  for (const { id, region, x, y } of SHORE_ENTRY_POINTS) {
    expect(Number.isInteger(x) && Number.isInteger(y), id).toBe(true);
    expect(regionAt(x, y), id).toBe(region);
    const coast = signedCoastDistance(x, y);
    expect(coast > 8 && coast < 700, `${id} lies ${coast} from its coast`).toBe(true);
  }
});

test("settled entries keep their rooms", () => {
  // The numbers count from one, as the ids do, so 21 reads index 20, the first entry of the reed
  // marsh.
  const cells = [1, 2, 21, 37, 53, 69, 85, 100].map((number) => AUTHORED_SHORE_ENTRIES[number - 1].cell);
  expect(cells).toEqual([
    7_742_914, 9_416_987, 3_330_312, 1_606_634, 1_673_718, 6_093_747, 8_595_144, 8_890_863,
  ]);
  expect(SHORE_ENTRY_POINTS[0]).toMatchObject({ name: "Radiroziz Evez", x: 2_406_384, y: 3_085_296 });
});
