/*
 * Follows a newcomer of the shared world from registration to the first staked house, then reloads
 * the page to see that both the character and the house are still there. The page is used as a
 * player would, with a CoastPlayer for the walk to the wood.
 */
import { expect, test } from "vitest";
import { DESKTOP, expectAccessible, useBrowser } from "./browser";
import { CoastPlayer } from "./coast-player";
import { register, stateOf } from "./online-player";

const open = useBrowser();

test("a newcomer of the shared world fells wood, stakes a house with it, and finds both again", async () => {
  const page = await open("/play/#register", { ...DESKTOP, viewport: { width: 800, height: 560 } });
  await register(page, "mira");
  await page.getByText(/^Step 1\/5 · Gather Wood & Stone/).waitFor();
  await expectAccessible(page);

  // Reads which resource the page is looking for; null until one has been chosen, so the first
  // check polls.
  const isSought = () => page.evaluate(() => localStorage.getItem("brindova.resource-search.focus.v1"));
  await page.getByRole("button", { name: /^Wood/ }).first().click();
  await expect.poll(isSought).toContain("VUROZORE");
  const player = new CoastPlayer(page);
  await player.walkToNearest("Vurozore");
  await page.keyboard.press("e");
  await page.getByText("Gathering · tap again to stop").waitFor();
  await page.getByText(/^\+\d+ Vurozore/).waitFor();
  await page.getByText(/^That is enough Wood for your House/).waitFor({ timeout: 120_000 });
  // Having enough wood must not end the search for it.
  expect(await isSought()).toContain("VUROZORE");
  await page.getByRole("button", { name: "Build", exact: true }).click();
  await page.getByText(/^Wood [1-9]\d* · Stone \d+/).waitFor();
  // Nobody pressed stop: opening Build has ended the gathering.
  await page.getByText("Gathering · tap again to stop").waitFor({ state: "hidden" });
  await expectAccessible(page);
  await page.getByRole("button", { name: "Choose House" }).click();
  await page.getByRole("button", { name: "Confirm", exact: true }).click();
  await page.getByText(/^Milestone Complete: House site staked!/).waitFor();

  // Whatever the page held in memory is gone after this.
  await page.reload();
  await page.getByText(/^Step 2\/5 · House site staked/).waitFor();
  expect(await stateOf(page)).toMatchObject({ characterName: "mira" });
});
