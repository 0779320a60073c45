/*
 * Checks how followGroupChat reads, filters and reports messages, and how withPings merges them.
 * The network call is mocked and the page is a bare EventTarget, so the tests queue answers, push
 * events by hand and wait for the reads to settle. What is shown and what is heard are recorded
 * apart, since a line can be shown without counting as new.
 */
import type { GroupChatMessage, GroupChatView } from "@brindova/protocol/rest/groups";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { fetchGroupChat } from "../../../network/social";
import { followGroupChat, type GroupMemory, nothingRead, withPings } from "./groupSync";

vi.mock("../../../network/social");

/**
 * The id and the time both follow from the number, so line(3) is "e3" at 3 unless the change says
 * otherwise.
 */
const line = (sequence: number, change: Partial<GroupChatMessage> = {}): GroupChatMessage => ({
  event_id: `e${sequence}`,
  sequence,
  account_id: "jonas",
  username: "jonas",
  character_name: "Jonas",
  text: `Line ${sequence}`,
  at: sequence,
  ...change,
});
/**
 * Holds just the fields that the sync reads; the cast stands for the rest of the view.
 */
const view = (messages: GroupChatMessage[], more = false, groupId = "g") =>
  ({ audience: { groupId }, messages, more }) as GroupChatView;
/**
 * A timer runs after the promise callbacks already queued, so a chain of mocked answers is through
 * by then.
 */
const settled = () => new Promise((done) => setTimeout(done));
const push = (name: string) => window.dispatchEvent(new Event(`brindova:${name}`));

let stop = () => {};
beforeEach(() => {
  // listen and everyWhileSeen need a window and a visible page, which the test supplies itself.
  vi.stubGlobal("window", new EventTarget());
  vi.stubGlobal("document", { visibilityState: "visible" });
  vi.mocked(fetchGroupChat).mockReset();
});
afterEach(() => {
  // Ends the listeners and the timed reads before the stubs go, so that none reach into the next
  // test.
  stop();
  vi.unstubAllGlobals();
});

function follow(memory: GroupMemory, hidden = new Set<string>()) {
  const shown: string[][] = [];
  const heard: string[][] = [];
  const ids = (messages: GroupChatMessage[]) => messages.map(({ event_id }) => event_id);
  stop = followGroupChat(memory, hidden, {
    show: (messages) => shown.push(ids(messages)),
    hear: (messages) => heard.push(ids(messages)),
  });
  return { shown, heard };
}

test("after a lost connection the missed pages come first, and only a push is heard as new", async () => {
  // Memory stands at 42. The first page brings 43 and says there is more, the second brings 44 and
  // ends the loop, and the third answer is the plain read that is shown.
  const answers = [view([line(43)], true), view([line(44)]), view([line(43), line(44)])];
  for (const answer of answers) vi.mocked(fetchGroupChat).mockResolvedValueOnce(answer);
  const memory = { groupId: "g", sequence: 42, isRead: true };
  const { shown, heard } = follow(memory);
  await settled();
  expect(vi.mocked(fetchGroupChat).mock.calls).toEqual([["g", 42], ["g", 43], []]);
  expect([shown, heard, memory.sequence]).toEqual([[["e43", "e44"]], [], 44]);
  // The push asks for pages after 44 and then for the plain view, and both answer with 44 and 45.
  // Only 45 is above the known 44, and it is heard once though it came twice.
  vi.mocked(fetchGroupChat).mockResolvedValue(view([line(44), line(45)]));
  push("group_text_changed");
  await settled();
  expect(heard).toEqual([["e45"]]);
});

test("hidden players, faded lines, other groups and what was asked before a change of access never show", async () => {
  const faded = line(2, { expires_at: 1 });
  vi.mocked(fetchGroupChat).mockResolvedValue(view([line(1, { account_id: "tom" }), faded, line(3)]));
  // Of the three lines one is from a hidden account and one has expired, which leaves e3.
  const { shown, heard } = follow(nothingRead("g"), new Set(["tom"]));
  await settled();
  expect(shown).toEqual([["e3"]]);
  vi.mocked(fetchGroupChat).mockResolvedValue(view([line(9)], false, "another"));
  push("group_text_changed");
  await settled();
  expect(shown).toHaveLength(1);

  // Holds the answer back, so that the access changes while the read is still under way.
  let answer = (_: GroupChatView) => {};
  vi.mocked(fetchGroupChat).mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  push("group_text_changed");
  // The change empties the list at once. Its own read has to wait, as one is still running.
  push("group_text_access_changed");
  vi.mocked(fetchGroupChat).mockResolvedValue(view([line(4)]));
  answer(view([line(3)]));
  await settled();
  // The late e3 is dropped, the waiting read shows e4, and nothing is heard because the memory was
  // emptied.
  expect([shown.slice(1), heard]).toEqual([[[], ["e4"]], []]);
});

test("a ping that the server keeps shows once, and one that it does not keep stays in its place", () => {
  // No sequence, but the id still comes from the number, so both copies of ping(3) are "e3".
  const ping = (at: number) => line(at, { sequence: undefined, ping: true });
  const shown = withPings([line(1), ping(3)], [ping(2), ping(3)]);
  expect(shown.map(({ at }) => at)).toEqual([1, 2, 3]);
});
