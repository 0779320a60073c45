import type { MailMessage } from "@brindova/protocol/rest/mail";
import { Refusal } from "../../refusal";
import { crewOf } from "../../world/crew";
import { guildOf } from "../../world/guild";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { capacityOf, isApartFrom, joinCrew } from "../crew/crews";
import { leads } from "../crew/invitations";
import { becomeFriends, befriend, changeFriendship, friendsOf } from "../friends/friendships";
import { isOfficer, memberOf } from "../guilds/guild";
import { admit, requireInvitable } from "../guilds/membership";
import type { GuildRecord } from "../guilds/records";

/** Letters that ask for something, and what becomes of it. */
interface Invitation {
  /** Refuses what its sender can't offer, and answers what needs no answer any more. */
  sent?(world: World, sender: LivePlayer, recipient: LivePlayer): "accepted" | undefined;
  /** What the letter is about, for when it is answered. */
  about?(world: World, sender: LivePlayer): string | undefined;
  /** Whether its sender can't offer it any more. */
  isOver?(world: World, sender: LivePlayer, about?: string): boolean;
  accepted?(world: World, recipient: LivePlayer, sender: LivePlayer): void;
  declined?(world: World, recipient: LivePlayer, sender: LivePlayer): void;
}

export const INVITATIONS: Partial<Record<MailMessage["kind"], Invitation>> = {
  friend_request: {
    sent: (...asked) => (befriend(...asked).status === "accepted" ? "accepted" : undefined),
    // Also after a no in the list of friends: it is taken back here.
    accepted: becomeFriends,
    declined(world, recipient, sender) {
      const { account } = sender;
      const asked = friendsOf(world, recipient).find(({ accountId }) => accountId === account.id);
      if (asked?.incoming) changeFriendship(world, recipient, { account_id: account.id, action: "decline" });
    },
  },
  group_invite: {
    sent(world, sender, recipient) {
      if (!leads(world, sender)) throw new Refusal("FORBIDDEN", "Only the Group leader can invite.", 403);
      const crew = crewOf(world, sender.record);
      if (isApartFrom(world, crew, recipient.record))
        throw new Refusal("FORBIDDEN", "That explorer is not available.", 403);
      if (recipient.record.crewId === sender.record.crewId)
        throw new Refusal("INVALID_STATE", "You are in one Group already.", 409);
      if (crew.members.length >= capacityOf(crew))
        throw new Refusal("INVALID_STATE", "Your Group is full.", 409);
      return undefined;
    },
    isOver: (world, sender) => !leads(world, sender),
    accepted: joinCrew,
  },
  guild_invite: {
    sent(world, sender, recipient) {
      const guild = guildOfOfficer(world, sender);
      if (!guild) {
        const text = "Only the guildmaster and stewards of a guild can invite.";
        throw new Refusal("FORBIDDEN", text, 403);
      }
      requireInvitable(world, recipient, guild);
      return undefined;
    },
    about: (world, sender) => guildOfOfficer(world, sender)?.id,
    // They may have left the guild, and lead another one.
    isOver(world, sender, guildId) {
      const guild = guildOfOfficer(world, sender);
      return !guild || (guildId !== undefined && guildId !== guild.id);
    },
    accepted(world, recipient, sender) {
      const guild = guildOfOfficer(world, sender);
      // Whoever has come in by another way meanwhile needs not leave it first.
      if (guild && guildOf(world, recipient.record) !== guild) admit(world, guild, recipient);
    },
  },
  // One is welcome; the way there is one's own.
  homestead_invite: {},
};

/** The guild that somebody may ask others into. */
function guildOfOfficer(world: World, { account, record }: LivePlayer): GuildRecord | undefined {
  const guild = guildOf(world, record);
  const member = guild && memberOf(guild, account.id);
  return guild?.status === "active" && member && isOfficer(member) ? guild : undefined;
}
