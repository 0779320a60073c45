import type { GroupChatMessage } from "@brindova/protocol/rest/groups";
import { useEffect, useRef } from "react";
import { followGroupChat, type GroupMemory, nothingRead, withPings } from "./groupSync";

interface GroupChatSyncInputs {
  /** Nothing for somebody who is alone. */
  groupId: string | undefined;
  connected: boolean;
  muted: boolean;
  hidden: ReadonlySet<string>;
  setMessages(messages: GroupChatMessage[]): void;
  /** Those shown so far. They come one by one, and not every server keeps them. */
  pings(): GroupChatMessage[];
  /** Called with what was said just now. */
  onLive(messages: GroupChatMessage[]): void;
  /** Another Group, or none: what was said belongs to the last one. */
  forget(): void;
}

/** Keeps the messages of the player's group, whichever screens are open. */
export function useGroupChatSync(inputs: GroupChatSyncInputs): void {
  const { groupId, connected, muted, hidden } = inputs;
  const latest = useRef(inputs);
  latest.current = inputs;
  const memory = useRef<GroupMemory | undefined>(undefined);
  // biome-ignore lint/correctness/useExhaustiveDependencies: with the setting, what may be shown changes
  useEffect(() => {
    if (memory.current?.groupId !== groupId) {
      memory.current = groupId === undefined ? undefined : nothingRead(groupId);
      latest.current.setMessages([]);
      latest.current.forget();
    }
    if (!memory.current || !connected) return;
    return followGroupChat(memory.current, hidden, {
      show: (messages) => {
        latest.current.setMessages(withPings(messages, latest.current.pings()));
      },
      hear: (messages) => latest.current.onLive(messages),
    });
  }, [groupId, connected, muted, hidden]);
}
