import type { ChatSendIntent } from "@brindova/protocol/rest/social";
import { useCallback } from "react";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";

/**
 * What the player writes in a conversation. It waits there while they look elsewhere. A message takes its words along
 * as it is sent, so that one can write on at once; while its fate is unknown, its words are shown instead.
 */
export function useDraft(conversation: string, unconfirmed: ChatSendIntent | null) {
  const { store } = useShellServices();
  const draft = useShell(({ drafts }) => drafts[conversation] ?? "");
  const write = useCallback(
    (text: string) => store.set({ drafts: { ...store.get().drafts, [conversation]: text } }),
    [store, conversation],
  );
  /** The words of a refused message, before those that were written since. */
  const giveBack = ({ text }: ChatSendIntent) => {
    const since = store.get().drafts[conversation];
    write(since ? `${text} ${since}` : text);
  };
  return { draft: unconfirmed?.text ?? draft, write, giveBack };
}
