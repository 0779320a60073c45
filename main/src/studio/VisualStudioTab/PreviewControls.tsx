import type { ReactNode } from "react";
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

const TURN = 45;

/** Day and night, and the turntable, for whichever preview is shown. */
export function PreviewControls({
  lighting,
  setLighting,
  children,
}: PreviewSettings & { children?: ReactNode }) {
  const { night, angle } = lighting;
  return (
    <div className="studio-buttons">
      <HudButton onPress={() => setLighting({ night: !night, angle })}>
        {night ? "Nightlight" : "Daylight"}
      </HudButton>
      <HudButton icon="rotate" onPress={() => setLighting({ night, angle: (angle + TURN) % 360 })}>
        Rotate preview
      </HudButton>
      {children}
    </div>
  );
}
