import type { GroupChatMessage } from "@brindova/protocol/rest/groups";
import { useEffect, useRef } from "react";
import { followGroupChat, type GroupMemory, nothingRead } from "./groupSync";

interface GroupChatSyncInputs {
  /** Nothing for somebody who is alone. */
  groupId: string | undefined;
  connected: boolean;
  muted: boolean;
  hidden: ReadonlySet<string>;
  setMessages(messages: GroupChatMessage[]): void;
  /** They come one by one, and the server keeps none. */
  pings(): GroupChatMessage[];
  /** Called with what was said just now. */
  onLive(messages: GroupChatMessage[]): void;
  clearUnread(): void;
}

const timeOf = ({ at }: GroupChatMessage) => new Date(at).getTime();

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
      latest.current.clearUnread();
    }
    if (!memory.current || !connected) return;
    return followGroupChat(memory.current, hidden, {
      show: (messages) => {
        const all = [...messages, ...latest.current.pings()];
        latest.current.setMessages(all.sort((a, b) => timeOf(a) - timeOf(b)));
      },
      hear: (messages) => latest.current.onLive(messages),
    });
  }, [groupId, connected, muted, hidden]);
}
