import { expect, test } from "vitest";
import { panelFor } from "./panels";
import { whoWrote } from "./useHudPanels";

test.each([
  ["farm_plot", "materials"],
  ["materials", "materials"],
  ["around", "around"],
  ["no such panel", undefined],
])("a request for %s opens %s", (tab, panel) => {
  expect(panelFor(tab)).toBe(panel);
});

test.each([
  ["a friend who wrote", { unreadChat: 0, unreadGroupChat: 0 }, "edda"],
  ["what was said nearby since", { unreadChat: 1, unreadGroupChat: 0 }, null],
  ["what the Group wrote since", { unreadChat: 0, unreadGroupChat: 2 }, null],
])("the chat opens at %s", (_, unread, friendId) => {
  const friend = { username: "", online: true, canVisit: false, state: "accepted" } as const;
  const friends = [
    { ...friend, accountId: "jonas" },
    { ...friend, accountId: "edda", unreadCount: 1 },
  ];
  expect(whoWrote({ ...unread, friends })).toBe(friendId);
});
