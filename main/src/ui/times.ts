import { withPlainDigits } from "../i18n";

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** In whole units of the largest that fits; the last minute lasts to the end. */
export function timeLeftLabel(expiresAt: number, now: number): string {
  const left = Math.max(0, expiresAt - now);
  if (left >= DAY) return `${Math.floor(left / DAY)}d left`;
  if (left >= HOUR) return `${Math.floor(left / HOUR)}h left`;
  return `${Math.max(1, Math.floor(left / MINUTE))}m left`;
}

/** Making one takes longer than a hundred uses of it. */
const clocks = new Map<string, Intl.DateTimeFormat>();

/** Hours and minutes; nothing for a time that can't be read. */
export function clockTime(at: string | number, locale: string): string {
  const time = new Date(at);
  if (Number.isNaN(time.getTime())) return "";
  const clock =
    clocks.get(locale) ??
    new Intl.DateTimeFormat(withPlainDigits(locale), { hour: "2-digit", minute: "2-digit" });
  clocks.set(locale, clock);
  return clock.format(time);
}
