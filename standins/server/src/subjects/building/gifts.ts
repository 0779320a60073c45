import type { ItemId } from "@brindova/content/items/ids";
import type { MachineId } from "@brindova/content/machines";
import type { Stewardship } from "@brindova/content/stewardship";
import type { PlanterBed } from "@brindova/rules/play/garden/record";
import type { Material } from "@brindova/rules/play/materials";
import { REFUNDED, siteLabel } from "@brindova/rules/play/sites";
import type { Maker } from "@brindova/rules/play/trade/maker";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import type { World } from "../../world/World";
import { tellOrWrite } from "../mail/post";
import type { FittedPart, WithParts } from "../parts/parts";
import { sendHome } from "../trade/claims";
import { type Amounts, fitBound, unfitBound } from "./boundMaterials";

/**
 * What players give to another's building: when its owner takes it down, it goes back to them. A level or a machine has a
 * pool, to which its owner gives as well. Once that is full, `builtIn` remembers what the others gave.
 */

declare module "../../world/records" {
  interface PlacedStructure {
    /** How much of `paid` and `paidStone` others gave. */
    sitePool?: Gifts;
    /** For the next level, or grade. */
    levelPool?: Gifts;
    machinePools?: Readonly<Partial<Record<MachineId, Gifts>>>;
    /** What others than its owner gave to levels, machines and projects that are finished. */
    builtIn?: readonly Givers[];
  }
  interface PlayerRecord {
    /** Gifts that came back, and had their reward when they were given. */
    returnedGifts?: Amounts;
  }
}

/** To something that is not finished yet. */
export interface Gifts {
  /** By all together. */
  paid: Amounts;
  from: Givers;
}

/** By account. */
export type Givers = Readonly<Record<string, Share>>;

/** What somebody has given in all. */
interface Share extends WithParts {
  given: Amounts;
  /** How much of it came from other players. */
  bound?: Amounts;
  beds?: readonly PlanterBed[];
}

/** What somebody gives at one time. */
export interface Gift {
  materials?: readonly Material[];
  beds?: readonly PlanterBed[];
}

/** `before` and `after` is what the giver has. Answers the pool, and what of the giver's goods is still bound. */
export function withGift(
  { paid = {}, from = {} }: Partial<Gifts> = {},
  before: Maker,
  after: Pick<Maker, "bag" | "houseStorage">,
  { materials = [], beds = [] }: Gift,
): { gifts: Gifts; stewardship: Stewardship } {
  const { [before.id]: share = { given: {} } } = from;
  const { stewardship, boundFitted: bound } = fitBound(
    { ...before, boundFitted: share.bound },
    after,
    materials,
  );
  const more = { given: changed(share.given, materials, 1), bound, beds: [...(share.beds ?? []), ...beds] };
  return {
    gifts: { paid: changed(paid, materials, 1), from: { ...from, [before.id]: more } },
    stewardship,
  };
}

type Paid = Pick<PlacedStructure, "paid" | "paidStone">;

/** Somebody else than its owner has paid for a site, and has `after` left. */
export function helpPay(site: PlacedStructure, { paid, paidStone }: Paid, before: Maker, after: Maker) {
  const materials = [
    { itemId: "VUROZORE", qty: paid.Vurozore - site.paid.Vurozore },
    { itemId: "VUDADOROV", qty: paid.Vudadorov - site.paid.Vudadorov },
    { itemId: "SHORESTONE", qty: paidStone - site.paidStone },
  ];
  return withGift(site.sitePool, before, after, { materials });
}

/** What of a building's price comes back to its owner. */
export function paidByOwner({ paid, paidStone, sitePool }: PlacedStructure): Paid {
  const { VUROZORE = 0, VUDADOROV = 0, SHORESTONE = 0 } = sitePool?.paid ?? {};
  return {
    paid: { Vurozore: paid.Vurozore - VUROZORE, Vudadorov: paid.Vudadorov - VUDADOROV },
    paidStone: paidStone - SHORESTONE,
  };
}

/** Something is finished. What its owner gave stays in it, as with every upgrade. */
export function buildIn(
  { ownerId, builtIn = [] }: PlacedStructure,
  ...pools: readonly Gifts[]
): Pick<PlacedStructure, "builtIn"> {
  const byOthers = pools.map(({ from }) => {
    const { [ownerId]: _, ...others } = from;
    return others;
  });
  return { builtIn: [...builtIn, ...byOthers] };
}

/** Fitted into it by others than the owner, or only by somebody. */
export function partsGiven({ builtIn = [] }: PlacedStructure, accountId?: string): readonly FittedPart[] {
  const gifts = builtIn.flatMap((from) => (accountId ? (from[accountId] ?? []) : Object.values(from)));
  return gifts.flatMap(({ parts = [] }) => parts);
}

/**
 * When it is gone, also with its owner's account. Of other deleted accounts it stays with the owner. The others are told once,
 * however much they gave.
 */
export function giveBack(world: World, building: PlacedStructure): void {
  const { id, templateId, ownerId, sitePool, levelPool, machinePools = {}, builtIn = [] } = building;
  const pools = [levelPool, ...Object.values(machinePools)].map((pool) => pool?.from ?? {});
  // Each of these gifts earned something at once, other than what is paid into a site.
  const rewarded = [...pools, ...builtIn];
  const news = new Map<string, string>();
  for (const from of [sitePool?.from ?? {}, ...rewarded]) {
    for (const [accountId, share] of Object.entries(from)) {
      const giver = world.playerWith(accountId) ?? world.playerWith(ownerId);
      if (!giver) continue;
      const { record } = giver;
      if (rewarded.includes(from)) {
        record.returnedGifts = changed(record.returnedGifts ?? {}, goodsIn(share), 1);
      }
      const where = refund(world, giver, share, `building:${id}`);
      news.set(accountId, where || (news.get(accountId) ?? ""));
    }
  }
  const text = `${siteLabel(templateId)} · ${REFUNDED}`;
  for (const [accountId, where] of news) {
    const giver = accountId === ownerId ? undefined : world.playerWith(accountId);
    if (giver) tellOrWrite(world, giver, REFUNDED, text + where);
  }
}

const goodsIn = ({ given }: Share) =>
  Object.entries(given).flatMap(([itemId, qty]) => (qty > 0 ? { itemId: itemId as ItemId, qty } : []));

/** What came from other players is bound again. Answers as `sendHome`. */
function refund(world: World, giver: LivePlayer, share: Share, sourceKey: string): string {
  const { bound: boundFitted, beds = [], parts = [] } = share;
  const { record } = giver;
  const goods = goodsIn(share);
  const fitted = parts.map(({ item }) => ({ itemId: item, qty: 1 }));
  Object.assign(record, unfitBound(record, fitted));
  record.stewardship = unfitBound({ ...record, boundFitted }, goods).stewardship;
  record.garden = { ...record.garden, beds: [...record.garden.beds, ...beds] };
  return sendHome(world, giver, [...goods, ...fitted], { sourceKey, reason: "gift" }, parts);
}

export function changed(amounts: Amounts, materials: readonly Material[], sign: 1 | -1): Amounts {
  const next = materials.map(({ itemId, qty }) => [itemId, Math.max(0, (amounts[itemId] ?? 0) + sign * qty)]);
  return { ...amounts, ...Object.fromEntries(next) };
}
