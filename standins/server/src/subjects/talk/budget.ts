import type { Account } from "../../accounts/records";
import { Budget } from "../../budget";
import { unsaved } from "../../world/unsaved";

/** How much one player says, whichever way it reaches the others. */
export const chatBudgetOf = unsaved((_: Account) => new Budget(8, 1));
