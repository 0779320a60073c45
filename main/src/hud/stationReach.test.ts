/*
 * Checks when an open screen counts as left, with a forge for stations and a Chart House for
 * desks. Both tests take one step across the edge of the reach and then cases in which distance
 * doesn't matter.
 */
import { CHART_HOUSE_REACH } from "@brindova/content/game/hearts-charts";
import { projectWorkPoint } from "@brindova/content/home-projects/sites";
import type { GameState } from "@brindova/protocol/gameState";
import { busySnapshot, plainSnapshot, uuid } from "@brindova/protocol/testing/snapshots";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { expect, test } from "vitest";
import { hasLeftDesk, hasLeftStation } from "./stationReach";

const id = uuid(1);
const machineId = "MACHINE_FORGE";
/**
 * The id has to be put together just as stationTarget does it, or the forge wouldn't be found and
 * the screen would count as left at any distance.
 */
const forge = { id: `machine:${id}:${machineId}`, label: "Forge", x: 1000, y: 500, action: "CRAFT" };
const { game } = plainSnapshot();
const around = { ...game, you: { ...game.you, surface: undefined }, targets: [forge] };

// The pair 160 and 161 pins WORK_REACH, which is MACHINE_REACH plus 48. The "storage" tab has no
// target, so even 9999 isn't measured.
test.each([
  ["stays open a few steps aside", "craft", 160, around, false],
  ["closes further away", "craft", 161, around, true],
  ["closes when the machine is gone", "craft", 0, { ...around, targets: [] }, true],
  [
    "of the pavilion stays open behind the machine from which it was opened",
    "pavilion_upgrade",
    160,
    around,
    false,
  ],
  ["that belongs to no place stays open", "storage", 9999, around, false],
])("a screen %s", (_, tab, distance, state, left) => {
  const station = { tab, structureId: id, machineId, plotId: null };
  expect(hasLeftStation(state, { x: 1000 + distance, y: 500 }, station)).toBe(left);
});

test("the desk of a Chart House closes where its door is out of reach, inside, and when the house is gone", () => {
  const site = { templateId: "CHART_HOUSE", x: 40, y: 30, rotation: 0 } as const;
  const house = { ...site, id, ownerId: game.you.id, ownerName: "Mira" } as WorldStructure;
  // Distances start from the same work point that hasLeftDesk measures to, not from the corner of
  // the house.
  const door = projectWorkPoint(house);
  const station = { tab: "chart_house", structureId: id, machineId: null, plotId: null };
  const beside = { ...around, worldStructures: [house] };
  const indoors = { ...beside, you: { ...beside.you, surface: busySnapshot().game.you.surface } };
  const isLeft = (state: GameState, distance: number) =>
    hasLeftDesk(state, { x: door.x + distance, y: door.y }, station);
  expect([isLeft(beside, CHART_HOUSE_REACH), isLeft(beside, CHART_HOUSE_REACH + 1)]).toEqual([false, true]);
  // At distance 0 the reach can't be the cause, so only being indoors or the lacking house
  // explains the result.
  expect([isLeft(indoors, 0), isLeft({ ...beside, worldStructures: [] }, 0)]).toEqual([true, true]);
});
