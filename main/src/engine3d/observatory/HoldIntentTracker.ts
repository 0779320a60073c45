import type { LeverState } from "../renderState";
import {
  type ControlOperation,
  type ControlState,
  type ControlTarget,
  findBayForTarget,
  isHeldBy,
  type ObservatoryControlCommand,
} from "./controls";

/** How long the server may take to show a hold. */
const PATIENCE_MS = 5000;

interface HoldIntent {
  targetId: string;
  /** Of the bay when the hold was asked for: a later one shows it. */
  revision: number;
  requestedAt: number;
  /** The player has let go. */
  release: boolean;
  /** When the hold began, by the server. */
  holdAt?: number;
  /** The revision for which the end was sent. */
  sentRevision?: number;
}

/**
 * Remembers that the player holds a lever while the server does not know it yet: whoever lets go too early still has
 * the end sent, once, as soon as the hold shows.
 */
export class HoldIntentTracker {
  #intent: HoldIntent | null = null;

  /** Times are milliseconds of a clock that never goes back. */
  request(
    state: ControlState,
    { id }: ControlTarget,
    operation: ControlOperation | undefined,
    now: number,
  ): ObservatoryControlCommand | undefined {
    const bay = findBayForTarget(state, id);
    if (!bay) return undefined;
    const own = this.#intent?.targetId === id ? this.#intent : null;
    const isHolding = isHeldBy(bay, state.you.id);
    const wanted = operation ?? (own || isHolding ? "STOP" : "START");
    if (wanted === "STOP") {
      if (own) own.release = true;
      else if (isHolding) this.#intent = intentToEnd(id, bay, now);
      return this.reconcile(state, now);
    }
    if (own || isHolding) return undefined;
    this.#intent = { targetId: id, revision: bay.revision, requestedAt: now, release: false };
    return { target_id: id, operation: "START", revision: bay.revision };
  }

  /** Once per scene update: answers the command that is due. */
  reconcile(state: ControlState, now: number): ObservatoryControlCommand | undefined {
    const intent = this.#intent;
    if (!intent) return undefined;
    const bay = findBayForTarget(state, intent.targetId);
    const isOver =
      !bay || bay.operated || bay.latchUntil > 0 || (bay.operator ?? state.you.id) !== state.you.id;
    if (isOver) {
      this.#intent = null;
      return undefined;
    }
    if (!isHeldBy(bay, state.you.id) || bay.revision <= intent.revision) {
      if (intent.holdAt !== undefined || now - intent.requestedAt > PATIENCE_MS) this.#intent = null;
      return undefined;
    }
    if (intent.holdAt !== undefined && intent.holdAt !== bay.holdAt) {
      this.#intent = null;
      return undefined;
    }
    intent.holdAt = bay.holdAt;
    if (!intent.release || intent.sentRevision === bay.revision) return undefined;
    return { target_id: intent.targetId, operation: "STOP", revision: bay.revision };
  }

  /** Call it after every attempt to send a command. */
  queued({ target_id, operation, revision }: ObservatoryControlCommand, sent: boolean): void {
    if (this.#intent?.targetId !== target_id) return;
    if (operation === "STOP" && sent) this.#intent.sentRevision = revision;
    if (operation === "START" && !sent) this.#intent = null;
  }
}

/** For a hold that somebody else's page began. */
function intentToEnd(targetId: string, { revision, holdAt }: LeverState, now: number): HoldIntent {
  return { targetId, revision: revision - 1, requestedAt: now, holdAt, release: true };
}
