/*
 * Checks what the use key, a named button, the choice of a next target and a try at steering do in
 * small made-up worlds: on the shore, in caves and houses, at sea and in the Observatory.
 * `shoreSnapshot` builds the game and `playAlone` a scene around it, whose actions land in `sent`
 * and whose hints land in `said`; the expectations compare these lists. `playFrames` also gives
 * `run`, for the case that depends on frames going by. What was chosen or begun lives in the model
 * and the state, so cases about repeated presses keep one world through them.
 */
import { observatoryFixture } from "@brindova/content/expeditions/observatory";
import { cellCenter } from "@brindova/content/world-geography/tiles";
import type { GameTarget } from "@brindova/protocol/gameState";
import { expect, test, vi } from "vitest";
import { SHORE, shoreSnapshot } from "../../scene/testing/shore";
import { explainHelm, pressNamed, pressUse, selectNext } from "./atHand";
import { pressKey } from "./keys";
import { nextInHall, workAtHand } from "./nextInHall";
import { playAlone, playFrames, targetAt } from "./testing/world";

/**
 * A lever that nobody has touched. Cases spread it and set only the times they are about, so the
 * shared object itself has to stay as it is.
 */
const LEVER = {
  operated: false,
  revision: 0,
  operator: null,
  leaseUntil: 0,
  latchUntil: 0,
  holdAt: 0,
  bypassAt: 0,
};

/**
 * `sent` holds pairs of an action and its payload. Compared with `toEqual`, this pair also rules
 * out that a power or a source went along.
 */
const start = (id: string) => ["INTERACT_START", { target_id: id }];

test("the use key passes over what only a panel works at, and what is a step too far away", () => {
  const chart = targetAt(20, { id: "chart:1", action: "CHART" });
  const bell = targetAt(60, { id: "bell:1", action: "RECOVER" });
  // Both nearer targets have to lose: the chart at 20 by its action, the bell at 60 by its
  // distance. The bench is farther off at 90 and still in reach, so one distance does not fit all
  // targets.
  const bench = targetAt(90, { id: "bench:1" });
  const { state, sent } = playAlone(shoreSnapshot({ game: { targets: [chart, bell, bench] } }));
  pressUse(state);
  expect(sent).toEqual([start("bench:1")]);
});

test("a button that names something a few steps away leads there", () => {
  const { state, sent } = playAlone(
    shoreSnapshot({ game: { targets: [targetAt(200, { id: "bench:away" })] } }),
  );
  pressNamed(state, "bench:away");
  // Nothing is sent yet. The goal keeps the id in the field that is read on arrival, and the path
  // shows that the walk has begun.
  expect([sent, state.goal]).toEqual([[], { pendingActivateId: "bench:away" }]);
  expect(state.walkPath).not.toEqual([]);
});

test.each([
  ["what the player chose", { selectedTarget: "bench:far" }, "bench:far"],
  ["where they are led", { guidedTo: "bench:far" }, "bench:far"],
  ["what they look for", { resourceFocusId: "bench:far" }, "bench:far"],
  ["where they are led, while that is too far away", { guidedTo: "bench:away" }, "bench:near"],
  ["what is near", {}, "bench:near"],
])("the use key means %s", (_, wish, id) => {
  // By distance alone `bench:near` would win each time. `bench:far` at 90 is in reach and needs a
  // wish that names it, while a wish for `bench:away` at 400 falls back to the near one.
  const targets = [
    targetAt(20, { id: "bench:near" }),
    targetAt(90, { id: "bench:far" }),
    targetAt(400, { id: "bench:away" }),
  ];
  const { state, sent, model } = playAlone(shoreSnapshot({ game: { targets } }));
  // The wish is laid on the model just before the press. All else is the same in each row, so this
  // one field makes the difference.
  Object.assign(model, wish);
  pressUse(state);
  expect(sent).toEqual([start(id)]);
});

test.each([
  ["their own", 5, "construct:own"],
  ["a friend's, where they have nothing for their own", 0, "construct:friends"],
])("whoever builds beside a friend works with the use key at %s", (_, Vurozore, id) => {
  const targets = [targetAt(20, { id: "construct:friends" }), targetAt(60, { id: "construct:own" })];
  const { you } = shoreSnapshot().game;
  const site = {
    paid: { Vurozore: 0, Vudadorov: 0 },
    required: { Vurozore: 9, Shorestone: 0, Vudadorov: 0 },
  };
  // Only the player's own site is listed, and it still wants 9 Vurozore. With 5 in hand they can
  // add to it, so it wins at 60 over the friend's at 20. With 0 they have nothing to bring, and
  // the friend's is used.
  const worldStructures = [{ ...site, id: "own", ownerId: you.id, complete: false, buildTimeMs: 9 } as never];
  const inventory = { Vurozore, Vudadorov: 0, Stamp: 0 };
  const game = { targets, worldStructures, you: { ...you, inventory } };
  const { state, sent } = playAlone(shoreSnapshot({ game }));
  pressUse(state);
  expect(sent).toEqual([start(id)]);
});

test("at a charged lever the use key opens the bypass that the tip names, and not the ratchet close by", () => {
  const { stations } = observatoryFixture(0, "solo");
  const lever = { operated: false, revision: 0, operator: null, leaseUntil: 0, bypassAt: 0 };
  // The hold and the latch are set while `bypassAt` is still 0, so opening the bypass is the step
  // that comes next.
  const charged = { ...lever, holdAt: 1, latchUntil: 2 };
  const encounter = {
    seed: 0,
    band: "solo",
    closed: false,
    effect: {},
    bays: [{ ...charged, revealed: true, ordered: true, fitted: false, carrier: null }],
    finale: { ...lever, holdAt: 0 },
  } as never;
  const targets = ["ratchet-0", "bypass-0"].map((id) => {
    const { label, action, cell } = stations.find((station) => station.id === id)!;
    return { id, label, action, ...cellCenter(cell) };
  });
  const [ratchet, bypass] = targets;
  // A quarter of the way from the ratchet to the bypass. Were the two 80 apart, the player would
  // stand 20 from the ratchet and 60 from the bypass, so choosing by distance would fail here.
  const at = { x: ratchet.x + (bypass.x - ratchet.x) / 4, y: ratchet.y + (bypass.y - ratchet.y) / 4 };
  const { state, sent } = playAlone(shoreSnapshot({ game: { encounter, targets }, at }));
  pressUse(state);
  expect(sent).toMatchObject([["OBSERVATORY_CONTROL", { target_id: "bypass-0" }]]);
});

test("whoever has driven creatures off beside the stairs leaves a labyrinth only when they mean it", () => {
  const exit = targetAt(20, { id: "maze-exit", action: "MAZE_INTERACT" });
  const creature = targetAt(50, { id: "maze-critter:1", action: "MAZE_SWAT" });
  const inCave = (claimed: boolean, ...targets: GameTarget[]) => {
    const tunnelMaze = { runId: "run", vault: { claimed }, critters: [], seals: [], chalkMarks: [] } as never;
    return playAlone(shoreSnapshot({ game: { tunnelMaze, targets } }));
  };
  // Plays one row of presses, at the given milliseconds, in a fresh cave, and answers how many
  // actions were sent. The fresh state keeps a question left open in one row from being confirmed
  // by the next.
  const pressAt = (claimed: boolean, ...times: number[]) => {
    const { state, sent } = inCave(claimed, exit);
    // The clock stands still at the value last given, so a press can come exactly 500 or 9000 ms
    // after the first without any waiting.
    const clock = vi.spyOn(performance, "now");
    for (const time of times) {
      clock.mockReturnValue(time);
      pressUse(state);
    }
    clock.mockRestore();
    return sent.length;
  };
  // The first press only asks. Presses 500, 1000 and 1500 ms after it confirm nothing, as the
  // three rows together show: 2000 ms is time enough to have read the question, and 9000 ms is too
  // late to answer it.
  expect(pressAt(false, 0, 500, 1000, 1500), "in haste").toBe(0);
  expect(pressAt(false, 0, 9000), "long after the question").toBe(0);
  expect(pressAt(false, 0, 2000), "once it was read").toBe(1);
  // Five presses 1500 ms apart send one action and not two, so the presses that follow the
  // confirmed one do not leave again.
  expect(pressAt(false, 0, 1500, 3000, 4500, 6000), "again and again").toBe(1);
  // With the vault claimed there is no question, and the very first press is sent.
  expect(pressAt(true, 0), "with the strongbox").toBe(1);

  // The exit is 20 away and the creature 50, so this holds only if a creature goes before the
  // stairs. The clock has been restored by now and runs as usual.
  const fight = inCave(false, exit, creature);
  pressUse(fight.state);
  expect(fight.sent, "the stairs are nearer than the creature").toMatchObject([["MAZE_SWAT_CRITTER", {}]]);
});

test("whoever goes on pressing when they have come out of a labyrinth goes into no other one, and gathers", () => {
  const cave = targetAt(20, { id: "tunnel-entrance:a", action: "ENTER_MAZE" });
  const tree = targetAt(30, { id: "tree", action: "SALVAGE" });
  const { state, snapshot, sent, run } = playFrames(shoreSnapshot({ game: { targets: [cave, tree] } }));
  const clock = vi.spyOn(performance, "now");
  const pressAt = (now: number) => {
    clock.mockReturnValue(now);
    pressUse(state);
    // Empties the list and answers the name of the first action in it, or undefined if there was
    // none. Without the emptying, an earlier action would be taken for the answer to a later
    // press.
    return sent.splice(0)[0]?.[0];
  };
  // The last snapshot gets a labyrinth that the current one does not have, so the next frame finds
  // that the player has just come out.
  state.lastSnapshot = { ...snapshot, game: { ...snapshot.game, tunnelMaze: {} as never } };
  clock.mockReturnValue(1000);
  run(1);
  // No frame has run since the one at 1000, so the 4000 ms on the clock do not open the cave yet.
  // The press goes to the tree at 30 and not to the cave at 20.
  expect(pressAt(5000), "the first frame outside takes long").toBe("INTERACT_START");
  clock.mockReturnValue(6000);
  run(1);
  // The presses come 900 ms apart. The last is already 2700 ms after the frame at 6000, and still
  // none of them enters: whoever goes on pressing keeps the cave shut.
  expect([6900, 7800, 8700].map(pressAt)).not.toContain("MAZE_ENTER");
  clock.mockReturnValue(12_000);
  // This key was struck at 9600, 900 ms after the press before it, but is handled only at 12,000.
  // Whatever it sends stays in the list until the next `pressAt` reads it, so the expectation
  // below covers both presses.
  pressKey(state, { code: "KeyE", key: "e", timeStamp: 9600 } as KeyboardEvent);
  expect(pressAt(12_000), "the page was busy").not.toBe("MAZE_ENTER");
  // A pause of 1100 ms, against the 900 ms above, is enough for the key to mean the cave again.
  expect(pressAt(13_100)).toBe("MAZE_ENTER");
  clock.mockRestore();
});

/** The Observatory for one player, whose first bay wants its lever. */
const aloneAt = (lever: object) =>
  ({
    seed: 0,
    band: "solo",
    closed: false,
    effect: {},
    bays: [{ ...lever, revealed: true, ordered: true, fitted: false, carrier: null }],
    finale: LEVER,
  }) as never;

test("the use key leads into the Observatory, and not out again before all is done", () => {
  const pressAt = (id: string) => {
    const station = observatoryFixture(0, "solo").stations.find((one) => one.id === id)!;
    // The player is put right on the station, so distance cannot be the reason why a press does
    // nothing.
    const target = { ...station, ...cellCenter(station.cell) };
    const game = { encounter: aloneAt(LEVER), targets: [target] };
    const { state, sent } = playAlone(shoreSnapshot({ game, at: target }));
    pressUse(state);
    return [sent, state.walkPath];
  };
  expect(pressAt("observatory-door")).toEqual([[start("observatory-door")], []]);
  // The only bay is not fitted yet. The exit is therefore passed over altogether: no action, and
  // no walk towards it either.
  expect(pressAt("observatory-exit")).toEqual([[], []]);
});

test("at a lever the use key never undoes what was done there", () => {
  const now = Date.now();
  // The ages hang on one `now`, which the game is given too: the hold began 5000 ms ago and the
  // latch lasts another 9000 ms.
  const charged = { ...LEVER, holdAt: now - 5000, latchUntil: now + 9000 };
  // `at` is the station on which the player stands, and `before` one that they have already chosen
  // and begun to work at. Answers the first target that was used, or undefined, together with the
  // hints.
  const press = (lever: object, before?: string, at = "release-0") => {
    const targets = observatoryFixture(0, "solo")
      .stations.filter(({ id }) => ["ratchet-0", "bypass-0", "release-0"].includes(id))
      .map(({ id, label, action, cell }) => ({ id, label, action, ...cellCenter(cell) }));
    const { x, y } = targets.find(({ id }) => id === at)!;
    const { state, sent, said, model } = playAlone(
      shoreSnapshot({ game: { encounter: aloneAt(lever), targets, now }, at: { x, y } }),
    );
    if (before) {
      model.selectedTarget = before;
      state.begun = { id: before, at: 0 };
    }
    pressUse(state);
    const used = sent.map(([, payload]) => (payload as { target_id: string }).target_id);
    return [used[0], said];
  };
  const opened = { ...charged, bypassAt: now };
  const early = [undefined, [expect.stringMatching(/^Synchronising/)]];
  // The bypass was opened at this very moment. At the brake nothing is sent and the hint speaks of
  // synchronising, whether or not the brake had been chosen and begun before.
  expect([press(opened), press(opened, "release-0")], "early at the brake").toEqual([early, early]);
  const atBrake = (sinceMs: number) => press({ ...opened, bypassAt: now - sinceMs });
  // The brake is used 3000 ms after the opening and also after 5300 ms: being late does not hold
  // the press back.
  expect([atBrake(3000), atBrake(5300)], "in time, and late").toEqual([
    ["release-0", []],
    ["release-0", []],
  ]);
  // The player stands on the ratchet and has both chosen and begun it, which all speaks for using
  // it again. The press must still send nothing, and only point to the bypass.
  expect(press(charged, "ratchet-0", "ratchet-0"), "at the ratchet that was clicked").toEqual([
    undefined,
    [expect.stringMatching(/open bypass$/)],
  ]);
});

test("the use key goes on from the chosen machine to each next one", () => {
  const now = Date.now();
  const targets = observatoryFixture(0, "solo")
    .stations.filter(({ id }) => ["ratchet-0", "bypass-0", "release-0"].includes(id))
    .map(({ id, label, action, cell }) => ({ id, label, action, ...cellCenter(cell) }));
  const [ratchet, bypass] = targets;
  // Half way between the two, so that distance favours neither and the order of the work has to
  // decide.
  const at = { x: (ratchet.x + bypass.x) / 2, y: (ratchet.y + bypass.y) / 2 };
  const latched = { ...LEVER, holdAt: now - 5000, latchUntil: now + 9000 };
  const gameWith = (lever: object) => ({ encounter: aloneAt(lever), targets, now });
  const { state, sent, model } = playAlone(shoreSnapshot({ game: gameWith(latched), at }));
  model.selectedTarget = "ratchet-0";
  state.begun = { id: "ratchet-0", at: 0 };
  pressUse(state);
  // The same state gets a newer game, in which the bypass was opened 2500 ms ago. A new state
  // would forget what the first press had begun, and going on from there is what is tested.
  model.snapshot = shoreSnapshot({ game: gameWith({ ...latched, bypassAt: now - 2500 }), at });
  pressUse(state);
  expect(sent.map(([, payload]) => payload)).toMatchObject([
    { target_id: "bypass-0" },
    { target_id: "release-0" },
  ]);
});

test("what is chosen anew is used again", () => {
  const targets = [targetAt(20, { id: "garden-a" }), targetAt(30, { id: "garden-b" })];
  const encounter = { ...(aloneAt(LEVER) as object), kind: "HANGING_GARDEN" } as never;
  const { state, sent, model } = playAlone(shoreSnapshot({ game: { encounter, targets } }));
  const chooseB = () => {
    // Chooses at least once, even if garden-b is chosen already, since a new choice is the point.
    // The loop ends only when `selectNext` comes to garden-b, so that target has to stay among
    // those it offers.
    do selectNext(state);
    while (model.selectedTarget !== "garden-b");
  };
  chooseB();
  pressUse(state);
  pressUse(state);
  chooseB();
  pressUse(state);
  // The first press uses b and the second goes on to a. After b has been chosen again the third
  // press uses it once more, although it was used before.
  expect(sent.map(([, payload]) => payload)).toMatchObject(
    ["garden-b", "garden-a", "garden-b"].map((target_id) => ({ target_id })),
  );
});

test("whoever holds a charged lever is offered the ratchet, which takes it out of their hand", () => {
  const targets = observatoryFixture(0, "small").stations.map((station) => {
    return { ...station, ...cellCenter(station.cell) };
  });
  const { id: operator } = shoreSnapshot().game.you;
  // `sinceMs` says how long the lever has been held by a clock that stands at 10,000: 1000 gives a
  // `holdAt` of 9000, and 4000 gives 6000.
  const offered = (sinceMs: number, changes: object = {}) => {
    const lever = { ...LEVER, operator, holdAt: 10_000 - sinceMs, ...changes };
    const bay = { ...lever, revealed: true, ordered: true, fitted: false, carrier: null };
    const encounter = {
      seed: 0,
      band: "small",
      closed: false,
      effect: {},
      bays: [bay],
      finale: LEVER,
    } as never;
    const at = cellCenter({ x: 20, y: 28 });
    const { snapshot } = playAlone(shoreSnapshot({ game: { encounter, targets }, at }));
    return workAtHand(snapshot, at, 10_000)?.id;
  };
  // After 1000 ms it is too soon to offer anything, and after 4000 ms the ratchet is offered. In
  // the last case the bypass is open since 9000, so the ratchet is no longer wanted, however long
  // the lever was held.
  expect([offered(1000), offered(4000), offered(6000, { bypassAt: 9000 })]).toEqual([
    undefined,
    "ratchet-0",
    undefined,
  ]);
});

test.each([
  ["beside the cabinet, which the door is near too", { x: 72, y: 152 }, "cabin-cupboard"],
  ["at the door", { x: 112, y: 160 }, "cabin-exit"],
  ["at the stairs, in reach of the board", { x: 184, y: 144 }, "vertical-stair:1"],
])("in a house the use key means what one stands at: %s", (_, at, id) => {
  // Beside the cabinet one is about 43 from it and 61 from the door. At the door one is about 23
  // from it and 74 from the stairs. On the stairs the distance is 0, with the board about 62 away.
  const exit = { id: "cabin-exit", label: "Step outside", action: "EXIT", x: 128, y: 176 };
  const cabinet = { id: "cabin-cupboard", label: "House Cabinet", action: "USE_PROP", x: 32, y: 136 };
  const board = {
    id: "cabin-starter-board",
    label: "Starter Floor Board",
    action: "USE_PROP",
    x: 224,
    y: 96,
  };
  const stairs = { id: "vertical-stair:1", label: "Stairs down", action: "USE_STAIR", x: 184, y: 144 };
  // The surface and `at` are given the same point, so the distances hold whichever of the two is
  // read.
  const surface = { kind: "cabin", homeId: "home", floor: 0, ...at } as never;
  const { state, sent } = playAlone(
    shoreSnapshot({ game: { targets: [exit, cabinet, board, stairs] }, you: { surface }, at }),
  );
  pressUse(state);
  expect(sent).toEqual([start(id)]);
});

test("the tip of the Observatory leads from the doorway to the unread diagram, and to no star", () => {
  const targets = observatoryFixture(0, "solo").stations.map((station) => ({
    ...station,
    ...cellCenter(station.cell),
  }));
  const ledTo = (revealed: boolean, cell: { x: number; y: number }) => {
    const bay = { ...LEVER, revealed, order: 0, ordered: false, carrier: null, fitted: false };
    const encounter = {
      seed: 0,
      band: "solo",
      closed: false,
      effect: {},
      bays: [bay],
      finale: LEVER,
    } as never;
    const { game } = shoreSnapshot({ game: { encounter, targets } });
    return nextInHall(game, cellCenter(cell), 0)?.target?.id;
  };
  // Unread, the diagram is named from the doorway. Once it is revealed and the order is still
  // open, no target is named; `undefined` fits a tip without a target as well as no tip at all.
  expect([ledTo(false, { x: 32, y: 42 }), ledTo(true, { x: 24, y: 26 })]).toEqual(["clue-0", undefined]);
});

test("on an isle the tip names what one stands at, and leads nowhere", () => {
  // The nearer bed comes second, at 20 after 60, so taking the first of the list would fail.
  const [near, nearer] = [60, 20].map((east) =>
    targetAt(east, { id: `reveal-bed-${east}`, action: "BED_REVEAL" }),
  );
  const far = targetAt(400, { id: "seed-0", action: "SEED_PICKUP" });
  const encounter = { kind: "HANGING_GARDEN", seed: 1, bays: [], effect: {} } as never;
  const named = (...targets: (typeof far)[]) => {
    const { game, entities } = shoreSnapshot({ game: { encounter, targets } });
    return nextInHall(game, entities[0], 0)?.target?.id;
  };
  // A seed 400 away is not named even when it is the only target, because here the tip does not
  // send anybody on a walk.
  expect([named(near, nearer, far), named(far)]).toEqual([nearer.id, undefined]);
});

test("with the panel open the use key gives the power of one's own heart, once", () => {
  const encounter = { kind: "LANTERN_SHOAL", bays: [], effect: {} } as never;
  const mooring = targetAt(40, {
    id: "mooring-0",
    action: "ANCHOR_MOOR",
    power: "Anchor",
    powers: ["Anchor"],
  });
  // The controller is the player, which makes this their own heart.
  const heart = { kind: "home", controllerId: shoreSnapshot().game.you.id, channel: 0, affinity: "Grove" };
  const powerSources = [{ ...heart, structureId: "house", revision: 3 }] as never;
  const press = (activities: object[]) => {
    const game = { encounter, targets: [mooring], powerSources, activities: activities as never };
    const { state, sent, model } = playAlone(shoreSnapshot({ game }));
    model.selectedTarget = mooring.id;
    pressUse(state);
    return sent;
  };
  // The payload names the heart by its house, channel and revision, the last two taken along from
  // `powerSources`.
  const source = { structure_id: "house", channel: 0, revision: 3 };
  expect(press([])).toEqual([["INTERACT_START", { target_id: mooring.id, power: "Anchor", source }]]);
  // The heart is already among the sources of the activity and nothing is missing, so a second
  // press must not give it again.
  expect(press([{ targetId: mooring.id, power: "Anchor", missing: [], sources: [heart] }])).toEqual([]);
});

test("on the reef the use key first chooses, then works by hand, or helps the friend who waits there for one's heart", () => {
  const encounter = { kind: "LANTERN_SHOAL", bays: [], effect: {} } as never;
  const socket = targetAt(40, { id: "socket-0", action: "FARBEAM_SOCKET", powers: ["Farbeam"] });
  const { id: controllerId } = shoreSnapshot().game.you;
  const heart = {
    kind: "home",
    controllerId,
    channel: 0,
    affinity: "Glow",
    structureId: "house",
    revision: 3,
  };
  const press = (activities: object[]) => {
    const game = {
      encounter,
      targets: [socket],
      powerSources: [heart] as never,
      activities: activities as never,
    };
    const { state, sent, model } = playAlone(shoreSnapshot({ game }));
    // The choice goes through `selectTarget`. Here it writes to the model, so that the second
    // press finds the socket chosen.
    model.selectTarget = (id) => Object.assign(model, { selectedTarget: id });
    pressUse(state);
    // The first press only chooses and sends nothing, and this holds with a waiting friend as well
    // as without one.
    expect([model.selectedTarget, sent]).toEqual(["socket-0", []]);
    pressUse(state);
    return sent;
  };
  // With nobody waiting the payload names no power, although the player has a heart: they work by
  // hand.
  expect(press([])).toEqual([start("socket-0")]);
  const waiting = {
    targetId: "socket-0",
    power: "Farbeam",
    status: "waiting",
    missing: ["Glow"],
    sources: [],
  };
  // The friend lacks Glow, which is the affinity of the player's heart, so the same second press
  // now names the power. The rest of the payload is left open.
  expect(press([waiting])).toMatchObject([["INTERACT_START", { target_id: "socket-0", power: "Farbeam" }]]);
});

test("at sea the use key means the isle at which the boat lies, and never takes anybody home by chance", () => {
  const isle = { id: "isle", action: "ROUTE", destination: "OBSERVATORY", range: 320 } as const;
  // Home lies 0 away in both cases and is nearer than the isle, so the empty `sent` shows that
  // nearness alone does not take anybody there.
  const home = targetAt(0, { id: "skiff-home", action: "RETURN" });
  const press = (east: number) => {
    const targets = [home, targetAt(east, isle)];
    const { state, sent, said, model } = playAlone(
      shoreSnapshot({ game: { targets }, you: { skiff: { ...SHORE } as never } }),
    );
    const went: string[] = [];
    model.travel = (destination) => went.push(destination);
    pressUse(state);
    return { sent, went, said };
  };
  // At 200 the boat is inside the isle's range of 320, and the journey goes through `travel`
  // instead of `interact`. At 2000 it is outside, and only the hint is left.
  expect(press(200)).toMatchObject({ sent: [], went: ["OBSERVATORY"] });
  expect(press(2000)).toMatchObject({
    sent: [],
    went: [],
    said: [expect.stringContaining("Tap an isle to sail there.")],
  });
});

test.each([
  ["at the helm of a boat that lies still", { permitted: true }, 1],
  ["under sail", { permitted: true, autopilot: { status: "sailing", targetX: 0, targetY: 0 } }, 0],
  ["who is a passenger", { permitted: false }, 0],
])("whoever tries to steer with keys hears how one sails: %s", (_, changes, words) => {
  // The changes of the row are laid over a boat that is ready and has no operator. One hint is due
  // where the player may steer and the boat lies still, and none under autopilot or without
  // permission.
  const navigation = { area: "OCEAN", operatorId: null, reason: "READY", ...changes } as never;
  const { state, snapshot, said } = playAlone(
    shoreSnapshot({ game: { navigation }, you: { skiff: { ...SHORE } as never } }),
  );
  explainHelm(state, snapshot.game);
  expect(said).toHaveLength(words);
});

test("beside a House the use key goes in, whatever one looks for, and elsewhere it gathers that or stops", () => {
  const reeds = targetAt(10, { id: "reeds", action: "SALVAGE" });
  const door = targetAt(20, { id: "world-cabin:1", action: "ENTER" });
  const pressWith = (interaction: object | null, ...targets: (typeof reeds)[]) => {
    const you = { interaction: interaction as never };
    const { state, sent, model } = playAlone(shoreSnapshot({ game: { targets }, you }));
    // The reeds are looked for in each case and are also nearer, at 10 against 20, so the door has
    // to win against both the wish and the distance.
    model.resourceFocusId = reeds.id;
    pressUse(state);
    return sent;
  };
  const gathering = { targetId: reeds.id, power: "SALVAGE" };
  expect(pressWith(gathering, reeds, door)).toEqual([start(door.id)]);
  // Without a door the press falls to the reeds. As they are being gathered already, it stops the
  // work instead of starting it again.
  expect(pressWith(gathering, reeds)).toEqual([["INTERACT_STOP", {}]]);
  expect(pressWith(null, reeds, door)).toEqual([start(door.id)]);
  expect(pressWith(null, reeds)).toEqual([start(reeds.id)]);
});
