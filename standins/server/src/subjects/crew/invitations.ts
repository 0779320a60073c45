/*
 * Carries an invitation from the leader who sends it to the guest's yes or no. Those that wait are
 * kept for each world under the guest's account id, and readers go through invitationsTo, which
 * leaves out what no longer counts. Both answers take the invitation out of the list first, so it
 * can be answered once. The words for those who meet in a crew are made here too, and groups.ts
 * uses them for its own ways of joining.
 */
import { randomUUID } from "node:crypto";
import type { FlotillaInvite } from "@brindova/protocol/gameState";
import { Refusal } from "../../refusal";
import { crewmatesOf, crewOf, harmonyOf, matesOf } from "../../world/crew";
import type { LivePlayer } from "../../world/players";
import type { PlayerRecord } from "../../world/records";
import type { Command } from "../../world/subject";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { wasNoticed } from "../safety/noticed";
import { capacityOf, isApartFrom, joinCrew } from "./crews";

/**
 * One minute from sending.
 */
const VALID_MS = 60_000;
/** As many as a page is told of. */
const MOST_WAITING = 16;

/** Those that wait for an answer, by who is invited. */
const waitingIn = unsaved((_world: World) => new Map<string, FlotillaInvite[]>());

/** Only those that still count: their time runs, who sent them still leads that crew, and no block stands between. */
export function invitationsTo(world: World, accountId: string): FlotillaInvite[] {
  const now = Date.now();
  const waiting = waitingIn(world).get(accountId) ?? [];
  const guest = world.record.players[accountId];
  // Nothing is removed here. What is filtered out disappears from the store when the next
  // invitation is written or taken.
  return waiting.filter(({ from, flotillaId, expiresAt }) => {
    const sender = world.players.get(from);
    if (!sender || isApartFrom(world, crewOf(world, sender.record), guest)) return false;
    // The crew must be the one from which it was sent: a sender who has since moved to another
    // crew and leads that one does not count.
    return expiresAt > now && sender.record.crewId === flotillaId && leads(world, sender);
  });
}

export const invite: Command<"DOCK_INVITE"> = (world, player, { account_id }) => {
  const guest = world.players.get(account_id);
  // Also one who couldn't join: nobody waits for an answer that never comes.
  if (!guest || guest === player || isApartFrom(world, crewOf(world, player.record), guest.record))
    throw new Refusal("NOT_FOUND", "That explorer is not here just now.");
  if (!leads(world, player)) throw new Refusal("FORBIDDEN", "Only the Group leader can invite.");
  const crewmates = crewmatesOf(world, player);
  if (crewmates.has(account_id)) throw new Refusal("INVALID_STATE", "You are in one Group already.");
  // The sender is among the crewmates, so a crew with room for 8 can invite while it has 7 members
  // or fewer.
  if (crewmates.size >= capacityOf(crewOf(world, player.record)))
    throw new Refusal("INVALID_STATE", "Your Group is full.");
  const { id, characterName } = player.account;
  // A second invitation from the same sender replaces the first, with a new id and a new minute.
  // So the older one does not count towards the limit either.
  const others = invitationsTo(world, account_id).filter(({ from }) => from !== id);
  // With 15 from others this one becomes the 16th; with 16 it is refused.
  if (others.length >= MOST_WAITING) {
    throw new Refusal("INVALID_STATE", "Too many invitations wait there already.");
  }
  const invitation = {
    id: randomUUID(),
    from: id,
    to: account_id,
    flotillaId: player.record.crewId,
    expiresAt: Date.now() + VALID_MS,
    status: "pending",
    fromName: characterName,
  };
  waitingIn(world).set(account_id, [...others, invitation]);
  wasNoticed(world, invitation.id, id, account_id);
  return { message: `Invitation sent to ${guest.account.characterName}.` };
};

export const accept: Command<"DOCK_ACCEPT"> = (world, player, { invite_id }) => {
  // The invitation is used up before the join is tried. If joinCrew refuses, the guest needs a new
  // one.
  const captain = world.players.get(takeInvitation(world, player, invite_id).from);
  if (!captain) throw new Refusal("NOT_FOUND", "That invitation is over.");
  // Comes before the words below, which depend on the trades of the crew with the newcomer in it.
  joinCrew(world, player, captain);
  welcome(world, player);
  return { message: joinedWord(world, player, captain) };
};

export function joinedWord(world: World, newcomer: LivePlayer, { account, record }: LivePlayer): string {
  // Left out for a newcomer who has an `island` on their record. Both additions bring their own
  // leading space, so the sentence also ends well without them.
  const way = newcomer.record.island ? "" : wayToExpedition(world, record);
  return `You joined the Group of ${account.characterName}.${way}${wordOnHarmony(world, record)}`;
}

/** How one follows somebody of one's crew who is on an expedition. Ends the news. */
export function wayToExpedition(world: World, { room = "" }: PlayerRecord): string {
  const isAway = world.record.expeditions[room] !== undefined;
  return isAway ? " They are on an expedition: choose Visit beside their name in Group to follow." : "";
}

/** What whoever meets in a crew hears of their trades, if these differ. */
function wordOnHarmony(world: World, record: PlayerRecord): string {
  // No harmony counts as tier 1, which is not worth a word. Two different trades give tier 2, and
  // the sentence appears.
  const isHelping = (harmonyOf(world, record)?.tier ?? 1) > 1;
  return isHelping ? " Your trades differ: together you all walk, gather and build faster." : "";
}

/** Tells the others of a crew who has come. */
export function welcome(world: World, newcomer: LivePlayer): void {
  const word = `${newcomer.account.characterName} joined your Group.${wordOnHarmony(world, newcomer.record)}`;
  // Goes to the mates of the newcomer, so they must have joined already.
  for (const mate of matesOf(world, newcomer)) world.tell(mate, word);
}

export const decline: Command<"DOCK_DECLINE"> = (world, player, { invite_id }) => {
  // Taken before looking whether a sender was found, so a no removes the invitation in any case.
  const sender = world.players.get(takeInvitation(world, player, invite_id).from);
  // They may be waiting to set out.
  if (sender) world.tell(sender, `${player.account.characterName} does not join your Group now.`);
  return {};
};

/**
 * Finds an invitation only among those that still count for this very account. An id that is
 * unknown, out of time or meant for somebody else gets the same refusal.
 */
function takeInvitation(world: World, { account }: LivePlayer, id: string): FlotillaInvite {
  const waiting = invitationsTo(world, account.id);
  const invitation = waiting.find((one) => one.id === id);
  if (!invitation) throw new Refusal("NOT_FOUND", "That invitation is over.");
  // Writes back the filtered list without this one: other invitations stay open, and those that
  // lapsed are dropped along the way.
  waitingIn(world).set(
    account.id,
    waiting.filter((one) => one !== invitation),
  );
  return invitation;
}

/**
 * Also true for somebody alone, who is captain of a crew of one; that is how a first invitation
 * can be sent. Whoever needs a real Group has to ask groupOf as well.
 */
export function leads(world: World, { record, account }: LivePlayer): boolean {
  return crewOf(world, record).captainId === account.id;
}
