/*
 * Lets one command at a time go from a waiting line to the socket. Pump turns the front entry into
 * an envelope addressed from the model's current snapshot and holds it in flight, which blocks the
 * line until a result or a failure clears it. Accepted snapshots drive everything that waits for
 * time: they resend under the same request id, and after the last resend they hand the id to
 * lookUp instead. A result first updates the model, then reaches the completion and the host, and
 * then normally frees the next entry.
 */
import type { CommandEnvelope, CommandKind } from "@brindova/protocol/commands";
import type { CommandResult } from "@brindova/protocol/messages";
import { announce } from "../page/events";
import type { SceneModel } from "../scene/sceneModel";
import { randomUuid } from "./random";

/** One command at a time: sent until it is answered, and answered exactly once. Only dropped travel gets no answer. */

const QUEUE_BOUND = 8;
const RESEND_MS = 2500;
/**
 * With snapshots arriving steadily, a command sent at 0 ms is repeated from about 2500, 5000, 7500
 * and 10000 ms; from 12500 ms on its outcome is looked up.
 */
const MOST_RESENDS = 4;

export const TRAVEL_COMMAND_KINDS: ReadonlySet<string> = new Set([
  "HELM_REQUEST",
  "HELM_RELEASE",
  "AUTOPILOT_SET",
  "AUTOPILOT_STOP",
  "DESTINATION_PROPOSE",
  "DESTINATION_READY",
  "DESTINATION_CANCEL",
  "ROOM_TRANSFER",
]);

export type Completion = (result: CommandResult) => void;

interface Entry {
  kind: string;
  payload: object;
  done?: Completion;
}

interface InFlight {
  envelope: CommandEnvelope;
  done?: Completion;
  resends: number;
  resendAt: number;
  /** The socket is another one: room, epochs and version must be those of its first snapshot. */
  readdress: boolean;
}

interface QueueHost {
  model: Pick<SceneModel, "snapshot" | "paused" | "portalArrival">;
  now(): number;
  /** Answers whether the socket took it. */
  send(message: object): boolean;
  isOpen(): boolean;
  lookUp(requestId: string): void;
  onResult(result: CommandResult, kind: string): void;
}

export class CommandQueue {
  readonly #host: QueueHost;
  #entries: Entry[] = [];
  #inFlight: InFlight | null = null;

  constructor(host: QueueHost) {
    this.#host = host;
  }

  get isEmpty(): boolean {
    return this.#entries.length === 0 && this.#inFlight === null;
  }

  /**
   * Counts waiting entries only, not the command in flight. Add doesn't enforce the bound, so a
   * caller has to ask here first.
   */
  get isFull(): boolean {
    return this.#entries.length >= QUEUE_BOUND;
  }

  get inFlightId(): string | null {
    return this.#inFlight?.envelope.request_id ?? null;
  }

  get inFlightKind(): string | null {
    return this.#inFlight?.envelope.kind ?? null;
  }

  /** Whether the very same was asked for last, and is not answered yet. */
  awaits(kind: string, payload: object): boolean {
    // Only the newest request is compared: with A and then B waiting, asking for A again is not a
    // repeat. The payloads are compared as text, so the order of their keys matters.
    const last = this.#entries.at(-1) ?? this.#inFlight?.envelope;
    return last?.kind === kind && JSON.stringify(last.payload) === JSON.stringify(payload);
  }

  add(entry: Entry, first = false): void {
    if (first) this.#entries.unshift(entry);
    else this.#entries.push(entry);
    this.pump();
  }

  pump(): void {
    const { model, now, send, isOpen } = this.#host;
    const { snapshot } = model;
    // The address comes from the snapshot, so nothing can be sent before there is one. The entry
    // is taken out only after these checks and stays in line otherwise.
    if (this.#inFlight || model.paused || !snapshot || !isOpen()) return;
    const entry = this.#entries.shift();
    if (!entry) return;
    const envelope = {
      v: 1,
      type: "command",
      request_id: randomUuid(),
      ...addressOf(snapshot),
      kind: entry.kind as CommandKind,
      payload: entry.payload,
    } as CommandEnvelope;
    // Set before sending, and whatever send answers: if the socket doesn't take the envelope, a
    // later snapshot repeats it like one that got no reply.
    this.#inFlight = {
      envelope,
      done: entry.done,
      resends: 0,
      resendAt: now() + RESEND_MS,
      readdress: false,
    };
    send(envelope);
  }

  /** After every accepted snapshot: the only clock that resends keep. */
  afterSnapshot(): void {
    const { model, now, send, isOpen, lookUp } = this.#host;
    const flying = this.#inFlight;
    if (!flying || !(flying.readdress || now() >= flying.resendAt)) {
      this.pump();
      return;
    }
    if (flying.readdress && model.snapshot) {
      // Overwrites room, epochs and version but keeps the request id, so an answer still matches
      // what was first asked.
      Object.assign(flying.envelope, addressOf(model.snapshot));
      flying.readdress = false;
    }
    // The resend time is not moved on here, so each later snapshot calls lookUp again until the
    // command is finished or its resends are forgotten.
    if (flying.resends >= MOST_RESENDS) {
      lookUp(flying.envelope.request_id);
      return;
    }
    if (!isOpen()) return;
    flying.resends++;
    flying.resendAt = now() + RESEND_MS;
    send(flying.envelope);
  }

  /** The command in flight will be sent anew on the next socket. */
  readdress(): void {
    if (this.#inFlight) this.#inFlight.readdress = true;
  }

  /**
   * Grants another four resends before lookUp is called; the time of the next one stays.
   */
  forgetResends(): void {
    if (this.#inFlight) this.#inFlight.resends = 0;
  }

  /**
   * Takes the result for the command in flight without comparing request ids; with nothing in
   * flight it does nothing.
   */
  complete(result: CommandResult, pump = true): void {
    const flying = this.#inFlight;
    if (!flying) return;
    applyCommandSideEffects(this.#host.model, result, this.#host.now());
    this.#finish(flying, result);
    if (pump) this.pump();
  }

  failInFlight(code: string, message: string, pump = true): void {
    const flying = this.#inFlight;
    if (!flying) return;
    this.#finish(flying, errorResult(code, message, flying.envelope.request_id));
    if (pump) this.pump();
  }

  failAll(code: string, message: string): void {
    // The line is emptied first, so a command that a completion adds meanwhile doesn't fail along
    // with the old ones.
    const entries = this.#entries.splice(0);
    this.failInFlight(code, message, false);
    this.#failEntries(entries, code, message);
  }

  /** What was not sent yet. The command in flight stays, for its outcome is open. */
  failQueued(code: string, message: string): void {
    this.#failEntries(this.#entries.splice(0), code, message);
  }

  /** Nobody sails on from before an interruption. */
  dropTravel(): void {
    this.#entries = this.#entries.filter(({ kind }) => !TRAVEL_COMMAND_KINDS.has(kind));
  }

  #finish({ envelope, done }: InFlight, result: CommandResult): void {
    // Cleared before the completion runs, so that a command added from within it can be sent at
    // once.
    this.#inFlight = null;
    done?.(result);
    this.#host.onResult(result, envelope.kind);
  }

  #failEntries(entries: readonly Entry[], code: string, message: string): void {
    for (const { kind, done } of entries) {
      // A waiting entry has no request id to report, for pump gives it one only on sending.
      const result = errorResult(code, message, "");
      done?.(result);
      this.#host.onResult(result, kind);
    }
  }
}

/** What every result does before whoever asked for it hears of it. */
function applyCommandSideEffects(
  model: Pick<SceneModel, "snapshot" | "portalArrival">,
  { status, data: sent, state_version }: CommandResult,
  now: number,
): void {
  // Servers also send null.
  const data = sent ?? {};
  if (status !== "error" && data.open_panel === "guild_station") announce("guild-station", data);
  const { snapshot } = model;
  if (snapshot && typeof state_version === "number") {
    // The version never goes back: at 12, a result with 10 leaves 12 and one with 15 raises it to
    // 15, which the next command then sends as its expected version.
    const newest = Math.max(snapshot.state_version, state_version);
    model.snapshot = { ...snapshot, state_version: newest };
  }
  const { portal_exit_id: id, portal_surface_epoch: surfaceEpoch } = data;
  if (status === "ok" && typeof id === "string" && typeof surfaceEpoch === "number") {
    model.portalArrival = { id, surfaceEpoch, at: now };
  }
}

function addressOf({ room_id, room_epoch, state_version, game }: NonNullable<SceneModel["snapshot"]>) {
  return { room_id, room_epoch, surface_epoch: game.you.surfaceEpoch, expected_version: state_version };
}

function errorResult(code: string, message: string, request_id: string): CommandResult {
  return { v: 1, type: "command_result", request_id, status: "error", code, message };
}
