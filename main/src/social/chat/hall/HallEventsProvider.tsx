/*
 * Polls the hall board while the player is in the world and gives the hall's id to the components
 * below through context. When an event in the view is due for a reminder, it claims that reminder
 * from the server and announces it only if the answer grants one. Values that may change while a
 * claim is on its way are read through a ref.
 */
import { HALL_EVENT_KINDS } from "@brindova/content/community-hall";
import type { HallBoardView, HallReminder } from "@brindova/protocol/rest/halls";
import { type ReactNode, useEffect, useRef } from "react";
import { useI18n } from "../../../i18n";
import { HALL_BOARD_PATH, HALL_MEMBERSHIP_CONTEXT, postHallBoard } from "../../hall";
import { useHallView } from "./useHallView";

interface HallEventsProviderProps {
  /** The player is in the world. */
  active: boolean;
  quiet: boolean;
  announce(text: string): void;
  children: ReactNode;
}

const READ_EVERY_MS = 20_000;

/** Knows the player's neighbourhood, and tells once when one of its events starts soon. */
export function HallEventsProvider({ active, quiet, announce, children }: HallEventsProviderProps) {
  const { t } = useI18n();
  const { view, refresh } = useHallView<HallBoardView>(active ? HALL_BOARD_PATH : null, READ_EVERY_MS, false);
  // Null for somebody who is not a member, even though the view itself may name a hall.
  const hallId = active && view?.member ? view.hallId : null;
  const dueId = view?.events.find(({ reminderDue }) => reminderDue)?.id;
  // The event claimed last. As a ref it can change without a render.
  const claimed = useRef<string | null>(null);
  const latest = useRef({ hallId, quiet, announce, t });
  latest.current = { hallId, quiet, announce, t };

  useEffect(() => {
    // A page that comes back into view reads at once instead of waiting up to 20 seconds for the
    // timer.
    const look = () => {
      if (document.visibilityState === "visible") void refresh();
    };
    document.addEventListener("visibilitychange", look);
    return () => {
      document.removeEventListener("visibilitychange", look);
      // An answer that arrives after unmounting no longer matches its hall and stays silent.
      latest.current.hallId = null;
    };
  }, [refresh]);

  // Used only as a dependency, so a newer view runs the effect again even when the due event is
  // the same.
  const now = view?.now;
  // biome-ignore lint/correctness/useExhaustiveDependencies: each newer view may claim again what failed before
  useEffect(() => {
    const isHeard = () => !latest.current.quiet && document.visibilityState === "visible";
    if (!hallId || !dueId || !isHeard() || claimed.current === dueId) return;
    // Set before the request, so that a rerun while the answer is on its way does not claim the
    // same event twice.
    claimed.current = dueId;
    // Clears the mark only if it is still this event's; a later event may have been claimed
    // meanwhile.
    const forget = () => {
      if (claimed.current === dueId) claimed.current = null;
    };
    const claim = { action: "claim_reminder", hall_id: hallId, event_id: dueId } as const;
    postHallBoard<HallReminder>(claim).then(({ reminder }) => {
      // Without a reminder the mark is lifted, and the next view may try again. A failed request
      // does the same.
      if (!reminder) return forget();
      // Much can change while the answer is on its way.
      if (latest.current.hallId !== hallId || !isHeard()) return;
      const event = latest.current.t(`hall.event.${reminder}`, {}, HALL_EVENT_KINDS[reminder]);
      latest.current.announce(latest.current.t("hall.eventStarting", { event }, "{{event}} starts soon."));
    }, forget);
  }, [dueId, hallId, quiet, now]);

  return <HALL_MEMBERSHIP_CONTEXT value={hallId}>{children}</HALL_MEMBERSHIP_CONTEXT>;
}
