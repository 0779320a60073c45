/*
 * Searches outward in rounds from the areas that hold the goal until one touches the area under
 * the feet, and sends the walker to the middle of that one. The goal itself comes back if both lie
 * in one area, if the feet stand on none, or if no chain of areas joins them.
 */
import type { CellArea } from "../../records";
import { CELL_M } from "../../scene";

interface Spot {
  x: number;
  z: number;
}

/** Where somebody walks first to reach `goal`: the terraces touch only their bridges. */
export function overBridges(grounds: readonly CellArea[], feet: Spot, goal: Spot): Spot {
  const here = grounds.find((ground) => holds(ground, feet));
  let reached = grounds.filter((ground) => holds(ground, goal));
  if (!here || reached.includes(here)) return goal;
  // An area searched once is not taken up again, so the rounds end even where bridges form a loop.
  const seen = new Set(reached);
  // From the goal back to the feet.
  while (reached.length > 0) {
    const next = reached.find((ground) => touch(ground, here));
    if (next) return { x: next.x + (next.width * CELL_M) / 2, z: next.z + (next.height * CELL_M) / 2 };
    reached = grounds.filter((ground) => !seen.has(ground) && reached.some((one) => touch(one, ground)));
    for (const ground of reached) seen.add(ground);
  }
  return goal;
}

function holds({ x, z, width, height }: CellArea, spot: Spot): boolean {
  return spot.x >= x && spot.x <= x + width * CELL_M && spot.z >= z && spot.z <= z + height * CELL_M;
}

/**
 * Borders count: areas that share no more than an edge or a corner still touch.
 */
function touch(one: CellArea, other: CellArea): boolean {
  return (
    one.x <= other.x + other.width * CELL_M &&
    other.x <= one.x + one.width * CELL_M &&
    one.z <= other.z + other.height * CELL_M &&
    other.z <= one.z + one.height * CELL_M
  );
}
