import { BUILDING_TEMPLATE_IDS, type BuildingTemplateId } from "./game/templates";
import { deepFreeze, table } from "./table";

/** Guilds: their ranks, roles and colours, and what they can achieve together. */

export interface GuildRank {
  rank: number;
  title: string;
  memberCap: number;
  renown: number;
  contributors: number;
  boonSlots: number;
  depotBins: number;
  waygates: number;
}

/** A guild's rank counts from 1. */
// biome-ignore format: a rank a line
export const GUILD_RANKS: readonly GuildRank[] = deepFreeze([
  { rank: 1, title: "Coastal Charter",          memberCap: 15,  renown: 0,      contributors: 3,  boonSlots: 1, depotBins: 20, waygates: 0 },
  { rank: 2, title: "Harbor Compact",           memberCap: 35,  renown: 1000,   contributors: 6,  boonSlots: 2, depotBins: 40, waygates: 0 },
  { rank: 3, title: "Maritime Fellowship",      memberCap: 65,  renown: 4000,   contributors: 15, boonSlots: 2, depotBins: 60, waygates: 1 },
  { rank: 4, title: "Grand Guildhouse",         memberCap: 100, renown: 12_000, contributors: 30, boonSlots: 3, depotBins: 60, waygates: 2 },
  { rank: 5, title: "Sovereign Maritime Guild", memberCap: 150, renown: 30_000, contributors: 50, boonSlots: 3, depotBins: 80, waygates: 3 },
]);

/** Of the Chapterhouse. The rank says how many links there are. */
export const WAYGATES_FROM_TIER = 3;

/** The first has the most to say. */
export const GUILD_ROLES = deepFreeze(["guildmaster", "steward", "artisan", "member", "initiate"] as const);
export const GUILD_CREST_SHAPES = deepFreeze(["anchor", "lantern", "shell", "compass", "oak"] as const);
export const GUILD_CREST_COLOURS = deepFreeze(["blue", "green", "red", "yellow"] as const);

const BOON = { seals: 1, durationMs: 86_400_000 };

export const GUILD_HEARTH_BOONS = deepFreeze([
  { id: "tailwind", title: "Wayfinder’s Tailwind", ...BOON, skiffSpeed: 1.08, travelStamina: 0.9 },
  { id: "kiln", title: "Shipwright’s Kiln", ...BOON, workStamina: 0.9, makerCredit: 1 },
  { id: "lantern", title: "Tideseeker’s Lantern", ...BOON, awareness: 1.1, bonusYieldChance: 0.05 },
  { id: "hearth", title: "Harbor Hearth", ...BOON, foodRestoration: 1.15, apprenticeXp: 1.1 },
] as const);

/** What the guild brings together, and what completing it earns. */
// biome-ignore format: an endeavor a line
export const GUILD_ENDEAVOR_TEMPLATES = deepFreeze([
  { id: "timber-stone", title: "Coastal Timber & Stone Drive", targetUnits: 400, renown: 100, seals: 1 },
  { id: "commissions",  title: "Artisan Commission Wave",      targetUnits: 40,  renown: 120, seals: 1 },
  { id: "harvest",      title: "Harbor Harvest Feast",         targetUnits: 200, renown: 100, seals: 1 },
  { id: "observatory",  title: "Observatory Resonance",        targetUnits: 40,  renown: 150, seals: 2 },
  { id: "waygate",      title: "Regional Waygate Masonry",     targetUnits: 400, renown: 150, seals: 2 },
  { id: "patronage",    title: "Civic Harbor Patronage",       targetUnits: 400, renown: 150, seals: 2 },
] as const);

export const GUILD_PROFESSIONS = deepFreeze([
  "woodworking",
  "smithing",
  "weaving",
  "optics",
  "cooking",
  "farming",
  "scribing",
  "studio",
  "boatbuilding",
] as const);

export type GuildProfession = (typeof GUILD_PROFESSIONS)[number];

/** What somebody is good at who has such a machine. */
export const MACHINE_PROFESSIONS = table<Record<string, GuildProfession>>({
  MACHINE_WORKBENCH: "woodworking",
  MACHINE_LOOM: "weaving",
  MACHINE_FORGE: "smithing",
  MACHINE_OPTICS: "optics",
  MACHINE_DRAFTING: "studio",
  MACHINE_SAW: "woodworking",
  MACHINE_LATHE: "woodworking",
  MACHINE_KILN: "smithing",
  MACHINE_HULL: "boatbuilding",
});

/** What members meet for. */
export const RALLY_ACTIVITIES = deepFreeze([
  "observatory",
  "lantern-shoal",
  "hanging-garden",
  "coastal-voyage",
] as const);
export const RALLY_SEATS = 16;

/** Who may enter a player's house. */
export const HOME_PRIVACY_LEVELS = deepFreeze(["private", "friends", "guild", "public"] as const);

export type HomePrivacy = (typeof HOME_PRIVACY_LEVELS)[number];

export const GUILD_STATIONS = deepFreeze(["desk", "depot", "banquet", "folio", "waygate"] as const);

export type GuildStationId = (typeof GUILD_STATIONS)[number];

/** How near one must be: inside to a station, and outside to the Chapterhouse and its waygate. */
export const GUILD_STATION_REACH = 128;
export const GUILD_COURTYARD_REACH = 160;

export const HOME_INFRASTRUCTURE_LIMIT = 6;

export type HomeInfrastructureClass =
  "foundation" | "civic" | "contribution" | "public-craft" | "utility" | "farm-support" | "fixture";

/** Everything else is a fixture. */
const CLASS_MEMBERS: Readonly<
  Record<Exclude<HomeInfrastructureClass, "fixture">, readonly BuildingTemplateId[]>
> = {
  foundation: ["CABIN"],
  civic: ["GUILD_CHAPTERHOUSE", "COMMUNITY_HALL", "LOOKOUT_WALK", "WAYGATE_PORTAL"],
  contribution: ["HEART_WORK"],
  "public-craft": ["WORKSHOP", "SAWMILL", "BLACKSMITH", "FOUNDRY", "BOATHOUSE", "STUDIO_HALL", "GREENHOUSE"],
  utility: [
    "MARKET_STORE",
    "CHART_HOUSE",
    "FARM_PLOT",
    "FARM_SILO",
    "FARM_BARN",
    "POND",
    "TELESCOPE",
    "PAVILION",
  ],
  "farm-support": ["FLOWERBOX", "SCARECROW", "FENCE_WOOD", "FENCE_STONE"],
};

const CLASS_OF = new Map(
  Object.entries(CLASS_MEMBERS).flatMap(([kind, ids]) =>
    ids.map((id) => [id, kind as HomeInfrastructureClass] as const),
  ),
);

export const HOME_INFRASTRUCTURE_CLASSES: Readonly<Partial<Record<string, HomeInfrastructureClass>>> = table(
  Object.fromEntries(BUILDING_TEMPLATE_IDS.map((id) => [id, CLASS_OF.get(id) ?? "fixture"])),
);

/** Of the six that a home has. */
export function homeInfrastructureUnits(templateId: string, tier = 1): number {
  if (HOME_INFRASTRUCTURE_CLASSES[templateId] !== "utility") return 0;
  return tier === 1 ? 1 : 2;
}

/** Why a home has no room for a change, or nothing. */
export function homeInfrastructureBlocker(used: number, needed: number): string | null {
  if (needed <= 0 || used + needed <= HOME_INFRASTRUCTURE_LIMIT) return null;
  const units = needed === 1 ? "unit" : "units";
  return `Home infrastructure ${used}/${HOME_INFRASTRUCTURE_LIMIT}. This needs ${needed} more ${units}.`;
}

/** For bringing somebody new who plays this long. */
export const REFERRAL_REWARD = deepFreeze({
  activeMs: 300_000,
  inviter: { Vurozore: 24, Vudadorov: 4 },
  newcomer: { Vurozore: 12, Vudadorov: 2 },
});
