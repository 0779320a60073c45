/*
 * Handles one page's socket from sign-in to close. Each incoming message is sorted by its type
 * into an acknowledgement, a step, a command or a chat line, checked against its schema and a
 * budget, and then passed to the world or to nearby listeners. Snapshots go the other way, written
 * into one reused buffer and paced by what the page acknowledges. Once the connection is over,
 * nothing more is taken in or sent, though the socket may still be closing.
 */
import { randomUUID } from "node:crypto";
import { forDevelopers } from "@brindova/content/result";
import { isGameCommand } from "@brindova/protocol/commandCheck";
import { fits } from "@brindova/protocol/faults";
import {
  ChatMessageSchema,
  type CommandResult,
  InputMessageSchema,
  PingCommandSchema,
  type SignalEvent,
} from "@brindova/protocol/messages";
import type { Of } from "@brindova/protocol/schema";
import type { WebSocket } from "ws";
import type { Account, Session } from "./accounts/records";
import { Budget } from "./budget";
import { complain } from "./complaints";
import { Page } from "./page";
import { SnapshotFlow } from "./snapshotFlow";
import { parsed, sendTo } from "./sockets";
import { tellCrew } from "./subjects/crew/crews";
import { wasNoticed } from "./subjects/safety/noticed";
import { isRestricted } from "./subjects/standing/decisions";
import { chatBudgetOf } from "./subjects/talk/budget";
import { execute } from "./world/execute";
import { movePlayer } from "./world/movement";
import type { LivePlayer } from "./world/players";
import { snapshotSeq } from "./world/view";
import type { World } from "./world/World";
import type { SnapshotWriter } from "./world/written";

/** Steps last 50 ms each: nobody takes many more of them than time has passed. */
const STEPS = { most: 60, perSecond: 24 };
const SIGNALS = { most: 8, perSecond: 1 };
/** A page sends one after the other. Thousands a second would stop the world for all. */
const COMMANDS = { most: 300, perSecond: 100 };

/** A page answers snapshots, however slowly. One that says nothing any more is gone, and so is its player. */
const MOST_SILENCE_MS = 60_000;

/** Gives the accounts that hear it. */
type Spread = (event: object, isMeant: (listener: Account) => boolean) => string[];

/** One player's open page. */
export class Connection {
  readonly session: Session;
  readonly player: LivePlayer;
  readonly #socket: WebSocket;
  readonly #world: World;
  readonly #spread: Spread;
  /**
   * After a pause 60 steps may come at once, which is 3 seconds of walking. After that 24 a second
   * come back, a little more than the 20 that real time uses up.
   */
  readonly #steps = new Budget(STEPS.most, STEPS.perSecond);
  readonly #signals = new Budget(SIGNALS.most, SIGNALS.perSecond);
  readonly #commands = new Budget(COMMANDS.most, COMMANDS.perSecond);
  readonly #snapshots = new SnapshotFlow();
  readonly #page = new Page();
  #isSending = false;
  #isOver = false;
  /** On a clock that nobody sets: else all would be gone at once when the computer's is set forward. */
  #heardAt = performance.now();

  constructor(socket: WebSocket, session: Session, world: World, player: LivePlayer, spread: Spread) {
    this.#socket = socket;
    this.session = session;
    this.#world = world;
    this.player = player;
    this.#spread = spread;
    socket.on("message", (data) => this.#obey(parsed(data)));
  }

  /**
   * An arrow function, because it is handed on without its object: as the player's own send, and
   * taken out of the connection when an event is spread. State 1 is an open socket.
   */
  readonly send = (message: object): void => {
    if (!this.#isOver && this.#socket.readyState === 1) sendTo(this.#socket, message);
  };

  end(reason: string): void {
    this.#isOver = true;
    this.#socket.close(4001, reason);
  }

  /** A page that still reads the last one gets the next when it has. */
  sendSnapshot(write: SnapshotWriter): void {
    const now = performance.now();
    // Terminating skips the closing handshake, which a page that is gone would never answer. The
    // socket's close event then takes the player out.
    if (now - this.#heardAt > MOST_SILENCE_MS) this.#socket.terminate();
    // The page buffer is one piece of memory, so it must not be written again while the socket
    // still holds the last snapshot.
    if (this.#isOver || this.#isSending || !this.#snapshots.isDue(now)) return;
    try {
      write(this.player, this.#page);
    } catch (error) {
      complain("A snapshot was not sent:", error);
      return;
    }
    // Noted only after writing has worked. A snapshot that failed leaves the flow as it was, and
    // the next round tries again.
    this.#snapshots.sent(snapshotSeq(this.#world), now);
    this.#isSending = true;
    // The bytes are already text, and without this option a buffer would go out as a binary frame.
    // The callback also runs when sending fails, so the buffer is freed either way.
    this.#socket.send(this.#page.written, { binary: false }, () => {
      this.#isSending = false;
    });
  }

  /** Whatever goes wrong concerns this player only: the others play on. */
  #obey(message: unknown): void {
    if (this.#isOver) return;
    // Whatever arrives counts as a sign of life, even if it is refused afterwards.
    this.#heardAt = performance.now();
    try {
      this.#receive(message);
    } catch (error) {
      complain("A message of a page failed:", error);
      this.#refuse("SERVER_BUSY", "Something went wrong. Please try again.");
    }
  }

  #receive(message: unknown): void {
    // Null or undefined becomes an empty object, so that it ends in the refusal below instead of
    // an exception.
    const { type, snapshot_seq: seq } = (message ?? {}) as { type?: unknown; snapshot_seq?: unknown };
    if (type === "ack" && typeof seq === "number") this.#snapshots.answered(seq);
    else if (type === "input") this.#takeInput(message);
    else if (type === "command") this.#takeCommand(message);
    else if (type === "chat") this.#takeChat(message);
    else this.#refuse("BAD_MESSAGE", forDevelopers("That message could not be understood."));
  }

  #takeInput(message: unknown): void {
    if (!fits(InputMessageSchema, message)) {
      this.#refuse("BAD_MESSAGE", forDevelopers("That step could not be understood."));
      return;
    }
    // Repeated and older steps are refused: after step 7 the next must be 8 or higher.
    if (message.seq <= this.player.acknowledgedInput) {
      this.#refuse("BAD_MESSAGE", forDevelopers("Input sequence must increase."));
      return;
    }
    // A step made for another room or an earlier epoch would move the player in the wrong place.
    // It is not acknowledged either.
    if (message.room_id !== this.player.room || message.room_epoch !== this.#world.epoch) {
      this.#refuse("STALE_ROOM", forDevelopers("Stale input frame ignored; wait for current location."));
      return;
    }
    // A step beyond the budget moves nobody but is still acknowledged.
    if (this.#steps.take()) movePlayer(this.#world, this.player, message);
    else this.player.acknowledgedInput = message.seq;
  }

  #takeCommand(message: unknown): void {
    // Signals are picked out first because they have their own, much smaller budget and take
    // nothing from that of the commands.
    if (fits(PingCommandSchema, message)) this.#takeSignal(message);
    else if (!isGameCommand(message))
      this.#refuse("BAD_MESSAGE", forDevelopers("That action could not be understood."));
    // What gets no answer, a page sends again.
    else if (this.#commands.take()) this.send(execute(this.#world, this.player, message));
  }

  #takeSignal({ request_id, payload }: Of<typeof PingCommandSchema>): void {
    if (!this.#signals.take()) {
      this.#refuse("RATE_LIMITED", "Wait for your pending signals.");
      return;
    }
    const { username, id, characterName } = this.player.account;
    const { signal, audience, target } = payload;
    const event: SignalEvent = {
      type: "signal",
      event_id: request_id,
      username,
      account_id: id,
      character_name: characterName,
      signal,
    };
    // For a single player only the target's id passes; for other audiences everybody within
    // earshot does. The result is the ids of those who heard it.
    const listeners =
      audience === "group"
        ? tellCrew(this.#world, this.player, event)
        : this.#spread(event, (listener) => audience !== "player" || listener.id === target?.id);
    for (const listener of listeners) wasNoticed(this.#world, event.event_id, id, listener);
    const heard: CommandResult = { v: 1, type: "command_result", request_id, status: "ok" };
    this.send(heard);
  }

  #takeChat(message: unknown): void {
    const { id, username, characterName, nearbyChat } = this.player.account;
    const mayWrite = nearbyChat && !isRestricted(this.#world, id);
    if (!fits(ChatMessageSchema, message) || !mayWrite) {
      this.#refuse("BAD_MESSAGE", "That line could not be sent.");
      return;
    }
    // This budget is looked up by account and not kept in a field here like the others. It is
    // asked last, so a line refused above costs nothing.
    if (!chatBudgetOf(this.player.account).take()) {
      this.#refuse("RATE_LIMITED", "Wait a moment before sending again.");
      return;
    }
    const event = {
      type: "chat",
      event_id: randomUUID(),
      text: message.text,
      account_id: id,
      username,
      character_name: characterName,
      channel: "nearby",
      at: Date.now(),
    };
    // A listener whose setting is missing counts as having nearby chat switched off.
    this.#spread(event, ({ nearbyChat }) => nearbyChat === true);
  }

  #refuse(code: string, message: string): void {
    this.send({ type: "error", code, message });
  }
}
