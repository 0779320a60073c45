/*
 * Decides whether a decoration may be put down or moved on a home island, returning a message when
 * it may not and undefined when it may. Cheap checks of form, count and footprint come first; then
 * the island is flooded with the candidate in place to see that its services and gates can still
 * be reached.
 */
import { HOME_GATE_CELLS, HOME_ISLAND_TILES, HOME_SERVICE_CELLS } from "@brindova/content/game/home-island";
import { forDevelopers } from "@brindova/content/result";
import type { Point } from "@brindova/content/world-geography/units";
import { occupiedHomeTiles, PROTECTED_HOME_TILES } from "./home-tiles";
import { placementFormError } from "./placement";
import { footprintCells, type WorldStructure } from "./structures";
import { tileKey } from "./tiles";

const DECORATION_LIMIT = 64;
const FLOOD_START = { x: 4, y: 4 };
const SIDES = [
  [1, 0],
  [-1, 0],
  [0, 1],
  [0, -1],
];

/** Why a decoration may not stand on the player's own island. Its tiles are cells of the island. */
export function homeDecorationPlacementError(
  decorations: readonly WorldStructure[],
  candidate: WorldStructure,
  movedId?: string | null,
): string | undefined {
  const formError = placementFormError(candidate);
  if (formError) return formError;
  // The moved object is left out, so it neither blocks its own new place nor counts toward the
  // limit: with 64 decorations, one can still be moved, but a 65th is refused.
  const others = decorations.filter(({ id }) => id !== movedId);
  if (others.length >= DECORATION_LIMIT) return "Your home has reached its decoration limit.";
  if (others.some(({ id }) => id === candidate.id)) return forDevelopers("This object already exists.");
  const occupied = occupiedHomeTiles(others);
  for (const cell of footprintCells(candidate)) {
    const key = tileKey(cell.x, cell.y);
    if (!isOnIsland(cell)) return "The footprint must fit on your island.";
    if (PROTECTED_HOME_TILES.has(key)) return "Keep the protected paths and fixtures clear.";
    if (occupied.has(key)) return "Another object occupies this space.";
  }
  // A covered start cell yields an empty set, so every cell that must be reached then counts as
  // cut off.
  const reached = floodIsland(occupiedHomeTiles([...others, candidate]));
  const mustReach = [...HOME_SERVICE_CELLS, ...HOME_GATE_CELLS];
  const isCutOff = mustReach.some(({ x, y }) => !reached.has(tileKey(x, y)));
  return isCutOff ? "Island services and docks must remain reachable." : undefined;
}

function isOnIsland({ x, y }: Readonly<Point>): boolean {
  return x >= 0 && y >= 0 && x < HOME_ISLAND_TILES && y < HOME_ISLAND_TILES;
}

function floodIsland(occupied: ReadonlySet<string>): Set<string> {
  const start = tileKey(FLOOD_START.x, FLOOD_START.y);
  const reached = new Set<string>();
  if (occupied.has(start)) return reached;
  reached.add(start);
  const queue: Point[] = [FLOOD_START];
  // The loop also visits cells pushed while it runs. Marking a cell when it is queued keeps it
  // from being queued twice.
  for (const { x, y } of queue) {
    // Only cells that share a side connect; a diagonal gap between two objects is no way through.
    for (const [dx, dy] of SIDES) {
      const next = { x: x + dx, y: y + dy };
      const key = tileKey(next.x, next.y);
      if (!isOnIsland(next) || reached.has(key) || occupied.has(key)) continue;
      reached.add(key);
      queue.push(next);
    }
  }
  return reached;
}
