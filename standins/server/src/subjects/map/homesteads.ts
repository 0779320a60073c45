/*
 * Builds the list of landmarks that one player gets on their map. The fixed village comes first,
 * then the player's own houses and markets, then the homes of guild members, and last what their
 * towers reveal. A building found in two of these ways is listed once, in its earlier form.
 */
import { PUBLIC_MAIL_POSTS } from "@brindova/content/game/home-island";
import { DRIFTLINE_COVE, PUBLIC_OWNER_ID } from "@brindova/content/open-land";
import type { WorldLandmark } from "@brindova/protocol/worldLists";
import { guildOf } from "../../world/guild";
import { markOf } from "../../world/landmarks";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { seenFromTowers } from "./towers";

const { name: ownerName, x, y } = PUBLIC_MAIL_POSTS.find(({ id }) => id === "driftline-craft-post")!;

/** The village at the start, with its workshops and the market. Everybody finds it on their map. */
const CRAFT_QUARTER: WorldLandmark = {
  id: PUBLIC_OWNER_ID,
  templateId: "CRAFT_QUARTER",
  ownerId: PUBLIC_OWNER_ID,
  ownerName,
  tier: 1,
  x,
  y,
  regionId: DRIFTLINE_COVE.region,
};

/** The village, and the houses and markets of the player, of their guild, and those that their towers see. */
export function homesteadsFor(world: World, player: LivePlayer): WorldLandmark[] {
  const own = world.builtBy(player.account.id).flatMap((structure): WorldLandmark[] => {
    const { templateId } = structure;
    const isMarked = templateId === "CABIN" || templateId === "MARKET_STORE";
    return isMarked ? [{ ...markOf(world.nameOf, structure), templateId }] : [];
  });
  const known = [...own, ...housesOfGuild(world, player)];
  // A guild member's house may also stand in a region that a tower sees. The guild's entry carries
  // the tag, so it wins and the tower's copy is dropped by id.
  const ids = new Set(known.map(({ id }) => id));
  return [CRAFT_QUARTER, ...known, ...seenFromTowers(world, player).filter(({ id }) => !ids.has(id))];
}

function housesOfGuild(world: World, { account, record }: LivePlayer): WorldLandmark[] {
  const guild = guildOf(world, record);
  if (!guild) return [];
  const { id: guildId, tag: guildTag, members } = guild;
  return members.flatMap(({ accountId }) => {
    // The player's own home is already listed and would come twice, as `known` isn't filtered for
    // duplicates.
    const house = accountId === account.id ? undefined : world.homeOf(accountId);
    return house ? { ...markOf(world.nameOf, house), templateId: "CABIN", guildId, guildTag } : [];
  });
}
