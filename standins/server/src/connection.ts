import { randomUUID } from "node:crypto";
import { CONTENT_VERSION } from "@brindova/content/content-version";
import { isGameCommand } from "@brindova/protocol/commandCheck";
import type { CommandEnvelope } from "@brindova/protocol/commands";
import { PROTOCOL_VERSION } from "@brindova/protocol/constants";
import { firstFault, fits } from "@brindova/protocol/faults";
import {
  AuthenticateMessageSchema,
  ChatMessageSchema,
  type CommandResult,
  InputMessageSchema,
  PingCommandSchema,
  type SignalPayload,
  SnapshotSchema,
} from "@brindova/protocol/messages";
import { isSnapshot } from "@brindova/protocol/snapshotCheck";
import type { RawData, WebSocket } from "ws";
import type { Accounts } from "./accounts/Accounts";
import type { Account } from "./accounts/records";
import { canHear } from "./subjects/talk/earshot";
import { execute } from "./world/execute";
import { movePlayer } from "./world/movement";
import { type LivePlayer, restingLegs } from "./world/players";
import { snapshotFor } from "./world/view";
import type { World } from "./world/World";

const PATIENCE_MS = 10_000;
const STEPS_IN_STORE = 60;
const STEPS_PER_SECOND = 24;

/** The live connections, one for each player. */
export class Connections {
  readonly #world: World;
  readonly #accounts: Accounts;
  readonly #open = new Map<string, Connection>();

  constructor(world: World, accounts: Accounts) {
    this.#world = world;
    this.#accounts = accounts;
  }

  accept(socket: WebSocket): void {
    const patience = setTimeout(() => socket.close(4001, "Authentication timed out."), PATIENCE_MS);
    socket.once("close", () => clearTimeout(patience));
    socket.once("message", (data) => {
      clearTimeout(patience);
      const message = parse(data);
      const isCurrent =
        fits(AuthenticateMessageSchema, message) &&
        message.protocol_version === PROTOCOL_VERSION &&
        message.content_version === CONTENT_VERSION;
      const account = isCurrent ? this.#accounts.useTicket(message.ticket) : undefined;
      if (!account) {
        socket.close(4001, "Ticket expired or already used.");
        return;
      }
      this.#open.get(account.id)?.end("Another window took over.");
      const player = this.#world.enter(account);
      player.acknowledgedInput = 0;
      player.loco = restingLegs();
      const connection = new Connection(socket, this.#world, player, (...said) =>
        this.#spread(player, ...said),
      );
      player.send = connection.send;
      this.#open.set(account.id, connection);
      socket.on("close", () => {
        if (this.#open.get(account.id) !== connection) return;
        this.#open.delete(account.id);
        this.#world.leave(account.id);
      });
    });
  }

  sendSnapshots(): void {
    for (const connection of this.#open.values()) connection.sendSnapshot();
  }

  end(accountId: string, reason: string): void {
    this.#open.get(accountId)?.end(reason);
  }

  /** To everybody who is near enough to hear it, if it is meant for them, and to the sender. */
  #spread(from: LivePlayer, event: object, isMeant: (listener: Account) => boolean): void {
    for (const { player, send } of this.#open.values()) {
      if ((player === from || isMeant(player.account)) && canHear(player, from)) send(event);
    }
  }
}

type Spread = (event: object, isMeant: (listener: Account) => boolean) => void;

class Connection {
  readonly player: LivePlayer;
  readonly #socket: WebSocket;
  readonly #world: World;
  readonly #spread: Spread;
  #steps = STEPS_IN_STORE;
  #countedAt = Date.now();
  #hasComplained = false;

  constructor(socket: WebSocket, world: World, player: LivePlayer, spread: Spread) {
    this.#socket = socket;
    this.#world = world;
    this.player = player;
    this.#spread = spread;
    socket.on("message", (data) => this.#receive(parse(data)));
    socket.on("error", () => socket.terminate());
    this.sendSnapshot();
  }

  readonly send = (message: object): void => {
    if (this.#socket.readyState === 1) this.#socket.send(JSON.stringify(message));
  };

  end(reason: string): void {
    this.#socket.close(4001, reason);
  }

  /** A snapshot with one wrong field freezes the page without a word, so none is sent unchecked. */
  sendSnapshot(): void {
    const snapshot = JSON.parse(JSON.stringify(snapshotFor(this.#world, this.player))) as unknown;
    if (isSnapshot(snapshot)) {
      this.send(snapshot);
      return;
    }
    if (!this.#hasComplained) console.error("A snapshot was not sent:", firstFault(SnapshotSchema, snapshot));
    this.#hasComplained = true;
  }

  #receive(message: unknown): void {
    const { type } = (message ?? {}) as { type?: unknown };
    if (type === "ack") return;
    if (type === "input") this.#takeInput(message);
    else if (type === "command") this.#takeCommand(message);
    else if (type === "chat") this.#takeChat(message);
    else this.#complain("BAD_MESSAGE", "That message could not be understood.");
  }

  #takeInput(message: unknown): void {
    if (!fits(InputMessageSchema, message)) {
      this.#complain("BAD_MESSAGE", "That step could not be understood.");
      return;
    }
    if (message.seq <= this.player.acknowledgedInput) {
      this.#complain("BAD_MESSAGE", "Input sequence must increase.");
      return;
    }
    if (message.room_id !== this.player.room || message.room_epoch !== this.#world.epoch) {
      this.#complain("STALE_ROOM", "Stale input frame ignored; wait for current location.");
      return;
    }
    if (this.#hasTimeForStep()) movePlayer(this.#world, this.player, message);
    else this.player.acknowledgedInput = message.seq;
  }

  /** Steps last 50 ms each: nobody takes many more of them than time has passed. */
  #hasTimeForStep(): boolean {
    const now = Date.now();
    this.#steps = Math.min(STEPS_IN_STORE, this.#steps + ((now - this.#countedAt) / 1000) * STEPS_PER_SECOND);
    this.#countedAt = now;
    if (this.#steps < 1) return false;
    this.#steps--;
    return true;
  }

  #takeCommand(message: unknown): void {
    const isSignal = fits(PingCommandSchema, message);
    if (!isSignal && !isGameCommand(message)) {
      this.#complain("BAD_MESSAGE", "That action could not be understood.");
      return;
    }
    const command = message as CommandEnvelope<string>;
    if (!isSignal) {
      this.send(execute(this.#world, this.player, command));
      return;
    }
    const { username, id, characterName } = this.player.account;
    const { signal, audience, target } = command.payload as SignalPayload;
    const event = {
      ...{ type: "signal", event_id: command.request_id, username, account_id: id },
      ...{ character_name: characterName, signal },
    };
    this.#spread(event, (listener) => audience !== "player" || listener.id === target?.id);
    const heard: CommandResult = {
      v: 1,
      type: "command_result",
      request_id: command.request_id,
      status: "ok",
    };
    this.send(heard);
  }

  #takeChat(message: unknown): void {
    if (!fits(ChatMessageSchema, message) || !this.player.account.nearbyChat) {
      this.#complain("BAD_MESSAGE", "That line could not be sent.");
      return;
    }
    const { username, id, characterName } = this.player.account;
    const event = {
      ...{ type: "chat", event_id: randomUUID(), text: message.text, account_id: id, username },
      ...{ character_name: characterName, channel: "nearby", at: Date.now() },
    };
    this.#spread(event, ({ nearbyChat }) => nearbyChat === true);
  }

  #complain(code: string, message: string): void {
    this.send({ type: "error", code, message });
  }
}

function parse(data: RawData): unknown {
  try {
    return JSON.parse(String(data));
  } catch {
    return null;
  }
}
