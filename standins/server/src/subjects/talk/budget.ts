import type { Account } from "../../accounts/records";
import { Budget } from "../../budget";
import { Refusal } from "../../refusal";
import { unsaved } from "../../world/unsaved";

/** How much one player says, whichever way it reaches the others. */
export const chatBudgetOf = unsaved((_: Account) => new Budget(8, 1));

export function requireBreath(account: Account): void {
  if (chatBudgetOf(account).take()) return;
  throw new Refusal("RATE_LIMITED", "Wait a moment before sending again.", 429);
}

/** How often somebody joins a talk or leaves it. Each time the pages of the others ask who takes part. */
const comingsLeft = unsaved((_: Account) => new Budget(8, 0.2));

export function requireCalm(account: Account): void {
  if (comingsLeft(account).take()) return;
  throw new Refusal("RATE_LIMITED", "That was a lot at once. Wait a moment, then try again.", 429);
}
