/*
 * Joins the social settings held in the shell's store with the shell's functions for refreshing
 * and changing them. Until the store has settings, defaults stand in for them, so callers must
 * look at loaded to tell defaults from real answers.
 */
import { DEFAULT_SOCIAL_SETTINGS } from "@brindova/protocol/constants";
import type { SocialSettings } from "@brindova/protocol/rest/social";
import type { SocialServices } from "../../harbour/shell/shell";
import { useShellServices } from "../../harbour/shell/shell";
import { useShell } from "../../harbour/shell/store";

export interface SocialSettingsHandle {
  /** The last that the server told. */
  preferences: SocialSettings;
  loaded: boolean;
  refresh: SocialServices["refreshSettings"];
  change: SocialServices["changeSettings"];
}

/** What the signed-in player lets others see and send. */
export function useSocialSettings(): SocialSettingsHandle {
  const { refreshSettings: refresh, changeSettings: change } = useShellServices().social;
  const settings = useShell(({ socialSettings }) => socialSettings);
  return { preferences: settings ?? DEFAULT_SOCIAL_SETTINGS, loaded: settings !== null, refresh, change };
}
