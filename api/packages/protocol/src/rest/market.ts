import { SEARCH_QUERY_MAX_LENGTH } from "@brindova/content/item-search";
import { closed, type Of, oneOf, text } from "../schema";

/** Looks among the goods of the exchange, or of other players. */
export const MarketSearchBody = closed({
  query: text(1, SEARCH_QUERY_MAX_LENGTH),
  scope: oneOf(["exchange", "listings"]),
});

export type MarketSearch = Of<typeof MarketSearchBody>;
