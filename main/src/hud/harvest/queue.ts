import type { Harvest } from "@brindova/protocol/gameState";

/** Which harvests a player is told of, one after the other: rare finds first, and none twice. */

const FRESH_MS = 60_000;
/** The server's clock may be a little ahead. */
const AHEAD_MS = 1000;
const MOST_QUEUED = 8;
const MOST_SEEN = 128;
export const MOST_REMEMBERED = 64;

export interface HarvestQueue {
  /** The newest last. */
  seen: readonly string[];
  waiting: readonly Harvest[];
}

export function withNewHarvests(
  { seen, waiting }: HarvestQueue,
  candidates: readonly Harvest[],
  now: number,
): HarvestQueue {
  const fresh = candidates.filter(
    ({ id, at }, index) =>
      !seen.includes(id) &&
      at >= now - FRESH_MS &&
      at <= now + AHEAD_MS &&
      candidates.findIndex((other) => other.id === id) === index,
  );
  if (fresh.length === 0) return { seen, waiting };
  const known = [...seen, ...fresh.map(({ id }) => id)];
  const rare = [...waiting, ...fresh].filter(({ bonus }) => bonus).slice(0, MOST_QUEUED);
  const newest = fresh.reduce((best, harvest) => (harvest.at > best.at ? harvest : best));
  return {
    seen: known.length > MOST_SEEN ? known.slice(-MOST_REMEMBERED) : known,
    waiting: rare.length > 0 ? rare : [newest],
  };
}

export function shownForMs({ bonus }: Harvest): number {
  return bonus ? 8500 : 3500;
}
