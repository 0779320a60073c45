/*
 * Shows the offers of players beside the forms for making one's own, laid out by Sides. Both
 * halves depend on being online: without that each side holds a line of text instead of its list
 * or forms. The offers come in already chosen and ordered, and a row turns each into a cancel or a
 * buy action, depending on whether the seller is the player. The forms only gather what is to be
 * sold and pass it to the handlers in the props.
 */
import { NOT_FOR_RESALE } from "@brindova/content/stewardship";
import type { MarketListing } from "@brindova/protocol/worldLists";
import { type Translate, useI18n } from "../../i18n";
import { told } from "../../i18n/told";
import { HudButton } from "../../ui/HudButton";
import { ItemArt } from "../../ui/ItemArt";
import { KeptList } from "../../ui/KeptList";
import { useUntilSeen } from "../../ui/useUntilSeen";
import { GemSettingListingForm } from "../gems/GemSettingListingForm";
import { GemSettingPicture } from "../gems/GemSettingPicture";
import { type Destination, useGoods } from "../goods";
import { ConfiguredCraftListingForm } from "../pieces/ConfiguredCraftListingForm";
import { GoodsRow, TradeRow } from "./GoodsRow";
import { ItemListingForm } from "./ItemListingForm";
import { ConfiguredCraftListingLine, GemSettingListingLine, TermsOfSale } from "./ListingLines";
import type { MarketTabProps } from "./MarketTab";
import { Sides } from "./Sides";
import type { SellableStack } from "./sellable";

interface PlayerMarketProps extends MarketTabProps {
  /** Names their order. */
  search: string;
  listings: readonly MarketListing[];
  stacks: readonly SellableStack[];
  destination: Destination;
}

/** What players offer each other. */
export function PlayerMarket(props: PlayerMarketProps) {
  const { search, listings } = props;
  const { onlineMode } = useGoods();
  const { t, locale } = useI18n();
  // The list is keyed by the search, so another search mounts a new KeptList and nothing the old
  // one held carries over. Within one search, rows are matched by listing id.
  const offers = onlineMode ? (
    <>
      <small>{told(locale, NOT_FOR_RESALE)}</small>
      <KeptList key={search}>
        {listings.map((listing) => (
          <ListingRow key={listing.id} {...props} listing={listing} />
        ))}
      </KeptList>
      {listings.length === 0 && <p>{emptyText(t, props)}</p>}
    </>
  ) : (
    <p>
      {t(
        "market.signIn",
        {},
        "Sign in via the online shore to list goods for other players or buy live listings across Radiroziz Evez. Coastal Exchange remains active offline above.",
      )}
    </p>
  );
  return (
    <Sides
      sides={[
        {
          title: t("market.playerListings", {}, "Player Market Listings"),
          label: t("market.listings", {}, "Player Market listings"),
          content: offers,
        },
        {
          title: t("market.postItem", {}, "Post Item for Sale"),
          label: t("market.postNew", {}, "Post new player listing"),
          content: <SaleForms {...props} />,
        },
      ]}
    />
  );
}

function SaleForms(props: PlayerMarketProps) {
  // Gem settings and crafts may be absent from the props. The empty defaults let the count below
  // and the forms work without further checks.
  const { stacks, stewardship, gemSettings = [], configuredCrafts = [] } = props;
  const { onlineMode, ...goods } = useGoods();
  const pending = useUntilSeen(goods.pending);
  const { t } = useI18n();
  const { onMarketList, onListGemSetting, onConfiguredCraftOp } = props;
  // Being online is not enough: without a handler for listing there is nothing to send an item to.
  // The check also narrows onMarketList to a function for the item form further down.
  if (!onlineMode || !onMarketList) {
    return (
      <p>
        {t("market.onlineOnly", {}, "Player-to-player market listings require an online account session.")}
      </p>
    );
  }
  // One thing of any kind is enough to go on. With no stacks, one gem setting and no crafts the
  // sum is 1, and the forms are shown.
  if (stacks.length + gemSettings.length + configuredCrafts.length === 0) {
    return (
      <p>
        {t(
          "market.nothingToList",
          {},
          "Carry an item in your Pack or store it in your House Cabinet to list it for sale.",
        )}
      </p>
    );
  }
  // The gem and craft forms each need their own handler and are left out without it. The item form
  // is there in either case, and is given the gem settings and crafts as well as the stacks.
  return (
    <div className="market-forms">
      {onListGemSetting && (
        <GemSettingListingForm
          gemSettings={gemSettings}
          pending={pending}
          onListGemSetting={onListGemSetting}
        />
      )}
      {onConfiguredCraftOp && (
        <ConfiguredCraftListingForm
          configuredCrafts={configuredCrafts}
          pending={pending}
          onListConfiguredCraft={(craftId, unitPrice) =>
            onConfiguredCraftOp({ kind: "list", craftId, unitPrice })
          }
        />
      )}
      <ItemListingForm
        stacks={stacks}
        pieces={{ gemSettings, configuredCrafts }}
        pending={pending}
        boundCounts={stewardship?.boundCounts ?? {}}
        onList={onMarketList}
      />
    </div>
  );
}

/**
 * Called only when no row is shown, and tells two cases apart. With 12 offers in marketListings
 * and none left in listings, nothing matched; with no offers at all, the text invites the player
 * to post one.
 */
function emptyText(t: Translate, { marketListings = [] }: PlayerMarketProps): string {
  return marketListings.length > 0
    ? t("market.noMatch", {}, "No matching player listings.")
    : t(
        "market.noListings",
        {},
        "No active player listings yet. Post an item on the right to start trading with neighbours across the coast.",
      );
}

function ListingRow(props: PlayerMarketProps & { listing: MarketListing }) {
  const { listing, stats, destination } = props;
  const { youId, pending, knowledge } = useGoods();
  const { t } = useI18n();
  const { id, itemId, qty, unitPrice, sellerId, sellerName, gemSetting, configuredCraft } = listing;
  // The sum for the whole listing, since it is bought as one. A unit price of 30 and a quantity of
  // 4 give 120, which is shown in the row and on the button; with 119 coins the button is
  // disabled, with 120 it is not.
  const total = unitPrice * qty;
  const isOwn = sellerId === youId;
  const action = isOwn ? (
    <HudButton pending={pending} onPress={() => props.onMarketCancel?.(id)}>
      {t("market.cancelListing", {}, "Cancel Listing")}
    </HudButton>
  ) : (
    <HudButton
      pending={pending}
      disabled={stats.coins < total}
      onPress={() => props.onMarketBuyListing?.(id, destination)}
    >
      {t("market.buyFor", { price: total }, "Buy ({{price}})")}
    </HudButton>
  );
  const sellerLabel = isOwn ? t("guild.you", {}, "You") : sellerName;
  const price = (
    <small className="price">{t("market.total", { price: total }, "Total {{price}} Crowns")}</small>
  );
  // A gem setting or a configured craft gets a row with its own line of details, while other goods
  // fall through to GoodsRow below, which also takes the quantity. The actions and the total price
  // are the same in both.
  if (gemSetting || configuredCraft) {
    const picture = gemSetting ? (
      <GemSettingPicture {...gemSetting} size={36} />
    ) : (
      <ItemArt itemId={itemId} size={36} />
    );
    return (
      <TradeRow picture={picture} actions={action}>
        {gemSetting && (
          <GemSettingListingLine setting={gemSetting} sellerLabel={sellerLabel} unitPrice={unitPrice} />
        )}
        {configuredCraft && (
          <ConfiguredCraftListingLine
            craft={configuredCraft}
            sellerLabel={sellerLabel}
            unitPrice={unitPrice}
          />
        )}
        {price}
      </TradeRow>
    );
  }
  return (
    <GoodsRow itemId={itemId} qty={qty} knowledge={knowledge} actions={action}>
      <small>
        <TermsOfSale sellerLabel={sellerLabel} unitPrice={unitPrice} />
      </small>
      {price}
    </GoodsRow>
  );
}
