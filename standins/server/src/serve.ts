import { createServer, type IncomingMessage, type Server, type ServerResponse } from "node:http";
import type { AddressInfo } from "node:net";
import { join, resolve } from "node:path";
import { WebSocketServer } from "ws";
import { Accounts } from "./accounts/Accounts";
import { type ApiRequest, readBody, readCookies, sendJson, sendPng } from "./api/http";
import { ACCESS_COOKIE, routeFor, type Services } from "./api/routes";
import { Connections } from "./connection";
import { Refusal } from "./refusal";
import { serveStatic } from "./static";
import { Store } from "./store";
import { SUBJECTS } from "./subjects/index";
import type { Subject } from "./subjects/subject";
import { TICK_MS, World } from "./world/World";

const ROOT = resolve(import.meta.dirname, "../../..");

export interface ServerOptions {
  /** 0 takes any free port. */
  port: number;
  /** The folder of the built pages. */
  pages?: string;
  /** Where the world is kept. Without it, it ends with the server. */
  stateFolder?: string;
  /** What the world consists of. */
  subjects?: readonly Subject[];
}

export interface RunningServer {
  url: string;
  close(): Promise<void>;
}

/** Serves the pages, the renderer and the game itself on one loopback address. */
export async function startServer(options: ServerOptions): Promise<RunningServer> {
  const { port, pages = join(ROOT, "main/dist"), stateFolder, subjects = SUBJECTS } = options;
  const store = new Store(stateFolder);
  const accounts = new Accounts(store, stateFolder);
  const world = new World(store, subjects);
  const connections = new Connections(world, accounts);
  const services: Services = { accounts, world, connections };

  const folders = { "/godot-engine/": join(ROOT, "standins/renderer/dist"), "/": pages };
  const server = createServer((request, response) => {
    if (request.url === "/") response.writeHead(302, { Location: "/play/" }).end();
    else if (request.url?.startsWith("/v1/")) void answer(request, response, services);
    else if (!serveStatic(folders, request, response)) {
      sendJson(response, 404, { code: "NOT_FOUND", message: "There is nothing at this address." });
    }
  });
  const sockets = acceptSockets(server, connections);
  const clock = setInterval(() => {
    world.advance(TICK_MS);
    connections.sendSnapshots();
  }, TICK_MS);
  await new Promise<void>((opened, failed) => {
    server.once("error", failed);
    server.listen(port, "127.0.0.1", opened);
  });
  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    close: () =>
      new Promise((closed) => {
        clearInterval(clock);
        for (const socket of sockets.clients) socket.terminate();
        store.flush();
        server.close(() => closed());
        server.closeAllConnections();
      }),
  };
}

/** Only pages of this very address may open a socket: cookies are no proof of where a call comes from. */
function acceptSockets(server: Server, connections: Connections): WebSocketServer {
  const sockets = new WebSocketServer({ noServer: true, maxPayload: 64 * 1024 });
  server.on("upgrade", (request, socket, head) => {
    const { origin, host } = request.headers;
    const isOwnPage = origin === undefined || URL.parse(origin)?.host === host;
    if (request.url !== "/v1/world" || !isOwnPage) {
      socket.destroy();
      return;
    }
    sockets.handleUpgrade(request, socket, head, (accepted) => connections.accept(accepted));
  });
  return sockets;
}

async function answer(request: IncomingMessage, response: ServerResponse, services: Services): Promise<void> {
  const { method = "GET", url = "/" } = request;
  const { pathname, searchParams } = new URL(url, "http://localhost");
  try {
    const route = routeFor(services.world, method, pathname);
    if (!route) throw new Refusal("NOT_FOUND", "The local world does not offer that yet.", 404);
    const call = apiRequest(request, response, services, {
      ...{ method, path: pathname, query: searchParams },
      body: await readBody(request),
    });
    const result = await route(call, services);
    if (result instanceof Uint8Array) sendPng(response, result);
    else sendJson(response, 200, result ?? {});
  } catch (error) {
    if (error instanceof Refusal) {
      sendJson(response, error.status, { code: error.code, message: error.message });
      return;
    }
    console.error(`${method} ${pathname} failed:`, error);
    sendJson(response, 500, { code: "SERVER_BUSY", message: "Something went wrong. Please try again." });
  }
}

function apiRequest(
  request: IncomingMessage,
  response: ServerResponse,
  { accounts }: Services,
  call: Pick<ApiRequest, "method" | "path" | "query" | "body">,
): ApiRequest {
  const cookies = readCookies(request);
  const set: string[] = [];
  return {
    ...call,
    get account() {
      const account = accounts.withAccess(cookies.get(ACCESS_COOKIE) ?? "");
      if (!account) throw new Refusal("UNAUTHENTICATED", "Sign in to return to your home.", 401);
      return account;
    },
    cookie: (name) => cookies.get(name),
    setCookie(name, value, maxAgeS) {
      set.push(`${name}=${value}; Path=/v1; HttpOnly; SameSite=Strict; Max-Age=${maxAgeS}`);
      response.setHeader("Set-Cookie", set);
    },
  };
}
