import GROUND_WORKER from "../ground.worker.ts?worker&url";
import { GODOT_MAIN_PACK, GODOT_SCRIPT, withBuildQuery } from "./godotLoader";

/**
 * Fetches what the first view of the world waits for while the player still types their name. Where the browser is to
 * save data, this comes later: an engine has many MB.
 */
export function fetchWorldAhead(): void {
  const { connection } = navigator as Navigator & { connection?: { saveData?: boolean } };
  if (connection?.saveData) return;
  for (const path of [withBuildQuery(GODOT_SCRIPT), withBuildQuery(GODOT_MAIN_PACK), GROUND_WORKER]) {
    const link = document.createElement("link");
    link.rel = "prefetch";
    link.href = path;
    document.head.append(link);
  }
}
