/*
 * Walks somebody straight at a wall with followPath, at several paces, and checks how near they
 * end.
 */
import { expect, test } from "vitest";
import { createSteering, followPath, setOut } from "./steering";

const HABITS = { arrived: 5, still: 0.5, stuckMs: 1200, longestFrameMs: 100, stepLength: 8 };

test.each([0.8, 1, 1.3])("at %s times the usual pace one gets to a wall and not into it", (pace) => {
  for (let wall = 20; wall < 30; wall++) {
    const steering = createSteering();
    const at = { x: 0, y: 0 };
    setOut(steering, [{ x: wall, y: 0 }], at);
    for (let step = 0; step < 30; step++) {
      const way = followPath(steering, at, 50, HABITS);
      const next = at.x + (way?.x ?? 0) * HABITS.stepLength * pace;
      // A step past the wall is refused whole. From 10 away at pace 1.3 it is 7.5 * 1.3 = 9.75,
      // which fits.
      if (next <= wall) at.x = next;
    }
    expect(wall - at.x).toBeLessThan(HABITS.arrived);
  }
});
