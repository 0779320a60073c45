/*
 * Derives two items from each gem in `GEMS`: the loose gem, and a lantern set with it. The
 * lanterns are matched to gems by position, so `GEM_LANTERN_IDS` and `GEM_IDS` must keep the same
 * order; otherwise a lantern id would get another gem's name and price.
 */
import { GEM_IDS, GEM_LANTERN_IDS, GEMS, type GemId, withArticle } from "../gems";
import type { ItemDefinition } from "../items/types";
import { tableOf } from "../table";

function gemItem(id: GemId): ItemDefinition {
  const { name, tier, sellPrice } = GEMS[id];
  return {
    id,
    name,
    category: "material",
    kind: "material",
    rarity: "rare",
    maxStack: 100,
    weight: 1,
    buyPrice: 2 * sellPrice,
    sellPrice,
    summary: `Rare harvest discovery · Gem tier ${tier} of 4. Set into ${withArticle(name)} Lantern at a Weaver’s Loom.`,
    flavor:
      "A small treasure found while tending the coast. Its discovery never replaces the ordinary harvest.",
    stats: [`Gem tier ${tier} of 4`, "Stack: 100 · Weight: 1 per 10 stacked", `Value: ${sellPrice} Crowns`],
  };
}

function gemLantern(id: GemId): ItemDefinition {
  const { name, sellPrice } = GEMS[id];
  // Splits off the first character so that the summary can start with a capital: "an opal" would
  // become "An opal-set lantern."
  const [first, ...rest] = withArticle(name.toLowerCase());
  // The 20 for the lantern is added before doubling. A gem that sells for 50 gives a lantern that
  // sells for 70 and costs 140, not 120.
  return {
    id: `${id}_LANTERN`,
    name: `${name} Lantern`,
    category: "gear",
    kind: "gear",
    rarity: "rare",
    maxStack: 1,
    weight: 1,
    equipSlot: "offhand",
    buyPrice: 2 * (sellPrice + 20),
    sellPrice: sellPrice + 20,
    statBonuses: { per: 2 },
    summary: `${first.toUpperCase()}${rest.join("")}-set lantern. Same +2 PER as a Storm Lantern.`,
    flavor: "A keepsake of a fortunate harvest, fitted into aged brass.",
    stats: ["Off-Hand · +2 PER", "Decorative gemstone setting · Weight: 1"],
  };
}

export const GEM_ITEMS = tableOf(GEM_IDS, gemItem);

/** In the order of the gems. */
export const GEM_LANTERNS = tableOf(GEM_LANTERN_IDS, (id) =>
  gemLantern(GEM_IDS[GEM_LANTERN_IDS.indexOf(id)]),
);
