/*
 * Walks a simulated player against the running game server over a slow line and checks that the
 * server does not pull it back. It registers over HTTP, trades the session for a ticket and opens
 * a socket with it; snapshots then reach the Walker late, and its inputs leave late as well.
 */
import { CONTENT_VERSION } from "@brindova/content/content-version";
import { Walker } from "@brindova/main/harbour/scene/testing/Walker";
import { PROTOCOL_VERSION } from "@brindova/protocol/constants";
import type { Snapshot } from "@brindova/protocol/messages";
import { inputMessage } from "@brindova/protocol/outgoing";
import { sceneryGuards } from "@brindova/rules/locomotion/scenery-guards";
import { expect, inject, onTestFinished, test } from "vitest";
import { WebSocket } from "ws";

/** Longer walks prove more: FAR_WALK_SECONDS=600 takes ten minutes. */
const SECONDS = Number(process.env.FAR_WALK_SECONDS ?? 20);
/**
 * Counts for each direction, so a round trip takes 150 ms, plus up to 15 ms of jitter each way.
 */
const DELAY_MS = 75;
const JITTER_MS = 15;

/** Runs what it is given a little later, and in order. */
function slowLine(): (deliver: () => void) => void {
  let last = 0;
  return (deliver) => {
    const now = performance.now();
    // Nothing may overtake what went before. If one message is due at 90 and the next would be due
    // at 80, the second also waits until 90.
    last = Math.max(last, now + DELAY_MS + Math.random() * JITTER_MS);
    setTimeout(deliver, last - now);
  };
}

async function openSocket(): Promise<WebSocket> {
  const url = inject("gameUrl");
  const headers: Record<string, string> = { "Content-Type": "application/json" };
  const post = (path: string, body: object) =>
    fetch(url + path, { method: "POST", headers, body: JSON.stringify(body) });
  const username = `walker_${Date.now() % 1e6}`;
  const session = await post("/v1/auth/register", { username, password: "correct horse battery" });
  // fetch keeps no cookies here, so the session goes into the headers that post shares, and the
  // ticket request carries it.
  headers.Cookie = session.headers
    .getSetCookie()
    .map((cookie) => cookie.split(";")[0])
    .join("; ");
  const { ticket } = (await (await post("/v1/ws-ticket", {})).json()) as { ticket: string };
  const socket = new WebSocket(`${url.replace("http", "ws")}/v1/world`);
  onTestFinished(() => socket.close());
  const versions = { protocol_version: PROTOCOL_VERSION, content_version: CONTENT_VERSION };
  socket.on("open", () => socket.send(JSON.stringify({ v: 1, type: "authenticate", ticket, ...versions })));
  return socket;
}

test(
  "the game server, 150 ms away, never moves a walker back",
  async () => {
    const socket = await openSocket();
    const [toPage, toServer] = [slowLine(), slowLine()];
    let news: Snapshot | undefined;
    let latest: Snapshot | undefined;
    socket.on("message", (data) => {
      const message = JSON.parse(String(data)) as Snapshot;
      if (message.type !== "snapshot") return;
      toPage(() => {
        news = message;
        latest = message;
      });
    });
    const walker = new Walker(({ worldStructures = [] }) => sceneryGuards(worldStructures));
    const start = performance.now();
    let seq = 0;
    for (let before = start, now = start; now < start + SECONDS * 1000; before = now) {
      await new Promise((resolve) => setTimeout(resolve, 15));
      now = performance.now();
      // Each snapshot is handed to the walker once at most, while latest stays for building
      // inputs. If two arrive between steps, only the newer counts.
      const arrived = news;
      news = undefined;
      walker.step(now - before, arrived, ({ x, y }, { jumpSeq: jump, ...manner }) => {
        // Before the first snapshot nothing can be sent, and no number is used up.
        if (!latest) return 0;
        const text = JSON.stringify(inputMessage(latest, ++seq, x, y, { ...manner, jump }));
        toServer(() => socket.send(text));
        return seq;
      });
    }
    const { seen } = walker;
    // Without a jump the next check would pass with 0 on both sides.
    expect(seen.jumps).toBeGreaterThan(0);
    expect(seen.rises).toBe(seen.jumps);
    // With no exhaustion not even one correction is allowed; two would allow up to 32.
    expect(seen.corrected).toBeLessThan(1 + 16 * seen.exhaustions);
  },
  (SECONDS + 60) * 1000,
);
