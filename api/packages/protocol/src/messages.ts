import {
  BODY_WEIGHT_OPTIONS,
  FACIAL_HAIR_OPTIONS,
  HAIR_COLOR_OPTIONS,
  HAIR_STYLE_OPTIONS,
  OUTFIT_OPTIONS,
  SEX_OPTIONS,
  SKIN_TONE_OPTIONS,
} from "@brindova/content/characters";
import { CONTENT_VERSION } from "@brindova/content/content-version";
import { commandSchema } from "./commands";
import { PRESET_SIGNALS, PROTOCOL_VERSION } from "./constants";
import { GameStateSchema } from "./gameState";
import {
  always,
  anything,
  closed,
  either,
  flag,
  list,
  matching,
  number,
  type Of,
  oneOf,
  optional,
  text,
  whole,
} from "./schema";
import {
  AffinitySchema,
  CharacterIdSchema,
  CharacterName,
  Digest,
  MAX_EPOCH,
  Place,
  Username,
  Uuid,
} from "./values";

/** What page and server say to each other on the world socket, and the records that open it. */

const Gait = oneOf(["walk", "jog", "sprint"]);
const Stance = oneOf(["stand", "crouch"]);
const Emote = oneOf(["none", "sit", "dance", "yes", "foldarms"]);
const Pose = oneOf([
  "idle",
  "shore",
  "wade",
  "swim",
  "tread",
  "airborne",
  "impact",
  "recovery",
  "boarded",
  "land_roll",
  "sit",
  "lie",
  "operate",
]);

const idOf = <Id extends string>(options: readonly { id: Id }[]) => oneOf(options.map(({ id }) => id));

export const AppearanceSchema = closed({
  sex: oneOf(SEX_OPTIONS),
  skinTone: idOf(SKIN_TONE_OPTIONS),
  hairStyle: idOf(HAIR_STYLE_OPTIONS),
  hairColor: idOf(HAIR_COLOR_OPTIONS),
  weight: idOf(BODY_WEIGHT_OPTIONS),
  outfit: idOf(OUTFIT_OPTIONS),
  facialHair: idOf(FACIAL_HAIR_OPTIONS),
});

const versions = { protocol_version: always(PROTOCOL_VERSION), content_version: always(CONTENT_VERSION) };

/** The first message on a new socket. */
export const AuthenticateMessageSchema = closed({
  v: always(1),
  type: always("authenticate"),
  ticket: Digest,
  ...versions,
});

const Direction = whole(-100, 100);

/** One step of movement, 50 ms long. */
export const InputMessageSchema = closed({
  v: always(1),
  type: always("input"),
  room_id: Uuid,
  room_epoch: whole(1),
  surface_epoch: optional(whole(0, MAX_EPOCH)),
  /** Counts from 1 on each socket. */
  seq: whole(1, 2_147_483_647),
  /** In hundredths. */
  dx: Direction,
  dy: Direction,
  gait: optional(Gait),
  stance: optional(Stance),
  jump_seq: optional(whole(0, 2_147_483_647)),
  emote: optional(Emote),
  /** What the player holds on to take down. */
  dismantle_structure_id: optional(Uuid),
});

export const AckMessageSchema = closed({ v: always(1), type: always("ack"), snapshot_seq: whole(1) });

export const ChatMessageSchema = closed({
  v: always(1),
  type: always("chat"),
  channel: optional(always("nearby")),
  text: text(1, 240),
});

export const SignalPayloadSchema = closed({
  signal: oneOf(PRESET_SIGNALS),
  audience: optional(oneOf(["nearby", "group", "player"])),
  target: optional(
    either([
      closed({ kind: always("player"), id: Uuid }),
      closed({ kind: always("world"), id: matching(/^[A-Za-z0-9:_-]{1,160}$/) }),
      closed({ kind: always("chart"), id: Uuid }),
    ]),
  ),
});

/** Travels like a command, but is none: it changes nothing. */
export const PingCommandSchema = commandSchema("PING", SignalPayloadSchema);

export const PlayerEntitySchema = closed({
  guild_tag: optional(text(0, 5)),
  id: Uuid,
  username: Username,
  character_id: optional(CharacterIdSchema),
  character_name: optional(CharacterName),
  appearance: optional(AppearanceSchema),
  /** The player's home. */
  island_id: Uuid,
  slot: whole(0, 15),
  affinity: AffinitySchema,
  ...Place,
  in_interior: optional(flag()),
  z: optional(number(-128, 2048)),
  vz: optional(number(-64, 64)),
  gait: optional(Gait),
  stance: optional(Stance),
  pose: optional(Pose),
  emote: optional(Emote),
});

export const SnapshotSchema = closed({
  v: always(1),
  type: always("snapshot"),
  /** Rises within one room and epoch. */
  snapshot_seq: whole(1),
  room_id: Uuid,
  room_epoch: whole(1),
  server_tick: whole(0),
  /** The last input that the server has applied. */
  acknowledged_input_seq: whole(0),
  /** Of the player's game state; commands carry it back. */
  state_version: whole(0),
  you_id: Uuid,
  /** The players nearby, the player among them. */
  entities: list(PlayerEntitySchema, 0, 32),
  game: GameStateSchema,
});

export const WorldTicketSchema = closed({ ticket: Digest, expires_in: always(60), ...versions });

export const BootstrapResponseSchema = closed({
  ...versions,
  account: closed({
    id: Uuid,
    username: text(0, 24),
    email: optional(text(0, 320)),
    character_id: CharacterIdSchema,
    character_name: CharacterName,
    appearance: optional(AppearanceSchema),
  }),
  home: closed({ id: Uuid, affinity: AffinitySchema, layout_version: whole(0) }),
  location: closed({ room_id: Uuid, room_epoch: whole(1), x: number(), y: number() }),
  state_version: whole(0),
  /** The latest command results. */
  receipts: list(anything(), 0, 20),
  game: GameStateSchema,
});

export type AuthenticateMessage = Of<typeof AuthenticateMessageSchema>;
export type InputMessage = Of<typeof InputMessageSchema>;
export type AckMessage = Of<typeof AckMessageSchema>;
export type ChatMessage = Of<typeof ChatMessageSchema>;
export type SignalPayload = Of<typeof SignalPayloadSchema>;
export type PingCommand = Of<typeof PingCommandSchema>;
export type PlayerEntity = Of<typeof PlayerEntitySchema>;
export type Snapshot = Of<typeof SnapshotSchema>;
export type WorldTicket = Of<typeof WorldTicketSchema>;
export type BootstrapResponse = Of<typeof BootstrapResponseSchema>;

/** What the server answers to a command. */
export interface CommandResult {
  v: 1;
  type: "command_result";
  /** The command's; empty on results that the page makes up for commands that were never sent. */
  request_id: string;
  status: "ok" | "error";
  code?: string;
  /** Shown to the player as it is. */
  message?: string;
  /** After the command. */
  state_version?: number;
  /** What the command reports back: a panel to open, a quote, what was picked up. */
  data?: ResultData;
}

export interface ResultData {
  open_panel?: OpenedPanel;
  [field: string]: unknown;
}

/** What a thing that one uses opens on the page. */
export type OpenedPanel =
  | "barn"
  | "chart_house"
  | "community_hall_board"
  | "craft"
  | "cultivation"
  | "farm"
  | "farm_plot"
  | "fittings"
  | "guild_station"
  | "home_project"
  | "home_refit"
  | "lookout"
  | "mail"
  | "market"
  | "pavilion"
  | "pavilion_upgrade"
  | "silo"
  | "storage"
  | "studio"
  | "vertical_home";

export interface ServerErrorMessage {
  type: "error";
  code: string;
  message: string;
}

/** Somebody nearby sent a preset signal. */
export interface SignalEvent {
  type: "signal";
  event_id: string;
  username: string;
  account_id?: string;
  character_name?: string;
  signal?: string;
}

export interface ChatEvent {
  type: "chat";
  event_id: string;
  text: string;
  account_id?: string;
  username?: string;
  character_name?: string;
  /** "group", or else nearby. */
  channel?: string;
  ping?: string;
  at?: number;
}

export interface FriendEvent {
  type: "friend_event";
  account_id: string;
  /**
   * To be friends: "request", "accepted", "ended". To meet: "meeting" asks, "approved" lets come, "met" is there. "talk",
   * "write" and "group" come from somebody to whom the player has yet to open a chat: nearby, of friends, of the Group.
   * "project" asks for help with a building.
   */
  kind?:
    | "request"
    | "accepted"
    | "ended"
    | "meeting"
    | "approved"
    | "met"
    | "talk"
    | "write"
    | "group"
    | "project";
  username?: string;
  character_name?: string;
}

/** The answer to signing in and to refreshing. Pages get cookies; the native shell gets the two tokens. */
export interface AuthSession {
  account: { id: string; username: string; email?: string };
  access_expires_at: string;
  access_token?: string;
  refresh_token?: string;
}
