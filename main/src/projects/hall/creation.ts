import type { HallEventKind } from "@brindova/content/community-hall";
import type { HallBoardView } from "@brindova/protocol/rest/halls";

interface Wish {
  hallId: string;
  eventId: string;
  kind: HallEventKind;
  /** From now. */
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
