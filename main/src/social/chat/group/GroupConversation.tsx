/*
 * Turns the group's raw messages into timeline lines and puts the log, the dialog for message
 * actions and the compose part together. Each line carries its own actions, built from
 * useMessageActions and the report below. The reply chosen there is looked up among the same lines
 * and handed to the compose part, which also gets the quick signals for its menu. Without a group
 * the log still shows, but there is nothing to write in.
 */
import type { CommandPayloads } from "@brindova/protocol/commands";
import type { GroupChatMessage } from "@brindova/protocol/rest/groups";
import { openReport } from "../../../harbour/shell/reports";
import { useI18n } from "../../../i18n";
import { announce } from "../../../page/events";
import { StatusLine } from "../../../ui/StatusLine";
import { ChatTimeline } from "../ChatTimeline";
import type { ChatAction, TimelineMessage } from "../records";
import { replyTo } from "../timeline";
import { useMessageActions } from "../useMessageActions";
import { GroupChatCompose } from "./GroupChatCompose";

type Ping = CommandPayloads["GROUP_PING"]["ping"];

interface GroupConversationProps {
  groupId: string | undefined;
  leaderId: string | undefined;
  /** The player's account. */
  youId: string;
  messages: readonly GroupChatMessage[];
  onPing?(ping: Ping): void;
  /** Offered after a report. */
  onLeave?(): void;
  onOpenSignals?(): void;
  /** A command is on its way. */
  pending?: boolean;
  /** The rallying ping names the place. */
  rallyHere?: boolean;
  /** One can write as soon as it is open. */
  takesFocus?: boolean;
}

/** What a group says and signals, and a line to answer in. */
export function GroupConversation(props: GroupConversationProps) {
  const { groupId, leaderId, youId, messages, onLeave } = props;
  const { t } = useI18n();
  // A successful change to a message is not patched into the list here; the announcement makes the
  // sync read the messages again.
  const messageActions = useMessageActions("group", undefined, () => announce("group_text_changed"));
  const { replyId, clearReply, feedback } = messageActions;

  // The wording and the kind of the report follow the ping, not the missing sequence, so a ping
  // that has a sequence is still reported as a signal.
  const reportOf = ({ event_id, account_id, ping }: GroupChatMessage, name: string): ChatAction => ({
    label: ping
      ? t("social.report.signal", {}, "Report signal")
      : t("social.report.message", {}, "Report message"),
    icon: "report",
    run: () =>
      openReport({ id: account_id, ref: event_id, name, kind: ping ? "signal" : "message", onLeave }),
  });
  const lines = messages.map((message): TimelineMessage => {
    const { event_id: id, account_id: sender, sequence, removed, ping, at, reply, reactions } = message;
    // A blank character name falls back to the username as well, which a check for null alone
    // would not do.
    const name = message.character_name || message.username;
    const own = sender === youId;
    // Lines that the server keeps carry a sequence. One without it, such as a ping that came by
    // itself, is drawn as a signal.
    const isSignal = sequence === undefined;
    // Signals get no message actions, as these work on a kept message by its id.
    const actions = isSignal ? [] : messageActions.actions({ id, removed, reactions }, own);
    // One's own lines and removed ones cannot be reported. Of the lines without a sequence only
    // pings can: a foreign line with sequence 7 gets the report, one with neither sequence nor
    // ping does not.
    if (!own && !removed && (!isSignal || ping)) actions.push(reportOf(message, name));
    return {
      id,
      sender,
      name,
      at,
      own,
      removed,
      reply,
      reactions,
      actions,
      signal: isSignal,
      text: removed ? t("social.messageRemoved", {}, "Message removed") : message.text,
      detail: sender === leaderId ? t("social.leader", {}, "Leader") : undefined,
    };
  });
  // Passed on as the first entries of the options menu, ahead of those of the composer.
  const signals = quickSignals(props, t);
  return (
    <div className="conversation">
      <ChatTimeline
        key={`log-${groupId}`}
        messages={lines}
        empty={t("social.noMessages", {}, "No messages yet.")}
        label={t("social.groupLog", {}, "Group chat log")}
        channel="group"
      />
      {messageActions.dialog(lines)}
      {feedback && <StatusLine>{feedback}</StatusLine>}
      {groupId && (
        <GroupChatCompose
          key={groupId}
          groupId={groupId}
          actions={signals}
          reply={replyTo(replyId, lines)}
          clearReply={clearReply}
          takesFocus={props.takesFocus}
        />
      )}
    </div>
  );
}

/**
 * Builds the menu entries from the handlers that the parent gave: without onPing the four pings
 * are missing, without onOpenSignals the way to the preset signals is.
 */
function quickSignals(props: GroupConversationProps, t: ReturnType<typeof useI18n>["t"]): ChatAction[] {
  const { onPing, onOpenSignals, pending: disabled = false, rallyHere = false } = props;
  const actions: ChatAction[] = [];
  if (onPing) {
    // Only the label depends on the place; the ping sent is RALLY either way.
    const rally = rallyHere ? t("social.rallyHere", {}, "Rally here") : t("social.pingRally", {}, "Rally");
    actions.push(
      { label: t("social.pingOmw", {}, "On my way"), icon: "next", disabled, run: () => onPing("OMW") },
      { label: t("social.pingHelp", {}, "Need help"), icon: "wave", disabled, run: () => onPing("HELP") },
      { label: t("social.pingReady", {}, "Ready"), icon: "check", disabled, run: () => onPing("READY") },
      { label: rally, icon: "pin", disabled, run: () => onPing("RALLY") },
    );
  }
  // Has no disabled flag, so it can still be opened while a command is on its way.
  if (onOpenSignals) {
    const label = t("social.presetSignals", {}, "Preset signals");
    actions.push({ label, icon: "signals", run: onOpenSignals });
  }
  return actions;
}
