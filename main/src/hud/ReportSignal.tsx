import { canReport, openReport } from "../harbour/shell/reports";
import { useShell } from "../harbour/shell/store";
import { HudButton } from "../ui/HudButton";

/** Beside a notice about somebody's signal. */
export function ReportSignal() {
  const target = useShell(({ reportable, notice }) =>
    reportable?.notice === notice ? reportable.target : undefined,
  );
  if (!target || !canReport()) return null;
  return <HudButton onPress={() => openReport(target)}>Report signal</HudButton>;
}
