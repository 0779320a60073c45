import { upgradeCostItems } from "@brindova/content/buildings/upgrades";
import type { ItemId } from "@brindova/content/items/ids";
import { getMachine, type MachineId } from "@brindova/content/machines";
import type { Stewardship } from "@brindova/content/stewardship";
import type { PlanterBed } from "@brindova/rules/play/garden/record";
import type { Material } from "@brindova/rules/play/materials";
import { REFUNDED, siteLabel } from "@brindova/rules/play/sites";
import type { Maker } from "@brindova/rules/play/trade/maker";
import type { PlacedStructure } from "../../world/records";
import type { World } from "../../world/World";
import { tellOrWrite } from "../mail/post";
import type { FittedPart, WithParts } from "../parts/parts";
import { sendHome } from "../trade/claims";
import { type Amounts, fitBound, unfitBound } from "./boundMaterials";

/** What players give to another's building: when its owner takes it down, it goes back to them. */

declare module "../../world/records" {
  interface PlacedStructure {
    /** Among what was paid in before it was finished. */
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

export interface Gifts {
  paid: Amounts;
  /** The accounts that gave. */
  by: readonly string[];
  /** Older servers did not save it: then it is missing, or knows only what was given since. */
  from?: Givers;
}

/** What each account gave, and how much of its goods came from other players. */
export type Givers = Readonly<Record<string, { given: Amounts; bound?: Amounts } & Single>>;

/** Things with a look of their own. */
interface Single extends WithParts {
  beds?: readonly PlanterBed[];
}

export interface Gift {
  materials?: readonly Material[];
  beds?: readonly PlanterBed[];
}

export const NO_GIFTS: Gifts = { paid: {}, by: [] };

const linesOf = (amounts: Amounts) => Object.entries(amounts).map(([itemId, qty]) => ({ itemId, qty }));

/** What older servers only counted belongs alike to those who surely gave before the others: `by` has their order. */
function giversOf({ paid, by, from = {} }: Gifts): Givers {
  const unknown = Object.values(from).reduce((left, { given }) => changed(left, linesOf(given), -1), paid);
  const first = by.slice(0, Math.max(1, 1 + by.findLastIndex((id) => !from[id])));
  const withShares = first.map((id, index) => {
    const { [id]: own = { given: {} } } = from;
    const shareOf = (qty: number) => Math.floor((qty + index) / first.length);
    const share = linesOf(unknown).map(({ itemId, qty }) => ({ itemId, qty: shareOf(qty) }));
    return [id, { ...own, given: changed(own.given, share, 1) }];
  });
  return { ...from, ...Object.fromEntries(withShares) };
}

/** For the next level or grade. Older servers kept what a Greenhouse got with its grade, and there was at most one pane. */
export function levelGifts({ levelPool, garden }: PlacedStructure): Gifts {
  const { upgrade } = garden ?? {};
  if (levelPool || !upgrade) return levelPool ?? NO_GIFTS;
  const { keptBeds = [], lenspanes, givers, bedGivers } = upgrade;
  const giverOf = (index: number) => bedGivers.at(index - keptBeds.length) ?? bedGivers[0];
  const bedsOf = (id: string) => keptBeds.filter((_, index) => giverOf(index) === id);
  return {
    paid: { LENSPANE: lenspanes },
    by: [...givers.filter((id) => !bedGivers.includes(id)), ...bedGivers],
    from: Object.fromEntries(bedGivers.map((id) => [id, { given: {}, beds: bedsOf(id) }])),
  };
}

const openGifts = (building: PlacedStructure) =>
  [levelGifts(building), ...Object.values(building.machinePools ?? {})].map(giversOf);

/** How much somebody gave to what was finished while a server did not save it. */
export function unsavedUnits(building: PlacedStructure, accountId: string): number {
  const { makers = {}, builtIn = [] } = building;
  const saved = [...openGifts(building), ...builtIn].flatMap((from) =>
    Object.values(from[accountId]?.given ?? {}),
  );
  return saved.reduce((left, qty) => left - qty, makers[accountId]?.units ?? 0);
}

/**
 * Of what is finished, by others than the owner. Older servers only saved how much each gave. At the first level that is in
 * machines, whose price is shared out in the order in which they gave. The first machine comes with the pavilion.
 */
function finishedGifts(building: PlacedStructure): readonly Givers[] {
  const { ownerId, tier = 1, machines = [], makers = {}, builtIn } = building;
  if (builtIn || tier > 1) return builtIn ?? [];
  const units = machines
    .map((id) => getMachine(id)!)
    .flatMap((machine) => (machine.primary ? [] : Object.entries(upgradeCostItems(machine))))
    .flatMap(([itemId, qty]) => Array.from({ length: qty }, () => ({ itemId, qty: 1 })));
  const given = Object.keys(makers).map((id) => {
    const own = units.splice(0, unsavedUnits(building, id));
    return [id, { given: own.reduce<Amounts>((sum, unit) => changed(sum, [unit], 1), {}) }] as const;
  });
  return [Object.fromEntries(given.filter(([id]) => id !== ownerId))];
}

/** `before` and `after` is what the giver has. Answers the pool, and what of the giver's goods is still bound. */
export function withGift(
  pool: Gifts = NO_GIFTS,
  before: Maker,
  after: Pick<Maker, "bag" | "houseStorage">,
  { materials = [], beds = [] }: Gift,
): { gifts: Gifts; stewardship: Stewardship } {
  const { paid, by } = pool;
  const { id } = before;
  const from = giversOf(pool);
  const own = from[id] ?? { given: {} };
  const { stewardship, boundFitted: bound } = fitBound(
    { ...before, boundFitted: own.bound },
    after,
    materials,
  );
  const gift = { given: changed(own.given, materials, 1), bound, beds: [...(own.beds ?? []), ...beds] };
  const gifts = {
    paid: changed(paid, materials, 1),
    by: by.includes(id) ? by : [...by, id],
    from: { ...from, [id]: gift },
  };
  return { gifts, stewardship };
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
export function paidByOwner({ paid, paidStone, sitePool = NO_GIFTS }: PlacedStructure): Paid {
  const { VUROZORE = 0, VUDADOROV = 0, SHORESTONE = 0 } = sitePool.paid;
  return {
    paid: { Vurozore: paid.Vurozore - VUROZORE, Vudadorov: paid.Vudadorov - VUDADOROV },
    paidStone: paidStone - SHORESTONE,
  };
}

/** Something is finished. What its owner gave stays in it, as with every upgrade. */
export function buildIn(
  building: PlacedStructure,
  ...pools: readonly Gifts[]
): Pick<PlacedStructure, "builtIn"> {
  const byOthers = pools.map(giversOf).map(({ [building.ownerId]: _, ...others }) => others);
  return { builtIn: [...finishedGifts(building), ...byOthers] };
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
  const { id, ownerId, sitePool = NO_GIFTS } = building;
  const rewarded = [...openGifts(building), ...finishedGifts(building)];
  const gifts = [giversOf(sitePool), ...rewarded].flatMap((from) =>
    Object.entries(from).map(([accountId, gift]) => ({
      accountId,
      ...gift,
      hadReward: rewarded.includes(from),
    })),
  );
  const news = new Map<string, string>();
  for (const { accountId, given, bound, beds = [], parts = [], hadReward } of gifts) {
    const giver = world.playerWith(accountId) ?? world.playerWith(ownerId);
    if (!giver) continue;
    const { record } = giver;
    const goods = Object.entries(given).flatMap(([itemId, qty]) =>
      qty > 0 ? { itemId: itemId as ItemId, qty } : [],
    );
    const fitted = parts.map(({ item }) => ({ itemId: item, qty: 1 }));
    if (goods.length + beds.length + fitted.length === 0) continue;
    Object.assign(record, unfitBound(record, fitted));
    record.stewardship = unfitBound({ ...record, boundFitted: bound }, goods).stewardship;
    if (hadReward) record.returnedGifts = changed(record.returnedGifts ?? {}, goods, 1);
    record.garden = { ...record.garden, beds: [...record.garden.beds, ...beds] };
    const from = { sourceKey: `building:${id}`, reason: "gift" };
    const where = sendHome(world, giver, [...goods, ...fitted], from, parts);
    news.set(accountId, where || (news.get(accountId) ?? ""));
  }
  const text = `${siteLabel(building.templateId)} · ${REFUNDED}`;
  for (const [accountId, where] of news) {
    const giver = accountId === ownerId ? undefined : world.playerWith(accountId);
    if (giver) tellOrWrite(world, giver, REFUNDED, text + where);
  }
}

export function changed(amounts: Amounts, materials: readonly Material[], sign: 1 | -1): Amounts {
  const next = materials.map(({ itemId, qty }) => [itemId, Math.max(0, (amounts[itemId] ?? 0) + sign * qty)]);
  return { ...amounts, ...Object.fromEntries(next) };
}
