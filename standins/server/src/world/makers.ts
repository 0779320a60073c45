import { randomUUID } from "node:crypto";
import { type GroundGoods, groundItemId } from "@brindova/rules/play/ground";
import { type Delivery, deliver, whereItWaits } from "@brindova/rules/play/trade/claims";
import type { ConfiguredCraft, GemSetting, Maker, PendingClaim } from "@brindova/rules/play/trade/maker";
import { unfitBound } from "../subjects/building/boundMaterials";
import { bringParts, type FittedPart, type WithParts } from "../subjects/parts/parts";
import type { LivePlayer } from "./players";
import type { World } from "./World";

declare module "./records" {
  interface PlayerRecord {
    /** Single things with a look of their own: beside the bag, not in it. */
    gemSettings: readonly GemSetting[];
    configuredCrafts: readonly ConfiguredCraft[];
    /** Goods that found no room when they came. */
    pendingClaims: readonly (PendingClaim & WithParts)[];
  }
}

/** The player as somebody who makes and sells things. */
export function makerOf(world: World, player: LivePlayer): Maker {
  const { account, record } = player;
  const { stewardship, gemSettings, configuredCrafts, pendingClaims } = record;
  return {
    ...world.goodsOf(player),
    id: account.id,
    name: account.characterName,
    stewardship,
    gemSettings,
    configuredCrafts,
    pendingClaims,
  };
}

/**
 * Something that they gave or built comes back to somebody, here or away. What finds no room waits among their claims, and
 * the answer says so: it ends the news. `parts` are those among the items that have a look of their own.
 */
export function sendHome(
  world: World,
  owner: LivePlayer,
  items: Readonly<PendingClaim["items"]>,
  from: Pick<Delivery, "sourceKey" | "reason">,
  parts: readonly FittedPart[] = [],
): string {
  if (items.length === 0) return "";
  const delivery = { id: randomUUID(), ...from, isBought: false, now: Date.now() };
  const changes = deliver(makerOf(world, owner), items, delivery);
  world.apply(owner, { changes });
  bringParts(owner, parts, changes.pendingClaims);
  return whereItWaits(changes);
}

/** The same with what was fitted somewhere: what of it came from other players is bound again. */
export function sendFittedHome(
  world: World,
  owner: LivePlayer,
  { parts = [], goods = [] }: WithParts & { goods?: PendingClaim["items"] },
  from: Pick<Delivery, "sourceKey" | "reason">,
): string {
  const items = [...goods, ...parts.map(({ item }) => ({ itemId: item, qty: 1 }))];
  Object.assign(owner.record, unfitBound(owner.record, items));
  return sendHome(world, owner, items, from, parts);
}

/**
 * What somebody has found far from the land, and the pack has no slot for: nobody would look for it on the ground. The answer
 * says where it is, and ends the news.
 */
export function sendFinds(world: World, finder: LivePlayer, finds: readonly GroundGoods[]): string {
  const items = finds.map((goods) => ({ itemId: groundItemId(goods), qty: goods.qty }));
  const waits = sendHome(world, finder, items, { sourceKey: "finds", reason: "found_on_the_way" });
  const count = items.reduce((sum, { qty }) => sum + qty, 0);
  return waits || (count > 0 ? ` Stored ${count} items in your House Cabinet.` : "");
}
