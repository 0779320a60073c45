/*
 * Keeps at most one live connection for each account and ties it to the player in the world. A new
 * socket must first send a ticket, which is exchanged for a session and its account; then the
 * player enters, gets a first snapshot, and the subjects hear of the arrival. A newer window, an
 * ended session or a closed socket all lead to the same leaving step, which ignores connections
 * that have already been replaced.
 */
import { CONTENT_VERSION } from "@brindova/content/content-version";
import { PROTOCOL_VERSION } from "@brindova/protocol/constants";
import { fits } from "@brindova/protocol/faults";
import { AuthenticateMessageSchema } from "@brindova/protocol/messages";
import type { WebSocket } from "ws";
import type { Accounts } from "./accounts/Accounts";
import type { Account, Session } from "./accounts/records";
import { complain } from "./complaints";
import { Connection } from "./connection";
import { hearFirst } from "./sockets";
import { sendOutIfUnwelcome } from "./subjects/house/visitors";
import { canHear } from "./subjects/talk/earshot";
import { comeBack } from "./world/aside";
import { guarded } from "./world/guarded";
import { type LivePlayer, restingLegs } from "./world/players";
import { LOADING_MS, type World } from "./world/World";
import { snapshotWriter } from "./world/written";

/** The live connections, one for each player. */
export class Connections {
  readonly #world: World;
  readonly #accounts: Accounts;
  /** By account. */
  readonly #open = new Map<string, Connection>();

  constructor(world: World, accounts: Accounts) {
    this.#world = world;
    this.#accounts = accounts;
    accounts.sessions.onEnded((session) => {
      // The sessions are compared and not just the accounts: when an older sign-in ends, a window
      // that was opened with a newer one stays.
      const connection = this.#open.get(session.accountId);
      if (connection?.session === session) this.#end(connection, "Your session ended.");
    });
  }

  accept(socket: WebSocket): void {
    hearFirst(socket, (message) => {
      const session = this.#sessionFor(message);
      const account = session && this.#accounts.byId(session.accountId);
      if (account) this.#letIn(socket, account, session);
      else socket.close(4001, "Ticket expired or already used.");
    });
  }

  sendSnapshots(): void {
    // One writer serves the whole round.
    const write = snapshotWriter(this.#world);
    for (const connection of this.#open.values()) connection.sendSnapshot(write);
  }

  #sessionFor(message: unknown): Session | undefined {
    const isCurrent =
      fits(AuthenticateMessageSchema, message) &&
      message.protocol_version === PROTOCOL_VERSION &&
      message.content_version === CONTENT_VERSION;
    // A page with an outdated protocol or content version is turned away before its ticket is
    // used.
    return isCurrent ? this.#accounts.sessions.useTicket(message.ticket) : undefined;
  }

  /** Whatever is wrong with one player's things, the others play on. */
  #letIn(socket: WebSocket, account: Account, session: Session): void {
    try {
      this.#enter(socket, account, session);
    } catch (error) {
      complain("A player could not come in:", error);
      this.#world.leave(account.id);
      socket.terminate();
    }
  }

  #enter(socket: WebSocket, account: Account, session: Session): void {
    const before = this.#open.get(account.id);
    // This has to come before entering: ending the old connection takes the account out of the
    // world, and done later it would remove the player who has just come in.
    if (before) this.#end(before, "Another window took over.");
    const player = this.#world.enter(account);
    // The House in which they left may have been closed to them since: not even its rooms are shown then.
    sendOutIfUnwelcome(this.#world, player, LOADING_MS);
    comeBack(this.#world, player);
    // A new page counts its steps afresh. If the old one had reached 500, the first 500 steps of
    // this one would be refused.
    player.acknowledgedInput = 0;
    player.loco = restingLegs();
    const connection = new Connection(socket, session, this.#world, player, (...said) =>
      this.#spread(player, ...said),
    );
    player.send = connection.send;
    this.#open.set(account.id, connection);
    socket.on("close", () => this.#leave(connection));
    // Sent before the arrivals are announced, so that the page has its surroundings before
    // anything the subjects send.
    connection.sendSnapshot(snapshotWriter(this.#world));
    for (const { arrived } of this.#world.offers.subjects)
      guarded("An arrival", () => arrived?.(this.#world, player));
  }

  /** What a page still sends until it has closed its side counts no more. */
  #end(connection: Connection, reason: string): void {
    connection.end(reason);
    this.#leave(connection);
  }

  #leave(connection: Connection): void {
    const { id } = connection.player.account;
    // The close event of a replaced socket comes after the new one is in the map. Without this
    // check it would throw out the new window's player.
    if (this.#open.get(id) !== connection) return;
    this.#open.delete(id);
    this.#world.leave(id);
  }

  /** To everybody who is near enough to hear it, if it is meant for them, and to the sender. */
  #spread(from: LivePlayer, event: object, isMeant: (listener: Account) => boolean): string[] {
    return [...this.#open.values()].flatMap(({ player, send }) => {
      // The sender skips the question whether it is meant for them, so they see their own event.
      // An empty array drops a listener from the returned ids.
      if ((player !== from && !isMeant(player.account)) || !canHear(player, from)) return [];
      send(event);
      return player.account.id;
    });
  }
}
