export const DEG_TO_RAD = Math.PI / 180;

/** The same angle between -π and π. */
export function normaliseAngle(angle: number): number {
  return Math.atan2(Math.sin(angle), Math.cos(angle));
}

/** An angle, in radians, that swings to its target the shorter way round and never past it. */
export class AngleSpring {
  value = 0;
  /** Per second. */
  velocity = 0;

  step(target: number, stiffness: number, seconds: number): void {
    const away = normaliseAngle(this.value - target);
    const rate = this.velocity + stiffness * away;
    const left = Math.exp(-stiffness * seconds);
    this.value = normaliseAngle(target + (away + rate * seconds) * left);
    this.velocity = (this.velocity - stiffness * rate * seconds) * left;
  }

  /** Without swinging. */
  jump(value: number): void {
    this.value = value;
    this.velocity = 0;
  }
}
