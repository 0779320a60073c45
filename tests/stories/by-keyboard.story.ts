/*
 * Plays the game with the keyboard alone and listens to what its status regions announce. The
 * server's town is at hand in the same process, so a story can move a player, raise a structure or
 * send an invitation directly and then watch how the page takes it. `tabTo` is the way to a
 * control: it presses Tab and asks `focused` for the name after each stop, so a control out of
 * reach of Tab fails the story.
 */
import { INTERIOR_MACHINES, machineWorldPosition, structureCentre } from "@brindova/content/machines";
import { CRAFT_QUARTER_BUILDINGS } from "@brindova/content/open-land";
import { siteCenter } from "@brindova/rules/play/sites";
import { invite } from "@brindova/server/subjects/crew/invitations";
import { raise } from "@brindova/server/subjects/headStart";
import { relocate } from "@brindova/server/world/players";
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { DESKTOP, useBrowser } from "./browser";
import { arrive, PASSWORD } from "./online-player";
import { newcomer, startTown } from "./town";

const open = useBrowser();
const { building, ...machine } = INTERIOR_MACHINES.MACHINE_WORKBENCH;
const workshop = CRAFT_QUARTER_BUILDINGS.find(({ templateId }) => templateId === building)!;
/**
 * `building` was taken out above to find the workshop and is put back here, because the position
 * is worked out from the whole machine.
 */
const BENCH = machineWorldPosition(workshop, { building, ...machine });

/** What has the focus, as a screen reader names it. */
const focused = (page: Page) =>
  page.evaluate(() => {
    const element = document.activeElement as HTMLInputElement | null;
    // `??` moves on only from null or undefined, so an empty label ends the search with an empty
    // name.
    return element?.ariaLabel ?? element?.labels?.[0]?.textContent ?? element?.textContent?.trim() ?? "";
  });

/** Goes on with Tab until something has the focus; fails where more stops lie between. */
async function tabTo(page: Page, name: RegExp, stops = 60): Promise<void> {
  // Serves both as the count of stops and as the trail in the error message.
  const passed: string[] = [];
  while (passed.length < stops) {
    // Tab comes before the first look, so a control that already has the focus is found only when
    // the round returns to it.
    await page.keyboard.press("Tab");
    const now = await focused(page);
    if (name.test(now)) return;
    passed.push(now);
  }
  throw new Error(`No ${name} among ${passed.join(" | ")}`);
}

test.each([
  ["on a desk", { width: 1280, height: 720 }, false],
  ["at 200 %, left-handed", { width: 640, height: 360 }, true],
])(
  "by keys alone somebody signs up, crafts, and takes a Lantern down, %s",
  async (_, viewport, isLeft) => {
    const town = await startTown({ position: BENCH });
    const page = await open(town.url, { ...DESKTOP, viewport });
    // Storage belongs to the page's origin, so it can be set only after the first visit; the
    // reload lets the page start with it.
    await page.evaluate((on) => localStorage.setItem("brindova.leftHand", String(on)), isLeft);
    await page.reload();
    const { keyboard } = page;
    await page.getByRole("button", { name: "Create account" }).waitFor();
    await tabTo(page, /^Create account/);
    await keyboard.press("Enter");
    await page.getByLabel("Username").waitFor();
    await tabTo(page, /^Username/);
    await keyboard.type("mara");
    await tabTo(page, /^Password/);
    await keyboard.type(PASSWORD);
    await keyboard.press("Enter");
    await arrive(page);

    const bench = await town.use(page, "mara", BENCH, "Crafting");
    await tabTo(page, /^Review materials/);
    await keyboard.press("Enter");
    // After an answer the buttons rest, until one sees what they do now.
    await bench.getByRole("button", { name: "Craft", exact: true, disabled: false }).waitFor();
    // The button went away with its answer: the next one is what it made room for.
    await tabTo(page, /^Craft$/, 3);
    await keyboard.press("Enter");
    await bench.getByRole("button", { name: "Review materials", disabled: false }).waitFor();
    await keyboard.press("Tab");
    // One Tab after the answer must not land on Back, as it might if the focus had been lost with
    // the old button.
    expect(await focused(page)).not.toMatch(/^Back/);
    await keyboard.press("Escape");
    await bench.waitFor({ state: "hidden" });

    const mara = town.player("mara");
    const house = town.world().homeOf(mara.account.id)!;
    // House coordinates times 32 give world units: a house at (10, 20) puts the player at (368,
    // 784).
    relocate(mara, { x: (house.x + 1.5) * 32, y: (house.y + 4.5) * 32 });
    const lantern = raise(town.world(), mara, "LANTERN")!;
    const { x, y } = siteCenter(lantern);
    await town.bring(page, "mara", { x: x + 30, y });
    // The key stays down for 700 milliseconds, a hold and not a short press.
    await keyboard.press("e", { delay: 700 });
    await page.getByRole("region", { name: "Manage Harbor Lantern" }).waitFor();
    await tabTo(page, /^Hold to dismantle/);
    // Held until the server's own world no longer has the lantern, then released; `press` would
    // let go at once.
    await keyboard.down("Enter");
    await expect.poll(() => town.world().structure(lantern.id)).toBeUndefined();
    await keyboard.up("Enter");
  },
  300_000,
);

test("what comes by itself is said once to somebody who does not see it, and what they open leads back", async () => {
  const town = await startTown({ position: BENCH });
  const page = await open(town.url, DESKTOP);
  await Promise.all([newcomer(page, "mara"), town.visitor("tom_asks")]);
  // The list lives in the page and grows there; the handle lets `times` read its current state.
  // The observer sees only later changes, so it must start before the invitation.
  const said = await page.evaluateHandle(() => {
    const lines: string[] = [];
    new MutationObserver((changes) => {
      for (const { target, addedNodes } of changes) {
        const status = (target as Element).closest?.("[role=status]");
        if (status && addedNodes.length > 0 && status.textContent) lines.push(status.textContent);
      }
    }).observe(document.body, { subtree: true, childList: true });
    return lines;
  });
  const times = (words: string) =>
    said.evaluate((lines, words) => lines.filter((line) => line.includes(words)).length, words);
  const { keyboard } = page;

  invite(town.world(), town.player("tom_asks"), { account_id: town.player("mara").account.id });
  await expect.poll(() => times("Group invitation · tom_asks")).toBe(1);
  for (const name of [/\d online/, /Mini-map: /]) {
    const opener = page.getByRole("button", { name });
    await tabTo(page, name);
    await keyboard.press("Enter");
    await page.getByRole("dialog").waitFor();
    await keyboard.press("Escape");
    // Matches only when the opener itself has the focus again, not just when the panel is gone.
    await opener.and(page.locator(":focus")).waitFor();
  }
  // Its seconds have run on, and the card has come anew with each panel that closed.
  expect(await times("Group invitation")).toBe(1);

  await tabTo(page, /\d online/);
  await keyboard.press("Enter");
  await tabTo(page, /Kiln/);
  await keyboard.press("Enter");
  await expect.poll(() => times("leads there")).toBeGreaterThan(0);

  const market = CRAFT_QUARTER_BUILDINGS.find(({ templateId }) => templateId === "MARKET_STORE")!;
  await town.use(page, "mara", structureCentre(market), "Coastal Market");
  await tabTo(page, /^Buy 1/);
  for (const bought of [1, 2]) {
    // No Tab between the purchases: the same button must be enabled again with the focus still on
    // it.
    await page.locator(":focus:enabled").filter({ hasText: "Buy 1" }).waitFor();
    await keyboard.press("Enter");
    // The second purchase has the same words, yet must be announced again, so the count goes from
    // 1 to 2.
    await expect.poll(() => times("Bought 1×")).toBe(bought);
  }
});
