import type { SoundName } from "@brindova/content/sounds";
import type { Point } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import type { Snapshot } from "@brindova/protocol/messages";
import { lastOwnStrike } from "@brindova/rules/creatures/swat";
import { structureDoor } from "@brindova/rules/game/collision";
import type { SceneKind } from "../../engine3d/cameraState";
import { lookAtDoor } from "../../scene/buildings/outlook";
import { TOUCH_GESTURES } from "../../scene/touchGestures";
import { sampleActors } from "./actors";
import { COURT_EDGE } from "./framing";
import { isOutdoors, ownEntity, surroundingsOf } from "./place";
import { reconcile } from "./prediction";
import type { SceneState } from "./state";
import { stopWalking } from "./walking";

/** How long after a portal the keys that were held through it are still ignored. */
const PORTAL_MEMORY_MS = 4000;

/** Takes over a snapshot, unless it doesn't say where the player is. */
export function accept(state: SceneState, snapshot: Snapshot, now: number): void {
  const own = ownEntity(snapshot);
  if (!own) return;
  const last = state.lastSnapshot;
  const { game } = snapshot;
  state.lastSnapshot = snapshot;
  // After a command the session gives a copy of the last one, which brings nothing new.
  if (last && isSameMoment(last, snapshot)) return;

  frameScene(state, game);
  const isNewPlace = !last || isElsewhere(last, snapshot);
  if (last && isNewScene(last.game, game)) enterScene(state, now);
  else if (isNewPlace) {
    state.walkPath = [];
    state.objectPose = null;
  }
  if (last) noteWork(state, last.game, game, now);
  if (last) playCues(state, last.game, game);
  if (last) stepOut(state, last.game, snapshot, own);
  dropPassedDoor(state, game, own.x);
  reconcile(state, snapshot, own, { isNewPlace, jumpSeq: state.jumpSeq, guards: state.guards });
  sampleActors(state.actors, snapshot, now);
}

function isSameMoment(a: Snapshot, b: Snapshot): boolean {
  return a.room_id === b.room_id && a.room_epoch === b.room_epoch && a.snapshot_seq === b.snapshot_seq;
}

function isElsewhere(a: Snapshot, b: Snapshot): boolean {
  return (
    a.room_id !== b.room_id ||
    a.room_epoch !== b.room_epoch ||
    a.game.you.flotillaId !== b.game.you.flotillaId ||
    a.game.you.surfaceEpoch !== b.game.you.surfaceEpoch
  );
}

function isNewScene(a: GameState, b: GameState): boolean {
  return (
    a.you.surfaceEpoch !== b.you.surfaceEpoch ||
    Boolean(a.encounter) !== Boolean(b.encounter) ||
    Boolean(a.tunnelMaze) !== Boolean(b.tunnelMaze)
  );
}

/** Work begins by itself at a site that was just staked, and after a cut line: whoever presses there then wants no end of it. */
function noteWork(state: SceneState, before: GameState, game: GameState, now: number): void {
  const id = game.you.interaction?.targetId;
  const isNew = id !== before.you.interaction?.targetId;
  if (id && isNew && !game.encounter) state.begun = { id, at: now };
}

/** Each kind of scene keeps its own zoom. */
function frameScene({ engine, model }: SceneState, game: GameState): void {
  const { zoom, manualZoom = false } = model;
  const framing = engine.cameraState.transition(frameKind(game), game.you.id, { zoom, manualZoom });
  if (!framing) return;
  model.zoom = framing.zoom;
  model.manualZoom = framing.manualZoom;
  engine.followCamera.reset();
}

/** When the player leaves a house or a cave, the view shows its door or mouth, with them before it. */
function stepOut(
  state: SceneState,
  before: GameState,
  { game, you_id }: Snapshot,
  own: Readonly<Point>,
): void {
  const outward = isOutdoors(game) ? wayOut(before, game) : undefined;
  if (outward) lookAtDoor(state.engine, you_id, outward, surroundingsOf(state, game, own));
}

/** Caves open to the south. */
const OUT_OF_CAVE: Readonly<Point> = { x: 0, y: 1 };

function wayOut({ you, tunnelMaze }: GameState, { worldStructures }: GameState): Readonly<Point> | undefined {
  if (tunnelMaze) return OUT_OF_CAVE;
  const house = you.surface && worldStructures?.find(({ id }) => id === you.surface?.structureId);
  return house && structureDoor(house).outward;
}

function frameKind({ tunnelMaze, encounter, you }: GameState): SceneKind {
  if (tunnelMaze) return "maze";
  if (encounter) return "observatory";
  if (you.surface) return "interior";
  return you.skiff ? "passage" : "world";
}

/** Through a door or a portal: nothing of the old place goes on. */
function enterScene(state: SceneState, now: number): void {
  const { model, portalEntry } = state;
  if (portalEntry && now - portalEntry.at <= PORTAL_MEMORY_MS) {
    for (const code of state.heldKeys) state.heldThroughPortal.add(code);
  }
  // The second of two quick presses was meant for the door.
  state.portalInputUntil = Math.max(state.portalInputUntil, now + TOUCH_GESTURES.doubleTapMs);
  stopWalking(state);
  state.holdWalk = null;
  state.lastTap = null;
  state.objectPose = null;
  state.heldKeys.clear();
  state.keyboard.resetKeys();
  model.direction = { x: 0, y: 0 };
  model.overview = false;
  model.cameraMode = "follow";
  model.freeView = undefined;
}

function playCues({ gameSfx, model }: SceneState, before: GameState, after: GameState): void {
  const play = (name: SoundName) => gameSfx.play(name, model.muteEffects);
  const strike = lastStrikeOf(after);
  if (strike && strike !== lastStrikeOf(before)) play("critter-swat");
  const [old, maze] = [before.tunnelMaze, after.tunnelMaze];
  if (!old || !maze) return;
  const pulled = ({ seals }: typeof maze) => seals.filter((seal) => seal.pulled).length;
  const threatens = ({ critters }: typeof maze) => critters.some(({ state }) => state === "windup");
  if (pulled(maze) > pulled(old)) play("seal-pull");
  if (maze.vault.unlocked && !old.vault.unlocked) play("vault-unlock");
  if (maze.chalkMarks.length > old.chalkMarks.length) play("chalk-scratch");
  if (threatens(maze) && !threatens(old)) play("critter-skitter");
}

function lastStrikeOf({ tunnelMaze, coastalEncounter, you }: GameState): string | undefined {
  return lastOwnStrike(you.id, tunnelMaze, coastalEncounter)?.id;
}

function dropPassedDoor({ model }: SceneState, { encounter }: GameState, x: number): void {
  if (!encounter) return;
  const passed = x >= COURT_EDGE ? "observatory-door" : "observatory-exit";
  if (model.selectedTarget !== passed) return;
  model.selectedTarget = null;
  model.selectTarget?.(null);
  model.onGuide?.(null);
}
