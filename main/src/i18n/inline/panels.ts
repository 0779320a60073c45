/*
 * Does the same for the panels: chat settings, report form, contacts, message threads and group
 * chat. Tables are filled from the keyed texts at load, and the functions below turn one
 * language's row back into a dictionary.
 */
import type { Locale } from "../locales";
import { tableOf, zip } from "./families";
import {
  CHAT_SETTINGS_KEYS,
  CONTACTS_KEYS,
  GROUP_CHAT_KEYS,
  MESSAGE_THREAD_KEYS,
  REPORT_FORM_KEYS,
} from "./keys";

/**
 * Moving a key in its list is harmless, as table and function both read that list.
 */
export const CHAT_SETTINGS_TEXTS = tableOf(CHAT_SETTINGS_KEYS, (texts) => texts.chatSettings);
export const REPORT_FORM_TEXTS = tableOf(REPORT_FORM_KEYS, (texts) => texts.reportForm);
export const CONTACTS_TEXTS = tableOf(CONTACTS_KEYS, (texts) => texts.contacts);
export const MESSAGE_THREAD_TEXTS = tableOf(MESSAGE_THREAD_KEYS, (texts) => texts.messageThread);
export const GROUP_CHAT_TEXTS = tableOf(GROUP_CHAT_KEYS, (texts) => texts.groupChat);

export const chatSettingsStrings = (locale: Locale) => zip(CHAT_SETTINGS_KEYS, CHAT_SETTINGS_TEXTS[locale]);
export const reportFormStrings = (locale: Locale) => zip(REPORT_FORM_KEYS, REPORT_FORM_TEXTS[locale]);
/**
 * Also yields "project.tab", which projectStrings gives too; when both are spread, the later one
 * counts.
 */
export const contactsStrings = (locale: Locale) => zip(CONTACTS_KEYS, CONTACTS_TEXTS[locale]);
export const messageThreadStrings = (locale: Locale) =>
  zip(MESSAGE_THREAD_KEYS, MESSAGE_THREAD_TEXTS[locale]);
export const groupChatStrings = (locale: Locale) => zip(GROUP_CHAT_KEYS, GROUP_CHAT_TEXTS[locale]);
