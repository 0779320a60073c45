import type { ShellState, ShellStore, Talk } from "./store";

/** What is said around the player and in their Group, as long as they have not read it. */

interface SaidLine {
  character_name?: string;
  username?: string;
  text?: string;
  at?: string | number;
  isTold?: boolean;
}

const COUNTS = { nearby: "unreadChat", group: "unreadGroupChat" } as const;

/** Counts a line, and keeps it as the newest. */
export function withUnread(
  state: Pick<ShellState, "unreadChat" | "unreadGroupChat" | "unheard">,
  talk: Talk,
  { character_name, username, text = "", at = Date.now(), isTold = false }: SaidLine,
) {
  const { unreadChat, unreadGroupChat } = state;
  const line = { name: character_name || username || "", text, at: new Date(at).getTime(), isTold };
  const counts = { unreadChat, unreadGroupChat };
  return { ...counts, [COUNTS[talk]]: counts[COUNTS[talk]] + 1, unheard: { ...state.unheard, [talk]: line } };
}

export function markTalkRead(store: ShellStore, talk: Talk): void {
  const { [COUNTS[talk]]: count, unheard } = store.get();
  if (count > 0 || unheard[talk]) {
    store.set({ [COUNTS[talk]]: 0, unheard: { ...unheard, [talk]: undefined } });
  }
}
