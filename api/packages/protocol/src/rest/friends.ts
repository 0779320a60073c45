/** What the server answers about friends and invitations. */

export const FRIENDSHIP_ACTIONS = ["request", "accept", "decline", "cancel", "remove"] as const;
export type FriendshipAction = (typeof FRIENDSHIP_ACTIONS)[number];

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
