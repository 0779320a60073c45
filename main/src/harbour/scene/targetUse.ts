import { observatoryFixture, starsShown } from "@brindova/content/expeditions/observatory";
import { actionOf, countsEachPress, isHouseDoor } from "@brindova/content/usables";
import { nearestTo, type Point, pointDistance } from "@brindova/content/world-geography/units";
import type { Flotilla, GameState, GameTarget } from "@brindova/protocol/gameState";
import type { PlayerEntity, Snapshot } from "@brindova/protocol/messages";
import { crewFormationBounds } from "@brindova/rules/game/formation";
import { planeDistance } from "@brindova/rules/game/tiles";
import { MAZE_TARGETS } from "@brindova/rules/labyrinth/targets";
import { buildControlCommand, type ControlOperation } from "../../engine3d/observatory/controls";
import { inOrder } from "../../i18n/inOrder";
import { toldHere } from "../../i18n/told";
import { leaveQuestion } from "../../scene/leaveCave";
import { isDiagram, isPuzzleControl } from "../../scene/puzzleControl";
import { interactionRange } from "../../scene/reach";
import { TOUCH_GESTURES } from "../../scene/touchGestures";
import { whyWait } from "./nextInHall";
import { isWrapping, ownCrew, ownEntity, serverNow, targetOf } from "./place";
import { isPortal, type PortalTarget, portalInReach } from "./portals";
import type { SceneState } from "./state";
import { stopWalking, walkToUse } from "./walking";

/** What using a thing does: a command, a voyage, or a word on why not. */

const PORTAL_REST_MS = 360;
const GATE_RANGE = 192;
const DOCK_RANGE = 288;
/** Whoever taps a thing twice within this time has not seen yet that the work began, and does not want to end it. */
const IMPATIENT_MS = 1200;
/** Longer for a building that was just staked: players tap it to begin, though the work has begun by itself. */
const JUST_STAKED_MS = 5000;
/** Taps that follow each other so soon are one run, however long it goes on. */
const RUN_MS = 600;

interface Use {
  state: SceneState;
  game: GameState;
  target: GameTarget;
  player: PlayerEntity;
  operation?: ControlOperation;
}

/** Answers whether that settled it. Otherwise the player must come nearer, or something else is meant. */
export function useTarget(state: SceneState, target: GameTarget, operation?: ControlOperation): boolean {
  const { snapshot } = state.model;
  if (!snapshot) return false;
  const { game } = snapshot;
  const player = ownEntity(snapshot);
  if (isPortal(target) && player) return crossPortal(state, game, target, player);
  const crew = ownCrew(game);
  if (target.destination && crew) return sail(state, game, target, crew);
  if (target.action === "SHORE_DOCK" && crew) return buildDock(state, game, target, crew);
  if (!player || !isUsedAtOnce(target)) return false;
  return operate({ state, game, target, player, operation });
}

/** How near hands must be to a tree or a rock, and to what stands on an expedition's ground, in world units. */
const AT_WORK = 32;
const AT_STATION = 48;
/** From this far beside the middle of a star diagram a phone still shows all its switches. */
const BEFORE_DIAGRAM = 22;
/** In the same cell of a labyrinth as the thing, or in the next one. */
const AT_LEVER = 40;

/** Whether one stands as near to a thing as hands need. The server lets them work from further off. */
export function isWithinArms({ game }: Snapshot, player: Readonly<Point>, target: GameTarget): boolean {
  const away = distanceToTarget(game, player, target);
  if (target.action === "SALVAGE") return away <= AT_WORK;
  if (target.action === "MAZE_INTERACT") return away <= AT_LEVER;
  const { encounter } = game;
  if (isDiagram(target)) return Math.abs(player.x - target.x) <= BEFORE_DIAGRAM;
  // The machines of the Observatory leave few seconds, and have a short reach of their own.
  const isMachine = (encounter?.kind ?? "OBSERVATORY") === "OBSERVATORY" && isPuzzleControl(target);
  return !encounter || isMachine || away <= AT_STATION;
}

/** A shorter way is not worth going. */
const A_STEP = 8;

/** The same as `useTarget`, but the player first walks up to what takes their hands, if there is a way. */
export function goAndUse(state: SceneState, target: GameTarget): boolean {
  if (isTooEarly(state, target)) return true;
  const { snapshot } = state.model;
  const player = snapshot && ownEntity(snapshot);
  const isBegun = snapshot?.game.you.interaction?.targetId === target.id;
  if (player && !isBegun && inReachOf(snapshot, target) && !isWithinArms(snapshot, player, target)) {
    walkToUse(state, target, snapshot);
    const end = state.walkPath.at(-1);
    if (end && planeDistance(end, state.predicted.avatar) > A_STEP) {
      // Its panel is open on arrival.
      if (!isUsedAtOnce(target)) state.model.selectTarget?.(target.id);
      return true;
    }
    stopWalking(state);
  }
  return useTarget(state, target);
}

/** Whether a machine of the Observatory still needs time, or another one comes next. Then the player hears so. */
export function isTooEarly({ model }: SceneState, target: GameTarget): boolean {
  const { snapshot } = model;
  if (!snapshot || !inReachOf(snapshot, target)) return false;
  const word = whyWait(target, snapshot.game, serverNow(model, snapshot.game));
  if (word) model.hint?.(word);
  return word !== undefined;
}

/** Whether one press is enough. What takes a power or offers a choice is used in its panel, and doors are entered. */
export function isUsedAtOnce(target: GameTarget): boolean {
  const { action, power, powers } = target;
  return !(power || powers?.length || isHouseDoor(target) || actionOf(action)?.tap === "panel");
}

/** Whether the use key does something with it, for whoever stands within reach. */
export function isUsedByKey(target: GameTarget): boolean {
  return Boolean(target.portal || target.destination) || isHouseDoor(target) || isUsedAtOnce(target);
}

function crossPortal(
  state: SceneState,
  game: GameState,
  target: PortalTarget,
  player: PlayerEntity,
): boolean {
  const { model } = state;
  const now = performance.now();
  if (now < state.portalInputUntil) return true;
  if (target.portal.expiresAt <= serverNow(model, game)) {
    model.hint?.("This Home Portal has closed.");
    return true;
  }
  if (!portalInReach(state, game, player, target)) return false;
  state.walkPath = [];
  state.holdWalk = null;
  model.direction = { x: 0, y: 0 };
  if (model.interact?.("INTERACT_START", { target_id: target.id })) {
    state.portalInputUntil = now + PORTAL_REST_MS;
    state.portalEntry = { id: target.id, at: now };
    // Nobody is led back to it from the other side.
    model.selectTarget?.(null);
  } else model.hint?.("Wait for the current action to finish.");
  return true;
}

function sail({ model }: SceneState, { you }: GameState, target: GameTarget, crew: Flotilla): boolean {
  const { x, y, range = GATE_RANGE, destination } = target;
  if (planeDistance(you.skiff ?? crew, target) <= range) {
    if (destination) model.travel?.(destination);
  } else if (you.skiff) model.interact?.("AUTOPILOT_SET", { target_x: x, target_y: y });
  else model.hint?.("Sail closer to this passage, then tap it to travel.");
  return true;
}

function buildDock(state: SceneState, game: GameState, target: GameTarget, crew: Flotilla): boolean {
  const { width, height } = crewFormationBounds(crew.members, game.homes);
  const middle = { x: crew.x + width / 2, y: crew.y + height / 2 };
  if (planeDistance(middle, target) > (target.range ?? DOCK_RANGE) + Math.max(width, height) / 2) {
    state.model.hint?.("Sail your island closer to the shoreline landing, then tap to build a shore dock.");
  } else toggleInteraction(state, game, target);
  return true;
}

function operate({ state, game, target, player, operation }: Use): boolean {
  const { model, aim, gameSfx } = state;
  const { id, action } = target;
  if (action === "MAZE_SWAT") {
    state.stairsOut.forget();
    aim.swat(game, id.replace(MAZE_TARGETS.critter(""), ""));
    return true;
  }
  if (distanceToTarget(game, player, target) > interactionRange(target)) return false;
  if (action === "ENTER_MAZE") {
    if (state.stairsOut.pressOn(performance.now())) return false;
    askOnce(state, id, () =>
      model.interact?.("MAZE_ENTER", { entrance_id: id.replace("tunnel-entrance:", "") }),
    );
  } else if (id === MAZE_TARGETS.exit && !state.stairsOut.press(performance.now(), hasStrongbox(game))) {
    model.hint?.(leaveQuestion());
  } else if (action === "MAZE_INTERACT") {
    model.interact?.("MAZE_INTERACT", { target_id: id });
    if (id.startsWith(MAZE_TARGETS.seal(""))) gameSfx.play("seal-pull", model.muteEffects);
    if (id === MAZE_TARGETS.vault) gameSfx.play("vault-unlock", model.muteEffects);
  } else if (game.encounter && isPuzzleControl(target)) workControl(state, game, target, operation);
  else toggleInteraction(state, game, target);
  return true;
}

const hasStrongbox = ({ tunnelMaze }: GameState): boolean => tunnelMaze?.vault.claimed === true;

/** What a diagram that was read shows, in the order of its stars. */
function readStars({ encounter }: GameState, { id }: GameTarget): string {
  const bay = Number(/^clue-(\d)$/.exec(id)?.[1]);
  if (!encounter?.bays[bay]) return "";
  const { sequences } = observatoryFixture(encounter.seed, encounter.band);
  return inOrder(starsShown(encounter.bays[bay], sequences[bay]).map(toldHere));
}

function workControl(
  state: SceneState,
  game: GameState,
  target: GameTarget,
  operation?: ControlOperation,
): void {
  const stars = readStars(game, target);
  if (stars) {
    state.model.hint?.(`${toldHere(target.label)}: ${stars}`);
    state.begun = { id: target.id, at: performance.now() };
    return;
  }
  const isHeld = target.action === "HOLD";
  const command = isHeld
    ? state.leverIntent.request(game, target, operation, performance.now())
    : buildControlCommand(game, target, operation);
  if (!command) return;
  const send = () => state.model.interact?.("OBSERVATORY_CONTROL", command) ?? false;
  if (isHeld) state.leverIntent.queued(command, send());
  else askOnce(state, target.id, send);
}

function toggleInteraction(state: SceneState, { you }: GameState, { id }: GameTarget): void {
  const { model, begun } = state;
  const now = performance.now();
  const patience = id.startsWith("construct:") ? JUST_STAKED_MS : IMPATIENT_MS;
  if (you.interaction?.targetId !== id) {
    askOnce(state, id, () => model.interact?.("INTERACT_START", { target_id: id }));
    // A way that the player is still on would lead them away from it.
    stopWalking(state);
  } else if (begun?.id === id && now - begun.at < patience) {
    begun.at = Math.max(begun.at, now - patience + RUN_MS);
  } else model.interact?.("INTERACT_STOP", {});
}

/** For what is done at once: the second of two quick taps would only be refused, and hide the good news. */
export function askOnce(state: SceneState, id: string, ask: () => boolean | undefined): void {
  const now = performance.now();
  const { begun } = state;
  const isSecond = begun?.id === id && now - begun.at <= TOUCH_GESTURES.doubleTapMs;
  if (isSecond && !countsEachPress(id)) return;
  if (ask()) state.begun = { id, at: now };
}

/** Things of the open world may lie beyond its seam. */
export function distanceToTarget(game: GameState, from: Readonly<Point>, target: Readonly<Point>): number {
  return isWrapping(game) ? pointDistance(from, target) : planeDistance(from, target);
}

/** The voyage gate that the player is at: the chosen one, or the nearest. */
export function gateFocus({ model, predicted }: SceneState, { you, encounter, targets }: GameState) {
  if (you.surface || encounter) return undefined;
  const from = you.skiff ?? predicted.crew;
  const gates = targets.filter(
    (target) => target.destination && planeDistance(target, from) <= (target.range ?? GATE_RANGE),
  );
  return gates.find(({ id }) => id === model.selectedTarget) ?? nearestTo(from, gates, planeDistance);
}

/** Ends the hold of a lever. Answers whether the release of that pointer means nothing else. */
export function releasePointer(state: SceneState, pointerId?: number): boolean {
  const { heldPointer, ignoredHoldPointers } = state;
  if (pointerId !== undefined && ignoredHoldPointers.delete(pointerId)) return true;
  if (!heldPointer) return false;
  if (pointerId !== undefined && pointerId !== heldPointer.pointerId) return true;
  if (pointerId === undefined) ignoredHoldPointers.add(heldPointer.pointerId);
  clearTimeout(heldPointer.timer);
  state.heldPointer = null;
  const game = state.model.snapshot?.game;
  const target = game && heldPointer.started ? targetOf(game, heldPointer.target) : undefined;
  if (target) useTarget(state, target, "STOP");
  return heldPointer.started;
}

export function inReachOf(snapshot: Snapshot, target: GameTarget): boolean {
  const player = ownEntity(snapshot);
  return Boolean(player && distanceToTarget(snapshot.game, player, target) <= interactionRange(target));
}
