import type { CommandKind, CommandPayloads } from "@brindova/protocol/commands";
import { useEffect, useRef, useState } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { ErrorLine } from "../../ui/StatusLine";
import { order } from "../manage/link";

export interface Refused {
  kind: CommandKind;
  reason: string;
}

export interface Orders {
  order<Kind extends CommandKind>(kind: Kind, payload: CommandPayloads[Kind]): void;
  /** What the server did not do last. */
  refused: Refused | undefined;
}

/** Sends commands, and keeps why the last one was refused. */
export function useOrders(): Orders {
  const shell = useShellServices();
  const [refused, setRefused] = useState<Refused>();
  return {
    refused,
    order(kind, payload) {
      setRefused(undefined);
      order(shell, kind, payload, ({ status, message = "" }) => {
        if (status === "error") setRefused({ kind, reason: message });
      });
    },
  };
}

/** Why nothing came of a button, right under it. */
export function Refusal({ of: kind, refused }: { of: CommandKind; refused: Refused | undefined }) {
  const line = useRef<HTMLDivElement>(null);
  const reason = refused?.kind === kind ? refused.reason : "";
  useEffect(() => {
    if (reason) line.current?.scrollIntoView({ block: "nearest" });
  }, [reason]);
  return reason ? (
    <div ref={line}>
      <ErrorLine>{reason}</ErrorLine>
    </div>
  ) : null;
}
