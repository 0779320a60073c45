import { itemDefinition } from "@brindova/content/items/catalog";
import { LEGACY_RESOURCE_ITEM_IDS } from "@brindova/content/items/resources";
import type { LegacyResource } from "@brindova/content/items/types";
import { ok } from "@brindova/content/result";
import {
  type CritterSpeciesId,
  type MazeReward,
  type MazeTierId,
  TUNNEL_CRITTER_ECOLOGY,
  TUNNEL_MAZE_QUEST,
  TUNNEL_MAZE_TIER_REWARDS,
} from "@brindova/content/tunnel-maze/tables";
import { addItemIgnoringWeight } from "../inventory/add";
import { type GroundGoods, goodsOf } from "./ground";
import type { Material } from "./materials";
import { withMilestone } from "./milestones";
import { type Outcome, type Player, say, withXp } from "./player";

/** What the sea caves give. */

export interface Found {
  /** What the pack has no slot for. */
  laid: GroundGoods[];
}

/** What the coffer in a dead end holds. */
const DECOY: readonly Material[] = [{ itemId: "SEASALT_RATION", qty: 1 }];

export function openDecoy({ bag }: Player): Outcome<Found> {
  const { laid, ...packed } = pack(bag, DECOY);
  return ok({ changes: packed, laid });
}

/** The first clear pays best; later ones pay by the cave. */
export function mazeClearReward(clearCount: number, tier: MazeTierId): MazeReward {
  return clearCount === 0 ? TUNNEL_MAZE_QUEST.firstClearReward : TUNNEL_MAZE_TIER_REWARDS[tier];
}

/** For a strongbox that was brought out. `clearCount` is how many were paid before. */
export function payForStrongbox(player: Player, clearCount: number, tier: MazeTierId): Outcome<Found> {
  const { coins, xp, resources, items } = mazeClearReward(clearCount, tier);
  const materials = Object.entries(resources).map(([resource, qty]) => ({
    itemId: LEGACY_RESOURCE_ITEM_IDS[resource as LegacyResource],
    qty,
  }));
  const { bag, laid } = pack(player.bag, [...materials, ...items]);
  const { stats } = withXp(player, bag, xp);
  // The chart lies in the first strongbox.
  const knowledge = withMilestone(player.knowledge, "DEEP_COAST_FIRST_COMPLETE");
  return ok({
    changes: { bag, knowledge, charStats: { ...stats, coins: stats.coins + coins } },
    laid,
    sound: "vault-unlock",
    ...say(`${TUNNEL_MAZE_QUEST.title} Reward Claimed! +${coins} Crowns, +${xp} XP & supplies.`, 5500),
  });
}

/** For a creature that was beaten. */
export function driveOff(player: Player, species: CritterSpeciesId): Outcome {
  const { name, swatXp } = TUNNEL_CRITTER_ECOLOGY[species];
  const charStats = withXp(player, player.bag, swatXp).stats;
  return ok({ changes: { charStats }, ...say(`${name} driven off. +${swatXp} XP`, 1800) });
}

function pack(bag: Player["bag"], goods: readonly Material[]): Found & Pick<Player, "bag"> {
  const laid: GroundGoods[] = [];
  let packed = bag;
  for (const { itemId, qty } of goods) {
    const { inventory, remainder } = addItemIgnoringWeight(packed, itemId, qty);
    packed = inventory;
    const item = remainder > 0 ? itemDefinition(itemId) : undefined;
    if (item) laid.push(goodsOf(item.id, remainder));
  }
  return { bag: packed, laid };
}
