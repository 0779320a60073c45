import type { Point } from "@brindova/content/world-geography/units";
import type { WorldStructure } from "@brindova/rules/game/structures";
import type { WorldEngine3D } from "../../engine3d/WorldEngine3D";
import type { PlacementPreview } from "../sceneModel";
import { bestBearing, boxOf, isAllSeen, isSeen, nearestView, type Surroundings } from "./sight";

/** Turns the view to what is being built, to what one wants to see, and to the door that one came out of. */

type Engine = Pick<WorldEngine3D, "followCamera" | "cameraState">;

/** In world units, as everything here. Of anything further away only the direction counts. */
const WITHIN_SIGHT = 500;
/** How high above the ground the view aims. */
const RISE = 12;

/**
 * A plan that has just been chosen is in view at once. From then on the view is the player's own: a tap means the ground
 * that they see, which must not turn away under it.
 */
export function showPlan(
  { followCamera }: Pick<Engine, "followCamera">,
  last: { framedPlan?: string },
  { preview }: { preview?: PlacementPreview | null },
  around: Surroundings,
): void {
  if (preview?.templateId === last.framedPlan) return;
  last.framedPlan = preview?.templateId;
  if (!preview || preview.movingStructureId) return;
  // Even if the bearing stays the same: this ends any turn that is under way.
  followCamera.gaze(aheadOf(bearingOnPlan(around, preview, followCamera.yaw)), true);
}

/**
 * The nearest bearing from which the plan is well seen, and the player too if that can be. From which side is for the
 * player to choose: whoever is turned round for the sake of a door no longer knows where they are.
 */
export function bearingOnPlan(
  around: Surroundings,
  plan: Pick<WorldStructure, "templateId" | "x" | "y" | "rotation">,
  yaw: number,
): number {
  const box = boxOf(around.own, plan);
  const { x, y, halfX, halfY } = box;
  const corners = [-1, 1].flatMap((east) =>
    [-1, 1].map((south) => ({ x: x + east * halfX, y: y + south * halfY, rise: 2 })),
  );
  return bestBearing(around, yaw, [{ x, y, rise: RISE }, ...corners], box);
}

/** Whether a plan is seen as the player looks now. Where houses stand all around, no turn of the view might show it. */
export function isPlanSeen(
  around: Surroundings,
  plan: Pick<WorldStructure, "templateId" | "x" | "y" | "rotation">,
  yaw: number,
): boolean {
  const { x, y } = boxOf(around.own, plan);
  return isAllSeen(around, yaw, [{ x, y, rise: RISE }]) && bearingOnPlan(around, plan, yaw) === yaw;
}

/**
 * The bearing for a look at something in that direction, past the buildings that would hide it or the player. Where they
 * hide one of the two from everywhere it is the player, who is seen through them.
 */
export function bearingTowards(around: Surroundings, { x, y }: Readonly<Point>, aside = 0): number {
  const wanted = Math.atan2(-x, -y) + aside;
  if (Math.hypot(x, y) >= WITHIN_SIGHT) return bestBearing(around, wanted, []);
  const mark = { x, y, rise: RISE };
  const best = bestBearing(around, wanted, [mark]);
  return isSeen(around, best, mark) ? best : nearestView(around, wanted, mark);
}

/** A door is seen a little from the side, in radians. */
const BESIDE_DOOR = 0.28;

/** For somebody who steps out of a house: from behind their back one would see its roof and not them. */
export function lookAtDoor(
  { followCamera, cameraState }: Engine,
  actorId: string,
  outward: Readonly<Point>,
  around: Surroundings,
): void {
  const yaw = Math.atan2(outward.x, outward.y) + BESIDE_DOOR;
  const ahead = aheadOf(bestBearing(around, yaw, []));
  // The camera takes up its new subject first, or it would swing behind them afterwards.
  followCamera.track(actorId, 0, false, true, 0, cameraState.perspective);
  // The camera turns to no point at the player's feet: a direction alone is too short.
  followCamera.facePoint(2 * ahead.x, 2 * ahead.y, true, 0);
}

/** Where a camera with this bearing looks. */
export function aheadOf(yaw: number): Point {
  return { x: -Math.sin(yaw), y: -Math.cos(yaw) };
}
