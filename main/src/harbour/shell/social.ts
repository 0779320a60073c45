import { DEFAULT_SOCIAL_SETTINGS } from "@brindova/protocol/constants";
import type { SocialServices } from "./shell";

/** While there are no social screens: everybody is heard, and nobody's signals are read. */
export const NO_SOCIAL_SCREENS: SocialServices = {
  preferences: DEFAULT_SOCIAL_SETTINGS,
  hidden: new Set(),
  friends: new Set(),
  quietHours: false,
  refreshFriends: () => {},
  receiveSignal: () => undefined,
};
