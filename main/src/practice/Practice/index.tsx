import { DEFAULT_APPEARANCE } from "@brindova/content/characters";
import { useEffect, useRef, useState } from "react";
import { createPracticeScene } from "../scene";
import type { PracticeControl, PracticeSnapshot } from "../types";

/** The sample: free play on the starting coast, without an account. */
export default function Practice() {
  const world = useRef<HTMLDivElement>(null);
  const [snapshot, setSnapshot] = useState<PracticeSnapshot>();
  useEffect(() => {
    const control: PracticeControl = {
      direction: { x: 0, y: 0 },
      interact: false,
      specialization: "Shipwright",
      characterId: "sailor",
      appearance: DEFAULT_APPEARANCE,
      preview: null,
      onAction: null,
      reducedMotion: false,
      paused: false,
    };
    return world.current ? createPracticeScene(world.current, control, setSnapshot) : undefined;
  }, []);
  return (
    <main className="practice" style={{ position: "fixed", inset: 0 }} aria-busy={!snapshot}>
      <div
        ref={world}
        role="img"
        aria-label="Coastal shoreline of Radiroziz Evez: sandy beach, turquoise shallows, coastal meadow, and salvaged driftwood."
        style={{ position: "absolute", inset: 0 }}
      />
      <span id="island-state" hidden data-x={snapshot?.position.x} data-y={snapshot?.position.y} />
    </main>
  );
}
