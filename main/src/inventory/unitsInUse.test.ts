/*
 * Checks how unitsInUse splits the used units of a home between heart, known buildings and the
 * rest.
 */
import type { GameState } from "@brindova/protocol/gameState";
import { expect, test } from "vitest";
import { unitsInUse } from "./unitsInUse";

test("a home's units are the starter heart's, its buildings' by tier, and those of buildings out of sight", () => {
  const you = {
    id: "me",
    openWorld: true,
    assembly: {},
    homeInfrastructure: { used: 7 },
  } as GameState["you"];
  const worldStructures = [
    { ownerId: "me", templateId: "FARM_SILO", tier: 2 },
    { ownerId: "me", templateId: "FARM_PLOT" },
    { ownerId: "me", templateId: "CABIN" },
    { ownerId: "somebody", templateId: "FARM_PLOT" },
  ] as GameState["worldStructures"];
  // Heart 3, silo 2 and plot 1 make 6 of the 7 used, which leaves 1 elsewhere. The cabin uses none
  // and is dropped.
  expect(unitsInUse({ you, worldStructures })).toEqual({
    heart: 3,
    buildings: [
      { templateId: "FARM_SILO", units: 2 },
      { templateId: "FARM_PLOT", units: 1 },
    ],
    elsewhere: 1,
  });
});
