import { LEGACY_RESOURCE_ITEM_IDS } from "@brindova/content/items/resources";
import { boundUse, type Maker, withBound } from "@brindova/rules/play/trade/maker";
import { makerOf } from "../../world/makers";
import type { LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import type { World } from "../../world/World";

declare module "../../world/records" {
  interface PlacedStructure {
    /** How much of what was paid in came from other players, by item. It is bound again when it comes back. */
    boundPaid?: Readonly<Record<string, number>>;
  }
}

const MATERIALS = Object.values(LEGACY_RESOURCE_ITEM_IDS);

/**
 * What was bound and was paid into a site no longer counts among what the player carries: whatever they gather from now on
 * is their own to sell. The site remembers it. `before` are their goods before they paid.
 */
export function leaveBound(
  world: World,
  player: LivePlayer,
  before: Maker,
  { boundPaid = {} }: Pick<PlacedStructure, "boundPaid">,
): Pick<PlacedStructure, "boundPaid"> {
  const { stewardship, bound } = boundUse(before, makerOf(world, player), MATERIALS);
  if (bound.size === 0) return {};
  player.record.stewardship = stewardship;
  const paid = [...bound].map((itemId) => {
    const left = stewardship.boundCounts[itemId] ?? 0;
    return [itemId, (boundPaid[itemId] ?? 0) + before.stewardship.boundCounts[itemId] - left];
  });
  return { boundPaid: { ...boundPaid, ...Object.fromEntries(paid) } };
}

/** When the site is taken down. */
export function takeBoundBack({ record }: LivePlayer, { boundPaid = {} }: PlacedStructure): void {
  for (const [itemId, qty] of Object.entries(boundPaid)) {
    record.stewardship = withBound(record.stewardship, itemId, qty);
  }
}
