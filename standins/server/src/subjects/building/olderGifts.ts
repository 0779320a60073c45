import type { ItemId } from "@brindova/content/items/ids";
import type { GardenStation } from "@brindova/rules/play/garden/stations";
import type { Material } from "@brindova/rules/play/materials";
import type { PlacedStructure } from "../../world/records";
import type { World } from "../../world/World";
import type { Amounts } from "./boundMaterials";
import { changed, type Gifts } from "./gifts";

/**
 * Until 30 December 2026 worlds said how much was given to something unfinished, and who gave, but not who gave what. When
 * such a world is opened, it is put here as it is saved now.
 */
export function renewGifts({ structures }: World): void {
  for (const building of structures) {
    const { garden, machinePools = {} } = building;
    if (garden?.upgrade) building.levelPool ??= gardenGifts(garden.upgrade);
    const pools: (OlderGifts | undefined)[] = [...Object.values(machinePools), building.levelPool];
    // Whoever gave to nothing else comes first: the others may find the rest of theirs there.
    const placesOf = (id: string) => pools.filter((pool) => pool?.by?.includes(id)).length;
    for (const pool of pools) {
      pool?.by?.sort((one, other) => placesOf(one) - placesOf(other));
      if (pool) shareOut(building, pool);
    }
  }
}

type OlderGifts = Gifts & { by?: string[] };

/** Guests get as much as they gave to the building in all, and its owner has the rest. */
function shareOut(building: PlacedStructure, pool: OlderGifts): void {
  const { ownerId } = building;
  const { paid, by, from = {} } = pool;
  if (!by) return;
  const unknown = Object.values(from).reduce((left, { given }) => changed(left, linesOf(given), -1), paid);
  const units = linesOf(unknown).flatMap((line) => Array<Material>(line.qty).fill({ ...line, qty: 1 }));
  const shareOf = (id: string, count: number) => {
    const { [id]: own = { given: {} } } = from;
    const given = units.splice(0, count).reduce((sum, unit) => changed(sum, [unit], 1), own.given);
    return [id, { ...own, given }];
  };
  const shares = by.filter((id) => id !== ownerId).map((id) => shareOf(id, unknownUnits(building, id)));
  if (units.length > 0) shares.push(shareOf(ownerId, units.length));
  pool.from = { ...from, ...Object.fromEntries(shares) };
  delete pool.by;
}

const linesOf = (amounts: Amounts) =>
  Object.entries(amounts).map(([itemId, qty]) => ({ itemId: itemId as ItemId, qty }));

/** A Greenhouse's own record had what it got for its next grade: two beds at most, or a bed and a pane. */
function gardenGifts(upgrade: NonNullable<GardenStation["upgrade"]>): Gifts | undefined {
  const { givers, bedGivers, lenspanes, keptBeds = [] } = upgrade;
  if (lenspanes + keptBeds.length === 0) return undefined;
  const paneGiver = givers.find((id) => !bedGivers.includes(id)) ?? givers[0];
  const paid = { LENSPANE: lenspanes };
  const shares = givers.map((id) => {
    const beds = keptBeds.filter((_, index) => (bedGivers[index] ?? bedGivers[0]) === id);
    return [id, { given: id === paneGiver ? paid : {}, beds }];
  });
  return { paid, from: Object.fromEntries(shares) };
}

/** How much somebody gave to the building of which it has no record. */
function unknownUnits(building: PlacedStructure, id: string): number {
  const { levelPool, machinePools = {}, builtIn = [], makers = {} } = building;
  const pools = [levelPool, ...Object.values(machinePools)].map((pool) => pool?.from ?? {});
  const known = [...pools, ...builtIn].flatMap((from) => Object.values(from[id]?.given ?? {}));
  return known.reduce((left, qty) => left - qty, makers[id]?.units ?? 0);
}

/** Whether others helped to finish a level before there was a record of it. */
export function hasUnknownGifts(building: PlacedStructure): boolean {
  const { ownerId, makers = {} } = building;
  return Object.keys(makers).some((id) => id !== ownerId && unknownUnits(building, id) > 0);
}
