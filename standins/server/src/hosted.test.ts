/** What changes when players come through another web server. */
import { once } from "node:events";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { expect, onTestFinished, test, vi } from "vitest";
import { WebSocket } from "ws";
import { startServer } from "./serve";

const ADDRESS = "https://play.example";

async function start(address = ADDRESS) {
  // Port 0 lets the system pick a free one, so that tests don't get in each other's way.
  const server = await startServer({ port: 0, address });
  onTestFinished(() => server.close());
  return server;
}

test("an address that players can't open is refused, and so is a port that is taken", async () => {
  // Without a scheme it is no full address. The error has to name the setting to correct.
  await expect(start("play.example")).rejects.toThrow("BRINDOVA_ADDRESS");
  expect((await start(`${ADDRESS}/play/`)).playPage, "copied from the page").toBe(`${ADDRESS}/play/`);
  const other = createServer().listen(0, "127.0.0.1");
  await once(other, "listening");
  onTestFinished(() => void other.close());
  const { port } = other.address() as AddressInfo;
  await expect(startServer({ port, address: ADDRESS })).rejects.toThrow(`${port}`);
});

// An empty origin stands for the server's own address, which is known only once it has started.
test.each([
  ["https", ADDRESS, true],
  ["http, on the server's own machine", "", false],
])("cookies of a page that is opened over %s", async (_, origin, isSecure) => {
  const { url } = await start();
  const answer = await fetch(`${url}/v1/auth/register`, {
    method: "POST",
    headers: { "Content-Type": "application/json", Origin: origin || url },
    body: JSON.stringify({ username: "mira", password: "a long enough password" }),
  });
  const cookies = answer.headers.getSetCookie();
  // Registering sets two cookies, and both must agree on Secure.
  expect(cookies.map((cookie) => cookie.includes("; Secure"))).toEqual([isSecure, isSecure]);
});

test("a line on which nobody speaks is kept open", async () => {
  // Only setInterval is faked: the socket itself still needs real time to connect and answer.
  vi.useFakeTimers({ toFake: ["setInterval"] });
  onTestFinished(() => void vi.useRealTimers());
  const { url } = await start();
  const socket = new WebSocket(`${url.replace("http", "ws")}/v1/world`);
  await once(socket, "open");
  // Listening starts before the clock is moved, or the ping could be missed. It has to come within
  // 59 seconds.
  const kept = once(socket, "ping");
  vi.advanceTimersByTime(59_000);
  await kept;
});
