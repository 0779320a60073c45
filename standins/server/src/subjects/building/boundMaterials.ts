import { LEGACY_RESOURCE_ITEM_IDS } from "@brindova/content/items/resources";
import type { LegacyResource } from "@brindova/content/items/types";
import type { Material } from "@brindova/rules/play/materials";
import { boundUse, type Holder, withBound } from "@brindova/rules/play/trade/maker";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure, PlayerRecord } from "../../world/records";
import type { World } from "../../world/World";

/**
 * What was bound and is built in no longer counts among what a player carries: whatever they gather and make from now on is
 * their own to sell. When it comes back it is bound again.
 */

export type Amounts = Readonly<Record<string, number>>;

declare module "../../world/records" {
  interface PlacedStructure {
    /** How much of what was paid in came from other players, by item. */
    boundPaid?: Amounts;
  }
  interface PlayerRecord {
    /** The same of parts, and of what else they fitted somewhere: that moves from one building to another. */
    boundFitted?: Amounts;
  }
}

const MATERIALS = Object.values(LEGACY_RESOURCE_ITEM_IDS);

/** The site remembers what was paid in. `before` are the player's goods before they paid. */
export function leaveBound(
  { record }: LivePlayer,
  before: Holder,
  { boundPaid }: Pick<PlacedStructure, "boundPaid">,
): Pick<PlacedStructure, "boundPaid"> {
  const { stewardship, kept } = left(before, record, MATERIALS, boundPaid);
  record.stewardship = stewardship;
  return kept ? { boundPaid: kept } : {};
}

/** When the site is taken down. Answers how much is bound of what finds no room and lies on the ground. */
export function takeBoundBack(
  { record }: LivePlayer,
  { boundPaid = {} }: PlacedStructure,
  resource: LegacyResource,
  onGround: number,
): number {
  const itemId = LEGACY_RESOURCE_ITEM_IDS[resource];
  const paid = boundPaid[itemId] ?? 0;
  const left = Math.min(paid, onGround);
  record.stewardship = withBound(record.stewardship, itemId, paid - left);
  return left;
}

type Fitted = Pick<PlayerRecord, "stewardship" | "boundFitted">;

/** What becomes of it when goods are fitted somewhere. */
export function fitBound(
  before: Holder & Fitted,
  after: Pick<Holder, "bag" | "houseStorage">,
  materials: readonly Material[],
): Fitted {
  const itemIds = materials.map(({ itemId }) => itemId);
  const { stewardship, kept } = left(before, { ...before, ...after }, itemIds, before.boundFitted);
  return { stewardship, boundFitted: kept };
}

/** What becomes of it when such goods come back. */
export function unfitBound({ stewardship, boundFitted }: Fitted, materials: readonly Material[]): Fitted {
  return materials.reduce<Fitted>(
    (now, { itemId, qty }) => {
      const fitted = now.boundFitted?.[itemId] ?? 0;
      const back = Math.min(qty, fitted);
      return {
        stewardship: withBound(now.stewardship, itemId, back),
        boundFitted: { ...now.boundFitted, [itemId]: fitted - back },
      };
    },
    { stewardship, boundFitted },
  );
}

/** What somebody fitted into another's building comes back to that one, and is bound to them then. */
export function passBound(world: World, giverId: string, ownerId: string, itemId: string): void {
  const count = (accountId: string, change: number) => {
    const { record } = world.playerWith(accountId) ?? {};
    if (!record) return;
    record.boundFitted = { ...record.boundFitted, [itemId]: (record.boundFitted?.[itemId] ?? 0) + change };
  };
  count(giverId, -1);
  count(ownerId, 1);
}

/** What was bought for a building is bound again when it comes back to its next owner. */
export function passParts(
  world: World,
  { ownerId, parts = [] }: Pick<PlacedStructure, "ownerId" | "parts">,
  heirId: string,
): void {
  for (const { item } of parts) {
    if (world.record.players[ownerId]?.boundFitted?.[item]) passBound(world, ownerId, heirId, item);
  }
}

/** Counts over what was bound and is gone, to what else is `kept` in mind. */
function left(before: Holder, after: Holder, itemIds: readonly string[], kept?: Amounts) {
  const { stewardship, bound } = boundUse(before, after, itemIds);
  const countOf = ({ boundCounts }: Holder["stewardship"], itemId: string) => boundCounts[itemId] ?? 0;
  const more = [...bound].map((itemId) => {
    const gone = countOf(before.stewardship, itemId) - countOf(stewardship, itemId);
    return [itemId, (kept?.[itemId] ?? 0) + gone];
  });
  return { stewardship, kept: bound.size > 0 ? { ...kept, ...Object.fromEntries(more) } : kept };
}
