/*
 * Answers the routes by which players find company: the list of open groups, invitations by
 * username, and signals about what somebody feels like doing. The list is worked out from the
 * crews at each request and nothing of it is stored. Invitations and signals are handed on to the
 * crew and discovery modules, which keep their own rules. When an account is forgotten, its signal
 * goes too.
 */
import { regionAt } from "@brindova/content/world-geography/coast";
import { FriendByNameBody } from "@brindova/protocol/rest/friends";
import type { OpenGroupEntry } from "@brindova/protocol/rest/groups";
import { CompanionQuery, CompanionSignalBody } from "@brindova/protocol/rest/social";
import { withBody, withQuery } from "../../api/routes";
import { Refusal } from "../../refusal";
import { type LivePlayer, outdoorPoint } from "../../world/players";
import { welcomesVisits } from "../../world/settings";
import type { Subject } from "../../world/subject";
import type { World } from "../../world/World";
import { capacityOf, isApartFrom } from "../crew/crews";
import { invite } from "../crew/invitations";
import { signalsIn } from "../crew/signals";
import { changeSignal, discoveryFor } from "./discovery";

/** Finding company: open groups, and players who feel like the same. */
export const GROUPS: Subject = {
  routes: {
    "GET /v1/groups/open": ({ world, player }) => ({ groups: openGroupsFor(world, player) }),
    "POST /v1/groups/invite-by-username": withBody(FriendByNameBody, ({ world, player }, { username }) => {
      // The name is turned into an account id, since invitations go by id, and the reply returns
      // the names as the account has them, not as they were typed.
      const guest = world.playerNamed(username);
      if (!guest) throw new Refusal("NOT_FOUND", "That explorer is not here just now.", 404);
      invite(world, player, { account_id: guest.account.id });
      return { character_name: guest.account.characterName, username: guest.account.username };
    }),
    "GET /v1/groups/discovery": withQuery(CompanionQuery, ({ world, player }, { follow }) =>
      discoveryFor(world, player, follow),
    ),
    "PUT /v1/groups/discovery": withBody(CompanionSignalBody, ({ world, player }, change) => {
      // The change comes first, so that the reply already shows its result. If it is refused, the
      // throw keeps the reply from being built.
      changeSignal(world, player, change);
      return discoveryFor(world, player);
    }),
  },
  forget: (world, accountId) => void signalsIn(world).delete(accountId),
};

/** Those with room whose leader is here, the newest first. */
function openGroupsFor(world: World, player: LivePlayer): OpenGroupEntry[] {
  // An empty array drops a crew from the list, and an object keeps it, so filtering and mapping
  // take one pass.
  return Object.entries(world.record.crews)
    .flatMap(([groupId, crew]) => {
      const { group, members, captainId } = crew;
      const leader = world.players.get(captainId);
      // The room is measured against the capacity of the crew: at a capacity of 2, a group with 2
      // members is no longer offered.
      const isOffered = group?.listed && members.length < capacityOf(crew);
      // The separate test of the group also tells the compiler that it exists in the lines below.
      // A leader who isn't in world.players hides the group until they return.
      if (!group || !isOffered || !leader || isApartFrom(world, crew, player.record)) return [];
      if (groupId === player.record.crewId) return [];
      const point = outdoorPoint(leader);
      const { title, joinMode, maxSize, createdAt, requests } = group;
      const { characterName: leaderName, username: leaderUsername } = leader.account;
      // Spreading false adds nothing, so x and y are missing altogether when the leader doesn't
      // welcome visits. The region is given either way.
      const entry: OpenGroupEntry = {
        groupId,
        title: title || `${leaderName}’s Group`,
        joinMode,
        memberCount: members.length,
        maxSize,
        leaderName,
        leaderUsername,
        regionId: regionAt(point.x, point.y),
        ...(welcomesVisits(leader) && { x: Math.round(point.x), y: Math.round(point.y) }),
        requested: requests.some(({ accountId }) => accountId === player.account.id),
      };
      // The time of creation travels beside the entry for the sorting alone and is stripped
      // afterwards, so it doesn't reach the client.
      return { entry, createdAt };
    })
    .sort((a, b) => b.createdAt - a.createdAt)
    .map(({ entry }) => entry);
}
