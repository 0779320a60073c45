import { legacyResourceCounts } from "@brindova/rules/inventory/counts";
import type { Done, Outcome } from "@brindova/rules/play/player";
import { report, say } from "../pack";
import type { PracticeState } from "../state";

const REFUSAL_MS = 3000;

/** Takes over what an action has done, in frame time, or says why it was refused. Answers whether it was done. */
export function settle<More extends object>(
  scene: PracticeState,
  outcome: Outcome<More>,
  now: number,
): outcome is { ok: true } & Done & More {
  if (outcome.ok) apply(scene, outcome, now);
  else if (outcome.error) say(scene, outcome.error, now, outcome.forMs ?? REFUSAL_MS);
  return outcome.ok;
}

export function apply(scene: PracticeState, { changes, notice, sound }: Done, now: number): void {
  if (changes) Object.assign(scene, changes);
  if (changes?.bag) scene.inventory = legacyResourceCounts(changes.bag);
  if (sound) scene.sfx.play(sound);
  if (notice) say(scene, notice.text, now, notice.forMs);
  report(scene);
}
