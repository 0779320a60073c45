import type { PresetSignal } from "@brindova/protocol/constants";
import type { SignalPayload } from "@brindova/protocol/messages";

export interface SignalContext {
  target?: SignalPayload["target"];
  /** Names the target. */
  label?: string;
}

type Audience = NonNullable<SignalPayload["audience"]>;

export function signalAudience({ target }: SignalContext, toGroup: boolean, canGroup: boolean): Audience {
  if (target?.kind === "player") return "player";
  return toGroup && canGroup ? "group" : "nearby";
}

/** A route needs a place to lead to; a chart can be nothing but a route, and for the group only. */
export function canSignal(signal: PresetSignal, { target }: SignalContext, audience: Audience): boolean {
  if (target?.kind === "chart") return signal === "ROUTE" && audience === "group";
  return signal !== "ROUTE" || target?.kind === "world";
}
