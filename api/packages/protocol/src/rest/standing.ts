import { APPEAL_MAX_LENGTH, type ModerationKind } from "../constants";
import { closed, type Of, text } from "../schema";
import { Uuid } from "../values";
import { LoginBody } from "./account";

/** What was decided about an account, and its appeals. */

export type AppealState = "pending" | "upheld" | "reversed";

export interface ModerationAction {
  id: string;
  kind: ModerationKind;
  /** In the moderator's own words. */
  reason: string;
  /** Missing for what has no end. */
  until?: string;
  reversedAt?: string;
  appeal?: AppealState;
  appealable: boolean;
}

export interface ModerationStanding {
  actions: ModerationAction[];
}

const appeal = { action_id: Uuid, statement: text(1, APPEAL_MAX_LENGTH) };

export const AppealBody = closed(appeal);

/** Whoever may not sign in proves who they are with each call. */
export const SignedOutAppealBody = closed({ ...LoginBody.properties, ...appeal });

export type Appeal = Of<typeof AppealBody>;
