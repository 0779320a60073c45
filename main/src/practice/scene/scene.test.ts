/*
 * Plays the practice scene without a page: a test builds a fresh state, sets positions, bag or
 * health by hand, calls the scene's functions and looks at the state, the notice or the snapshot.
 * Walks are driven by short loops that call `steer`, `movePlayer` and `arrive` in that order, as
 * steering yields the direction, moving applies it and arriving settles the goal. Time is passed
 * in as numbers, so minutes go by without waiting. Many loops carry a time limit, which turns a
 * walk that never ends into a failed expectation instead of a hanging run.
 */
import { BUILDING_HIERARCHY } from "@brindova/content/buildings/hierarchy-data";
import { DEFAULT_APPEARANCE } from "@brindova/content/characters";
import { STARTER_DRAGON } from "@brindova/content/dragons/starter-dragon";
import { resourceNodesAround } from "@brindova/content/resource-nodes";
import { SEA_CAVE_ENTRANCES } from "@brindova/content/sea-caves/entrances";
import { randomSpawnPoint } from "@brindova/content/shorelines";
import { MAZE_FOG } from "@brindova/content/tunnel-maze/cells";
import { NIBBLER_HOLLOW } from "@brindova/content/tunnel-maze/nibbler-hollow";
import { structureDoor } from "@brindova/rules/game/collision";
import { freeGroundBeside } from "@brindova/rules/game/freeGround";
import { openLandPlacementError } from "@brindova/rules/game/placement";
import {
  countLegacyResource,
  legacyResourceCounts,
  setLegacyResourceCounts,
} from "@brindova/rules/inventory/counts";
import { mazeCellCentre } from "@brindova/rules/labyrinth/grid";
import { MAZE_TARGETS } from "@brindova/rules/labyrinth/targets";
import { bareSoil } from "@brindova/rules/play/farm";
import { newSite, siteCenter } from "@brindova/rules/play/sites";
import { expect, test } from "vitest";
import { FollowCamera } from "../../engine3d/followCamera";
import type { PickResult } from "../../engine3d/picking/context";
import { holdWalkAt } from "../../scene/steering";
import { createControl } from "../Practice/control";
import { liveNotice } from "../Practice/Notices";
import type { PracticeStructure } from "../types";
import { executeControlAction } from "./actions";
import { removeStructure } from "./construction";
import { handleDragonInteract, tickDragon } from "./dragon";
import { handleFarmAction } from "./farm";
import { furnishStart } from "./furnishStart";
import { gatherSalvage, refreshSalvageNodes } from "./gathering";
import { arrive } from "./goals";
import { raidFarm, swatCoastalNpc, tickHollow } from "./hazards";
import { enterMaze, handleLocalMazeAction, tickLabyrinth } from "./labyrinth";
import { movePlayer, recover } from "./movement";
import { nearestHouse } from "./nearby";
import type { PracticeScene } from "./PracticeScene";
import { passDoor } from "./room";
import { buildSnapshot } from "./snapshot";
import { createPracticeState, type PracticeState } from "./state";
import { steer, walkAlong } from "./steering";
import { resolveTap } from "./taps";
import { goOnBuilding, goOnGathering, interactOutdoors } from "./work";

/**
 * A constant roll gives the same spawn point on every run, so the tests can place things relative
 * to it.
 */
const SPAWN = randomSpawnPoint(() => 0.5);
const FRAME = 1000 / 60;
const SOUTH = { x: 0, y: 1 };
const STILL = { x: 0, y: 0 };

/**
 * The sound player does nothing and both clocks start at zero, so a test is free to choose its own
 * times.
 */
function sample(): PracticeState {
  const control = createControl({ characterId: "sailor", appearance: DEFAULT_APPEARANCE, reduced: false });
  return createPracticeState(control, SPAWN, { play() {} }, { nowMs: 0, wallMs: 0 });
}

/**
 * Puts a site into the state and returns the very object that the state holds, so a test may
 * change it in place afterwards. With `paid` the materials are settled in full; without it the
 * site keeps what `newSite` gave it.
 */
function withSite(state: PracticeState, templateId: PracticeStructure["templateId"], paid = true) {
  const place = { id: `site-${state.structures.length}`, x: 0, y: 0, templateId, rotation: 0 } as const;
  const site: PracticeStructure = newSite(place, "Shipwright");
  // Sites count in cells of 32 units, positions in units. Each further site moves four cells along
  // x so that they don't share a corner: with two already there, the third starts eight cells from
  // the player's own.
  site.x = Math.floor(state.position.x / 32) + 4 * state.structures.length;
  site.y = Math.floor(state.position.y / 32);
  if (paid) {
    site.paid = { Vurozore: site.required.Vurozore, Vudadorov: site.required.Vudadorov };
    site.paidStone = site.required.Shorestone;
  }
  state.structures = [...state.structures, site];
  return site;
}

/** The keys, without a page around them. */
function holding(state: PracticeState, ...codes: string[]): PracticeScene {
  // The double cast below silences the type checker, so the scene has just these fields. Code that
  // begins to read another one finds it undefined here, and the field must then be added.
  const gestures = { isDualMouseForward: false, isPinching: false };
  const engine = { followCamera: new FollowCamera() };
  return {
    state,
    engine,
    gestures,
    heldKeys: new Set(codes),
    holdWalk: null,
    scale: { width: 800, height: 600 },
    cameras: { main: { zoom: 1 } },
  } as unknown as PracticeScene;
}

test.each([
  ["W and S against each other", ["KeyW", "KeyS"], false, 0],
  ["W", ["KeyW"], false, -1],
  ["nothing, while running by oneself", [], true, -1],
  ["W, while running by oneself", ["KeyW"], true, -1],
  ["S, which ends the run", ["ArrowDown"], true, 1],
])("holding %s", (_, codes, autoRunActive, y) => {
  // Forward is y -1 and back is 1. Opposite keys cancel to 0, and W during a run still gives -1,
  // not -2. Pressing back is the one row in which the run ends: `true && !true` is false.
  const state = sample();
  state.autoRunActive = autoRunActive;
  expect(steer(holding(state, ...codes), FRAME).y).toBe(y);
  expect(state.autoRunActive).toBe(autoRunActive && !codes.includes("ArrowDown"));
});

test.each([
  ["walks while there is no view to turn", true, 1],
  ["turns the view as soon as there is one", false, 0],
])("a mouse that is held %s", (_, canHoldWalk, x) => {
  const scene = holding(sample());
  // On a screen of 800 by 600, the point (700, 300) lies level with the centre and to its right,
  // so a walk towards it is purely x 1. `active` is set by hand so that the hold counts from the
  // first frame.
  scene.holdWalk = { ...holdWalkAt({ id: 1, x: 700, y: 300 }, 0), active: true };
  scene.gestures.canHoldWalk = () => canHoldWalk;
  expect(steer(scene, FRAME).x).toBe(x);
});

test.each([
  ["finger", true, "Hold a finger on the land to walk."],
  ["mouse", false, "Walk with W A S D and drag to look around."],
])("a tap on the ground by %s tells how one walks, until one has", (_, isTouch, words) => {
  const state = sample();
  const tapGround = () => {
    // The old notice is wiped before every tap, otherwise the second expectation could pass on the
    // text that the first tap left behind.
    state.noticeUntil = 0;
    state.noticeText = undefined;
    resolveTap(holding(state), { x: 0, y: 0, isTouch }, { wx: SPAWN.x, wy: SPAWN.y + 200 }, false);
    return state.noticeText;
  };
  expect([tapGround(), tapGround()]).toEqual([
    expect.stringContaining(words),
    expect.stringContaining(words),
  ]);
  // One steered frame is enough to show that the player knows how to walk. Until then the hint
  // comes back at each tap, which is why two taps are expected to give it above.
  steer(holding(state, "KeyD"), FRAME);
  expect(tapGround()).toBeUndefined();
});

test("a walk reaches its end even when frames are slow, and steering ends it", () => {
  const state = sample();
  const goal = { x: SPAWN.x + 60, y: SPAWN.y + 90 };
  // The path has a corner: 60 units along x, then 90 along y, 150 in all. Twelve frames of 100 ms
  // give it 1.2 seconds, and with such long steps a waypoint is easily overshot, so the end only
  // has to be met to within 5 units.
  walkAlong(state, [{ x: SPAWN.x + 60, y: SPAWN.y }, goal]);
  for (let frame = 0; frame < 12; frame++) {
    movePlayer(state, steer(holding(state), 100), false, 100, { nowMs: 1 + frame * 100, wallMs: 0 });
  }
  expect(Math.hypot(state.position.x - goal.x, state.position.y - goal.y)).toBeLessThan(5);
  walkAlong(state, [SPAWN], { pendingInteractTarget: { kind: "loot", id: "loot-1" } });
  // A single key press must drop both the path and the goal. If the goal stayed, the player could
  // still pick up the loot on happening to pass it.
  steer(holding(state, "KeyD"), FRAME);
  expect(state).toMatchObject({ walkPath: [], goal: null });
});

test("a run by oneself ends at the deep water", () => {
  const state = sample();
  state.autoRunActive = true;
  // The loop ends as soon as the run does. The limit of 20 seconds catches a run that goes on
  // through the water, which the expectation below then reports.
  for (let now = 100; now < 20_000 && state.autoRunActive; now += 100) {
    movePlayer(state, { x: 0, y: -1 }, false, 100, { nowMs: now, wallMs: now });
  }
  expect(state).toMatchObject({ autoRunActive: false, loco: { swimMode: "swim" } });
});

test("a second of sprinting costs the same at every frame rate, and standing still gives it back later", () => {
  // One second is cut into 100, 20 or 10 frames. The cost may differ by one point, because
  // rounding falls differently, but it must not grow with the number of frames.
  for (const ms of [10, 50, 100]) {
    const state = sample();
    const { stamina } = state.charStats;
    for (let now = 0; now < 1000; now += ms)
      movePlayer(state, SOUTH, true, ms, { nowMs: now + 1, wallMs: now + 1 });
    expect(stamina - state.charStats.stamina).toBeOneOf([13, 14]);
    const tired = state.charStats.stamina;
    // Half a second after the sprint nothing comes back yet, so the value has to be exactly the
    // tired one.
    recover(state, 1500);
    expect(state.charStats.stamina).toBe(tired);
    movePlayer(state, STILL, false, ms, { nowMs: 2000, wallMs: 2000 });
    recover(state, 60_000);
    // Nearly a minute has passed since the player stood still, yet the gain is 10 points, which is
    // two a second for the five seconds that count.
    expect(state.charStats.stamina, "an absence counts for five seconds").toBe(tired + 10);
    // Both times lie before the 60 seconds already seen. Two calls are made because the first
    // meets the earlier clock and the second, five seconds on, must find time passing again.
    for (const earlier of [20_000, 25_000]) recover(state, earlier);
    expect(state.charStats.stamina, "the clock was set back").toBeGreaterThan(tired + 10);
  }
});

test.each([
  [100, 2],
  [300, 1],
])("a jump pressed %i ms before the landing", (early, jumps) => {
  const state = sample();
  const frame = (nowMs: number) => movePlayer(state, STILL, false, 10, { nowMs, wallMs: nowMs });
  state.jumpTriggerPending = true;
  const flight = [];
  // The first flight is there to be measured. The player is on the ground before the first frame,
  // so `now === 0` forces that one through; afterwards the loop runs until the landing.
  for (let now = 0; now === 0 || !state.loco.grounded; now += 10) flight.push(frame(now));
  const landsAt = flight.length * 10;

  state.jumpTriggerPending = true;
  for (let now = 2000; now < 2000 + 2 * landsAt; now += 10) {
    // The second press comes in mid-air and stays valid for 120 ms. With a flight of 700 ms and
    // 100 ms to go it falls at 2600 and lasts until 2720, past the landing at 2700, so a second
    // jump follows. Pressed 300 ms early, it has run out by then.
    if (now === 2000 + Math.floor((landsAt - early) / 10) * 10) {
      state.jumpTriggerPending = true;
      state.jumpBufferUntil = now + 120;
    }
    frame(now);
  }
  // The extra 1 is the measuring jump, so the rows expect 3 and 2 in all.
  expect(state.jumpSeq).toBe(1 + jumps);
});

test.each([0, 0.25, 0.5, 0.75, 0.999])(
  "whoever lands by the roll %d has a house's materials at hand",
  (roll) => {
    // The rolls span the range of a random number, from 0 to just below 1. If no node of a
    // resource were around, `Math.min` of nothing would be Infinity and the limits below would
    // fail, as they should.
    const { x, y } = randomSpawnPoint(() => roll);
    const nearest = (resource: string) => {
      const nodes = resourceNodesAround(x, y).filter((node) => node.resource === resource);
      return Math.min(...nodes.map((node) => Math.hypot(node.x - x, node.y - y)));
    };
    expect(nearest("Vurozore")).toBeLessThan(550);
    expect(nearest("Shorestone")).toBeLessThan(250);
    // The plot for the house is three cells down and one to the left of the spawn cell. It is
    // tried on land without other structures, so a refusal can come only from the ground itself.
    const place = { x: Math.floor(x / 32) - 1, y: Math.floor(y / 32) + 3, rotation: 0 };
    expect(
      openLandPlacementError([], { id: "house", templateId: "CABIN", version: 1, ...place }),
    ).toBeUndefined();
  },
);

test("E gathers from what is near; a step stops it", () => {
  const state = sample();
  refreshSalvageNodes(state);
  const node = state.salvageNodes.find(({ resource }) => resource === "Vurozore")!;
  state.position = { x: node.x + 20, y: node.y };
  interactOutdoors(state, 1000);
  expect(state.activeGather?.node).toBe(node);
  // The second argument says that the player moved in this frame. That alone breaks off the
  // gathering, and nothing has been counted yet.
  goOnGathering(state, true, 1100);
  expect(state).toMatchObject({ activeGather: null, noticeText: "Gathering stopped." });

  gatherSalvage(state, node, 2000);
  // Exactly at `endsAt` the work is already done, not just after it. The salvage count of 1 below
  // also shows that the gathering broken off before was not counted.
  goOnGathering(state, false, state.activeGather!.endsAt);
  expect(countLegacyResource(state.bag, "Vurozore")).toBeGreaterThan(0);
  expect(buildSnapshot(state, 2000, Date.now())).toMatchObject({ salvageCount: 1, starterPouchReady: true });
});

test("somebody who walks up to a tree gathers from it where they arrive", () => {
  const state = sample();
  refreshSalvageNodes(state);
  const node = state.salvageNodes.find(({ resource }) => resource === "Vurozore")!;
  // 110 units is inside the 128 of `REACH.salvage`, so the player has arrived although they do not
  // stand on the node.
  state.position = { x: node.x + 110, y: node.y };
  walkAlong(state, [node], { pendingInteractTarget: { kind: "salvage", id: node.id } });
  arrive(state, 1000);
  // The frame in which one arrives still reports movement. At the same moment, 1000, that must not
  // stop what has just begun, although a later step does stop it, as the test before shows.
  goOnGathering(state, true, 1000);
  expect(state.activeGather?.node).toBe(node);
});

test("somebody who walked up to a thing takes it, and forgets it when it is gone", () => {
  const state = sample();
  furnishStart(state, 0);
  const [item] = state.groundItems;
  walkAlong(state, [SPAWN], { pendingInteractTarget: { kind: "loot", id: item.id } });
  arrive(state, 100);
  expect(state.groundItems).not.toContain(item);
  // The same id again, now for an item that has been taken. The goal must be cleared all the same,
  // or the player would stay bound to a thing that is gone.
  walkAlong(state, [SPAWN], { pendingInteractTarget: { kind: "loot", id: item.id } });
  arrive(state, 100);
  expect(state.goal).toBeNull();
});

test("whoever taps a large site from its far corner goes on building it", () => {
  const state = sample();
  const site = withSite(state, "WORKSHOP");
  // The player stands 65 units off the corner on both axes, about 92 from it and further still
  // from the middle. Measuring to the middle of a large site is what could leave them out of
  // reach.
  state.position = { x: site.x * 32 - 65, y: site.y * 32 - 65 };
  const pick = { wx: site.x * 32, wy: site.y * 32, structureId: site.id };
  resolveTap(holding(state), { x: 0, y: 0, isTouch: false }, pick, false);
  for (let now = 0; now < 3000; now += 50) {
    movePlayer(state, steer(holding(state), 50), false, 50, { nowMs: now + 1, wallMs: 0 });
    arrive(state, now);
    // Building follows arriving in the same pass, so work may start in the frame in which the goal
    // is met. The order to build then has to survive the remaining frames.
    goOnBuilding(state, 50, now, now);
  }
  expect(state.activeBuildId).toBe(site.id);
  expect(site.workMs).toBeGreaterThan(0);
});

test("whoever gathers or goes away from their site stops building", () => {
  const state = sample();
  refreshSalvageNodes(state);
  const node = state.salvageNodes.find(({ resource }) => resource === "Vurozore")!;
  state.position = { x: node.x + 20, y: node.y };
  const site = withSite(state, "CABIN");
  executeControlAction(state, { kind: "construct", id: site.id }, 0);
  // Gathering takes the player's hands, so it must clear the build that was ordered just before.
  // The order is given again below to test the other way of stopping.
  gatherSalvage(state, node, 0);
  expect(state.activeBuildId).toBeNull();
  executeControlAction(state, { kind: "construct", id: site.id }, 0);
  // 400 units from the node is far beyond the 165 of `REACH.site`. The next building step notices
  // the distance and clears the order itself.
  state.position = { x: node.x + 400, y: node.y };
  goOnBuilding(state, 50, 0, 0);
  expect(state.activeBuildId).toBeNull();
});

test("the first finished house is home; work stops where the materials end", () => {
  const state = sample();
  const work = (site: PracticeStructure) => {
    state.activeBuildId = site.id;
    // There is no time limit here: the loop relies on `goOnBuilding` clearing `activeBuildId`,
    // both when the materials run out and when the house is finished.
    for (let now = 0; state.activeBuildId; now += 50) goOnBuilding(state, 50, now, now);
  };
  const poor = withSite(state, "CABIN", false);
  // Half the wood is paid and no stone, which the notice must show as 9/18 and 0/12.
  poor.paid.Vurozore = 9;
  work(poor);
  expect(poor.complete).toBe(false);
  expect(state.noticeText).toContain("carried resources used up! Gather more Wood (9/18) and Stone (0/12).");

  const house = withSite(state, "CABIN");
  state.position = { x: house.x * 32 + 48, y: house.y * 32 + 84 };
  work(house);
  expect(state.homeCabin).toBe(house);
  expect(state.noticeText).toBe("House complete (+50 Crowns)! Step inside your Safe House sanctuary.");

  const outside = state.position;
  state.position = { x: outside.x, y: outside.y + 300 };
  const pick = { wx: outside.x, wy: outside.y - 60, structureId: house.id };
  resolveTap(holding(state), { x: 0, y: 0, isTouch: false }, pick, false);
  // The tap hit a wall 60 units above the starting place, but the walk has to end at the door.
  // Arriving sets `control.cabin`; it does not yet move the player into the room.
  for (let now = 0; !state.control.cabin && now < 3000; now += 50) {
    movePlayer(state, steer(holding(state), 50), false, 50, { nowMs: now + 1, wallMs: 0 });
    arrive(state, now);
  }
  expect(state.control.cabin, "a tap on any wall leads to the door").toBe(true);
  // From 900 units away no walk is begun, and the player is told what to do instead.
  state.position = { x: outside.x, y: outside.y + 900 };
  resolveTap(holding(state), { x: 0, y: 0, isTouch: false }, pick, false);
  expect(state.noticeText).toBe("Walk to the door of your House to go in.");
  state.position = outside;

  // This is the step that really goes in. The room has coordinates of its own, so the position
  // jumps to its entrance at (128, 144), and the world position is kept for the way out.
  expect(passDoor(state)).toBe(true);
  expect(buildSnapshot(state, 0, 0)).toMatchObject({ cabin: true, position: { x: 128, y: 144 } });
  state.position = { x: 60, y: 100 };
  expect(passDoor(state), "too far from the door").toBe(false);
  state.position = { x: 128, y: 150 };
  // Six units from the entrance the door answers, and the player is back at the very point they
  // came from.
  passDoor(state);
  expect(state.position).toEqual(outside);
});

test("whoever has built several houses can go into each, and the first stays home", () => {
  const state = sample();
  const houses = [0, 1].map(() => withSite(state, "CABIN"));
  for (const house of houses) house.complete = true;
  // The houses are completed by hand rather than by building, so home must be set by hand too.
  state.homeCabin = houses[0];
  // The first house is visited again after the second, which shows that entering another one
  // changes neither home nor the choice of the nearest door.
  for (const house of [...houses, houses[0]]) {
    const { door } = structureDoor(house);
    state.position = { x: door.x, y: door.y + 200 };
    const pick = { wx: door.x, wy: door.y - 60, structureId: house.id };
    resolveTap(holding(state), { x: 0, y: 0, isTouch: false }, pick, false);
    for (let now = 0; !state.control.cabin && now < 3000; now += 50) {
      movePlayer(state, steer(holding(state), 50), false, 50, { nowMs: now + 1, wallMs: 0 });
      arrive(state, now);
    }
    expect([state.control.cabin, nearestHouse(state), state.homeCabin]).toEqual([true, house, houses[0]]);
    // Without this reset the next walk would not run at all, since its loop ends as soon as the
    // flag is set.
    state.control.cabin = false;
  }
});

test("a stone and the grass before one's door are no way in", () => {
  const state = sample();
  const house = withSite(state, "CABIN");
  house.complete = true;
  state.homeCabin = house;
  const { door } = structureDoor(house);
  state.position = { x: door.x, y: door.y + 20 };
  const stone = { ...state.salvageNodes[0]!, x: door.x + 20, y: door.y + 10 };
  state.salvageNodes = [stone];
  const tapAtDoor = (pick: Partial<PickResult>) => {
    const at = { wx: door.x + 5, wy: door.y - 37 };
    resolveTap(holding(state), { x: 0, y: 0, isTouch: true }, { ...at, ...pick }, false);
    return Boolean(state.control.cabin);
  };
  // All three taps hit the same point, and only what was picked differs: a stone, bare ground, the
  // house. The house comes last because it sets `control.cabin`, which would make any later answer
  // true.
  expect([tapAtDoor({ nodeId: stone.id }), tapAtDoor({}), tapAtDoor({ structureId: house.id })]).toEqual([
    false,
    false,
    true,
  ]);
});

test.each([
  [0, { x: 48, y: 110 }, { x: 48, y: -14 }],
  [180, { x: 48, y: -14 }, { x: 48, y: 110 }],
] as const)("a house turned by %i degrees is entered where its door is", (rotation, before, behind) => {
  const state = sample();
  const house = withSite(state, "CABIN");
  Object.assign(house, { rotation, complete: true });
  state.homeCabin = house;
  const standAt = ({ x, y }: { x: number; y: number }) => {
    state.position = { x: house.x * 32 + x, y: house.y * 32 + y };
    return passDoor(state);
  };
  // The wrong side is tried first, since a successful pass takes the player into the room. The two
  // points mirror each other about (48, 48), so half a turn of the house exchanges them.
  expect([standAt(behind), standAt(before)]).toEqual([false, true]);
});

test("whoever is stopped on the way to Tideglow gives up", () => {
  const state = sample();
  handleDragonInteract(state, 0);
  // An empty path with the goal still set is what being stopped looks like. The next tick must
  // then drop the goal, or the greeting would stay pending for ever.
  state.walkPath = [];
  tickDragon(state, 100);
  expect(state).toMatchObject({ goal: null, walkPath: [] });
});

test("Tideglow greets a stranger, wants its offering, and then is a friend", () => {
  const state = sample();
  handleDragonInteract(state, 0);
  expect(state).toMatchObject({
    goal: { pendingDragonInteract: true },
    noticeText: "Walking over to greet Tideglow...",
  });
  // Being moved to 100 units from the dragon replaces the walk. The greeting itself happens in the
  // tick, not in the interaction that started it.
  state.position = { x: state.dragonPos.x + 100, y: state.dragonPos.y };
  tickDragon(state, 1000);
  expect(state).toMatchObject({ dragonStage: "met", goal: null });

  // Three wood without any stone is not enough, and nothing may be taken. With one stone added,
  // two wood and one stone go: 3 becomes 1 and 1 becomes 0.
  state.bag = setLegacyResourceCounts(state.bag, { Vurozore: 3 });
  handleDragonInteract(state, 5000);
  expect(state.dragonStage).toBe("met");
  expect(legacyResourceCounts(state.bag).Vurozore).toBe(3);
  state.bag = setLegacyResourceCounts(state.bag, { Vurozore: 3, Vudadorov: 1 });
  const { xp } = state.charStats;
  handleDragonInteract(state, 10_000);
  expect(state.dragonStage).toBe("befriended");
  expect(legacyResourceCounts(state.bag)).toMatchObject({ Vurozore: 1, Vudadorov: 0 });
  expect(state.charStats.xp - xp).toBe(STARTER_DRAGON.rewardXp);
  // The place is copied, because a reference would follow the dragon and the comparison below
  // would hold wherever it went.
  const at = { ...state.dragonPos };
  tickDragon(state, 10_200);
  expect(tickDragon(state, 10_400)).toMatchObject({ ...at, state: "happy" });
});

test("E opens what is done in a finished building, unless something to gather is nearer", () => {
  const state = sample();
  const plot = withSite(state, "FARM_PLOT");
  plot.complete = true;
  state.position = { x: plot.x * 32 + 32, y: plot.y * 32 + 80 };
  const opened: string[] = [];
  // Nobody listens for the hub yet. The press must pass without an error, and it leaves no trace
  // in `opened`.
  interactOutdoors(state, 0);
  state.control.onOpenHub = (tab) => opened.push(tab);
  interactOutdoors(state, 0);
  expect(opened).toEqual(["farm"]);
  // The item lies at the player's own position, at distance 0, so it wins over the bed. `opened`
  // keeps its single entry and the wood goes into the bag.
  state.groundItems = [{ id: "loot-9", kind: "resource", resource: "Vurozore", qty: 1, ...state.position }];
  interactOutdoors(state, 0);
  expect(opened).toEqual(["farm"]);
  expect(countLegacyResource(state.bag, "Vurozore")).toBe(1);
});

test("a tap on a workshop walks up to it and opens its crafts; a lantern says what it is for", () => {
  const state = sample();
  const workshop = withSite(state, "WORKSHOP");
  workshop.complete = true;
  const opened: string[] = [];
  state.control.onOpenHub = (tab) => opened.push(tab);
  const { x, y } = siteCenter(workshop);
  const tap = () =>
    resolveTap(
      holding(state),
      { x: 0, y: 0, isTouch: true },
      { wx: x, wy: y, structureId: workshop.id },
      false,
    );
  // 260 units from the middle is too far to use the workshop, so the tap starts a walk and opens
  // nothing yet. The crafts open once the goal has been settled.
  state.position = { x, y: y + 260 };
  tap();
  expect(opened).toEqual([]);
  for (let now = 0; state.goal && now < 20_000; now += 50) {
    movePlayer(state, steer(holding(state), 50), false, 50, { nowMs: now + 1, wallMs: 0 });
    arrive(state, now);
  }
  expect(opened).toEqual(["craft"]);
  // The same site is turned into other buildings in place, and the player already stands beside
  // it, so these taps answer at once.
  workshop.templateId = "LANTERN";
  tap();
  expect(state.noticeText).toContain(BUILDING_HIERARCHY.LANTERN.purpose);
  workshop.templateId = "BENCH";
  tap();
  expect(state.noticeText, "nobody rests on it here").toBe("Rest Bench");
});

test("an animal that one taps is glad, and hears of it", () => {
  const state = sample();
  const scene = holding(state);
  const greeted: string[] = [];
  // Gladness is shown by the engine and the words by the state, so the test records the call to
  // the one and reads the notice of the other.
  Object.assign(scene.engine, { interactWildlife: (id: string) => greeted.push(id) });
  const hare = { wildlifeId: "hare-1", wildlifeKind: "hare", wildlifeName: "Shore Hare" };
  resolveTap(scene, { x: 0, y: 0, isTouch: true }, { wx: 0, wy: 0, ...hare }, false);
  expect([greeted, state.noticeText]).toEqual([["hare-1"], expect.stringContaining("Shore Hare")]);
});

test("hungry animals eat an open crop up to a limit, and leave", () => {
  const state = sample();
  const site = withSite(state, "FARM_PLOT");
  site.complete = true;
  furnishStart(state, 0);
  const mira = state.farmPlots.get("neighbour-plot-mira")!;
  // The bed is a copy of the neighbour's planted one, handed to the player and stripped of its
  // upgrade, so that it lies open to the animals while the neighbour's own must stay untouched.
  state.farmPlots.set(site.id, {
    ...mira,
    structureId: site.id,
    ownerId: "local-castaway",
    upgradeTier: "NONE",
    x: site.x,
    y: site.y,
  });
  // Seven raids, six seconds apart, bring the damage to 48 percent. The eighth, at 48 seconds,
  // finds the eater gone and the next animal, number 2, in its place.
  for (let now = 6000; now <= 42_000; now += 6000) raidFarm(state, now);
  expect([...state.farmCritters.values()]).toMatchObject([{ targetPlotId: site.id, state: "nibbling" }]);
  expect(state.farmPlots.get(site.id)?.critterDamagePct).toBe(48);
  raidFarm(state, 48_000);
  expect([...state.farmCritters.values()].map(({ id }) => id)).toEqual(["local-critter-2"]);
  expect(state.farmPlots.get("neighbour-plot-mira")?.critterDamagePct).toBe(0);
});

test("what was sown before the clock was set back ripens all the same", () => {
  const state = sample();
  furnishStart(state, 3_600_000);
  state.lastCritterTick = 3_600_000;
  // The clock now reads an hour less than at sowing. Taken literally, the crop would have been
  // sown in the future and could not be ripe a minute later.
  raidFarm(state, 0);
  expect(buildSnapshot(state, 0, 60_000).farmPlots).toMatchObject([{ stage: "ready" }]);
});

test("whoever takes a bed down has what was ripe there, and without room for it the bed stays", () => {
  const state = sample();
  const { id, x, y } = withSite(state, "FARM_PLOT");
  const soil = bareSoil({ id, x, y }, { id: "local-castaway", name: "You" });
  state.farmPlots.set(id, { ...soil, cropId: "SEA_OAT", plantedAt: 1, growDurationMs: 1 });
  const { bag } = state;
  // Every slot holds a hatchet and the silo is overfull too, so the harvest has nowhere to go. The
  // bed must then stay, as taking it down would destroy the crop.
  const full = bag.slots.map(() => ({ itemId: "STONE_HATCHET", qty: 1 }) as const);
  state.bag = { ...bag, slots: full };
  state.farmSilo = { counts: { CROP_SEA_OAT: 9999 } };
  removeStructure(state, id, 0);
  expect([state.structures.length, state.noticeText]).toEqual([1, expect.stringMatching(/^Pack full/)]);
  // The silo remains full, so it is the bag that takes the harvest. One call now does both,
  // harvesting first and dismantling after.
  state.bag = bag;
  removeStructure(state, id, 0);
  expect([state.structures, state.noticeText]).toEqual([
    [],
    expect.stringMatching(/^Harvested .* Dismantled/),
  ]);
});

test("a finished pond waters what is planted beside it", () => {
  const state = sample();
  const place = (templateId: PracticeStructure["templateId"], x: number) => {
    const site = withSite(state, templateId);
    // The place chosen by `withSite` is overridden so that bed and pond lie two cells apart in the
    // same row.
    site.x = x;
    site.complete = true;
    return site;
  };
  const { id, x, y } = place("FARM_PLOT", 10);
  place("POND", 12);
  state.farmPlots.set(id, bareSoil({ id, x, y }, { id: "local-castaway", name: "You" }));
  // The soil starts bare and nobody waters it. That it is watered right after planting comes from
  // the pond.
  handleFarmAction(state, { kind: "farmPlant", plotId: id, cropId: "SEA_OAT" }, 0);
  expect(state.farmPlots.get(id)).toMatchObject({ cropId: "SEA_OAT", watered: true });
});

test("the nibbler bites, can be swatted, and sends the beaten to a safe place", () => {
  const state = sample();
  state.position = { x: NIBBLER_HOLLOW.center.x + 10, y: NIBBLER_HOLLOW.center.y };
  state.charStats = { ...state.charStats, hp: 15 };
  let now = 0;
  // `now` is shared by all the waits, so the second goes on where the first stopped, and both
  // together must fit into 20 seconds.
  const wait = (until: () => boolean) => {
    for (; !until() && now < 20_000; now += 50) tickHollow(state, now, now);
  };
  // One bite takes 10, so 15 health points leave 5 and the player is still standing.
  wait(() => state.charStats.hp < 15);
  expect(state).toMatchObject({ charStats: { hp: 5 }, noticeText: "Hollow Nibbler bit you for 10 HP." });
  const { creature } = state.coastalCombat!;
  const { hp } = creature;
  swatCoastalNpc(state, now, now);
  expect(creature.hp).toBeLessThan(hp);
  // One point is less than a swat takes, and the health must end at 0, not below. The beaten
  // creature gives no experience.
  creature.hp = 1;
  swatCoastalNpc(state, now + 500, now + 500);
  expect([creature.hp, state.charStats.xp], "or one could hunt it for ever").toEqual([0, 0]);
  // The creature is revived so that it can bite again. With 5 points left, the next bite beats the
  // player, who comes to the safe place with at least 25.
  creature.hp = hp;
  wait(() => state.position.x === NIBBLER_HOLLOW.safe.x);
  expect(state.charStats.hp).toBeGreaterThanOrEqual(25);
  // Away from the hollow, a single tick ends the fight and forgets the creature.
  state.position = SPAWN;
  tickHollow(state, now, now);
  expect(state.coastalCombat).toBeNull();
});

test("a labyrinth is entered at its mouth, robbed of its strongbox, and pays outside", () => {
  const state = sample();
  const [cave] = SEA_CAVE_ENTRANCES;
  // At the spawn point the player is too far from the cave, so entering is refused with a notice
  // and no run is created.
  enterMaze(state, cave.id, 0, 0);
  expect(state).toMatchObject({ mazeState: null, noticeText: "Walk beside the Sea-Cave mouth to enter." });
  state.position = { x: cave.x + 100, y: cave.y };
  interactOutdoors(state, 0);
  // The run is held here by reference, because `mazeState` is null again once the player has left.
  const member = state.mazeState!;
  expect(buildSnapshot(state, 0, 0)).toMatchObject({
    tunnelMaze: { entranceId: cave.id },
    nearbySalvage: null,
  });

  const { seals, vault, spawn } = member.run.layout;
  // The order is part of the test: first the seals, then the strongbox, and the starting cell
  // last, where the same action leads outside.
  for (const { gx, gy } of [...seals, vault, spawn]) {
    member.position = mazeCellCentre(gx, gy);
    handleLocalMazeAction(state, { kind: "mazeInteract" }, 0, 0);
  }
  expect(state).toMatchObject({ mazeState: null, position: freeGroundBeside([], cave) });
  const { coins } = state.charStats;
  const wood = countLegacyResource(state.bag, "Vurozore");
  // The reward is claimed twice and must be paid once: 45 coins and 10 wood, not 90 and 20.
  for (let claim = 0; claim < 2; claim++) handleLocalMazeAction(state, { kind: "claimMazeQuest" }, 0, 0);
  expect(state.charStats.coins - coins).toBe(45);
  expect(countLegacyResource(state.bag, "Vurozore") - wood).toBe(10);
  expect(buildSnapshot(state, 0, 0)).toMatchObject({ mazeQuestClaimable: false, mazeClearCount: 1 });
});

test.each(["claim_starter_pouch", "claimMazeQuest"] as const)(
  "with a full pack, %s in the house lays the goods before its door",
  (kind) => {
    const state = sample();
    // The position is a point of the room, the outside one a point of the world. Goods that do not
    // fit must be laid out by the second, otherwise they would land near (128, 150) in the world,
    // where nobody is.
    Object.assign(state, {
      inside: true,
      outside: SPAWN,
      position: { x: 128, y: 150 },
      starterPouchReady: true,
    });
    state.mazeHistory.claimable = true;
    // With each slot taken, nothing can be stowed, so the reward has to appear on the ground.
    state.bag.slots = state.bag.slots.map(() => ({ itemId: "SPYGLASS", qty: 1 }));
    state.bag.equipment.pack = { itemId: "DRIFTWOOD_POUCH", qty: 1 };
    executeControlAction(state, { kind }, 0);
    expect(state.groundItems).not.toEqual([]);
    for (const { x, y } of state.groundItems) expect(Math.hypot(x - SPAWN.x, y - SPAWN.y)).toBeLessThan(200);
  },
);

test("what one taps in a labyrinth one walks up to and uses, and the next visit is to another one", () => {
  const state = sample();
  const [cave] = SEA_CAVE_ENTRANCES;
  const enter = () => {
    state.position = { x: cave.x, y: cave.y };
    enterMaze(state, cave.id, 0, 0);
    return state.mazeState!;
  };
  const first = enter();
  const { seals, sluices } = first.run.layout;
  // The whole labyrinth counts as seen, so that fog cannot keep a tap from leading to its target.
  first.fogMask.fill(MAZE_FOG.VISITED);
  const [seal, sluice] = [MAZE_TARGETS.seal(seals[0].sealId), MAZE_TARGETS.sluice(sluices[0].id)];
  const things = [seal, sluice, MAZE_TARGETS.decoy, MAZE_TARGETS.seam];
  // In some labyrinths one of them opens the way to the others.
  for (const mazeTarget of [...things, ...things]) {
    // Far behind it, as with the top of what is tall.
    resolveTap(holding(state), { x: 0, y: 0, isTouch: true }, { wx: 0, wy: 0, mazeTarget }, false);
    for (let now = 0; state.goal && now < 60_000; now += 50) {
      movePlayer(state, steer(holding(state), 50), false, 50, { nowMs: now + 1, wallMs: 0 });
      arrive(state, now);
    }
  }
  // Each thing was tapped twice, yet the sets hold one entry apiece and the flags are simply true,
  // so using something again does no harm.
  const { pulledSeals, sluicesOpened, decoyOpened, seamOpened } = first.run;
  expect([pulledSeals.size, sluicesOpened.size, decoyOpened, seamOpened]).toEqual([1, 1, true, true]);

  handleLocalMazeAction(state, { kind: "mazeLeave" }, 0, 0);
  // A new visit starts with no seal pulled and a layout with another fingerprint. The first run
  // can still be compared because it is held in `first`.
  const { run } = enter();
  expect([run.pulledSeals.size, run.layout.fingerprint === first.run.layout.fingerprint]).toEqual([0, false]);
});

test("whoever goes on pressing when they have come out of a labyrinth goes into no other one", () => {
  const state = sample();
  const [cave] = SEA_CAVE_ENTRANCES;
  state.position = { x: cave.x, y: cave.y };
  const isInAt = (now: number) => {
    interactOutdoors(state, now);
    return state.mazeState !== null;
  };
  state.stairsOut.follow(true, 5000);
  state.stairsOut.follow(false, 5000);
  // A press that is refused starts the wait anew. 7300 is 2300 ms after coming out, but only 900
  // after the press before, so it is refused; 8400 comes 1100 ms after the last one and leads in.
  expect([5500, 6400, 7300, 8400].map(isInAt)).toEqual([false, false, false, true]);
});

test("whoever runs on by themselves in a labyrinth stops at a wall, and not before", () => {
  const state = sample();
  const [cave] = SEA_CAVE_ENTRANCES;
  state.position = { x: cave.x, y: cave.y };
  enterMaze(state, cave.id, 0, 0);
  state.autoRunActive = true;
  const run = (step: number) => {
    for (let ms = 0; ms < 2000; ms += 100) {
      // The position is pushed by hand, so the walls play no part: steps of 10 look like a free
      // way, steps of 0 like a wall. The order matters, since a run that has ended does not begin
      // again.
      state.mazeState!.position.x += step;
      steer(holding(state), 100);
    }
    return state.autoRunActive;
  };
  expect([run(10), run(0)]).toEqual([true, false]);
});

test("whoever swats in a labyrinth reads what it did", () => {
  const state = sample();
  const [cave] = SEA_CAVE_ENTRANCES;
  state.position = { x: cave.x, y: cave.y };
  enterMaze(state, cave.id, 0, 0);
  const { run, position } = state.mazeState!;
  // The creature is laid on the player's own place, so the swat surely reaches it. Whether it is
  // hurt or driven off depends on its health, and the notice may say either.
  Object.assign(run.critters[0], position);
  handleLocalMazeAction(state, { kind: "mazeSwat", critterId: "nearest" }, 0, 0);
  expect(liveNotice(buildSnapshot(state, 0, 0))).toMatch(/^Swat landed|^Creature driven off/);
});

test("whom the creatures of a labyrinth beat is carried outside without a reward", () => {
  const state = sample();
  const [cave] = SEA_CAVE_ENTRANCES;
  state.position = { x: cave.x, y: cave.y };
  enterMaze(state, cave.id, 0, 0);
  const { run, position } = state.mazeState!;
  const [critter] = run.critters;
  // Position, patrol and cell are all moved to the start, so that the creature does not walk back
  // to its old round instead of biting.
  Object.assign(critter, position, {
    patrolOrigin: position,
    gx: run.layout.spawn.gx,
    gy: run.layout.spawn.gy,
  });
  state.charStats = { ...state.charStats, hp: 3 };
  // Three health points are soon gone. Being beaten ends the visit like leaving does, but it must
  // count neither as cleared nor as something to claim.
  for (let now = 2000; state.mazeState && now < 10_000; now += 50) tickLabyrinth(state, 50, now, now);
  expect(state).toMatchObject({ mazeState: null, mazeHistory: { claimable: false, clearCount: 0 } });
  expect(state.charStats.hp).toBeGreaterThanOrEqual(25);
  expect(state.noticeText).toContain("Pulled safely outside with gear intact");
});

test("a wish that the sample does not know changes nothing", () => {
  const state = sample();
  const before = state.bag;
  // The cast takes an unknown kind past the type checker. It must fall through without an error,
  // leaving the bag as it was and no notice.
  executeControlAction(state, { kind: "fly" } as never, 10);
  expect([state.bag, state.noticeText]).toEqual([before, undefined]);
});
