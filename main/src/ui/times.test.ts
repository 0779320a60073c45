/*
 * Checks clock times across time zones, and the rounding of what is left.
 */
import { afterEach, expect, test, vi } from "vitest";
import { t } from "../i18n";
import { clockTime, timeLeftLabel } from "./times";

afterEach(() => void vi.unstubAllEnvs());

test("after a journey to another time zone one reads the time of the new one", () => {
  const noon = Date.UTC(2026, 11, 29, 12);
  const shown = ["Europe/Berlin", "Asia/Tokyo"].map((zone) => {
    vi.stubEnv("TZ", zone);
    return clockTime(noon, "en-GB");
  });
  expect(shown).toEqual(["13:00", "21:00"]);
});

test("what is left is told in the largest unit that fits, and the last minute lasts to the end", () => {
  // With `now` at 0 these are the milliseconds left: 3,599,000 is just short of an hour and rounds
  // down to 59 minutes, while ten seconds and -5 are raised to one.
  const labels = [25 * 3_600_000, 3_599_000, 10_000, -5].map((left) => timeLeftLabel(t, left, 0));
  expect(labels).toEqual(["1d left", "59m left", "1m left", "1m left"]);
});
