import type { TSchema } from "@sinclair/typebox";
import { ADVENTURE_COMMANDS } from "./families/adventure";
import { BUILD_COMMANDS } from "./families/build";
import { CIVIC_COMMANDS } from "./families/civic";
import { CRAFT_COMMANDS } from "./families/craft";
import { CULTIVATION_COMMANDS } from "./families/cultivation";
import { GOODS_COMMANDS } from "./families/goods";
import { HOME_COMMANDS } from "./families/home";
import { HOME_PROJECT_COMMANDS } from "./families/homeProject";
import { INTERACTION_COMMANDS } from "./families/interaction";
import { VOYAGE_COMMANDS } from "./families/voyage";
import { always, anything, closed, type Of, optional, text, whole } from "./schema";
import { MAX_EPOCH, Uuid } from "./values";

/** Everything that a player can ask the server to do, each with what it takes. */
export const COMMAND_PAYLOADS = {
  ...BUILD_COMMANDS,
  ...HOME_COMMANDS,
  ...INTERACTION_COMMANDS,
  ...HOME_PROJECT_COMMANDS,
  ...VOYAGE_COMMANDS,
  ...GOODS_COMMANDS,
  ...CRAFT_COMMANDS,
  ...CULTIVATION_COMMANDS,
  ...CIVIC_COMMANDS,
  ...ADVENTURE_COMMANDS,
};

export type CommandKind = keyof typeof COMMAND_PAYLOADS;

export type CommandPayloads = { [Kind in CommandKind]: Of<(typeof COMMAND_PAYLOADS)[Kind]> };

/** What travels around every payload. */
export interface CommandEnvelope<Kind extends string = CommandKind, Payload = unknown> {
  v: 1;
  type: "command";
  /** Names the command in its result, and stays the same when it is sent again. */
  request_id: string;
  /** The room, epochs and version of the newest snapshot. */
  room_id: string;
  room_epoch: number;
  surface_epoch?: number;
  expected_version: number;
  kind: Kind;
  payload: Payload;
}

/** A whole command; without a kind, any of them. */
export type GameCommand<Kind extends CommandKind = CommandKind> = {
  [Each in Kind]: CommandEnvelope<Each, CommandPayloads[Each]>;
}[Kind];

const envelope = {
  v: always(1),
  type: always("command"),
  request_id: Uuid,
  room_id: Uuid,
  room_epoch: whole(1),
  surface_epoch: optional(whole(0, MAX_EPOCH)),
  expected_version: whole(0),
};

/** What is common to all commands. */
export const EnvelopeSchema = closed({ ...envelope, kind: text(1, 64), payload: anything() });

export const commandSchema = <Kind extends string, Payload extends TSchema>(kind: Kind, payload: Payload) =>
  closed({ ...envelope, kind: always(kind), payload });
