/*
 * Turns a player's command envelope into a result and remembers it. A request_id that is already
 * among the receipts is answered from there, before anything is checked or run. Otherwise
 * outcomeOf checks the kind and payload, finds the command among the world's offers and runs it
 * inside journalled, turning whatever it throws into an error answer.
 */
import { forDevelopers } from "@brindova/content/result";
import { isCommandKind, isPayloadOf } from "@brindova/protocol/commandCheck";
import type { CommandEnvelope, CommandKind } from "@brindova/protocol/commands";
import type { CommandResult } from "@brindova/protocol/messages";
import { complain } from "../complaints";
import { Refusal } from "../refusal";
import { journalled } from "./journal";
import type { LivePlayer } from "./players";
import type { Command } from "./subject";
import type { World } from "./World";

/**
 * Receipts are kept newest first. After twenty newer ones a request_id is forgotten, and sending
 * it again would run the command again.
 */
const KEPT_RECEIPTS = 20;

/** Carries a command out once. The same request gets the same answer again. */
export function execute(world: World, player: LivePlayer, envelope: CommandEnvelope<string>): CommandResult {
  const { record } = player;
  const known = record.receipts.find(({ request_id }) => request_id === envelope.request_id);
  if (known) return known;
  // The spread runs the command before state_version is read, so the answer carries the version
  // the command left behind.
  const result: CommandResult = {
    v: 1,
    type: "command_result",
    request_id: envelope.request_id,
    ...outcomeOf(world, player, envelope),
    state_version: record.stateVersion,
  };
  // Errors are kept as well, so trying again after a refusal takes a new request_id.
  record.receipts = [result, ...record.receipts].slice(0, KEPT_RECEIPTS);
  world.changed();
  return result;
}

type Answer = Pick<CommandResult, "status" | "code" | "message" | "data">;

function outcomeOf(world: World, player: LivePlayer, { kind, payload }: CommandEnvelope<string>): Answer {
  if (!isCommandKind(kind) || !isPayloadOf(kind, payload)) {
    return {
      status: "error",
      code: "BAD_MESSAGE",
      message: forDevelopers("That action could not be understood."),
    };
  }
  const command = world.offers.commands[kind] as Command<CommandKind> | undefined;
  if (!command) {
    return {
      status: "error",
      code: "UNAVAILABLE",
      message: forDevelopers("The local world does not offer that yet."),
    };
  }
  try {
    const { message, data } = journalled(player, kind, () => command(world, player, payload)) ?? {};
    // Of what went well, the page shows only words among the data.
    return { status: "ok", message, data: message ? { message, ...data } : data };
  } catch (error) {
    // A Refusal's own words reach the player. Nothing is rolled back here, so a command has to
    // make its checks before it changes anything.
    if (error instanceof Refusal) return { status: "error", code: error.code, message: error.message };
    // Whatever went wrong, it concerns this player only: the others play on.
    complain(`${kind} failed:`, error);
    return { status: "error", code: "SERVER_BUSY", message: "Something went wrong. Please try again." };
  }
}
