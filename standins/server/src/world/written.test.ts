/*
 * Checks that the snapshot written from shared pieces reads the same as one made whole, and that
 * faulty fields are left out singly.
 */
import { isSnapshot } from "@brindova/protocol/snapshotCheck";
import { expect, test, vi } from "vitest";
import { Page } from "../page";
import { SUBJECTS } from "../subjects/index";
import { crowdedWorld } from "../testing/crowd";
import { emptyWorld, join } from "../testing/worlds";
import type { LivePlayer } from "./players";
import type { Subject } from "./subject";
import { snapshotFor } from "./view";
import type { World } from "./World";
import { snapshotWriter } from "./written";

/**
 * Each call starts a writer of its own, which has told nobody anything yet.
 */
function read(world: World, player: LivePlayer): unknown {
  const page = new Page();
  snapshotWriter(world)(player, page);
  return JSON.parse(page.written.toString());
}

test("what is put together from common parts says the same as the whole", () => {
  // The clock stands still, since both snapshots carry the current time and are built one after
  // the other.
  vi.useFakeTimers();
  const world = crowdedWorld(40, 250);
  for (const player of world.players.values()) {
    expect(read(world, player)).toEqual(JSON.parse(JSON.stringify(snapshotFor(world, player))));
  }
  vi.useRealTimers();
});

test("a wrong field costs only itself, so that no page freezes", () => {
  const log = vi.spyOn(console, "error").mockImplementation(() => {});
  const wrong: Subject = {
    game: () => ({ cities: "none" as never, groundItems: [{ id: "pickup" } as never] }),
    you: () => ({ stone: -1 }),
  };
  const world = emptyWorld([...SUBJECTS, wrong]);
  const snapshot = read(world, join(world, "mara"));
  expect(isSnapshot(snapshot)).toBe(true);
  expect(snapshot).toMatchObject({ game: { groundItems: [], you: { homeBuilt: false } } });
  // One complaint for each thing left out: the cities, the one entry of `groundItems`, whose list
  // stays, and the stone.
  expect(log).toHaveBeenCalledTimes(3);
  log.mockRestore();
});
