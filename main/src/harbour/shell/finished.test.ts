import type { GameState } from "@brindova/protocol/gameState";
import { busySnapshot, uuid } from "@brindova/protocol/testing/snapshots";
import { expect, test } from "vitest";
import { finishedAfter } from "./finished";

const ME = uuid(1);
const EVA = uuid(2);
const VINE = { id: "crossing-0", label: "Vine", x: 0, y: 0, action: "SKYVINE_CROSSING" };

/** The player and Eva on an expedition. */
function garden(changes: Partial<GameState> = {}, reason = "", serial = 1): GameState {
  const { game } = busySnapshot();
  const [crew] = game.flotillas;
  const [member] = crew.members;
  const members = [ME, EVA].map((accountId) => ({
    ...member,
    accountId,
    characterName: accountId === EVA ? "Eva" : "Mira",
  }));
  const effect = { serial, at: 0, bay: -1, kind: "crossing", reason } as const;
  return {
    ...game,
    now: 0,
    you: { ...game.you, id: ME, flotillaId: crew.id },
    flotillas: [{ ...crew, members }],
    activities: [],
    targets: [],
    encounter: { ...game.encounter!, effect },
    ...changes,
  };
}

const powered = (...givers: string[]) =>
  givers.length > 0
    ? [{ targetId: VINE.id, status: "channeling", sources: givers.map((controllerId) => ({ controllerId })) }]
    : [];

const after = (before: GameState, game: GameState, used: string | null = null) =>
  finishedAfter(
    { snapshot: { ...busySnapshot(), game: before }, selected: VINE.id, used, finished: null },
    game,
  );

test.each([
  ["a friend by hand", "Eva · The vine grows.", [], null, { by: "Eva" }],
  [
    "a friend by hand, while the player worked there too",
    "Eva · The vine grows.",
    [],
    VINE.id,
    { by: "Eva" },
  ],
  ["a friend's heart", "The vine grows.", [EVA], null, { by: "Eva" }],
  ["somebody of whom nothing is told", "", [], null, { by: undefined }],
  ["the player", "The vine grows.", [], VINE.id, null],
  ["the player together with a friend", "The vine grows.", [ME, EVA], VINE.id, null],
])("a chosen thing that was finished by %s", (_, reason, givers, used, told) => {
  const before = garden({ targets: [VINE], activities: powered(...givers) as never });
  const finished = after(before, garden({}, reason, 2), used);
  if (told) expect(finished).toMatchObject({ target: VINE, ...told });
  else expect(finished).toBeNull();
});

test("its card stays for five seconds, unless the player chooses something else or goes away", () => {
  const finished = { target: VINE, at: 0 };
  const kept = (now: number, selected: string | null = null, game = garden({ now })) =>
    finishedAfter({ snapshot: { ...busySnapshot(), game: garden() }, selected, used: null, finished }, game);
  expect([kept(4900), kept(5000), kept(1000, "seed-0")]).toEqual([finished, null, null]);
  expect(kept(1000, null, garden({ encounter: undefined }))).toBeNull();
  const { encounter } = garden();
  expect(kept(1000, null, garden({ encounter: { ...encounter!, closed: true } }))).toBeNull();
});
