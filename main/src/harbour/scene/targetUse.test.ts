/*
 * Checks what a tap on a target leads to: a command sent, a word said, or neither. Most tests
 * build a snapshot, give it to `playAlone`, call `useTarget` once or more and compare the `sent`
 * and `said` lists. Where a second tap matters, the tests write the interaction into the snapshot
 * themselves, as the server's answer would, so the world must go on reading that same object.
 * Patience and rest periods are reached by shifting `begun`, resetting a deadline or mocking
 * `performance.now()`, never by waiting.
 */
import type { GameTarget } from "@brindova/protocol/gameState";
import { expect, test, vi } from "vitest";
import { SHORE, shoreSnapshot } from "../../scene/testing/shore";
import { accept } from "./accept";
import { pressUse } from "./atHand";
import { welcomeThroughPortal } from "./cues";
import { useTarget } from "./targetUse";
import { playAlone, targetAt } from "./testing/world";

const start = (id: string) => ["INTERACT_START", { target_id: id }];
/**
 * A `destination` sends the tap to `sail` ahead of any reach check, so it counts as settled even
 * from 900 units away.
 */
const gate = { destination: "HARBOUR", action: "ROUTE" } as const;

// biome-ignore format: a use a line
const USES: readonly [name: string, target: GameTarget, result: { sent?: unknown; said?: string; used: boolean }][] = [
  ["a thing at hand",            targetAt(20, { id: "bench:1" }),                                { sent: start("bench:1"), used: true }],
  ["a thing out of reach",       targetAt(400, { id: "bench:1" }),                               { used: false }],
  ["a door",                     targetAt(20, { id: "world-cabin:1", action: "ENTER" }),         { used: false }],
  ["a thing that asks for power", targetAt(20, { id: "relay:1", power: "Gale" }),                { used: false }],
  ["a cave",                     targetAt(20, { id: "tunnel-entrance:a", action: "ENTER_MAZE" }), { sent: ["MAZE_ENTER", { entrance_id: "a" }], used: true }],
  ["a passage far off",          targetAt(900, { id: "gate", ...gate }),                         { said: "Sail closer to this passage, then tap it to travel.", used: true }],
  ["a nibbler without a trail",  targetAt(900, { id: "maze-critter:7", action: "MAZE_SWAT" }),   { said: "Follow the trail past the cairns to swat the nibbler.", used: true }],
];

test.each(USES)("using %s", (_, target, { sent, said, used }) => {
  const snapshot = shoreSnapshot({ game: { targets: [target] } });
  // Without a skiff, `sail` measures from the crew's flotilla, so it has to lie at the shore too.
  Object.assign(snapshot.game.flotillas[0], SHORE);
  const world = playAlone(snapshot);
  expect(useTarget(world.state, target)).toBe(used);
  // A row without `sent` or `said` demands an empty list, so an unsettled tap must also be a
  // silent one.
  expect(world.sent).toEqual(sent ? [sent] : []);
  expect(world.said).toEqual(said ? [said] : []);
});

test("whoever begins to gather on the way elsewhere stays there", () => {
  const tree = targetAt(20, { id: "tree", action: "SALVAGE" });
  const { state } = playAlone(shoreSnapshot({ game: { targets: [tree] } }));
  // Had this path survived the press, it would lead the player 400 units east, away from the tree.
  state.walkPath = [{ x: SHORE.x + 400, y: SHORE.y }];
  pressUse(state);
  expect([state.begun?.id, state.walkPath]).toEqual([tree.id, []]);
});

test("a star diagram that was read says what it shows", () => {
  // The digit in `clue-0` picks bay 0, whose `revealed` flag decides the outcome below.
  const board = { ...targetAt(20, { id: "clue-0", action: "OBSERVE" }), label: "Star diagram" };
  const look = (revealed: boolean) => {
    const encounter = { seed: 0, band: "solo", bays: [{ revealed, revision: 1 }], effect: {} } as never;
    const { state, sent, said } = playAlone(shoreSnapshot({ game: { encounter, targets: [board] } }));
    useTarget(state, board);
    return [sent.length, ...said];
  };
  // An unread board costs one command and says nothing. Once it is read, `workControl` says the
  // stars and returns before it builds a command.
  expect(look(false)).toEqual([1]);
  expect(look(true)).toEqual([0, expect.stringMatching(/^Star diagram: \w+ → \w+/)]);
});

test("using what one is busy with ends that", () => {
  const target = targetAt(20, { id: "bench:1" });
  const interaction = { targetId: "bench:1", power: "", startedAt: 0, endsAt: 0, sources: [] };
  const { state, sent } = playAlone(shoreSnapshot({ game: { targets: [target] }, you: { interaction } }));
  // No tap of this player began the work, so `begun` does not match and no patience delays the
  // stop.
  useTarget(state, target);
  expect(sent).toEqual([["INTERACT_STOP", {}]]);
});

test("a second tap on what has only just begun does not end it", () => {
  const target = targetAt(20, { id: "construct:1" });
  const snapshot = shoreSnapshot({ game: { targets: [target] } });
  const { state, sent } = playAlone(snapshot);
  useTarget(state, target);
  Object.assign(snapshot.game.you, { interaction: { targetId: target.id, power: "CONSTRUCT" } });
  // Three seconds are more than the 1200 ms granted to ordinary things, but less than the 5000 ms
  // for ids that start with `construct:`. On a bench the same tap would stop the work.
  state.begun!.at -= 3000;
  useTarget(state, target);
  expect(sent).toEqual([start(target.id)]);
});

test("nor does whoever taps a site where the work has just begun by itself end it", () => {
  const site = targetAt(20, { id: "construct:1" });
  const { state, model, snapshot, sent } = playAlone(shoreSnapshot({ game: { targets: [site] } }));
  const interaction = { targetId: site.id, power: "CONSTRUCT", startedAt: 0, endsAt: 0, sources: [] };
  const game = { ...snapshot.game, you: { ...snapshot.game.you, interaction } };
  model.snapshot = { ...snapshot, snapshot_seq: snapshot.snapshot_seq + 1, game };
  // No tap has set `begun` here, so `accept` has to note the start. Otherwise the tap below would
  // send a stop.
  accept(state, model.snapshot, performance.now());
  useTarget(state, site);
  expect(sent).toEqual([]);
});

test.each([
  ["a quick run of taps goes on with the work", 400, 8, 0],
  ["whoever presses on without haste ends it", 800, 2, 1],
])("%s", (_, paceMs, times, ended) => {
  const target = targetAt(20, { id: "boulder" });
  const snapshot = shoreSnapshot({ game: { targets: [target] } });
  const { state, sent } = playAlone(snapshot);
  const clock = vi.spyOn(performance, "now");
  // Press 0 starts the work, so `times` counts only the taps after it. At 800 ms the tap at 1800
  // moves `begun.at` from 1000 to 1200, and the one at 2600 comes 1400 ms later, past the patience
  // of 1200. At 400 ms the gap settles at 1000 ms, so the run never ends the work.
  for (let press = 0; press <= times; press++) {
    clock.mockReturnValue(1000 + press * paceMs);
    useTarget(state, target);
    Object.assign(snapshot.game.you, { interaction: { targetId: target.id, power: "SALVAGE" } });
  }
  // Restored ahead of the assertion, so that a wrong count does not leave later tests with a
  // frozen clock.
  clock.mockRestore();
  expect(sent.filter(([kind]) => kind === "INTERACT_STOP")).toHaveLength(ended);
});

test.each([
  ["turn a mirror twice", "pav:p:round:m1", 2],
  ["open the board beside it once", "pav:p:board", 1],
])("two quick taps %s", (_, id, times) => {
  const target = targetAt(20, { id, action: "PAVILION" });
  const { state, sent } = playAlone(shoreSnapshot({ game: { targets: [target] } }));
  // The snapshot never shows an interaction, so both taps ask for a start. `askOnce` drops the
  // second unless `countsEachPress` accepts the id.
  for (let tap = 0; tap < 2; tap++) useTarget(state, target);
  expect(sent).toEqual(Array(times).fill(start(id)));
});

/**
 * `expiresAt` is compared with the server's clock, so callers count from `snapshot.game.now` and
 * not from `performance.now()`.
 */
const portalUntil = (expiresAt: number) => ({
  access: "private" as never,
  openedAt: 0,
  expiresAt,
  side: "field" as const,
  creator: "Ellis",
  angle: 0,
  approach: SHORE,
  region: "driftline",
});

test.each([
  ["a few steps away", 100, ["You went through. Both ends of this Home Portal stand here."]],
  ["far away", 4000, []],
])(
  "whoever comes out of a Home Portal %s hears of it only where it looks as if nothing had happened",
  (_, east, word) => {
    const { state, snapshot, said } = playAlone();
    const portal = portalUntil(snapshot.game.now + 60_000);
    const ends = [
      targetAt(40, { id: "home-portal:1:home", portal }),
      targetAt(east, { id: "home-portal:1:field", portal }),
    ];
    const game = { ...snapshot.game, targets: ends };
    state.model.portalArrival = {
      id: ends[0].id,
      surfaceEpoch: game.you.surfaceEpoch!,
      at: performance.now(),
    };
    // The second frame shows that the welcome is not repeated.
    for (let frame = 0; frame < 2; frame++) welcomeThroughPortal(state, game, SHORE);
    expect(said).toEqual(word);
  },
);

test("a Home Portal is crossed once, and says when it has closed", () => {
  const { state, sent, said, snapshot } = playAlone();
  const portal = portalUntil(snapshot.game.now + 60_000);
  const target = targetAt(0, { id: "home-portal:1", portal });
  useTarget(state, target);
  // This falls within the 360 ms rest after a crossing: it counts as settled, but sends nothing.
  useTarget(state, target);
  expect(sent).toEqual([start("home-portal:1")]);
  // Ends the rest at once. Otherwise the next tap would return before the expiry is looked at.
  state.portalInputUntil = 0;
  // An expiry equal to the present moment already counts as closed.
  useTarget(state, { ...target, portal: { ...portal, expiresAt: snapshot.game.now } });
  expect(said).toEqual(["This Home Portal has closed."]);
});
