import { GARDEN_CLUE_TEXTS } from "@brindova/content/expeditions/hanging-garden";
import { expect, test } from "vitest";
import { followPuzzles, type Patience, stuckAt } from "./patience";

type Step = readonly [
  second: number,
  revisions: readonly number[],
  serial: number,
  kind: string,
  bay?: number,
];

// biome-ignore format: a row a line
test.each<[string, Step[], boolean[]]>([
  ["one wrong star",                       [[0, [1, 1], 1, "beat"], [1, [1, 1], 2, "miss", 0]],                                [false, false]],
  ["the same wrong star, seen twice",      [[0, [1, 1], 1, "beat"], [1, [1, 1], 2, "miss", 0], [2, [1, 1], 2, "miss", 0]],     [false, false]],
  ["two wrong stars, at that bay only",    [[0, [1, 1], 1, "beat"], [1, [1, 1], 2, "miss", 0], [2, [1, 1], 3, "miss", 0]],     [true, false]],
  ["a right star after two wrong ones",    [[0, [1, 1], 1, "beat"], [1, [1, 1], 2, "miss", 0], [2, [1, 1], 3, "miss", 0], [3, [2, 1], 4, "beat", 0]], [false, false]],
  ["a long time without a step, not where a friend goes on", [[0, [1, 1], 1, "beat"], [30, [1, 2], 2, "beat", 1], [41, [1, 2], 2, "beat", 1]], [true, false]],
  ["two wrong beds",                       [[0, [], 1, "reveal"], [1, [], 2, "miss"], [2, [], 3, "miss"]],                     [true]],
  ["a long time at the relief",            [[0, [], 1, "crossing"], [30, [], 2, "reveal"], [41, [], 3, "reveal"]],             [true]],
  ["a vine that grew after them",          [[0, [], 1, "reveal"], [1, [], 2, "miss"], [2, [], 3, "miss"], [3, [], 4, "crossing"]], [false]],
])("who is stuck after %s", (_, steps, stuck) => {
  let patience: Patience | null = null;
  for (const [second, revisions, serial, kind, bay = -1] of steps) {
    const effect = { serial, kind, bay, at: 0, reason: "" } as never;
    const bays = revisions.map((revision) => ({ revision }));
    patience = followPuzzles(patience, { id: "hall", bays, effect }, second * 1000);
  }
  const [now] = steps.at(-1)!;
  expect(stuckAt(patience!, now * 1000)).toEqual(stuck);
});

test("a crew that has read the relief is shown its beds, whatever happens next", () => {
  const happen = (last: Patience | null, serial: number, reason: string) =>
    followPuzzles(last, { id: "garden", bays: [], effect: { serial, kind: "reveal", reason } as never }, 0);
  const arrived = happen(null, 1, "");
  const read = happen(arrived, 2, GARDEN_CLUE_TEXTS[1]);
  expect([arrived, read, happen(read, 3, "A vine grows.")].map((one) => stuckAt(one, 0))).toEqual([
    [false],
    [true],
    [true],
  ]);
});
