/*
 * Steps through a whole cycle of each gait and checks both knees in a robe.
 */
import { expect, test } from "vitest";
import { inRobe, MOVEMENTS } from "./poses";

test("nobody's boot swings out behind a robe", () => {
  for (const name of ["walk", "jog", "sprint"] as const)
    for (let phase = 0; phase < 6.3; phase += 0.1) {
      const { turns } = inRobe(MOVEMENTS[name](phase));
      // Sprint bends furthest: 1.75 * 1.16 * 0.3 = 0.609.
      expect(Math.max(turns.LowerLeg_L![0], turns.LowerLeg_R![0])).toBeLessThan(0.65);
    }
});
