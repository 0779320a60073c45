/** The wire's numbers and short lists. Pages read them before the game is loaded: nothing is imported here. */

export const PROTOCOL_VERSION = 54;

/** How far nearby chat and signals reach, in world units. */
export const NEARBY_CHAT_RANGE = 1600;

export const NEARBY_CHAT_MAX_GRAPHEMES = 240;
export const GROUP_MESSAGE_MAX_GRAPHEMES = 280;
export const DIRECT_MESSAGE_MAX_GRAPHEMES = 500;

/** Of a direct or group message, in UTF-8. */
export const MESSAGE_MAX_BYTES = 2048;

/** How long a signal's gesture shows on its sender. */
export const SIGNAL_EMOTE_MS = 3600;

export const PRESET_SIGNALS = [
  "HELLO",
  "HELP_HERE",
  "SUPPLY",
  "READY",
  "WAIT",
  "THANKS",
  "COMPLIMENT",
  "BREAK",
  "ROUTE",
  "SHOW_HOW",
] as const;

export type PresetSignal = (typeof PRESET_SIGNALS)[number];

export const CHAT_REACTIONS = ["THANKS", "HELPFUL", "AGREE", "GOOD_IDEA", "WELL_DONE", "GOT_IT"] as const;

export type ChatReaction = (typeof CHAT_REACTIONS)[number];

export const REPORT_REASONS = ["NAME", "HARASSMENT", "THREAT", "SPAM", "OTHER"] as const;

export type ReportReason = (typeof REPORT_REASONS)[number];

/** Where the reported person was met. */
export const REPORT_CONTEXT_KINDS = ["profile", "signal", "invitation", "message"] as const;

/** Why a text was not accepted. */
export const TEXT_SCREENING_FAILURES = [
  "unavailable",
  "language",
  "plainText",
  "link",
  "filtered",
  "tooLong",
] as const;

export type TextScreeningFailure = (typeof TEXT_SCREENING_FAILURES)[number];

/** Invitations, their links and the codes of friends hold for a week. */
export const INVITATION_LIFETIME_MS = 7 * 86_400_000;

/** Somebody's username, as players write it: with or without the @ before it. */
export const SHORTEST_ADDRESS = 3;
export const LONGEST_ADDRESS = 25;

/** What can be decided about an account. */
export const MODERATION_KINDS = ["warn", "restrict", "suspend"] as const;

export type ModerationKind = (typeof MODERATION_KINDS)[number];

export const APPEAL_MAX_LENGTH = 800;

export const PRESENCES = ["friends", "invisible", "dnd"] as const;

export type Presence = (typeof PRESENCES)[number];

export const DEFAULT_SOCIAL_SETTINGS = Object.freeze({
  presence: "friends",
  shareLocation: false,
  muteText: false,
  muteSignals: false,
  muteVoice: false,
  revision: 0,
});

/** What players can leave on the floor of a labyrinth, in the order in which they are offered. */
export const CHALK_SYMBOLS = ["•", "✓", "✕", "★", "↑"] as const;
