const BYTES_PER_MB = 1_048_576;

/** Megabytes with one decimal; halves go up. */
export function apkSize(bytes: number): string {
  return (Math.round((bytes / BYTES_PER_MB) * 10) / 10).toFixed(1);
}

/** The day of a moment in UTC, such as "January 6, 2026". */
export function longDate(moment: string): string {
  const form = { year: "numeric", month: "long", day: "numeric", timeZone: "UTC" } as const;
  return new Date(moment).toLocaleDateString("en-US", form);
}
