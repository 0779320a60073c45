import type { CommandKind, CommandPayloads } from "@brindova/protocol/commands";
import type { CommandResult } from "@brindova/protocol/messages";
import { interact } from "../../harbour/shell/commands";
import type { Shell } from "../../harbour/shell/shell";

/** Answers whether the command is on its way; if not, the player reads why. */
export function order<Kind extends CommandKind>(
  shell: Shell,
  kind: Kind,
  payload: CommandPayloads[Kind],
  done?: (result: CommandResult) => void,
): boolean {
  const isTaken = interact(shell, kind, payload, done);
  if (!isTaken) shell.notices.notify("Reconnecting to server. Try again in a moment.");
  return isTaken;
}
