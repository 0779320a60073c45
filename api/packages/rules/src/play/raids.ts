import { FARM_CRITTER_KINDS, FARM_CRITTERS, type FarmCritter } from "@brindova/content/farming/critters";
import type { PlantedPlot } from "@brindova/content/farming/plots";
import { type FarmStructure, plotProtection } from "@brindova/content/farming/protection";
import { soilBed } from "@brindova/content/farming/soil";
import { isWindbreakFitting } from "@brindova/content/regional/fittings";
import { TILE_SIZE } from "@brindova/content/world-geography/units";

/** How often a farm is looked at. */
export const RAID_EVERY_MS = 6000;

const RAID_LASTS_MS = 36_000;
const MOST_CRITTERS = 3;
const MOST_DAMAGE_PCT = 60;

/** One player's farm, and the animals that are after it. */
export interface RaidedFarm {
  critters: readonly FarmCritter[];
  plots: readonly PlantedPlot[];
  /** How many animals have ever come: the kinds take turns. */
  visits: number;
}

/** What the owner has built. */
export interface FarmBuilding extends FarmStructure {
  id: string;
  regionalFitting?: string;
}

/** One round of hungry animals: they eat, leave, and another one comes. */
export function raidFarm(farm: RaidedFarm, buildings: readonly FarmBuilding[], now: number): RaidedFarm {
  const stayed = hungryAt(farm.critters, farm.plots).filter(
    ({ spawnedAt }) => now - spawnedAt <= RAID_LASTS_MS,
  );
  const plots = farm.plots.map((plot) => {
    const eaters = isKeptOut(plot, buildings) ? [] : stayed.filter(isAfter(plot));
    if (eaters.length === 0) return plot;
    const eaten = eaters.reduce((sum, { kind }) => sum + FARM_CRITTERS[kind].nibblePctPerTick, 0);
    return { ...plot, critterDamagePct: Math.min(MOST_DAMAGE_PCT, plot.critterDamagePct + eaten) };
  });
  const critters = stayed.map((critter) => {
    const plot = plots.find((candidate) => isAfter(candidate)(critter));
    const isOut = plot && isKeptOut(plot, buildings);
    return { ...critter, state: isOut ? ("blocked_by_fence" as const) : ("nibbling" as const) };
  });
  const plot = critters.length < MOST_CRITTERS ? mostTempting(plots, critters, buildings) : undefined;
  if (!plot) return { critters, plots, visits: farm.visits };
  return {
    critters: [...critters, newcomer(plot, farm.visits, isKeptOut(plot, buildings), now)],
    plots,
    visits: farm.visits + 1,
  };
}

/** Where the crop is gone, so are its animals. */
export function hungryAt(critters: readonly FarmCritter[], plots: readonly PlantedPlot[]): FarmCritter[] {
  return critters.filter((critter) => plots.some((plot) => plot.cropId && isAfter(plot)(critter)));
}

const isAfter =
  ({ structureId }: PlantedPlot) =>
  ({ targetPlotId }: FarmCritter) =>
    targetPlotId === structureId;

function newcomer(plot: PlantedPlot, visits: number, keptOut: boolean, now: number): FarmCritter {
  const kind = FARM_CRITTER_KINDS[visits % FARM_CRITTER_KINDS.length];
  return {
    id: `critter:${plot.structureId}:${visits + 1}`,
    kind,
    name: FARM_CRITTERS[kind].name,
    targetPlotId: plot.structureId,
    ownerId: plot.ownerId,
    // Beside the bed, or behind its fence.
    x: plot.x * TILE_SIZE + (keptOut ? 96 : 52),
    y: plot.y * TILE_SIZE + 32,
    state: keptOut ? "blocked_by_fence" : "nibbling",
    spawnedAt: now,
  };
}

/** A crop that no animal is at yet. Scarecrows and glass keep them from coming; a fence only from eating. */
function mostTempting(
  plots: readonly PlantedPlot[],
  critters: readonly FarmCritter[],
  buildings: readonly FarmBuilding[],
): PlantedPlot | undefined {
  return plots.find((plot) => {
    if (!plot.cropId || soilBed(plot.upgradeTier).critterProof || critters.some(isAfter(plot))) return false;
    return !protectionOf(plot, buildings).scarecrowProtected;
  });
}

function isKeptOut(plot: PlantedPlot, buildings: readonly FarmBuilding[]): boolean {
  return protectionOf(plot, buildings).fullyProtected;
}

/** What protects a plot, the cover that is fitted to it among it. */
export function protectionOf(
  { structureId, x, y, upgradeTier }: PlantedPlot,
  buildings: readonly FarmBuilding[],
) {
  const cover = buildings.find(({ id }) => id === structureId)?.regionalFitting;
  return plotProtection(x, y, upgradeTier, buildings, isWindbreakFitting(cover));
}
