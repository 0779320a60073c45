import { expect, test } from "vitest";
import type { InputMeta } from "./sceneModel";
import { playAlone, SHORE, shoreSnapshot } from "./testing/world";
import { WorldScene } from "./WorldScene";
import { startWalkTo } from "./walking";

const FRAME_MS = 1000 / 60;

/** Plays frames as the runtime does, and writes down the inputs that go out. */
function play(snapshot = shoreSnapshot()) {
  const world = playAlone(snapshot);
  const { state, model } = world;
  const inputs: { x: number; y: number; meta?: InputMeta }[] = [];
  model.sendInput = (x, y, meta) => inputs.push({ x, y, meta });
  const { engine, aim } = state;
  const setup = {
    model,
    engine,
    aim,
    container: {} as HTMLElement,
    isMounted: () => true,
    onUnmount: () => {},
  };
  const scene = Object.assign(new WorldScene(setup), { state, game: { canvas: { style: {}, dataset: {} } } });
  Object.assign(engine.canvas, { style: {} });
  let time = 0;
  const run = (frames: number) => {
    for (let frame = 0; frame < frames; frame++) {
      time += FRAME_MS;
      scene.update(time, FRAME_MS);
    }
  };
  return { ...world, inputs, run };
}

test("one input goes out every 50 ms, also from somebody who stands still", () => {
  const { inputs, run } = play();
  run(60);
  expect(inputs.length).toBeGreaterThanOrEqual(19);
  expect(inputs.length).toBeLessThanOrEqual(20);
  expect(inputs.every(({ x, y }) => x === 0 && y === 0)).toBe(true);
});

test("a held key walks at once, and no further under a panel", () => {
  const { state, model, inputs, run } = play();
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
  const { state, snapshot, sent, run } = play(shoreSnapshot({ game: { targets: [target] } }));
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
  const { state, model, inputs, run } = play();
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
