import type { WorldBox } from "@brindova/content/world-terrain/chunks";
import type { CHANGE_PUSHES, GUILD_PUSHES, MailPush } from "@brindova/protocol/pushes";
import type { LocomotionConfig } from "@brindova/rules/locomotion/tuning";

/** What one part of the page tells all others: the names of the events, and what comes with each. */
export interface PageEvents extends Record<(typeof CHANGE_PUSHES)[number], null> {
  guild: { type: (typeof GUILD_PUSHES)[number]; [field: string]: unknown };
  /** What a command at a station of the guild's house answered. */
  "guild-station": Record<string, unknown>;
  "locomotion-tuning": LocomotionConfig;
  mail: MailPush;
  /** Relations have changed. An account may have to vanish from all screens. */
  "social-refresh": { hidden_account_id?: string } | null;
  "terrain-updated": TerrainUpdate;
}

export interface TerrainUpdate {
  revision?: number;
  action?: "apply" | "revert";
  /** Without one the edit may be anywhere. */
  bbox?: WorldBox;
  fullSync?: boolean;
}

type Told<Detail> = null extends Detail ? [detail?: Detail] : [detail: Detail];

export function announce<Name extends keyof PageEvents>(
  name: Name,
  ...[detail]: Told<PageEvents[Name]>
): void {
  window.dispatchEvent(new CustomEvent(`brindova:${name}`, { detail }));
}

/** Until the signal ends it, or the function that it answers. */
export function listen<Name extends keyof PageEvents>(
  name: Name,
  hear: (detail: PageEvents[Name]) => void,
  signal?: AbortSignal,
): () => void {
  const onEvent = (event: Event) => hear((event as CustomEvent<PageEvents[Name]>).detail);
  window.addEventListener(`brindova:${name}`, onEvent, { signal });
  return () => window.removeEventListener(`brindova:${name}`, onEvent);
}
