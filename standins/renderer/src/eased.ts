/** Online, things move in steps of 50 ms: each step is spread over a little more than that. */
const STEP_MS = 56;
/** Nobody walks this far in one step: it is a leap to another place. */
const LEAP_M = 3;

/** A point that glides from step to step. */
export class EasedPoint {
  x = 0;
  y = 0;
  z = 0;
  #fromX = 0;
  #fromY = 0;
  #fromZ = 0;
  #toX = Number.NaN;
  #toY = 0;
  #toZ = 0;
  #since = 0;

  aim(x: number, y: number, z: number, nowMs: number): void {
    if (x === this.#toX && y === this.#toY && z === this.#toZ) return;
    const leaps = !(Math.hypot(x - this.#toX, z - this.#toZ) < LEAP_M);
    // First as far as it has come: something that is aimed on every frame would never get off the ground.
    if (!leaps) this.glide(nowMs);
    this.#toX = x;
    this.#toY = y;
    this.#toZ = z;
    if (leaps) {
      this.snap();
      return;
    }
    this.#fromX = this.x;
    this.#fromY = this.y;
    this.#fromZ = this.z;
    this.#since = nowMs;
  }

  glide(nowMs: number): void {
    const part = Math.min(1, Math.max(0, (nowMs - this.#since) / STEP_MS));
    this.x = this.#fromX + (this.#toX - this.#fromX) * part;
    this.y = this.#fromY + (this.#toY - this.#fromY) * part;
    this.z = this.#fromZ + (this.#toZ - this.#fromZ) * part;
  }

  /** The next aim is taken at once, however near it is. */
  cut(): void {
    this.#toX = Number.NaN;
  }

  /** Goes to its goal at once. */
  snap(): void {
    this.x = this.#fromX = this.#toX;
    this.y = this.#fromY = this.#toY;
    this.z = this.#fromZ = this.#toZ;
  }

  /** The window's middle has moved: everything keeps its place in the world. */
  shift(dx: number, dz: number): void {
    this.x += dx;
    this.z += dz;
    this.#fromX += dx;
    this.#fromZ += dz;
    this.#toX += dx;
    this.#toZ += dz;
  }
}

/** Moves a value a share of the way to its goal; `rate` is how much of the way per second, however long a frame takes. */
export function approach(value: number, goal: number, rate: number, seconds: number): number {
  return goal + (value - goal) * Math.exp(-rate * seconds);
}

/** The same for angles in radians, the shorter way round. */
export function approachAngle(value: number, goal: number, rate: number, seconds: number): number {
  const gap = ((((goal - value + Math.PI) % (2 * Math.PI)) + 2 * Math.PI) % (2 * Math.PI)) - Math.PI;
  return value + gap * (1 - Math.exp(-rate * seconds));
}
