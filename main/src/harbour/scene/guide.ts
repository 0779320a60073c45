import { type Point, pointDistance, TILE_SIZE } from "@brindova/content/world-geography/units";
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import type { Snapshot } from "@brindova/protocol/messages";
import { planeDistance } from "@brindova/rules/game/tiles";
import { cutterBerthCache } from "../../engine3d/frameRecords/cutter";
import { COASTAL_SKIFF } from "../../engine3d/sceneFrame/build";
import { accountOf } from "../../scene/personId";
import { DEFAULT_TARGET_REACH, interactionRange } from "../../scene/reach";
import type { GuideReport } from "../../scene/sceneModel";
import { hasVoyaged } from "../../scene/voyage";
import { openDoorAtHand } from "./atHand";
import { type Helm, helmOfOthers } from "./helm";
import { isOutdoors, offsetBetween, targetOf } from "./place";
import { portalInReach } from "./portals";
import type { GuideSubject, SceneState } from "./state";
import { isUsedByKey } from "./targetUse";

const EVERY_MS = 200;
const WORD_MS = 6000;
const berthOf = cutterBerthCache();
const PEER_RANGE = 96;

/** Reports from time to time where the selected thing or player is. `time` is the frame's. */
export function reportGuide(state: SceneState, snapshot: Snapshot, own: Readonly<Point>, time: number): void {
  if (time - state.lastGuide <= EVERY_MS) return;
  state.lastGuide = time;
  const subject = subjectOf(state, snapshot, own);
  state.model.onGuide?.(subject ? guideTo(state, snapshot, subject, own) : null);
}

/** Shows words in place of the way, long enough to be read. */
export function sayAtGuide(state: SceneState, word: Omit<GuideReport, "travel" | "isWord">): void {
  state.model.onGuide?.({ ...word, travel: "Walk", isWord: true });
  state.lastGuide = performance.now() + WORD_MS;
}

function subjectOf(state: SceneState, snapshot: Snapshot, own: Readonly<Point>): GuideSubject | undefined {
  const { selectedTarget, guidedTo } = state.model;
  const selected = selectedTarget ? subjectNamed(selectedTarget, snapshot) : undefined;
  const helm = selected?.isVoyage ? helmOfOthers(snapshot.game) : undefined;
  if (helm) return goalOf(helm, snapshot.game);
  // Mostly it is selected too, and must be remembered all the same.
  const way = guidedTo ? wayTo(state, guidedTo, snapshot) : undefined;
  return selected ?? way ?? proposedPlace(state, snapshot.game, own);
}

/** Whatever isle a passenger has tapped, the boat goes where its helmsman steers. */
function goalOf({ isle }: Helm, { targets }: GameState): GuideSubject | undefined {
  const goal = targets.find(({ destination, label }) => destination && label === isle);
  return goal && placeToFind(goal);
}

/** What newcomers didn't find, unless a story leads them elsewhere or they have closed the guide to it. */
export function proposedPlace(
  { model }: Pick<SceneState, "model">,
  game: GameState,
  own: Readonly<Point>,
): GuideSubject | undefined {
  const place = model.isLedByStory ? undefined : (doorToGoTo(game, own) ?? boatToFind(game));
  return place && !model.declinedPlaces?.has(place.id) ? placeToFind(place) : undefined;
}

/** A place is remembered while it is out of sight. */
function wayTo(state: SceneState, id: string, snapshot: Snapshot): GuideSubject | undefined {
  const subject = subjectNamed(id, snapshot);
  if (!isOutdoors(snapshot.game)) return subject;
  // People move on.
  if (subject && accountOf(id) === undefined) state.guidedPlace = subject;
  return subject ?? (state.guidedPlace?.id === id ? state.guidedPlace : undefined);
}

function subjectNamed(id: string, { game, entities }: Snapshot): GuideSubject | undefined {
  const target = targetOf(game, id);
  if (target) return placeToFind(target);
  if (!isOutdoors(game)) return undefined;
  const peer = accountOf(id);
  const person = (label: string, { x, y }: Point) => {
    return { id, label, x, y, isVoyage: false, isBySea: false, range: PEER_RANGE };
  };
  const near = entities.find((one) => one.id === peer);
  if (near) return person(near.character_name ?? near.username, near);
  const far = game.onlineExplorers?.find(({ accountId }) => accountId === peer);
  return far && person(far.characterName ?? far.username, far);
}

function placeToFind(target: GameTarget): GuideSubject {
  const { id, label, x, y, destination, navigation } = target;
  const range = target.range ?? interactionRange(target);
  return { id, label, x, y, isVoyage: destination !== undefined, isBySea: navigation === "sea", range };
}

/** The door of a new house, where its first heart is mounted, until the player stands there. */
function doorToGoTo(game: GameState, own: Readonly<Point>): GameTarget | undefined {
  const { assembly, homeBuilt, homeLocation, openWorld } = game.you;
  if (assembly || !openWorld || !homeBuilt || !isOutdoors(game)) return undefined;
  const door = targetOf(game, `world-cabin:${homeLocation?.structureId}`);
  return door && pointDistance(door, own) > DEFAULT_TARGET_REACH ? door : undefined;
}

/** Whoever can set out on their first voyage is shown to their boat. */
function boatToFind(game: GameState): GameTarget | undefined {
  const { assembly, tutorial } = game.you;
  if (!assembly || !tutorial.complete || hasVoyaged(game) || !isOutdoors(game)) return undefined;
  return targetOf(game, COASTAL_SKIFF);
}

function guideTo(
  state: SceneState,
  { game }: Snapshot,
  subject: GuideSubject,
  own: Readonly<Point>,
): GuideReport {
  const { engine, predicted } = state;
  const from = subject.isVoyage ? (game.you.skiff ?? predicted.crew) : own;
  const foot = offsetBetween(game, subject, from);
  const distance = Math.hypot(foot.x, foot.y);
  const { active, yaw } = engine.followCamera;
  const near = distance <= subject.range;
  const { x, y } = near ? offsetBetween(game, seenAt(subject), from) : foot;
  const target = near ? targetOf(game, subject.id) : undefined;
  return {
    id: subject.id,
    label: subject.label,
    angle: Math.atan2(y, x) + (active ? yaw : 0),
    tiles: Math.ceil(distance / TILE_SIZE),
    travel: subject.isBySea || game.you.skiff ? "Autopilot" : "Walk",
    near,
    isByKey: target && isMeantByKey(state, game, target, own),
    way: { x, y },
  };
}

/** Players board on the beach, but the boat that they look for lies off it, often in another direction. */
function seenAt(subject: GuideSubject): Readonly<Point> {
  return (subject.id === COASTAL_SKIFF && berthOf(subject.x, subject.y)) || subject;
}

/**
 * Within reach the use key means what the player asked for, then a door. What else the game proposes it means only if
 * nothing is nearer. A portal is crossed only from right before it.
 */
function isMeantByKey(state: SceneState, game: GameState, target: GameTarget, own: Readonly<Point>): boolean {
  const { selectedTarget, guidedTo } = state.model;
  if (!isUsedByKey(target) || (target.portal && !portalInReach(state, game, own, target))) return false;
  if ([selectedTarget, guidedTo].includes(target.id)) return true;
  const door = openDoorAtHand(game, own);
  if (door) return door.id === target.id;
  const isNearer = (other: GameTarget) => planeDistance(other, own) < planeDistance(target, own);
  return !game.targets.filter(isUsedByKey).some(isNearer);
}
