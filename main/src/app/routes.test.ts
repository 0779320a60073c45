/*
 * Checks that a query is accepted after some names but not after `#appeal`, and that unknown
 * addresses open the title.
 */
import { expect, test } from "vitest";
import { routeFromHash } from "./routes";

test.each([
  ["", "title"],
  ["#title", "title"],
  ["#harbour?from=mail", "harbour"],
  ["#recover?token=1", "recover"],
  ["#samples", "title"],
  ["#appeal", "appeal"],
  ["#appeal?x", "title"],
])("the address %j opens %s", (hash, route) => {
  expect(routeFromHash(hash)).toBe(route);
});
