/*
 * Reads a player's moderation standing and sends appeals, through the session or, when credentials
 * are given, with username and password on a path of its own.
 */
import type { LoginRequest } from "@brindova/protocol/rest/account";
import type { Appeal, AppealState, ModerationStanding } from "@brindova/protocol/rest/standing";
import { request } from "./transport";

/** Of somebody who may not sign in. Held in memory only. */
export type Credentials = LoginRequest;

export function fetchStanding(credentials?: Credentials): Promise<ModerationStanding> {
  if (!credentials) return request("/v1/social/standing");
  const { username, password } = credentials;
  return request("/v1/social/appeals/standing", "POST", { username, password });
}

export function submitAppeal(appeal: Appeal, credentials?: Credentials): Promise<{ status: AppealState }> {
  if (!credentials) return request("/v1/social/appeals", "POST", appeal);
  const { username, password } = credentials;
  // `sendRequest` starts no session refresh for paths under `/v1/social/appeals/`, so a 401 here
  // is raised at once.
  return request("/v1/social/appeals/submit", "POST", { username, password, ...appeal });
}
