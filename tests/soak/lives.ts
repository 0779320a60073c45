import type { Slot } from "@brindova/content/items/types";
import { mulberry32 } from "@brindova/content/random";
import { Refusal } from "@brindova/server/refusal";
import type { LivePlayer } from "@brindova/server/world/players";
import type { World } from "@brindova/server/world/World";

/** What those who live at random have in common. */

/** The same seed gives the same life. */
export class Chance {
  readonly next: () => number;

  constructor(seed: number) {
    this.next = mulberry32(seed);
  }

  below(end: number): number {
    return Math.floor(this.next() * end);
  }

  one<Thing>(things: readonly Thing[]): Thing {
    if (things.length === 0) throw new Refusal("NOT_FOUND", "There is none.");
    return things[this.below(things.length)];
  }
}

export function connected(world: World, accountIds: readonly string[]): LivePlayer[] {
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
