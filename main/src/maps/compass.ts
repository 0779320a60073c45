const POINTS = ["E", "SE", "S", "SW", "W", "NW", "N", "NE"] as const;

export type CompassPoint = (typeof POINTS)[number];

/** The nearest of eight bearings. Y grows to the south. */
export function compassDirection(dx: number, dy: number): CompassPoint {
  const eighths = Math.round((((Math.atan2(dy, dx) * 180) / Math.PI + 360) % 360) / 45);
  return POINTS[eighths % 8];
}

/** The same for people, who can also stand right here. */
export function compassLabel(dx: number, dy: number): CompassPoint | "Here" {
  return Math.hypot(dx, dy) < 16 ? "Here" : compassDirection(dx, dy);
}
