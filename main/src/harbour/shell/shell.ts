import type { BootstrapResponse, SignalEvent } from "@brindova/protocol/messages";
import type { SocialSettings, SocialSettingsChange } from "@brindova/protocol/rest/social";
import { createContext, useContext } from "react";
import type { WorldLink } from "../../network/worldLink";
import type { SoundEffects } from "../../scene/audio/SoundEffects";
import type { SceneModel } from "../../scene/sceneModel";
import type { Notices } from "./notices";
import { type ShellStore, useShell } from "./store";

/** One sign-in: what its session, its scene and its screens share. */
export interface Shell {
  readonly account: BootstrapResponse["account"];
  readonly model: SceneModel;
  readonly store: ShellStore;
  readonly notices: Notices;
  readonly sounds: Pick<SoundEffects, "play" | "playPavilionNote">;
  readonly social: SocialServices;
  /** While the world is open. */
  session: SessionLink | null;
  /** Back to the account screens, with the reason if it was not the player's wish. */
  leave(reason?: string): void;
  /** Ends the session, so that somebody can sign in with another account. */
  signOut(): void;
}

/** What the screens use of the world session. */
export type SessionLink = Pick<WorldLink, "busy" | "travelling" | "sail" | "command" | "close">;

/** What the shell asks of the social screens. */
export interface SocialServices {
  readonly preferences: Pick<SocialSettings, "muteText" | "muteSignals" | "muteVoice" | "presence">;
  /** Accounts that the player has blocked. */
  readonly hidden: ReadonlySet<string>;
  readonly friends: ReadonlySet<string>;
  /** The player's quiet hours are on. */
  readonly quietHours: boolean;
  /** After a change, an answer that is on its way from before it does not count. */
  refreshFriends(hasChanged?: boolean): Promise<void>;
  /** Reads the preferences again. With `initialize`, an account that never chose takes over what the device holds. */
  refreshSettings(initialize?: boolean): Promise<void>;
  changeSettings(change: SocialSettingsChange): Promise<void>;
  /** Keeps the sender's gesture, and gives the line to show, if any. */
  receiveSignal(signal: SignalEvent): string | undefined;
}

export const ShellContext = createContext<Shell | null>(null);

export function useShellServices(): Shell {
  const shell = useContext(ShellContext);
  if (!shell) throw new Error("The shell is used outside the world.");
  return shell;
}

/** No notices, bubbles or counts for now. */
export function isQuiet({ social }: Pick<Shell, "social">): boolean {
  return social.quietHours || social.preferences.presence === "dnd";
}

/** The same for what is on the screen: it follows the clock and the player's choices. */
export function useIsQuiet(): boolean {
  const shell = useShellServices();
  return useShell(() => isQuiet(shell));
}
