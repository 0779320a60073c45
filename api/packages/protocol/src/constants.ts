/** The wire's numbers and short lists. Pages read them before the game is loaded: nothing is imported here. */

export const PROTOCOL_VERSION = 54;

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

export const CHAT_REACTIONS = ["THANKS", "HELPFUL", "AGREE", "GOOD_IDEA", "WELL_DONE", "GOT_IT"] as const;

export type ChatReaction = (typeof CHAT_REACTIONS)[number];
