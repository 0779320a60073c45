import type { WorldLandmark } from "@brindova/protocol/worldLists";
import { markOf } from "../../world/landmarks";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { guildOf } from "../guilds/guild";
import { seenFromTowers } from "./towers";

/** The houses and markets on a player's map: their own, those of their guild, and what their towers see. */
export function homesteadsFor(world: World, player: LivePlayer): WorldLandmark[] {
  const own = world.builtBy(player.account.id).flatMap((structure): WorldLandmark[] => {
    const { templateId } = structure;
    const isMarked = templateId === "CABIN" || templateId === "MARKET_STORE";
    return isMarked ? [{ ...markOf(structure), templateId }] : [];
  });
  const known = [...own, ...housesOfGuild(world, player)];
  const ids = new Set(known.map(({ id }) => id));
  return [...known, ...seenFromTowers(world, player).filter(({ id }) => !ids.has(id))];
}

function housesOfGuild(world: World, { account, record }: LivePlayer): WorldLandmark[] {
  const guild = guildOf(world, record);
  if (!guild) return [];
  const { id: guildId, tag: guildTag, members } = guild;
  return members.flatMap(({ accountId }) => {
    const house = accountId === account.id ? undefined : world.homeOf(accountId);
    return house ? { ...markOf(house), templateId: "CABIN", guildId, guildTag } : [];
  });
}
