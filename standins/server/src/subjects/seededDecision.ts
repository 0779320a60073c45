import { randomUUID } from "node:crypto";
import type { ModerationKind } from "@brindova/protocol/constants";
import type { Subject } from "../world/subject";

const WEEK_MS = 7 * 86_400_000;

/**
 * A tool for makers: a decision stands against each new account, to be read and appealed. A suspended newcomer plays
 * on until they sign out.
 */
export const seededDecision = (kind: ModerationKind): Subject => ({
  welcome({ record }, { account }) {
    const until = kind === "warn" ? undefined : new Date(Date.now() + WEEK_MS).toISOString();
    const reason = "Repeated unwanted messages to other explorers.";
    record.decisions.push({ id: randomUUID(), accountId: account.id, kind, reason, until });
  },
});
