import { templateOf } from "./structures";

export const DISMANTLE_TARGET_PREFIX = "dismantle:";

/** What the player's interaction names while they take a structure down. */
export function dismantleTargetId(structureId: string): string {
  return DISMANTLE_TARGET_PREFIX + structureId;
}

export function dismantleDurationMs(templateId: string): number {
  const { width, height } = templateOf(templateId)?.footprint ?? { width: 1, height: 1 };
  const tiles = width * height;
  if (tiles >= 9) return 6000;
  return tiles >= 4 ? 3000 : 1500;
}
