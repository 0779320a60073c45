/*
 * Provides the two guide records on trade: selling goods, and ordering work from other players.
 * Each is a complete literal typed as FeatureText, so the compiler checks its fields where they
 * are written, and a misspelt or surplus property fails here and not in a consumer. The two texts
 * share the idea of a bounded price but name different functions for it, one for goods on sale and
 * one for work done on the buyer's own material. Quotations inside the prose use curly marks,
 * which lets them stand in double-quoted strings without escapes.
 */
import type { FeatureText } from "./types";

/**
 * The band is described as half to two and a half times the usual price: an item usually priced at
 * 10 may be listed from 5 to 25, and the field starts at 10. The mailbox text in people.ts relies
 * on the same band for cash on delivery, and on the Craft-Bound mark explained here, so a change
 * to either rule touches both chapters. Maker Credit thresholds are running totals, because credit
 * is never spent: someone at 10 needs 50 more to reach 60, then another 440 to reach 500.
 */
export const MARKET: readonly FeatureText[] = [
  {
    id: "FEAT-0027",
    slug: "stewardship-market-fair-value-bands-craft-bound",
    title: "Anti-Greed Stewardship Economy: Market Store, Fair-Value Price Bands & Craft-Bound Goods",
    delivery_stage: "Complete",
    content_tables: ["FAIR_VALUE_PRICE_BANDS"],
    summary:
      "Sell to the Exchange at fixed prices, or to other players within a fair band. What you buy from a player is for use, not for resale.",
    player_guide:
      "One store stands in the Craft Quarter near the first shore; your own Market Store (16 Wood, 10 Stone, level 6) does the same at home. Crowns are the money here, and you begin with 25. The Coastal Exchange always buys and sells, and pays a little more the better your Perception. Under Player Market, choose a stack, a number and a price. The band runs from half to two and a half times the usual price, and the field starts at that price, so you cannot get it badly wrong. Goods from other players are marked Craft-Bound: use them, eat them, build with them. Search by name or by purpose, such as “carry more”.",
    technical_contract:
      "fairValuePriceBand sets the lowest and highest price of each item; canRelistQuantity keeps bought goods out of resale. npcBuyPrice and npcSellPrice are the Exchange’s side, searchItems the search.",
    requirements: { "REQ-0047": "Prices cannot be driven up by hoarding" },
    done: { "IMP-0047": "Keep every price within its band" },
  },
  {
    id: "FEAT-0028",
    slug: "work-order-board-and-maker-credit",
    title: "Blacksmith & Artisan Work-Order Board & Permanent Maker Credit Renown",
    delivery_stage: "Complete",
    content_tables: ["MAKER_CREDIT_TITLES"],
    summary:
      "Ask others to make what you cannot, or earn Crowns by making it for them. Honest work brings a name that stays.",
    player_guide:
      "At a Market Store open Work Orders. To ask: choose a recipe, a number and a reward, and whether you bring the material or the maker does. The reward is set aside until the work is done; cancel, and you have it back. To earn: go to the machine an order needs, where the orders you can fill are listed beside the recipes. Each fulfilled order adds Maker Credit. At 10 you are a Neighborhood Maker, at 60 a Trusted Artisan, and 500 make a Grand Coastal Wright. Credit is never spent.",
    technical_contract:
      "WORK_ORDER_POST, WORK_ORDER_CANCEL and WORK_ORDER_FULFILL carry an order; configuredCraftPriceBand prices work on the buyer’s own material. makerTitleForCredit gives the title.",
    requirements: { "REQ-0048": "A maker is paid for finished work, always" },
    done: { "IMP-0048": "Give each amount of Maker Credit its title" },
  },
];
