import type { Subject } from "../../world/subject";
import { PROFILE_ROUTES } from "./profile";
import { SESSION_ROUTES } from "./session";

/** Signing in, and what a player can change of their account. */
export const ACCOUNT: Subject = { routes: { ...SESSION_ROUTES, ...PROFILE_ROUTES } };
