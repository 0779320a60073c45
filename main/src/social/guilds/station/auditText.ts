/*
 * Turns one audit entry into a short line: the translated action, a tick for a completed endeavor,
 * and an amount if the entry has one.
 */
import type { GuildAuditEntry } from "@brindova/protocol/rest/guilds";
import type { Translate } from "../../../i18n";
import { GUILD_STATION_ACTION_TABS } from "./actionTabs";

/** What was done, and how much of it. */
export function auditText(t: Translate, { action, delta }: GuildAuditEntry): string {
  // `hasOwn` keeps an action such as "constructor" from finding an inherited property; what the
  // table doesn't know reads as "audit".
  const known = Object.hasOwn(GUILD_STATION_ACTION_TABS, action);
  const done = t(`guild.${known ? GUILD_STATION_ACTION_TABS[action] : "audit"}`);
  // The first one present wins: a quantity of 2 with 9 units shows 2. An amount of 0 is still
  // shown, as `??` passes over null and undefined only.
  const amount = delta?.quantity ?? delta?.crowns ?? delta?.units;
  return `${done}${action === "endeavor_completed" ? " ✓" : ""}${amount === undefined ? "" : ` · ${amount}`}`;
}
