import type { GroupChatMessage } from "@brindova/protocol/rest/groups";
import { fetchGroupChat } from "../../../network/social";
import { listen } from "../../../page/events";
import { everyWhileSeen } from "../../../page/everyWhileSeen";
import { serverClock } from "../../../page/serverClock";

/** What is known of a group's talk. It outlives lost connections, so that nothing is missed. */
export interface GroupMemory {
  readonly groupId: string;
  /** The highest seen. */
  sequence: number;
  /** Everything was read once. */
  isRead: boolean;
}

interface Listener {
  show(messages: GroupChatMessage[]): void;
  /** Called with what was said just now. */
  hear(messages: GroupChatMessage[]): void;
}

const READ_EVERY_MS = 12_000;
const MOST_MISSED = 60;

export const nothingRead = (groupId: string): GroupMemory => ({ groupId, sequence: 0, isRead: false });

/** Keeps a group's messages in step with the server. Gives what ends it. */
export function followGroupChat(
  memory: GroupMemory,
  hidden: ReadonlySet<string>,
  { show, hear }: Listener,
): () => void {
  const page = new AbortController();
  const { signal } = page;
  /** Rises when the access changes: what was asked before no longer counts. */
  let generation = 0;
  let isReading = false;
  let isAsked = false;

  const read = async (isLive: boolean) => {
    const { sequence: known, isRead: wasRead } = memory;
    const asked = generation;
    const ask = async (after?: number) => {
      const view = await (after === undefined ? fetchGroupChat() : fetchGroupChat(memory.groupId, after));
      const isCurrent = !signal.aborted && asked === generation;
      return isCurrent && view.audience.groupId === memory.groupId ? view : null;
    };
    let missed: GroupChatMessage[] = [];
    let cursor = known;
    for (let hasMore = known > 0; hasMore; ) {
      const view = await ask(cursor);
      if (!view) return;
      missed = [...missed, ...view.messages].slice(-MOST_MISSED);
      const last = lastSequence(view.messages);
      hasMore = view.more === true && last > cursor;
      cursor = Math.max(cursor, last);
    }
    const view = await ask();
    if (!view) return;
    const now = serverClock();
    const visible = view.messages.filter(
      ({ account_id, expires_at }) => !hidden.has(account_id) && (expires_at ?? Infinity) > now,
    );
    memory.sequence = Math.max(cursor, lastSequence(visible));
    memory.isRead = true;
    show(visible);
    if (isLive && wasRead) hear(newLines([...missed, ...visible], visible, known));
  };

  /** One at a time; what is asked for meanwhile makes one more. */
  const sync = async (isLive: boolean) => {
    if (isReading) {
      isAsked = true;
      return;
    }
    isReading = true;
    await read(isLive).catch(() => {
      // The next occasion tries again.
    });
    isReading = false;
    if (!isAsked || signal.aborted) return;
    isAsked = false;
    void sync(true);
  };
  const forget = () => {
    generation++;
    Object.assign(memory, nothingRead(memory.groupId));
    show([]);
    void sync(false);
  };

  listen("group_text_changed", () => void sync(true), signal);
  listen("group_text_access_changed", forget, signal);
  listen("social-refresh", forget, signal);
  everyWhileSeen(READ_EVERY_MS, () => void sync(false), signal);
  void sync(false);
  return () => page.abort();
}

/** What the server tells now, and the pings that it does not keep. */
export function withPings(messages: GroupChatMessage[], pings: GroupChatMessage[]): GroupChatMessage[] {
  const now = serverClock();
  const told = new Set(messages.map(({ event_id }) => event_id));
  const others = pings.filter(
    ({ event_id, expires_at }) => !told.has(event_id) && (expires_at ?? Infinity) > now,
  );
  return [...messages, ...others].sort((a, b) => timeOf(a) - timeOf(b));
}

const timeOf = ({ at }: GroupChatMessage) => new Date(at).getTime();

function lastSequence(messages: readonly GroupChatMessage[]): number {
  return messages.reduce((last, { sequence = 0 }) => Math.max(last, sequence), 0);
}

function newLines(all: GroupChatMessage[], visible: GroupChatMessage[], known: number): GroupChatMessage[] {
  const shown = new Set(visible.map(({ event_id }) => event_id));
  const fresh = all.filter(
    ({ event_id, sequence = 0, removed }) => sequence > known && !removed && shown.has(event_id),
  );
  return [...new Map(fresh.map((message) => [message.event_id, message])).values()];
}
