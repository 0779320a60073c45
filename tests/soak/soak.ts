/*
 * Tests the page's network session against a real server in a temporary folder. soak prepares the
 * account, starts the server and signs in, then hands over to Run, which sends bursts of swaps and
 * keeps a list of the orders that the bag can have by now. Outcomes change that list in #take,
 * #check compares a snapshot with the order noted for its version, and #settle waits for quiet and
 * narrows the list down to the one order shown. Faults are gathered in the report, and the first
 * one stops further commands.
 */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { ITEM_IDS, type ItemId } from "@brindova/content/items/ids";
import type { Slot } from "@brindova/content/items/types";
import { mulberry32 } from "@brindova/content/random";
import { useEndpoints } from "@brindova/main/network/endpoints";
import type { LinkPlatform } from "@brindova/main/network/linkPlatform";
import { createLink, type LinkModel, type WorldLink } from "@brindova/main/network/worldLink";
import type { CommandResult, Snapshot } from "@brindova/protocol/messages";
import { type RunningServer, startServer } from "@brindova/server/serve";
import { Store } from "@brindova/server/store";
import { FaultySocket, faultyFetch, pause } from "./faultyLine";

/** The page's clock runs faster, so that its patience does not cost ours. */
const CLOCK_SPEED = 20;
const STACKS = 12;
const ACCOUNT = { username: "mara", password: "correct horse battery" };

export interface SoakReport {
  seed: number;
  commands: number;
  /** How many ended in which way. */
  outcomes: Record<string, number>;
  connections: number;
  /** What went wrong: nothing, if all is well. */
  faults: string[];
}

/**
 * Sends commands through the page's own session to a real server, over a line full of faults. Each command swaps two
 * stacks of a bag: whatever is done twice, or not at all, leaves the bag in another order.
 */
export async function soak(commands: number, seed: number): Promise<SoakReport> {
  const folder = mkdtempSync(join(tmpdir(), "brindova-soak-"));
  const random = mulberry32(seed);
  const realFetch = globalThis.fetch;
  let server: RunningServer | undefined;
  try {
    // This starts and closes a server on the same folder, so it must be done before the lasting
    // one opens it. The global fetch is still the real one here, so the preparation meets no
    // faults.
    await fillBag(folder);
    server = await startServer({ port: 0, stateFolder: folder });
    useEndpoints([server.url]);
    // Faults of fetch have a random stream of their own, so their number doesn't shift the swaps
    // and the socket faults, which share the other one.
    const call = faultyFetch(mulberry32(seed + 1));
    await signIn(server.url, call);
    globalThis.fetch = call;
    // The await is needed: with a bare return, finally would close the server and delete the
    // folder while the run goes on.
    return await new Run(commands, seed, random).finish();
  } finally {
    globalThis.fetch = realFetch;
    await server?.close();
    rmSync(folder, { recursive: true });
  }
}

/** A player with as many different things as there are to swap. */
async function fillBag(folder: string): Promise<void> {
  const server = await startServer({ port: 0, stateFolder: folder });
  const headers = { "Content-Type": "application/json" };
  const body = JSON.stringify(ACCOUNT);
  const answer = await fetch(`${server.url}/v1/auth/register`, { method: "POST", headers, body });
  const cookie = answer.headers.getSetCookie().map((one) => one.split(";")[0]);
  await fetch(`${server.url}/v1/bootstrap`, { headers: { Cookie: cookie.join("; ") } });
  await server.close();
  const store = new Store(folder);
  const [player] = Object.values(store.state.world.players);
  // The first 12 slots get one item each, of different kinds, so that a swap can be seen; the rest
  // are emptied.
  player.bag.slots = player.bag.slots.map((_, index): Slot => {
    return index < STACKS ? { itemId: ITEM_IDS[index], qty: 1 } : null;
  });
  store.saveNow();
}

async function signIn(url: string, call: typeof fetch): Promise<void> {
  const request = { method: "POST", headers: { "Content-Type": "application/json" } };
  for (let tries = 0; tries < 20; tries++) {
    const answer = await call(`${url}/v1/auth/login`, { ...request, body: JSON.stringify(ACCOUNT) }).catch(
      () => null,
    );
    if (answer?.ok) return;
  }
  throw new Error("Nobody could sign in.");
}

type Order = readonly (ItemId | null)[];

class Run {
  readonly #report: SoakReport;
  readonly #random: () => number;
  readonly #link: WorldLink;
  readonly #model: LinkModel;
  readonly #visibility: (() => void)[] = [];
  #hidden = false;
  #snapshots = 0;
  #sent = 0;
  #answered = 0;
  /** The orders that the bag may have: more than one when nobody could tell what became of a command. */
  #possible: Order[] = [];
  /** By the version of the player's state. */
  readonly #expected = new Map<number, Order>();

  constructor(commands: number, seed: number, random: () => number) {
    this.#report = { seed, commands, outcomes: {}, connections: 0, faults: [] };
    this.#random = random;
    this.#model = {
      snapshot: null,
      receivedAt: 0,
      paused: true,
      direction: { x: 0, y: 0 },
      sequence: 0,
      connection: 0,
      sendInput: () => 0,
    };
    const handlers = {
      onStatus: (status: string, message = "") => {
        if (status === "signed_out") this.#fault(`signed out: ${message}`);
      },
      onSnapshot: (snapshot: Snapshot) => this.#check(snapshot),
      onSignal: () => {},
      onCommandResult: () => {},
    };
    this.#link = createLink(this.#model, handlers, this.#platform());
  }

  async finish(): Promise<SoakReport> {
    await this.#settle();
    while (this.#sent < this.#report.commands && this.#report.faults.length === 0) {
      // Each unclear outcome doubles the list, so a burst of eight could leave 256 orders.
      // Settling before the next burst keeps it from growing further.
      if (this.#possible.length > 1) await this.#settle();
      const burst = 1 + Math.floor(this.#random() * 8);
      for (let count = 0; count < burst && this.#sent < this.#report.commands; count++) this.#swap();
      if (this.#random() < 0.002) await this.#lookAway();
      await this.#until("every command has its outcome", () => this.#answered >= this.#sent);
    }
    await this.#settle();
    this.#link.close();
    this.#report.connections = this.#model.connection;
    return this.#report;
  }

  #swap(): void {
    const from = Math.floor(this.#random() * STACKS);
    // Can't equal from, as 1 to 11 is added modulo 12. From 10, with a draw of 0.5, this gives (10
    // + 1 + 5) % 12 = 4.
    const to = (from + 1 + Math.floor(this.#random() * (STACKS - 1))) % STACKS;
    const number = this.#sent + 1;
    let outcomes = 0;
    const payload = { from: { area: "bag", index: from }, to: { area: "bag", index: to } };
    const isTaken = this.#link.command("INVENTORY_MOVE", payload, (result) => {
      if (++outcomes > 1) this.#fault(`command ${number} ended ${outcomes} times`);
      this.#answered++;
      this.#take(result, from, to);
    });
    if (isTaken) this.#sent++;
  }

  #take(result: CommandResult, from: number, to: number): void {
    const { outcomes } = this.#report;
    const name = result.status === "ok" ? "ok" : `${result.code}: ${result.message}`;
    outcomes[name] = (outcomes[name] ?? 0) + 1;
    // With A B C, an unclear swap of 0 and 1 leaves A B C and B A C; a good swap of 0 and 2 then
    // leaves C B A and C A B. Swaps are applied as the outcomes arrive, and that order matters. A
    // failure without request_id leaves the list as it is.
    const swapped = this.#possible.map((order) => exchanged(order, from, to));
    if (result.status === "ok") {
      this.#possible = swapped;
      // With more than one order possible there is nothing definite to expect of that version.
      if (swapped.length === 1 && result.state_version) this.#expected.set(result.state_version, swapped[0]);
    } else if (result.request_id) {
      // It had been sent, and nobody knows whether it came.
      this.#possible = [...this.#possible, ...swapped];
    }
  }

  #check({ state_version, game }: Snapshot): void {
    this.#snapshots++;
    const expected = this.#expected.get(state_version);
    const order = orderOf(game.you.bag);
    if (expected && !isSame(expected, order)) {
      this.#fault(`version ${state_version}: ${order.join(" ")} instead of ${expected.join(" ")}`);
    }
    // Older versions go too, so that only those newer than the one just shown are still expected.
    for (const version of this.#expected.keys()) if (version <= state_version) this.#expected.delete(version);
  }

  /** Waits until nothing is on its way, and learns how the bag really stands. */
  async #settle(): Promise<void> {
    await this.#until("the world is there", () => !this.#model.paused && !this.#link.busy);
    await pause(250);
    // Two snapshots may be on their way from before, however long that takes.
    const next = this.#snapshots + 3;
    // With 40 snapshots counted this waits for the 43rd, since numbers 41 and 42 may still show
    // the bag as it was.
    await this.#until("the world is shown again", () => !this.#model.paused && this.#snapshots >= next);
    const order = orderOf(this.#model.snapshot?.game.you.bag);
    // On the first call the list is empty, and the order shown is simply taken as the start.
    if (this.#possible.length > 0 && !this.#possible.some((one) => isSame(one, order))) {
      this.#fault(`the bag has an order that no outcome explains: ${order.join(" ")}`);
    }
    this.#possible = [order];
  }

  /** The page is hidden for a moment, as on a phone. */
  async #lookAway(): Promise<void> {
    for (const hidden of [true, false]) {
      this.#hidden = hidden;
      for (const changed of this.#visibility) changed();
      await pause(20);
    }
  }

  async #until(what: string, isSo: () => boolean): Promise<void> {
    // A timeout adds a fault instead of throwing, and the next round returns because of it.
    // Callers therefore go on, and finish still gives its report.
    for (const end = Date.now() + 30_000; !isSo(); await pause(1)) {
      if (this.#report.faults.length > 0) return;
      if (Date.now() > end) this.#fault(`it never came to pass that ${what}`);
    }
  }

  #fault(what: string): void {
    this.#report.faults.push(`after ${this.#answered} commands: ${what}`);
  }

  #platform(): LinkPlatform {
    return {
      // The clock is multiplied and the timers are divided by the same factor, so that they agree:
      // a wait of 10,000 ms takes 500 real ms, in which now advances by 10,000.
      now: () => performance.now() * CLOCK_SPEED,
      after: (ms, run) => {
        const timer = setTimeout(run, ms / CLOCK_SPEED);
        return () => clearTimeout(timer);
      },
      every: (ms, run) => {
        const timer = setInterval(run, ms / CLOCK_SPEED);
        return () => clearInterval(timer);
      },
      openSocket: (url) => new FaultySocket(url, this.#random) as unknown as globalThis.WebSocket,
      isHidden: () => this.#hidden,
      onVisibility: (changed) => {
        this.#visibility.push(changed);
        return () => {};
      },
      onBlur: () => () => {},
    };
  }
}

/**
 * Gives a new list, as the old one may still be among the possible orders. Both items are read
 * from the old list: A B C with 0 and 2 becomes C B A.
 */
function exchanged(order: Order, from: number, to: number): Order {
  return order.map((item, index) => {
    if (index === from) return order[to];
    return index === to ? order[from] : item;
  });
}

function orderOf(bag: { slots: readonly Slot[] } | undefined): Order {
  return (bag?.slots ?? []).slice(0, STACKS).map((slot) => slot?.itemId ?? null);
}

function isSame(one: Order, other: Order): boolean {
  return one.every((item, index) => item === other[index]);
}
