/** The marks that roaming creatures leave. */

export const SPOOR_HEADINGS = Object.freeze([
  "north",
  "northeast",
  "east",
  "southeast",
  "south",
  "southwest",
  "west",
  "northwest",
] as const);

export interface SpoorMark {
  label: string;
  createdAt: number;
  /** 0 heads south, a quarter turn east. */
  headingRad: number;
}

export function describeSpoor({ label, createdAt, headingRad }: SpoorMark, now: number): string {
  // A mark from the future counts as age 0, and 90,000 ms round up to 2 minutes.
  const minutes = Math.max(0, Math.round((now - createdAt) / 60_000));
  const age = minutes <= 1 ? "fresh" : `${minutes} min old`;
  // Turns the angle so that 0 is north and a quarter turn is east.
  const bearing = Math.atan2(Math.sin(headingRad), -Math.cos(headingRad));
  // West is -2 eighths, and adding 8 makes it index 6.
  const sector = (Math.round((bearing / (2 * Math.PI)) * 8) + 8) % 8;
  return `${label} (${age}) — trail heads ${SPOOR_HEADINGS[sector]}.`;
}
