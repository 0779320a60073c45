import { always, closed, either, flag, type Of, text } from "../schema";
import { Digest, Uuid } from "../values";

/** Of `/v1/voice`: who speaks with whom in a Group, and how their pages find each other. */

export interface VoiceStatus {
  /** The player can join now. */
  available: boolean;
  joined: boolean;
  participants: { id: string; account: string; name: string }[];
}

/** What lets a page into the room, once. */
export interface VoiceTicket {
  /** Names the visit in every later call. */
  id: string;
  /** Of the room's socket. */
  url: string;
  token: string;
}

export const VoiceVisitBody = closed({ id: Uuid });
export const VoiceMicrophoneBody = closed({ id: Uuid, enabled: flag() });

/** The first message on the room's socket. */
export const RoomEntrySchema = closed({ type: always("enter"), token: Digest });

/** For one other page: an offer, an answer or a way to reach the sender, as JSON. */
export const RoomRelaySchema = closed({ type: always("relay"), to: Uuid, signal: text(1, 32_000) });

export const RoomMessageSchema = either([RoomEntrySchema, RoomRelaySchema]);
export type RoomMessage = Of<typeof RoomMessageSchema>;

/** What the room tells a page. */
export type RoomNews =
  /** Whoever comes calls those who are there. */
  | { type: "entered"; peers: string[] }
  | { type: "relay"; from: string; signal: string }
  | { type: "gone"; id: string }
  /** Whether the page may send what its microphone hears. */
  | { type: "publish"; allowed: boolean };
