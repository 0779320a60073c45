/*
 * Builds translated sentences from the guild content, without state or requests of its own. The
 * notes on rank and house look up the step after the current one and end early with a closing
 * sentence if there is none; those on endeavors and boons describe the entry they are given. Rank
 * and house share the hint about Waygates, and each adds it under its own condition. Parts that
 * don't apply are `false` and are filtered out before the rest is joined.
 */
import { nextUpgrade, upgradeCostItems } from "@brindova/content/buildings/upgrades";
import {
  type GUILD_ENDEAVOR_TEMPLATES,
  type GUILD_HEARTH_BOONS,
  GUILD_RANKS,
  WAYGATES_FROM_TIER,
} from "@brindova/content/guilds";
import type { GuildStationData } from "@brindova/protocol/rest/guilds";
import { WHAT_COUNTS } from "@brindova/rules/play/guild-stations";
import { amountOf, type Translate } from "../../../i18n";
import { nameOfItem } from "../../../i18n/item-names";
import { told } from "../../../i18n/told";

/** What stands beside the choices of the Charter Desk: what each costs and brings, and what is missing. */

type Endeavor = (typeof GUILD_ENDEAVOR_TEMPLATES)[number];
/**
 * A union told apart by `id`, so that each case in `noteOnBoon` may read the fields of its own
 * boon.
 */
type Boon = (typeof GUILD_HEARTH_BOONS)[number];

export function noteOnRank(t: Translate, rank: number, renown: number, houseTier = 1): string {
  // Ranks count from 1 and the array from 0, so the current rank is the index of the next one:
  // rank 1 finds the second entry, and the highest rank finds nothing.
  const next = GUILD_RANKS[rank];
  if (!next) return t("guild.rankHighest", {}, "Your guild has the highest rank.");
  const { title, contributors, memberCap, boonSlots, depotBins, waygates } = next;
  const needs = t(
    "guild.rankNeeds",
    { title, renown, needed: next.renown, contributors },
    "{{title}} needs {{needed}} Renown (now {{renown}}) and {{contributors}} contributors.",
  );
  const gives = t(
    "guild.rankGives",
    { memberCap, boonSlots, depotBins, waygates },
    "Then: {{memberCap}} members, {{boonSlots}} boons at once, {{depotBins}} supply bins, {{waygates}} Waygate links.",
  );
  // The hint appears when the next rank grants links that the house is still too low for. Whoever
  // leaves out `houseTier` is treated as having a house of tier 1.
  return [needs, gives, waygates > 0 && houseTier < WAYGATES_FROM_TIER && noteOnWaygates(t)]
    .filter(Boolean)
    .join(" ");
}

/** Neither a rank nor a tier alone opens them. */
function noteOnWaygates(t: Translate): string {
  // Takes the first match, so the table has to stand in rising order for this to be the lowest
  // rank with links. The 0 below would show only if no rank granted any.
  const first = GUILD_RANKS.find(({ waygates }) => waygates > 0);
  return t(
    "guild.waygatesNeed",
    { tier: WAYGATES_FROM_TIER, rank: first?.rank ?? 0 },
    "Waygate links need a Chapterhouse of tier {{tier}} and charter rank {{rank}}.",
  );
}

/** The depot gives what it has. */
export function noteOnHouse(
  t: Translate,
  locale: string,
  tier: number,
  depot: GuildStationData["depot"]["bins"],
): string {
  const next = nextUpgrade("GUILD_CHAPTERHOUSE", tier);
  if (!next) return t("guild.houseHighest", {}, "The Chapterhouse has its last tier.");
  const materials = Object.entries(upgradeCostItems(next)).map(([itemId, needed]) => {
    // An item without a bin counts as 0, and a surplus is cut to what is needed: 500 stored of 120
    // reads 120/120.
    const stored = depot.find((bin) => bin.itemId === itemId)?.quantity ?? 0;
    return amountOf(locale, `${Math.min(stored, needed)}/${needed}`, nameOfItem(t, itemId));
  });
  const needs = t(
    "guild.houseNeeds",
    { materials: materials.join(", ") },
    "In the Depot: {{materials}}. You bring what is missing.",
  );
  const brings = `${told(locale, next.name)}: ${told(locale, next.benefit)}.`;
  // Compares the tier to come, not the present one: at tier 2 the next is 3, which brings Waygates
  // into view, and the hint says that a charter rank is needed too.
  return [brings, next.tier === WAYGATES_FROM_TIER && noteOnWaygates(t), needs].filter(Boolean).join(" ");
}

export function noteOnEndeavor(
  t: Translate,
  locale: string,
  { id, targetUnits, renown, seals }: Endeavor,
): string {
  // The plus sign is part of the amount that is handed over, which gives "+100 Renown".
  const earned = [
    amountOf(locale, `+${renown}`, t("guild.renown", {}, "Renown")),
    amountOf(locale, `+${seals}`, t("guild.seal", {}, "Seal")),
  ];
  const target = t("guild.endeavorTarget", { count: targetUnits }, "Bring together {{count}}");
  return [`${target} (${told(locale, WHAT_COUNTS[id])})`, ...earned].join(" · ");
}

export function noteOnBoon(t: Translate, boon: Boon): string {
  // There is no default: under strict null checks a new boon without a case fails to compile,
  // because the function must return a string.
  switch (boon.id) {
    case "tailwind":
      return t(
        "guild.boonEffect.tailwind",
        { speed: more(boon.skiffSpeed), stamina: less(boon.travelStamina) },
        "Skiffs sail {{speed}}% faster, and the way takes {{stamina}}% less stamina.",
      );
    case "kiln":
      return t(
        "guild.boonEffect.kiln",
        { stamina: less(boon.workStamina), credit: boon.makerCredit },
        "Work takes {{stamina}}% less stamina, and earns {{credit}} more Maker Credit.",
      );
    // `bonusYieldChance` is a plain share, so 0.1 becomes 10, while `awareness` is a factor around
    // 1, so 1.15 becomes 15. Mixing up the two conversions would give -90 for that chance.
    case "lantern":
      return t(
        "guild.boonEffect.lantern",
        { awareness: more(boon.awareness), chance: Math.round(boon.bonusYieldChance * 100) },
        "You notice things from {{awareness}}% farther away, and gather one more in {{chance}}% of all cases.",
      );
    case "hearth":
      return t(
        "guild.boonEffect.hearth",
        { food: more(boon.foodRestoration), xp: more(boon.apprenticeXp) },
        "Food restores {{food}}% more, and crafting earns {{xp}}% more XP.",
      );
  }
}

/**
 * 1.1 becomes 10. The rounding also removes what floating point leaves over, here
 * 10.000000000000009.
 */
const more = (factor: number) => Math.round((factor - 1) * 100);
/**
 * The mirror image for factors below 1: 0.9 becomes 10. A factor above 1 would come out negative.
 */
const less = (factor: number) => Math.round((1 - factor) * 100);
