/*
 * Checks which machine makerNearby chooses for an item, by distance, by the player's level and by
 * what is in sight.
 */
import type { GameTarget } from "@brindova/protocol/gameState";
import { expect, test } from "vitest";
import { makerNearby } from "./findGoods";

const target = (id: string, x: number): GameTarget => ({ id, label: id, action: "", x, y: 0 });
/**
 * The player stands at 0, so x is the distance. The site at 1 and the lathe at 10 are nearer but
 * must not count, which leaves the saw at 40 before the one at 90.
 */
const targets = [
  target("machine-site:here:MACHINE_SAW", 1),
  target("machine:far:MACHINE_SAW", 90),
  target("machine:near:MACHINE_SAW", 40),
  target("machine:near:MACHINE_LATHE", 10),
];

test.each([
  ["to the nearest machine that makes it", 6, "SEASONED_PLANK", "machine:near:MACHINE_SAW"],
  ["to no machine that the player can't work yet", 4, "SEASONED_PLANK", undefined],
  ["to no machine that is out of sight", 6, "TIMBER", undefined],
  ["to no machine for what is gathered", 6, "VUROZORE", undefined],
])("somebody who lacks something is led %s", (_, level, itemId, machineId) => {
  const you = { characterStats: { level } } as Parameters<typeof makerNearby>[0]["you"];
  expect(makerNearby({ targets, you }, { x: 0, y: 0 }, itemId)?.machine.id).toBe(machineId);
});
