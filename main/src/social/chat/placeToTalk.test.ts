/*
 * Checks the order in which placeToTalk chooses: the newest unread line, then the talk last
 * written in, then the Group or nearby. Table rows override parts of an empty state.
 */
import type { FriendEntry } from "@brindova/protocol/rest/friends";
import { expect, test } from "vitest";
import type { HeardLine } from "../../harbour/shell/store";
import { placeToTalk } from "./placeToTalk";

const said = (at: number): HeardLine => ({ name: "Jonas", text: "Ahoy", at });
/**
 * Without `wroteAt` there is no unreadCount, which placeToTalk takes as 0, so no letter competes.
 * With 4, the ISO string parses back to 4 ms and beats the Group's 3.
 */
const friend = (accountId: string, wroteAt?: number): FriendEntry => ({
  accountId,
  username: accountId,
  online: true,
  canVisit: true,
  state: "accepted",
  ...(wroteAt && {
    unreadCount: 1,
    lastMessage: { at: new Date(wroteAt).toISOString(), text: "", fromSelf: false },
  }),
});

test.each([
  ["the Group, where one is in one", {}, { page: "group" }],
  ["what was said nearby", { unheard: { nearby: said(2), group: said(1) } }, { page: "nearby" }],
  ["what the Group wrote since", { unheard: { nearby: said(2), group: said(3) } }, { page: "group" }],
  [
    "a letter that is newer still",
    { unheard: { group: said(3) }, friends: [friend("tom"), friend("edda", 4)] },
    { page: "messages", friendId: "edda" },
  ],
  ["the talk in which one wrote last", { wroteIn: "nearby" }, { page: "nearby" }],
  [
    "the friend to whom one wrote last",
    { wroteIn: "friend:tom", friends: [friend("tom")] },
    { page: "messages", friendId: "tom" },
  ],
])("the chat opens at %s", (_, state, place) => {
  // An unread winner also carries its `at`, so the match must be partial.
  expect(placeToTalk({ friends: [], unheard: {}, wroteIn: null, ...state }, "g")).toMatchObject(place);
});

// Without a group id the unread Group line is skipped, and `group:g` matches no friend.
test("the last Group's talk is no place for somebody who is alone", () => {
  const state = { friends: [], unheard: { group: said(1) }, wroteIn: "group:g" };
  expect(placeToTalk(state, undefined)).toEqual({ page: "nearby" });
});
