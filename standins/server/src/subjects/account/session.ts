/*
 * Answers the account requests: making an account, signing in, renewing, signing out and loading
 * the game for a page. Register, login and recover first let the accounts do their work and then
 * meet in signIn, which checks for a suspension and opens a session. Refresh already has renewed
 * tokens, so it joins one step later, at signedIn, which puts the tokens into cookies. Logout ends
 * with forgetCookies, which blanks the same two cookies.
 */
import { CONTENT_VERSION } from "@brindova/content/content-version";
import { PROTOCOL_VERSION } from "@brindova/protocol/constants";
import type { AuthSession } from "@brindova/protocol/messages";
import {
  LoginBody,
  LogoutBody,
  RecoverBody,
  RecoveryRequestBody,
  RefreshBody,
  RegisterBody,
} from "@brindova/protocol/rest/account";
import type { Account } from "../../accounts/records";
import type { Tokens } from "../../accounts/Sessions";
import { ACCESS_COOKIE, type Answer, type Call, REFRESH_COOKIE, withBody } from "../../api/routes";
import { Refusal } from "../../refusal";
import { gameFor } from "../../world/view";
import { requireNoSuspension } from "../standing/decisions";

const MONTH_S = 30 * 86_400;
const versions = { protocol_version: PROTOCOL_VERSION, content_version: CONTENT_VERSION };

export const SESSION_ROUTES: Readonly<Record<string, Answer>> = {
  "POST /v1/auth/register": withBody(RegisterBody, async (call, wishes) =>
    signIn(call, await call.accounts.register(wishes, call.request.from)),
  ),
  "POST /v1/auth/login": withBody(LoginBody, async (call, { username, password }) =>
    signIn(call, await call.accounts.login(username, password, call.request.from)),
  ),
  "POST /v1/auth/recover": withBody(RecoverBody, async (call, wishes) =>
    signIn(call, await call.accounts.recover(wishes, call.request.from)),
  ),
  "POST /v1/auth/recover/request": withBody(RecoveryRequestBody, async ({ accounts }, { identifier }) => ({
    status: "recovery_email_dispatched",
    expires_in_minutes: await accounts.requestRecovery(identifier),
  })),
  "POST /v1/auth/refresh": withBody(RefreshBody, (call) => {
    const renewed = call.accounts.sessions.renew(call.request.cookie(REFRESH_COOKIE) ?? "");
    // A failed renewal and a session whose account can't be found both leave `account` falsy, so
    // the page gets the same 401 for either.
    const account = renewed && call.accounts.byId(renewed.session.accountId);
    if (!account) throw new Refusal("UNAUTHENTICATED", "Sign in to return to your home.", 401);
    return signedIn(call, account, renewed.tokens);
  }),
  "POST /v1/auth/logout": withBody(LogoutBody, async (call) => {
    // Comes before the cookies are blanked: if this throws, the page still has its refresh cookie
    // and can ask again.
    await call.accounts.signOut(call.request.cookie(REFRESH_COOKIE) ?? "");
    forgetCookies(call);
    return {};
  }),
  "POST /v1/ws-ticket": ({ request, accounts }) => ({
    ticket: accounts.sessions.issueTicket(request.session),
    expires_in: 60,
    ...versions,
  }),
  "GET /v1/bootstrap": ({ account, player, world }) => {
    const { record } = player;
    const { id, username, email, characterName, appearance } = account;
    return {
      ...versions,
      account: {
        id,
        username,
        email,
        appearance,
        character_id: account.characterId,
        character_name: characterName,
      },
      home: { id: record.homeId, affinity: account.affinity, layout_version: 0 },
      location: { room_id: player.room, room_epoch: world.epoch, ...record.position },
      state_version: record.stateVersion,
      receipts: record.receipts,
      game: gameFor(world, player),
    };
  },
  "GET /v1/commands/:id": ({ player, ids }) => ({
    result: player.record.receipts.find(({ request_id }) => request_id === ids.id),
  }),
};

/**
 * The suspension is checked before a session is opened, so a refused account gets neither session
 * nor cookies. Whatever register, login or recover did has already happened by then.
 */
function signIn(call: Call, account: Account): AuthSession {
  requireNoSuspension(call.world, account.id);
  return signedIn(call, account, call.accounts.sessions.open(account.id));
}

/**
 * The tokens leave only as cookies, and the body tells when the access token ends. Both cookies
 * are given 30 days (2,592,000 seconds) whatever `accessUntil` says, so a page must go by the
 * body's time and not by the cookie's.
 */
function signedIn({ request }: Call, { id, username, email }: Account, tokens: Tokens): AuthSession {
  request.setCookie(ACCESS_COOKIE, tokens.access, MONTH_S);
  request.setCookie(REFRESH_COOKIE, tokens.refresh, MONTH_S);
  return {
    account: { id, username, email },
    access_expires_at: new Date(tokens.accessUntil).toISOString(),
  };
}

/**
 * Has to name the same cookies that signedIn sets, or one of them would stay behind after a
 * logout.
 */
export function forgetCookies({ request }: Call): void {
  request.setCookie(ACCESS_COOKIE, "", 0);
  request.setCookie(REFRESH_COOKIE, "", 0);
}
