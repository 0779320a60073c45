/*
 * Checks nearestFight from three places, and once more with the breaker absent: the far start and
 * the empty clearing must both give undefined.
 */
import { BREAKER_CENTER } from "@brindova/content/game/breaker";
import { DRIFTLINE_COVE } from "@brindova/content/open-land";
import { NIBBLER_HOLLOW } from "@brindova/content/tunnel-maze/nibbler-hollow";
import { expect, test } from "vitest";
import { nearestFight } from "./nearest";

/**
 * Empty objects will do, because nearestFight only asks whether each encounter is there.
 */
const both = { coastalEncounter: {}, breaker: {} } as Parameters<typeof nearestFight>[0];

test.each([
  ["at the start, where neither is in sight", both, DRIFTLINE_COVE, undefined],
  ["at the Hollow", both, NIBBLER_HOLLOW.center, "hollow"],
  ["in the clearing", both, BREAKER_CENTER, "breaker"],
  ["in the clearing while nobody musters", { ...both, breaker: undefined }, BREAKER_CENTER, undefined],
])("one is told of one fight at most: %s", (_, game, player, told) => {
  expect(nearestFight(game, player)).toBe(told);
});
