import type { FarmPlot } from "./plots";
import type { FarmStructure } from "./protection";

/** What stands around a plot and helps its crop along. */

export interface PlotSurroundings {
  /** How much faster crops grow: only the best flowerbox counts. */
  growth: number;
  /** A well or pond waters the soil. */
  hydrated: boolean;
  /** The share of a harvest that there is. */
  yield: number;
  /** Every fourth harvest gives a second seed. */
  moreSeeds: boolean;
}

/** In tiles. */
const FLOWERBOX_REACH = 4;
const FLOWERBOX_GROWTH = [1.08, 1.12, 1.18];
const POND_REACHES = [4, 7, 11];
const RICHEST_TIER = 3;

const tierOf = ({ tier = 1 }: FarmStructure) => Math.min(RICHEST_TIER, Math.max(1, tier));

export function plotSurroundings(
  { x, y }: { x: number; y: number },
  structures: readonly FarmStructure[] = [],
): PlotSurroundings {
  const around: PlotSurroundings = { growth: 1, hydrated: false, yield: 1, moreSeeds: false };
  for (const structure of structures) {
    if (structure.complete === false) continue;
    const distance = Math.hypot(structure.x - x, structure.y - y);
    const tier = tierOf(structure);
    if (structure.templateId === "FLOWERBOX" && distance <= FLOWERBOX_REACH) {
      around.growth = Math.max(around.growth, FLOWERBOX_GROWTH[tier - 1]);
      around.moreSeeds ||= tier === RICHEST_TIER;
    }
    if (structure.templateId === "POND" && distance <= POND_REACHES[tier - 1]) {
      around.hydrated = true;
      if (tier === RICHEST_TIER) around.yield = 1.1;
    }
  }
  return around;
}

/** The plot as it stands, with what its surroundings add to the harvest. */
export function withSurroundings(plot: FarmPlot, structures: readonly FarmStructure[]): FarmPlot {
  const expectedYield = Math.round(plot.expectedYield * plotSurroundings(plot, structures).yield);
  return expectedYield === plot.expectedYield ? plot : { ...plot, expectedYield };
}
