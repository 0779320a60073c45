import { WebSocket } from "ws";

/** How a bad line treats what goes over it. Chances are per message or call. */
const FAULTS = {
  lost: 0.02,
  repeated: 0.03,
  cut: 0.004,
  slow: 0.05,
  refused: 0.05,
  answerLost: 0.03,
};
const SLOWEST_MS = 40;

const CLOSINGS: readonly (readonly [code: number, reason: string])[] = [
  ...([1000, 1001, 1005, 1006, 1009, 1011, 1012, 1013, 4000].map((code) => [code, ""]) as [number, string][]),
  [4001, "Authentication timed out."],
  [4001, "Ticket expired or already used."],
  [4001, "Sign in again."],
];

/** Calls the server as a browser with cookies would, and now and then fails to. */
export function faultyFetch(random: () => number): typeof fetch {
  const cookies = new Map<string, string>();
  const soundFetch = globalThis.fetch;
  return async (url, settings) => {
    const fate = random();
    if (fate < FAULTS.refused) {
      if (fate < FAULTS.refused / 2) throw new TypeError("The line is dead.");
      return Response.json({ code: "SERVER_BUSY", message: "Try again shortly." }, { status: 503 });
    }
    const headers = new Headers(settings?.headers);
    headers.set("Cookie", [...cookies].map((pair) => pair.join("=")).join("; "));
    const answer = await soundFetch(url, { ...settings, headers });
    for (const cookie of answer.headers.getSetCookie()) {
      const [, name, value] = /^([^=]+)=([^;]*)/.exec(cookie) ?? [];
      cookies.set(name, value);
    }
    // Anyone who loses the answer to a refresh has to sign in again: that is no matter of this line.
    const isLost = fate < FAULTS.refused + FAULTS.answerLost && !String(url).includes("/v1/auth/");
    if (isLost) throw new TypeError("The line broke before the answer came.");
    return answer;
  };
}

/** A real socket to the server, and between it and the page a line that loses, repeats, holds up and breaks. */
export class FaultySocket {
  readyState = 0;
  onopen?: () => void;
  onmessage?: (event: { data: string }) => void;
  onclose?: (event: { code: number; reason: string }) => void;
  readonly #socket: WebSocket;
  readonly #random: () => number;
  #out: Promise<void> = Promise.resolve();
  #in: Promise<void> = Promise.resolve();

  constructor(url: string, random: () => number) {
    this.#random = random;
    this.#socket = new WebSocket(url);
    this.#socket.on("error", () => {});
    this.#socket.on("open", () => {
      if (this.readyState !== 0) return;
      this.readyState = 1;
      this.onopen?.();
    });
    this.#socket.on("message", (data) => {
      this.#in = this.#carry(this.#in, () => this.onmessage?.({ data: String(data) }));
    });
    this.#socket.on("close", (code, reason) => this.#end(code, String(reason)));
  }

  send(text: string): void {
    this.#out = this.#carry(this.#out, () => this.#socket.send(text));
  }

  close(code = 1000, reason = ""): void {
    this.#end(code, reason);
  }

  /** In order, as sockets do. */
  async #carry(before: Promise<void>, deliver: () => void): Promise<void> {
    const [fate, delay] = [this.#random(), this.#random()];
    await before;
    if (delay < FAULTS.slow) await pause((delay / FAULTS.slow) * SLOWEST_MS);
    if (this.readyState !== 1) return;
    if (fate < FAULTS.cut) {
      this.#end(...CLOSINGS[Math.floor(this.#random() * CLOSINGS.length)]);
      return;
    }
    if (fate < FAULTS.cut + FAULTS.lost) return;
    deliver();
    if (fate > 1 - FAULTS.repeated) deliver();
  }

  #end(code: number, reason: string): void {
    if (this.readyState === 3) return;
    this.readyState = 3;
    this.#socket.terminate();
    queueMicrotask(() => this.onclose?.({ code, reason }));
  }
}

export function pause(ms: number): Promise<void> {
  return new Promise((resolve) => setTimeout(resolve, ms));
}
