/*
 * Holds what sets the specializations apart: their perks, their attributes at level 1, and the way
 * from an affinity to an id and back. The id list comes first, because the id type is derived from
 * it and that type keys both tables. A new id therefore does not compile until each table has its
 * row.
 */
import { table } from "./table";

/**
 * The order matters to the stats tests, which map over this list and compare the results by
 * position.
 */
export const SPECIALIZATION_IDS = Object.freeze(["Wayfinder", "Shipwright", "Tideseeker"] as const);

export type SpecializationId = (typeof SPECIALIZATION_IDS)[number];

export type Affinity = "Grove" | "Gale" | "Glow";

/** Strength, endurance, agility, craft and perception. */
export interface Attributes {
  /**
   * Each point above 5 adds 2 to the carry bonus and 3 to maximum stamina.
   */
  str: number;
  /**
   * Each point above 5 adds 8 to both maxima and takes 3% off the cost of efforts, which stops
   * falling at 55%.
   */
  end: number;
  agi: number;
  crf: number;
  /**
   * Each point above 5 adds 2% to what the trader pays, up to 20%.
   */
  per: number;
}

export interface SpecializationDefinition {
  id: SpecializationId;
  affinity: Affinity;
  title: string;
  perkLabel: string;
  /**
   * Written by hand, not computed: a change to the factors below must be repeated here and in the
   * label.
   */
  perkSummary: string;
  teamRole: string;
  moveMultiplier: number;
  /** Scales what buildings cost in wood and in stone. */
  buildVurozoreFactor: number;
  buildSpeedFactor: number;
  /** Added to every gathering. */
  salvageBonus: number;
  /** Before pack, strength and knowledge. */
  carryCapacity: number;
}

const specializations = (rows: Record<SpecializationId, SpecializationDefinition>) => table(rows);

export const SPECIALIZATION_DEFINITIONS = specializations({
  Wayfinder: {
    id: "Wayfinder",
    affinity: "Gale",
    title: "Wayfinder",
    perkLabel: "+20% Move Speed",
    perkSummary: "Explore coasts, surf, and meadows 20% faster than other explorers.",
    teamRole: "Wind & Scouting",
    moveMultiplier: 1.2,
    buildVurozoreFactor: 1,
    buildSpeedFactor: 1,
    salvageBonus: 0,
    carryCapacity: 36,
  },
  Shipwright: {
    id: "Shipwright",
    affinity: "Grove",
    title: "Shipwright",
    perkLabel: "-25% Build Cost",
    perkSummary: "Construct Houses and seaside structures with 25% less Wood & Stone and 25% faster.",
    teamRole: "Timber & Structure",
    moveMultiplier: 1,
    buildVurozoreFactor: 0.75,
    buildSpeedFactor: 1.25,
    salvageBonus: 0,
    carryCapacity: 44,
  },
  Tideseeker: {
    id: "Tideseeker",
    affinity: "Glow",
    title: "Tideseeker",
    perkLabel: "+1 Gather & +16 Pack",
    perkSummary: "Recover +1 extra Wood/Stone/Glass per node and carry 52 base units per trip.",
    teamRole: "Salvage & Insight",
    moveMultiplier: 1,
    buildVurozoreFactor: 1,
    buildSpeedFactor: 1,
    salvageBonus: 1,
    carryCapacity: 52,
  },
});

const baseAttributes = (rows: Record<SpecializationId, Attributes>) => table(rows);

/** At level 1. Each further level adds 1 to each. */
// biome-ignore format: a specialization a line
export const BASE_ATTRIBUTES = baseAttributes({
  Wayfinder:  { str: 6, end: 6,  agi: 10, crf: 6,  per: 9 },
  Shipwright: { str: 9, end: 7,  agi: 6,  crf: 10, per: 5 },
  Tideseeker: { str: 7, end: 10, agi: 6,  crf: 6,  per: 8 },
});

/** For records without a specialization. */
export function specializationForAffinity(affinity: string | null | undefined): SpecializationId {
  if (affinity === "Gale") return "Wayfinder";
  if (affinity === "Glow") return "Tideseeker";
  // "Grove" ends here, and so do null, undefined and unknown strings.
  return "Shipwright";
}

export function affinityForSpecialization(id: SpecializationId): Affinity {
  return SPECIALIZATION_DEFINITIONS[id].affinity;
}
