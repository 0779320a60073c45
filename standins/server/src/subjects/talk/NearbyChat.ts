import { createHash, randomUUID } from "node:crypto";
import {
  CHAT_REACTIONS,
  type ChatReaction,
  MESSAGE_MAX_BYTES,
  NEARBY_CHAT_MAX_GRAPHEMES,
} from "@brindova/protocol/constants";
import { measureMessageText } from "@brindova/protocol/messageText";
import type { ConversationMessage, ConversationView } from "@brindova/protocol/rest/conversation";
import type { ChatSendIntent, MessageAction } from "@brindova/protocol/rest/social";
import { Refusal } from "../../refusal";
import type { LivePlayer, Push } from "../../world/players";
import type { World } from "../../world/World";
import { areApart } from "../safety/blocks";
import { chatBudgetOf } from "./budget";
import { readersOf } from "./earshot";

const KEPT_MS = 15 * 60_000;
const MOST_LINES = 500;

interface Line {
  id: string;
  intent: ChatSendIntent;
  from: string;
  name: string;
  at: number;
  removed: boolean;
  /** Those who were near when it was said, its author among them. Nobody else ever reads it. */
  readers: ReadonlySet<string>;
  reactions: Map<ChatReaction, Set<string>>;
}

/** What is said in the world. It fades with time, and ends with the server. */
export class NearbyChat {
  readonly #world: World;
  readonly #audiences = new Map<string, string>();
  #lines: Line[] = [];

  constructor(world: World) {
    this.#world = world;
  }

  viewFor(reader: LivePlayer): ConversationView {
    const optedIn = reader.account.nearbyChat ?? false;
    const readers = readersOf(this.#world, reader);
    return {
      audience: {
        ...{ enabled: optedIn, optedIn },
        ...{ revision: revisionOf(readers), recipientCount: readers.length },
      },
      messages: optedIn ? this.#linesFor(reader.account.id).map((line) => this.#shown(line, reader)) : [],
    };
  }

  agree(player: LivePlayer, enabled: boolean): void {
    player.account.nearbyChat = enabled;
    this.#world.changed();
    player.send({ type: "conversation_access_changed" });
  }

  /** Says a line once, however often it is sent. */
  say(writer: LivePlayer, intent: ChatSendIntent): void {
    const { id, username, characterName } = writer.account;
    const known = this.#lines.find((line) => line.intent.intent_id === intent.intent_id);
    if (known) {
      if (known.from === id && known.intent.text === intent.text) return;
      throw new Refusal("BAD_MESSAGE", "This send attempt is no longer available.");
    }
    if (!writer.account.nearbyChat) throw new Refusal("FORBIDDEN", "Turn on Nearby Chat first.", 403);
    const { graphemes, bytes } = measureMessageText(intent.text);
    const isFitting = graphemes <= NEARBY_CHAT_MAX_GRAPHEMES && bytes <= MESSAGE_MAX_BYTES;
    if (!isFitting || !intent.text.trim()) throw new Refusal("BAD_MESSAGE", "That line could not be sent.");
    const readers = readersOf(this.#world, writer);
    if (revisionOf(readers) !== intent.audience_revision) {
      throw new Refusal("STALE_VERSION", "The recipients changed.", 409);
    }
    if (intent.reply_to) this.#lineFor(id, intent.reply_to);
    if (!chatBudgetOf(writer.account).take()) {
      throw new Refusal("RATE_LIMITED", "Wait a moment before sending again.", 429);
    }

    const line: Line = {
      ...{ id: randomUUID(), intent, from: id, name: characterName, at: Date.now(), removed: false },
      ...{ readers: new Set([id, ...readers.map(({ account }) => account.id)]), reactions: new Map() },
    };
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
  }

  wasSaid(writerId: string, intentId: string): boolean {
    return this.#lines.some(({ from, intent }) => from === writerId && intent.intent_id === intentId);
  }

  change(player: LivePlayer, lineId: string, change: MessageAction): void {
    const { id } = player.account;
    const line = this.#lineFor(id, lineId);
    if (change.action === "remove") {
      if (line.from !== id) throw new Refusal("FORBIDDEN", "Only its author can remove a message.", 403);
      line.removed = true;
    } else {
      const givers = line.reactions.get(change.reaction) ?? new Set();
      if (change.enabled) givers.add(id);
      else givers.delete(id);
      line.reactions.set(change.reaction, givers);
    }
    this.#tell(line, { type: "conversation_changed" });
  }

  /** Whoever comes or goes changes who reads: the others learn it before they write on. */
  watchAudiences(): void {
    for (const player of this.#world.players.values()) {
      const { id, nearbyChat } = player.account;
      if (!nearbyChat) continue;
      const revision = revisionOf(readersOf(this.#world, player));
      const before = this.#audiences.get(id);
      this.#audiences.set(id, revision);
      if (before !== undefined && before !== revision) {
        player.send({ type: "conversation_changed" });
      }
    }
  }

  #linesFor(readerId: string): Line[] {
    const oldest = Date.now() - KEPT_MS;
    this.#lines = this.#lines.filter(({ at }) => at > oldest);
    return this.#lines.filter((line) => this.#isReadable(line, readerId));
  }

  #isReadable({ from, readers }: Line, readerId: string): boolean {
    const { [from]: author, [readerId]: reader } = this.#world.record.players;
    return readers.has(readerId) && !(author && reader && areApart(author, reader));
  }

  /** A line that the player can read and that still stands. */
  #lineFor(readerId: string, lineId: string): Line {
    const line = this.#linesFor(readerId).find(({ id }) => id === lineId);
    if (!line || line.removed) throw new Refusal("INVALID_STATE", "That message is gone.", 409);
    return line;
  }

  #shown(line: Line, reader: LivePlayer): ConversationMessage {
    const { id, from, name, at, removed, intent, reactions } = line;
    const answered = this.#lines.find((other) => {
      return other.id === intent.reply_to && this.#isReadable(other, reader.account.id);
    });
    return {
      ...{ id, from, name, at, expiresAt: at + KEPT_MS, removed },
      text: removed ? "" : intent.text,
      reply: intent.reply_to
        ? { name: answered?.name ?? "", text: answered && !answered.removed ? answered.intent.text : "" }
        : undefined,
      reactions: CHAT_REACTIONS.flatMap((kind) => {
        const givers = reactions.get(kind);
        return givers?.size ? { kind, count: givers.size, mine: givers.has(reader.account.id) } : [];
      }),
    };
  }

  #tell({ readers }: Line, message: Push): void {
    for (const id of readers) this.#world.players.get(id)?.send(message);
  }
}

function revisionOf(readers: readonly LivePlayer[]): string {
  const ids = readers.map(({ account }) => account.id).sort();
  return createHash("sha256").update(ids.join()).digest("hex");
}
