/*
 * Turns the chat texts of every language into rows without keys, and gives a row its keys back
 * when a language is asked for. The rows are built once, when the module loads, so importing it
 * brings in all languages. Rows and keys are matched by position alone.
 */
import { CHAT_REACTIONS, TEXT_SCREENING_FAILURES } from "@brindova/protocol/constants";
import type { Locale } from "../locales";
import { byLocale, tableOf, zip } from "./families";
import { CHAT_CONSENT_KEYS, REPLY_REPORT_KEYS, VOICE_KEYS } from "./keys";

/** What a refused message says, in the order of the reasons, and the reactions in theirs. */
export const CHAT_SCREENING_TEXTS = byLocale(({ screening }) => ({
  notSent: screening.notSent,
  screening: TEXT_SCREENING_FAILURES.map((reason) => screening.reasons[reason]),
  reactions: CHAT_REACTIONS.map((reaction) => screening.reactions[reaction]),
}));

/**
 * Both sides walk the same constants in the same order, so the third reason meets the third text.
 * Filtering or sorting one side would put texts under wrong keys.
 */
export function chatScreeningStrings(locale: Locale): Record<string, string> {
  const { notSent, screening, reactions } = CHAT_SCREENING_TEXTS[locale];
  return {
    "social.notSent": notSent,
    ...zip(
      TEXT_SCREENING_FAILURES.map((reason) => `social.screening.${reason}`),
      screening,
    ),
    ...zip(
      CHAT_REACTIONS.map((reaction) => `social.reaction.${reaction}`),
      reactions,
    ),
  };
}

/**
 * The compiler checks that the chosen family has all these keys.
 */
export const REPLY_REPORT_TEXTS = tableOf(REPLY_REPORT_KEYS, (texts) => texts.replyReport);
export const VOICE_TEXTS = tableOf(VOICE_KEYS, (texts) => texts.voice);
export const CHAT_CONSENT_TEXTS = tableOf(CHAT_CONSENT_KEYS, (texts) => texts.chatConsent);

/**
 * Use the same key list here as in the table above; zip doesn't compare lengths, and a key beyond
 * the row gets undefined.
 */
export const replyReportStrings = (locale: Locale) => zip(REPLY_REPORT_KEYS, REPLY_REPORT_TEXTS[locale]);
export const voiceStrings = (locale: Locale) => zip(VOICE_KEYS, VOICE_TEXTS[locale]);
export const chatConsentStrings = (locale: Locale) => zip(CHAT_CONSENT_KEYS, CHAT_CONSENT_TEXTS[locale]);
