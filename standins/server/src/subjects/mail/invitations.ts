import type { MailMessage } from "@brindova/protocol/rest/mail";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { crewOf, joinCrew } from "../crew/crews";
import { areFriends, becomeFriends, befriend, changeFriendship, friendsOf } from "../friends/friendships";
import { guildOf, isOfficer, memberOf } from "../guilds/guild";
import { admit, requireFree } from "../guilds/membership";
import type { GuildRecord } from "../guilds/records";

/** Letters that ask for something, and what becomes of it. */
interface Invitation {
  /** Refuses what its sender can't offer. */
  sent?(world: World, sender: LivePlayer, recipient: LivePlayer): void;
  /** What the letter is about, for when it is answered. */
  about?(world: World, sender: LivePlayer): string | undefined;
  accepted?(world: World, recipient: LivePlayer, sender: LivePlayer, about?: string): void;
  declined?(world: World, recipient: LivePlayer, sender: LivePlayer): void;
}

export const OVER = new Refusal("INVALID_STATE", "That invitation is over.", 409);

export const INVITATIONS: Partial<Record<MailMessage["kind"], Invitation>> = {
  friend_request: {
    sent: befriend,
    // The list of friends may have answered already, and a no there is taken back here.
    accepted(world, recipient, sender) {
      if (!areFriends(world, recipient, sender)) becomeFriends(world, recipient, sender);
    },
    declined(world, recipient, sender) {
      const { account } = sender;
      if (areFriends(world, recipient, sender)) {
        throw new Refusal("INVALID_STATE", `You and ${account.characterName} are friends already.`, 409);
      }
      const asked = friendsOf(world, recipient).find(({ accountId }) => accountId === account.id);
      if (asked?.incoming) changeFriendship(world, recipient, { account_id: account.id, action: "decline" });
    },
  },
  group_invite: {
    sent(world, sender) {
      if (leadsGroup(world, sender)) return;
      throw new Refusal("FORBIDDEN", "Only the Group leader can invite.", 403);
    },
    accepted(world, recipient, sender) {
      if (!leadsGroup(world, sender)) throw OVER;
      joinCrew(world, recipient, sender);
    },
  },
  guild_invite: {
    sent(world, sender, recipient) {
      if (!guildOfOfficer(world, sender)) {
        const text = "Only the guildmaster and stewards of a guild can invite.";
        throw new Refusal("FORBIDDEN", text, 403);
      }
      requireFree(world, recipient);
    },
    about: (world, sender) => guildOfOfficer(world, sender)?.id,
    // Its sender may have left the guild, and lead another one.
    accepted(world, recipient, sender, guildId) {
      const guild = guildOfOfficer(world, sender);
      if (!guild || (guildId && guildId !== guild.id)) throw OVER;
      admit(world, guild, recipient);
    },
  },
  // One is welcome; the way there is one's own.
  homestead_invite: {},
};

function leadsGroup(world: World, { record, account }: LivePlayer): boolean {
  return crewOf(world, record).captainId === account.id;
}

/** The guild that somebody may ask others into. */
function guildOfOfficer(world: World, { account, record }: LivePlayer): GuildRecord | undefined {
  const guild = guildOf(world, record);
  const member = guild && memberOf(guild, account.id);
  return guild?.status === "active" && member && isOfficer(member) ? guild : undefined;
}
