import type { ItemId } from "@brindova/content/items/ids";
import { INTERIOR_MACHINES, type MachineId } from "@brindova/content/machines";
import { ok, refuse } from "@brindova/content/result";
import { noRoomIn, putAway, putWhatFits, totals } from "../materials";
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
  const waiting = maker.pendingClaims.find(
    (claim) => claim.sourceKey === sourceKey && claim.reason === reason,
  );
  const claim: PendingClaim = {
    ...(waiting ?? { id, sourceKey, reason, status: "pending", createdAt: now }),
    items: totals([...(waiting?.items ?? []), ...items]),
  };
  return { pendingClaims: [...maker.pendingClaims.filter((other) => other !== waiting), claim] };
}

/** As many claims, and as many lines in each, as a page can be told of. */
const MOST_CLAIMS = 64;
const MOST_LINES = 32;

/** What a player is shown of their claims: the rest comes up as they collect these. */
export function shownClaims(claims: readonly PendingClaim[]): PendingClaim[] {
  return claims.slice(0, MOST_CLAIMS).map(({ id, sourceKey, reason, status, items, createdAt }) => {
    // Older saves have a line for each thing, or more in it than a page takes: it would show nothing any more.
    return { id, sourceKey, reason, status, items: totals(items).slice(0, MOST_LINES), createdAt };
  });
}

/** Ends the news of a delivery that found no room. */
export function whereItWaits({ pendingClaims }: MakerChanges): string {
  return pendingClaims ? " It waits in your Pack, under Pending Material Claims, until you have room." : "";
}

/** The same for single pieces: no part of the Pack, they are found at the machine that makes them. */
export const whereItIsWorn = (machine: MachineId) => ` Put it on at any ${INTERIOR_MACHINES[machine].name}.`;

/** Takes as much of a claim as finds room; the rest waits on. */
export function collectClaim(
  maker: Maker,
  claimId: string,
  destination: "bag" | "storage" = "bag",
): MakerOutcome {
  const claim = maker.pendingClaims.find(({ id }) => id === claimId);
  if (!claim) return UNAVAILABLE;
  const items = totals(claim.items);
  const { left, ...stored } = putWhatFits(maker, destination, items);
  const taken = items.flatMap((line) => {
    const qty = line.qty - (left.find(({ itemId }) => itemId === line.itemId)?.qty ?? 0);
    return qty > 0 ? [{ ...line, qty }] : [];
  });
  if (taken.length === 0) return refuse(noRoomIn(destination), 2800);
  const rest = left.length > 0 ? [{ ...claim, items: left }] : [];
  const text = `Collected ${taken.map(({ itemId, qty }) => `${qty}× ${nameOf(itemId)}`).join(", ")}.`;
  return ok({
    changes: {
      ...stored,
      stewardship: claim.sourceKey.startsWith(BOUGHT) ? bindAll(maker, taken) : maker.stewardship,
      pendingClaims: maker.pendingClaims.flatMap((other) => (other === claim ? rest : [other])),
    },
    sound: "item-pickup",
    ...say(left.length > 0 ? `${text} The rest waits until you have room.` : text, 3000),
  });
}

function bindAll({ stewardship }: Maker, items: Goods) {
  return items.reduce((bound, { itemId, qty }) => withBound(bound, itemId, qty), stewardship);
}
