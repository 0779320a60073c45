/** In which order the things of a scene cover each other: whatever stands further south, then what lies over everything. */

export const DEPTH_ROUTE = 10040;
export const DEPTH_DOOR_CUE = 10045;
export const DEPTH_EFFECTS = 10050;
export const DEPTH_FOOTPRINT = 10055;
export const DEPTH_LABEL = 10060;
export const DEPTH_PRACTICE_LABEL = 10065;
export const DEPTH_TOP_LABEL = 10070;

/** Of something whose foot is at this y of the world. */
export function depthForY(worldY: number): number {
  return 20 + worldY / 10_000;
}

export const SAILOR_DIRECTIONS = ["north", "south", "east", "west"] as const;
export type SailorDirection = (typeof SAILOR_DIRECTIONS)[number];

/** Standing, four steps, and hands at work. */
export const SAILOR_FRAMES = [0, 1, 2, 3, 4, 5] as const;
const STEP_MS = 125;

export function walkFrameIndex(
  timeMs: number,
  isWalking: boolean,
  isActing: boolean,
  reducedMotion: boolean,
): number {
  if (isActing) return 5;
  return isWalking && !reducedMotion ? 1 + (Math.floor(timeMs / STEP_MS) % 4) : 0;
}
