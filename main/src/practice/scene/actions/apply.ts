import { legacyResourceCounts } from "@brindova/rules/inventory/index";
import type { Outcome, Player } from "@brindova/rules/play/player";
import { report, say } from "../pack";
import type { PracticeState } from "../state";

/** The scene's player, as the shared rules see one. */
export function playerOf(scene: PracticeState): Player {
  const { bag, houseStorage, farmSilo, charStats, knowledge, inside, control, homeCabin } = scene;
  const { specialization } = control;
  return {
    bag,
    houseStorage,
    farmSilo,
    charStats,
    knowledge,
    specialization,
    inside,
    hasHome: homeCabin !== null,
  };
}

/** Takes over what a rule answered, in frame time. Nothing means that nothing happened. */
export function apply(scene: PracticeState, outcome: Outcome | undefined, now: number): void {
  if (!outcome) return;
  const { changes, notice, sound } = outcome;
  if (changes) Object.assign(scene, changes);
  if (changes?.bag) scene.inventory = legacyResourceCounts(changes.bag);
  if (sound) scene.sfx.play(sound);
  if (notice) say(scene, notice.text, now, notice.forMs);
  report(scene);
}
