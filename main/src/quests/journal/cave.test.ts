/*
 * Checks which sea cave a story leads to, for a player alone and for a Group. Places are taken
 * from the real entrances, so moving those can change the outcome here.
 */
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { expect, test } from "vitest";
import { caveOfGroup, caveToFind } from "./cave";

/**
 * Taken by position: the order of the entrances matters, as a Group falls back on the first of its
 * neighbourhood.
 */
const [driftline, gullsreach, burrows, grotto] = SEA_CAVE_ENTRANCES;
/**
 * A point on the line between two caves: 0 is driftline, 1 is burrows, and 0.95 is almost at the
 * mouth of burrows.
 */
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

test("friends of one Group are led to the same cave, from wherever each of them sets out, and after whoever went in", () => {
  const mate = (place: { x: number; y: number }, isSeen: boolean) => [{ id: "ben", place, isSeen }];
  for (const place of [driftline, gullsreach, burrows, between(0.6)]) {
    expect(caveOfGroup(place, mate(gullsreach, true)), "a mate who only passes by").toBe(driftline);
    expect(caveOfGroup(place, mate(gullsreach, false)), "a mate who has gone in").toBe(gullsreach);
  }
  // Gullsreach is no part of the neighbourhood of grotto, so a mate inside it does not count.
  expect(caveOfGroup(grotto, mate(gullsreach, false)), "too far to follow").toBe(grotto);
});
