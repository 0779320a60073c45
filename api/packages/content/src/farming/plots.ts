import { EQUIPMENT_SLOTS, type Inventory } from "../items/types";
import { CROP_CATALOG, type CropId } from "./crops";
import { type SoilTierId, soilBed } from "./soil";

export type GrowthStage = "empty" | "seedling" | "growing" | "ripening" | "ready";

/** What decides how a crop grows and what it yields. */
export interface TendedCrop {
  cropId: CropId;
  upgradeTier: SoilTierId;
  watered: boolean;
  fertilized: boolean;
  /** What critters have eaten, in percent. */
  critterDamagePct?: number;
}

/** A plot as it is kept. */
export interface PlantedPlot extends Omit<TendedCrop, "cropId"> {
  /** The building that it belongs to. */
  structureId: string;
  ownerId: string;
  ownerName: string;
  /** In tiles. */
  x: number;
  y: number;
  cropId: CropId | null;
  /** In milliseconds since the epoch. Care given later shortens the whole growth. */
  plantedAt: number;
  growDurationMs: number;
  critterDamagePct: number;
  fenced: boolean;
  scarecrowProtected: boolean;
}

/** A plot as it is shown. */
export interface FarmPlot extends PlantedPlot {
  growthPercent: number;
  stage: GrowthStage;
  expectedYield: number;
}

export const SHORTEST_GROWTH_MS = 4000;

/** `boost` is what learned scrolls add to the speed. */
export function cropGrowDurationMs(crop: TendedCrop, boost = 1): number {
  const { speedMultiplier, autoWatered } = soilBed(crop.upgradeTier);
  const water = crop.watered || autoWatered ? 1.35 : 1;
  const fertilizer = crop.fertilized ? 1.25 : 1;
  const speed = speedMultiplier * water * fertilizer * Math.max(1, boost);
  return Math.max(SHORTEST_GROWTH_MS, Math.round(CROP_CATALOG[crop.cropId].growDurationMs / speed));
}

/** A scythe in the harvester's bag brings in one more. Critters take at most four fifths. */
export function cropYield(crop: TendedCrop, hasScythe = false): number {
  const { bonusYield, autoWatered } = soilBed(crop.upgradeTier);
  const extras = [crop.watered || autoWatered, crop.fertilized, hasScythe].filter(Boolean).length;
  const grown = CROP_CATALOG[crop.cropId].baseYield + bonusYield + extras;
  const damagePct = Math.min(80, crop.critterDamagePct ?? 0);
  if (damagePct <= 0) return grown;
  return Math.max(1, grown - Math.floor((grown * damagePct) / 100));
}

/** The plot as it stands now. */
export function plotGrowthState(plot: PlantedPlot, now = Date.now(), hasScythe = false): FarmPlot {
  const { cropId, critterDamagePct, plantedAt } = plot;
  if (!cropId) return { ...plot, growthPercent: 0, stage: "empty", expectedYield: 0 };
  const crop = { ...plot, cropId };
  const durationMs = Math.max(1000, plot.growDurationMs || cropGrowDurationMs(crop));
  const slowedMs = Math.round(durationMs * (1 + Math.max(0, critterDamagePct) * 0.005));
  const elapsedMs = Math.max(0, now - plantedAt);
  const growthPercent = Math.min(100, Math.round((elapsedMs / slowedMs) * 100));
  return { ...plot, growthPercent, stage: stageAt(growthPercent), expectedYield: cropYield(crop, hasScythe) };
}

function stageAt(growthPercent: number): GrowthStage {
  if (growthPercent >= 100) return "ready";
  if (growthPercent >= 67) return "ripening";
  return growthPercent >= 34 ? "growing" : "seedling";
}

/** Farm work is for the owner of a plot. */
export function isOwnedBy(playerId: string | null | undefined, ownerId: string | null | undefined): boolean {
  return Boolean(playerId) && playerId === ownerId;
}

/** Whether a farm tool is at hand. */
export function hasItemInHandOrBag(bag: Inventory | null | undefined, itemId: string): boolean {
  if (!bag) return false;
  const { equipment, slots } = bag;
  return (
    EQUIPMENT_SLOTS.some((place) => place !== "pack" && equipment[place]?.itemId === itemId) ||
    slots.some((stack) => stack?.itemId === itemId && stack.qty > 0)
  );
}
