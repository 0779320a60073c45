/*
 * Shows the events of a hall and lets its members post, join, be reminded of and cancel them;
 * others see the terms for joining, and the button only if they belong to no other hall.
 * useHallView supplies the view, and each change goes through the one post function, which sends,
 * tells the caller and then reads again. The card and the form take their time from the server's
 * view, not from the player's calendar clock. Cancelled events are hidden locally at once, and a
 * new event is kept unchanged for another try.
 */
import {
  HALL_EVENT_KINDS,
  HALL_EVENT_RSVP_LIMIT,
  type HallEventKind,
} from "@brindova/content/community-hall";
import type { HallBoardView, HallEvent } from "@brindova/protocol/rest/halls";
import type { HallBoardAction } from "@brindova/protocol/rest/social";
import { useRef, useState } from "react";
import { useI18n, withPlainDigits } from "../../i18n";
import { ApiError } from "../../network/api-error";
import { messageOf } from "../../network/messageOf";
import { randomUuid } from "../../network/random";
import { useHallView } from "../../social/chat/hall/useHallView";
import { HALL_BOARD_PATH, HALL_EVENT_ICONS, postHallBoard } from "../../social/hall";
import { PickField, usePick } from "../../ui/choices";
import { GameIcon } from "../../ui/GameIcon";
import { HudButton } from "../../ui/HudButton";
import { AnswerLine } from "../../ui/StatusLine";
import { useActions } from "../../ui/useActions";
import { useUntilSeen } from "../../ui/useUntilSeen";
import { creationOf } from "./creation";

const READ_EVERY_MS = 5000;

/**
 * succeeded runs once the server has accepted the action, failed when sending threw. Exactly one
 * of them is called for each attempt, if given.
 */
type Post = (action: HallBoardAction, succeeded?: () => void, failed?: (error: unknown) => void) => void;

/** What the neighbours of a hall plan, for those who belong to them. */
export function HallEventsView({ hallId }: { hallId: string }) {
  const { t } = useI18n();
  const path = `${HALL_BOARD_PATH}?hall=${encodeURIComponent(hallId)}`;
  const { view, requestedAt, error: readError, refresh } = useHallView<HallBoardView>(path, READ_EVERY_MS);
  const [isWriting, write] = useState(false);
  // Ids cancelled from this view. They stay hidden for as long as it is mounted, so a reading that
  // was under way before the cancellation cannot bring the event back.
  const [cancelled, setCancelled] = useState<readonly string[]>([]);
  const {
    isBusy,
    status: error,
    run,
  } = useActions((failure) => messageOf(failure, t("common.retry", {}, "Retry")));
  // Once an event is cancelled, the next one comes where it was.
  const busy = useUntilSeen(isBusy);
  // Filtered before the choice is made, so that a cancelled event cannot remain the chosen one.
  const events = (view?.events ?? []).filter(({ id }) => !cancelled.includes(id));
  const [chosen, pick] = usePick(events);

  // The order matters: a failure is told to the caller first and then thrown on, a success is told
  // before the new reading starts.
  const post: Post = (action, succeeded, failed) =>
    run(async () => {
      try {
        await postHallBoard(action);
      } catch (failure) {
        failed?.(failure);
        // Thrown again so that useActions can turn it into the error line. Without this the code
        // would run on to succeeded, and a failed cancellation would hide the event.
        throw failure;
      }
      succeeded?.();
      // Not awaited: the action is over once the server has accepted it, however long the new
      // reading takes.
      void refresh();
    });

  // Only for the time before a first view is there; an error in reading takes the place of the
  // loading text.
  if (!view) return <p role="status">{readError || t("common.loading", {}, "Loading…")}</p>;
  // Someone who belongs to another hall gets only the advice to leave it, with no button. After
  // enrolling, the new reading brings member and this branch gives way to the events.
  if (!view.member) {
    return (
      <>
        <AnswerLine isError>{error}</AnswerLine>
        <p>
          {view.otherHall
            ? t("hall.otherMembership", {}, "Leave your current neighbourhood in Chat to join this Hall.")
            : t(
                "hall.membershipTerms",
                {},
                "Join to make plans and exchange Signals with this Hall’s neighbours.",
              )}
        </p>
        {!view.otherHall && (
          <HudButton
            look="primary"
            disabled={busy}
            onPress={() => post({ action: "enrol", hall_id: hallId })}
          >
            {t("hall.enrol", {}, "Join neighbourhood")}
          </HudButton>
        )}
      </>
    );
  }
  return (
    <>
      <AnswerLine isError>{error}</AnswerLine>
      {isWriting ? (
        <EventForm
          hallId={hallId}
          view={view}
          requestedAt={requestedAt}
          busy={busy}
          post={post}
          leave={(eventId) => {
            // A posted event comes with its id, which is picked before the new reading has brought
            // the event itself. The back button passes no id and leaves the choice alone.
            if (eventId) pick(eventId);
            write(false);
          }}
        />
      ) : (
        <>
          {events.length > 1 && <EventPicker events={events} pick={pick} picked={chosen?.id} />}
          {chosen ? (
            <EventCard
              key={chosen.id}
              hallId={hallId}
              busy={busy}
              post={post}
              event={chosen}
              now={view.now}
              vanish={() => setCancelled((ids) => [...ids, chosen.id])}
            />
          ) : (
            <p>{t("hall.eventsEmpty", {}, "No upcoming events.")}</p>
          )}
          <HudButton icon="add" onPress={() => write(true)}>
            {t("hall.newEvent", {}, "New event")}
          </HudButton>
        </>
      )}
    </>
  );
}

/**
 * Gives the picker, the card and the form the same wording for kinds and start times.
 */
function useEventWords() {
  const { t, locale } = useI18n();
  // Shows weekday and time but no date. No time zone is set, so the start appears in the player's
  // own, and the numbers given to it must be milliseconds since the epoch.
  const clock = new Intl.DateTimeFormat(withPlainDigits(locale), {
    weekday: "short",
    hour: "numeric",
    minute: "2-digit",
  });
  return {
    t,
    kind: (kind: HallEventKind) => t(`hall.event.${kind}`, {}, HALL_EVENT_KINDS[kind]),
    start: (startsAt: number) => clock.format(startsAt),
  };
}

interface EventPickerProps {
  events: readonly HallEvent[];
  picked?: string;
  pick(id: string): void;
}

function EventPicker({ events, picked, pick }: EventPickerProps) {
  const { t, kind, start } = useEventWords();
  return (
    <PickField
      label={t("hall.chooseEvent", {}, "Choose an event")}
      options={events.map(({ id, label, startsAt }) => ({
        id,
        label: `${kind(label)} · ${start(startsAt)}`,
      }))}
      picked={picked}
      pick={pick}
    />
  );
}

interface EventCardProps {
  hallId: string;
  event: HallEvent;
  /** The server's clock. */
  now: number;
  busy: boolean;
  post: Post;
  /** Takes a cancelled event away before the server tells of it. */
  vanish(): void;
}

/**
 * The buttons follow from two facts. Without an RSVP there is only the one to give it. With one,
 * the player may withdraw it, and has the reminder before the start or the check-in after it.
 * Whoever made the event can cancel it in each of these states.
 */
function EventCard({ hallId, event, now, busy, post, vanish }: EventCardProps) {
  const { t, kind, start } = useEventWords();
  // The limit holds back only new RSVPs: in a full event somebody who has one can still withdraw
  // it.
  const { id, label, startsAt, rsvps, rsvp, remind, checkedIn, yours } = event;
  // Both times come from the server, so a wrong clock on the player's device does not matter. The
  // start itself counts as started, and the change shows with the next reading, not by a timer.
  const hasStarted = startsAt <= now;
  // Names the event for all the actions of the card. Cancelling also passes vanish as succeeded,
  // so the card goes only after the server has agreed.
  const at = { hall_id: hallId, event_id: id };
  return (
    <section className="hall-event">
      <h3>
        <GameIcon name={HALL_EVENT_ICONS[label]} /> {kind(label)}
      </h3>
      <p>
        {t(
          "hall.rsvpCount",
          { start: start(startsAt), count: rsvps, limit: HALL_EVENT_RSVP_LIMIT },
          "{{start}} · {{count}}/{{limit}} RSVP",
        )}
      </p>
      <div className="item-actions">
        {hasStarted && rsvp && (
          <HudButton
            look="primary"
            disabled={busy || checkedIn}
            onPress={() => post({ action: "join", ...at })}
          >
            {checkedIn ? t("hall.checkedIn", {}, "Checked in") : t("hall.checkIn", {}, "Check in")}
          </HudButton>
        )}
        <HudButton
          disabled={busy || (!rsvp && rsvps >= HALL_EVENT_RSVP_LIMIT)}
          onPress={() => post({ action: "rsvp", ...at, enabled: !rsvp })}
        >
          {rsvp ? t("hall.withdrawRsvp", {}, "Withdraw RSVP") : t("hall.rsvp", {}, "RSVP")}
        </HudButton>
        {rsvp && !hasStarted && (
          <HudButton
            pressed={remind}
            disabled={busy}
            onPress={() => post({ action: "remind", ...at, enabled: !remind })}
          >
            {t("hall.reminder", {}, "Remind me")}
          </HudButton>
        )}
        {yours && (
          <HudButton disabled={busy} onPress={() => post({ action: "cancel", ...at }, vanish)}>
            {t("hall.cancelEvent", {}, "Cancel event")}
          </HudButton>
        )}
      </div>
    </section>
  );
}

interface EventFormProps {
  hallId: string;
  view: HallBoardView;
  /**
   * Has to be on the clock of performance.now(), because the form subtracts it from that.
   */
  requestedAt: number;
  busy: boolean;
  post: Post;
  /** With the event that was posted. */
  leave(eventId?: string): void;
}

/**
 * Leaving unmounts the form and drops the kept creation with it, so coming back starts a new
 * event.
 */
function EventForm({ hallId, view, requestedAt, busy, post, leave }: EventFormProps) {
  const { t, kind: kindName } = useEventWords();
  const [kind, setKind] = useState<HallEventKind>("meet-neighbours");
  // Minutes from now until the start, with 0 for at once. The picker deals in strings, so the
  // number is turned into one for showing and back on picking; tomorrow is 24 × 60 = 1440.
  const [minutes, setMinutes] = useState(0);
  /** Sent again as it is while nobody knows whether it arrived: two events would stand there otherwise. */
  const kept = useRef<ReturnType<typeof creationOf> | null>(null);
  const submit = () => {
    // A new id is made on each press but used only if no creation is kept. A second press after a
    // lost answer therefore repeats the first id.
    const wish = { hallId, eventId: randomUuid(), kind, minutes };
    // The last argument is the age of the view in milliseconds: requested at 12000 and pressed at
    // 15500 gives 3500. ??= evaluates the right side only when nothing is kept, so a repeated try
    // is not reckoned anew.
    kept.current ??= creationOf(wish, view, performance.now() - requestedAt);
    // Held in a constant because the ref may be cleared by a new pick while the request is under
    // way; leave must still get the id that was sent.
    const creation = kept.current;
    post(
      creation,
      () => leave(creation.event_id),
      (error) => {
        // With this code the server has answered and refused the message, so the next press builds
        // a new one. After any other failure the creation is kept, as the event may have been
        // stored.
        if (error instanceof ApiError && error.code === "BAD_MESSAGE") kept.current = null;
      },
    );
  };
  return (
    <>
      <PickField
        label={t("hall.eventActivity", {}, "Activity")}
        options={(Object.keys(HALL_EVENT_KINDS) as HallEventKind[]).map((id) => ({
          id,
          label: kindName(id),
        }))}
        picked={kind}
        pick={(id) => {
          // Another activity makes another event. If the kept creation stayed, the next press
          // would send the old activity again.
          kept.current = null;
          setKind(id as HallEventKind);
        }}
      />
      <PickField
        label={t("hall.eventStart", {}, "Start time")}
        options={[
          { id: "0", label: t("hall.eventNow", {}, "Now") },
          { id: "15", label: t("hall.eventQuarterHour", {}, "In 15 minutes") },
          { id: "60", label: t("hall.eventHour", {}, "In an hour") },
          { id: "1440", label: t("hall.eventTomorrow", {}, "Tomorrow") },
        ]}
        picked={`${minutes}`}
        pick={(id) => {
          // The same holds for the start time, which would otherwise remain that of the earlier
          // try.
          kept.current = null;
          setMinutes(Number(id));
        }}
      />
      <div className="item-actions">
        <HudButton look="primary" disabled={busy} onPress={submit}>
          {t("hall.postEvent", {}, "Post event")}
        </HudButton>
        <HudButton onPress={() => leave()}>{t("hall.backToEvents", {}, "Back to events")}</HudButton>
      </div>
    </>
  );
}
