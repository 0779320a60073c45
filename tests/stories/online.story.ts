/*
 * Browser stories about the life of an account in the game: registering, walking, reloading,
 * losing the connection, signing out, changing settings and outlasting a fault in the interface.
 * Most of them enter through register, take a snapshot with stateOf, disturb something, and
 * compare with what arrive or stateOf reports afterwards. The first starts a server of its own so
 * that it can compare the page with the server's record.
 */
import { resolve } from "node:path";
import { startServer } from "@brindova/server/serve";
import { SUBJECTS } from "@brindova/server/subjects/index";
import type { LivePlayer } from "@brindova/server/world/players";
import type { Subject } from "@brindova/server/world/subject";
import type { Page, WebSocketRoute } from "playwright-core";
import { expect, onTestFinished, test } from "vitest";
import { DESKTOP, expectAccessible, PHONE, useBrowser } from "./browser";
import { arrive, PASSWORD, register, stateOf } from "./online-player";

const open = useBrowser();

/**
 * Ends at the sign-in form, so callers can fill it in straight away. The heading also shows when
 * the request to log out has failed, as a story below provokes, so coming through here does not
 * prove that the server took part.
 */
async function signOut(page: Page): Promise<void> {
  await page.getByRole("button", { name: "Account" }).click();
  await page.getByRole("button", { name: "Account access" }).click();
  await page.getByRole("button", { name: "Sign out" }).click();
  await page.getByRole("heading", { name: "Welcome back." }).waitFor();
}

test("a newcomer registers, walks, finds the spot again after a reload, and leaves nothing to the next", async () => {
  let walker: LivePlayer | undefined;
  // Joins the server's own subjects merely to keep hold of the player it welcomes, which gives the
  // test the record to compare the page with.
  const seen: Subject = {
    welcome: (_, player) => {
      walker = player;
    },
  };
  const pages = resolve(import.meta.dirname, "../../main/dist-stories");
  // Port 0 lets the system pick a free port, so the address is taken from server.url.
  const server = await startServer({ port: 0, pages, subjects: [...SUBJECTS, seen] });
  onTestFinished(() => server.close());
  const page = await open(`${server.url}/play/#harbour`);
  await register(page, "walker");
  const start = await stateOf(page);
  expect(start.characterName).toBe("walker");
  await page.keyboard.down("w");
  // The straight distance from the start, not the length of the path. From (100, 100) to (136,
  // 148) it is the root of 36² + 48², which is 60 and not yet enough, as the test asks for more
  // than 60.
  const walked = async () => {
    const { x, y } = await stateOf(page);
    return Math.hypot(Number(x) - Number(start.x), Number(y) - Number(start.y));
  };
  await expect.poll(walked).toBeGreaterThan(60);
  await page.keyboard.up("w");
  await page.reload();
  const { x, y } = await arrive(page);
  const { position } = walker!.record;
  expect(Math.hypot(Number(x) - position.x, Number(y) - position.y)).toBeLessThan(1);
  // The check above would also hold if page and server had both gone back to the start, so the
  // distance is measured once more.
  expect(await walked()).toBeGreaterThan(60);

  await signOut(page);
  await register(page, "successor");
  const next = await stateOf(page);
  expect(next.characterName).toBe("successor");
  expect(next.accountId).not.toBe(start.accountId);
});

test("a lost connection comes back by itself, and a sign-out without one is not called a success", async () => {
  // Starts on an empty page because routeWebSocket catches only sockets opened after it has been
  // set up, and the game connects as it loads.
  const page = await open("about:blank", DESKTOP);
  const sockets: WebSocketRoute[] = [];
  // Asked at the moment a socket opens: while it is true, new connections are closed at once and
  // the page cannot get back.
  let isCut = false;
  await page.routeWebSocket("**/v1/world", (socket) => {
    if (isCut) return void socket.close();
    socket.connectToServer();
    sockets.push(socket);
  });
  await page.goto("/play/#harbour");
  await register(page, "sailor_1");
  const before = await stateOf(page);
  // Has to be set before the socket is closed. Otherwise the page could reconnect so quickly that
  // Reconnecting never shows.
  isCut = true;
  await sockets.at(-1)?.close({ code: 1011 });
  await page.getByRole("button", { name: "Reconnecting" }).waitFor();
  isCut = false;
  expect(await arrive(page)).toMatchObject({ x: before.x, y: before.y });

  // The aborted request fails as it would without a network. The page still goes to the sign-in
  // form, but has to warn that the session may live on.
  await page.route("**/v1/auth/logout", (route) => route.abort());
  await signOut(page);
  await page.getByRole("alert").getByText("You may still be signed in on this device.").waitFor();
});

test("nothing piles up while players sign in and out", async () => {
  const page = await open("/play/#harbour", { viewport: { width: 480, height: 400 } });
  await register(page, "regular");
  const browser = await page.context().newCDPSession(page);
  await browser.send("Performance.enable");
  // Collects garbage first, so that the counts hold only what something still refers to. The
  // result is one string such as "Nodes 812, JSEventListeners 140", which makes two readings easy
  // to compare.
  const held = async () => {
    await browser.send("HeapProfiler.collectGarbage");
    const { metrics } = await browser.send("Performance.getMetrics");
    const counts = metrics.filter(({ name }) => ["JSEventListeners", "Nodes", "Documents"].includes(name));
    return counts.map(({ name, value }) => `${name} ${value}`).join(", ");
  };
  /** What is there once nothing more goes away by itself. */
  const leftovers = async (rounds: number) => {
    for (let round = 0; round < rounds; round++) {
      await signOut(page);
      await page.getByLabel("Username").fill("regular");
      await page.getByLabel("Password").fill(PASSWORD);
      await page.getByLabel("Password").press("Enter");
      await arrive(page);
    }
    // Both measurements are taken signed out, so that they compare the same screen.
    await signOut(page);
    let last = "";
    // Reads until two readings in a row, 300 ms apart, are the same. If they are A, B and B, it
    // pauses twice and returns B.
    for (let now = await held(); now !== last; now = await held()) {
      last = now;
      await page.waitForTimeout(300);
    }
    return last;
  };
  // The first three rounds let whatever is set up once and then kept come into being before the
  // count that serves as the measure. Four more rounds must then add nothing.
  const before = await leftovers(3);
  // leftovers ends signed out but begins by signing out, so the player has to be signed in again
  // in between.
  await page.getByLabel("Username").fill("regular");
  await page.getByLabel("Password").fill(PASSWORD);
  await page.getByLabel("Password").press("Enter");
  await arrive(page);
  expect(await leftovers(4)).toEqual(before);
});

test("on a phone the account's settings are whole, move the controls, and speak Arabic", async () => {
  const page = await open("/play/#harbour", PHONE);
  await register(page, "left_hand");
  const account = page.getByRole("button", { name: "Account" });
  // True while the button's left edge lies beyond 195 pixels. A button without a box counts as
  // being at 0, on the left.
  const sideOf = async () => ((await account.boundingBox())?.x ?? 0) > 195;
  expect(await sideOf()).toBe(true);
  // A panel that was open takes no key from the account.
  await page.getByRole("button", { name: "Friends" }).click();
  await page.getByRole("dialog", { name: "Friends" }).waitFor();
  await account.click();
  await page.getByRole("button", { name: "Controls", exact: true }).click();
  await page.getByLabel("Left-handed controls").check();
  await page.keyboard.press("Escape");
  await expect.poll(sideOf).toBe(false);
  // Escape has to give the focus back to the button that opened the dialog.
  await expect.poll(() => account.evaluate((button) => button === document.activeElement)).toBe(true);
  await account.click();
  await page.getByRole("button", { name: "Controls", exact: true }).click();
  await page.getByLabel("Language").selectOption("ar");
  await page.locator("html[dir=rtl]").waitFor();
  await expectAccessible(page);
});

test.each([DESKTOP, PHONE, { ...PHONE, viewport: { width: 844, height: 390 } }])(
  "what lies over a busy place is in order on the screen %o",
  async (screen) => {
    const page = await open("/makers/#screen/shell", screen);
    await page.getByRole("button", { name: "Group waypoint" }).waitFor();
    await expectAccessible(page);
    await page.getByRole("button", { name: "Home Portal" }).click();
    await page.getByRole("button", { name: "Dismiss portal" }).waitFor();
    await expectAccessible(page);
    await page.keyboard.press("Escape");
    await page.getByRole("dialog").waitFor({ state: "detached" });
  },
);

test("a fault of the screens over the world is over in a moment, and the connection outlasts it", async () => {
  const page = await open("/play/#harbour", PHONE);
  await register(page, "unshaken");
  // Listening starts after register, so the socket already in use is not in the list. Any entry
  // would mean that the page had to connect anew.
  const sockets: unknown[] = [];
  page.on("websocket", (socket) => sockets.push(socket));
  const build = page.getByRole("button", { name: "Build", exact: true });
  await build.click();
  const panel = page.getByRole("dialog", { name: "Build", exact: true });
  await panel.waitFor();
  const fault = await page.evaluateHandle(() => {
    const { NumberFormat } = Intl;
    // After the first time React tries again by itself.
    const left = { times: 2 };
    // Throws twice: the first call takes times from 2 to 1, the second to 0 and puts the real
    // formatter back before it throws. The handle refers to the same object, so the test can watch
    // the count from outside.
    Intl.NumberFormat = function fail() {
      if (--left.times === 0) Intl.NumberFormat = NumberFormat;
      throw new Error("This fault is part of the story.");
    } as unknown as typeof NumberFormat;
    return left;
  });
  await panel.getByRole("button", { name: "Close Build" }).click();
  // Makes sure that both faults really happened; without it the story could pass undisturbed.
  await expect.poll(() => fault.evaluate(({ times }) => times)).toBe(0);
  await build.click();
  await panel.waitFor();
  expect(sockets).toEqual([]);
});
