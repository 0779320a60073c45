/*
 * Shared steps for stories that play with an account: signing up, waiting until the world is
 * ready, and reading the player's state, whose values are strings, from the data attributes of one
 * element.
 */
import type { Page } from "playwright-core";

export const PASSWORD = "a long enough password";

/** The player's state as the page shows it to observers. */
export const stateOf = (page: Page) =>
  page.evaluate(() => ({ ...document.querySelector<HTMLElement>("#harbour-state")?.dataset }));

export async function register(page: Page, username: string): Promise<void> {
  await page.getByRole("tab", { name: "Create account" }).click();
  await page.getByLabel("Username").fill(username);
  await page.getByLabel("Password").fill(PASSWORD);
  await page.getByRole("button", { name: "Create account" }).click();
  await arrive(page);
}

export async function arrive(page: Page) {
  // Being connected is not enough: data-x must be there too, or callers would compute with a
  // missing position.
  await page.locator('#harbour-state[data-link-state="connected"][data-x]').waitFor({ state: "attached" });
  await page.locator("[data-world-loading]").waitFor({ state: "detached" });
  return stateOf(page);
}
