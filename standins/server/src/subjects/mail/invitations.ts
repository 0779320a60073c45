import type { MailMessage } from "@brindova/protocol/rest/mail";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { crewOf, joinCrew } from "../crew/crews";
import { areFriends, befriend, changeFriendship, friendsOf } from "../friends/friendships";
import { guildOf, isOfficer, memberOf } from "../guilds/guild";
import { admit, requireFree } from "../guilds/membership";
import type { GuildRecord } from "../guilds/records";

/** Letters that ask for something, and what becomes of it. */
interface Invitation {
  /** Refuses what its sender can't offer. */
  sent?(world: World, sender: LivePlayer, recipient: LivePlayer): void;
  accepted?(world: World, recipient: LivePlayer, sender: LivePlayer): void;
  declined?(world: World, recipient: LivePlayer, sender: LivePlayer): void;
}

export const INVITATIONS: Partial<Record<MailMessage["kind"], Invitation>> = {
  friend_request: {
    sent: befriend,
    // The list of friends may have answered already.
    accepted(world, recipient, sender) {
      if (!areFriends(world, recipient, sender)) befriend(world, recipient, sender);
    },
    declined(world, recipient, { account }) {
      const asked = friendsOf(world, recipient).find(({ accountId }) => accountId === account.id);
      if (asked?.incoming) changeFriendship(world, recipient, { account_id: account.id, action: "decline" });
    },
  },
  group_invite: {
    sent: requireLeader,
    accepted(world, recipient, sender) {
      requireLeader(world, sender);
      joinCrew(world, recipient, sender);
    },
  },
  guild_invite: {
    sent(world, sender, recipient) {
      inviter(world, sender);
      requireFree(world, recipient);
    },
    accepted: (world, recipient, sender) => admit(world, inviter(world, sender), recipient),
  },
  // One is welcome; the way there is one's own.
  homestead_invite: {},
};

function requireLeader(world: World, { record, account }: LivePlayer): void {
  if (crewOf(world, record).captainId === account.id) return;
  throw new Refusal("FORBIDDEN", "Only the Group leader can invite.", 403);
}

/** The guild that somebody may ask others into. */
function inviter(world: World, { account, record }: LivePlayer): GuildRecord {
  const guild = guildOf(world, record);
  const member = guild && memberOf(guild, account.id);
  if (guild?.status === "active" && member && isOfficer(member)) return guild;
  throw new Refusal("FORBIDDEN", "Only the guildmaster and stewards of a guild can invite.", 403);
}
