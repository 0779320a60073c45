import type { GroupChatView } from "@brindova/protocol/rest/groups";
import { useCallback, useEffect, useRef, useState } from "react";
import { fetchGroupChat } from "../../../network/social";
import { listen } from "../../../page/events";

const READ_EVERY_MS = 5000;

/** Who reads what the player writes to the group; nothing until it is known. */
export function useGroupAudience(groupId: string) {
  const [audience, setAudience] = useState<GroupChatView["audience"] | null>(null);
  const asked = useRef(0);
  const load = useCallback(async () => {
    const mine = ++asked.current;
    try {
      const { audience: next } = await fetchGroupChat();
      if (mine === asked.current) setAudience(next.groupId === groupId ? next : null);
    } catch {
      // What is known holds until the next time.
    }
  }, [groupId]);
  useEffect(() => {
    const page = new AbortController();
    const { signal } = page;
    const read = () => void load();
    read();
    // Also for a page that nobody sees.
    const timer = setInterval(read, READ_EVERY_MS);
    listen("social-refresh", read, signal);
    listen("group_text_access_changed", read, signal);
    return () => {
      page.abort();
      clearInterval(timer);
    };
  }, [load]);
  const setConsented = (consented: boolean) => {
    // Answers on their way still tell of before.
    asked.current++;
    // The player is one of the readers now, or none of them any more: their new revision comes with the next answer.
    setAudience((before) => before && { ...before, consented, revision: "" });
  };
  return { audience, load, setConsented };
}
