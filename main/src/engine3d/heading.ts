import { DEG_TO_RAD, normaliseAngle } from "./angles";

/** Bearings on a map, in radians: 0 points to the east, a quarter turn to the south. */

/** Rounded, so that small turns do not redraw a map. */
export function quantizeHeading(angle: number, stepDegrees = 2): number {
  if (!Number.isFinite(angle)) return 0;
  const step = Math.max(0.25, stepDegrees) * DEG_TO_RAD;
  const heading = normaliseAngle(Math.round(normaliseAngle(angle) / step) * step);
  // Half a turn has one name, and adding 0 turns a negative zero into a plain one.
  return heading === -Math.PI ? Math.PI : heading + 0;
}

/** A character's rotation in degrees. */
export function facingToYaw(facing: string | undefined): number {
  if (facing === "north") return 180;
  if (facing === "east") return 90;
  return facing === "west" ? -90 : 0;
}

/** From a character's rotation in degrees (0 south, 90 east), or from its facing. */
export function headingFromRotation(rotationDegrees?: number, facing?: string): number {
  const isKnown = rotationDegrees !== undefined && Number.isFinite(rotationDegrees);
  const rotation = (isKnown ? rotationDegrees : facingToYaw(facing)) * DEG_TO_RAD;
  return Math.atan2(Math.cos(rotation), Math.sin(rotation));
}

export interface MapHeading {
  headingRad: number;
  /** Where the camera looks, if it does. */
  lookRad: number | null;
}

export function resolveMapHeading(heading?: number, cameraYaw?: number): MapHeading {
  const lookRad =
    cameraYaw !== undefined && Number.isFinite(cameraYaw)
      ? Math.atan2(-Math.cos(cameraYaw), -Math.sin(cameraYaw))
      : null;
  const isKnown = heading !== undefined && Number.isFinite(heading);
  return { headingRad: isKnown ? heading : (lookRad ?? -Math.PI / 2), lookRad };
}
