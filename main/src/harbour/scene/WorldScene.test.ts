/*
 * Plays the world scene in frames and reads what comes of it. playFrames gives the scene state,
 * the model, a run function that lets a number of frames pass, and lists of the inputs, commands
 * and messages that went out. A test sets keys, walks or model flags between two runs, because the
 * scene only takes notice of them in a frame. Where a test compares two moments, the first run
 * shows that nothing has ended too early and the second that it does end.
 */
import { uuid } from "@brindova/protocol/testing/snapshots";
import type { WorldStructure } from "@brindova/protocol/worldLists";
import { structureDoor } from "@brindova/rules/game/collision";
import { seawardFrom } from "@brindova/rules/shoreline";
import { expect, test } from "vitest";
import { SHORE, shoreSnapshot } from "../../scene/testing/shore";
import { playFrames } from "./testing/world";
import { startPointerAutoRun, startWalkTo, walkToUse } from "./walking";

/**
 * Its place is in tiles of 32 units, so the tests multiply by 32 to get back to the world. They
 * take three tiles a side: x + 1.5 is the middle and x + 3 the far edge.
 */
const house: WorldStructure = {
  id: uuid(1),
  templateId: "CABIN",
  version: 1,
  rotation: 0,
  complete: true,
  x: Math.floor(SHORE.x / 32),
  y: Math.floor(SHORE.y / 32),
  ownerId: uuid(2),
  ownerName: "Mira",
  paid: { Vurozore: 0, Vudadorov: 0 },
};

test("one input goes out every 50 ms, also from somebody who stands still", () => {
  const { inputs, run } = playFrames();
  run(60);
  // Sixty frames make about a second, which holds twenty steps of 50 ms. The summed frame times
  // may fall just short of the last step, so 19 will do as well.
  expect(inputs.length).toBeGreaterThanOrEqual(19);
  expect(inputs.length).toBeLessThanOrEqual(20);
  expect(inputs.every(({ x, y }) => x === 0 && y === 0)).toBe(true);
});

test("a held key walks at once, and no further under a panel", () => {
  const { state, model, inputs, run } = playFrames();
  state.heldKeys.add("KeyS");
  run(6);
  expect(inputs.at(-1)).toMatchObject({ x: 0, y: 1 });
  expect(state.predicted.avatar.y).toBeGreaterThan(SHORE.y + 5);
  model.suspended = true;
  run(6);
  expect(inputs.at(-1)).toMatchObject({ x: 0, y: 0 });
  // The key is dropped and not just ignored, so the player doesn't walk on when the panel closes
  // with the key still down.
  expect(state.heldKeys.size).toBe(0);
});

test("whoever opens a panel on the way stays where they are, and uses nothing there, also once it closes", () => {
  const target = { id: "bench:1", label: "Bench", action: "SALVAGE", x: SHORE.x + 60, y: SHORE.y };
  const { state, snapshot, model, sent, run } = playFrames(shoreSnapshot({ game: { targets: [target] } }));
  walkToUse(state, target, snapshot);
  expect(state.walkPath).not.toEqual([]);
  model.suspended = true;
  // The frame under the panel has to drop the walk for good. The next one, with the panel closed,
  // would show a walk that was only put off. At 60 units the bench is within reach, as the table
  // of stuck walkers below has it, so a wish that survived could be sent.
  run(1);
  model.suspended = false;
  run(1);
  expect([state.walkPath, sent]).toEqual([[], []]);
});

test("a key that is pressed and let go between two frames still makes one step", () => {
  const { state, inputs, run } = playFrames();
  state.heldKeys.add("KeyS");
  state.heldKeys.delete("KeyS");
  // Seven frames last about 117 ms and hold two steps. The first still carries the key that is
  // already up, and the second is back at 0, so the press counts once.
  run(7);
  expect(inputs.map(({ y }) => y)).toEqual([1, 0]);
});

test.each([
  ["beyond reach they hear that there is no way", 600, [], ["Cannot walk to that spot."]],
  ["within reach they do what they came for", 60, [["INTERACT_START", { target_id: "bench:1" }]], []],
])("somebody gets stuck on the way: %s", (_, east, used, heard) => {
  const target = { id: "bench:1", label: "Bench", action: "SALVAGE", x: SHORE.x + east, y: SHORE.y };
  const { state, snapshot, sent, said, run } = playFrames(shoreSnapshot({ game: { targets: [target] } }));
  // Each move ends at the starting point with a collision, so nobody comes nearer and only the
  // distance to the bench decides between the two cases.
  state.engine.resolveWorldObjectCollision = () => ({ ...SHORE, collided: true });
  walkToUse(state, target, snapshot);
  run(200);
  expect([sent, said]).toEqual([used, heard]);
});

test("whoever walks up to a thing uses it when the server has them there", () => {
  const target = { id: "bench:1", label: "Bench", action: "USE", x: SHORE.x + 320, y: SHORE.y };
  const { state, snapshot, sent, run } = playFrames(shoreSnapshot({ game: { targets: [target] } }));
  startWalkTo(state, target, snapshot);
  state.goal = { pendingActivateId: target.id };
  run(100);
  expect(state.predicted.avatar.x).toBeGreaterThan(SHORE.x + 300);
  // The prediction has arrived, but the player's entity in the snapshot still stands at SHORE, 320
  // units away, so nothing may be sent yet.
  expect(sent).toEqual([]);
  state.goal = { pendingActivateId: target.id };
  // Changed in place: the scene compares snapshots by identity and doesn't accept this one anew,
  // so the prediction stays at the bench while the server's place moves to 70 units from it.
  snapshot.entities[0].x = SHORE.x + 250;
  run(1);
  expect(sent).toEqual([["INTERACT_START", { target_id: target.id }]]);
});

test("whoever gathers can be sent off to something else, and nobody from a bench", () => {
  const movedFrom = (power: string) => {
    const interaction = { targetId: "near", power, startedAt: 0, endsAt: 1, sources: [] };
    const { state, snapshot, run } = playFrames(shoreSnapshot({ you: { interaction } }));
    startWalkTo(state, { x: SHORE.x + 320, y: SHORE.y }, snapshot);
    run(30);
    return state.predicted.avatar.x - SHORE.x;
  };
  expect(movedFrom("SALVAGE")).toBeGreaterThan(50);
  // Exactly 0, because somebody at a bench may not make even one step in the thirty frames.
  expect(movedFrom("CRAFT")).toBe(0);
});

// At 5 frames a second a frame lasts 200 ms, as long as four input steps. The slow case gets 24
// seconds in all, the fast one 6.7.
test.each([
  [60, 400],
  [5, 120],
])("at %d frames a second one gets round the corner of a house to its door", (rate, frames) => {
  const { x, y } = house;
  const { door } = structureDoor(house);
  const at = { x: (x + 1.5) * 32 - 40, y: (y + 1.5) * 32 - 47 };
  const { state, snapshot, run } = playFrames(shoreSnapshot({ at, game: { worldStructures: [house] } }));
  startWalkTo(state, door, snapshot);
  run(frames, 1000 / rate);
  const { avatar } = state.predicted;
  expect(Math.hypot(avatar.x - door.x, avatar.y - door.y)).toBeLessThan(32);
});

test("whoever keeps walking against the back of a house comes round it", () => {
  const { x, y } = house;
  // Twelve units behind the back wall and level with its middle, so that KeyS pushes straight
  // against it.
  const at = { x: (x + 1.5) * 32, y: y * 32 - 12 };
  const { state, run } = playFrames(shoreSnapshot({ at, game: { worldStructures: [house] } }));
  state.heldKeys.add("KeyS");
  run(18);
  // For the first 0.3 seconds the wall just holds: x may differ by less than half a unit. Only
  // longer pressing leads round the house.
  expect(state.predicted.avatar.x).toBeCloseTo(at.x, 0);
  run(180);
  expect(state.predicted.avatar.y).toBeGreaterThan((y + 3) * 32);
});

test("from the shore one comes back over the bridge to the home islands", () => {
  const snapshot = shoreSnapshot({ you: { openWorld: false }, at: { x: 520, y: 210 } });
  const { game } = snapshot;
  const [crew] = game.flotillas;
  const ground = { x: 0, y: 0, width: 0, height: 0 };
  const shoreDock = {
    landingId: "shore-meadow-cove",
    socket: "east",
    bridge: ground,
    clearing: ground,
  } as const;
  game.flotillas = [{ ...crew, x: 0, y: 0, shoreDock }];
  game.homes = [{ id: uuid(1), ownerId: game.you.id, slot: 0, x: 0, y: 0, structures: [] }] as never;
  const { state, run } = playFrames(snapshot);
  state.heldKeys.add("KeyA");
  run(240);
  expect(state.predicted.avatar.x).toBeLessThan(320);
});

test.each([20, 30, 40])("at %d degrees nobody is caught at the corner of a house", (degrees) => {
  // Just outside the front right corner, 4 units to the side and 2 below. Getting past the back
  // edge takes 98 units from here.
  const at = { x: (house.x + 3) * 32 + 4, y: (house.y + 3) * 32 + 2 };
  const { state, run } = playFrames(shoreSnapshot({ at, game: { worldStructures: [house] } }));
  // Turning the camera slants the way of KeyW, so that the walk meets the corner at an angle
  // instead of running along the wall.
  state.engine.followCamera.track("me", degrees - 180, false, true, 0);
  state.heldKeys.add("KeyW");
  run(90);
  expect(state.predicted.avatar.y).toBeLessThan(house.y * 32);
});

test("whoever runs on by themselves reads how to stop, the first times", () => {
  const { state, said } = playFrames();
  for (let run = 0; run < 5; run++) startPointerAutoRun(state, null);
  expect(said).toEqual(Array(3).fill("You run on by yourself. A tap or click stops you."));
});

test("a run ends at a wall that holds one up, and at the deep water, but not on the way", () => {
  const { x, y } = house;
  // 80 units above the middle is 32 above the back edge, which leaves a short run before the wall.
  const behind = { x: (x + 1.5) * 32, y: (y + 1.5) * 32 - 80 };
  const toWall = playFrames(shoreSnapshot({ at: behind, game: { worldStructures: [house] } }));
  startPointerAutoRun(toWall.state, { x: 0, y: 1 });
  toWall.run(40);
  expect(toWall.state.autoRunActive).toBe(true);
  toWall.run(120);
  expect(toWall.state.autoRunActive).toBe(false);

  const seaward = seawardFrom(SHORE);
  // 160 units back from the shore, against the seaward direction, so the run has land before it
  // and is still going after half a second.
  const inland = { x: SHORE.x - seaward.x * 160, y: SHORE.y - seaward.y * 160 };
  const toSea = playFrames(shoreSnapshot({ at: inland }));
  startPointerAutoRun(toSea.state, seaward);
  toSea.run(30);
  expect(toSea.state.autoRunActive).toBe(true);
  toSea.run(600);
  expect(toSea.state).toMatchObject({
    autoRunActive: false,
    predicted: { loco: { swimMode: "float_tread" } },
  });
});

test("a jump asked for in the air is made on landing, and an old wish is forgotten", () => {
  const { state, model, inputs, run } = playFrames();
  const jump = () => {
    state.jumpTriggerPending = true;
    run(1);
  };
  jump();
  expect(state.jumpSeq).toBe(1);
  run(12);
  expect(state.predicted.loco.grounded).toBe(false);
  jump();
  expect(state.jumpSeq).toBe(1);
  // Makes the second wish an old one. If it were still valid at the landing, jumpSeq could rise to
  // 2.
  state.jumpBufferUntil = 0;
  run(90);
  expect(state).toMatchObject({ jumpSeq: 1, predicted: { loco: { grounded: true } } });
  expect(inputs.at(-1)?.meta?.jumpSeq).toBe(1);
  expect(model.snapshot).not.toBeNull();
});

test("the home islands hide the 3D world, but the inside of a house is shown", () => {
  const surface = { kind: "cabin", homeId: uuid(1), floor: 0, x: 128, y: 96 } as const;
  // openWorld is false both times, so the surface alone makes the difference. One frame is enough,
  // as the layers are checked in each frame that has a snapshot.
  const shown = [undefined, surface].map((inside) => {
    const { state, run } = playFrames(shoreSnapshot({ you: { openWorld: false, surface: inside } }));
    run(1);
    return state.engine.canvas.style.display;
  });
  expect(shown).toEqual(["none", "block"]);
});
