import { MAZE_TARGETS } from "@brindova/rules/labyrinth/targets";
import { CHART_ZOOM } from "../../../engine3d/sceneView";
import { t } from "../../../i18n";
import { isByTouch } from "../../../page/isByTouch";
import { interactionRange } from "../../../scene/reach";
import { mayHaveForgotten } from "../../../scene/steering";
import { isDoubleTap } from "../../../scene/touchGestures";
import { sayAtGuide } from "../guide";
import { isOutdoors, isWrapping, offsetBetween, ownEntity } from "../place";
import { distanceToTarget } from "../targetUse";
import { startPointerAutoRun, stopForBuildingMenu, walkToUse } from "../walking";
import {
  forgetGreeting,
  tapBreaker,
  tapCritter,
  tapNpc,
  tapPlayer,
  tapSpoor,
  tapStarterDragon,
  tapWildlife,
} from "./creatures";
import { tapFurniture, tapMachine, tapSpot } from "./house";
import { placePreview } from "./placement";
import { tapSea } from "./sea";
import type { TapHandler, WorldTap } from "./tap";
import {
  tapDenSign,
  tapDoor,
  tapFarCave,
  tapFarGate,
  tapFloor,
  tapIdleNode,
  tapIdlePart,
  tapPortal,
  tapScenery,
  tapTarget,
  tapWithoutRoom,
} from "./targets";
import { tapHeart, tapUnused } from "./unused";

/** The first that knows what the tap means does it. */
const HANDLERS: readonly TapHandler[] = [
  tapBreaker,
  tapNpc,
  tapWildlife,
  tapCritter,
  forgetGreeting,
  tapSpoor,
  tapStarterDragon,
  tapPlayer,
  tapMachine,
  tapFurniture,
  tapIdlePart,
  tapDoor,
  tapHeart,
  tapWithoutRoom,
  tapTarget,
  tapIdleNode,
  tapFarCave,
  tapFarGate,
  tapDenSign,
  tapSpot,
  tapUnused,
  tapFloor,
  tapScenery,
  tapSea,
];

/** Does the one thing that a tap means. Answers whether it was on plain ground, where a second one can follow. */
export function resolveWorldTap(
  state: WorldTap["state"],
  { screen, pick, snapshot, isDouble }: Pick<WorldTap, "screen" | "pick" | "snapshot" | "isDouble">,
): boolean {
  const { game } = snapshot;
  const point = pick ? { x: pick.wx, y: pick.wy } : state.camera.getWorldPoint(screen.x, screen.y);
  const now = performance.now();
  const player = ownEntity(snapshot);
  const tap: WorldTap = { state, snapshot, game, screen, pick, point, player, isDouble };
  if (fight(tap) || steerSkiff(tap) || tapPortal(tap)) return false;

  if (pick?.isOutside) return false;

  const isGround = isGroundTap(tap);
  if (isGround && isDouble === undefined && isDoubleTap(state.lastTap, now, screen.x, screen.y)) {
    runTowards(tap);
    if (isOutdoors(game)) state.model.onWorldTap?.(screen);
    return false;
  }
  state.lastTap = isGround && isDouble === undefined ? { at: now, x: screen.x, y: screen.y } : null;
  if (state.model.preview) {
    // What eats the crops can't wait until the plan is built.
    if (!tapCritter(tap)) placePreview(tap);
    return false;
  }
  if (HANDLERS.some((handle) => handle(tap))) {
    // Two quick taps on a thing are no wish to run.
    state.lastTap = null;
    return false;
  }
  if (isGround && isDouble) runTowards(tap);
  else {
    if (isGround && !tap.isTold) explainWalk(tap);
    state.objectPose = null;
  }
  if (isOutdoors(game)) state.model.onWorldTap?.(screen);
  return isGround;
}

/**
 * A tap on the grass leads nowhere: whoever seems to expect that reads how one walks. Anyone who is busy only tapped
 * beside.
 */
function explainWalk({ state, game }: WorldTap): void {
  const { you } = game;
  const isBusy = you.resting || you.interaction || state.objectPose || state.walkPath.length > 0;
  if (isBusy || !isOutdoors(game) || !mayHaveForgotten(state, performance.now())) return;
  const label = isByTouch()
    ? t("practice.walkByTouch", {}, "Hold a finger on the land to walk there.")
    : t("practice.walkByKey", {}, "Walk with W A S D or the arrow keys.");
  sayAtGuide(state, { id: "ground", label, tiles: 0, near: true });
}

/** One runs where the camera looks, so it turns to the ground that was meant. */
function runTowards({ state, game, pick, point }: WorldTap): void {
  startPointerAutoRun(state, null);
  if (!pick || !isWrapping(game)) return;
  const { x, y } = offsetBetween(game, point, state.predicted.avatar);
  state.engine.followCamera.facePoint(x, y, state.model.reducedMotion, 0);
}

const fight: TapHandler = ({ state, snapshot, game, pick, point, player }) =>
  state.aim.select(
    game,
    pick,
    () => stopForBuildingMenu(state),
    (hostileId) => {
      state.lastTap = null;
      const creature = { id: MAZE_TARGETS.critter(hostileId), action: "MAZE_SWAT", ...point };
      if (!player || distanceToTarget(game, player, creature) <= interactionRange(creature)) return false;
      walkToUse(state, creature, snapshot);
      return true;
    },
  );

const steerSkiff: TapHandler = ({ state, game, pick, point }) => {
  if (!game.you.skiff || pick?.observatoryTarget) return false;
  state.walkPath = [];
  state.model.interact?.("AUTOPILOT_SET", { target_x: point.x, target_y: point.y });
  return true;
};

/** Not on a thing, nor on a map, nor while something else is being done. */
function isGroundTap({ state, game, pick }: WorldTap): boolean {
  const { model, camera } = state;
  if (camera.zoom < CHART_ZOOM || model.preview || model.viewAccountId) return false;
  if (game.encounter || game.you.skiff || pick?.seaCaveId) return false;
  return !(pick?.eyeLevel && (pick.nodeId || pick.structureId || pick.lootId));
}
