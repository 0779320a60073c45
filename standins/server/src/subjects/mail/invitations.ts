import type { MailMessage } from "@brindova/protocol/rest/mail";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { crewOf, joinCrew } from "../crew/crews";
import { areFriends, befriend, changeFriendship, friendsOf } from "../friends/friendships";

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
  // One is welcome; the way there is one's own.
  homestead_invite: {},
};

function requireLeader(world: World, { record, account }: LivePlayer): void {
  if (crewOf(world, record).captainId === account.id) return;
  throw new Refusal("FORBIDDEN", "Only the Group leader can invite.", 403);
}
