import { LONGEST_ADDRESS } from "../constants";
import { closed, matching, type Of, oneOf, optional, text } from "../schema";
import { Digest, Uuid } from "../values";

/** Friends and invitations: what pages send, and what the server answers. */

export const FRIENDSHIP_ACTIONS = ["request", "accept", "decline", "cancel", "remove"] as const;
export type FriendshipAction = (typeof FRIENDSHIP_ACTIONS)[number];

export const FriendshipBody = closed({
  account_id: Uuid,
  action: oneOf(FRIENDSHIP_ACTIONS),
  request_id: optional(Uuid),
});
export type FriendshipChange = Of<typeof FriendshipBody>;

/** As it was typed, with or without the @. */
export const FriendByNameBody = closed({ username: text(1, LONGEST_ADDRESS) });

/** In either letter case, as somebody may have written it down. */
export const FriendCodeBody = closed({ code: matching(/^[0-9a-fA-F]{32}$/) });

/** A new id for each wish to meet. */
export const MeetBody = closed({ account_id: Uuid, request_id: Uuid });

export const VisitBody = closed({ account_id: Uuid });

export const InvitationTokenBody = closed({ token: Digest });

export const INVITATION_ACTIONS = ["request", "approve", "join", "revoke", "decline"] as const;
export type InvitationAction = (typeof INVITATION_ACTIONS)[number];

export const InvitationActionBody = closed({ id: Uuid, action: oneOf(INVITATION_ACTIONS) });

export interface FriendCode {
  code: string;
  expires_at: string;
}

export interface FriendEntry {
  accountId: string;
  username: string;
  characterName?: string;
  characterId?: string;
  state: "accepted" | "pending";
  /** Of a request: the other player sent it. */
  incoming?: boolean;
  /** Goes back with the answer to a request. */
  requestId?: string;
  online: boolean;
  presence?: string;
  canVisit: boolean;
  unreadCount?: number;
  lastMessage?: { at: string; text: string; fromSelf: boolean };
}

export interface Invitation {
  id: string;
  /** Made by the player, or kept by them. */
  direction: "outgoing" | "incoming";
  state: "open" | "claimed" | "requested" | "approved" | "met";
  expiresAt: string;
  accountId?: string;
  username?: string;
  /** Why the player cannot come to the meeting just now, though it is approved. */
  obstacle?: string;
}

export interface InvitationsDirectory {
  invitations: Invitation[];
  friends: FriendEntry[];
  /** The welcome bonus of a player who was invited. */
  referral?: { state: string; activeMs: number; requiredMs: number };
  earnedReferrals?: number;
}

export interface FriendRequestAnswer {
  /** "accepted" when the two are friends now. */
  status: string;
  character_name: string;
  username: string;
}
