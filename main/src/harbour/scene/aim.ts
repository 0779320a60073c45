/*
 * Turns keys, taps and nearness to controls into actions against creatures, sent through
 * `model.interact`. Whether somebody is aiming is kept in the shared ranged readiness and not in
 * the controller, so keys, taps and releases read and end the same state. The key begins an aim
 * and, pressed again, lets go at the reticle. A tap is tried as a release first, and only without
 * one does it count for the creature under it.
 */
import { nearestTo, type Point, pointDistance } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import { breakerControlPoints } from "@brindova/rules/creatures/breaker";
import type { PickResult } from "../../engine3d/picking/context";
import type { WorldEngine3D } from "../../engine3d/WorldEngine3D";
import { type KeybindingMap, matchesKeybinding } from "../../scene/keybindings/keybindings";
import { beginRangedAim, rangedReleasePayload } from "../../scene/ranged/actions";
import { isRangedAiming, onRangedAiming, setRangedAiming } from "../../scene/ranged/readiness";
import type { SceneModel } from "../../scene/sceneModel";

/**
 * The limit belongs to the reach: a control 69 away can be used, one 70 away cannot.
 */
const AT_HAND = 69;

/** What a player does against creatures: they aim and let go, work at the Breaker's controls, and swat. */
export interface AimController {
  swat(game: GameState, critterId: string): void;
  aiming(): boolean;
  /** Whoever begins to aim stands still. What it answers ends that. */
  onAimStart(stopAutoRun: () => void, stopWalking: () => void): () => void;
  /** The rest answer whether the key, the control or the tap was used. */
  key(event: KeyboardEvent, game: GameState | undefined, keybindings: KeybindingMap): boolean;
  nearby(game: GameState, player: Readonly<Point>): boolean;
  select(
    game: GameState,
    pick: PickResult | undefined,
    afterRelease: () => void,
    /** Answers whether the creature was too far off to be swatted yet. */
    goUpTo: (hostileId: string) => boolean,
  ): boolean;
}

export function createAimController(
  model: SceneModel,
  engine: Pick<WorldEngine3D, "pickSceneCenter">,
): AimController {
  /** A refused release is done too, but one goes on aiming. */
  const release = (game: GameState, point: Readonly<Point>): boolean => {
    // No payload means that nothing was let go, so `select` may still take the tap for a swat.
    // Where the model has no `interact`, the aim goes on as after a refusal.
    const payload = rangedReleasePayload(game, point);
    if (payload && model.interact?.("RANGED_RELEASE", payload)) setRangedAiming(false);
    return payload !== undefined;
  };

  const releaseAtReticle = (game: GameState): void => {
    const pick = engine.pickSceneCenter();
    if (pick) release(game, { x: pick.wx, y: pick.wy });
    else model.hint?.("Aim the reticle at the ground or a target within reach.");
  };

  const controller: AimController = {
    swat({ tunnelMaze, coastalEncounter }, critter_id) {
      if (tunnelMaze) model.interact?.("MAZE_SWAT_CRITTER", { critter_id, run_id: tunnelMaze.runId });
      else if (coastalEncounter?.visitId) {
        model.interact?.("COASTAL_SWAT", { critter_id, visit_id: coastalEncounter.visitId });
      } else model.hint?.("Follow the trail past the cairns to swat the nibbler.");
    },

    aiming: isRangedAiming,

    onAimStart: (stopAutoRun, stopWalking) =>
      onRangedAiming(() => {
        stopAutoRun();
        stopWalking();
        model.direction = { x: 0, y: 0 };
        model.sendInput(0, 0);
      }),

    key(event, game, keybindings) {
      // Stands before the checks below, so that an aim can be ended without a game, in a preview
      // and while the key repeats. Listeners that would come after this one do not get the event.
      if (event.code === "Escape" && isRangedAiming()) {
        event.preventDefault();
        event.stopImmediatePropagation();
        setRangedAiming(false);
        return true;
      }
      if (!game || event.repeat || model.preview || model.viewAccountId) return false;
      if (!matchesKeybinding(event, keybindings, "ranged")) return false;
      event.preventDefault();
      if (isRangedAiming()) releaseAtReticle(game);
      else {
        const refusal = beginRangedAim(game, game.now);
        if (refusal) model.hint?.(refusal);
      }
      return true;
    },

    nearby({ breaker }, player) {
      if (!breaker || model.viewAccountId || isRangedAiming()) return false;
      // Idle controls are left out before the nearest is sought. Otherwise a closer idle one would
      // hide an active one that is also at hand.
      const nearest = nearestTo(
        player,
        breakerControlPoints(breaker).filter(({ active }) => active),
      );
      if (!nearest || pointDistance(nearest, player) > AT_HAND) return false;
      model.interact?.("BREAKER_USE", { control: nearest.control, round_id: breaker.roundId });
      return true;
    },

    select(game, pick, afterRelease, goUpTo) {
      if (!pick || model.preview || model.viewAccountId) return false;
      if (release(game, { x: pick.wx, y: pick.wy })) {
        afterRelease();
        return true;
      }
      if (!pick.hostileId) return false;
      // The swat is sent only when the creature is near enough already. If `goUpTo` answers true,
      // nothing is sent yet, but the tap counts as used either way.
      if (!goUpTo(pick.hostileId)) controller.swat(game, pick.hostileId);
      return true;
    },
  };
  return controller;
}
