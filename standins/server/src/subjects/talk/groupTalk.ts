import { GROUP_MESSAGE_MAX_GRAPHEMES } from "@brindova/protocol/constants";
import type { GroupChatMessage, GroupChatView } from "@brindova/protocol/rest/groups";
import type { ChatSendIntent, MessageAction } from "@brindova/protocol/rest/social";
import type { Account } from "../../accounts/records";
import { Refusal } from "../../refusal";
import { areApart } from "../../world/blocks";
import { crewmatesOf, matesOf } from "../../world/crew";
import type { LivePlayer } from "../../world/players";
import { wantsQuiet } from "../../world/settings";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { tellOf } from "../friends/friendships";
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

/** What the members of a Group write to each other. It waits for whoever is away. */

interface GroupLine extends Line {
  crewId: string;
  sequence: number;
  username: string;
  /** Who could read when it was written. Those who join later never do. */
  readers: string[];
}

declare module "../../world/records" {
  interface WorldRecord {
    /** Of all Groups, the oldest first. */
    groupLines: GroupLine[];
  }
  interface PlayerRecord {
    /** The player has accepted the Group's text chat. */
    groupChat: boolean;
  }
}

/** The Groups that a player knows to have a chat which they have not accepted. */
const knownTalk = unsaved((_: Account) => new Set<string>());

const KEPT_MS = 7 * 24 * 60 * 60_000;
/** Of one Group. */
const MOST_LINES = 500;
const PAGE = 60;

/** The last lines, or those that follow the line of a sequence number. */
export function groupViewFor(world: World, player: LivePlayer, after?: number): GroupChatView {
  const readers = readersFor(world, player);
  const lines = player.record.groupChat ? linesFor(world, player) : [];
  const later = after === undefined ? [] : lines.filter(({ sequence }) => sequence > after);
  const page = after === undefined ? lines.slice(-PAGE) : later.slice(0, PAGE);
  return {
    audience: {
      groupId: player.record.crewId,
      revision: revisionOf(audienceOf(player, readers)),
      eligibleCount: readers.length,
      consented: player.record.groupChat,
    },
    messages: page.map((line) => messageFor(world, player, line, lines)),
    more: later.length > page.length,
  };
}

export function agreeToGroupChat(world: World, player: LivePlayer, accepted: boolean): void {
  if (player.record.groupChat === accepted) return;
  requireCalm(player.account);
  player.record.groupChat = accepted;
  world.changed();
  for (const id of crewmatesOf(world, player)) {
    world.players.get(id)?.send({ type: "group_text_access_changed" });
  }
}

export function writeToGroup(world: World, player: LivePlayer, intent: ChatSendIntent): void {
  const { groupLines } = world.record;
  if (isSaid(groupLines, player, intent)) return;
  if (!player.record.groupChat) throw new Refusal("FORBIDDEN", "Accept Group Chat first.", 403);
  requireFitting(intent, GROUP_MESSAGE_MAX_GRAPHEMES);
  const readers = readersFor(world, player);
  requireReaders(audienceOf(player, readers), intent);
  if (intent.reply_to) standingLine(linesFor(world, player), intent.reply_to);
  const line: GroupLine = {
    ...newLine(world, player, intent),
    crewId: player.record.crewId,
    username: player.account.username,
    readers,
    // Grows even when all that was said before has faded.
    sequence: Math.max(Date.now(), (groupLines.at(-1)?.sequence ?? 0) + 1),
  };
  const own = groupLines.filter(({ crewId }) => crewId === line.crewId);
  const oldest = own.length >= MOST_LINES ? own[0] : undefined;
  world.record.groupLines = [...groupLines.filter((one) => isKept(one) && one !== oldest), line];
  tellReaders(world, line);
  tellTheDeaf(world, player);
}

/** Also of what a block or a farewell has hidden since. */
export function groupAuthor({ record }: World, readerId: string, id: string): string | undefined {
  return record.groupLines.find((line) => line.id === id && line.readers.includes(readerId))?.from;
}

export function changeGroupLine(world: World, player: LivePlayer, id: string, change: MessageAction): void {
  if (!player.record.groupChat) throw new Refusal("FORBIDDEN", "Accept Group Chat first.", 403);
  const line = standingLine(linesFor(world, player), id);
  changeLine(line, player, change);
  tellReaders(world, line);
}

/** The members who have accepted the chat, the player among them, without those whom a block keeps apart. */
function readersFor(world: World, player: LivePlayer): string[] {
  const { players } = world.record;
  return [...crewmatesOf(world, player)].filter((id) => {
    const mate = players[id];
    return mate?.groupChat && (mate === player.record || !areApart(mate, player.record));
  });
}

function linesFor({ record }: World, player: LivePlayer): GroupLine[] {
  return record.groupLines.filter((line) => {
    const author = record.players[line.from];
    const isReadable = line.crewId === player.record.crewId && line.readers.includes(player.account.id);
    return isReadable && isKept(line) && !(author && areApart(author, player.record));
  });
}

function isKept({ at }: GroupLine): boolean {
  return at > Date.now() - KEPT_MS;
}

function messageFor(
  world: World,
  reader: LivePlayer,
  line: GroupLine,
  readable: readonly GroupLine[],
): GroupChatMessage {
  const { id, from, name, expiresAt, ...shown } = shownTo(world, reader, line, readable, KEPT_MS);
  const author = { account_id: from, username: line.username, character_name: name };
  return { ...shown, ...author, event_id: id, sequence: line.sequence, expires_at: expiresAt };
}

/** The same readers in another Group are others. */
const audienceOf = ({ record }: LivePlayer, readers: readonly string[]) => [record.crewId, ...readers];

/** Those who have not accepted the chat learn once that there is one. */
function tellTheDeaf(world: World, writer: LivePlayer): void {
  const { crewId } = writer.record;
  for (const mate of matesOf(world, writer)) {
    const known = knownTalk(mate.account);
    const isDeaf = !mate.record.groupChat && !areApart(mate.record, writer.record);
    if (!isDeaf || known.has(crewId) || wantsQuiet(mate)) continue;
    known.add(crewId);
    tellOf(writer, mate, "group");
  }
}

function tellReaders(world: World, { readers }: GroupLine): void {
  world.changed();
  for (const id of readers) world.players.get(id)?.send({ type: "group_text_changed" });
}
