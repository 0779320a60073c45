import type { Done, Outcome } from "@brindova/rules/play/player";
import { report, say } from "../pack";
import type { PracticeState } from "../state";

const REFUSAL_MS = 3000;

/** Takes over what an action has done, in frame time, or says why it was refused. Answers whether it was done. */
export function settle<More extends object>(
  state: PracticeState,
  outcome: Outcome<More>,
  now: number,
): outcome is { ok: true } & Done & More {
  if (outcome.ok) apply(state, outcome, now);
  else if (outcome.error) say(state, outcome.error, now, outcome.forMs ?? REFUSAL_MS);
  return outcome.ok;
}

export function apply(state: PracticeState, { changes, notice, sound }: Done, now: number): void {
  if (changes) Object.assign(state, changes);
  if (sound) state.sfx.play(sound);
  if (notice) say(state, notice.text, now, notice.forMs);
  report(state);
}
