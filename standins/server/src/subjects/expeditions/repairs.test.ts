/*
 * Plays the repairs of OBSERVATORY from the crew's works to the braces of the first bay.
 */
import { expect, test } from "vitest";
import { OBSERVATORY } from "./observatory";

test("branches at home open their own repairs, and both together steady a bay", () => {
  // Grove:depth is given twice but opens one route, and the other two works open none.
  const begun = OBSERVATORY.begin(0, "solo", ["Grove:depth", "Grove:depth", "Tide:depth", "Gale:base"]);
  expect(begun.repair?.routes).toEqual(["Grove:depth"]);
  expect(OBSERVATORY.begin(0, "solo", ["Gale:base"]).repair).toBeUndefined();
  const offered = (encounter: typeof begun) =>
    OBSERVATORY.targets(encounter, "mara").flatMap(({ id }) => (id.startsWith("repair-") ? [id] : []));
  expect(offered(begun)).toEqual(["repair-grove-depth-1"]);
  const first = OBSERVATORY.powered(begun, "repair-grove-depth-1", 1, "mara");
  if (!first.ok) throw new Error(first.error);
  // Station 2 appears only now, because it requires station 1.
  expect(offered(first.encounter)).toEqual(["repair-grove-depth-2"]);
  const second = OBSERVATORY.powered(first.encounter, "repair-grove-depth-2", 2, "mara");
  if (!second.ok) throw new Error(second.error);
  expect(offered(second.encounter)).toEqual([]);
  // Bay 0 is the first one not yet operated or braced.
  expect(second.encounter.bays[0].braces).toEqual([true, true]);
});
