import type { Point } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import type { PlayerEntity, Snapshot } from "@brindova/protocol/messages";
import type { PickResult } from "../../../engine3d/picking/context";
import type { SceneState } from "../state";

/** A tap on the world, and everything that is known of it. */
export interface WorldTap {
  state: SceneState;
  snapshot: Snapshot;
  game: GameState;
  /** In pixels of the view. */
  screen: Point;
  /** What the 3D world has there, if it is shown. */
  pick: PickResult | undefined;
  /** The place that was tapped, in the units of where the player is. */
  point: Point;
  /** Where the server has the player. */
  player: PlayerEntity | undefined;
  /** Only a mouse tells: true for the second click of two. */
  isDouble: boolean | undefined;
  /** Set by a handler that has said what is there, where the tap still counts as one on the ground. */
  isTold?: boolean;
}

/** Answers whether the tap meant this. */
export type TapHandler = (tap: WorldTap) => boolean;
