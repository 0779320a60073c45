import type { Translate } from "../i18n";

const POINTS = ["E", "SE", "S", "SW", "W", "NW", "N", "NE"] as const;

type CompassPoint = (typeof POINTS)[number];

/** The nearest of eight bearings. Y grows to the south. */
export function compassDirection(dx: number, dy: number): CompassPoint {
  const eighths = Math.round((((Math.atan2(dy, dx) * 180) / Math.PI + 360) % 360) / 45);
  return POINTS[eighths % 8];
}

/** The same for people, who can also stand right here. */
export type Bearing = CompassPoint | "Here";

export function bearingTo(dx: number, dy: number): Bearing {
  return Math.hypot(dx, dy) < 16 ? "Here" : compassDirection(dx, dy);
}

export function bearingName(t: Translate, bearing: Bearing): string {
  return t(`compass.${bearing}`, {}, bearing);
}

/** Some languages have whole words for it, which don't fit on a rim. */
export function bearingLetter(t: Translate, point: CompassPoint): string {
  const name = bearingName(t, point);
  return name.length > 2 ? point : name;
}

/** "12t NE" */
export function tilesTowards(t: Translate, count: number, bearing: Bearing): string {
  return t("compass.tiles", { count, bearing: bearingName(t, bearing) }, "{{count}}t {{bearing}}");
}
