/*
 * Looks for places off the shore and asks one swimmer's steering about them in turn, so later
 * answers depend on earlier ones.
 */
import { signedCoastDistance } from "@brindova/content/world-geography/coast";
import { expect, test } from "vitest";
import { swimsAway } from "./seaWarning";
import { createSteering } from "./steering";
import { SHORE } from "./testing/shore";

test("who swims away from land is told so once, and who bathes is not", () => {
  const swimmer = createSteering();
  const away = (metres: number) => {
    for (let angle = 0; angle < 6.3; angle += 0.1) {
      for (let reach = 0; reach < 4000; reach += 32) {
        const point = { x: SHORE.x + Math.cos(angle) * reach, y: SHORE.y + Math.sin(angle) * reach };
        // Sea counts negative, 16 units to the metre: 20 metres means -320, give or take 32,
        // beyond the limit of -192; 5 means -80.
        if (Math.abs(signedCoastDistance(point.x, point.y) + metres * 16) < 32) return point;
      }
    }
    throw new Error("There is no such place.");
  };
  expect(swimsAway(swimmer, "swim", away(5))).toBe(false);
  // Asked before the warning is given, while only the mode can make this false.
  expect(swimsAway(swimmer, "wade", away(20))).toBe(false);
  expect(swimsAway(swimmer, "swim", away(20))).toBe(true);
  expect(swimsAway(swimmer, "swim", away(20))).toBe(false);
});
