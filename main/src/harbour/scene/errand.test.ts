/*
 * Checks how a wish to be led somewhere, kept in `model.errand`, becomes a walk, a goal or a
 * message to the server. Most tests set up a state with `playAlone`, put the errand there directly
 * or through `takeWay` as a tap on a card would, and call `runErrand` by hand. Those with
 * `playFrames` let whole frames do it. The labyrinth tests use mazes generated from fixed seeds,
 * so their routes are the same in each run.
 */
import { dragonTerritoryAnchor } from "@brindova/content/dragon-roaming";
import { dragonById } from "@brindova/content/dragons/roster";
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { type Point, TILE_SIZE } from "@brindova/content/world-geography/units";
import { structureDoor } from "@brindova/rules/game/collision";
import { generateTunnelMaze } from "@brindova/rules/labyrinth/generate";
import { mazeCellCentre } from "@brindova/rules/labyrinth/grid";
import { isDeadEnd } from "@brindova/rules/labyrinth/route";
import { createMazeRun, joinMazeRun, moveMazeMember } from "@brindova/rules/labyrinth/run";
import { mazeThings } from "@brindova/rules/labyrinth/things";
import { mazeRunView } from "@brindova/rules/labyrinth/view";
import { expect, test, vi } from "vitest";
import { doorstepOf } from "../../scene/buildings/doorways";
import { chartOf, mazeGuide, mazeLead } from "../../scene/mazeLead";
import type { GuideReport } from "../../scene/sceneModel";
import { startAutoRun } from "../../scene/steering";
import { SHORE, shoreSnapshot } from "../../scene/testing/shore";
import { takeWay } from "../shell/view";
import { accept } from "./accept";
import { arriveAtTargets, arriveOutdoors } from "./arrivals";
import { runErrand } from "./errand";
import { reportGuide } from "./guide";
import { goalOf, playAlone, playFrames, targetAt } from "./testing/world";
import * as walking from "./walking";

const there = { x: SHORE.x + 300, y: SHORE.y };

test.each([
  ["a place", undefined, {}],
  ["a tree", "tree", { goal: { pendingActivateId: "tree" } }],
  ["a dragon", "dragon", { goal: { pendingNpcVisitId: "dragon" } }],
])("whoever runs on by themselves turns to %s that they ask to be led to", (_, id, intent) => {
  const npcs = [{ id: "dragon", ...there }] as never;
  const { state, snapshot } = playAlone(shoreSnapshot({ game: { npcs } }));
  // Running on by oneself is switched on first, so that the test can show that the errand ends it.
  startAutoRun(state, null);
  state.model.errand = { ...there, id };
  runErrand(state, snapshot);
  // The path must have exactly one point, whichever it is.
  expect(state).toMatchObject({ ...intent, autoRunActive: false, walkPath: [expect.anything()] });
  // An errand is used up when it is run; left in place, it would start again in the next frame.
  expect(state.model.errand).toBeUndefined();
});

test("whoever is led to a House comes to its doorstep", () => {
  const corner = { x: Math.round(SHORE.x / TILE_SIZE) + 10, y: Math.round(SHORE.y / TILE_SIZE) };
  const house = { id: "house", templateId: "CABIN", rotation: 0, ...corner } as const;
  const { state, snapshot } = playAlone(shoreSnapshot({ game: { worldStructures: [house] as never } }));
  // A point one tile in from the house's corner, not the doorstep, so the walk's end has to be
  // worked out.
  state.model.errand = { x: (house.x + 1) * TILE_SIZE, y: (house.y + 1) * TILE_SIZE };
  runErrand(state, snapshot);
  const step = doorstepOf(house);
  const end = state.walkPath.at(-1)!;
  expect(Math.hypot(end.x - step.x, end.y - step.y)).toBeLessThan(TILE_SIZE / 2);
});

test("on an expedition the card of a way leads to a machine, which is used on arrival, and to a friend", () => {
  const ratchet = { id: "ratchet-0", label: "Ratchet", action: "RATCHET", x: SHORE.x + 300, y: SHORE.y };
  const { state, snapshot, model } = playAlone(
    shoreSnapshot({ game: { encounter: { bays: [], effect: {} } as never, targets: [ratchet] as never } }),
  );
  const friend = { ...snapshot.entities[0], id: "ben", x: SHORE.x + 300 };
  snapshot.entities.push(friend);
  const shell = { model, store: { set() {}, setOpen() {} } } as never;
  const take = (id: string) => {
    // The way is given relative to the player: 300 to the east, where both the ratchet and the
    // friend are.
    const way = { x: 300, y: 0 };
    takeWay(shell, { id, way, label: "", angle: 0, tiles: 10, travel: "Walk", near: false });
    runErrand(state, snapshot);
    return goalOf(state);
  };
  // The goal holds the ratchet's id, which is what lets it be used on arrival.
  expect(take("ratchet-0")).toBe("ratchet-0");
  // Set up after the first walk, so the last call seen belongs to the friend. Its second argument
  // is the target of the walk.
  const walk = vi.spyOn(walking, "startWalkTo");
  take("peer:ben");
  expect(walk.mock.lastCall?.[1]).toMatchObject({ x: friend.x, y: friend.y });
});

test("whoever is led on through a labyrinth swats what is about to bite, and walks on", () => {
  const layout = generateTunnelMaze(1);
  // The member joins a real run, and the game's view of the maze is derived from it.
  const member = joinMazeRun(createMazeRun("run", SEA_CAVE_ENTRANCES[0], layout), "player", 0);
  // Out of reach of the way out.
  const { x, y } = mazeLead(mazeRunView(member, 0), member.position)!.route.at(-1)!;
  moveMazeMember(member, { x, y });
  // Only 20 units away and already alert.
  const critter = { id: "mite", species: "CAVE_MITE", x: x + 20, y, hp: 1, maxHp: 1, state: "alert" };
  const tunnelMaze = { ...mazeRunView(member, 0), critters: [critter] } as never;
  const { state, snapshot, sent } = playAlone(shoreSnapshot({ game: { tunnelMaze }, at: { x, y } }));
  // The errand names the place where the player already stands, yet a path is expected: in a
  // labyrinth this means being led on from here.
  state.model.errand = { x, y };
  runErrand(state, snapshot);
  // One blow and nothing else is sent, and the path below shows that the walk was not given up for
  // it.
  expect(sent).toEqual([["MAZE_SWAT_CRITTER", { critter_id: "mite", run_id: "run" }]]);
  expect(state.walkPath).not.toEqual([]);
});

test("whoever is led into the dark of a labyrinth turns round before they stand at a dead end", () => {
  const deadEnds: string[] = [];
  let turns = 0;
  // Several mazes, as a single one might not have a way that leads into a dead end.
  for (const seed of [1, 2, 3, 4, 5, 6]) {
    const layout = generateTunnelMaze(seed);
    const member = joinMazeRun(createMazeRun("run", SEA_CAVE_ENTRANCES[0], layout), "player", 0);
    const { state, snapshot } = playAlone(shoreSnapshot({ at: member.position }));
    // Brings the snapshot and the predicted avatar up to where the member is now and runs the
    // errand code again, as a new frame would. Without it the chart would not grow with the steps.
    const look = () => {
      const tunnelMaze = { ...mazeRunView(member, 0), critters: [] };
      const targets = mazeThings(member).map((thing) => ({ ...thing, action: "MAZE_INTERACT" }));
      Object.assign(snapshot.game, { tunnelMaze, targets });
      Object.assign(snapshot.entities[0], member.position);
      state.predicted.avatar = { ...member.position };
      runErrand(state, snapshot);
    };
    // Each leg asks anew to be led on from where the last one ended.
    for (let leg = 0; leg < 12; leg++) {
      state.model.errand = { ...member.position };
      look();
      while (state.walkPath.length > 0) {
        // Read before `shift`, which would take away the end of a path with a single point.
        const end = state.walkPath.at(-1);
        moveMazeMember(member, state.walkPath.shift()!);
        look();
        // Compared by identity: a path whose end was replaced while walking counts as a turn. A
        // path that has just run out does not.
        if (state.walkPath.length > 0 && state.walkPath.at(-1) !== end) turns++;
      }
      const { x, y } = member.position;
      const isThing = mazeThings(member).some((thing) => thing.x === x && thing.y === y);
      // Ending at a dead end is fine where there is something to use, so only those without a
      // thing are collected, with their seed to find them again.
      if (!isThing && isDeadEnd(chartOf(mazeRunView(member, 0)), member.position)) {
        deadEnds.push(`${seed}: ${x}, ${y}`);
      }
    }
  }
  expect(deadEnds).toEqual([]);
  // Without a single turn the check above could pass without having tested anything.
  expect(turns).toBeGreaterThan(0);
});

test("a tap on the card of a seal within reach releases it", () => {
  const layout = generateTunnelMaze(1);
  const member = joinMazeRun(createMazeRun("run", SEA_CAVE_ENTRANCES[0], layout), "player", 0);
  // Puts the player in the middle of the seal's own cell, so no walk is needed.
  moveMazeMember(member, mazeCellCentre(layout.seals[0].gx, layout.seals[0].gy));
  const tunnelMaze = { ...mazeRunView(member, 0), critters: [] };
  const targets = mazeThings(member).map((thing) => ({ ...thing, action: "MAZE_INTERACT" }));
  const { state, snapshot, model, sent } = playAlone(
    shoreSnapshot({ game: { tunnelMaze, targets } as never, at: member.position }),
  );
  // The same lead that the guide would show is turned into a card and tapped.
  const lead = mazeLead(tunnelMaze, member.position, targets)!;
  takeWay({ model, store: { set() {}, setOpen() {} } } as never, mazeGuide(lead, 0));
  runErrand(state, snapshot);
  // Sent by `runErrand` itself, with no arrival in between.
  expect(sent).toEqual([["MAZE_INTERACT", { target_id: "maze-seal:SUN" }]]);
});

test("on a phone a tap on the card of a boat within reach boards it, also where a house hides it", () => {
  const boat = targetAt(100, { id: "coastal-skiff", action: "BOARD_SKIFF" });
  const { state, snapshot, model, sent } = playAlone(shoreSnapshot({ game: { targets: [boat] } }));
  const shown: GuideReport[] = [];
  // The selected boat is what the guide is expected to report, and the card tapped later is that
  // very report.
  model.selectedTarget = boat.id;
  model.onGuide = (guide) => guide && shown.push(guide);
  // Answers yes to any media query, so the code takes the screen for a phone. It is undone right
  // after the report, so that later steps and tests are not affected.
  vi.stubGlobal("matchMedia", () => ({ matches: true }));
  reportGuide(state, snapshot, snapshot.entities[0], 1000);
  vi.unstubAllGlobals();
  takeWay({ model, store: { set() {}, setOpen() {} } } as never, shown[0]);
  runErrand(state, snapshot);
  // If no walk was needed, the player is taken to be where they started.
  const end = state.walkPath.at(-1) ?? snapshot.entities[0];
  state.walkPath = [];
  // Plays the arrival by hand: the path is empty and a new snapshot has the player at its end.
  // Boarding must then follow from the goal kept in `state`.
  arriveAtTargets(state, shoreSnapshot({ game: { targets: [boat] }, at: { x: end.x, y: end.y } }));
  expect(sent).toEqual([["INTERACT_START", { target_id: boat.id }]]);
});

test("a passage within reach is sailed through, and nobody tries to walk there", () => {
  const passage = targetAt(100, { id: "passage-east", action: "ROUTE", destination: "OCEAN" });
  const [crew] = shoreSnapshot().game.flotillas;
  // The crew's boat is placed at the shore where the player is, so that the passage 100 units away
  // is within its reach.
  const game = { targets: [passage], flotillas: [{ ...crew, ...SHORE }] };
  const { state, snapshot, model, said } = playAlone(shoreSnapshot({ game }));
  const travel = vi.fn();
  Object.assign(model, { travel, errand: passage });
  runErrand(state, snapshot);
  // One journey to the passage's destination, no goal left to walk to, and no message to the
  // player.
  expect([travel.mock.calls, goalOf(state), said]).toEqual([[["OCEAN"]], null, []]);
});

test("a place on the chart of a labyrinth is walked to, and none that nobody has seen", () => {
  const member = joinMazeRun(createMazeRun("run", SEA_CAVE_ENTRANCES[0], generateTunnelMaze(1)), "player", 0);
  const view = mazeRunView(member, 0);
  // The end of the current lead, which is a place already on the chart.
  const seen = mazeLead(view, member.position)!.route.at(-1)!;
  const game = { tunnelMaze: view as never };
  const { state, snapshot, said } = playAlone(shoreSnapshot({ game, at: member.position }));
  const pointAt = (place: Point) => {
    // `isOnChart` marks a point picked on the chart, in contrast to the errands above that ask to
    // be led on.
    state.model.errand = { ...place, isOnChart: true };
    runErrand(state, snapshot);
    return state.walkPath.at(-1);
  };
  expect(pointAt(seen)).toEqual(seen);
  const { width, height } = view;
  // The far corner is still uncharted at the start. No path at all is left, not even the one from
  // the tap before.
  expect(pointAt(mazeCellCentre(width - 2, height - 2))).toBeUndefined();
  // One message for two taps: the known place was accepted silently.
  expect(said).toEqual(["Explore closer to chart unknown passages first."]);
});

test.each([
  ["goes on", "patrol", 1],
  ["stops before what is about to bite", "windup", 0],
])("whoever writes to friends on the way through a labyrinth %s", (_, mood, steps) => {
  // The two moods differ only in whether the critter 20 units away is about to bite; everything
  // else stays the same.
  const { x, y } = mazeCellCentre(1, 1);
  const critter = { id: "mite", species: "CAVE_MITE", x: x + 20, y, hp: 1, maxHp: 1, state: mood };
  const view = { runId: "run", width: 3, height: 3, cellMask: "", critters: [critter], seals: [], vault: {} };
  const { state, model, run } = playFrames(shoreSnapshot({ game: { tunnelMaze: view as never } }));
  Object.assign(state.predicted.avatar, { x, y });
  state.walkPath = [{ x: x + 300, y }];
  // Chatting suspends the game, but the walk that was under way should go on.
  Object.assign(model, { suspended: true, isChatting: true });
  // A single frame is enough to tell: the path is either kept or dropped, and 300 units cannot be
  // walked in it.
  run(1);
  expect(state.walkPath).toHaveLength(steps);
});

test("whoever is on the way to a vault stops there once a friend has its strongbox", () => {
  const layout = generateTunnelMaze(1);
  const run = createMazeRun("run", SEA_CAVE_ENTRANCES[0], layout);
  const member = joinMazeRun(run, "player", 0);
  const { x, y } = member.position;
  // Built anew for each call, because the run is changed between the two snapshots and a view
  // taken earlier would not show it.
  const seen = () => shoreSnapshot({ game: { tunnelMaze: mazeRunView(member, 0) as never }, at: { x, y } });
  const { state } = playAlone(seen());
  // The sequence number rises with each call, as it would for snapshots that arrive one after the
  // other.
  const acceptLater = (snapshot_seq: number) => accept(state, { ...seen(), snapshot_seq }, performance.now());
  state.walkPath = [{ x: x + 32, y }];
  acceptLater(11);
  // An ordinary snapshot leaves the path alone, so the stop further down comes from the claimed
  // strongbox.
  expect(state.walkPath).toHaveLength(1);
  run.strongboxClaimed = true;
  acceptLater(12);
  expect(state.walkPath).toEqual([]);
});

test("whoever is led to a dragon sees it, greets it themselves, and turns away when they walk on", () => {
  const npcs = [{ id: "dragon", x: SHORE.x + 100, y: SHORE.y }] as never;
  const { state, sent, run } = playFrames(shoreSnapshot({ game: { npcs } }));
  run(1);
  // Gives back the kinds of all messages so far, so an empty list means that nothing was greeted
  // yet.
  const ask = (greets?: true) => {
    state.model.errand = { ...there, id: "dragon", greets };
    run(2);
    return sent.map(([kind]) => kind);
  };
  // Without `greets` the player is only led there and looks.
  expect(ask()).toEqual([]);
  // The dragon is to the east, which is a yaw of minus a quarter turn.
  expect(state.engine.followCamera.gazeYaw).toBeCloseTo(-Math.PI / 2);
  expect(ask(true)).toEqual(["NPC_INTERACT"]);
  expect(state.watched).toMatchObject({ id: "dragon" });
  // Steering by hand takes the player's gaze off the dragon.
  state.model.direction = { x: 0, y: 1 };
  run(2);
  expect(state.watched).toBeNull();
});

test("whoever is led to a house stops before its door, where they are seen", () => {
  const [x, y] = [Math.floor(SHORE.x / TILE_SIZE) + 4, Math.floor(SHORE.y / TILE_SIZE)];
  const house = { id: "house", templateId: "CABIN", version: 1, x, y, rotation: 0 } as const;
  const { state, snapshot } = playAlone(shoreSnapshot({ game: { worldStructures: [house] as never } }));
  const { door } = structureDoor(house);
  state.model.errand = door;
  runErrand(state, snapshot);
  // Twenty units further down than the door itself, so the end differs from the point that was
  // asked for.
  expect(state.walkPath.at(-1)).toEqual({ x: door.x, y: door.y + 20 });
});

test("one press leads over a dragon's ground to the dragon, and each next sign is named", () => {
  const dragon = dragonById("brinecrest-bluff")!;
  const middle = dragonTerritoryAnchor(dragon);
  const npcs = [{ id: dragon.id, ...middle, bondStage: 0 }] as never;
  const track = { id: "track", npcId: dragon.id, label: "Talons", headingRad: 0, createdAt: 0 };
  // The one track lies 500 units west of the dragon, between it and the player.
  const npcSpoor = [{ ...track, x: middle.x - 500, y: middle.y }] as never;
  const { state, snapshot } = playAlone(shoreSnapshot({ game: { npcs, npcSpoor } }));
  const told: unknown[] = [];
  Object.assign(state.model, { tracksOf: dragon.id, onGuide: (guide: unknown) => told.push(guide) });
  // Places the player `west` units from the dragon and lets guide and walk catch up. The first
  // call runs the errand; once it is used up, later calls go on through `arriveOutdoors`, so no
  // second press is needed.
  const walkedTo = (west: number) => {
    const own = { x: middle.x - west, y: middle.y };
    Object.assign(snapshot.entities[0], own);
    state.predicted.avatar = own;
    // Makes the guide due again, as it would otherwise wait after its last report.
    state.lastGuide = 0;
    reportGuide(state, snapshot, own, 1000);
    if (state.model.errand) runErrand(state, snapshot);
    else arriveOutdoors(state, snapshot.game, own, 0);
    return state.walkPath.at(-1)?.x;
  };
  state.model.errand = { ...middle, tracksOf: dragon.id };
  // From 1500 units away the first walk covers 500. From 1050 the next one ends at the track
  // itself.
  expect(walkedTo(1500)).toBe(middle.x - 1000);
  expect(walkedTo(1050)).toBe(middle.x - 500);
  expect(told.at(-1)).toMatchObject({
    label: expect.stringContaining(dragon.behavior.spoorLabel),
    tiles: 18,
  });
  // Now past the track, 450 units from the dragon: the guide names the dragon instead of a sign,
  // and the goal becomes a visit to it.
  walkedTo(450);
  expect(told.at(-1)).toMatchObject({ label: "Brinecrest is near." });
  expect(state).toMatchObject({ goal: { pendingNpcVisitId: dragon.id } });
});
