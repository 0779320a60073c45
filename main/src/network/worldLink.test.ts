/*
 * Drives a link against a fake page: sockets that record what is sent, a clock that moves only on
 * `pass`, and a stubbed `fetch`. `beforeEach` builds a new world and connects it, so a test starts
 * with one open socket and one snapshot taken. It then speaks as the server through `say` or
 * `arrive` and reads the outcome from `commands()`, `events` and `model`. Promises and timers
 * advance separately: a reconnect needs `pass` for the wait and then `settle` for the requests
 * that come before the socket.
 */
import { CONTENT_VERSION } from "@brindova/content/content-version";
import { PROTOCOL_VERSION } from "@brindova/protocol/constants";
import type { CommandResult, Snapshot } from "@brindova/protocol/messages";
import { plainSnapshot } from "@brindova/protocol/testing/snapshots";
import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import { serverClock } from "../page/serverClock";
import { API_ENDPOINT_LIST, useEndpoints } from "./endpoints";
import type { LinkPlatform } from "./linkPlatform";
import { createLink, type LinkModel, type WorldLink } from "./worldLink";

class FakeSocket {
  readyState = 0;
  sent: Record<string, unknown>[] = [];
  onopen?: () => void;
  onmessage?: (event: { data: string }) => void;
  onclose?: (event: { code: number; reason: string }) => void;
  send(text: string) {
    this.sent.push(JSON.parse(text));
  }
  open() {
    this.readyState = 1;
    this.onopen?.();
  }
  say(message: object) {
    this.onmessage?.({ data: JSON.stringify(message) });
  }
  close(code = 1000, reason = "") {
    // A closed socket stays closed, so `onclose` runs at most once even if the link closes it
    // again afterwards.
    if (this.readyState === 3) return;
    this.readyState = 3;
    this.onclose?.({ code, reason });
  }
  commands() {
    // Leaves out the other messages on the socket, such as `authenticate` and `ack`.
    return this.sent.filter(({ type }) => type === "command") as { request_id: string; kind: string }[];
  }
}

/** A page whose clock only moves when it is told to. */
function fakePage() {
  let time = 0;
  let timers: { at: number; every?: number; run(): void }[] = [];
  const sockets: FakeSocket[] = [];
  const listeners = { visibility: () => {}, blur: () => {} };
  const start = (timer: (typeof timers)[number]) => {
    timers.push(timer);
    return () => {
      timers = timers.filter((other) => other !== timer);
    };
  };
  const page = {
    hidden: false,
    sockets,
    listeners,
    get socket() {
      // The newest socket. A test that still needs an older one has to keep it before the link
      // reconnects.
      return sockets[sockets.length - 1];
    },
    pass(ms: number) {
      const end = time + ms;
      for (;;) {
        // Looks for the earliest due timer anew on each turn, because a callback may add or cancel
        // timers. With an interval of 100, `pass(250)` runs it at 100 and 200 and leaves the clock
        // at 250.
        const due = timers.filter(({ at }) => at <= end).sort((a, b) => a.at - b.at)[0];
        if (!due) break;
        time = due.at;
        if (due.every) due.at += due.every;
        else timers = timers.filter((other) => other !== due);
        due.run();
      }
      time = end;
    },
  };
  const platform: LinkPlatform = {
    now: () => time,
    after: (ms, run) => start({ at: time + ms, run }),
    every: (ms, run) => start({ at: time + ms, every: ms, run }),
    openSocket: () => {
      const socket = new FakeSocket();
      sockets.push(socket);
      return socket as unknown as WebSocket;
    },
    isHidden: () => page.hidden,
    onVisibility: (changed) => {
      // Holds one listener, which a test calls itself to play the browser's event.
      listeners.visibility = changed;
      return () => {};
    },
    onBlur: (left) => {
      listeners.blur = left;
      return () => {};
    },
  };
  return { page, platform };
}

const versions = { protocol_version: PROTOCOL_VERSION, content_version: CONTENT_VERSION };
/**
 * What the server remembers: `receipts` goes out in the common answer to requests, `outcomes`
 * answers the lookup of a single command. `broken` makes requests fail.
 */
let receipts: CommandResult[];
let outcomes: Record<string, CommandResult>;
let broken: boolean;
const events = { results: [] as CommandResult[], statuses: [] as string[], snapshots: 0 };
let world: ReturnType<typeof fakePage>;
let model: LinkModel;
let link: WorldLink;
let seq: number;

const settle = async () => {
  // Lets chains of awaited promises run on while the page's clock stands still.
  for (let turn = 0; turn < 100; turn++) await Promise.resolve();
};
/**
 * `seq` goes up even when `more` sets its own `snapshot_seq`.
 */
const snapshot = (more: Partial<Snapshot> = {}) => ({ ...plainSnapshot(), snapshot_seq: ++seq, ...more });
const arrive = (more: Partial<Snapshot> = {}) => {
  world.page.socket.say(snapshot(more));
  // Runs timers that are due right now, without moving the clock.
  world.page.pass(0);
};
const answer = (request_id: string): CommandResult => ({
  v: 1,
  type: "command_result",
  request_id,
  status: "ok",
});

async function connect() {
  // The link makes requests before it opens a socket, so their promises have to run first.
  await settle();
  world.page.socket.open();
  arrive();
}

beforeEach(async () => {
  receipts = [];
  outcomes = {};
  broken = false;
  seq = 0;
  Object.assign(events, { results: [], statuses: [], snapshots: 0 });
  useEndpoints(["https://a", "https://b"]);
  vi.stubGlobal("window", new EventTarget());
  vi.stubGlobal("fetch", async (url: string) => {
    if (broken) throw new TypeError("offline");
    const command = /\/v1\/commands\/(.+)/.exec(url)?.[1];
    // An unset outcome vanishes in the JSON, so the lookup then answers `{}`. Any other path gets
    // the same body, whichever request it is.
    const body = command
      ? { result: outcomes[command] }
      : { ...versions, receipts, unchanged: true, ticket: "0".repeat(64) };
    return new Response(JSON.stringify(body));
  });
  world = fakePage();
  model = {
    snapshot: null,
    receivedAt: 0,
    paused: true,
    direction: { x: 0, y: 0 },
    sequence: 0,
    connection: 0,
    sendInput: () => 0,
  };
  link = createLink(
    model,
    {
      onStatus: (status, message = "") => events.statuses.push(message ? `${status}: ${message}` : status),
      onSnapshot: () => events.snapshots++,
      onSignal: () => {},
      onCommandResult: (result) => events.results.push(result),
    },
    world.platform,
  );
  await connect();
});
afterEach(() => {
  link.close();
  vi.unstubAllGlobals();
});

describe("the session", () => {
  test("authenticates, takes each snapshot once and numbers its input", () => {
    const { socket } = world.page;
    expect(socket.sent[0]).toMatchObject({ type: "authenticate", ...versions });
    // Number 1 already came with `connect`, so it isn't acknowledged again.
    socket.say({ ...plainSnapshot(), snapshot_seq: 1 });
    expect(socket.sent.filter(({ type }) => type === "ack")).toHaveLength(1);
    // The same number in another room epoch is a new snapshot, which makes two in all.
    arrive({ room_epoch: 9, snapshot_seq: 1 });
    expect([events.snapshots, model.paused]).toEqual([2, false]);
    expect([model.sendInput(1, 0), model.sendInput(0, 0)]).toEqual([1, 2]);
    model.paused = true;
    // While paused nothing is numbered: the result is 0 and the sequence stays at 2.
    expect([model.sendInput(1, 0), model.sequence]).toEqual([0, 2]);
  });

  test("knows the server's time, also on a device whose own clock is wrong", () => {
    const { game } = plainSnapshot();
    arrive({ game: { ...game, now: Date.now() + 600_000 } });
    // The server is 600 seconds ahead; ten seconds of slack cover the real time that passes during
    // the test.
    expect(serverClock() - Date.now()).toBeGreaterThan(590_000);
  });

  test("comes back by itself, ever more slowly, and at the next address when one never answered", async () => {
    broken = true;
    world.page.socket.close(1006);
    // An address whose connection had worked is kept when that connection breaks.
    expect(API_ENDPOINT_LIST.active).toBe(0);
    // Pairs of a wait and the number of the attempt that follows it. The wait doubles from 500 ms
    // and stops growing at 10,000; one millisecond before its end the attempt must not show yet.
    for (const [wait, attempts] of [
      [500, 1],
      [1000, 2],
      [2000, 3],
      [4000, 4],
      [8000, 5],
      [10_000, 6],
    ]) {
      world.page.pass(wait - 1);
      await settle();
      expect(events.statuses.filter((status) => status === "reconnecting")).toHaveLength(attempts - 1);
      world.page.pass(1);
      await settle();
    }
    broken = false;
    world.page.pass(10_000);
    await settle();
    // This socket closes before it was ever opened, after which the second address is the active
    // one.
    world.page.socket.close(1006);
    expect(API_ENDPOINT_LIST.active).toBe(1);
  });

  test.each([["another window", "Your session ended or another window took over. Sign in again."]])(
    "is over when %s took it",
    (reason, message) => {
      world.page.socket.close(4001, reason);
      expect(events.statuses.at(-1)).toBe(`signed_out: ${message}`);
      // A minute is longer than the longest wait between attempts, so a link that still tried
      // would have opened a second socket.
      world.page.pass(60_000);
      expect(world.page.sockets).toHaveLength(1);
    },
  );

  test("gives up a silent socket, but not after the machine slept", async () => {
    const { socket } = world.page;
    // Eleven seconds without a message are still allowed; the 4,000 ms below make it fifteen,
    // which is too long.
    world.page.pass(11_000);
    expect(socket.readyState).toBe(1);
    // The line is dead: nobody answers the close either.
    socket.close = () => {
      // Stays at closing and never calls `onclose`, so the link has to reconnect without waiting
      // for that event.
      socket.readyState = 2;
    };
    world.page.pass(4000);
    expect([socket.readyState, events.statuses.at(-1)?.split(":")[0]]).toEqual([2, "reconnecting"]);
    await connect();
    expect([world.page.sockets.length, events.statuses.at(-1)]).toEqual([2, "connected"]);
  });

  test("a late failure of an old attempt leaves the new one alone", async () => {
    let failLate = (_: Error) => {};
    const answers = globalThis.fetch;
    // Requests hang from here on, and `failLate` keeps the means to fail the latest one.
    vi.stubGlobal("fetch", () => new Promise((_, reject) => (failLate = reject)));
    world.page.hidden = true;
    world.page.listeners.visibility();
    world.page.hidden = false;
    world.page.listeners.visibility();
    await settle();
    const fail = failLate;
    vi.stubGlobal("fetch", answers);
    // Starts a new attempt with working requests while the old one still hangs.
    world.page.listeners.visibility();
    await connect();
    fail(new TypeError("too late"));
    await settle();
    expect([model.paused, events.statuses.at(-1)]).toEqual([false, "connected"]);
  });
});

describe("commands", () => {
  test("go one at a time, stops first, and not beyond eight", () => {
    const { socket } = world.page;
    const sent = Array.from({ length: 10 }, () => link.command("SIGNAL", {}));
    // One goes out at once and eight wait, so the tenth is refused. A stop is taken all the same,
    // and goes out before the eight.
    expect(sent).toEqual([...Array(9).fill(true), false]);
    expect(link.command("INTERACT_STOP", {})).toBe(true);
    socket.say(answer(socket.commands()[0].request_id));
    expect(socket.commands().map(({ kind }) => kind)).toEqual(["SIGNAL", "INTERACT_STOP"]);
    // The same answer a second time must not give a second result.
    socket.say(answer(socket.commands()[0].request_id));
    expect(events.results).toHaveLength(1);
  });

  // `sent` is the number of commands out after the first answer. For the bed the second use is
  // accepted but not sent; for the mirror both go out.
  test.each([
    ["that use the same thing again go out only after the answer", "bed", 1],
    ["that turn a mirror on count each time", "pav:p:round:m1", 2],
  ])("%s", (_, target_id, sent) => {
    const { socket } = world.page;
    const use = () => link.command("INTERACT_START", { target_id });
    expect([use(), use()]).toEqual([true, true]);
    socket.say(answer(socket.commands()[0].request_id));
    expect(socket.commands()).toHaveLength(sent);
    // Answers the last command sent, for the bed a second time, so nothing is under way when the
    // next use follows.
    socket.say(answer(socket.commands()[sent - 1].request_id));
    use();
    expect(socket.commands()).toHaveLength(sent + 1);
  });

  test("and steps tell whether the player is at work, whatever the server knows of it", () => {
    const start = () => link.command("INTERACT_START", { target_id: "construct:a" });
    const workAfter = (...acts: (() => unknown)[]) => {
      for (const act of acts) act();
      return model.atWork;
    };
    // The rows build on each other: the second begins with the work of the first. Standing still
    // or starting another thing keeps `atWork`, while a step or a stop clears it. The server
    // answers none of these commands.
    expect([
      workAfter(start, () => model.sendInput(0, 0)),
      workAfter(() => link.command("INTERACT_START", { target_id: "mailbox:b" })),
      workAfter(start, () => model.sendInput(0, 1)),
      workAfter(start, () => link.command("INTERACT_STOP", {})),
    ]).toEqual(["construct:a", "construct:a", undefined, undefined]);
  });

  test("without an answer are sent again four times, and then looked up", async () => {
    const { socket } = world.page;
    link.command("BUILD_PLACE", {});
    const [{ request_id }] = socket.commands();
    for (let tick = 0; tick < 6; tick++) {
      world.page.pass(2500);
      // Snapshots keep the link from giving up the socket as silent, since six waits of 2,500 ms
      // come to fifteen seconds.
      arrive();
    }
    await settle();
    // The first sending and four repeats, all under one id, which marks them as the same command.
    expect(socket.commands().map((command) => command.request_id)).toEqual(Array(5).fill(request_id));
    // `outcomes` holds nothing for this id, so the lookup doesn't tell how it went and the command
    // ends as an error.
    expect(events.results).toMatchObject([{ request_id, status: "error", code: "SERVER_BUSY" }]);
  });

  test("survive a new connection: from the receipt, or sent again to the new room", async () => {
    link.command("BUILD_PLACE", {});
    link.command("PLOT_CLAIM", {});
    link.command("AUTOPILOT_STOP", {});
    // Only BUILD_PLACE has been sent when the connection breaks. It is kept without a result, as
    // its outcome is still open; what waited behind it isn't sent later.
    const [{ request_id }] = world.page.socket.commands();
    world.page.socket.close(1006);
    expect(events.results).toMatchObject([
      { request_id: "", message: "Connection interrupted. Please try again." },
    ]);
    world.page.pass(500);
    await connect();
    // `receipts` is still empty, so the command goes out again under its old id.
    expect(world.page.socket.commands()).toMatchObject([{ request_id, kind: "BUILD_PLACE" }]);
    // A null entry in front must not keep the link from finding the receipt behind it.
    receipts = [null as never, { ...answer(request_id), data: null as never }];
    world.page.socket.close(1006);
    // 500 ms is enough again, because the good connection in between set the wait back to its
    // start.
    world.page.pass(500);
    await connect();
    expect(world.page.socket.commands()).toEqual([]);
    expect(events.results.at(-1)).toMatchObject({ request_id, status: answer(request_id).status });
  });

  test("end when the page is hidden", () => {
    link.command("BUILD_PLACE", {});
    link.command("PLOT_CLAIM", {});
    world.page.hidden = true;
    world.page.listeners.visibility();
    // Both the command already sent and the one still waiting are ended.
    expect(events.results.map(({ message }) => message)).toEqual(
      Array(2).fill("Paused while window was hidden."),
    );
    expect(link.busy).toBe(false);
  });

  test("a refused room fails them, a refused step does not", () => {
    link.command("BUILD_PLACE", {});
    const stale = (message?: string) => world.page.socket.say({ type: "error", code: "STALE_ROOM", message });
    stale("Stale input frame ignored; wait for current location.");
    // With this text the link pauses but keeps the command; the same code without it fails the
    // command.
    expect([events.results.length, model.paused]).toEqual([0, true]);
    stale();
    expect(events.results).toMatchObject([{ code: "STALE_ROOM" }]);
  });
});

test("a lone captain sails in three steps", () => {
  const { game } = plainSnapshot();
  const { you } = game;
  // Makes the player the lone, connected captain of each flotilla with the tutorial done, as
  // `createSailingFlow` demands before it starts.
  const crew = (more: object = {}) => ({
    game: {
      ...game,
      you: { ...you, tutorial: { ...you.tutorial, complete: true } },
      flotillas: game.flotillas.map((flotilla) => ({
        ...flotilla,
        captainId: you.id,
        members: [{ ...flotilla.members[0], accountId: you.id, connected: true }],
        ...more,
      })),
    },
  });
  arrive(crew());
  const { socket } = world.page;
  const finish = () => socket.say(answer(socket.commands().at(-1)?.request_id ?? ""));
  expect(link.sail("OCEAN")).toBe(true);
  // Another command is refused while the voyage is on.
  expect(link.command("PLOT_CLAIM", {})).toBe(false);
  finish();
  const proposal = {
    intent: "TRANSFER",
    id: you.id,
    destination: "OCEAN",
    expiresAt: game.now + 9999,
    ready: [],
  };
  // Each step needs both the answer to the last command and a snapshot that shows its effect;
  // without either, the next command isn't sent.
  arrive(crew({ proposal }));
  finish();
  arrive(crew({ proposal: { ...proposal, ready: [you.id] } }));
  expect(socket.commands().map(({ kind }) => kind)).toEqual([
    "DESTINATION_PROPOSE",
    "DESTINATION_READY",
    "ROOM_TRANSFER",
  ]);
  finish();
  expect(link.travelling).toBe(false);
});
