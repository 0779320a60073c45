import type { Point } from "@brindova/content/world-geography/units";
import type { FollowCamera } from "../../engine3d/followCamera";
import type { PointerRecord } from "../runtime";

/** The first click of a mouse answers true when a second one right after it shall count as a double click. */
export type TapCallback = (isDouble?: boolean) => unknown;

export interface CameraInputOptions {
  /** Where presses, clicks and the wheel are heard; the game's canvas if nothing is given. */
  surface?: HTMLElement;
  orbit?: FollowCamera;
  canLookInFirstPerson?: () => boolean;
  /** Whether this finger is holding to walk. */
  isWalkingTouch?: (pointerId: number) => boolean;
  /** A second finger tapped while the first one walks. */
  onRunJumpTap?: () => void;
  onTouchLookStart?: (pointerId: number) => void;
  /** The player uses what the reticle points at. Without it there is no reticle. */
  onAimSelect?: () => void;
  /** A look or a gesture was cut off: whatever is held counts as let go. */
  onLookInterrupted?: () => void;
  onPinchStart?: () => void;
  /** Two fingers or the mouse slide to turn a view that stays as it is. Once for each time. */
  onFixedView?: () => void;
  /** Whether a long press here would act on a building. */
  reserveLongPress?: (point: Point) => boolean;
  /** Answers whether it acted. */
  longPress?: (point: Point) => boolean;
}

export interface CameraGestures {
  /** Call it when the runtime reports a release: it runs the callback if that was a tap. */
  tap(pointer: Pick<PointerRecord, "id" | "getDistance">, callback: TapCallback): void;
  isTouchPointer(id: number): boolean;
  canHoldWalk(id: number): boolean;
  /** The press may still become a long press on a building. */
  holdingForContext(id: number): boolean;
  canWalkPointer(id: number): boolean;
  readonly isPinching: boolean;
  /** At any time since the first finger came down. Such a gesture neither taps nor flicks. */
  readonly hadTwoFingers: boolean;
  /** Both mouse buttons are held, which walks forward. */
  readonly isDualMouseForward: boolean;
  clear(): void;
  /** Once per display frame. */
  sync(): void;
  dispose(): void;
}
