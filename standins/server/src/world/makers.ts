import type { ConfiguredCraft, GemSetting, Maker } from "@brindova/rules/play/trade/maker";
import type { LivePlayer } from "./players";
import type { World } from "./World";

declare module "./records" {
  interface PlayerRecord {
    /** Single things with a look of their own: beside the bag, not in it. */
    gemSettings: readonly GemSetting[];
    configuredCrafts: readonly ConfiguredCraft[];
  }
}

/** The player as somebody who makes and sells things. */
export function makerOf(world: World, player: LivePlayer): Maker {
  const { account, record } = player;
  const { stewardship, gemSettings, configuredCrafts, pendingClaims } = record;
  return {
    ...world.goodsOf(player),
    id: account.id,
    name: account.characterName,
    stewardship,
    gemSettings,
    configuredCrafts,
    pendingClaims,
  };
}
