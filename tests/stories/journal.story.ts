/*
 * Plays a story of the sample in the journal from accepting it to its conclusion, with a walk to
 * the shore in between. The journal is opened by key the first time and by its button the second,
 * and one locator serves for both.
 */
import { findShorelineViewPoint } from "@brindova/rules/shoreline";
import { expect, test } from "vitest";
import { expectAccessible, useBrowser } from "./browser";
import { playerPosition, sampleIsReady, walkTo } from "./sample-driver";

const open = useBrowser();

test("a story of the sample is read, followed to the shore, decided and kept", async () => {
  const page = await open("/play/#sample", { viewport: { width: 800, height: 600 } });
  await sampleIsReady(page);
  await page.keyboard.press("j");
  const journal = page.getByRole("dialog", { name: "Quest Journal" });
  await journal.getByRole("button", { name: /A light to steer by/ }).click();
  await expectAccessible(page);
  await journal.getByRole("button", { name: "Accept & follow" }).click();
  await journal.waitFor({ state: "detached" });

  // The goal depends on where the player stands now, so the position is read first. Recording the
  // view comes after the walk has ended.
  await walkTo(page, findShorelineViewPoint(await playerPosition(page))!, 40);
  await page.getByRole("button", { name: "Quest Journal", exact: true }).click();
  await journal.getByRole("button", { name: "Record this view" }).click();
  // Takes whichever choice stands first, so the story may reword its choices without touching this
  // test.
  await journal.getByRole("group").getByRole("button").first().click();
  await journal.getByRole("button", { name: "Confirm" }).click();
  await journal.getByRole("button", { name: "Conclude story" }).click();
  await journal.getByText("Your story is recorded.").waitFor();
  await journal.getByRole("button", { name: "Close Quest Journal" }).click();
  expect(await journal.count()).toBe(0);
  await page.context().close();
});
