/*
 * Plays out hunts in steps of 0.05 seconds and checks what the game publishes after each one. The
 * helper feeds it one wolf and a prey that stands still, and collects changes of state and new
 * events. A test can hand the same game back to the helper, which then carries on from where the
 * last call stopped.
 */
import { expect, test } from "vitest";
import { Hunt, type HuntState, type PredatorEvent } from "./Hunt";

const WOLF = {
  id: "pred:wolf",
  species: "wolf",
  tier: "adult",
  name: "Wolf",
  model: "wolf",
  scale: 1,
  x: 0,
  z: 0,
  resolve: 3,
  maxResolve: 3,
  speedMps: 10,
  aggroM: 16,
  retreated: false,
};

/** Lets the hunt go on for a while; answers what the page is told and how the wolf is seen. */
function hunt(seconds: number, { wolf = WOLF, prey = { x: 0, z: 12 }, game = new Hunt() } = {}) {
  const events: PredatorEvent[] = [];
  const states: HuntState[] = [];
  let last = { x: wolf.x, z: wolf.z };
  for (let passed = 0; passed < seconds; passed += 0.05) {
    game.pass([wolf], prey, 0.05);
    const [{ state, x, z }] = game.hunters;
    last = { x, z };
    // The game holds on to its latest event between passes, so only a different object counts as a
    // new one.
    if (game.event && game.event !== events.at(-1)) events.push(game.event);
    if (states.at(-1) !== state) states.push(state);
  }
  return { game, events, states, last };
}

test("a predator rears up before every leap, and whoever stays yields after three", () => {
  // The leaps land after about 2.4, 6 and 9.7 seconds, which leaves time for the last rest of 2.2
  // to end.
  const { events, states } = hunt(14);
  expect(states.slice(0, 5)).toEqual(["stalk", "windup", "lunge", "rest", "stalk"]);
  expect(events.map(({ kind, footing }) => [kind, footing])).toEqual([
    ["lunge", 2],
    ["lunge", 1],
    ["player_yield", 0],
  ]);
  // Away from the wolf, which then lets go.
  expect(events[2].retreatDz).toBeCloseTo(14);
  expect(states.at(-1)).toBe("");
});

test.each([
  ["is far away", { prey: { x: 0, z: 17 } }],
  ["faces one that has retreated", { wolf: { ...WOLF, retreated: true } }],
])("nobody is hunted who %s", (_, given) => {
  expect(hunt(6, given)).toMatchObject({ events: [], states: [""] });
});

test("a push in time spares one the leap, whoever pushed", () => {
  // Rearing up starts after about 1 second and lasts 0.95, so 1.2 stops within it.
  const { game, states } = hunt(1.2);
  expect(states.at(-1)).toBe("windup");
  game.repel(WOLF.id);
  expect(hunt(1, { game })).toMatchObject({ events: [], states: ["flee"] });
  hunt(3, { game });
  // A drop in resolve is enough to set off the flight, without a call to repel.
  expect(hunt(0.5, { game, wolf: { ...WOLF, resolve: 2 } }).states).toEqual(["flee"]);
});

test("it runs around a tree that stands between", () => {
  const tree = { x: 0.2, z: 5, r: 0.5 };
  const game = new Hunt();
  for (let passed = 0; passed < 2; passed += 0.05) {
    game.pass([WOLF], { x: 0, z: 12 }, 0.05, [tree]);
    const [{ x, z }] = game.hunters;
    expect(Math.hypot(x - tree.x, z - tree.z)).toBeGreaterThan(tree.r + 0.59);
  }
  expect(game.hunters[0].z).toBeGreaterThan(8);
});

test("whoever outruns it is left alone, and it goes home", () => {
  const { game, last } = hunt(0.6);
  expect(last.z).toBeGreaterThan(3);
  // 40 m from the den is past the leash of 16 * 1.7 = 27.2 m.
  expect(hunt(5, { game, prey: { x: 0, z: 40 } }).last.z).toBeCloseTo(0);
});
