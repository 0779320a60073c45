/*
 * Puts a player's goods, identity and stewardship together in a new Maker, with its gem settings,
 * configured crafts and pending claims left empty.
 */
import type { Maker } from "@brindova/rules/play/trade/maker";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";

/** The player as somebody who makes and sells things. */
export function makerOf(world: World, player: LivePlayer): Maker {
  const { account, record } = player;
  return {
    ...world.goodsOf(player),
    ...{ id: account.id, name: account.characterName, stewardship: record.stewardship },
    ...{ gemSettings: [], configuredCrafts: [], pendingClaims: [] },
  };
}
