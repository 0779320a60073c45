/*
 * Keeps nearby chat in memory and passes each line to those who were in earshot with the chat
 * turned on when it was said. A player first gets a view with a revision of the present readers,
 * and `say` holds that revision against the readers of the moment before it stores a line.
 * `watchAudiences` compares the same revisions later, to tell players whose audience has changed.
 * Reading also clears out what is too old.
 */
import { NEARBY_CHAT_MAX_GRAPHEMES } from "@brindova/protocol/constants";
import type { ConversationView } from "@brindova/protocol/rest/conversation";
import type { ChatSendIntent, MessageAction } from "@brindova/protocol/rest/social";
import type { Account } from "../../accounts/records";
import { Refusal } from "../../refusal";
import { areApart } from "../../world/blocks";
import type { LivePlayer, Push } from "../../world/players";
import { wantsQuiet } from "../../world/settings";
import { unsaved } from "../../world/unsaved";
import type { World } from "../../world/World";
import { areFriends, tellOf } from "../friends/friendships";
import { peopleNear, readersOf } from "./earshot";
import {
  changeLine,
  hasWritten,
  isSaid,
  type Line,
  newLine,
  requireFitting,
  requireReaders,
  revisionOf,
  shownTo,
  standingLine,
} from "./lines";

const KEPT_MS = 15 * 60_000;
const MOST_LINES = 500;

interface HeardLine extends Line {
  /** Those who were near when it was said, its author among them. Nobody else ever reads it. */
  readers: ReadonlySet<string>;
}

/** The people who want to talk, as far as a player has heard. All strangers count as one. */
const knownCallers = unsaved((_: Account) => new Set<string>());

/** What is said in the world. It fades with time, and ends with the server. */
export class NearbyChat {
  readonly #world: World;
  /** Who reads what somebody writes, as they were last told. */
  readonly #audiences = new Map<string, string>();
  /**
   * Oldest first. Adding and clearing put a new array in its place.
   */
  #lines: HeardLine[] = [];

  constructor(world: World) {
    this.#world = world;
  }

  /**
   * Remembers the revision it hands out, so that `watchAudiences` can tell when it is outdated.
   * Without consent the messages stay empty, but the readers are still counted.
   */
  viewFor(reader: LivePlayer): ConversationView {
    const optedIn = reader.account.nearbyChat ?? false;
    const readers = readersOf(this.#world, reader);
    const lines = this.#linesFor(reader.account.id);
    const revision = revisionOf(idsOf(readers));
    this.#audiences.set(reader.account.id, revision);
    return {
      audience: { enabled: optedIn, optedIn, revision, recipientCount: readers.length },
      messages: optedIn ? lines.map((line) => shownTo(this.#world, reader, line, lines, KEPT_MS)) : [],
    };
  }

  /**
   * Only the player is told here. Those nearby learn of the changed audience through
   * `watchAudiences`.
   */
  agree(player: LivePlayer, enabled: boolean): void {
    player.account.nearbyChat = enabled;
    this.#world.changed();
    player.send({ type: "conversation_access_changed" });
  }

  say(writer: LivePlayer, intent: ChatSendIntent): void {
    // Comes before all checks, so that a repeated send ends quietly even if the chat was turned
    // off or the readers changed in the meantime.
    if (isSaid(this.#lines, writer, intent)) return;
    const { id, username, characterName } = writer.account;
    if (!writer.account.nearbyChat) throw new Refusal("FORBIDDEN", "Turn on Nearby Chat first.", 403);
    requireFitting(intent, NEARBY_CHAT_MAX_GRAPHEMES);
    const readers = readersOf(this.#world, writer);
    requireReaders(idsOf(readers), intent);
    // The result is not needed: the call is there to refuse an answer to a line that the writer
    // cannot read.
    if (intent.reply_to) standingLine(this.#linesFor(id), intent.reply_to);

    const line: HeardLine = {
      ...newLine(this.#world, writer, intent),
      readers: new Set([id, ...idsOf(readers)]),
    };
    // Beyond 500 lines the oldest falls out: of 501, the first.
    this.#lines = [...this.#lines, line].slice(-MOST_LINES);
    const spoken = {
      event_id: line.id,
      account_id: id,
      username,
      character_name: characterName,
      at: line.at,
    };
    this.#tell(line, { type: "chat", channel: "nearby", text: intent.text.trim(), ...spoken });
    this.#tell(line, { type: "conversation_changed" });
    // Goes through everyone near, not just the readers. Whoever has the chat turned off gets a
    // call without the text.
    for (const listener of peopleNear(this.#world, writer)) {
      if (!listener.account.nearbyChat) this.#call(writer, listener);
    }
  }

  wasSaid(writerId: string, intentId: string): boolean {
    return hasWritten(this.#lines, writerId, intentId);
  }

  /** Also of somebody who is blocked by now. */
  authorOf(readerId: string, lineId: string): string | undefined {
    // Searches the lines without `#linesFor`, which would leave out those of a blocked author. Who
    // was no reader still gets no answer.
    return this.#lines.find(({ id, readers }) => id === lineId && readers.has(readerId))?.from;
  }

  change(player: LivePlayer, lineId: string, change: MessageAction): void {
    const line = standingLine(this.#linesFor(player.account.id), lineId);
    changeLine(line, player, change);
    this.#tell(line, { type: "conversation_changed" });
  }

  /** Whoever comes or goes changes who reads: the others learn it before they write on. */
  watchAudiences(): void {
    for (const player of this.#world.players.values()) {
      const { id, nearbyChat } = player.account;
      if (!nearbyChat) continue;
      const revision = revisionOf(idsOf(readersOf(this.#world, player)));
      const before = this.#audiences.get(id);
      this.#audiences.set(id, revision);
      // On the first pass there is nothing to compare, so the revision is just noted. Afterwards
      // one message goes out per change, because the new value is stored before this check.
      if (before !== undefined && before !== revision) {
        player.send({ type: "conversation_changed" });
      }
    }
  }

  /** Tells somebody once that they could join the talk. */
  #call(writer: LivePlayer, listener: LivePlayer): void {
    // Each friend counts by id, but strangers share one key: after one stranger's call, a second
    // stranger stays silent.
    const caller = areFriends(this.#world, writer, listener) ? writer.account.id : "stranger";
    const known = knownCallers(listener.account);
    // A listener who wants quiet is not marked as told, so a later line can still call them.
    if (known.has(caller) || wantsQuiet(listener)) return;
    known.add(caller);
    tellOf(writer, listener, "talk");
  }

  #linesFor(readerId: string): HeardLine[] {
    const oldest = Date.now() - KEPT_MS;
    // Clears old lines for everybody, whoever is reading. A line that is exactly 15 minutes old
    // goes as well.
    this.#lines = this.#lines.filter(({ at }) => at > oldest);
    return this.#lines.filter((line) => this.#isReadable(line, readerId));
  }

  #isReadable({ from, readers }: HeardLine, readerId: string): boolean {
    // Blocks are looked up at each reading, so a new block also hides what was said before it.
    const { [from]: author, [readerId]: reader } = this.#world.record.players;
    // Whoever has left the game is no author any more.
    return author !== undefined && readers.has(readerId) && !areApart(author, reader);
  }

  #tell({ readers }: HeardLine, message: Push): void {
    // The readers were fixed when the line was said; whoever is no longer in the world is passed
    // over.
    for (const id of readers) this.#world.players.get(id)?.send(message);
  }
}

const idsOf = (players: readonly LivePlayer[]) => players.map(({ account }) => account.id);
