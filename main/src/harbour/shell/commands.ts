import type { CommandKind, CommandPayloads } from "@brindova/protocol/commands";
import type { CommandResult, SignalPayload } from "@brindova/protocol/messages";
import { helmOfOthers, wordOfHelm } from "../scene/helm";
import type { Shell } from "./shell";

/** The ways in which screens and scene ask the server for something. */

const RECONNECTING = "Reconnecting to server — please try again in a moment.";

/** A passenger is told who steers instead. */
const HELM: readonly CommandKind[] = ["AUTOPILOT_SET", "AUTOPILOT_STOP"];

type Data = NonNullable<CommandResult["data"]>;

/** Answers whether the session took the command, or the player was told who steers. It says nothing else. */
export function interact<Kind extends CommandKind>(
  shell: Shell,
  kind: Kind,
  payload: CommandPayloads[Kind],
  done?: (result: CommandResult) => void,
): boolean {
  const helm = HELM.includes(kind) && shell.model.snapshot && helmOfOthers(shell.model.snapshot.game);
  if (helm) {
    shell.notices.notify(wordOfHelm(helm));
    return true;
  }
  const isTaken = shell.session?.command(kind, payload, done) ?? false;
  const { hubTabRequest, mailbox, styledHouse, preview, open } = shell.store.get();
  const askedBeside = { hubTabRequest, mailbox, styledHouse, preview, open };
  const used = "target_id" in payload && { used: payload.target_id };
  if (isTaken) shell.store.set({ pending: true, askedBeside, ...used });
  return isTaken;
}

/** For buttons: a refusal is said. `succeeded` gets what the server reports. */
export function send<Kind extends CommandKind>(
  shell: Shell,
  kind: Kind,
  payload: CommandPayloads[Kind],
  succeeded?: (data: Data) => void,
): boolean {
  const isTaken = interact(shell, kind, payload, ({ status, data }) => {
    if (status === "ok") succeeded?.(data ?? {});
  });
  if (!isTaken) shell.notices.notify(RECONNECTING);
  return isTaken;
}

/** Sends a command with what is done once it has succeeded. */
export type GatedSend = <Kind extends CommandKind>(
  kind: Kind,
  payload: CommandPayloads[Kind],
  succeeded?: (data: Data) => void,
) => void;

/** While a command is on its way, all others are dropped, except the one that stops it. */
export function gatedSend<Kind extends CommandKind>(
  shell: Shell,
  kind: Kind,
  payload: CommandPayloads[Kind],
  succeeded?: (data: Data) => void,
): void {
  if (!shell.store.get().pending || kind === "INTERACT_STOP") send(shell, kind, payload, succeeded);
}

export function sendSignal({ session, store, notices }: Shell, payload: SignalPayload): void {
  if (session?.command("PING", payload)) store.set({ pending: true });
  else notices.notify(RECONNECTING);
}

/** For the journal, which waits for the whole answer and shows its own progress. */
export function sendForJournal<Kind extends CommandKind>(
  shell: Shell,
  kind: Kind,
  payload: CommandPayloads[Kind],
): Promise<CommandResult> {
  return new Promise((resolve, reject) => {
    if (!shell.session?.command(kind, payload, resolve)) {
      reject(new Error("Reconnect before changing your Journal."));
    }
  });
}
