/*
 * Finds two kinds of landmark under the pointer: the controls of the breaker encounter, and open
 * portals. Controls are matched on the screen, and their pick carries a depth so that the
 * eye-level code can weigh it against a creature. Portals are met by the ray in the plane of their
 * arch, with a touch near the middle of the arch on the screen as a second chance, and the nearest
 * one before the ground wins.
 */
import { type BreakerControl, breakerControlPoints } from "@brindova/rules/creatures/breaker";
import type { WorldTargetRecord } from "../renderState";
import { isOpenPortal } from "../sceneFrame/build";
import { sceneSpaceOf } from "../sceneFrame/spaces";
import type { PickRay } from "../windowCoords";
import { at, type PickContext, type PickResult, spotAbove } from "./context";
import { pickProjectedTarget, pointOnRay, projectPoint, TOUCH_PX } from "./projection";

export interface BreakerPick extends PickResult {
  breakerControl: BreakerControl;
  depth: number;
}

const CONTROL_HEIGHT_M = 2.3;

/** A control of the encounter behind the start. */
export function pickBreaker(context: PickContext, clientX: number, clientY: number): BreakerPick | undefined {
  const { state, pose, rectangle } = context;
  if (!state.breaker || state.preview || sceneSpaceOf(state) !== "world") return undefined;
  // While the encounter rests, only the bell can be picked.
  const isResting = state.breaker.phase === "resting";
  const controls = breakerControlPoints(state.breaker).filter(
    ({ control }) => !isResting || control === "bell",
  );
  const spotOf = (point: (typeof controls)[number]) => {
    // These two are a single point at 1.75 above the ground; the other controls reach from the
    // foot up to `CONTROL_HEIGHT_M`.
    if (point.control === "port" || point.control === "starboard") return spotAbove(context, point, 1.75);
    const foot = spotAbove(context, point);
    return { ...foot, topY: foot.y + CONTROL_HEIGHT_M };
  };
  const found = pickProjectedTarget(controls, clientX, clientY, pose, rectangle, spotOf);
  // Projected once more for the depth, which is that of the foot for a control with a height. If
  // this fails there is no pick.
  const point = found && projectPoint(spotOf(found), pose, rectangle.width, rectangle.height);
  return found && point && { ...at(found), breakerControl: found.control, depth: point.depth };
}

/** A portal is an arch: straight sides, and round above them. In metres. */
const ARCH = { halfWidth: 1.47, straight: 1.83, round: 1.7, middle: 1.55 };

/** The nearest portal that the pointer touches; ground nearer than it hides it. */
export function pickHomePortal(
  context: PickContext,
  ray: PickRay,
  groundDistance: number | undefined,
  clientX: number,
  clientY: number,
): WorldTargetRecord | undefined {
  const { state, pose } = context;
  if (state.portalNow === undefined) return undefined;
  // The slack keeps a portal whose arch is met just behind the ground hit: with ground at 10, one
  // at 10.1 still counts.
  let best = groundDistance === undefined ? Number.POSITIVE_INFINITY : groundDistance + 0.15;
  let found: WorldTargetRecord | undefined;
  for (const target of state.worldTargets ?? []) {
    if (!isOpenPortal(target.portal, state.portalNow)) continue;
    const distance =
      archDistance(context, ray, target, target.portal.angle, best) ??
      signDistance(context, target, clientX, clientY);
    if (distance === undefined || distance >= best) continue;
    best = distance;
    found = target;
  }
  return found;

  function signDistance(
    { rectangle }: PickContext,
    target: WorldTargetRecord,
    x: number,
    y: number,
  ): number | undefined {
    const spot = spotAbove(context, target, ARCH.middle);
    const point = projectPoint(spot, pose, rectangle.width, rectangle.height);
    if (!point) return undefined;
    // The projected point is relative to the rectangle, while the pointer is in client
    // coordinates, hence `left` and `top`.
    const apart = Math.hypot(point.x + rectangle.left - x, point.y + rectangle.top - y);
    return apart <= TOUCH_PX ? Math.hypot(spot.x - pose.px, spot.y - pose.py, spot.z - pose.pz) : undefined;
  }
}

function archDistance(
  context: PickContext,
  ray: PickRay,
  target: WorldTargetRecord,
  angle: number,
  reach: number,
): number | undefined {
  const foot = spotAbove(context, target);
  const normal = { x: Math.sin(angle), z: Math.cos(angle) };
  const facing = ray.direction.x * normal.x + ray.direction.z * normal.z;
  // A ray almost parallel to the arch would divide by nearly zero.
  if (Math.abs(facing) <= 0.001) return undefined;
  const away = (foot.x - ray.origin.x) * normal.x + (foot.z - ray.origin.z) * normal.z;
  // With an angle of 0 and the foot 6 ahead along z, a direction whose z is 0.6 meets the plane at
  // 10. Zero or less means the plane is not in front.
  const distance = away / facing;
  if (distance <= 0 || distance >= reach) return undefined;
  const hit = pointOnRay(ray, distance);
  const aside = (hit.x - foot.x) * normal.z - (hit.z - foot.z) * normal.x;
  const height = hit.y - foot.y;
  const above = Math.max(0, height - ARCH.straight);
  // Up to 1.83 only the width counts, since `above` is 0; higher up the two shares add up as in an
  // ellipse. At 1 aside and 3 up they make 0.46 + 0.47, which is inside; at 3.2 up they make 0.46
  // + 0.65, which is outside.
  const isInside = height >= 0 && (aside / ARCH.halfWidth) ** 2 + (above / ARCH.round) ** 2 <= 1;
  return isInside ? distance : undefined;
}
