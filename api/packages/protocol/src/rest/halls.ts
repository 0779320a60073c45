import type { HallEventKind, HallSignal } from "@brindova/content/community-hall";

/** Of `/v1/hall`: what a Community Hall shows to whoever reads its board, and to its neighbours. */

export interface HallBoardView {
  /** The player belongs to this hall's neighbourhood. */
  member: boolean;
  /** Nothing for somebody without a neighbourhood who asked for no hall. */
  hallId: string | null;
  /** The player belongs to another one. */
  otherHall: boolean;
  /** The server's clock. This and all times are milliseconds since the epoch. */
  now: number;
  /** The soonest first; none for those who are not neighbours. */
  events: HallEvent[];
}

export interface HallEvent {
  id: string;
  label: HallEventKind;
  startsAt: number;
  rsvps: number;
  /** All else is about the player who asks. */
  rsvp: boolean;
  remind: boolean;
  reminderDue: boolean;
  checkedIn: boolean;
  yours: boolean;
}

export interface HallChatView {
  hallId: string | null;
  /** Text is open to the player. */
  enabled: boolean;
  /** The player has turned it on. */
  text: boolean;
  signals: boolean;
  /** Another one whenever the readers are others. */
  revision: string;
  /** The oldest first. */
  messages: HallChatMessage[];
}

export interface HallChatMessage {
  id: string;
  /** The account of its author. */
  from: string;
  name: string;
  text: string;
  signal?: HallSignal;
  at: number;
  expiresAt: number;
}

/** Of a claimed reminder: the kind of event that starts soon, if it was still to be told. */
export interface HallReminder {
  reminder: HallEventKind | null;
}
