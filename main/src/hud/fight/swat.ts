import type { GameState } from "@brindova/protocol/gameState";
import { lastOwnStrike, SWAT_REACH } from "@brindova/rules/creatures/swat";
import { planeDistance } from "@brindova/rules/game/tiles";
import type { GatedSend } from "../../harbour/shell/commands";

/** Swats what bites: in a labyrinth whatever is nearest, at the Hollow the one that lives there. */
export function swat({ you, tunnelMaze, coastalEncounter }: GameState, send: GatedSend): boolean {
  if (tunnelMaze) {
    if (hasJustWon(you.id, tunnelMaze)) return true;
    send("MAZE_SWAT_CRITTER", { critter_id: "nearest", run_id: tunnelMaze.runId });
    return true;
  }
  const { visitId, creature } = coastalEncounter ?? {};
  if (!visitId || !creature) return false;
  send("COASTAL_SWAT", { critter_id: creature.id, visit_id: visitId });
  return true;
}

/** Whoever strikes again in haste means the creature that has gone, and none far away. */
function hasJustWon(playerId: string, maze: NonNullable<GameState["tunnelMaze"]>): boolean {
  const last = lastOwnStrike(playerId, maze);
  if (!last?.defeated) return false;
  return !maze.critters.some(({ hp, x, y }) => hp > 0 && planeDistance({ x, y }, last) <= 2 * SWAT_REACH);
}
