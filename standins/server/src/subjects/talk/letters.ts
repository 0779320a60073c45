/*
 * Keeps the letters between friends in one list for the whole world, `record.letters`, from which
 * `lettersBetween` picks those of a pair. A conversation is open only while each of the two has
 * the other in `writesWith`; until then neither can read or write in it. Letters run out some time
 * after they were read or removed: reading skips them from then on, and the next letter that
 * anybody writes deletes them. Changes to letters end in `tellBoth`, which marks the world as
 * changed and tells whichever of the two is present.
 */
import { DIRECT_MESSAGE_MAX_GRAPHEMES } from "@brindova/protocol/constants";
import type { ConversationView } from "@brindova/protocol/rest/conversation";
import type { FriendEntry } from "@brindova/protocol/rest/friends";
import type { ChatSendIntent, MessageAction } from "@brindova/protocol/rest/social";
import type { Account } from "../../accounts/records";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import { wantsQuiet } from "../../world/settings";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { areFriends, tellOf } from "../friends/friendships";
import { requireCalm } from "./budget";
import {
  changeLine,
  isSaid,
  type Line,
  newLine,
  requireFitting,
  requireReaders,
  revisionOf,
  shownTo,
  standingLine,
} from "./lines";

/** What two friends write to each other. It waits for whoever is away. */

interface Letter extends Line {
  to: string;
  read: boolean;
  /** Older servers saved only that it was. */
  readAt?: number;
}

declare module "../../world/records" {
  interface WorldRecord {
    letters: Letter[];
  }
  interface PlayerRecord {
    /** The friends with whom the player wants to write. */
    writesWith: string[];
  }
}

/** The friends who a player knows want to write: the player has opened the conversation since. */
const knownWishes = unsaved((_: Account) => new Set<string>());

/** From when on it was read. Before, it waits. */
const KEPT_MS = 30 * 24 * 60 * 60_000;
/**
 * For each pair, counting removed letters that have not run out. At 200 the oldest makes room for
 * the new one, read or not.
 */
const MOST_LETTERS = 200;

/**
 * An unread letter that still stands is always 30 days from its end, so it never runs out. One
 * written on day 0 and read on day 10 is kept until day 40. Without `readAt`, the days count from
 * the writing, which also holds for a letter removed unread.
 */
const keptUntil = ({ at, read, removed, readAt = at }: Letter) =>
  (read || removed ? readAt : Date.now()) + KEPT_MS;

export function viewWith(world: World, player: LivePlayer, peerId: string): ConversationView {
  const peer = friendOf(world, player, peerId);
  const optedIn = agreesWith(player, peer);
  const enabled = isOpen(player, peer);
  const letters = lettersBetween(world, player.account.id, peerId);
  // This tells players who have not agreed yet that the other waits for them.
  const recipientCount = agreesWith(peer, player) ? 1 : 0;
  // Reading has a side effect here: the wish now counts as seen. It is new only once, so the
  // message to the player is not sent again at the next view.
  if (hasNewWish(peer, player)) {
    knownWishes(player.account).add(peerId);
    player.send({ type: "conversation_changed" });
  }
  return {
    audience: { enabled, optedIn, revision: revisionOf(readersOf(player, peer)), recipientCount },
    messages: enabled
      ? letters.map((letter) => {
          const { to, read } = letter;
          // `shownTo` adds this to `at` again, so `expiresAt` comes out as `keptUntil`: written on
          // day 0 and read on day 10, that is 40 days.
          const keptMs = keptUntil(letter) - letter.at;
          return { ...shownTo(world, player, letter, letters, keptMs), to, read };
        })
      : [],
  };
}

export function agreeWith(world: World, player: LivePlayer, peerId: string, enabled: boolean): void {
  const peer = friendOf(world, player, peerId);
  // Asking for what already holds costs no budget and tells nobody anything.
  if (enabled === agreesWith(player, peer)) return;
  requireCalm(player.account);
  const others = player.record.writesWith.filter((id) => id !== peerId);
  player.record.writesWith = enabled ? [...others, peerId] : others;
  // Forgotten on withdrawal as well as on agreement, so a wish that is taken back and made again
  // is new to the peer once more.
  knownWishes(peer.account).delete(player.account.id);
  world.changed();
  for (const one of [player, peer]) one.send({ type: "conversation_access_changed" });
  if (!enabled || wantsQuiet(peer)) return;
  if (isOpen(player, peer)) {
    const { characterName } = player.account;
    const news = `You and ${characterName} can write to each other now: see Messages in the chat.`;
    world.tell(peer, news, 6000);
  } else tellOf(player, peer, "write");
}

export function writeTo(world: World, player: LivePlayer, peerId: string, intent: ChatSendIntent): void {
  // This comes first, so that repeating a letter that did arrive succeeds even if the friendship
  // or the readers have changed since.
  if (isSaid(world.record.letters, player, intent)) return;
  const peer = friendOf(world, player, peerId);
  if (!isOpen(player, peer)) {
    throw new Refusal("FORBIDDEN", "This conversation opens when both friends allow it.", 403);
  }
  requireFitting(intent, DIRECT_MESSAGE_MAX_GRAPHEMES);
  requireReaders(readersOf(player, peer), intent);
  const before = lettersBetween(world, player.account.id, peerId);
  // Called only for its refusal: the answered letter must be one of this pair's, not run out and
  // not removed.
  if (intent.reply_to) standingLine(before, intent.reply_to);
  // `newLine` asks for breath, so it comes after the checks that could still refuse the letter.
  const letter = { ...newLine(world, player, intent), to: peerId, read: false };
  const oldest = before.length >= MOST_LETTERS ? before[0] : undefined;
  // This sweeps run-out letters of all pairs, not only of this one. The new letter goes last,
  // which keeps the list in order of writing, and `before[0]` the oldest.
  const kept = world.record.letters.filter((one) => one !== oldest && keptUntil(one) > letter.at);
  world.record.letters = [...kept, letter];
  tellBoth(world, letter);
}

/** Also when the friendship is over. */
export function letterAuthor({ record }: World, readerId: string, letterId: string): string | undefined {
  // Finds only letters that the reader received, never their own. It also finds one that has run
  // out, as long as no later letter has swept it away.
  return record.letters.find(({ id, to }) => id === letterId && to === readerId)?.from;
}

export function changeLetter(
  world: World,
  player: LivePlayer,
  peerId: string,
  id: string,
  change: MessageAction,
) {
  friendOf(world, player, peerId);
  const letter = standingLine(lettersBetween(world, player.account.id, peerId), id);
  changeLine(letter, player, change);
  tellBoth(world, letter);
}

export function markRead(world: World, player: LivePlayer, peerId: string, ids: readonly string[]): void {
  const letters = lettersBetween(world, player.account.id, peerId).filter(({ id }) => ids.includes(id));
  for (const letter of letters) {
    // Only the receiver can mark a letter, and only once: a second reading would otherwise move
    // `readAt` and keep the letter longer.
    if (letter.to === player.account.id && !letter.read)
      Object.assign(letter, { read: true, readAt: Date.now() });
  }
  if (letters.length > 0) tellBoth(world, letters[0]);
}

/** What the list of friends tells of what was written. A friend who wants to write counts until the player has seen it. */
export function lastOf(
  world: World,
  player: LivePlayer,
  friendId: string,
): Pick<FriendEntry, "lastMessage" | "unreadCount"> {
  const friend = world.playerWith(friendId);
  if (!friend) return {};
  // This has to come before the check for an open conversation, because a wish that is still
  // waiting means that it is not open.
  if (hasNewWish(friend, player)) return { unreadCount: 1 };
  // What nobody can open would stay new for ever.
  if (!isOpen(player, friend)) return {};
  const { account } = player;
  const letters = lettersBetween(world, account.id, friendId).filter(({ removed }) => !removed);
  const last = letters.at(-1);
  return {
    unreadCount: letters.filter(({ to, read }) => to === account.id && !read).length,
    ...(last && {
      lastMessage: {
        at: new Date(last.at).toISOString(),
        text: last.intent.text,
        fromSelf: last.from === account.id,
      },
    }),
  };
}

function friendOf(world: World, player: LivePlayer, peerId: string): LivePlayer {
  const peer = world.playerWith(peerId);
  if (peer && areFriends(world, player, peer)) return peer;
  // An unknown player and one who is no friend get the same refusal.
  throw new Refusal("INVALID_STATE", "This conversation is unavailable.", 409);
}

function isOpen(one: LivePlayer, other: LivePlayer): boolean {
  return agreesWith(one, other) && agreesWith(other, one);
}

function agreesWith({ record }: LivePlayer, other: LivePlayer): boolean {
  // One direction only: the first wants to write to the other. `isOpen` asks both ways.
  return record.writesWith.includes(other.account.id);
}

function hasNewWish(friend: LivePlayer, player: LivePlayer): boolean {
  const isWaiting = agreesWith(friend, player) && !agreesWith(player, friend);
  return isWaiting && !knownWishes(player.account).has(friend.account.id);
}

function lettersBetween({ record }: World, one: string, other: string): Letter[] {
  const now = Date.now();
  // The array is new but the letters in it are those of the record. `changeLetter` and `markRead`
  // change them in place.
  return record.letters.filter((letter) => {
    const { from, to } = letter;
    return keptUntil(letter) > now && ((from === one && to === other) || (from === other && to === one));
  });
}

function readersOf(one: LivePlayer, other: LivePlayer): string[] {
  // The readers change when the conversation opens or closes, and the revision with them, so a
  // letter prepared under the old one is refused as stale.
  const readers = isOpen(one, other) ? [one, other] : [one];
  return readers.map(({ account }) => account.id);
}

function tellBoth(world: World, { from, to }: Letter): void {
  world.changed();
  for (const id of [from, to]) world.players.get(id)?.send({ type: "conversation_changed" });
}
