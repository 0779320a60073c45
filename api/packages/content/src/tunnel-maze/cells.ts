import { deepFreeze } from "../table";

/** In world units. */
export const MAZE_CELL_SIZE = 32;

/** What a cell of a labyrinth is. Everything but rock is open; a return seam only once it was opened. */
export const MAZE_TILE = deepFreeze({
  SOLID_WALL: 0,
  CORRIDOR: 1,
  ENTRANCE: 2,
  SEAL_VALVE: 3,
  VAULT_DOOR: 4,
  SLUICE_GATE: 5,
  DECOY_CACHE: 6,
  RETURN_SEAM: 7,
  CHAMBER_FLOOR: 8,
} as const);

/** How well a player knows a cell. It only ever rises. */
export const MAZE_FOG = deepFreeze({ UNEXPLORED: 0, SEEN_WALL: 1, SEEN_FLOOR: 2, VISITED: 3 } as const);
