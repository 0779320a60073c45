/*
 * Holds the page's WebSocket to the world server and keeps the shared scene model in step with it.
 * Creating the link on a visible page starts an attempt at once: bootstrap, settling the command
 * left in flight, a ticket, then a socket that authenticates with it. Fresh snapshots unpause the
 * model and let the command queue and the sailing flow move on; commands pass through that queue,
 * while input and chat go straight to the socket. A lost connection pauses the model and schedules
 * another attempt, unless the session itself has ended.
 */
import { CONTENT_VERSION } from "@brindova/content/content-version";
import { countsEachPress } from "@brindova/content/usables";
import { PROTOCOL_VERSION } from "@brindova/protocol/constants";
import type {
  BootstrapResponse,
  ChatEvent,
  CommandResult,
  FriendEvent,
  SignalEvent,
  Snapshot,
} from "@brindova/protocol/messages";
import { cleanChatText, inputMessage } from "@brindova/protocol/outgoing";
import type { MailPush } from "@brindova/protocol/pushes";
import { isSnapshot } from "@brindova/protocol/snapshotCheck";
import { followServer } from "../page/serverClock";
import type { SceneModel } from "../scene/sceneModel";
import { bootstrap } from "./account";
import { ApiError, INTERRUPTED } from "./api-error";
import { createCommandPoller } from "./commandPoller";
import { CommandQueue, type Completion, TRAVEL_COMMAND_KINDS } from "./commandQueue";
import { getActiveApiEndpoint, rotateApiEndpoint } from "./endpoints";
import { createInbox } from "./inbox";
import { browserPlatform, type LinkPlatform } from "./linkPlatform";
import { dispatchServerPush } from "./pushes";
import { createSailingFlow, type Destination, type OnTravel } from "./sailing";
import { refreshSession, request } from "./transport";

/** The one live session of a signed-in player with the world. */

export type LinkStatus = "connecting" | "reconnecting" | "connected" | "signed_out";

export interface LinkHandlers {
  onStatus(status: LinkStatus, message?: string): void;
  onSnapshot(snapshot: Snapshot): void;
  onSignal(event: SignalEvent): void;
  onCommandResult(result: CommandResult, kind: string): void;
  onTravel?: OnTravel;
  onChat?(event: ChatEvent): void;
  onFriendEvent?(event: FriendEvent): void;
  onMail?(push: MailPush): void;
}

export interface WorldLink {
  readonly travelling: boolean;
  readonly busy: boolean;
  sail(destination: Destination): boolean;
  /** Answers whether the command will be sent. */
  command(kind: string, payload: object, done?: Completion): boolean;
  signal(preset: string): boolean;
  chat(text: string, channel?: string): boolean;
  close(): void;
}

export type LinkModel = Pick<
  SceneModel,
  | "snapshot"
  | "receivedAt"
  | "paused"
  | "direction"
  | "sequence"
  | "connection"
  | "sendInput"
  | "portalArrival"
  | "dismantleHeld"
  | "atWork"
>;

/**
 * Kinds where a second press while the first still waits counts as the same one, unless
 * countsEachPress says otherwise for the target.
 */
const USES: ReadonlySet<string> = new Set(["INTERACT_START", "MAZE_ENTER"]);
const WATCH_MS = 2000;
/**
 * Twice WATCH_MS: a longer gap between two ticks means that the page's timers stood still, not
 * that the server did.
 */
const ASLEEP_MS = 4000;
const SILENCE_MS = 12_000;
const LOOKUP_MS = 6000;
const SEEN_EVENTS = 256;
/**
 * Frozen because this one object is handed to the model as its direction in several places; a
 * write to it would reach the later uses too.
 */
const STILL = Object.freeze({ x: 0, y: 0 });
const SIGNED_OUT = "Your session ended. Sign in again to return home.";
const TOOK_OVER = "Your session ended or another window took over. Sign in again.";
/**
 * Compared word for word with the server's text, so a change on one side alone would let this
 * error fail the command in flight.
 */
const STALE_INPUT = "Stale input frame ignored; wait for current location.";
const REJECTED_TICKETS = ["Authentication timed out.", "Ticket expired or already used."];

export function createLink(
  model: LinkModel,
  handlers: LinkHandlers,
  platform: LinkPlatform = browserPlatform(),
): WorldLink {
  return new Link(model, handlers, platform);
}

class Link implements WorldLink {
  readonly #model: LinkModel;
  readonly #handlers: LinkHandlers;
  readonly #platform: LinkPlatform;
  readonly #queue: CommandQueue;
  readonly #sailing;
  readonly #lookUp;
  readonly #seen = new Set<string>();
  readonly #endings: (() => void)[] = [];
  #socket: WebSocket | null = null;
  #closed = false;
  /** Counts the attempts to connect: whatever belongs to an older one is dropped. */
  #generation = 0;
  /**
   * Returns to 0 with a fresh snapshot, not with an open socket, so a server that accepts and then
   * drops still meets growing delays.
   */
  #failures = 0;
  #heardAt: number;
  #watchedAt: number;
  #stopReconnect: (() => void) | null = null;
  /** Takes the current socket for closed. */
  #giveUp: ((code: number, reason: string) => void) | null = null;
  #hadSnapshot = false;

  constructor(model: LinkModel, handlers: LinkHandlers, platform: LinkPlatform) {
    this.#model = model;
    this.#handlers = handlers;
    this.#platform = platform;
    this.#heardAt = this.#watchedAt = platform.now();
    this.#queue = new CommandQueue({
      model,
      now: platform.now,
      send: (message) => this.#send(message),
      isOpen: () => this.#isOpen,
      // The poller is made after the queue, so this arrow reads #lookUp when called, not here.
      lookUp: (requestId) => void this.#lookUp(requestId, this.#generation),
      onResult: (result, kind) => handlers.onCommandResult(result, kind),
    });
    this.#sailing = createSailingFlow(
      (kind, payload, done) => this.#queue.add({ kind, payload, done }),
      (...news) => handlers.onTravel?.(...news),
    );
    this.#lookUp = createCommandPoller({
      fetchOutcome: (requestId) => this.#fetchOutcome(requestId, false),
      current: () => {
        const requestId = this.#closed ? null : this.#queue.inFlightId;
        return requestId === null ? null : { requestId, generation: this.#generation };
      },
      deliver: (result) => {
        if (result) this.#queue.complete(result);
        else
          this.#queue.failInFlight(
            "SERVER_BUSY",
            "That action did not receive a server reply. Please try again.",
          );
      },
    });
    model.sendInput = (dx, dy, meta) => this.#sendInput(dx, dy, meta);
    this.#endings.push(
      platform.every(WATCH_MS, () => this.#watch()),
      platform.onVisibility(() => this.#visibilityChanged()),
      platform.onBlur(() => {
        model.direction = STILL;
        this.#sendInput(0, 0);
      }),
    );
    // Runs up to its first await right here, so on a visible page onStatus is heard before
    // createLink has returned the link.
    void this.#connect();
  }

  get travelling(): boolean {
    return this.#sailing.active;
  }

  get busy(): boolean {
    return !this.#queue.isEmpty || this.travelling;
  }

  get #isOpen(): boolean {
    return this.#socket?.readyState === 1;
  }

  sail(destination: Destination): boolean {
    const { paused, snapshot } = this.#model;
    if (paused || !snapshot || !this.#queue.isEmpty) return false;
    return this.#sailing.start(snapshot.game, destination);
  }

  command(kind: string, payload: object, done?: Completion): boolean {
    const operation = (payload as { operation?: unknown }).operation;
    const isStop = kind === "INTERACT_STOP" || (kind === "OBSERVATORY_CONTROL" && operation === "STOP");
    const target = (payload as { target_id?: unknown }).target_id;
    if (isStop) this.#model.atWork = undefined;
    // A stop passes even a full queue, for otherwise the player could not end what they began. It
    // still needs an unpaused world and no journey under way.
    if (!this.#takesCommands || (!isStop && this.#queue.isFull)) return false;
    // Whoever opens a mailbox meanwhile still builds.
    if (kind === "INTERACT_START") this.#model.atWork ??= String(target);
    const isPortal =
      kind === "INTERACT_START" && typeof target === "string" && target.startsWith("home-portal:");
    // A portal command is not left to wait behind others or for a socket: it is refused unless the
    // queue is empty and the socket open.
    if (isPortal && !(this.#queue.isEmpty && this.#isOpen)) return false;
    // On a slow line people press again: the second one would be refused, or undo the first.
    const isOnce = !done && USES.has(kind) && !countsEachPress(String(target));
    // True because the command already waiting stands for this press. One with a done callback is
    // not folded in like this, as its callback would go unanswered.
    if (isOnce && this.#queue.awaits(kind, payload)) return true;
    this.#queue.add({ kind, payload, done }, isStop);
    return true;
  }

  signal(preset: string): boolean {
    if (!this.#takesCommands || this.#queue.isFull) return false;
    this.#queue.add({ kind: "PING", payload: { signal: preset } });
    return true;
  }

  chat(typed: string, channel = "nearby"): boolean {
    const text = cleanChatText(typed);
    if (!text || !this.#model.snapshot) return false;
    return this.#send({ v: 1, type: "chat", channel, text });
  }

  close(): void {
    if (this.#closed) return;
    this.#endTravel();
    this.#queue.failAll("SERVER_BUSY", "Connection closed.");
    // From here on isCurrent() is false, so neither an answer still under way nor the socket's
    // close event starts another attempt.
    this.#closed = true;
    this.#generation++;
    this.#model.paused = true;
    this.#stopReconnect?.();
    for (const end of this.#endings) end();
    this.#socket?.close();
  }

  get #takesCommands(): boolean {
    return !this.travelling && !this.#model.paused && this.#model.snapshot !== null;
  }

  #send(message: object): boolean {
    if (!this.#isOpen) return false;
    this.#socket?.send(JSON.stringify(message));
    return true;
  }

  #sendInput(...[dx, dy, meta]: Parameters<SceneModel["sendInput"]>): number {
    const { snapshot, paused, dismantleHeld } = this.#model;
    // Cleared before the checks: a step ends the work even if it cannot be sent.
    if (dx !== 0 || dy !== 0) this.#model.atWork = undefined;
    if (paused || !snapshot || !this.#isOpen) return 0;
    // Counts from 1 on each socket, which leaves 0 free to mean that nothing was sent.
    this.#model.sequence++;
    const manner = meta && { gait: meta.gait, stance: meta.stance, jump: meta.jumpSeq, emote: meta.emote };
    this.#send(inputMessage(snapshot, this.#model.sequence, dx, dy, manner, dismantleHeld));
    return this.#model.sequence;
  }

  async #connect(): Promise<void> {
    if (this.#closed || this.#platform.isHidden()) return;
    this.#stopReconnect?.();
    this.#stopReconnect = null;
    const generation = ++this.#generation;
    const isCurrent = () => !this.#closed && generation === this.#generation;
    this.#handlers.onStatus(this.#failures > 0 ? "reconnecting" : "connecting");
    try {
      const answer = await bootstrap<BootstrapResponse>();
      // Each wait may outlast its attempt. If attempt 5 starts while 4 awaits its bootstrap, the
      // answer to 4 is dropped here and leaves the queue alone.
      if (!isCurrent()) return;
      // Settled before the socket opens, so that the queue does not carry an already answered
      // command into the new connection.
      await this.#reconcile(answer, isCurrent);
      const { ticket } = await request<{ ticket: string }>("/v1/ws-ticket", "POST", {});
      if (isCurrent()) this.#openSocket(ticket, isCurrent);
    } catch (error) {
      if (isCurrent()) this.#fail(error);
    }
  }

  /** Learns what became of the command that was in flight when the last connection ended. */
  async #reconcile({ receipts }: BootstrapResponse, isCurrent: () => boolean): Promise<void> {
    const requestId = this.#queue.inFlightId;
    const kind = this.#queue.inFlightKind;
    if (requestId === null || kind === null) return;
    const receipt = (receipts as (CommandResult | null)[]).find((one) => one?.request_id === requestId);
    let result = receipt ?? (await this.#fetchOutcome(requestId, true)).result;
    // A travel command without a known outcome is ended with an error, since journeys are
    // cancelled with their connection. Other kinds stay in flight.
    if (!result && TRAVEL_COMMAND_KINDS.has(kind)) {
      const message = "Navigation stopped. Long-press the map or use the passage again after reconnecting.";
      result = {
        v: 1,
        type: "command_result",
        request_id: requestId,
        status: "error",
        code: "INVALID_STATE",
        message,
      };
    }
    if (result && isCurrent() && this.#queue.inFlightId === requestId) this.#queue.complete(result, false);
  }

  async #fetchOutcome(requestId: string, patiently: boolean): Promise<{ result?: CommandResult }> {
    const path = `/v1/commands/${requestId}`;
    if (patiently) return request(path);
    const deadline = new AbortController();
    const stop = this.#platform.after(LOOKUP_MS, () => deadline.abort());
    try {
      // The await matters: without it, finally would clear the deadline as soon as the request
      // began, and a hanging one would not be aborted.
      return await request(path, "GET", undefined, false, deadline.signal);
    } finally {
      stop();
    }
  }

  #openSocket(ticket: string, isCurrent: () => boolean): void {
    // Just the leading http is replaced, so http gives ws and https gives wss.
    const socket = this.#platform.openSocket(`${getActiveApiEndpoint().replace(/^http/, "ws")}/v1/world`);
    this.#socket = socket;
    this.#hadSnapshot = false;
    this.#heardAt = this.#platform.now();
    // With no snapshot held, the first one of this connection cannot count as old, whatever its
    // number.
    Object.assign(this.#model, { sequence: 0, snapshot: null, direction: STILL });
    this.#queue.readdress();
    this.#model.connection++;
    const versions = { protocol_version: PROTOCOL_VERSION, content_version: CONTENT_VERSION };
    socket.onopen = () => {
      if (!isCurrent()) return;
      this.#queue.forgetResends();
      // Starts the silence anew, so that a slow handshake does not count towards SILENCE_MS.
      this.#heardAt = this.#platform.now();
      this.#send({ v: 1, type: "authenticate", ticket, ...versions });
    };
    const inbox = createInbox(this.#platform.after, (text) => {
      if (isCurrent()) this.#receive(text);
    });
    socket.onmessage = ({ data }) => inbox.receive(String(data));
    // Reached by the browser's close event or, on a dead line, by #watch. Removing onclose first
    // keeps the later event from handling the same loss twice.
    const giveUp = (code: number, reason: string) => {
      socket.onclose = null;
      inbox.empty();
      if (isCurrent()) void this.#socketClosed(code, reason, isCurrent);
    };
    socket.onclose = ({ code, reason }) => giveUp(code, reason);
    this.#giveUp = giveUp;
  }

  #receive(text: string): void {
    let message: unknown;
    try {
      message = JSON.parse(text);
    } catch {
      return;
    }
    // Whatever parses counts as a sign of life, even an unknown type; text that is no JSON has
    // returned above.
    this.#heardAt = this.#platform.now();
    if (isSnapshot(message)) this.#takeSnapshot(message);
    else this.#takeMessage((message ?? {}) as Record<string, unknown>);
  }

  #takeSnapshot(snapshot: Snapshot): void {
    this.#hadSnapshot = true;
    const { snapshot: held } = this.#model;
    // With 41 held, 41 and 40 of the same room and epoch are dropped unacknowledged, and 42 is
    // taken. Another room or epoch is taken whatever its number.
    const isOld =
      held?.room_id === snapshot.room_id &&
      held.room_epoch === snapshot.room_epoch &&
      held.snapshot_seq >= snapshot.snapshot_seq;
    if (isOld) return;
    followServer(snapshot.game.now);
    this.#model.snapshot = snapshot;
    this.#model.receivedAt = this.#platform.now();
    // The pause that a lost line or a stale room set ends here, once the model holds the new
    // state, so the handlers below find both up to date.
    this.#model.paused = false;
    this.#failures = 0;
    this.#send({ v: 1, type: "ack", snapshot_seq: snapshot.snapshot_seq });
    this.#handlers.onStatus("connected");
    this.#handlers.onSnapshot(snapshot);
    this.#sailing.observe(snapshot.game);
    this.#queue.afterSnapshot();
  }

  #takeMessage(message: Record<string, unknown>): void {
    const { onSignal, onChat, onFriendEvent, onMail } = this.#handlers;
    const { type, event_id: eventId } = message;
    if (type === "command_result" && message.request_id === this.#queue.inFlightId) {
      this.#queue.complete(message as unknown as CommandResult);
    } else if (type === "signal" && typeof message.username === "string") {
      if (this.#isNew(eventId)) onSignal(message as unknown as SignalEvent);
    } else if (type === "chat" && typeof message.text === "string") {
      if (this.#isNew(eventId)) onChat?.(message as unknown as ChatEvent);
    } else if (type === "friend_event" && typeof message.account_id === "string") {
      onFriendEvent?.(message as unknown as FriendEvent);
    } else if (type === "error") this.#takeError(message);
    else dispatchServerPush(message, (push) => onMail?.(push));
  }

  /** Signals and chat lines may come twice. */
  #isNew(eventId: unknown): boolean {
    // Without a text id an event counts as not new and is not passed on.
    if (typeof eventId !== "string" || this.#seen.has(eventId)) return false;
    this.#seen.add(eventId);
    // A Set gives its entries in the order of insertion, so the first is the oldest: the 257th id
    // pushes out the 1st.
    const [oldest] = this.#seen;
    if (this.#seen.size > SEEN_EVENTS) this.#seen.delete(oldest);
    return true;
  }

  #takeError({ code, message }: Record<string, unknown>): void {
    const text = typeof message === "string" ? message : "";
    if (code === "STALE_ROOM") {
      this.#model.paused = true;
      this.#model.direction = STILL;
      if (text === STALE_INPUT) return;
      const told = text || "World state refreshed. Please try that action again.";
      this.#queue.failInFlight("STALE_ROOM", told, false);
      return;
    }
    // A wrong input sequence concerns movement, so the command in flight must not fail for it.
    // Codes not named in this method are ignored.
    const isCommandFault =
      (code === "BAD_MESSAGE" && text !== "Input sequence must increase.") ||
      (code === "RATE_LIMITED" && text === "Wait for your pending signals.");
    if (isCommandFault) {
      this.#queue.failInFlight(String(code), text || "That action could not be completed.");
    }
  }

  async #socketClosed(code: number, reason: string, isCurrent: () => boolean): Promise<void> {
    this.#endTravel();
    if (code !== 4001) {
      // An endpoint that did not get as far as a snapshot may itself be the trouble, so the
      // endpoints rotate before the next attempt.
      if (!this.#hadSnapshot) rotateApiEndpoint();
      this.#fail(new Error("Disconnected"));
      return;
    }
    this.#model.paused = true;
    if (REJECTED_TICKETS.includes(reason)) {
      // A rejected ticket is no lost session: the usual retry fetches a new one.
      this.#fail(new Error(reason));
      return;
    }
    if (reason !== "Sign in again.") {
      this.#handlers.onStatus("signed_out", TOOK_OVER);
      return;
    }
    // Here the session is renewed first, and the attempt follows without delay; a failed renewal
    // goes to #fail, which signs out or retries.
    try {
      await refreshSession();
      if (isCurrent()) void this.#connect();
    } catch (error) {
      if (isCurrent()) this.#fail(error);
    }
  }

  /** Gives up where only the player can help, and else tries again, ever more slowly. */
  #fail(error: unknown): void {
    this.#endTravel();
    this.#model.paused = true;
    this.#model.direction = STILL;
    const code = error instanceof ApiError ? error.code : "";
    if (code === "STALE_VERSION" || code === "UNAUTHENTICATED") {
      const message = code === "STALE_VERSION" ? (error as ApiError).message : SIGNED_OUT;
      this.#queue.failAll(code, message);
      this.#handlers.onStatus("signed_out", message);
      return;
    }
    // The command in flight is left out: its outcome is unknown until #reconcile asks for it.
    this.#queue.failQueued("SERVER_BUSY", INTERRUPTED);
    this.#handlers.onStatus("reconnecting", "The connection paused. Your home is saved.");
    this.#stopReconnect?.();
    // Waits 500, 1000, 2000, 4000 and 8000 ms, then 10000: from five failures on, 500 * 32 = 16000
    // is cut down.
    const delay = Math.min(10_000, 500 * 2 ** Math.min(this.#failures, 5));
    this.#stopReconnect = this.#platform.after(delay, () => void this.#connect());
    this.#failures++;
  }

  /** A socket that says nothing is a dead one, unless it was this page that slept. */
  #watch(): void {
    const now = this.#platform.now();
    // Ticks should come every 2000 ms. After a gap of 5000 the page slept and could hear nothing,
    // so the silence is counted from now.
    if (now - this.#watchedAt > ASLEEP_MS) this.#heardAt = now;
    this.#watchedAt = now;
    const isSilent = now - this.#heardAt > SILENCE_MS;
    if (!isSilent || !this.#isOpen || this.#platform.isHidden()) return;
    const silent = this.#socket;
    // Over a dead line nobody confirms the close: browsers tell of it only after a minute.
    this.#giveUp?.(4000, "Connection timed out.");
    silent?.close(4000, "Connection timed out.");
  }

  #visibilityChanged(): void {
    this.#model.direction = STILL;
    this.#model.paused = true;
    if (!this.#platform.isHidden()) {
      void this.#connect();
      return;
    }
    this.#endTravel();
    this.#queue.failAll("SERVER_BUSY", "Paused while window was hidden.");
    // Makes the close event of this socket stale; otherwise it would schedule a retry for a page
    // nobody sees.
    this.#generation++;
    this.#stopReconnect?.();
    this.#socket?.close();
  }

  #endTravel(): void {
    this.#sailing.cancel();
    this.#queue.dropTravel();
  }
}
