/*
 * Shows one line about the trail, with a button that clears it.
 */
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import "./compass-trail-cue.css";

interface CompassTrailCueProps {
  guidance?: { hint: string } | null;
  status?: string;
  clear(): void;
}

/** Where the trail to a companion leads next. */
export function CompassTrailCue({ guidance, status, clear }: CompassTrailCueProps) {
  const { t } = useI18n();
  // Either text is enough to show the line. When both are there, the hint of the guidance wins
  // over the status.
  if (!guidance && !status) return null;
  return (
    <p className="compass-trail-cue">
      <span role="status">{guidance?.hint ?? status}</span>
      <HudButton
        icon="close"
        look="quiet"
        aria-label={t("people.clearTrail", {}, "Clear compass trail")}
        onPress={clear}
      />
    </p>
  );
}
