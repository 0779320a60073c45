import type { MarketListing } from "@brindova/protocol/worldLists";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";
import type { Destination } from "../InventoryScreen/props";
import { GoodsRow } from "./GoodsRow";
import { ItemListingForm } from "./ItemListingForm";
import type { MarketTabProps } from "./MarketTab";
import type { SellableStack } from "./sellable";

interface PlayerMarketProps extends MarketTabProps {
  listings: readonly MarketListing[];
  stacks: readonly SellableStack[];
  destination: Destination;
  isSearch: boolean;
}

/** What players offer each other. */
export function PlayerMarket(props: PlayerMarketProps) {
  const { listings, stacks, onlineMode, onMarketList, stewardship, pending } = props;
  const { t } = useI18n();
  return (
    <>
      <section aria-label="Player Market listings">
        <h3>{t("market.playerListings", {}, "Player Market Listings")}</h3>
        {onlineMode ? (
          <ul>
            {listings.length === 0 && <li>{emptyText(props)}</li>}
            {listings.map((listing) => (
              <ListingRow key={listing.id} {...props} listing={listing} />
            ))}
          </ul>
        ) : (
          <p>
            Sign in via the online shore to list goods for other players or buy live listings across Radiroziz
            Evez. Coastal Exchange remains active offline above.
          </p>
        )}
      </section>
      <section aria-label="Post new player listing">
        <h3>Post Item for Sale</h3>
        {!onlineMode || !onMarketList ? (
          <p>Player-to-player market listings require an online account session.</p>
        ) : stacks.length === 0 ? (
          <p>Carry an item in your Pack or store it in your House Cabinet to list it for sale.</p>
        ) : (
          <ItemListingForm
            {...{ stacks, pending }}
            boundCounts={stewardship?.boundCounts ?? {}}
            onList={onMarketList}
          />
        )}
      </section>
    </>
  );
}

function emptyText({ isSearch }: PlayerMarketProps): string {
  return isSearch
    ? "No matching player listings."
    : "No active player listings yet. Post an item on the right to start trading with neighbours across the coast.";
}

function ListingRow(props: PlayerMarketProps & { listing: MarketListing }) {
  const { listing, youId, stats, pending, knowledge, destination } = props;
  const { id, itemId, qty, unitPrice, sellerId, sellerName } = listing;
  const total = unitPrice * qty;
  const isOwn = sellerId === youId;
  const action = isOwn ? (
    <HudButton pending={pending} onPress={() => props.onMarketCancel?.(id)}>
      Cancel Listing
    </HudButton>
  ) : (
    <HudButton
      pending={pending}
      disabled={stats.coins < total}
      onPress={() => props.onMarketBuyListing?.(id, destination)}
    >
      Buy ({total})
    </HudButton>
  );
  return (
    <GoodsRow itemId={itemId} qty={qty} knowledge={knowledge} actions={action}>
      <small>
        Seller: {isOwn ? "You" : sellerName} · {unitPrice} Crowns/ea
      </small>
      <small className="price">Total {total} Crowns</small>
    </GoodsRow>
  );
}
