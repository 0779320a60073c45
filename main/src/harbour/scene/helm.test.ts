/*
 * Runs helmOfOthers on small hand-made game states and compares its answer for the one who steers,
 * for a passenger, and for a passenger whose autopilot sails to a known anchorage.
 */
import { ANCHORAGES } from "@brindova/content/expeditions/passage";
import type { GameState } from "@brindova/protocol/gameState";
import { expect, test } from "vitest";
import { helmOfOthers } from "./helm";

const { x: targetX, y: targetY } = ANCHORAGES.HANGING_GARDEN;

test.each([
  ["whoever steers", { permitted: true }, undefined],
  ["a passenger", { permitted: false }, { name: "Omar" }],
  [
    "a passenger on the way to an isle",
    { permitted: false, autopilot: { status: "sailing", targetX, targetY } },
    { name: "Omar", isle: "Hanging Garden" },
  ],
])("who else steers, for %s", (_, navigation, helm) => {
  const game = {
    you: { skiff: {}, flotillaId: "crew" },
    navigation: { operatorId: "omar", ...navigation },
    flotillas: [{ id: "crew", members: [{ accountId: "omar", username: "omar", characterName: "Omar" }] }],
  } as unknown as GameState;
  // toEqual passes over keys that are undefined, so the plain passenger matches { name: "Omar" }
  // although the answer also carries isle: undefined.
  expect(helmOfOthers(game)).toEqual(helm);
});
