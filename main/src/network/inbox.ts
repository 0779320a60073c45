import type { LinkPlatform } from "./linkPlatform";

/** Snapshots name themselves at their beginning. Where a server doesn't, none is left out. */
const isSnapshotText = (text: string) => text.slice(0, 200).includes('"type":"snapshot"');

export interface Inbox {
  receive(text: string): void;
  /** Hands on what still waits. */
  empty(): void;
}

/**
 * Hands messages on in their order, but of several snapshots in a row only the newest: a page that works slowly finds
 * them waiting when it gets round to them, and would fall behind the world if it looked at each.
 */
export function createInbox(after: LinkPlatform["after"], take: (text: string) => void): Inbox {
  let newest: string | null = null;
  const empty = () => {
    const text = newest;
    newest = null;
    if (text !== null) take(text);
  };
  return {
    receive(text) {
      if (isSnapshotText(text)) {
        // All that has come by now is delivered before the timer.
        if (newest === null) after(0, empty);
        newest = text;
        return;
      }
      empty();
      take(text);
    },
    empty,
  };
}
