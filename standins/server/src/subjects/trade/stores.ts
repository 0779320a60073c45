/*
 * Finds the finished market stores and checks that a player stands close enough to one to trade.
 */
import { USUAL_REACH } from "@brindova/content/usables";
import { planeDistance } from "@brindova/rules/game/tiles";
import { siteCenter } from "@brindova/rules/play/sites";
import { Refusal } from "../../refusal";
import { isOutside, type LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";

/** Where the market's buildings stand. */
export const storesOf = unsaved((structures: readonly PlacedStructure[]) =>
  structures
    .filter(({ templateId, complete }) => templateId === "MARKET_STORE" && complete)
    .map((store) => ({ id: store.id, tier: store.tier ?? 1, ...siteCenter(store) })),
);

/** The tier of the best store at which the player stands. Refuses whoever stands at none. */
export function requireStore({ structures }: World, player: LivePlayer): number {
  // Distance runs from the middle of the site, and a player at exactly `USUAL_REACH` still counts
  // as near.
  const near = storesOf(structures).filter(
    (store) => planeDistance(store, player.record.position) <= USUAL_REACH,
  );
  // Must come before the maximum, which for no stores would be -Infinity. With tiers 1 and 3 in
  // reach the answer is 3.
  if (near.length === 0 || !isOutside(player))
    throw new Refusal("OUT_OF_REACH", "Walk up to a Market Store.");
  return Math.max(...near.map(({ tier }) => tier));
}
