/*
 * Checks that parts are grouped under their one workshop, and that an id which nothing makes
 * leaves no entry.
 */
import { expect, test } from "vitest";
import { workshopsFor } from "./workshops";

test("what a room is built of is traced to its workshops, also where only a recipe tells", () => {
  expect(workshopsFor(["FRAME", "FOOTING", "REEDBINDING", "NOTHING"])).toEqual([
    { name: "Timber Workbench · Lv 3", makes: ["FRAME", "FOOTING", "REEDBINDING"] },
  ]);
});
