import type { Point } from "@brindova/content/world-geography/units";
import type { Snapshot } from "@brindova/protocol/messages";
import type { BreakerControl } from "@brindova/rules/creatures/breaker";
import type { WorldObjectGuards } from "@brindova/rules/locomotion/outdoors";
import { HoldIntentTracker } from "../../engine3d/observatory/HoldIntentTracker";
import type { WorldEngine3D } from "../../engine3d/WorldEngine3D";
import { SoundEffects } from "../../scene/audio/SoundEffects";
import type { HouseShow } from "../../scene/buildings/newHouse";
import type { CameraGestures } from "../../scene/cameraInput";
import { HeldKeys } from "../../scene/heldKeys";
import type { InteractionSpot } from "../../scene/interactionSpots";
import { type KeybindingMap, loadKeybindings } from "../../scene/keybindings/keybindings";
import { StairsOut } from "../../scene/leaveCave";
import type { OneOf } from "../../scene/oneOf";
import type { RuntimeCamera, RuntimeKeyboard, ScaleManager } from "../../scene/runtime";
import type { SceneModel } from "../../scene/sceneModel";
import { createSteering, type HoldWalk, type LastTap, type Steering } from "../../scene/steering";
import type { SceneActor } from "./actors";
import type { AimController } from "./aim";
import type { Furniture } from "./furniture";
import { OutcomeTones } from "./OutcomeTones";
import { createPrediction, type Prediction } from "./prediction";

/** What the scene asks of the 3D world. */
export type SceneEngine = Pick<
  WorldEngine3D,
  | "canvas"
  | "followCamera"
  | "cameraState"
  | "render"
  | "keepNamesOff"
  | "uncover"
  | "pick"
  | "pickByFinger"
  | "pickBuilding"
  | "pickAtReticle"
  | "interactWildlife"
  | "pollPredatorEvent"
  | "isBlockedByWorldObject"
  | "resolveWorldObjectCollision"
  | "constrainCanopyRampMovement"
>;

/** Where things are heard, seen and pressed. */
export interface SceneSurroundings {
  model: SceneModel;
  engine: SceneEngine;
  aim: AimController;
  /** Of the 2D layer. It draws nothing; its numbers say what part of the world is in view. */
  camera: RuntimeCamera;
  scale: Pick<ScaleManager, "width" | "height">;
  keyboard: Pick<RuntimeKeyboard, "enabled" | "resetKeys">;
}

/** Everything that the world's scene remembers from frame to frame. Times are of the page's own clock. */
export interface SceneState extends SceneSurroundings, Prediction, Steering, CameraReports, Cues {
  gestures: CameraGestures | null;
  /** The one that the prediction rests on. */
  lastSnapshot: Snapshot | null;
  /** The model's, as it was last seen. */
  connection: number;
  actors: Map<string, SceneActor>;
  leverIntent: HoldIntentTracker;
  guards: WorldObjectGuards;

  keybindings: KeybindingMap;
  keybindingsVersionSeen: number;
  /** By the codes of the page's key events. */
  heldKeys: HeldKeys;
  /** Held while the player went through a portal. They count again after a release. */
  heldThroughPortal: Set<string>;
  holdWalk: HoldWalk | null;
  goal: Goal | null;
  /** What was begun last, and when, and what is still chosen from before that. */
  begun: { id: string; at: number; before?: string } | null;
  readonly stairsOut: StairsOut;
  /** The furniture that the player sits at or lies in, until they move. */
  objectPose: InteractionSpot | null;
  /** The one whose status the player was told last. */
  toldPose: InteractionSpot | null;
  /** Counts what the starter dragon enjoyed. */
  dragonCelebrateSeq: number;
  lastTap: LastTap | null;
  heldPointer: HeldPointer | null;
  /** Pointers whose release means nothing. */
  ignoredHoldPointers: Set<number>;

  /** Taps and uses wait until then. */
  portalInputUntil: number;
  portalEntry: { id: string; at: number } | null;
}

/** What the player walks up to something for. It is done on arrival (`arrivals.ts`). */
export type Goal = OneOf<{
  pendingActivateId: string;
  pendingCabinFurniture: Furniture;
  pendingNpcInteractId: string;
  /** The starter dragon's greeting. */
  pendingDragonInteract: true;
  pendingForageProp: ForageProp;
  /** What eats the crops. */
  pendingCritterId: string;
  /** The control of the Breaker's round. */
  pendingBreaker: BreakerControl;
}>;

export interface ForageProp extends Point {
  id: string;
  kind: string;
  name: string;
}

/** A press on a lever of an expedition, which holds it after a moment. */
export interface HeldPointer {
  pointerId: number;
  target: string;
  started: boolean;
  timer: number;
}

/** What was reported last, so that only changes are. */
export interface CameraReports extends HouseShow {
  /** The plan that the view was turned to. */
  framedPlan?: string;
  viewKey: string;
  reportedView: string;
  reportedWorld: string;
  /** The dragon that the view stays on, and until when. */
  watched: { id: string; until: number; aside: number } | null;
  /** For how long the player has stood in a stone. */
  inStoneMs: number;
  /** Frame time. */
  lastGuide: number;
  /** The place that the player asked to be led to. */
  guidedPlace: GuideSubject | null;
  /** Where a mouse rests over the world, in pixels of the page. */
  mouse: Point | null;
  /** Frame time. */
  lastMouseLook: number;
  /** The name of what it can use there. */
  usable: string | undefined;
}

/** What the guide points to. */
export interface GuideSubject extends Point {
  id: string;
  label: string;
  /** One sails there, and counts from the crew's own island. */
  isVoyage: boolean;
  isBySea: boolean;
  range: number;
}

export interface Cues {
  gameSfx: Pick<SoundEffects, "play" | "playSpatial" | "dispose">;
  observatorySound: Pick<OutcomeTones, "unlock" | "play" | "stop" | "close">;
  heardEffect: string;
  /** Whether a brake could be released in the frame before. */
  heardStable: boolean;
  /** How many of a newcomer's apparatus were done when last looked at. */
  heardSteps: number | undefined;
  heardPortalAt: number;
  lastInteractionSfx: string;
  lastHammerSfx: number;
}

export function createSceneState(surroundings: SceneSurroundings, nowMs = performance.now()): SceneState {
  return {
    ...surroundings,
    ...createPrediction(nowMs),
    ...createSteering(),
    gestures: null,
    lastSnapshot: null,
    connection: -1,
    actors: new Map(),
    leverIntent: new HoldIntentTracker(),
    guards: objectGuards(surroundings.engine),
    keybindings: loadKeybindings(),
    keybindingsVersionSeen: -1,
    heldKeys: new HeldKeys(),
    heldThroughPortal: new Set(),
    holdWalk: null,
    lastTap: null,
    heldPointer: null,
    ignoredHoldPointers: new Set(),
    portalInputUntil: 0,
    portalEntry: null,
    goal: null,
    begun: null,
    stairsOut: new StairsOut(),
    objectPose: null,
    toldPose: null,
    dragonCelebrateSeq: 0,
    viewKey: "",
    reportedView: "",
    reportedWorld: "",
    watched: null,
    inStoneMs: 0,
    lastGuide: 0,
    guidedPlace: null,
    mouse: null,
    lastMouseLook: 0,
    usable: undefined,
    gameSfx: new SoundEffects(),
    observatorySound: new OutcomeTones(),
    heardEffect: "",
    heardStable: false,
    heardSteps: undefined,
    heardPortalAt: 0,
    lastInteractionSfx: "",
    lastHammerSfx: 0,
  };
}

/** What the renderer has put into the world, which only the page knows. */
function objectGuards(engine: SceneEngine): WorldObjectGuards {
  return {
    keepOnRamp({ x, y }) {
      const held = engine.constrainCanopyRampMovement(x, y);
      return held.constrained ? { x: held.x, y: held.y } : undefined;
    },
    pushOut({ x, y }) {
      const pushed = engine.resolveWorldObjectCollision(x, y);
      return pushed.collided ? { x: pushed.x, y: pushed.y } : undefined;
    },
  };
}
