/** A chapter of the guide. Its texts are English in every language. */
export interface GuideCategory {
  /** Heads the chapter. */
  title: string;
  /** Names it on buttons. */
  shortTitle: string;
  /**
   * Says what the chapter covers, in more words than the title. The guide's search does not read
   * it: visibleFeatures looks at the text and tables of features, so a word found only here brings
   * up nothing.
   */
  subtitle: string;
  /**
   * A label of a word or two. It may repeat the short title, as "Crafting" and "Farming" do, so it
   * is no key to a chapter; the id is.
   */
  badge: string;
}

/** The chapters in their order. */
export const CATEGORY_META = {
  "arrival-onboarding": {
    title: "Getting Started & Controls",
    shortTitle: "Getting Started",
    subtitle:
      "Your first steps on Radiroziz Evez, how controls work, and interacting with objects in the world.",
    badge: "Start Here",
  },
  "world-atlas-travel": {
    title: "World Map, Regions & Travel",
    shortTitle: "World & Travel",
    subtitle:
      "Explore six coastal regions, use the Mini-Map & World Map, sail by skiff, open a Home Portal, and travel through Waygates.",
    badge: "Exploration",
  },
  "character-specializations": {
    title: "Characters, Roles & Leveling",
    shortTitle: "Characters & Roles",
    subtitle:
      "Customize your 3D character, pick Wayfinder, Shipwright, or Tideseeker, and unlock specialization Harmony.",
    badge: "Characters",
  },
  "building-hierarchy": {
    title: "Building & Upgrading",
    shortTitle: "Building",
    subtitle:
      "Place structures on dry land, see what each building unlocks, and upgrade everything through Tiers I–III.",
    badge: "Construction",
  },
  "safe-house-sanctuary": {
    title: "Your House, Bed & Cabinet",
    shortTitle: "Your House",
    subtitle:
      "Step inside your Safe House to rest for full Health & Stamina and organize your Cabinet storage.",
    badge: "Homestead",
  },
  "crafting-machines": {
    title: "Workshops & Crafting",
    shortTitle: "Crafting",
    subtitle:
      "Walk up to a public crafting machine to make tools, gear and provisions. See which recipes and ingredients you can use at each level.",
    badge: "Crafting",
  },
  "agriculture-husbandry": {
    title: "Farming, Silos & Barns",
    shortTitle: "Farming",
    subtitle:
      "Grow 6 crop tiers, upgrade soil beds to Sea-Glass Cloches, mill flour in Barns, and guard against critters.",
    badge: "Farming",
  },
  "items-equipment": {
    title: "Backpack, Gear & Items",
    shortTitle: "Items & Gear",
    subtitle:
      "Browse every tool, pack, material, seed, crop, and provision in Brindova with live stats and values.",
    badge: "Items",
  },
  "stewardship-economy": {
    title: "Market, Trading & Work Orders",
    shortTitle: "Market & Trade",
    subtitle:
      "Trade at outdoor Market Stores with fair price bands, craft-bound protection, and player Work Orders.",
    badge: "Economy",
  },
  "city-growth": {
    title: "Cities & Landmarks",
    shortTitle: "Cities",
    subtitle:
      "Charter cooperative settlements from Homestead to Metropolis with Public Trust Treasuries and 10 landmarks.",
    badge: "Cities",
  },
  "social-crews": {
    title: "Groups, Chat, Friends & Guilds",
    shortTitle: "Groups, Friends & Guilds",
    subtitle:
      "Form 2–16 player Groups (Free to Join or Invite Only) with Group Chat, pings, waypoints, and off-screen arrows, alongside independent Friends, Chat, and 150-member Guilds.",
    badge: "Social",
  },
  "expeditions-creator": {
    title: "Expeditions & Creator Studio",
    shortTitle: "Expeditions & Studio",
    subtitle:
      "Sail to the Drowned Observatory with 1–16 players. Read about its puzzles, upcoming adventures and the Studio.",
    badge: "Adventures",
  },
} as const satisfies Readonly<Record<string, GuideCategory>>;

/**
 * The union of the chapter ids, taken from the keys above, so a new chapter extends it by itself.
 * This works because CATEGORY_META is checked with "satisfies": an annotation as Record<string,
 * GuideCategory> would widen the keys to plain string, and a misspelt chapter id would then
 * compile.
 */
export type CategoryId = keyof typeof CATEGORY_META;

/**
 * Object.keys gives text keys in the order in which they are written, so moving a chapter in
 * CATEGORY_META moves it wherever this list sets the order, as in chaptersOf. A key that looks
 * like a whole number would jump to the front. The cast is needed because Object.keys is typed as
 * string[].
 */
export const CATEGORY_IDS = Object.keys(CATEGORY_META) as readonly CategoryId[];

/**
 * Compares the exact text, so other letter case and the empty string are refused. Object.hasOwn
 * leaves out what objects inherit: with the "in" operator, "constructor" would pass as a chapter.
 * placeOfAddress relies on this for text from the address, and on the narrowed type to call
 * chapterView.
 */
export const isCategoryId = (text: string): text is CategoryId => Object.hasOwn(CATEGORY_META, text);

/** Every table that the guide draws, and the further ids under which features name it. */
const TABLE_ALIASES = {
  GUILD_RANKS: [],
  GUILD_HEARTH_BOONS: [],
  GUILD_ENDEAVOR_TEMPLATES: [],
  PROXIMITY_SHELVES: [],
  ONBOARDING_STEPS: [],
  CONTROLS_REFERENCE: [],
  SUPPORTED_LOCALES: [],
  SHORE_ENTRY_POINTS: [],
  RESOURCE_CHART: [],
  REGION_PROGRESSION: ["WORLD_REGIONS_SUMMARY"],
  BOAT_SPECS: [],
  SPECIALIZATION_DEFINITIONS: ["TEAM_SYNERGY_TIERS"],
  RPG_ATTRIBUTES_AND_XP: [],
  BUILDING_HIERARCHY: [
    "BASE_PROPS_COSTS",
    "BUILDING_UPGRADES_MATRIX",
    "ENTERABLE_CRAFTING_BUILDINGS",
    "WAYGATE_TIERS",
  ],
  CHART_HOUSE_COSTS: ["CHART_HOUSE_PRICE", "CHART_HOUSE_UPGRADE_PRICE"],
  INTERIOR_MACHINES: [],
  CRAFT_RECIPES: ["CREATOR_BLUEPRINTS"],
  REGIONAL_FITTINGS: [],
  CROP_CATALOG: [],
  PLOT_UPGRADE_SPECS: [],
  BARN_RECIPES: ["SILO_AND_BARN_TIERS", "CRITTER_DEFENSE_MATRIX"],
  ITEM_CATALOG: ["FAIR_VALUE_PRICE_BANDS", "PACK_UPGRADE_TIERS"],
  SCROLL_CATALOG: [],
  MAKER_CREDIT_TITLES: [],
  CITY_ERAS: ["CIVIC_PROJECTS"],
  OBSERVATORY_WORKLOADS: ["STUDIO_PERMITTED_TARGETS"],
  SOCIAL_AND_REFERRAL_RULES: [],
  HOUSE_REST_TIERS: ["CABINET_STORAGE_TIERS", "SANCTUARY_RATES"],
  CHARACTER_CUSTOMIZATION: [],
  TUNNEL_MAZE_CATALOG: [],
  TUNNEL_CRITTER_ECOLOGY: [],
  QUEST_DEFINITIONS: [],
} as const;

/**
 * Turns the lists around, once on loading, so that each id and each alias leads to its table.
 * CITY_ERAS gives two pairs, CITY_ERAS to itself and CIVIC_PROJECTS to CITY_ERAS; flatMap removes
 * one level of nesting and leaves the pairs whole. An alias entered under two tables would go to
 * the later one without an error. A Map has no inherited entries to find, so "constructor" yields
 * undefined.
 */
const CANONICAL_IDS: ReadonlyMap<string, string> = new Map(
  Object.entries(TABLE_ALIASES).flatMap(([id, aliases]) => [id, ...aliases].map((raw) => [raw, id] as const)),
);

/** The table behind an id; nothing for an id that the guide does not draw. */
export const canonicalTableId = (rawId: string): string | undefined => CANONICAL_IDS.get(rawId);
