import {
  closed,
  distinct,
  either,
  flag,
  list,
  mapOf,
  matching,
  number,
  type Of,
  oneOf,
  optional,
  orNull,
  text,
  whole,
} from "../schema";
import { Uuid } from "../values";

/** How far a player has come in the stories. */

const KEY = /^[a-z][a-z0-9-]{0,63}$/;
const Key = matching(KEY);
const Moment = whole(0, Number.MAX_SAFE_INTEGER);
const Receipt = text(1, 192);

export const QuestProgressSchema = closed({
  questId: Key,
  definitionVersion: whole(1),
  revision: whole(1),
  status: oneOf(["accepted", "set_aside", "ready_to_conclude", "completed"]),
  acceptedAt: Moment,
  updatedAt: Moment,
  completedAt: optional(Moment),
  completedObjectiveIds: distinct(Key, 0, 32),
  /** Objectives with what was chosen there. */
  choices: mapOf(KEY, Key, 32),
  receipts: distinct(Receipt, 0, 64),
  objectiveEventReceipts: mapOf(KEY, distinct(Receipt, 0, 32), 32),
});

export const QuestJournalReplySchema = closed({
  accountId: Uuid,
  records: list(QuestProgressSchema, 0, 24),
  nextCursor: optional(Key),
  facts: mapOf(/^[\s\S]{0,64}$/, orNull(either([flag(), number()])), 128),
});

/** A question about the next step of a story. */
export const QuestHintBody = closed({ questId: Key, query: text(1, 120) });

export type QuestJournalReply = Of<typeof QuestJournalReplySchema>;
