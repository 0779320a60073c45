import type { FriendEntry } from "@brindova/protocol/rest/friends";
import { expect, test } from "vitest";
import { endedRequests, newFriend, newRequest } from "./friendGroups";

const entry = (change: Partial<FriendEntry>) => ({ accountId: "omar", ...change }) as FriendEntry;

test.each([
  ["agreed to what the player asked", [entry({ state: "pending", incoming: false })], "omar"],
  ["asked, and was accepted by the player", [entry({ state: "pending", incoming: true })], undefined],
  ["has long been one", [entry({ state: "accepted" })], undefined],
  ["was not known yet", [], undefined],
])("a friend who %s", (_, before, expected) => {
  expect(newFriend(before, [entry({ state: "accepted" })])?.accountId).toBe(expected);
});

test("only a request that has just come is news", () => {
  const request = [entry({ state: "pending", incoming: true })];
  expect([newRequest([], request)?.accountId, newRequest(request, request)]).toEqual(["omar", undefined]);
});

test.each([
  ["still asks", entry({ state: "pending", incoming: true }), 0],
  ["is a friend by now", entry({ state: "accepted" }), 1],
  ["has taken it back", entry({ accountId: "edda", state: "accepted" }), 1],
])("the request of somebody who %s", (_, now, ended) => {
  expect(endedRequests([entry({ state: "pending", incoming: true })], [now])).toHaveLength(ended);
});
