/*
 * Sorts a server message by its type, applies terrain and movement changes and announces the rest
 * as page events. The answer false means that the message was not taken: its type is not handled
 * here, or its content was unusable. Terrain is checked before the patch store changes, and
 * listeners are told only afterwards, so they find the new state there.
 */
import {
  appendTerrainPatchBatches,
  getTerrainPatchRevision,
  type IncomingTerrainPatchBatch,
  setTerrainPatchBatches,
} from "@brindova/content/world-terrain/patch-store";
import { CHANGE_PUSHES, GUILD_PUSHES, type MailPush, type ServerPush } from "@brindova/protocol/pushes";
import { announce, type PageEvents } from "../page/events";
import { applyTuning } from "./runtimeConfig";

/** Takes over what the server changed or announces, and tells whether it was such a message. */
export function dispatchServerPush(message: unknown, onMail: (push: MailPush) => void): boolean {
  // A null message becomes one without a type, which falls through every branch to false.
  const push = (message ?? {}) as ServerPush;
  const { type } = push;
  if (type === "terrain_patch") return takeTerrainPatch(push);
  if (type === "locomotion_tuning") return applyTuning(push.config);
  if (isGuildPush(push)) {
    announce("guild", push);
    return true;
  }
  if (type === "social_refresh") {
    announce("social-refresh", push);
    return true;
  }
  if (includes(CHANGE_PUSHES, type)) {
    announce(type);
    return true;
  }
  // Mail without a numeric unread count is not taken, so neither the page nor onMail sees it.
  if (type !== "mail_event" || typeof push.unreadCount !== "number") return false;
  announce("mail", push);
  onMail(push);
  return true;
}

type TerrainPush = Extract<ServerPush, { type: "terrain_patch" }>;

/** Edits that cannot be read leave the ground as it is. */
function takeTerrainPatch(push: TerrainPush): boolean {
  try {
    return changeTerrain(push);
  } catch {
    return false;
  }
}

function changeTerrain(push: TerrainPush): boolean {
  // NaN or a missing number counts as no revision; the store's own is then announced.
  const sent = Number.isFinite(push.revision) ? push.revision : undefined;
  if (push.action === "apply" && isBatch(push.batch)) {
    appendTerrainPatchBatches([push.batch], sent);
    // Read after appending, so that the new batch already counts.
    const revision = sent ?? getTerrainPatchRevision();
    announce("terrain-updated", { revision, action: "apply", bbox: push.batch.bbox });
    return true;
  }
  if (push.action !== "revert" || !Array.isArray(push.activeBatches)) return false;
  // One bad batch refuses the whole list, since it replaces everything stored. An empty list
  // passes and removes all edits.
  if (!push.activeBatches.every(isBatch)) return false;
  setTerrainPatchBatches(push.activeBatches, sent);
  const { bbox } = push;
  const revision = sent ?? getTerrainPatchRevision();
  announce("terrain-updated", { revision, action: "revert", bbox, fullSync: bbox === undefined });
  return true;
}

/** One without a revision would leave the whole store without one, and every later question about news. */
function isBatch(batch: IncomingTerrainPatchBatch | null | undefined): boolean {
  return Array.isArray(batch?.ops) && Number.isFinite(batch.revision);
}

function isGuildPush(push: ServerPush): push is PageEvents["guild"] {
  return includes(GUILD_PUSHES, push.type);
}

/**
 * The cast only satisfies the type of Array.includes; at run time any value may be asked about.
 */
function includes<Type extends string>(types: readonly Type[], type: unknown): type is Type {
  return types.includes(type as Type);
}
