/*
 * Looks things up in the game guide the way a reader would: by searching, by going from chapter to
 * chapter, and from the tip shown over the world. One story takes the guide's tables away to see
 * that the search admits what it can't cover.
 */
import { expect, test } from "vitest";
import { DESKTOP, expectAccessible, PHONE, useBrowser } from "./browser";

const open = useBrowser();

// Runs the whole story once for each screen.
test.each([DESKTOP, PHONE])(
  "a reader looks up a gem, and reads on chapter by chapter, on the screen %o",
  async (screen) => {
    const page = await open("/makers/#screen/guide", screen);
    await page.getByRole("searchbox").fill("Sapphire");
    await page.getByRole("heading", { name: "Backpack, Gear & Items" }).waitFor();
    await page.getByRole("cell", { name: "Sapphire Lantern" }).first().waitFor();
    await expectAccessible(page);

    await page.getByRole("button", { name: "Back to Getting Started" }).click();
    await page.getByRole("button", { name: /^Next Topic/ }).click();
    await page.getByRole("heading", { name: "World Map, Regions & Travel" }).waitFor();
    await page.getByText("Six Regions & What You Can Gather").waitFor();
    await expectAccessible(page);
  },
);

test("without the game's tables the search goes on in the texts, and says so", async () => {
  const page = await open("/makers/");
  await page.route(/matchesGuideTables/, (route) => route.abort());
  // The rule for aborting must be in place before the page loads again. The added query makes this
  // a real load; a change after the # alone would keep the page, and the tables with it.
  await page.goto("/makers/?again#screen/guide");
  await page.getByRole("searchbox").fill("skiff");
  await page.getByText("Search covers guide topics only.").waitFor();
  await page.getByRole("heading", { name: /^Small Boat/ }).waitFor();
  await page.getByRole("searchbox").fill("no such thing");
  // With just the texts searched, the page can't claim that nothing matches.
  expect(await page.getByText("No matching topics found").count()).toBe(0);
});

test("the tip over the world opens the guide, and Escape leads back", async () => {
  const page = await open("/makers/#screen/shell");
  await page.getByRole("button", { name: "Tip" }).click();
  await page.getByRole("button", { name: "Open Game Guide" }).click();
  const guide = page.getByRole("dialog", { name: "Brindova Game Guide" });
  // The guide must put the focus in its search field unasked. The typing below goes to the focused
  // element, so it has to wait for this.
  await expect
    .poll(() => guide.getByRole("searchbox").evaluate((field) => field === document.activeElement))
    .toBe(true);
  await page.keyboard.type("sawmill");
  await guide.getByText(/matching topics for “sawmill”/).waitFor();
  await expectAccessible(page);
  await page.keyboard.press("Escape");
  // Escape must remove the guide altogether and bring back the controls of the world behind it.
  await guide.waitFor({ state: "detached" });
  await page.getByRole("button", { name: "Build" }).waitFor();
});
