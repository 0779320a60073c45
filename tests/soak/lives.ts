/*
 * Gives the random lives their frame: a test with a seeded source of chance and a clock that moves
 * only when told, in which any logged error is a failure. It also holds helpers for entering the
 * world and changing packs.
 */
import type { Slot } from "@brindova/content/items/types";
import { mulberry32 } from "@brindova/content/random";
import { Refusal } from "@brindova/server/refusal";
import type { LivePlayer } from "@brindova/server/world/players";
import type { World } from "@brindova/server/world/World";
import { expect, onTestFinished, test, vi } from "vitest";

/** What those who live at random have in common. */

/** Tests months of it. `SOAK_COMMANDS` makes them longer, and `SOAK_SEED` repeats a run that failed. */
export function testMonths(
  what: string,
  usual: { steps: number; seed: number },
  live: (steps: number, seed: number) => void,
): void {
  const run = () => {
    // Registered first, so the clock and the spies are restored even if the run throws.
    onTestFinished(() => {
      vi.useRealTimers();
      vi.restoreAllMocks();
    });
    vi.useFakeTimers({ toFake: ["Date"], now: Date.UTC(2027, 0, 1) });
    const complaints = vi.spyOn(console, "error").mockImplementation(() => {});
    // The usual values apply only where the environment names none; what it does name comes as
    // text.
    const { SOAK_COMMANDS = usual.steps, SOAK_SEED = usual.seed } = process.env;
    live(Number(SOAK_COMMANDS), Number(SOAK_SEED));
    expect(complaints.mock.calls).toEqual([]);
  };
  // An hour at most.
  test(what, run, 3_600_000);
}

/** The same seed gives the same life. */
export class Chance {
  readonly next: () => number;

  constructor(seed: number) {
    this.next = mulberry32(seed);
  }

  below(end: number): number {
    // An end of 3 gives 0, 1 or 2.
    return Math.floor(this.next() * end);
  }

  one<Thing>(things: readonly Thing[]): Thing {
    if (things.length === 0) throw new Refusal("NOT_FOUND", "There is none.");
    return things[this.below(things.length)];
  }
}

export function connected(world: World, accountIds: readonly string[]): LivePlayer[] {
  // Ids of those who aren't in the world drop out.
  return accountIds.flatMap((id) => world.players.get(id) ?? []);
}

export function connect(world: World, accountId: string): LivePlayer {
  return world.enter(world.playerWith(accountId)!.account);
}

/** Pack and cabinet. */
export function repack({ record }: LivePlayer, change: (slot: Slot, index: number) => Slot): void {
  record.bag = { ...record.bag, slots: record.bag.slots.map(change) };
  record.houseStorage = { slots: record.houseStorage.slots.map(change) };
}
