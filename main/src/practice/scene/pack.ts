import { type Player, withXp } from "@brindova/rules/play/player";
import type { PracticeState } from "./state";

/** The player, as the shared rules see one. */
export function playerOf(state: PracticeState): Player {
  const { bag, houseStorage, farmSilo, charStats, knowledge, inside, control, homeCabin } = state;
  const { specialization } = control;
  const hasHome = homeCabin !== null;
  return { bag, houseStorage, farmSilo, charStats, knowledge, specialization, inside, hasHome };
}

export function earnXp(state: PracticeState, amount: number): void {
  state.charStats = withXp(playerOf(state), state.bag, amount).stats;
}

/** Tells the player something from `now` on, both in frame time. */
export function say(state: PracticeState, text: string, now: number, forMs: number): void {
  state.noticeText = text;
  state.noticeUntil = now + forMs;
  report(state);
}

/** The page must see a change at the next frame. */
export function report(state: PracticeState): void {
  state.lastReport = 0;
}
