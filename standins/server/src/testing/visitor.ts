/*
 * Plays one page against a running server: `call` speaks HTTP and carries on whatever cookies
 * earlier answers set, and a WebSocket carries the game. `enter` registers, then `connect` trades
 * a ticket for a socket and waits until there is a snapshot. Each new snapshot replaces the last,
 * while other messages pile up in a list from which `command` takes its answer. Steps and commands
 * copy room and epoch from the latest snapshot, so they throw before one has come.
 */
import { CONTENT_VERSION } from "@brindova/content/content-version";
import { PROTOCOL_VERSION } from "@brindova/protocol/constants";
import type { CommandResult, Snapshot } from "@brindova/protocol/messages";
import { isSnapshot } from "@brindova/protocol/snapshotCheck";
import { WebSocket } from "ws";

export const PASSWORD = "correct horse battery";

/** A page, as the server knows one: cookies and a socket. The server may move while it is open. */
export class Visitor {
  cookies = new Map<string, string>();
  snapshot: Snapshot | undefined;
  /**
   * Undefined until a socket closes. The reason may be empty, so compare with undefined instead of
   * testing for truth.
   */
  closed: string | undefined;
  /** Leaves snapshots unanswered. */
  isMute = false;
  readonly messages: Record<string, unknown>[] = [];
  readonly #url: () => string;
  #socket: WebSocket | undefined;
  #seq = 0;

  constructor(url: () => string) {
    this.#url = url;
  }

  async call(
    method: string,
    path: string,
    body?: object,
    headers: Record<string, string> = {},
  ): Promise<{ status: number; body: Record<string, unknown> }> {
    const response = await fetch(this.#url() + path, {
      method,
      headers: {
        "Content-Type": "application/json",
        Cookie: [...this.cookies].map((pair) => pair.join("=")).join("; "),
        ...headers,
      },
      body: body && JSON.stringify(body),
    });
    for (const cookie of response.headers.getSetCookie()) {
      // Keeps the pair and drops the attributes: "sid=abc; Path=/" is stored as sid with abc.
      const [name, value] = cookie.split(";")[0].split("=");
      this.cookies.set(name, value);
    }
    // An answer without a JSON body makes the call reject, whatever its status.
    return { status: response.status, body: (await response.json()) as Record<string, unknown> };
  }

  async enter(username: string): Promise<this> {
    await this.call("POST", "/v1/auth/register", { username, password: PASSWORD });
    return this.connect();
  }

  async connect(): Promise<this> {
    const { body } = await this.call("POST", "/v1/ws-ticket", {});
    // Only the first "http" is replaced, so https becomes wss.
    const socket = new WebSocket(`${this.#url().replace("http", "ws")}/v1/world`);
    this.#socket = socket;
    this.#seq = 0;
    const versions = { protocol_version: PROTOCOL_VERSION, content_version: CONTENT_VERSION };
    socket.on("open", () => this.send({ type: "authenticate", ticket: body.ticket, ...versions }));
    socket.on("close", (_, reason) => {
      this.closed = String(reason);
    });
    socket.on("message", (data) => {
      // On a busy machine the last words of the old connection come after the new one was begun.
      if (this.#socket !== socket) return;
      const message = JSON.parse(String(data));
      if (isSnapshot(message)) {
        this.snapshot = message;
        if (!this.isMute) this.send({ type: "ack", snapshot_seq: message.snapshot_seq });
      } else this.messages.push(message);
    });
    await until(() => this.snapshot !== undefined);
    return this;
  }

  send(message: object) {
    this.#socket?.send(JSON.stringify({ v: 1, ...message }));
  }

  /**
   * Counts before sending: the first step on each connection has seq 1.
   */
  step(dx: number, dy: number) {
    const { room_id, room_epoch } = this.now;
    this.send({ type: "input", room_id, room_epoch, seq: ++this.#seq, dx, dy });
  }

  async command(kind: string, payload: object, request_id = crypto.randomUUID()): Promise<CommandResult> {
    const { room_id, room_epoch, state_version: expected_version } = this.now;
    this.send({ type: "command", request_id, room_id, room_epoch, expected_version, kind, payload });
    const isAnswer = (message: Record<string, unknown>) => message.request_id === request_id;
    await until(() => this.messages.some(isAnswer));
    // Taken out of the list, so a command repeated with the same `request_id` waits for its own
    // answer instead of finding the old one.
    return this.messages.splice(this.messages.findIndex(isAnswer), 1)[0] as unknown as CommandResult;
  }

  get now(): Snapshot {
    if (!this.snapshot) throw new Error("No snapshot has come.");
    return this.snapshot;
  }

  leave() {
    this.#socket?.close();
  }
}

/** As patient as busy machines need. */
export async function until(isSo: () => boolean) {
  // Asks before it waits, so what is already true costs no time. After that it asks about every 10
  // ms, for 20 seconds.
  for (const end = Date.now() + 20_000; !isSo(); await new Promise((resolve) => setTimeout(resolve, 10))) {
    if (Date.now() > end) throw new Error("It did not happen in time.");
  }
}
