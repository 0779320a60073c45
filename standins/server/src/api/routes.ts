import type { CharacterAppearance } from "@brindova/content/characters";
import { CONTENT_VERSION } from "@brindova/content/content-version";
import { PROTOCOL_VERSION } from "@brindova/protocol/constants";
import type { AuthSession } from "@brindova/protocol/messages";
import {
  CharacterBody,
  DeleteAccountBody,
  EmailBody,
  LocaleBody,
  LoginBody,
  RecoverBody,
  RecoveryRequestBody,
  RegisterBody,
} from "@brindova/protocol/rest/account";
import { QuestHintBody } from "@brindova/protocol/rest/quests";
import type { Accounts } from "../accounts/Accounts";
import type { Account } from "../accounts/records";
import type { NearbyChat } from "../chat/NearbyChat";
import type { Connections } from "../connection";
import { Refusal } from "../refusal";
import type { Store } from "../store";
import { hintFor, journalOf } from "../world/commands/stories";
import { gameFor } from "../world/view";
import { ROOM_ID, type World } from "../world/World";
import { CONVERSATION_ROUTES, conversationRoute } from "./conversation";
import { type ApiRequest, read } from "./http";

export const ACCESS_COOKIE = "brindova_access";
const REFRESH_COOKIE = "brindova_refresh";
const MONTH_S = 30 * 86_400;

export interface Services {
  store: Store;
  accounts: Accounts;
  world: World;
  connections: Connections;
  chat: NearbyChat;
}

export type Route = (request: ApiRequest, services: Services) => unknown;

/** Every call that the page makes, by method and path. Each answers with a record, never with nothing. */
export const ROUTES: ReadonlyMap<string, Route> = new Map<string, Route>([
  [
    "POST /v1/auth/register",
    (request, { accounts }) => signIn(request, accounts, accounts.register(read(RegisterBody, request))),
  ],
  [
    "POST /v1/auth/login",
    (request, { accounts }) => {
      const { username, password } = read(LoginBody, request);
      return signIn(request, accounts, accounts.login(username, password));
    },
  ],
  [
    "POST /v1/auth/recover",
    (request, { accounts }) => {
      const { code, token, password } = read(RecoverBody, request);
      return signIn(request, accounts, accounts.recover(code ?? token ?? "", password));
    },
  ],
  [
    "POST /v1/auth/recover/request",
    (request, { accounts }) => ({
      status: "recovery_email_dispatched",
      expires_in_minutes: accounts.requestRecovery(read(RecoveryRequestBody, request).identifier),
    }),
  ],
  [
    "POST /v1/auth/refresh",
    (request, { accounts }) => {
      const account = accounts.useRefresh(request.cookie(REFRESH_COOKIE) ?? "");
      if (!account) throw new Refusal("UNAUTHENTICATED", "Sign in to return to your home.", 401);
      return signIn(request, accounts, account);
    },
  ],
  [
    "POST /v1/auth/logout",
    (request, { accounts }) => {
      accounts.closeSession(request.cookie(ACCESS_COOKIE) ?? "");
      forgetCookies(request);
      return {};
    },
  ],
  ["GET /v1/bootstrap", bootstrap],
  [
    "POST /v1/ws-ticket",
    ({ account }, { accounts }) => ({
      ticket: accounts.issueTicket(account.id),
      expires_in: 60,
      ...versions,
    }),
  ],

  ["GET /v1/account/email", ({ account }) => ({ email: account.email ?? null })],
  [
    "POST /v1/account/email",
    (request, { accounts }) => {
      const { email, password } = read(EmailBody, request);
      confirm(request.account, accounts, password);
      accounts.changeEmail(request.account, email);
      return { email };
    },
  ],
  [
    "POST /v1/account/character",
    (request, { store }) => {
      const { character_id, character_name, appearance } = read(CharacterBody, request);
      const { account } = request;
      account.characterId = character_id;
      if (character_name) account.characterName = character_name;
      if (appearance) account.appearance = appearance as CharacterAppearance;
      store.save();
      return { character_id, character_name: account.characterName, appearance: account.appearance };
    },
  ],
  ["GET /v1/account/locale", ({ account }) => ({ locale: account.locale ?? null })],
  [
    "POST /v1/account/locale",
    (request, { store }) => {
      request.account.locale = read(LocaleBody, request).locale;
      store.save();
      return { locale: request.account.locale };
    },
  ],
  [
    "DELETE /v1/account",
    (request, { accounts, world, connections }) => {
      confirm(request.account, accounts, read(DeleteAccountBody, request).password);
      connections.end(request.account.id, "This account was deleted.");
      world.forget(request.account.id);
      accounts.remove(request.account);
      forgetCookies(request);
      return {};
    },
  ],

  ["GET /v1/quests", ({ account }, { world }) => journalOf(world, playerOf(world, account))],
  [
    "POST /v1/quests/hint",
    (request, { world }) =>
      hintFor(world, playerOf(world, request.account), read(QuestHintBody, request).questId),
  ],

  ["GET /v1/world/terrain-patches", () => ({ unchanged: true })],
  ["GET /v1/world/tuning", () => ({})],
  ["GET /v1/atlas/origin", () => ({ roomId: ROOM_ID, x: 0, y: 0 })],
  [
    "POST /v1/atlas/viewport",
    ({ body }) => ({ level: levelOf(body), complete: true, cells: [], islands: [], players: [] }),
  ],
  ["POST /v1/atlas/islands", () => []],

  ...CONVERSATION_ROUTES,

  // What a signed-in page asks for at once, and of which this world has none.
  ["GET /v1/invitations", () => ({ friends: [], requests: [], invitations: [] })],
  ["GET /v1/social/preferences", () => ({ preferences: {} })],
  ["GET /v1/hall/board", () => ({ halls: [], events: [] })],
  ["GET /v1/guilds/mine", () => ({ guild: null })],
  ["GET /v1/groups/open", () => ({ groups: [] })],
]);

const versions = { protocol_version: PROTOCOL_VERSION, content_version: CONTENT_VERSION };
const COMMAND_PATH = /^GET \/v1\/commands\/([0-9a-f-]{36})$/;

export function routeFor(method: string, path: string): Route | undefined {
  const call = `${method} ${path}`;
  const requestId = COMMAND_PATH.exec(call)?.[1];
  if (!requestId) return ROUTES.get(call) ?? conversationRoute(method, path);
  return ({ account }, { world }) => ({
    result: world.record.players[account.id]?.receipts.find(({ request_id }) => request_id === requestId),
  });
}

function playerOf(world: World, account: Account) {
  return world.players.get(account.id) ?? world.enter(account);
}

function bootstrap({ account }: ApiRequest, { world }: Services) {
  const player = playerOf(world, account);
  const { record } = player;
  return {
    ...versions,
    account: {
      ...{
        id: account.id,
        username: account.username,
        email: account.email,
        character_id: account.characterId,
      },
      ...{ character_name: account.characterName, appearance: account.appearance },
    },
    home: { id: record.homeId, affinity: account.affinity, layout_version: 0 },
    location: { room_id: ROOM_ID, room_epoch: world.epoch, ...record.position },
    state_version: record.stateVersion,
    receipts: record.receipts,
    game: gameFor(world, player),
  };
}

function signIn(request: ApiRequest, accounts: Accounts, account: Account): AuthSession {
  const { access, accessUntil, refresh } = accounts.openSession(account.id);
  request.setCookie(ACCESS_COOKIE, access, MONTH_S);
  request.setCookie(REFRESH_COOKIE, refresh, MONTH_S);
  const { id, username, email } = account;
  return { account: { id, username, email }, access_expires_at: new Date(accessUntil).toISOString() };
}

function forgetCookies(request: ApiRequest): void {
  request.setCookie(ACCESS_COOKIE, "", 0);
  request.setCookie(REFRESH_COOKIE, "", 0);
}

/** A wrong password is no lost session: the page would refresh that and ask again. */
function confirm(account: Account, accounts: Accounts, password: string): void {
  if (!accounts.isPassword(account, password)) {
    throw new Refusal("BAD_CREDENTIALS", "That password does not match.", 403);
  }
}

function levelOf(body: unknown): number {
  const { level } = (body ?? {}) as { level?: unknown };
  return typeof level === "number" ? level : 0;
}
