import { GUILD_RANKS } from "@brindova/content/guilds";
import type { Subject } from "../../world/subject";
import { raise } from "../headStart";
import { ownedBy } from "./chapterhouse";
import { join, newGuild } from "./membership";

const RANK = 3;
const TAG = "TIDE";

/**
 * A tool for makers, no part of the game: new players belong to a guild of the third rank with all its stations, the first
 * of them as its guildmaster.
 */
export const GUILD_START: Subject = {
  welcome(world, player) {
    const known = Object.values(world.record.guilds).find(({ tag }) => tag === TAG);
    const guild = known ?? newGuild(player, { name: "Tidewrights", tag: TAG, joinPolicy: "apply" });
    if (!known) {
      const { renown } = GUILD_RANKS[RANK - 1];
      Object.assign(guild, { status: "active", rank: RANK, renown, trustCrowns: 1000, seals: 3 });
      world.record.guilds[guild.id] = guild;
    }
    join(world, guild, player, known ? "member" : "guildmaster");
    if (known) return;
    const house = raise(world, player, "GUILD_CHAPTERHOUSE");
    if (!house) return;
    guild.chapterhouseId = house.id;
    world.rebuild(house, { ...ownedBy(guild), tier: 3 });
  },
};
