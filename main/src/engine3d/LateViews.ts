import type { NpcRenderRecord } from "./renderState";

/** How long it takes somebody to press what they see. */
const REACTION_MS = 275;
/** What moves is still meant where it stood so long before the press. */
const MOVING_MS = 500;
/** A click is answered no later than this after its press, also where a picture takes half a second. */
const KEPT_MS = 3000;

interface View {
  /** Since when it was on the screen, in milliseconds. */
  since: number;
  pose: string;
  turnsByItself: boolean;
  npcs?: readonly NpcRenderRecord[];
}

/**
 * What the view showed lately. A press is answered after the next picture was drawn, but means the one that was on the
 * screen. While the view turns by itself, and just after that, it means what stood there when one decided to press.
 */
export class LateViews {
  readonly #views: View[] = [];

  /** Call it with every frame, and with the view that was drawn before it. */
  note(now: number, pose: string, turnsByItself: boolean, npcs?: readonly NpcRenderRecord[]): void {
    const last = this.#views.at(-1);
    if (last?.pose !== pose || last.turnsByItself !== turnsByItself || last.npcs !== npcs) {
      this.#views.push({ since: now, pose, turnsByItself, npcs });
    }
    while (this.#views[1] && this.#views[1].since < now - KEPT_MS) this.#views.shift();
  }

  /** The pose that was meant. */
  meantBy(pressedAt: number): string | undefined {
    const decidedAt = pressedAt - REACTION_MS;
    const hasTurned = this.#views.some(
      ({ since, turnsByItself }) => turnsByItself && since > decidedAt && since <= pressedAt,
    );
    const seenAt = hasTurned ? decidedAt : pressedAt;
    return (this.#views.findLast(({ since }) => since <= seenAt) ?? this.#views[0])?.pose;
  }

  /** Dragons where they were seen just before the press, the latest first. */
  npcsBefore(pressedAt: number): NpcRenderRecord[] {
    const isLate = ({ since }: View) => since <= pressedAt && since >= pressedAt - MOVING_MS;
    return this.#views
      .filter(isLate)
      .reverse()
      .flatMap(({ npcs = [] }) => npcs);
  }
}
