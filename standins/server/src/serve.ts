import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { join, resolve } from "node:path";
import { serveStatic } from "./static";

const ROOT = resolve(import.meta.dirname, "../../..");

export interface ServerOptions {
  /** 0 takes any free port. */
  port: number;
  /** The folder of the built pages. */
  pages?: string;
}

export interface RunningServer {
  url: string;
  close(): Promise<void>;
}

/** Serves the pages, the renderer and the game itself on one loopback address. */
export async function startServer({
  port,
  pages = join(ROOT, "main/dist"),
}: ServerOptions): Promise<RunningServer> {
  const folders = { "/godot-engine/": join(ROOT, "standins/renderer/dist"), "/": pages };
  const server = createServer((request, response) => {
    if (request.url === "/") {
      response.writeHead(302, { Location: "/play/" }).end();
      return;
    }
    if (serveStatic(folders, request, response)) return;
    response.writeHead(404, { "Content-Type": "application/json" });
    response.end(JSON.stringify({ code: "NOT_FOUND", message: "There is nothing at this address." }));
  });
  await new Promise<void>((resolve, reject) => {
    server.once("error", reject);
    server.listen(port, "127.0.0.1", resolve);
  });
  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    close: () =>
      new Promise((resolve) => {
        server.close(() => resolve());
        server.closeAllConnections();
      }),
  };
}
