import type { CommandKind, CommandPayloads } from "@brindova/protocol/commands";
import type { CommandResult } from "@brindova/protocol/messages";
import { useCallback, useEffect, useRef, useState } from "react";
import { messageOf } from "../../network/messageOf";

/** Fails when the command could not be sent. */
export type SendDecision = <Kind extends CommandKind>(
  kind: Kind,
  payload: CommandPayloads[Kind],
) => Promise<CommandResult>;

/**
 * Sends what the player decides about their stories, one thing at a time. `then` follows as soon as the stories have
 * been read again. `refusal` says what went wrong with the last decision.
 */
export function useDecisions(canDecide: boolean, send: SendDecision, readAgain: () => Promise<boolean>) {
  const [pending, setPending] = useState(false);
  const [refusal, setRefusal] = useState("");
  const isMounted = useRef(true);
  useEffect(() => {
    isMounted.current = true;
    return () => {
      isMounted.current = false;
    };
  }, []);

  const decide = async <Kind extends CommandKind>(
    kind: Kind,
    payload: CommandPayloads[Kind],
    then?: () => void,
  ): Promise<void> => {
    if (!canDecide || pending) return;
    setPending(true);
    setRefusal("");
    try {
      const { status, code, message } = await send(kind, payload);
      if (!isMounted.current) return;
      if (status === "error") {
        if (code === "STALE_VERSION" || code === "STALE_ROOM") await readAgain();
        setRefusal(message || "Your story has not changed. Review the current step and try again.");
      } else if (await readAgain()) then?.();
    } catch (error) {
      setRefusal(messageOf(error, "Your story has not been confirmed. Reconnect and try again."));
    } finally {
      setPending(false);
    }
  };
  const forgetRefusal = useCallback(() => setRefusal(""), []);
  return { pending, refusal, forgetRefusal, decide };
}
