/*
 * Reads the guide's tables on a phone screen, with no server of the story's own. It follows one
 * building to the next through what they unlock, then checks the odds shown for a region and a
 * level, and last the item filter and the page's width.
 */
import { expect, test } from "vitest";
import { expectAccessible, PHONE, useBrowser } from "./browser";

const open = useBrowser();

test("a reader follows a building to what it opens, and asks for the odds of a gem", async () => {
  const page = await open("/makers/#screen/guide-tables", PHONE);
  // A locator is looked up anew at each use, so after every click it stands for the list of the
  // building just opened.
  const unlocks = page.getByRole("group", { name: "Unlocks Next" });
  await unlocks.getByRole("button", { name: "Carpenter’s Workshop (Lv 3)" }).click();
  await unlocks.getByRole("button", { name: "Sawmill (Lv 5)" }).click();
  await page.getByText("Timber Workbench · Commission once").waitFor();
  // Exactly one button is left, which is why the next click needs no name.
  expect(await unlocks.getByRole("button").allInnerTexts()).toEqual(["Boatwright Boathouse (Lv 8)"]);
  await unlocks.getByRole("button").click();
  await page.getByText("Boatwright Boathouse · Level 8+ · Outdoor station").waitFor();

  const chart = page.getByRole("region", { name: "Resources & rare discoveries" });
  await chart.getByLabel("Region").selectOption("Reed-marsh");
  const sources = chart.getByRole("table").first().getByRole("row");
  expect(await sources.count()).toBe(5);
  await chart.getByLabel("Source level").fill("45");
  await chart.getByText("averaging one per 200 successful harvests").waitFor();
  // The two figures must agree: 100 / 0.015 is 6,666.7, rounded to 1 in 6,667.
  await chart.getByRole("row", { name: /Diamond .*0\.015% .*1 in 6,667/ }).waitFor();

  await page.getByRole("button", { name: "consumable" }).click();
  expect(await page.getByRole("cell", { name: /^Type material/ }).count()).toBe(0);
  await page.getByRole("button", { name: "All (133)" }).click();
  await page.getByRole("cell", { name: "Marsh Timber", exact: true }).first().waitFor();
  // Anything above 0 would make the phone scroll sideways: content 400 wide in a window of 390
  // gives 10.
  expect(await page.evaluate(() => document.documentElement.scrollWidth - innerWidth)).toBeLessThanOrEqual(0);
  await expectAccessible(page);
});
