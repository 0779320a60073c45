import type { HallEventKind } from "@brindova/content/community-hall";
import type { HallBoardView } from "@brindova/protocol/rest/halls";

/** In minutes from now. */
export const EVENT_STARTS = [
  { minutes: 0, key: "hall.eventNow", english: "Now" },
  { minutes: 15, key: "hall.eventQuarterHour", english: "In 15 minutes" },
  { minutes: 60, key: "hall.eventHour", english: "In an hour" },
  { minutes: 1440, key: "hall.eventTomorrow", english: "Tomorrow" },
] as const;

interface Wish {
  hallId: string;
  eventId: string;
  kind: HallEventKind;
  minutes: number;
}

/** What posts an event. It starts by the server's clock: this device's own may be wrong. */
export function creationOf(
  { hallId, eventId, kind, minutes }: Wish,
  { now }: Pick<HallBoardView, "now">,
  sinceRequestMs: number,
) {
  const starts_at = now + Math.floor(sinceRequestMs) + minutes * 60_000;
  return { action: "create", hall_id: hallId, event_id: eventId, label: kind, starts_at } as const;
}
