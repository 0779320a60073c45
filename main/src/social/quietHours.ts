import { readStoredRecord } from "../page/readStored";

/** A span of the day without notices. Times read "22:00"; both empty, it is off. */
export interface QuietHours {
  start: string;
  end: string;
}

export const NO_QUIET_HOURS: Readonly<QuietHours> = Object.freeze({ start: "", end: "" });
export const QUIET_HOURS_CHANGED_EVENT = "brindova:quiet-hours-changed";

const TIME = /^([01]\d|2[0-3]):[0-5]\d$/;

export function readQuietHours(key: string): QuietHours {
  const { start, end } = readStoredRecord(key);
  return { start: timeOf(start), end: timeOf(end) };
}

function timeOf(stored: unknown): string {
  return typeof stored === "string" && TIME.test(stored) ? stored : "";
}

/** By the clock of this device. A span that ends before it starts goes over midnight. */
export function isWithinQuietHours({ start, end }: QuietHours, date: Date): boolean {
  if (!TIME.test(start) || !TIME.test(end) || start === end) return false;
  const twoDigits = (value: number) => String(value).padStart(2, "0");
  const now = `${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;
  return start < end ? start <= now && now < end : now >= start || now < end;
}
