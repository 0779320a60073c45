import type { Point } from "@brindova/content/world-geography/units";
import type { PlayerEntity, Snapshot } from "@brindova/protocol/messages";
import type { Facing } from "../../engine3d/renderState";
import { walkFrameIndex } from "../../maps/pictures/order";
import type { ActorStep, HeadPoint } from "../../scene/sceneModel";
import { handiworkNow } from "./actorRecords";
import { isWrapping, offsetBetween, targetOf, worldPoint } from "./place";
import type { SceneState } from "./state";

/** The players nearby. Others are shown a moment late, between two places that the server told. */

const DELAY_MS = 200;
const MOST_SAMPLES = 8;
/** Anyone who moves less in a frame keeps their facing. */
const STILL = 0.15;

export interface SceneActor {
  /** The newest. */
  entity: PlayerEntity;
  facing: Facing;
  /** Degrees: 0 south, 90 east; unknown until the first step. */
  yaw?: number;
  /** Where the actor was last shown. */
  position: Point;
  /** How far above the ground, in metres. */
  heightM: number;
  isWalking: boolean;
  /** The oldest first. */
  history: ActorSample[];
}

export interface ActorSample {
  at: number;
  point: Point;
  heightM: number;
}

/** Takes over who is there, and where. */
export function sampleActors(actors: Map<string, SceneActor>, { entities }: Snapshot, now: number): void {
  const present = new Set(entities.map(({ id }) => id));
  for (const id of actors.keys()) if (!present.has(id)) actors.delete(id);
  for (const entity of entities) {
    const { id, x, y, z: heightM = 0 } = entity;
    const actor = actors.get(id) ?? newActor(entity, heightM);
    actor.entity = entity;
    actor.history.push({ at: now, point: { x, y }, heightM });
    if (actor.history.length > MOST_SAMPLES) actor.history.shift();
    actors.set(id, actor);
  }
}

function newActor(entity: PlayerEntity, heightM: number): SceneActor {
  const position = { x: entity.x, y: entity.y };
  return { entity, facing: "south", position, heightM, isWalking: false, history: [] };
}

/** Across the seam of the world the way is short. */
export function placeAt(
  history: readonly ActorSample[],
  at: number,
  offset: (a: Readonly<Point>, b: Readonly<Point>) => Point,
): Pick<ActorSample, "point" | "heightM"> {
  const last = history.length - 1;
  const next = history.findIndex((sample, index) => index > 0 && sample.at >= at);
  const [from, to] = next < 0 ? [history[0], history[last]] : [history[next - 1], history[next]];
  const share = to.at === from.at ? 1 : Math.max(0, Math.min(1, (at - from.at) / (to.at - from.at)));
  const { x, y } = offset(to.point, from.point);
  const point = { x: from.point.x + x * share, y: from.point.y + y * share };
  return { point, heightM: from.heightM + (to.heightM - from.heightM) * share };
}

/** Moves everybody to where they are seen in this frame. `own` is the player's shown point, `moved` their last steps. */
export function moveActors(
  state: SceneState,
  { game, you_id }: Snapshot,
  { own, moved, isSteering }: { own: Point; moved: Point; isSteering: boolean },
  now: number,
): void {
  if (isSteering) state.objectPose = null;
  const offset = (a: Readonly<Point>, b: Readonly<Point>) => offsetBetween(game, a, b);
  for (const [id, actor] of state.actors) {
    const isSelf = id === you_id;
    const { point, heightM } = isSelf
      ? { point: own, heightM: 0 }
      : placeAt(actor.history, now - DELAY_MS, offset);
    const step = isSelf && isWrapping(game) ? moved : offset(point, actor.position);
    const workId = game.you.interaction?.targetId ?? (handiworkNow(state.model) && state.begun?.id);
    const work = isSelf ? targetOf(game, workId) : undefined;
    actor.isWalking = Math.hypot(step.x, step.y) > STILL;
    if (actor.isWalking) turn(actor, step);
    else if (isSelf && state.objectPose) actor.facing = state.objectPose.facing;
    // Hands and eyes are on the work.
    else if (work) turn(actor, offset(work, point));
    actor.position = point;
    actor.heightM = heightM;
  }
}

/** Towards what lies that way. */
function turn(actor: SceneActor, { x, y }: Readonly<Point>): void {
  if (Math.hypot(x, y) < 1 && actor.yaw !== undefined) return;
  if (Math.abs(x) > Math.abs(y)) actor.facing = x > 0 ? "east" : "west";
  else actor.facing = y > 0 ? "south" : "north";
  actor.yaw = (Math.atan2(x, y) * 180) / Math.PI;
}

/** For the painted chart, which shows the home islands. */
export function actorStep({ actors, model }: SceneState, id: string): ActorStep | undefined {
  const actor = actors.get(id);
  const { snapshot, reducedMotion } = model;
  if (!actor || !snapshot) return undefined;
  const isActing = id === snapshot.you_id && Boolean(snapshot.game.you.interaction);
  const frame = walkFrameIndex(performance.now(), actor.isWalking, isActing, reducedMotion);
  return { point: actor.position, facing: actor.facing, frame };
}

const NAME_PX = 38;

/** Where names belong while the 3D world is hidden, by the numbers of the 2D camera. */
export function projectActors2d(
  state: SceneState,
  ids: Iterable<string>,
  height: number,
): Map<string, HeadPoint> {
  const { camera, scale, lastSnapshot: snapshot } = state;
  const heads = new Map<string, HeadPoint>();
  if (!snapshot) return heads;
  const { left, top } = camera.worldView;
  const lift = height * NAME_PX * Math.min(1.4, Math.max(0.75, camera.zoom));
  for (const id of ids) {
    const actor = state.actors.get(id);
    if (!actor) continue;
    const point = id === snapshot.you_id ? worldPoint(state.predicted, snapshot.game) : actor.position;
    const x = (point.x - left) * camera.zoom;
    const y = (point.y - top) * camera.zoom - lift;
    const visible = x >= -120 && x <= scale.width + 120 && y >= -60 && y <= scale.height + 100;
    heads.set(id, { x, y, visible });
  }
  return heads;
}
