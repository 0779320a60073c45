/*
 * Checks the pure steps between following a story, searching and coming back, without React or
 * storage.
 */
import { expect, test } from "vitest";
import { comeBack, giveWay, leave } from "./focus";

const following = (questId: string | null) => ({
  focus: { questId, previousResource: null },
  waitingId: null,
});

test("a search takes the place of a story, which comes back after the last of them", () => {
  // Twice, because a second search finds no story followed and must not forget the one already
  // waiting.
  const searching = giveWay(giveWay(following("useful-joint")));
  expect(searching.focus.questId).toBeNull();
  expect(comeBack(searching)).toEqual(following("useful-joint"));
});

test("the end of a search brings back nothing that was not followed, was left, or was replaced by another story", () => {
  expect(comeBack(giveWay(following(null))).focus.questId).toBeNull();
  expect(comeBack(leave(giveWay(following("useful-joint")), "useful-joint")).focus.questId).toBeNull();
  // A story followed and another waiting: the followed one stays.
  const other = { ...following("closed-sky"), waitingId: "useful-joint" };
  expect(comeBack(other).focus.questId).toBe("closed-sky");
});
