import type { Point } from "@brindova/content/world-geography/units";
import type { Emote, SwimMode } from "@brindova/rules/locomotion/state";
import { DEFAULT_LOCOMOTION_TUNING } from "@brindova/rules/locomotion/tuning";

/** How a character is steered: by keys, by a held finger, along a path, and on by itself. Both worlds do it alike. */

export interface Steering {
  /** The next point first. */
  walkPath: Point[];
  /** Where the walk last got on, and for how long it has not. */
  walkLastPos: Point;
  walkStuckMs: number;
  /** For how long they have walked straight against a building. */
  againstWallMs: number;
  autoRunActive: boolean;
  autoSprintActive: boolean;
  /** Of a flick; without it one runs where the camera looks. */
  autoRunWorldDir: Point | null;
  walkModeActive: boolean;
  crouchActive: boolean;
  activeEmote: Emote;
  /** Counts the jumps. */
  jumpSeq: number;
  /** Until then a jump that could not be made is made up for. */
  jumpBufferUntil: number;
  jumpTriggerPending: boolean;
  /** How often they read that they run on by themselves. */
  runsExplained: number;
  /** How often they read that they swiped too slowly to run on. */
  flicksExplained: number;
  /** When they last steered themselves, or read how, in milliseconds. */
  steeredAt: number;
  /** They know that they can swim away from all land. */
  hasSeenOpenSea: boolean;
}

export function createSteering(): Steering {
  return {
    walkPath: [],
    walkLastPos: { x: 0, y: 0 },
    walkStuckMs: 0,
    againstWallMs: 0,
    autoRunActive: false,
    autoSprintActive: false,
    autoRunWorldDir: null,
    walkModeActive: false,
    crouchActive: false,
    activeEmote: "none",
    jumpSeq: 0,
    jumpBufferUntil: 0,
    jumpTriggerPending: false,
    runsExplained: 0,
    flicksExplained: 0,
    steeredAt: Number.NEGATIVE_INFINITY,
    hasSeenOpenSea: false,
  };
}

/** A pointer that may walk the character by being held, in pixels of the view. */
export interface HoldWalk extends Point {
  id: number;
  startX: number;
  startY: number;
  downAt: number;
  holdMs: number;
  frames: number;
  active: boolean;
  /** It went down on something to use, and walks only once it moves. */
  isOnThing?: boolean;
  /** Where the player stood when it began to walk. */
  from?: Point;
  /** Where they last got on, and for how long they have not. */
  still?: Point & { ms: number };
  /** It has got the player on, so that it shows a direction and no place. */
  hasLed?: boolean;
  /** The place that the player goes to by themselves, round what stands in the way, in pixels of the view. */
  goal?: Point;
}

/** The last tap on plain ground by a finger. */
export interface LastTap extends Point {
  at: number;
}

export const NOWHERE: Readonly<Point> = Object.freeze({ x: 0, y: 0 });
/** A finger nearer than this to where it began, or to the middle of the view, points nowhere. */
const HOLD_PX = 14;

export function holdWalkAt({ id, x, y }: { id: number } & Point, downAt: number): HoldWalk {
  return { id, startX: x, startY: y, downAt, x, y, holdMs: 0, frames: 0, active: false };
}

/**
 * Far enough from where it went down, a finger walks at once. Whoever drags a mouse wants to turn the view: where it cannot
 * be turned, nothing is held any more.
 */
export function moveHold(
  hold: HoldWalk,
  { x, y, event }: Readonly<Point> & { event: Pick<PointerEvent, "pointerType"> },
): HoldWalk | null {
  hold.x = x;
  hold.y = y;
  const isFar = Math.hypot(x - hold.startX, y - hold.startY) > HOLD_PX;
  if (isFar && !hold.active && event.pointerType === "mouse") return null;
  hold.active ||= isFar;
  return hold;
}

export interface HoldPatience {
  /** The finger begins to walk when it was held this long, and seen this often. */
  holdMs: number;
  frames: number;
  longestFrameMs: number;
}

/** From the middle of the view to the finger, once it walks. */
export function holdDirection(
  hold: HoldWalk,
  view: { width: number; height: number },
  frameMs: number,
  { holdMs, frames, longestFrameMs }: HoldPatience,
  mayStart = true,
): Readonly<Point> {
  const x = hold.x - view.width / 2;
  const y = hold.y - view.height / 2;
  const offset = Math.hypot(x, y);
  hold.holdMs += Math.min(frameMs, longestFrameMs);
  hold.frames++;
  if (offset <= HOLD_PX) return NOWHERE;
  if (mayStart && hold.frames >= frames && hold.holdMs >= holdMs) hold.active = true;
  return hold.active ? { x: x / offset, y: y / offset } : NOWHERE;
}

/** Up to a wall, or to the middle of a tunnel, it is no way worth the name, in world units. */
const LED = 24;

/** Whether a finger points against a wall since it began to walk. Then it means the place under it. */
export function isHeldInVain(
  hold: HoldWalk,
  { x, y }: Readonly<Point>,
  frameMs: number,
  patienceMs: number,
): boolean {
  const { from = { x, y }, still = { x, y, ms: 0 } } = hold;
  const isStill = Math.hypot(x - still.x, y - still.y) < 1;
  hold.from = from;
  hold.still = isStill ? { ...still, ms: still.ms + frameMs } : { x, y, ms: 0 };
  hold.hasLed ||= Math.hypot(x - from.x, y - from.y) > LED;
  return !hold.hasLed && hold.still.ms > patienceMs;
}

/** Whether the player is on the way to a finger by themselves. Once it moves on it steers again. */
export function isLedByGoal(hold: HoldWalk): boolean {
  const { goal, x, y } = hold;
  if (goal && Math.hypot(x - goal.x, y - goal.y) > HOLD_PX) hold.goal = undefined;
  return hold.goal !== undefined;
}

/** Whether the pointer that goes up has walked. By the events' own times: late frames must not turn a tap into a hold. */
export function hasWalked(hold: HoldWalk, upAt: number, { holdMs }: HoldPatience): boolean {
  const moved = Math.hypot(hold.x - hold.startX, hold.y - hold.startY);
  return hold.active && (moved > HOLD_PX || upAt - hold.downAt >= holdMs);
}

export const WALKING_CODES: ReadonlySet<string> = new Set([
  "KeyW",
  "KeyA",
  "KeyS",
  "KeyD",
  "ArrowUp",
  "ArrowLeft",
  "ArrowDown",
  "ArrowRight",
]);

/** The keys that walk, and the direction of the buttons on the screen. */
export function keyAxes(isHeld: (code: string) => boolean, direction: Readonly<Point>): Point {
  const held = (...codes: string[]) => codes.filter(isHeld).length;
  return {
    x: direction.x + held("KeyD", "ArrowRight") - held("KeyA", "ArrowLeft"),
    y: direction.y + held("KeyS", "ArrowDown") - held("KeyW", "ArrowUp"),
  };
}

/** What keys ask for goes before what a finger asks for; whoever runs on by themselves may still steer sideways. */
export function screenDirection(keys: Readonly<Point>, hold: Readonly<Point>, runsForward: boolean): Point {
  const isKeyed = keys.x !== 0 || keys.y !== 0;
  const wish = isKeyed ? { x: Math.sign(keys.x), y: Math.sign(keys.y) } : hold;
  return { x: wish.x, y: wish.y === 0 && runsForward ? -1 : wish.y };
}

export interface PathHabits {
  /** A point this near counts as reached. */
  arrived: number;
  /** Whoever moves less than `still` for so long gives up. */
  still: number;
  stuckMs: number;
  longestFrameMs: number;
  /** How far one step leads: a whole one would lead past the last point, and back, and past it again. */
  stepLength: number;
  /** From b to a, where the world wraps. */
  offset?: (a: Readonly<Point>, b: Readonly<Point>) => Point;
}

/** The way to the next point of the path. Answers nothing at its end, and when nobody gets on: then the path is gone. */
export function followPath(
  steering: Steering,
  position: Readonly<Point>,
  frameMs: number,
  { arrived, still, stuckMs, longestFrameMs, stepLength, offset = plainOffset }: PathHabits,
): Point | undefined {
  const away = (point: Readonly<Point>) => {
    const { x, y } = offset(point, position);
    return Math.hypot(x, y);
  };
  while (steering.walkPath.length > 0 && away(steering.walkPath[0]) < arrived) steering.walkPath.shift();
  const next = steering.walkPath[0];
  if (!next) return undefined;
  const moved = away(steering.walkLastPos);
  if (isStuck(steering, position, { moved, still, ms: Math.min(frameMs, longestFrameMs), stuckMs })) {
    steering.walkPath = [];
    return undefined;
  }
  const distance = away(next);
  const { x, y } = offset(next, position);
  // Some walk faster than others: aimed right at a point beside a wall, their last step would end in the wall.
  const throttle = Math.min(1, (distance - arrived / 2) / stepLength) / distance;
  return { x: x * throttle, y: y * throttle };
}

/** Counts for how long somebody has not got on. */
function isStuck(
  steering: Steering,
  { x, y }: Readonly<Point>,
  { moved, still, ms, stuckMs }: { moved: number; still: number; ms: number; stuckMs: number },
): boolean {
  if (moved > still) {
    steering.walkLastPos = { x, y };
    steering.walkStuckMs = 0;
    return false;
  }
  steering.walkStuckMs += ms;
  return steering.walkStuckMs > stuckMs;
}

/** Along a wall one may still slide a little to and fro: that is no way to run. */
const RUN = { still: 16, stuckMs: 1200, longestFrameMs: 100 };

/** Ends the run of somebody who has run against a wall for a while. */
export function tireOfWalls(steering: Steering, position: Readonly<Point>, frameMs: number): void {
  if (!steering.autoRunActive) return;
  const { x, y } = plainOffset(position, steering.walkLastPos);
  const ms = Math.min(frameMs, RUN.longestFrameMs);
  if (isStuck(steering, position, { ...RUN, moved: Math.hypot(x, y), ms })) stopAutoRun(steering);
}

/** Who ran on by themselves gets their feet wet and stops: nobody swims out to sea unasked. */
export function stopAtDeepWater(steering: Steering, before: SwimMode, now: SwimMode): void {
  const isAfloat = (mode: SwimMode) => mode === "swim" || mode === "float_tread";
  if (isAfloat(now) && !isAfloat(before)) stopAutoRun(steering);
}

const plainOffset = (a: Readonly<Point>, b: Readonly<Point>) => ({ x: a.x - b.x, y: a.y - b.y });

export function setOut(steering: Steering, path: readonly Point[], from: Readonly<Point>): void {
  steering.walkPath = [...path];
  steering.walkLastPos = { x: from.x, y: from.y };
  steering.walkStuckMs = 0;
}

export function stopAutoRun(steering: Steering): void {
  steering.autoRunActive = false;
  steering.autoSprintActive = false;
  steering.autoRunWorldDir = null;
}

/** At a sprint in a direction of the world, or without one at the usual pace where the camera looks. */
export function startAutoRun(steering: Steering, direction: Point | null): void {
  steering.walkPath = [];
  steering.walkModeActive = false;
  steering.crouchActive = false;
  steering.activeEmote = "none";
  steering.autoRunWorldDir = direction;
  steering.autoRunActive = true;
  steering.autoSprintActive = direction !== null;
  steering.walkStuckMs = 0;
}

const RUNS_TO_EXPLAIN = 3;

/** What somebody reads who runs on by themselves, the first times: a quick stroke of a finger may have meant something else. */
export function explainRun(steering: Steering): string | undefined {
  if (steering.runsExplained >= RUNS_TO_EXPLAIN) return undefined;
  steering.runsExplained++;
  // Only fingers flick, and some of them meant to look around.
  return steering.autoRunWorldDir
    ? "You run on by yourself. A tap stops you. To look around, slide two fingers."
    : "You run on by yourself. A tap or click stops you.";
}

const FLICKS_TO_EXPLAIN = 2;

/** What somebody reads who swipes too slowly, as long as they have never run on by themselves. */
export function explainFlick(steering: Steering): string | undefined {
  if (steering.runsExplained > 0 || steering.flicksExplained >= FLICKS_TO_EXPLAIN) return undefined;
  steering.flicksExplained++;
  return "Slide two fingers to look around, or swipe quicker to run on by yourself.";
}

/** After so long without steering one may have forgotten how. */
const FORGOTTEN_MS = 180_000;

/** Whether to tell somebody who taps the ground how one walks: only who has not done so for long, and then once. */
export function mayHaveForgotten(steering: Steering, nowMs: number): boolean {
  if (nowMs - steering.steeredAt < FORGOTTEN_MS) return false;
  steering.steeredAt = nowMs;
  return true;
}

export function requestJump(steering: Steering, nowMs: number): void {
  steering.jumpTriggerPending = true;
  steering.jumpBufferUntil = nowMs + DEFAULT_LOCOMOTION_TUNING.jumpBufferMs;
  steering.crouchActive = false;
  steering.activeEmote = "none";
}

/** Once per frame: a jump that was asked for shortly before the landing is made on landing. */
export function takeJump(steering: Steering, canJump: boolean, nowMs: number): void {
  const isWanted = steering.jumpTriggerPending || nowMs <= steering.jumpBufferUntil;
  if (isWanted && canJump) {
    steering.jumpSeq++;
    steering.jumpBufferUntil = 0;
    steering.crouchActive = false;
    steering.activeEmote = "none";
  } else if (steering.jumpTriggerPending) {
    const { jumpBufferMs } = DEFAULT_LOCOMOTION_TUNING;
    steering.jumpBufferUntil = Math.max(steering.jumpBufferUntil, nowMs + jumpBufferMs);
  }
  steering.jumpTriggerPending = false;
}
