import { randomSpawnPoint } from "@brindova/content/shorelines";
import type { Point } from "@brindova/content/world-geography/units";
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import type { Snapshot } from "@brindova/protocol/messages";
import { plainSnapshot } from "@brindova/protocol/testing/snapshots";
import { vi } from "vitest";
import { CameraState } from "../../../engine3d/cameraState";
import { FollowCamera } from "../../../engine3d/followCamera";
import { RuntimeCamera } from "../../runtime/RuntimeCamera";
import { accept } from "../accept";
import { createAimController } from "../aim";
import { createSceneModel, type SendCommand } from "../sceneModel";
import { createSceneState, type SceneEngine } from "../state";

/** Dry land by the sea, always the same. */
export const SHORE: Readonly<Point> = (() => {
  const { x, y } = randomSpawnPoint(() => 0.3);
  return { x, y };
})();

export function fakeEngine(): SceneEngine {
  return {
    canvas: {} as HTMLCanvasElement,
    followCamera: new FollowCamera(),
    cameraState: new CameraState(null),
    render: () => {},
    pick: () => undefined,
    pickAtReticle: () => undefined,
    interactWildlife: () => {},
    pollPredatorEvent: () => null,
    isBlockedByWorldObject: () => false,
    resolveWorldObjectCollision: (x, y) => ({ x, y, collided: false }),
    constrainCanopyRampMovement: (x, y) => ({ x, y, constrained: false }),
  };
}

type Changes = { you?: Partial<GameState["you"]>; game?: Partial<GameState>; at?: Point };

/** The player alone on the shore of the open world, with a few changes. */
export function shoreSnapshot({ you, game, at = SHORE }: Changes = {}): Snapshot {
  const snapshot = plainSnapshot();
  Object.assign(snapshot.entities[0], { x: at.x, y: at.y });
  Object.assign(snapshot.game.you, { openWorld: true, worldLocation: { x: at.x, y: at.y } }, you);
  Object.assign(snapshot.game, game);
  return snapshot;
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
  state.gameSfx = { play: vi.fn(), playSpatial: vi.fn(() => true), dispose: () => {} };
  state.connection = model.connection;
  accept(state, snapshot, performance.now());
  return { model, state, snapshot, sent, said };
}

/** Something that can be used, so many units east of the player. */
export function targetAt(east: number, target: Partial<GameTarget> & { id: string }): GameTarget {
  return { label: "Thing", action: "USE", x: SHORE.x + east, y: SHORE.y, ...target };
}
