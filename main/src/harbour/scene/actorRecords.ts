/*
 * Turns the entities of a snapshot into the records that the 3D engine draws, one for each and in
 * the same order. The player's own record comes from the prediction and from what they ask for in
 * this frame, so it doesn't wait for the server. The others come from the smoothed actors, with
 * the entity's own values where there is no actor yet. Both kinds have the same fields, and
 * nothing in the state is changed here.
 */
import type { Point } from "@brindova/content/world-geography/units";
import type { PlayerEntity, Snapshot } from "@brindova/protocol/messages";
import { poseOf } from "@brindova/rules/locomotion/step";
import type { ActorRenderRecord } from "../../engine3d/renderState";
import type { SceneModel } from "../../scene/sceneModel";
import type { SceneActor } from "./actors";
import { offsetBetween, ownCrew } from "./place";
import { shownHeightM } from "./prediction";
import type { SceneState } from "./state";

/** Others count as moving while they are shown this far from where the server last had them. */
const BEHIND = 1.5;

export interface OwnView {
  /** Where the player is seen. */
  point: Readonly<Point>;
  /** What they ask for in this frame. */
  direction: Readonly<Point>;
}

export function actorRecords(state: SceneState, snapshot: Snapshot, own: OwnView): ActorRenderRecord[] {
  const { game, entities, you_id } = snapshot;
  // Without a crew the set is empty, and nobody counts as being in the wing.
  const crew = new Set(ownCrew(game)?.members.map(({ accountId }) => accountId));
  return entities.map((entity) => {
    const actor = state.actors.get(entity.id);
    const isOperating = isAtLever(snapshot, entity.id);
    const record = {
      id: entity.id,
      characterId: entity.character_id ?? "sailor",
      displayName: displayName(entity),
      appearance: entity.appearance,
      affinity: entity.affinity ?? "Grove",
      ...(entity.id === you_id
        ? ownRecord(state, snapshot, own, actor, isOperating)
        : otherRecord(entity, actor, snapshot, isOperating)),
      inWing: entity.id !== you_id && crew.has(entity.id),
    };
    const gesture = state.model.reducedMotion ? undefined : state.model.signalGestures?.get(entity.id);
    // A signal that has run out is passed over but not removed. While it lasts, it replaces the
    // emote of the record.
    return gesture && gesture.until > performance.now() ? { ...record, emote: gesture.emote } : record;
  });
}

/**
 * The tag "FOG" and the name "Mira" give "[FOG] Mira". An empty tag adds nothing, and the username
 * steps in only for a missing name, not for an empty one.
 */
function displayName({ guild_tag, character_name, username }: PlayerEntity): string {
  return (guild_tag ? `[${guild_tag}] ` : "") + (character_name ?? username);
}

export function handiworkNow({ handiwork }: SceneModel): SceneModel["handiwork"] {
  return handiwork && handiwork.until > performance.now() ? handiwork : undefined;
}

function isAtLever({ game: { encounter } }: Snapshot, id: string): boolean {
  if (!encounter) return false;
  // A lever counts only while it is being held: once operated, its operator stands normally again.
  return [...encounter.bays, encounter.finale].some(
    ({ operator, holdAt, operated }) => operator === id && holdAt > 0 && !operated,
  );
}

function ownRecord(
  state: SceneState,
  { game }: Snapshot,
  { point, direction }: OwnView,
  actor: SceneActor | undefined,
  isOperating: boolean,
) {
  const { predicted, objectPose, simClockMs } = state;
  const { loco } = predicted;
  const { you } = game;
  const resting = Boolean(you.resting);
  const isSitting = !resting && (objectPose?.kind === "sit" || loco.emote === "sit");
  // Somebody who sits by emote alone has no seat, and so stays at their own point with their own
  // yaw.
  const seat = isSitting ? objectPose : null;
  const moving = !resting && !isSitting && Math.hypot(direction.x, direction.y) > 0.05;
  const work = moving ? undefined : handiworkNow(state.model);
  const standing = poseOf(loco, simClockMs);
  // Handiwork shows only on somebody who stands idle, so another pose such as a jump wins over it.
  // A held lever wins over any standing pose.
  const isAtWork = isOperating || (work !== undefined && standing === "idle");
  const pose = resting ? "lie" : isSitting ? "sit" : isAtWork ? "operate" : standing;
  return {
    ...(seat ? { x: seat.anchor.x, y: seat.anchor.y } : { x: point.x, y: point.y }),
    facing: seat?.facing ?? actor?.facing ?? "south",
    yaw: seat ? 180 : actor?.yaw,
    zM: shownHeightM(state),
    vzMps: loco.vzMps,
    gait: loco.gait,
    stance: work?.at === "bed" ? "crouch" : loco.stance,
    emote: loco.emote,
    pose,
    moving,
    interacting: Boolean(you.interaction) || isOperating,
    inCabin: Boolean(you.surface && !game.encounter),
    isSelf: true,
    resting,
  } as const;
}

function otherRecord(
  entity: PlayerEntity,
  actor: SceneActor | undefined,
  { game }: Snapshot,
  isOperating: boolean,
) {
  const { x, y } = actor?.position ?? entity;
  // How far the smoothed place trails the server's. Shown at 97 with the server at 100, somebody
  // is 3 behind and moving; at 99 they count as standing.
  const away = offsetBetween(game, entity, { x, y });
  return {
    x,
    y,
    facing: actor?.facing ?? "south",
    yaw: actor?.yaw,
    zM: actor?.heightM ?? entity.z ?? 0,
    vzMps: entity.vz ?? 0,
    gait: entity.gait ?? "jog",
    stance: entity.stance ?? "stand",
    emote: entity.emote ?? "none",
    pose: isOperating ? "operate" : (entity.pose ?? "idle"),
    moving: Math.hypot(away.x, away.y) > BEHIND,
    interacting: isOperating,
    inCabin: entity.in_interior === true,
    isSelf: false,
    resting: false,
  } as const;
}
