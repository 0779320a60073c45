import { expect, test } from "vitest";
import { expectAccessible, useBrowser } from "./browser";

const open = useBrowser();

test("a dialog holds the keyboard, closes on Escape and gives the focus back", async () => {
  const page = await open("/makers/");
  await expectAccessible(page);
  const opener = page.getByRole("button", { name: "Open dialog" });
  await opener.press("Enter");
  const dialog = page.getByRole("dialog", { name: "Harbour board" });
  const focused = () => page.evaluate(() => document.activeElement?.textContent);
  expect(await focused()).toContain("Close");
  await page.keyboard.press("Shift+Tab");
  expect(await focused()).toBe("Post");
  await page.keyboard.press("Tab");
  expect(await focused()).toContain("Close");
  await expectAccessible(page);
  await page.keyboard.press("Escape");
  await dialog.waitFor({ state: "detached" });
  expect(await focused()).toBe("Open dialog");
});

test("where the pressed button went away, Tab goes on beside its place", async () => {
  const page = await open("/makers/");
  await page.getByRole("button", { name: "Open dialog" }).click();
  await page.getByRole("button", { name: "Review" }).press("Enter");
  await page.getByRole("button", { name: "Sign" }).waitFor();
  await page.keyboard.press("Tab");
  expect(await page.evaluate(() => document.activeElement?.textContent)).toBe("Sign");
});

test("a button that sent a command has the focus again when the answer is there", async () => {
  const page = await open("/makers/");
  const gather = page.getByRole("button", { name: "Gather" });
  await gather.press("Enter");
  await page.getByText("The wood is in your bag.").waitFor();
  expect(await gather.evaluate((button) => button === document.activeElement)).toBe(true);
});

test("what cannot be undone asks twice, and a typed number comes into its bounds on leaving", async () => {
  const page = await open("/makers/");
  await page.getByRole("button", { name: "Drop all" }).dblclick();
  // A double click is no answer to a question that one has yet to read. Its button says when it takes one.
  await page.getByRole("button", { name: "Press again to drop all" }).click();
  await page.getByText("All dropped.").waitFor();
  const amount = page.getByLabel("Amount");
  await amount.fill("70");
  await amount.blur();
  expect(await amount.inputValue()).toBe("20");
});
