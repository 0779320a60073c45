import { BUILDING_TEMPLATES, type BuildingTemplateId } from "@brindova/content/game/templates";
import type { LegacyResourceCounts } from "@brindova/content/items/types";
import {
  SPECIALIZATION_DEFINITIONS,
  SPECIALIZATION_IDS,
  type SpecializationId,
} from "@brindova/content/specializations";

/** What a building costs this specialization, with a share taken off for team work. */
export function effectiveBuildCost(
  templateId: BuildingTemplateId,
  specialization: SpecializationId,
  discount = 0,
): LegacyResourceCounts {
  const { cost, stoneCost } = BUILDING_TEMPLATES[templateId];
  const { buildVurozoreFactor } = SPECIALIZATION_DEFINITIONS[specialization];
  const factor = Math.max(0.5, buildVurozoreFactor * Math.max(0.5, 1 - discount));
  const reduced = (amount: number) => (amount === 0 ? 0 : Math.max(1, Math.floor(amount * factor)));
  return {
    Vurozore: reduced(cost.Vurozore),
    Shorestone: reduced(stoneCost),
    Vudadorov: cost.Vudadorov,
  };
}

/** What different specializations give each other when they work together. */
export interface SpecializationHarmony {
  distinctSpecializations: SpecializationId[];
  distinctCount: number;
  tier: 1 | 2 | 3;
  label: string;
  moveMultiplier: number;
  /** On gathering and building. */
  channelSpeedMultiplier: number;
  /** The share taken off building costs. */
  buildDiscount: number;
  salvageBonus: number;
  carryBonus: number;
}

type Tier = Omit<SpecializationHarmony, "distinctSpecializations" | "distinctCount">;

// biome-ignore format: a tier a line
const TIERS: readonly [Tier, Tier, Tier] = [
  { tier: 1, label: "Individual Craft",                       moveMultiplier: 1,   channelSpeedMultiplier: 1,    buildDiscount: 0,   salvageBonus: 0, carryBonus: 0 },
  { tier: 2, label: "Paired Harmony (2 Specializations)",     moveMultiplier: 1.1, channelSpeedMultiplier: 1.2,  buildDiscount: 0.1, salvageBonus: 0, carryBonus: 6 },
  { tier: 3, label: "Full Trio Harmony (3 Specializations)",  moveMultiplier: 1.2, channelSpeedMultiplier: 1.35, buildDiscount: 0.2, salvageBonus: 1, carryBonus: 12 },
];

export function resolveSpecializationHarmony(team: readonly string[]): SpecializationHarmony {
  const distinctSpecializations = SPECIALIZATION_IDS.filter((id) => team.includes(id));
  const distinctCount = distinctSpecializations.length;
  return { distinctSpecializations, distinctCount, ...TIERS[Math.max(1, distinctCount) - 1] };
}

/** One character's perks together with the harmony of a team. */
export interface EffectiveCharacterStats {
  specialization: SpecializationId;
  moveMultiplier: number;
  channelSpeedMultiplier: number;
  buildDiscount: number;
  salvageBonus: number;
  carryCapacity: number;
  team: SpecializationHarmony;
}

/** The character's own specialization counts for the harmony only when the team lists it. */
export function effectiveCharacterStats(
  specialization: SpecializationId,
  teamSpecializations: readonly string[] = [specialization],
): EffectiveCharacterStats {
  const own = SPECIALIZATION_DEFINITIONS[specialization];
  const team = resolveSpecializationHarmony(teamSpecializations);
  return {
    specialization,
    moveMultiplier: product(own.moveMultiplier, team.moveMultiplier),
    channelSpeedMultiplier: product(own.buildSpeedFactor, team.channelSpeedMultiplier),
    buildDiscount: team.buildDiscount,
    salvageBonus: own.salvageBonus + team.salvageBonus,
    carryCapacity: own.carryCapacity + team.carryBonus,
    team,
  };
}

/** To three decimals. The order of the factors decides which way a half falls. */
function product(own: number, team: number): number {
  return Math.round(1000 * own * team) / 1000;
}
