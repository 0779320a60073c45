import { type Translate, withPlainDigits } from "../i18n";

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

/** In whole units of the largest that fits; the last minute lasts to the end. */
export function timeLeftLabel(t: Translate, expiresAt: number, now: number): string {
  const left = Math.max(0, expiresAt - now);
  if (left >= DAY) return t("time.daysLeft", { count: Math.floor(left / DAY) }, "{{count}}d left");
  if (left >= HOUR) return t("time.hoursLeft", { count: Math.floor(left / HOUR) }, "{{count}}h left");
  return t("time.minutesLeft", { count: Math.max(1, Math.floor(left / MINUTE)) }, "{{count}}m left");
}

/** Making one takes longer than a hundred uses of it. */
const clocks = new Map<string, Intl.DateTimeFormat>();

/** Hours and minutes; nothing for a time that can't be read. */
export function clockTime(at: string | number, locale: string): string {
  const time = new Date(at);
  if (Number.isNaN(time.getTime())) return "";
  // Whoever travels takes their clock into another time zone.
  const key = `${locale} ${new Date().getTimezoneOffset()}`;
  const clock =
    clocks.get(key) ??
    new Intl.DateTimeFormat(withPlainDigits(locale), { hour: "2-digit", minute: "2-digit" });
  clocks.set(key, clock);
  return clock.format(time);
}

/** "9.6s". */
export function secondsLabel(t: Translate, seconds: number | string): string {
  return t("context.seconds", { seconds }, "{{seconds}}s");
}
