import type { IncomingTerrainPatchBatch } from "@brindova/content/world-terrain/patch-store";

/** What the server changes and announces in between. None of it is checked as a whole: readers test what they use. */

type Box = NonNullable<IncomingTerrainPatchBatch["bbox"]>;

/** Of `/v1/world/terrain-patches?since=`. */
export interface TerrainPatchesAnswer {
  /** Nothing is newer than the revision that was asked about. */
  unchanged?: boolean;
  /** All that are in force. */
  batches?: IncomingTerrainPatchBatch[];
  revision?: number;
}

export interface LocomotionConfig {
  speeds: Record<string, number>;
  tuning: Record<string, number>;
  revision?: number;
  updatedAt?: string;
  updatedBy?: string;
}

/** Of `/v1/world/tuning`. */
export interface TuningAnswer {
  locomotion?: LocomotionConfig;
}

/** Pushes that only say that something is to be read again. */
export const CHANGE_PUSHES = [
  "group_text_changed",
  "group_text_access_changed",
  "moderation_changed",
  "conversation_changed",
  "conversation_access_changed",
  "voice_changed",
  "invitation_changed",
  "hall_changed",
  "hall_access_changed",
] as const;

export const GUILD_PUSHES = ["guild_event", "guild_chat", "guild_harmony_changed"] as const;

export interface MailPush {
  type: "mail_event";
  unreadCount: number;
  summary?: string;
  /** The summary stands in no letter. */
  isUnwritten?: true;
}

export type ServerPush =
  | {
      type: "terrain_patch";
      action: "apply";
      batch: IncomingTerrainPatchBatch & { bbox: Box };
      revision?: number;
    }
  | {
      type: "terrain_patch";
      action: "revert";
      activeBatches: IncomingTerrainPatchBatch[];
      bbox?: Box;
      revision?: number;
    }
  | { type: "locomotion_tuning"; config: LocomotionConfig }
  | { type: (typeof GUILD_PUSHES)[number]; [field: string]: unknown }
  | { type: "social_refresh"; hidden_account_id?: string }
  | { type: (typeof CHANGE_PUSHES)[number] }
  | MailPush;
