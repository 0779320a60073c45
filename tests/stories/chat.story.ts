/*
 * Lets two newcomers, one on a small desktop window and one on a phone, talk with each other in
 * the nearby chat of one world. Each registers and agrees to the rules through joinChat; after
 * that every step by one is checked on the page of the other or on their own. The steps build on
 * one another: the reaction and the reply need the first message, and the unread count needs a
 * draft left behind another tab.
 */
import type { BrowserContextOptions, Page } from "playwright-core";
import { expect, test } from "vitest";
import { expectAccessible, PHONE, typeAtOnce, useBrowser } from "./browser";
import { drawRarely } from "./town";

const open = useBrowser();
const LONG_LINE =
  "The lantern above the tide pool was lit again last night, by somebody whom none of us knows.";
const SMALL = { viewport: { width: 720, height: 460 } };

/** Somebody new in the world, who has opened the chat and agreed to its rules. */
async function joinChat(username: string, screen: BrowserContextOptions): Promise<Page> {
  const page = await open("/play/#harbour", screen);
  await page.getByRole("tab", { name: "Create account" }).click();
  await page.getByLabel("Username").fill(username);
  await page.getByLabel("Password").fill("a long enough password");
  await page.getByRole("button", { name: "Create account" }).click();
  await page.getByRole("button", { name: "Chat" }).waitFor();
  // The world must have finished loading before drawing is slowed and the chat opened.
  await page.locator("[data-world-loading]").waitFor({ state: "detached" });
  await drawRarely(page);
  await page.getByRole("button", { name: "Chat" }).press("Enter");
  await page.getByText("Nearby Chat reaches eligible players").waitFor();
  await expectAccessible(page);
  await page.getByLabel("I agree to the Community Rules").check();
  await page.getByRole("button", { name: "Enable Nearby Chat" }).click();
  await page.getByText("No messages yet.").waitFor();
  return page;
}

test("what one says the other reads, over the head and in the chat, and answers", async () => {
  const mira = await joinChat("mira_talks", SMALL);
  const tom = await joinChat("tom_listens", PHONE);
  // Tom joined after her, so Mira waits until she counts him; a message sent sooner might find
  // nobody to hear it.
  await mira.getByText("Nearby recipients · 1").waitFor();
  await mira.getByLabel("Message nearby players").fill("Have you seen the tide pool?");
  // Both waits for the bubble begin before Enter is pressed, or it could come and go unseen.
  const bubble = (page: Page) => page.locator(".chat-bubble").getByText("Have you seen the tide pool?");
  // It stays over her head for a few seconds only.
  await Promise.all([
    bubble(mira).waitFor(),
    // Newcomers arrive at random along the shore: her head may be beyond the edge of his phone.
    bubble(tom).waitFor({ state: "attached" }),
    mira.keyboard.press("Enter"),
  ]);

  const heard = tom.getByRole("button", { name: /^Actions for message from mira_talks/ });
  await heard.waitFor();
  await heard.click();
  await expectAccessible(tom);
  await tom.getByRole("button", { name: "React" }).click();
  await tom.getByRole("button", { name: "Helpful" }).click();
  await mira.getByTitle("Helpful 1").waitFor();

  // A locator looks its element up again at each use, so this still finds the message after the
  // reaction has redrawn it.
  await heard.click();
  await tom.getByRole("button", { name: "Reply" }).click();
  await tom.getByText("Replying to mira_talks").last().waitFor();
  await tom.getByLabel("Message nearby players").fill("On my way!");
  await tom.getByRole("button", { name: "Send message" }).click();
  // Looks in the log alone, since the same words may also stand over his head.
  await mira.getByRole("log").getByText("On my way!").waitFor();
  await expectAccessible(mira);
  await expectAccessible(tom);

  // What one has begun to write waits, behind another tab and while the chat is closed.
  const draft = mira.getByLabel("Message nearby players");
  await typeAtOnce(draft, LONG_LINE);
  await expect.poll(() => draft.inputValue()).toBe(LONG_LINE);
  // Replaces the long line, so only these words can be the draft found again later.
  await draft.fill("And the lantern");
  await mira.getByRole("tab", { name: "Messages" }).click();
  await tom.getByLabel("Message nearby players").fill("Look up!");
  await tom.getByRole("button", { name: "Send message" }).click();
  // Mira is on the other tab when Tom writes, so his one message shows there as a count of 1.
  await mira.getByRole("tab", { name: "Nearby" }).getByText("1", { exact: true }).waitFor();
  await mira.getByRole("button", { name: "Close chat" }).click();
  await mira.getByRole("button", { name: "Chat" }).press("Enter");
  await expect.poll(() => draft.inputValue()).toBe("And the lantern");

  await mira.getByRole("button", { name: "Chat options" }).click();
  // The promise below runs its function at once, so this already holds the real release when it is
  // called.
  let arrive = () => {};
  const isComing = new Promise<void>((done) => (arrive = done));
  // Holds back the request for the signals until arrive is called; on a quick machine the loading
  // text might otherwise never be seen.
  await mira.route(/SignalWheel/, (route) => isComing.then(() => route.continue()));
  await mira.getByRole("button", { name: "Preset signals" }).click();
  await mira.getByRole("dialog").getByText("Loading…").waitFor();
  arrive();
  await expectAccessible(mira);
  await tom.getByRole("button", { name: "Close chat" }).click();
  await Promise.all([
    tom.getByText("mira_talks · Thanks").waitFor(),
    mira.getByRole("button", { name: "Thanks" }).click(),
  ]);
  await mira.keyboard.press("Escape");
  await mira.getByRole("dialog").waitFor({ state: "detached" });
  const chat = mira.getByRole("button", { name: "Chat" });
  // Closing the dialog must give the focus back to the button that opens the chat, which may
  // happen a moment after the dialog is gone.
  await expect.poll(() => chat.evaluate((button) => button === document.activeElement)).toBe(true);
  // More than 0 would mean the page scrolls sideways: content 400 wide in a window of 390 gives
  // 10.
  expect(await tom.evaluate(() => document.documentElement.scrollWidth - innerWidth)).toBeLessThanOrEqual(0);
});
