/*
 * Checks for each stage up to the highest in use that the spawn tile is connected with the exit
 * and with the stations open by then. The blocked tiles and the stages at which they open are
 * worked out once; each stage takes from them what is still shut and floods the map from the
 * spawn. Findings leave through the report function alone.
 */
import { floodFillTiles, footprintTileKeys, isFootprintReachable, isRectInMap, tileKey } from "./checks";
import type { AdventureDraft, AdventureTile, Footprint, Report } from "./draft";

/** Walks the map at every stage: the exit and the stations so far must be within reach. */
export function checkWalks(
  draft: AdventureDraft,
  areObjectsInside: boolean,
  maxStageUsed: number,
  report: Report,
): void {
  const { mapWidth, mapHeight, spawnTile, exitTile, stations } = draft;
  const isInside = ({ x, y }: AdventureTile) => isRectInMap(draft, x, y, 1, 1);
  if (!isInside(spawnTile)) report("SPAWN_BLOCKED", "Spawn must be a tile inside the map.");
  if (!isInside(exitTile)) report("EXIT_UNREACHABLE", "Exit must be a tile inside the map.");
  if (!areObjectsInside || !isInside(spawnTile) || !isInside(exitTile)) return;

  const opensAt = stagesOfOpening(draft);
  for (let stage = 1; stage <= maxStageUsed; stage++) {
    // A tile that opens at stage 3 is blocked in stages 1 and 2 and free from 3 on.
    const blocked = new Set([...opensAt].filter(([, opening]) => opening > stage).map(([tile]) => tile));
    const reached = floodFillTiles(mapWidth, mapHeight, spawnTile, blocked);
    if (reached.size === 0) {
      const message = `Spawn tile (${spawnTile.x},${spawnTile.y}) is blocked or out of bounds at stage ${stage}.`;
      report("SPAWN_BLOCKED", message);
      // From a blocked spawn nothing can be reached, so exit and stations are not reported on top
      // of it, and later stages are not walked.
      return;
    }
    if (!reached.has(tileKey(exitTile.x, exitTile.y))) {
      const message = `Safe exit tile (${exitTile.x},${exitTile.y}) is unreachable from spawn at stage ${stage}.`;
      report("EXIT_UNREACHABLE", message);
    }
    for (const station of stations) {
      // Stations of later stages do not count yet. The negated form also passes over a stage that
      // is NaN.
      if (!(station.stage <= stage) || isFootprintReachable(station, mapWidth, mapHeight, reached)) continue;
      const { stationId, label } = station;
      const message = `Station ${stationId} (${label}) is not navigable from spawn at stage ${stage}.`;
      report("STATION_UNREACHABLE", message, stationId);
    }
  }
}

/** For every blocked tile the stage from which on it is free: never, where a station stands. */
function stagesOfOpening({ props, stations }: AdventureDraft): Map<string, number> {
  const opensAt = new Map<string, number>();
  const block = ({ x, y, width, height, blocksMovement }: Footprint, stage = Number.POSITIVE_INFINITY) => {
    if (!blocksMovement) return;
    for (const tile of footprintTileKeys(x, y, width, height)) {
      // Where objects overlap, the latest opening holds: props that clear at 2 and 5 keep their
      // shared tile shut until 5.
      opensAt.set(tile, Math.max(stage, opensAt.get(tile) ?? 0));
    }
  };
  for (const prop of props) block(prop, prop.clearsAtStage);
  for (const station of stations) block(station);
  return opensAt;
}
