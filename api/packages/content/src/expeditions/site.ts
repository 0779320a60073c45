import { hangingGardenFixture } from "./hanging-garden";
import { lanternShoalFixture } from "./lantern-shoal";
import type { CellPoint, CellRect, ExpeditionStation } from "./types";

/** What one sees of the two open expeditions: their ground, as far as it is there, and what stands on it. */

export interface OpenSite {
  grounds: readonly CellRect[];
  stations: readonly ExpeditionStation[];
}

interface Encounter {
  kind?: string;
  seed: number;
  band: string;
  crossings?: readonly { id: string; grown: boolean }[];
}

/** Nothing for the Observatory, which is a room. */
export function openSiteOf({ kind, seed, band, crossings = [] }: Encounter): OpenSite | undefined {
  if (kind === "LANTERN_SHOAL") {
    const { terraces, stations } = lanternShoalFixture(seed, band);
    return { grounds: terraces, stations };
  }
  if (kind !== "HANGING_GARDEN") return undefined;
  const isGrown = (id?: string) => crossings.some((crossing) => crossing.grown && crossing.id === id);
  const { terraces, bridges, stations } = hangingGardenFixture(seed, band);
  const grounds = [
    ...terraces.filter(({ alwaysOpen, requiresCrossing }) => alwaysOpen || isGrown(requiresCrossing)),
    ...bridges.filter(({ crossingId }) => isGrown(crossingId)),
  ];
  return { grounds, stations: stations.filter(({ cell }) => grounds.some((ground) => holds(ground, cell))) };
}

function holds({ x, y, width, height }: CellRect, cell: CellPoint): boolean {
  return cell.x >= x && cell.x < x + width && cell.y >= y && cell.y < y + height;
}
