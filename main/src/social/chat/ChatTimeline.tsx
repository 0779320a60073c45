import { useEffect, useRef, useState } from "react";
import { useI18n } from "../../i18n";
import { GameIcon } from "../../ui/GameIcon";
import { HudButton } from "../../ui/HudButton";
import { PlayerText } from "../../ui/PlayerText";
import { clockTime } from "../../ui/times";
import { type AnnouncementKind, useSocialPresentation } from "../socialPresentation";
import { ChatActionDialog } from "./ChatActionDialog";
import { MESSAGE_REACTIONS } from "./chat";
import type { TimelineMessage } from "./records";
import { announcementOf, isContinued, lineToAnnounce } from "./timeline";
import { useSeenLines } from "./useSeenLines";
import { useStickyEnd } from "./useStickyEnd";

interface ChatTimelineProps {
  messages: readonly TimelineMessage[];
  /** Shown instead of an empty list. */
  empty: string;
  label: string;
  channel: AnnouncementKind;
  /** Whether the list is what there is, and not still to come. */
  ready?: boolean;
  /** Those that are new to the player. */
  unread?: readonly { id: string }[];
  /** Some of them have come into view. */
  onSeen?(ids: readonly string[]): void;
}

/** What was said, the newest at the end. It stays at the end until somebody scrolls up. */
export function ChatTimeline(props: ChatTimelineProps) {
  const { messages, empty, label, channel, ready = true, unread = [], onSeen } = props;
  const { t } = useI18n();
  const { log, isBehind, follow, catchUp } = useStickyEnd(messages.at(-1)?.id);
  useSeenLines(log, unread, onSeen);
  const announced = useAnnouncement(messages, channel, ready);
  const [openId, setOpenId] = useState<string | null>(null);
  const open = messages.find(({ id, actions }) => id === openId && actions?.length);
  const isGone = openId !== null && !open;
  useEffect(() => {
    // Or its dialog would come up again as soon as the list has been read anew.
    if (isGone) setOpenId(null);
  }, [isGone]);
  return (
    <div className="chat-timeline">
      <div ref={log} className="chat-log" role="log" aria-live="off" aria-label={label} onScroll={follow}>
        {messages.length === 0 && <p className="chat-empty">{empty}</p>}
        <ol>
          {messages.map((message, index) => (
            <Line
              key={message.id}
              message={message}
              continued={isContinued(message, messages[index - 1])}
              open={() => setOpenId(message.id)}
            />
          ))}
        </ol>
      </div>
      {isBehind && (
        <HudButton className="chat-latest" onPress={catchUp}>
          {t("social.jumpLatest", {}, "Jump to latest")}
        </HudButton>
      )}
      <div role="status" aria-atomic="true" className="visually-hidden">
        {announced && (
          <span key={announced.line.id}>{announcementOf(t, announced.mode, label, announced.line)}</span>
        )}
      </div>
      {open && (
        <ChatActionDialog title={open.name} actions={open.actions} close={() => setOpenId(null)}>
          <p className="chat-excerpt" dir="auto">
            {open.text}
          </p>
        </ChatActionDialog>
      )}
    </div>
  );
}

const ACTIONS_FOR = "Actions for message from {{name}}. {{text}}";

interface LineProps {
  message: TimelineMessage;
  continued: boolean;
  open(): void;
}

function Line({ message, continued, open }: LineProps) {
  const { t, locale } = useI18n();
  const { own, removed, name, detail, at, text, reply, reactions = [], actions = [] } = message;
  return (
    <li
      className="chat-line"
      data-message={message.id}
      data-own={own || undefined}
      data-removed={removed || undefined}
    >
      {!continued && (
        <p className="chat-byline">
          <b>
            <PlayerText>{own ? t("guild.you", {}, "You") : name}</PlayerText>
          </b>
          {detail && <span>{detail}</span>}
          <time>{clockTime(at, locale)}</time>
        </p>
      )}
      <div className="chat-words">
        {reply && <Quote {...reply} />}
        {actions.length > 0 ? (
          <button
            type="button"
            dir="auto"
            data-hud-activation=""
            title={t("social.messageOptions", {}, "Message actions")}
            aria-label={t("social.messageActionsFor", { name, text }, ACTIONS_FOR)}
            aria-haspopup="dialog"
            onClick={open}
            onContextMenu={(event) => {
              event.preventDefault();
              open();
            }}
          >
            {text}
          </button>
        ) : (
          <p dir="auto">{text}</p>
        )}
      </div>
      {reactions.length > 0 && (
        <ul className="chat-reactions">
          {reactions.map(({ kind, count, mine }) => {
            const { icon, label } = MESSAGE_REACTIONS[kind];
            const spoken = `${t(`social.reaction.${kind}`, {}, label)} ${count}`;
            return (
              <li key={kind} data-mine={mine || undefined} title={spoken}>
                <GameIcon name={icon} />
                <span aria-hidden="true">{count}</span>
                <span className="visually-hidden">{spoken}</span>
              </li>
            );
          })}
        </ul>
      )}
    </li>
  );
}

function Quote({ name, text }: { name: string; text: string }) {
  const { t } = useI18n();
  if (!text) {
    return <p className="chat-quote">{t("social.originalUnavailable", {}, "Original unavailable")}</p>;
  }
  return (
    <p className="chat-quote">
      <b>
        <PlayerText>{name}</PlayerText>
      </b>{" "}
      <PlayerText>{text}</PlayerText>
    </p>
  );
}

/** The line to be read out, in the way that the player chose. The first list that comes is none. */
function useAnnouncement(messages: readonly TimelineMessage[], channel: AnnouncementKind, ready: boolean) {
  const presentation = useSocialPresentation();
  const mode = presentation?.value.announcements[channel] ?? "count";
  const isQuiet = presentation?.quiet ?? false;
  const known = useRef<ReadonlySet<string> | null>(null);
  const [announcedId, setAnnouncedId] = useState<string | null>(null);
  const ids = messages.map(({ id }) => id).join();
  // The list is another one with every letter that the player types. A state set with each of them would let React give
  // up on a busy page, where many letters come at once.
  // biome-ignore lint/correctness/useExhaustiveDependencies: only other lines are news
  useEffect(() => {
    const before = known.current;
    known.current = ready ? new Set(messages.map(({ id }) => id)) : null;
    if (!ready || !before || isQuiet || mode === "off") setAnnouncedId(null);
    else setAnnouncedId((last) => lineToAnnounce(messages, before)?.id ?? last);
  }, [ids, ready, mode, isQuiet]);
  const line = messages.find(({ id, removed }) => id === announcedId && !removed);
  return line && ready && !isQuiet && mode !== "off" ? { line, mode } : null;
}
