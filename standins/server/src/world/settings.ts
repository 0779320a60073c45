import { DEFAULT_SOCIAL_SETTINGS } from "@brindova/protocol/constants";
import type { SocialSettings } from "@brindova/protocol/rest/social";
import type { LivePlayer } from "./players";

declare module "./records" {
  interface PlayerRecord {
    /** Only what the player could choose when they last did. */
    socialSettings?: Partial<SocialSettings>;
  }
}

export function settingsOf({ record }: LivePlayer): SocialSettings {
  return { ...DEFAULT_SOCIAL_SETTINGS, ...record.socialSettings };
}

/** Whether the player asked not to be told of what others write. */
export function wantsQuiet(player: LivePlayer): boolean {
  const { muteText, presence } = settingsOf(player);
  return muteText || presence === "dnd";
}

/** Whether others may come without asking. */
export function welcomesVisits(player: LivePlayer): boolean {
  const { presence, shareLocation } = settingsOf(player);
  return shareLocation && presence === "friends";
}
