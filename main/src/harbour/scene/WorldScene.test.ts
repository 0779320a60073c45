import { expect, test } from "vitest";
import { SHORE, shoreSnapshot } from "../../scene/testing/shore";
import { playFrames } from "./testing/world";
import { startWalkTo } from "./walking";

test("one input goes out every 50 ms, also from somebody who stands still", () => {
  const { inputs, run } = playFrames();
  run(60);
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
  expect(state.heldKeys.size).toBe(0);
});

test("whoever walks up to a thing uses it when the server has them there", () => {
  const target = { id: "bench:1", label: "Bench", action: "USE", x: SHORE.x + 320, y: SHORE.y };
  const { state, snapshot, sent, run } = playFrames(shoreSnapshot({ game: { targets: [target] } }));
  startWalkTo(state, target, snapshot);
  state.pendingActivateId = target.id;
  run(100);
  expect(state.predicted.avatar.x).toBeGreaterThan(SHORE.x + 300);
  expect(sent).toEqual([]);
  state.pendingActivateId = target.id;
  snapshot.entities[0].x = SHORE.x + 250;
  run(1);
  expect(sent).toEqual([["INTERACT_START", { target_id: target.id }]]);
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
  state.jumpBufferUntil = 0;
  run(90);
  expect(state).toMatchObject({ jumpSeq: 1, predicted: { loco: { grounded: true } } });
  expect(inputs.at(-1)?.meta?.jumpSeq).toBe(1);
  expect(model.snapshot).not.toBeNull();
});
