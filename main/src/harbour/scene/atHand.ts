import { isHouseDoor, isUsable, usableOf } from "@brindova/content/usables";
import { nearestTo, type Point } from "@brindova/content/world-geography/units";
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import type { Snapshot } from "@brindova/protocol/messages";
import { planeDistance } from "@brindova/rules/game/tiles";
import { MAZE_TARGETS } from "@brindova/rules/labyrinth/targets";
import { t } from "../../i18n";
import { ownSites } from "../../scene/buildings/own";
import { canGoOn, carriedGoods } from "../../scene/buildings/siteNeeds";
import { commitmentOf, readyContribution } from "../../scene/contribution";
import { isFirstApparatus } from "../../scene/puzzleControl";
import { interactionRange, isWithinTargetReach } from "../../scene/reach";
import { toTap } from "../../scene/toUse";
import { isDoor } from "./arrivals";
import { helmOfOthers, wordOfHelm } from "./helm";
import { isInReach, isWayOut, mechanismsNear, takesPower, workAtHand } from "./nextInHall";
import { ownEntity, serverNow, targetOf } from "./place";
import { portalInReach } from "./portals";
import type { SceneState } from "./state";
import {
  askOnce,
  distanceToTarget,
  gateFocus,
  inReachOf,
  isTooEarly,
  isUsedAtOnce,
  useTarget,
} from "./targetUse";
import { walkToUse } from "./walking";

/** Which of the things around a player the keys mean: F selects the next one, E uses one, and Enter a voyage gate. */

/** In interior units. */
const ON_THE_MAT = 20;

/** Selects the next thing that can be used from here. */
export function selectNext(state: SceneState): boolean {
  const { model } = state;
  const { snapshot } = model;
  if (!snapshot) return false;
  const { game } = snapshot;
  const own = game.encounter ? ownEntity(snapshot) : game.you.openWorld ? game.you.worldLocation : undefined;
  if (!own) return false;
  const choices = game.encounter ? mechanismsNear(game, own) : controlsNear(state, game, own);
  if (choices.length === 0) return false;
  const next = choices[(choices.findIndex(({ id }) => id === model.selectedTarget) + 1) % choices.length];
  model.selectTarget?.(next.id);
  if (state.begun) state.begun.before = undefined;
  model.hint?.(next.label + usageOf(game, next));
  return true;
}

function usageOf({ encounter }: GameState, { portal }: GameTarget): string {
  if (encounter) return " · E operates; F chooses the next nearby control.";
  if (portal) return " · E crosses · F selects the next portal";
  return " · E interacts · F selects another nearby control";
}

/** A portal comes before beds, as players garden by tapping. */
function controlsNear(state: SceneState, game: GameState, own: Readonly<Point>): GameTarget[] {
  const portals = game.targets.filter((target) => target.portal && portalInReach(state, game, own, target));
  const controls = game.targets.filter(
    (target) =>
      (target.action === "CULTIVATION" || usableOf(target.id)?.chosen) &&
      distanceToTarget(game, own, target) <= interactionRange(target),
  );
  if (controls.some(({ action }) => action !== "CULTIVATION")) return [...portals, ...controls];
  return portals.length > 0 ? portals : controls;
}

/** Uses what the player wants, else the door at hand, else the nearest thing. */
export function pressUse(state: SceneState): void {
  const { model, aim, observatorySound } = state;
  if (!model.muteEffects) observatorySound.unlock();
  const { snapshot } = model;
  const own = snapshot && ownEntity(snapshot);
  if (!own || model.suspended || model.paused || model.preview) return;
  if (performance.now() < state.portalInputUntil) return;
  const { game } = snapshot;
  if (aim.nearby(game, own)) return;
  if (game.you.skiff) {
    useAtSea(state, game);
    return;
  }
  const doorBesideWork = game.you.interaction?.power === "SALVAGE" && openDoorAtHand(game, own);
  if (doorBesideWork) {
    enter(state, doorBesideWork);
    return;
  }
  const chosen = model.selectedTarget ?? undefined;
  const isDone = hasDoneItsWork(state, chosen);
  if (wantedThings(state, snapshot, own).some((target) => useWanted(state, snapshot, target, own))) {
    // The press after that goes on too, and not back to it.
    if (isDone && state.begun) state.begun.before = chosen;
    return;
  }
  const apparatus = firstApparatus(game, own);
  const targets = whatMayBeMeant(game, own, apparatus !== undefined);
  const doors = targets.filter((target) => isDoorAtHand(target, own));
  const closed = nearestTo(own, doors, planeDistance);
  const door = nearestTo(own, doors.filter(isOpen), planeDistance);
  if (door) enter(state, door);
  else if (useNearest(state, targets, own)) return;
  else if (apparatus) state.model.hint?.(toTap(t, apparatus.label));
  // It says why it is closed, if there is nothing else to do here.
  else if (closed) enter(state, closed);
  else if (game.encounter) {
    const powered = mechanismsNear(game, own).find(takesPower);
    if (powered) workWithPower(state, powered);
  }
}

/**
 * Nobody means the way out of an expedition before everything is done, nor that of their House or another apparatus while
 * the tip names one, nor the stairs of a labyrinth while they fight beside them.
 */
function whatMayBeMeant(game: GameState, own: Readonly<Point>, hasApparatus: boolean): GameTarget[] {
  const { encounter, tunnelMaze } = game;
  const targets = withoutSitesOfOthers(game, own);
  if (hasApparatus || (encounter && !encounter.closed)) {
    return targets.filter((target) => !isWayOut(target) && !isFirstApparatus(target));
  }
  const isFighting =
    tunnelMaze?.vault.claimed === false &&
    targets.some((target) => target.action === "MAZE_SWAT" && isInReach(target, own));
  return isFighting ? targets.filter(({ id }) => id !== MAZE_TARGETS.exit) : targets;
}

/** A site takes all that one carries. Beside one's own, where work can go on, nobody means that of a friend. */
function withoutSitesOfOthers(game: GameState, own: Readonly<Point>): GameTarget[] {
  const { targets, you } = game;
  const carried = carriedGoods(you);
  const sites = ownSites(game).filter((site) => canGoOn({ carried, site }));
  const isOwn = ({ id }: GameTarget) => sites.some((site) => id === `construct:${site.id}`);
  if (!targets.some((target) => isOwn(target) && isInReach(target, own))) return targets;
  return targets.filter((target) => !isUsable(target.id, "construct") || isOwn(target));
}

/** Uses one thing as the use key would, and walks up to it first if it is out of reach. */
export function pressNamed(state: SceneState, id: string): void {
  const { snapshot } = state.model;
  const own = snapshot && ownEntity(snapshot);
  const target = snapshot && targetOf(snapshot.game, id);
  if (!own || !target || useWanted(state, snapshot, target, own) || inReachOf(snapshot, target)) return;
  walkToUse(state, target, snapshot);
}

/**
 * The chosen thing, then what the player looks for, and what the tip names. They go before whatever else is near. A search
 * lasts until the player ends it, so it must not keep them from a door.
 */
function wantedThings(state: SceneState, snapshot: Snapshot, own: Readonly<Point>): GameTarget[] {
  const { game } = snapshot;
  const sought = openDoorAtHand(game, own) ? undefined : state.model.resourceFocusId;
  const shown = targetOf(game, state.model.guidedTo ?? sought);
  const now = serverNow(state.model, game);
  const named = firstApparatus(game, own) ?? workAtHand(snapshot, own, now);
  const chosen = targetOf(game, state.model.selectedTarget);
  // It stays chosen when it has done its work. Then the key goes on to what the tip names.
  const isDone = game.encounter && named && hasDoneItsWork(state, chosen?.id);
  const wanted = [
    isDone ? undefined : chosen,
    shown && inReachOf(snapshot, shown) ? shown : undefined,
    named,
    furnitureAtHand(game, own),
  ];
  return wanted.filter((target) => target !== undefined);
}

const hasDoneItsWork = ({ begun }: SceneState, id: string | undefined): boolean =>
  id !== undefined && (begun?.id === id || begun?.before === id);

/** Answers whether that could be done from here. */
function useWanted(state: SceneState, snapshot: Snapshot, target: GameTarget, own: Readonly<Point>): boolean {
  if (isDoorAtHand(target, own)) {
    enter(state, target);
    return true;
  }
  return useAtHand(state, target) || (inReachOf(snapshot, target) && workWithPower(state, target));
}

/** A key that is pressed too early would undo what was done at a machine of the Observatory. */
const useAtHand = (state: SceneState, target: GameTarget): boolean =>
  isTooEarly(state, target) || useTarget(state, target);

/**
 * What takes a power is worked at in its panel, so it is chosen first. Then the power of one's own heart flows, or hands
 * begin.
 */
function workWithPower({ model }: SceneState, target: GameTarget): boolean {
  const { id, powers = [] } = target;
  const game = model.snapshot?.game;
  if (!game || !takesPower(target)) return false;
  if (id !== model.selectedTarget) {
    model.selectTarget?.(id);
    return true;
  }
  // Asking again would restart the work.
  if (game.you.interaction?.targetId === id || commitmentOf(game.activities, game.you.id)) return true;
  // What a friend has begun there, and needs another heart for, comes first.
  const begun = game.activities.find(({ targetId, status }) => targetId === id && status === "waiting");
  const given =
    readyContribution(game, begun ? { ...target, power: begun.power } : target) ??
    (powers.length > 0 ? { target_id: id } : undefined);
  if (given) model.interact?.("INTERACT_START", given);
  return given !== undefined;
}

const HOW_TO_SAIL = "Tap an isle to sail there. The Nearby list has all of them.";

/** Uses the isle at which the boat lies. The way home has to be chosen first. */
function useAtSea(state: SceneState, game: GameState): void {
  const target = targetOf(game, state.model.selectedTarget) ?? gateFocus(state, game);
  if (target) useTarget(state, target);
  else state.model.hint?.(HOW_TO_SAIL);
}

/** No key steers the boat: whoever tries one is told what does. */
export function explainHelm({ model }: SceneState, game: GameState): void {
  const { you, navigation } = game;
  const helm = helmOfOthers(game);
  if (helm) model.hint?.(wordOfHelm(helm));
  const isIdle = you.skiff && navigation.permitted && navigation.autopilot?.status !== "sailing";
  if (isIdle) model.hint?.(HOW_TO_SAIL);
}

/** Whoever gathers beside an open door means that door, and not the end of the gathering. */
export function openDoorAtHand({ targets }: GameState, own: Readonly<Point>): GameTarget | undefined {
  const doors = targets.filter((target) => isDoorAtHand(target, own) && isOpen(target));
  return nearestTo(own, doors, planeDistance);
}

/** The state of a door that is closed to the player says why. */
function isOpen({ action, state }: GameTarget): boolean {
  return !(action === "ENTER" && state);
}

/**
 * What the tip of a newcomer's House names. They have just come in, and stand near the door: E leaves only right on its mat.
 */
export function firstApparatus(
  { targets, you }: Pick<GameState, "targets" | "you">,
  own: Readonly<Point>,
): GameTarget | undefined {
  const isLeaving = targets.some(
    ({ action, x, y }) => action === "EXIT" && planeDistance({ x, y }, own) < ON_THE_MAT,
  );
  return you.surface && !isLeaving ? targets.find(isFirstApparatus) : undefined;
}

/** The cabinet or the bed, if the player stands beside it, even where the door or the stairs are near too. */
function furnitureAtHand({ targets, you }: GameState, own: Readonly<Point>): GameTarget | undefined {
  if (!you.surface) return undefined;
  const isMeant = (target: GameTarget) =>
    isDoor(target.action) || ["USE_STAIR", "USE_PROP"].includes(target.action);
  const closest = nearestTo(own, targets.filter(isMeant), planeDistance);
  return closest?.action === "USE_PROP" ? closest : undefined;
}

/** Stairs count as doors: those of a house begin close to its way out. */
function isDoorAtHand(target: GameTarget, own: Readonly<Point>): boolean {
  return (isHouseDoor(target) || target.action === "USE_STAIR") && isWithinTargetReach(own, target);
}

function enter(state: SceneState, { id }: GameTarget): void {
  askOnce(state, id, () => state.model.interact?.("INTERACT_START", { target_id: id }));
}

/**
 * The nearest thing may be for its panel only, or wait for a step closer: then the next one is meant. Answers whether
 * there was any.
 */
function useNearest(state: SceneState, targets: readonly GameTarget[], own: Readonly<Point>): boolean {
  const usable = targets.filter((target) => !target.portal && isUsedAtOnce(target));
  usable.sort((a, b) => planeDistance(a, own) - planeDistance(b, own));
  const isAshore = ({ destination, action }: GameTarget) => !destination && action !== "SHORE_DOCK";
  const used = usable.find((target, order) => (order === 0 || isAshore(target)) && useAtHand(state, target));
  // The panel of a gateway says where it leads.
  if (used?.action === "WAYGATE") state.model.selectTarget?.(used.id);
  return used !== undefined;
}

/** Uses the voyage gate that the player is at. */
export function pressEnter(state: SceneState): void {
  const { snapshot, suspended, paused, preview } = state.model;
  if (!snapshot || suspended || paused || preview) return;
  const gate = gateFocus(state, snapshot.game);
  if (gate) useTarget(state, gate);
}
