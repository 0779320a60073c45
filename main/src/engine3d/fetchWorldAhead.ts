import { GODOT_MAIN_PACK, GODOT_SCRIPT, withBuildQuery } from "./godotLoader";
import { graphicsName } from "./graphics";
import { startGroundWorkerEarly } from "./groundWorker";

let isAsked = false;

/**
 * Fetches what the first view of the world needs while the player is still typing their name. The engine is many MB, so a
 * browser that saves data fetches it only later.
 */
export function fetchWorldAhead(): void {
  const { connection } = navigator as Navigator & { connection?: { saveData?: boolean } };
  if (isAsked || connection?.saveData) return;
  isAsked = true;
  // Not every browser knows when it is idle.
  const later = window.requestIdleCallback ?? setTimeout;
  later(() => {
    if (graphicsName() === undefined) return;
    startGroundWorkerEarly();
    for (const path of [GODOT_SCRIPT, GODOT_MAIN_PACK]) {
      const link = document.createElement("link");
      link.rel = "prefetch";
      link.href = withBuildQuery(path);
      document.head.append(link);
    }
  });
}
