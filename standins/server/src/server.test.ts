/*
 * Starts a whole server on an empty temporary folder before each test and plays against it as one
 * or more visitors, who call its HTTP routes and talk over its socket. What the world does after a
 * command reaches a visitor later, in a snapshot, so the tests wait with `until` before they
 * compare. Several tests close the server and start another on the same folder to see what was
 * kept; they put it back into the shared `server`, so that the cleanup closes the one that runs.
 */
import { existsSync, mkdtempSync, readFileSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { randomSpawnPoint } from "@brindova/content/shorelines";
import type { BootstrapResponse } from "@brindova/protocol/messages";
import type { ConversationView } from "@brindova/protocol/rest/conversation";
import { afterEach, beforeEach, describe, expect, test, vi } from "vitest";
import { type RunningServer, startServer } from "./serve";
import { Store } from "./store";
import { PASSWORD, until, Visitor } from "./testing/visitor";

let server: RunningServer;
let stateFolder: string;

beforeEach(async () => {
  stateFolder = mkdtempSync(join(tmpdir(), "brindova-"));
  // Port 0 lets the system pick a free one, so the address is known only once the server is up.
  server = await startServer({ port: 0, stateFolder });
});
afterEach(async () => {
  // The server stops first, so that the folder is not taken from under it.
  await server.close();
  rmSync(stateFolder, { recursive: true });
});

/**
 * The address is passed as a function, because a restart in the middle of a test gives `server` a
 * new one.
 */
const newVisitor = () => new Visitor(() => server.url);
/**
 * Relies on a snapshot listing the player's own entity first.
 */
const placeOf = ({ now }: Visitor) => now.entities[0];

describe("accounts", () => {
  test("are opened by their password only, and nobody can read it from the file", async () => {
    const visitor = newVisitor();
    const account = { username: "Mara", password: PASSWORD };
    expect((await visitor.call("GET", "/v1/bootstrap")).status).toBe(401);
    expect((await visitor.call("POST", "/v1/auth/register", account)).status).toBe(200);
    // Names that differ only in upper and lower case count as the same one.
    expect((await visitor.call("POST", "/v1/auth/register", { ...account, username: "mara" })).status).toBe(
      409,
    );
    // A field that the form does not know is refused with 400, though the name is taken by now as
    // well.
    expect((await visitor.call("POST", "/v1/auth/register", { ...account, admin: true })).status).toBe(400);
    const wrong = await visitor.call("POST", "/v1/auth/login", { ...account, password: "not the password" });
    expect(wrong).toMatchObject({ status: 403, body: { code: "BAD_CREDENTIALS" } });
    // The file is read after closing, when this server no longer writes to it.
    await server.close();
    const file = readFileSync(join(stateFolder, "world.json"), "utf8");
    for (const secret of [PASSWORD, ...visitor.cookies.values()]) expect(file).not.toContain(secret);
    server = await startServer({ port: 0, stateFolder });
    // The visitor still has the cookies from before the restart, so this shows that sessions are
    // kept too.
    expect((await visitor.call("GET", "/v1/bootstrap")).body).toMatchObject({
      account: { username: "Mara" },
    });
  });

  test("keep the look that was chosen when a slow sign-up is sent twice, and open to no stranger", async () => {
    // Each sign-up comes from a new page without cookies. After a refusal the bootstrap holds no
    // account, so the fields behind the status are undefined and only the 409 is looked for.
    const signUp = async (wishes: object) => {
      const page = newVisitor();
      const { status } = await page.call("POST", "/v1/auth/register", {
        username: "iris",
        password: PASSWORD,
        character_name: "Iris",
        specialization: "Tideseeker",
        ...wishes,
      });
      const { account, game } = (await page.call("GET", "/v1/bootstrap")).body as Partial<BootstrapResponse>;
      return [status, account?.id, account?.character_name, game?.you.specialization];
    };
    // The second call comes while the first is still being worked on.
    const [first, second] = await Promise.all([signUp({}), signUp({})]);
    expect(first).toEqual([200, expect.any(String), "Iris", "Tideseeker"]);
    // The same id in both answers shows that the second call found the first one's account and
    // opened no other.
    expect(second).toEqual(first);
    const changed = await signUp({ character_name: "Iris of the Reeds", specialization: "Wayfinder" });
    expect(changed).toEqual([200, first[1], "Iris of the Reeds", "Wayfinder"]);
    expect(await signUp({ password: "a stranger's password", character_name: "Rogue" })).toContain(409);
    // The server runs in this process and sees the changed clock too. It stands still 11 minutes
    // ahead, and by then even the right password no longer turns a repeated sign-up into a
    // success.
    const later = vi.spyOn(Date, "now").mockReturnValue(Date.now() + 11 * 60_000);
    expect(await signUp({ character_name: "Somebody" })).toContain(409);
    later.mockRestore();
  });

  test("are recovered by a code that goes to the mail file and holds once", async () => {
    const visitor = newVisitor();
    await visitor.call("POST", "/v1/auth/register", {
      username: "Mara",
      password: PASSWORD,
      email: "m@x.example",
    });
    expect((await visitor.call("GET", "/v1/account/email")).body).toEqual({ email: "m@x.example" });
    await newVisitor().call("POST", "/v1/auth/recover/request", { identifier: "nobody" });
    // An unknown name writes no mail at all, so the file does not exist until the next request.
    expect(existsSync(join(stateFolder, "mail.txt"))).toBe(false);
    await newVisitor().call("POST", "/v1/auth/recover/request", { identifier: "m@x.example" });
    const mail = readFileSync(join(stateFolder, "mail.txt"), "utf8");
    const code = /code is (\d{6})\./.exec(mail)?.[1];
    // The code was asked for by email address and is used here with the username in lower case:
    // both lead to the same account.
    const change = { identifier: "mara", code, password: "another long password" };
    // Gives the status of the recovery and then that of a bootstrap from the same page: 200 and
    // 200 mean changed and signed in, 403 and 401 mean neither.
    const recover = async (wishes: object) => {
      const page = newVisitor();
      const { status } = await page.call("POST", "/v1/auth/recover", wishes);
      return [status, (await page.call("GET", "/v1/bootstrap")).status];
    };
    // A busy server's answer may be lost, and the page asks again: at once or later.
    expect(await Promise.all([recover(change), recover(change)])).toEqual([
      [200, 200],
      [200, 200],
    ]);
    expect(await recover(change)).toEqual([200, 200]);
    // Repeating the code works only with the password it was first used for.
    expect(await recover({ ...change, password: "a stranger's password" })).toEqual([403, 401]);
    // The recovery has also ended the session that was open since the sign-up.
    expect((await visitor.call("GET", "/v1/bootstrap")).status).toBe(401);

    await newVisitor().call("POST", "/v1/auth/register", { username: "kai", password: PASSWORD });
    await newVisitor().call("POST", "/v1/auth/recover/request", { identifier: "kai" });
    // Kai gave no email address, so the mail names the username instead.
    expect(readFileSync(join(stateFolder, "mail.txt"), "utf8")).toMatch(/to kai, .* code is \d{6}\./);
  });
});

describe("the shared world", () => {
  test("shows players to each other as they walk, and remembers where they stopped", async () => {
    const [mara, kai] = [await newVisitor().enter("mara"), await newVisitor().enter("kai")];
    const from = placeOf(mara);
    for (let step = 0; step < 20; step++) mara.step(0, 100);
    // Once the last of the 20 steps is acknowledged, none is still under way that could move Mara
    // during the comparisons.
    await until(() => mara.now.acknowledged_input_seq === 20);
    expect(placeOf(mara)).not.toMatchObject({ x: from.x, y: from.y });
    await until(() => kai.now.entities.some(({ id, x }) => id === mara.now.you_id && x === placeOf(mara).x));
    const { x, y } = placeOf(mara);
    // The list of explorers is waited for separately, as it need not change together with the
    // entities.
    await until(() => kai.now.game.onlineExplorers?.[0]?.y === y);
    expect(kai.now.game.onlineExplorers).toMatchObject([{ username: "mara", x, y, inInterior: false }]);
    mara.leave();
    await server.close();
    server = await startServer({ port: 0, stateFolder });
    // Without the old snapshot, the place compared below can only come from the new server.
    mara.snapshot = undefined;
    expect(placeOf(await mara.connect())).toMatchObject({ x, y });
  });

  test("lets only one window of an account in", async () => {
    const first = await newVisitor().enter("mara");
    const second = newVisitor();
    // The same cookies make this a second window of the same session; the copied map keeps the two
    // visitors' cookies apart.
    second.cookies = new Map(first.cookies);
    await second.connect();
    await until(() => first.closed === "Another window took over.");
  });

  test("gives wood to who gathers it, once", async () => {
    const mara = await newVisitor().enter("mara");
    const near = mara.now.game.targets.filter(({ action }) => action === "SALVAGE");
    expect(near.length).toBeGreaterThan(0);
    // Near enough is less than 190 in a straight line: 100 across and 160 down make about 189 and
    // still count.
    const reachable = near.find(({ x, y }) => Math.hypot(x - placeOf(mara).x, y - placeOf(mara).y) < 190);
    const far = await mara.command("INTERACT_START", { target_id: near[near.length - 1].id });
    // Where a newcomer lands varies. If nothing is within reach, the last target isn't either, and
    // its refusal is all that can be checked.
    if (!reachable) return expect(far.code).toBe("OUT_OF_REACH");
    const id = crypto.randomUUID();
    const started = await mara.command("INTERACT_START", { target_id: reachable.id }, id);
    expect(started).toMatchObject({ status: "ok", message: expect.stringMatching(/^Gathering /) });
    // The same command id brings back the first answer and does not start a second gathering.
    expect(await mara.command("INTERACT_START", { target_id: reachable.id }, id)).toEqual(started);
    await until(() => (mara.now.game.you.lastHarvest?.qty ?? 0) > 0);
    expect(mara.now.game.you.recentDiscoveries).toHaveLength(1);
  });

  test("refuses what it does not understand, and goes on", async () => {
    const mara = await newVisitor().enter("mara");
    mara.send({ type: "input", seq: "first" });
    mara.send({ type: "command", kind: "BECOME_KING" });
    await until(() => mara.messages.length === 2);
    expect(mara.messages).toMatchObject([{ code: "BAD_MESSAGE" }, { code: "BAD_MESSAGE" }]);
    const moved = await mara.command("INVENTORY_MOVE", {
      from: { area: "bag", index: 0 },
      to: { area: "bag", index: 5 },
    });
    expect(moved.status).toBe("ok");
    await until(() => mara.now.state_version === moved.state_version);
  });
});

describe("a homestead", () => {
  test("grows from a house to crops, with a portal that leads home", async () => {
    const mara = await newVisitor().enter("mara");
    mara.leave();
    await server.close();
    // The store reads the file once, when it is made, so the server must have closed and written
    // its state before.
    const saved = new Store(stateFolder);
    const [record] = Object.values(saved.state.world.players);
    const stock = { VUROZORE: 90, SHORESTONE: 60, SEED_SEA_OAT: 2 } as const;
    Object.entries(stock).forEach(([itemId, qty], index) => {
      // Fills slots 6, 7 and 8, in the order of the stock above.
      record.bag.slots[6 + index] = { itemId: itemId as keyof typeof stock, qty };
    });
    record.charStats.level = 4;
    // Newcomers land at chance, and not everywhere on the shore is room for all this.
    const { x, y } = randomSpawnPoint(() => 0.5);
    record.position = { x, y };
    // Written at once, since `save` would wait up to two seconds and the next server reads the
    // file as it starts.
    saved.saveNow();
    server = await startServer({ port: 0, stateFolder });
    mara.snapshot = undefined;
    await mara.connect();

    /** Beside the player, on the first ground that is free. */
    const build = async (template_id: string) => {
      const { game, entities } = mara.now;
      // A cell is 32 wide: 100 lies in cell 3, and -5 in cell -1, because the floor rounds down
      // below zero too.
      const [cell_x, cell_y] = [entities[0].x, entities[0].y].map((at) => Math.floor(at / 32));
      const place = { island_id: game.you.homeId, template_id, rotation: 0, world: true };
      // Rocks, trees and the ends of a portal may take the nearest places.
      const steps = [-1, 1, -4, -6, 3];
      // Tries 25 cells, all five steps south for one step east before the next: (-1, -1), (-1, 1),
      // (-1, -4) and so on.
      for (const [dx, dy] of steps.flatMap((east) => steps.map((south) => [east, south]))) {
        const { data } = await mara.command("BUILD_PLACE", {
          ...place,
          cell_x: cell_x + dx,
          cell_y: cell_y + dy,
        });
        const isDone = () =>
          mara.now.game.worldStructures?.some(({ id, complete }) => id === data?.structure_id && complete) ===
          true;
        // A refused place brings no data and the loop goes on; an accepted one is waited for until
        // a snapshot shows it complete.
        if (data) await until(isDone);
        if (data) return String(data.structure_id);
      }
      throw new Error("There is no room to build.");
    };
    await build("CABIN");
    expect((await mara.command("HOME_PORTAL_SUMMON", { access: "private" })).status).toBe("ok");
    await until(() => mara.now.game.targets.filter(({ portal }) => portal).length === 2);

    const plot_id = await build("FARM_PLOT");
    const panel = await mara.command("INTERACT_START", { target_id: `farm-plot:${plot_id}` });
    expect(panel.data).toMatchObject({ open_panel: "farm_plot", plot_id });
    expect((await mara.command("FARM_PLANT", { plot_id, crop_id: "SEA_OAT" })).status).toBe("ok");
    // The crop has only just been planted, so there is nothing to harvest yet.
    expect((await mara.command("FARM_HARVEST", { plot_id })).status).toBe("error");
    await until(() => mara.now.game.farmPlots?.[0]?.cropId === "SEA_OAT");
  }, 60_000);
});

describe("talk", () => {
  const CHAT = "/v1/social/conversation";
  const readChat = async (visitor: Visitor) =>
    (await visitor.call("GET", CHAT)).body as unknown as ConversationView;
  // Reads the audience's revision right before sending, so that it is current. `change` comes last
  // and can replace any field; the intent is handed back so that a test can send it again.
  const say = async (visitor: Visitor, text: string, change: object = {}) => {
    const { revision } = (await readChat(visitor)).audience;
    const intent = { intent_id: crypto.randomUUID(), audience_revision: revision, text, ...change };
    return { intent, answer: await visitor.call("POST", CHAT, intent) };
  };

  test("reaches those who take part, once, and nobody whom its author did not expect", async () => {
    const [mara, tom, ida] = [
      await newVisitor().enter("Mara"),
      await newVisitor().enter("Tom"),
      await newVisitor().enter("Ida"),
    ];
    expect((await say(mara, "Too early")).answer.body.code).toBe("FORBIDDEN");
    for (const visitor of [mara, tom]) await visitor.call("POST", `${CHAT}/consent`, { enabled: true });
    const { intent } = await say(mara, "Ahoy!");
    // Sending the same intent again succeeds, yet Tom finds a single line below.
    expect((await mara.call("POST", CHAT, intent)).status).toBe(200);
    expect((await mara.call("GET", `${CHAT}/receipts/${intent.intent_id}`)).body.receipt).toBeTruthy();
    await until(() => tom.messages.some(({ type, text }) => type === "chat" && text === "Ahoy!"));
    const [line, ...others] = (await readChat(tom)).messages;
    expect(line).toMatchObject({ name: "Mara", text: "Ahoy!" });
    expect(others).toEqual([]);

    await ida.call("POST", `${CHAT}/consent`, { enabled: true });
    // Ida's consent has changed the audience, so the old revision is refused. The new id keeps
    // this from passing as a repeat of the first intent.
    expect((await mara.call("POST", CHAT, { ...intent, intent_id: crypto.randomUUID() })).body.code).toBe(
      "STALE_VERSION",
    );
    expect((await readChat(ida)).messages).toEqual([]);
    expect(ida.messages.filter(({ type }) => type === "chat")).toEqual([]);
    // Ida joined after the line was said and gets 409; Tom can read it but did not write it, and
    // gets 403.
    expect((await ida.call("POST", `${CHAT}/messages/${line.id}`, { action: "remove" })).status).toBe(409);
    expect((await tom.call("POST", `${CHAT}/messages/${line.id}`, { action: "remove" })).status).toBe(403);
    await mara.call("POST", `${CHAT}/messages/${line.id}`, { action: "remove" });
    // A removed line keeps its place in the conversation, without its text.
    expect((await readChat(tom)).messages).toMatchObject([{ removed: true, text: "" }]);
  });

  test("is one text of at most 240 characters", async () => {
    const mara = await newVisitor().enter("Mara");
    await mara.call("POST", `${CHAT}/consent`, { enabled: true });
    // An "e" with a combining accent is two units of a string but one character to a reader: 240
    // of them have a length of 480 and still pass.
    expect((await say(mara, "e\u0301".repeat(240))).answer.status).toBe(200);
    for (const text of ["e\u0301".repeat(241), "  "]) {
      expect((await say(mara, text)).answer.body.code).toBe("BAD_MESSAGE");
    }
  });
});
