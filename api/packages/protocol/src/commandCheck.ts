/*
 * Judges a message in three steps, envelope, kind, then payload, using the generated CHECKS, whose
 * envelope entry is split off so that "envelope" is no command kind.
 */
import { CHECKS } from "./commandCheck.generated";
import type { CommandEnvelope, CommandKind, CommandPayloads, GameCommand } from "./commands";

const { envelope: isEnvelope, ...payloadChecks } = CHECKS;

export function isCommandKind(kind: string): kind is CommandKind {
  return Object.hasOwn(payloadChecks, kind);
}

export function isPayloadOf<Kind extends CommandKind>(
  kind: Kind,
  payload: unknown,
): payload is CommandPayloads[Kind] {
  // An unknown kind would throw here, so isCommandKind must pass first.
  return payloadChecks[kind](payload);
}

/** Whether the message is one of the game's commands, payload and all. */
export function isGameCommand(message: unknown): message is GameCommand {
  if (!isEnvelope(message)) return false;
  const { kind, payload } = message as CommandEnvelope<string>;
  return isCommandKind(kind) && isPayloadOf(kind, payload);
}
