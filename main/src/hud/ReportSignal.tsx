import { canReport, openReport } from "../harbour/shell/reports";
import { useShell } from "../harbour/shell/store";
import { useI18n } from "../i18n";
import { GameIcon } from "../ui/GameIcon";
import { HudButton } from "../ui/HudButton";

/** The notice shown, when it tells of somebody's signal. */
const useSignalNotice = () =>
  useShell(({ reportable, notice }) => (reportable?.notice === notice ? reportable : undefined));

/** What the signal says at a glance: a hand that waves for a greeting. */
export function SignalPicture() {
  const signal = useSignalNotice();
  return signal ? <GameIcon name={signal.icon} className="hud-signal" /> : null;
}

/** For whoever needs it, beside a notice about somebody's signal. */
export function ReportSignal() {
  const { t } = useI18n();
  const signal = useSignalNotice();
  if (!signal || !canReport()) return null;
  return (
    <HudButton look="quiet" className="hud-aside" onPress={() => openReport(signal.target)}>
      {t("social.report.signal", {}, "Report signal")}
    </HudButton>
  );
}
