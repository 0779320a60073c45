/*
 * Checks how a world opens from a save and how it stands up to faulty subjects. The tests of old
 * saves go through `reopened`, which builds a world on a stored text and lets its first account
 * enter; the others build worlds from small subjects made to fail.
 */
import { readFileSync } from "node:fs";
import { join as pathOf } from "node:path";
import { isSnapshot } from "@brindova/protocol/snapshotCheck";
import { expect, test, vi } from "vitest";
import { type SavedState, Store } from "../store";
import { SUBJECTS } from "../subjects/index";
import { act, emptyWorld, join } from "../testing/worlds";
import type { Subject } from "./subject";
import { snapshotFor } from "./view";
import { World } from "./World";

/** Written by a server that knew no subjects. */
const OLD_SAVE = readFileSync(pathOf(import.meta.dirname, "../testing/oldSave.json"), "utf8");

/**
 * Parses the text anew each time, so what `change` does to one save can't reach another test. It
 * runs before the world is built, because the constructor is what fills gaps.
 */
function reopened(change: (saved: SavedState) => void = () => {}) {
  const store = new Store();
  const saved = JSON.parse(OLD_SAVE) as SavedState;
  change(saved);
  Object.assign(store.state, saved);
  const world = new World(store, SUBJECTS);
  return { world, player: world.enter(saved.accounts[0]) };
}

test("a world that an older server saved opens with everything in it", () => {
  const { world, player } = reopened();
  const snapshot = snapshotFor(world, player);
  // Through JSON and back, because that is the form in which a page gets it.
  expect(isSnapshot(JSON.parse(JSON.stringify(snapshot)))).toBe(true);
  const { game } = snapshot;
  expect(game.you).toMatchObject({
    assembly: { family: "Grove" },
    homeBuilt: true,
    surface: { buildingTemplate: "CABIN" },
    lastHarvest: { itemId: "SHORESTONE" },
    stone: expect.any(Number),
  });
  expect(game.farmPlots).toMatchObject([{ cropId: "SEA_OAT", watered: true }]);
  expect(act(world, player, "INTERACT_START", { target_id: "cabin-exit" }).status).toBe("ok");
  // Needs a new snapshot: the first was taken before the player used the exit.
  expect(snapshotFor(world, player).game.groundItems).toMatchObject([{ resource: "Vudadorov", qty: 2 }]);
  expect(player.record.stories).toHaveLength(1);
});

test("what an older save lacks is there at first, also for players who are away", () => {
  const { world, player } = reopened(({ world: saved }) => {
    delete saved.plots;
    // The constructor goes through all saved accounts, so records are completed before anybody
    // enters.
    for (const record of Object.values(saved.players)) delete (record as Partial<typeof record>).stories;
  });
  expect(world.record.plots).toEqual([]);
  expect(player.record.stories).toEqual([]);
});

test("nobody who has been here before is given a new landing place when the server starts", () => {
  // Only counts the calls. The constructor hands the saved position to `newPlayerRecord`, so no
  // place has to be drawn.
  const dice = vi.spyOn(Math, "random");
  reopened();
  expect(dice).not.toHaveBeenCalled();
  dice.mockRestore();
});

test("a fault in a command refuses it instead of ending the world", () => {
  const log = vi.spyOn(console, "error").mockImplementation(() => {});
  const broken: Subject = {
    commands: {
      CABIN_SLEEP: () => {
        throw new TypeError("nobody thought of this");
      },
    },
  };
  const world = emptyWorld([broken]);
  expect(act(world, join(world, "mara"), "CABIN_SLEEP", {})).toMatchObject({ status: "error" });
  expect(log).toHaveBeenCalled();
  log.mockRestore();
});

test("two subjects can't offer the same by accident", () => {
  // The copy is another object with the same route. The error must name that route.
  const subject: Subject = { routes: { "GET /v1/mail": () => ({}) } };
  expect(() => emptyWorld([subject, { ...subject }])).toThrow("GET /v1/mail");
});
