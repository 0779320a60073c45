/*
 * Checks the title screen and the pages around it: the ways in, language, sign-out and
 * invitations. No story here needs a live account, since answers from the server are replaced by
 * `page.route` where they matter. Such stories open `about:blank` first, because a route must be
 * in place before the page sends its first request.
 */
import { expect, test } from "vitest";
import { DESKTOP, expectAccessible, PHONE, useBrowser } from "./browser";

const open = useBrowser();

test("a stranger finds the three ways in, and switches to Arabic for good", async () => {
  const page = await open("/play/");
  const names = ["Sign in", "Create account", "Try the sample"];
  for (const name of names) await page.getByRole("button", { name }).waitFor();
  await expectAccessible(page);
  const engineFiles = () =>
    performance.getEntriesByType("resource").filter(({ name }) => name.includes("godot-engine")).length;
  expect(await page.evaluate(engineFiles), "nobody has chosen a world yet").toBe(0);

  await page.getByLabel("Select language").selectOption("ar");
  await page.locator("html[dir=rtl]").waitFor();
  // The language was chosen in the page and not in the address, so it survives this only if it was
  // stored.
  await page.reload();
  await page.locator("html[lang=ar]").waitFor();
});

test("on a phone everything fits without scrolling sideways", async () => {
  const page = await open("/play/", PHONE);
  await page.getByRole("button", { name: "Try the sample" }).waitFor();
  // A positive difference is the number of pixels by which the page could be pushed sideways.
  const overflow = await page.evaluate(() => document.documentElement.scrollWidth - innerWidth);
  expect(overflow).toBeLessThanOrEqual(0);
});

test("a signed-in player is greeted, and a failed sign-out is not called a success", async () => {
  const page = await open("about:blank", DESKTOP);
  const account = { id: "a", username: "mira", character_id: "scholar" };
  await page.route("**/v1/bootstrap", (route) =>
    route.fulfill({ json: { protocol_version: 54, content_version: 53, account } }),
  );
  // Cuts the connection, so the page cannot know whether the server has signed the player out.
  await page.route("**/v1/auth/logout", (route) => route.abort());
  await page.goto("/play/");
  await page.getByText("Continue as mira").waitFor();
  await page.getByRole("button", { name: "Sign out" }).click();
  await page.getByRole("alert").getByText("You may still be signed in on this device.").waitFor();

  // The same button must work once the connection is back. The title screen then offers a new
  // account again.
  await page.unroute("**/v1/auth/logout");
  await page.route("**/v1/auth/logout", (route) => route.fulfill({ json: {} }));
  await page.getByRole("button", { name: "Sign out" }).click();
  await page.getByRole("button", { name: "Create account" }).waitFor();
});

test("an invitation leaves the address, waits on the title screen and is checked once", async () => {
  const page = await open("about:blank");
  const asked: unknown[] = [];
  await page.route("**/v1/invitations/preview", (route) => {
    asked.push(route.request().postDataJSON());
    return route.fulfill({ json: { available: true } });
  });
  const token = "0123456789abcdef".repeat(4);
  await page.goto(`/invite/#${token}`);
  await page.getByRole("link", { name: "Play in browser" }).waitFor();
  // Comparing the whole list catches a second request as well as a wrong token.
  expect(asked).toEqual([{ token }]);
  // The pattern ends right after the path, so a token left behind the # would fail.
  expect(page.url()).toMatch(/\/invite\/$/);
  await expectAccessible(page);

  await page.goto("/play/");
  await page.getByText("Your friend’s invitation is ready").waitFor();
});

test.each(["/play/", "/invite/", "/privacy/"])(
  "%s shows nothing in English before it turns Japanese",
  async (path) => {
    const page = await open(path, { locale: "ja-JP" });
    // An init script runs from the next load on, which is why the page is reloaded below.
    await page.addInitScript(() => {
      const note = () => {
        const heading = document.querySelector(".title-tagline, #root h1:not(.title-brand h1)");
        // `??=` keeps the first text and ignores later ones. A heading that was English for a
        // moment stays noted, and the check fails.
        if (heading) document.documentElement.dataset.first ??= heading.textContent ?? "";
      };
      new MutationObserver(note).observe(document, { subtree: true, childList: true });
    });
    await page.reload();
    // Hiragana proves most headings Japanese. The second choice is for a heading in katakana and
    // kanji alone.
    await expect.poll(() => page.locator("html").getAttribute("data-first")).toMatch(/[ぁ-ん]|ポリシー/);
  },
);

test("a language whose file hangs keeps nobody out, and shows once it is there", async () => {
  const page = await open("about:blank", { locale: "de-DE" });
  let arrive = () => {};
  // A gate for the German file: its request hangs until `arrive` is called. The English form has
  // to appear before that.
  const line = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  await page.route("**/assets/de-*.js", (route) => line.then(() => route.continue()));
  await page.goto("/play/#harbour");
  await page.getByText("Username").waitFor();
  arrive();
  await page.getByText("Benutzername").waitFor();
});

test("a language that could not be had is fetched when it is chosen again", async () => {
  const page = await open("/play/");
  const choose = (code: string) => page.locator(".wb-lang-picker select").selectOption(code);
  await page.getByRole("button", { name: "Sign in" }).waitFor();
  await page.route("**/assets/*.js*", (route) => route.abort());
  // Waits for a failed request with a query, not merely for the first failure, so the block is not
  // lifted too early. The wait is set up before the choice that causes it.
  const failed = page.waitForEvent("requestfailed", (request) => request.url().includes("?"));
  await choose("de");
  await failed;
  await page.unroute("**/assets/*.js*");
  // Going through English makes the second choice of German a real change.
  await choose("en");
  await choose("de");
  await page.getByRole("button", { name: "Anmelden" }).waitFor();
});
