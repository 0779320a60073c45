/*
 * Checks the audit lines, the narrowing of loose station data, and the reach of stations indoors
 * and outdoors. Small hand-made objects stand for entries and game state, and no component is
 * rendered.
 */
import type { GameState } from "@brindova/protocol/gameState";
import { expect, test } from "vitest";
import { auditText } from "./auditText";
import { chosenStation, isAtGuildStation } from "./reach";

/**
 * Gives back the key itself, so the expected texts below are keys and don't depend on a language.
 */
const t = (key: string) => key;
const entry = { _id: "1", createdAt: 0, actorName: "Mara" };

// The rows cover quantity before units, crowns when there is no quantity, the tick without an
// amount, and an action name that exists on every object but not in the table.
test.each([
  [{ ...entry, action: "deposit", delta: { quantity: 2, units: 9 } }, "guild.deposit · 2"],
  [{ ...entry, action: "civic_donate", delta: { crowns: 25 } }, "guild.patronage · 25"],
  [{ ...entry, action: "endeavor_completed" }, "guild.endeavors ✓"],
  [{ ...entry, action: "constructor" }, "guild.audit"],
])("the book tells of %j", (given, text) => {
  expect(auditText(t, given)).toBe(text);
});

test("only what names a station and a house opens one", () => {
  expect(chosenStation({ structure_id: "1", station: "attic" })).toBeNull();
  expect(chosenStation({ structure_id: 1, station: "desk" })).toBeNull();
  expect(chosenStation({ structure_id: "1", station: "desk" })).toEqual({
    structure_id: "1",
    station: "desk",
  });
});

// The last two outdoor distances lie on either side of the limit: 160 still reaches the courtyard
// and 161 doesn't. The final row stands right at the target but has a `surface`, which alone rules
// the waygate out.
test.each([
  ["at the desk", "desk", { surface: { structureId: "1", x: 0, y: 128 } }, true],
  ["in another house", "desk", { surface: { structureId: "2", x: 0, y: 0 } }, false],
  ["in the courtyard", "waygate", { worldLocation: { x: 0, y: 160 } }, true],
  ["far from the courtyard", "waygate", { worldLocation: { x: 0, y: 161 } }, false],
  [
    "inside, with the courtyard before the door",
    "waygate",
    { surface: {}, worldLocation: { x: 0, y: 0 } },
    false,
  ],
] as const)("somebody %s reaches the %s: %j", (_, station, you, reaches) => {
  // Both targets lie at 0, 0, so the player's `y` is the distance itself.
  const targets = [{ id: "guild-station:1:desk" }, { id: "guild-courtyard:1" }].map((one) => ({
    ...one,
    x: 0,
    y: 0,
  }));
  // The cast is needed because just the two fields that the check reads are filled in.
  const game = { you, targets } as unknown as GameState;
  expect(isAtGuildStation(game, { structure_id: "1", station })).toBe(reaches);
});
