/*
 * Shows the talk of one hall and sends text, signals and membership changes to it. A polled view
 * supplies the messages, the permissions and the audience revision, and most steps end in a
 * refresh that brings the result back. Text goes through useSendWithReceipt, which keeps an
 * unsettled message as pending, while the other calls go through run. The two block each other:
 * run does nothing during a send, and the field is busy during an action. Draft and pending
 * message are tied to the hall by the conversation key.
 */
import { HALL_SIGNALS, type HallSignal } from "@brindova/content/community-hall";
import { MESSAGE_MAX_BYTES, NEARBY_CHAT_MAX_GRAPHEMES } from "@brindova/protocol/constants";
import { measureMessageText } from "@brindova/protocol/messageText";
import type { HallChatMessage, HallChatView } from "@brindova/protocol/rest/halls";
import { openReport } from "../../../harbour/shell/reports";
import { useI18n } from "../../../i18n";
import { messageOf } from "../../../network/messageOf";
import { pathSegment } from "../../../network/pathSegment";
import { randomUuid } from "../../../network/random";
import { request, submit } from "../../../network/transport";
import { serverClock } from "../../../page/serverClock";
import { HudButton } from "../../../ui/HudButton";
import { StatusLine } from "../../../ui/StatusLine";
import { useActions } from "../../../ui/useActions";
import { HALL_CHAT_PATH, postHallBoard } from "../../hall";
import { ChatOptions, ChatOptionsButton } from "../ChatActionDialog";
import { ChatComposeInput } from "../ChatComposeInput";
import { ChatTimeline } from "../ChatTimeline";
import { CONVERSATION_PATH } from "../chat";
import type { ChatAction, TimelineMessage } from "../records";
import { useDraft } from "../useDraft";
import { useSendWithReceipt } from "../useSendWithReceipt";
import { linesToShow } from "./linesToShow";
import { useHallView } from "./useHallView";

interface NeighbourhoodChatProps {
  /** The player's own hall. */
  hallId: string;
  youId: string;
  /** The player reads no text. */
  muted: boolean;
}

const READ_EVERY_MS = 5000;
/**
 * In the order of the table, which is also the order in the menu.
 */
const SIGNALS = Object.keys(HALL_SIGNALS) as HallSignal[];

/** What the neighbours of a Community Hall say: signals, and text for those who want it. */
export function NeighbourhoodChat({ hallId, youId, muted }: NeighbourhoodChatProps) {
  const { t } = useI18n();
  const { view, error: readError, refresh } = useHallView<HallChatView>(HALL_CHAT_PATH, READ_EVERY_MS);
  const actions = useActions((failure) => messageOf(failure, t("common.retry", {}, "Retry")));
  const { isBusy, status: error } = actions;
  const conversation = `hall:${hallId}`;
  // The hook gets the send, the receipt lookup and two callbacks. The second one puts the text
  // back into the draft and refreshes.
  const { pending, busy, feedback, sender } = useSendWithReceipt(
    conversation,
    (intent) => submit(`${HALL_CHAT_PATH}?hall=${encodeURIComponent(hallId)}`, intent),
    (intentId) => request(`${CONVERSATION_PATH}/receipts/${pathSegment(intentId)}`),
    () => void refresh(),
    (_, intent) => {
      // giveBack is declared further down, because useDraft needs the pending message from this
      // hook. That works since the callback runs only after the render has finished.
      giveBack(intent);
      void refresh(true);
    },
  );
  const { draft, write, giveBack } = useDraft(conversation, pending);
  // A view of another hall does not count, so after a change of hall the field stays away until
  // the right view has come.
  const canText = view?.hallId === hallId && view.enabled && !muted;
  const signalLabel = (signal: HallSignal) => t(`hall.signal.${signal}`, {}, HALL_SIGNALS[signal]);

  // Runs one action at a time; a press during another action or a send is dropped, not queued.
  // With reset, the draft and the pending message are cleared before the call, so they are gone
  // even if the call fails.
  const run = (call: () => Promise<unknown>, reset = false) => {
    if (isBusy || busy) return;
    if (reset) {
      write("");
      sender.reset();
    }
    actions.run(async () => {
      await call();
      // Reached only when the call succeeded; a failure goes to the status line by way of
      // useActions.
      void refresh(reset);
    });
  };

  // One's own lines can be removed and those of others reported, never both on the same line.
  const lineActions = ({ id, from, name }: HallChatMessage): ChatAction[] => {
    if (from === youId) {
      const path = `${CONVERSATION_PATH}/messages/${pathSegment(id)}?channel=hall`;
      const remove = () => run(() => request(path, "POST", { action: "remove" }));
      return [{ label: t("social.removeMessage", {}, "Remove message"), icon: "remove", run: remove }];
    }
    const report = () => openReport({ id: from, ref: id, kind: "message", name });
    return [{ label: t("social.report.message", {}, "Report message"), icon: "report", run: report }];
  };
  // Lines of another hall are not shown under this one. The filter gets canText as well, so it
  // knows whether text may be read, and the server's clock instead of the device's.
  const shown = view?.hallId === hallId ? linesToShow(view.messages, canText, serverClock()) : [];
  // A signal is shown under the general name "Neighbour" and with a label in the reader's
  // language; a text keeps its sender's name and words.
  const messages = shown.map((message): TimelineMessage => {
    const { id, from, at, signal } = message;
    return {
      id,
      at,
      sender: from,
      own: from === youId,
      actions: lineActions(message),
      name: signal ? t("hall.neighbour", {}, "Neighbour") : message.name,
      text: signal ? signalLabel(signal) : message.text,
      signal: signal !== undefined,
    };
  });

  const options: ChatAction[] = [];
  // No signals are offered before the view has come or when it does not allow them.
  for (const signal of view?.signals ? SIGNALS : []) {
    // The id is made when the signal is sent, so two presses are two signals.
    const wave = () => postHallBoard({ action: "signal", hall_id: hallId, intent_id: randomUuid(), signal });
    options.push({ label: signalLabel(signal), icon: "signals", run: () => run(wave) });
  }
  const setText = (enabled: boolean) => postHallBoard({ action: "text", hall_id: hallId, enabled });
  // Follows the player's own setting, view.text, while canText looks at view.enabled.
  if (view?.text) {
    const label = t("hall.disableText", {}, "Turn off neighbourhood text");
    // Turning text off resets, so no draft or pending message is left behind.
    options.push({ label, icon: "chat", run: () => run(() => setText(false), true) });
  }
  const leave = () => postHallBoard({ action: "leave", hall_id: hallId });
  const leaveLabel = t("hall.leave", {}, "Leave neighbourhood");
  // Leaving resets for the same reason. It does not depend on the view, so it is offered even
  // while that is loading.
  options.push({ label: leaveLabel, icon: "exit", run: () => run(leave, true) });
  // An unsettled message locks the field, and these entries are the ways to settle it.
  if (pending) {
    const check = t("social.checkDelivery", {}, "Check delivery");
    options.push({ label: check, icon: "check", run: () => void sender.check() });
    // Retry is offered only while the audience is the one that the message was written for. If it
    // was written at one revision and the view now has another, only checking and discarding
    // remain.
    if (view?.revision === pending.audience_revision) {
      const label = t("common.retry", {}, "Retry");
      options.push({ label, icon: "next", run: () => void sender.retry(view.revision) });
    }
    options.push({
      label: t("social.discardDraft", {}, "Discard draft"),
      icon: "remove",
      run: () => sender.reset(),
    });
  }

  const label = t("hall.chatTitle", {}, "Neighbourhood Chat");
  // Both limits are needed: an emoji can be a single grapheme yet several bytes, so a short text
  // may still be too large.
  const { graphemes, bytes } = measureMessageText(draft);
  const loading = t("common.loading", {}, "Loading…");
  // An empty log before the first view means loading, not silence; a read error takes the place of
  // both.
  const silent = view ? t("social.noMessages", {}, "No messages yet.") : loading;
  return (
    <div className="conversation">
      <ChatOptions actions={options}>
        <ChatTimeline
          messages={messages}
          empty={readError || silent}
          label={label}
          channel="neighbourhood"
          ready={view !== null}
        />
        {canText ? (
          <ChatComposeInput
            label={label}
            placeholder={t("hall.chatDraft", {}, "Message neighbours")}
            sendLabel={t("common.send", {}, "Send")}
            value={draft}
            limit={MESSAGE_MAX_BYTES}
            disabled={pending !== null}
            busy={isBusy || busy}
            invalid={graphemes > NEARBY_CHAT_MAX_GRAPHEMES || bytes > MESSAGE_MAX_BYTES}
            onChange={write}
            onSend={() => {
              // Ties the text to the revision on screen, which the retry entry later compares with
              // the current one.
              const intent = { intent_id: randomUuid(), audience_revision: view.revision, text: draft };
              // The field empties at once, as the intent already holds the text; giveBack can
              // return it from there.
              write("");
              void sender.submit(intent);
            }}
          />
        ) : (
          <div className="chat-compose">
            <ChatOptionsButton />
            {view && !view.text && !muted ? (
              <HudButton disabled={isBusy} onPress={() => run(() => setText(true))}>
                {t("hall.enableText", {}, "Enable screened text")}
              </HudButton>
            ) : (
              <p className="chat-audience">{t("hall.signalsOnly", {}, "Signals only")}</p>
            )}
          </div>
        )}
        <div className="chat-news">
          <StatusLine>{error || feedback}</StatusLine>
        </div>
      </ChatOptions>
    </div>
  );
}
