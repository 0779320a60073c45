/*
 * Checks when a block needs a yes first, and when the player is told that a shared Group outlasts
 * it. Each test starts from a fresh store, fills in friends or a snapshot, and reads the outcome
 * back from that store.
 */
import { busySnapshot } from "@brindova/protocol/testing/snapshots";
import { beforeEach, expect, test, vi } from "vitest";
import { blockAccount } from "../../network/social";
import { askToBlock, blockContact } from "./people";
import { createShellStore, freshShellState } from "./store";

// Vitest hoists this above the imports, so `people.ts` gets the mocked `blockAccount` too.
vi.mock("../../network/social");

beforeEach(() => void vi.stubGlobal("window", { innerWidth: 1280, innerHeight: 800 }));

const someone = {
  accountId: "jonas",
  username: "jonas_88",
  characterName: "Jonas",
  online: true,
  canVisit: true,
};

test("only a block that would end a friendship waits for a yes", () => {
  const store = createShellStore(freshShellState());
  const block = vi.fn();
  askToBlock({ store }, "jonas", block);
  store.set({ friends: [{ ...someone, requestId: "1", state: "pending" }] });
  askToBlock({ store }, "jonas", block);
  // No friendship and a pending one both block at once, one call each.
  expect(block).toHaveBeenCalledTimes(2);
  store.set({ friends: [{ ...someone, requestId: "1", state: "accepted" }] });
  askToBlock({ store }, "jonas", block);
  // Still two: for an accepted friend the callback is only laid into `blocking`, uncalled.
  expect(block).toHaveBeenCalledTimes(2);
  expect(store.get().blocking).toEqual({ name: "Jonas", block });
});

test("whoever blocks one of their own Group learns that it stays", async () => {
  const store = createShellStore(freshShellState());
  const snapshot = busySnapshot();
  const [crew] = snapshot.game.flotillas;
  snapshot.game.you.flotillaId = crew.id;
  const [mate] = crew.members;
  store.set({ snapshot });
  await blockContact({ store }, "somebody else");
  expect(store.get().blockedMate).toBeNull();
  await blockContact({ store }, mate.accountId);
  expect(store.get().blockedMate).toBe(mate.characterName ?? mate.username);
  expect(blockAccount).toHaveBeenCalledTimes(2);
});
