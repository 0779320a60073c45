/*
 * Runs the harbour scene without a page or a renderer, so that tests can feed it a snapshot and
 * look at what comes out. One builder wires a scene model, an engine that finds nothing and a
 * scene state, and swaps the outlets of the model for recorders. The other puts that same world
 * into a WorldScene and steps it frame by frame. The arrays handed back are the ones the recorders
 * push to, so they go on filling while a test acts.
 */
import type { GameTarget } from "@brindova/protocol/gameState";
import { CameraState } from "../../../engine3d/cameraState";
import { FollowCamera } from "../../../engine3d/followCamera";
import { RuntimeCamera } from "../../../scene/runtime/RuntimeCamera";
import { createSceneModel, type InputMeta, type SendCommand } from "../../../scene/sceneModel";
import { SHORE, shoreSnapshot } from "../../../scene/testing/shore";
import { accept } from "../accept";
import { createAimController } from "../aim";
import { createSceneState, type SceneEngine, type SceneState } from "../state";
import { WorldScene } from "../WorldScene";

const FRAME_MS = 1000 / 60;

/**
 * Picks hit nothing and collisions hand back the coordinates they were given, so no object of the
 * 3D world bars a way here. The two cameras are real objects, so code that reads or turns them
 * works as usual.
 */
function fakeEngine(): SceneEngine {
  return {
    canvas: {} as HTMLCanvasElement,
    followCamera: new FollowCamera(),
    cameraState: new CameraState(null),
    render: () => {},
    uncover: () => {},
    keepNamesOff: () => {},
    pick: () => undefined,
    pickBuilding: () => undefined,
    pickByFinger: () => undefined,
    pickAtReticle: () => undefined,
    interactWildlife: () => {},
    pollPredatorEvent: () => null,
    isBlockedByWorldObject: () => false,
    resolveWorldObjectCollision: (x, y) => ({ x, y, collided: false }),
    constrainCanopyRampMovement: (x, y) => ({ x, y, constrained: false }),
  };
}

/** The id of what the player walks up to. */
export function goalOf({ goal }: Pick<SceneState, "goal">): string | null {
  // Only the first value of the goal counts, and only if it is a string: { pendingActivateId:
  // "saw" } gives "saw", while { pendingDragonInteract: true } or a goal that holds a whole prop
  // gives null.
  const [id] = Object.values(goal ?? {});
  return typeof id === "string" ? id : null;
}

/** The scene without a page: what it would send and say is written down. */
export function playAlone(snapshot = shoreSnapshot()) {
  const model = createSceneModel(false);
  const sent: [kind: string, payload: unknown][] = [];
  const said: string[] = [];
  const interact: SendCommand = (kind, payload) => {
    sent.push([kind, payload]);
    return true;
  };
  Object.assign(model, { snapshot, paused: false, receivedAt: performance.now(), interact });
  model.hint = (text) => said.push(text);
  model.selectTarget = (id) => {
    model.selectedTarget = id;
  };
  const engine = fakeEngine();
  const state = createSceneState({
    model,
    engine,
    aim: createAimController(model, { pickSceneCenter: () => undefined }),
    camera: new RuntimeCamera(1280, 720),
    scale: { width: 1280, height: 720 },
    keyboard: { enabled: true, resetKeys: () => {} },
  });
  const heard: string[] = [];
  state.gameSfx = { play: (name) => heard.push(name), playSpatial: () => true, dispose: () => {} };
  state.connection = model.connection;
  // Comes after the recorders are in place, so whatever is sent, said or played while the snapshot
  // is taken in is already written down.
  accept(state, snapshot, performance.now());
  return { model, state, snapshot, sent, said, heard };
}

/** Plays frames as the runtime does, and writes down the inputs that go out. */
export function playFrames(snapshot = shoreSnapshot()) {
  const world = playAlone(snapshot);
  const { state, model } = world;
  const { engine, aim } = state;
  const inputs: { x: number; y: number; meta?: InputMeta }[] = [];
  model.sendInput = (x, y, meta) => inputs.push({ x, y, meta });
  Object.assign(engine.canvas, { style: {} });
  const container = {} as HTMLElement;
  const scene = new WorldScene({ model, engine, aim, container, isMounted: () => true, onUnmount: () => {} });
  // Puts in the state that playAlone has filled, so the scene and the test work on one and the
  // same object.
  Object.assign(scene, { state, game: { canvas: { style: {}, dataset: {} } } });
  let time = 0;
  const run = (frames: number, frameMs = FRAME_MS) => {
    for (let frame = 0; frame < frames; frame++) {
      // The clock starts at 0, goes on between calls of `run` and is apart from performance.now(),
      // which stamped the snapshot. Two runs of 60 frames end at about 2000 ms.
      time += frameMs;
      scene.update(time, frameMs);
    }
  };
  return { ...world, inputs, run };
}

/** Something that can be used, so many units east of the player. */
export function targetAt(east: number, target: Partial<GameTarget> & { id: string }): GameTarget {
  // The spread comes last, so a test can replace the label, the action and even the place.
  return { label: "Thing", action: "USE", x: SHORE.x + east, y: SHORE.y, ...target };
}
