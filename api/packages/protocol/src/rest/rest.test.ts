/*
 * Checks request and reply schemas against sample bodies, without a server. A few valid samples
 * are built first; the table then pairs each schema with such a sample, or with one spoilt by a
 * spread or by `without`, and says whether it must fit. One parameterised test runs through the
 * table, so a new case is just a new row.
 */
import type { TSchema } from "@sinclair/typebox";
import { expect, test } from "vitest";
import { fits } from "../faults";
import { uuid } from "../testing/snapshots";
import { RecoverBody, RegisterBody } from "./account";
import { CraftHistoryPageSchema } from "./credits";
import { SendLetterBody, SendParcelBody } from "./mail";
import { QuestJournalReplySchema } from "./quests";
import { ChatSendIntentSchema, CompanionSignalBody, HallBoardBody } from "./social";
import { StudioDraftBody, StudioProductParams, StudioSubmitBody } from "./studio";

/**
 * Must contain a letter: the row with the hall in capitals upper-cases this id and expects a
 * refusal, which digits alone would not bring about.
 */
const a = "a0000000-0000-4000-8000-00000000000f";
const password = "long enough pass";
const letter = { mailboxId: a, recipientUsername: "@ada", kind: "letter", subject: "Hi", body: "" };
/**
 * Slot 95 is the last that a parcel line accepts, so the parcel row also guards that upper bound.
 */
const goods = { source: "bag", slotIndex: 95, itemId: "BRICK", qty: 1 };
/**
 * The parcel body is closed and has no `kind`, so the letter's must go. Calling `without` above
 * its declaration works because function declarations are hoisted.
 */
const parcel = { ...without("kind", letter), codCoins: 0, items: [goods] };
/**
 * `termsVersion` has to equal STUDIO_TERMS_VERSION. When that constant is raised, the accepted row
 * fails until this number follows.
 */
const submission = {
  stationId: a,
  requestId: a,
  draftId: a,
  revision: 1,
  termsVersion: 1,
  originalWork: true,
  rightsConfirmed: true,
  cosmeticOnlyConfirmed: true,
};
/**
 * Sits on several edges at once: empty texts and lists, a colour in mixed case, a fractional
 * radius, and a stroke at y 240, which fits only while the canvas is at least that high.
 */
const design = {
  title: "",
  description: "",
  tags: [],
  targetId: "LANTERN",
  primaryColor: "#Aabb00",
  accentColor: "#000000",
  trimColor: "#ffffff",
  strokes: [{ x: 0, y: 240, radius: 1.5, color: "#123456" }],
  textures: [],
};
const draft = { stationId: a, requestId: a, expectedRevision: 0, design };
const event = { action: "create", hall_id: a, event_id: a, label: "gather-together", starts_at: 5 };
/**
 * Two characters repeated 32 times make a digest of 64 hexadecimal digits.
 */
const message = { intent_id: a, audience_revision: "0f".repeat(32), text: "Hello" };
const companion = {
  activity: "build",
  pace: "relaxed",
  minutes: 30,
  meeting: "post",
  sharesContribution: true,
};
const progress = {
  questId: "first-shore",
  definitionVersion: 1,
  revision: 1,
  status: "accepted",
  acceptedAt: 1,
  updatedAt: 1,
  completedObjectiveIds: ["look"],
  choices: { look: "left" },
  receipts: ["r1"],
  objectiveEventReceipts: { look: ["r1"] },
};
/**
 * Holds one fact of each permitted sort: a flag, a number and null.
 */
const journal = { accountId: uuid(1), records: [progress], facts: { seen: true, count: 3, dragon: null } };

// biome-ignore format: a body a line
const BODIES: readonly (readonly [string, TSchema, unknown, boolean])[] = [
  ["registration", RegisterBody, { username: "ada", password, email: "a@b.co" }, true],
  ["registration with a short password", RegisterBody, { username: "ada", password: "short" }, false],
  ["registration with two at signs", RegisterBody, { username: "ada", password, email: "a@b@c.co" }, false],
  ["registration with an undotted domain", RegisterBody, { username: "ada", password, email: "ada@home" }, false],
  ["recovery by code", RecoverBody, { identifier: "ada", password, code: "AB12-cd" }, true],
  ["letter with an at sign and three letters", SendLetterBody, letter, true],
  ["letter with three letters", SendLetterBody, { ...letter, recipientUsername: "ada" }, true],
  ["letter with an at sign and two letters", SendLetterBody, { ...letter, recipientUsername: "@ad" }, false],
  ["letter in the system's name", SendLetterBody, { ...letter, kind: "system_notice" }, false],
  ["parcel", SendParcelBody, parcel, true],
  ["parcel with nothing in it", SendParcelBody, { ...parcel, items: [] }, false],
  ["draft", StudioDraftBody, draft, true],
  ["draft without tags", StudioDraftBody, { ...draft, design: without("tags", design) }, false],
  ["submission", StudioSubmitBody, submission, true],
  ["submission without rights", StudioSubmitBody, { ...submission, rightsConfirmed: false }, false],
  ["product version with a leading zero", StudioProductParams, { id: a, version: "01" }, false],
  ["hall event", HallBoardBody, event, true],
  ["hall event without its id", HallBoardBody, without("event_id", event), false],
  ["hall event with a field too many", HallBoardBody, { ...event, enabled: true }, false],
  ["hall in capital letters", HallBoardBody, { action: "enrol", hall_id: a.toUpperCase() }, false],
  ["message", ChatSendIntentSchema, message, true],
  ["message to an unknown audience", ChatSendIntentSchema, { ...message, audience_revision: "" }, false],
  ["companion signal", CompanionSignalBody, { expected: null, signal: companion }, true],
  ["companion signal that shares the group too", CompanionSignalBody, { expected: null, signal: null, shareGroup: true }, false],
  ["journal", QuestJournalReplySchema, journal, true],
  ["journal with a list for a fact", QuestJournalReplySchema, { ...journal, facts: { seen: [] } }, false],
  ["journal with 33 choices", QuestJournalReplySchema, { ...journal, records: [{ ...progress, choices: Object.fromEntries(Array.from({ length: 33 }, (_, at) => [`c${at}`, "x"])) }] }, false],
  ["craft history", CraftHistoryPageSchema, { showCredits: true, before: `1700:${a}`, work: [] }, true],
];

// A refused row shows only that something did not fit, not what. Keep it one change away from an
// accepted sample, or it may pass for another reason. The row with 33 choices, c0 to c32, is one
// above the limit of 32.
test.each(BODIES)("%s", (_, schema, body, accepted) => {
  expect(fits(schema, body)).toBe(accepted);
});

/**
 * Copies the record and leaves the shared sample untouched. A misspelt field removes nothing and
 * raises no error, so the copy would still be complete.
 */
function without(field: string, record: object): object {
  return Object.fromEntries(Object.entries(record).filter(([name]) => name !== field));
}
