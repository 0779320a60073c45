import { DEFAULT_SOCIAL_SETTINGS, type SocialSettings } from "@brindova/protocol/constants";
import type { LivePlayer } from "../../world/players";

declare module "../../world/records" {
  interface PlayerRecord {
    /** Missing until the player first chose something. */
    socialSettings?: SocialSettings;
  }
}

export function settingsOf({ record }: LivePlayer): SocialSettings {
  return record.socialSettings ?? DEFAULT_SOCIAL_SETTINGS;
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
