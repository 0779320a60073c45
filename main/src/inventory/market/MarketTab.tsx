/*
 * Builds the market view with its three sections: exchange, player market and work orders. The
 * player's bag, house and knowledge come from the goods context, while market data and handlers
 * come as props and are passed on to the sections. State here is the open section and the wished
 * place of delivery; the search lives in a hook that is told the section and whether play is
 * online. Stacks to sell and the destination are worked out once, so the exchange and the player
 * market work from the same values.
 */
import { SEARCH_QUERY_MAX_LENGTH } from "@brindova/content/item-search";
import type { CharacterStatsView } from "@brindova/content/stats/record";
import { NPC_MARKET_ITEM_IDS } from "@brindova/content/stats/trader";
import { useState } from "react";
import { type I18nContext, useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { PickField } from "../../ui/choices";
import { HudButton } from "../../ui/HudButton";
import { StatusLine } from "../../ui/StatusLine";
import { TabPanel, Tabs } from "../../ui/Tabs";
import { type Destination, type MarketGroup, useGoods } from "../goods";
import { Exchange } from "./Exchange";
import { PlayerMarket } from "./PlayerMarket";
import { sellableStacks } from "./sellable";
import { type MarketSearch, type MarketSection, useMarketSearch } from "./useMarketSearch";
import { WorkOrders } from "./WorkOrders";
import "./market.css";

/**
 * The whole set of props is spread into each section, so a handler added to MarketGroup reaches
 * them without being named in MarketTab.
 */
export interface MarketTabProps extends MarketGroup {
  stats: CharacterStatsView;
}

/** Trade: with the exchange, with other players, and for work done to order. */
export function MarketTab(props: MarketTabProps) {
  const { stats, marketListings = [], workOrders = [] } = props;
  const { bag, carryUsed, carryCapacity, houseStorage, hasBuiltHouse = false, ...player } = useGoods();
  const { knowledge, onlineMode = false } = player;
  const { t, locale } = useI18n();
  const [section, setSection] = useState<MarketSection>("npc");
  const [wish, setWish] = useState<Destination>("bag");
  const search = useMarketSearch(section, onlineMode);
  // The wish is kept apart from what holds: without a built house everything goes to the bag, even
  // if the cabinet was picked before.
  const destination = hasBuiltHouse ? wish : "bag";
  // The cabinet is passed only with a built house, so its stacks are not offered for sale without
  // one.
  const stacks = sellableStacks(
    bag,
    hasBuiltHouse ? houseStorage : undefined,
    stats.attributes.per,
    knowledge,
    props.storeTier,
  );
  // Ranking works on item ids, so repeated ids are removed first. Listings A1, B1, A2 give the ids
  // A and B; ranked as B, A they unfold to B1, A1, A2. Without the set, an id ranked twice would
  // show its listings twice.
  const ranked = search.rank([...new Set<string>(marketListings.map(({ itemId }) => itemId))]);
  // Until a search has been made, listings keep the order in which they came, not grouped by item.
  const listings = search.searched
    ? ranked.flatMap((itemId) => marketListings.filter((listing) => listing.itemId === itemId))
    : marketListings;
  const goods = search.rank(NPC_MARKET_ITEM_IDS);
  // The counts in the labels are of everything on offer, not of what a search found.
  const tabs: { id: MarketSection; label: string }[] = [
    { id: "npc", label: t("market.exchange", {}, "Coastal Exchange") },
    { id: "board", label: `${t("market.playerMarket", {}, "Player Market")} (${marketListings.length})` },
    { id: "orders", label: `${t("market.workOrders", {}, "Work Orders")} (${workOrders.length})` },
  ];
  const destinations = [
    { id: "bag", label: t("market.toPack", { load: `${carryUsed}/${carryCapacity}` }, "Pack ({{load}})") },
    ...(hasBuiltHouse ? [{ id: "storage", label: t("mail.cabinet", {}, "Cabinet") }] : []),
  ];
  // Work orders have no search, and the player market has one only online.
  const hasSearch = section === "npc" || (section === "board" && onlineMode);
  return (
    <div className="market-view">
      <div className="market-top">
        <Tabs
          tabs={tabs}
          active={section}
          prefix="market"
          label={t("market.sections", {}, "Coastal Economy sections")}
          select={(next) => {
            // One search serves two sections, so moving to another clears it. Pressing the tab
            // that is already open keeps it.
            if (next !== section) search.clear();
            setSection(next);
          }}
        />
        <p
          className="tag market-barter"
          title={t(
            "market.barterHelp",
            {},
            "Perception boosts sell prices; Maker Credit reflects trusted community crafting",
          )}
        >
          {barterText({ t, locale }, props, hasBuiltHouse)}
        </p>
        <PickField
          label={t("market.deliverTo", {}, "Deliver to:")}
          options={destinations}
          picked={destination}
          pick={(id) => setWish(id as Destination)}
        />
        {hasSearch && (
          <SearchRow
            search={search}
            label={
              section === "npc"
                ? t("market.searchExchange", {}, "Search the Exchange")
                : t("market.searchListings", {}, "Search player listings")
            }
            found={section === "npc" ? goods.length : listings.length}
          />
        )}
      </div>
      <TabPanel prefix="market" id="npc" active={section}>
        <Exchange {...props} search={search.id} goods={goods} stacks={stacks} destination={destination} />
      </TabPanel>
      <TabPanel prefix="market" id="board" active={section}>
        <PlayerMarket
          {...props}
          search={search.id}
          listings={listings}
          stacks={stacks}
          destination={destination}
        />
      </TabPanel>
      <TabPanel prefix="market" id="orders" active={section}>
        <WorkOrders {...props} workOrders={workOrders} coins={stats.coins} />
      </TabPanel>
    </div>
  );
}

function barterText(
  { t, locale }: Pick<I18nContext, "t" | "locale">,
  { stats, stewardship }: MarketTabProps,
  hasBuiltHouse: boolean,
): string {
  // Without stewardship this stays undefined and is filtered out below, along with its separator.
  const credit =
    stewardship &&
    t(
      "market.credit",
      { credit: stewardship.makerCredit, title: told(locale, stewardship.makerTitle) },
      "Maker Credit {{credit}} ({{title}})",
    );
  const barter = t(
    "market.barter",
    {
      perception: `${t("pack.attribute.per", {}, "PER")} ${stats.attributes.per}`,
      percent: stats.barterBonusPct,
    },
    "{{perception}} (+{{percent}}% Barter)",
  );
  // With perception 7, a bonus of 14, no stewardship and a house, the English text is "PER 7 (+14%
  // Barter) · Home Storage Linked".
  return [barter, credit, hasBuiltHouse && t("market.linked", {}, "Home Storage Linked")]
    .filter(Boolean)
    .join(" · ");
}

/**
 * The number found means items on the exchange but single listings on the player market, and it is
 * shown only once a search has been made.
 */
function SearchRow({ search, label, found }: { search: MarketSearch; label: string; found: number }) {
  const { t } = useI18n();
  return (
    <form
      className="market-search field"
      onSubmit={(event) => {
        // Enter in the field submits the form. Without this the browser would send it and load the
        // page anew, losing the view's state.
        event.preventDefault();
        search.submit();
      }}
    >
      <input
        type="search"
        aria-label={label}
        maxLength={SEARCH_QUERY_MAX_LENGTH}
        placeholder={t("market.searchHint", {}, "An item name or what you need it for")}
        value={search.text}
        onChange={(event) => search.type(event.target.value)}
      />
      <HudButton disabled={!search.text.trim()} onPress={search.submit}>
        {t("market.search", {}, "Search")}
      </HudButton>
      {search.searched && <HudButton onPress={search.clear}>{t("market.clear", {}, "Clear")}</HudButton>}
      <StatusLine>
        {search.searched &&
          t("market.found", { count: found }, found === 1 ? "{{count}} match" : "{{count}} matches")}
      </StatusLine>
    </form>
  );
}
