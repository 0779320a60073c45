/*
 * Renders the item, scroll and maker title tables of the guide. Rows come from the content
 * catalogues when the module loads, apart from the credit steps, which are written out here. The
 * item and scroll tables each keep one piece of state, the chosen filter: a button press sets it,
 * the component renders again, and the rows are narrowed before CardTable gets them. The column
 * functions then turn one row at a time into text or markup, with small helpers for the longer
 * cells.
 */
import { ITEM_CATALOG } from "@brindova/content/items/catalog";
import type { ItemDefinition } from "@brindova/content/items/types";
import { SCROLL_CATALOG, SCROLL_FAMILY_STYLES } from "@brindova/content/scrolls/catalog";
import type { ScrollDefinition, ScrollFamily } from "@brindova/content/scrolls/types";
import { fairValuePriceBand, makerTitleForCredit } from "@brindova/content/stewardship";
import { type CSSProperties, useState } from "react";
import { CardTable, FilterButtons, levelFrom, Tag } from "../../ui/ContentTables";
import { ComingTag } from "./coming";
import { ingredientList } from "./names";

/**
 * The catalogue is an object keyed by id, so it is flattened once here; rows keep the order of its
 * keys. This has to stand above the filters, whose first label reads the length at load.
 */
const ITEMS = Object.values(ITEM_CATALOG);

/**
 * The first element of a pair is compared with an item's category, the second is the button's
 * label. An item whose category is not listed here shows up only under "all". Without "as const"
 * the ids would widen to plain strings and the state below would lose its union type.
 */
const ITEM_FILTERS = [
  ["all", `All (${ITEMS.length})`],
  ["material", "material"],
  ["tool", "tool"],
  ["gear", "gear"],
  ["consumable", "consumable"],
  ["scroll", "scroll"],
] as const;

export function Items() {
  const [category, setCategory] = useState<(typeof ITEM_FILTERS)[number][0]>("all");
  // Inside the Type column "category" is the row's own field and hides the state of the same name,
  // which only the row filter reads.
  return (
    <CardTable
      title="All Items, Tools, Gear, Provisions & Scrolls"
      subtitle={
        <FilterButtons label="Kind of item" filters={ITEM_FILTERS} active={category} choose={setCategory} />
      }
      rows={category === "all" ? ITEMS : ITEMS.filter((item) => item.category === category)}
      columns={[
        [
          "Item",
          ({ id, name }) => (
            <>
              <strong>{name}</strong>
              <ComingTag itemId={id}>Coming</ComingTag>
            </>
          ),
        ],
        [
          "Type",
          ({ category, rarity }) => (
            <span className="one-line">
              {category} · <span className={`tag tag--${rarity}`}>{rarity}</span>
            </span>
          ),
        ],
        ["Weight & Stack", weightAndStack],
        ["Effects & Bonuses", ({ stats }) => stats.join(" · ")],
        ["Fair Market Band", ({ id }) => <MarketBand itemId={id} />],
        ["Description", ({ summary }) => summary],
      ]}
    />
  );
}

function weightAndStack({ weight, equippedWeight, maxStack }: ItemDefinition): string {
  // Compared with undefined rather than tested for truth, so a worn weight of 0 is still printed.
  // An item of weight 1 that has no worn weight and stacks to 100 gives "Wt 1 · Stack 100".
  const worn = equippedWeight === undefined ? "" : ` (Worn: ${equippedWeight})`;
  return `Wt ${weight}${worn} · Stack ${maxStack}`;
}

function MarketBand({ itemId }: { itemId: string }) {
  const { minPrice, maxPrice, recommendedPrice } = fairValuePriceBand(itemId);
  return (
    <>
      {minPrice}–{maxPrice} Crowns <small className="one-line">(rec. {recommendedPrice})</small>
    </>
  );
}

/**
 * Sets the order of the filter buttons. The type rejects an unknown family but does not demand
 * that all are listed, so a new family needs adding here to get a button.
 */
const SCROLL_FAMILIES: readonly ScrollFamily[] = ["recipe", "formula", "skill", "chart"];

/**
 * Each pair is marked "as const" on its own, because map would otherwise yield loose arrays in
 * which id and label share one type.
 */
const SCROLL_FILTERS = [
  ["all", `All (${SCROLL_CATALOG.length})`] as const,
  ...SCROLL_FAMILIES.map((family) => [family, SCROLL_FAMILY_STYLES[family].label] as const),
];

export function Scrolls() {
  const [family, setFamily] = useState<ScrollFamily | "all">("all");
  return (
    <CardTable
      title={`Curated Parchment Scrolls (${SCROLL_CATALOG.length}) — Zero Bag Weight`}
      subtitle={
        <FilterButtons label="Kind of scroll" filters={SCROLL_FILTERS} active={family} choose={setFamily} />
      }
      rows={family === "all" ? SCROLL_CATALOG : SCROLL_CATALOG.filter((scroll) => scroll.family === family)}
      columns={[
        ["Scroll", ({ name }) => <strong>{name}</strong>],
        ["Family", ({ family }) => <Seal family={family} />],
        ["Min Lv", ({ minLevel }) => levelFrom(minLevel)],
        ["Exchange Buy / Sell", exchangePrices],
        ["Deterministic Source", ({ sourceHint }) => sourceHint],
        ["Permanent Unlock / Passive Bonus", ({ effectSummary }) => effectSummary],
        ["Studio Scribe Cost", ({ scribeCost }) => scribing(scribeCost)],
      ]}
    />
  );
}

function Seal({ family }: { family: ScrollFamily }) {
  const { label, ribbonHex, sealHex } = SCROLL_FAMILY_STYLES[family];
  // The cast is needed because CSSProperties does not know custom properties; the two colours
  // reach the stylesheet as variables.
  return (
    <span className="tag content-seal" style={{ "--ribbon": ribbonHex, "--seal": sealHex } as CSSProperties}>
      {label} Seal
    </span>
  );
}

function exchangePrices({ exchangeSold, buyPrice, sellPrice }: ScrollDefinition): string {
  // A scroll that the exchange sells shows both prices, as in "120 / 60 Crowns". For the others
  // the buy price is left out and the sell price stands as the value.
  return exchangeSold ? `${buyPrice} / ${sellPrice} Crowns` : `Not sold (${sellPrice} Cr value)`;
}

function scribing({ materials, staminaCost }: ScrollDefinition["scribeCost"]): string {
  // Scribe costs say "quantity" where ingredientList reads "qty", so the field is renamed first.
  const needed = materials.map(({ itemId, quantity }) => ({ itemId, qty: quantity }));
  return `${ingredientList(needed)} · ${staminaCost} Stam`;
}

/**
 * The number serves twice: it is printed as the requirement and passed to makerTitleForCredit to
 * find the title. So 60 shows "60+ Credit" beside whatever title that function gives for 60, and a
 * change to its thresholds has to be repeated here.
 */
const WAYS_TO_CREDIT = [
  [0, "Beginning your craft — gather, build, and trade fairly"],
  [10, "Fulfilling your first player Work Orders or Market sales"],
  [60, "Steady artisan supply & Civic Supply Contract deliveries"],
  [200, "Long-term stewardship across neighbourhood workshops & cities"],
  [500, "Generational masterwork renown etched into the City Chronicle"],
] as const;

export const MakerTitles = () => (
  <CardTable
    title="Maker Credit & Stewardship Renown Titles"
    subtitle="Permanent reputation earned by honest crafting, fulfilling Work Orders, and supplying Cities"
    rows={WAYS_TO_CREDIT}
    columns={[
      ["Title", ([credit]) => <strong>{makerTitleForCredit(credit)}</strong>],
      ["Maker Credit Required", ([credit]) => <Tag bright>{credit}+ Credit</Tag>],
      ["How It Is Earned", ([, way]) => way],
    ]}
  />
);
