const LINE_PER_M = 0.026;
/** In lower windows names are larger: else nobody could read them on a phone held sideways. */
const LOW_WINDOW_PX = 620;

/** How high a line of a name in the world is, as a share of its distance from the eye. */
export function nameLinePerM(windowHeightPx: number): number {
  return LINE_PER_M * Math.max(1, LOW_WINDOW_PX / windowHeightPx);
}
