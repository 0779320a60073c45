import { FriendByNameBody, FriendshipBody } from "@brindova/protocol/rest/friends";
import { withBody } from "../../api/routes";
import type { Subject } from "../subject";
import { lastOf } from "../talk/letters";
import { befriend, changeFriendship, friendsOf } from "./friendships";

/** Who knows whom. There are no invitations by link. */
export const FRIENDS: Subject = {
  newWorld: () => ({ friendships: [] }),
  routes: {
    "GET /v1/invitations": ({ world, player }) => ({
      friends: friendsOf(world, player).map((friend) =>
        friend.state === "accepted" ? { ...friend, ...lastOf(world, player, friend.accountId) } : friend,
      ),
      invitations: [],
    }),
    "POST /v1/friends": withBody(FriendshipBody, ({ world, player }, change) => {
      changeFriendship(world, player, change);
      return {};
    }),
    "POST /v1/friends/request-by-username": withBody(FriendByNameBody, ({ world, player }, { username }) => {
      return befriend(world, player, world.playerNamed(username.trim().replace(/^@/, "")));
    }),
  },
  forget({ record }, accountId) {
    record.friendships = record.friendships.filter(({ from, to }) => from !== accountId && to !== accountId);
  },
};
