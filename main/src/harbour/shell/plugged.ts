import type { ComponentType } from "react";
import type { Credentials } from "../account/bodies";

/** The screens that other areas lend to the game. What is not here has no button either. */
export interface PluggedScreens {
  AccountStatusPage?: ComponentType<{ credentials: Credentials | null }>;
}

/** Load each on demand: `GuildHub: lazy(() => import("…"))`. */
export const PLUGGED: PluggedScreens = {};
