/*
 * Offers buttons for light and rotation; as `setLighting` takes a whole `Lighting`, each button
 * passes along the value that it doesn't change.
 */
import type { ReactNode } from "react";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";

export interface Lighting {
  night: boolean;
  /** In degrees. */
  angle: number;
}

export interface PreviewSettings {
  lighting: Lighting;
  setLighting(lighting: Lighting): void;
}

/**
 * Eight presses make a full turn: from 315, 315 + 45 = 360, and the remainder by 360 brings the
 * angle back to 0.
 */
const TURN = 45;

/** Day and night, and the turntable, for whichever preview is shown. */
export function PreviewControls({
  lighting,
  setLighting,
  children,
}: PreviewSettings & { children?: ReactNode }) {
  const { t } = useI18n();
  const { night, angle } = lighting;
  return (
    <div className="studio-buttons">
      <HudButton onPress={() => setLighting({ night: !night, angle })}>
        {night ? t("studio.nightlight", {}, "Nightlight") : t("studio.daylight", {}, "Daylight")}
      </HudButton>
      <HudButton icon="rotate" onPress={() => setLighting({ night, angle: (angle + TURN) % 360 })}>
        {t("studio.rotate", {}, "Rotate preview")}
      </HudButton>
      {children}
    </div>
  );
}
