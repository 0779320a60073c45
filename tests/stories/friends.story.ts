/*
 * Plays friendship between accounts through real browser pages against a server started by the
 * test itself. The first story keeps the server's state in a temporary folder, so the server can
 * stop and start again at one address, and an extra subject hands the test its live world to read
 * and change directly. That story is one chain, from invitation through meeting, friendship and
 * reward to consent and three messages, and each step needs what the one before left behind. The
 * second story uses the shared town helper and follows the keyboard focus after a block.
 */
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join, resolve } from "node:path";
import { REFERRAL_REWARD } from "@brindova/content/guilds";
import { DRIFTLINE_COVE } from "@brindova/content/open-land";
import { legacyResourceCounts } from "@brindova/rules/inventory/counts";
import { startServer } from "@brindova/server/serve";
import { SUBJECTS } from "@brindova/server/subjects/index";
import { relocate } from "@brindova/server/world/players";
import type { Subject } from "@brindova/server/world/subject";
import type { World } from "@brindova/server/world/World";
import type { Page } from "playwright-core";
import { expect, onTestFinished, test } from "vitest";
import { DESKTOP, expectAccessible, PHONE, useBrowser } from "./browser";
import { arrive, register, stateOf } from "./online-player";
import { drawRarely, newcomer, startTown } from "./town";

const open = useBrowser();

/**
 * Mira is put here before she invites, so that the place where tom arrives can be measured against
 * a known point.
 */
const QUARTER = { x: DRIFTLINE_COVE.x + 150, y: DRIFTLINE_COVE.y + 560 };

/** A world that can be stopped and started again where it was. */
async function startWorld() {
  // Empty until the server first calls one of the two hooks below. The helpers that read it would
  // throw before that, so a page has to have entered, or a second passed, before they are used.
  let world: World | undefined;
  const see = (entered: World) => {
    world = entered;
  };
  // Both hooks store the world they are handed, so the helpers read whichever world called last.
  // After a restart this is how they move on to the new server's world without being told.
  const seen: Subject = { welcome: see, everySecond: see };
  const pages = resolve(import.meta.dirname, "../../main/dist-stories");
  // Both the first start and every later one get this same folder, which is what lets accounts and
  // letters outlive a stop.
  const stateFolder = mkdtempSync(join(tmpdir(), "brindova-story-"));
  const start = (port: number) => startServer({ port, pages, stateFolder, subjects: [...SUBJECTS, seen] });
  // Port 0 lets the system choose a free port. The address is taken from this first start and
  // kept, because the open pages go on calling it after a restart.
  let server = await start(0);
  const { url } = server;
  // Reads the variable when the test ends, so it closes the server started last. The folder goes
  // after the close, when the server no longer needs it.
  onTestFinished(async () => {
    await server.close();
    rmSync(stateFolder, { recursive: true });
  });
  // Looks the player up anew on each call; a player kept from before a restart would belong to the
  // old world.
  const player = (name: string) => world!.playerNamed(name)!;
  return {
    url,
    player,
    stop: () => server.close(),
    // Takes the port out of the kept address, so it needs a stop() that has finished: the port
    // must be free again.
    async startAgain() {
      server = await start(Number(new URL(url).port));
    },
    letters: () => world!.record.letters.map(({ intent }) => intent.text),
    unread: () => world!.record.letters.filter(({ read }) => !read).length,
    gifts: (name: string) => legacyResourceCounts(player(name).record.bag),
    // Steps through the time in single seconds and without waiting for the clock: 59 seconds are
    // 59 calls with 1000 milliseconds, not one call with 59,000.
    passSeconds(seconds: number) {
      for (let second = 0; second < seconds; second++) world!.advance(1000);
    },
  };
}

test("an invited friend joins, comes to the one who invited, stays a friend, and both are rewarded", async () => {
  const world = await startWorld();
  const mira = await open(`${world.url}/play/`, { ...DESKTOP, viewport: { width: 640, height: 480 } });
  await mira.getByRole("button", { name: "Create account" }).click();
  await register(mira, "mira_invites");
  await drawRarely(mira);
  relocate(world.player("mira_invites"), QUARTER);
  await mira.getByRole("button", { name: "Friends" }).click();
  await mira.getByRole("button", { name: "Invite link" }).click();
  await mira.getByRole("button", { name: "Create invitation" }).click();
  const link = await mira.getByLabel("Your invitation").inputValue();
  await expectAccessible(mira);

  const tom = await open(link, PHONE);
  await tom.getByRole("link", { name: "Play in browser" }).click();
  await tom.getByText("Your friend’s invitation is saved.").waitFor();
  await register(tom, "tom_follows");
  await drawRarely(tom);
  await tom.getByRole("button", { name: "Save invitation" }).click();
  await tom.getByText("Invitation saved. Finish your introduction, then ask to meet.").waitFor();
  await tom.getByRole("button", { name: "Ask to meet" }).click();
  await expectAccessible(tom);
  await mira.getByRole("button", { name: "Approve meeting" }).click();
  await tom.getByRole("button", { name: "Meet friend" }).click();
  await tom.getByText("You have arrived.").waitFor();
  // The coordinates come from the page's own state and are turned into numbers first. Arriving 90
  // to one side and 120 down would be a distance of 150 and still too far, as the limit itself
  // doesn't count.
  await expect
    .poll(async () => {
      const { x, y } = await stateOf(tom);
      return Math.hypot(Number(x) - QUARTER.x, Number(y) - QUARTER.y);
    })
    .toBeLessThan(150);

  await tom.getByRole("button", { name: "Stay friends" }).click();
  await mira.getByRole("button", { name: "Accept" }).click();
  // Counted before the reward is due, because both bags may already hold some of the same
  // resources. Only the gain since now is compared.
  const held = [world.gifts("mira_invites"), world.gifts("tom_follows")];
  // Set on the record directly, which spares playing through the introduction the page asked tom
  // to finish.
  world.player("tom_follows").record.tutorial.complete = true;
  // Six rounds of 59 seconds make 354 seconds of world time. Tom is set down anew before each
  // round, from QUARTER.x up to QUARTER.x + 5, so he stays close to mira but doesn't stand on one
  // spot throughout.
  for (let minute = 0; minute < 6; minute++) {
    relocate(world.player("tom_follows"), { x: QUARTER.x + minute, y: QUARTER.y });
    world.passSeconds(59);
  }
  const { inviter, newcomer } = REFERRAL_REWARD;
  // The index ties three lists together: 0 is the inviter, mira and her earlier count, 1 the
  // newcomer, tom and his. Changing the order of one means changing all. Someone who held 10 and
  // now has 15 gained 5, and that must equal the reward exactly.
  for (const [index, reward] of [inviter, newcomer].entries()) {
    const { Vurozore, Vudadorov } = world.gifts(["mira_invites", "tom_follows"][index]);
    expect({
      Vurozore: Vurozore - held[index].Vurozore,
      Vudadorov: Vudadorov - held[index].Vudadorov,
    }).toEqual(reward);
  }
  await mira.getByText("Rewarded referrals: 1").waitFor();
  // Once among the news and once for good.
  await tom.getByText("Your welcome bonus has been added to Materials.").first().waitFor();

  await tom.getByRole("button", { name: "Message" }).click();
  await mira.getByRole("button", { name: "Message" }).click();
  const rules = (page: Page) => page.getByLabel("I agree to the Community Rules");
  // Shared by both sides. The wait for the notice makes sure that the page still asks for consent
  // before the box is ticked.
  const agree = async (page: Page) => {
    await page.getByText("Direct messages are available when both friends turn them on.").waitFor();
    await expectAccessible(page);
    await rules(page).check();
    await page.getByRole("button", { name: "Allow direct messages" }).click();
  };
  // Tom ticks the box but doesn't confirm yet. Mira's consent then changes what his page shows,
  // and the tick must survive that, which is checked below. Ticking again inside agree() leaves a
  // ticked box as it is.
  await rules(tom).check();
  await agree(mira);
  await mira.getByText("tom_follows has yet to agree.").waitFor();
  await tom.getByText("mira_invites wants to write to you, and waits for your answer.").waitFor();
  expect(await rules(tom).isChecked()).toBe(true);
  await agree(tom);
  const write = async (text: string) => {
    await mira.getByLabel("Message tom_follows").fill(text);
    await mira.getByRole("button", { name: "Send message" }).click();
  };
  // Her session runs out just as she writes.
  await mira.context().clearCookies({ name: "brindova_access" });
  // Just the one cookie is gone and her others remain. The message has to reach tom without her
  // signing in again.
  await write("Meet me at the lighthouse.");
  await tom.getByRole("log").getByText("Meet me at the lighthouse.").waitFor();
  await expectAccessible(tom);

  // The letter has arrived, and the server stops before it can say so.
  const calls = "**/v1/social/conversation?peer=*";
  // The order carries the case: fetch() lets the server handle the message, then the server stops,
  // then abort() gives the page a failed request. Mira's page therefore can't know that the letter
  // was taken. Requests other than POST pass through.
  await mira.route(calls, async (route) => {
    if (route.request().method() !== "POST") return route.continue();
    await route.fetch();
    await world.stop();
    return route.abort();
  });
  await write("Are you there?");
  const unknown = mira.getByText("Delivery is unconfirmed. Check when reconnected.");
  await unknown.waitFor();
  // Lifted before the server returns; otherwise another POST from the page would be caught too and
  // stop the server once more.
  await mira.unroute(calls);
  await world.startAgain();
  // Nobody presses anything here: the page has to find out by itself, once reconnected, that the
  // message had arrived.
  await mira.getByText("Sent", { exact: true }).waitFor();
  await tom.getByRole("log").getByText("Are you there?").waitFor();

  // This one has not. It waits as it was for her word, though the chat was closed meanwhile.
  await mira.route(calls, async (route) => {
    // Unlike the time before there is no fetch(), so the server stops without having seen this
    // message, while the page sees the same failure.
    if (route.request().method() !== "POST") return route.continue();
    await world.stop();
    return route.abort();
  });
  await write("I am on my way.");
  await unknown.waitFor();
  await mira.unroute(calls);
  await mira.getByRole("button", { name: "Close chat" }).click();
  await world.startAgain();
  await arrive(mira);
  await mira.getByRole("button", { name: "Chat" }).click();
  await mira.getByRole("tab", { name: "Messages" }).click();
  await mira.getByRole("button", { name: /^tom_follows/ }).click();
  // Has to be offered again although the chat was closed and the server restarted in between.
  const retry = mira.getByRole("button", { name: "Retry same message" });
  await mira.setViewportSize({ width: 320, height: 640 });
  // The page arranges itself anew a moment after that.
  const end = () => retry.evaluate((button) => button.getBoundingClientRect().right);
  await expect.poll(end, { message: "whole on a small phone" }).toBeLessThan(320);
  await retry.click();
  await tom.getByRole("log").getByText("I am on my way.").waitFor();
  const sent = ["Meet me at the lighthouse.", "Are you there?", "I am on my way."];
  // Compares the whole list, so a letter stored twice, lost or out of order fails. "Are you
  // there?" in particular must stand here once, although its sender was left in doubt.
  await expect.poll(world.letters).toEqual(sent);

  // Tom has had the conversation open, so what arrived there must come to count as read.
  await expect.poll(world.unread).toBe(0);
  await tom.getByRole("button", { name: "Back to messages" }).click();
  await tom.getByText("I am on my way.").waitFor();
  await expectAccessible(tom);
}, 480_000);

test("whoever blocks a friend by keys goes on in the list, where nothing is left of them", async () => {
  const town = await startTown({});
  const mira = await open(town.url);
  await newcomer(mira, "mira");
  await drawRarely(mira);
  // These two have no browser page; they send their requests to the server directly.
  for (const name of ["kai", "tom"]) {
    const friend = await town.visitor(name);
    await friend.call("POST", "/v1/friends/request-by-username", { username: "mira" });
  }
  await mira.getByRole("button", { name: "Friends" }).click();
  const friends = mira.getByRole("dialog", { name: "Friends" });
  const parting = friends.getByRole("button", { name: "Block" });
  // Waiting for the Block button at the same index means waiting for as many friends as were
  // accepted: the one at index 1 exists only when there are two.
  for (const index of [0, 1]) {
    await friends.getByRole("button", { name: "Accept" }).nth(index).click();
    await parting.nth(index).waitFor();
  }
  // press() focuses the button and then sends the key, so no mouse takes part that could move the
  // focus.
  await parting.first().press("Enter");
  await mira.getByRole("button", { name: "Block explorer" }).press("Enter");
  // Matches only if the list itself holds the focus. If the focus were lost with the removed
  // entry, the count would stay 0. Two friends less one blocked leaves 1.
  const list = friends.getByRole("list").and(mira.locator(":focus"));
  await expect.poll(() => list.getByRole("listitem").count()).toBe(1);
});
