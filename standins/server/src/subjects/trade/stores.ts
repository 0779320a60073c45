import { planeDistance } from "@brindova/rules/game/tiles";
import { siteCenter } from "@brindova/rules/play/sites";
import { Refusal } from "../../refusal";
import { isOutside, type LivePlayer } from "../../world/players";
import type { PlacedStructure } from "../../world/records";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";

const REACH = 200;

/** Where the market's buildings stand. */
export const storesOf = unsaved((structures: readonly PlacedStructure[]) =>
  structures
    .filter(({ templateId, complete }) => templateId === "MARKET_STORE" && complete)
    .map((store) => ({ id: store.id, ...siteCenter(store) })),
);

export function requireStore({ structures }: World, player: LivePlayer): void {
  const isNear = storesOf(structures).some((store) => planeDistance(store, player.record.position) <= REACH);
  if (!isNear || !isOutside(player)) throw new Refusal("OUT_OF_REACH", "Walk up to a Market Store.");
}
