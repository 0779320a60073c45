import type { Locale } from "../locales";
import { chatConsentStrings, chatScreeningStrings, replyReportStrings, voiceStrings } from "./chat";
import { zip } from "./families";
import {
  friendCodeStrings,
  inviteArrivalStrings,
  inviteLinkStrings,
  inviteMeetingStrings,
  SIGNAL_WHEEL_LABELS,
  SOCIAL_TAB_TEXTS,
} from "./invitations";
import { SOCIAL_TAB_KEYS } from "./keys";
import {
  chatSettingsStrings,
  contactsStrings,
  groupChatStrings,
  messageThreadStrings,
  reportFormStrings,
} from "./panels";

export { projectStrings } from "./project";

/** All texts of a language that live beside the code. They win over its file. */
export function inlineLocaleStrings(locale: Locale): Record<string, string> {
  const isFullWidth = locale === "ja" || locale === "zh-Hans";
  return {
    ...zip(SOCIAL_TAB_KEYS, SOCIAL_TAB_TEXTS[locale]),
    "signals.wheel": SIGNAL_WHEEL_LABELS[locale],
    ...chatScreeningStrings(locale),
    ...replyReportStrings(locale),
    "social.messageFrom": isFullWidth ? "{{name}}。{{text}}" : "{{name}}. {{text}}",
    "social.ownPreview": isFullWidth ? "{{sender}}：{{text}}" : "{{sender}}: {{text}}",
    ...voiceStrings(locale),
    ...chatConsentStrings(locale),
    ...contactsStrings(locale),
    ...chatSettingsStrings(locale),
    ...reportFormStrings(locale),
    ...messageThreadStrings(locale),
    ...groupChatStrings(locale),
    ...friendCodeStrings(locale),
    ...inviteMeetingStrings(locale),
    ...inviteLinkStrings(locale),
    ...inviteArrivalStrings(locale),
  };
}
