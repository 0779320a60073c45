import type { SeaCaveEntrance } from "@brindova/content/sea-caves/entrances";
import { TUNNEL_CRITTER_ECOLOGY } from "@brindova/content/tunnel-maze/tables";
import { generateTunnelMaze, type MazeLayout } from "./generate";
import { hasMazeLineOfSight, type MazeCell } from "./sight";

const MOST_DRAWS = 4;

/**
 * A new labyrinth for a cave. Of a few it takes the one where creatures wait on the ways, and not where one stands still: at
 * the foot of the stairs, at the seals, the coffer and the vault.
 */
export function chooseMaze(
  { tier, id }: SeaCaveEntrance,
  drawSeed: () => number,
  recentFingerprints: ReadonlySet<string>,
): MazeLayout {
  let best = generateTunnelMaze(drawSeed(), tier, id, recentFingerprints);
  for (let draw = 1; draw < MOST_DRAWS && watchedPlaces(best) > 0; draw++) {
    const other = generateTunnelMaze(drawSeed(), tier, id, recentFingerprints);
    if (watchedPlaces(other) < watchedPlaces(best)) best = other;
  }
  return best;
}

/** How many places a creature sees from where it waits. */
export function watchedPlaces(layout: MazeLayout): number {
  const { spawn, seals, decoy, vault, critters } = layout;
  const waiting = critters.filter(({ spawnWave }) => spawnWave === "initial");
  const isWatched = ({ gx, gy }: MazeCell) =>
    waiting.some(
      (critter) =>
        Math.hypot(critter.gx - gx, critter.gy - gy) <= TUNNEL_CRITTER_ECOLOGY[critter.species].sightCells &&
        hasMazeLineOfSight(layout, critter.gx, critter.gy, gx, gy),
    );
  return [spawn, ...seals, decoy, vault].filter(isWatched).length;
}
