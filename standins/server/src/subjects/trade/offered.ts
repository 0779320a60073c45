import { searchItems } from "@brindova/content/item-search";
import { NPC_MARKET_ITEM_IDS } from "@brindova/content/stats/trader";
import { MarketSearchBody } from "@brindova/protocol/rest/market";
import type { Listing } from "@brindova/rules/play/trade/listings";
import type { WorkOrder } from "@brindova/rules/play/trade/workOrders";
import { withBody } from "../../api/routes";
import { areApart } from "../../world/blocks";
import type { LivePlayer } from "../../world/players";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";

/** What a player is shown of a market that holds more than they can be told of at once. */

const MOST_SHOWN = 64;

/** What the player looked for last: it is shown before all else. */
const wishOf = unsaved((_player: LivePlayer): { itemIds: readonly string[] } => ({ itemIds: [] }));

/** Names and words of their own go with what players offer, and news to whoever offered it. A block ends both. */
export function isOffered({ record: { players } }: World, { record }: LivePlayer, ownerId: string): boolean {
  const owner = players[ownerId];
  return !owner || !areApart(owner, record);
}

export const searchMarket = withBody(MarketSearchBody, ({ world, player }, { query, scope }) => {
  if (scope === "exchange") return { itemIds: searchItems(query, NPC_MARKET_ITEM_IDS) };
  const offered = new Set(world.record.listings.map(({ itemId }) => itemId));
  const itemIds = searchItems(query, [...offered]);
  wishOf(player).itemIds = itemIds;
  return { itemIds };
});

export function listingsFor(world: World, player: LivePlayer): Listing[] {
  const { record, nameOf } = world;
  const offered = record.listings.filter(({ sellerId }) => isOffered(world, player, sellerId));
  const { itemIds } = wishOf(player);
  const rankOf = ({ itemId }: Listing) => {
    const rank = itemIds.indexOf(itemId);
    return rank < 0 ? itemIds.length : rank;
  };
  const listings = shown(offered, ({ sellerId }) => sellerId === player.account.id, rankOf);
  return listings.map(({ parts, ...one }) => ({
    ...one,
    sellerName: nameOf(one.sellerId) ?? one.sellerName,
  }));
}

export function ordersFor(world: World, player: LivePlayer): WorkOrder[] {
  const { record, nameOf } = world;
  const offered = record.workOrders.filter(({ buyerId }) => isOffered(world, player, buyerId));
  const orders = shown(offered, ({ buyerId }) => buyerId === player.account.id);
  return orders.map((one) => ({ ...one, buyerName: nameOf(one.buyerId) ?? one.buyerName }));
}

/** One's own, then those of the lowest rank, in the order in which they came. */
function shown<Thing>(
  things: readonly Thing[],
  isOwn: (thing: Thing) => boolean,
  rankOf: (thing: Thing) => number = () => 0,
): Thing[] {
  if (things.length <= MOST_SHOWN) return [...things];
  const ranked = things.map((thing) => ({ thing, rank: isOwn(thing) ? -1 : rankOf(thing) }));
  const chosen = new Set(
    ranked
      .sort((a, b) => a.rank - b.rank)
      .slice(0, MOST_SHOWN)
      .map(({ thing }) => thing),
  );
  return things.filter((thing) => chosen.has(thing));
}
