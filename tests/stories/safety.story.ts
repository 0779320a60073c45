/*
 * Follows two players through the parts of the game that protect them, on a real server with its
 * own pages. Mira sets quiet hours, reports and blocks tom, signs out, and later appeals a
 * suspension; tom mostly sends messages. What is being tested goes through the screens, while
 * preparations go straight to the server's interface from within the page. The test also holds the
 * server's world, both to check what was recorded and to decide the appeal. The order matters, as
 * the settings, the block and the decision must outlast reloads and another account's visit.
 */
import { resolve } from "node:path";
import { startServer } from "@brindova/server/serve";
import { SUBJECTS } from "@brindova/server/subjects/index";
import { seededDecision } from "@brindova/server/subjects/seededDecision";
import { decideAppeal } from "@brindova/server/subjects/standing/decisions";
import type { Subject } from "@brindova/server/world/subject";
import type { World } from "@brindova/server/world/World";
import type { Locator, Page } from "playwright-core";
import { expect, onTestFinished, test } from "vitest";
import { DESKTOP, expectAccessible, PHONE, useBrowser } from "./browser";
import { arrive, PASSWORD, register } from "./online-player";
import { drawRarely } from "./town";

const open = useBrowser();

const press = (place: Locator | Page, name: string) =>
  place.getByRole("button", { name, exact: true }).click();

/** What the page itself would send, without its screens. */
const call = (page: Page, path: string, body?: object) =>
  page.evaluate(
    async ([address, sent]) => {
      // Whether there is a body decides the method: without one it is a plain read.
      const method = sent ? "POST" : "GET";
      const headers = { "Content-Type": "application/json" };
      return (await fetch(address, { method, headers, body: sent })).json();
    },
    [`/v1/${path}`, body && JSON.stringify(body)] as [string, string | undefined],
  );

async function say(page: Page, text: string): Promise<void> {
  // The revision is asked for anew before every message, because the audience can change between
  // two of them, as it does with a block.
  const { audience } = await call(page, "social/conversation");
  const intent = { intent_id: crypto.randomUUID(), audience_revision: audience.revision, text };
  // An empty answer is the sign of success, so a refused message stops the test here and not at
  // some later wait.
  expect(await call(page, "social/conversation", intent)).toEqual({});
}

async function openAccount(page: Page): Promise<Locator> {
  await press(page, "Account");
  return page.getByRole("dialog", { name: "Account" });
}

test("quiet hours hold everywhere, a block lasts, a decision is appealed, and the next account starts afresh", async () => {
  let world: World | undefined;
  // This subject does nothing but hand out the world. It is undefined until the first welcome, so
  // it can be used only after somebody has entered.
  const seen: Subject = {
    welcome: (entered) => {
      world = entered;
    },
  };
  const pages = resolve(import.meta.dirname, "../../main/dist-stories");
  const subjects = [...SUBJECTS, seededDecision("suspend"), seen];
  const server = await startServer({ port: 0, pages, subjects });
  // Registered as soon as the server runs, so that it is closed even when a later step fails.
  onTestFinished(() => server.close());
  const address = `${server.url}/play/#harbour`;
  const mira = await open(address, { ...DESKTOP, viewport: { width: 900, height: 600 } });
  const tom = await open(address, PHONE);
  await Promise.all([register(mira, "mira_rests"), register(tom, "tom_talks")]);
  await Promise.all([mira, tom].map(drawRarely));
  await call(tom, "friends/request-by-username", { username: "mira_rests" });
  await call(mira, "friends/request-by-username", { username: "tom_talks" });
  for (const page of [mira, tom]) await call(page, "social/conversation/consent", { enabled: true });

  await say(tom, "Ahoy there");
  const bubble = mira.locator(".chat-bubble");
  // The bubble only has to be in the document. It need not be in view, as it hangs in the world
  // and not on the panels.
  await bubble.getByText("Ahoy there").waitFor({ state: "attached" });
  await mira.getByRole("button", { name: "Chat (1)" }).waitFor();

  let account = await openAccount(mira);
  await press(account, "Controls");
  await press(account, "Chat display");
  await account.getByLabel("Larger chat text").check();
  await expectAccessible(mira);
  // One step back for each screen entered, from the chat display to the controls and from there to
  // the start, where Privacy is found.
  await press(account, "Back");
  await press(account, "Back");
  await press(account, "Privacy");
  await account.getByLabel("Mute Group voice").check();
  await press(account, "Quiet hours");
  // Covers nearly the whole day, so the result hardly depends on the hour at which the test runs.
  await account.getByLabel("Start").fill("00:00");
  await account.getByLabel("End").fill("23:59");
  await expectAccessible(mira);
  await press(account, "Close account");
  await bubble.waitFor({ state: "detached" });
  // The exact name matters: "Chat (1)" would otherwise match as well, and the vanished count would
  // go unnoticed.
  await mira.getByRole("button", { name: "Chat", exact: true }).waitFor();

  // After a reload the page has forgotten its own state, so the quiet that follows must come from
  // what was kept.
  await mira.reload();
  await arrive(mira);
  await say(tom, "Are you asleep?");
  await press(mira, "Chat");
  await mira.getByRole("log").getByText("Are you asleep?").waitFor();
  // Counted only after the message has shown up in the log. Earlier, a missing bubble could simply
  // mean that nothing had arrived yet.
  expect(await bubble.count()).toBe(0);
  await mira.getByRole("button", { name: /Are you asleep/ }).click();
  await press(mira, "Report message");
  await press(mira, "Submit report");
  await press(mira, "Block explorer");
  await mira.getByText("Contact blocked.").waitFor();
  await press(mira, "Done");
  await mira.getByRole("log").getByText("Are you asleep?").waitFor({ state: "detached" });
  // The list must match in length too, so this also says that exactly one report was made.
  expect(world?.record.reports).toMatchObject([{ context: { kind: "message" } }]);
  await press(mira, "Close chat");
  await mira.reload();
  await arrive(mira);
  // The block has to end the friendship on both sides, and tom's page must learn of it without a
  // reload.
  for (const page of [mira, tom]) {
    await press(page, "Friends");
    await page.getByText("No friends yet.").waitFor();
    await press(page, "Close friends");
  }

  account = await openAccount(mira);
  await press(account, "Account access");
  await press(account, "Account status and appeals");
  await account.getByText("Suspension · Repeated unwanted messages").waitFor();
  await expectAccessible(mira);
  await press(account, "Back");
  await press(account, "Sign out");

  await register(mira, "nora_is_new");
  // The larger text was chosen by the first account in this same browser, and the new account must
  // not inherit it.
  expect(await mira.locator("[data-large-chat]").count()).toBe(0);
  await press(mira, "Friends");
  await mira.getByText("No friends yet.").waitFor();
  await press(mira, "Close friends");
  account = await openAccount(mira);
  await press(account, "Account access");
  await press(account, "Sign out");

  await mira.getByRole("tab", { name: "Sign in" }).click();
  await mira.getByLabel("Username").fill("mira_rests");
  await mira.getByLabel("Password").fill(PASSWORD);
  await mira.getByLabel("Password").press("Enter");
  // The same name and password now lead to the decision and not into the world, so there is no
  // arrival to wait for.
  await press(mira, "Review account decision");
  // From here on the page is as narrow as a phone, so the appeal form is checked at that width.
  await mira.setViewportSize({ width: 390, height: 844 });
  await press(mira, "Appeal decision");
  await mira.getByLabel("What should the reviewer reconsider?").fill("I was asleep.");
  await expectAccessible(mira);
  await press(mira, "Submit appeal");
  await mira.getByText("Sent to an administrator for review").waitFor();
  // The reversal is made directly in the server's world, on the decision whose appeal was just
  // sent. No administrator's page takes part.
  const appealed = world!.record.decisions.find(({ appeal }) => appeal === "pending")!;
  decideAppeal(world!, appealed, "reversed");
  await mira.getByRole("link", { name: "Back to sign in" }).click();
  await mira.getByLabel("Username").fill("mira_rests");
  await mira.getByLabel("Password").fill(PASSWORD);
  await mira.getByLabel("Password").press("Enter");
  // Arriving is the proof: the same sign-in that led to the decision before now leads into the
  // game.
  await arrive(mira);
}, 480_000);
