import type { ItemId } from "@brindova/content/items/ids";
import type { PlacedStructure, WorldRecord } from "../../world/records";
import type { Amounts } from "./boundMaterials";
import { changed, type Gifts } from "./gifts";

/**
 * Until 30 December 2026 worlds said how much was given to something unfinished, and who gave, but not who gave what. When
 * such a world is opened, it is put here as it is saved now.
 */
export function renewGifts({ structures, quarter = {} }: WorldRecord): void {
  for (const building of [...structures, ...Object.values(quarter)]) {
    const { levelPool, machinePools = {} } = building;
    for (const pool of [levelPool, ...Object.values(machinePools)]) if (pool) shareOut(pool);
    building.levelPool ??= gardenGifts(building);
  }
}

/** What nobody knows more of belongs to all who gave, in equal parts. */
function shareOut(pool: Gifts & { by?: readonly string[] }): void {
  const { paid, by = [], from = {} } = pool;
  const unknown = Object.values(from).reduce((left, { given }) => changed(left, linesOf(given), -1), paid);
  const shares = by.map((id, index) => {
    const { [id]: own = { given: {} } } = from;
    const more = linesOf(unknown).map(({ itemId, qty }) => {
      return { itemId, qty: Math.floor((qty + index) / by.length) };
    });
    return [id, { ...own, given: changed(own.given, more, 1) }];
  });
  pool.from = { ...from, ...Object.fromEntries(shares) };
  delete pool.by;
}

const linesOf = (amounts: Amounts) =>
  Object.entries(amounts).map(([itemId, qty]) => ({ itemId: itemId as ItemId, qty }));

/** A Greenhouse's own record had what it got for its next grade. That belongs to whoever gave first. */
function gardenGifts({ garden }: Partial<PlacedStructure>): Gifts | undefined {
  const { givers = [], lenspanes = 0, keptBeds = [] } = garden?.upgrade ?? {};
  if (lenspanes + keptBeds.length === 0) return undefined;
  const paid = { LENSPANE: lenspanes };
  return { paid, from: { [givers[0]]: { given: paid, beds: keptBeds } } };
}

/** Whether others helped to finish a level before there was a record of it. */
export function hasUnknownGifts({ ownerId, levelPool, builtIn = [], makers = {} }: PlacedStructure): boolean {
  const known = [levelPool?.from ?? {}, ...builtIn];
  const knownOf = (id: string) =>
    known.flatMap((from) => Object.values(from[id]?.given ?? {})).reduce((sum, qty) => sum + qty, 0);
  return Object.keys(makers).some((id) => id !== ownerId && makers[id].units > knownOf(id));
}
