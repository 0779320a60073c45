/*
 * Flattens the keyed texts of one language into a single dictionary from key to text. The loader
 * calls it for the language at hand, so no other language is needed here. Where two families share
 * a key, the one spread later wins.
 */
import type { Locale } from "../locales";
import type { InlineTexts } from "./types";

/** All texts of a language that live beside the code. They win over its file. */
export function inlineLocaleStrings(locale: Locale, texts: InlineTexts): Record<string, string> {
  // Japanese and Chinese take full-width punctuation with no space after it: sender A and text B
  // read "A：B", elsewhere "A: B".
  const isFullWidth = locale === "ja" || locale === "zh-Hans";
  return {
    ...texts.socialTab,
    "signals.wheel": texts.signalWheel,
    ...chatScreeningStrings(texts),
    ...texts.replyReport,
    "social.messageFrom": isFullWidth ? "{{name}}。{{text}}" : "{{name}}. {{text}}",
    "social.ownPreview": isFullWidth ? "{{sender}}：{{text}}" : "{{sender}}: {{text}}",
    ...texts.voice,
    ...texts.chatConsent,
    ...texts.contacts,
    ...texts.chatSettings,
    ...texts.reportForm,
    ...texts.messageThread,
    ...texts.groupChat,
    ...texts.friendCode,
    ...texts.inviteMeeting,
    ...texts.inviteLink,
    ...texts.inviteArrival,
  };
}

/** What a refused message says, and the names of the reactions. */
export function chatScreeningStrings({ screening }: InlineTexts): Record<string, string> {
  // The keys come from the texts themselves, so a new reason or reaction needs no change here once
  // the languages have it.
  return {
    "social.notSent": screening.notSent,
    ...withPrefix("social.screening.", screening.reasons),
    ...withPrefix("social.reaction.", screening.reactions),
  };
}

/**
 * Kept out of inlineLocaleStrings; the loader spreads it first. "project.tab" is also a key of the
 * contacts, and as those come later, their text is the one that shows.
 */
export function projectStrings({ project }: InlineTexts): Record<string, string> {
  return {
    "project.tab": project.tab,
    "project.signal.prepare": project.prepare,
    "project.signal.ready": project.ready,
    "project.signal.review": project.review,
    "project.slot.foundation": project.foundation,
    "project.slot.frame": project.frame,
    "project.slot.lens": project.lens,
  };
}

/**
 * Each text travels with its own name, so order plays no part: "social.reaction." and a name "x"
 * give "social.reaction.x".
 */
function withPrefix(prefix: string, texts: Readonly<Record<string, string>>): Record<string, string> {
  return Object.fromEntries(Object.entries(texts).map(([name, text]) => [prefix + name, text]));
}
