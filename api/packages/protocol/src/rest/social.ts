import { HALL_EVENT_KINDS, HALL_SIGNALS } from "@brindova/content/community-hall";
import { VOYAGE_ACTIVITIES, VOYAGE_MINUTES, VOYAGE_PACES, VOYAGE_WANTS } from "@brindova/content/voyages";
import {
  CHAT_REACTIONS,
  MESSAGE_MAX_BYTES,
  PRESENCES,
  REPORT_CONTEXT_KINDS,
  REPORT_REASONS,
} from "../constants";
import {
  always,
  closed,
  either,
  flag,
  idsOf,
  matching,
  type Of,
  oneOf,
  optional,
  orNull,
  text,
  whole,
} from "../schema";
import { Digest, Uuid } from "../values";

/** Bodies of the calls between players: settings, messages, halls, companions, reports. */

/** Changes only what it holds. */
export const SocialSettingsBody = closed({
  presence: optional(oneOf(PRESENCES)),
  shareLocation: optional(flag()),
  muteText: optional(flag()),
  muteSignals: optional(flag()),
  muteVoice: optional(flag()),
});

export const ChatSendIntentSchema = closed({
  /** A new one for each message, and the same when it is sent again. */
  intent_id: Uuid,
  /** Those whom the sender believed to be writing to. */
  audience_revision: Digest,
  text: text(1, MESSAGE_MAX_BYTES),
  reply_to: optional(Uuid),
});

export const MessageActionBody = either([
  closed({ action: always("remove") }),
  closed({ action: always("react"), intent_id: Uuid, reaction: oneOf(CHAT_REACTIONS), enabled: flag() }),
]);

/** Halls and their events are named in lower case only. */
const HallId = matching(/^[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}$/);

const hall = { hall_id: HallId };
const event = { ...hall, event_id: HallId };

export const HallBoardBody = either([
  closed({ action: oneOf(["enrol", "leave"]), ...hall }),
  closed({ action: always("text"), ...hall, enabled: flag() }),
  closed({
    action: always("create"),
    ...event,
    label: oneOf(idsOf(HALL_EVENT_KINDS)),
    starts_at: whole(0, Number.MAX_SAFE_INTEGER),
  }),
  closed({ action: oneOf(["rsvp", "remind"]), ...event, enabled: flag() }),
  closed({ action: oneOf(["join", "cancel", "claim_reminder"]), ...event }),
  closed({ action: always("signal"), ...hall, intent_id: Uuid, signal: oneOf(idsOf(HALL_SIGNALS)) }),
]);

export const HallQuery = closed({ hall: optional(HallId) });

export const CompanionSignalSchema = closed({
  activity: oneOf(idsOf(VOYAGE_ACTIVITIES)),
  pace: oneOf(idsOf(VOYAGE_PACES)),
  minutes: oneOf(VOYAGE_MINUTES),
  /** A meeting place. */
  meeting: text(1, 48),
  sharesContribution: flag(),
  wants: optional(oneOf(VOYAGE_WANTS)),
});

export const CompanionSignalBody = either([
  /** `expected` is the signal that the player has now; a signal of null withdraws it. */
  closed({ expected: orNull(Uuid), signal: orNull(CompanionSignalSchema) }),
  closed({ shareGroup: flag() }),
]);

export const CompanionQuery = closed({ follow: optional(Uuid) });

export const BlockBody = closed({ account_id: Uuid });

export const ReportBody = closed({
  target_id: Uuid,
  reason: oneOf(REPORT_REASONS),
  request_id: Uuid,
  context: optional(closed({ kind: oneOf(REPORT_CONTEXT_KINDS), ref: Uuid })),
});

export type SocialSettingsChange = Of<typeof SocialSettingsBody>;
/** What a player lets others see and send. Of two records, the one with the lower revision is stale. */
export type SocialSettings = Required<SocialSettingsChange> & { revision: number };
export type ChatSendIntent = Of<typeof ChatSendIntentSchema>;
export type MessageAction = Of<typeof MessageActionBody>;
export type HallBoardAction = Of<typeof HallBoardBody>;
export type CompanionSignal = Of<typeof CompanionSignalSchema>;
export type CompanionSignalChange = Of<typeof CompanionSignalBody>;
export type Report = Of<typeof ReportBody>;
