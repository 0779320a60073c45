import { perchHeightM } from "@brindova/content/scenery/great-trees";
import { NIBBLER_HOLLOW } from "@brindova/content/tunnel-maze/nibbler-hollow";
import type { Spot } from "../frameTypes";
import type { ActorRenderRecord, HostileRecord } from "../renderState";
import type { PickRay } from "../windowCoords";
import { type PickContext, type PickResult, spotAbove, type WorldPoint, worldPointOf } from "./context";
import { type ProjectedPoint, projectPoint, TOUCH_PX, viewSlope } from "./projection";
import { floorUnder, metresPerPixel } from "./seen";

export interface HostilePick {
  creature: HostileRecord;
  /** From the pointer. */
  distancePx: number;
  depth: number;
}

/** How far from its middle a creature shows, in metres. */
const SHOWN_M = 0.6;

/** Whether a card or a panel hides all of a creature whose middle is there. */
function isUnderCard(
  { pose, rectangle, covers = [] }: PickContext,
  { x, y, depth }: ProjectedPoint,
): boolean {
  const shownPx = (SHOWN_M * rectangle.height) / (2 * depth * viewSlope(pose));
  const [atX, atY] = [x + rectangle.left, y + rectangle.top];
  return covers.some(
    ({ left, top, right, bottom }) =>
      Math.min(atX - left, right - atX) >= shownPx && Math.min(atY - top, bottom - atY) >= shownPx,
  );
}

/** The creature that is drawn within a finger's breadth, the nearer one of equals. */
export function pickHostile(
  context: PickContext,
  creatures: readonly HostileRecord[],
  scope: string,
  clientX: number,
  clientY: number,
): HostilePick | undefined {
  const { hostiles, pose, rectangle } = context;
  if (creatures.length === 0 || hostiles?.scope !== scope || hostiles.originSeq !== pose.originSeq)
    return undefined;
  const byId = new Map(creatures.map((creature) => [creature.id, creature]));
  const pointer = { x: clientX - rectangle.left, y: clientY - rectangle.top };
  let best: HostilePick | undefined;
  for (const body of hostiles.bodies) {
    const creature = byId.get(body.id);
    const point = creature && projectPoint(body, pose, rectangle.width, rectangle.height);
    if (!point || isUnderCard(context, point)) continue;
    const distancePx = Math.hypot(point.x - pointer.x, point.y - pointer.y);
    if (distancePx > TOUCH_PX || !isNearer({ distancePx, depth: point.depth }, best)) continue;
    best = { creature, distancePx, depth: point.depth };
  }
  return best;
}

interface Nearness {
  distancePx: number;
  depth: number;
}

function isNearer(a: Nearness, best: Nearness | undefined): boolean {
  if (!best || a.distancePx < best.distancePx) return true;
  return a.distancePx === best.distancePx && a.depth < best.depth;
}

/** The creature of the den beside the start. */
export function pickDenCreature(
  context: PickContext,
  clientX: number,
  clientY: number,
): HostilePick | undefined {
  const creature = context.state.coastalEncounter?.creature;
  return creature ? pickHostile(context, [creature], NIBBLER_HOLLOW.id, clientX, clientY) : undefined;
}

export const WILDLIFE_TOUCH_PX = 42;
const WILDLIFE_MIDDLE_M = 0.85;

/** The renderer's own creatures and finds, up to so many metres away. */
export function pickWildlife(
  context: PickContext,
  clientX: number,
  clientY: number,
  touchPx = WILDLIFE_TOUCH_PX,
  sight = Number.POSITIVE_INFINITY,
): PickResult | undefined {
  const { wildlife, pose, rectangle } = context;
  if (wildlife?.originSeq !== pose.originSeq) return undefined;
  const pointer = { x: clientX - rectangle.left, y: clientY - rectangle.top };
  let best: (Nearness & { agent: (typeof wildlife.agents)[number] }) | undefined;
  for (const agent of wildlife.agents) {
    const middle = { x: agent.x, y: agent.y + WILDLIFE_MIDDLE_M, z: agent.z };
    const point = projectPoint(middle, pose, rectangle.width, rectangle.height);
    if (!point || point.depth > sight || isUnderCard(context, point)) continue;
    const distancePx = Math.hypot(point.x - pointer.x, point.y - pointer.y);
    if (distancePx > touchPx || !isNearer({ distancePx, depth: point.depth }, best)) continue;
    best = { agent, distancePx, depth: point.depth };
  }
  if (!best) return undefined;
  const { id, kind, name, bonded } = best.agent;
  const { x: wx, y: wy } = worldPointOf(context, best.agent);
  return { wx, wy, wildlifeId: id, wildlifeKind: kind, wildlifeName: name, wildlifeBonded: bonded };
}

/** On a slope a bed lifts the animal at its edge off the ground. */
const ANIMAL = { middleM: 0.3, liftM: 0.6, halfM: 0.45 };

/** The animal that is drawn there and eats from a farm, up to so many metres away. */
export function pickAnimal<Animal extends WorldPoint>(
  context: PickContext,
  animals: readonly Animal[],
  clientX: number,
  clientY: number,
  sight: number,
  missPx: number,
): Animal | undefined {
  const { pose, rectangle } = context;
  return animals.find((animal) => {
    const middle = spotAbove(context, animal, ANIMAL.middleM);
    const point = projectPoint(middle, pose, rectangle.width, rectangle.height);
    if (!point || point.depth > sight || isUnderCard(context, point)) return false;
    const pxPerM = rectangle.height / (2 * point.depth * viewSlope(pose));
    const up = point.y - clientY + rectangle.top;
    const above = up - Math.max(0, Math.min(up, ANIMAL.liftM * pose.uy * pxPerM));
    const away = Math.hypot(point.x - clientX + rectangle.left, above);
    return away <= Math.max(missPx, ANIMAL.halfM * pxPerM);
  });
}

/** The feet of whoever swims hang so high, however deep the water is. */
const SWIMMER_M = -0.72;

/** A point of the open world so many metres above somebody's feet. */
export function spotOnPerson(context: PickContext, actor: ActorRenderRecord, aboveM: number): Spot {
  const { x, y, z } = spotAbove(context, actor);
  const foot = Math.max(y, SWIMMER_M, floorUnder(context, x, z) ?? y);
  return { x, y: foot + perchHeightM(actor) + aboveM, z };
}

const BODY_MIDDLE_M = 1.15;
/** Around the middle of a body, with what a finger may miss, and as it is drawn. */
const AROUND_BODY = { halfWidthM: 0.95, halfHeightM: 1.45, missPx: 0 };
export const BODY = { halfWidthM: 0.3, halfHeightM: 0.9 };
/** World units between a tap on the ground and somebody who is meant. */
const NEAR_ACTOR = 38;

/** Another player whom the ray meets. */
export function pickActorFromRay(
  context: PickContext,
  { origin, direction }: PickRay,
  reach: number,
  { halfWidthM, halfHeightM, missPx } = AROUND_BODY,
): ActorRenderRecord | undefined {
  let best = reach;
  let found: ActorRenderRecord | undefined;
  for (const actor of othersOf(context)) {
    const middle = spotOnPerson(context, actor, BODY_MIDDLE_M);
    const dx = middle.x - origin.x;
    const dy = middle.y - origin.y;
    const dz = middle.z - origin.z;
    const along = dx * direction.x + dy * direction.y + dz * direction.z;
    if (along < 0 || along >= best) continue;
    const aside = Math.hypot(direction.x * along - dx, direction.z * along - dz);
    const above = Math.abs(direction.y * along - dy);
    const missM = missPx * metresPerPixel(context) * along;
    if (aside > halfWidthM + missM || above > halfHeightM + missM) continue;
    best = along;
    found = actor;
  }
  return found;
}

/** The player nearest to a point of the ground. */
export function playerBeside(context: PickContext, { x, y }: WorldPoint): ActorRenderRecord | undefined {
  const awayFrom = (actor: WorldPoint) => Math.hypot(actor.x - x, actor.y - y);
  const [nearest] = othersOf(context)
    .filter((actor) => awayFrom(actor) <= NEAR_ACTOR)
    .sort((a, b) => awayFrom(a) - awayFrom(b));
  return nearest;
}

export function othersOf({ state }: PickContext): ActorRenderRecord[] {
  const { actors, selfId, inCabin: isIndoors } = state;
  return actors.filter(
    ({ id, isSelf, inCabin }) => !isSelf && id !== selfId && Boolean(inCabin) === isIndoors,
  );
}
