/*
 * Looks for a place to hop onto along the direction of movement, trying three points from near to
 * far and taking the first that is free and at a fitting height. It only picks the point; moving
 * there is the caller's part.
 */
import { type Point, wrapWorldPoint } from "@brindova/content/world-geography/units";
import { isWalkableAt, sampleTerrain } from "@brindova/content/world-terrain/sampler";
import { getLocomotionTuning } from "./tuning";

const PROBE_DISTANCES = [18, 26, 34];

/** A ledge ahead onto which somebody who is blocked in the air or in water can hop, or nothing. */
export function findVaultTarget(
  position: Readonly<Point>,
  moveDir: Readonly<Point>,
  airHeightM: number,
  inWater: boolean,
  isFree: (point: Point) => boolean = ({ x, y }) => isWalkableAt(x, y),
): Point | undefined {
  const length = Math.hypot(moveDir.x, moveDir.y);
  if (length < 0.0001 || (airHeightM < 0.08 && !inWater)) return undefined;
  const here = sampleTerrain(position.x, position.y);
  const highest = getLocomotionTuning().vaultMaxHeightM;
  return PROBE_DISTANCES.map((distance) =>
    wrapWorldPoint(
      position.x + (moveDir.x / length) * distance,
      position.y + (moveDir.y / length) * distance,
    ),
  ).find((probe) => {
    if (!isFree(probe)) return false;
    const there = sampleTerrain(probe.x, probe.y);
    // Height already gained in the air adds to the reach: from 0.5 m up, ground about 1.95 m
    // higher still passes.
    if (there.heightM - (here.heightM + airHeightM) > highest) return false;
    // Lower ground passes down to 35 cm below; from water, a coastDist of 0 or more is enough.
    return there.heightM >= here.heightM - 0.35 || (inWater && there.coastDist >= 0);
  });
}
