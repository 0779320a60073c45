import { once } from "node:events";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { expect, onTestFinished, test } from "vitest";
import { startServer } from "./serve";

const ADDRESS = "https://play.example";

test("behind another web server, a busy port is said and not left for the next one", async () => {
  const other = createServer().listen(0, "127.0.0.1");
  await once(other, "listening");
  onTestFinished(() => void other.close());
  const { port } = other.address() as AddressInfo;
  const started = startServer({ port, address: ADDRESS });
  started.then((server) => server.close()).catch(() => {});
  await expect(started).rejects.toThrow("EADDRINUSE");
});

test("cookies of a game that is opened over https go over nothing else", async () => {
  const server = await startServer({ port: 0, address: ADDRESS });
  onTestFinished(() => server.close());
  const answer = await fetch(`${server.url}/v1/auth/register`, {
    method: "POST",
    headers: { "Content-Type": "application/json" },
    body: JSON.stringify({ username: "mira", password: "a long enough password" }),
  });
  expect(answer.headers.getSetCookie()).toHaveLength(2);
  for (const cookie of answer.headers.getSetCookie()) expect(cookie).toContain("; Secure");
});
