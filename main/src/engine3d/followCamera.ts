import type { Point } from "@brindova/content/world-geography/units";
import { AngleSpring, DEG_TO_RAD, normaliseAngle } from "./angles";
import type { Perspective } from "./frameTypes";

/** How long the camera stays where the player has turned it before it swings back. */
const GRACE_S = 0.85;
const KEY_TURN_PER_S = 1.9;
const KEY_TILT_PER_S = 1.3;
const FOLLOW_STIFFNESS = 6;
const STIFFNESS = 22;
/** A calm turn is drawn as if its target were no further away than this, in radians, so that eyes can follow it. */
const CALM_PULL = 0.4;
const LONGEST_STEP_S = 0.1;
/** A view that turns more slowly than this, in radians per second, misleads nobody. */
const STILL_PER_S = 0.1;
const TILT_RANGES: Readonly<Record<Perspective, readonly [number, number]>> = {
  "third-person": [-13 * DEG_TO_RAD, 35 * DEG_TO_RAD],
  "first-person": [-65 * DEG_TO_RAD, 65 * DEG_TO_RAD],
};

export const LEVEL_TILT = 12 * DEG_TO_RAD;

/**
 * The bearing of the view around the player's own character. A yaw ψ, in radians, looks along (-sin ψ, -cos ψ) on the
 * ground, x to the east and y to the south.
 */
export class FollowCamera {
  readonly #horizontal = new AngleSpring();
  readonly #elevation = new AngleSpring();
  #subject = "";
  #perspective: Perspective = "third-person";
  /** Over the subject's back. */
  #behind = Math.PI;
  #targetYaw = Math.PI;
  #targetTilt = 0;
  #looking = false;
  #keyTurn = 0;
  #keyTilt = 0;
  /** Of keys that no frame has seen yet: a short press on a slow page turns the view too. */
  #newTurn = 0;
  #newTilt = 0;
  #following = true;
  /** The view turns calmly to what `gaze` was given. */
  #gazing = false;
  #watching = false;
  #byHand = false;
  #turnsByItself = false;
  /** As it was after the last frame. */
  #lastYaw = Math.PI;
  #lastTilt = 0;
  #grace = 0;
  /** In the last frame the view swung behind a walker. */
  #isChasing = false;
  /** The yaw at the moment when the held keys were pressed. */
  #movementBasis = 0;
  #movementKey = "";

  get yaw(): number {
    return this.#horizontal.value;
  }

  get tilt(): number {
    return this.#elevation.value;
  }

  get active(): boolean {
    return this.#subject !== "";
  }

  /** The yaw that `gaze` turned to, until somebody turns the view elsewhere. */
  get gazeYaw(): number | undefined {
    return this.#gazing ? this.#targetYaw : undefined;
  }

  /** The view has turned since the last frame, and not by the player's hand. */
  get turnsByItself(): boolean {
    return this.#turnsByItself;
  }

  get firstPerson(): boolean {
    return this.#perspective === "first-person";
  }

  /** One step per display frame. `actorYaw` is in degrees; no subject makes the camera rest. */
  track(
    subject: string,
    actorYaw: number,
    moving: boolean,
    reducedMotion: boolean,
    frameSeconds: number,
    perspective: Perspective = "third-person",
  ): void {
    this.#behind = normaliseAngle(actorYaw * DEG_TO_RAD + Math.PI);
    if (subject !== this.#subject) this.#takeSubject(subject);
    else if (perspective !== this.#perspective) this.#keepBearing();
    this.#perspective = perspective;
    if (!this.active) {
      this.#turnsByItself = false;
      return;
    }

    const seconds = Math.max(0, Math.min(LONGEST_STEP_S, frameSeconds));
    this.#grace = Math.max(0, this.#grace - seconds);
    const keyTurn = this.#keyTurn || this.#newTurn;
    const keyTilt = this.firstPerson ? this.#keyTilt || this.#newTilt : 0;
    this.#newTurn = 0;
    this.#newTilt = 0;
    if (keyTurn !== 0 || keyTilt !== 0) {
      this.rotate(keyTurn * KEY_TURN_PER_S * seconds, keyTilt * KEY_TILT_PER_S * seconds);
    }
    const isLeftAlone = !this.#looking && this.#keyTurn === 0 && this.#grace === 0;
    if (!moving) this.#rest();
    else if (!this.firstPerson && !reducedMotion && isLeftAlone) this.#follow();
    const isCalm = (this.#following || this.#gazing) && !this.firstPerson;
    if (isCalm) this.#horizontal.step(this.#calmTarget(), FOLLOW_STIFFNESS, seconds);
    else this.#horizontal.step(this.#targetYaw, STIFFNESS, seconds);
    const isLevel = this.#watching && this.#gazing && !this.firstPerson;
    this.#elevation.step(isLevel ? LEVEL_TILT : this.#targetTilt, STIFFNESS, seconds);
    const turned = Math.abs(normaliseAngle(this.yaw - this.#lastYaw)) + Math.abs(this.tilt - this.#lastTilt);
    this.#turnsByItself = !this.#byHand && turned > STILL_PER_S * seconds;
    this.#lastYaw = this.yaw;
    this.#lastTilt = this.tilt;
  }

  /** A pointer or a finger drags the view. */
  orbit(yawChange: number, tiltChange: number): void {
    if (!this.active) return;
    this.#looking = true;
    this.rotate(yawChange, tiltChange);
  }

  rotate(yawChange: number, tiltChange: number): void {
    if (this.#following) this.#targetYaw = this.yaw;
    this.#following = false;
    this.#gazing = false;
    this.#byHand = true;
    const [lowest, highest] = TILT_RANGES[this.#perspective];
    this.#targetYaw = normaliseAngle(this.#targetYaw + yawChange);
    this.#targetTilt = Math.max(lowest, Math.min(highest, this.#targetTilt + tiltChange));
  }

  /** The pointer that dragged the view let go. */
  release(): void {
    if (this.#looking) this.#grace = GRACE_S;
    this.#looking = false;
  }

  /** Turns towards a point relative to the subject, in world units. */
  facePoint(dx: number, dy: number, snap: boolean, offset = 0.28): void {
    if (this.firstPerson || Math.hypot(dx, dy) < 1) return;
    this.#targetYaw = normaliseAngle(Math.atan2(-dx, -dy) + offset);
    this.#following = false;
    this.#looking = false;
    this.#gazing = false;
    this.#byHand = false;
    this.#grace = GRACE_S;
    if (snap) this.#horizontal.jump(this.#targetYaw);
  }

  /** Turns calmly in a direction, which may have any length. */
  gaze({ x, y }: Readonly<Point>, snap: boolean): void {
    const length = Math.hypot(x, y);
    if (length === 0) return;
    // `facePoint` ignores points at the subject's feet, and a direction can be that short.
    this.facePoint((2 * x) / length, (2 * y) / length, snap, 0);
    this.#gazing = true;
    this.#watching = false;
  }

  /** Turns to somebody close by, and sees them level: from above they would stand at the upper edge. */
  watch(way: Readonly<Point>, snap: boolean): void {
    this.gaze(way, snap);
    this.#watching = true;
  }

  /** Which turn keys are held: -1, 0 or 1 each way. */
  turnWithKeys(turn: number, tilt = 0): void {
    const wereHeld = this.#keyTurn !== 0 || this.#keyTilt !== 0;
    if (wereHeld && turn === 0 && tilt === 0) this.#grace = GRACE_S;
    this.#keyTurn = turn;
    this.#keyTilt = tilt;
    this.#newTurn = turn || this.#newTurn;
    this.#newTilt = tilt || this.#newTilt;
  }

  /** Back behind the subject. */
  reset(): void {
    this.#targetYaw = this.#behind;
    this.#targetTilt = 0;
    this.#looking = false;
    this.#keyTurn = 0;
    this.#keyTilt = 0;
    this.#newTurn = 0;
    this.#newTilt = 0;
    this.#following = true;
    this.#gazing = false;
    this.#byHand = false;
    this.#isChasing = false;
    this.#grace = 0;
  }

  /**
   * Turns a direction on the screen (x to the right, y down) into the world. As long as the same keys are held, it
   * stays the same while the camera swings.
   */
  movement(direction: Readonly<Point>, pointerDriven: boolean, autoRun = false): Point {
    const { x, y } = direction;
    if ((x === 0 && y === 0) || !this.active) {
      this.#movementKey = "";
      return { x, y };
    }
    const yaw = this.firstPerson || autoRun ? this.yaw : this.#heldBasis(direction, pointerDriven);
    const length = Math.max(1, Math.hypot(x, y));
    return {
      x: (x * Math.cos(yaw) + y * Math.sin(yaw)) / length,
      y: (y * Math.cos(yaw) - x * Math.sin(yaw)) / length,
    };
  }

  #calmTarget(): number {
    const left = normaliseAngle(this.#targetYaw - this.yaw);
    return this.yaw + Math.max(-CALM_PULL, Math.min(CALM_PULL, left));
  }

  #follow(): void {
    this.#following = true;
    this.#isChasing = true;
    this.#gazing = false;
    this.#byHand = false;
    this.#targetYaw = this.#behind;
  }

  /** The view comes to rest where a walker stops, so that a few steps hardly turn it. */
  #rest(): void {
    if (this.#isChasing && this.#following)
      this.#targetYaw = normaliseAngle(this.yaw + this.#horizontal.velocity / FOLLOW_STIFFNESS);
    this.#isChasing = false;
  }

  #heldBasis({ x, y }: Readonly<Point>, pointerDriven: boolean): number {
    const key = pointerDriven ? "pointer" : `${Math.sign(x)},${Math.sign(y)}`;
    if (key !== this.#movementKey) {
      this.#movementKey = key;
      this.#movementBasis = this.yaw;
    }
    return this.#movementBasis;
  }

  #takeSubject(subject: string): void {
    this.#subject = subject;
    this.reset();
    this.#horizontal.jump(this.#targetYaw);
    this.#elevation.jump(0);
    this.#movementKey = "";
  }

  /** For a change of perspective: level, but in the same direction. */
  #keepBearing(): void {
    this.#targetYaw = this.yaw;
    this.#targetTilt = 0;
    this.#horizontal.jump(this.yaw);
    this.#elevation.jump(0);
    this.#following = false;
    this.#grace = GRACE_S;
    this.#movementKey = "";
  }
}
