import type { ItemId } from "@brindova/content/items/ids";
import { INTERIOR_MACHINES, type MachineId } from "@brindova/content/machines";
import { ok, refuse } from "@brindova/content/result";
import { noRoomIn, putAway, putInto } from "../materials";
import { nameOf, say, UNAVAILABLE } from "../player";
import { type Maker, type MakerChanges, type MakerOutcome, type PendingClaim, withBound } from "./maker";

/** Begins the source of goods that other players made or sold: they are bound when they are collected. */
const BOUGHT = "bought:";

/** Where goods come from. */
export interface Delivery {
  /** Of the claim, if one is needed. */
  id: string;
  sourceKey: string;
  reason: string;
  isBought: boolean;
  /** In milliseconds since the epoch. */
  now: number;
}

type Goods = readonly { itemId: ItemId; qty: number }[];

/** Gives goods to somebody who may be far away. What finds no room waits until it is collected. */
export function deliver(maker: Maker, items: Goods, delivery: Delivery): MakerChanges {
  const stored = putAway(maker, items);
  if (stored)
    return { ...stored, stewardship: delivery.isBought ? bindAll(maker, items) : maker.stewardship };
  const { id, reason, now } = delivery;
  const sourceKey = `${delivery.isBought ? BOUGHT : ""}${delivery.sourceKey}`;
  const claim: PendingClaim = { id, sourceKey, reason, status: "pending", items: [...items], createdAt: now };
  return { pendingClaims: [...maker.pendingClaims, claim] };
}

/** Ends the news of a delivery that found no room. */
export function whereItWaits({ pendingClaims }: MakerChanges): string {
  return pendingClaims ? " It waits in your Pack, under Pending Material Claims, until you have room." : "";
}

/** The same for single pieces: no part of the Pack, they are found at the machine that makes them. */
export const whereItIsWorn = (machine: MachineId) => ` Put it on at any ${INTERIOR_MACHINES[machine].name}.`;

export function collectClaim(
  maker: Maker,
  claimId: string,
  destination: "bag" | "storage" = "bag",
): MakerOutcome {
  const claim = maker.pendingClaims.find(({ id }) => id === claimId);
  if (!claim) return UNAVAILABLE;
  const { items, sourceKey } = claim;
  const stored = putInto(maker, destination, items);
  if (!stored) return refuse(noRoomIn(destination), 2800);
  return ok({
    changes: {
      ...stored,
      stewardship: sourceKey.startsWith(BOUGHT) ? bindAll(maker, items) : maker.stewardship,
      pendingClaims: maker.pendingClaims.filter((other) => other !== claim),
    },
    sound: "item-pickup",
    ...say(`Collected ${items.map(({ itemId, qty }) => `${qty}× ${nameOf(itemId)}`).join(", ")}.`, 3000),
  });
}

function bindAll({ stewardship }: Maker, items: Goods) {
  return items.reduce((bound, { itemId, qty }) => withBound(bound, itemId, qty), stewardship);
}
