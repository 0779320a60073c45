import { randomUUID } from "node:crypto";
import { type GroundGoods, groundItemId } from "@brindova/rules/play/ground";
import { collectClaim, type Delivery, deliver, whereItWaits } from "@brindova/rules/play/trade/claims";
import type { PendingClaim } from "@brindova/rules/play/trade/maker";
import { makerOf } from "../../world/makers";
import type { LivePlayer } from "../../world/players";
import { settle } from "../../world/settle";
import type { Command } from "../../world/subject";
import type { World } from "../../world/World";
import { unfitBound } from "../building/boundMaterials";
import { bringParts, bringSomeParts, type FittedPart, type WithParts } from "../parts/parts";

declare module "../../world/records" {
  interface PlayerRecord {
    /** Goods that found no room when they came. */
    pendingClaims: readonly (PendingClaim & WithParts)[];
  }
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

/** Takes over what is owed to a player, as far as there is room. */
export const collect: Command<"PENDING_CLAIM_COLLECT"> = (world, player, { claim_id, destination }) => {
  const { record } = player;
  const parts = record.pendingClaims.find(({ id }) => id === claim_id)?.parts;
  const reply = settle(world, player, collectClaim(makerOf(world, player), claim_id, destination));
  const waiting = record.pendingClaims.find(({ id }) => id === claim_id);
  const left = bringSomeParts(player, parts, waiting?.items);
  if (waiting) waiting.parts = left;
  return reply;
};
