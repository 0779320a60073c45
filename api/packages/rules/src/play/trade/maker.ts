import type { CreatorFinishId } from "@brindova/content/configured-crafts";
import type { GemCutId, GemFinishId, GemMotifId, GemSettableItemId } from "@brindova/content/gem-settings";
import type { GemId } from "@brindova/content/gems";
import type { ItemId } from "@brindova/content/items/ids";
import { ok, type Refusal, type Result, refuse } from "@brindova/content/result";
import { knowledgeBonuses } from "@brindova/content/scrolls/knowledge";
import { makerTitleForCredit, type Stewardship, type SupplyMode } from "@brindova/content/stewardship";
import type { StudioTargetId } from "@brindova/content/studio/targets";
import { type Material, type Stores, takeMaterials } from "../materials";
import { type Done, hearthOf, nameOf, type Player } from "../player";

/**
 * A player who makes things for others and buys from them. What came from another player is bound: it may be used, but
 * not sold on. Bound units are only counted, by kind, and are the last to be used up.
 */
export interface Maker extends Player {
  id: string;
  name: string;
  stewardship: Stewardship;
  gemSettings: readonly GemSetting[];
  configuredCrafts: readonly ConfiguredCraft[];
  pendingClaims: readonly PendingClaim[];
}

/** What tells how many of somebody's goods are bound. */
export type Holder = Pick<
  Maker,
  "bag" | "houseStorage" | "farmSilo" | "gemSettings" | "configuredCrafts" | "stewardship"
>;

/** Goods that are owed to a player who had no room for them, or was away. */
export interface PendingClaim {
  id: string;
  sourceKey: string;
  /** Read by the player with blanks for underscores. */
  reason: string;
  status: "pending";
  items: { itemId: ItemId; qty: number }[];
  createdAt: number;
}

/** A single thing with a look of its own. Its plain item is not in the bag, but while it is worn. */
export interface Piece {
  id: string;
  baseItemId: ItemId;
  buyerBound: boolean;
  equipped: boolean;
  listingId?: string;
  /** The structure at whose machine it was made. */
  stationId: string;
  /** In milliseconds since the epoch. */
  updatedAt: number;
}

export interface GemLook {
  finish: GemFinishId;
  cut: GemCutId;
  motif: GemMotifId;
}

export interface GemSetting extends Piece, GemLook {
  ownerId: string;
  baseItemId: GemSettableItemId;
  baseBuyerBound: boolean;
  gemId: GemId | null;
  gemQty: 0 | 1;
  gemBuyerBound: boolean;
  status: "mounted" | "listed";
}

export interface ConfiguredCraft extends Piece {
  blueprintId: string;
  recipeRevision: number;
  customName: string;
  finishId: CreatorFinishId;
  preparingMakerId: string | null;
  preparingMakerName?: string;
  installerId?: string | null;
  beneficiaryId: string;
  licensorId?: string | null;
  licensorName?: string;
  licensedAppearance?: Appearance;
  sourceMode: "personal" | SupplyMode;
  status: "owned" | "listed" | "installed";
  workOrderId?: string;
  installedStructureId?: string;
  immediateInputs: { itemId: ItemId; qty: number; buyerBound: boolean }[];
}

/** A published design that a piece wears. */
export interface Appearance {
  productId: string;
  version: number;
  licensorId: string | null;
  licensorName: string;
  targetId: StudioTargetId;
  title: string;
}

export type MakerChanges = NonNullable<Done["changes"]> &
  Partial<Pick<Maker, "stewardship" | "gemSettings" | "configuredCrafts" | "pendingClaims">>;

export interface MakerDone extends Omit<Done, "changes"> {
  changes?: MakerChanges;
}

/** As `Outcome`, for what changes more than a player's plain goods. */
export type MakerOutcome<More extends object = object> = Result<MakerDone & More>;

export const newStewardship = (): Stewardship => ({
  makerCredit: 0,
  makerTitle: makerTitleForCredit(0),
  completedSales: 0,
  fulfilledOrders: 0,
  boundCounts: {},
});

/** Good work for others is remembered, and more so of somebody who studied fair trade. */
export function withCredit(
  maker: Pick<Maker, "stewardship" | "knowledge" | "hearth">,
  earned: number,
): Stewardship {
  const { stewardship, knowledge } = maker;
  const { makerCreditMultiplier } = knowledgeBonuses(knowledge);
  const more = earned > 0 ? hearthOf(maker).makerCredit : 0;
  const makerCredit = stewardship.makerCredit + Math.round(earned * makerCreditMultiplier) + more;
  return { ...stewardship, makerCredit, makerTitle: makerTitleForCredit(makerCredit) };
}

/** Plain units in the bag, worn, in the cabinet and in the silo. */
export function ownedUnits(holder: Holder, itemId: string): number {
  const { bag, houseStorage, farmSilo, gemSettings, configuredCrafts } = holder;
  const everywhere = [...bag.slots, ...Object.values(bag.equipment), ...houseStorage.slots];
  const units = everywhere.reduce((sum, stack) => sum + (stack?.itemId === itemId ? stack.qty : 0), 0);
  const worn = [...gemSettings, ...configuredCrafts].filter(
    ({ equipped, baseItemId }) => equipped && baseItemId === itemId,
  );
  const inSilo: Readonly<Record<string, number>> = farmSilo.counts;
  return units + (inSilo[itemId] ?? 0) - worn.length;
}

export function boundUnits(holder: Holder, itemId: string): number {
  const { boundCounts } = holder.stewardship;
  const bound = Object.hasOwn(boundCounts, itemId) ? boundCounts[itemId] : 0;
  return Math.min(ownedUnits(holder, itemId), bound);
}

const MOST_BOUND = 9999;

/** With so many bound units more, or fewer. */
export function withBound(stewardship: Stewardship, itemId: string, change: number): Stewardship {
  if (change === 0) return stewardship;
  const { [itemId]: before = 0, ...others } = stewardship.boundCounts;
  const left = Math.min(MOST_BOUND, Math.max(0, before + change));
  return { ...stewardship, boundCounts: left > 0 ? { ...others, [itemId]: left } : others };
}

export type Used =
  | (Pick<Stores, "bag" | "houseStorage"> & {
      ok: true;
      stewardship: Stewardship;
      /** The ids of what was bound at least in part. */
      bound: ReadonlySet<string>;
    })
  | { ok: false; missing: Material };

/** Takes materials as `takeMaterials` does, and tells which of them were bound. */
export function useUp(maker: Maker, materials: readonly Material[]): Used {
  const taken = takeMaterials(maker, materials);
  if (!taken.ok) return taken;
  const { bag, houseStorage } = taken;
  const itemIds = materials.map(({ itemId }) => itemId);
  return ok({ bag, houseStorage, ...boundUse(maker, { ...maker, bag, houseStorage }, itemIds) });
}

/** For what is made to be sold. */
export function notOwn(bound: ReadonlySet<string>): Refusal {
  const names = [...bound].map(nameOf).join(", ");
  return refuse(`Only materials of your own will do: ${names} came from other players.`, 3600);
}

/** Which of these goods somebody used up although they were bound. */
export function boundUse(before: Holder, after: Holder, itemIds: readonly string[]) {
  let { stewardship } = before;
  const bound = new Set<string>();
  for (const itemId of new Set(itemIds)) {
    const used = boundUnits(before, itemId) - boundUnits(after, itemId);
    if (used <= 0) continue;
    bound.add(itemId);
    stewardship = withBound(stewardship, itemId, -used);
  }
  return { stewardship, bound };
}

/** After an action that ends goods for good, as eating and planting do: what is gone is not bound any more. */
export function usingUp(maker: Maker, outcome: MakerOutcome): MakerOutcome {
  if (!outcome.ok || !outcome.changes) return outcome;
  const { changes } = outcome;
  const bound = Object.keys(maker.stewardship.boundCounts);
  const { stewardship } = boundUse(maker, { ...maker, ...changes }, bound);
  return { ...outcome, changes: { ...changes, stewardship } };
}
