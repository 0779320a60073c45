/*
 * Draws single cells of a labyrinth in colours that the caller picks, so that several charts can
 * share the rules for what counts as rock and which state a vault shows. The caller has to leave
 * out unexplored cells, as drawMazeCell doesn't check for them.
 */
import { MAZE_FOG, MAZE_TILE } from "@brindova/content/tunnel-maze/cells";
import type { TunnelMazeView } from "@brindova/protocol/encounter";
import type { Pen } from "./shapes";

/** What the charts of a labyrinth share. */

export const UNCHARTED = "#070c11";
const ROCK = "#26333e";

export interface MazeColours {
  visited: string;
  seen: string;
  rockEdge: string;
  entrance: string;
  vault: { claimed: string; unlocked: string; locked: string };
}

/**
 * Position and size are in units of the canvas, not in cells.
 */
interface MazeCell {
  x: number;
  y: number;
  width: number;
  height: number;
  tile: number;
  fog: number;
}

/** A cell that the player has seen. */
export function drawMazeCell(
  pen: Pen,
  { x, y, width, height, tile, fog }: MazeCell,
  { seamOpened, vault }: Pick<TunnelMazeView, "seamOpened" | "vault">,
  colours: MazeColours,
): void {
  // A return seam looks like any other rock until it has been opened.
  const isRock = tile === MAZE_TILE.SOLID_WALL || (tile === MAZE_TILE.RETURN_SEAM && !seamOpened);
  const floor = fog === MAZE_FOG.VISITED ? colours.visited : colours.seen;
  pen.fillStyle = isRock ? ROCK : floor;
  // A little over the next cell, or a line would show between the two.
  pen.fillRect(x, y, Math.ceil(width), Math.ceil(height));
  if (isRock) {
    // Moved in by half the line's width, the edge stays inside its own cell.
    pen.strokeStyle = colours.rockEdge;
    pen.lineWidth = 1;
    pen.strokeRect(x + 0.5, y + 0.5, width - 1, height - 1);
  }
  if (tile !== MAZE_TILE.ENTRANCE && tile !== MAZE_TILE.VAULT_DOOR) return;
  pen.fillStyle = tile === MAZE_TILE.ENTRANCE ? colours.entrance : colours.vault[vaultState(vault)];
  pen.fillRect(x + 2, y + 2, width - 4, height - 4);
}

/**
 * Claimed is asked first, so a claimed vault shows as such whether or not it is also unlocked.
 */
export function vaultState({ claimed, unlocked }: TunnelMazeView["vault"]): keyof MazeColours["vault"] {
  if (claimed) return "claimed";
  return unlocked ? "unlocked" : "locked";
}
