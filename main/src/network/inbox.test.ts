/*
 * Feeds the inbox a mixed run of messages with timers held back, as if the page were too busy to
 * run them.
 */
import { expect, test } from "vitest";
import { createInbox } from "./inbox";

test("of several snapshots in a row only the newest is read, and nothing else is lost or overtaken", () => {
  const read: string[] = [];
  const timers: (() => void)[] = [];
  const inbox = createInbox(
    (_, run) => {
      timers.push(run);
      return () => {};
    },
    (text) => read.push(text),
  );
  const snapshot = (seq: number) => `{"v":1,"type":"snapshot","snapshot_seq":${seq}}`;
  // Quotes the snapshot marker inside its text; the escaping backslashes keep it from matching.
  const result = '{"type":"command_result","message":"\\"type\\":\\"snapshot\\""}';
  for (const text of [snapshot(1), snapshot(2), result, result, snapshot(3), snapshot(4)])
    inbox.receive(text);
  // The first timer hands on snapshot 4; the second finds nothing left.
  for (const run of timers) run();
  inbox.empty();
  expect(read).toEqual([snapshot(2), result, result, snapshot(4)]);
});
