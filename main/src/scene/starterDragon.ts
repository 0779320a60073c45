import { type DragonRoamPose, dragonRoamPosition } from "@brindova/content/dragon-roaming";
import { STARTER_DRAGON } from "@brindova/content/dragons/starter-dragon";
import type { GameState } from "@brindova/protocol/gameState";

/** Where the first dragon is: as the server shows it, which lets it rest, or else where its loop leads it by that time. */
export function starterDragonAt(
  { npcs }: GameState,
  clockMs: number,
): Pick<DragonRoamPose, "x" | "y" | "moving"> {
  const shown = npcs?.find(({ id }) => id === STARTER_DRAGON.id);
  return shown
    ? { x: shown.x, y: shown.y, moving: shown.state === "roam_ground" }
    : dragonRoamPosition(clockMs);
}
