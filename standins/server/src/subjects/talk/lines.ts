import { randomUUID } from "node:crypto";
import { forDevelopers } from "@brindova/content/result";
import { CHAT_REACTIONS, type ChatReaction, MESSAGE_MAX_BYTES } from "@brindova/protocol/constants";
import { measureMessageText } from "@brindova/protocol/messageText";
import type { ConversationMessage } from "@brindova/protocol/rest/conversation";
import type { ChatSendIntent, MessageAction } from "@brindova/protocol/rest/social";
import { digestOf } from "../../accounts/tokens";
import { Refusal } from "../../refusal";
import type { LivePlayer } from "../../world/players";
import type { World } from "../../world/World";
import { requireWords } from "../standing/decisions";
import { requireBreath } from "./budget";

/** Tells one set of readers from another. */
export function revisionOf(readers: readonly string[]): string {
  return digestOf(readers.toSorted().join());
}

/** Nobody else reads a line than those whom its writer saw before writing it. */
export function requireReaders(readers: readonly string[], { audience_revision }: ChatSendIntent): void {
  if (revisionOf(readers) === audience_revision) return;
  throw new Refusal("STALE_VERSION", "The recipients changed.", 409);
}

/** What somebody wrote, wherever it can be read. */
export interface Line {
  id: string;
  intent: ChatSendIntent;
  from: string;
  at: number;
  removed: boolean;
  /** By whom. */
  reactions: Partial<Record<ChatReaction, string[]>>;
}

/** Whether this very line was written already: it is said once, however often it is sent. */
export function isSaid(lines: readonly Line[], { account }: LivePlayer, intent: ChatSendIntent): boolean {
  const known = lines.find((line) => line.intent.intent_id === intent.intent_id);
  if (known && (known.from !== account.id || known.intent.text !== intent.text)) {
    throw new Refusal("BAD_MESSAGE", forDevelopers("This send attempt is no longer available."));
  }
  return known !== undefined;
}

/** For a writer who has not heard whether their line arrived. */
export function hasWritten(lines: readonly Line[], writerId: string, intentId: string): boolean {
  return lines.some(({ from, intent }) => from === writerId && intent.intent_id === intentId);
}

export function requireFitting({ text }: ChatSendIntent, mostGraphemes: number): void {
  const { graphemes, bytes } = measureMessageText(text);
  if (graphemes <= mostGraphemes && bytes <= MESSAGE_MAX_BYTES && text.trim()) return;
  throw new Refusal("BAD_MESSAGE", "That line could not be sent.");
}

export function newLine(world: World, { account }: LivePlayer, intent: ChatSendIntent): Line {
  if (intent.text) requireWords(world, account.id);
  requireBreath(account);
  return { id: randomUUID(), intent, from: account.id, at: Date.now(), removed: false, reactions: {} };
}

/** A line that the player can read and that still stands. */
export function standingLine<Kind extends Line>(readable: readonly Kind[], lineId: string): Kind {
  const line = readable.find(({ id }) => id === lineId);
  if (!line || line.removed) throw new Refusal("INVALID_STATE", "That message is gone.", 409);
  return line;
}

export function changeLine(line: Line, { account }: LivePlayer, change: MessageAction): void {
  const { id: playerId } = account;
  if (change.action === "remove") {
    if (line.from !== playerId) {
      throw new Refusal("FORBIDDEN", "Only its author can remove a message.", 403);
    }
    line.removed = true;
    return;
  }
  requireBreath(account);
  const others = (line.reactions[change.reaction] ?? []).filter((id) => id !== playerId);
  line.reactions[change.reaction] = change.enabled ? [...others, playerId] : others;
}

/** As one reader sees a line. What it answers is among the lines that they can read, or gone. */
export function shownTo(
  { nameOf }: World,
  { account }: LivePlayer,
  line: Line,
  readable: readonly Line[],
  keptMs: number,
): ConversationMessage {
  const { id, from, at, removed, intent, reactions } = line;
  const answered = readable.find((other) => other.id === intent.reply_to);
  return {
    id,
    from,
    name: nameOf(from) ?? "",
    at,
    expiresAt: at + keptMs,
    removed,
    text: removed ? "" : intent.text,
    reply: intent.reply_to
      ? {
          name: (answered && nameOf(answered.from)) ?? "",
          text: answered && !answered.removed ? answered.intent.text : "",
        }
      : undefined,
    reactions: CHAT_REACTIONS.flatMap((kind) => {
      // Nobody agrees with what is no longer there.
      const givers = (!removed && reactions[kind]) || [];
      return givers.length > 0 ? { kind, count: givers.length, mine: givers.includes(account.id) } : [];
    }),
  };
}
