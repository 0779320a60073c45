/*
 * Holds the texts for friend codes, invitations and the social tab as one row per language, and
 * pairs a row with its keys on request. All rows are built when the module loads.
 */
import type { Locale } from "../locales";
import { byLocale, tableOf, zip } from "./families";
import {
  FRIEND_CODE_KEYS,
  INVITE_ARRIVAL_KEYS,
  INVITE_LINK_KEYS,
  INVITE_MEETING_KEYS,
  SOCIAL_TAB_KEYS,
} from "./keys";

/** The name of the wheel of signals. */
export const SIGNAL_WHEEL_LABELS = byLocale((texts) => texts.signalWheel);

/**
 * Each row follows its key list: "common.copy" is the seventh friend code key, so its text is the
 * seventh in every language.
 */
export const FRIEND_CODE_TEXTS = tableOf(FRIEND_CODE_KEYS, (texts) => texts.friendCode);
export const INVITE_MEETING_TEXTS = tableOf(INVITE_MEETING_KEYS, (texts) => texts.inviteMeeting);
export const INVITE_LINK_TEXTS = tableOf(INVITE_LINK_KEYS, (texts) => texts.inviteLink);
export const INVITE_ARRIVAL_TEXTS = tableOf(INVITE_ARRIVAL_KEYS, (texts) => texts.inviteArrival);
export const SOCIAL_TAB_TEXTS = tableOf(SOCIAL_TAB_KEYS, (texts) => texts.socialTab);

/**
 * Returns a new object at each call, so a caller may change or spread it without touching the
 * table.
 */
export const friendCodeStrings = (locale: Locale) => zip(FRIEND_CODE_KEYS, FRIEND_CODE_TEXTS[locale]);
export const inviteMeetingStrings = (locale: Locale) =>
  zip(INVITE_MEETING_KEYS, INVITE_MEETING_TEXTS[locale]);
export const inviteLinkStrings = (locale: Locale) => zip(INVITE_LINK_KEYS, INVITE_LINK_TEXTS[locale]);
export const inviteArrivalStrings = (locale: Locale) =>
  zip(INVITE_ARRIVAL_KEYS, INVITE_ARRIVAL_TEXTS[locale]);
