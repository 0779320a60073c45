import type { CommandResult } from "@brindova/protocol/messages";

/** Asks the server over REST what became of a command that got no answer. */

export interface InFlightMark {
  requestId: string;
  generation: number;
}

interface PollerHost {
  /** The server's answer, or a failure in good time. */
  fetchOutcome(requestId: string): Promise<{ result?: CommandResult }>;
  /** What is in flight now; nothing once the link is closed. */
  current(): InFlightMark | null;
  /** Nothing means that the server knows no result. */
  deliver(result: CommandResult | null): void;
}

export function createCommandPoller({ fetchOutcome, current, deliver }: PollerHost) {
  let asked: InFlightMark | null = null;
  const isSame = (a: InFlightMark | null, b: InFlightMark | null) =>
    a?.requestId === b?.requestId && a?.generation === b?.generation;

  return async (requestId: string, generation: number): Promise<void> => {
    const mark = { requestId, generation };
    if (asked && isSame(asked, mark)) return;
    asked = mark;
    const answer = await fetchOutcome(requestId).catch(() => null);
    if (isSame(current(), mark)) {
      const result = answer?.result;
      deliver(result?.request_id === requestId ? result : null);
    }
    if (asked === mark) asked = null;
  };
}
