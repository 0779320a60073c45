import { useEffect, useState } from "react";

export interface ReportTarget {
  /** The account. */
  id: string;
  /** What is reported: an event, an account, an invitation or somebody in a voice room. */
  ref: string;
  name?: string;
  kind: "message" | "signal" | "profile" | "invitation";
  /** Takes the reporter out of the group or the voice room. */
  onLeave?: () => void;
  voice?: boolean;
}

const OPEN_REPORT = "brindova:open-report";

let dialogs = 0;

/** Whether there is a dialog that hears `openReport`. */
export function canReport(): boolean {
  return dialogs > 0;
}

/** Asks the game to open the report dialog. */
export function openReport(target: ReportTarget): void {
  window.dispatchEvent(new CustomEvent(OPEN_REPORT, { detail: target }));
}

/** The last report that was asked for while `enabled` names the same account. */
export function useReportRequests(enabled: string | null): { target: ReportTarget | null; close(): void } {
  const [target, setTarget] = useState<ReportTarget | null>(null);
  useEffect(() => {
    setTarget(null);
    if (!enabled) return;
    const open = (event: Event) => setTarget((event as CustomEvent<ReportTarget>).detail);
    window.addEventListener(OPEN_REPORT, open);
    dialogs++;
    return () => {
      window.removeEventListener(OPEN_REPORT, open);
      dialogs--;
    };
  }, [enabled]);
  return { target, close: () => setTarget(null) };
}
