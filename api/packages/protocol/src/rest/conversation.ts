import type { ChatReaction } from "../constants";
import { closed, flag, list } from "../schema";
import { Uuid } from "../values";

/** Of `/v1/social/conversation`: what players near each other or two friends have said, and who can read it. */

export const ConsentBody = closed({ enabled: flag() });

/** The messages of a friend that the player has seen. */
export const ReadBody = closed({ peer: Uuid, ids: list(Uuid, 1, 200) });

export interface ConversationView {
  audience: {
    /** Open for writing and reading. */
    enabled: boolean;
    /** The player has turned the channel on. */
    optedIn: boolean;
    /** Another one whenever the readers are others. */
    revision: string;
    /** Whom a message reaches now. */
    recipientCount: number;
  };
  /** The oldest first. */
  messages: ConversationMessage[];
}

export interface ConversationMessage {
  id: string;
  /** The account of its author. */
  from: string;
  name: string;
  /** Between friends: the account that it was written to, and whether they have read it. */
  to?: string;
  read?: boolean;
  text: string;
  /** Both in milliseconds since the epoch. */
  at: number;
  expiresAt: number;
  /** Taken back for everybody. */
  removed?: boolean;
  /** What it answers; an empty text when that is gone. */
  reply?: { name: string; text: string };
  reactions?: ReactionSummary[];
}

export interface ReactionSummary {
  kind: ChatReaction;
  count: number;
  /** The player gave one of them. */
  mine: boolean;
}
