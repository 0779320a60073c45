import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { expect, test } from "vitest";
import { caveToFind } from "./cave";

const [driftline, , burrows, grotto] = SEA_CAVE_ENTRANCES;
const between = (share: number) => ({
  x: driftline.x + (burrows.x - driftline.x) * share,
  y: driftline.y + (burrows.y - driftline.y) * share,
});

test.each([
  ["nothing was looked for yet", null, between(0.4), driftline],
  ["another comes nearer on the way", driftline, between(0.7), driftline],
  ["one stands at another's mouth", driftline, between(0.95), burrows],
  ["one has travelled elsewhere", driftline, { x: grotto.x + 500, y: grotto.y }, grotto],
])("when %s, a story leads to the right cave", (_, held, player, cave) => {
  expect(caveToFind(held, player)).toBe(cave);
});
