/*
 * Joins the two halves of bringing friends in: the invitations themselves and the rewards for
 * newcomers. The routes check the body, pass world and player on to the functions beside this
 * file, and those throw a refusal where a step is not allowed. The directory merges friends,
 * invitations and rewards into one answer, while the clock drives the counting of play.
 */
import {
  InvitationActionBody,
  type InvitationsDirectory,
  InvitationTokenBody,
  MeetBody,
} from "@brindova/protocol/rest/friends";
import { type Call, withBody } from "../../api/routes";
import type { Subject } from "../../world/subject";
import { friendsOf } from "../friends/friendships";
import { lastOf } from "../talk/letters";
import { change, claim, invitationsOf, invite, meet, preview } from "./invitations";
import { countPlay, forgetReferrals, refer, rewardsOf } from "./referrals";

/** Private links for friends who do not play yet, and how friends arrange to meet. */
export const INVITATIONS: Subject = {
  newWorld: () => ({ invitations: [], referrals: [] }),
  routes: {
    "GET /v1/invitations": directoryFor,
    "POST /v1/invitations": withBody(InvitationTokenBody, ({ world, player }, { token }) =>
      invite(world, player, token),
    ),
    // Also for those who have no account yet.
    "POST /v1/invitations/preview": withBody(InvitationTokenBody, ({ world }, { token }) =>
      preview(world, token),
    ),
    "POST /v1/invitations/claim": withBody(InvitationTokenBody, ({ world, player }, { token }) => {
      // The claim runs first and throws when the invitation is not free, so no referral arises
      // from a failed one. A repeated claim gets here again, but refer leaves an existing referral
      // alone.
      refer(world, claim(world, player, token), player);
      return {};
    }),
    "POST /v1/invitations/action": withBody(InvitationActionBody, ({ world, player }, { id, action }) => {
      change(world, player, id, action);
      return {};
    }),
    "POST /v1/friends/meet": withBody(MeetBody, ({ world, player }, { account_id }) =>
      meet(world, player, account_id),
    ),
  },
  // Searches just what this player is shown. An id of strangers, or one behind a block, gives
  // undefined, and so does an open invitation that nobody has claimed.
  authorOf: (world, player, id) => invitationsOf(world, player).find((one) => one.id === id)?.accountId,
  everySecond: countPlay,
  forget(world, accountId) {
    const { record } = world;
    record.invitations = record.invitations.filter(({ hostId, guestId }) => {
      return hostId !== accountId && guestId !== accountId;
    });
    forgetReferrals(world, accountId);
  },
};

function directoryFor({ world, player }: Call): InvitationsDirectory {
  const friends = friendsOf(world, player).map((friend) =>
    friend.state === "accepted" ? { ...friend, ...lastOf(world, player, friend.accountId) } : friend,
  );
  return { friends, invitations: invitationsOf(world, player), ...rewardsOf(world, player) };
}
