/*
 * Keeps who is friends with whom in one flat list of the world, where a request and a friendship
 * are the same entry before and after `accepted` turns true. A pair is looked up in both
 * directions, so whoever asks second accepts the entry of the first instead of adding another.
 * Changes are checked and refused before anything is written; then the world is marked as changed
 * and the other player is told. Blocks are looked at on reading, so an accepted entry alone does
 * not yet make two players friends.
 */
import { randomUUID } from "node:crypto";
import { portraitOf } from "@brindova/content/characters";
import type { FriendEvent } from "@brindova/protocol/messages";
import type { FriendEntry, FriendRequestAnswer, FriendshipChange } from "@brindova/protocol/rest/friends";
import type { Account } from "../../accounts/records";
import { Budget } from "../../budget";
import { Refusal } from "../../refusal";
import { areApart } from "../../world/blocks";
import { crewmatesOf } from "../../world/crew";
import type { LivePlayer } from "../../world/players";
import { settingsOf, welcomesVisits } from "../../world/settings";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { closeRequests } from "../mail/post";

export interface Friendship {
  /**
   * Given out as `requestId`, so that an answer can name the request it is meant for.
   */
  id: string;
  /** Who asked. */
  from: string;
  to: string;
  /**
   * False while the request waits. Ending a friendship drops the entry and does not set this back.
   */
  accepted: boolean;
}

declare module "../../world/records" {
  interface WorldRecord {
    /** Also those that were asked for and not answered yet. */
    friendships: Friendship[];
  }
}

/**
 * Compared with what friendsOf lists, so waiting requests in both directions take up room too,
 * while entries behind a block do not. With 199 one more fits, with 200 none.
 */
const MOST_FRIENDS = 200;

const requestsLeft = unsaved((_: Account) => new Budget(10, 1 / 30));

/** A player's friends and requests, without those with whom a block stands between. */
export function friendsOf(world: World, player: LivePlayer): FriendEntry[] {
  const { id } = player.account;
  const crewmates = crewmatesOf(world, player);
  return world.record.friendships.flatMap((friendship) => {
    if (friendship.from !== id && friendship.to !== id) return [];
    const incoming = friendship.to === id;
    const other = world.playerWith(incoming ? friendship.from : friendship.to);
    return other && !areApart(player.record, other.record)
      ? entryOf(world, friendship, other, incoming, crewmates)
      : [];
  });
}

function entryOf(
  world: World,
  { id, accepted }: Friendship,
  other: LivePlayer,
  incoming: boolean,
  crewmates: ReadonlySet<string>,
): FriendEntry {
  const { id: accountId, username, characterName, characterId, appearance } = other.account;
  // `presence` goes out only together with `online`, so an invisible friend looks just like one
  // who is away.
  const { presence } = settingsOf(other);
  // Whoever has not accepted yet does not learn who plays.
  const online = accepted && presence !== "invisible" && world.players.has(accountId);
  return {
    accountId,
    username,
    characterName,
    characterId: portraitOf(characterId, appearance),
    requestId: id,
    online,
    canVisit: online && (welcomesVisits(other) || crewmates.has(accountId)),
    ...(accepted ? { state: "accepted" } : { state: "pending", incoming }),
    ...(online && { presence }),
  };
}

/** Asks somebody, or accepts what they asked before. */
export function befriend(
  world: World,
  player: LivePlayer,
  other: LivePlayer | undefined,
): FriendRequestAnswer {
  // Has to come before the check of areApart, which would tell the one who blocked that nobody has
  // that name.
  if (other && player.record.blocked?.includes(other.account.id)) {
    const text = `You blocked ${other.account.characterName}, and a block can't be taken back.`;
    throw new Refusal("INVALID_STATE", text, 409);
  }
  // A missing player and a block get the same answer, so the asker can't tell one from the other.
  if (!other || areApart(player.record, other.record)) {
    throw new Refusal("NOT_FOUND", "No explorer has that name.", 404);
  }
  const { id, username, characterName } = other.account;
  if (id === player.account.id) throw new Refusal("INVALID_STATE", "That is you.", 409);
  const answer = (status: string) => ({ status, character_name: characterName, username });
  // An entry between the two settles the matter in three ways: accepted is refused, one's own gets
  // "pending" again with nothing added or sent, and one from the other side counts as their
  // consent.
  const known = between(world, player.account.id, id);
  if (known?.accepted)
    throw new Refusal("INVALID_STATE", `You and ${characterName} are friends already.`, 409);
  if (known?.from === player.account.id) return answer("pending");
  if (known) {
    becomeFriends(world, player, other);
    return answer("accepted");
  }
  // Both lists are checked, as the new entry will stand in each. This comes before the budget, so
  // a full list uses up no attempt; neither does repeating or accepting a request.
  requireRoom(world, player, other);
  if (!requestsLeft(player.account).take()) {
    throw new Refusal("RATE_LIMITED", "Wait a moment before asking again.", 429);
  }
  world.record.friendships.push({ id: randomUUID(), from: player.account.id, to: id, accepted: false });
  world.changed();
  tell(player, other, "request");
  return answer("pending");
}

/** Without a question: both have agreed already. */
export function becomeFriends(world: World, player: LivePlayer, other: LivePlayer): void {
  const [from, to] = [player.account.id, other.account.id];
  // A waiting entry is already counted in both lists, so accepting it needs no room. Only a pair
  // without an entry, such as after a friend code, is checked and added.
  const known = between(world, from, to);
  if (!known) requireRoom(world, player, other);
  if (known) known.accepted = true;
  else world.record.friendships.push({ id: randomUUID(), from, to, accepted: true });
  closeRequests(world, [from, to], "accepted");
  world.changed();
  tell(player, other, "accepted");
}

function requireRoom(world: World, ...players: LivePlayer[]): void {
  if (players.every((player) => friendsOf(world, player).length < MOST_FRIENDS)) return;
  throw new Refusal("INVALID_STATE", "That list of friends is full.", 409);
}

/** Answers a request, takes one's own back, or ends a friendship. */
export function changeFriendship(world: World, player: LivePlayer, change: FriendshipChange): void {
  const { account_id, action, request_id } = change;
  const other = world.playerWith(account_id);
  if (action === "request") {
    befriend(world, player, other);
    return;
  }
  const known = between(world, player.account.id, account_id);
  const isMine = known?.from === player.account.id;
  // `isMine` is also false when there is no entry at all, so accept and decline seem to fit then;
  // `isCurrent` is what turns that case away.
  const fits = { accept: !isMine, decline: !isMine, cancel: isMine, remove: true }[action];
  // Remove needs an accepted entry, the other actions one that still waits. `request_id` may be
  // left out, but if given it must match, so a late answer to an old request can't touch a newer
  // one between the same two.
  const isCurrent =
    known && known.accepted === (action === "remove") && [undefined, known.id].includes(request_id);
  if (!other || !isCurrent || !fits || areApart(player.record, other.record)) {
    throw new Refusal("INVALID_STATE", "That request is over.", 409);
  }
  if (action === "accept") {
    becomeFriends(world, player, other);
    return;
  }
  world.record.friendships = world.record.friendships.filter((one) => one !== known);
  if (action !== "decline") closeRequests(world, [player.account.id, account_id], "expired");
  if (action === "remove") endMeetings(world, player.account.id, account_id);
  world.changed();
  tell(player, other, "ended");
}

/** Nobody is asked to stay friends with whom they have just parted from. */
function endMeetings({ record }: World, one: string, other: string): void {
  // Either of them may have been the host. Invitations with a third player stay.
  record.invitations = record.invitations.filter(({ hostId, guestId }) => {
    return !(hostId === one && guestId === other) && !(hostId === other && guestId === one);
  });
}

/** Tells somebody what a player wants of them, or has agreed to. */
export function tellOf({ account }: LivePlayer, other: LivePlayer, kind: FriendEvent["kind"]): void {
  // The message describes the player who acted, not the one who receives it.
  const { id: account_id, username, characterName: character_name } = account;
  other.send({ type: "friend_event", kind, account_id, username, character_name });
}

export function areFriends(world: World, one: LivePlayer, other: LivePlayer): boolean {
  const isKnown = between(world, one.account.id, other.account.id)?.accepted ?? false;
  return isKnown && !areApart(one.record, other.record);
}

/**
 * Whoever adds an entry looks here first, in both directions, which keeps each pair at one entry.
 */
function between(world: World, one: string, other: string): Friendship | undefined {
  return world.record.friendships.find(({ from, to }) => {
    return (from === one && to === other) || (from === other && to === one);
  });
}

function tell(player: LivePlayer, other: LivePlayer, kind: FriendEvent["kind"]): void {
  tellOf(player, other, kind);
  // What waits for an answer is counted together with the invitations.
  other.send({ type: "invitation_changed" });
}
