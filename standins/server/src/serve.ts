import { createServer, type IncomingMessage, type Server, type ServerResponse } from "node:http";
import type { AddressInfo } from "node:net";
import { join, resolve } from "node:path";
import { forDevelopers } from "@brindova/content/result";
import { type WebSocket, WebSocketServer } from "ws";
import { Accounts } from "./accounts/Accounts";
import { mailInto } from "./accounts/mail";
import type { Account } from "./accounts/records";
import {
  type ApiRequest,
  callerOf,
  isFromOwnPage,
  readBody,
  readCookies,
  sendJson,
  sendPng,
} from "./api/http";
import { ACCESS_COOKIE, routeFor, type Services } from "./api/routes";
import { Budget } from "./budget";
import { complain } from "./complaints";
import { Connections } from "./connections";
import { holdFolder } from "./hold";
import { Refusal } from "./refusal";
import { serveLost, serveStatic } from "./static";
import { Store } from "./store";
import { SUBJECTS } from "./subjects/index";
import { voiceRoomsOf } from "./subjects/voice/index";
import { ROOM_PATH } from "./subjects/voice/VoiceRooms";
import type { Subject } from "./world/subject";
import { unsaved } from "./world/unsaved";
import { TICK_MS, World } from "./world/World";

const ROOT = resolve(import.meta.dirname, "../../..");
/** Where the site sends what people write to the makers. */
const INBOX = "/feedback";
/** More than any page needs. Thousands a second would slow the world down, and others are told of many changes. */
const CALLS = { most: 300, perSecond: 30 };
const callsOf = unsaved((_: Account) => new Budget(CALLS.most, CALLS.perSecond));
/** How many ports are tried when others are busy. */
const MOST_PORTS = 50;
const LINE_KEPT_MS = 25_000;

export interface ServerOptions {
  /** If it is busy, the next free one is taken, unless `address` leads to this one. 0 takes any. */
  port: number;
  /** The folder of the built pages. */
  pages?: string;
  /** Where players open the pages, when something else serves them. */
  address?: string;
  /** Where the world is kept. Without it, it ends with the server. */
  stateFolder?: string;
  /** What the world consists of. */
  subjects?: readonly Subject[];
}

export interface RunningServer {
  url: string;
  /** Where players open the game. */
  playPage: string;
  /** Fails when the world could not be saved. */
  close(): Promise<void>;
}

/** Serves the pages, the renderer and the game itself on one loopback address. */
export async function startServer(options: ServerOptions): Promise<RunningServer> {
  const { port, pages = join(ROOT, "main/dist"), stateFolder, subjects = SUBJECTS } = options;
  const address = options.address === undefined ? undefined : originOf(options.address);
  const isOwn = (request: IncomingMessage) => isFromOwnPage(request, address);
  const server = createServer((request, response) => {
    const isCall = request.url?.startsWith("/v1/") || request.url === INBOX;
    const from = callerOf(request, address !== undefined);
    if (isCall) void answer(request, response, services, from, isOwn(request), address);
    else if (!serveStatic(folders, request, response) && !serveLost(pages, request, response)) {
      sendJson(response, 404, {
        code: "NOT_FOUND",
        message: forDevelopers("There is nothing at this address."),
      });
    }
  });
  const url = () => `http://127.0.0.1:${(server.address() as AddressInfo | null)?.port}`;
  const playPage = () => `${address ?? url()}/play/`;

  const release = stateFolder ? await holdFolder(stateFolder, playPage) : () => {};
  const store = new Store(stateFolder);
  const accounts = new Accounts(store, mailInto(stateFolder, playPage));
  const world = new World(store, subjects);
  const connections = new Connections(world, accounts);
  accounts.sessions.onEnded((session) => voiceRoomsOf(world).endWith(session));
  const services: Services = { accounts, world };
  const folders = {
    "/godot-engine/": join(ROOT, "standins/renderer/dist"),
    "/downloads/": join(ROOT, "standins/server/downloads"),
    "/": pages,
  };

  const sockets = acceptSockets(server, isOwn, {
    "/v1/world": (socket) => connections.accept(socket),
    [ROOM_PATH]: (socket) => voiceRoomsOf(world).accept(socket),
  });
  // Where another server passes calls on to this port, no other port is of any use.
  await listen(server, port, address ? 0 : MOST_PORTS).catch((error) => {
    release();
    throw error;
  });
  const clock = setInterval(() => {
    try {
      world.advance(TICK_MS);
    } catch (error) {
      complain("The world went on with a fault:", error);
    }
    connections.sendSnapshots();
  }, TICK_MS);
  // Web servers in between close a line on which nothing comes for a minute, as in a voice room.
  const lines = setInterval(() => {
    for (const socket of sockets.clients) socket.ping();
  }, LINE_KEPT_MS);
  return {
    url: url(),
    playPage: playPage(),
    async close() {
      clearInterval(clock);
      clearInterval(lines);
      for (const socket of sockets.clients) socket.terminate();
      const closed = new Promise((done) => server.close(done));
      server.closeAllConnections();
      await closed;
      await store.flush().finally(release);
    },
  };
}

/** The pages lie at its root, also where somebody has copied the address of one of them. */
function originOf(address: string): string {
  const { protocol, origin } = URL.parse(address) ?? {};
  if (origin && (protocol === "https:" || protocol === "http:")) return origin;
  throw new Error(`BRINDOVA_ADDRESS has to begin with https:// or http://, unlike ${address}`);
}

async function listen(server: Server, port: number, more: number): Promise<void> {
  for (let next = port; ; next++) {
    const error = await new Promise<NodeJS.ErrnoException | null>((done) => {
      server.once("error", done);
      server.listen(next, "127.0.0.1", () => {
        server.off("error", done);
        done(null);
      });
    });
    if (!error) return;
    if (error.code !== "EADDRINUSE") throw error;
    if (next >= port + more) {
      throw new Error(`Port ${next} is taken by another program. End that one, or choose another PORT.`);
    }
  }
}

/** Only pages of this very address may open a socket: cookies are no proof of where a call comes from. */
function acceptSockets(
  server: Server,
  isOwn: (request: IncomingMessage) => boolean,
  accept: Readonly<Record<string, (socket: WebSocket) => void>>,
): WebSocketServer {
  const sockets = new WebSocketServer({
    noServer: true,
    maxPayload: 64 * 1024,
    // A snapshot repeats most of the last one: 26 kB become 1.4, off the world's thread. Higher levels cost more than they save.
    perMessageDeflate: { threshold: 1024, zlibDeflateOptions: { level: 3 } },
  });
  server.on("upgrade", (request, socket, head) => {
    const { url = "" } = request;
    if (!Object.hasOwn(accept, url) || !isOwn(request)) {
      socket.destroy();
      return;
    }
    sockets.handleUpgrade(request, socket, head, accept[url]);
  });
  return sockets;
}

async function answer(
  request: IncomingMessage,
  response: ServerResponse,
  services: Services,
  from: string,
  isOwn: boolean,
  address: string | undefined,
): Promise<void> {
  const { method = "GET", url = "/" } = request;
  try {
    const { pathname, searchParams } = new URL(url, "http://localhost");
    if (method !== "GET" && !isOwn) {
      throw new Refusal("FORBIDDEN", forDevelopers("Only the game's own pages may do that."), 403);
    }
    const route = routeFor(services.world, method, pathname);
    if (!route)
      throw new Refusal("NOT_FOUND", forDevelopers("The local world does not offer that yet."), 404);
    const call = apiRequest(request, response, services, address, {
      method,
      path: pathname,
      query: searchParams,
      from,
      body: await readBody(request),
    });
    const result = await route(call, services);
    if (result instanceof Uint8Array) sendPng(response, result);
    else sendJson(response, 200, result ?? {});
  } catch (error) {
    // What was left unread would be taken for the beginning of the next call.
    if (!request.complete) response.setHeader("Connection", "close");
    if (error instanceof Refusal) {
      const { code, message, nextAction: next_action } = error;
      sendJson(response, error.status, url === INBOX ? { error: message } : { code, message, next_action });
      return;
    }
    // Anyone who breaks off a call in the middle needs no answer.
    if (request.destroyed && !request.complete) return;
    complain(`${method} ${url.split("?", 1)[0]} failed:`, error);
    sendJson(response, 500, { code: "SERVER_BUSY", message: "Something went wrong. Please try again." });
  }
}

function apiRequest(
  request: IncomingMessage,
  response: ServerResponse,
  { accounts }: Services,
  address: string | undefined,
  call: Pick<ApiRequest, "method" | "path" | "query" | "from" | "body">,
): ApiRequest {
  const cookies = readCookies(request);
  // Who plays on this very machine opens the pages without it.
  const isSecure = (request.headers.origin ?? address)?.startsWith("https:");
  const set: string[] = [];
  let isCounted = false;
  return {
    ...call,
    get session() {
      const session = accounts.sessions.withAccess(cookies.get(ACCESS_COOKIE) ?? "");
      if (!session) throw new Refusal("UNAUTHENTICATED", "Sign in to return to your home.", 401);
      return session;
    },
    get account() {
      const account = accounts.byId(this.session.accountId);
      if (!account) throw new Refusal("UNAUTHENTICATED", "Sign in to return to your home.", 401);
      if (!isCounted && !callsOf(account).take()) {
        throw new Refusal("RATE_LIMITED", "That was a lot at once. Wait a moment, then try again.", 429);
      }
      isCounted = true;
      return account;
    },
    cookie: (name) => cookies.get(name),
    setCookie(name, value, maxAgeS) {
      const cookie = `${name}=${value}; Path=/v1; HttpOnly; SameSite=Strict; Max-Age=${maxAgeS}`;
      set.push(isSecure ? `${cookie}; Secure` : cookie);
      response.setHeader("Set-Cookie", set);
    },
  };
}
