/** So long it takes somebody to press what they see. */
const REACTION_MS = 275;
/** A click is answered no later than this after its press. */
const KEPT_MS = 1500;

interface View {
  /** Since when it was on the screen, in milliseconds. */
  since: number;
  pose: string;
  turnsByItself: boolean;
}

/**
 * What the view showed lately. While it turns by itself, and just after that, a press means what stood there when one
 * decided to press.
 */
export class LateViews {
  readonly #views: View[] = [];

  /** Call it with every frame. */
  note(now: number, pose: string, turnsByItself: boolean): void {
    const last = this.#views.at(-1);
    if (last && !last.turnsByItself && !turnsByItself) last.pose = pose;
    else this.#views.push({ since: now, pose, turnsByItself });
    while (this.#views[1] && this.#views[1].since < now - KEPT_MS) this.#views.shift();
  }

  /** The pose that was meant, unless it is the one on the screen. */
  meantBy(pressedAt: number): string | undefined {
    const decidedAt = pressedAt - REACTION_MS;
    const next = this.#views.findIndex(({ since }) => since > decidedAt);
    const hasTurned = next > 0 && this.#views.some(({ turnsByItself }, at) => at >= next && turnsByItself);
    return hasTurned ? this.#views[next - 1]?.pose : undefined;
  }
}
