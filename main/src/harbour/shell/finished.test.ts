/*
 * Checks who is named when a chosen thing is gone, and how long its card lasts. Each row of the
 * table lays its changes over the same expedition, once for the state before and once for the
 * state after, and hands both to finishedAfter. The second test starts from a card that is already
 * there.
 */
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import { busySnapshot, uuid } from "@brindova/protocol/testing/snapshots";
import { expect, test } from "vitest";
import { finishedAfter } from "./finished";

const ME = uuid(1);
const EVA = uuid(2);
const VINE = { id: "crossing-0", label: "Vine", x: 0, y: 0, action: "SKYVINE_CROSSING" };

/** The player and Eva on an expedition. */
function garden(changes: Partial<GameState> = {}): GameState {
  const { game } = busySnapshot();
  const [crew] = game.flotillas;
  const [member] = crew.members;
  // Both are copies of the first crew member with their own id and name, so that Eva can be found
  // among the crewmates.
  const members = [ME, EVA].map((accountId) => ({
    ...member,
    accountId,
    characterName: accountId === EVA ? "Eva" : "Mira",
  }));
  return {
    ...game,
    now: 5000,
    you: { ...game.you, id: ME, flotillaId: crew.id, interaction: undefined },
    flotillas: [{ ...crew, members }],
    activities: [],
    targets: [],
    encounter: { ...game.encounter!, vessels: [] },
    ...changes,
  };
}

const powered = (...givers: string[]) =>
  [
    { targetId: VINE.id, status: "channeling", sources: givers.map((controllerId) => ({ controllerId })) },
  ] as never;
/**
 * The world's time is 5000. Work that ends at 9000 is still going on, so Eva was quicker; work
 * that ends at 5000 lies within the allowed 5150 and counts as the player's own.
 */
const ownWork = (endsAt: number) => {
  const { you } = garden();
  return {
    you: { ...you, interaction: { targetId: VINE.id, power: "By hand", startedAt: 0, endsAt, sources: [] } },
  };
};
/**
 * Vessel 0 is the thing seed-0. Once it lies in a bed it has no carrier, so whoever planted it is
 * found in the state before.
 */
const seed = (carrier: string | null, bedId: string | null = null) => ({
  encounter: { ...garden().encounter!, vessels: [{ index: 0, carrier, planted: bedId !== null, bedId }] },
});
const thing = (id: string) => ({ ...VINE, id });

// biome-ignore format: a row a line
test.each<[string, GameTarget, Partial<GameState>, Partial<GameState>, boolean, object | null]>([
  ["a friend who worked there",                  VINE, {}, {}, true, { by: "Eva" }],
  ["a friend who was quicker than the player",   VINE, ownWork(9000), {}, true, { by: "Eva" }],
  ["the player, before a friend was done",       VINE, ownWork(5000), {}, true, null],
  ["a friend's heart",                           VINE, { activities: powered(EVA) }, {}, false, { by: "Eva" }],
  ["the player together with a friend",          VINE, { activities: powered(ME, EVA) }, {}, false, null],
  ["a friend who carries it",                    thing("seed-0"), seed(null), seed(EVA), false, { by: "Eva" }],
  ["a friend who planted there",                 thing("plant-bed-1"), seed(EVA), seed(null, "bed-1"), false, { by: "Eva" }],
])("a chosen thing that was finished by %s", (_, target, before, now, isEvaAtWork, told) => {
  const snapshot = busySnapshot();
  const [entity] = snapshot.entities;
  // At 20 units she is within the 48 that count as working there. At 900 she is not, so those rows
  // must find her by power or vessel.
  const eva = { ...entity, id: EVA, x: isEvaAtWork ? 20 : 900, y: 0, pose: "operate" as const };
  // The thing is missing from the later targets, which makes it finished. As the player has used
  // it, an unknown doer gives null and not a card without a name.
  const finished = finishedAfter(
    {
      snapshot: { ...snapshot, entities: [eva], game: garden({ targets: [target], ...before }) },
      selected: target.id,
      used: target.id,
      finished: null,
    },
    garden(now),
  );
  if (told) expect(finished).toMatchObject({ target, ...told });
  else expect(finished).toBeNull();
});

test("its card stays for five seconds, unless the player chooses something else or goes away", () => {
  const finished = { target: VINE, at: 0 };
  const kept = (now: number, selected: string | null = null, game = garden({ now })) =>
    finishedAfter({ snapshot: { ...busySnapshot(), game: garden() }, selected, used: null, finished }, game);
  // The card is from 0: at 4900 it stays, at exactly 5000 it is over, and choosing something else
  // ends it at 1000 already.
  expect([kept(4900), kept(5000), kept(1000, "seed-0")]).toEqual([finished, null, null]);
  expect(kept(1000, null, garden({ encounter: undefined }))).toBeNull();
  const { encounter } = garden();
  expect(kept(1000, null, garden({ encounter: { ...encounter!, closed: true } }))).toBeNull();
});
