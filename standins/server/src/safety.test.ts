/*
 * Starts a real server over a fresh state folder before each test, then drives it from outside
 * through visitors, raw bytes on a socket, and requests with a chosen local address and headers.
 * The server runs in the test's own process, so a test can fake its clocks, silence its complaints
 * or make one of its methods fail. What must outlast a stop is read from the files in the state
 * folder, and what concerns the running world is read from later snapshots of another player. Some
 * tests close the server and start another in its place; they have to assign it to the shared
 * variable, since the visitors and the clean-up both go by that.
 */
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { request } from "node:http";
import { connect } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { DEFAULT_CHARACTER_ID } from "@brindova/content/characters";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { WebSocket } from "ws";
import { type RunningServer, startServer } from "./serve";
import { Store } from "./store";
import { SUBJECTS } from "./subjects";
import { GUILD_START } from "./subjects/guilds/start";
import { PASSWORD, until, Visitor } from "./testing/visitor";
import { offersOf } from "./world/offers";
import { World } from "./world/World";

/** Each of these once ended the server, or let one player spoil the game of others. */

let server: RunningServer;
/**
 * Belongs to one test alone: world.json and mail.txt appear here, and the served pages lie in a
 * folder inside it, so removing this one clears everything.
 */
let stateFolder: string;
let pages: string;
/**
 * The address is asked for at each use and not copied, because a restarted server can have another
 * port.
 */
const newVisitor = () => new Visitor(() => server.url);

beforeEach(async () => {
  stateFolder = mkdtempSync(join(tmpdir(), "brindova-"));
  pages = join(stateFolder, "pages");
  mkdirSync(pages);
  // The byte at offset n is the digit n % 10, so the right answer to a range can be worked out:
  // offsets 3 to 5 hold "345".
  writeFileSync(join(pages, "sound.mp3"), Buffer.alloc(4_000_000, "0123456789"));
  // Port 0 lets the system choose a free one, so runs side by side don't collide.
  server = await startServer({ port: 0, pages, stateFolder });
});
afterEach(async () => {
  // First of all, so that the server closes with the real clocks and console. The folder goes
  // last, because closing still writes the world into it.
  vi.restoreAllMocks();
  await server.close();
  rmSync(stateFolder, { recursive: true });
});

/** Sends these very bytes, and ends when the server has answered or hung up. */
function sendRaw(...parts: (string | Buffer)[]): Promise<string> {
  // Resolves with the three digits of the status, or with "hung up" if the connection closes
  // first. Later parts wait their turn: one goes out for each piece of data that comes in, and the
  // promise settles when data comes and no part is left.
  return new Promise((done) => {
    const socket = connect(Number(new URL(server.url).port), "127.0.0.1");
    const [first, ...rest] = parts;
    socket.write(first);
    // Without a listener, a reset connection would throw in the test process. Nothing needs doing
    // here, because "close" follows and settles the promise.
    socket.on("error", () => {});
    socket.on("close", () => done("hung up"));
    // In an answer that begins "HTTP/1.1 404", the status stands at characters 9 to 11, behind the
    // nine of "HTTP/1.1 ".
    socket.on("data", (data) => {
      const next = rest.shift();
      if (next) socket.write(next);
      else done(String(data).slice(9, 12));
    });
  });
}

/** From another address of this machine, or with headers that `fetch` keeps to itself. */
function sendFrom(
  localAddress: string,
  path: string,
  body: object,
  headers = {},
): Promise<number | undefined> {
  return new Promise((done, fail) => {
    const options = {
      method: "POST",
      localAddress,
      headers: { "Content-Type": "application/json", ...headers },
    };
    request(server.url + path, options, (answer) => {
      // Only the status is wanted, but a body that nobody reads would keep the connection
      // occupied.
      answer.resume();
      done(answer.statusCode);
    })
      .on("error", fail)
      .end(JSON.stringify(body));
  });
}

const UPGRADE = [
  "GET /v1/world HTTP/1.1",
  ...["Host: x", "Connection: Upgrade", "Upgrade: websocket", "Sec-WebSocket-Version: 13"],
  "Sec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\n\r\n",
].join("\r\n");

test("nothing that a stranger sends ends the game of the others", async () => {
  const mara = await newVisitor().enter("mara");
  for (const path of [
    "/%00",
    "/%ff",
    `/${"a".repeat(300)}`,
    "/..%5c..%5cpackage.json",
    "/%2e%2e/world.json",
  ]) {
    // Written by hand because `fetch` tidies an address before sending it: `/%2e%2e/world.json`
    // would leave as `/world.json` and test nothing.
    expect(await sendRaw(`GET ${path} HTTP/1.1\r\nHost: x\r\n\r\n`), path).toBe("404");
  }
  // The second part leaves only after the server has answered the handshake, so it is read as
  // WebSocket data and not as HTTP. The result isn't compared, since what counts is that the world
  // goes on afterwards.
  await sendRaw(UPGRADE, Buffer.from("f18000000000", "hex"));
  const chatterer = new WebSocket(`${server.url.replace("http", "ws")}/v1/world`);
  // 70,000 characters are more than the 65,536 bytes that the server's sockets take in one
  // message, so it ends the connection. The empty error listener keeps that from throwing here.
  chatterer.on("open", () => chatterer.send("x".repeat(70_000))).on("error", () => {});
  await until(() => chatterer.readyState === WebSocket.CLOSED);
  // Taken after all the mischief, so a higher number can only come from a world that still ticks
  // and still sends.
  const seen = mara.now.snapshot_seq;
  await until(() => mara.now.snapshot_seq > seen);
});

test("a player whose things have a fault cannot come in, and the others play on", async () => {
  const mara = await newVisitor().enter("mara");
  const log = vi.spyOn(console, "error").mockImplementation(() => {});
  // Fails for the next one who enters and then gives way to the real method. Mara is already in,
  // so it hits tom, and his second attempt at the end can succeed.
  vi.spyOn(World.prototype, "enter").mockImplementationOnce(() => {
    throw new TypeError("nobody thought of this");
  });
  const tom = newVisitor();
  // Not awaited, since this entry is the one that fails. The closed connection is the sign to go
  // on.
  void tom.enter("tom");
  await until(() => tom.closed !== undefined);
  expect(log).toHaveBeenCalled();
  const seen = mara.now.snapshot_seq;
  await until(() => mara.now.snapshot_seq > seen);
  await tom.connect();
});

test("files go out in parts, with the pages' policy, and a broken-off download leaves nothing open", async () => {
  // Counts the descriptors of this process, which the server shares. Elsewhere than on Linux it
  // gives 0 both times, so the comparison below holds without testing anything.
  const openFiles = () => (process.platform === "linux" ? readdirSync("/proc/self/fd").length : 0);
  const before = openFiles();
  // `fetch` resolves once the headers are there, so each download is cut off while its body may
  // still be on the way. If each left its file open, 40 would remain, well above the 20 allowed
  // below for whatever else is open.
  const isBrokenOff = Array.from({ length: 40 }, async () => {
    const ending = new AbortController();
    await fetch(`${server.url}/sound.mp3`, { signal: ending.signal });
    ending.abort();
  });
  await Promise.all(isBrokenOff);
  await until(() => openFiles() < before + 20);

  // The file has 4,000,000 bytes, so its last offset is 3,999,999. From 3,999,998 on there are two
  // bytes, "89", the same that a suffix of two asks for, and 4,000,000 is the first offset past
  // the end, hence 416.
  const parts: [range: string, status: number, text: string][] = [
    ["bytes=3-5", 206, "345"],
    ["bytes=3999998-", 206, "89"],
    ["bytes=-2", 206, "89"],
    ["bytes=4000000-", 416, ""],
  ];
  for (const [Range, status, text] of parts) {
    const answer = await fetch(`${server.url}/sound.mp3`, { headers: { Range } });
    expect([answer.status, await answer.text()], Range).toEqual([status, text]);
    expect(answer.headers.get("content-security-policy")).toContain("default-src 'self'; ");
    expect(answer.headers.get("x-content-type-options")).toBe("nosniff");
  }
});

test("a file is sent again only when it has changed", async () => {
  const path = join(pages, "engine.bin");
  // The query is no part of the file's name: engine.bin has to be found in spite of it.
  const ask = (headers = {}) => fetch(`${server.url}/engine.bin?build=1`, { headers });
  writeFileSync(path, "first");
  const tag = (await ask()).headers.get("etag") ?? "";
  expect((await ask({ "If-None-Match": tag })).status).toBe(304);
  // `If-Range` asks for the part only while the tag still fits. With "first" on disk, bytes 0 to 1
  // are "fi"; after the change the whole "second" must come, or a client would join halves of two
  // different files.
  const later = { Range: "bytes=0-1", "If-Range": tag };
  expect(await (await ask(later)).text()).toBe("fi");
  writeFileSync(path, "second");
  expect(await (await ask({ "If-None-Match": tag })).text()).toBe("second");
  expect(await (await ask(later)).text()).toBe("second");
});

test("a script comes packed, anew after a change, and whole to whoever can't unpack it", async () => {
  const script = `say(${"1234567890".repeat(1000)})`;
  // Both rounds write to the same path, so a packed copy remembered from the first would show up
  // as a missing semicolon in the second.
  for (const text of [script, `${script};`]) {
    writeFileSync(join(pages, "engine.js"), text);
    const packed = await fetch(`${server.url}/engine.js`);
    // The length is that of the packed bytes, while `text()` gives them unpacked. Ten thousand
    // repeating digits shrink to far less than 200 bytes.
    expect(Number(packed.headers.get("content-length"))).toBeLessThan(200);
    expect(await packed.text()).toBe(text);
    const again = { "If-None-Match": packed.headers.get("etag") ?? "" };
    expect((await fetch(`${server.url}/engine.js`, { headers: again })).status).toBe(304);
    // "identity" accepts no packing. The script is plain ASCII, so its length in characters is
    // also its length in bytes.
    const whole = await fetch(`${server.url}/engine.js`, { headers: { "Accept-Encoding": "identity" } });
    expect(Number(whole.headers.get("content-length"))).toBe(text.length);
  }
});

test("an account is never confirmed and lost", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  const account = { username: "mara", password: PASSWORD };
  // As good as a full disk: nothing can be written there.
  mkdirSync(join(stateFolder, "world.json.new"));
  // The failed sign-up must leave nothing in memory either. Signing in is therefore refused, and
  // the same name can be taken further down, once saving works again.
  expect((await newVisitor().call("POST", "/v1/auth/register", account)).status).toBe(500);
  expect((await newVisitor().call("POST", "/v1/auth/login", account)).status).toBe(403);
  expect(console.error).toHaveBeenCalledWith(expect.stringContaining("can't be saved"));
  rmSync(join(stateFolder, "world.json.new"), { recursive: true });
  expect((await newVisitor().call("POST", "/v1/auth/register", account)).status).toBe(200);
  // Read while the server is still running: the account has to be on disk by the time of the
  // answer, not only after an orderly close.
  expect(readFileSync(join(stateFolder, "world.json"), "utf8")).toContain("mara");
});

test("what a player ends stays ended, however soon the server stops", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  const wanted = { username: "mara", password: PASSWORD, email: "m@x.example" };
  const mara = newVisitor();
  await mara.call("POST", "/v1/auth/register", wanted);
  const rogue = await newVisitor().enter("rogue");
  const signIn = async () => {
    const thief = newVisitor();
    await thief.call("POST", "/v1/auth/login", { username: "mara", password: PASSWORD });
    return thief;
  };
  /** What a new start would find. */
  const kept = () => {
    // A second store reads the folder afresh, so this shows what has been saved and not what the
    // running server remembers. For an erased account the id is undefined, which matches no
    // session and no player.
    const { accounts, sessions, world } = new Store(stateFolder).state;
    const account = accounts.find(({ username }) => username === "mara");
    const own = sessions.filter(({ accountId }) => accountId === account?.id);
    return { account, sessions: own.length, blocked: world.players[account?.id ?? ""]?.blocked };
  };
  // With the one from signing up, mara now has three sessions: her own, the thief's and the
  // other's.
  const [thief, other] = [await signIn(), await signIn()];
  expect((await mara.call("POST", "/v1/blocks", { account_id: rogue.now.you_id })).status).toBe(200);
  expect(kept()).toMatchObject({ sessions: 3, blocked: [rogue.now.you_id] });

  // As good as a full disk.
  const obstacle = join(stateFolder, "world.json.new");
  mkdirSync(obstacle);
  // The session ends at once, though the end can't be saved, so the next call gets 401. The second
  // round shows that logging out again still reports the failure, instead of passing over a
  // session that would come back with a new start.
  for (const _ of ["once", "again"]) {
    expect((await other.call("POST", "/v1/auth/logout", {})).status).toBe(500);
    expect((await other.call("GET", "/v1/bootstrap")).status).toBe(401);
  }
  const erase = (password: string) => mara.call("DELETE", "/v1/account", { password });
  // The other way round from logging out: an erasure that can't be saved doesn't happen, and mara
  // can go on using her account.
  expect((await erase(PASSWORD)).status).toBe(500);
  expect((await mara.call("GET", "/v1/bootstrap")).status).toBe(200);
  rmSync(obstacle, { recursive: true });
  // The repeated logout now reaches the disk, and of the three sessions mara's and the thief's are
  // left.
  expect((await other.call("POST", "/v1/auth/logout", {})).status).toBe(200);
  expect(kept().sessions).toBe(2);

  await newVisitor().call("POST", "/v1/auth/recover/request", { identifier: "mara" });
  const token = /token=(\w+)/.exec(readFileSync(join(stateFolder, "mail.txt"), "utf8"))?.[1];
  const password = "another long password";
  expect((await mara.call("POST", "/v1/auth/recover", { token, password })).status).toBe(200);
  // Recovery ends the sessions from before it. At most the one with which mara goes on may remain,
  // and she needs that for the erasure below.
  expect(kept().sessions).toBeLessThan(2);
  expect((await thief.call("GET", "/v1/bootstrap")).status).toBe(401);
  expect((await erase(password)).status).toBe(200);
  expect(kept().account).toBeUndefined();
});

test("a second server leaves the world to the first, and tells where it is", async () => {
  // Also when it has another folder for what doesn't last.
  vi.stubEnv("TMPDIR", pages);
  // The refusal has to name the first server's play page, so that whoever started the second knows
  // where to go.
  await expect(startServer({ port: 0, stateFolder })).rejects.toThrow(`${server.url}/play/`);
  vi.unstubAllEnvs();
  // Closing lets go of the folder, so a new server can hold it. It takes the place of the old one,
  // or the clean-up would leave it running.
  await server.close();
  server = await startServer({ port: 0, stateFolder });
});

// All three are valid JSON and yet no world that can be loaded: no object at all, another version,
// and the right version with nothing in it. Starting afresh over them would destroy what somebody
// may want back.
test.each(["null", '{"version":2,"accounts":[]}', '{"version":1'])(
  "a saved world that reads %s is left as it is",
  async (text) => {
    // A folder of its own, because the running server holds `stateFolder` and the start would fail
    // for that reason instead.
    const folder = join(stateFolder, "other");
    mkdirSync(folder);
    writeFileSync(join(folder, "world.json"), text);
    await expect(startServer({ port: 0, stateFolder: folder })).rejects.toThrow(
      "move it away to start anew.",
    );
    expect(readFileSync(join(folder, "world.json"), "utf8")).toBe(text);
  },
);

test("nobody is told to give up a world that only the system keeps closed", async () => {
  const folder = join(stateFolder, "other");
  // A folder under the file's name makes reading fail with EISDIR. That error has to come through
  // as it is: advice to move the world away would be wrong for a file that just can't be read.
  mkdirSync(join(folder, "world.json"), { recursive: true });
  await expect(startServer({ port: 0, stateFolder: folder })).rejects.toThrow("EISDIR");
});

test("a busy port leads to the next free one", async () => {
  const port = Number(new URL(server.url).port);
  // No state folder is given, so only the port is in dispute. If the first server has 40000, this
  // one tries 40001 and so on, up to 50 further.
  const other = await startServer({ port });
  expect(Number(new URL(other.url).port)).toBeGreaterThan(port);
  await other.close();
});

test("an ended session obeys nothing, and a recovery ends all", async () => {
  const mara = newVisitor();
  await mara.call("POST", "/v1/auth/register", {
    username: "mara",
    password: PASSWORD,
    email: "m@x.example",
  });
  await mara.connect();
  const elsewhere = newVisitor();
  await elsewhere.call("POST", "/v1/auth/login", { username: "mara", password: PASSWORD });
  await elsewhere.call("POST", "/v1/auth/logout", {});
  // Logging out ends one session and not the account's others, so mara's connection stays open.
  expect(mara.closed).toBeUndefined();
  await newVisitor().call("POST", "/v1/auth/recover/request", { identifier: "mara" });
  const token = /token=(\w+)/.exec(readFileSync(join(stateFolder, "mail.txt"), "utf8"))?.[1];
  // This visitor has logged out, so the token alone proves the right to recover. It also brings a
  // new session, with which the visitor connects below.
  await elsewhere.call("POST", "/v1/auth/recover", { token, password: "another long password" });
  // The recovery reaches connections that are already open, not only the next call that shows an
  // old cookie.
  await until(() => mara.closed === "Your session ended.");
  expect((await mara.call("GET", "/v1/bootstrap")).status).toBe(401);
  await elsewhere.connect();
  await elsewhere.call("DELETE", "/v1/account", { password: "another long password" });
  await until(() => elsewhere.closed === "Your session ended.");
});

test("a guildmaster who deletes the account leaves the guild to the others", async () => {
  // Closed first, since two servers can't hold one folder. The new one has a further subject, on
  // which the guild in this test depends.
  await server.close();
  server = await startServer({ port: 0, stateFolder, subjects: [...SUBJECTS, GUILD_START] });
  const [mara, tom] = [await newVisitor().enter("mara"), await newVisitor().enter("tom")];
  expect((await mara.call("DELETE", "/v1/account", { password: PASSWORD })).status).toBe(200);
  // Searches the whole saved text, so the id may not linger in the guild or anywhere else outside
  // the list of accounts.
  expect(readFileSync(join(stateFolder, "world.json"), "utf8")).not.toContain(mara.now.you_id);
  const { status, body } = await tom.call("GET", "/v1/guilds/directory");
  expect([status, body.guilds]).toMatchObject([200, [{ memberCount: 1 }]]);
  expect((await tom.call("GET", "/v1/guilds/mine")).body).toMatchObject({
    membership: { role: "guildmaster" },
  });
});

test("only the game's own pages change something", async () => {
  const account = { username: "mara", password: PASSWORD };
  const from = (origin: string, host = new URL(server.url).host) =>
    sendFrom("127.0.0.1", "/v1/auth/register", account, { origin, host });
  // Another port on the same machine is another origin. The "null" that follows is what browsers
  // send for pages without an origin of their own, such as sandboxed frames.
  expect(await from("http://127.0.0.1:1")).toBe(403);
  expect(await from("null")).toBe(403);
  // Anybody's name may lead to this machine.
  expect(await from("http://rogue.example", "rogue.example")).toBe(403);
  // The same account as in the refused calls. Success shows that none of them registered it on the
  // way to its 403.
  expect(await from(server.url)).toBe(200);
});

test("strangers are told nothing of the players", async () => {
  // The keys read like "GET /v1/bootstrap". Taking them from the subjects puts a new route to the
  // test without a change here, and one that answers strangers makes the list below differ.
  const calls = [...offersOf(SUBJECTS).routes.keys()].map((route) => route.split(" "));
  const answered: string[] = [];
  for (const [method, path] of calls) {
    // A new visitor each time, so no cookie from an earlier call helps. GET goes without a body
    // because `fetch` refuses to send one with it.
    const { status } = await newVisitor().call(method, path, method === "GET" ? undefined : {});
    if (status === 200) answered.push(path);
  }
  // How the land lies is the same for everybody.
  expect(answered).toEqual(["/v1/auth/logout", "/v1/world/terrain-patches", "/v1/world/tuning"]);
});

test("wrong passwords are braked, and right ones are not", async () => {
  await newVisitor().call("POST", "/v1/auth/register", { username: "mara", password: PASSWORD });
  const signIn = async (password: string) =>
    (await newVisitor().call("POST", "/v1/auth/login", { username: "Mara", password })).status;
  // Fifteen are more than the ten wrong tries allowed below, so right passwords can't be using up
  // the same allowance. "Mara" also has to find the account "mara".
  for (let tries = 0; tries < 15; tries++) expect(await signIn(PASSWORD)).toBe(200);
  // Sent together, so a try must count before its password has been checked; otherwise all fifteen
  // could slip through. Exactly ten are told that the password is wrong.
  const answers = await Promise.all(Array.from({ length: 15 }, () => signIn("not her password")));
  expect(answers.filter((status) => status === 403)).toHaveLength(10);
  // From the same address even the right password is now turned away, so going on guessing would
  // not reveal it.
  expect(await signIn(PASSWORD)).toBe(429);
  // Whoever guesses somewhere else locks nobody out. Only Linux has more than one address without being asked.
  if (process.platform !== "linux") return;
  expect(await sendFrom("127.0.0.2", "/v1/auth/login", { username: "mara", password: PASSWORD })).toBe(200);
});

test("another server in front tells who is calling, so nobody locks out the others", async () => {
  await newVisitor().call("POST", "/v1/auth/register", { username: "mara", password: PASSWORD });
  const signIn = (password: string, caller: string) =>
    sendFrom("127.0.0.1", "/v1/auth/login", { username: "mara", password }, { "X-Forwarded-For": caller });
  const guess = async () => {
    // The first address changes with each try and the last stays the same. Twelve tries exceed the
    // ten allowed, but only if they are counted for one caller.
    for (let tries = 0; tries < 12; tries++) await signIn("not her password", `10.0.0.${tries}, 203.0.113.7`);
  };
  await guess();
  expect(await signIn(PASSWORD, "198.51.100.1"), "a header that nobody vouches for").toBe(429);
  await server.close();
  // With `address` set, the caller is the last one in the header, the one that the server in front
  // has added. Mara's account comes back from the state folder.
  server = await startServer({ port: 0, stateFolder, address: "https://play.example" });
  await guess();
  // The last address is that of the guesser, so the unused one before it doesn't help. Standing
  // alone, that same address gets in.
  expect(await signIn(PASSWORD, "198.51.100.1, 203.0.113.7")).toBe(429);
  expect(await signIn(PASSWORD, "198.51.100.1")).toBe(200);
});

test("recovery codes can't be guessed, and whoever gets the mails comes in all the same", async () => {
  const email = "m@x.example";
  await newVisitor().call("POST", "/v1/auth/register", { username: "mara", password: PASSWORD, email });
  const ask = (identifier: string, from = "127.0.0.1") =>
    sendFrom(from, "/v1/auth/recover/request", { identifier });
  const elsewhere = process.platform === "linux" ? "127.0.0.2" : "127.0.0.1";
  // Asks one after the other for the name, another way to say it, the name in capitals, and the
  // name again, the last two from another address where there is one. The fourth is refused only
  // if all of them count for one player.
  const answersFor = async (name: string, other: string) => [
    await ask(name),
    await ask(other),
    await ask(name.toUpperCase(), elsewhere),
    await ask(name, elsewhere),
  ];
  expect(await answersFor("mara", email)).toEqual([200, 200, 200, 429]);
  // An unknown name gets the very same answers, so they don't tell whether there is such a player.
  expect(await answersFor("nobody", "Nobody")).toEqual([200, 200, 200, 429]);
  // 101 rounds of 100 make 10,100 different names. Such a crowd must not push mara's count out of
  // memory, which the next line checks.
  for (let name = 0; name < 10_001; name += 100) {
    await Promise.all(Array.from({ length: 100 }, (_, more) => ask(`invented${name + more}`)));
  }
  expect(await ask("mara")).toBe(429);

  const mails = readFileSync(join(stateFolder, "mail.txt"), "utf8");
  const [first] = [...mails.matchAll(/token=(\w+)/g)].map(([, token]) => token);
  const codes = [...mails.matchAll(/code is (\d+)/g)].map(([, code]) => code);
  // One for each of mara's three granted requests. The unknown names have brought no mail with a
  // code.
  expect(codes).toHaveLength(3);
  const recover = async (proof: object) =>
    (await newVisitor().call("POST", "/v1/auth/recover", { password: "another long password", ...proof }))
      .status;
  // Must differ from all the codes sent, or one run in many would guess right by chance.
  const wrong = codes.includes("000000") ? "000001" : "000000";
  for (let tries = 0; tries < 5; tries++)
    expect(await recover({ identifier: "mara", code: wrong })).toBe(403);
  // After five wrong tries even the right codes are refused, all three of them and not only the
  // latest.
  for (const code of codes) expect(await recover({ identifier: "mara", code })).toBe(403);
  // The link in a mail doesn't suffer from guessed codes, and the first still works after two
  // later ones. So nobody can shut mara out by guessing.
  expect(await recover({ token: first })).toBe(200);
});

test("new recovery codes bring no new guesses", async () => {
  await newVisitor().call("POST", "/v1/auth/register", { username: "mara", password: PASSWORD });
  const start = Date.now();
  // Passes the real time on until `askAt` sets one. `start` was read before, so each step is
  // counted from the same moment.
  const clock = vi.spyOn(Date, "now");
  const askAt = async (minutes: number) => {
    clock.mockReturnValue(start + minutes * 60_000);
    await newVisitor().call("POST", "/v1/auth/recover/request", { identifier: "mara" });
    // Each mail is one line at the end of the file, so the last line belongs to the latest
    // request.
    const mail = readFileSync(join(stateFolder, "mail.txt"), "utf8").trim().split("\n").at(-1) ?? "";
    return /code is (?<code>\d+).*token=(?<token>\w+)/.exec(mail)?.groups ?? {};
  };
  const recover = async (proof: object) =>
    (await newVisitor().call("POST", "/v1/auth/recover", { password: "another long password", ...proof }))
      .status;
  // Three codes with five wrong guesses each. If a new code brought new guesses, the fourth would
  // be accepted below; instead the right code gets 429 and only the token leads in.
  for (const minutes of [0, 6, 12]) {
    const { code } = await askAt(minutes);
    const wrong = code === "000000" ? "000001" : "000000";
    for (let guess = 0; guess < 5; guess++) await recover({ identifier: "mara", code: wrong });
  }
  const { code, token } = await askAt(18);
  expect(await recover({ identifier: "mara", code })).toBe(429);
  expect(await recover({ token })).toBe(200);
});

test.each([
  ["gave another one", "/v1/account/email"],
  ["signed up again with the right one", "/v1/auth/register"],
])("whoever reads the old address of a player who %s doesn't come in by it", async (_, path) => {
  const mara = newVisitor();
  const account = { username: "mara", password: PASSWORD };
  await mara.call("POST", "/v1/auth/register", { ...account, email: "old@x.example" });
  await newVisitor().call("POST", "/v1/auth/recover/request", { identifier: "mara" });
  // Fetched before the address changes, so this is a token that went to the old one.
  const token = /token=(\w+)/.exec(readFileSync(join(stateFolder, "mail.txt"), "utf8"))?.[1];
  // The first route wants the password beside the new address, the second the whole account again.
  // Both must answer 200, and both must make the token worthless.
  const change = { ...(path.endsWith("email") ? { password: PASSWORD } : account), email: "new@x.example" };
  expect((await mara.call("POST", path, change)).status).toBe(200);
  const wish = { token, password: "another long password" };
  expect((await newVisitor().call("POST", "/v1/auth/recover", wish)).status).toBe(403);
});

test("names can be read", async () => {
  const mara = newVisitor();
  await mara.call("POST", "/v1/auth/register", { username: "mara", password: PASSWORD });
  const rename = async (character_name: string) =>
    (await mara.call("POST", "/v1/account/character", { character_id: DEFAULT_CHARACTER_ID, character_name }))
      .body;
  // Blank or invisible names, a line break, a sign that turns the reading direction, and half of a
  // surrogate pair. `JSON.stringify` makes them visible when a check fails.
  for (const name of ["  ", "\u3164", "\u200b", "Ma\nra", "Ma\u202era", "Mara\ud83d"]) {
    expect(await rename(name), JSON.stringify(name)).toMatchObject({ code: "BAD_NAME" });
  }
  // The farmer is two signs held together by an invisible joiner, and the Persian word contains an
  // invisible non-joiner. So invisible characters can't simply be forbidden wherever they stand.
  for (const name of ["José 🐉", "👩‍🌾", "می‌خواهم"]) {
    expect(await rename(name)).toMatchObject({ character_name: name });
  }
});

test("no two characters have names that one would take for each other", async () => {
  const signUp = async (username: string, character_name: string) => {
    const visitor = newVisitor();
    const wishes = { username, character_name, password: PASSWORD };
    return { visitor, answer: await visitor.call("POST", "/v1/auth/register", wishes) };
  };
  const { visitor: first } = await signUp("marlow_fen", "Marlow");
  // Differs from "Marlow" only in capitals, a space in front and an invisible character behind,
  // and counts as the same name.
  expect((await signUp("marlow77", " marlow\u200b")).answer).toMatchObject({ status: 409 });
  const { visitor: other, answer } = await signUp("marlow77", "Marlow Reed");
  expect(answer.status, "the user name is still free").toBe(200);
  const rename = (visitor: typeof first, character_name: string) =>
    visitor.call("POST", "/v1/account/character", { character_id: DEFAULT_CHARACTER_ID, character_name });
  // The name is taken for the other player, but its owner may write it differently: the comparison
  // has to leave out one's own character.
  expect((await rename(other, "MARLOW")).status).toBe(409);
  expect((await rename(first, "MARLOW")).status, "one's own in another way").toBe(200);
});

test("who says nothing for a minute is gone, and the others are not", async () => {
  const [mara, tom] = [await newVisitor().enter("mara"), await newVisitor().enter("tom")];
  mara.isMute = true;
  const start = performance.now();
  const clock = vi.spyOn(performance, "now");
  // In steps of 20 seconds, with at least two new snapshots after each, so that tom can be heard
  // in between. A single leap of 80 would make him look silent as well.
  for (let seconds = 0; seconds <= 80; seconds += 20) {
    clock.mockImplementation(() => start + seconds * 1000);
    const seen = tom.now.snapshot_seq;
    await until(() => tom.now.snapshot_seq > seen + 1);
  }
  // An empty string means closed without a reason, undefined means still open.
  expect([mara.closed, tom.closed]).toEqual(["", undefined]);
  await until(() => tom.now.entities.length === 1);
});

test("a flood of talk reaches next to nobody", async () => {
  const [mara, tom] = [await newVisitor().enter("mara"), await newVisitor().enter("tom")];
  for (const visitor of [mara, tom]) {
    await visitor.call("POST", "/v1/social/conversation/consent", { enabled: true });
  }
  for (let line = 0; line < 100; line++) mara.send({ type: "chat", channel: "nearby", text: `Buy! ${line}` });
  // Lacks its channel and text, so it is answered with BAD_MESSAGE. Messages on one socket arrive
  // in order, so that answer shows that the hundred lines before it have been read.
  mara.send({ type: "chat" });
  await until(() => mara.messages.some(({ code }) => code === "BAD_MESSAGE"));
  // Something must get through, or a chat that carries nothing at all would pass the check below.
  await until(() => tom.messages.some(({ type }) => type === "chat"));
  expect(tom.messages.filter(({ type }) => type === "chat").length).toBeLessThan(15);
});

test("a flood of commands or calls is left undone, and the world goes on for the others", async () => {
  const mara = await newVisitor().enter("mara");
  const { room_id, room_epoch } = mara.now;
  const payload = { from: { area: "bag", index: 0 }, to: { area: "bag", index: 5 } };
  const command = {
    type: "command",
    kind: "INVENTORY_MOVE",
    room_id,
    room_epoch,
    expected_version: 0,
    payload,
  };
  // However busy this machine is, all come in one moment.
  vi.spyOn(Date, "now").mockReturnValue(Date.now());
  // Each has its own id, so none can be taken for a repetition of another.
  for (let count = 0; count < 400; count++) mara.send({ ...command, request_id: crypto.randomUUID() });
  mara.send({ type: "nonsense" });
  await until(() => mara.messages.some(({ code }) => code === "BAD_MESSAGE"));
  // Counts everything that mara has received, so some of the 400 commands got no answer of their
  // own.
  expect(mara.messages.length).toBeLessThan(400);
  const consent = () => mara.call("POST", "/v1/groups/chat/consent", { accepted: true });
  // An account may make 300 calls at once, and with the clock standing still none are won back. Of
  // 310 some must therefore get 429, and nothing but 200 and 429 may occur.
  const answers = await Promise.all(Array.from({ length: 310 }, consent));
  expect(new Set(answers.map(({ status }) => status))).toEqual(new Set([200, 429]));
});
