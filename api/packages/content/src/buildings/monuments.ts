/** What a finished voyage lets one put up beside one's House, and the player's field that says so. */
export const MONUMENTS = Object.freeze({
  OBSERVATORY_LENS: "observatoryLens",
  LANTERN_NEST: "lanternNest",
  SKYFLOWER: "skyflower",
});

export type MonumentId = keyof typeof MONUMENTS;

export function isMonument(templateId: string): templateId is MonumentId {
  return Object.hasOwn(MONUMENTS, templateId);
}
