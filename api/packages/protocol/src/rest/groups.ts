import type { ChatReaction } from "../constants";
import { closed, flag } from "../schema";
import type { CompanionSignal } from "./social";

/** What the server answers about groups, their talk, and company for a short outing. */

export interface OpenGroupEntry {
  groupId: string;
  title: string;
  joinMode: "open" | "invite";
  memberCount: number;
  maxSize: number;
  leaderName: string;
  leaderUsername: string;
  regionId: string;
  x?: number;
  y?: number;
  /** The player has asked to join. */
  requested: boolean;
}

export interface CompanionDiscovery {
  own?: { id: string; signal: CompanionSignal };
  leads: CompanionLead[];
  /** Public places to meet at. */
  meetings: { id: string; name: string }[];
  canSignal: boolean;
  canShareGroup: boolean;
  sharingGroup: boolean;
  /** The lead that was asked for, while it exists. */
  followed?: CompanionLead;
}

export interface CompanionLead extends Pick<CompanionSignal, "activity" | "pace" | "minutes" | "wants"> {
  id: string;
  name: string;
  meeting: { name: string; region: string; x: number; y: number };
  contributions: string[];
  group?: {
    id: string;
    size: number;
    capacity: number;
    mode: string;
    requested: boolean;
    member: boolean;
  };
  /** What to choose at a discovered gateway on the way. */
  gateway?: string;
}

/** Whether the player takes part in the Group's text chat. */
export const GroupConsentBody = closed({ accepted: flag() });

export interface GroupChatView {
  audience: {
    groupId: string;
    /** Another one whenever the readers are others. */
    revision: string;
    eligibleCount: number;
    consented: boolean;
  };
  /** The oldest first. */
  messages: GroupChatMessage[];
  /** There are further ones after this page. */
  more?: boolean;
}

export interface GroupChatMessage {
  event_id: string;
  /** Grows within the group; signals have none. */
  sequence?: number;
  account_id: string;
  username: string;
  character_name: string;
  text: string;
  at: string | number;
  /** In milliseconds since the epoch. */
  expires_at?: number;
  removed?: boolean;
  ping?: boolean;
  reply?: { name: string; text: string };
  reactions?: { kind: ChatReaction; count: number; mine: boolean }[];
}
