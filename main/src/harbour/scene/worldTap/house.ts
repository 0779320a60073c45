/*
 * Turns taps in and around a home into the use of machines, furniture and resting places. Machines
 * are looked up among the targets of the game. Furniture is used at once within reach, or else
 * walked to with a pending goal, while a resting place out of reach only brings a hint. The pose
 * in `state.objectPose` tells whether a seat is already taken, so that a second tap gives it up.
 */
import type { GameState, GameTarget } from "@brindova/protocol/gameState";
import { planeDistance } from "@brindova/rules/game/tiles";
import type { PickResult } from "../../../engine3d/picking/context";
import {
  cabinFurnitureSpots,
  homesteadSpots,
  type InteractionSpot,
  TABLE_SEAT,
} from "../../../scene/interactionSpots";
import { FURNITURE_USES, type Furniture } from "../furniture";
import { takeSpot, toggleTableSeat } from "../seat";
import { startWalkTo } from "../walking";
import type { TapHandler, WorldTap } from "./tap";
import { activateAny } from "./targets";

/** Machines, furniture, and the places to rest around a home. */

export const tapMachine: TapHandler = (tap) => activateAny(tap, machineOf(tap.game, tap.pick));

export function machineOf({ you, targets }: GameState, pick: PickResult | undefined): GameTarget | undefined {
  const { surface } = you;
  const machineId = pick?.machineId;
  if (!surface || !machineId) return undefined;
  const own = ["machine", "machine-site"].map((kind) => `${kind}:${surface.structureId}:${machineId}`);
  // The exact ids of this building win over a mere ending. In building "b1" a pick of "SAW" looks
  // for "machine:b1:SAW" or "machine-site:b1:SAW", and only then for the first id that ends in
  // ":SAW".
  return targets.find(({ id }) => own.includes(id)) ?? targets.find(({ id }) => id.endsWith(`:${machineId}`));
}

export const tapFurniture: TapHandler = (tap) => {
  const { state, game, pick } = tap;
  const { model } = state;
  if (!game.you.surface) return false;
  switch (pick?.cabinTarget) {
    case "door":
      return activateAny(
        tap,
        game.targets.find(({ action }) => action === "EXIT"),
      );
    case "cabinet":
      // Without a home or a cabinet to open, the tap isn't used up and goes on to the later
      // handlers.
      if (!game.you.homeId || !model.onOpenCabinet) return false;
      state.objectPose = null;
      useFurniture(tap, "cabinet");
      return true;
    case "table":
      if (state.objectPose?.id === TABLE_SEAT.id) toggleTableSeat(state);
      else useFurniture(tap, "table");
      return true;
    case "bed":
      if (!model.onSleepBed) return false;
      state.objectPose = null;
      // Whoever rests already needs no way to the bed, so the distance is skipped.
      if (game.you.resting) model.onSleepBed();
      else useFurniture(tap, "bed");
      return true;
    default:
      return false;
  }
};

function useFurniture({ state, snapshot, player }: WorldTap, piece: Furniture): void {
  const { place, reach, approach, use } = FURNITURE_USES[piece];
  // Reach is measured to `place`, but the way leads to `approach`. The goal is set after
  // startWalkTo, which clears it when it sets out.
  if (player && planeDistance(player, place) <= reach) use(state);
  else {
    startWalkTo(state, approach, snapshot);
    state.goal = { pendingCabinFurniture: piece };
  }
}

/** A bench, a dock or a piece of furniture that was tapped a little beside. The 3D world knows what stands in a room. */
export const tapSpot: TapHandler = (tap) => {
  const { state, game, pick, point, player } = tap;
  if (pick?.eyeLevel || pick?.isScenery || game.encounter || !player) return false;
  // Indoors a pick already names what was hit, so spots are guessed from the point only when there
  // is none.
  if (pick && game.you.surface) return false;
  const { zoom } = state.camera;
  const spot = game.you.surface
    ? cabinFurnitureSpots(point, player, zoom)
    : homesteadSpots(point, game.homes, zoom);
  if (!spot) return false;
  if (planeDistance(player, spot.reachCenter) <= spot.reachRadius) useSpot(tap, spot);
  else state.model.hint?.(`Walk closer to use ${spot.label.toLowerCase()}.`);
  return true;
};

function useSpot({ state, game }: WorldTap, spot: InteractionSpot): void {
  const { model } = state;
  // The order matters: cupboard, table and bed have uses of their own. A cupboard without a home,
  // or a bed that can't be slept in, falls through to the last two branches and is taken or left
  // like a bench.
  if (spot.id === "cabin:cupboard" && game.you.homeId && model.onOpenCabinet) {
    state.objectPose = null;
    FURNITURE_USES.cabinet.use(state);
  } else if (spot.id === "cabin:desk" || spot.id === TABLE_SEAT.id) toggleTableSeat(state);
  else if (spot.id === "cabin:bed" && model.onSleepBed) {
    state.objectPose = null;
    model.onSleepBed();
  } else if (state.objectPose?.id === spot.id) state.objectPose = null;
  else takeSpot(state, spot);
}
