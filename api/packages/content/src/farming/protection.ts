import { soilBed } from "./soil";
import { lanternWardForTier, scarecrowRadiusForTier } from "./tiers";

/** What farming reads of a structure. It counts unless it is known to be unfinished. */
export interface FarmStructure {
  templateId: string;
  /** In tiles. */
  x: number;
  y: number;
  tier?: number;
  complete?: boolean;
}

export interface PlotProtection {
  fenced: boolean;
  /** By a scarecrow, or by the light of a lantern. */
  scarecrowProtected: boolean;
  /** Either is enough. */
  fullyProtected: boolean;
}

/** How far each keeps critters from coming at all. */
const WARDS: ReadonlyMap<string, (tier?: number) => number> = new Map([
  ["SCARECROW", scarecrowRadiusForTier],
  ["LANTERN", lanternWardForTier],
]);

const FENCE_REACH = 5.5;
/** Two wooden fences or a stone one keep critters out. */
const FENCE_STRENGTH: ReadonlyMap<string, number> = new Map([
  ["FENCE_WOOD", 1],
  ["FENCE_STONE", 2],
]);

/** What keeps critters off the plot at this tile. A fitting on the plot can stand for a fence. */
export function plotProtection(
  x: number,
  y: number,
  soilTierId: string,
  structures: readonly FarmStructure[],
  fencedByFitting = false,
): PlotProtection {
  if (soilBed(soilTierId).critterProof) {
    return { fenced: true, scarecrowProtected: true, fullyProtected: true };
  }
  let fences = 0;
  let scarecrowProtected = false;
  for (const { templateId, tier, complete, ...place } of structures) {
    if (complete === false) continue;
    const distance = Math.hypot(place.x - x, place.y - y);
    if (distance <= FENCE_REACH) fences += FENCE_STRENGTH.get(templateId) ?? 0;
    scarecrowProtected ||= distance <= (WARDS.get(templateId)?.(tier) ?? -1);
  }
  const fenced = fencedByFitting || fences >= 2;
  return { fenced, scarecrowProtected, fullyProtected: fenced || scarecrowProtected };
}
