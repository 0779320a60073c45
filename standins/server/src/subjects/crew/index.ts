/*
 * Joins the parts of this folder into one Subject: where crews are stored, which handler answers
 * which command, what a player's view of the game shows of crews, and the work done each second or
 * when an account is forgotten. Nearly all of it is handed on to the neighbouring modules; only
 * leaving and removing is decided here, since one command serves both.
 */
import { Refusal } from "../../refusal";
import { crewmatesOf, crewOf, harmonyOf } from "../../world/crew";
import type { LivePlayer } from "../../world/players";
import type { Reply, Subject } from "../../world/subject";
import type { World } from "../../world/World";
import { passOnLead } from "./absence";
import { endCrew, flotillaOf, forgetRequests, groupOf, leaveCrew } from "./crews";
import { GROUP_COMMANDS } from "./groups";
import { accept, decline, invitationsTo, invite } from "./invitations";
import { cancelProposal, endLateJourneys, withProposal } from "./proposals";

/** Players who are out together. */
export const CREW: Subject = {
  newWorld: () => ({ crews: {} }),
  commands: {
    ...GROUP_COMMANDS,
    DOCK_INVITE: invite,
    DOCK_ACCEPT: accept,
    DOCK_DECLINE: decline,
    DESTINATION_CANCEL: cancelProposal,
    FLOTILLA_LEAVE: (world, player, { account_id }) => leave(world, player, account_id),
  },
  game: (world, player) => {
    const invites = invitationsTo(world, player.account.id);
    // A host who is not in the world gives an empty list, which flatMap drops.
    const hosts = invites.flatMap(({ from }) => world.players.get(from) ?? []);
    const { id } = player.account;
    // Stands first in the list below, so the cut at 16 cannot drop the player's own crew. With 16
    // invitations there would be 17 entries, and the last host's goes.
    const own = withProposal(world, player, flotillaOf(world, player, id));
    const teamSynergy = harmonyOf(world, player.record);
    return {
      flotillas: [own, ...hosts.map((host) => flotillaOf(world, host, id))].slice(0, 16),
      invites,
      ...(teamSynergy && { teamSynergy }),
    };
  },
  everySecond: (world) => {
    passOnLead(world);
    endLateJourneys(world);
  },
  forget: (world, accountId) => {
    const record = world.record.players[accountId];
    if (record) leaveCrew(world, record);
    // Also without a player record, because requests lie with the crews that were asked and not
    // with the asker.
    forgetRequests(world, accountId);
  },
};

/** Oneself, or as the leader somebody else. */
function leave(world: World, player: LivePlayer, accountId = player.account.id): Reply {
  const crewmates = crewmatesOf(world, player);
  const isOneself = accountId === player.account.id;
  // crewmatesOf counts the player too, so 1 means the last one in a Group. They end it; the check
  // for fewer than 2 further down would refuse them.
  if (isOneself && crewmates.size === 1 && groupOf(world, player)) {
    endCrew(world, player.record);
    return { message: "You left the Group." };
  }
  // An id from outside the crew finds nobody, so a leader can remove only their own crewmates.
  const leaving = crewmates.has(accountId) ? world.playerWith(accountId) : undefined;
  if (!leaving || crewmates.size < 2) throw new Refusal("INVALID_STATE", "There is no such Group to leave.");
  // Asked only when it concerns somebody else: everybody may leave by themselves.
  if (!isOneself && crewOf(world, player.record).captainId !== player.account.id) {
    throw new Refusal("FORBIDDEN", "Only the Group leader can remove somebody.");
  }
  leaveCrew(world, leaving.record);
  if (isOneself) return { message: "You left the Group." };
  world.tell(leaving, "You were removed from the Group.");
  return {};
}
