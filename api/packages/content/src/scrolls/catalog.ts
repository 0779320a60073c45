/*
 * Holds the scrolls players can learn and derives from one hand-written table the views other code
 * reads. Each row states only what is its own, and `scrollDefinition` adds the defaults, which
 * differ between charts and the rest. The finished definitions are looked up by id, and the
 * catalog list, the ids sold at the exchange and the scroll of each milestone are all drawn from
 * them. Everything is computed once while the module loads, from top to bottom, so a constant has
 * to stand above those that read it.
 */
import { SCROLL_IDS, type ScrollId } from "../items/ids";
import { deepFreeze, table, tableOf } from "../table";
import type { ScribeCost, ScrollDefinition, ScrollFamily, ScrollMilestone } from "./types";

/** The colours of a scroll's picture. */
interface FamilyStyle {
  /**
   * The family's name as a single capitalised word.
   */
  label: string;
  /**
   * The three colours are hex strings with their leading #. In each of the four families they
   * darken from ribbon to seal to ink, so a new family should keep that order to match.
   */
  ribbonHex: string;
  sealHex: string;
  inkHex: string;
}

/**
 * Passes the rows through a typed parameter, so that a missing family or a missing colour is a
 * compile error and not an undefined style at run time.
 */
const styles = (rows: Record<ScrollFamily, FamilyStyle>) => table(rows);

// biome-ignore format: a family a line
export const SCROLL_FAMILY_STYLES = styles({
  recipe:  { label: "Recipe",  ribbonHex: "#c88a32", sealHex: "#a8671a", inkHex: "#5c3409" },
  formula: { label: "Formula", ribbonHex: "#588f54", sealHex: "#3f723c", inkHex: "#1f421d" },
  skill:   { label: "Skill",   ribbonHex: "#247e7e", sealHex: "#195f63", inkHex: "#0d3b3e" },
  chart:   { label: "Chart",   ribbonHex: "#3a558c", sealHex: "#283d6b", inkHex: "#172546" },
});

/**
 * The cost of every scroll that is not a chart. These definitions all point to this one object and
 * hold no copies, so it has to stay unchanged: an edit made through one scroll would show in all
 * the others. A scroll that needs a price of its own needs an object of its own.
 */
export const SCRIBE_COST: ScribeCost = deepFreeze({
  materials: [
    { itemId: "COASTAL_FIBER", quantity: 2 },
    { itemId: "VUDADOROV", quantity: 1 },
    { itemId: "VUROZORE", quantity: 1 },
  ],
  staminaCost: 8,
  xpReward: 24,
});

/** Of a chart. */
export const SCRIBE_COST_ADVANCED: ScribeCost = deepFreeze({
  materials: [
    { itemId: "COASTAL_FIBER", quantity: 3 },
    { itemId: "VUDADOROV", quantity: 2 },
    { itemId: "VUROZORE", quantity: 2 },
    { itemId: "SHORESTONE", quantity: 1 },
  ],
  staminaCost: 14,
  xpReward: 42,
});

/** A row leaves out what all scrolls of its kind share; `scrollDefinition` fills it in. */
type ScrollRow = Omit<
  ScrollDefinition,
  "id" | "buyPrice" | "referencePrice" | "exchangeSold" | "sourceHint" | "scribeCost"
> & { buyPrice?: number; sourceHint?: string };

/**
 * The type asks for a row for every id, so a new scroll does not compile until it is described
 * here. Sell prices are typed in, not computed: they are half the buy price, with 135 giving 68
 * and 125 giving 62. The percentages in `effectSummary` are plain text too, so a change to
 * `skillBonus` has to be made in both places: 0.12 there is "+12%" here. A `milestoneKey` may
 * stand in one row only, because the lookup by milestone keeps just the last scroll for a key.
 */
const SCROLLS: Record<ScrollId, ScrollRow> = {
  SCROLL_RECIPE_CARPENTER_MALLET: {
    name: "Scroll: Oak Mallet Pattern",
    family: "recipe",
    rarity: "common",
    minLevel: 5,
    buyPrice: 120,
    sellPrice: 60,
    unlocksCraftRecipeId: "craft-oak-mallet",
    effectSummary: "Unlocks Oak Mallet recipe at Workshop Workbench (+30% build speed).",
    lore: "Drawn by a joiner who broke three pine heads in one winter and never a fourth.",
  },
  SCROLL_RECIPE_OILSKIN_LANTERN: {
    name: "Scroll: Wayfarer Lantern Pattern",
    family: "recipe",
    rarity: "uncommon",
    minLevel: 7,
    buyPrice: 160,
    sellPrice: 80,
    unlocksCraftRecipeId: "craft-wayfarer-lantern",
    effectSummary: "Unlocks Wayfarer Lantern recipe at Workshop Loom.",
    lore: "A night walker’s notes: oil the cloth twice, trim the wick once, and keep to the lee side.",
  },
  SCROLL_RECIPE_SEASTEEL_PICK: {
    name: "Scroll: Seasteel Pick Pattern",
    family: "recipe",
    rarity: "uncommon",
    minLevel: 10,
    buyPrice: 240,
    sellPrice: 120,
    unlocksCraftRecipeId: "craft-seasteel-pick",
    effectSummary: "Unlocks Seasteel Pick recipe at Blacksmith Forge (+45% quarry chipping speed).",
    lore: "The smith quenched the first one in the harbour at low tide. It still holds its edge.",
  },
  SCROLL_RECIPE_PRISM_SPYGLASS: {
    name: "Scroll: Prism Spyglass Optics",
    family: "recipe",
    rarity: "rare",
    minLevel: 14,
    buyPrice: 320,
    sellPrice: 160,
    unlocksCraftRecipeId: "craft-prism-spyglass",
    effectSummary:
      "Unlocks Prism Spyglass recipe at Blacksmith Optics Bench (+30% sea-glass gathering speed).",
    lore: "Four lenses and a ring of brass. The margin says: clean it before you blame the weather.",
  },
  SCROLL_FORMULA_KELP_MULCH: {
    name: "Scroll: Rich Kelp Mulch Formula",
    family: "formula",
    rarity: "common",
    minLevel: 4,
    buyPrice: 90,
    sellPrice: 45,
    unlocksBarnRecipeId: "barn-bulk-kelp-fertilizer",
    effectSummary: "Unlocks Bulk Kelp Mulch formula at the Farm Barn (yields 5x Soil Fertilizer per batch).",
    lore: "What the tide leaves at your door is free. This sheet says how long to let it rot.",
  },
  SCROLL_FORMULA_HARBOR_CHOWDER: {
    name: "Scroll: Harbor Chowder Recipe",
    family: "formula",
    rarity: "common",
    minLevel: 6,
    buyPrice: 140,
    sellPrice: 70,
    unlocksBarnRecipeId: "barn-harbor-chowder",
    effectSummary: "Unlocks Harbor Chowder recipe at Farm Barn (+28 HP, +48 Stamina, +15% vigor for 60s).",
    lore: "Every boat had a pot of its own and swore by it. This one won the argument.",
  },
  SCROLL_FORMULA_PEPPER_TONIC: {
    name: "Scroll: Cinder Tonic Formula",
    family: "formula",
    rarity: "uncommon",
    minLevel: 10,
    buyPrice: 200,
    sellPrice: 100,
    unlocksBarnRecipeId: "barn-cinder-tonic",
    effectSummary: "Unlocks Cinder Tonic formula at Farm Barn (+12 HP, +65 Stamina, +22% vigor for 75s).",
    lore: "Meant for cold hands on the night watch. One flask is plenty.",
  },
  SCROLL_FORMULA_STARBLOOM_TART: {
    name: "Scroll: Starbloom Tart Formula",
    family: "formula",
    rarity: "rare",
    minLevel: 14,
    buyPrice: 280,
    sellPrice: 140,
    unlocksBarnRecipeId: "barn-starbloom-tart",
    effectSummary: "Unlocks Starbloom Tart formula at Farm Barn (+50 HP, +80 Stamina, +25% vigor for 90s).",
    lore: "Baked on the last evening of the harvest, and eaten before it is cool.",
  },
  SCROLL_SKILL_CLEAN_FELLING: {
    name: "Scroll: Clean Felling Technique",
    family: "skill",
    rarity: "common",
    minLevel: 1,
    buyPrice: 110,
    sellPrice: 55,
    skillBonus: { woodChopSpeedBonus: 0.12, woodStaminaReduction: 1 },
    milestoneKey: "FIRST_WORKSHOP_COMPLETE",
    sourceHint: "First Workshop Milestone, Free Play starter, Harbor Exchange, or Scribe",
    effectSummary: "Permanent passive: +12% wood chop speed and -1 stamina per wood chop.",
    lore: "See where the tree leans, cut low, and let its weight do the rest.",
  },
  SCROLL_SKILL_QUARRY_CLEAVING: {
    name: "Scroll: Quarry Cleaving Method",
    family: "skill",
    rarity: "common",
    minLevel: 4,
    buyPrice: 130,
    sellPrice: 65,
    skillBonus: { stoneChipSpeedBonus: 0.12, stoneStaminaReduction: 1 },
    effectSummary: "Permanent passive: +12% stone chip speed and -1 stamina per stone chop.",
    lore: "Stone has a grain, as wood has. Tap, listen, and strike where it sounds hollow.",
  },
  SCROLL_SKILL_TIDAL_SIGHT: {
    name: "Scroll: Tidal Prism Sight",
    family: "skill",
    rarity: "uncommon",
    minLevel: 6,
    buyPrice: 150,
    sellPrice: 75,
    skillBonus: { seaGlassSpeedBonus: 0.15, seaGlassYieldBonus: 1 },
    effectSummary:
      "Permanent passive: +15% sea-glass gather speed and +1 bonus Vudadorov yield on sea-glass veins.",
    lore: "Sea-glass shows itself for one breath, when the wave has gone and the light has not.",
  },
  SCROLL_SKILL_GREEN_THUMB: {
    name: "Scroll: Green Thumb Tending",
    family: "skill",
    rarity: "common",
    minLevel: 5,
    buyPrice: 135,
    sellPrice: 68,
    skillBonus: { cropGrowthSpeedBonus: 0.15 },
    milestoneKey: "FIRST_SILO_COMPLETE",
    sourceHint: "First Silo Milestone, Harbor Exchange, or Studio Drafting Table Scribe",
    effectSummary: "Permanent passive: +15% crop growth speed on planted farm plots.",
    lore: "Written beside a list of seeds: talk to the soil less, and touch it more.",
  },
  SCROLL_SKILL_SEA_LEGS: {
    name: "Scroll: Sea Legs Balance",
    family: "skill",
    rarity: "common",
    minLevel: 3,
    buyPrice: 125,
    sellPrice: 62,
    skillBonus: { moveSpeedBonus: 0.08, outdoorStaminaRegenBonus: 1 },
    milestoneKey: "FIRST_HOUSE_COMPLETE",
    sourceHint: "First House Milestone, Harbor Exchange, or Studio Drafting Table Scribe",
    effectSummary: "Permanent passive: +8% movement speed and +1 outdoor stamina regeneration per second.",
    lore: "An old deckhand’s advice: bend your knees, and let the ground do the moving.",
  },
  SCROLL_SKILL_FAIR_STEWARDSHIP: {
    name: "Scroll: Fair Stewardship Charter",
    family: "skill",
    rarity: "uncommon",
    minLevel: 6,
    buyPrice: 180,
    sellPrice: 90,
    skillBonus: { tradeBonus: 0.04, makerCreditBonus: 0.15 },
    effectSummary: "Permanent passive: +4% trade barter bonus and +15% Maker Credit earned.",
    lore: "Signed by forty-one traders on a wet morning. The first line says: pay what it is worth.",
  },
  SCROLL_CHART_WAKEGLASS: {
    name: "Chart: Wakeglass Joinery Draught",
    family: "chart",
    rarity: "rare",
    minLevel: 12,
    sellPrice: 180,
    skillBonus: { buildSpeedBonus: 0.12, craftXpBonus: 0.1 },
    milestoneKey: "OBSERVATORY_FIRST_COMPLETE",
    sources: [
      { kind: "milestone", label: "Drowned Observatory First Completion" },
      { kind: "personal_route", label: "Lv 12 Wakeglass Optical Demonstration (Optics Bench)" },
      { kind: "academy", label: "City Craft Academy" },
      { kind: "scribe", label: "Artisan Scribe" },
    ],
    effectSummary: "Permanent rare chart: +12% construction/channel speed and +10% crafting & scribing XP.",
    lore: "The Observatory’s own joints, copied by candlelight while the water rose.",
  },
  SCROLL_CHART_DEEP_COAST: {
    name: "Chart: Deep Coast Loadout",
    family: "chart",
    rarity: "rare",
    minLevel: 15,
    sellPrice: 220,
    skillBonus: { maxCarryBonus: 10, buildStaminaReductionRatio: 0.15 },
    milestoneKey: "DEEP_COAST_FIRST_COMPLETE",
    sources: [
      { kind: "milestone", label: "Driftline Labyrinth First Clear" },
      { kind: "personal_route", label: "Lv 15 Deep Coast Route-Kit Demonstration (Workbench)" },
      { kind: "academy", label: "Era V City Craft Academy Archive" },
      { kind: "scribe", label: "Artisan Scribe" },
    ],
    effectSummary: "Permanent rare chart: +10 max carry weight capacity and -15% build stamina exertion.",
    lore: "A packing list for three days below the cliffs. Somebody has struck out the second hat.",
  },
};

/** The labels as an English list: "a", "a or b", "a, b, or c". */
export function joinWithOr(entries: readonly { label: string }[]): string {
  // Only the label is read, so any list of labelled things will do, not just sources of scrolls.
  const labels = entries.map(({ label }) => label);
  // Joining covers all the short cases at once: no entries give an empty string, one gives the
  // bare label, and two get a single "or" without a comma.
  if (labels.length < 3) return labels.join(" or ");
  // At least three labels are left here, so the part before the last is never empty. With A, B, C
  // and D it is "A, B, C", and the result reads "A, B, C, or D".
  return `${labels.slice(0, -1).join(", ")}, or ${labels.at(-1)}`;
}

/**
 * Builds the full definition of one scroll. The defaults come first and the row is spread over
 * them last, so whatever a row states wins: Clean Felling keeps its own hint and its price of 110.
 * A row must leave a field out to get the default, since one set to undefined would overwrite it
 * as well.
 */
function scrollDefinition(id: ScrollId): ScrollDefinition {
  const row = SCROLLS[id];
  // The family alone decides whether the exchange sells a scroll and which scribe cost it has. A
  // row cannot override either, as its type leaves both fields out.
  const isChart = row.family === "chart";
  // A chart states no buy price, so that stays 0 while the reference price is twice the sell
  // price: 2 * 180 = 360 for Wakeglass. Where a buy price is given it is the reference itself, so
  // Green Thumb has 135 and not 2 * 68 = 136.
  return {
    id,
    buyPrice: 0,
    referencePrice: row.buyPrice ?? 2 * row.sellPrice,
    exchangeSold: !isChart,
    sourceHint: row.sources ? joinWithOr(row.sources) : "Harbor Exchange or Studio Drafting Table Scribe",
    scribeCost: isChart ? SCRIBE_COST_ADVANCED : SCRIBE_COST,
    ...row,
  };
}

/**
 * The function reads SCROLLS and both scribe costs. It could be called from further up, but those
 * constants could not yet be read there, so this line has to stay below them.
 */
export const SCROLLS_BY_ID = tableOf(SCROLL_IDS, scrollDefinition);

/**
 * The same definition objects as in the lookup by id, as a list for those who go through all of
 * them.
 */
export const SCROLL_CATALOG: readonly ScrollDefinition[] = Object.freeze(Object.values(SCROLLS_BY_ID));

/**
 * In the order of SCROLL_IDS. As only charts are held back, this is every recipe, formula and
 * skill scroll, and a new one joins by its family alone.
 */
export const EXCHANGE_SOLD_SCROLL_IDS: readonly ScrollId[] = Object.freeze(
  SCROLL_IDS.filter((id) => SCROLLS_BY_ID[id].exchangeSold),
);

/** What reaching a milestone teaches. */
export const MILESTONE_SCROLLS = Object.freeze(
  Object.fromEntries(
    SCROLL_CATALOG.flatMap(({ id, milestoneKey }) => (milestoneKey ? [[milestoneKey, id]] : [])),
  ),
) as Readonly<Record<ScrollMilestone, ScrollId>>;
