/*
 * Keeps the talk of all halls in one list on the world's record, each line with the readers it was
 * meant for when it was written. Text needs the neighbourhood's text switch on both sides, while
 * signals go to all neighbours. New lines of either kind pass through keep, which trims the list
 * and tells the hall. Reading goes through readable, which checks hall, readers, age and blocks
 * anew each time.
 */
import type { HallSignal } from "@brindova/content/community-hall";
import { NEARBY_CHAT_MAX_GRAPHEMES } from "@brindova/protocol/constants";
import type { HallChatView } from "@brindova/protocol/rest/halls";
import type { ChatSendIntent, MessageAction } from "@brindova/protocol/rest/social";
import { Refusal } from "../../refusal";
import { areApart } from "../../world/blocks";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import {
  changeLine,
  isSaid,
  type Line,
  newLine,
  requireFitting,
  requireReaders,
  revisionOf,
  standingLine,
} from "../talk/lines";
import { neighboursOf, requireNeighbour, tellNeighbours } from "./neighbours";

/** What the neighbours of a hall say to each other. */

interface HallLine extends Line {
  hallId: string;
  /**
   * Set on signals alone, whose text is empty; hallChatFor tells the two kinds apart by it.
   */
  signal?: HallSignal;
  /** Those who were to read it, its author among them. Whoever comes later never does. */
  readers: readonly string[];
}

declare module "../../world/records" {
  interface WorldRecord {
    hallLines: readonly HallLine[];
  }
}

/**
 * How long a line can be read: 24 hours from when it was written.
 */
const KEPT_MS = 24 * 60 * 60_000;
/**
 * Counted over all halls together, not for each one.
 */
const MOST_LINES = 500;

/**
 * Without a neighbourhood the answer is a null hall and no messages. With text switched off, the
 * signals still come through. Removed lines are dropped here and not in readable, which
 * changeHallLine uses as well.
 */
export function hallChatFor(world: World, player: LivePlayer): HallChatView {
  const { neighbourhood } = player.record;
  const hallId = neighbourhood?.hallId ?? null;
  const text = neighbourhood?.text ?? false;
  const lines = hallId === null ? [] : readable(world, player, hallId);
  return {
    hallId,
    enabled: text,
    text,
    signals: hallId !== null,
    revision: revisionOf(hallId === null ? [] : readersOf(world, player, hallId)),
    messages: lines
      .filter(({ removed, signal }) => !removed && (text || signal))
      .map(({ id, from, at, intent, signal }) => ({
        id,
        from,
        name: world.nameOf(from) ?? "",
        at,
        expiresAt: at + KEPT_MS,
        text: intent.text,
        ...(signal && { signal }),
      })),
  };
}

export function writeInHall(world: World, player: LivePlayer, intent: ChatSendIntent, hallId: string): void {
  // Asked before anything else, so a message sent again ends quietly even if its writer has moved
  // or switched text off in between.
  if (isSaid(world.record.hallLines, player, intent)) return;
  requireNeighbour(player, hallId);
  if (!player.record.neighbourhood?.text)
    throw new Refusal("FORBIDDEN", "Turn on neighbourhood text first.", 403);
  requireFitting(intent, NEARBY_CHAT_MAX_GRAPHEMES);
  // The intent carries the revision its writer last saw, and requireReaders gets it together with
  // the readers of this moment. The author is not among these and is added below.
  const readers = readersOf(world, player, hallId);
  requireReaders(readers, intent);
  keep(world, { ...newLine(world, player, intent), hallId, readers: [player.account.id, ...readers] });
}

/**
 * Neither the text switch nor a revision is asked for. Blocks are left to readable, so the list of
 * readers may hold players who are apart.
 */
export function signalInHall(
  world: World,
  player: LivePlayer,
  { hall_id: hallId, intent_id, signal }: { hall_id: string; intent_id: string; signal: HallSignal },
): void {
  requireNeighbour(player, hallId);
  const intent = { intent_id, audience_revision: "", text: "" };
  if (isSaid(world.record.hallLines, player, intent)) return;
  const readers = neighboursOf(world, hallId).map(({ accountId }) => accountId);
  keep(world, { ...newLine(world, player, intent), hallId, signal, readers });
}

/** Also of what a block or a move has hidden since. */
export function hallAuthor({ record }: World, readerId: string, id: string): string | undefined {
  return record.hallLines.find((line) => line.id === id && line.readers.includes(readerId))?.from;
}

export function changeHallLine(world: World, player: LivePlayer, id: string, change: MessageAction): void {
  const hallId = player.record.neighbourhood?.hallId ?? "";
  requireNeighbour(player, hallId);
  // The line is looked for among those this player can read, so one from another hall, or one past
  // its time, is not found.
  changeLine(standingLine(readable(world, player, hallId), id), player, change);
  tellNeighbours(world, hallId);
}

/**
 * Old lines are cleared out only when a new one comes, which is why readable has to check the age
 * as well. With 500 still standing, the new line pushes out the first.
 */
function keep(world: World, line: HallLine): void {
  const oldest = Date.now() - KEPT_MS;
  const standing = world.record.hallLines.filter(({ at }) => at > oldest);
  world.record.hallLines = [...standing, line].slice(-MOST_LINES);
  tellNeighbours(world, line.hallId);
}

function readable({ record }: World, player: LivePlayer, hallId: string): HallLine[] {
  const oldest = Date.now() - KEPT_MS;
  return record.hallLines.filter((line) => {
    const author = record.players[line.from];
    const isMeant = line.hallId === hallId && line.readers.includes(player.account.id);
    // A line whose author has no record any more is kept, as there is nobody left to be apart
    // from.
    return isMeant && line.at > oldest && !(author && areApart(author, player.record));
  });
}

/** The others who read what a neighbour writes. */
function readersOf(world: World, { record }: LivePlayer, hallId: string): string[] {
  return neighboursOf(world, hallId)
    .filter((other) => other !== record && other.neighbourhood?.text && !areApart(other, record))
    .map(({ accountId }) => accountId);
}
