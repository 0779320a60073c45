/*
 * Browser stories about the Account dialog: binding a key, changing the character, adding a
 * recovery email, deleting the account, and keeping the focus during a slow save. Each one
 * registers an account of its own, opens the dialog with openAccount and works inside the locator
 * that it returns, so buttons of the same name elsewhere on the page do not interfere. Changes
 * that reach the world are read back through stateOf.
 */
import type { Locator, Page } from "playwright-core";
import { expect, test } from "vitest";
import { DESKTOP, expectAccessible, PHONE, useBrowser } from "./browser";
import { arrive, PASSWORD, register, stateOf } from "./online-player";

const open = useBrowser();

async function openAccount(page: Page): Promise<Locator> {
  await page.getByRole("button", { name: "Account", exact: true }).click();
  const dialog = page.getByRole("dialog", { name: "Account" });
  await dialog.getByRole("heading", { name: "Account" }).waitFor();
  return dialog;
}

/**
 * By default Playwright also accepts names that merely contain the text: "Delete account" would
 * match "Delete account permanently" too. A name that fits two buttons makes the click fail.
 */
const press = (place: Locator, name: string) => place.getByRole("button", { name, exact: true }).click();

test("a new key for the jump works at once and after a reload", async () => {
  const page = await open("/play/#harbour", DESKTOP);
  await register(page, "jumper");
  const account = await openAccount(page);
  await press(account, "Controls");
  await press(account, "Key bindings");
  const jump = account.getByRole("button", { name: /Jump/ });
  await jump.click();
  // While a key is being asked for, Escape only calls that off. The binding must still be Space
  // and the dialog still open, as the next step shows.
  await page.keyboard.press("Escape");
  await account.getByRole("button", { name: "Change key for Jump / Vault: Space" }).click();
  await page.keyboard.press("k");
  await account.getByRole("button", { name: "Change key for Jump / Vault: K" }).waitFor();
  await expectAccessible(page);
  // Now that no key is being asked for, Escape closes the dialog. Its end is awaited so that the
  // next k goes to the world.
  await page.keyboard.press("Escape");
  await account.waitFor({ state: "detached" });
  // Presses the key anew at each try until the player is seen off the ground. A missing locoZ
  // becomes NaN, which is not greater than 0.1, so the poll simply goes on.
  const jumps = () =>
    expect
      .poll(async () => {
        // On a busy machine a jump may be over between two pictures.
        await page.keyboard.press("k");
        return Number((await stateOf(page)).locoZ);
      })
      .toBeGreaterThan(0.1);
  await jumps();
  await page.reload();
  await arrive(page);
  await jumps();
});

test("on a phone the character changes, and the account goes only with its password", async () => {
  const page = await open("/play/#harbour", PHONE);
  await register(page, "fickle");
  const account = await openAccount(page);
  await expectAccessible(page);

  await press(account, "Change character");
  const name = account.getByLabel("Character name");
  // Two blanks are not an empty field, yet they must not pass for a name.
  await name.fill("  ");
  expect(await account.getByRole("button", { name: "Save character" }).isDisabled()).toBe(true);
  await name.fill("Mira of the Reeds");
  await press(account, "Style");
  // Chosen by position, the third entry, so the outfits may be called anything.
  await account.getByLabel("Outfit").selectOption({ index: 2 });
  await expectAccessible(page);
  await press(account, "Save character");
  await account.getByText("Character saved.").waitFor();
  await account.getByText("Mira of the Reeds").waitFor();
  const worldName = async () => (await stateOf(page)).characterName;
  // The world may learn the new name a little later than the dialog, hence the poll.
  await expect.poll(worldName).toBe("Mira of the Reeds");

  await press(account, "Account access");
  await press(account, "Add recovery email");
  await account.getByLabel("Recovery email").fill("mira@example.com");
  await account.getByLabel("Confirm password").fill(PASSWORD);
  await press(account, "Save email");
  await account.getByText("Recovery email saved.").waitFor();
  await press(account, "Update email");
  // The form has to come back filled with the address that was saved.
  expect(await account.getByLabel("Recovery email").inputValue()).toBe("mira@example.com");
  await press(account, "Back");

  await press(account, "Delete account");
  const password = account.getByLabel("Confirm password");
  // A wrong password comes first: it must bring an error and leave the account in place. The right
  // one is then sent with Enter instead of the button, so both ways are used.
  await password.fill("not the right one");
  await press(account, "Delete account permanently");
  await account.getByRole("alert").getByText("That password does not match.").waitFor();
  await expectAccessible(page);
  await password.fill(PASSWORD);
  await password.press("Enter");
  await page.getByRole("heading", { name: "Welcome back." }).waitFor();

  // The same name and password worked before, so an alert now tells that the account is gone.
  await page.getByLabel("Username").fill("fickle");
  await page.getByLabel("Password").fill(PASSWORD);
  await page.getByLabel("Password").press("Enter");
  await page.getByRole("alert").waitFor();
});

test("the focus stays in the dialog, and so does the player while it waits for the server", async () => {
  const page = await open("/play/#harbour", DESKTOP);
  await register(page, "patient");
  let answer = () => {};
  const held = new Promise<void>((resolve) => {
    answer = resolve;
  });
  // Holds the request until answer is called, which keeps the dialog in its saving state for as
  // long as the checks take. It then fails with a 503 without ever reaching the server.
  await page.route("**/v1/account/character", async (route) => {
    await held;
    await route.fulfill({ status: 503, json: { code: "SERVER_BUSY", message: "Please try again shortly." } });
  });
  const account = await openAccount(page);
  // Going back from where the focus starts has to wrap round to the last button instead of leaving
  // the dialog.
  await page.keyboard.press("Shift+Tab");
  const last = account.getByRole("button", { name: "Account access" });
  expect(await last.evaluate((button) => button === document.activeElement)).toBe(true);
  await press(account, "Change character");
  await account.getByLabel("Character name").fill("Patience");
  await account.getByLabel("Character name").press("Enter");
  await account.getByRole("button", { name: "Saving…" }).waitFor();
  // Escape must not close the dialog during the save. Back and Close account are still there
  // afterwards, but disabled.
  await page.keyboard.press("Escape");
  expect(await account.getByRole("button", { name: "Back" }).isDisabled()).toBe(true);
  expect(await account.getByRole("button", { name: "Close account" }).isDisabled()).toBe(true);
  answer();
  await account.getByRole("alert").getByText("Please try again shortly.").waitFor();
  const name = account.getByLabel("Character name");
  // A failed save must not cost the player what was typed, and the focus has to be in the field
  // again for another try.
  expect(await name.inputValue()).toBe("Patience");
  expect(await name.evaluate((field) => field === document.activeElement)).toBe(true);
  await press(account, "Back");
  // The error belongs to the form and must not follow the player back to the overview.
  expect(await account.getByRole("alert").count()).toBe(0);
});
