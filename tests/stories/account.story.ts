/*
 * Drives the play page's account forms in a real browser: registration, recovery links, and a
 * sign-in that meets a newer protocol. Where a story needs a refusal or an outage, `answer`
 * replies in the server's place and records what the page sent; the other calls go through to the
 * running game. Routes have to be in place before the click that causes the call. Each `open`
 * makes a browser context of its own, so neither session nor typed text passes from one story to
 * the next.
 */
import { PROTOCOL_VERSION } from "@brindova/protocol/constants";
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { DESKTOP, expectAccessible, PHONE, useBrowser } from "./browser";
import { arrive } from "./online-player";

const open = useBrowser();
/**
 * 22 characters, within the 12 to 128 that the form asks for.
 */
const PASSWORD = "a long enough password";

/** Answers one call of the page; what it sent is kept. */
async function answer(page: Page, path: string, status: number, json: object): Promise<object[]> {
  // Returned while still empty and filled later by the route handler, so callers look at it after
  // the page has acted. Its length counts the calls.
  const sent: object[] = [];
  await page.route(`**/v1/${path}`, (route) => {
    // A request without a body adds null, which still counts as a call.
    sent.push(route.request().postDataJSON());
    return route.fulfill({ status, json });
  });
  return sent;
}

test("a newcomer on a phone learns beside the field what is missing, and loses nothing to a refusal", async () => {
  const page = await open("/play/#register", PHONE);
  const refusal = { code: "NAME_TAKEN", message: "That character name is taken. Choose another." };
  const sent = await answer(page, "auth/register", 409, refusal);
  const create = page.getByRole("button", { name: "Create account" });
  await page.getByLabel("Username").fill("mira");
  await create.click();
  const advice = page.getByText("A password has 12 to 128 characters.");
  await advice.waitFor();
  expect(await page.getByLabel("Password").evaluate((field) => field === document.activeElement)).toBe(true);
  // The route was ready before the click, so an empty list shows that the form held the call back
  // itself.
  expect(sent).toEqual([]);

  await page.getByLabel("Password").fill(PASSWORD);
  expect(await page.getByLabel("Password").getAttribute("aria-invalid")).toBeNull();
  // Nobody has typed here yet: the name follows the username. Once it is edited, the later change
  // to "mira_2" must leave it alone.
  expect(await page.getByLabel("Character name").inputValue()).toBe("mira");
  await page.getByLabel("Character name").fill("Mira of the Reeds");
  await page.getByLabel("Username").fill("mira_2");
  await page.getByRole("radio", { name: /Tideseeker/ }).check();
  await create.click();
  await page.getByRole("alert").getByText(refusal.message).waitFor();
  const named = page.getByLabel("Character name");
  await expect.poll(() => named.evaluate((field) => field === document.activeElement)).toBe(true);
  // The list must also match in length, so exactly one call went out in spite of two clicks.
  expect(sent).toMatchObject([
    { username: "mira_2", affinity: "Glow", character_name: "Mira of the Reeds", character_id: "sailor" },
  ]);
  // `toMatchObject` passes over extra keys, so the absence of the untouched email field needs a
  // check of its own.
  expect(sent[0]).not.toHaveProperty("email");
  expect(await page.getByLabel("Password").inputValue()).toBe(PASSWORD);
  const overflow = await page.evaluate(() => document.documentElement.scrollWidth - innerWidth);
  expect(overflow).toBeLessThanOrEqual(0);
  await expectAccessible(page);
});

test("on a phone a form stays where the finger left it, and going back loses only the password", async () => {
  const page = await open("/play/#register", PHONE);
  const [username, password] = [page.getByLabel("Username"), page.getByLabel("Password")];
  const named = page.getByLabel("Character name");
  await password.fill(PASSWORD);
  await page.getByLabel("Recovery email").fill("mira@example.org");
  await named.fill("Mira of the Reeds");
  await username.tap();
  await username.fill("mira");

  const fingers = await page.context().newCDPSession(page);
  // Playwright's touchscreen only taps, so the swipe goes through Chromium's own protocol. A
  // negative distance scrolls down: 1200 pixels at 2400 a second take half a second.
  await fingers.send("Input.synthesizeScrollGesture", { x: 190, y: 600, yDistance: -1200, speed: 2400 });
  const female = page.getByRole("button", { name: "Female" });
  // The page glides on for a moment, on a busy machine for longer.
  await (await female.elementHandle())!.waitForElementState("stable");
  const { x, y, width, height } = (await female.boundingBox())!;
  // A tap at bare coordinates, because a locator's tap may first scroll the button into view and
  // so move the form under test.
  await page.touchscreen.tap(x + width / 2, y + height / 2);
  await expect.poll(() => female.getAttribute("aria-pressed")).toBe("true");
  // Precision -1 allows a difference of less than 5 pixels.
  expect((await female.boundingBox())!.y, "no jump to the top of the form").toBeCloseTo(y, -1);

  await page.getByRole("link", { name: "Back" }).click();
  await page.getByRole("button", { name: "Create account" }).click();
  await username.waitFor();
  // In the order of the expected values below; only the second, the password, comes back empty.
  const typed = [username, password, page.getByLabel("Recovery email"), named];
  expect(await Promise.all(typed.map((field) => field.inputValue()))).toEqual([
    "mira",
    "",
    "mira@example.org",
    "Mira of the Reeds",
  ]);
  expect(await female.getAttribute("aria-pressed")).toBe("true");
});

test("a newcomer whose first answer is lost presses once, and enters with the chosen look and trade", async () => {
  const page = await open("/play/#register");
  let calls = 0;
  await page.route("**/v1/auth/register", async (route) => {
    // Only the first call loses its answer; the second reaches the server unchanged.
    if (++calls > 1) return route.continue();
    // The server has done it, and the page never hears of it.
    await route.fetch();
    return route.abort("timedout");
  });
  await page.getByLabel("Username").fill("iris");
  await page.getByLabel("Password").fill(PASSWORD);
  await page.getByRole("radio", { name: /Tideseeker/ }).check();
  await page.getByRole("button", { name: "Scholar" }).click();
  // Waiting starts before the click, or a quick answer could slip by. Answers that are not ok are
  // passed over.
  const entered = page.waitForResponse((answer) => answer.url().endsWith("/v1/bootstrap") && answer.ok());
  await page.getByRole("button", { name: "Create account" }).click();
  expect(await (await entered).json()).toMatchObject({
    account: { username: "iris", appearance: { outfit: "wizard" } },
    game: { you: { specialization: "Tideseeker" } },
  });
  // One press, two calls: the page repeated the lost one by itself.
  expect(calls).toBe(2);
});

test("a recovery link opens its step, and leaves the address bar", async () => {
  const page = await open(`/play/#recover?user=mira&token=${"ab".repeat(32)}`);
  await page.getByText("Recovery link ready").waitFor();
  await page.getByText("Email recovery link verified.").waitFor();
  // The step's name stays, while user and token are gone from the address.
  expect(new URL(page.url()).hash).toBe("#recover");
  expect(await page.getByLabel("Username or email").inputValue()).toBe("mira");
  await expectAccessible(page);

  const sent = await answer(page, "auth/recover", 200, { account: { id: "a", username: "mira" } });
  // The reset succeeds but the entry after it fails, which brings the alert and leaves the form
  // open for a second press.
  const lost = await answer(page, "bootstrap", 503, {
    code: "SERVER_BUSY",
    message: "Please try again shortly.",
  });
  await page.getByLabel("New password").fill(PASSWORD);
  const reset = page.getByRole("button", { name: "Reset password" });
  await reset.click();
  await page.getByRole("alert").waitFor();
  await reset.click();
  // More than one bootstrap call shows that the second press got past the reset, so the check of
  // `sent` below does not come too early.
  await expect.poll(() => lost.length).toBeGreaterThan(1);
  // The link works only once: the second try fetches what the first one could not.
  expect(sent).toEqual([{ identifier: "mira", password: PASSWORD, token: "ab".repeat(32) }]);
});

test("a recovery link that is opened while somebody is signed in is there once they sign out", async () => {
  const page = await open("about:blank", DESKTOP);
  // `page.request` shares its cookies with the page, so the visit that follows is already signed
  // in.
  const signedIn = await page.request.post("/v1/auth/register", {
    data: { username: "forgetful", password: PASSWORD },
  });
  expect(signedIn.ok()).toBe(true);
  await page.goto(`/play/#recover?user=mira&token=${"ab".repeat(32)}`);
  await arrive(page);
  expect(new URL(page.url()).hash).toBe("#recover");
  const signOut = async () => {
    // Without `exact`, "Account" would also match "Account access", and the click would fail on
    // two buttons.
    for (const name of ["Account", "Account access", "Sign out"]) {
      await page.getByRole("button", { name, exact: true }).click();
    }
  };
  await signOut();
  await page.getByText("Recovery link ready").waitFor();
  const identifier = page.getByLabel("Username or email");
  expect(await identifier.inputValue()).toBe("mira");

  // It is not for whoever comes next.
  await page.getByRole("tab", { name: "Sign in" }).click();
  await page.getByLabel("Username").fill("forgetful");
  await page.getByLabel("Password").fill(PASSWORD);
  await page.getByRole("button", { name: "Sign in" }).click();
  await arrive(page);
  await signOut();
  await page.getByRole("tab", { name: "Recover account" }).click();
  // The first sign-out brought the link's username back; after another sign-in the form starts
  // empty.
  expect(await identifier.inputValue()).toBe("");
  await page.getByRole("button", { name: "Already have a 6-digit code?" }).click();
  await page.getByLabel("6-digit email code").waitFor();
});

test("an update found after the sign-in keeps the player out and says so", async () => {
  const page = await open("/play/#harbour");
  await answer(page, "auth/login", 200, { account: { id: "a", username: "mira" } });
  // One above the page's own constant, so the versions differ whatever its value is.
  await answer(page, "bootstrap", 200, { protocol_version: PROTOCOL_VERSION + 1, content_version: 1 });
  await page.getByLabel("Username").fill("mira");
  await page.getByLabel("Password").fill(PASSWORD);
  await page.getByLabel("Password").press("Enter");
  await page.getByText("Brindova is being updated.").waitFor();
});
