import { expect, test } from "vitest";
import { t } from "../i18n";
import { timeLeftLabel } from "./times";

test("what is left is told in the largest unit that fits, and the last minute lasts to the end", () => {
  const labels = [25 * 3_600_000, 3_599_000, 10_000, -5].map((left) => timeLeftLabel(t, left, 0));
  expect(labels).toEqual(["1d left", "59m left", "1m left", "1m left"]);
});
