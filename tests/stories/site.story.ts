/*
 * Visits the public site as a stranger would: the front page, the guide, the privacy policy, the
 * form for feedback, invitations and mistyped addresses. Several tests replace single answers of
 * the network, or switch scripts off, to see what a reader then gets. Those that need such a
 * setting before the first load open about:blank, prepare the page, and only then go to the
 * address. At the end every link found on a fixed list of pages is asked for once more by plain
 * requests.
 */
import { readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { DESKTOP, expectAccessible, PHONE, useBrowser } from "./browser";

const open = useBrowser();

test("a stranger sees what the game is, and is one press from playing, on a phone and in Arabic", async () => {
  const page = await open("/", PHONE);
  await page.getByRole("heading", { name: "A world built for creators and adventurers." }).waitFor();
  await page.getByRole("link", { name: "Watch the Brindova trailer" }).waitFor();
  const play = page.getByRole("link", { name: "Play Brindova" }).first();
  // Compares the address as it is written in the link, not the full one that the browser makes of
  // it.
  expect(await play.getAttribute("href")).toBe("/play/");
  await expectAccessible(page);

  const menu = page.getByLabel("Open navigation");
  await menu.click();
  await page.getByRole("link", { name: "Play & download" }).click();
  await page.getByText("Build 208 · 35.2 MB · Android 7.0+").waitFor();
  // The jump has to move the focus along with the view, so that the keyboard goes on from that
  // section.
  expect(await page.evaluate(() => document.activeElement?.id)).toBe("play");
  expect(page.url()).toMatch(/#play$/);

  await page.getByLabel("Select language").selectOption("ar");
  await page.waitForFunction(() => document.documentElement.dir === "rtl");
  // The choice has to outlast a reload, which is why the language is checked again afterwards.
  await page.reload();
  await page.waitForFunction(() => document.documentElement.lang === "ar");
  // What sticks out sideways: a content width of 410 in a window of 390 would give 20 and fail.
  const overflow = await page.evaluate(() => document.documentElement.scrollWidth - innerWidth);
  expect(overflow).toBeLessThanOrEqual(0);
  await expectAccessible(page);
});

test("the trailer comes when somebody wants it, and makes room again when it can't", async () => {
  const page = await open("/");
  const poster = page.getByRole("link", { name: "Watch the Brindova trailer" });
  await poster.click();
  // A time above 0.2 seconds shows that the film is running and not merely in the page. Until
  // there is a video, the time counts as 0.
  await page.waitForFunction(() => (document.querySelector("video")?.currentTime ?? 0) > 0.2);
  expect(await page.evaluate(() => document.activeElement?.tagName)).toBe("VIDEO");

  // Takes effect for requests from now on, so the page is loaded again before the next press.
  await page.route(/trailer-web/, (route) => route.abort());
  await page.reload();
  await poster.click();
  await page.getByText("The trailer couldn’t load. Try playing it again.").waitFor();
  // When the film gives way, the focus returns to the poster, from which one can try again.
  expect(await poster.evaluate((link) => link === document.activeElement)).toBe(true);
});

test("a language that nobody chose is not kept", async () => {
  const page = await open("/", { ...DESKTOP, locale: "fr" });
  await page.waitForFunction(() => document.documentElement.lang === "fr");
  // Null means that nothing was stored. It is read after the page has turned French, when the
  // browser's language has already been applied.
  expect(await page.evaluate(() => localStorage.getItem("brindova_locale"))).toBeNull();
});

test("inside the Android app the game begins in place of the front page", async () => {
  const page = await open("about:blank", PHONE);
  // Such a script runs in documents loaded after it was added, and before their own scripts, so
  // the page finds the app from the beginning.
  await page.addInitScript({ content: "globalThis.Capacitor = { isNativePlatform: () => true }" });
  await page.goto("/");
  await page.getByRole("button", { name: "Create account" }).waitFor();
  // Counted only when the game's button is there; an empty page would have no trailer either.
  expect(await page.getByRole("link", { name: "Watch the Brindova trailer" }).count()).toBe(0);
});

test("without a release nothing is promised that needs one, and asking again finds it", async () => {
  const page = await open("about:blank");
  // Set before the page is loaded, so that its first question for a release already fails.
  await page.route("**/downloads/latest.json", (route) => route.fulfill({ status: 503, body: "" }));
  await page.goto("/#install-help");
  await page.getByText("Download the APK and open it from your browser").waitFor();
  await page.getByText("Release details are temporarily unavailable.").waitFor();
  // The message above shows that the answer has been dealt with, so a count of 0 says something.
  expect(await page.getByText("See the Observatory in play").count()).toBe(0);
  // From here on the question reaches the site again, and the button must find the release without
  // a reload.
  await page.unroute("**/downloads/latest.json");
  await page.getByRole("button", { name: "Check Android release again" }).click();
  await page.getByText("Released November 27, 2026").waitFor();
  await page.getByText("See the Observatory in play").waitFor();
});

test("feedback survives a lost connection, and arrives once", async () => {
  const page = await open("/delete-account/", { ...DESKTOP, locale: "ur" });
  await page.getByText("Account Deletion Request").waitFor();
  await expectAccessible(page);
  // Keeps the id of every attempt, for the comparison at the end.
  const ids: string[] = [];
  let isDown = true;
  await page.route("**/feedback", (route) => {
    ids.push(route.request().postDataJSON().id);
    // The flag is looked at for each request, so the same route stops the first attempt and lets
    // the second one through.
    return isDown ? route.abort() : route.continue();
  });
  const form = page.locator(".feedback-form");
  await form.locator("textarea").fill("Please delete the account of mira.");
  const [send, save] = [form.locator("button[type=submit]"), form.locator("button[type=button]")];
  await send.click();
  await page
    .getByRole("alert")
    .getByText(/^Could not reach the feedback inbox/)
    .waitFor();

  // The wait for the download starts along with the press, or the event could pass before anybody
  // listens.
  const [file] = await Promise.all([page.waitForEvent("download"), save.click()]);
  expect(file.suggestedFilename()).toBe("brindova-feedback.txt");
  // The text that could not be sent is in the file, under the title of the page, with device and
  // contact left empty.
  expect(readFileSync(await file.path(), "utf8")).toMatch(
    /^Brindova alpha feedback\nBuild: Account Deletion Request\nDevice: \nContact: \n\nPlease delete/,
  );

  isDown = false;
  await send.click();
  // The page shows the id of the first attempt as its receipt.
  await form.locator("code").getByText(ids[0], { exact: true }).waitFor();
  expect(await send.isDisabled()).toBe(true);
  // Exactly two attempts with one and the same id: the second is recognisable as a repetition and
  // not as new feedback.
  expect(ids).toEqual([ids[0], ids[0]]);
});

/**
 * Read by the test without scripts and by the one that follows the links, so a new article here is
 * covered by both.
 */
const ARTICLES = [
  ...["/docs/getting-started/", "/fr/guide/bien-debuter/", "/docs/building-your-first-home/"],
  ...["/docs/play-with-friends/", "/download/", "/updates/", "/updates/first-home/"],
];

test("the guide is there before its script, and then speaks the reader's language", async () => {
  const page = await open("about:blank", { ...DESKTOP, locale: "de" });
  const complaints: string[] = [];
  // Listens before the first visit, so that errors written while the scripts take over the
  // finished page are caught too.
  page.on("console", (message) => message.type() === "error" && complaints.push(message.text()));
  for (const path of ["/", "/docs/"]) {
    await page.goto(path);
    await page.waitForFunction(() => document.documentElement.lang === "de");
    await expectAccessible(page);
  }
  expect(complaints, "the page was taken over as it stood").toEqual([]);
});

test("every article reads whole without scripts, and Tab reaches the skip link first", async () => {
  const page = await open("about:blank", { ...DESKTOP, javaScriptEnabled: false });
  for (const path of ARTICLES) {
    // A fresh list for each article. It takes in every answer outside 200 to 299, for pictures and
    // styles as well as for the page itself.
    const missing: string[] = [];
    page.on("response", (response) => response.ok() || missing.push(response.url()));
    await page.goto(path);
    await page.getByRole("heading", { level: 1 }).waitFor();
    expect((await page.getByRole("article").innerText()).length, path).toBeGreaterThan(150);
    expect(missing).toEqual([]);
  }
  // This goes on from the last article of the loop, on which nothing has been pressed yet.
  await page.keyboard.press("Tab");
  const skip = page.getByRole("link", { name: "Skip to content" });
  // Once focused, the link must have a real width and not be shrunk away.
  expect((await skip.boundingBox())?.width).toBeGreaterThan(100);
  await page.keyboard.press("Enter");
  await page.waitForURL(/#content$/);
});

test("the privacy policy can be read without scripts, and the game says that it needs them", async () => {
  const page = await open("/privacy/", { ...DESKTOP, javaScriptEnabled: false });
  await page.getByRole("heading", { name: "Privacy Policy" }).waitFor();
  await page.getByRole("link", { name: "Play Brindova" }).click();
  // The new address is awaited first, or the words could be read from the policy that is just
  // being left.
  await page.waitForURL(/\/play\/$/);
  expect(await page.locator("body").innerText()).toContain("Brindova is played with JavaScript.");
});

test("a link to a place on the home page leads there, in any language", async () => {
  const page = await open("about:blank", { ...PHONE, locale: "fr" });
  // By an ordinary line the reader's language comes a little after the page.
  await page.route("**/assets/fr-*.js", async (route) => {
    // Holds the French texts back for a second, so the page first stands there in another language
    // and may shift when they arrive.
    await page.waitForTimeout(1000);
    await route.continue();
  });
  await page.goto("/#install-help");
  await page.locator("html[lang=fr]").waitFor();
  // Gives the page time to shift and to find the place again before it is measured.
  await page.waitForTimeout(2000);
  const top = await page.locator("#install-help").evaluate((place) => place.getBoundingClientRect().top);
  // The distance counts both ways: 100 pixels too high is as wrong as 100 too low.
  expect(Math.abs(top), "pixels from the top of the window").toBeLessThan(100);
});

test("a fresh invitation opens in the tab in which one read that the old one has expired", async () => {
  const page = await open("about:blank");
  // Two tokens of 64 characters each. The replaced answer calls only the second one available.
  const [old, fresh] = ["0", "1"].map((digit) => digit.repeat(64));
  await page.route("**/v1/invitations/preview", (route) =>
    route.fulfill({ json: { available: route.request().postDataJSON().token === fresh } }),
  );
  await page.goto(`/invite/#${old}`);
  await page.getByText("This invitation has expired").waitFor();
  // Only the part after # differs, so the browser keeps the document, and the page must notice the
  // new token by itself.
  await page.goto(`/invite/#${fresh}`);
  await page.getByRole("link", { name: "Play in browser" }).waitFor();
});

test("a mistyped address leads back to the game", async () => {
  const page = await open("about:blank", { ...DESKTOP, javaScriptEnabled: false });
  const answer = await page.goto("/stduio/");
  // The helpful page must still carry the status 404, so that programs too can tell that the
  // address is wrong.
  expect(answer?.status()).toBe(404);
  await page.getByRole("link", { name: "Back to the beach" }).click();
  await page.getByRole("link", { name: "Watch the Brindova trailer" }).waitFor();
});

test("no link of the site leads nowhere", async () => {
  const page = await open("/");
  // Shared by all pages, so a link met on an earlier page is not asked for again.
  const seen = new Set<string>();
  const waiting = ["/", "/docs/", "/privacy/", "/delete-account/", ...ARTICLES];
  const broken: string[] = [];
  for (const path of waiting) {
    await page.goto(path);
    await page.getByRole("heading", { level: 1 }).waitFor();
    // The property href gives full addresses, so differently written links to one place become the
    // same text.
    const links = await page.$$eval("a[href]", (all) => all.map((link) => (link as HTMLAnchorElement).href));
    for (const link of links.filter((link) => !seen.has(link))) {
      seen.add(link);
      // Asked for without opening it, so the page stays where it is for the check below.
      const answer = await page.request.get(link);
      if (!answer.ok()) broken.push(`${path}: ${link}`);
    }
    // A link within the page is tested by using its "#name" directly as a selector. What finds no
    // element is listed with its page, as in "/docs/: #name".
    const lost = await page.$$eval('a[href^="#"]', (all) =>
      all.map((link) => link.getAttribute("href")!).filter((id) => !document.querySelector(id)),
    );
    broken.push(...lost.map((id) => `${path}: ${id}`));
  }
  expect(broken).toEqual([]);
});
