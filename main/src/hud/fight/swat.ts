import type { GameState } from "@brindova/protocol/gameState";
import type { GatedSend } from "../../harbour/shell/commands";

/** Swats what bites: in a labyrinth whatever is nearest, at the Hollow the one that lives there. */
export function swat({ tunnelMaze, coastalEncounter }: GameState, send: GatedSend): boolean {
  if (tunnelMaze) {
    send("MAZE_SWAT_CRITTER", { critter_id: "nearest", run_id: tunnelMaze.runId });
    return true;
  }
  const { visitId, creature } = coastalEncounter ?? {};
  if (!visitId || !creature) return false;
  send("COASTAL_SWAT", { critter_id: creature.id, visit_id: visitId });
  return true;
}
