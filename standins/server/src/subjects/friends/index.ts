/*
 * Binds the routes for friends, codes and visits to the functions that do the work, and gives a
 * new world its empty list of friendships. Handlers only pass on the asking player and the body;
 * refusals come from below.
 */
import { FriendByNameBody, FriendCodeBody, FriendshipBody, VisitBody } from "@brindova/protocol/rest/friends";
import { withBody } from "../../api/routes";
import type { Subject } from "../../world/subject";
import { claimCode, createCode, revokeCode } from "./codes";
import { befriend, changeFriendship } from "./friendships";
import { visit } from "./visits";

/** Who knows whom, and who may come to whom. */
export const FRIENDS: Subject = {
  newWorld: () => ({ friendships: [] }),
  routes: {
    "POST /v1/friends": withBody(FriendshipBody, ({ world, player }, change) => {
      changeFriendship(world, player, change);
      return {};
    }),
    "POST /v1/friends/request-by-username": withBody(FriendByNameBody, ({ world, player }, { username }) => {
      // The name may belong to nobody: befriend takes a missing player and refuses.
      return befriend(world, player, world.playerNamed(username));
    }),
    "POST /v1/friends/code": ({ world, player }) => createCode(world, player),
    "DELETE /v1/friends/code": ({ world, player }) => {
      revokeCode(world, player);
      return {};
    },
    "POST /v1/friends/code/claim": withBody(FriendCodeBody, ({ world, player }, { code }) => {
      claimCode(world, player, code);
      // A repeated claim by the same friend returns quietly from claimCode, so it reads this
      // answer too.
      return { state: "accepted" };
    }),
    "POST /v1/world/visit": withBody(VisitBody, ({ world, player }, { account_id }) => {
      return visit(world, player, account_id);
    }),
  },
  forget({ record }, accountId) {
    record.friendships = record.friendships.filter(({ from, to }) => from !== accountId && to !== accountId);
    for (const player of Object.values(record.players)) {
      // Such a code is spent already, so its owner loses nothing that somebody could still claim.
      if (player.friendCode?.claimedBy === accountId) delete player.friendCode;
    }
  },
};
