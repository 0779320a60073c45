import {
  type Point,
  pointDistance,
  worldOffset,
  wrapWorldPoint,
} from "@brindova/content/world-geography/units";
import { isWalkable } from "../game/collision";
import { collisionIndexOf, stepOpenWorld } from "../game/open-world";
import type { WorldStructure } from "../game/structures";
import { moveDistance } from "../game/tiles";
import type { LocomotionStepResult } from "./step";
import { DEFAULT_LOCOMOTION_TUNING } from "./tuning";
import { findVaultTarget } from "./vault";

/** What only a page that shows the world in 3D knows of it. */
export interface WorldObjectGuards {
  /** The walkways in the trees hold whoever stands on them. `from` is where the step began. */
  keepOnRamp?: (point: Point, from: Readonly<Point>) => Point | undefined;
  pushOut?: (point: Point, from: Readonly<Point>) => Point | undefined;
}

const SWIM_MODES = ["swim", "wade", "float_tread"];
const NO_STRUCTURES: readonly WorldStructure[] = Object.freeze([]);
const TOP_SPEED = 720;
/** Whoever gets less far than this is blocked, unless the step was to lead hardly farther. */
const BLOCKED_MOVE = 0.5;
const BLOCKED_SHARE = 0.5;

/** The open world: walking and swimming, hopping onto ledges, and around what only the 3D world holds. */
export function stepOutdoors(
  avatar: Readonly<Point>,
  { state, moveDir, speedWu }: Pick<LocomotionStepResult, "state" | "moveDir" | "speedWu">,
  ms: number,
  structures: readonly WorldStructure[] = NO_STRUCTURES,
  { keepOnRamp, pushOut }: WorldObjectGuards = {},
): Point {
  const collisionIndex = collisionIndexOf(structures);
  const airHeightM = state.zM;
  let point: Point = { x: avatar.x, y: avatar.y };
  if (moveDir.x !== 0 || moveDir.y !== 0) {
    const options = { maxSpeed: TOP_SPEED, allowSwim: true, airHeightM, collisionIndex };
    point = stepOpenWorld(avatar, moveDir, ms, structures, speedWu, [], options);
    const wayLed = moveDistance(avatar, moveDir, ms, speedWu, TOP_SPEED) ?? 0;
    // Whoever only floats goes with the current, and it lifts nobody ashore.
    const isAskedFor = state.swimMode !== "float_tread";
    if (isAskedFor && pointDistance(avatar, point) < Math.min(BLOCKED_MOVE, wayLed * BLOCKED_SHARE)) {
      const inWater = SWIM_MODES.includes(state.swimMode);
      const landing = { airHeightM: DEFAULT_LOCOMOTION_TUNING.vaultMaxHeightM, allowSwim: false };
      const isFree = (ledge: Point) => isWalkable(ledge, structures, [], collisionIndex, landing);
      point = findVaultTarget(avatar, moveDir, airHeightM, inWater, isFree) ?? point;
    }
  }
  const onRamp = keepOnRamp?.(point, avatar);
  if (onRamp) return onRamp;
  return pushOut ? pastThings(avatar, point, (place) => pushOut(place, avatar), isFreeToStand) : point;

  function isFreeToStand(place: Point): boolean {
    return isWalkable(place, structures, [], collisionIndex, { allowSwim: true, airHeightM });
  }
}

/** Less than the width of the thinnest trunk, for somebody who runs into it. */
const LONGEST_PASS = 8;

/** Goes around what stands in the way. One long step of a runner would end beyond a thin tree without touching it. */
function pastThings(
  from: Readonly<Point>,
  to: Readonly<Point>,
  pushOut: (point: Point) => Point | undefined,
  isFree: (point: Point) => boolean,
): Point {
  const { x: east, y: south } = worldOffset(from, to);
  const parts = Math.max(1, Math.ceil(Math.hypot(east, south) / LONGEST_PASS));
  let point = { x: from.x, y: from.y };
  for (let part = 0; part < parts; part++) {
    const next = wrapWorldPoint(point.x + east / parts, point.y + south / parts);
    point = besideThings(point, next, pushOut, isFree);
  }
  return point;
}

/** Pushes somebody out of what they walked into. Where no place beside it is free, they may still walk out. */
function besideThings(
  from: Point,
  to: Point,
  pushOut: (point: Point) => Point | undefined,
  isFree: (point: Point) => boolean,
): Point {
  const pushed = pushOut(to);
  if (!pushed || isFree(pushed)) return pushed ?? to;
  const before = pushOut(from);
  return before && pointDistance(to, pushed) < pointDistance(from, before) ? to : from;
}
