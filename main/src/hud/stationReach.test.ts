import { plainSnapshot, uuid } from "@brindova/protocol/testing/snapshots";
import { expect, test } from "vitest";
import { hasLeftStation } from "./stationReach";

const id = uuid(1);
const machineId = "MACHINE_FORGE";
const forge = { id: `machine:${id}:${machineId}`, label: "Forge", x: 1000, y: 500, action: "CRAFT" };
const { game } = plainSnapshot();
const around = { ...game, you: { ...game.you, surface: undefined }, targets: [forge] };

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
