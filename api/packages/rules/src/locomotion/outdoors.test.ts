/*
 * Checks on the unmocked river data that somebody without input is carried no farther in a second
 * than the current flows, at three step rates.
 */
import { RIVER_REACHES } from "@brindova/content/water-features";
import { sampleWater } from "@brindova/content/water-immersion";
import { type Point, pointDistance } from "@brindova/content/world-geography/units";
import { expect, test } from "vitest";
import { stepOutdoors } from "./outdoors";
import { createLocomotionState } from "./state";
import { stepLocomotion } from "./step";

function restFor(seconds: number, start: Readonly<Point>, hertz: number): Point {
  const ms = 1000 / hertz;
  let point = { ...start };
  let state = createLocomotionState();
  for (let step = 1; step <= seconds * hertz; step++) {
    const water = { openWorld: true, worldX: point.x, worldY: point.y };
    const legs = stepLocomotion(state, { direction: { x: 0, y: 0 } }, { ms, nowMs: step * ms, ...water });
    state = legs.state;
    point = stepOutdoors(point, legs, ms);
  }
  return point;
}

test.each([20, 60, 144])(
  "whoever rests in a river drifts with it, no faster, at %i steps a second",
  (hertz) => {
    const places = RIVER_REACHES.filter(({ id }) => id.startsWith("driftline")).flatMap(({ points }) =>
      points
        .slice(1)
        .map((to, index) => ({ x: (points[index].x + to.x) / 2, y: (points[index].y + to.y) / 2 })),
    );
    // The speed is in metres and the distance in units, 16 to a metre; one second is simulated, so
    // speed times 16 is the farthest allowed.
    const flung = places.filter((place) => {
      return pointDistance(place, restFor(1, place, hertz)) > sampleWater(place.x, place.y).speedMps * 16;
    });
    // Without places the list of flung ones would be empty too, and the test would prove nothing.
    expect(places.length).toBeGreaterThan(3);
    expect(flung).toEqual([]);
  },
);
