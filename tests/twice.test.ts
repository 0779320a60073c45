/*
 * Plays a client against a server world over a delayed line, and checks that two presses yield
 * exactly one accepted command. Commands and snapshots share one queue, 80 ms each way. A faked
 * clock moves in steps of 10 ms, so each case runs the same way every time.
 */
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { accept } from "@brindova/main/harbour/scene/accept";
import { pressUse } from "@brindova/main/harbour/scene/atHand";
import { playAlone } from "@brindova/main/harbour/scene/testing/world";
import type { Snapshot } from "@brindova/protocol/messages";
import { HEAD_START } from "@brindova/server/subjects/headStart";
import { SUBJECTS } from "@brindova/server/subjects/index";
import { act, emptyWorld, join } from "@brindova/server/testing/worlds";
import { snapshotFor } from "@brindova/server/world/view";
import { afterEach, expect, test, vi } from "vitest";

/** Each way. */
const LINE_MS = 80;

afterEach(() => void vi.useRealTimers());

test.each([
  ["a boat", "coastal-skiff", 130],
  ["a House", "world-cabin", 130],
  ["a House, after the first has led in", "world-cabin", 300],
  ["a cave", "tunnel-entrance", 130],
])("two quick presses of E at %s lead there once, and no refusal hides it", (_, kind, gapMs) => {
  vi.useFakeTimers({ toFake: ["Date", "performance"] });
  const world = emptyWorld([...SUBJECTS, HEAD_START]);
  const me = join(world, "mara");
  const look = () => structuredClone(snapshotFor(world, me)) as Snapshot;
  const [cave] = SEA_CAVE_ENTRANCES;
  if (kind === "tunnel-entrance") me.record.position = { x: cave.x, y: cave.y + 50 };
  const target = look().game.targets.find(({ id }) => id.startsWith(kind))!;
  me.record.position = { x: target.x, y: target.y + 18 };
  const { state, model } = playAlone(look());
  const line: { at: number; run(): void }[] = [];
  const send = (run: () => void) => line.push({ at: Date.now() + LINE_MS, run });
  const answers: string[] = [];
  model.interact = (command, payload) => {
    send(() => answers.push(act(world, me, command, payload).status));
    return true;
  };
  for (let ms = 0; ms <= 900; ms += 10) {
    // A gap must be a multiple of 10 and at most 900, or the second press never happens. At 130
    // the client has not yet seen the result: the command runs at 80, the next snapshot leaves at
    // 160 and arrives at 240, before a press at 300.
    if (ms === 0 || ms === gapMs) pressUse(state);
    vi.advanceTimersByTime(10);
    // All entries wait equally long, so the head is the oldest; on an empty queue the comparison
    // with undefined is false and ends the loop.
    while (line[0]?.at <= Date.now()) line.shift()?.run();
    if (ms % 50 === 0) world.advance(50);
    if (ms % 100 !== 50) continue;
    const snapshot = look();
    send(() => {
      model.snapshot = snapshot;
      accept(state, snapshot, performance.now());
    });
  }
  expect(answers).toEqual(["ok"]);
});
