/*
 * Pins how long a message counts, what cleaning leaves of a typed line, and which fields an input
 * frame carries, frames being held against their schema too.
 */
import { expect, test } from "vitest";
import { fits } from "./faults";
import { InputMessageSchema } from "./messages";
import { measureMessageText } from "./messageText";
import { cleanChatText, inputMessage } from "./outgoing";
import { plainSnapshot, uuid } from "./testing/snapshots";

test("a family of emoji is one character and all of its bytes", () => {
  // Four emoji of 4 bytes, three joiners of 3 and one letter: 16 + 9 + 1.
  expect(measureMessageText("a👨‍👩‍👧‍👦")).toEqual({ graphemes: 2, bytes: 26 });
});

// The cut is at 240 UTF-16 units and splits no emoji: after 239 letters a two-unit one goes whole.
test.each([
  ["  two\t\u0007lines\u00a0\n here ", "two lines here"],
  [" \u0000\t ", ""],
  [`a\tb${"c".repeat(300)}`, `a b${"c".repeat(237)}`],
  [`${"c".repeat(239)}😀`, "c".repeat(239)],
  [`${"c".repeat(238)}😀`, `${"c".repeat(238)}😀`],
])("a typed line %j is cleaned", (typed, sent) => {
  expect(cleanChatText(typed)).toBe(sent);
});

test("an input frame says what differs from standing still", () => {
  const snapshot = plainSnapshot();
  // Axes go out in whole hundredths, so 0.004 rounds to 0; NaN counts as 0 too.
  const still = inputMessage(snapshot, 1, 0.004, Number.NaN, { jump: 0 }, null);
  expect(still).toEqual({
    v: 1,
    type: "input",
    room_id: snapshot.room_id,
    room_epoch: 1,
    surface_epoch: 0,
    seq: 1,
    dx: 0,
    dy: 0,
  });
  const manner = { gait: "sprint", stance: "stand", jump: 3, emote: "none" } as const;
  // -1.2 is held to -1, hence -100.
  const leap = inputMessage(snapshot, 2, -0.004, -1.2, manner, uuid(8));
  expect(leap).toMatchObject({
    dx: 0,
    dy: -100,
    gait: "sprint",
    stance: "stand",
    jump_seq: 3,
    emote: "none",
    dismantle_structure_id: uuid(8),
  });
  expect([still, leap].map((message) => fits(InputMessageSchema, message))).toEqual([true, true]);
});
