import type { Point } from "@brindova/content/world-geography/units";
import type { GameState } from "@brindova/protocol/gameState";
import type { PlayerEntity, Snapshot } from "@brindova/protocol/messages";
import type { PickResult } from "../../../engine3d/picking/context";
import type { SceneState } from "../state";

/** A place that a pointer is on, and everything that is known of it. */
export interface PointedAt {
  state: SceneState;
  snapshot: Snapshot;
  game: GameState;
  /** What the 3D world has there, if it is shown. */
  pick: PickResult | undefined;
  /** In the units of where the player is. */
  point: Point;
  /** Where the server has the player. */
  player: PlayerEntity | undefined;
}

/** A tap on the world. */
export interface WorldTap extends PointedAt {
  /** In pixels of the view. */
  screen: Point;
  /** Only a mouse tells: true for the second click of two. */
  isDouble: boolean | undefined;
  /** Set by a handler that has said what is there, where the tap still counts as one on the ground. */
  isTold?: boolean;
}

/** Answers whether the tap meant this. */
export type TapHandler = (tap: WorldTap) => boolean;
